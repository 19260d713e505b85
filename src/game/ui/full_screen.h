/// The windows that take the whole screen, and hide the HUD and the city while they are open.
#pragma once
#include "core/core.h"

namespace game {

class WindowBase;

/// A line in the constructor of such a window: `TakeWholeScreen(*this);`
void TakeWholeScreen(const WindowBase& window);

// For the window base, at every opening and closing
void HideHudBehind(const WindowBase& opened);
void ShowHudAfter(const WindowBase& closed);

}  // namespace game
