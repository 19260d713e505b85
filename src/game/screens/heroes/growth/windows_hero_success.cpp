/*
 * Picks a skin's celebration by its level: 1 opens the one for a new skin, 2 or more the
 * comparison, and 0 or less opens nothing.
 */
#include "screens/heroes/growth/windows_hero_success.h"
#include "core/windows.h"

namespace game {

void OpenHeroSkinActOrUpView(int64_t skinId, int64_t level) {
  if (level == 1) OpenWindow(HeroSkinActiveParams{.skinId = skinId});
  if (level > 1) OpenWindow(HeroSkinUpParams{.skinId = skinId, .skinLevel = level});
}

}  // namespace game
