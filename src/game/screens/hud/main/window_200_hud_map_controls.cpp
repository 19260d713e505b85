/*
 * Runs the buttons around the shared world map: the way in and home, the way back from the war
 * areas, the search and the military reports. UpdateUI draws them from the scene and from where
 * the player's city lies relative to the screen. The warning on the reports button is apart from
 * this: events switch it directly, and a redraw leaves it as it is.
 */
#include "core/scenes.h"
#include "core/text/localization.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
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
constexpr const char* intelligenceButton = "right_center/intelligence_anim";

void MoveCameraToOwnCity() {
  // Stays where it is when the tile of the player's city is not known.
  if (const MapTile* city = GetSLGSelfCityTile()) ShowSLGTileFromNear(*city);
}

void PressMapButton() {
  // On the map the button has two uses: it leaves when the own city is in view, and otherwise
  // moves the camera there, so a second press can leave.
  if (IsInScene(SCENE_TYPE::SCENE_SLG_UNION)) return gSLGData.selfCityIsInScreen ? QuitSLGMap() : MoveCameraToOwnCity();
  if (!IsInScene(SCENE_TYPE::SCENE_MAIN_CITY)) return;
  // A locked map explains itself with a tip, except during the tutorial, where the tip is held
  // back.
  if (IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap, /*showTip=*/!host::DataPlayer::IsInGuideStatus())) EnterSLGMap();
}

class MapControls final : public HudPart {
 public:
  explicit MapControls(WindowBase& hud) : HudPart(hud) {
    using enum EVENT_TYPE;
    if (IsInScene(SCENE_TYPE::SCENE_MAIN_CITY)) At(mapButton).Text("name_label", tr("loc_slg"));
    At(moveBackButton).Text("name_label", tr("loc_slg_go_back_to_shadow"));
    At(bookmarkButton).Text("name_label", tr("loc_bookmark"));
    At(intelligenceButton).Text("name_label", tr("loc_intelligence"));
    Show(bookmarkButton, false);
    // Cleared once, since UpdateUI sets the dot of the reports button only.
    for (const char* button : {mapButton, moveBackButton, searchButton, bookmarkButton})
      At(button).Show("reddot", false);

    OnHudButton(mapButton, "slg", PressMapButton);
    OnHudButton(moveBackButton, "qianhui", SLGReturnShadow);
    OnHudButton(searchButton, "sousuo", [] { OpenSLGSearchView(SLGSearchType::Monster); });
    OnHudButton(intelligenceButton, "junqing", OpenMilitaryView);
    RedrawOn({e_event_type_slg_update_self_city_distance, e_event_type_slg_update_military,
              e_event_type_is_has_corps_change, e_event_type_corps_update_red_point});

    // Starts without a warning; the events below then set or remove it.
    ShowWarning("");
    OnEvent(e_event_type_slg_warning_red, [this] { ShowWarning("red"); });
    OnEvent(e_event_type_slg_warning_blue, [this] { ShowWarning("blue"); });
    OnEvent(e_event_type_slg_warning_remove, [this] { ShowWarning(""); });
  }

 private:
  void UpdateUI() override {
    const bool isOnMap = IsInScene(SCENE_TYPE::SCENE_SLG_UNION);
    const MapTile* city = GetSLGSelfCityTile();
    // The city may be unknown, so it is checked before its tile is read.
    Show(moveBackButton, isOnMap && city && IsInKingWarAreas(*city));
    // In any other scene the button keeps the skin it has.
    if (isOnMap)
      DrawWayHome(At(mapButton));
    else if (IsInScene(SCENE_TYPE::SCENE_MAIN_CITY))
      Skin(mapButton, IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap) ? "slg_enter" : "slg_enter_off");
    Show(intelligenceButton, IsHasCorps());
    At(intelligenceButton).Show("reddot", GetMilitaryRedNum() > 0);
  }

  /// Warns of marches to the player's city, in that skin; "" shows no warning.
  void ShowWarning(std::string_view skin) {
    const View effect = At(intelligenceButton).At("warning_eff");
    effect.Show("", !skin.empty());
    // An empty name is no skin, so the effect is just hidden and keeps its last one.
    if (!skin.empty()) effect.Skin("", skin);
  }

  static void DrawWayHome(const View& button) {
    button.Skin("", gSLGData.selfCityIsInScreen ? "return_city" : "slg_coordinate");
    // With the city in view neither arrow nor distance is needed. With the city 12 away and out of
    // view, the arrow turns to its angle and the label is filled with 12.
    if (gSLGData.selfCityIsInScreen) return;
    button.Turn("arrow", gSLGData.selfCityAngle);
    button.Text("distance_label", tr("loc_slg_distance_km", gSLGData.selfCityDistance));
  }
};

}  // namespace

std::shared_ptr<HudPart> MakeHudMapControls(WindowBase& hud) { return std::make_shared<MapControls>(hud); }

}  // namespace game
