/*
 * Checks who attacks from and defends the hero camps, and how that record follows messages,
 * requests and changes to the heroes. A fixture stations heroes through the server's summary, then
 * the cases alter the roster, the camps or the buildings and compare the lists and the events that
 * the host receives. Camp records and the city's buildings are separate sources, so a camp can be
 * listed without a record and the reverse. The roster is separate too, and a camp may hold a hero
 * whom it lacks.
 */
#include "records/player/data_hero_camp.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "protocol/module_12_building.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_card.h"
#include "records/army/data_embattle.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_skin.h"
#include "tables/ct_hero_star.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

constexpr int64_t campModel = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_MarshalCenter;
constexpr EventId hostIsTold = host::EVENT_TYPE::e_event_ctype_garrison_herodata_to_player;

/// Hero 1 attacks from camp 30 and defends camp 5, from which hero 2 attacks. Hero 3 stands nowhere.
struct Camps : HeroGame {
  // Base values are 900 hp and 200 attack. Level 9 adds 50 percent hp, which the display test
  // relies on.
  Camps() {
    GivenRows<ct_hero>({{.hero_id = 401, .hp = 900, .atk = 200}});
    GivenRows<ct_hero_level>({{.level = 1}, {.level = 9, .hp_addition = 50}});
    GivenRows<ct_hero_star>({{.star = 0}});
    GivenRows<ct_hero_skin>({{.id = 4010, .model_name = "scout.v2.ani", .hero_id = 401}});
    GivenHeroes({{.heroId = 1, .modelId = 401, .level = 1},
                 {.heroId = 2, .modelId = 401, .level = 1},
                 {.heroId = 3, .modelId = 401, .level = 1}});
    // An entry is the camp, its attacker and its defender, with 0 for an empty place. Hero 1 thus
    // holds places in two camps.
    ServerSends(11101, Message11101{.garrisonList = {{30, 1, 0}, {5, 2, 1}}});
    // Drops the events of the setup, so that a case counts only its own.
    ForgetEvents();
  }

  // Leaves the hero 35 of his health and starts an hour of recovery now.
  static void Wound(int64_t heroId) {
    UpdateWoundHeroList({{.id = heroId, .remain = 35, .startAt = timeutils::Now(), .duration = 1h}});
  }
};

// Asks by hero and by camp. Camp 30 has an attacker but no defender and answers 2; camp 5 is full
// and camp 6 has no record, and both answer 0.
TEST_CASE_FIXTURE(Camps, "the camps say who stands where") {
  CHECK(CheckHeroIsGarrisonInCamp(1) == CampRole::Both);
  CHECK(CheckHeroIsGarrisonInCamp(2) == CampRole::Attack);
  CHECK(CheckHeroIsGarrisonInCamp(3) == CampRole::None);
  CHECK_MESSAGE(CheckHeroIsGarrisonInCamp(0) == CampRole::None, "0 is an empty place, not a hero");
  CHECK(CheckHeroCampGarrisonState(30) == 2);
  CHECK(CheckHeroCampGarrisonState(5) == 0);
  CHECK(CheckHeroCampGarrisonState(6) == 0);

  // The list is ordered by camp id, so camp 5 comes before camp 30 although the message named 30
  // first.
  const auto attackers = GetAttackHeroList();
  REQUIRE(attackers.size() == 2);
  CHECK(attackers[0].buildId == 5);
  CHECK(attackers[0].hero.heroId == 2);
  UpdateOneHeroData({.heroId = 2, .modelId = 999, .level = 8});
  CHECK_MESSAGE(GetAttackHeroList()[0].hero.heroLv == 8, "the tables lack his model");

  // A list that names any camp replaces the whole record: camp 30 and its attacker go too. Hero 99
  // keeps his place, but without a roster entry his display stays empty.
  ServerSends(11101, Message11101{.garrisonList = {{5, 0, 99}}});
  CHECK(CheckHeroIsGarrisonInCamp(99) == CampRole::Defense);
  CHECK(GetAttackHeroList().empty());
  REQUIRE(GetGarrisonDefenseList().size() == 1);
  CHECK_MESSAGE(GetGarrisonDefenseList()[0].hero.heroId == 0, "the roster lacks him");
}

// An empty summary alone is taken as saying nothing about the camps. After message 11100 the next
// summary counts as complete, and a list without camps then empties them.
TEST_CASE_FIXTURE(Camps, "who has left the camps while the connection was lost stands in none") {
  ServerSends(11101, Message11101{});
  CHECK_MESSAGE(CheckHeroIsGarrisonInCamp(1) == CampRole::Both, "only a login's summary names all");
  ServerSends(11100, Message11100{});
  ServerSends(11101, Message11101{});
  CHECK(CheckHeroIsGarrisonInCamp(1) == CampRole::None);
}

// The books add 10 percent to the attack, 200 to 220, and the skin's model name is cut at its
// first dot.
TEST_CASE_FIXTURE(Camps, "a hero is shown as he is now, in every place that he holds") {
  gHeroData.booksAddAtkPro = 10;
  const CampHeroDisplay healthy = GetGarrisonHeroData(1).value();
  CHECK(healthy.heroDataId == 401);
  CHECK(healthy.heroHP == 900);
  CHECK(healthy.heroAttack == 220);
  CHECK(healthy.hpPercent == 1);
  CHECK(healthy.skinModelName == "scout");

  UpdateOneHeroData({.heroId = 1, .modelId = 401, .level = 9});
  // Hero 1 stands in two places, yet the host is told once.
  CHECK(CountEvents(hostIsTold) == 1);
  Wound(1);
  // The second attacker is camp 30, as camp 5 sorts first, and the first defender is camp 5: both
  // are hero 1. His hp is now 900 * 1.5 = 1350, and the hour is given in seconds.
  for (const CampHeroDisplay& shown : {GetAttackHeroList()[1].hero, GetGarrisonDefenseList()[0].hero}) {
    CHECK(shown.heroLv == 9);
    CHECK(shown.heroHP == 1350);
    CHECK(shown.hpPercent == 35);
    CHECK(shown.startAt == timeutils::Now().count());
    CHECK(shown.duration == 3600);
  }
}

// The additions 8.9 and 1.1 make 10 percent, and 880 becomes 968. In floating point the result can
// end just under that, and plain truncation would then give 967.
TEST_CASE_FIXTURE(Camps, "the host gets a whole attack whole, though its sum ends a hair below") {
  GivenRows<ct_hero>({{.hero_id = 401, .atk = 880}});
  GivenRows<ct_hero_level>({{.level = 1, .atk_addition = 8.9}});
  GivenRows<ct_hero_star>({{.star = 0, .atk_addition = 1.1}});
  CHECK(GetGarrisonHeroData(1)->heroAttack == 968);
}

// Hero 1 is put into two places of each formation, so that removing just the first one found would
// fail. Hero 2 must stay throughout.
TEST_CASE_FIXTURE(Camps, "a hero who leaves the roster leaves every place, and the host loses only the attacker") {
  using enum EmBattleType;
  // These two types are filled for the attack alone; the types in the loop below get both sides.
  std::vector<std::pair<EmBattleType, FormationSide>> formations{{EventBoss, FormationSide::Attack},
                                                                 {CorpsCard, FormationSide::Attack}};
  for (const EmBattleType type : {CorpsBattle, Ore, Expedition, CorpsBattle4}) {
    formations.insert(formations.end(), {{type, FormationSide::Attack}, {type, FormationSide::Defend}});
  }
  for (const auto& [type, side] : formations) SetCampFormation(type, side, {{5, 1}, {6, 1}, {30, 2}});
  gExpeditionData.formData.hero = {{1, 1}, {2, 2}};
  RemoveGarrisonHero(1);
  CHECK(CheckHeroIsGarrisonInCamp(1) == CampRole::None);
  CHECK(CheckHeroIsGarrisonInCamp(2) == CampRole::Attack);
  for (const auto& [type, side] : formations) CHECK(GetCampFormation(type, side) == HeroFormationMap{{30, 2}});
  CHECK(gExpeditionData.formData.hero == codec::Map<int64_t, int64_t>{{2, 2}});

  // 0 marks an empty place, so removing it must do nothing. The event list below would be longer
  // if it were treated as a hero.
  RemoveGarrisonHero(0);
  const EventId removed = host::event_remove_hero::event;
  REQUIRE(EventsAmong({hostIsTold, removed}) == std::vector{hostIsTold, removed});
  // Camp 30 is where he attacked; that he also left the defence of camp 5 is not reported here.
  CHECK(LastEvent<host::event_remove_hero>()->buildId == 30);
  // Despite its name the field carries the hero's id 1, not his model 401.
  CHECK(LastEvent<host::event_remove_hero>()->m_heroModelId == 1);
}

// Type 0 stands for the attack and 1 for the defence. A refusal leaves the hero where he was, in
// this case nowhere.
TEST_CASE_FIXTURE(Camps, "a place changes when the server has agreed") {
  RequestSaveCampFormation(30, FormationSide::Attack, 3);
  CHECK(Refuse<Protocol1210>() == Protocol1210{.bid = 30, .type = 0, .heroId = 3});
  CHECK(CheckHeroIsGarrisonInCamp(3) == CampRole::None);

  RequestSaveCampFormation(7, FormationSide::Defend, 3);
  CHECK(Answer<Protocol1210>() == Protocol1210{.bid = 7, .type = 1, .heroId = 3});
  // Camp 7 had no record before; the answer creates one, with the attacker's place left empty.
  CHECK(gHeroCampData.garrisonListCache.at(7) == CampRecord{.bid = 7, .defenseHeroId = 3});
  const Events events = {EVENT_TYPE::e_event_type_player_garrison_update, hostIsTold,
                         host::EVENT_TYPE::e_event_trigger_event_hero_garrison_success};
  CHECK(EventsAmong(events) == events);
}

// The buildings cover a known camp, one with a negative id, a building that is no camp and a new
// camp.
TEST_CASE_FIXTURE(Camps, "a new camp is listed at once, but takes heroes only when it is confirmed") {
  host::small::city.buildings = {{.id = 30, .modelId = campModel},
                                 {.id = -100001, .modelId = campModel, .state = 1},
                                 {.id = 8, .modelId = 1001},
                                 {.id = 7, .modelId = campModel, .state = 2}};
  // Neither a building that is no camp nor a message without a building concerns the host. Camps 5
  // and 30 have their attackers, and camp 7 is not confirmed, so no place is free.
  ServerSends(11200, Message11200{.building = host::small::city.buildings[2]});
  ServerSends(11201, Message11201{});
  CHECK(CountEvents(hostIsTold) == 0);
  CHECK_FALSE(CheckGarrisonAttackIsFree().isFree);

  ServerSends(11201, Message11201{.building = host::small::city.buildings[3]});
  CHECK(CountEvents(hostIsTold) == 1);
  std::vector<Numbers> listed;
  for (const CampData& camp : GetCamps()) listed.push_back({camp.baseIndex, camp.buildId, camp.state});
  // Positions count from 1 in order of id, with the negative id last. Camp 5 is missing since the
  // city has no such building.
  CHECK(listed == std::vector<Numbers>{{1, 7, 2}, {2, 30, 0}, {3, -100001, 1}});
  // This comes from the records instead: camp 5 is still there, camp 7 has joined with an empty
  // place, and the negative id has no record.
  CHECK(GetCampHeroes(FormationSide::Attack) == HeroFormationMap{{5, 2}, {7, 0}, {30, 1}});

  CHECK(CheckGarrisonAttackIsFree().isFree);
  CHECK(CheckGarrisonAttackIsFree().objectId == host::SceneManager::GetCurScene()->GetGame()->GetObjIdByBuildId(7));
  // In a visited city the free camp is not to be offered, so the answer turns to not free and the
  // object id to -1.
  host::small::EnterScene(host::SCENE_TYPE::SCENE_VISIT_CITY);
  CHECK_FALSE(CheckGarrisonAttackIsFree().isFree);
  CHECK(CheckGarrisonAttackIsFree().objectId == -1);
}

}  // namespace
}  // namespace game
