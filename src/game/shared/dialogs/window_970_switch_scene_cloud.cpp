#include "core/window_970_switch_scene_cloud.h"
#include <utility>
#include "ui/window.h"

namespace game {
namespace {

/// The clouds behind which the scene is switched. Once they cover the screen they stay, and go with the old scene.
class WindowSwitchSceneCloud final : public Window<SwitchSceneCloudParams> {
 public:
  WindowSwitchSceneCloud() : Window("mask_cloud_common_ui.ani") {
    SetZOrderLayer(10);
    OnAnimationEnd("enter", [this] {
      if (const Action callBack = std::exchange(params.callBack, {})) callBack();
    });
  }

 private:
  void OnOpen() override {
    if (params.callBack) {
      PlayOpening("enter");  // or the back key would call off a switch that the server has already agreed to
    } else {
      PlayThen("", "out", [this] { GoBack(); });
    }
  }
};

}  // namespace
REGISTER_WINDOW(SwitchSceneCloud, WindowSwitchSceneCloud);

}  // namespace game
