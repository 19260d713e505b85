#include "shared/tips/choice_bubble.h"
#include "core/events.h"
#include "ui/tip.h"

namespace game {

void ShowChoiceBubble(const ChoiceBubble& bubble, const std::vector<BubbleChoice>& choices) {
  constexpr double buttonsApart = 35, nameAboveButtons = 24, lowestButton = 4;
  const double stack = buttonsApart * static_cast<double>(std::ssize(choices) - 1);  // from the first to the last
  const double height = stack + buttonsApart + bubble.margins;

  const Tip tip("popup_bubble_chat_player_head.ani");
  const bool opensUpwards = bubble.anchor.y + tip.PositionOf("bubble_bg").y - height < 0;
  tip.Play("", opensUpwards ? "Push2" : "Push");
  tip.Text("name_label", bubble.name);
  tip.Height("bubble_bg", height);
  if (opensUpwards) tip.Place("name_label", {tip.PositionOf("name_label").x, stack + nameAboveButtons});

  double y = opensUpwards ? lowestButton + stack : 0;
  for (const BubbleChoice& choice : choices) {
    const Row button(tip.Add("btn_slider", "popup_bubble_chat_player_head_btn.ani"), std::nullopt);
    button.Place("", {0, y});
    button.Skin("btn_anim", choice.skin);
    button.Text("btn_anim/btn_label", choice.label);
    button.OnButton("queren", [run = choice.run] {
      run();
      PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
    });
    y -= buttonsApart;
  }
  tip.ShowAt(bubble.anchor, {.tipsBg = bubble.staysWhenTouched ? "bubble_bg" : "", .levels = 1});
}

}  // namespace game
