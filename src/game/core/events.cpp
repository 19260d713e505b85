/*
 * Hands out a new event id per call, beginning with 20001.
 */
#include "core/events.h"

namespace game {

EventId NewEvent() {
  static int32_t last = 20000;
  return EventId(++last);
}

}  // namespace game
