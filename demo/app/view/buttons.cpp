/*
 * Walks the visible nodes and lists each button that the game layer has given them, then narrows
 * the list by type, row, path and id. Collect() does the walking, and FindButtons() the narrowing,
 * in an order that matters: each preference is applied to what the step before has left.
 */
#include "demo/app/view/buttons.h"
#include <utility>
#include "demo/app/view/looks.h"
#include "host/scroll_slider.h"
#include "ui/buttons.h"

namespace demo {
namespace {

void Collect(host::engine::Node& node, const std::string& path, std::optional<int64_t> row,
             std::vector<ButtonPlace>& places) {
  if (!IsInSight(node)) return;
  if (const auto* list = dynamic_cast<host::GUIScrollSlider*>(&node)) {
    // The path starts anew in a row, and an inner list replaces the row number of the outer one.
    // Rows off the screen are not listed.
    for (const auto& shown : list->getRowsOnScreen()) Collect(*shown.item, "", shown.number, places);
    return;
  }
  if (auto* layout = dynamic_cast<host::NEAnimNode*>(&node)) {
    for (game::KnownButton& button : game::GetButtons(*layout)) {
      if (button.standsFor && !IsInSight(*button.standsFor)) continue;
      if (!IsButtonInLook(*layout, button.type)) continue;
      places.push_back({layout, std::move(button.type), path, row, button.id, button.standsFor, button.takesTaps});
    }
  }
  for (const auto& child : node.getChildren()) {
    const char* separator = path.empty() || child->getName().empty() ? "" : "/";
    Collect(*child, path + separator + child->getName(), row, places);
  }
}

void MoveToRow(ButtonPlace& place) {
  const auto cell = place.id ? std::nullopt : game::FindButtonCell(*place.node);
  if (!cell) return;
  // The cell's row becomes what is pressed, and the node that was found is kept as what it stands
  // for.
  place.standsFor = std::exchange(place.node, cell->row);
  place.id = cell->number;
}

/// Without an id, those that need none come alone if there are any.
void KeepId(std::vector<ButtonPlace>& places, int64_t id) {
  // Must come before the comparison: a button without an id gets its cell's number here and can
  // then match.
  if (id != 0) std::ranges::for_each(places, MoveToRow);
  const auto differs = [id](const ButtonPlace& place) { return place.id.value_or(0) != id; };
  if (id != 0 || !std::ranges::all_of(places, differs)) std::erase_if(places, differs);
}

}  // namespace

std::vector<ButtonPlace> ListButtons(host::engine::Node& root) {
  std::vector<ButtonPlace> places;
  Collect(root, "", std::nullopt, places);
  return places;
}

std::vector<ButtonPlace> FindButtons(host::engine::Node& root, std::string_view type, const Which& which) {
  std::vector<ButtonPlace> places = ListButtons(root);
  std::erase_if(places, [&](const ButtonPlace& place) {
    return place.type != type || (which.row && place.row != which.row) || !place.path.ends_with(which.at);
  });
  KeepId(places, which.id);
  if (std::ranges::any_of(places, &ButtonPlace::takesTaps)) std::erase_if(places, std::not_fn(&ButtonPlace::takesTaps));
  const auto isInList = [](const ButtonPlace& place) { return place.row.has_value(); };
  // Buttons in rows are dropped only if at least one stands outside a list.
  if (!std::ranges::all_of(places, isInList)) std::erase_if(places, isInList);
  return places;
}

}  // namespace demo
