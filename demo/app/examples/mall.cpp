/*
 * Opens the shop's windows, each through its own opener except the score tips, which get their
 * text here.
 */
#include "demo/app/examples.h"
#include "records/events/data_offers.h"
#include "screens/events/activity_openers.h"
#include "screens/shop/mall/window_935_pay_score_tips.h"

namespace demo {
namespace {

using namespace game;

// The gift window waits for RequestFaceGiftData. Both it and the first payment window are opened
// with isForced set.
const Examples examples = {
    {WindowId::PayMall, [] { OpenPayShopView(); }},
    {WindowId::FirstPayActivity, [] { OpenFirstPayWindow(/*isForced=*/true); }},
    {WindowId::PayScoreTips, [] { OpenWindow(PayScoreTipsParams{"Every purchase earns points."}); }},
    {WindowId::SuperGiftFace, [] { RequestFaceGiftData([] { OpenSuperGiftWindow(/*isForced=*/true); }); }},
};

}  // namespace
}  // namespace demo
