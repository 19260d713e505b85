#pragma once
#include "records/player/data_cosmetic.h"

namespace game {

/// The player's cosmetics, to look at and to put on.
struct PlayerInfoHeadListParams {
  static constexpr WindowId window = WindowId::PlayerInfoHeadList;
  static constexpr bool isOptional = true;
  CosmeticKind tabIdx = CosmeticKind::Head;
};

}  // namespace game
