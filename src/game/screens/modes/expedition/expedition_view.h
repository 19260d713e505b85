/// What the expedition's windows have in common.
#pragma once
#include "ui/view.h"

namespace game {

inline constexpr Size expeditionPopupBox{366, 248};

/// A level by its place in the land, and the items that it gives: "id,count|id,count".
void ShowExpeditionLevel(Screen& popup, int64_t order, std::string_view items, const char* iconSkin = "reward");

}  // namespace game
