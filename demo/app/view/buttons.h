/// Finds the buttons that answer. The small host has no layout files, so a button is wherever the game layer has said
/// what it does.
#pragma once
#include <optional>
#include <string>
#include <vector>
#include "host/anim_node.h"

namespace demo {

struct ButtonPlace {
  host::NEAnimNode* node;
  std::string type;
  std::string path;                       // of the node, from the window's root or from its row
  std::optional<int64_t> row;             // of the innermost list that it stands in, from 0
  std::optional<int64_t> id = {};         // to press it with, where the handler tells ids apart
  host::NEAnimNode* standsFor = nullptr;  // the tab or the cell that this id means, where that is known
  bool takesTaps = true;                  // false for one that is only held or dragged
};
/// At and below the visible nodes, from the top down; one for each id that a handler knows.
std::vector<ButtonPlace> ListButtons(host::engine::Node& root);

/// Tells several buttons of one type apart.
struct Which {
  int64_t id = 0;  // one that its handler knows, or the number of its cell
  std::optional<int64_t> row = {};
  std::string at = {};  // the end of its node's path, such as the cell of a grid
};
/// Those that fit; a cell that is asked for by its id is pressed at its row. Without a row, those outside lists come
/// alone if there are any; so do those that take taps.
std::vector<ButtonPlace> FindButtons(host::engine::Node& root, std::string_view type, const Which& which = {});

}  // namespace demo
