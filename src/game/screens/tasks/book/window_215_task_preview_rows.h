/// The rows of the HUD's task strip.
#pragma once
#include "protocol/common.h"
#include "records/tasks/data_task.h"
#include "ui/lists/list.h"

namespace game {

struct TaskPreviewEntry {
  ServerTaskType family;
  std::optional<ServerTask> task;  // absent for the reward of the whole chapter
};

/// All that can be claimed, and then the next tasks of each family.
std::vector<TaskPreviewEntry> GetTaskPreviewEntries();
/// With its button, which claims it or leads to where it is done.
void DrawTaskPreviewEntry(const TaskPreviewEntry& entry, const Row& row);

}  // namespace game
