#pragma once
#include "records/player/data_commander.h"

namespace game {

/// The places at which commanders are stationed.
struct CommanderGarrisonParams {
  static constexpr WindowId window = WindowId::CommanderGarrison;
  static constexpr bool isOptional = true;
  GarrisonGroup garrisonType = GarrisonGroup::Attack;  // the group shown first
};

}  // namespace game
