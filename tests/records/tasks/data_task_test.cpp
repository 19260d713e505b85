/*
 * Checks the task records of the chapter, the day, the week and the function groups: how server
 * data gets into them, and which lists and dots follow from them. Cases fill gTaskData directly,
 * through UpdateTaskLists or by answering a request, and then ask the functions that combine it
 * with the tables of TaskGame. Lists and dots follow the present state, so a case may change a
 * task and ask again at once. Claims go the whole way, from the request over the reply to the
 * award, the events and the reward window.
 */
#include "host/event_classes.h"
#include "host/small/runtime.h"
#include "protocol/module_36_task.h"
#include "records/player/data_item.h"
#include "records/player/window_203_custom_reward.h"
#include "tests/records/tasks/task_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum ServerTaskType;

constexpr EventId tasksUpdated = EVENT_TYPE::e_event_type_task_updated;

// Keeps the order of the tasks, because most comparisons here are about sorting.
Numbers IdsOf(const auto& tasks) {
  Numbers ids;
  for (const ServerTask& task : tasks) ids.push_back(task.taskId);
  return ids;
}

Numbers ListedGroups() {
  Numbers ids;
  for (const ct_function_unlock* function : GetAllFuncTaskData()) ids.push_back(function->ID);
  return ids;
}

TEST_CASE_FIXTURE(TaskGame, "a fetch replaces the families that it brings and keeps the others") {
  UpdateTaskLists({.chapterTasks = {{.chapterId = 3}},
                   .dailyTasks = {{.tasks = {{21}}, .claimed = {31}}},
                   .funcTasks = {{.funcId = openGroup}}});
  bool wasStored = false;
  // Runs when the reply is already stored: task 21 has gone by then, so the callback sees an empty
  // day.
  RequestTaskData([&] { wasStored = gTaskData.dailyTask.tasks.empty(); });
  // Names no chapter, so chapter 3 stays. The day is there but empty, and so it replaces the old
  // one together with its claimed box 31.
  Answer<Protocol3600>({.dailyTasks = PeriodicTasks{}, .funcTasks = {{.funcId = lockedGroup}}});

  CHECK(wasStored);
  CHECK_FALSE(IsTaskBoxClaimed(DAILY, 31));
  CHECK(gTaskData.chapterTask.chapterId == 3);
  // Groups are merged one by one: the new group joins the old one. Its level of 11, above the
  // player's 10, does not keep it off the list.
  CHECK(ListedGroups() == Numbers{openGroup, lockedGroup});
  // A plain fetch does not raise this event; the fetch for a new period does.
  CHECK(CountEvents(tasksUpdated) == 0);
}

TEST_CASE_FIXTURE(TaskGame, "progress changes the known tasks of its own family, whatever its result code") {
  // The same task id in each family, so that progress written to the wrong one would show.
  gTaskData.chapterTask.tasks = gTaskData.dailyTask.tasks = gTaskData.weeklyTask.tasks = {{1}};
  gTaskData.functionTask = {{openGroup, {.tasks = {{1}}}}, {lockedGroup, {.tasks = {{1}}}}};
  int64_t progress = 0;
  // The last family is unknown. The counter gives each message its own progress, from 1 for the
  // chapter to 5 for the unknown one.
  for (const ServerTaskType family : {CHAPTER, DAILY, WEEKLY, FUNC_UNLOCK, ServerTaskType{77}}) {
    // Task 2 is known to no family and must not be added. The group's id is sent along each time,
    // but matters for FUNC_UNLOCK alone.
    ServerSends(13650, Message13650{family, {{1, done, ++progress}, {2, done}}, openGroup}, /*code=*/5);
  }

  const auto progressOf = [](const std::vector<ServerTask>& tasks) {
    // Yields -1 if task 2 has slipped in.
    return tasks.size() == 1 ? tasks[0].progress : -1;
  };
  CHECK(progressOf(gTaskData.chapterTask.tasks) == 1);
  CHECK(progressOf(gTaskData.dailyTask.tasks) == 2);
  CHECK(progressOf(gTaskData.weeklyTask.tasks) == 3);
  CHECK(progressOf(gTaskData.functionTask[openGroup].tasks) == 4);
  CHECK(progressOf(gTaskData.functionTask[lockedGroup].tasks) == 0);
  // One for each message, the unknown family's included.
  CHECK(CountEvents(tasksUpdated) == 5);
}

TEST_CASE_FIXTURE(TaskGame, "progress of a group that no fetch has brought makes no group") {
  // Looking the group up must not insert it, or an empty group would appear in the list.
  ServerSends(13650, Message13650{FUNC_UNLOCK, {{41, done}}, openGroup});
  CHECK(ListedGroups().empty());
  CHECK(GetFuncTaskRedNum(openGroup) == 0);
}

TEST_CASE_FIXTURE(TaskGame, "the chapter's dot counts its claimable tasks, or else its own reward") {
  struct Case {
    std::vector<ServerTask> tasks;
    bool isPass;
    int64_t dots;
    bool isUnlock;
  };
  // Claimable tasks hide the chapter's own reward: two done tasks give 2, not 3. With both claimed
  // the reward itself counts 1, until the chapter is passed. A passed chapter is at its end even
  // with a task still running, and one without tasks is at its end but has no dot.
  const Case cases[] = {
      {{{11, done}, {12, done}, {13, running}}, false, 2, false},
      {{{11, done}, {12, done}}, false, 2, true},
      {{{11, claimed}, {12, claimed}}, false, 1, true},
      {{{11, claimed}, {12, claimed}}, true, 0, true},
      {{{11, done}, {12, running}}, true, 1, true},
      {{}, false, 0, true},
  };
  // No chapter has come from the server yet, so not even number 0 counts as ended.
  CHECK_FALSE(HasReachedEndOfChapter(0));
  for (const Case& given : cases) {
    CAPTURE(&given - cases);
    gTaskData.chapterTask = {3, given.isPass, given.tasks};
    CHECK(GetTaskRedPointByFamily(CHAPTER) == given.dots);
    CHECK(HasReachedEndOfChapter(3) == given.isUnlock);
    // Chapters before the present one count as ended whatever its tasks say, and later ones do
    // not.
    CHECK(HasReachedEndOfChapter(2));
    CHECK_FALSE(HasReachedEndOfChapter(4));
  }
}

TEST_CASE_FIXTURE(TaskGame, "a period's dot counts its unlocked claimable tasks and the boxes that its points reach") {
  constexpr int64_t withoutRow = 99;
  // Tasks 21 and 22 count; 23 is running, lockedTask is locked and 99 has no row. The 40 points
  // reach box 31, which is claimed, and box 32, whose limit is exactly 40. That makes 2 + 1 = 3.
  gTaskData.dailyTask = {.tasks = {{21, done}, {22, done}, {23, running}, {lockedTask, done}, {withoutRow, done}},
                         .claimed = {31},
                         .totalScore = 40};
  // One point short of box 34, which needs 40, so the task alone counts.
  gTaskData.weeklyTask = {.tasks = {{21, done}}, .totalScore = 39};
  CHECK(GetTaskRedPointByFamily(DAILY) == 3);
  CHECK(GetTaskRedPointByFamily(WEEKLY) == 1);
  CHECK(GetTaskRedPointCount() == 4);
  // By the order of the table: 22 has 3 and 21 has 4.
  CHECK(IdsOf(GetTasksByState(DAILY, done)) == Numbers{22, 21});
}

TEST_CASE_FIXTURE(TaskGame, "lists go by what can be done with a task, then by the order of its table") {
  gTaskData.chapterTask.tasks = {{11, running}, {12, running}, {13, claimed}, {99, done}};
  // Claimable tasks come first, then running ones, then claimed ones. Within the running ones 12
  // has order 2 and 11 has order 3; task 13 comes last in spite of its order 1.
  CHECK(IdsOf(GetChapterTaskList()) == Numbers{99, 12, 11, 13});
  gTaskData.chapterTask.tasks[0].state = done;
  // Now 11 and 99 are both claimable, and the one without a row goes behind.
  CHECK(IdsOf(GetChapterTaskList()) == Numbers{11, 99, 12, 13});
  CHECK(IdsOf(GetTasksByState(CHAPTER, running)) == Numbers{12});

  gTaskData.weeklyTask.tasks = {{99, done}, {lockedTask, done}, {23, claimed}, {22, running}, {21, done}};
  // A locked task goes below a running one even when the server calls it done. Task 99 is left out
  // for want of a row, whereas the chapter's list keeps it.
  CHECK(IdsOf(GetPeriodicTaskList(WEEKLY)) == Numbers{21, 22, lockedTask, 23});

  gTaskData.functionTask[openGroup].tasks = {{41, claimed}};
  // The table gives the group tasks 41 and 42. The server named only 41, so 42 is filled in, and
  // it stands above the claimed one.
  CHECK(IdsOf(GetFuncTaskByFuncId(openGroup)) == Numbers{42, 41});
}

TEST_CASE_FIXTURE(TaskGame,
                  "a group's box opens when all its tasks are done, and it is listed while anything is left") {
  struct Case {
    std::vector<ServerTask> tasks;
    bool boxClaimed;
    int64_t dots;
    bool isListed;
  };
  // The box counts as one more dot once no task is unfinished: 41 done and 42 claimed give 1 + 1 =
  // 2. Claiming the box leaves 1. A task that the server has not listed counts as unfinished and
  // keeps the box shut. With nothing left to claim the group leaves the list.
  const Case cases[] = {
      {{{41, done}, {42, running}}, false, 1, true},  //
      {{{41, done}}, false, 1, true},                 // the server has not listed the second task
      {{{41, done}, {42, claimed}}, false, 2, true},  //
      {{{41, done}, {42, claimed}}, true, 1, true},   //
      {{{41, claimed}, {42, claimed}}, true, 0, false},
  };
  for (const Case& given : cases) {
    CAPTURE(&given - cases);
    gTaskData.functionTask[lockedGroup] = {lockedGroup, given.tasks, given.boxClaimed};
    CHECK(GetTaskRedPointByFamily(FUNC_UNLOCK) == given.dots);
    CHECK(!ListedGroups().empty() == given.isListed);
  }
}

TEST_CASE_FIXTURE(TaskGame, "a sixth group is neither listed nor counted") {
  // Added in falling order, so the expected list can only come from sorting by task_order.
  AddRows<ct_function_unlock>({Group(106, 1), Group(105, 1), Group(104, 1), Group(103, 1)});
  // One claimable task for each group. Task 42 is missing, so no box opens, and the five listed
  // groups give 5 dots.
  for (int64_t id = 101; id <= 106; ++id) gTaskData.functionTask[id] = {id, {{41, done}}};
  CHECK(ListedGroups() == Numbers{101, 102, 103, 104, 105});
  CHECK(GetTaskRedPointCount() == 5);
}

TEST_CASE_FIXTURE(TaskGame, "a claimed task brings its award, its points and the player's new level") {
  StandInFor(WindowId::CustomReward);
  for (const ServerTaskType family : {CHAPTER, DAILY, WEEKLY, FUNC_UNLOCK}) {
    CAPTURE(static_cast<int>(family));
    // Task 11 is claimable in each family, so a claim that reaches the wrong one is caught. This
    // also puts back what the round before has claimed.
    UpdateTaskLists({{{3, false, {{11, done}}}}, {{{{11, done}}}}, {{{{11, done}}}}, {{openGroup, {{11, done}}}}});
    // The round before may have raised it to 11.
    small::player.level = 10;
    ForgetEvents();
    // Items pile up over the rounds, so the gain is measured against what was owned before.
    const int64_t owned = GetItemNum(prize), group = family == FUNC_UNLOCK ? openGroup : 0;

    RequestTaskReward(family, 11, group);
    // The same reply for each family, with points and a level, though not each family uses them.
    const auto sent = Answer<Protocol3601>({.award = Prize(2), .player = {{.level = 11}}, .totalScore = 25});
    CHECK(std::tuple(sent.taskType, sent.taskId, sent.funcId) == std::tuple(family, 11, group));

    CHECK((gTaskData.chapterTask.tasks[0].state == claimed) == (family == CHAPTER));
    CHECK((gTaskData.dailyTask.tasks[0].state == claimed) == (family == DAILY));
    CHECK((gTaskData.weeklyTask.tasks[0].state == claimed) == (family == WEEKLY));
    CHECK((gTaskData.functionTask[openGroup].tasks[0].state == claimed) == (family == FUNC_UNLOCK));
    // The 25 in the reply is the new total of the period, and the chapter and the groups ignore
    // it.
    CHECK(gTaskData.dailyTask.totalScore == (family == DAILY ? 25 : 0));
    CHECK(gTaskData.weeklyTask.totalScore == (family == WEEKLY ? 25 : 0));
    // A claim in a group leaves the player's level as it was.
    CHECK(small::player.level == (family == FUNC_UNLOCK ? 10 : 11));
    CHECK(GetItemNum(prize) == owned + 2);
    CHECK(CountEvents(tasksUpdated) == 1);
    // The comparison turns into 1 or 0: raised once for these two families and not at all for the
    // periods.
    CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_draw_task_reward_success) ==
          (family == CHAPTER || family == FUNC_UNLOCK));
    CHECK(IsWindowShow(WindowId::CustomReward));
    // Otherwise the next round would find this window open and prove nothing.
    CloseWindow(WindowId::CustomReward);
  }
}

TEST_CASE_FIXTURE(TaskGame, "a claim whose reply names no points keeps those of the period") {
  gTaskData.dailyTask = {.tasks = {{21, done}}, .totalScore = 40};
  RequestTaskReward(DAILY, 21);
  // Points that are absent from the reply are not the same as 0, which would wipe out the 40.
  Answer<Protocol3601>();
  CHECK(gTaskData.dailyTask.totalScore == 40);
}

TEST_CASE_FIXTURE(TaskGame, "a claimed box stays claimed in its own family") {
  // The box of a group is a mark on the group itself, so the group has to exist; its box goes by
  // the group's own id.
  gTaskData.functionTask[openGroup] = {.funcId = openGroup};
  for (const auto& [family, box] : {std::pair(DAILY, int64_t{31}), {WEEKLY, 34}, {FUNC_UNLOCK, openGroup}}) {
    RequestTaskBox(family, box);
    const auto sent = Answer<Protocol3603>({.award = Prize(1)});
    CHECK(std::pair(sent.taskType, sent.id) == std::pair(family, box));
  }
  CHECK(gTaskData.dailyTask.claimed == Numbers{31});
  CHECK(gTaskData.weeklyTask.claimed == Numbers{34});
  CHECK(GetFunctionBox(openGroup).state == ClaimState::Claimed);
  CHECK(GetItemNum(prize) == 3);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_task_redpoint_updated) == 3);
}

TEST_CASE_FIXTURE(TaskGame,
                  "the chapter's reward brings the next chapter, and the guide hears of the old one afterwards") {
  using ChapterClaimed = host::event_trigger_event_draw_task_chapter_reward_success;
  StandInFor(WindowId::CustomReward);
  gTaskData.chapterTask = {.chapterId = 3};
  RequestChapterReward();
  // The reply replaces chapter 3 by 4, so the old number has to be remembered before it is stored.
  Answer<Protocol3602>({.award = Prize(7), .chapterTasks = {{.chapterId = 4}}, .player = {{.level = 11}}});
  CHECK(gTaskData.chapterTask.chapterId == 4);
  CHECK(GetItemNum(prize) == 7);
  CHECK(small::player.level == 11);
  // Held back until the reward window runs its callback.
  CHECK_FALSE(LastEvent<ChapterClaimed>());

  const auto popup = ParamsOf<CustomRewardParams>();
  CHECK(popup.rewardUiType == REWARD_UI_TYPES::reward_ui_chapter_task);
  popup.callback();
  // Chapter 3, the one that was claimed, although the store already holds 4.
  CHECK(LastEvent<ChapterClaimed>().value().m_chapterTaskId == 3);
}

TEST_CASE_FIXTURE(TaskGame, "the tasks are fetched once for each end of a period, however late that is noticed") {
  const milliseconds midnight = small::ServerTime() + 1min;
  // Without a time of refresh there is no end of a period to notice, so nothing is sent.
  RequestTasksOfNewPeriod();  // nothing was fetched yet
  gTaskData.dailyTask.refreshTime = gTaskData.weeklyTask.refreshTime = midnight;
  // Exactly at the end of the period it is still too early; the request goes out by the time
  // another 5 seconds have passed.
  Wait(1min);
  RequestTasksOfNewPeriod();
  CHECK(WaitingRequests().empty());

  Wait(5s);
  RequestTasksOfNewPeriod();
  // Adds no second request while the first is waiting.
  RequestTasksOfNewPeriod();
  CHECK(WaitingRequests() == Numbers{3600});
  // Moves the end of the day on by a minute and says nothing of the week, whose time of refresh
  // stays in the past. The next call must still send nothing, as that end has had its fetch.
  Answer<Protocol3600>({.dailyTasks = {{.refreshTime = midnight + 1min}}});
  CHECK(CountEvents(tasksUpdated) == 1);
  RequestTasksOfNewPeriod();
  CHECK(WaitingRequests().empty());

  // Passes the new end of the day by 5 seconds, which calls for a fetch again.
  Wait(1min);
  RequestTasksOfNewPeriod();
  CHECK(WaitingRequests() == Numbers{3600});
}

}  // namespace
}  // namespace game
