/*
 * Covers the expedition lands: their opening days, stars, rewards, sweeps and battles. The fixture
 * sets the tables, the player's level and a fixed server time; the tests send requests, answer
 * them, and look at gExpeditionData, the player, windows and events. The onDone callback is
 * counted, because it must run after a success and not after a reply that brings nothing. Requests
 * that spend or start something are also sent twice, to show that the second is dropped while the
 * first waits.
 */
#include "records/modes/data_expedition.h"
#include "core/timeutils.h"
#include "tables/ct_expedition.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_expedition_star_reward.h"
#include "tables/ct_function_unlock.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;

struct Expedition : Game {
  static constexpr int64_t unlockLevel = 14;
  const Award gold{.resources = {{.type = ZULResourceType::GOLD, .count = 500}}};
  // The stars add up to 3 + 3 + 1 + 0 = 7, with three of the four levels above zero.
  const ExpeditionLand sevenStars{.type = 1, .star = {{101, 3}, {102, 3}, {103, 1}, {104, 0}}, .sweep = 1};
  int64_t continued = 0;
  const Action onDone = [this] { ++continued; };

  Expedition() {
    GivenRows<ct_function_unlock>(
        {{.ID = FUNC_UNLOCK_TYPE::expedition, .unlock = 1, .unlock_para = unlockLevel, .open = 1}});
    GivenRows<ct_expedition>({{.open_time = "6,7", .id = 1}, {.open_time = "1", .id = 2}, {.open_time = "7", .id = 3}});
    // The rewards of land 1 stand as 9, 3, 6, so a lookup that trusts the order of the table would
    // pick the wrong one.
    GivenRows<ct_expedition_star_reward>(
        {{.type = 1, .star = 9}, {.type = 1, .star = 3}, {.type = 1, .star = 6}, {.type = 2, .star = 1}});
    GivenRows<ct_expedition_information>({{.type = 1, .id = 101}, {.type = 2, .id = 201, .name = "plains"}});
    small::player.level = unlockLevel;
    small::player.gold = 0;
    // Sunday is day 7, which opens lands 1 and 3. Half an hour before midnight UTC lets a test
    // reach Monday with a short step.
    small::SetServerTime(timeutils::ToUnixTimeStamp("2026-01-11 23:30:00"));  // a Sunday
    StandInFor(WindowId::ExpeditionMain);
    StandInFor(WindowId::CustomReward);
  }
  static void Fetch(const std::vector<ExpeditionLand>& lands) {
    RequestExpeditionData();
    // Fetching the lands must not block the screen while the reply is awaited, unlike the start of
    // a battle.
    CHECK_FALSE(IsScreenBlocked());
    Answer<Protocol4501>({.level = lands});
  }
  /// The stars of the next reward and of the first claimable one, 0 for none.
  static Numbers NearestRewards(int64_t type) {
    const auto [next, claimable] = GetNearlyStarRewardByType(type);
    return {next ? next->star : 0, claimable ? claimable->star : 0};
  }
};

TEST_CASE_FIXTURE(Expedition, "a land is open on its weekdays in UTC") {
  CHECK(GetExpeditionOpenDays(1).isOpen);
  CHECK(GetExpeditionOpenDays(1).days == "loc_weekday_6,loc_weekday_7");
  CHECK_FALSE(GetExpeditionOpenDays(2).isOpen);
  // Land 4 has no row in the table: it counts as closed and its text of days is empty.
  CHECK_FALSE(GetExpeditionOpenDays(4).isOpen);
  CHECK(GetExpeditionOpenDays(4).days.empty());

  // Moves the clock to Monday 00:00, day 1: land 1 with its days 6 and 7 closes and land 2 opens.
  small::SetServerTime(small::ServerTime() + 30min);
  CHECK_FALSE(GetExpeditionOpenDays(1).isOpen);
  CHECK(GetExpeditionOpenDays(2).isOpen);
}

TEST_CASE_FIXTURE(Expedition, "only levels with stars are passed, and a fetch replaces all lands") {
  Fetch({sevenStars});
  CHECK(GetPassedExpeditionLevels(1) == 3);
  CHECK(GetExpeditionStars(1) == 7);
  CHECK(GetExpeditionLevelStars(1, 103) == 1);
  // Level 103 was fetched under land 1, so asking for it under land 2 gives 0.
  CHECK(GetExpeditionLevelStars(2, 103) == 0);
  Fetch({});
  CHECK(GetExpeditionStars(1) == 0);
}

TEST_CASE_FIXTURE(Expedition, "a sweep lights the dot of an open land, but never the third one's") {
  // Each land fails for its own reason: land 1 is open but has no sweep, land 2 has one but is
  // closed on Sunday, and land 3 is open with a sweep but is left out.
  Fetch({{.type = 1, .star = {{101, 3}}}, {.type = 2, .sweep = 1}, {.type = 3, .sweep = 1}});
  CHECK_FALSE(IsShowExpeditionRedPoint());
  Fetch({sevenStars});
  CHECK(IsShowExpeditionRedPoint());
  small::player.level = unlockLevel - 1;
  CHECK_FALSE(IsShowExpeditionRedPoint());
}

TEST_CASE_FIXTURE(Expedition, "the expedition opens only when it is unlocked, and is then new no more") {
  small::player.level = unlockLevel - 1;
  // Below the unlock level no request goes out and onDone isn't called, which is why continued is
  // 1 at the end and not 2.
  RequestOpenExpedition(onDone);
  CHECK(WaitingRequests().empty());

  small::player.level = unlockLevel;
  // No land has been fetched here, so the dot comes from this flag alone, and opening the
  // expedition puts it out.
  gExpeditionData.isFirstUnlock = true;
  CHECK(IsShowExpeditionRedPoint());
  RequestOpenExpedition(onDone);
  Answer<Protocol4501>();
  CHECK(IsWindowShow(WindowId::ExpeditionMain));
  CHECK_FALSE(IsShowExpeditionRedPoint());
  CHECK(continued == 1);
}

TEST_CASE_FIXTURE(Expedition, "star rewards are claimed one by one or all that are reached") {
  // With 7 stars the next reward is 9 and the first claimable one is 3. Land 2 has reached and
  // claimed its single reward, which is still named as the next, with nothing to claim. Land 3 has
  // no rewards.
  Fetch({sevenStars, {.type = 2, .star = {{201, 1}}, .claimed = {1}}});
  CHECK(NearestRewards(1) == Numbers{9, 3});
  CHECK(NearestRewards(2) == Numbers{1, 0});
  CHECK(NearestRewards(3) == Numbers{0, 0});

  RequestExpeditionStarReward(1, 3, onDone);
  // A reply without an award claims nothing, so 3 can still be claimed. An award that is present
  // but empty does claim it, and merely opens no window.
  Answer<Protocol4505>();
  CHECK(NearestRewards(1) == Numbers{9, 3});
  RequestExpeditionStarReward(1, 3, onDone);
  Answer<Protocol4505>({.award = Award{}});
  CHECK(NearestRewards(1) == Numbers{9, 6});
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));

  // Star 0 asks for everything reached: 6 is added to the claimed 3, while 9 lies above the 7
  // stars.
  RequestExpeditionStarReward(1, 0, onDone);
  Answer<Protocol4505>({.award = gold});
  CHECK(GetExpeditionLand(1).claimed == Numbers{3, 6});
  CHECK(small::player.gold == 500);
  CHECK(CountEvents(e_event_type_expedition_receive_star_reward_success) == 2);
  CHECK(continued == 2);
}

TEST_CASE_FIXTURE(Expedition, "a sweep is spent once, and only when it brings an award") {
  Fetch({sevenStars});
  // The reply brings no award, so the sweep isn't used up and can be tried again.
  RequestExpeditionSweep(1, onDone);
  Answer<Protocol4504>();
  CHECK(GetExpeditionLand(1).sweep == 1);

  RequestExpeditionSweep(1, onDone);
  // Dropped while the first request waits; a single answer therefore leaves nothing waiting, and
  // the gold is paid once.
  RequestExpeditionSweep(1, onDone);
  Answer<Protocol4504>({.award = gold});
  CHECK(WaitingRequests().empty());
  CHECK(GetExpeditionLand(1).sweep == 0);
  CHECK(small::player.gold == 500);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(CountEvents(e_event_type_expedition_wipe_success) == 1);
  CHECK(continued == 1);
}

TEST_CASE_FIXTURE(Expedition, "a battle is of the land that was opened, whatever its level says") {
  int64_t kind = 0;
  // This is the name in the row of level 201, and it holds unless the land is that of the heroes,
  // which brings its own.
  std::string levelName = "plains";
  SUBCASE("heroes") {
    gExpeditionData.curExpeditionType = ExpeditionType::Hero;
    kind = BattlePvpType::Expedition_Hero;
    levelName = "hero_arena";
  }
  SUBCASE("defence") {
    gExpeditionData.curExpeditionType = ExpeditionType::Defend;
    kind = BattlePvpType::Expedition_Defend;
  }
  // With no land opened, the battle falls back to the soldiers' kind.
  SUBCASE("none was opened") { kind = BattlePvpType::Expedition_Soldier; }
  const BattleJson granted = GivenBattle();
  RequestExpeditionStartBattle(201);
  Answer<Protocol4502>({.enemyPlayer = PlayerSummary{.power = 900}, .battleJson = granted});
  // Gives the change of scene time to finish before the battle is looked at.
  Wait(1s);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
  CHECK(gBattleData.battleData.kind == BattleKind{BattleMode::PVP, kind});
  CHECK(gBattleData.battleData.levelName == levelName);
  CHECK(gBattleData.battleData.enemyPlayer->power == 900);
}

TEST_CASE_FIXTURE(Expedition, "a start sends the formation without unconfirmed barracks, and only once") {
  GivenBattle();
  gExpeditionData.formData.hero = {{1, 40}};
  // Barracks with ids -100,000 and 0 must be taken out, which leaves 7 alone.
  gExpeditionData.formData.soldier.edit().soldier = {{-100'000, {}}, {0, {}}, {7, {.count = 5}}};
  RequestExpeditionStartBattle(201);
  RequestExpeditionStartBattle(101);
  CHECK(IsScreenBlocked());
  const auto request = Refuse<Protocol4502>();
  CHECK(WaitingRequests().empty());
  CHECK(request.cfgId == 201);
  // The request equals the stored formation, so the barracks were removed from the stored one too
  // and not just from a copy that was sent.
  CHECK(*request.form == gExpeditionData.formData);
  CHECK(request.form->soldier->soldier.size() == 1);
}

TEST_CASE_FIXTURE(Expedition,
                  "a start that is granted late is fought as its own level, not as the one tried after it") {
  const BattleJson granted = GivenBattle();
  RequestExpeditionStartBattle(201);
  const small::SentRequest late = TakeRequest(Protocol4502::protocolNumber);
  // After the timeout the first start no longer blocks another, so the player can try level 101
  // while the answer for 201 is still on its way.
  Wait(requestTimeout);
  RequestExpeditionStartBattle(101);
  small::DeliverReply(late, host::pb::encodeAny(Protocol4502Reply{.battleJson = granted}));
  // The battle of 201 was granted first. This second grant must not change the level being fought,
  // or the result would be counted for 101.
  Answer<Protocol4502>({.battleJson = granted});
  Wait(1s);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
  CHECK(gExpeditionData.curAttackLevelId == 201);
}

TEST_CASE_FIXTURE(Expedition, "a finish without a result is asked about, and a result is left to its window") {
  EnterBattle({BattleMode::PVP, BattlePvpType::Expedition_Hero});
  RequestExpeditionBattleFinish({.battleStar = 2}, onDone);
  // A reply without a result opens a dialog. Closing it sends the finish again with the same 2
  // stars, so the result of the battle isn't lost.
  Answer<Protocol4503>();
  REQUIRE(IsWindowShow(WindowId::ConfirmDialog));
  PressBackKey();
  Wait(1s);
  CHECK(Answer<Protocol4503>({.resp = ExpeditionFinishResult{.award = gold}}).req->battleStar == 2);
  CHECK(*gExpeditionData.battleResultData.award == gold);
  // The award is just stored here; paying it is left to the result window, so the gold stays 0.
  CHECK(small::player.gold == 0);
  CHECK(continued == 1);
}

}  // namespace
}  // namespace game
