/// The game with events that the test announces and fills, as the server would.
#pragma once
#include "records/events/data_activity.h"
#include "tests/support/screens.h"

namespace game {

struct EventGame : Game {
  static constexpr int64_t eventId = 7, ticket = 180140002;
  static constexpr seconds lifetime = 1h;

  static milliseconds Now() { return host::small::ServerTime(); }

  /// From now on.
  static void Announce(const ct_activity& cfg, seconds duration = lifetime) {
    AddRows<ct_activity>({cfg});
    RequestAllActivity();
    Answer<Protocol2100>({.activities = {{.activityId = cfg.activity_id, .startAt = Now(), .duration = duration}}});
  }
  static void Fetch(ActivityRecord details, int64_t activityId = eventId) {
    details.activityId = activityId;
    RequestActivityById(activityId);
    Answer<Protocol2101>({.activities = details});
  }
  /// Both, for the one event of most tests.
  static void GivenEvent(int64_t moduleId, const ActivityRecord& details) {
    Announce({.activity_id = eventId, .module_id = moduleId});
    Fetch(details);
  }
  static void EndEvent() { gActivityData.activities.at(eventId).startAt -= lifetime; }
  static bool IsLit() { return ReadActivity(eventId).showRed; }

  static Award Tickets(int64_t count) { return {.items = {{.itemId = ticket, .count = count}}}; }
};

/// What `read` answers for each, to compare a list in one line.
template <class List, class Read> auto Each(const List& list, Read read) {
  std::vector<std::remove_cvref_t<std::invoke_result_t<Read, const typename List::value_type&>>> values;
  for (const auto& entry : list) values.push_back(std::invoke(read, entry));
  return values;
}
/// Of rows, of entries with a row, or of goals.
Numbers IdsOf(const auto& list) {
  return Each(list, [](const auto& entry) {
    if constexpr (requires { entry->id; })
      return entry->id;
    else if constexpr (requires { entry.cfg; })
      return entry.cfg->id;
    else
      return entry.id;
  });
}
/// A letter for each: claimable, not reached, or done.
std::string StatesOf(const auto& list) {
  std::string letters;
  for (const auto& entry : list) letters += " cnd"[static_cast<int>(entry.state)];
  return letters;
}

}  // namespace game
