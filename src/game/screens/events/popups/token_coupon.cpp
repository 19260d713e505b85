/*
 * Picks the coupons that can be drawn and fills in the card of one.
 */
#include "screens/events/popups/token_coupon.h"
#include "core/text/localization.h"

namespace game {

std::vector<TokenCardEntry> GetKnownCoupons() {
  std::vector<TokenCardEntry> coupons = GetTokenCardList();
  // Whoever draws the list dereferences cfg without a test, so an entry without a table row must
  // not get through.
  std::erase_if(coupons, [](const TokenCardEntry& coupon) { return !coupon.cfg; });
  return coupons;
}

void DrawCoupon(const View& card, const ct_recharge_token_coupon& coupon) {
  card.Picture("warticket_icon", coupon.icon);
  card.Text("number_label", fmt::format("{}%", coupon.token));
  card.Text("name_label", tr(coupon.name));
  card.Text("desc_label", tr(coupon.explain, coupon.token));
}

}  // namespace game
