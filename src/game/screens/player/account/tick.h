/// The tick box of the settings.
#pragma once
#include "ui/view.h"

namespace game {

inline void DrawTick(const View& tick, bool isOn) {
  tick.Skin("", isOn ? "activation" : "not_activation");
  tick.Hold("", "Push", 0);
}

}  // namespace game
