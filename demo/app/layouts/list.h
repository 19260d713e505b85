/// `./run --layouts`: what a layout file must have to serve the game layer.
#pragma once
#include <iosfwd>
#include <string_view>
#include "demo/app/layouts/needs.h"

namespace demo {

/// The layouts with the word in their names, each as a tree:
///
///     popup_411.ani*  button xiayige            the layout's name, as we have chosen it
///       left*
///         tag_anim1-6*  skin label1-6           six nodes
///           name_label  text                    in each of them
void PrintLayouts(std::ostream& output, const LayoutNeeds& needs, std::string_view word = "");

/// Plays the game, and prints what it needs. The number of a window plays that one alone, which takes no time.
void ListLayouts(std::ostream& output, std::string_view word);

}  // namespace demo
