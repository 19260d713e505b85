/// The windows that take the whole screen, and hide the HUD and the city while they are open.
#pragma once

namespace game {

bool IsFullScreenWindowShown();

}  // namespace game
