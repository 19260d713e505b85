/// Defined in screens/tasks/book/task_go_to.cpp, which knows the screens that tasks lead to.
#pragma once
#include "records/tasks/task.h"

namespace game {

/// Leads the player to where the task is done. Most ways begin in the city: from another scene the player goes there
/// first, and on arrival the HUD calls this again for `taskCfg` of gTaskData.
void TaskGoToFunction(const TaskRow& task);
/// Selects the last level that can be attacked, and moves the world map of computer opponents there.
void WorldSelectPoint();

}  // namespace game
