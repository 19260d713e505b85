/// The task button on the HUD of a war's map, with its count and the rows that unfold below it:
///
///   const std::shared_ptr<WarTaskStrip> tasks_ = std::make_shared<WarTaskStrip>(*this, WarTaskStrip::Source{
///       .tasks = [] { return ToHudTasks(GetCorpsBattleTaskShow()); },
///       .claim = [](int64_t taskId) { RequestCorpsBattleTaskReward(taskId); },
///       .changedOn = EVENT_TYPE::e_event_type_task_updated});
///
/// It is one of the window's `parts`, opened by OpenHudParts. The buttons "zhankai" (Toggle) and "task" (the list of
/// all tasks) are the window's.
#pragma once
#include "records/tasks/task.h"
#include "shared/hud/hud_part.h"

namespace game {

struct HudTask {
  TaskRow cfg;
  ServerTask task;
};
template <class Row> std::vector<HudTask> ToHudTasks(const std::vector<TaskEntry<Row>>& entries) {
  std::vector<HudTask> tasks;
  for (const TaskEntry<Row>& entry : entries) tasks.push_back({*entry.cfg, entry});
  return tasks;
}

class WarTaskStrip final : public HudPart {
 public:
  struct Source {
    std::function<std::vector<HudTask>()> tasks;  // those that are not claimed yet
    std::function<void(int64_t taskId)> claim;
    EventId changedOn;
    bool foldsWhenEmpty = false;  // once that event has left no task
  };
  WarTaskStrip(WindowBase& window, Source source);

  void Toggle();

 private:
  void OnOpen() override;
  void UpdateUI() override;
  void DrawTask(const HudTask& entry, const Row& row);
  void Unfold();
  void Fold();

  const Source source_;
  List<HudTask> list_;
  bool isUnfolded_ = false;  // or about to be
  bool showsRows_ = false;
};

}  // namespace game
