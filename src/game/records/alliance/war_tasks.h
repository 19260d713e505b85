/// The tasks of the alliance war and of the card war, which differ only in their table.
#pragma once
#include "core/logger.h"
#include "core/tables.h"
#include "records/tasks/task.h"

namespace game {

using WarTasks = std::map<int64_t, ServerTask>;  // by row

/// Adds or replaces these, and keeps the others.
inline void StoreWarTasks(WarTasks& tasks, const std::vector<ServerTask>& told) {
  for (const ServerTask& task : told) tasks[task.taskId] = task;
}

/// Marks the task `taskId` as claimed or, with 0, all that were claimable.
inline void MarkWarTasksClaimed(WarTasks& tasks, int64_t taskId) {
  for (auto& [id, task] : tasks) {
    if (taskId == 0 ? task.state == TaskState::Claimable : id == taskId) task.state = TaskState::Claimed;
  }
}

/// The tasks, claimable ones first, claimed ones last, and otherwise by their rows. One without a row is left out.
template <class Row> std::vector<TaskEntry<Row>> ListWarTasks(const WarTasks& tasks) {
  std::vector<TaskEntry<Row>> entries;
  for (const auto& [id, task] : tasks) {
    if (const Row* cfg = Table<Row>().row(id))
      entries.push_back({task, cfg});
    else
      logger::warn("no row {} in {}", id, Row::kTable.name);
  }
  std::ranges::stable_sort(entries, {}, GetClaimState);
  return entries;
}

template <class Row> std::vector<TaskEntry<Row>> ListUnclaimedWarTasks(const WarTasks& tasks) {
  std::vector<TaskEntry<Row>> entries = ListWarTasks<Row>(tasks);
  std::erase_if(entries, [](const ServerTask& task) { return task.state == TaskState::Claimed; });
  return entries;
}

template <class Row> int64_t CountClaimableWarTasks(const WarTasks& tasks) {
  return std::ranges::count(ListWarTasks<Row>(tasks), TaskState::Claimable, &ServerTask::state);
}

}  // namespace game
