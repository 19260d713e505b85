#pragma once

/// Starts the game layer, logs a player in and opens a window. False when there is none.
bool StartClient();
