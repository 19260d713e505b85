#include "screens/events/games/unshown_award.h"
#include <utility>

namespace game {
namespace {

struct UnshownAward {
  std::optional<std::weak_ptr<const void>> opening;
  Award award;
};
using UnshownAwards = std::map<int64_t, UnshownAward>;  // by event
UnshownAwards& gUnshownAwards = NewRecord<UnshownAwards>();

}  // namespace

void KeepAwardWhileHubIsOpen(int64_t activityId, std::weak_ptr<const void> opening, Award award) {
  gUnshownAwards[activityId] = {std::move(opening), std::move(award)};
}

void KeepAwardForReturn(int64_t activityId, Award award) {
  gUnshownAwards[activityId] = {std::nullopt, std::move(award)};
}

std::optional<Award> TakeUnshownAward(int64_t activityId) {
  const auto kept = gUnshownAwards.extract(activityId);
  if (!kept || (kept.mapped().opening && kept.mapped().opening->expired())) return std::nullopt;
  return std::move(kept.mapped().award);
}

}  // namespace game
