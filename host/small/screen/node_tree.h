/// Reading back what a tree of nodes shows.
#pragma once
#include "host/scroll_slider.h"

namespace host::small {

/// Visible, like every node above it.
bool IsShown(const engine::Node& node);

/// All nodes of a kind below a node, hidden ones too, each before those below it: `FindAll<engine::EditBox>(root)`.
template <class Kind> std::vector<Kind*> FindAll(const engine::Node& node) {
  std::vector<Kind*> found;
  for (const auto& child : node.getChildren()) {
    if (auto* match = dynamic_cast<Kind*>(child.get())) found.push_back(match);
    for (Kind* below : FindAll<Kind>(*child)) found.push_back(below);
  }
  return found;
}

/// Null for a row that is not on the screen.
NEAnimNode* RowOnScreen(const GUIScrollSlider& list, int64_t row);

/// What is to be added to a node's line; mostly nothing.
using NodeNote = std::function<std::string(const engine::Node& node)>;
/// False leaves a node out, as if it were hidden.
using NodeFilter = std::function<bool(const engine::Node& node)>;
/// The visible nodes that say something, a line each:
///
///     shop.ani  animation appear
///       title/title_label  "Shop"
///       slider/list  2 of 40
///         row 0  skin sold_out
///           icon  picture items/wood.png
///         row 1
std::string DescribeTree(const engine::Node& root, const NodeNote& note = {}, const NodeFilter& filter = {});

}  // namespace host::small
