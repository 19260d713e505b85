/// What the game layer asks of a host's layout files. Nobody keeps that list: the small host grows every node that it
/// is asked for, so playing the game shows them all.
#pragma once
#include <filesystem>
#include <set>
#include <string>
#include "core/windows.h"

namespace demo {

class Console;

/// One thing that one node of a layout file must have.
struct LayoutNeed {
  std::string layout, path;  // "popup_411.ani", "left/back_btn"; the empty path is the root
  std::string kind, name;    // "skin" and "gold"; a text has no name, and a node that is only placed or hidden no kind
  auto operator<=>(const LayoutNeed&) const = default;
};
using LayoutNeeds = std::set<LayoutNeed>;

/// Of a window with its tabs and rows, and of what else its buttons bring up.
LayoutNeeds FindLayoutNeeds(Console& console, game::WindowId window);
/// Of what a session comes by.
LayoutNeeds FindLayoutNeeds(Console& console, const std::filesystem::path& session);
/// Of the whole game: plays all examples and sessions in copies of the console's world, on all cores.
LayoutNeeds FindLayoutNeeds(Console& console);

}  // namespace demo
