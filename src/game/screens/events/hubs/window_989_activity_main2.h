#pragma once
#include "records/events/data_activity.h"

namespace game {

/// The festival hub. OpenFestivalMainView opens it with the resource bar.
struct ActivityMain2Params : ActivityTab {
  static constexpr WindowId window = WindowId::ActivityMain2;
  static constexpr bool isOptional = true;
};

}  // namespace game
