/*
 * Fills small config tables, feeds the commander records through their update calls and checks
 * what the garrison queries answer: whether the garrison is open, why a place is shut, where a red
 * dot belongs and which friendships are active. The cases share one fixture with an open garrison,
 * and shift a single input at a time, such as the building, the scene or the stationed commanders,
 * to see the answer turn. State lives in globals such as city, player and worldMap, so a change
 * made early in a case is still in force further down.
 */
#include "records/player/data_commander.h"
#include "host/event_classes.h"
#include "host/game_queries.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "host/small/world/world_map.h"
#include "records/player/data_item.h"
#include "records/tasks/data_task.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_chapter_list.h"
#include "tables/ct_commander_garrison.h"
#include "tables/ct_commander_stage.h"
#include "tables/ct_map_entity.h"
#include "tables/ct_new_commander.h"
#include "tables/ct_worldmap_area.h"
#include "tests/support/game.h"

namespace game {
namespace {

using namespace host::ENUM_BUILDING_MODEL_ID;
using host::small::city;

/// The garrison is open. Commanders 1 to 3 attack and have three open places; 4 defends and has a locked one.
struct Commanders : Game {
  // The rows are chosen so that each shut place is shut by its level alone: places 14 and 21 ask
  // for level 99, the others for 1.
  Commanders() {
    // Row 218 holds the level that the command centre must have before the garrison opens; here
    // its level 1 is just enough.
    GivenRows<ct_battle_config>({{.id = 218, .value = "1"}});
    city.buildings = {{.id = 1, .modelId = BUILDING_MODEL_ID_Commander_Center, .level = 1}};
    // Commander 1 has a friendship of 1 and 4, who attack and defend, so the two can meet only
    // across groups. The others have no friendship.
    GivenRows<ct_new_commander>({{.commander_id = 1, .type = 1, .friendship_member = "1,4"},
                                 {.commander_id = 2, .type = 1},
                                 {.commander_id = 3, .type = 1},
                                 {.commander_id = 4, .type = 2}});
    GivenRows<ct_commander_garrison>({{11, 1, 1, 1}, {12, 1, 1, 1}, {13, 1, 1, 1}, {14, 1, 1, 99}, {21, 2, 1, 99}});
  }
};

// An update of a known commander replaces him in his place and a new one goes to the end: 3, 1,
// then 3 again and 2 give 3, 1, 2.
TEST_CASE_FIXTURE(Commanders, "the host is given the commanders in their order, each once") {
  CHECK(host::GameScriptHandler::callbackGetUserHeroes().empty());
  UpdateCommanders({{.heroId = 3}, {.heroId = 1}});
  UpdateCommander({.heroId = 3, .level = 8});
  UpdateCommander({.heroId = 2});
  CHECK(host::GameScriptHandler::callbackGetUserHeroes() ==
        std::vector<CommanderRecord>{{.heroId = 3, .level = 8}, {.heroId = 1}, {.heroId = 2}});
  // Three updates but two events, so an update that announces itself in every case would fail
  // here.
  CHECK(CountEvents(EVENT_TYPE::e_event_type_commander_data_update) == 2);
  CHECK_FALSE(GetCommander(4));
}

// The threshold is inclusive, and the building state matters at level 1, where Build means that
// the centre does not stand yet.
TEST_CASE_FIXTURE(Commanders, "the garrison opens at the command centre's level, but not while it is first built") {
  CHECK(IsStationingUnlocked());
  city.buildings[0].state = host::BUILDING_STATE::kBuildingState_Build;
  CHECK_FALSE(IsStationingUnlocked());

  // The state is still Build from the check above. Levels 3 and 4 must open the garrison all the
  // same, because a centre at such a level is being improved, not built for the first time.
  GivenRows<ct_battle_config>({{.id = 218, .value = "3"}});
  for (const int64_t level : {2, 3, 4}) {
    city.buildings[0].level = level;
    CHECK(IsStationingUnlocked() == (level >= 3));
  }

  // Puts back the threshold and a finished centre, so that the change of scene is the one thing
  // left that can close the garrison.
  GivenRows<ct_battle_config>({{.id = 218, .value = "1"}});
  city.buildings[0] = {.id = 1, .modelId = BUILDING_MODEL_ID_Commander_Center, .level = 1};
  host::small::EnterScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  CHECK_FALSE_MESSAGE(IsStationingUnlocked(), "there is no city to look at");
}

// Walks through the kinds of condition with a goal that is just met and one that is just missed.
// The text must name the goal even when the place is open.
TEST_CASE_FIXTURE(Commanders, "each place says whether it is open and what it takes") {
  host::small::player.level = 10;
  host::small::player.maxBadge = 300;
  // Base and radar have different levels so that a mix-up shows: condition 2 compares with the
  // base's 6, condition 3 with the radar's 4.
  city.buildings = {{.id = 1, .modelId = BUILDING_MODEL_ID_Base, .level = 6},
                    {.id = 2, .modelId = BUILDING_MODEL_ID_Radar, .level = 4}};
  // The last column is held against the radar level 4: area 71 asks for 4 and is open, 72 asks for
  // 5 and is not.
  GivenRows<ct_worldmap_area>({{1, 71, 4}, {2, 72, 5}, {3, 73, 1}});
  GivenRows<ct_map_entity>(
      {{.id = 71, .level_name = "won"}, {.id = 72, .level_name = "far"}, {.id = 73, .level_name = "waiting"}});
  // Area 73 asks for level 1 and would be open, but a battle listed here keeps it shut.
  host::small::worldMap.historyBattles = {73};
  // The task stands at chapter 3, so chapter 2 is behind the player and chapter 4 is not. Chapter
  // 4 has no row, hence its text falls back to the number, "4(4)".
  GivenRows<ct_chapter_list>({{.id = 2, .name = "passed"}});
  gTaskData.chapterTask.chapterId = 3;

  // The last case has an unknown condition 9, which must stay shut even with a goal of 0.
  const struct {
    int64_t unlock, goal;
    bool isOpen;
    std::string condition;
  } cases[] = {{1, 10, true, "1(10)"},    {1, 11, false, "1(11)"},   {2, 6, true, "2(6)"},
               {2, 7, false, "2(7)"},     {3, 71, true, "3(won)"},   {3, 72, false, "3(far)"},
               {5, 300, true, "5(300)"},  {5, 301, false, "5(301)"}, {3, 73, false, "3(waiting)"},
               {4, 2, true, "4(passed)"}, {4, 4, false, "4(4)"},     {9, 0, false, "9(0)"}};
  for (const auto& each : cases) {
    CAPTURE(each.condition);
    const Unlock place = GetGarrisonPlaceUnlock({.unlock = each.unlock, .unlock_para = each.goal});
    CHECK(place.isUnlock == each.isOpen);
    CHECK(place.condition == "loc_commander_garrison_unlock_" + each.condition);
  }
}

// A dot needs both an idle commander and an open, empty place in his group. Commander 1 is
// stationed and 4 has only the locked place 21, which leaves 2.
TEST_CASE_FIXTURE(Commanders, "dots show where an idle commander has a free place") {
  const auto bubbleShows = [] {
    UpdateGarrisonRedPointToBuildingMain();
    return LastEvent<host::event_building_main_update_garrison_bubble>().value().m_bIsShowGarrisonBubble;
  };
  UpdateCommanders({{.heroId = 1}, {.heroId = 2}, {.heroId = 4}});
  UpdatePlayerGarrisonInfo({.attackGroup = {{.index = 11, .heroId = 1}}});
  // Of places 11 to 14 one is taken and one is locked, so 12 and 13 remain.
  CHECK(GetCanGarrisonIdxNum(GarrisonGroup::Attack) == 2);
  CHECK(GetGarrisonTypeRedPointNum(GarrisonGroup::Attack) == 1);
  CHECK(GetGarrisonTypeRedPointNum(GarrisonGroup::Defense) == 0);
  // Id 0 stands for no commander and must not get a dot.
  for (const int64_t commanderId : {0, 1, 2, 4})
    CHECK(IsShowCommanderGarrisonRedPoint(commanderId) == (commanderId == 2));
  CHECK(bubbleShows());

  // The test body runs once for each subcase, from the top. Either one removes one half of the
  // need: the idle commander, or the garrison itself.
  SUBCASE("he is stationed") { UpdatePlayerGarrisonInfo({.attackGroup = {{11, 1}, {13, 2}}}); }
  SUBCASE("the garrison is closed") { city.buildings.clear(); }
  CHECK_FALSE(IsShowCommanderGarrisonRedPoint(2));
  CHECK_FALSE(bubbleShows());
}

// Commander 1 needs 4 beside him; commander 2 has no members listed and stays inactive although he
// is stationed.
TEST_CASE_FIXTURE(Commanders, "a friendship is active when all its members are stationed, in whichever group") {
  UpdatePlayerGarrisonInfo({.attackGroup = {{11, 1}, {12, 2}}});
  CHECK_FALSE(IsFriendShipActive(1));
  CHECK_FALSE(IsFriendShipActive(2));
  // Place 31 has no row in the garrison table; what counts is that commander 4 is in some group.
  UpdatePlayerGarrisonInfo({.attackGroup = {{11, 1}}, .productionGroup = {{31, 4}}});
  CHECK(IsFriendShipActive(1));
}

// With 10 pieces, 1 is owned already, 2 costs exactly 10 and counts, and 3 costs 11. The cheap row
// of stage 1 for 3 must be passed over, since getting a commander is priced by the row without a
// stage.
TEST_CASE_FIXTURE(Commanders, "the HUD counts the commanders that the player lacks and has the pieces for") {
  GivenRows<ct_commander_stage>({{.item_id = 501, .item_num = 10, .id = 1},
                                 {.item_id = 501, .item_num = 10, .id = 2},
                                 {.item_id = 501, .item_num = 11, .id = 3},
                                 {.stage = 1, .item_id = 501, .item_num = 1, .id = 3}});
  UpdatePlayerItems({{.itemId = 501, .count = 10}}, {});
  UpdateCommanders({{.heroId = 1}});
  CHECK(GetHudCommanderRedPoint() == 1);
}

}  // namespace
}  // namespace game
