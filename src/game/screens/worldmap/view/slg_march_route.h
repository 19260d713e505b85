/// The way of a march over the shared world map, and how much of it is left.
#pragma once
#include "screens/worldmap/view/slg_map_geometry.h"
#include "ui/walk.h"

namespace game {

/// The ways of a march. Their legs have no times yet.
struct SLGMarchRoute {
  std::vector<Leg> whole;  // from the middle of the place where it set out to that of its target: its line
  std::vector<Leg> ahead;  // what it still has to walk; it keeps its distance from what it fights
};

milliseconds GetMarchEndTime(const SLGMarchWalking& walking);
/// Nothing for a march that is not on the road at that server time, or has no leg left.
std::optional<SLGMarchRoute> PlanMarchRoute(const SLGMarchRecord& march, const SLGMapGrid& grid, milliseconds now);

/// For the bar of a march, which never moves back, whatever an update of the march says.
class SLGMarchProgress {
 public:
  /// The share of its line that it has walked by now, from 0 to 1. A line without length is walked.
  double Advance(const SLGMarchRecord& march);

 private:
  double covered_ = 0;
};

}  // namespace game
