#include "ui/guide_lock.h"
#include <utility>
#include "host/game_script_handler.h"
#include "host/windows.h"

namespace game {
namespace {

struct GuideLocks {
  std::weak_ptr<host::GuideLayer> guide;  // whose screen was locked last
  Action pointAgain;
  bool isBuildingMenuLocked = false;
};
/// The host keeps them when the record goes, as with another player's login.
[[maybe_unused]] const bool areFreedFirst = (AddRecordReset(Owner::Player, EndGuideLocks), true);
GuideLocks& gGuideLocks = NewRecord<GuideLocks>();

}  // namespace

void LockScreenForGuide(const std::shared_ptr<host::GuideLayer>& guide, Action pointAgain) {
  guide->setLockScreen(true);
  gGuideLocks.guide = guide;
  gGuideLocks.pointAgain = std::move(pointAgain);
}

void LockBuildingMenuForGuide(bool isLocked) {
  if (std::exchange(gGuideLocks.isBuildingMenuLocked, isLocked) != isLocked)
    host::GameScriptHandler::setLockBuildingMenu(isLocked);
}

void EndGuideLocks() {
  LockBuildingMenuForGuide(false);
  if (const auto guide = std::exchange(gGuideLocks.guide, {}).lock()) guide->setLockScreen(false);
}

void OnRequestOfGuideFailed() {
  const auto guide = gGuideLocks.guide.lock();
  if (!guide || !guide->isLockScreen() || guide->getFocusButtonNode()) return;  // the tutorial has gone on
  const Action pointAgain = std::exchange(gGuideLocks.pointAgain, {});
  EndGuideLocks();
  if (pointAgain) pointAgain();
}

}  // namespace game
