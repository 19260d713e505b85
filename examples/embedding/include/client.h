#pragma once

/// Starts the game layer up to where the player would log in. False when it does not answer as it should.
bool StartClient();
