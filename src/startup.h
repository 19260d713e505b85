/// Where a host enters the game layer. After these two calls it drives the game layer through the callbacks of
/// host/game_script_handler.h. No exception leaves either of them.
#pragma once

namespace game::GameLayer {

struct Launch {
  bool isDebugBuild = false;   // after an error at the start the application shows its log and does not restart
  bool isDebugLaunch = false;  // started by a debugger: only changes the wording of that error
};

/// Starts afresh: empties every record, sets the platform up, installs the callbacks that come before the login and
/// lets the host show its first scene. After an error it clears the storage of updates and restarts the application.
/// For a reload the host first releases the windows, timers and listeners of the run before, which may hold its rows.
void main(const Launch& launch = {});
/// Installs all other callbacks. Once, after main and before the host calls any of them.
void atStartup();

}  // namespace game::GameLayer
