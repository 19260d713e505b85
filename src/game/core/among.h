/// Searches in lists. For maps there is FindOrNull.
#pragma once
#include <algorithm>
#include <functional>

namespace game {

/// Whether the list holds the value or, with a member, an entry that has it there:
/// `IsAmong(heroId, picked)`, `IsAmong(heroId, slots, &Slot::heroId)`
template <class Value, std::ranges::input_range List, class Member = std::identity>
constexpr bool IsAmong(const Value& value, const List& list, Member member = {}) {
  return std::ranges::find(list, value, member) != std::ranges::end(list);
}

/// The first entry that has the value in that member, or null: `FindAmong(taskId, tasks, &ServerTask::taskId)`
template <class Value, std::ranges::input_range List, class Member>
constexpr auto* FindAmong(const Value& value, List& list, Member member) {
  const auto found = std::ranges::find(list, value, member);
  return found == std::ranges::end(list) ? nullptr : &*found;
}

}  // namespace game
