/*
 * Lets the player type a tile and moves the camera there. Until he types, the two boxes follow the
 * centre of the camera through an event; his first change stops that until the next opening. The
 * return key and the jump button read the boxes through the same function, so they agree on the
 * tile.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/view/slg_map_geometry.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// Moves the camera of the shared world map to a tile that the player types.
class WindowSLGPointJump final : public WindowBase {
 public:
  WindowSLGPointJump() : WindowBase("slg_popup_coordinate_goto.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(288, 200);
    Show("info_anim", false);
    Title("loc_slg_coordinate_desc_1");
    Text("coordinate1", "X：");
    Text("coordinate2", "Y：");
    Text("goto_anim/btn_label", tr("loc_slg_coordinate_desc_3"));
    ClosesOn("guanbi");
    OnButton("qianwang", [this] { Jump(); });
    OnEvent(EVENT_TYPE::e_event_type_slg_update_center_tile_pos, [this] {
      if (!hasTyped_) UpdateCurPoint();
    });
    x_.onChange = y_.onChange = [this] { hasTyped_ = true; };
    // Writes the corrected tile back into both boxes, so the player sees where the jump would
    // lead.
    x_.onReturn = y_.onReturn = [this] { ShowPoint(TypedPoint()); };
  }

 private:
  void OnOpen() override {
    // Cleared at each opening, so the boxes follow the camera again after an earlier visit.
    hasTyped_ = false;
    UpdateCurPoint();
  }

  void UpdateUI() override {
    const bool isInKingWar = gSLGData.centerTile && IsInKingWarAreas(*gSLGData.centerTile);
    const char* mapName = isInKingWar ? "loc_mapname_kingwar" : "loc_mapname_union";
    Text("desc_label", tr("loc_slg_coordinate_desc_2", tr(mapName)));
  }

  void UpdateCurPoint() {
    const MapTile* city = GetSLGSelfCityTile();
    // Takes the centre tile, else the player's city, else a default tile. The argument of value_or
    // is evaluated even when there is a centre tile, so the city has to be tested for null in any
    // case.
    ShowPoint(ClampTile(gSLGData.centerTile.value_or(city ? *city : MapTile{})));
  }

  void ShowPoint(const MapTile& tile) {
    x_.SetText(TextOf(tile.x));
    y_.SetText(TextOf(tile.y));
  }

  // Fractions are floored before the clamp: 12.7 becomes 12, and a number out of range ends at the
  // limit.
  MapTile TypedPoint() const { return ClampTile(FloorTile({ToReal(x_.Text()), ToReal(y_.Text())})); }

  void Jump() {
    MoveSLGCameraToTile({.tile = TypedPoint(), .moveTime = 800ms});
    GoBack();
  }

  bool hasTyped_ = false;  // from then on the boxes are his: a camera that follows a march moves in every frame
  TextInput x_{*this, {.area = "input_bg1", .font = "number_label1", .keyboard = Keyboard::Number, .isCentred = true}};
  TextInput y_{*this, {.area = "input_bg2", .font = "number_label2", .keyboard = Keyboard::Number, .isCentred = true}};
};

}  // namespace
REGISTER_WINDOW(SLGPointJump, WindowSLGPointJump);

}  // namespace game
