/*
 * Turns the entries of a march's route into the legs that the troop still has to walk.
 * GetLegsAhead tells from the first entry how the times are meant, and adds them up from the start
 * or from the arrival. Steps already walked drop out, and RestOf cuts the one under way, so that
 * the first leg begins where the troop is now.
 */
#include "screens/alliance/war/window_752_corps_battle_map_route.h"
#include <algorithm>
#include <cmath>
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle.h"
#include "screens/alliance/war/corps_battle_point.h"

namespace game {
namespace {

Leg StepInto(const std::vector<AvaRouteStep>& route, size_t entry, seconds time) {
  return {GetCorpsPointPos(route[entry - 1].id), GetCorpsPointPos(route[entry].id), time};
}

/// A troop that has not set out yet has more time left than the leg takes, and walks it more slowly.
Leg RestOf(const Leg& leg, milliseconds left) {
  // With 4 of 10 seconds left, (10 - 4) / 10 = 0.6 of the leg is walked.
  const double walked = left < leg.time ? std::chrono::duration<double>(leg.time - left) / leg.time : 0;
  return {leg.PointAt(walked), leg.to, left};
}

std::vector<Leg> CountFromStart(const std::vector<AvaRouteStep>& route, milliseconds sinceStart) {
  std::vector<Leg> legs;
  // Steps of 5 and 10 seconds, 8 after the start: the sum goes from -8 to -3, which skips the
  // first, then to 7, the rest of the second.
  milliseconds untilStepEnds = -sinceStart;
  for (size_t entry = 1; entry < route.size(); ++entry) {
    const Leg step = StepInto(route, entry, route[entry].cd);
    untilStepEnds += step.time;
    if (untilStepEnds > 0ms) legs.push_back(legs.empty() ? RestOf(step, untilStepEnds) : step);
  }
  return legs;
}

std::vector<Leg> CountFromArrival(const std::vector<AvaRouteStep>& route, milliseconds left) {
  std::vector<Leg> legs;
  // The route must not be empty, or size() - 1 would wrap round; IsEndAnchored has made sure of
  // that. Steps of 5 and 10 seconds with 12 left: the last is whole, and 2 seconds remain of the
  // first.
  for (size_t entry = route.size() - 1; entry > 0 && left > 0ms; --entry) {
    const Leg step = StepInto(route, entry, route[entry - 1].cd);
    legs.push_back(step.time < left ? step : RestOf(step, left));
    left -= step.time;
  }
  std::ranges::reverse(legs);
  return legs;
}

}  // namespace

bool IsEndAnchored(const AvaMarch& march) { return !march.point.empty() && march.point.front().cd > 0s; }

std::vector<Leg> GetLegsAhead(const AvaMarch& march, milliseconds now) {
  const milliseconds left = timeutils::GetExactEnd(*march.timing) - now;
  if (left <= 0ms) return {};
  return IsEndAnchored(march) ? CountFromArrival(march.point, left)
                              : CountFromStart(march.point, now - march.timing->startTime);
}

std::string GetVehicleSkin(const Leg& leg) {
  // The skins are numbered clockwise, and "F2" faces right.
  constexpr int64_t skins = 16, right = 2;
  // A direction of 0 gives "F2"; one of 90 is 4 turns, and (2 + 16 - 4) % 16 gives "F14".
  const int64_t turns = std::llround(leg.Direction() * skins / 360);
  return fmt::format("F{}", (right + skins - turns) % skins);
}

}  // namespace game
