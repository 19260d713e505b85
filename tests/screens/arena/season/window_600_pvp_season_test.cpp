// The season's main window and its shield.
#include "host/small/screen/display.h"
#include "protocol/module_11_player.h"
#include "records/player/data_player.h"
#include "screens/arena/season/window_605_pvp_battle_shield.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_seasons_active_reward.h"
#include "tables/ct_vip_level.h"
#include "tests/screens/arena/season/season_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;
constexpr WindowId window = WindowId::PvpSeason;

/// Their ids count from 1, as their cells do.
void GivenTrack(const Numbers& stars, int64_t importantId = 0) {
  std::vector<ct_seasons_active_reward> rows;
  for (const int64_t star : stars) {
    const int64_t id = std::ssize(rows) + 1;
    rows.push_back({.season_id = 1, .star = star, .id = id, .type = 1, .item_id = 500, .important = id == importantId});
  }
  GivenRows<ct_seasons_active_reward>(rows);
}

// How far the track is scrolled, read from the open window's slider and compared with StartOfCell.
double Scrolled() { return GetScrollOffset(View(Seen(window).Node("slider"))); }
// The cell with index 0 is 58 wide and those after it 76, so index 1 starts at 58 and index 5 at
// 58 + 76 * 4 = 362.
double StartOfCell(int64_t index) { return index == 0 ? 0 : 58 + 76 * static_cast<double>(index - 1); }

// A reward stands at 39 of its stretch, whose borders are the midpoints between neighbouring
// rewards. The second stretch runs from 15 to 30 with its reward at 20, so 25 stars fill 39 + 39 *
// (25 - 20) / (30 - 20) = 58.5, and 15 stars fill nothing. The first begins at 0, which gives 39 *
// 5 / 10 = 19.5.
TEST_CASE_FIXTURE(SeasonGame, "a reward's stars stand in the middle of its stretch of the bar") {
  struct Case {
    int64_t stars;
    Texts skins;  // of the three rewards and the end
    // Counted from 1 like the rewards; 0 means that no cell carries the mark, as when the last
    // reward is reached.
    int64_t markedCell;
    double fill;
  };
  GivenTrack({10, 20, 40});
  for (const Case& at :
       {Case{5, {"half", "empty", "empty", "empty"}, 1, 19.5}, Case{10, {"half", "empty", "empty", "empty"}, 1, 39},
        Case{15, {"full", "half", "empty", "empty"}, 2, 0}, Case{25, {"full", "half", "empty", "empty"}, 2, 58.5},
        Case{40, {"full", "full", "full", "full"}, 0, 0}}) {
    CAPTURE(at.stars);
    season.active = at.stars;
    const Seen seen = Open(window);
    for (int64_t cell = 1; cell <= 4; ++cell) CHECK(seen.Row(cell).Skin() == at.skins[cell - 1]);
    for (int64_t cell = 1; cell <= 3; ++cell) CHECK(seen.Row(cell).Shows("tips_num") == (cell == at.markedCell));
    if (at.markedCell == 0) continue;
    CHECK(seen.Row(at.markedCell).Node("progress_bar_full").getContentSize().width == doctest::Approx(at.fill));
    CHECK(seen.Row(at.markedCell).Node("tips_num").getPosition().x == doctest::Approx(at.fill - 39));
  }
}

TEST_CASE_FIXTURE(SeasonGame, "the track opens at the next reward, and hints at an important one out of sight") {
  small::LayoutNode("ui_pvp_competition_season.ani", "slider").size = host::Size{130, 80};
  GivenTrack({10, 20, 30, 40, 50, 60, 70, 80, 90, 100}, /*importantId=*/7);
  // The first four pairs put the cell two before the next reward in front: with 45 stars that
  // reward is number 5 at 50, hence index 3. Nearer the end the track stands further along, at 9
  // and 10.
  for (const auto& [stars, firstCell] : {std::pair{10, 0}, {20, 1}, {45, 3}, {75, 6}, {85, 9}, {100, 10}}) {
    season.active = stars;
    Open(window);
    CHECK_MESSAGE(Scrolled() == StartOfCell(firstCell), stars);
  }
  CHECK_FALSE(Seen(window).Shows("tips_reward_"));  // it is behind him

  season.active = 0;
  const Seen seen = Open(window);
  CHECK(seen.Shows("tips_reward_"));
  seen.Press("tips");
  // Again two cells before the target. Cell 7 starts at 58 + 76 * 6 = 514, past the right edge at
  // 362 + 130 = 492, so it takes the bare Row(7) below, called for its effect on the scrolling, to
  // make the hint go.
  CHECK(Scrolled() == StartOfCell(5));
  seen.Row(7);
  CHECK_FALSE(seen.Shows("tips_reward_"));
}

TEST_CASE_FIXTURE(SeasonGame, "a reached reward is claimed, and the others explain themselves") {
  const char* icon = "reward_activation_anim/prop_anim";
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::pvp, .unlock = 1, .open = 1}});
  GivenTrack({10, 20});
  AddRows<ct_seasons_active_reward>({{.season_id = 1, .star = 20, .id = 3, .type = 2, .item_id = hero},
                                     {.season_id = 1, .star = 30, .id = 4, .type = 1, .item_id = prize}});
  season = {.active = 20, .attacked = 5};
  gBattleData.pvpRewardState[1] = true;
  CHECK(IsShowPVPRedPoint());
  const Seen seen = Open(window);
  // Opening the window puts the dot out, although rewards 2 and 3 are still unclaimed. It comes
  // back at 30 stars because reward 4 was not within reach when he looked.
  CHECK_FALSE(IsShowPVPRedPoint());
  season.active = 30;
  CHECK(IsShowPVPRedPoint());
  season.active = 20;
  CHECK(seen.Row(1).Skin(icon) == "reward_complete");
  CHECK(seen.Row(3).Skin(icon) == "ordinary_effects");

  seen.Row(2).Press("prop");
  CHECK(Answer<Protocol1508>({.award = Award{}}).cfgId == 2);
  CHECK(seen.Row(2).Skin(icon) == "reward_complete");
  seen.Row(2).Press("prop");
  CHECK(IsWindowShow(WindowId::FloatingLayer));
  CHECK(WaitingRequests().empty());
}

// A day has 7 attacks at VIP level 2 and 8 at level 3: the buffs give 2 and 3 of them and the tier
// the other 5. So 7 spent attacks leave none at first, and one after the purchase.
TEST_CASE_FIXTURE(SeasonGame, "a search takes an attack, and a new day brings the tier's and the VIP level's back") {
  small::player.badge = 199;
  GivenRows<ct_vip_level>({{.vip = 2, .buff = "1088,2"}, {.vip = 3, .buff = "1088,3"}});
  gPlayerData.vipLv = 2;
  season.attacked = 9;
  const Seen seen = Open(window);
  CHECK(seen.Text("times_label") == "loc_seasons_match_times(0)");
  season.attacked = 7;
  CHECK(seen.Text("title_label") == "loc_season_title(1)");
  CHECK(seen.Text("military_rank/rank_label") == "loc_military_rank_2");
  CHECK(seen.Skin("btn") == "grey_kc1");
  seen.Press("sousuo");
  CHECK(LastToast() == "loc_pvp_no_times_tips");

  gPlayerData.vipLv = 3;  // by a purchase in a window above
  // No event tells the window of the new level; it has to notice within its next second.
  Wait(1s);
  CHECK(seen.Text("times_label") == "loc_seasons_match_times(1)");
  CHECK(seen.Skin("btn") == "blue_kc1");

  PushEvent(EVENT_TYPE::e_event_type_span_day_time_stamp);
  Answer<Protocol1505>({.season = PvpSeason{}});
  CHECK(seen.Text("times_label") == "loc_seasons_match_times(8)");
  CHECK(seen.Skin("btn") == "blue_kc1");
  seen.Press("sousuo");
  CHECK(IsWindowShow(WindowId::PlayerInfoEmbattle));
}

TEST_CASE_FIXTURE(SeasonGame, "the settlement refuses searches, and after it the countdown stands") {
  SetTime("2026-01-09 23:59:59");
  const Seen seen = Open(window);
  // This is midnight itself, which still counts as the season. The settlement shows a second later
  // and lasts until the next midnight: 24 h less 1 s is 23:59:59.
  Wait(1s);
  CHECK(seen.Text("time_label") == "loc_seasons_countdown_no_para00:00:00");
  CHECK(seen.Skin("btn") == "blue_kc1");
  Wait(1s);
  CHECK(seen.Text("time_label") == "loc_seasons_settlement_countdown23:59:59");
  PushEvent(EVENT_TYPE::e_event_type_span_day_time_stamp);
  Answer<Protocol1505>({.season = PvpSeason{}});
  CHECK(seen.Skin("btn") == "grey_kc1");

  SetTime("2026-01-11 00:00:05");
  Wait(1s);
  CHECK(seen.Text("time_label") == "loc_seasons_settlement_countdown00:00:00");
  seen.Press("sousuo");
  CHECK(LastToast() == "loc_seasons_over");
}

TEST_CASE_FIXTURE(SeasonGame, "a search asks before it shortens the shield, until that is removed") {
  season.protectEndTime = timeutils::ServerTime() + 2h;
  // One millisecond short of two hours, so the dialog's whole hours must come out as 1, and
  // rounding up would show.
  season.protectReduceTime = 7'199'999ms;
  const Seen seen = Open(window);
  CHECK(seen.Shows("shield"));
  CHECK(seen.Text("time_shield") == "01:59:59");
  seen.Press("sousuo");
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_seasons_tips_1(1)"));
  PushEvent(EVENT_TYPE::e_event_type_close_confirm_dialog);
  CHECK_FALSE(IsWindowShow(WindowId::PlayerInfoEmbattle));

  ServerSends(11100, Message11100{});  // a lost connection has come back
  Wait(1s);
  seen.Press("sousuo");
  CHECK(IsWindowShow(WindowId::ConfirmDialog));
  PushEvent(EVENT_TYPE::e_event_type_close_confirm_dialog);

  seen.Press("tishi");
  Seen(WindowId::PvpBattleShield).Press("yichu");
  Seen(WindowId::ConfirmDialog).Press("confirm");
  Answer<Protocol1510>();
  Wait(1s);
  CHECK_FALSE(seen.Shows("shield"));
  seen.Press("tishi");
  // This covers two things: the removal has closed the shield's window, and the button no longer
  // opens it.
  CHECK_FALSE(IsWindowShow(WindowId::PvpBattleShield));
  seen.Press("sousuo");
  CHECK(IsWindowShow(WindowId::PlayerInfoEmbattle));
}

TEST_CASE_FIXTURE(SeasonGame, "the shield's time goes on while the application is paused") {
  const Seen seen = Open(PvpBattleShieldParams{90'000s});
  CHECK(seen.Text("protect_time_label") == "01:00:59:59");
  SetTime("2026-01-09 00:00:00");
  // The clock jumps, but the window gets just one second of ticks. The label still loses a day and
  // a second, so it must be worked out from the clock and not counted down.
  Wait(1s);
  CHECK(seen.Text("protect_time_label") == "00:59:58");
  SetTime("2026-01-10 00:00:00");
  Wait(1s);
  CHECK(seen.Text("protect_time_label") == "00:00:00");
}

}  // namespace
}  // namespace game
