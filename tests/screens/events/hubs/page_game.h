/// The game with one event, whose page the test sees in its real hub:
///
///   struct ValuePackGame : PageGame {
///     ValuePackGame() : PageGame(WindowId::PayMall, "value_pack", {.module_id = ActivityType::packGift}) {}
///   };
///   const Seen page = OpenPage({.superGift = SuperGiftDetail{.score = 10}});
#pragma once
#include "shared/events/activity_page.h"
#include "tables/ct_activity_module.h"
#include "tables/ct_recharge_goods.h"
#include "tests/records/events/event_game.h"

namespace game {

struct PageGame : EventGame {
  static constexpr int64_t product = 2;  // of ct_recharge_goods
  static constexpr const char* priceText = "￥ 6";

  /// The event gets `eventId` and the type of that hub.
  PageGame(WindowId hub, std::string key, ct_activity cfg, seconds duration = lifetime);

  /// Opens the hub at the event, answers its request and lets the page move in. For the calendar there is Page().
  Seen OpenPage(const ActivityRecord& details = {}) const;
  /// Answers the request that the hub has sent by itself, after a purchase or a popup.
  static void AnswerHub(ActivityRecord details = {});
  /// The player closes the reward popup of a claim, on which the hub fetches the event.
  static void CloseReward(const ActivityRecord& details = {});
  /// Lets the hub fetch the event again, for no reason that matters to the test.
  static void Refetch(const ActivityRecord& details);
  Seen Page() const;

  const WindowId hub;
  const std::string key;
};

/// The FUNC_UNLOCK_TYPE of its events.
int64_t FunctionOfHub(WindowId hub);
void OpenHub(WindowId hub, const ActivityTab& tab = {});

}  // namespace game
