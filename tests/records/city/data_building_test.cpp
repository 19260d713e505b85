/*
 * Checks the rules for buildings: the shape of the alliance building, the heroes in garrisons, and
 * the use of items to shorten work. The garrison cases fill small tables and compare computed
 * bonuses and orders of heroes, then follow a change of garrison from the request to the host's
 * buildings and the heroes. The speedup cases put one building to work, spend items on it and
 * answer the request. They check that items leave the bag, and that the host is told to finish the
 * work, only after the server's reply.
 */
#include "records/city/data_building.h"
#include "host/small/commands.h"
#include "host/small/world/city.h"
#include "protocol/module_13_technology.h"
#include "records/city/data_building_garrison.h"
#include "records/city/data_building_speedup.h"
#include "tables/ct_country_model.h"
#include "tables/ct_garrison.h"
#include "tables/ct_item.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;
using host::small::city;
using host::small::commands;

// The tower's bonus grows with the hero's quality, while the bunker's factors are all 1 and it has
// a row for 6 stars only. The same heroes thus come in a different order for each.
constexpr int64_t tower = 2001, bunker = 2002;

TEST_CASE("the alliance building has its first shape unless its extra data name another") {
  CHECK(GetArmyGroupShape({.jsonExtData = R"({"armyGroupBuildingShapeType": 2})"}) == 2);
  // Empty text, broken JSON, a list, a missing key and a null all have to fall back to shape 0
  // without an error.
  for (const char* extras : {"", "{", "[2]", "{}", R"({"armyGroupBuildingShapeType": null})"}) {
    CHECK(GetArmyGroupShape({.jsonExtData = extras}) == 0);
  }
}

// Garrisons

void GivenGarrisonBonuses() {
  // A row is chosen by model and star, and star -1 is the row for awakened heroes. The first two
  // values are the percentages for hit points and damage; the four class columns multiply both for
  // qualities 3 to 6. Quality 2 has no column and keeps the plain value.
  GivenTable("ct_garrison",
             R"(model_id,star,addition_para_1,addition_para_2,a_class_para,s_class_para,ss_class_para,sss_class_para
2001,6,2,1,1.25,1.5,2,3
2001,7,4,2,1.25,1.5,2,3
2001,-1,10,5,1.25,1.5,2,4
2002,6,1,1,1,1,1,1
)");
}

TEST_CASE_FIXTURE(Game, "a garrison's bonus is that of the hero's star or awakening, times that of its quality") {
  GivenGarrisonBonuses();
  // For example, 7 stars give 4 and 2 percent, and quality 4 multiplies by 1.5, which makes 6 and
  // 3. The awakened hero takes 10 times 4 from row -1 in spite of his 6 stars. With 5 stars there
  // is no row, and the bonus is zero.
  const struct {
    GarrisonHero hero;
    std::string hp, damage;
  } cases[] = {
      {{.star = 6, .quality = 2}, "+2.00%", "+1.00%"},
      {{.star = 6, .quality = 3}, "+2.50%", "+1.25%"},
      {{.star = 7, .quality = 4}, "+6.00%", "+3.00%"},
      {{.star = 7, .quality = 5}, "+8.00%", "+4.00%"},
      {{.star = 6, .awake = true, .quality = 6}, "+40.00%", "+20.00%"},
      {{.star = 5, .quality = 6}, "+0.00%", "+0.00%"},
  };
  for (const auto& test : cases) {
    CHECK(GarrisonAttrText(GetGarrisonAttrAdd(tower, test.hero).hp) == test.hp);
    CHECK(GarrisonAttrText(GetGarrisonAttrAdd(tower, test.hero).damage) == test.damage);
  }
}

TEST_CASE_FIXTURE(Game, "the overview is offered once a building has the level for a garrison") {
  GivenGarrisonBonuses();
  GivenRows<ct_country_model>({{.id = tower, .garrison_on = 5}, {.id = bunker}, {.id = 2003, .garrison_on = 1}});
  // None of the three is enough: the tower is one level short, the bunker has no garrison level
  // set, and model 2003 has no rows in the garrison table.
  city.buildings = {{.id = 1, .modelId = tower, .level = 4},
                    {.id = 2, .modelId = bunker, .level = 9},
                    {.id = 3, .modelId = 2003, .level = 9}};
  CHECK_FALSE(GetIsShowGarrisonTotal());
  city.buildings.push_back({.id = 4, .modelId = tower, .level = 5});
  CHECK(GetIsShowGarrisonTotal());
}

TEST_CASE_FIXTURE(HeroGame, "the heroes who are good enough for a garrison come in the order of their use to it") {
  GivenGarrisonBonuses();
  // Hero 1 is left out for his quality 2 and hero 2 for his 5 stars. Models 30 and 31 have equal
  // values, so that ties between their heroes have to be broken by something other than strength.
  GivenRows<ct_hero>({{.hero_id = 20, .quality = 2},
                      {.hero_id = 30, .quality = 3, .hp = 100, .hp_para = 1},
                      {.hero_id = 31, .quality = 3, .hp = 100, .hp_para = 1},
                      {.hero_id = 50, .quality = 5}});
  GivenTable("ct_hero_level", "quality,level,hp_addition\n3,0,1\n3,9,2\n5,0,1\n");
  GivenTable("ct_hero_star", "quality,star\n3,6\n3,7\n5,6\n");
  GivenTable("ct_hero_stage", "quality,stage\n3,0\n5,0\n");
  GivenHeroes({{.heroId = 1, .modelId = 20, .star = 7},
               {.heroId = 2, .modelId = 50, .star = 5},
               {.heroId = 3, .modelId = 30, .star = 6},
               {.heroId = 4, .modelId = 31, .star = 6},
               {.heroId = 5, .modelId = 50, .star = 6},
               {.heroId = 6, .modelId = 30, .star = 7},
               {.heroId = 7, .modelId = 30, .level = 9, .star = 6}});
  const auto candidates = [](int64_t modelId) {
    Numbers ids;
    for (const GarrisonCandidate& candidate : GetGarrisonCandidates(modelId)) ids.push_back(candidate.hero->heroId);
    return ids;
  };
  // Hero 6 brings 4 times 1.25, which is 5 percent, hero 5 brings 2 times 2, which is 4, and the
  // others 2.5. Among those, hero 7 leads through his higher level.
  CHECK(candidates(tower) == Numbers{6, 5, 7, 4, 3});
  // For the bunker hero 6 finds no row for 7 stars and falls to the end, but he stays a candidate.
  // The others all get 1 percent, and quality puts hero 5 in front.
  CHECK(candidates(bunker) == Numbers{5, 7, 4, 3, 6});
}

TEST_CASE_FIXTURE(HeroGame, "a changed garrison reaches the host and the heroes, with one event for all of them") {
  constexpr EventId dots = EVENT_TYPE::e_event_type_hero_redpoint_upgrade;
  constexpr EventId garrisons = EVENT_TYPE::e_event_type_building_garrison_update;
  GivenHeroes({{.heroId = 1}, {.heroId = 2}});
  // Giving the heroes may raise events of its own, which would spoil the exact list compared at
  // the end.
  ForgetEvents();
  // The callback runs after the garrison event has gone out, so whoever waits for it already sees
  // the changed buildings.
  RequestBuildingGarrison(GarrisonChange::Garrison, {{7, 1}, {8, 2}}, [&] { CHECK(CountEvents(garrisons) == 1); });
  CHECK(Answer<Protocol1225>({.buildings = {{.id = 7, .garrisonHero = GarrisonHero{.heroId = 1}}, {.id = 8}},
                              .heroes = {{.heroId = 1, .bid = 7}, {.heroId = 2, .bid = 8}}}) ==
        Protocol1225{.type = 0, .details = {{7, 1}, {8, 2}}});
  CHECK(Owned(2).bid == 8);

  // A building that arrives without a hero means an emptied garrison, so the stored hero is reset
  // to id 0. With a failure code the same message must change nothing.
  const Message21283 emptied{.buildings = {{.id = 7}}};
  ServerSends(21283, emptied, /*code=*/1);
  CHECK(GetBuildingDataByBuildingId(7)->garrisonHero->heroId == 1);
  ServerSends(21283, emptied);
  CHECK(GetBuildingDataByBuildingId(7)->garrisonHero->heroId == 0);
  // The reply raises one event of each kind for its two heroes and two buildings, with the heroes'
  // event first. The later message brings no heroes and adds only a garrison event.
  CHECK(EventsAmong({dots, garrisons}) == std::vector{dots, garrisons, garrisons});
}

// Shorter waits

/// The player has five items of a minute, and the work in building 7 takes two minutes and a half second more.
struct SpeedupGame : Game {
  static constexpr int64_t minuteItem = 1001;
  // Half a second more than two of the items cover. It tells whether the rest is judged by whole
  // seconds, in which case two items are enough.
  const milliseconds end = host::small::ServerTime() + 120'500ms;

  SpeedupGame() {
    GivenRows<ct_item>({{.ID = minuteItem, .item_para3 = 60}});
    UpdatePlayerItems({{.itemId = minuteItem, .count = 5}}, {});
  }
  // Replaces the whole list of buildings, so building 7 is the only one and stands at index 0 in
  // the cases below.
  void GivenWork(int64_t modelId, int64_t state) const {
    city.buildings = {{.id = 7, .modelId = modelId, .level = 3, .state = state, .completeTime = end}};
  }
};

TEST_CASE_FIXTURE(SpeedupGame, "items shorten an upgrade, and leave the bag only when the server has taken them") {
  GivenWork(tower, kBuildingState_Levelup);
  RequestBuildingSpeedup(7, {{minuteItem, 1}}, /*finishes=*/false);
  Refuse<Protocol1201>();
  CHECK(GetItemNum(minuteItem) == 5);

  RequestBuildingSpeedup(7, {{minuteItem, 1}}, /*finishes=*/false);
  // The copy is taken from the host's building, so the finishing time is the only thing that the
  // reply changes. The upgrade goes on with one minute less.
  ZULBuilding shortened = city.buildings[0];
  shortened.completeTime -= 1min;
  CHECK(Answer<Protocol1201>({.building = shortened}) ==
        Protocol1201{.id = 7, .optType = 11, .items = {{.itemId = minuteItem, .count = 1}}});
  CHECK(GetItemNum(minuteItem) == 4);
  CHECK(city.buildings[0].completeTime == end - 1min);
  CHECK(city.buildings[0].state == kBuildingState_Levelup);
  CHECK(CountEvents(EVENT_TYPE::e_event_update_buildOrUpgrade_state) == 1);
}

TEST_CASE_FIXTURE(SpeedupGame, "items that cover the whole seconds of any work let the host finish it on the reply") {
  std::string finish;
  // Spends two items on the work and checks that the host has not been told to finish yet; its
  // last command is to save the building's data version. The command is kept in finish, so that it
  // can be looked for after the reply.
  const auto speedUp = [&](std::string_view command) {
    finish = command;
    SpeedUpWithItems(*FindBuildingWait(7), {minuteItem, 2, 2min}, [](bool isOver) { CHECK(isOver); });
    CHECK_FALSE(commands.Contains(finish));
    CHECK(commands.given.back() == "saveBuildingDataVersion(7)");
  };
  SUBCASE("construction") {
    GivenWork(tower, kBuildingState_Build);
    speedUp("buildingBuildEndClientHandle(7)");
    Answer<Protocol1201>();
  }
  SUBCASE("upgrade") {
    GivenWork(BUILDING_MODEL_ID_AttackArmy, kBuildingState_Levelup);
    speedUp("buildingUpdateEndClientHandle(7)");
    Answer<Protocol1201>();
  }
  SUBCASE("training") {
    GivenWork(BUILDING_MODEL_ID_HeroAttackArmy, kBuildingState_Build_Busy);
    speedUp("clientHandleTrainSoldierFinish(7)");
    // Training is shortened through its own protocol with optType 9, whereas an upgrade uses
    // Protocol1201 with optType 11. The reply also brings the new number of soldiers.
    CHECK(Answer<Protocol1206>({.armyBuildings = {{.id = 7, .armyCount = 9}}}).optType == 9);
    CHECK(city.buildings[0].armyCount == 9);
  }
  SUBCASE("research") {
    GivenWork(BUILDING_MODEL_ID_SoldierCenter, kBuildingState_Build_Busy);
    city.buildings[0].completeTime += 1h;  // the technology's own time counts
    // Ends with the shared time, one hour before the building's own. Two items are enough only if
    // this time is the one that is read.
    city.technologies = {{.modelId = 101, .level = 2, .completeTime = end}};
    speedUp("technologyUpLevel(101)");
    CHECK(Answer<Protocol1301>({.techObject = ZULTechnology{.modelId = 101, .level = 3}}).modelId == 101);
    CHECK_FALSE(GetCurrentTechnology());
  }
  CHECK(commands.Contains(finish));
  // Two of five items are gone, whichever kind of work was finished.
  CHECK(GetItemNum(minuteItem) == 3);
  CHECK_MESSAGE(city.buildings.size() == 1, "a reply without a building hands none to the host");
}

TEST_CASE_FIXTURE(SpeedupGame, "an upgrade that has ended while the reply was on its way is not finished again") {
  GivenWork(tower, kBuildingState_Levelup);
  RequestBuildingSpeedup(7, {{minuteItem, 2}}, /*finishes=*/true);
  // The host has completed the upgrade by itself: the building is idle at level 4. The reply has
  // to look at the present state, and not at what was true when the request was sent.
  city.buildings[0] = {.id = 7, .modelId = tower, .level = 4};
  Answer<Protocol1201>();
  CHECK_FALSE(commands.Contains("buildingUpdateEndClientHandle(7)"));
}

}  // namespace
}  // namespace game
