/// What the two windows of the token coupons share.
#pragma once
#include "records/events/data_offers.h"
#include "ui/view.h"

namespace game {

/// Those of the player that the table knows, as they are stored.
std::vector<TokenCardEntry> GetKnownCoupons();
/// All but its "time_label".
void DrawCoupon(const View& card, const ct_recharge_token_coupon& coupon);

}  // namespace game
