/// The spine of the game layer: it answers the host's callbacks by calling the features.
#pragma once

namespace game {

/// Creates the logger, subscribes to the platform's notifications and installs the callbacks.
void InitGame();

}  // namespace game
