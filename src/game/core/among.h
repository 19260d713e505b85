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

}  // namespace game
