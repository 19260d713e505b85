/// What a gift or a task of an event gives, in the two layouts that only events have. Strips and lists of rewards that
/// other features show, too, are in shared/icons/reward_icons.h.
#pragma once
#include "shared/icons/reward_icons.h"

namespace game {

/// The row of a gift or a task with its icons side by side: "res_anim1" to "res_anim6" below the row's "res_anim",
/// whose button "daoju" shows the tip. `ShowRewardIcons(row, rewards, rewardRowPlaces);`
inline constexpr RewardPlaces rewardRowPlaces{
    .place = "res_anim/res_anim", .count = 6, .look = {.icon = "", .button = "daoju"}};

/// The contents of an upright card, below each other with names and numbers. A new drawing keeps the list's place.
void ShowPackContents(const Row& card, std::string_view path, std::vector<RewardEntry> rewards);

}  // namespace game
