// The pages that only some builds show. Their examples turn the demo into such a build.
#include "core/settings.h"
#include "demo/app/examples.h"
#include "host/small/platform.h"
#include "screens/events/activity_openers.h"

namespace demo {
namespace {

using namespace game;

void OpenLottery() {
  Settings::setString("userChannelKey", "vosketrand");
  Settings::setString("promotionShopUrl", "https://shop.example.com/");
  OpenWelfareMainView({.activityType = ActivityType::riceNoddles});
}

void OpenCommunity() {
  host::small::build.isOverSeas = true;
  OpenWelfareMainView({.activityType = ActivityType::community});
}

const Examples examples = {
    {WindowId::WelfareMain, "rice_noodles", OpenLottery},
    {WindowId::WelfareMain, "community", OpenCommunity},
};

}  // namespace
}  // namespace demo
