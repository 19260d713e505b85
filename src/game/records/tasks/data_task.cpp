/*
 * Keeps the chapter, daily, weekly and function tasks, and derives from them the sorted lists, the
 * reward boxes and the dot counts. A full fetch goes through StoreTasks, a progress push through
 * StoreProgress, which hands the tasks of some activities to their own records. FindTasks leads
 * from a family to its stored list, and both pushes and claims reach a task through it. Claims
 * change the store when the reply arrives and push an event afterwards. Counts are computed at
 * each call, so they follow the store without further upkeep.
 */
#include "records/tasks/data_task.h"
#include <limits>
#include "core/among.h"
#include "core/config_data_model.h"
#include "core/events.h"
#include "core/network.h"
#include "core/tables.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "host/event_classes.h"
#include "protocol/module_36_task.h"
#include "records/alliance/data_corps_battle.h"
#include "records/city/data_building.h"
#include "records/events/data_activity_loop.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_award.h"
#include "records/player/data_login.h"
#include "tables/ct_chapter_task.h"
#include "tables/ct_daily_weekly_activation.h"
#include "tables/ct_daily_weekly_task.h"
#include "tables/ct_function_task.h"
#include "tables/ct_function_unlock.h"

namespace game {

TaskStore& gTaskData = NewRecord<TaskStore>();

namespace {

using enum ServerTaskType;

constexpr int64_t taskProgressMessage = 13650;
constexpr size_t mostListedGroups = 5;

// Every family other than DAILY yields the weekly tasks, so callers have to rule out the chapter
// and function families first.
PeriodicTasks& PeriodOf(ServerTaskType family) { return family == DAILY ? gTaskData.dailyTask : gTaskData.weeklyTask; }

/// Null for a family that is kept elsewhere, and for a group that no fetch has brought.
std::vector<ServerTask>* FindTasks(ServerTaskType family, int64_t functionId) {
  if (family == CHAPTER) return &gTaskData.chapterTask.tasks;
  if (family == DAILY || family == WEEKLY) return &PeriodOf(family).tasks;
  // `functionId` matters for this family alone; the others ignore it.
  FunctionTasks* group = family == FUNC_UNLOCK ? FindOrNull(gTaskData.functionTask, functionId) : nullptr;
  return group ? &group->tasks : nullptr;
}

ServerTask* FindTask(ServerTaskType family, int64_t taskId, int64_t functionId) {
  std::vector<ServerTask>* tasks = FindTasks(family, functionId);
  return tasks ? FindAmong(taskId, *tasks, &ServerTask::taskId) : nullptr;
}

int64_t CountInState(const auto& tasks, int64_t state) { return std::ranges::count(tasks, state, &ServerTask::state); }

/// With their rows, by `task_order`. One that the tables lack comes last: it leads nowhere, but can be claimed.
template <class Row> std::vector<TaskEntry<Row>> ListTasks(const std::vector<ServerTask>& tasks) {
  // Static, because the entries returned keep a pointer to it after this call has ended.
  static const Row unknown{.task_order = std::numeric_limits<int64_t>::max(), .jump_type = -1};
  std::vector<TaskEntry<Row>> entries;
  for (const ServerTask& task : tasks) {
    const Row* cfg = Table<Row>().row(task.taskId);
    entries.push_back({task, cfg ? cfg : &unknown});
  }
  std::ranges::stable_sort(entries, {}, [](const TaskEntry<Row>& entry) { return entry.cfg->task_order; });
  return entries;
}

// A claimed box stays Claimed whether or not its condition still holds.
ClaimState StateOfBox(bool isClaimed, bool isReached) {
  if (isClaimed) return ClaimState::Claimed;
  return isReached ? ClaimState::Claimable : ClaimState::NotReached;
}

int64_t CountPeriodicClaims(ServerTaskType family) {
  // Once the period is over, its leftover claims no longer count, even though the old tasks stay
  // stored until the next fetch.
  if (IsTaskPeriodOver(family)) return 0;
  const auto canBeClaimed = [](const ServerTask& task) {
    return task.state == TaskState::Claimable && DailyOrWeeklyTaskIsUnlock(task.taskId);
  };
  // Tasks and boxes add up: two claimable unlocked tasks and one claimable box give 3. A claimable
  // task that is still locked is not counted.
  return std::ranges::count_if(PeriodOf(family).tasks, canBeClaimed) +
         std::ranges::count(GetPointBoxes(family), ClaimState::Claimable, &PointBox::state);
}

// Covers only the groups that GetAllFuncTaskData lists, so the dot never counts a claim in a group
// cut off by its limit.
int64_t CountFunctionClaims() {
  int64_t count = 0;
  for (const ct_function_unlock* function : GetAllFuncTaskData()) count += GetFuncTaskRedNum(function->ID);
  return count;
}

/// The period lasts through the millisecond that `refreshTime` names.
bool HasJustEnded(const PeriodicTasks& period, timeutils::Reminder& end) {
  // The added millisecond matches the strict comparison in IsTaskPeriodOver: with `refreshTime`
  // 1000 the period still runs at 1000 and is over at 1001. A time of 0 means that no end is
  // known.
  return period.refreshTime > 0ms && end.ComesDue(period.refreshTime + 1ms);
}

/// The host keeps the player's level and experience, which a reward may have changed.
void HandPlayerToHost(const std::optional<ZULGamePlayer>& player) {
  if (!player) return;
  UpdateGamePlayer(*player);
  PushEvent(host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui);
}

void MarkBoxClaimed(ServerTaskType family, int64_t boxId) {
  // Daily and weekly boxes are remembered by id in their period. A function has a single box, so
  // there `boxId` is the function's id and a flag is enough.
  if (family != FUNC_UNLOCK) return PeriodOf(family).claimed.push_back(boxId);
  if (FunctionTasks* group = FindOrNull(gTaskData.functionTask, boxId)) group->boxClaimed = true;
}

void StoreTasks(const Protocol3600Reply& reply) {
  // Reads the flag and lowers it in one step, so the old tasks are dropped once, by the first
  // reply after it was raised. The clearing is needed because UpdateTaskLists leaves alone
  // whatever a reply omits.
  if (std::exchange(gConnectionData.areTasksOld, false)) {
    gTaskData.chapterTask = {};
    gTaskData.dailyTask = gTaskData.weeklyTask = {};
    gTaskData.functionTask.clear();
  }
  UpdateTaskLists({reply.chapterTasks, reply.dailyTasks, reply.weeklyTasks, reply.funcTasks});
}

void StoreProgress(const Message13650& progress) {
  switch (progress.taskType) {
    case SEVEN_DAYS: return UpdateSevenTaskData(progress.actId, progress.tasks);
    case DAILY_CYCLE: return UpdateActivityLoopTaskRed(progress.actId, progress.tasks);
    case AVA: return UpdateCorpsBattleTask(progress.tasks);
    default:
      // For function tasks `actId` carries the function's id. Progress for a group that is not
      // stored is dropped.
      if (auto* tasks = FindTasks(progress.taskType, progress.actId)) MergeTaskProgress(*tasks, progress.tasks);
  }
}

}  // namespace

bool IsTaskPeriodOver(ServerTaskType family) {
  if (family != DAILY && family != WEEKLY) return false;
  const milliseconds end = PeriodOf(family).refreshTime;
  // An end of 0 counts as unknown, not as long past.
  return end > 0ms && end < timeutils::ServerTime();
}

std::vector<ServerTask> GetTasksByState(ServerTaskType family, int64_t state) {
  std::vector<ServerTask> tasks;
  if (family == CHAPTER) {
    for (const auto& task : ListTasks<ct_chapter_task>(gTaskData.chapterTask.tasks)) {
      if (task.state == state) tasks.push_back(task);
    }
  } else {
    // Any family but CHAPTER is read as a periodic one, so only DAILY and WEEKLY make sense here.
    // Locked tasks are left out, whatever their state.
    for (const auto& task : ListTasks<ct_daily_weekly_task>(PeriodOf(family).tasks)) {
      if (task.state == state && DailyOrWeeklyTaskIsUnlock(task.taskId)) tasks.push_back(task);
    }
  }
  return tasks;
}

// The chapter

std::vector<TaskEntry<ct_chapter_task>> GetChapterTaskList() {
  auto tasks = ListTasks<ct_chapter_task>(gTaskData.chapterTask.tasks);
  // Being stable, this second sort keeps the `task_order` from ListTasks among tasks of the same
  // claim state.
  std::ranges::stable_sort(tasks, {}, GetClaimState);
  return tasks;
}

ChapterProgress GetChapterSubTaskGetRewardCount() {
  const std::vector<ServerTask>& tasks = gTaskData.chapterTask.tasks;
  return {.total = std::ssize(tasks), .claimed = CountInState(tasks, TaskState::Claimed)};
}

bool IsChapterRewardDue() {
  const ChapterProgress progress = GetChapterSubTaskGetRewardCount();
  // The test on `total` matters while no tasks are stored, when zero claimed of zero could pass
  // for a finished chapter.
  return !gTaskData.chapterTask.isPass && progress.total > 0 && progress.IsAllClaimed();
}

bool HasReachedEndOfChapter(int64_t chapterId) {
  const ChapterTasks& current = gTaskData.chapterTask;
  // Without a current chapter there is nothing to compare with, so the answer is no for any id.
  if (current.chapterId == 0) return false;
  // With chapter 5 current, chapter 4 is behind the player and gives true, chapter 6 gives false,
  // and only 5 itself needs a look at its tasks.
  if (chapterId != current.chapterId) return chapterId < current.chapterId;
  // Tasks need not be claimed: it is enough that none is still in progress.
  return current.isPass || CountInState(current.tasks, TaskState::InProgress) == 0;
}

// Daily and weekly tasks

const PeriodicTasks& GetPeriodicTasks(ServerTaskType family) { return PeriodOf(family); }

bool DailyOrWeeklyTaskIsUnlock(int64_t taskId) {
  const ct_daily_weekly_task* cfg = Table<ct_daily_weekly_task>().row(taskId);
  // A task without a row in the table counts as locked.
  return cfg && GetTaskUnlock(cfg->task_unlock).isUnlock;
}

std::vector<TaskEntry<ct_daily_weekly_task>> GetPeriodicTaskList(ServerTaskType family) {
  // The order of these names is the order in the list, as the sort compares their values.
  enum Rank { Claimable, InProgress, Locked, Claimed };
  auto tasks = ListTasks<ct_daily_weekly_task>(PeriodOf(family).tasks);
  std::erase_if(tasks, [](const auto& task) { return task.cfg->id != task.taskId; });  // without a row it stays locked
  std::ranges::stable_sort(tasks, {}, [](const ServerTask& task) {
    // Tested before the lock, so a claimed task goes to the end even if it is locked. A claimable
    // but locked one ranks as Locked, below those in progress.
    if (task.state == TaskState::Claimed) return Claimed;
    if (!DailyOrWeeklyTaskIsUnlock(task.taskId)) return Locked;
    return task.state == TaskState::Claimable ? Claimable : InProgress;
  });
  return tasks;
}

std::vector<PointBox> GetPointBoxes(ServerTaskType family) {
  constexpr int64_t dailyType = 1, weeklyType = 2;
  const int64_t type = family == DAILY ? dailyType : weeklyType;
  std::vector<PointBox> boxes;
  for (const auto* cfg : Table<ct_daily_weekly_activation>().rows(&ct_daily_weekly_activation::type, type)) {
    boxes.push_back(
        {cfg, StateOfBox(IsTaskBoxClaimed(family, cfg->id), cfg->activation <= PeriodOf(family).totalScore)});
  }
  return boxes;
}

bool IsTaskBoxClaimed(ServerTaskType family, int64_t boxId) { return IsAmong(boxId, PeriodOf(family).claimed); }

// The groups of the functions

std::vector<const ct_function_unlock*> GetAllFuncTaskData() {
  std::vector<const ct_function_unlock*> listed;
  for (const ct_function_unlock* function : GetFuncTaskList()) {
    const FunctionTasks* group = FindOrNull(gTaskData.functionTask, function->ID);
    // A group leaves the list only when its box is claimed and no task is left to claim. With the
    // box claimed and one task still Claimable it stays.
    if (!group || (group->boxClaimed && CountInState(group->tasks, TaskState::Claimable) == 0)) continue;
    listed.push_back(function);
    // Only the first five groups that qualify are listed, in the order of GetFuncTaskList. When
    // one of them is finished, the next moves up.
    if (listed.size() == mostListedGroups) break;
  }
  return listed;
}

std::vector<TaskEntry<ct_function_task>> GetFuncTaskByFuncId(int64_t functionId) {
  std::vector<TaskEntry<ct_function_task>> tasks;
  for (const ct_function_task* cfg : GetFuncTaskById(functionId)) {
    const ServerTask* task = FindTask(FUNC_UNLOCK, cfg->id, functionId);
    // The table decides which tasks appear. One that the server has not sent still gets an entry,
    // with its id and otherwise default values.
    tasks.push_back({task ? *task : ServerTask{.taskId = cfg->id}, cfg});
  }
  std::ranges::stable_sort(tasks, {}, GetClaimState);
  return tasks;
}

FunctionBox GetFunctionBox(int64_t functionId) {
  const FunctionTasks* group = FindOrNull(gTaskData.functionTask, functionId);
  if (!group) return {};
  const auto tasks = GetFuncTaskByFuncId(functionId);
  // A task is done once it can be claimed. With three tasks, one Claimable, one Claimed and one in
  // progress, this gives 2 of 3, and the box is not reached yet.
  const int64_t done = CountInState(tasks, TaskState::Claimable) + CountInState(tasks, TaskState::Claimed);
  return {.done = done, .total = std::ssize(tasks), .state = StateOfBox(group->boxClaimed, done == std::ssize(tasks))};
}

// Dots

int64_t GetTaskRedPointByFamily(ServerTaskType family) {
  switch (family) {
    // The chapter's own reward falls due only when its tasks are all claimed, so the 1 stands in
    // for a task count that is 0 by then.
    case CHAPTER: return IsChapterRewardDue() ? 1 : CountInState(gTaskData.chapterTask.tasks, TaskState::Claimable);
    case DAILY:
    case WEEKLY: return CountPeriodicClaims(family);
    case FUNC_UNLOCK: return CountFunctionClaims();
    default: return 0;
  }
}

int64_t GetFuncTaskRedNum(int64_t functionId) {
  // The box adds one to the claimable tasks: two such tasks and a claimable box give 3.
  const int64_t boxes = GetFunctionBox(functionId).state == ClaimState::Claimable ? 1 : 0;
  return CountInState(GetFuncTaskByFuncId(functionId), TaskState::Claimable) + boxes;
}

int64_t GetTaskRedPointCount() {
  int64_t count = 0;
  // The list holds each family once. GetTaskRedPointByFamily returns 0 for others, so a new family
  // needs a case there as well as a place here.
  for (const ServerTaskType family : {CHAPTER, DAILY, WEEKLY, FUNC_UNLOCK}) count += GetTaskRedPointByFamily(family);
  return count;
}

// Requests

void RequestTaskData(Action onDone) {
  SendRequest(Protocol3600{}, [onDone](const Protocol3600Reply& reply) {
    StoreTasks(reply);
    if (onDone) onDone();
  });
}

void RequestTasksOfNewPeriod() {
  // Both are asked: a week ends with its last day, and one fetch serves the two.
  const bool hasDayEnded = HasJustEnded(gTaskData.dailyTask, gTaskData.dayEnd);
  const bool hasWeekEnded = HasJustEnded(gTaskData.weeklyTask, gTaskData.weekEnd);
  if (!hasDayEnded && !hasWeekEnded) return;
  SendQuietly(Protocol3600{}, [](const Protocol3600Reply& reply) {
    StoreTasks(reply);
    PushEvent(EVENT_TYPE::e_event_type_task_updated);
  });
}

void RequestTaskReward(ServerTaskType family, int64_t taskId, int64_t functionId) {
  const bool isPeriodic = family == DAILY || family == WEEKLY;
  SendOnce(Protocol3601{.taskType = family, .taskId = taskId, .funcId = functionId},
           [=](const Protocol3601Reply& reply) {
             // The task is looked up by its ids only now, since the lists may have been replaced
             // while the request was on its way and a pointer taken earlier could dangle.
             if (ServerTask* task = FindTask(family, taskId, functionId)) task->state = TaskState::Claimed;
             // The new score can make further boxes claimable, as GetPointBoxes compares against
             // it. For other families PeriodOf would pick the weekly record, hence the check.
             if (isPeriodic && reply.totalScore) PeriodOf(family).totalScore = *reply.totalScore;
             HandleRewardData(*reply.award);
             if (family != FUNC_UNLOCK) HandPlayerToHost(reply.player);
             PushEvent(EVENT_TYPE::e_event_type_task_updated);
             if (!isPeriodic) PushEvent(host::EVENT_TYPE::e_event_trigger_event_draw_task_reward_success);
             // Comes last, so the store and the listeners are up to date when the award is shown.
             ShowAward(*reply.award);
           });
}

void RequestChapterReward(Action onDone) {
  // Takes the chapter's id when the request is made. The reply may replace `chapterTask`, and
  // reading the id later could name a different chapter.
  const Action tellGuide = [chapterId = gTaskData.chapterTask.chapterId] {
    PushEvent(host::event_trigger_event_draw_task_chapter_reward_success{.m_chapterTaskId = chapterId});
  };
  SendOnce(Protocol3602{}, [=](const Protocol3602Reply& reply) {
    if (reply.chapterTasks) gTaskData.chapterTask = *reply.chapterTasks;
    HandleRewardData(*reply.award);
    HandPlayerToHost(reply.player);
    if (onDone) onDone();
    PushEvent(EVENT_TYPE::e_event_type_task_updated);
    ShowAward(*reply.award, tellGuide, REWARD_UI_TYPES::reward_ui_chapter_task);
  });
}

void RequestTaskBox(ServerTaskType family, int64_t boxId, Action onDone) {
  SendOnce(Protocol3603{.taskType = family, .id = boxId}, [=](const Protocol3603Reply& reply) {
    // Done before the event and `onDone`, so that both find the box claimed. For a function,
    // `boxId` is the function's id.
    MarkBoxClaimed(family, boxId);
    HandleRewardData(*reply.award);
    PushEvent(EVENT_TYPE::e_event_type_task_redpoint_updated);
    ShowAward(*reply.award);
    if (onDone) onDone();
  });
}

// Changes

void UpdateTaskLists(const TaskLists& lists) {
  // The chapter, daily and weekly lists are each replaced as a whole, but only if present.
  // Function groups are replaced one by one, so a group that is not named keeps its tasks. No
  // event is pushed here; that is left to the caller.
  if (lists.chapterTasks) gTaskData.chapterTask = *lists.chapterTasks;
  if (lists.dailyTasks) gTaskData.dailyTask = *lists.dailyTasks;
  if (lists.weeklyTasks) gTaskData.weeklyTask = *lists.weeklyTasks;
  for (const FunctionTasks& group : lists.funcTasks) gTaskData.functionTask[group.funcId] = group;
}

void TaskPushHandler(const ServerMessage& message) {
  if (message.id != taskProgressMessage) return;
  StoreProgress(message.As<Message13650>());
  // Goes out for every progress message, including those whose tasks went to another record or
  // matched no stored group.
  PushEvent(EVENT_TYPE::e_event_type_task_updated);
}

}  // namespace game
