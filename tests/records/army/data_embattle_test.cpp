/*
 * Checks hero line-ups for the arena, the camps and other battle types, and the red dots that ask
 * the player to act. The fixture owns two heroes of the same model, one of them wounded, and a
 * headquarters whose level decides how many camps and barracks may stand. Tests add buildings
 * straight to the host's city and set line-ups through replies, camp records or the mode's own
 * data, then ask the getters what a slot or a dot shows.
 */
#include "records/army/data_embattle.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "host/small/world/city.h"
#include "protocol/module_34_hero.h"
#include "protocol/module_40_wrestle.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_card.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"
#include "tables/ct_country_model.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_star.h"
#include "tables/ct_new_buildings.h"
#include "tests/support/game.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;

constexpr int64_t camp = BUILDING_MODEL_ID_MarshalCenter, barracks = BUILDING_MODEL_ID_AttackArmy;
constexpr int64_t healthy = 1, wounded = 2;

struct Formations : Game {
  std::vector<ZULBuilding>& buildings = host::small::city.buildings;

  Formations() {
    GivenRows<ct_country_model>(
        {{.id = camp, .type = 2, .usa_data_id = 10}, {.id = barracks, .type = 2, .usa_data_id = 20}});
    // The list gives the headquarters level for the first building of its kind, the second and so
    // on. At level 7 four camps are allowed and the fifth slot stays locked; a first barracks
    // needs level 2.
    GivenTable("ct_new_buildings", "id,unlock_level\n10,1|3|5|7|9\n20,2|4|6|8\n");
    GivenRows<ct_hero>({{.hero_id = 101, .quality = 1, .hp = 100, .hp_para = 1}});
    GivenRows<ct_hero_level>({{.quality = 1, .level = 1}});
    GivenRows<ct_hero_star>({{.quality = 1, .star = 1}});
    // The headquarters must stay first in the list, as SetHQLevel changes the front; other
    // buildings are added behind it.
    buildings.push_back({.id = 1, .modelId = BUILDING_MODEL_ID_Base, .level = 1});
    RequestHeroData();
    // The wound starts now and lasts an hour, so it holds for the whole of a test.
    Answer<Protocol3400>({.heroes = {{.heroId = healthy, .modelId = 101, .level = 1, .star = 1},
                                     {.heroId = wounded, .modelId = 101, .level = 1, .star = 1}},
                          .wounded = {{.id = wounded, .startAt = timeutils::Now(), .duration = 1h}}});
  }
  void SetHQLevel(int64_t level) { buildings.front().level = level; }
};

TEST_CASE_FIXTURE(Formations, "the arena's line-ups change when the server has answered") {
  RequestArenaList();
  // Hero 99 is not among the player's heroes. He keeps his slot but adds no power, so the line-up
  // is worth as much as the healthy hero alone.
  Answer<Protocol4000>({.attack = {{1, healthy}, {2, 99}}, .defend = {{6, wounded}}});
  CHECK(gEmbattleData.isRequestHeroArenaFormation);
  CHECK(GetLineupFight(gEmbattleData.attackList) > 0);
  CHECK(GetLineupFight(gEmbattleData.attackList) == GetHeroFightValue(*GetHeroDataByHeroId(healthy)));
  CHECK(CheckIsFormationSameHero(gEmbattleData.attackList, 101));
  CHECK(GetArenaSlotOf(gEmbattleData.attackList, healthy) == 1);
  // Slots count from 1, so 0 means that the hero is not in the line-up.
  CHECK(GetArenaSlotOf(gEmbattleData.attackList, wounded) == 0);
  CHECK(GetArenaSlotOf(gEmbattleData.defendList, wounded) == 6);

  RequestSaveFormation({{3, healthy}}, FormationSide::Defend);
  // Until the reply comes the old line-up holds. The reply itself is empty, so the new one is
  // taken from the request, and the attackers are left as they were.
  CHECK(HeroIsOnHeroArenaDefend(wounded));
  CHECK(Answer<Protocol4004>() == Protocol4004{.heroes = {{3, healthy}}, .attack = false});
  CHECK_FALSE(HeroIsOnHeroArenaDefend(wounded));
  CHECK(gEmbattleData.attackList.size() == 2);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_arena_formation_change) == 2);
}

TEST_CASE_FIXTURE(Formations, "camps take their slots by their ids") {
  using enum HeroCampSlot::State;
  SetHQLevel(7);
  // Built out of order, so that slots taken in building order would fail. The last camp is still
  // being placed and is not counted, which leaves the fourth slot free to build.
  buildings.push_back({.id = 30, .modelId = camp, .state = kBuildingState_Build});
  buildings.push_back({.id = 10, .modelId = camp});
  buildings.push_back({.id = 20, .modelId = camp, .state = kBuildingState_Levelup});
  buildings.push_back(
      {.id = host::DataBuilding::highestIdWhilePlaced, .modelId = camp, .state = kBuildingState_Select_Place});
  gOreData.attackList = gOreData.defendList = {{10, wounded}, {20, healthy}};

  std::vector<HeroCampSlot::State> states;
  for (const auto& slot : GetHeroCampSlots(EmBattleType::Ore, FormationSide::Attack)) states.push_back(slot.state);
  // In order of ids: camp 10 has the wounded hero, 20 is being levelled up and shows no hero
  // although a healthy one is listed, and 30 is under construction. Then come the free slot and
  // the locked one. For defence the wounded hero of camp 10 counts as ready.
  CHECK(states == std::vector{Wounded, NoHero, InConstruction, CanBuild, Locked});
  CHECK(GetHeroCampSlots(EmBattleType::Ore, FormationSide::Defend).front().state == Ready);
}

TEST_CASE_FIXTURE(Formations, "wounded attackers count only where a battle takes them") {
  UpdateCampRecords({{.bid = 10, .attackHeroId = healthy}, {.bid = 20, .attackHeroId = wounded}});
  CHECK(CheckCampHeroIsWound(EmBattleType::Camp));
  CHECK(HasHeroToAttack(EmBattleType::Camp, Wounds::Matter));
  // The update replaces the earlier records, so the healthy attacker of camp 10 is gone.
  UpdateCampRecords({{.bid = 20, .attackHeroId = wounded}});
  CHECK_FALSE(HasHeroToAttack(EmBattleType::Camp, Wounds::Matter));
  CHECK(HasHeroToAttack(EmBattleType::Camp, Wounds::Ignored));

  // Hero 0 is an empty place, not a hero: it neither attacks nor is wounded.
  gOreData.attackList = {{5, 0}};
  gCorpsBattleData.attackList = gCorpsCard.joinHeroes = {{5, wounded}};
  CHECK_FALSE(HasHeroToAttack(EmBattleType::Ore, Wounds::Ignored));
  CHECK_FALSE(CheckCampHeroIsWound(EmBattleType::Ore));
  CHECK(CheckCampHeroIsWound(EmBattleType::CorpsBattle));
  // The corps card does not report the wound, yet its wounded hero still doesn't count as an
  // attacker where wounds matter.
  CHECK_FALSE(CheckCampHeroIsWound(EmBattleType::CorpsCard));
  CHECK_FALSE(HasHeroToAttack(EmBattleType::CorpsCard, Wounds::Matter));
}

TEST_CASE_FIXTURE(Formations, "the camps' dot asks for a camp, a hero or his healing") {
  // Level 1 allows one camp and none stands, so the dot asks for it. It goes out while the camp is
  // being built and returns when the finished camp has no hero.
  CHECK(CheckEmbattleHeroRedState(EmBattleType::Camp));
  buildings.push_back({.id = 10, .modelId = camp, .state = kBuildingState_Build});
  CHECK_FALSE(CheckEmbattleHeroRedState(EmBattleType::Camp));
  buildings.back().state = kBuildingState_Normal;
  CHECK(CheckEmbattleHeroRedState(EmBattleType::Camp));

  UpdateCampRecords({{.bid = 10, .attackHeroId = healthy}});
  CHECK_FALSE(CheckEmbattleHeroRedState(EmBattleType::Camp));
  // The ore mode has a line-up of its own, which is still empty.
  CHECK(CheckEmbattleHeroRedState(EmBattleType::Ore));
  UpdateCampRecords({{.bid = 10, .attackHeroId = wounded}});
  CHECK(CheckEmbattleHeroRedState(EmBattleType::Camp));
}

TEST_CASE_FIXTURE(Formations, "the barracks' dot asks for a barracks or its troops") {
  // At level 1 no barracks is allowed yet, so there is nothing to ask for.
  CHECK_FALSE(CheckEmbattleBarrackRedState());
  SetHQLevel(2);
  CHECK(CheckEmbattleBarrackRedState());
  buildings.push_back({.id = 10, .modelId = barracks, .state = kBuildingState_Build});
  CHECK_FALSE(CheckEmbattleBarrackRedState());
  buildings.back().state = kBuildingState_Normal;
  CHECK(CheckEmbattleBarrackRedState());
  buildings.back().armyModelId = 101;
  CHECK_FALSE(CheckEmbattleBarrackRedState());
}

}  // namespace
}  // namespace game
