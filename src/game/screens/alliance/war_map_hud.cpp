/*
 * Labels the two buttons of a war map's HUD, brings up what belongs to the map on arrival, and
 * leads back to the city through the cloud window.
 */
#include "screens/alliance/war_map_hud.h"
#include <utility>
#include "core/scenes.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/event_classes.h"
#include "screens/social/chat/window_321_chat_preview.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {

void SetUpWarMapButtons(const View& hud, std::string_view report, std::string_view formation) {
  hud.Text("fight_log_anim/name_label2", report);
  hud.Show("fight_log_anim/reddot", false);
  hud.Text("arraying_anim/name_label2", formation);
  hud.Show("arraying_anim/reddot", false);
}

void ArriveOnWarMap(Screen& hud, std::string barSkin) {
  constexpr int64_t positionAndZoom = 3;
  // The skin is moved into the callback because it runs after this function has returned, when the
  // parameter is gone.
  hud.RunLater(10ms, [barSkin = std::move(barSkin)] {
    OpenWindow(ChatPreviewParams{.offsetX = 0});
    OpenWindow(ResourcesBarParams{.skinName = barSkin});
    PushEvent(host::event_scene_camera{
        .m_nModifyFlag = positionAndZoom, .m_fCameraZoom = 0.36, .m_posBase = {94, 0}, .isRenderPosition = true});
  });
}

void LeaveWarMap(EventId onArrival) {
  // The scene changes in the cloud window's callback, not here, so the event is captured by value.
  OpenWindow(
      SwitchSceneCloudParams{.callBack = [onArrival] { ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY, onArrival); }});
}

}  // namespace game
