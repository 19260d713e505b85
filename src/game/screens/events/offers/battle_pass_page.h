/// The sub-tabs of the battle pass beside its rewards. Each draws into the node of the page.
#pragma once
#include "ui/window.h"

namespace game {

/// `closeHub` runs before the player is led to where a task is done.
void ShowBattlePassTasks(Screen& page, int64_t activityId, const Action& closeHub);
void ShowBattlePassShop(Screen& page, int64_t activityId);

}  // namespace game
