/*
 * Makes one command, as text, out of what is on the screen at this moment. SomeInput tries the
 * kinds of move one after another, each behind a throw of the dice, and a helper that finds
 * nothing to act on answers nullopt, which lets the next kind have its turn. Nothing is kept
 * between calls. All helpers draw from the caller's dice, so a throw added or moved changes every
 * later move of the same seed.
 */
#include "demo/app/random/moves.h"
#include "core/scenes.h"
#include "demo/app/random/texts.h"
#include "demo/app/targets.h"
#include "host/scroll_slider.h"
#include "host/small/world/world_map.h"
#include "host/widgets.h"

namespace demo {
namespace {

using Move = std::optional<std::string>;

/// The type first, or the icons of a long list would be all that is ever pressed.
Move SomeButton(Dice& dice) {
  // With 50 buttons of one type and a single one of another, the single one is still picked about
  // half of the time. The map is sorted by type, so equal screens give equal picks.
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
  // A list without rows can only be scrolled up or down, as there is no row to draw. Rows count
  // from 0 but "nth" from 1, and the first list goes without it: index 2 gives "nth 3".
  const int64_t rows = lists[static_cast<size_t>(index)]->getRowCount();
  const std::string how =
      rows > 0 && dice.OneIn(2) ? fmt::format("row {}", dice.Below(rows)) : dice.Pick({"up", "down", "down"});
  return fmt::format("scroll {}{}", how, index > 0 ? fmt::format(" nth {}", index + 1) : "");
}

Move SomeTyping(Dice& dice) {
  const auto boxes = std::ssize(InSight<host::engine::EditBox>(WindowsInReach()));
  if (boxes == 0) return std::nullopt;
  const int64_t box = dice.Between(1, boxes);
  const std::string text = dice.OneIn(10) ? std::string(brokenText) : TextOfPlayer(dice);
  return fmt::format("type box {} \"{}\"", box, text);
}

std::string SomePoint(Dice& dice) {
  const host::Size screen = host::engine::Screen::visibleSize();
  // Drawn in a statement of its own, because the order in which arguments are evaluated is not
  // fixed: with both draws inside the call, x and y could change places between compilers.
  const int64_t x = dice.Below(static_cast<int64_t>(screen.width));
  return fmt::format("{} {}", x, dice.Below(static_cast<int64_t>(screen.height)));
}

/// Mostly one where something stands.
std::string SomePlaceOfScene(Dice& dice) {
  std::vector<std::string> places;
  for (const StandingBuilding& building : BuildingsOfScene()) places.push_back(fmt::format("building {}", building.id));
  for (const auto* node : IsOnMap() ? InSight<host::NEAnimNode>(WindowsInReach()) : std::vector<host::NEAnimNode*>()) {
    const auto point = ScreenPointOnMap(*node);
    if (point && IsOnScreen(*point)) places.push_back(fmt::format("{:.0f} {:.0f}", point->x, point->y));
  }
  // Without any place the dice are not thrown here, and a point anywhere on the screen is taken.
  return places.empty() || dice.OneIn(4) ? SomePoint(dice) : dice.Pick(places);
}

std::string SomeMoveInScene(Dice& dice) {
  const auto& levels = host::small::worldMap.levels;
  if (!levels.empty() && game::IsInScene(host::SCENE_TYPE::SCENE_WORLD_MAP) && dice.OneIn(2)) {
    return fmt::format("tap level {}", dice.Pick(levels).ctCloudId);
  }
  if (dice.OneIn(8)) return fmt::format("zoom {}", dice.Pick({"in", "out", "out", "0.1"}));
  const std::string place = SomePlaceOfScene(dice);
  return dice.OneIn(4) ? fmt::format("drag {} to {}", place, SomePoint(dice)) : "tap " + place;
}

/// From a button or from anywhere.
std::string SomeDrag(Dice& dice) {
  // Falls back to a point when no button is in reach, so a drag can always be made.
  const auto somewhere = [&] {
    const Move button = dice.OneIn(4) ? std::nullopt : SomeButton(dice);
    return button ? *button : SomePoint(dice);
  };
  const std::string from = somewhere();
  if (dice.OneIn(4)) return fmt::format("tap {} for 2", from);
  const char* holding = dice.OneIn(4) ? " for 1" : "";
  return fmt::format("drag {}{} to {}", from, holding, somewhere());
}

}  // namespace

Move SomePress(Dice& dice) {
  const Move button = SomeButton(dice);
  return button ? Move("press " + *button + (dice.OneIn(6) ? " twice" : "")) : std::nullopt;
}

std::string SomeInput(Dice& dice) {
  // Once a move is found, the checks for it come before the throws, so no further dice are used
  // up.
  Move move;
  if (dice.OneIn(4)) move = SomeTyping(dice);
  if (!move && dice.OneIn(8)) move = SomeScroll(dice);
  if (!move && !CoverOfScene() && dice.OneIn(3)) move = SomeMoveInScene(dice);
  if (!move && dice.OneIn(12)) move = SomeDrag(dice);
  // The throw leaves the back key and the touch outside a chance even while buttons are in reach.
  // Without a button they are all that remains.
  if (!move && !dice.OneIn(12)) move = SomePress(dice);
  return move ? *move : dice.Pick({"back", "touch outside"});
}

}  // namespace demo
