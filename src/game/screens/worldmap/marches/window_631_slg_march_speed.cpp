/*
 * Shows how far a march has come and lets the player speed it up with one of two items. It works
 * on its own copy of the march, params.selectMarch, which is renewed from gSLGData when an update
 * event arrives. The time, the bar and the requests all rely on that copy. The window goes back
 * once the march has ended, gone into battle or stopped walking.
 */
#include "screens/worldmap/marches/window_631_slg_march_speed.h"
#include <cmath>
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/player/data_item.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/slg_march_items.h"
#include "screens/worldmap/view/slg_march_route.h"
#include "shared/icons/icons.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* speedUpLayout = "slg_confirm_window_speed_up_march.ani";
constexpr double barWidth = 320, barHeight = 13;
constexpr int64_t lesserSpeedUp = 180140005, greaterSpeedUp = 180140006;
// With 3 seconds left a speed-up is already turned down; with 4 it still goes through.
constexpr seconds tooCloseToArrival = 3s;

class WindowSLGMarchSpeed final : public Window<SLGMarchSpeedParams> {
 public:
  WindowSLGMarchSpeed() : Window(speedUpLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_march_speedup_title");
    Text("desc_label", tr("loc_march_speedup_desc"));
    Height("exp_progress", barHeight);
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // a button takes what it offers
    OnEvent(EVENT_TYPE::e_event_type_slg_update_march, [this] { FollowMarch(); });
    OnEvent<SlgMarchesGone>([this](const auto& gone) {
      if (gone.ended.contains(params.selectMarch.id)) GoBack();
    });
  }

 private:
  void OnOpen() override {
    // Clears the progress and the label so that nothing is carried over from a march shown
    // earlier.
    progress_ = {};
    Text("exp_label", "");
  }

  void UpdateUI() override {
    const Row window(*this, *this);
    DrawItem(lesserSpeedUp, window.Cell("res_anim", 1));
    DrawItem(greaterSpeedUp, window.Cell("res_anim", 2));
  }

  void DrawItem(int64_t itemId, const Row& row) {
    const bool isOwned = GetItemNum(itemId) > 0;
    row.Text("prop_name_label", UpdateRewardIcon(row.At("prop"), GetOwnedItemEntry(itemId)));
    row.Text("prop_desc_label", Local::GetItemDesc(itemId));
    row.Skin("prop_btn_anim", isOwned ? "green0" : "yellow0");
    row.Text("prop_btn_anim/btn_label", GetUseOrBuyText(itemId));
    // It is paid as the button says: one that reads "Use" never takes diamonds.
    row.OnButton("btn", [this, itemId, isOwned] { SpeedUp({.itemId = itemId, .useDiamond = !isOwned}); });
  }

  void OnUpdate(double /*elapsed*/) override {
    // Has to come before TimeToArrival, which dereferences walking without a test.
    if (!params.selectMarch.walking) return GoBack();
    Text("exp_label", timeutils::FormatTimePeriod(TimeToArrival()));
    // Rounded down to whole units: a third of the way gives 106 of 320.
    Width("exp_progress", std::floor(progress_.Advance(params.selectMarch) * barWidth));
  }

  seconds TimeToArrival() const {
    return timeutils::GetTimeLeft(timeutils::GetEndTime(*params.selectMarch.walking->timing));
  }

  void FollowMarch() {
    const SLGMarchRecord* march = FindOrNull(gSLGData.updateMarchMap, params.selectMarch.id);
    // A march that is not in the map leaves the old copy in place; its end is reported by
    // SlgMarchesGone instead.
    if (!march) return;
    params.selectMarch = *march;
    if (march->state == SLGTroopState::battling) GoBack();
  }

  void SpeedUp(const SLGPayment& payment) {
    // The time is tested first, so a march about to arrive costs nothing and raises no question of
    // diamonds. An owned item skips the diamond check.
    if (TimeToArrival() <= tooCloseToArrival) return Inform("loc_slg_march_speedup_1");
    if (payment.useDiamond && !CheckDiamondsForSLGItem(payment.itemId)) return;
    // The success message comes with the server's answer, and the redraw after it brings the owned
    // counts and the buttons up to date.
    RequestSLGSpeed(params.selectMarch.id, payment, [redraw = ThenRedraw()] {
      Inform("loc_slg_march_speedup_2");
      redraw();
    });
  }

  SLGMarchProgress progress_;
};

/// Window 625, a draft of the dialog above with fixed texts. Nothing in the game layer opens it.
class WindowSLGMarchAddSpeed final : public WindowBase {
 public:
  WindowSLGMarchAddSpeed() : WindowBase(speedUpLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    TitleText("军队加速");
    Text("desc_label", "选择加速道具提升行军速度");
    Text("exp_label", "行军中00:21:56");
    Width("exp_progress", barWidth);
    ClosesOn("guanbi");
  }
};

}  // namespace
REGISTER_WINDOW(SLGMarchSpeed, WindowSLGMarchSpeed);
REGISTER_WINDOW(SLGMarchAddSpeed, WindowSLGMarchAddSpeed);

}  // namespace game
