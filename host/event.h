/// Events, which reach every open window, the scene's battle object and the host's own listeners.
#pragma once
#include <any>
#include <memory>
#include <stdexcept>
#include <string>
#include "host/event_types.h"

namespace host {

/// What is pushed, and what a window or a scene is opened with.
struct Event {
  int32_t m_Event = 0;   // an EVENT_TYPE or a number of the game layer; 0 for none
  std::any fields = {};  // one of host/event_classes.h
  /// A handle to something of the game layer, which the host only passes on. It is released with the last event that
  /// holds it.
  std::shared_ptr<const std::any> tableAddress = {};

  int32_t GetEvent() const { return m_Event; }
  bool Is(EVENT_TYPE type) const { return m_Event == static_cast<int32_t>(type); }

  static Event Make(EVENT_TYPE type) { return {.m_Event = static_cast<int32_t>(type)}; }
  template <class Fields> static Event Make(Fields fields) {
    return {.m_Event = static_cast<int32_t>(Fields::event), .fields = std::move(fields)};
  }
  /// Raises an error for an event of another class.
  template <class Fields> const Fields& As() const {
    if (const auto* found = std::any_cast<Fields>(&fields)) return *found;
    throw std::invalid_argument("event " + std::to_string(m_Event) + " lacks the fields that were expected");
  }
};

namespace EventManager {
/// Everybody has had the event when this returns, also when it is pushed during the delivery of another. `delivery` is
/// 3 for the camera moves of the tutorial's battles and else 0; both are delivered alike.
void PushEvent_Immiditly(const Event& event, int64_t delivery = 0);
/// Delivered after the current callback has returned.
void PushEvent(Event event);
}  // namespace EventManager

}  // namespace host
