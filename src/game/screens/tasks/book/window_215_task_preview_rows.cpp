/*
 * Chooses the entries of the task strip and draws them as rows. GetTaskPreviewEntries puts them in
 * order: the chapter reward, claimable tasks, then a few in progress. For each row,
 * DrawTaskPreviewEntry has Describe turn the entry into a RowContent, so that the drawing needs to
 * know nothing of families or tables. The tap action is chosen at that point as well and is stored
 * with the button.
 */
#include "screens/tasks/book/window_215_task_preview_rows.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "shared/tasks/task_go_to.h"
#include "tables/ct_chapter_list.h"
#include "tables/ct_chapter_task.h"
#include "tables/ct_daily_weekly_task.h"

namespace game {
namespace {

using enum ServerTaskType;

struct RowContent {
  std::string title, description;
  bool isClaimable;
  Action act;
};

std::string GetChapterName(int64_t chapterId) { return tr(RowOrBlank<ct_chapter_list>(chapterId).name); }

RowContent DescribeChapterReward() {
  // The total stands on both sides of the slash, so a chapter of 5 tasks reads 5/5.
  const int64_t tasks = GetChapterSubTaskGetRewardCount().total;
  return {.title = fmt::format("{} {}/{}", GetChapterName(gTaskData.chapterTask.chapterId), tasks, tasks),
          .description = tr("loc_claim_chpt_reward"),
          .isClaimable = true,
          .act = [] { RequestChapterReward(); }};
}

RowContent DescribeTask(ServerTaskType family, const ServerTask& task, const TaskRow& cfg, std::string title) {
  constexpr int64_t widestTitle = 18;
  const bool isClaimable = task.state == TaskState::Claimable;
  const int64_t goal = GetTaskMaxProgressById(cfg);
  // Progress is capped at the goal: 7 of 5 reads 5/5. The counter is added before Shorten runs, so
  // it counts towards the width of 18.
  if (!isClaimable) title += fmt::format(" （{}/{}）", std::min(task.progress, goal), goal);
  // Captures copies, since `task` and `cfg` are references that need not outlast the drawing.
  // Whether a tap claims or leads away is settled here and holds until the row is drawn again.
  const auto act = [=, taskId = task.taskId] {
    isClaimable ? RequestTaskReward(family, taskId) : TaskGoToFunction(cfg);
  };
  return {Shorten(title, widestTitle), GetTaskDescById(cfg), isClaimable, act};
}

RowContent Describe(const TaskPreviewEntry& entry) {
  // This test has to come first, as the lines below dereference the task.
  if (!entry.task) return DescribeChapterReward();
  if (entry.family == CHAPTER) {
    const ct_chapter_task& cfg = RowOrBlank<ct_chapter_task>(entry.task->taskId);
    return DescribeTask(CHAPTER, *entry.task, cfg, GetChapterName(cfg.chapter_id));
  }
  // What is not a chapter task is looked up as a daily or weekly one. That holds because
  // GetTaskPreviewEntries adds just these three families; a fourth would need a branch of its own.
  const ct_daily_weekly_task& cfg = RowOrBlank<ct_daily_weekly_task>(entry.task->taskId);
  const std::string period = tr(entry.family == DAILY ? "loc_task_daily_hud" : "loc_task_weekly_hud");
  return DescribeTask(entry.family, *entry.task, cfg, period + " " + GetTaskName(cfg));
}

}  // namespace

std::vector<TaskPreviewEntry> GetTaskPreviewEntries() {
  std::vector<TaskPreviewEntry> entries;
  const auto add = [&](ServerTaskType family, int64_t state, size_t most = SIZE_MAX) {
    if (IsTaskPeriodOver(family)) return;  // until the next ones have come
    const std::vector<ServerTask> tasks = GetTasksByState(family, state);
    // With `most` left out, SIZE_MAX makes the smaller number the size of the list, so all tasks
    // are added. With 3 tasks and a `most` of 2, the first two are.
    for (size_t index = 0; index < std::min(tasks.size(), most); ++index) entries.push_back({family, tasks[index]});
  };
  if (IsChapterRewardDue()) entries.push_back({CHAPTER, std::nullopt});
  for (const ServerTaskType family : {CHAPTER, DAILY, WEEKLY}) add(family, TaskState::Claimable);
  add(CHAPTER, TaskState::InProgress, 2);
  add(DAILY, TaskState::InProgress, 1);
  add(WEEKLY, TaskState::InProgress, 1);
  return entries;
}

void DrawTaskPreviewEntry(const TaskPreviewEntry& entry, const Row& row) {
  const RowContent content = Describe(entry);
  const View frame = row.At("frame_task");
  frame.Text("name_label", content.title);
  frame.Text("desc_label", content.description);
  frame.Color("name_label", content.isClaimable ? 0xC3FF8EFF : 0xFFFFFFFF);
  frame.Color("desc_label", content.isClaimable ? 0xA6E761FF : 0xE6F1FFFF);
  frame.Show("lihe_anim", content.isClaimable);
  // The action is copied out of `content`, which is gone when the tap comes. The guide status is
  // asked at the tap, so a tutorial that began after the drawing still blocks it.
  row.OnButton("task", [act = content.act] {
    if (!host::DataPlayer::IsInGuideStatus()) act();
  });
}

}  // namespace game
