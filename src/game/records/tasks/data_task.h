/// The player's tasks: those of the story's chapter, the daily and the weekly ones, and groups that introduce a
/// function of the game. Events and wars keep their own tasks, but the progress of all of them arrives here.
///
/// A family is CHAPTER, DAILY, WEEKLY or FUNC_UNLOCK; DAILY and WEEKLY are the periodic ones. Until it was fetched, a
/// family has no tasks. A task that its table lacks is listed with an empty row.
#pragma once
#include "core/timeutils.h"
#include "records/tasks/task.h"

namespace game {

struct ct_chapter_task;
struct ct_daily_weekly_activation;
struct ct_daily_weekly_task;
struct ct_function_task;
struct ct_function_unlock;

struct TaskStore {
  ChapterTasks chapterTask;  // chapterId 0 until it was fetched
  PeriodicTasks dailyTask;
  PeriodicTasks weeklyTask;
  std::map<int64_t, FunctionTasks> functionTask;  // by function
  std::optional<TaskRow> taskCfg;                 // the task to lead the player to when he arrives in the city
  timeutils::Reminder dayEnd, weekEnd;
};
extern TaskStore& gTaskData;

/// Whether the day or the week of these tasks has ended, so that the server takes no claim for them any more.
bool IsTaskPeriodOver(ServerTaskType family);
/// The tasks of the chapter or of a periodic family in that TaskState, by their `task_order`. Locked ones are left out.
std::vector<ServerTask> GetTasksByState(ServerTaskType family, int64_t state);

// The chapter

/// Claimable ones first, claimed ones last.
std::vector<TaskEntry<ct_chapter_task>> GetChapterTaskList();
struct ChapterProgress {
  int64_t total = 0;
  int64_t claimed = 0;
  bool IsAllClaimed() const { return claimed >= total; }
};
ChapterProgress GetChapterSubTaskGetRewardCount();
/// Whether the chapter's own reward waits: there are tasks, and all of them are claimed.
bool IsChapterRewardDue();
/// Whether the player has got as far as the end of the chapter, claimed or not. Hero camps unlock by it.
bool HasReachedEndOfChapter(int64_t chapterId);

// Daily and weekly tasks

const PeriodicTasks& GetPeriodicTasks(ServerTaskType family);
bool DailyOrWeeklyTaskIsUnlock(int64_t taskId);
/// Claimable ones first, then those in progress, the locked and the claimed ones.
std::vector<TaskEntry<ct_daily_weekly_task>> GetPeriodicTaskList(ServerTaskType family);

/// It opens when the tasks of the period have earned its points.
struct PointBox {
  const ct_daily_weekly_activation* cfg;
  ClaimState state;
};
std::vector<PointBox> GetPointBoxes(ServerTaskType family);
bool IsTaskBoxClaimed(ServerTaskType family, int64_t boxId);

// The groups of the functions

/// The first five functions whose groups have something left to claim.
std::vector<const ct_function_unlock*> GetAllFuncTaskData();
/// Claimable ones first, claimed ones last. One that the server has not listed is at its start.
std::vector<TaskEntry<ct_function_task>> GetFuncTaskByFuncId(int64_t functionId);

/// It opens when all tasks of the group are done, claimed or not.
struct FunctionBox {
  int64_t done = 0;
  int64_t total = 0;
  ClaimState state = ClaimState::NotReached;
};
FunctionBox GetFunctionBox(int64_t functionId);

// Dots: how much can be claimed, boxes included

int64_t GetTaskRedPointByFamily(ServerTaskType family);
int64_t GetFuncTaskRedNum(int64_t functionId);
/// The sum over all families, also over those whose tab is still locked.
int64_t GetTaskRedPointCount();

// Requests. Claims show their awards. That of a box raises e_event_type_task_redpoint_updated, the others
// e_event_type_task_updated, so a screen needs no continuation to draw again.

/// Fetches the tasks of all families. Raises no event.
void RequestTaskData(Action onDone = {});
/// Fetches the tasks if a day or a week has ended, and raises e_event_type_task_updated. May be called every second: it
/// asks again only after a while, if the next ones have not come.
void RequestTasksOfNewPeriod();
/// `functionId` is the group of a function's task.
void RequestTaskReward(ServerTaskType family, int64_t taskId, int64_t functionId = 0);
/// The next chapter comes with the reward. `onDone` runs before that is shown.
void RequestChapterReward(Action onDone = {});
/// Claims a box: a row of ct_daily_weekly_activation, or the function whose group is done.
void RequestTaskBox(ServerTaskType family, int64_t boxId, Action onDone = {});

// Changes

/// Stores each of the lists that is there, as a fetch does. Tells nobody.
void UpdateTaskLists(const TaskLists& lists);
/// Hands the progress of event tasks and war tasks on to their features.
void TaskPushHandler(const ServerMessage& message);

}  // namespace game
