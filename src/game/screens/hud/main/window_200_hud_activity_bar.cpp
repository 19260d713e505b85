/*
 * Fills a row of icon slots with the functions that are open and have something on offer, in the
 * order the unlock table gives them. Each redraw rebuilds hudFunction_, where slot n shows entry n
 * - 1, and a press looks its function up in that same list, so it acts on the icon the player saw.
 * Pressing opens a window at once or first fetches the event behind it. An unlock event plays its
 * effect on the icon of the new function, if that icon can be found.
 */
#include "core/among.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/platform.h"
#include "records/events/data_activity.h"
#include "records/events/data_activity_welfare.h"
#include "records/events/data_offers.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_prompt.h"
#include "screens/events/activity_openers.h"
#include "screens/hud/main/window_200_hud.h"
#include "shared/hud/unlock_effect.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_activity.h"
#include "tables/ct_function_unlock.h"

namespace game {
namespace {

namespace Function = FUNC_UNLOCK_TYPE;

// A prefix: the slot number is appended to it, from "activity_anim1" to "activity_anim20".
constexpr const char* slots = "right_top/activity_bar/activity_anim";
constexpr int64_t slotCount = 20;

// The config may hold no such event, so it is checked for null before its activity_id is read.
bool IsFirstPayOnOffer() {
  const ct_activity* event = GetFirstPayCfg(/*isForced=*/true);
  return event && GetFirstActivityIsOpen(event->activity_id);
}

/// Whether there is something behind the icon of an open function.
bool IsOnOffer(int64_t function) {
  // A function without a case here counts as on offer as soon as it is open; payRebate, for one,
  // shows on that alone.
  switch (function) {
    case Function::welfare:
    case Function::payRoom:
    case Function::accLogin:
    case Function::activity:
    case Function::activityMain2: return !GetActivityByFuncId(function).empty();
    case Function::firstPay: return IsFirstPayOnOffer();
    case Function::conditionGift: return !GetConditionGiftData().empty();
    case Function::payRebateReceive: return HasPayRebateToReceive();
    case Function::iosSub: return host::platform::operatingSystem() == "ios" && !IsMonthSubCard();
    case Function::zeroBuy: return GetActivityByModuleId(ActivityType::zeroBuy) != nullptr;
    case Function::appointment: return gPromptData.offersAppointmentReward;
    default: return true;
  }
}

/// The limited recruit events have no fixed function: theirs is the one under which ct_activity lists them.
bool IsFunctionOf(int64_t function, int64_t activityType) {
  // Looks for the activity type among the module ids of the rows whose type is this function. A
  // function without rows yields false.
  return IsAmong(activityType, Table<ct_activity>().rows(&ct_activity::type, function), &ct_activity::module_id);
}

/// The time left for the oldest gift that has not run out; 0 when all have.
seconds GetGiftTimeLeft(const std::vector<ConditionGift>& newestFirst) {
  seconds left = 0s;
  // Later entries overwrite earlier ones, and the list runs from new to old. With 300, 120 and 0
  // seconds left the result is 120: the last gift that still has time.
  for (const ConditionGift& gift : newestFirst) {
    if (const seconds own = timeutils::GetTimeLeft(gift.startAt + gift.duration); own > 0s) left = own;
  }
  return left;
}

// Finds the icon an unlock belongs to, or nothing when the HUD does not have it. A button has a
// fixed icon under its path. An icon of the bar has no fixed slot, so it is recognised by its
// skin.
std::optional<View> FindUnlockedIcon(const View& hud, const UnlockTarget& target) {
  constexpr int64_t searchedSlots = 6;
  if (target.kind == UnlockTarget::Button) {
    const std::string icon = target.path + "/icon";
    return hud.Has(icon) ? std::optional(hud.At(icon)) : std::nullopt;
  }
  for (int64_t number = 1; number <= searchedSlots; ++number) {
    const std::string slot = fmt::format("{}/activity_anim{}", target.path, number);
    // A hidden slot keeps the skin of its last icon, so it must be visible as well as match.
    if (hud.Has(slot) && hud.Node(slot).isVisible() && hud.Node(slot).getCurrentSkinName() == target.skin)
      return hud.At(slot);
  }
  return std::nullopt;
}

class ActivityBar final : public HudPart {
 public:
  explicit ActivityBar(WindowBase& hud) : HudPart(hud) {
    // One handler serves all slots. Slot ids count from 1, which Press relies on when it subtracts
    // one.
    OnHudButton("huodong", {slotCount, slots}, [this](const Button& slot) { Press(slot.id); });
    RedrawOn({EVENT_TYPE::e_event_type_update_home_activity_icon, EVENT_TYPE::e_event_type_activity_red_point_update});
    OnEvent(EVENT_TYPE::e_event_type_function_unlock_update, [this] {
      const std::optional<UnlockTarget> target = GetUnlockTarget(WindowId::HUD);
      if (const auto icon = target ? FindUnlockedIcon(*this, *target) : std::nullopt) PlayUnlockStartEff(*this, *icon);
    });
  }

 private:
  void UpdateUI() override {
    hudFunction_.clear();
    for (const ct_function_unlock* function : Table<ct_function_unlock>().sortedBy(&ct_function_unlock::order)) {
      // An order of 0 or less keeps a function off the bar even when it is open.
      if (function->order > 0 && IsFuncOpen(function->ID) && IsOnOffer(function->ID))
        hudFunction_.push_back(function->ID);
    }
    for (int64_t number = 1; number <= slotCount; ++number) {
      // The layout may have fewer slots than slotCount; missing ones are passed over.
      if (!Has(fmt::format("{}{}", slots, number))) continue;
      // With three functions, slots 1 to 3 are drawn and the rest are hidden. Functions beyond the
      // last slot are not shown.
      const bool isTaken = number <= std::ssize(hudFunction_);
      At(slots, number).Show("", isTaken);
      if (isTaken) DrawIcon(At(slots, number), Table<ct_function_unlock>().at(hudFunction_[number - 1]));
    }
  }

  void DrawIcon(const View& slot, const ct_function_unlock& function) {
    slot.Skin("", function.skin);
    slot.Text("name_label", tr(function.func_name));
    slot.Show("reddot", GetActivityHUDRed(function.ID));
    // Set for every icon, not only for the gifts, because the slot may have shown the gifts
    // before.
    slot.Show("time_label", function.ID == Function::conditionGift);
    if (function.ID == Function::conditionGift) CountDownGifts(slot.At("time_label"));
  }

  /// The countdown also runs on in a slot that another icon has taken meanwhile, unseen, until those gifts are over.
  void CountDownGifts(const View& label) {
    // The timer keeps its own copy of the gifts as they were at this drawing; gifts that arrive
    // later are counted from the next redraw.
    const std::vector<ConditionGift> gifts = GetConditionGiftData();
    label.Text("", timeutils::FormatDaysAndTime(GetGiftTimeLeft(gifts)));
    EverySecond(label, [this, gifts](const View& time) {
      const seconds left = GetGiftTimeLeft(gifts);
      // Once the last gift has run out, the redraw asks IsOnOffer again, and the icon goes if no
      // gift data remains.
      left > 0s ? time.Text("", timeutils::FormatDaysAndTime(left)) : Redraw();
      return left > 0s;
    });
  }

  void Press(int64_t number) {
    // The list may have become shorter than the slot that was pressed; without this check the
    // lookup would read past its end.
    if (number > std::ssize(hudFunction_)) return RefuseEndedEvent();
    const int64_t function = hudFunction_[number - 1];
    switch (function) {
      case Function::welfare: return OpenWelfareMainView();
      case Function::payRoom: return OpenPayShopView();
      case Function::firstPay: return OpenFirstPayWindow(/*isForced=*/true);
      case Function::conditionGift: return OpenConditionGiftWindow(/*isForced=*/true);
      case Function::accLogin: return FetchEvent(function, [] { OpenWindow(WindowId::AccLogin); });
      case Function::payRebate: OpenPayRebateWindow(/*isForced=*/true); return;
      case Function::payRebateReceive: OpenPayRebateReceiveWindow(); return;
      case Function::activity: return OpenActivityMainView();
      case Function::iosSub: return OpenWelfareMainView({.activityType = ActivityType::monthCard});
      case Function::zeroBuy: return OpenWelfareMainView({.activityType = ActivityType::zeroBuy});
      case Function::activityMain2: return OpenFestivalMainView();
      case Function::appointment: OpenAppointmentView(); return;
    }
    // Reached only by functions without a case above. Anything that is neither of the two recruit
    // events does nothing when pressed.
    if (IsFunctionOf(function, ActivityType::ssActivity))
      FetchEvent(function, [] { OpenWithResourcesBar(WindowId::ActivitySS, "ss_unbox"); });
    else if (IsFunctionOf(function, ActivityType::sssActivity))
      FetchEvent(function, [] { OpenWithResourcesBar(WindowId::ActivitySSS, "sss_unbox"); });
  }

  /// Fetches the first open event of the function.
  void FetchEvent(int64_t function, Action onFetched) {
    // The event may have ended since its icon was drawn, so the list is asked for anew. The window
    // opens from the callback, when the answer to the request is there.
    const std::vector<EventTabEntry> events = GetActivityByFuncId(function);
    if (events.empty()) return RefuseEndedEvent();
    RequestActivityById(events.front().activityId, std::move(onFetched));
  }

  // Redraws first, so that the icon of an ended event leaves the bar, and then tells the player
  // why nothing opened.
  void RefuseEndedEvent() {
    Redraw();
    Warn("loc_server_act_is_end");
  }

  std::vector<int64_t> hudFunction_;  // by slot, as they were last drawn
};

}  // namespace

std::shared_ptr<HudPart> MakeHudActivityBar(WindowBase& hud) { return std::make_shared<ActivityBar>(hud); }

}  // namespace game
