/*
 * Opens the upgrade window of the headquarters in a city that lacks wood and two required
 * buildings. It checks what the window lists, then takes one of three ways on: to the building
 * that is too low, to the missing one, or to the order itself once both are there. The constructor
 * opens the window, so later changes to the city need an event before the window shows them.
 */
#include "screens/city/buildings/window_802_main_base_build_upgrade.h"
#include "records/player/data_guide.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

struct UpgradeGame : CityGame {
  UpgradeGame() {
    GivenModel(BUILDING_MODEL_ID_Base,
               {.sequence = -1, .cost_wood = 1'000, .cost_steel = 300, .pre_buildings = "20,5,2|30,3,1"});
    GivenModel(20, {.unlock_level = "1|5|5"});
    GivenModel(30, {.unlock_level = "5"});
    // Also unlocked at level 5, but its sequence of -1 keeps it out, which leaves two rows.
    GivenModel(40, {.sequence = -1, .unlock_level = "5"});
    city.buildings.push_back({.id = 2, .modelId = 20, .level = 2});
    city.buildings.push_back({.id = 3, .modelId = 20, .level = 4});
    GivenTable("ct_battle_config", "id,value\n223,100\n224,100\n225,100\n");  // what diamonds buy
    // Wood is short of the 1000 needed and shows red; 400 iron covers the 300 of steel.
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
  CHECK(window.Row(1, "slider_unlock").Shows("new"));
  CHECK(window.Node("res_anim/res1/number_label").getTextColor() == 0xFF0000FF);
  CHECK(window.Node("res_anim/res2/number_label").getTextColor() == 0x603F28FF);
  window.Press("shijian");
  window.Press("zuanshi");
  CHECK(commands.Named("upgradeOneBuilding").empty());

  SUBCASE("a building that is too low is selected") {
    window.Row(0, "slider_required").Press("xinjian");
    // Of the two buildings of model 20, number 3 is the nearer to level 5, with 4 against 2.
    CHECK(host::small::placement.selected == 3);
  }
  SUBCASE("one that is missing is to be built") {
    window.Row(1, "slider_required").Press("xinjian");
    CHECK(gUnforcedGuideData.unforcedGuideBuildingModelId == 30);
  }
  SUBCASE("with both there, the host gets the order") {
    city.buildings[2].level = 5;
    city.buildings.push_back({.id = 4, .modelId = 30, .level = 3});
    PushEvent(host::EVENT_TYPE::e_event_building_upgrade_complete);
    CHECK(window.Skin("upgrade_anim") == "green_kc1");
    window.Press("shijian");
    CHECK(commands.Contains("upgradeOneBuilding(1)"));
  }
  // Runs at the end of each subcase, so all three ways have to close the window.
  CHECK_FALSE(IsWindowShow(WindowId::MainBaseBuildUpgrade));
}

}  // namespace
}  // namespace game
