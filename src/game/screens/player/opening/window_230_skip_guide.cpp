#include "core/text/localization.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/data_player.h"
#include "host/scenes.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

void EnterCityAnew() { host::SceneManager::ReplaceSceneNotLoading(host::SCENE_TYPE::SCENE_MAIN_CITY, {}, true); }

/// The way out of the tutorial: a button in the corner, which stays until the server has agreed.
class WindowSkipGuide final : public WindowBase {
 public:
  WindowSkipGuide() : WindowBase("facilitator_novice_guide_skip_btn.ani") {
    SetZOrderLayer(20);
    SetAcceptBackKey(false);
    Text("btn_anim/name_label", tr("loc_skip_tutorial"));
    PlaceAtEdges(*this, {"right_top"});
    OnButton("skip", [this] {
      endsWithTutorial_ = false;
      host::DataPlayer::saveGuideValueToServer(host::DataPlayer::guideValueOfSkip);
    });
    OnEvent(host::EVENT_TYPE::e_event_type_skip_guide, [this] {
      GoBack();
      OpenWindow(SwitchSceneCloudParams{.callBack = EnterCityAnew});
    });
  }

 private:
  void OnOpen() override { endsWithTutorial_ = host::DataPlayer::IsInGuideStatus(); }
  void OnSecond() override {
    if (endsWithTutorial_ && !host::DataPlayer::IsInGuideStatus()) GoBack();
  }
  bool OnTouchBegan(Offset /*position*/) override { return false; }  // the tutorial goes on below it

  bool endsWithTutorial_ = false;  // not once it was pressed: it has still to lead into the new city
};

}  // namespace
REGISTER_WINDOW(SkipGuide, WindowSkipGuide);

}  // namespace game
