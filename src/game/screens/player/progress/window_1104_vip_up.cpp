/*
 * Announces a new VIP level and runs the callback from the params once the popup has closed. The
 * button to the welfare page closes through the same GoBack, so the callback runs there too,
 * before the page opens.
 */
#include "records/player/window_1104_vip_up.h"
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "screens/events/activity_openers.h"
#include "tables/ct_vip.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowVipUp final : public Window<VipUpParams> {
 public:
  WindowVipUp() : Window("popup_1104.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("title_label", tr("loc_vip_level_up_tips"));
    Text("check_btn/btn_label", tr("loc_button_goto_check"));
    OnButton("chakan", [this] {
      GoBack();
      OpenWelfareMainView({.activityType = ActivityType::vip});
    });
  }

  void GoBack() override {
    const Action next = params.callback;  // it may open this window again
    WindowBase::GoBack();
    if (next) next();
  }

 private:
  void OnOpen() override { Play("", "up"); }

  void UpdateUI() override {
    Text("lv_label", params.vipLv);
    // For a level that the table lacks, the number is still shown and the animation is left alone.
    if (const ct_vip* level = GetVipByLevel(params.vipLv)) Play("vip_anim", level->anim);
  }
};

}  // namespace
REGISTER_WINDOW(VipUp, WindowVipUp);

}  // namespace game
