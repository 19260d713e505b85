/// A badge while the player composes it. corps_flag.h draws the one that an alliance has.
#pragma once
#include <cstdint>
#include <random>
#include <vector>
#include "ui/view.h"

namespace game {

/// Both are rows of ct_corps.
struct CorpsBadge {
  int64_t back = 0, front = 0;
};

// What there is to choose from, in the table's order
std::vector<int64_t> GetCorpsBadgeBacks();
std::vector<int64_t> GetCorpsBadgeFronts();

/// Draws badges at random. It starts from the server's time, so that a session can be replayed.
class CorpsBadgeDice {
 public:
  CorpsBadgeDice();
  /// A layer of which the table has none stays as it is in `otherwise`.
  CorpsBadge Roll(CorpsBadge otherwise);

 private:
  std::mt19937 random_;
};

void DrawCorpsBadge(const View& emblem, CorpsBadge badge);

}  // namespace game
