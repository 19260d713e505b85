/*
 * Shows a popup after a rally target was found and moves the player to it on the world map.
 * Opening it asks for the state of the point, if one is given, and the button closes the popup
 * before the scene changes.
 */
#include "core/scenes.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps_rally.h"
#include "screens/alliance/rally/windows_rally.h"
#include "ui/window.h"

namespace game {
namespace {

/// Tells that a rally target was found, and leads to it.
class WindowCorpsGVEFind final : public Window<CorpsGVEFindParams> {
 public:
  WindowCorpsGVEFind() : Window("popup_radar_scan_gve_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(450, 268, {.x = -23});
    Title("loc_gve_find_h3o_title");
    Text("desc_label", tr("loc_gve_find_h3o_content"));
    Text("confirm_btn/btn_label", tr("loc_button_goto_check"));
    ClosesOn("guanbi");
    OnButton("chakan", [this] { GoToTarget(); });
    // The entrance plays once and then hands over to the idle animation.
    OnAnimationEnd("Push", [this] { Play("", "idle"); });
  }

 private:
  void OnOpen() override {
    if (params.pointId) RequestLookedRallyPoint(*params.pointId);
    Play("", "Push");
  }

  void GoToTarget() {
    constexpr int64_t areaOfTargets = 32;
    // The id is copied before GoBack, so that the scene change does not depend on the parameters
    // of a window that has closed. Without an id the button merely closes the popup.
    const std::optional<int64_t> pointId = params.pointId;
    GoBack();
    if (pointId) EnterWorldMapScene(areaOfTargets, pointId);
  }
};

}  // namespace
REGISTER_WINDOW(CorpsGVEFind, WindowCorpsGVEFind);

}  // namespace game
