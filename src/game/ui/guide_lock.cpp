#include "ui/guide_lock.h"
#include <utility>
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/scenes.h"
#include "host/data_player.h"
#include "host/game_script_handler.h"
#include "host/platform.h"
#include "host/windows.h"

namespace game {
namespace {

struct GuideLocks {
  std::weak_ptr<host::GuideLayer> guide;  // whose screen was locked last
  Action pointAgain;
  std::shared_ptr<const bool> lock;  // the last one
  bool isBuildingMenuLocked = false;
};
/// The host keeps its locks when the record goes, as with another player's login. Registered before the record: resets
/// run in that order, and afterwards nobody knows what to free.
[[maybe_unused]] const bool areFreedFirst = (AddRecordReset(Owner::Player, EndGuideLocks), true);
GuideLocks& gGuideLocks = NewRecord<GuideLocks>();

/// Null once the tutorial has gone on, or was freed.
std::shared_ptr<host::GuideLayer> FindWaitingGuide() {
  const auto guide = gGuideLocks.guide.lock();
  return guide && guide->isLockScreen() && !guide->getFocusButtonNode() ? guide : nullptr;
}

/// What a tap has been followed by, as far as the game can see.
struct Tap {
  std::weak_ptr<const bool> lock;
  PlayerPlace place = GetPlayerPlace();
  int64_t guideStep = host::DataPlayer::GetGuideValueForTrigger();
  int quietSeconds = 0;
};

void WatchLock(Tap tap) {
  // Some taps play an animation before they send anything. What has opened may take longer to report the next step.
  constexpr int patience = 5, patienceElsewhere = 20;
  const auto check = [tap]() mutable {
    const bool goesOn = !FindWaitingGuide() || tap.guideStep != host::DataPlayer::GetGuideValueForTrigger();
    if (tap.lock.expired() || goesOn) return;
    tap.quietSeconds = IsAnyOnItsWay() ? 0 : tap.quietSeconds + 1;
    if (tap.quietSeconds < (tap.place == GetPlayerPlace() ? patience : patienceElsewhere)) return WatchLock(tap);
    logger::warn("the tutorial waits for a tap that has led nowhere");
    EndGuideLocks();
  };
  host::platform::delay(1, Guarded("a lock of the tutorial", Action(check)));
}

}  // namespace

void LockScreenForGuide(const std::shared_ptr<host::GuideLayer>& guide, Action pointAgain) {
  guide->setLockScreen(true);
  gGuideLocks.guide = guide;
  gGuideLocks.pointAgain = std::move(pointAgain);
  gGuideLocks.lock = std::make_shared<const bool>();
  WatchLock({.lock = gGuideLocks.lock});
}

void PointAgainBy(Action pointAgain) { gGuideLocks.pointAgain = std::move(pointAgain); }

void LockBuildingMenuForGuide(bool isLocked) {
  if (std::exchange(gGuideLocks.isBuildingMenuLocked, isLocked) != isLocked)
    host::GameScriptHandler::setLockBuildingMenu(isLocked);
}

void EndGuideLocks() {
  LockBuildingMenuForGuide(false);
  if (const auto guide = std::exchange(gGuideLocks.guide, {}).lock()) guide->setLockScreen(false);
}

void OnRequestOfGuideFailed() {
  if (!FindWaitingGuide()) return;
  const Action pointAgain = std::exchange(gGuideLocks.pointAgain, {});
  EndGuideLocks();
  if (pointAgain) pointAgain();
}

}  // namespace game
