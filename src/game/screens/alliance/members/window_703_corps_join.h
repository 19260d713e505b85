#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// Finds an alliance for a player who has none.
struct CorpsJoinParams {
  static constexpr WindowId window = WindowId::CorpsJoin;
  std::vector<AllianceInfo> recommendList;  // as RequestCorpsList gives it
};

}  // namespace game
