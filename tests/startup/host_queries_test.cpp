/*
 * Asks the game the questions that the host asks through its callbacks, and checks the answers
 * against the records behind them. The first cases fill single records by hand and look at the
 * fallbacks: default skins, empty lists, zeroed entries. Those built on Queries use the demo game
 * instead, where an action sends requests and the answers of the demo server change the records. A
 * query has to give a usable answer at any of these stages, since the host may ask before anything
 * is loaded.
 */
#include "host/anim_node.h"
#include "host/game_queries.h"
#include "records/army/data_air_command.h"
#include "records/army/data_elite_army.h"
#include "records/battle/data_battle.h"
#include "records/equipment/data_equip.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_visit.h"
#include "records/shop/data_shop.h"
#include "records/social/data_mail.h"
#include "tables/ct_hero_skin.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

using namespace host::GameScriptHandler;

TEST_CASE_FIXTURE(Game, "the host's questions have their answers before anything is loaded") {
  // With no skin in use both cities fall back to skin 10000. The hero lists are empty then, but
  // the two elite lists still hold one zeroed entry, so that at(0) is valid, and a building that
  // is no known camp has index 0.
  gCosmeticData.useCastleSkin = {};
  CHECK(callbackOnGetPlayerCastleSkinId() == 10000);
  CHECK(callbackOnGetVisitCastleSkinId() == 10000);
  CHECK(callbackGetPlayerGarrisonHeroDatas().empty());
  CHECK(callbackGetVisitHeroList().empty());
  CHECK(callbackHeroCampHeroIndex(7) == 0);
  CHECK(callbackGetVisitEliteArmyList().at(0).eliteArmyId == 0);
  CHECK(callbackGetEliteArmyGrrrisonData().at(0).attackEliteArmyData.level == 0);
  CHECK_FALSE(callbackOnAirCommandIsMax());
}

TEST_CASE_FIXTURE(Game, "a question that raises an error is answered with the empty value") {
  // The error does not reach the caller: the query returns false, and the error is left to be
  // collected.
  CHECK_FALSE(callbackGetFunctionIsUnlock(999));
  CHECK(TakeErrors().size() == 1);
}

TEST_CASE_FIXTURE(DemoGame, "the host is told of the camps in which a hero stands") {
  // Camp 8 has no hero on either side and is left out; the other two come back ordered by
  // building, 4 before 9, although 9 is listed first here.
  gHeroCampData.garrisonListCache = {
      {9, {.bid = 9, .attackHeroId = 2}}, {8, {.bid = 8}}, {4, {.bid = 4, .defenseHeroId = 1}}};
  const std::vector<host::CampHeroes> camps = callbackGetPlayerGarrisonHeroDatas();
  REQUIRE(camps.size() == 2);
  CHECK(camps[0].buildId == 4);
  CHECK(camps[0].attackHeroData.heroId == 0);
  CHECK(camps[0].defenseHeroData.heroDataId == GetHeroDataByHeroId(1)->modelId);
  CHECK(camps[1].attackHeroData.heroId == 2);

  HeroRecord newer = *GetHeroDataByHeroId(2);
  // Hero 2 attacks from camp 9. Once his model is unknown he is told as hero 0, while the camp
  // keeps its entry and hero 1 in camp 4 is unaffected.
  newer.modelId = 99999;  // the server is ahead of the tables
  UpdateOneHeroData(newer);
  CHECK(callbackGetPlayerGarrisonHeroDatas().at(0).defenseHeroData.heroId == 1);
  CHECK(callbackGetPlayerGarrisonHeroDatas().at(1).attackHeroData.heroId == 0);
}

TEST_CASE_FIXTURE(Game, "an elite troop without a record has level 1") {
  // Both troops stand in the garrison, but only 6 has a record. So 5 is told with level 1, and 6
  // with its own level 4.
  gEliteArmyData.eliteGarrison = {.atkEliteId = 5, .defEliteId = 6};
  gEliteArmyData.troops[6] = {.eliteId = 6, .level = 4};
  const host::EliteArmyGarrison garrison = callbackGetEliteArmyGrrrisonData().at(0);
  CHECK(garrison.attackEliteArmyData.eliteArmyId == 5);
  CHECK(garrison.attackEliteArmyData.level == 1);
  CHECK(garrison.defenseEliteArmyData.level == 4);
}

TEST_CASE_FIXTURE(Game, "the visited city's defenders are numbered by camp, whatever the host asks first") {
  // The host gets a model's name cut at its first dot, not at the last: "plain.v2.model" becomes
  // "plain".
  GivenRows<ct_hero_skin>({{.id = 10, .model_name = "plain.v2.model", .hero_id = 1, .order = 1},
                           {.id = 11, .model_name = "festive.model", .hero_id = 1, .order = 2}});
  RequestVisitOtherCity(playerId + 1);
  // The defenders arrive as buildings 9, 4 and 12, deliberately out of order, because the
  // numbering has to follow the building and not the message.
  Answer<Protocol1121>(
      {.curSkins = PlayerSkins{.skins = {{.cfgId = 1}, {.cfgId = 10002}}},
       .defense = {{.bid = 9, .modelId = 1, .skinId = 11}, {.bid = 4, .modelId = 1}, {.bid = 12, .modelId = 2}},
       .elite = ProfileElite{.modelId = 5, .level = 3}});
  // Asked before the list is, camp 9 is already number 2, since 4 precedes it. Building 5 has no
  // defender and gets 0.
  CHECK(callbackHeroCampHeroIndex(9) == 2);
  CHECK(callbackHeroCampHeroIndex(5) == 0);

  // Each text holds number, building and skin. Building 4 names no skin and gets "plain", the
  // hero's skin of order 1; building 9 names skin 11 and gets "festive"; hero 2 has no skin in the
  // table, so his name stays empty.
  Texts heroes;
  for (const host::VisitHero& hero : callbackGetVisitHeroList()) {
    heroes.push_back(fmt::format("{} {} {}", hero.heroBaseIndex, hero.buildId, hero.skinModelName));
  }
  CHECK(heroes == Texts{"1 4 plain", "2 9 festive", "3 12 "});
  CHECK(callbackGetVisitEliteArmyList().at(0).level == 3);
  CHECK(callbackOnGetVisitCastleSkinId() == 10002);
  // This removes skin 10002. The remaining skin 1 is not taken for a castle skin, so the answer
  // falls back to 10000.
  gVisitData.owner->curSkins.edit().skins.pop_back();
  CHECK(callbackOnGetVisitCastleSkinId() == 10000);
}

TEST_CASE_FIXTURE(Game, "one shop with news lights the icon") {
  gShopDots.isLit = {{1, false}};
  CHECK(callbackOnGetShopIconState() == 0);
  // The lit shop stands between two unlit ones, so neither the first nor the last entry may decide
  // alone.
  gShopDots.isLit = {{1, false}, {2, true}, {3, false}};
  CHECK(callbackOnGetShopIconState() == 1);
}

TEST_CASE_FIXTURE(Game, "the mail's icon shows while a mail is unread or has an award to collect") {
  CHECK_FALSE(callbackOnGetMailIconIsShow());
  // A newly made mail counts as unread, so the icon appears without further setup. Reading it
  // hides the icon, and an award to collect brings it back although the mail stays read.
  Mail& mail = gMailData.mailDataCache[MailType::Alliance].emplace_back();
  CHECK(callbackOnGetMailIconIsShow());
  mail.status = MailStatus::Read;
  CHECK_FALSE(callbackOnGetMailIconIsShow());
  mail.awardStatus = MailAwardStatus::ToCollect;
  CHECK(callbackOnGetMailIconIsShow());
}

TEST_CASE_FIXTURE(Game, "only heroes against another player's heroes are an arena battle") {
  using enum BattleMode;
  using namespace BattlePvpType;
  // Both halves of the kind must fit: Match fails although it is PVP, and Arena does not help a
  // PVE battle.
  const std::pair<BattleKind, bool> cases[] = {
      {{PVP, Arena}, true}, {{PVP, Expedition_Hero}, true}, {{PVP, Match}, false}, {{PVE, Arena}, false}};
  for (const auto& [kind, isArena] : cases) {
    gBattleData.battleData.kind = kind;
    CHECK(callbackIsArenaBattle() == isArena);
  }
}

// With the whole game: the answers follow what the server has said and what the player does.

struct Queries : DemoGame {
  // Runs the action in a turn of the host, as a player's press would, and then settles, so that
  // the checks after it may rely on the server's answers.
  void Do(const Action& action) {
    host::small::RunTurn("test", action);
    Settle();
  }
};

TEST_CASE_FIXTURE(Queries, "the host's picture of the city follows the login and the player's changes") {
  constexpr int64_t camp = 4, eliteBuilding = 9;
  CHECK(callbackOnGetPlayerCastleSkinId() == 10001);
  CHECK(callbackGetPlayerGarrisonHeroDatas().at(0).defenseHeroData.heroId == 2);
  CHECK(callbackHeroCampGarrisonState(camp) == 0);
  CHECK(callbackGetEliteArmyGrrrisonData().at(0).defenseEliteArmyData.eliteArmyId == 511);

  // Each request undoes a part of what the login gave: the castle's skin goes back to 10000, and
  // hero 0 and troop 0 empty the two posts of defence.
  Do([] {
    RequestUseIcon(CosmeticKind::CastleSkin, 10000);
    RequestSaveCampFormation(camp, FormationSide::Defend, 0);
    RequestEliteArmyGarrison({.bid = eliteBuilding, .type = 1, .eliteId = 0});
  });
  CHECK(callbackOnGetPlayerCastleSkinId() == 10000);
  CHECK(callbackGetPlayerGarrisonHeroDatas().at(0).defenseHeroData.heroId == 0);
  // The emptied camp goes from 0 to 2. The elite building still answers 0, although its defender
  // has left too.
  CHECK(callbackHeroCampGarrisonState(camp) == 2);
  CHECK(callbackHeroCampGarrisonState(eliteBuilding) == 0);
  const host::EliteArmyGarrison elites = callbackGetEliteArmyGrrrisonData().at(0);
  CHECK(elites.attackEliteArmyData.eliteArmyId == 510);
  // An empty post has level 0, unlike a troop without a record, which is told with level 1.
  CHECK(elites.defenseEliteArmyData.level == 0);
}

TEST_CASE_FIXTURE(Queries, "a visited defender is told with all his values") {
  Do([] { RequestVisitOtherCity(1003); });
  const host::VisitHero hero = callbackGetVisitHeroList().at(0);
  // The values are compared as one list, so two swapped fields fail even if each number is
  // present.
  CHECK(std::vector{hero.heroId, hero.buildId, hero.heroDataId, hero.heroLv, hero.heroStage, hero.heroStar, hero.heroHP,
                    hero.heroAttack} == Numbers{901, 4, 401, 40, 3, 6, 21000, 1900});
  // No elite troop defends this city, and the list still holds its one zeroed entry.
  CHECK(callbackGetVisitEliteArmyList().at(0).level == 0);

  // Pressing this button ends the visit, and the visited heroes must be gone with it.
  Seen(WindowId::PlayerInfoVisitHud).Press("zhucheng");
  Settle();
  CHECK(callbackGetVisitHeroList().empty());
}

TEST_CASE_FIXTURE(Queries, "the icons over the buildings follow their features") {
  CHECK(callbackOnGetInstanceIconIsShow());
  // The prepared answer takes effect only with the next request, so it has to be replaced before
  // the action is run.
  server.Replace("Protocol3800", R"({"reply": {"count": 5}})");
  Do([] { RequestWarlordData(); });
  CHECK_FALSE(callbackOnGetInstanceIconIsShow());

  CHECK_FALSE(callbackOnAirCommandIsMax());
  server.Replace("Protocol3610", R"({"reply": {"chapterId": 2, "isPass": true}})");
  Do([] { RequestAirCommandInfo(); });
  CHECK(callbackOnAirCommandIsMax());

  // The icon's state is a number, 1 while there is something to do here and 0 once the upgrade has
  // been made.
  CHECK(callbackOnGetEquipBuildingIconState() == 1);
  Do([] { RequestEquipUpgrade(9, 2); });
  CHECK(callbackOnGetEquipBuildingIconState() == 0);
}

TEST_CASE_FIXTURE(Queries, "the icons lead to the shops and to the instances, once those are unlocked") {
  constexpr int64_t instances = FUNC_UNLOCK_TYPE::instanceBuild;
  Do(callbackOnOpenShopList);
  CHECK(IsWindowShow(WindowId::ShopList));
  Do(callbackOnOpenInstanceList);
  CHECK(callbackGetFunctionIsUnlock(instances));
  CHECK(IsWindowShow(WindowId::InstanceList));
  CHECK_FALSE(IsWindowShow(WindowId::WoodenStake));

  // For this player the instances are still locked. The toasts are cleared first, because the
  // query must stay silent and only the attempt to open the list may show its one toast.
  Login("Bob");
  host::small::toasts.clear();
  CHECK_FALSE(callbackGetFunctionIsUnlock(instances));
  CHECK(host::small::toasts.empty());
  Do(callbackOnOpenInstanceList);
  CHECK_FALSE(IsWindowShow(WindowId::InstanceList));
  CHECK(host::small::toasts.size() == 1);
}

TEST_CASE_FIXTURE(Queries, "a hero's head is drawn on the host's node, in the ordinary look unless it names one") {
  // The node belongs to the host's side and is drawn on twice. The second call names no look, so
  // it must put "ordinary" back and not leave "healing" from the first.
  const auto node = host::NEAnimNode::createNodeFromFile("hero_head.ani");
  const Seen head{View(*node)};
  callbackUpdateHeroHead(*node, 401, /*star=*/6, /*level=*/40, /*isAwake=*/false, "healing");
  CHECK(head.Picture("head_card_icon") == "hero_head_icon_square/401.png");
  CHECK(head.Text("number_label") == "Lv.40");
  CHECK(head.Skin() == "healing");
  callbackUpdateHeroHead(*node, 401, 6, 40, false, "");
  CHECK(head.Skin() == "ordinary");
}

}  // namespace
}  // namespace game
