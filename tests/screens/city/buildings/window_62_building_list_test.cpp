/*
 * Fills the city with models of chosen types and costs, opens the list of what can be built and
 * checks its rows, tabs and notices. Choosing a row that can be built sends AddPlayerBuilding to
 * the host and closes the list. The tutorial and the soft guide change this path: the first holds
 * the list open until its building is chosen, the second just points at the next thing to press.
 * Both have to be set up before the list opens.
 */
#include "host/event_classes.h"
#include "records/player/data_guide.h"
#include "records/player/data_player.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

struct ListGame : CityGame {
  void Given(int64_t modelId, ct_new_buildings level, int64_t built = 0) {
    GivenModel(modelId, std::move(level));
    // Ids continue from the size of the city, so they stay unique as long as its ids run from 1
    // without gaps. After the headquarters the first copy gets 2.
    while (built-- > 0)
      city.buildings.push_back({.id = std::ssize(city.buildings) + 1, .modelId = modelId, .level = 1});
  }
  static Seen Open() {
    OpenWindow(WindowId::BuildingList);
    Wait(2s);
    return Seen(WindowId::BuildingList);
  }
};

TEST_CASE_FIXTURE(ListGame, "what can be built comes first, and the rest says why not") {
  gPlayerData.zoneDay = 7;
  // The numbers in unlock_level are the headquarters levels for the first copy, the second and so
  // on. The headquarters are at 4: model 21 has one copy and its second needs 5, model 22 needs 6
  // for its first, and model 23 already has its three.
  Given(21, {.type = 1, .sequence = 1, .unlock_level = "1|5|10"}, 1);
  Given(22, {.type = 1, .sequence = 2, .unlock_level = "6|8"});
  Given(23, {.type = 1, .sequence = 3, .unlock_level = "1|1|3"}, 3);
  // Counts days rather than levels: it opens on day 10 and the zone is at day 7, hence the 3 in
  // its notice.
  Given(24, {.type = 1, .sequence = 4, .unlock_level = "1", .unlock = 2, .unlock_para = 10});
  Given(25, {.type = 1, .sequence = 9, .unlock_level = "1|2|4"}, 1);
  Given(26, {.type = 1, .sequence = 5, .unlock_level = "4", .cost_oil = 200, .cost_steel = 50});
  const Seen list = Open();

  const std::pair<std::string, std::string> rows[] = {{"name26", ""},
                                                      {"name25", ""},
                                                      {"name21", "loc_upgradehq_buildmore(5)"},
                                                      {"name22", "loc_upgradehq_unlock(6)"},
                                                      {"name23", "loc_max_building"},
                                                      {"name24", "loc_elite_unlock(3)"}};
  for (int64_t row = 0; row < std::ssize(rows); ++row) {
    CHECK(list.Row(row).Text("name_label") == rows[row].first);
    CHECK(list.Row(row).Text("notice_label") == rows[row].second);
  }
  // One copy of model 26 and two of model 25, whose remaining levels 2 and 4 are both reached,
  // make 3.
  CHECK(list.Text("jingji/notify/num") == "3");
  CHECK_FALSE(list.Shows("fangyu/notify"));
  CHECK(list.Row(0).Skin("terms/res_anim") == "res2");
  CHECK(list.Row(0).Skin("terms/res_anim/res1") == "oil");
  CHECK(list.Row(1).Text("terms/count_label") == "1/3");
  list.Row(2).Press("*");
  CHECK(commands.Named("AddPlayerBuilding").empty());
}

TEST_CASE_FIXTURE(ListGame, "a mine is placed at the level of its technology, and the tab outlasts the scene") {
  Given(BUILDING_MODEL_ID_Landmine, {.type = 2, .unlock_level = "1|1"});
  city.technologies = {{.modelId = BUILDING_MODEL_ID_Landmine, .level = 3}};
  Open().Press("2");
  EnterScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
  // The tab isn't pressed again, so the mine is in row 0 only if the list remembered tab 2 across
  // the scene change.
  Open().Row(0).Press("*");
  CHECK(commands.Contains("AddPlayerBuilding(1006, 1, 3)"));
  CHECK_FALSE(IsWindowShow(WindowId::BuildingList));
}

TEST_CASE_FIXTURE(ListGame, "the tutorial holds the list until its building is chosen") {
  Given(21, {.type = 2, .sequence = 1, .unlock_level = "1"});
  Given(22, {.type = 2, .sequence = 2, .unlock_level = "9"});
  player.isInGuide = true;
  gBuildingListTutorial.page = 2;
  gBuildingListTutorial.buildingModelId = 22;
  const Seen list = Open();
  CHECK_FALSE(gBuildingListTutorial.page);
  // The tutorial's building 22 takes row 0 although it needs level 9, and model 21, which could be
  // built at level 4, is closed off in row 1.
  CHECK(list.Row(1).Text("notice_label") == "loc_max_building");

  PushEvent(host::event_trigger_action_focus_building_in_building_list{.m_buildingIndex = 1});
  // None of these three may leave the page or close the list, or the press on row 0 below would
  // not place model 22.
  list.Press("1");
  list.Press("fanhui");
  PressBackKey();
  list.Row(0).Press("*");
  CHECK(commands.Contains("saveGuideStepValue(2)"));
  CHECK(commands.Contains("AddPlayerBuilding(22, 1, 1)"));
  CHECK_FALSE(IsWindowShow(WindowId::BuildingList));
}

TEST_CASE_FIXTURE(ListGame, "the soft guide points at the tab of its building, and then at the row") {
  Given(21, {.type = 3, .sequence = 1, .unlock_level = "1"});
  Given(22, {.type = 3, .sequence = 2, .unlock_level = "1"});
  GuideToNewBuilding(22);
  const Seen list = Open();
  // The list opens on another tab, so the guide first needs the button of type 3. Once that tab is
  // open, sequence 2 puts model 22 in row 1.
  CHECK(Guide()->getFocusButtonNode().get() == &list.Node("zhichiButton"));
  list.Press("3");
  CHECK(Guide()->getFocusButtonNode().get() == &list.Row(1).Node("btn"));
  list.Press("fanhui");
  CHECK_FALSE(IsWindowShow(WindowId::BuildingList));
}

}  // namespace
}  // namespace game
