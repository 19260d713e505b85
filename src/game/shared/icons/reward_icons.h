/// Rewards as icons in the places of a layout, or in a list that scrolls. A tap on one shows its tip. They stand in a
/// row of a list, in a tip, or in a part of a screen: `ShowRewardIcons(Row(At("reward_own_anim"), *this), rewards);`
#pragma once
#include "ui/lists/list.h"

namespace game {

struct RewardIconLook {
  std::string_view icon = "item1";   // the icon's node; "" where the place is the icon
  std::string_view button = "item";  // the type of its button
  std::string_view skin = "reward";  // of an item without its own: "effects" can be claimed, "reward_complete" was
  bool tipHasCount = true;
};
/// Shows one reward, in a place that the caller has chosen: one of several is a Row::Cell. Returns its name.
std::string ShowRewardIcon(const Row& place, const RewardEntry& reward, const RewardIconLook& look = {});
/// The player's experience, which is no RewardEntry.
void ShowExpIcon(const Row& place, int64_t amount, const RewardIconLook& look = {});

struct RewardPlaces {
  std::string_view place = "prop_anim";  // the nodes of this name followed by 1, 2, …
  int64_t count = 6;                     // of them: those left over are hidden, and further rewards are not shown
  bool isReversed = false;               // the last that is shown comes first
  RewardIconLook look = {};
};
/// A button of the row whose id is the number of a place counts for that place. So pass the node that has the buttons,
/// and where the places lie deeper, their whole path: `{.place = "reward_prop/reward_anim"}`.
void ShowRewardIcons(const Row& row, const std::vector<RewardEntry>& rewards, const RewardPlaces& places = {});

struct RewardStrip {
  double iconWidth = 50;
  std::string skin = "reward";
  bool isCentred = false;                            // while all of them fit
  const char* icon = "btn_package_prop_single.ani";  // the layout of each
};
/// Shows them side by side, in a list that fills the node.
void ShowRewardStrip(const Row& row, std::string_view path, std::vector<RewardEntry> rewards,
                     const RewardStrip& strip = {});
/// For a list that shows them below each other, with names and numbers.
void DrawNamedReward(const RewardEntry& reward, const Row& row);

}  // namespace game
