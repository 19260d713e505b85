#pragma once
#include "ui/window.h"

namespace game {

/// A window that takes the lower edge of the screen, over its whole width. `Base` is WindowBase or a Window with its
/// parameters.
template <class Base> class BottomStrip : public Base {
 protected:
  using Base::Base;

  /// Its touches end at `height`. The list "slider" is centred, however wide it is.
  void StandAtBottom(double height) {
    const Offset center = GetScreenCenter();  // from which a window's root is placed
    this->Place("", {0, -center.y});
    this->Anchor("slider", {0.5, 0});
    this->SetClickBoundBoxSizeCenter(GetScreenSize().width, height, {0, height / 2 - center.y});
  }
};

}  // namespace game
