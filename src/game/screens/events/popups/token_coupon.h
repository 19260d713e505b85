/// What the two windows of the token coupons share.
#pragma once
#include "records/events/data_offers.h"
#include "ui/view.h"

namespace game {

/// The player's coupons that the table knows, in the order of the record.
std::vector<TokenCardEntry> GetKnownCoupons();
/// Draws all of a coupon but its "time_label".
void DrawCoupon(const View& card, const ct_recharge_token_coupon& coupon);

}  // namespace game
