/*
 * Holds at most one waiting award per event. Keep joins a new award to the one still waiting, and
 * TakeUnshownAward removes the entry in any case, returning nothing if its hub has closed. An
 * entry without an `opening` does not expire.
 */
#include "screens/events/games/unshown_award.h"
#include <algorithm>
#include <utility>
#include "records/player/data_award.h"

namespace game {
namespace {

struct UnshownAward {
  std::optional<std::weak_ptr<const void>> opening;
  Award award;
};
using UnshownAwards = std::map<int64_t, UnshownAward>;  // by event
UnshownAwards& gUnshownAwards = NewRecord<UnshownAwards>();

// Lists are appended, so an item found in both stays as two entries; only the experience is
// summed, 5 and 3 giving 8.
Award Join(Award one, const Award& other) {
  std::ranges::copy(other.items, std::back_inserter(one.items));
  std::ranges::copy(other.heroes, std::back_inserter(one.heroes));
  std::ranges::copy(other.resources, std::back_inserter(one.resources));
  one.exp += other.exp;
  one.actExp += other.actExp;
  return one;
}

/// Beside one that is still waiting, as when the reply to an earlier draw comes late.
void Keep(int64_t activityId, UnshownAward kept) {
  // The earlier award comes first in the lists, but the new `opening` decides how long both wait.
  if (std::optional<Award> earlier = TakeUnshownAward(activityId)) kept.award = Join(std::move(*earlier), kept.award);
  gUnshownAwards[activityId] = std::move(kept);
}

}  // namespace

void KeepAwardWhileHubIsOpen(int64_t activityId, std::weak_ptr<const void> opening, Award award) {
  if (opening.expired()) return ShowAward(award);
  Keep(activityId, {std::move(opening), std::move(award)});
}

void KeepAwardForReturn(int64_t activityId, Award award) { Keep(activityId, {std::nullopt, std::move(award)}); }

std::optional<Award> TakeUnshownAward(int64_t activityId) {
  const auto kept = gUnshownAwards.extract(activityId);
  if (!kept || (kept.mapped().opening && kept.mapped().opening->expired())) return std::nullopt;
  return std::move(kept.mapped().award);
}

}  // namespace game
