#include "demo/app/examples.h"
#include "events/activity_openers.h"
#include "events/data_offers.h"
#include "shop/mall/window_935_pay_score_tips.h"

namespace demo {
namespace {

using namespace game;

const Examples examples = {
    {WindowId::PayMall, [] { OpenPayShopView(); }},
    {WindowId::FirstPayActivity, [] { OpenFirstPayWindow(/*isForced=*/true); }},
    {WindowId::PayScoreTips, [] { OpenWindow(PayScoreTipsParams{"Every purchase earns points."}); }},
    {WindowId::SuperGiftFace, [] { RequestFaceGiftData([] { OpenSuperGiftWindow(/*isForced=*/true); }); }},
};

}  // namespace
}  // namespace demo
