/// A function of the game, as the popups that announce one show it.
#pragma once
#include "core/text/localization.h"
#include "tables/ct_function_unlock.h"
#include "ui/texture_pool.h"
#include "ui/view.h"

namespace game {

inline void DrawFunctionEntry(const View& entry, const ct_function_unlock& function) {
  entry.Picture("icon", function.func_icon, CommanderTexPool);
  entry.Text("name_label", tr(function.func_name));
  entry.Text("desc_label", tr(function.func_intro));
}

}  // namespace game
