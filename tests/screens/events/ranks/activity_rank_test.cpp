/*
 * Opens the rank windows of several kinds of event and checks their boards. The kind of event
 * announced decides which window opens and what its lines show; the reward tables supply bands of
 * places, whose empty places are listed too when show_type is 1. Boards come by request 2116,
 * except the SSS event's, which is read from its record. A board once fetched is shown again
 * without asking, save in the north battlefield, and a restored connection has the chosen one
 * fetched anew.
 */
#include "screens/events/ranks/activity_rank.h"
#include "records/events/data_activity_loop.h"
#include "records/player/data_player.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "screens/events/ranks/window_966_activity_loop_rank.h"
#include "tables/ct_activity_daily_cycle_rank.h"
#include "tables/ct_activity_universal_rank.h"
#include "tables/ct_holiday_rank.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tables/ct_slg_upgrade_monster_rank.h"
#include "tests/records/events/event_game.h"
#include "tests/screens/tasks/ranks/rank_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

/// A board without the player shows him with what he wears.
struct EventRankGame : EventGame {
  EventRankGame() {
    GivenRows<ct_player_head>({{.id = 101}});
    GivenRows<ct_player_frame>({{.id = 10000}});
  }
};

const std::string noRank = "loc_commander_battle_no_rank";

TEST_CASE_FIXTURE(EventRankGame, "a plain board keeps equal places, and each range is asked for once") {
  Announce({.activity_id = eventId, .server_type = 2, .module_id = ActivityType::bossChallenge});
  OpenActivityRank(eventId, RankRange::World);
  // The lines are sorted by place, so place 0, which reads as no rank, comes before the two at
  // 300, and neither of those pushes the other out. The player is in none of them, so his own line
  // has no rank either.
  Answer<Protocol2116>({.rank = {Ranked(300, 5), Ranked(0, 6), Ranked(300, 7)}});
  const Seen window(WindowId::BossRank);
  CHECK(Column(window, "slider_res", "rank_bottom/ranking_label") == Texts{noRank, "300", "300"});
  CHECK(window.Text("own_anim/rank_bottom/ranking_label") == noRank);

  window.Press("tab", {.id = 1});
  CHECK(Refuse<Protocol2116>() == Protocol2116{.actId = eventId, .rankRange = RankRange::Server});
  window.Press("tab", {.id = 2});
  // Range 1 was refused, and that counts as asked: coming back to it shows an empty board and
  // sends nothing.
  window.Press("tab", {.id = 1});
  CHECK(WaitingRequests().empty());
  CHECK(window.Skin() == "empty");

  window.Press("jiangli");
  CHECK(Seen(WindowId::BossRankReward).Text("reward_own_anim/reward_own_label") == "loc_activity_loop_no_rank_reward");
}

TEST_CASE_FIXTURE(EventRankGame, "the artillery's board ranks alliances, and is blank for a player without one") {
  Announce({.activity_id = eventId, .module_id = ActivityType::eventArtillery});
  // The arguments are the place, the player's id and the score; 1200 turns up again in time_label.
  RankEntry first = Ranked(1, 5, 1200);
  first.alliance = AllianceSummary{.allyCount = 12, .allyCapacity = 30};
  OpenActivityRank(eventId);
  CHECK(Answer<Protocol2116>({.rank = {first}}).rankType == 0);
  const Seen window(WindowId::BossRank), row = window.Row(0, "slider_res"), own = window.At("own_anim");
  CHECK(row.Skin() == "corps");
  CHECK(row.Text("people_number_label") == "12/30");
  CHECK(row.Text("time_label") == "1200");
  CHECK(own.Skin() == "corps");
  CHECK(own.Text("corps_name_label") == "loc_guild_none");
  for (const char* label : {"rank_bottom/ranking_label", "name_label", "people_number_label", "time_label"})
    CHECK(own.Text(label) == "");
}

TEST_CASE("a band of places without end is listed down to where nobody looks") {
  // The band runs from 999 to 2^43, about 8.8 trillion places, but its empty ones stop at 1000.
  // The rows are therefore 999, 1000 and the entry at 5000, which is kept although it lies beyond.
  // The shift needs an int64_t, as 43 is more than an int of 32 bits allows.
  const std::vector<RankRow> rows =
      SortRankData({Ranked(5000, 5)}, {{.firstPlace = 999, .lastPlace = int64_t{1} << 43, .isShowEmptyPlace = true}});
  REQUIRE(rows.size() == 3);
  CHECK(rows[1].rank == 1000);
  CHECK(rows[2].entry);
  // Places start at 1, however low the band begins, which leaves 1 and 2.
  CHECK(SortRankData({}, {{.firstPlace = -1'000'000, .lastPlace = 2, .isShowEmptyPlace = true}}).size() == 2);
}

TEST_CASE_FIXTURE(EventRankGame, "the festival wheel lists its empty places with what they ask for") {
  Announce({.activity_id = eventId, .module_id = ActivityType::festivalTurnTable});
  GivenRows<ct_holiday_rank>(
      {{.id = 1, .activity_id = eventId, .rank_range = 1, .rank = "1,3", .show_type = 1, .rank_baseline = 500},
       {.id = 2, .activity_id = eventId, .rank_range = 1, .rank = "4,10", .rank_baseline = 100}});
  OpenActivityRank(eventId);
  // Places 1 and 3 are empty and show what the first band asks for. Two players share place 2, and
  // here, unlike on the plain board, one line remains, that of the later entry. Places 4 to 10 are
  // not listed, as their band has no show_type, and P7 follows at 12.
  Answer<Protocol2116>({.rank = {Ranked(2, 5), Ranked(2, 6), Ranked(12, 7)}, .self = Ranked(0, playerId)});
  const Seen window(WindowId::BossRank);
  const std::string asks = "loc_activity_loop_rank_request(500)";
  CHECK(Column(window, "slider_res", "name_label") == Texts{asks, "P6", asks, "P7"});
  // A player without a place is shown the demand of the last band, 100, not the 500 of the first.
  CHECK(window.Text("own_anim/desc_label") == "loc_activity_loop_rank_request(100)");
  CHECK(!window.Shows("tab_anim2"));

  window.Press("jiangli");
  const Seen rewards(WindowId::BossRankReward);
  CHECK(rewards.Text("rank_own_label") == "loc_commander_battle_my_rank(0)");
  CHECK(rewards.Text("reward_own_anim/reward_own_label") == "loc_commander_battle_reward_preview");

  constexpr int64_t other = eventId + 1;
  Announce({.activity_id = other, .module_id = ActivityType::bossChallenge});
  OpenActivityRank(other);
  Answer<Protocol2116>();
  // The same window now shows an event without demands, so the text left by the wheel has to be
  // cleared.
  CHECK(window.Text("own_anim/desc_label") == "");
}

TEST_CASE_FIXTURE(EventRankGame,
                  "the north battlefield fetches a kind whenever it is chosen, with rewards of its own") {
  Announce({.activity_id = eventId, .module_id = ActivityType::northBattlefield});
  GivenRows<ct_slg_upgrade_monster_rank>(
      {{.id = 1, .activity_id = eventId, .rank_range = 1, .rank_type = 1, .rank = "1,1"},
       {.id = 2, .activity_id = eventId, .rank_range = 1, .rank_type = 2, .rank = "1,5"}});
  OpenActivityRank(eventId);
  CHECK(Answer<Protocol2116>({.rank = {Ranked(1, 5, 8)}}).rankType == RankKind::Players);
  const Seen window(WindowId::BossRank2);
  CHECK(window.Row(0, "slider_res").Text("res_label") == "loc_activity_slg_upgrade_monster_rank_1(8)");

  // Row 0 is fetched again although its board came at the opening. Rows count from 0 and kinds
  // from 1, hence row + 1. Pressing the row already chosen, as below, sends nothing.
  for (const int64_t row : {1, 0, 1}) {
    window.Press("dayeqian", {.row = row});
    CHECK(Answer<Protocol2116>({.rank = {Ranked(1, 5, 9)}}).rankType == row + 1);
  }
  window.Press("dayeqian", {.row = 1});
  CHECK(WaitingRequests().empty());
  CHECK(window.Row(0, "slider_res").Text("time_label") == "loc_activity_slg_upgrade_monster_rank_2(9)");
  CHECK(window.Text("own_anim/rank_bottom/ranking_label") == "");

  window.Press("jiangli");
  // The rewards follow the chosen kind: the band 1 to 5 belongs to rank_type 2, and the 1,1 of the
  // other kind is absent.
  CHECK(Column(Seen(WindowId::BossRankReward2), "slider", "ranking_label") == Texts{"1~5"});
}

TEST_CASE_FIXTURE(EventRankGame,
                  "the recurring events' boards are fetched once each, another event's after its details") {
  constexpr int64_t other = eventId + 1;
  GivenEvent(ActivityType::dailyLoop,
             {.dailyCycle = DailyCycleDetail{.selfAlliance = Ranked(2, 5), .historyMaxPower = 40}});
  Announce({.activity_id = other, .module_id = ActivityType::dailyLoop});
  GivenRows<ct_activity_daily_cycle_rank>(
      {{.id = 1, .activity_id = eventId, .rank_range = 1, .rank_type = 11, .rank = "1,2", .show_type = 1},
       {.id = 2, .activity_id = eventId, .rank_range = 2, .rank_type = 11, .rank = "1,9"},
       {.id = 3, .activity_id = other, .rank_range = 2, .rank_type = 12, .rank = "1,9"}});
  gPlayerData.maxPower = 50;
  OpenActivityLoopRankView(eventId, LoopRankRange::Players);
  // The one entry is at place 2 of a band 1 to 2 with show_type 1, so an empty line for place 1
  // stands before it.
  Answer<Protocol2116>({.rank = {Ranked(2, 5)}});
  const Seen window(WindowId::ActivityLoopRank);
  CHECK(Column(window, "slider_res", "war_zone_label") == Texts{"", "loc_commander_battle_server2(7)"});
  CHECK(window.Skin("own_anim") == "integral");
  window.Press("tips");
  CHECK(window.Says("loc_activity_loop_rank_ce_info(40,50)"));

  window.At("tag_anim2").Press("dayeqian");
  CHECK(Answer<Protocol2116>({.rank = {Ranked(1, 5)}}) == Protocol2116{eventId, 11, 2});
  CHECK(window.Row(0, "slider_res").Text("name_label") == "{C=#3f1500}loc_guild_leaderP5");
  CHECK(!window.Shows("own_anim/info_anim"));

  // The other event has been announced but has no details yet, so 2101 goes first and the board is
  // asked for after its answer. The range chosen before, 2, is kept, while the rank type 12 comes
  // from that event's own row.
  window.Press("tab", {.id = 2});
  CHECK(Answer<Protocol2101>().activityId == other);
  CHECK(Answer<Protocol2116>() == Protocol2116{other, 12, 2});
  CHECK(window.Skin() == "empty");
  window.Press("tab", {.id = 1});
  CHECK(WaitingRequests().empty());

  window.Press("jiangli");
  const Seen rewards(WindowId::ActivityLoopRankReward);
  // The place 2 comes from selfAlliance in the event's details, as the board's reply had no self.
  // The 9 is the last place of the band for range 2. Under tag 1 the player himself counts, and he
  // has no place.
  CHECK(rewards.Text("rank_own_label") == "loc_commander_battle_my_rank(2)");
  CHECK(rewards.Text("tips_label") == "loc_activity_loop_rank_reward_tips(9)");
  rewards.Press("tag", {.id = 1});
  CHECK(rewards.Text("rank_own_label") == "loc_commander_battle_my_rank(" + noRank + ")");
}

TEST_CASE_FIXTURE(EventRankGame, "the chosen board is asked for again when a lost connection is back") {
  const Texts sixth = {"P6"};
  SUBCASE("of an event") {
    Announce({.activity_id = eventId, .server_type = 2, .module_id = ActivityType::bossChallenge});
    OpenActivityRank(eventId);
    Answer<Protocol2116>({.rank = {Ranked(1, 5)}});
    const Seen window(WindowId::BossRank);
    window.Press("tab", {.id = 2});
    // Takes the request away without a reply, as when the connection drops while it is under way.
    TakeRequest(2116);
    // The test case runs once for each innermost subcase. This empty one goes straight on to the
    // reconnection below; the other one first lets the server's board be fetched anew and then
    // loses the world's request a second time.
    SUBCASE("at once") {}
    SUBCASE("and the other one when it is chosen") {
      window.Press("tab", {.id = 1});
      PushEvent(loadingQueueFinished);
      CHECK(Answer<Protocol2116>({.rank = {Ranked(1, 7)}}).rankRange == RankRange::Server);
      CHECK(Column(window, "slider_res", "name_label") == Texts{"P7"});
      window.Press("tab", {.id = 2});
      TakeRequest(2116);
    }
    PushEvent(loadingQueueFinished);
    CHECK(Answer<Protocol2116>({.rank = {Ranked(1, 6)}}).rankRange == RankRange::World);
    CHECK(Column(window, "slider_res", "name_label") == sixth);
  }
  SUBCASE("of another recurring event, after its details") {
    constexpr int64_t other = eventId + 1;
    GivenEvent(ActivityType::dailyLoop, {.dailyCycle = DailyCycleDetail{}});
    Announce({.activity_id = other, .module_id = ActivityType::dailyLoop});
    GivenRows<ct_activity_daily_cycle_rank>(
        {{.id = 1, .activity_id = eventId, .rank_range = 1, .rank_type = 11, .rank = "1,1"},
         {.id = 2, .activity_id = other, .rank_range = 1, .rank_type = 12, .rank = "1,1"}});
    OpenActivityLoopRankView(eventId, LoopRankRange::Players);
    Answer<Protocol2116>({.rank = {Ranked(1, 5)}});
    const Seen window(WindowId::ActivityLoopRank);
    window.Press("tab", {.id = 2});
    TakeRequest(2101);
    // What was lost is the request for details, so that has to be repeated first; the board's
    // request follows its answer.
    PushEvent(loadingQueueFinished);
    CHECK(Answer<Protocol2101>().activityId == other);
    CHECK(Answer<Protocol2116>({.rank = {Ranked(1, 6)}}).actId == other);
    CHECK(window.Says("P6"));
  }
}

TEST_CASE_FIXTURE(EventRankGame, "a board that the server refuses to send anew still knows the player's place") {
  Announce({.activity_id = eventId, .module_id = ActivityType::bossChallenge});
  OpenActivityRank(eventId);
  Answer<Protocol2116>({.self = Ranked(3, playerId)});
  PushEvent(loadingQueueFinished);
  // The refusal must not wipe out the earlier reply, whose place 3 the reward window still needs.
  Refuse<Protocol2116>();
  Seen(WindowId::BossRank).Press("jiangli");
  CHECK(Seen(WindowId::BossRankReward).Text("rank_own_label") == "loc_commander_battle_my_rank(3)");
}

TEST_CASE_FIXTURE(EventRankGame, "a board of another kind begins at its first row") {
  Protocol2116Reply fifty;
  for (int64_t rank = 1; rank <= 50; ++rank) fifty.rank.push_back(Ranked(rank, rank));
  // Reading row 40 scrolls the list down to it, which the first offset check confirms. The other
  // kind is then chosen, but its reply comes late, and row 30 scrolls the old board meanwhile. So
  // the list has to go back to its start when the reply arrives; doing that at the press alone
  // would leave it scrolled.
  const auto checkBeginsAnew = [&](WindowId opened, const char* kinds, const demo::Which& other) {
    const Seen window(opened);
    const View list(window.Node("slider_res"));
    window.Row(40, "slider_res");
    CHECK(GetScrollOffset(list) > 0);
    window.At(kinds).Press("dayeqian", other);
    Wait(requestTimeout);
    window.Row(30, "slider_res");  // he reads on in the board of before
    Answer<Protocol2116>(fifty);
    CHECK(GetScrollOffset(list) == 0);
  };
  SUBCASE("of the north battlefield") {
    Announce({.activity_id = eventId, .module_id = ActivityType::northBattlefield});
    OpenActivityRank(eventId);
    Answer<Protocol2116>(fifty);
    checkBeginsAnew(WindowId::BossRank2, "slider_tag", {.row = 1});
  }
  SUBCASE("of a recurring event") {
    GivenEvent(ActivityType::dailyLoop, {.dailyCycle = DailyCycleDetail{}});
    GivenRows<ct_activity_daily_cycle_rank>(
        {{.id = 1, .activity_id = eventId, .rank_range = 1, .rank_type = 11, .rank = "1,2"},
         {.id = 2, .activity_id = eventId, .rank_range = 2, .rank_type = 11, .rank = "1,2"}});
    OpenActivityLoopRankView(eventId, LoopRankRange::Players);
    Answer<Protocol2116>(fifty);
    checkBeginsAnew(WindowId::ActivityLoopRank, "tag_anim2", {});
  }
}

TEST_CASE_FIXTURE(EventRankGame, "the SSS event's board comes from its record") {
  GivenRows<ct_activity_universal_rank>({{.id = 1, .activity_id = eventId, .rank = "1,3", .show_type = 1}});
  const RankEntry own = Ranked(3, playerId, 70);
  // ActivityRank takes the entries and then the player's own. Places 1 and 3 are filled, and the
  // band 1 to 3 adds an empty line for 2, hence the blank between 90 and 70.
  GivenEvent(ActivityType::sssActivity, {.sssGift = SSSGiftDetail{.rank = ActivityRank{{Ranked(1, 5, 90), own}, own}}});
  const Seen window = Open(ActivitySSSRankParams{eventId});
  CHECK(Column(window, "slider_res", "fighting_label") == Texts{"90", "", "70"});
  window.Press("jiangli");
  CHECK(Seen(WindowId::ActivitySSSRankReward).Text("rank_own_label") == "loc_commander_battle_my_rank(3)");
  CHECK(!Seen(WindowId::ActivitySSSRankReward).Shows("tag_anim2"));
}

TEST_CASE_FIXTURE(EventRankGame, "the boss scores count four attempts") {
  // Powers of two show by their sum which scores were counted: 1 + 2 + 4 + 8 is 15, and the fifth
  // would have made it 31.
  GivenEvent(ActivityType::bossChallenge, {.bossChallenge = BossChallengeDetail{.score = {1, 2, 4, 8, 16}}});
  const Seen window = Open(ActivityBossScoreParams{eventId});
  CHECK(window.Text("total_integralr_label") == "15");
  Fetch({.bossChallenge = BossChallengeDetail{.score = {1, 2}}});
  OpenWindow(ActivityBossScoreParams{eventId});
  CHECK(window.Text("integralr_label3") == "-");
}

}  // namespace
}  // namespace game
