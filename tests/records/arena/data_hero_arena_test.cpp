/*
 * Tests the hero arena from the first fetch to the reported outcome of a battle, with the test
 * itself playing the server. Requests fill gHeroArenaData, which the checks read together with the
 * player's currency, the bag, the windows and the requests still waiting. The steps build on each
 * other: rivals are offered, one is challenged, the fight is started, and its result is sent with
 * the battle id that the start returned. Many tests call a request twice in a row, because a
 * repeated tap must not send, pay or continue twice.
 */
#include "records/arena/data_hero_arena.h"
#include "protocol/module_33_bag.h"
#include "records/army/data_embattle.h"
#include "records/battle/data_battle_finish.h"
#include "records/player/data_item.h"
#include "records/player/window_203_custom_reward.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/shop/store/window_216_buy_special_item.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_item.h"
#include "tables/ct_wrestle_config.h"
#include "tables/ct_wrestle_score_reward.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;
using enum host::SCENE_TYPE;

// Starts with the arena just unlocked and eight score rewards at 10, 20 and so on up to 80. Gold
// begins at 0, so a later balance equals what was paid out, and continued counts how often onDone
// has run.
struct Arena : Game {
  static constexpr int64_t unlockLevel = 10;
  const Award gold{.resources = {{.type = ZULResourceType::GOLD, .count = 500}}};
  HeroArenaStore& arena = gHeroArenaData;
  int64_t continued = 0;
  const Action onDone = [this] { ++continued; };

  Arena() {
    GivenRows<ct_function_unlock>(
        {{.ID = FUNC_UNLOCK_TYPE::heroArena, .unlock = 1, .unlock_para = unlockLevel, .open = 1}});
    for (int64_t id = 1; id <= 8; ++id) AddRows<ct_wrestle_score_reward>({{.id = id, .score = 10 * id}});
    small::player.level = unlockLevel;
    small::player.gold = 0;
    for (const WindowId window : {WindowId::HeroArena, WindowId::HeroArenaSelectRival, WindowId::HeroArenaVS,
                                  WindowId::ResourcesBar, WindowId::BuySpecialItem, WindowId::CustomReward}) {
      StandInFor(window);
    }
  }
  static void Fetch(const HeroArenaSelf& self, const HeroArenaGroup& group = {}) {
    RequestHeroArenaData();
    CHECK_FALSE(IsScreenBlocked());
    // An ordinary fetch is sent with tips unset. The fetch after the notice of a new group sets
    // it, and its reply is stored elsewhere.
    CHECK_FALSE(Answer<Protocol4001>({.group = group, .player = self, .hasLast = true, .selfRank = 4}).tips);
  }
  static void OfferRivals(int64_t count) {
    Protocol4002Reply reply;
    // Player ids follow the order of the offer, so the rival at index 0 has id 1.
    for (int64_t id = 1; id <= count; ++id) reply.opponent.push_back({.player = PlayerSummary{.playerId = id}});
    RequestHeroArenaRefreshRival();
    Answer<Protocol4002>(reply);
  }
};

TEST_CASE_FIXTURE(Arena, "a fetch finds the player's server in the group") {
  // The rank is the position in this list counted from 1, so server 7 is second. Server 9 is not
  // in it, and the second fetch must reset rank and score to 0 instead of keeping the old ones.
  const HeroArenaGroup group{.server = {{.serverId = 3, .score = 900}, {.serverId = 7, .score = 800}}};
  Fetch({.player = PlayerSummary{.serverId = 7}, .challengeFree = 2}, group);
  CHECK(arena.selfInfo.serverRank == 2);
  CHECK(arena.selfInfo.serverScore == 800);
  CHECK(arena.selfInfo.selfRank == 4);
  CHECK(arena.challengeFree == 2);
  CHECK(CountEvents(e_event_type_hero_arena_red_point_update) == 1);

  Fetch({.player = PlayerSummary{.serverId = 9}}, group);
  CHECK(arena.selfInfo.serverRank == 0);
  CHECK(arena.selfInfo.serverScore == 0);
}

TEST_CASE_FIXTURE(Arena, "the arena opens when it is fetched, and asks once for the line-ups") {
  RequestOpenHeroArenaWindow(onDone);
  CHECK_FALSE(IsWindowShow(WindowId::HeroArena));
  Answer<Protocol4001>();
  CHECK(IsWindowShow(WindowId::HeroArena));
  CHECK(ParamsOf<ResourcesBarParams>().skinName == "arena");
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaSelectRival));
  // The continuation runs as soon as the window is open, without waiting for the line-ups that are
  // requested next.
  CHECK(continued == 1);
  Answer<Protocol4000>();

  RequestOpenHeroArenaWindow();
  Answer<Protocol4001>();
  // This call opens the windows directly, without a fetch. The empty list below also shows that
  // the second opening did not ask for the line-ups again.
  OpenHeroArenaWindow(/*isContinueChallenge=*/true);
  CHECK(IsWindowShow(WindowId::HeroArenaSelectRival));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Arena, "the arena's dot has three reasons, and none while it is locked") {
  for (const Message24000 dots : {Message24000{.challenge = 1}, {.reward = true}, {.report = 1}}) {
    ServerSends(24000, dots);
    CHECK(IsShowHeroArenaRedPoint());
    // A message with an error code is ignored. Were its empty content stored, the dot would vanish
    // here.
    ServerSends(24000, Message24000{}, /*code=*/1);
    CHECK(IsShowHeroArenaRedPoint());
  }
  // The last reason is still stored at this point, so it is the level alone that hides the dot.
  small::player.level = unlockLevel - 1;
  CHECK_FALSE(IsShowHeroArenaRedPoint());
  small::player.level = unlockLevel;
  ServerSends(24000, Message24000{});
  CHECK_FALSE(IsShowHeroArenaRedPoint());
}

TEST_CASE_FIXTURE(Arena, "a score reward waits from its very score on, and is claimed once") {
  // Rewards 1 to 7 are claimed, which leaves number 8 with its score of 80: 79 is one short, and
  // 80 is enough.
  Fetch({.rewardScore = 79, .rewardClaimed = {1, 2, 3, 4, 5, 6, 7}});
  CHECK_FALSE(arena.isHasScoreReward);
  Fetch({.rewardScore = 80, .rewardClaimed = {1, 2, 3, 4, 5, 6, 7}});
  CHECK(arena.isHasScoreReward);

  RequestHeroArenaDrawScoreReward(8, onDone);
  // The second claim is dropped while the first is under way, so one answer empties the list and
  // onDone runs once.
  RequestHeroArenaDrawScoreReward(8, onDone);
  SUBCASE("with an award") {
    Answer<Protocol4006>({.award = gold});
    CHECK(small::player.gold == 500);
    CHECK(ParamsOf<CustomRewardParams>().rewardData == gold);
  }
  SUBCASE("without") {
    Answer<Protocol4006>();
    CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
  }
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(arena.isHasScoreReward);
  CHECK(continued == 1);
}

TEST_CASE_FIXTURE(Arena, "reports are unread until whoever has asked for them has looked") {
  ServerSends(24000, Message24000{.report = 2});
  int64_t seenUnread = 0;
  // The callback must still see the count of 2, since a report list uses it to mark what is new.
  // It is cleared only afterwards, which accounts for the second event.
  for (int tap = 0; tap < 2; ++tap) RequestHeroArenaReportList([&] { seenUnread = arena.notReadDefendReport; });
  Answer<Protocol4011>({.report = {{.battleId = 5}}});
  CHECK(seenUnread == 2);
  CHECK(WaitingRequests().empty());
  CHECK(arena.reportList.size() == 1);
  CHECK_FALSE(IsShowHeroArenaRedPoint());
  CHECK(CountEvents(e_event_type_hero_arena_red_point_update) == 2);
}

TEST_CASE_FIXTURE(Arena, "a new group is noted for its notice and changes nothing else") {
  ServerSends(24001, Message24001{});
  const HeroArenaSelf self{.player = PlayerSummary{.serverId = 7}, .challengeFree = 5};
  // The push makes the client fetch by itself, with tips set. The reply goes to newGroupInfo
  // alone, so the 5 free challenges it carries must not show up in the arena's own count.
  CHECK(Answer<Protocol4001>({.group = HeroArenaGroup{.server = {{.serverId = 7}}}, .player = self}).tips);
  CHECK(arena.newGroupInfo.server.size() == 1);
  CHECK(arena.newGroupInfo.selfServerId == 7);
  CHECK(arena.groupInfo.server.empty());
  CHECK(arena.challengeFree == 0);

  small::player.level = unlockLevel - 1;
  ServerSends(24001, Message24001{});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Arena, "tickets are paid when the server has sold them") {
  GivenRows<ct_item>({{.ID = Hero_Arena_ItemId}});
  // Row 2 holds the most tickets that can be bought, and row 3 the price of the first, second and
  // third.
  GivenRows<ct_wrestle_config>({{.value = "6", .id = 2}, {.value = "10,20,30", .id = 3}});
  small::player.diamond = 100;
  Fetch({.challengeBought = 1});
  OpenBuyChallengeWindow();
  const auto dialog = ParamsOf<BuySpecialItemParams>();
  CHECK(dialog.hasBuyNum() == 1);
  CHECK(dialog.maxBuyNum == 6);
  CHECK(dialog.buyCostRes == Numbers{10, 20, 30});

  // One ticket has been bought already, so the next two cost 20 + 30 = 50. The refusal must cost
  // nothing, or the balance at the end would not be 100 - 50.
  dialog.callback(2, 50);
  Refuse<Protocol4005>();
  dialog.callback(2, 50);
  dialog.callback(1, 20);  // a price that the purchase before it makes wrong
  CHECK(Answer<Protocol4005>().count == 2);
  CHECK(WaitingRequests().empty());
  CHECK(small::player.diamond == 50);
  CHECK(gItemData.items.at(Hero_Arena_ItemId).count == 2);
  CHECK(arena.selfInfo.challengeBought == 3);
  CHECK(ParamsOf<CustomRewardParams>().rewardData.items.at(0).count == 2);
}

TEST_CASE_FIXTURE(Arena, "a challenge takes one attempt, and a free one first") {
  constexpr int64_t otherItem = 5;
  Fetch({.challengeFree = 1});
  OfferRivals(4);
  // Four rivals were sent, but no more than three are kept.
  REQUIRE(arena.offeredRivals.size() == 3);

  RequestHeroArenaChallengeRival(arena.offeredRivals[0], onDone);
  RequestHeroArenaChallengeRival(arena.offeredRivals[1], onDone);
  // The id sent counts from the end of the offer, 3 minus the index: index 0 is sent as 3 and
  // index 2 as 1. The defender's power is written both to the challenged rival and to his entry in
  // the offer.
  CHECK(Answer<Protocol4008>({.defender = HeroArenaDefender{.power = 700, .heroes = {{.modelId = 401}}}}).id == 3);
  CHECK(WaitingRequests().empty());
  CHECK(arena.challengedRival.player->playerId == 1);
  CHECK(arena.challengedRival.player->power == 700);
  CHECK(arena.offeredRivals[0].player->power == 700);
  CHECK(arena.challengedRival.heroes.size() == 1);

  ModifyItemNum(Hero_Arena_ItemId, 2);
  ModifyItemNum(otherItem, 5);
  // The free attempt is gone, so these two challenges use up the tickets, from 2 to 1 to 0. After
  // each the bag is fetched, and a ticket missing from the reply means none are left, whereas the
  // other item, also missing, keeps its 5.
  for (const std::vector<ItemRecord>& left : {std::vector{ItemRecord{Hero_Arena_ItemId, 1}}, {}}) {
    RequestHeroArenaChallengeRival(arena.offeredRivals[2], onDone);
    CHECK(Answer<Protocol4008>().id == 1);
    Answer<Protocol3300>({.items = left});
    CHECK(GetItemNum(Hero_Arena_ItemId) == std::ssize(left));
  }
  CHECK_FALSE(HasHeroArenaAttempt());
  CHECK(GetItemNum(otherItem) == 5);
  CHECK(CountEvents(e_event_type_hero_arena_free_challenge_times_update) == 1);
  // Three challenges went through; the one made while another was pending does not continue.
  CHECK(continued == 3);
}

// Begins with the middle rival challenged and his reply received, which a fight needs before it
// can start.
struct ArenaBattle : Arena {
  const BattleJson granted = GivenBattle();

  ArenaBattle() {
    arena.challengeFree = 1;
    OfferRivals(3);
    RequestHeroArenaChallengeRival(arena.offeredRivals[1]);
    Answer<Protocol4008>();
  }
  void Arrive() {
    RequestHeroArenaStartFight();
    Answer<Protocol4009>({.battleId = 77, .battleJson = granted});
    // The battle scene appears only after the splash, so the test must let time pass before it
    // checks the scene.
    Wait(1s);
    REQUIRE(IsInScene(SCENE_BATTLE));
  }
};

TEST_CASE_FIXTURE(ArenaBattle, "the battle against the rival is loaded once, under the versus splash") {
  RequestHeroArenaStartFight();
  Refuse<Protocol4009>();
  CHECK(IsInScene(SCENE_MAIN_CITY));

  RequestHeroArenaStartFight();
  RequestHeroArenaStartFight();
  CHECK_FALSE(IsScreenBlocked());
  CHECK(Answer<Protocol4009>({.battleId = 77, .battleJson = granted}).id == 2);
  CHECK(WaitingRequests().empty());
  CHECK(IsWindowShow(WindowId::HeroArenaVS));
  Wait(1s);
  CHECK(IsInScene(SCENE_BATTLE));
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaVS));
  CHECK(gBattleData.battleData.kind == BattleKind{BattleMode::PVP, BattlePvpType::Arena});
  CHECK(gBattleData.battleData.levelName == "hero_arena");
  CHECK(gBattleData.battleData.enemyPlayer->playerId == 2);
}

TEST_CASE_FIXTURE(ArenaBattle, "the outcome is reported once, also after a reconnection") {
  // No battle has begun, so there is nothing to report: nothing is sent, and onDone does not run,
  // as the final count of 1 confirms.
  RequestHeroArenaEndFight(true, onDone);
  CHECK(WaitingRequests().empty());

  Arrive();
  // The message arrives between the start and the report, and battle id 77 has to survive it.
  host::small::DeliverMessage(11100, "");
  RequestHeroArenaEndFight(true, onDone);
  CHECK_FALSE(IsScreenBlocked());
  // A victory is sent as 3 stars and a defeat as 0. The contrary report after it must neither be
  // sent nor overturn the stored result.
  CHECK(Answer<Protocol4010>({.award = gold}) == Protocol4010{.battleId = 77, .star = 3});
  RequestHeroArenaEndFight(false, onDone);
  CHECK(WaitingRequests().empty());
  CHECK(arena.battleResult);
  CHECK(arena.battleAward == gold);
  CHECK(small::player.gold == 500);
  CHECK(continued == 1);
}

TEST_CASE_FIXTURE(ArenaBattle, "an outcome that is refused can be sent again") {
  Arrive();
  RequestHeroArenaEndFight(false, onDone);
  Refuse<Protocol4010>();
  REQUIRE(IsWindowShow(WindowId::ConfirmDialog));
  // Leaving the dialog sends the same outcome again without a new call, and onDone runs only once
  // the server has accepted it.
  PressBackKey();
  Wait(1s);
  CHECK(Answer<Protocol4010>() == Protocol4010{.battleId = 77, .star = 0});
  CHECK(continued == 1);
}

}  // namespace
}  // namespace game
