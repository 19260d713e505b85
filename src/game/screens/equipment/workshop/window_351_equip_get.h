#pragma once
#include "records/equipment/data_equip.h"

namespace game {

/// Presents a piece that was just made or forged, and marks the additions that are new to it.
struct EquipGetParams {
  static constexpr WindowId window = WindowId::EquipGet;
  static constexpr bool showsGain = true;
  Equip equip;
  std::optional<Equip> oldEquipData = {};  // the piece before it was forged; absent for a new one
};

}  // namespace game
