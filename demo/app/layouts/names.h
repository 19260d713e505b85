/// Whose the names in the layout files are. Most come with the game's art and tables: demo/layouts/game.txt has them,
/// without their numbers. The rest we have chosen, so a host's files lack them: demo/layouts/own.txt has each with its
/// layout and its place there. Only that file says so.
#pragma once
#include "demo/app/layouts/needs.h"

namespace demo {

/// Whether own.txt has the name that is needed: of a skin, an animation or a button, or else of the node itself.
bool IsOwnName(const LayoutNeed& need);

// As lines of own.txt

/// Those that stand in neither file.
std::set<std::string> FindNewNames(const LayoutNeeds& needs);
/// Our own that the game no longer asks for.
std::set<std::string> FindUnusedNames(const LayoutNeeds& needs);

}  // namespace demo
