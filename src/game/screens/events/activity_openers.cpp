/*
 * Opens event hubs and offers after checking that there is something to show. Hubs go through
 * OpenHub, which adds the resource bar once the hub has stayed open. The three offers first check
 * their own conditions and then share OpenOffer, which keeps to one unforced opening by means of a
 * flag in gLoginData. The welfare hub and the exchange dialog both look for their event among the
 * welfare tabs.
 */
#include "screens/events/activity_openers.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "records/events/activity_setting.h"
#include "records/events/data_activity_games.h"
#include "records/events/data_offers.h"
#include "records/player/data_login.h"
#include "screens/events/hubs/window_940_welfare_main.h"
#include "screens/events/hubs/window_989_activity_main2.h"
#include "screens/events/hubs/window_990_activity_main.h"
#include "screens/shop/mall/window_930_pay_mall.h"
#include "screens/shop/mall/window_931_first_pay_activity.h"
#include "shared/dialogs/window_218_input_code.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {
namespace {

template <class Params> void OpenHub(const ActivityTab& tab, const char* barSkin = "hud") {
  OpenWindow(Params{tab});
  if (!IsWindowShow(Params::window)) return;  // without events, it has closed again
  OpenWindow(ResourcesBarParams{.skinName = barSkin, .opener = Params::window});
}

/// The first event of that kind among the tabs of the welfare hub.
std::optional<int64_t> FindWelfareEvent(int64_t moduleId) {
  // The order of the tabs decides if several events share the module; without a match the result
  // is empty.
  for (const EventTabEntry& tab : GetActivityByFuncId(FUNC_UNLOCK_TYPE::welfare)) {
    if (tab.data->module_id == moduleId) return tab.activityId;
  }
  return std::nullopt;
}

/// `mayOpenByItself` is the offer's flag in the record.
void OpenOffer(bool& mayOpenByItself, bool isForced, const Action& open, const Action& onOpened) {
  // The tutorial blocks even a forced offer. Otherwise either the flag or `isForced` is enough.
  if (host::DataPlayer::IsInGuideStatus() || !(mayOpenByItself || isForced)) return;
  // Changes the caller's record through the reference. A forced opening uses up the flag too, so
  // the offer does not come again by itself.
  mayOpenByItself = false;
  open();
  if (onOpened) onOpened();
}

bool HasLevelForSuperGifts() {
  constexpr int64_t lowestLevelRow = 9;
  // The level in the setting is itself enough: with 10 there, a player of level 10 passes.
  return host::DataPlayer::GetPlayerLevel() >= GetActivitySetting(lowestLevelRow);
}

}  // namespace

void OpenWelfareMainView(const ActivityTab& tab) {
  // Copies the tab, because the callback may run after this call, when a default argument no
  // longer exists.
  const auto open = [tab] { OpenHub<WelfareMainParams>(tab); };
  // The tab of the seven-day login is named after the stage that the player has reached.
  if (const auto login = FindWelfareEvent(ActivityType::sevenSign)) return RequestActivityById(*login, open);
  open();
}

void OpenActivityMainView(const ActivityTab& tab) { OpenHub<ActivityMainParams>(tab); }

void OpenFestivalMainView(const ActivityTab& tab) { OpenHub<ActivityMain2Params>(tab); }

void OpenPayShopView(const ActivityTab& tab) {
  OpenHub<PayMallParams>(tab, host::DataLibrary::GetIsAuditVersion() ? "diamond" : "mall");
}

void OpenFirstPayWindow(bool isForced, Action onOpened) {
  // `isForced` also takes part in choosing the row, not just in OpenOffer.
  const ct_activity* cfg = GetFirstPayCfg(isForced);
  if (!cfg || !GetFirstActivityIsOpen(cfg->activity_id)) return;
  const auto open = [cfg] { OpenWindow(FirstPayActivityParams{.actId = cfg->activity_id}); };
  OpenOffer(gLoginData.firstRechargeIsOpen, isForced, open, onOpened);
}

void OpenSuperGiftWindow(bool isForced, Action onOpened) {
  // Being forced does not lift these two conditions; it only replaces the flag.
  if (!HasLevelForSuperGifts() || GetFaceSuperGifts().empty()) return;
  OpenOffer(gLoginData.firstSuperGiftIsOpen, isForced, [] { OpenWindow(WindowId::SuperGiftFace); }, onOpened);
}

void OpenConditionGiftWindow(bool isForced, Action onOpened) {
  if (GetConditionGiftData().empty()) return;
  OpenOffer(gLoginData.firstConditionGiftIsOpen, isForced, [] { OpenWindow(WindowId::ConditionGift); }, onOpened);
}

void OpenRiceNoddlesExchangeView() {
  const std::optional<int64_t> activityId = FindWelfareEvent(ActivityType::riceNoddles);
  if (!activityId) return;
  // The id found now is kept for the callback, so the order number goes to the event for which the
  // dialog was opened.
  OpenWindow(InputCodeParams{
      .content = tr("loc_rice_noodle_tips"),
      .callback = [activityId](const std::string& orderId) { RequestActivityExchange(*activityId, orderId); },
      .title = tr("loc_rice_noodle_order_info"),
      .placeHolder = tr("loc_rice_noodle_type_in_tips"),
      .btnName = tr("loc_rice_noodle_submit")});
}

}  // namespace game
