// The season's tiers with their rewards and notices, and its reports.
#include "host/enums.h"
#include "host/small/sound.h"
#include "screens/arena/season/season_openers.h"
#include "screens/arena/season/window_603_pvp_battle_report_list.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_seasons_rank_reward.h"
#include "tests/screens/arena/season/season_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;

/// The gold of each is 1000 times its id.
void GivenRankRewards() {
  // The cases read a row as season, id, tier, places, items and gold. Places of "-1" make a reward
  // for the tier alone, without a ranking. The last row belongs to season 2 and must not show up
  // in season 1.
  GivenRows<ct_seasons_rank_reward>({{1, 1, 4, "-1", "", "1,1000"},
                                     {1, 2, 5, "-1", "500,2|400,3", "1,2000"},
                                     {1, 3, 26, "51,100", "", "1,3000"},
                                     {1, 4, 26, "2,3", "", "1,4000"},
                                     {1, 5, 26, "1,1", "", "1,5000"},
                                     {2, 6, 26, "1,1", "", "1,6000"}});
}

TEST_CASE_FIXTURE(SeasonGame, "the rank rewards begin with the best band, and the lowest band is open-ended") {
  GivenRankRewards();
  const Seen seen = Open(WindowId::PvpRankReward);
  // Six rows less the one of season 2. The three bands of tier 26 come first, best places on top,
  // followed by tiers 5 and 4. The last band is given as 51 to 100 but reads "51+".
  REQUIRE(seen.RowCount() == 5);
  int64_t row = 0;
  for (const std::string places : {"1", "2-3", "51+"})
    CHECK(seen.Row(row++).Text("res_anim/ranking_label") == "（loc_rank_hero_ce_ranking" + places + "）");
  // Tier 26 begins at 100 * (26 - 1) = 2,500 badges.
  CHECK(seen.Row(0).Text("res_anim/badge_label") == "2,500");

  CHECK(seen.Row(3).Text("res_anim/ranking_label").empty());
  const Seen group = seen.Row(3).At("res_anim/reward_anim");
  CHECK(group.Animation() == "3");
  CHECK(group.Text("reward_anim1/amount").ends_with("}2,000"));
  // Gold leads the group, and item 400 comes before item 500 although the table names them the
  // other way round. The press below on the second reward confirms it.
  CHECK(group.Text("reward_anim2/amount").ends_with("}3"));
  CHECK_FALSE(group.Shows("reward_anim4"));
  seen.Press("daoju", {.id = 2, .row = 3});
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_item_name_400"));
}

TEST_CASE_FIXTURE(SeasonGame, "the ladder shows what the player's badges earn, and his tier as the fourth step") {
  struct Case {
    int64_t badge;
    const char* gold;
    double scrolled;
  };
  GivenRankRewards();
  // Badges 399 are still tier 4, and 400 are tier 5. Tier 10, at 900, has no reward of its own and
  // keeps that of tier 5. A step is 80 high and three stay above the player's, so row 9 gives (9 -
  // 3) * 80 = 480, and row 3 gives 0.
  for (const Case& at : {Case{399, "1,000", 0}, Case{400, "2,000", 80}, Case{900, "2,000", 480}}) {
    small::player.badge = at.badge;
    const Seen seen = Open(WindowId::PvpMilitaryRanking);
    CHECK(seen.Text("rewards_anim/reward_anim1/amount").ends_with(at.gold));
    CHECK(GetScrollOffset(View(seen.Node("slider"))) == at.scrolled);
    // Tier n begins at 100 (n - 1) badges, so the whole-number division gives its row counted from
    // zero: 399 / 100 is row 3.
    CHECK(seen.Row(at.badge / 100).Animation() == "yellow");
  }
  // The player has the highest tier but no place in the ranking, and so earns the open-ended band.
  small::player.badge = 99'999;
  CHECK(Open(WindowId::PvpMilitaryRanking).Text("rewards_anim/reward_anim1/amount").ends_with("3,000"));

  // Tier 1 lies below tier 4, the lowest with a reward, so no reward is shown.
  small::player.badge = 0;
  const Seen seen = Open(WindowId::PvpMilitaryRanking);
  CHECK_FALSE(seen.Shows("rewards_anim/reward_anim1"));
  CHECK(seen.Row(2).Node("rank_icon").getPosition().y == doctest::Approx(-15 + 82 * 0.5));
  CHECK(seen.Text("countdown_label") == "loc_seasons_countdown_no_para2loc_day 00:00:00");
  PressBackKey();
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_close_pvp_rank_ui) == 1);

  // The season is over but not yet settled; the countdown stays at zero.
  SetTime("2026-01-10 12:00:00");
  CHECK(Open(WindowId::PvpMilitaryRanking).Text("countdown_label") == "loc_seasons_countdown_no_para00:00:00");
}

TEST_CASE_FIXTURE(SeasonGame, "a list stays where the player reads it when a lost connection is back") {
  GivenRankRewards();
  small::player.badge = 900;
  const Seen seen = Open(WindowId::PvpMilitaryRanking);
  const View slider(seen.Node("slider"));
  // The opening had scrolled to 480 for tier 10. The refresh has to mark the new tier's row and
  // leave the offset of 100 alone; only a new opening goes to (4 - 3) * 80 = 80.
  ListAt(slider).setScrollOffset(100);
  small::player.badge = 400;
  PushEvent(loadingQueueFinished);
  CHECK(seen.Row(4).Animation() == "yellow");
  CHECK(GetScrollOffset(slider) == 100);
  Open(WindowId::PvpMilitaryRanking);
  CHECK(GetScrollOffset(slider) == 80);
}

TEST_CASE_FIXTURE(SeasonGame, "a change of tier is told when the season opens, also after a new one has begun") {
  ServerSends(21561, Message21561{.fromTier = 6, .toTier = 5});
  // This message crosses from season 9 to season 1. It must not replace the earlier change from 6
  // to 5, which is the one that the notice shows.
  ServerSends(21561, Message21561{.fromSeasonId = 9, .toSeasonId = 1, .fromTier = 5, .toTier = 3});
  Open(WindowId::PvpSeason);
  // The notice does not come up in the same moment as the season window, so the clock has to move
  // first.
  Wait(20ms);
  const Seen notice(WindowId::PvpTierChange);
  CHECK(notice.Animation() == "rankdown");
  CHECK(notice.Picture("lastRankIcon") == "6.png");
  CHECK(notice.Text("contentLabel") == "loc_military_rank_5");
  CHECK(small::sounds.HasPlayed(host::ENUM_SOUND_INDEX::MUSIC_RANK_DOWN));
  small::TouchScreen({GetScreenCenter().x, GetScreenCenter().y});
  CHECK_FALSE(IsWindowShow(WindowId::PvpTierChange));
}

TEST_CASE_FIXTURE(SeasonGame, "the last season's result leads to the new one's hero, who has to be watched") {
  ServerSends(21561, Message21561{.fromSeasonId = 9, .toSeasonId = 1, .fromTier = 20, .toTier = 15});
  // A change inside the new season arrives after the one between the seasons. The result still has
  // to show 20 and 15, not 15 and 14.
  ServerSends(21561, Message21561{.fromTier = 15, .toTier = 14});
  const Seen result = Open(WindowId::PvpSeasonResult);
  CHECK(result.Picture("last_rank_icon") == "20.png");
  CHECK(result.Text("rank_label2") == "loc_military_rank_15");
  result.Press("kaiqi");

  const Seen seen(WindowId::PvpNewReward);
  CHECK(seen.Animation("stars_level") == "star2");
  CHECK(seen.Skin("quality_frame_anim") == "orange");
  // The first press comes too early and is ignored; after a second the same press closes the
  // window.
  seen.Press(anyButton);
  CHECK(IsWindowShow(WindowId::PvpNewReward));
  Wait(1s);
  seen.Press(anyButton);
  CHECK_FALSE(IsWindowShow(WindowId::PvpNewReward));
}

// Reports

SeasonBattleReport Raid(int64_t attackerId, int64_t winnerId) {
  // The resource pairs are kind and amount. Kind 21 is shown apart from the others, as the 12
  // beside the outcome, while 500 and 200 fill the loot pictures.
  return {.recordId = 40 + attackerId,
          .attackerId = attackerId,
          .winnerId = winnerId,
          .attacker = PlayerSummary{.playerId = attackerId, .name = "Raider"},
          .defender = PlayerSummary{.name = "Holder"},
          .resource = {{1, 500}, {21, 12}, {4, 200}}};
}

Seen OpenReports(PvpReportTab tab, std::vector<SeasonBattleReport> reports) {
  return Open(PvpBattleReportListParams{std::move(reports), tab});
}

TEST_CASE_FIXTURE(SeasonGame, "the loot of an attack is a gain when it was won, and otherwise a loss") {
  const Seen seen = OpenReports(PvpReportTab::Attacks, {Raid(playerId, playerId), Raid(playerId, 2)});
  const Seen won = seen.Row(0).At("res_anim"), lost = seen.Row(1).At("res_anim");
  CHECK(won.Text("name_label") == "Holder");
  CHECK(won.Animation("res_anim") == "2");
  CHECK(won.Skin("res_anim/res_anim2") == "iron");
  CHECK(won.Text("res_anim/res_anim2/num_label") == "200");
  CHECK(won.Text("settle_accounts_btn/win_num_label") == "12");
  CHECK(lost.Text("res_anim/res_anim1/num_label") == "-500");
  CHECK(lost.Text("settle_accounts_btn/fail_num_label") == "-12");
  CHECK(won.Skin("play_btn") == "sorry");
  CHECK_FALSE(won.HasButton("queren"));
  // The player is the attacker in both reports, so none is left for the defences.
  seen.Press("tag", {.id = 2});
  CHECK(seen.Skin() == "empty");
}

TEST_CASE_FIXTURE(SeasonGame, "a defence shows the defender's loot and the message, and is fought back once") {
  std::vector reports = {Raid(2, 2), Raid(3, 3)};
  // The defender's own loot goes before the common one: here -7 is shown instead of -12. The
  // second report has none of its own and falls back to -12. With kind 21 alone there are no loot
  // pictures, hence the "text" animation.
  reports[0].defResource = {{21, 7}};
  reports[0].message = LeaveMessage{.content = "Ha!"};
  reports[1].beatBack = true;
  const Seen seen = OpenReports(PvpReportTab::Defences, reports);
  const Seen fresh = seen.Row(0).At("res_anim"), avenged = seen.Row(1).At("res_anim");
  CHECK(fresh.Text("name_label") == "Raider");
  CHECK(fresh.Animation("res_anim") == "text");
  CHECK(fresh.Text("trophy_num_label") == "-7");
  CHECK(avenged.Text("trophy_num_label") == "-12");
  CHECK_FALSE(avenged.Shows("antikill_btn"));

  fresh.Press("du");
  // A second press before the reply must not send another 1518.
  fresh.Press("du");
  CHECK(Answer<Protocol1518>().pvpType == BattlePvpType::Match);
  CHECK(WaitingRequests().empty());
  fresh.At("antikill_btn").Press("queren");
  CHECK(IsWindowShow(WindowId::PlayerInfoEmbattle));
}

TEST_CASE_FIXTURE(SeasonGame, "the attacks since the last login read by their largest unit, and lead to the reports") {
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::pvp, .unlock = 1, .open = 1}});
  // 90,061 seconds are a day, an hour, a minute and a second, of which only the day is named. A
  // time in the future leaves the age empty.
  const std::pair<seconds, std::string> ages[] = {
      {90'061s, "1loc_day_long"}, {3600s, "1loc_hour_long"}, {59s, "59loc_second_long"}, {-1s, ""}};
  for (const auto& [age, text] : ages)
    gBattleData.pvpAttackedList.emplace_back(Raid(2, 2)).recordAt = timeutils::ServerTime() - age;
  // The change of tier is waiting before the list opens. It has to hold back until the season and
  // its reports have been answered, and then come up along with the reports.
  ServerSends(21561, Message21561{.fromTier = 6, .toTier = 5});
  const Seen seen = Open(WindowId::PvpAttackedList);
  int64_t row = 0;
  for (const auto& [age, text] : ages)
    CHECK(seen.Row(row++).Text("res_anim/timelabel") == "loc_report_time(" + text + ")");
  CHECK(seen.Row(0).Text("res_anim/numlabel") == "-12");

  seen.Press("xiangqing");
  CHECK_FALSE(IsWindowShow(WindowId::PvpTierChange));  // the season would cover it
  Answer<Protocol1505>({.season = PvpSeason{}});
  Answer<Protocol1509>();
  Wait(20ms);
  CHECK(IsWindowShow(WindowId::PvpBattleReportList));
  CHECK(IsWindowShow(WindowId::PvpTierChange));
}

}  // namespace
}  // namespace game
