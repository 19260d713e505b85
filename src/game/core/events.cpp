#include "core/events.h"

namespace game {

EventId NewEvent(int32_t number) {
  static std::set<int32_t> numbers;
  if (number <= 20000) throw std::logic_error(fmt::format("event {}: those of features start at 20001", number));
  if (!numbers.insert(number).second) throw std::logic_error(fmt::format("event {} is declared twice", number));
  return EventId(number);
}

}  // namespace game
