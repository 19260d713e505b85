#pragma once
#include "records/events/data_activity.h"

namespace game {

/// The event hub. Its first tab is the calendar. OpenActivityMainView opens it with the resource bar.
struct ActivityMainParams : ActivityTab {
  static constexpr WindowId window = WindowId::ActivityMain;
  static constexpr bool isOptional = true;
};

}  // namespace game
