#include "screens/modes/expedition/windows_expedition.h"
#include "core/timeutils.h"
#include "host/small/runtime.h"
#include "host/small/screen/display.h"
#include "records/modes/data_expedition.h"
#include "records/tasks/data_rank.h"
#include "screens/modes/expedition/window_486_expedition_arraying.h"
#include "tables/ct_expedition.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_expedition_star_reward.h"
#include "tests/support/screens.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;

/// It is Sunday, when only the lands 1 and 3 have their day. Land 1 has the levels 101 to 120, in the table from the
/// last to the first, and star rewards at 3, 6 and 9.
struct ExpeditionScreens : Game {
  ExpeditionLand& land = gExpeditionData.passData[1];

  ExpeditionScreens() {
    // The second column holds the days, with Sunday as 7. Land 3 has its day today and still stays
    // shut.
    GivenRows<ct_expedition>({{"valley", "6,7", 3, 1}, {"plains", "1", 8, 2}, {"fort", "7", 3, 3}});
    std::vector<ct_expedition_information> levels;
    // The rows go in from level 20 down to level 1, so a window that trusted the table's order
    // would show the path backwards. The star rewards below are out of order for the same reason.
    for (int64_t order = 20; order >= 1; --order) {
      levels.push_back({.type = 1,
                        .order = order,
                        .id = 100 + order,
                        .level_name = "level",
                        .skin = "hill",
                        .show_reward = "500",
                        .first_item_reward = "500,1",
                        .sweep_item_reward = fmt::format("500,{}", 10 * order)});
    }
    GivenRows<ct_expedition_information>(levels);
    GivenRows<ct_expedition_star_reward>({{1, 9, "500,90", ""}, {1, 3, "500,30", ""}, {1, 6, "500,60", "1,700"}});
    GivenTable("ct_item", "ID\n500\n");
    // Noon on a Sunday, so that twelve hours more reach Monday.
    small::SetServerTime(timeutils::ToUnixTimeStamp("2026-01-11 12:00:00"));
    small::display.visibleSize.width = 669;
    StandInFor(WindowId::ExpeditionArraying);
  }
  // Replaces the stars of the whole land: {3, 1} gives level 101 three stars and level 102 one,
  // and an empty list leaves no level passed.
  void Pass(const Numbers& stars) {
    land.star = {};
    for (int64_t level = 0; level < std::ssize(stars); ++level) land.star[101 + level] = stars[level];
  }
  static Seen OpenPath() { return Open(ExpeditionChapterParams{1}); }
  // A row of the path holds five levels. Level 14 is in row 13 / 5 = 2 at place 13 % 5 + 1 = 4,
  // and level 5 is still in row 0 at place 5.
  static Seen Level(const Seen& path, int64_t number) {
    return path.Row((number - 1) / 5).At(fmt::format("map/barrier_anim{}", (number - 1) % 5 + 1));
  }
  // Counts from the first level up to the first one that is hidden. The bound by the row count
  // comes first, so that no row past the end is asked for when the last row is full.
  static int64_t CountLevels(const Seen& path) {
    int64_t count = 0;
    while (count < 5 * path.RowCount() && Level(path, count + 1).Shows("")) ++count;
    return count;
  }
};

TEST_CASE_FIXTURE(ExpeditionScreens, "a land is entered on its days, and the third never") {
  Pass({3, 1});
  land.sweep = 1;
  gRankData.rankRedListById[10011] = {1};
  const Seen seen = Open(WindowId::ExpeditionMain);
  CHECK(seen.Skin("land_anim1") == "land1_open");
  CHECK(seen.Skin("land_anim3") == "land3_unopened");
  CHECK(seen.Text("land_anim1/unopened_label") == "loc_expedition_process(2,3)");
  CHECK(seen.Shows("land_anim1/goto_anim/reddot"));
  CHECK(seen.Shows("ranking_anim/reddot"));
  // Land 2 names the day on which it opens, while land 3 answers that it is unavailable although
  // Sunday is its day.
  for (const char* closed : {"land_anim2", "land_anim3"}) seen.At(closed).Press("qianwang");
  CHECK(small::toasts.Texts() == Texts{"loc_expedition_open(loc_weekday_1)", "loc_unavailable"});

  small::SetServerTime(timeutils::ServerTime() + 12h);
  // Setting the clock does not tell the open window anything; this event makes it look at the day
  // again.
  PushEvent(EVENT_TYPE::e_event_type_span_day_time_stamp);
  CHECK(seen.Skin("land_anim1/goto_anim") == "grey_xc1");
  seen.At("land_anim2").Press("qianwang");
  CHECK(gExpeditionData.curExpeditionType == 2);
}

TEST_CASE_FIXTURE(ExpeditionScreens, "the path fills the screen, and goes two levels beyond the passed ones") {
  // With nothing passed, two levels would do, but five are needed to fill a screen 669 wide.
  CHECK(CountLevels(OpenPath()) == 5);
  Pass(Numbers(20, 1));
  // Two beyond the 20 passed would be 22, so the count stops at the end of the table.
  CHECK(CountLevels(OpenPath()) == 20);

  Pass(Numbers(12, 1));
  const Seen path = OpenPath();
  CHECK(GetScrollOffset(View(path.Node("slider"))) == 669 + 585);  // as far as it goes
  // Twelve passed and two more make 14, which puts levels 11 to 14 into row 2.
  CHECK(CountLevels(path) == 14);
  const Seen last = path.Row(2).At("map");
  CHECK(last.Node().getPosition().x == doctest::Approx(66.9));
  CHECK(last.Animation("line3") == "green3");
  CHECK(last.Animation("line4") == "white4");
  for (const char* line : {"line5", "line6"}) CHECK_FALSE(last.Shows(line));
  CHECK(path.Row(0).Shows("map/line6"));
  CHECK_FALSE(path.Row(0).Shows("map/line1"));

  Pass({});
  small::display.visibleSize.width = 1000;
  CHECK(CountLevels(OpenPath()) == 7);
}

TEST_CASE_FIXTURE(ExpeditionScreens, "a level shows its stars or its prize, and is open after the one before") {
  Pass({3, 2});
  const Seen path = OpenPath();
  CHECK(Level(path, 1).Skin() == "hill_grey");
  CHECK(Level(path, 2).Skin("name_anim") == "star2");
  CHECK_FALSE(Level(path, 2).Shows("item_anim"));
  CHECK(Level(path, 3).Shows("item_anim"));
  CHECK(Level(path, 3).Text("name_anim/name_label") == "level(3)");
  // Level 4 is on the path, but level 3 has no stars yet, so it cannot be entered.
  Level(path, 4).Press("barrier");
  CHECK(LastToast() == "loc_expedition_previous_complete_tips");

  Level(path, 1).Press("barrier");
  Seen(WindowId::FloatingLayer).Press("jilu");
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
  CHECK(Answer<Protocol4510>().cfgId == 101);
  CHECK(Seen(WindowId::ExpeditionRecord).Shows("no_apply_label"));
  CloseWindow(WindowId::ExpeditionRecord);

  // The same request again, but now the player leaves before the answer. The late reply must not
  // open a record window over whatever he has gone to.
  Level(path, 1).Press("barrier");
  Seen(WindowId::FloatingLayer).Press("jilu");
  path.Press("fanhui");  // which nothing keeps him from
  Answer<Protocol4510>();
  CHECK_FALSE(IsWindowShow(WindowId::ExpeditionRecord));
  OpenPath();

  Level(path, 3).Press("barrier");
  Seen(WindowId::FloatingLayer).Press("jingong");
  CHECK(Seen(WindowId::ExpeditionAttack).Text("tips_label") == "loc_expedition_victory_get");
  Seen(WindowId::ExpeditionAttack).Press("confirm");
  CHECK(ParamsOf<ExpeditionArrayingParams>().levelId == 103);
  CHECK_FALSE(IsWindowShow(WindowId::ExpeditionAttack));
}

TEST_CASE_FIXTURE(ExpeditionScreens, "after a battle the next level is offered once") {
  Pass({3, 1});
  gExpeditionData.curExpeditionType = 1;
  gExpeditionData.nextAttackLevelId = 102;
  gExpeditionData.isOpenNextArraying = true;
  OpenWindow(WindowId::ExpeditionMain);
  // The event leads on from the main window to the land's path, and the offer comes a moment
  // later, hence the wait.
  PushEvent(EVENT_TYPE::e_event_type_expedition_chapter_window);
  Wait(20ms);
  const Seen offer(WindowId::ExpeditionAttack);
  CHECK(offer.Text("name_label") == "loc_expedition_current_storey(2)");
  // Level 102 already has a star, so its first prize is marked as received.
  CHECK(offer.Row(0).Skin("item1") == "reward_complete");
  TouchOutside();
  // The path is opened a second time with the same record; the offer was used up by the first
  // opening.
  OpenPath();
  Wait(20ms);
  CHECK_FALSE(IsWindowShow(WindowId::ExpeditionAttack));
}

TEST_CASE_FIXTURE(ExpeditionScreens, "the next level is not offered in another land, nor there on a later day") {
  gExpeditionData.nextAttackLevelId = 102;
  gExpeditionData.isOpenNextArraying = true;
  // The order matters. Level 102 belongs to land 1, and opening land 2 first has to use the offer
  // up, so that land 1 does not make it afterwards.
  for (const int64_t land : {2, 1}) {
    OpenWindow(ExpeditionChapterParams{land});
    Wait(20ms);
    CHECK_FALSE(IsWindowShow(WindowId::ExpeditionAttack));
  }
}

TEST_CASE_FIXTURE(ExpeditionScreens, "star rewards are claimed one by one or all at once, and the path follows") {
  // 3 + 3 + 1 make 7 stars. The reward at 3 is claimed, so the summary counts towards the one at
  // 6, which can be claimed.
  Pass({3, 3, 1});
  land.claimed = {3};
  const Seen path = OpenPath(), summary = path.At("reward_anim");
  CHECK(summary.Text("exp_label") == "7/6");
  CHECK(summary.Shows("item_anim/reddot"));
  path.Press("jiangli");
  const Seen seen(WindowId::ExpeditionStarReward);
  // What can be claimed comes first, then what is out of reach, then what has been claimed. The
  // rewards at 6, 9 and 3 therefore stand in rows 0, 1 and 2.
  CHECK(seen.Row(0).Text("title_label") == "loc_expedition_star_total(6){C=#2f8e10}(7/6)");
  CHECK(seen.Row(0).RowCount("slider_prop") == 2);
  CHECK(seen.Row(1).Text("title_label") == "loc_expedition_star_total(9)(7/9)");
  CHECK(seen.Row(1).Text("receive_anim/btn_label") == "loc_task_button_goto");
  CHECK(seen.Row(2).Skin() == "receive");

  seen.Row(0).Press("lingqu");
  CHECK(Answer<Protocol4505>({.award = Award{}}).star == 6);
  // The next goal is 9, so 9 - 7 = 2 stars are lacking and the bar is 7/9 of its full 138.
  CHECK(summary.Text("progress_label") == "loc_expedition_star_lack(2)");
  CHECK(summary.Node("exp_progress").getContentSize().width == doctest::Approx(138.0 * 7 / 9));
  seen.Press("yijian");
  CHECK(LastToast() == "loc_claim_all_no_reward_tips");
  // Row 0 is now the reward at 9, whose button leads to the levels and so closes the window
  // instead of asking for anything.
  seen.Row(0).Press("lingqu");
  CHECK_FALSE(IsWindowShow(WindowId::ExpeditionStarReward));

  Pass({3, 3, 3});
  Open(ExpeditionStarRewardParams{1}).Press("yijian");
  // A star count of 0 in the request stands for all rewards at once.
  CHECK(Answer<Protocol4505>({.award = Award{}}).star == 0);
  CHECK(summary.Text("progress_label") == "loc_expedition_receive_all");
}

TEST_CASE_FIXTURE(ExpeditionScreens, "the furthest passed level is swept while sweeps are left") {
  land.sweep = 1;
  OpenPath().Press("saodang");
  CHECK(LastToast() == "loc_expedition_sweep_tips");
  Pass({1, 1, 1, 1});
  const Seen path = OpenPath();
  path.Press("saodang");
  const Seen seen(WindowId::ExpeditionWipe);
  CHECK(seen.Text("name_label") == "loc_expedition_current_storey(4)");
  // Level 4 yields 10 * 4 = 40. The text has markup ahead of the number, so its end is compared.
  CHECK(seen.Row(0).Text("item1/amount").ends_with("}40"));

  seen.Press("confirm");
  Answer<Protocol4504>({.award = Award{}});
  // The reply carries an award and no count, so the one sweep is taken off on this side. The next
  // press is then turned down without a request.
  CHECK(seen.Text("number_label") == "loc_expedition_swap_times(0)");
  CHECK_FALSE(path.Shows("sweep_anim/reddot"));
  seen.Press("confirm");
  CHECK(LastToast() == "loc_expedition_sweep_not_enough");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ExpeditionScreens, "a record names its day or its power, and may lack a replay") {
  const ExpeditionPlayer victor{PlayerSummary{.name = "Ingrid"}};
  const seconds day = timeutils::DateToTimeStamp({.year = 2025, .month = 3, .day = 7});
  const Seen seen = Open(ExpeditionRecordParams{
      {{.type = 0, .player = victor, .time = day}, {.type = 1, .player = victor, .power = 9800, .battleId = 71}}});
  CHECK(seen.Row(0).Text("name_label") == "loc_expedition_first_victoryIngrid");
  CHECK(seen.Row(0).Text("time_label") == "loc_expedition_victory_time2025.3.7");
  CHECK(seen.Row(1).Text("time_label") == "loc_expedition_power9800");
  // Both rows are pressed, but the first record has no battle id. One request goes out, for battle
  // 71, and the empty queue at the end proves that there was no second.
  for (const int64_t row : {0, 1}) seen.Row(row).Press("bofang");
  CHECK(Refuse<Protocol1514>().id == 71);
  CHECK(WaitingRequests().empty());
}

}  // namespace
}  // namespace game
