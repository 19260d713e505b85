/// Defined in screens/tasks/book/task_go_to.cpp, which knows the screens that tasks lead to.
#pragma once
#include "records/tasks/task.h"

namespace game {

/// Leads the player there. Most ways begin in the city: from another scene the player goes there first, and on arrival
/// the HUD calls this again for `taskCfg` of gTaskData.
void TaskGoToFunction(const TaskRow& task);
/// On the world map of computer opponents: selects a level that can be attacked.
void WorldSelectPoint();

}  // namespace game
