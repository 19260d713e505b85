#pragma once
#include "records/player/data_cosmetic.h"

namespace game {

/// A cosmetic that the player lacks, with the ways to get it.
struct SkinActiveParams {
  static constexpr WindowId window = WindowId::SkinActive;
  CosmeticKind skinType;  // any but a head
  int64_t skinId;         // row of the kind's table
};

}  // namespace game
