#include "army/troops/data_elite_army.h"
#include "battle/data_battle.h"
#include "host/game_queries.h"
#include "player/data_cosmetic.h"
#include "player/data_hero_camp.h"
#include "player/data_player.h"
#include "shop/store/data_shop.h"
#include "social/mail/data_mail.h"
#include "tables/ct_hero_skin.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

using namespace host::GameScriptHandler;

TEST_CASE_FIXTURE(Game, "the host's questions have their answers before anything is loaded") {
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
  CHECK_FALSE(callbackGetFunctionIsUnlock(999));
  CHECK(TakeErrors().size() == 1);
}

TEST_CASE_FIXTURE(DemoGame, "the host is told of the camps in which a hero stands") {
  gHeroCampData.garrisonListCache = {
      {9, {.bid = 9, .attackHeroId = 2}}, {8, {.bid = 8}}, {4, {.bid = 4, .defenseHeroId = 1}}};
  const std::vector<host::CampHeroes> camps = callbackGetPlayerGarrisonHeroDatas();
  REQUIRE(camps.size() == 2);
  CHECK(camps[0].buildId == 4);
  CHECK(camps[0].attackHeroData.heroId == 0);
  CHECK(camps[0].defenseHeroData.heroDataId == GetHeroDataByHeroId(1)->modelId);
  CHECK(camps[1].attackHeroData.heroId == 2);
}

TEST_CASE_FIXTURE(Game, "an elite troop without a record has level 1") {
  gEliteArmyData.eliteGarrison = {.atkEliteId = 5, .defEliteId = 6};
  gEliteArmyData.troops[6] = {.eliteId = 6, .level = 4};
  const host::EliteArmyGarrison garrison = callbackGetEliteArmyGrrrisonData().at(0);
  CHECK(garrison.attackEliteArmyData.eliteArmyId == 5);
  CHECK(garrison.attackEliteArmyData.level == 1);
  CHECK(garrison.defenseEliteArmyData.level == 4);
}

TEST_CASE_FIXTURE(Game, "the visited city's defenders are numbered by camp, whatever the host asks first") {
  GivenRows<ct_hero_skin>({{.id = 10, .model_name = "plain.v2.model", .hero_id = 1, .order = 1},
                           {.id = 11, .model_name = "festive.model", .hero_id = 1, .order = 2}});
  RequestVisitOtherCity(playerId + 1);
  Answer<Protocol1121>(
      {.curSkins = PlayerSkins{.skins = {{.cfgId = 1}, {.cfgId = 10002}}},
       .defense = {{.bid = 9, .modelId = 1, .skinId = 11}, {.bid = 4, .modelId = 1}, {.bid = 12, .modelId = 2}},
       .elite = ProfileElite{.modelId = 5, .level = 3}});
  CHECK(callbackHeroCampHeroIndex(9) == 2);
  CHECK(callbackHeroCampHeroIndex(5) == 0);

  std::vector<std::string> heroes;
  for (const host::VisitHero& hero : callbackGetVisitHeroList()) {
    heroes.push_back(fmt::format("{} {} {}", hero.heroBaseIndex, hero.buildId, hero.skinModelName));
  }
  CHECK(heroes == std::vector<std::string>{"1 4 plain", "2 9 festive", "3 12 "});
  CHECK(callbackGetVisitEliteArmyList().at(0).level == 3);
  CHECK(callbackOnGetVisitCastleSkinId() == 10002);
  gPlayerData.otherPlayerInfo->curSkins.edit().skins.pop_back();
  CHECK(callbackOnGetVisitCastleSkinId() == 10000);
}

TEST_CASE_FIXTURE(Game, "one shop with news lights the icon") {
  gShopData.redPointState = {{1, false}};
  CHECK(callbackOnGetShopIconState() == 0);
  gShopData.redPointState = {{1, false}, {2, true}, {3, false}};
  CHECK(callbackOnGetShopIconState() == 1);
}

TEST_CASE_FIXTURE(Game, "the mail's icon shows while a mail is unread or has an award to collect") {
  CHECK_FALSE(callbackOnGetMailIconIsShow());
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
  const std::pair<BattleKind, bool> cases[] = {
      {{PVP, Arena}, true}, {{PVP, Expedition_Hero}, true}, {{PVP, Match}, false}, {{PVE, Arena}, false}};
  for (const auto& [kind, isArena] : cases) {
    gBattleData.battleData.kind = kind;
    CHECK(callbackIsArenaBattle() == isArena);
  }
}

}  // namespace
}  // namespace game
