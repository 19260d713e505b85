#include "screens/events/activity_openers.h"
#include "core/settings.h"
#include "host/small/library.h"
#include "host/small/world/scenes.h"
#include "records/events/data_offers.h"
#include "screens/events/hubs/window_940_welfare_main.h"
#include "screens/shop/mall/window_931_first_pay_activity.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_activity_config.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

using host::small::player;

struct OpenerGame : EventGame {
  OpenerGame() {
    using enum WindowId;
    for (const WindowId window : {WelfareMain, PayMall, ResourcesBar, FirstPayActivity, SuperGiftFace, ConditionGift})
      StandInFor(window);
  }
  int64_t opened = 0;
  Action count = [this] { ++opened; };
};

TEST_CASE_FIXTURE(OpenerGame, "the welfare hub waits for the stage of the seven-day login") {
  Announce({.activity_id = eventId, .type = FUNC_UNLOCK_TYPE::welfare, .module_id = ActivityType::sevenSign});
  OpenWelfareMainView({.activityId = 3});
  CHECK_FALSE(IsWindowShow(WindowId::WelfareMain));
  // The hub opens only in the reply to this request, and the parameters of the call must survive
  // the wait.
  CHECK(Answer<Protocol2101>().activityId == eventId);
  CHECK(ParamsOf<WelfareMainParams>().activityId == 3);
  CHECK(IsWindowShow(WindowId::ResourcesBar));
}

TEST_CASE_FIXTURE(OpenerGame, "a hub does not follow the player into the scene to which he has gone meanwhile") {
  Announce({.activity_id = eventId, .type = FUNC_UNLOCK_TYPE::welfare, .module_id = ActivityType::sevenSign});
  OpenWelfareMainView();
  Wait(requestTimeout);
  // The reply comes after both the timeout and the change of scene. It must open neither the hub
  // nor the bar that goes with it.
  host::small::EnterScene(host::SCENE_TYPE::SCENE_BATTLE);
  Answer<Protocol2101>();
  CHECK_FALSE(IsWindowShow(WindowId::WelfareMain));
  CHECK_FALSE(IsWindowShow(WindowId::ResourcesBar));
}

TEST_CASE_FIXTURE(OpenerGame, "an audit build shows no tokens above the pay mall") {
  OpenPayShopView();
  CHECK(ParamsOf<ResourcesBarParams>().skinName == "mall");
  host::small::library.isAuditVersion = true;
  OpenPayShopView();
  CHECK(ParamsOf<ResourcesBarParams>().skinName == "diamond");
}

TEST_CASE_FIXTURE(OpenerGame,
                  "the first purchase opens by itself once, not in the guide, and never when all is claimed") {
  GivenRows<ct_recharge_first>({{.id = 1, .activity_id = eventId}});
  Announce({.activity_id = eventId, .module_id = ActivityType::firstpay});
  player.isInGuide = true;
  // Passing true skips the rule of opening once, but not the guide. Of these three calls only the
  // second opens the window: the first falls into the guide, and the third repeats the second.
  OpenFirstPayWindow(true, count);
  player.isInGuide = false;
  OpenFirstPayWindow(false, count);
  OpenFirstPayWindow(false, count);
  CHECK(opened == 1);
  CHECK(ParamsOf<FirstPayActivityParams>().actId == eventId);
  OpenFirstPayWindow(true, count);
  // With all three days claimed there is nothing left to show, and even true no longer opens the
  // window.
  Fetch({.firstRecharge = {{.detail = {{.id = 1, .claimedDay = {1, 2, 3}}}}}});
  OpenFirstPayWindow(true, count);
  CHECK(opened == 2);
}

TEST_CASE_FIXTURE(OpenerGame, "recommended packs need a level, and each new condition gift opens its popup again") {
  GivenRows<ct_activity_config>({{.para = "5", .id = 9}});
  GivenRows<ct_recharge_super>({{.id = 1, .buy_nums = 1}});
  GivenRows<ct_recharge_condition_gift>({{.id = 7}});
  gActivityData.faceSuperGift[1] = {.id = 1, .endTime = Now() + 1h};
  for (const int64_t level : {4, 5, 6}) {
    player.level = level;
    OpenSuperGiftWindow(false, count);
    // Level 4 is below the 5 of the config row, level 5 opens the window, and level 6 finds it
    // opened before, so the count stays at 1.
    CHECK(opened == (level >= 5));
  }
  // No condition gift has arrived yet, so this call must leave the count at 1, on which the checks
  // below build.
  OpenConditionGiftWindow(true, count);
  for (const int64_t id : {1, 2}) {
    ServerSends(13991,
                Message13991{ConditionGift{.id = id, .giftId = 7, .startAt = Now(), .duration = 60s, .maxNum = 1}});
    OpenConditionGiftWindow(false, count);
    OpenConditionGiftWindow(false, count);
    // Each gift opens the popup on the first of its two calls. Both share giftId 7, so a new id is
    // enough to make a gift count as new: 2 openings after the first, 3 after the second.
    CHECK(opened == 1 + id);
  }
}

TEST_CASE_FIXTURE(OpenerGame, "an order number is redeemed in the channel of the promotion alone") {
  Announce({.activity_id = eventId, .type = FUNC_UNLOCK_TYPE::welfare, .module_id = ActivityType::riceNoddles});
  OpenRiceNoddlesExchangeView();
  CHECK_FALSE(IsWindowShow(WindowId::InputCode));
  // The first call found no channel set and showed nothing. The same call now asks for the number.
  Settings::setString("userChannelKey", "vosketrand");
  OpenRiceNoddlesExchangeView();
  Seen(WindowId::InputCode).Type("A17");
  Seen(WindowId::InputCode).Press("confirm");
  CHECK(Answer<Protocol2123>() == Protocol2123{eventId, "A17"});
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_rice_noddles_update) == 1);
}

}  // namespace
}  // namespace game
