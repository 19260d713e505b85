/// Where a script of the text tables runs: a Lua state that reaches nothing outside itself and always comes to an end.
#pragma once
#include <stdexcept>
#include "core/core.h"

struct lua_State;

namespace game {

/// Calls `work` in a new state, which has the text, number and table operations, and is gone afterwards. An error of
/// the script, or its taking too much memory or too many steps, is raised as a std::runtime_error.
void RunInSandbox(const std::function<void(lua_State*)>& work);

}  // namespace game
