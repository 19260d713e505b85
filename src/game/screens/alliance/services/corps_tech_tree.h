/// The alliance's technologies as their tree shows them: columns of tiers, with the lines of prerequisites between.
#pragma once
#include <cstdint>
#include <vector>

namespace game {

struct TechLine {
  enum Kind { Outgoing, Vertical, Incoming } kind;  // from a prerequisite, up or down, into the technology
  double y;                                         // of its middle, from the column's centre
  bool isMet;
  double length = 0;  // of a vertical one
  bool operator==(const TechLine&) const = default;
};

/// A tier has technologies, and a column between two tiers has lines.
struct TechColumn {
  std::vector<int64_t> techIds = {};
  std::vector<TechLine> lines = {};  // those that are to be drawn, the lowest first in the stack
  bool isSpecial = false;            // a tier of a single technology that has no number
};

/// From left to right, for the levels that the alliance has now.
std::vector<TechColumn> MakeCorpsTechTree();

}  // namespace game
