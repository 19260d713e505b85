/*
 * Works out where a march is on its line and what it still has to walk. Distances are measured in
 * the server's units along the tiles, while the legs are map positions, so progress passes from
 * one to the other as a share of each leg. The route is planned in two forms, the whole line and
 * the rest ahead, the latter shortened where the march faces an opponent. The progress for the bar
 * uses the same travelled distance, but remembers the furthest one.
 */
#include "screens/worldmap/view/slg_march_route.h"
#include <utility>
#include "core/enums.h"
#include "core/geometry.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"

namespace game {
namespace {

constexpr double unitsPerTile = 500;  // of the server's distances
constexpr double fightingDistance = 40;
/// The device's clock may be that much behind the server's.
constexpr milliseconds earliestStart = 2s;

/// In the server's units. A march that is about to set out stands at its start.
double GetTravelled(const SLGMarchWalking& walking, milliseconds now) {
  // Whole seconds only, so the result moves in steps. The floor also rounds times before the start
  // away from zero, and the limit below brings those back to 0.
  const auto elapsed = static_cast<double>(std::chrono::floor<seconds>(now - walking.timing->startTime).count());
  // With 1000 passed, a speed of 50, 3.7 seconds and 200 skipped, it is 1000 + 150 + 200 = 1350
  // units, or 2.7 tiles.
  return std::max(walking.passed + elapsed * walking.speed + static_cast<double>(walking.skipped), 0.0);
}

template <class Row> bool HasEvenWidth(const Row* row) {
  // The width is the first number of the size, so "2,3" counts as even. A missing row counts as
  // odd.
  return row && ToNumber(split(row->size, ",").front()) % 2 == 0;
}

bool HasEvenTarget(const SLGMarchRecord& march) {
  // The first target that is set decides; a boss is looked up in the same table as an assemble
  // monster.
  if (march.monster) return HasEvenWidth(GetMonsterById(march.monster->cfgId));
  if (march.assembleMonster) return HasEvenWidth(GetAssembleMonsterById(march.assembleMonster->cfgId));
  return march.boss && HasEvenWidth(GetAssembleMonsterById(march.boss->cfgId));
}

std::vector<Leg> GetWholeLegs(const SLGMarchRecord& march, const SLGMapGrid& grid) {
  std::vector<Leg> legs;
  // A line of n points gives n - 1 legs.
  for (size_t end = 1; end < march.line.size(); ++end) {
    legs.push_back({grid.TileToMapPos(march.line[end - 1]), grid.TileToMapPos(march.line[end])});
  }
  if (!HasEvenTarget(march)) return legs;
  // On the way back the target lies at the start of the line. The middle of an even target is a
  // corner between tiles, not the centre of one.
  if (march.state == SLGTroopState::backing)
    legs.front().from = grid.BelowTile(march.line.front());
  else
    legs.back().to = grid.BelowTile(march.line.back());
  return legs;
}

std::vector<Leg> KeepDistance(std::vector<Leg> legs, std::string_view state) {
  // Only a march on its way out keeps its full start, and only one on its way back its full end;
  // in other states both are cut. A leg of 100 starts at 0.4 of its length.
  if (Leg& first = legs.front(); state != SLGTroopState::marching && first.Length() > fightingDistance) {
    first.from = first.PointAt(fightingDistance / first.Length());
  }
  if (Leg& last = legs.back(); state != SLGTroopState::backing) {
    // A last leg too short for the distance shrinks to its start, whereas a first leg too short
    // stays whole.
    last.to = last.Length() > fightingDistance ? last.PointAt(1 - fightingDistance / last.Length()) : last.from;
  }
  return legs;
}

}  // namespace

milliseconds GetMarchEndTime(const SLGMarchWalking& walking) { return timeutils::GetExactEnd(*walking.timing); }

std::optional<SLGMarchRoute> PlanMarchRoute(const SLGMarchRecord& march, const SLGMapGrid& grid, milliseconds now) {
  const SLGMarchWalking& walking = *march.walking;
  if (march.walking && (now < walking.timing->startTime - earliestStart || now >= GetMarchEndTime(walking))) return {};
  // The steps below take the first and the last leg, so there has to be one.
  if (march.line.size() < 2) return {};

  SLGMarchRoute route{.whole = GetWholeLegs(march, grid), .ahead = {}};
  double travelled = GetTravelled(walking, now);
  for (size_t start = 0; const Leg& leg : KeepDistance(route.whole, march.state)) {
    // Measured on the tiles, not on the shortened leg, so the server's progress maps onto the leg
    // as a share.
    const double units = GetTwoPointDistance(march.line[start], march.line[start + 1]) * unitsPerTile;
    ++start;
    // Legs already walked drop out. With 1500 travelled over legs of 1000 and 2000 units, the
    // first goes and the second starts at 500 / 2000 = 0.25; those after it start at 0. A leg
    // without length is dropped here too, which keeps the division from meeting 0.
    if (units <= travelled)
      travelled -= units;
    else
      route.ahead.push_back({leg.PointAt(std::exchange(travelled, 0) / units), leg.to});
  }
  return route.ahead.empty() ? std::nullopt : std::optional(std::move(route));
}

double SLGMarchProgress::Advance(const SLGMarchRecord& march) {
  // A smaller value from a later update is ignored. The march has to have its walking data.
  covered_ = std::max(covered_, GetTravelled(*march.walking, timeutils::ServerTime()));
  double length = 0;
  for (size_t end = 1; end < march.line.size(); ++end) {
    length += GetTwoPointDistance(march.line[end - 1], march.line[end]) * unitsPerTile;
  }
  return covered_ < length ? covered_ / length : 1;
}

}  // namespace game
