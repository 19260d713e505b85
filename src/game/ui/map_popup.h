#pragma once
#include "ui/window.h"

namespace game {

/// A card that stands on a map. A touch beside it closes it as it begins, and goes on to the map, where it may open the
/// next one.
template <class Params> class MapPopup : public Window<Params> {
 protected:
  explicit MapPopup(const char* layout) : Window<Params>(layout) {}

 private:
  bool OnTouchBegan(Offset position) override {
    if (this->IsInClickBoundBox(position)) return true;
    this->GoBack();
    return false;
  }
};

}  // namespace game
