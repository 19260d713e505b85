/*
 * Opens the windows for buildings, upgrades, garrisons and city layouts. Some need only a
 * building's id in their parameters, while others first change the state of the game: the speed-up
 * example starts an upgrade, and the layout editor is reached by replacing the scene. Selecting a
 * building and opening the layout slots work only in a fitting scene and otherwise do nothing.
 */
#include "core/scenes.h"
#include "demo/app/examples.h"
#include "host/data_building.h"
#include "host/scene_game.h"
#include "records/city/data_building.h"
#include "records/city/data_city_layout.h"
#include "records/city/window_301_item_speedup.h"
#include "records/city/window_946_build_task.h"
#include "screens/city/buildings/window_125_nation_box.h"
#include "screens/city/buildings/window_310_building_info.h"
#include "screens/city/buildings/window_802_main_base_build_upgrade.h"
#include "screens/city/garrison/window_331_building_garrison.h"
#include "screens/city/garrison/window_333_building_garrison_rule.h"

namespace demo {
namespace {

using namespace game;
using enum BUILD_TASK;

// Both players have the first two. Only Alice has the tower.
constexpr int64_t headquarters = 1, barracks = 2, tower = 10;
// A model id, not a building id: the garrison rule window takes this one, while the garrison
// window takes the tower's own id, 10.
constexpr int64_t towerModel = 1101;

// The scene knows its buildings by object id, so the building id is translated first. Outside the
// city scene the pointer is null and nothing is selected.
void SelectHeadquarters() {
  const auto city = GetSceneGame();
  if (city) city->SelectBuildingByObjId(city->GetObjIdByBuildId(headquarters));
}

void SpeedUpAnUpgrade() {
  // Falls back to the headquarters for a player without the tower, so 10 becomes 1 there.
  const int64_t building = GetBuildingDataByBuildingId(tower) ? tower : headquarters;
  // The upgrade is started first, so that the window has running work to speed up.
  host::DataBuilding::upgradeOneBuilding(building);
  OpenWindow(ItemSpeedupParams{.id = building});
}

/// No button leads there from another scene, of which the first layout and its screenshot would then be made.
void OpenLayoutSlots() {
  if (IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY)) gotoOpenCityLayout();
}

void EditLayoutInUse() {
  // If no layout is stored under the current id, the places are taken while the old scene is still
  // there. After the replacement below it would be too late.
  if (!getCityLayoutById(gCityLayoutData.curCityLayoutId)) TakeScenePlaces();
  host::SceneManager::ReplaceSceneNotLoading(host::SCENE_TYPE::SCENE_CITY_LAYOUT);
}

const Examples examples = {
    {WindowId::BuildingMenu, SelectHeadquarters},
    {WindowId::BuildingInfo, [] { OpenWindow(BuildingInfoParams{.m_lBuildingId = tower}); }},
    {WindowId::BuildingInfo, "headquarters", [] { OpenWindow(BuildingInfoParams{.m_lBuildingId = headquarters}); }},
    {WindowId::MainBaseBuildUpgrade, [] { OpenWindow(MainBaseBuildUpgradeParams{headquarters}); }},
    {WindowId::NationBox, [] { OpenWindow(NationBoxParams{host::ENUM_NATION_TYPE::NATION_TYPE_SOV}); }},

    {WindowId::ItemSpeedup, SpeedUpAnUpgrade},
    {WindowId::BuildTask, [] { OpenWindow(BuildTaskParams{BUILD_QUEUE_DIAMOND, barracks, WaitingWork::Upgrade}); }},
    {WindowId::BuildTask, "month_card",
     [] { OpenWindow(BuildTaskParams{BUILD_QUEUE_CHARGE, barracks, WaitingWork::Upgrade}); }},

    {WindowId::BuildingGarrison, [] { OpenWindow(BuildingGarrisonParams{tower}); }},
    {WindowId::BuildingGarrisonRule, [] { OpenWindow(BuildingGarrisonRuleParams{towerModel}); }},

    {WindowId::CityLayoutChange, OpenLayoutSlots},
    {WindowId::CityLayoutEdit, EditLayoutInUse},
};

}  // namespace
}  // namespace demo
