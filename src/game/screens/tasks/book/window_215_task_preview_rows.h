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
/// Draws the row with its button, which claims the reward or leads to where the task is done.
void DrawTaskPreviewEntry(const TaskPreviewEntry& entry, const Row& row);

}  // namespace game
