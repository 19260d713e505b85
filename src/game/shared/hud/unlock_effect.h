/// When the popup of a new function closes, a spark flies to the button that leads there.
#pragma once
#include "ui/window.h"

namespace game {

/// `eff_target` of the function that was announced last.
struct UnlockTarget {
  enum Kind { Button = 1, IconOfBar = 2 } kind;
  std::string path;  // of the button or the bar, from the window's root
  std::string skin;  // by which the icon is found
};

/// Nothing when the function's button is not in this window.
std::optional<UnlockTarget> GetUnlockTarget(WindowId window);
/// The spark flies from the origin of the screen's layout to the middle of the node.
void PlayUnlockStartEff(Screen& screen, const View& target);

}  // namespace game
