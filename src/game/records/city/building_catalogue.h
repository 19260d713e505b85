/// What the player's nation can build, and how much of it he may.
#pragma once
#include "core/core.h"

namespace game {

struct CatalogueEntry {
  int64_t modelId = 0;
  int64_t tab = 0;                         // 1 economy, 2 defence, 3 support
  int64_t num = 0;                         // that the player has
  int64_t maxNum = 0;                      // that he may have now
  int64_t limit = 0;                       // that he ever may
  int64_t needBaseLevel = 0;               // of the headquarters, for the next one
  std::optional<int64_t> daysToWait = {};  // until the server is old enough for any
  int64_t sortWeight = 0;

  int64_t Buildable() const { return std::max<int64_t>(maxNum - num, 0); }
};

/// The entries of all tabs. The tutorial's building comes first, then those that can be built, and last those that are
/// at their allowance.
std::vector<CatalogueEntry> GetBuildingCatalogue();
/// Why none can be built now; absent when one can. The tutorial allows its own building and no other.
std::optional<std::string> FindBuildRefusal(const CatalogueEntry& entry);

}  // namespace game
