/// The windows that take the whole screen, and hide the HUD and the city while they are open.
#pragma once
#include "core/core.h"

namespace game {

bool IsFullScreenWindowShown();

// For the window base, at every opening and closing
void HideHudBehind(WindowId opened);
void ShowHudAfter(WindowId closed);

}  // namespace game
