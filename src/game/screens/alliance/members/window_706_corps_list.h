#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// The other alliances, for a player who has one.
struct CorpsListParams {
  static constexpr WindowId window = WindowId::CorpsList;
  std::vector<AllianceInfo> recommendList;  // as RequestCorpsList gives it
};

}  // namespace game
