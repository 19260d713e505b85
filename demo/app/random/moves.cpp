#include "demo/app/random/moves.h"
#include "demo/app/random/texts.h"
#include "demo/app/targets.h"
#include "host/scroll_slider.h"
#include "host/widgets.h"

namespace demo {
namespace {

using Move = std::optional<std::string>;

/// The type first, or the icons of a long list would be all that is ever pressed.
Move SomeButton(Dice& dice) {
  std::map<std::string, std::vector<std::pair<ButtonPlace, host::ScriptLayer*>>> byType;
  for (const auto& window : WindowsInReach()) {
    for (const ButtonPlace& place : ListButtons(*window)) byType[place.type].emplace_back(place, window.get());
  }
  if (byType.empty()) return std::nullopt;
  const auto [place, window] = dice.Pick(dice.Pick(byType).second);
  return WordsFor(place, *window);
}

Move SomeScroll(Dice& dice) {
  const auto lists = InSight<host::GUIScrollSlider>(WindowsInReach());
  if (lists.empty()) return std::nullopt;
  const int64_t index = dice.Below(std::ssize(lists));
  const int64_t rows = lists[static_cast<size_t>(index)]->getRowCount();
  const std::string how =
      rows > 0 && dice.OneIn(2) ? fmt::format("row {}", dice.Below(rows)) : dice.Pick({"up", "down", "down"});
  return fmt::format("scroll {}{}", how, index > 0 ? fmt::format(" nth {}", index + 1) : "");
}

Move SomeTyping(Dice& dice) {
  const auto boxes = std::ssize(InSight<host::engine::EditBox>(WindowsInReach()));
  if (boxes == 0) return std::nullopt;
  const int64_t box = dice.Between(1, boxes);
  return fmt::format("type box {} \"{}\"", box, OddText(dice));
}

}  // namespace

Move SomePress(Dice& dice) {
  const Move button = SomeButton(dice);
  return button ? Move("press " + *button + (dice.OneIn(6) ? " twice" : "")) : std::nullopt;
}

std::string SomeInput(Dice& dice) {
  Move move;
  if (dice.OneIn(4)) move = SomeTyping(dice);
  if (!move && dice.OneIn(8)) move = SomeScroll(dice);
  if (!move && !dice.OneIn(12)) move = SomePress(dice);
  return move ? *move : dice.Pick({"back", "touch outside"});
}

}  // namespace demo
