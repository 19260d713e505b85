/*
 * Runs the welfare hub, whose pages steer it through events instead of calling it.
 * PagePromotionLottery, for one, has the mask raised and lifted around a draw and asks for a
 * refresh after a broadcast win. The tabs come from HubWindow, with the login tab renamed on the
 * way.
 */
#include "screens/events/hubs/window_940_welfare_main.h"
#include "core/text/localization.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_account.h"
#include "records/player/data_player.h"
#include "shared/events/activity_hub.h"
#include "ui/full_screen.h"

namespace game {
namespace {

/// The tab of the seven-day login changes with the stage. For one that the lists lack it stays as its event has it.
void NameAfterLoginStage(HubTab& tab) {
  constexpr int64_t iconsRow = 4, labelsRow = 5;  // of ct_activity_config
  // Stages count from 1: stage 1 reads entry 0, while stage 0 gives -1 and changes nothing.
  const int64_t index = GetSevenDayLoginStage(tab.activityId) - 1;
  const std::vector<std::string> icons = GetActivityConfig(iconsRow), labels = GetActivityConfig(labelsRow);
  // Each list has its own bounds check, since one may be shorter than the other.
  if (index >= 0 && index < std::ssize(icons)) tab.iconSkin = icons[index];
  if (index >= 0 && index < std::ssize(labels)) tab.label = tr(labels[index]);
}

/// The hub of sign-ins, funds, cards and their like.
class WindowWelfareMain final : public HubWindow<WelfareMainParams> {
 public:
  WindowWelfareMain()
      : HubWindow({.functionType = FUNC_UNLOCK_TYPE::welfare, .container = "ui_activity_anim_welfare.ani"}) {
    TakeWholeScreen(*this);
    ClosesOn(EVENT_TYPE::e_event_type_close_welfare_main);
    OnEvent(EVENT_TYPE::e_event_type_rice_noddles_update, [this] { Refresh(); });
    OnEvent(EVENT_TYPE::e_event_type_welfare_show_mask_btn, [this] { Show("mask_btn", true); });
    OnEvent(EVENT_TYPE::e_event_type_welfare_hide_mask_btn, [this] { Show("mask_btn", false); });
    OnEvent(host::EVENT_TYPE::e_event_type_sdk_bind_success, [this] { ReportBinding(); });
  }

 private:
  // A page that goes in the middle of a draw may never send the event that lifts the mask.
  void OnPageGone() override { Show("mask_btn", false); }

  std::vector<HubTab> ListTabs() const override {
    std::vector<HubTab> tabs = HubWindow::ListTabs();
    for (HubTab& tab : tabs) {
      if (tab.moduleId == ActivityType::sevenSign) NameAfterLoginStage(tab);
    }
    return tabs;
  }

  void ReportBinding() {
    // The flag is set at once, but the tabs are refreshed only after the server has answered.
    gPlayerData.bindAccount = true;
    RequestBindAccount(WhileOpen([this] { Refresh(); }));
  }
};

}  // namespace
REGISTER_WINDOW(WelfareMain, WindowWelfareMain);

}  // namespace game
