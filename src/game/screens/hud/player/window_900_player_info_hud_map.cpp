/*
 * Draws the energy, the position and the easy mode switch from the map's shared records. Energy is
 * drawn in every scene and again each second; a redraw touches the other two only in the
 * SCENE_SLG_UNION scene. The position also follows the centre tile directly, without a redraw of
 * the rest. Reports are requested on opening and when the player's alliance changes.
 */
#include "core/scenes.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/data_slg_report.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_landscape.h"
#include "screens/hud/player/window_900_player_info_hud_parts.h"
#include "shared/worldmap/slg_easy_mode.h"

namespace game {
namespace {

class MapPart final : public HudPart {
 public:
  explicit MapPart(WindowBase& window) : HudPart(window, playerPanel) {
    // Both labels stay empty until a centre tile is known, because DrawPlace writes nothing before
    // that.
    Text("coordinate_anim/name_label", "");
    Text("coordinate_anim/coordinate_label", "");
    Text("easy_mode_anim/name_label", tr("loc_simple_display"));
    OnHudButton("coordinate_anim", "zuobiao", [] { OpenWindow(WindowId::SLGPointJump); });
    OnHudButton("energy_anim", "tili", [] { OpenWindow(WindowId::SLGPowerBuy); });
    // Asks for the opposite of the present mode; the button's look follows with the easy mode
    // event.
    OnHudButton("easy_mode_anim", "jianhua", [] { UpdateEasyMode(!gLoginData.easyMode); });
    RedrawOn({EVENT_TYPE::e_event_type_slg_update_energy, EVENT_TYPE::e_event_type_slg_update_easyMode_ui});
    OnEvent(EVENT_TYPE::e_event_type_is_has_corps_change, [this] { Fetch(); });
    OnEvent(EVENT_TYPE::e_event_type_slg_update_center_tile_pos, [this] { DrawPlace(); });  // all along a drag
  }

 private:
  void OnOpen() override { Fetch(); }

  /// For the dots of the mail and the war intelligence.
  void Fetch() override {
    // Without an alliance, or with the map still locked, neither request is sent.
    if (!IsHasCorps() || !IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap)) return;
    RequestSLGMonsterReport();
    RequestSLGMilitary();
  }

  void UpdateUI() override {
    DrawEnergy();
    if (!IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION)) return;
    Show("easy_mode_anim", WasEasyModeOffered());
    Skin("easy_mode_anim", gLoginData.easyMode ? "activation" : "not_activation");
    DrawPlace();
  }

  void OnSecond() override {
    // Recovery comes first, so the label shows the value that includes it.
    RecoverSLGEnergy();
    DrawEnergy();
  }

  void DrawEnergy() {
    Text("energy_anim/energy_label", fmt::format("{}/{}", gSLGData.energyData.value, gSLGData.energyData.maxValue));
  }

  void DrawPlace() {
    if (!gSLGData.centerTile) return;
    const MapTile& tile = *gSLGData.centerTile;
    // The centre may lie beyond the edge of the map: -3 is shown as 0 and 300 as 289. Only the
    // label is clamped; the test for the king war areas gets the tile as it is.
    const auto onMap = [](int64_t coordinate) {
      constexpr int64_t lastTile = 289;
      return std::clamp<int64_t>(coordinate, 0, lastTile);
    };
    Text("coordinate_anim/coordinate_label", fmt::format("X:{}  Y:{}", onMap(tile.x), onMap(tile.y)));
    Text("coordinate_anim/name_label", tr(IsInKingWarAreas(tile) ? "loc_mapname_kingwar" : "loc_mapname_union"));
  }
};

}  // namespace

std::shared_ptr<HudPart> MakePlayerMapPart(WindowBase& window) { return std::make_shared<MapPart>(window); }

}  // namespace game
