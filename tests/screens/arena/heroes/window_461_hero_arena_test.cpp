// The hero arena's main window, and the popups that it leads to on the way to a fight and back.
#include "core/timeutils.h"
#include "host/small/runtime.h"
#include "protocol/module_11_player.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/social/data_chat.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/arena/heroes/window_466_hero_arena_report.h"
#include "screens/arena/season/season_openers.h"
#include "tables/ct_hero.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tables/ct_vip_level.h"
#include "tables/ct_wrestle.h"
#include "tables/ct_wrestle_config.h"
#include "tables/ct_wrestle_score_reward.h"
#include "tests/support/screens.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;

// Names the player after his id, so that a label such as "P5" tells which row was drawn. An alliId
// of 0 stands for a player without an alliance.
HeroArenaPlayerRow Ranked(int64_t id, int64_t alliId = 0) {
  return {
      .player =
          PlayerSummary{.playerId = id, .name = PlayerText(fmt::format("P{}", id)), .power = 12000, .alliId = alliId},
      .score = 1500};
}

/// A period that ends in an hour, with two of five free attempts left.
struct ArenaScreens : Game {
  static constexpr int64_t prize = 500;
  HeroArenaStore& arena = gHeroArenaData;

  ArenaScreens() {
    // The cases count on these values: five free attempts, six tickets to buy, 20 and then 40
    // diamonds for the first two of them, and ten seconds between two draws of rivals.
    GivenRows<ct_wrestle_config>({{"5", 1}, {"6", 2}, {"20,40", 3}, {"10", 9}});
    GivenRows<ct_player_head>({{.id = gCosmeticData.useHead.cfgId}});
    GivenRows<ct_player_frame>({{.id = gCosmeticData.useFrame.cfgId}});
    // The points that a win brings at tiers 1 to 3. The first slot of the rivals' window shows
    // tier 3, hence its "+25".
    GivenRows<ct_wrestle>({{12, 1}, {18, 2}, {25, 3}});
    GivenTable("ct_item", fmt::format("ID\n{}\n{}\n", prize, Hero_Arena_ItemId));
    // The thresholds are 50, 100 and so on up to 400. The eighth lies beyond the end of the bar,
    // which is full at the seventh, 350.
    for (int64_t id = 1; id <= 8; ++id) AddRows<ct_wrestle_score_reward>({{id, 50 * id, "500,2"}});
    for (const WindowId window : {WindowId::ResourcesBar, WindowId::PlayerInfoEmbattle, WindowId::HeroArenaBattleReady})
      StandInFor(window);
    arena.groupInfo.endAt = timeutils::Now() + 1h;
    arena.challengeFree = 2;
    // Without a defence line-up a press on tiaozhan leads to a dialog instead of to the rivals, so
    // the fixture sets one and the case about a missing defence clears it.
    gEmbattleData.defendList = {{1, 1}};
    gEmbattleData.isRequestHeroArenaFormation = true;
  }
  // Takes the player's own way to the rivals: the button sends 4002, and its reply opens the
  // window. The request is used up here, so a case starts with none of its own waiting.
  static Seen OfferRivals(std::vector<HeroArenaPlayerRow> rivals) {
    Open(WindowId::HeroArena).Press("tiaozhan");
    Answer<Protocol4002>({std::move(rivals)});
    return Seen(WindowId::HeroArenaSelectRival);
  }
};

TEST_CASE_FIXTURE(ArenaScreens, "the bar of the score rewards has fixed marks at 50 and 100, and ends at the seventh") {
  // The expected widths follow three pieces. Up to 50 the width is 18 * score / 50, so 25 gives 9.
  // Up to 100 it is 55 * score / 100, so 51 gives 28.05, a jump from the 18 at 50. From there 185
  // units are spread over the 250 points up to 350: 225 gives 55 + 185 * 125 / 250 = 147.5. A
  // higher score stays at 240.
  for (const auto& [score, width] :
       {std::pair{25, 9.0}, {50, 18}, {51, 28.05}, {100, 55}, {225, 147.5}, {350, 240}, {999, 240}}) {
    arena.selfInfo.rewardScore = score;
    CHECK_MESSAGE(Open(WindowId::HeroArena).Node("exp_progress").getContentSize().width == doctest::Approx(width),
                  score);
  }
}

TEST_CASE_FIXTURE(ArenaScreens, "a score reward is claimed once it is reached, and the ranking keeps its place") {
  for (int64_t id = 1; id <= 20; ++id) arena.groupInfo.rank.push_back(Ranked(id));
  arena.selfInfo.rewardScore = 100;
  arena.selfInfo.rewardClaimed = {1};
  const Seen seen = Open(WindowId::HeroArena);
  CHECK(seen.Skin("prop_anim1") == "reward_complete");
  CHECK(seen.Animation("prop_anim2") == "effects");
  CHECK(seen.Skin("prop_anim3") == "reward");
  // Twenty ranked players less the three on the podium leave rows 0 to 16, so this goes to the
  // last row. The claim below has to redraw the rewards without sending the list back to the top.
  seen.Row(16);
  seen.At("prop_anim2").Press("daoju");
  CHECK(Answer<Protocol4006>().rewardId == 2);
  CHECK(seen.Skin("prop_anim2") == "reward_complete");
  CHECK(GetScrollOffset(View(seen.Node("slider"))) > 0);

  // The third reward needs 150 points and the player has 100, so a press only opens the floating
  // layer and sends no claim.
  seen.At("prop_anim3").Press("daoju");
  CHECK(IsWindowShow(WindowId::FloatingLayer));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ArenaScreens, "the first three stand on the podium, the others in the list") {
  arena.groupInfo.rank = {Ranked(1), Ranked(playerId)};
  Seen seen = Open(WindowId::HeroArena);
  CHECK(seen.Skin() == "empty");
  CHECK(seen.Text("ranking_1/fighting_label1") == "loc_player_ce(12,000)");
  CHECK(seen.Text("ranking_2/name_label") == "P1001 loc_commander_battle_me_2");
  CHECK(seen.Skin("ranking_3") == "third_empty");
  // Place 2 is the player himself and place 3 is vacant, so neither press opens a bubble.
  for (const int64_t place : {2, 3}) seen.Press("paiming", {.id = place});
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));

  arena.groupInfo.rank = {Ranked(1), Ranked(2), Ranked(3), Ranked(4), Ranked(playerId)};
  seen = Open(WindowId::HeroArena);
  CHECK(seen.Skin() == "ordinary");
  // The list starts at place 4, so five ranked players fill two rows, the second of them the
  // player's own.
  REQUIRE(seen.RowCount() == 2);
  CHECK(seen.Row(0).Text("rank_label") == "4");
  CHECK(seen.Row(0).Skin() == "other");
  CHECK(seen.Row(1).Skin() == "own");
}

TEST_CASE_FIXTURE(ArenaScreens, "a player's bubble offers his alliance only when he has one") {
  // Counts the buttons in the bubble that is open now. The first bubble has to be closed before
  // the next press, or its four buttons could be counted again.
  const auto choices = [] { return demo::FindButtons(Seen(WindowId::FloatingLayer).Node(), "queren").size(); };
  arena.groupInfo.rank = {Ranked(1, /*alliId=*/7), Ranked(2), Ranked(3), Ranked(4)};
  const Seen seen = Open(WindowId::HeroArena);
  seen.Press("paiming", {.id = 1});
  CHECK(choices() == 4);
  CloseWindow(WindowId::FloatingLayer);
  seen.Row(0).Press("info");
  CHECK(choices() == 3);
}

TEST_CASE_FIXTURE(ArenaScreens, "the right column follows attempts, tickets and reports") {
  arena.selfInfo.selfRank = 12;
  arena.groupInfo.groupType = "server";
  // This buff adds one attempt to the five of the config, which makes the 6 in "(2,6)"; the 2 is
  // what the fixture left in challengeFree.
  GivenRows<ct_vip_level>({{.vip = 2, .buff = "1089,1"}});
  gPlayerData.vipLv = 2;
  const Seen seen = Open(WindowId::HeroArena);
  CHECK(seen.Text("ranking_own_label") == "loc_commander_battle_person_rank12");
  CHECK(seen.Text("ranking_zone_label") == "loc_commander_battle_server_rankloc_commander_battle_no_rank");
  CHECK(seen.Text("challenge_anim/btn_label") == "loc_commander_battle_free_times(2,6)");
  CHECK_FALSE(seen.Shows("btn_arena_anim4"));

  // With no free attempt the label depends on the tickets held: none reads as not enough, and the
  // one added below turns it to enough, without the window being opened again.
  ServerSends(24000, Message24000{.challenge = 0, .report = 3});
  CHECK(seen.Text("challenge_anim/btn_label") == "loc_commander_battle_cost_not_enough");
  CHECK(seen.Text("btn_arena_anim2/notify/num") == "3");
  ModifyItemNum(Hero_Arena_ItemId, 1);
  CHECK(seen.Text("challenge_anim/btn_label") == "loc_commander_battle_cost_enough");

  // Unread reports open the list at the defences, and opening it clears the count on the button.
  seen.Press("anniu", {.id = 2});
  Answer<Protocol4011>();
  CHECK(Seen(WindowId::HeroArenaReport).Skin("tag_anim2") == "select");
  CHECK_FALSE(seen.Shows("btn_arena_anim2/notify"));
  // The end of a replay asks for the reports afresh and opens them at the attacks, not at the
  // defences that were selected before.
  PushEvent(e_event_type_replay_finish_openlog);
  Answer<Protocol4011>();
  CHECK(Seen(WindowId::HeroArenaReport).Skin("tag_anim1") == "select");
}

TEST_CASE_FIXTURE(ArenaScreens, "an ended period is asked about until the next one is there") {
  arena.groupInfo.endAt = timeutils::Now() + 2s;
  const Seen seen = Open(WindowId::HeroArena);
  // The period ends after two seconds, so one second in nothing is asked yet. The next second
  // sends 4001. After its refusal the window is still silent five seconds later, but has asked
  // again by ten, and meanwhile the countdown stands at zero instead of going negative.
  Wait(1s);
  CHECK(WaitingRequests().empty());
  Wait(1s);
  Refuse<Protocol4001>();
  Wait(5s);
  CHECK(WaitingRequests().empty());
  CHECK(seen.Text("time_label") == "loc_commander_battle_countdown(00:00:00)");

  Wait(5s);
  Answer<Protocol4001>({.group = HeroArenaGroup{.rank = {Ranked(1)}, .endAt = timeutils::Now() + 25h}});
  CHECK(seen.Text("time_label") == "loc_commander_battle_countdown(1loc_day 01:00:00)");
  CHECK(seen.Text("ranking_1/name_label") == "P1");
}

TEST_CASE_FIXTURE(ArenaScreens,
                  "an open arena keeps its ranks and its next price, however often the connection is lost") {
  arena.groupInfo.rank = {Ranked(1)};
  arena.selfInfo.challengeBought = 1;
  arena.challengeFree = 0;
  const Seen seen = Open(WindowId::HeroArena);
  // Nothing answers 4001 here, so the ranks must come from what the store already held. The
  // countdown runs on through both losses: an hour less two waits of a second is 00:59:58.
  for (int loss = 0; loss < 2; ++loss) {
    ServerSends(11100, Message11100{});
    Wait(1s);
  }
  CHECK(seen.Text("ranking_1/name_label") == "P1");
  CHECK(seen.Text("time_label") == "loc_commander_battle_countdown(00:59:58)");
  seen.Press("tiaozhan");
  CHECK(Seen(WindowId::BuySpecialItem).Text("buy_lable").ends_with("1/6"));
}

TEST_CASE_FIXTURE(ArenaScreens, "what comes after the way back from a fight still reaches the windows that it opened") {
  arena.groupInfo.rank = {Ranked(1)};
  arena.offeredRivals = {{Ranked(2), 3, {}}};
  // Both requests go out before either window exists. Their replies must reach the windows by what
  // is open on arrival, not by what was open at the time of asking.
  RequestHeroArenaData();
  RequestHeroArenaRefreshRival();
  const Seen seen = Open(WindowId::HeroArena), rivals = Open(WindowId::HeroArenaSelectRival);
  CHECK(rivals.Text("res_anim1/name_label") == "P2");
  // Copying the stored group keeps its endAt; a fresh group without one would not describe a
  // running period.
  HeroArenaGroup group = arena.groupInfo;
  group.rank = {Ranked(5)};
  Answer<Protocol4001>({.group = group, .player = HeroArenaSelf{.rewardScore = 50}});
  Answer<Protocol4002>({{Ranked(6)}});
  CHECK(seen.Text("ranking_1/name_label") == "P5");
  CHECK(seen.Skin("prop_anim1") == "effects");
  CHECK(rivals.Text("res_anim1/name_label") == "P6");
}

TEST_CASE_FIXTURE(ArenaScreens, "a challenge takes a defence first, then an attempt") {
  // Both the defence and the attempts are missing, which shows the order of the checks: the dialog
  // about the defence comes first, and the ticket offer only once a defence is set.
  gEmbattleData.defendList.clear();
  arena.challengeFree = 0;
  const Seen seen = Open(WindowId::HeroArena);
  seen.Press("tiaozhan");
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(ParamsOf<PlayerInfoEmbattleParams>().curSelectTab == EmbattleTab::ArenaDefense);
  CHECK_FALSE(IsWindowShow(WindowId::BuySpecialItem));
  gEmbattleData.defendList = {{1, 1}};
  seen.Press("tiaozhan");
  CHECK(IsWindowShow(WindowId::BuySpecialItem));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ArenaScreens, "the line-up opens however late, as the attempt is spent") {
  OfferRivals({Ranked(1)}).At("res_anim1").Press("tiaozhan");
  // The reply still has to open the line-up after the wait has run out and the rivals' window is
  // gone, because the server has spent the attempt by then.
  Wait(requestTimeout);
  CloseWindow(WindowId::HeroArenaSelectRival);
  Answer<Protocol4008>();
  CHECK(IsWindowShow(WindowId::HeroArenaBattleReady));
}

TEST_CASE_FIXTURE(ArenaScreens, "the first slot is the highest tier, and one without a rival is empty") {
  const Seen seen = OfferRivals({Ranked(1), Ranked(2), Ranked(3)});
  CHECK(seen.Text("res_anim1/integral_label") == "+25");
  CHECK(seen.Text("res_anim3/fighting_label") == "loc_player_ce(12000)");
  // Two rivals for three slots: players 4 and 5 take the first two, while the third loses its old
  // name and its button sends nothing.
  seen.Press("shuaxin");
  Answer<Protocol4002>({{Ranked(4), Ranked(5)}});
  CHECK(seen.Animation() == "cut");
  CHECK(seen.Text("res_anim3/name_label").empty());
  seen.At("res_anim3").Press("tiaozhan");
  CHECK(WaitingRequests().empty());

  // The ten seconds let the cool-down pass, so the second shuaxin really sends 4002. While that is
  // pending a challenge is held back, as the slot may change hands.
  Wait(10s);
  seen.Press("shuaxin");
  seen.At("res_anim1").Press("tiaozhan");  // he may be another by now
  CHECK(WaitingRequests() == Numbers{4002});
  Refuse<Protocol4002>();

  // The refusal left the old rivals in place, so the first slot can be challenged again. It sends
  // its tier, 3, and not its position; the press on the second slot is dropped while 4008 is
  // pending.
  seen.At("res_anim1").Press("tiaozhan");
  seen.At("res_anim2").Press("tiaozhan");
  CHECK(Answer<Protocol4008>().id == 3);
  CHECK(WaitingRequests().empty());
  CHECK(arena.challengedRival.player->playerId == 4);
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaSelectRival));
  CHECK(IsWindowShow(WindowId::HeroArenaBattleReady));
}

TEST_CASE_FIXTURE(ArenaScreens, "a lost connection offers new rivals, for the attempts that are left") {
  const Seen seen = OfferRivals({Ranked(1)});
  ServerSends(11100, Message11100{});
  seen.At("res_anim1").Press("tiaozhan");  // the server may have another one there by now
  CHECK(WaitingRequests().empty());
  // The finished reconnection asks for both the rivals and the arena data. The rivals are answered
  // first, so their buttons still go by the two attempts known before, until 4001 brings 0.
  PushEvent(loadingQueueFinished);
  Answer<Protocol4002>({{Ranked(6)}});
  CHECK(seen.Text("res_anim1/name_label") == "P6");
  CHECK(seen.Text("res_anim1/challenge_anim/btn_label") == "loc_button_challenge");
  Answer<Protocol4001>({.group = arena.groupInfo, .player = HeroArenaSelf{.score = 7, .challengeFree = 0}});
  CHECK(seen.Text("res_anim1/challenge_anim/btn_label") == "loc_commander_battle_cost_not_enough");
  CHECK(seen.Text("own_number_label") == "7");
  ServerSends(24000, Message24000{.challenge = 5});
  CHECK(seen.Text("res_anim1/challenge_anim/btn_label") == "loc_button_challenge");
}

TEST_CASE_FIXTURE(ArenaScreens, "no rivals are drawn while a challenge is on its way") {
  const Seen seen = OfferRivals({Ranked(1)});
  seen.At("res_anim1").Press("tiaozhan");
  seen.Press("shuaxin");
  PushEvent(loadingQueueFinished);
  // The reconnection asks for the arena data but leaves out 4002: new rivals would replace the one
  // whom the pending 4008 is about.
  CHECK(WaitingRequests() == Numbers{4008, 4001});
}

TEST_CASE_FIXTURE(ArenaScreens, "the next ticket costs what the server says, also while the offer is open") {
  small::player.diamond = 100;
  OpenBuyChallengeWindow();
  const Seen offer(WindowId::BuySpecialItem);
  CHECK(offer.Text("buy_lable").ends_with("0/6"));
  // The test framework runs the whole case once for each subcase. Both runs must arrive at one
  // ticket bought, and so share the checks after them.
  SUBCASE("a purchase whose reply was lost") {
    RequestHeroArenaData();
    Answer<Protocol4001>({.group = arena.groupInfo, .player = HeroArenaSelf{.challengeBought = 1}});
  }
  SUBCASE("a purchase whose reply comes late") {
    offer.Press("mai");
    // Opening the offer again before the reply must not cut it off from the purchase under way,
    // whose reply still has to raise the count to 1/6.
    OpenBuyChallengeWindow();
    Answer<Protocol4005>();
    CloseWindow(WindowId::CustomReward);
    // The first ticket has been paid for, so the diamonds are set back to 100. Both runs then end
    // at 100 - 40 = 60.
    small::player.diamond = 100;
  }
  CHECK(offer.Text("buy_lable").ends_with("1/6"));
  CHECK(offer.Text("buy_anim/btn_label").ends_with("}40"));
  offer.Press("mai");
  Answer<Protocol4005>();
  CHECK(small::player.diamond == 60);
}

TEST_CASE_FIXTURE(ArenaScreens, "the cool-down of new rivals runs from the reply, and ends with the opening") {
  const Seen seen = OfferRivals({Ranked(1)});
  seen.Press("shuaxin");
  Wait(3s);
  Answer<Protocol4002>();
  // 9.9 seconds after the reply, but 12.9 after the press, the button still refuses; a cool-down
  // counted from the press would be over. The last 100 ms complete the ten seconds.
  Wait(9900ms);
  seen.Press("shuaxin");
  CHECK(LastToast() == "loc_commander_battle_change_too_more_tips");
  Wait(100ms);
  seen.Press("shuaxin");
  Answer<Protocol4002>();
  // The second reply has started another cool-down, yet a newly opened window draws at once.
  Open(WindowId::HeroArenaSelectRival).Press("shuaxin");
  CHECK(WaitingRequests() == Numbers{4002});
}

TEST_CASE_FIXTURE(ArenaScreens, "a new group is announced once, and leads into the arena") {
  arena.newGroupInfo = {{.server = {{.serverId = 3}, {.serverId = 7}}}, /*selfServerId=*/7};
  const Seen seen = Open(WindowId::HeroArenaGoto);
  CHECK(seen.Row(0).Skin() == "ordinary");
  CHECK(seen.Row(1).Skin() == "select");
  CHECK(seen.Row(1).Text("number_label") == "2");
  seen.Press("qianwang");
  Answer<Protocol4001>({.group = arena.groupInfo});
  CHECK(IsWindowShow(WindowId::HeroArena));
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaGoto));
  // The stored announcement is emptied on the way in, so the same group is not announced again.
  CHECK(arena.newGroupInfo.server.empty());
}

// Reports

HeroArenaReport Fought(int64_t attackerId, int64_t defenderId, milliseconds age = 1min) {
  // A negative age puts the report ahead of the server's clock. The battleId is left unset, and
  // such a report offers no replay button.
  return {.attacker = HeroArenaReportSide{.player = Ranked(attackerId).player},
          .defender = HeroArenaReportSide{.player = Ranked(defenderId).player},
          .createdAt = timeutils::ServerTime() - age};
}

// Fills the store directly, so no 4011 has to be answered before the list shows.
Seen OpenReports(PvpReportTab tab, std::vector<HeroArenaReport> reports) {
  gHeroArenaData.reportList = std::move(reports);
  return Open(HeroArenaReportParams{tab});
}

TEST_CASE_FIXTURE(ArenaScreens, "a report is listed on the player's side of it, with his outcome") {
  // The player is on both sides of this report, so it is listed under both tabs: as a won attack
  // with +15 and as a lost defence with -12. The report between players 3 and 4 appears under
  // neither.
  HeroArenaReport both = Fought(playerId, playerId);
  both.defeated = true;
  both.attackScore = 15;
  both.defendScore = -12;
  const Seen seen = OpenReports(PvpReportTab::Attacks, {Fought(playerId, 2, 1h), Fought(3, 4), both});
  REQUIRE(seen.RowCount() == 2);
  // The newest report comes first: this one is a minute old, while the one given first is an hour
  // old and lands in row 1.
  CHECK(seen.Row(0).Text("res_anim/win_label") == "loc_commander_battle_atk_win");
  CHECK(seen.Row(0).Text("res_anim/integral_label") == "+15");
  CHECK(seen.Row(1).Text("res_anim/integral_label") == "0");
  CHECK_FALSE(seen.Row(1).HasButton("huifang"));
  seen.Press("tag", {.id = 2});
  REQUIRE(seen.RowCount() == 1);
  CHECK(seen.Row(0).Text("res_anim/fail_label") == "loc_commander_battle_def_lose");
  CHECK(seen.Row(0).Text("res_anim/integral_label") == "-12");
  CHECK(OpenReports(PvpReportTab::Defences, {Fought(playerId, 2)}).Shows("no_apply_label"));
}

TEST_CASE_FIXTURE(ArenaScreens, "a report's age reads down to the minutes") {
  // Anything below a minute, also a time in the future, reads as one minute. Days and hours are
  // left out while nothing larger precedes them, but an inner zero stays: 48 h 5 min gives 2 days,
  // 0 hours, 5 minutes.
  for (const auto& [age, text] : {std::pair<seconds, std::string>{-1h, "1loc_minute_long"},
                                  {59s, "1loc_minute_long"},
                                  {3h, "3loc_hour_long0loc_minute_long"},
                                  {48h + 5min, "2loc_day_long0loc_hour_long5loc_minute_long"}}) {
    const Seen seen = OpenReports(PvpReportTab::Attacks, {Fought(playerId, 2, age)});
    CHECK(seen.Row(0).Text("res_anim/time_label") == "loc_report_time(" + text + ")");
  }
}

TEST_CASE_FIXTURE(ArenaScreens, "a side's cards close the gaps of its line-up") {
  GivenRows<ct_hero>({{.hero_id = 101}});
  HeroArenaReport report = Fought(playerId, 2);
  // Only the second and fourth places are filled. They move up to cards 1 and 2, so card 2 shows
  // level 9 and card 3 is hidden.
  report.attacker.edit().heroes = {{}, {.modelId = 101, .level = 7}, {}, {.modelId = 101, .level = 9}};
  const Seen cards = OpenReports(PvpReportTab::Attacks, {report}).Row(0).At("res_anim/hero1");
  CHECK(cards.Text("card2/number_label") == "loc_hero_level(9)");
  CHECK_FALSE(cards.Shows("card3"));
}

TEST_CASE_FIXTURE(ArenaScreens, "an attacker's message is read once, and not shown of a blocked player") {
  // The ages fix the order of the rows. Row 1 hides its message because player 3 is blocked, row 2
  // because it has none.
  std::vector reports = {Fought(2, playerId, 1min), Fought(3, playerId, 2min), Fought(4, playerId, 3min)};
  reports[0].battleId = 71;
  reports[0].leaveMsg = reports[1].leaveMsg = LeaveMessage{.content = "Ha!"};
  gChatData.shieldMap[3] = {};
  const Seen seen = OpenReports(PvpReportTab::Defences, reports);
  CHECK(seen.Row(0).Skin("res_anim/leave_word_anim") == "unread1");
  for (const int64_t row : {1, 2}) CHECK_FALSE(seen.Row(row).Shows("res_anim/leave_word_anim"));

  seen.Row(0).Press("du");
  CHECK(Seen(WindowId::FloatingLayer).Says("Ha!"));
  // The second press comes before the first is answered, and still only one 1518 goes out.
  seen.Row(0).Press("du");
  const Protocol1518 read = Answer<Protocol1518>();
  CHECK(std::pair{read.pvpType, read.reportId} == std::pair<int64_t, int64_t>{2, 71});
  CHECK(WaitingRequests().empty());
  // Going to the attacks and back draws the rows again, which shows that the read mark is kept
  // with the report and not just in the row.
  for (const int64_t tab : {1, 2}) seen.Press("tag", {.id = tab});
  CHECK(seen.Row(0).Skin("res_anim/leave_word_anim") == "read1");
  seen.Row(0).Press("huifang");
  CHECK(Refuse<Protocol1514>().id == 71);
}

}  // namespace
}  // namespace game
