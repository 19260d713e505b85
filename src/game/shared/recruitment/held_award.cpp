/*
 * Merges the awards that a screen has yet to show, and on destruction passes on what was not
 * taken, if the scene is still that of the latest Hold.
 */
#include "shared/recruitment/held_award.h"
#include <algorithm>
#include "core/guard.h"
#include "core/scenes.h"

namespace game {

void HeldAward::Hold(const Award& award) {
  if (award_) {
    std::ranges::copy(award.items, std::back_inserter(award_->items));
    std::ranges::copy(award.heroes, std::back_inserter(award_->heroes));
    std::ranges::copy(award.resources, std::back_inserter(award_->resources));
    award_->exp += award.exp;
    award_->actExp += award.actExp;
  } else {
    award_ = award;
  }
  scene_ = host::SceneManager::GetCurScene()->GetSceneType();
}

HeldAward::~HeldAward() {
  if (!award_) return;
  // Captures copies, since this object is gone once the destructor ends.
  AtCallbackEnd("the award of a screen that was left", [award = *award_, scene = scene_, show = showOnWayOut_] {
    if (IsInScene(scene)) show(award);
  });
}

}  // namespace game
