/*
 * Sets up one event in a chosen hub and drives that hub for the page tests. The constructor fills
 * the tables and announces the event; opening the page then sends the hub's request, which is
 * answered with the test's details. The key ties the parts together: it is the module's ui_type
 * and also the node under which the page is found.
 */
#include "tests/screens/events/hubs/page_game.h"
#include <utility>
#include "host/small/platform.h"
#include "screens/events/hubs/window_940_welfare_main.h"
#include "screens/events/hubs/window_989_activity_main2.h"
#include "screens/events/hubs/window_990_activity_main.h"
#include "screens/shop/mall/window_930_pay_mall.h"

namespace game {

PageGame::PageGame(WindowId hub, std::string key, ct_activity cfg, seconds duration) : hub(hub), key(std::move(key)) {
  host::small::build.publishVersion = 0;
  GivenRows<ct_recharge_goods>({{.id = product, .price = 6, .score = 60}});
  // The parameter key has been moved from, so the member is read. The id and type that a caller
  // puts in cfg are overwritten below.
  GivenRows<ct_activity_module>({{.id = cfg.module_id, .ui_type = this->key}});
  cfg.activity_id = eventId;
  cfg.type = FunctionOfHub(hub);
  Announce(cfg, duration);
}

Seen PageGame::OpenPage(const ActivityRecord& details) const {
  OpenHub(hub, {.activityId = eventId});
  AnswerHub(details);
  Wait(1s);
  return Page();
}

void PageGame::AnswerHub(ActivityRecord details) {
  // Callers may leave the id out; the check proves that the hub asked for this event.
  details.activityId = eventId;
  CHECK(Answer<Protocol2101>({.activities = details}).activityId == eventId);
}

void PageGame::CloseReward(const ActivityRecord& details) {
  REQUIRE(IsWindowShow(WindowId::CustomReward));
  Wait(2s);
  PressBackKey();
  AnswerHub(details);
}

void PageGame::Refetch(const ActivityRecord& details) {
  PushEvent(EVENT_TYPE::e_event_activity_reward_update);
  AnswerHub(details);
}

Seen PageGame::Page() const { return Seen(hub).At("activity_res_anim/" + key); }

int64_t FunctionOfHub(WindowId hub) {
  switch (hub) {
    case WindowId::WelfareMain: return FUNC_UNLOCK_TYPE::welfare;
    case WindowId::ActivityMain: return FUNC_UNLOCK_TYPE::activity;
    case WindowId::ActivityMain2: return FUNC_UNLOCK_TYPE::activityMain2;
    // Hubs not listed count as the pay mall, here and in OpenHub, so a new hub needs a case in
    // both.
    default: return FUNC_UNLOCK_TYPE::payRoom;
  }
}

void OpenHub(WindowId hub, const ActivityTab& tab) {
  switch (hub) {
    case WindowId::WelfareMain: return OpenWindow(WelfareMainParams{tab});
    case WindowId::ActivityMain: return OpenWindow(ActivityMainParams{tab});
    case WindowId::ActivityMain2: return OpenWindow(ActivityMain2Params{tab});
    default: return OpenWindow(PayMallParams{tab});
  }
}

}  // namespace game
