/*
 * Walks the visible part of a node tree, parents before children, and notes each button with its
 * path and list row. A search makes that list afresh and strikes out what does not fit.
 */
#include "demo/app/buttons.h"
#include "demo/app/looks.h"
#include "host/scroll_slider.h"
#include "ui/buttons.h"

namespace demo {
namespace {

void Collect(host::engine::Node& node, const std::string& path, std::optional<int64_t> row,
             std::vector<ButtonPlace>& places) {
  // Leaves out everything below a hidden node too.
  if (!IsInSight(node)) return;
  if (const auto* list = dynamic_cast<host::GUIScrollSlider*>(&node)) {
    // Inside a row the path starts anew, so it is relative to the row's item, and a list within a
    // row replaces the outer row number.
    for (const auto& shown : list->getRowsOnScreen()) Collect(*shown.item, "", shown.number, places);
    return;
  }
  if (auto* layout = dynamic_cast<host::NEAnimNode*>(&node)) {
    for (std::string& type : game::GetButtonTypes(*layout)) places.push_back({layout, std::move(type), path, row});
  }
  for (const auto& child : node.getChildren()) {
    // A node without a name adds no slash: "a", "" and "b" give "a/b".
    const char* separator = path.empty() || child->getName().empty() ? "" : "/";
    Collect(*child, path + separator + child->getName(), row, places);
  }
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
  const auto isInList = [](const ButtonPlace& place) { return place.row.has_value(); };
  // Buttons outside lists take precedence. If a row was asked for, only buttons in lists are left
  // by now, and they stay.
  if (!std::ranges::all_of(places, isInList)) std::erase_if(places, isInList);
  return places;
}

}  // namespace demo
