/*
 * Finds, merges and checks the tasks of an event in the plain list its state module holds.
 */
#include "records/events/activity_lists.h"
#include "core/among.h"
#include "records/tasks/task.h"

namespace game {

const ServerTask* FindActivityTask(const std::vector<ServerTask>& tasks, int64_t taskId) {
  return FindAmong(taskId, tasks, &ServerTask::taskId);
}

void StoreActivityTasks(std::vector<ServerTask>& tasks, const std::vector<ServerTask>& changed) {
  std::map<int64_t, ServerTask> byId;
  for (const ServerTask& task : tasks) byId[task.taskId] = task;
  // Entered second, so that a changed task replaces the stored one. The list comes out ordered by
  // id.
  for (const ServerTask& task : changed) byId[task.taskId] = task;
  tasks.clear();
  for (const auto& [taskId, task] : byId) tasks.push_back(task);
}

bool HasClaimableTask(const std::vector<ServerTask>& tasks) {
  return IsAmong(TaskState::Claimable, tasks, &ServerTask::state);
}

}  // namespace game
