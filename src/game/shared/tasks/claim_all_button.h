#pragma once
#include "ui/view.h"

namespace game {

/// The button under a list of tasks that claims all at once. It is grey, and does nothing, while none can be claimed.
class ClaimAllButton {
 public:
  ClaimAllButton(Screen& screen, std::function<bool()> canClaim, Action claim);
  void Draw() const;

 private:
  Screen& screen_;
  const std::function<bool()> canClaim_;
};

}  // namespace game
