/*
 * Tests two windows on a city built by hand: the information about a building and the upgrade of
 * the headquarters. Both are opened with typed parameters holding a building id, and are then read
 * through Seen by node name. What they show is joined from several records: the building, its
 * model's level rows, the technologies and the stat table. Presses in the upgrade window lead to a
 * selection, a guide or a command to the host.
 */
#include "screens/city/buildings/windows_of_the_host.h"
#include "host/data_building.h"
#include "host/small/world/world_map.h"
#include "records/player/data_guide.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

Seen ShowInfo(const BuildingInfoParams& params) {
  OpenWindow(params);
  return Seen(WindowId::BuildingInfo);
}

TEST_CASE_FIXTURE(CityGame, "a building's information has a garrison only where the city has one") {
  GivenModel(tower, {}, /*garrisonLevel=*/5);
  city.buildings.push_back({.id = 2, .modelId = tower, .level = 3});
  city.buildings.push_back({.id = 3, .modelId = tower, .level = 5});
  // The city has a building 3 too, and the flag in the parameters decides which of the two is
  // meant. Read from here, the window shows level 9 and no garrison, although 9 is above the
  // garrison level of 5.
  host::small::resourcePoint.buildings = {{.id = 3, .modelId = tower, .level = 9}};

  CHECK_FALSE(ShowInfo({.m_lBuildingId = 1}).Shows("garrison_anim"));
  CHECK(ShowInfo({.m_lBuildingId = 2}).Says("loc_building_garrison_unlock(5)"));
  // Level 5 equals the garrison level and already counts as reached, while building 2 with level 3
  // still gets the notice.
  CHECK(ShowInfo({.m_lBuildingId = 3}).Text("garrison_anim/hp_label") == "+0.00%");
  const Seen outside = ShowInfo({.m_lBuildingId = 3, .m_bFromResourcePointBuilding = true});
  CHECK(outside.Text("level_label") == "loc_level_num(9)");
  CHECK_FALSE(outside.Shows("garrison_anim"));

  // Neither list has this id, so no window may be left showing.
  OpenWindow(BuildingInfoParams{.m_lBuildingId = 99});
  CHECK_FALSE(IsWindowShow(WindowId::BuildingInfo));
}

TEST_CASE_FIXTURE(CityGame, "a shelter says what it protects, and a mine has the level of its technology") {
  GivenModel(BUILDING_MODEL_ID_Shelter, {.note = "protects"});
  GivenModel(BUILDING_MODEL_ID_Landmine);
  GivenTable("ct_host_stat", "model_id,level,kind,value\n1009,0,3011,30\n");
  // Replaces the list, so this test has no headquarters.
  city.buildings = {{.id = 2, .modelId = BUILDING_MODEL_ID_Shelter, .level = 1},
                    {.id = 3, .modelId = BUILDING_MODEL_ID_Landmine, .level = 1}};
  city.technologies = {{.modelId = BUILDING_MODEL_ID_Landmine, .level = 6}};
  CHECK(ShowInfo({.m_lBuildingId = 2}).Says("protects(30%)"));

  // Level 1 is passed in, yet the label must show the technology's 6.
  host::DataBuilding::OpenInfoWindow(BUILDING_MODEL_ID_Landmine, 3, 1, true);
  CHECK(Seen(WindowId::BuildingInfo).Text("level_label") == "loc_level_num(6)");
  CHECK(Seen(WindowId::BuildingInfo).Skin("backgroundAnim") == "F2");
}

struct UpgradeGame : CityGame {
  UpgradeGame() {
    // The entries of pre_buildings begin with a model and the level it must reach: 5 for model 20
    // and 3 for model 30.
    GivenModel(BUILDING_MODEL_ID_Base,
               {.sequence = -1, .cost_wood = 1'000, .cost_steel = 300, .pre_buildings = "20,5,2|30,3,1"});
    GivenModel(20, {.unlock_level = "1|5|5"});
    GivenModel(30, {.unlock_level = "5"});
    GivenModel(40, {.sequence = -1, .unlock_level = "5"});
    city.buildings.push_back({.id = 2, .modelId = 20, .level = 2});
    city.buildings.push_back({.id = 3, .modelId = 20, .level = 4});
    // Has to be given before the window opens at the end of this constructor.
    GivenTable("ct_battle_config", "id,value\n223,100\n224,100\n225,100\n");  // what diamonds buy
    player.wood = 500;
    player.iron = 400;
    OpenWindow(MainBaseBuildUpgradeParams{1});
  }
};

TEST_CASE_FIXTURE(UpgradeGame, "the headquarters say what the next level brings, costs and waits for") {
  const Seen window(WindowId::MainBaseBuildUpgrade);
  CHECK(window.Skin() == "deblocking_condition");
  REQUIRE(window.RowCount("slider_unlock") == 2);
  CHECK_FALSE(window.Row(0, "slider_unlock").Shows("new"));
  // Level 5 brings the first building of model 30, which counts as new; model 20 is already in the
  // city and gets more copies.
  CHECK(window.Row(1, "slider_unlock").Shows("new"));
  CHECK(window.Node("res_anim/res1/number_label").getTextColor() == 0xFF0000FF);
  CHECK(window.Node("res_anim/res2/number_label").getTextColor() == 0x603F28FF);
  window.Press("shijian");
  window.Press("zuanshi");
  // Neither way of paying may send the order while required buildings are missing.
  CHECK(commands.Named("upgradeOneBuilding").empty());

  SUBCASE("a building that is too low is selected") {
    window.Row(0, "slider_required").Press("xinjian");
    CHECK(host::small::placement.selected == 3);
  }
  SUBCASE("one that is missing is to be built") {
    window.Row(1, "slider_required").Press("xinjian");
    CHECK(gUnforcedGuideData.unforcedGuideBuildingModelId == 30);
  }
  SUBCASE("with both there, the host gets the order") {
    // Index 2 is building 3, since the headquarters come first. Raising it to 5 and adding a model
    // 30 of level 3 meets both requirements, but the window learns of it through the event below.
    city.buildings[2].level = 5;
    city.buildings.push_back({.id = 4, .modelId = 30, .level = 3});
    PushEvent(host::EVENT_TYPE::e_event_building_upgrade_complete);
    CHECK(window.Skin("upgrade_anim") == "green_kc1");
    window.Press("shijian");
    CHECK(commands.Contains("upgradeOneBuilding(1)"));
  }
  CHECK_FALSE(IsWindowShow(WindowId::MainBaseBuildUpgrade));
}

}  // namespace
}  // namespace game
