/*
 * Shows the player's known coupons with their validity, and stores the one that is chosen.
 * DrawRow() leaves the common part of a card to DrawCoupon() and adds the time itself. Choose()
 * passes the coupon on through the activity record and an event, not through a callback to the
 * opener.
 */
#include "screens/events/popups/window_973_activity_token_card.h"
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "screens/events/popups/token_coupon.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

std::string FormatLocalTime(milliseconds time) {
  // Rounds down to whole seconds, so 1999 milliseconds count as 1 second.
  return FormatDayAndClock(timeutils::TimeStampToDate(std::chrono::floor<seconds>(time)), '/');
}

std::string GetValidityText(const TimingRecord& period) {
  return tr("loc_token_coupon_validity", FormatLocalTime(period.startTime),
            FormatLocalTime(timeutils::GetExactEnd(period)));
}

/// Lists the player's coupons, to look at or to choose from.
class WindowActivityTokenCard final : public RefreshingPopup<Window<ActivityTokenCardParams>> {
 public:
  WindowActivityTokenCard() : RefreshingPopup("warticket_activity_popup_select.ani") {
    Title("loc_token_bag_title");
    RedrawOn({EVENT_TYPE::e_event_type_activity_red_point_update});
  }

 private:
  void UpdateUI() override { coupons_.Show(GetKnownCoupons()); }

  void DrawRow(const TokenCardEntry& coupon, const Row& row) {
    const Row card = row.At("res_anim");
    const auto& period = coupon.data.timing;
    // The opener's isChoice picks the skin: "select" for choosing, "ordinary" for looking.
    card.Skin("", params.isChoice ? "select" : "ordinary");
    DrawCoupon(card, *coupon.cfg);
    // A coupon without a period hides the label, which DrawCoupon() leaves to its caller.
    card.Show("time_label", static_cast<bool>(period));
    if (period) card.Text("time_label", GetValidityText(*period));
    card.Text("select_anim/btn_label", tr("loc_token_buy_choose_button"));
    // The button keeps its own copy of the coupon, so a press doesn't depend on the list entry
    // that was drawn.
    row.OnButton("select", [this, chosen = coupon.data] { Choose(chosen); });
  }

  void Choose(const TokenCard& coupon) {
    // The card is stored before the event goes out, so that whoever listens can already read the
    // new choice.
    gActivityData.selectedCard = coupon;
    PushEvent(EVENT_TYPE::e_event_type_activity_token_card_selected);
    GoBack();
  }

  List<TokenCardEntry> coupons_{*this,
                                "slider",
                                {.row = "warticket_activity_popup_res_btn.ani", .rowHeight = 78},
                                &WindowActivityTokenCard::DrawRow};
};

}  // namespace
REGISTER_WINDOW(ActivityTokenCard, WindowActivityTokenCard);

}  // namespace game
