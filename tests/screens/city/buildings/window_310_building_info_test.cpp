/*
 * Opens the building information window on a city the tests fill by hand and reads its labels,
 * animations and skins back through Seen. The parameters carry a building id and a flag that says
 * whether the id belongs to the city or to the resource point. Garrison models, technologies and
 * stat rows have to be in place before the window opens. One test keeps the window open and
 * changes the city behind it, to see which notices make it read the building again.
 */
#include "screens/city/buildings/window_310_building_info.h"
#include "host/data_building.h"
#include "host/small/world/city_work.h"
#include "host/small/world/world_map.h"
#include "screens/city/buildings/window_802_main_base_build_upgrade.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

Seen ShowInfo(const BuildingInfoParams& params) { return Open(params); }

TEST_CASE_FIXTURE(CityGame, "a building's information has a garrison only where the city has one") {
  GivenModel(tower, {}, /*garrisonLevel=*/5);
  city.buildings.push_back({.id = 2, .modelId = tower, .level = 3});
  city.buildings.push_back({.id = 3, .modelId = tower, .level = 5});
  // Id 3 exists twice on purpose, with level 5 in the city and 9 here, so the level label tells
  // which list was searched.
  host::small::resourcePoint.buildings = {{.id = 3, .modelId = tower, .level = 9}};

  CHECK_FALSE(ShowInfo({.m_lBuildingId = 1}).Shows("garrison_anim"));
  CHECK(ShowInfo({.m_lBuildingId = 2}).Says("loc_building_garrison_unlock(5)"));
  CHECK(ShowInfo({.m_lBuildingId = 3}).Text("garrison_anim/hp_label") == "+0.00%");
  const Seen outside = ShowInfo({.m_lBuildingId = 3, .m_bFromResourcePointBuilding = true});
  CHECK(outside.Text("level_label") == "loc_level_num(9)");
  CHECK_FALSE(outside.Shows("garrison_anim"));

  OpenWindow(BuildingInfoParams{.m_lBuildingId = 99});
  CHECK_FALSE(IsWindowShow(WindowId::BuildingInfo));
}

TEST_CASE_FIXTURE(CityGame,
                  "the windows of a building follow a level that it has reached, also while the connection was lost") {
  const Seen info = ShowInfo({.m_lBuildingId = 1});
  OpenWindow(MainBaseBuildUpgradeParams{1});
  // The level is written without any upgrade notice, as if it had changed while disconnected;
  // loadingQueueFinished alone must bring both open windows to 5.
  city.buildings.front().level = 5;
  PushEvent(loadingQueueFinished);
  CHECK(info.Text("level_label") == "loc_level_num(5)");
  CHECK(Seen(WindowId::MainBaseBuildUpgrade).Text("level_label") == "5");
  city.buildings.front().state = host::BUILDING_STATE::kBuildingState_Levelup;
  host::small::FinishBuilding(1);
  Wait();
  CHECK(info.Text("level_label") == "loc_level_num(6)");
}

TEST_CASE_FIXTURE(CityGame, "a shelter says what it protects, and a mine has the level of its technology") {
  GivenModel(BUILDING_MODEL_ID_Shelter, {.note = "protects"});
  GivenModel(BUILDING_MODEL_ID_Landmine);
  GivenTable("ct_host_stat", "model_id,level,kind,value\n1009,0,3011,30\n");
  city.buildings = {{.id = 2, .modelId = BUILDING_MODEL_ID_Shelter, .level = 1},
                    {.id = 3, .modelId = BUILDING_MODEL_ID_Landmine, .level = 1}};
  // The technology shares the mine's model id, and its 6 wins over the building's own level 1.
  city.technologies = {{.modelId = BUILDING_MODEL_ID_Landmine, .level = 6}};
  CHECK(ShowInfo({.m_lBuildingId = 2}).Says("protects(30%)"));

  host::DataBuilding::OpenInfoWindow(BUILDING_MODEL_ID_Landmine, 3, 1, true);
  CHECK(Seen(WindowId::BuildingInfo).Text("level_label") == "loc_level_num(6)");
  CHECK(Seen(WindowId::BuildingInfo).Skin("backgroundAnim") == "F2");
}

}  // namespace
}  // namespace game
