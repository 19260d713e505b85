/// What the tutorial holds still while it waits for the player, or for what a tap has asked the server. Its next step
/// frees that. As the step may never come, so does the end of the tutorial, however it ends, and a request that fails.
#pragma once
#include "core/core.h"

namespace host {
class GuideLayer;
}

namespace game {

/// Locks the screen after a tap on the button that the tutorial has pointed at. `pointAgain` runs when a request fails
/// meanwhile. A tap that no request and no step follows locks nothing for long.
void LockScreenForGuide(const std::shared_ptr<host::GuideLayer>& guide, Action pointAgain);
/// Replaces the `pointAgain` of the last lock, for a button that may stand for something else by then.
void PointAgainBy(Action pointAgain);
/// While the tutorial points at a button of the building's menu, no other building can be selected.
void LockBuildingMenuForGuide(bool isLocked);

// Every open window calls them when the tutorial ends or a request fails; only the first call acts.

void EndGuideLocks();
void OnRequestOfGuideFailed();

}  // namespace game
