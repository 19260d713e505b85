#include "core/scenes.h"
#include "core/text/localization.h"
#include "host/data_player.h"
#include "records/player/data_function_unlock.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_landscape.h"
#include "screens/hud/main/window_200_hud.h"
#include "screens/worldmap/slg_openers.h"

namespace game {
namespace {

using host::SCENE_TYPE;

constexpr const char* mapButton = "left_bottom/slg_anim";
constexpr const char* moveBackButton = "left_bottom/move_back_anim";
constexpr const char* searchButton = "left_bottom/search_anim";
constexpr const char* bookmarkButton = "left_bottom/bookmark_anim";

void MoveCameraToOwnCity() {
  const MapTile* city = GetSLGSelfCityTile();
  if (!city) return;
  MoveSLGCameraToTile({.tile = *city, .moveTime = 800ms, .scale = GetSLGNearScale()});
}

void PressMapButton() {
  if (IsInScene(SCENE_TYPE::SCENE_SLG_UNION)) return gSLGData.selfCityIsInScreen ? QuitSLGMap() : MoveCameraToOwnCity();
  if (!IsInScene(SCENE_TYPE::SCENE_MAIN_CITY)) return;
  if (IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap, /*showTip=*/!host::DataPlayer::IsInGuideStatus())) EnterSLGMap();
}

class MapControls final : public HudPart {
 public:
  explicit MapControls(WindowBase& hud) : HudPart(hud) {
    if (IsInScene(SCENE_TYPE::SCENE_MAIN_CITY)) At(mapButton).Text("name_label", tr("loc_slg"));
    At(moveBackButton).Text("name_label", tr("loc_slg_go_back_to_shadow"));
    At(bookmarkButton).Text("name_label", tr("loc_bookmark"));
    Show(bookmarkButton, false);
    for (const char* button : {mapButton, moveBackButton, searchButton, bookmarkButton})
      At(button).Show("reddot", false);

    OnHudButton(mapButton, "slg", PressMapButton);
    OnHudButton(moveBackButton, "qianhui", SLGReturnShadow);
    OnHudButton(searchButton, "sousuo", [] { OpenSLGSearchView(SLGSearchType::Monster); });
    RedrawOn({EVENT_TYPE::e_event_type_slg_update_self_city_distance});
  }

 private:
  void UpdateUI() override {
    const bool isOnMap = IsInScene(SCENE_TYPE::SCENE_SLG_UNION);
    const MapTile* city = GetSLGSelfCityTile();
    Show(moveBackButton, isOnMap && city && IsInKingWarAreas(*city));
    if (isOnMap)
      DrawWayHome(At(mapButton));
    else if (IsInScene(SCENE_TYPE::SCENE_MAIN_CITY))
      Skin(mapButton, IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap) ? "slg_enter" : "slg_enter_off");
  }

  static void DrawWayHome(const View& button) {
    button.Skin("", gSLGData.selfCityIsInScreen ? "return_city" : "slg_coordinate");
    if (gSLGData.selfCityIsInScreen) return;
    button.Turn("arrow", gSLGData.selfCityAngle);
    button.Text("distance_label", tr("loc_slg_distance_km", gSLGData.selfCityDistance));
  }
};

}  // namespace

std::shared_ptr<HudPart> MakeHudMapControls(WindowBase& hud) { return std::make_shared<MapControls>(hud); }

}  // namespace game
