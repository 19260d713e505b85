#pragma once
#include "records/player/data_commander.h"

namespace game {

/// Celebrates a commander's new stage.
struct HeroesStageUpParams {
  static constexpr WindowId window = WindowId::HeroesStageUp;
  static constexpr bool showsGain = true;
  static constexpr bool isOptional = true;
  std::optional<CommanderRecord> heroInfo = {};  // after the step; without it the popup stays empty
};

}  // namespace game
