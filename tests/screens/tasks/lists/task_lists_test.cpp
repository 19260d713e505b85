/*
 * Drives the reward windows of several events, the war, the mine and the maze through presses and
 * server replies. Each case fills config rows and records, opens a window, then compares its
 * labels and skins and the requests that wait for an answer. A claim takes effect with its reply,
 * so the order is press, Answer or Refuse, then check. In the sorted lists claimable goals come
 * first, unreached ones next and claimed ones last; the north battlefield keeps the order of its
 * rows. An empty list of waiting requests proves that a press was ignored.
 */
#include "records/alliance/data_corps_battle.h"
#include "records/events/data_activity_games.h"
#include "records/modes/data_maze.h"
#include "records/modes/data_ore.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/tasks/book/window_1050_common_task_reward.h"
#include "tables/ct_activity_alliance_treasure.h"
#include "tables/ct_activity_daily_cycle.h"
#include "tables/ct_activity_turntable_task.h"
#include "tables/ct_corps_war_task.h"
#include "tables/ct_maze_map.h"
#include "tables/ct_mine_task.h"
#include "tables/ct_slg_upgrade_monster_task.h"
#include "tests/records/events/event_game.h"
#include "tests/screens/tasks/ranks/rank_game.h"
#include "tests/support/list_ends.h"

namespace game {
namespace {

using enum ClaimState;

TEST_CASE_FIXTURE(EventGame, "the goals of an event are claimed, and count as claimed from the reply on") {
  StandInFor(WindowId::PayMall);
  // The total of 15 draws reaches the goals 5 and 10 but not 20. The rows are given in another
  // order than the window shows, so the first check of the column also covers the sorting.
  GivenRows<ct_activity_turntable_task>({{.id = 1, .activity_id = eventId, .draw_times = 20},
                                         {.id = 2, .activity_id = eventId, .draw_times = 5},
                                         {.id = 3, .activity_id = eventId, .draw_times = 10}});
  GivenEvent(ActivityType::turnTable, {.turntable = TurntableDetail{.totalTimes = 15}});
  const Seen window = Open(CommonTaskRewardParams{eventId, GetTurntableRewardCfg});
  window.Press("lingqu", {.row = 0});
  // A refusal must leave the goal claimable and in its place, so that the same press works again
  // below.
  Refuse<Protocol2102>();
  CHECK(Column(window, "slider", "number_label") == Texts{"15/5", "15/10", "15/20"});

  window.Press("lingqu", {.row = 0});
  CHECK(Answer<Protocol2102>() == Protocol2102{.actId = eventId, .id = 2});
  CHECK(Column(window, "slider", "number_label") == Texts{"15/10", "15/20", "15/5"});
  window.Press("yijian");
  // The window closes while the request still waits, so the reply has to reach the record without
  // it. The reopened window shows the result: 5 and 10 are claimed, and 20, which was not reached,
  // stays open and moves to the front.
  window.Press("guanbi");
  CHECK(Answer<Protocol2102>() == Protocol2102{.actId = eventId, .allClaim = true});
  OpenWindow(CommonTaskRewardParams{eventId, GetTurntableRewardCfg});
  CHECK(Column(window, "slider", "number_label") == Texts{"15/20", "15/5", "15/10"});
  CHECK(window.Row(1).Skin() == "receive");

  // Nothing is left to claim, so neither the claim of everything nor the press on a claimed row
  // may send a request. Row 0, at 15 of 20, leads to the pay window instead.
  window.Press("yijian");
  window.Press("lingqu", {.row = 1});
  CHECK(WaitingRequests().empty());
  window.Press("lingqu", {.row = 0});
  CHECK(IsWindowShow(WindowId::PayMall));
}

TEST_CASE_FIXTURE(EventGame, "a task of the recurring event says whether it leads anywhere, and is stored as claimed") {
  GivenRows<ct_activity_daily_cycle>(
      {{.id = 1, .activity_id = eventId, .task_content = "t", .para2 = "0", .jump_type = -1},
       {.id = 2, .activity_id = eventId, .task_content = "t", .para2 = "5", .jump_type = 1},
       {.id = 3, .activity_id = eventId, .task_content = "t", .para2 = "9"}});
  GivenEvent(ActivityType::dailyLoop, {.dailyCycle = DailyCycleDetail{.tasks = {{1, 0, 3}, {2, 0, 4}, {3, 1, 9}}}});
  const Seen window = Open(ActivityLoopTaskParams{eventId});
  // The number in brackets is para2 and not the progress: task 2 stands at 4 and shows 5. A para2
  // of "0" leaves the brackets out.
  CHECK(Column(window, "slider", "title_label") == Texts{"t(9)", "t", "t(5)"});
  // For an unreached task jump_type picks the button: -1 says that it is not reached, 1 offers to
  // go there.
  CHECK(Column(window, "slider", "receive_anim/btn_label") ==
        Texts{"loc_report_button_2", "loc_not_reach", "loc_task_button_goto"});

  window.Press("lingqu", {.row = 0});
  CHECK(Answer<Protocol2102>().id == 3);
  // The reply alone makes task 3 count as claimed, before the update event is pushed; tasks 1 and
  // 2 are unreached, so claiming everything sends nothing.
  window.Press("yijian");
  CHECK(WaitingRequests().empty());
  PushEvent(EVENT_TYPE::e_event_activity_reward_update);
  CHECK(window.Row(2).Skin() == "receive");
  // The fetched tasks replace the old ones: 1 and 2 are gone from the list although their config
  // rows remain.
  Fetch({.dailyCycle = DailyCycleDetail{.tasks = {{3, 0, 2}}}});  // the hub, at midnight
  CHECK(Column(window, "slider", "title_label") == Texts{"t(9)"});
}

TEST_CASE_FIXTURE(EventGame, "a chest of the alliance treasure takes the player's own share, too") {
  GivenRows<ct_activity_alliance_treasure>(
      {{.id = 1, .activity_id = eventId, .type = 1, .recharge_score = 100, .self_recharge_score = 10},
       {.id = 2, .activity_id = eventId, .type = 1, .recharge_score = 100, .self_recharge_score = 11}});
  GivenEvent(3021, {.allianceTreasure = AllianceTreasureDetail{.allianceProgress = 100, .mineProgress = 10}});
  const Seen window = Open(CorpsRewardParams{eventId, 2});
  CHECK(window.Text("crops_number_label") == "loc_corps_explore_reward_tips1{C=#47C410}100/100");
  CHECK(window.Text("own_number_label") == "loc_corps_explore_reward_tips2{C=#ec6a00}10/11");
  // Chest 2 has the alliance's 100 points but only 10 of the player's 11. Chest 3 has no config
  // row at all. Neither may send a claim.
  for (const int64_t unclaimable : {2, 3}) {
    OpenWindow(CorpsRewardParams{eventId, unclaimable});
    window.Press("confirm");
    CHECK(WaitingRequests().empty());
  }
  OpenWindow(CorpsRewardParams{eventId, 1});
  window.Press("confirm");
  CHECK(Answer<Protocol2102>().id == 1);
}

TEST_CASE_FIXTURE(EventGame, "a level of the north battlefield takes both its conditions") {
  GivenRows<ct_slg_upgrade_monster_task>({{.id = 1, .activity_id = eventId, .condition_1 = 5, .condition_2 = 21},
                                          {.id = 2, .activity_id = eventId, .condition_1 = 5, .condition_2 = 20}});
  // With 5 and 20 the first row meets 5 but misses 21, and the second meets both, since an equal
  // value is enough.
  MapBoss2Detail boss{.lvl = 5, .totalLvl = 20, .levelRecord = {{.level = 5}, {.level = 15}}};
  GivenEvent(ActivityType::northBattlefield, {.mapBoss2 = boss});
  const Seen window = Open(ActivityNorthRewardParams{eventId});
  CHECK(window.Row(0).Skin("icon_anim1") == "right");
  CHECK(window.Row(0).Skin("icon_anim2") == "wrong");
  window.Press("queren", {.row = 0});
  window.Press("queren", {.row = 1});
  CHECK(Answer<Protocol2102>().id == 2);

  boss.claimed = {2};
  Fetch({.mapBoss2 = boss});
  PushEvent(EVENT_TYPE::e_event_type_update_north_reward);
  CHECK(window.Row(1).Skin("btn_anim") == "receive");
  CHECK(window.Skin("reward_anim") == "grey_kc1");
  window.Press("tag", {.id = 2});
  // The records were given as 5, then 15; the statistics show the higher level first.
  CHECK(Column(window, "slider_stat", "lv_label2") == Texts{"15", "5"});
  CHECK(window.Text("total_lv_label") == "20");
  CHECK(!Bounces(window.At("slider_reward")));
  CHECK(Bounces(window.At("slider_stat")));
}

TEST_CASE_FIXTURE(Game, "the tasks of the war and of the mine show their progress, and move when they are claimed") {
  const std::map<int64_t, ServerTask> tasks = {{1, {1, 0, 2}}, {2, {2, 1, 7}}};
  GivenRows<ct_corps_war_task>({{.id = 1, .para2 = "4"}, {.id = 2, .para2 = "5"}});
  // Designated initializers must follow the order in which the members are declared, hence para2
  // before id here and the reverse for the war.
  GivenRows<ct_mine_task>({{.para2 = "4", .id = 1}, {.para2 = "5", .id = 2}});
  gCorpsBattleData.taskList = gOreData.taskList = tasks;
  for (const WindowId id : {WindowId::CorpsBattleTask, WindowId::OreTask}) {
    const Seen window = Open(id);
    // Task 2 is claimable and therefore above task 1. Its label keeps the full progress of 7
    // beyond the goal of 5.
    CHECK(Column(window, "slider", "res_anim/exp_label") == Texts{"7 / 5", "2 / 4"});
    CHECK(View(window.Row(0).Node()).SizeOf("res_anim/exp_progress").width == 252);
    window.Press("queren", {.row = 1});
    window.Press("queren", {.row = 0});
    // The two windows claim by different protocols, whose fields for the task differ in name. The
    // answered claim is for task 2, as task 1 has 2 of 4.
    CHECK((id == WindowId::OreTask ? Answer<Protocol4311>().id : Answer<Protocol4207>().taskId) == 2);
    CHECK(Column(window, "slider", "res_anim/exp_label") == Texts{"2 / 4", "7 / 5"});
    CHECK(window.Skin("btn_anim") == "grey_xc1");
    window.Press("yijian");
    CHECK(WaitingRequests().empty());
  }
}

TEST_CASE_FIXTURE(Game, "the layer that the alliance is on counts as cleared only once the maze is passed") {
  GivenRows<ct_maze_map>({{.id = 5}});
  // Being on layer 5 means that four are cleared. A passTime other than zero adds the fifth, and
  // the event makes the open window show it.
  gDataMaze.levelId = 5;
  const Seen window = Open(WindowId::MazeTaskReward);
  CHECK(window.Row(0).Text("number_label") == "4/5");
  gDataMaze.passTime = 1s;
  PushEvent(EVENT_TYPE::e_event_type_maze_update_ui);
  CHECK(window.Row(0).Text("number_label") == "5/5");
}

}  // namespace
}  // namespace game
