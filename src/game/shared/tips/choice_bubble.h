/// The bubble beside a player's head, with a button for each thing that can be done with him.
#pragma once
#include "ui/view.h"

namespace game {

struct BubbleChoice {
  std::string label;
  Action run;  // then the bubble closes
  const char* skin = "blue_xc1";
};

struct ChoiceBubble {
  Offset anchor;                  // on the screen
  PlayerText name = {};           // of whom it is about
  double margins = 30;            // by which it is higher than its buttons
  bool staysWhenTouched = false;  // beside its buttons
};
/// It hangs down from its anchor, or stands on it where the screen ends below.
void ShowChoiceBubble(const ChoiceBubble& bubble, const std::vector<BubbleChoice>& choices);

}  // namespace game
