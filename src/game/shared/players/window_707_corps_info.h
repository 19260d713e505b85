#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// Shows any alliance, and lets a player without one join it.
struct CorpsInfoParams {
  static constexpr WindowId window = WindowId::CorpsInfo;
  AllianceInfo otherCorpsInfo = {};  // one that is gone has id 0, and leaves the window empty
};

}  // namespace game
