/*
 * Draws one content of a box in a cell that can look like a prop or like a hero. ShowBoxReward
 * lets the type held in the entry choose between the two Draw overloads, and each sets the cell's
 * skin before it fills the icon.
 */
#include "shared/icons/box_reward.h"
#include "records/player/reward_box.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

void Draw(const RewardEntry& reward, const Row& cell) {
  cell.Skin("", "prop");
  ShowRewardIcon(cell, reward, {.icon = "item_prop", .button = "prop"});
}

void Draw(const RewardHero& hero, const Row& cell) { ShowRewardHero(hero, cell); }

}  // namespace

void ShowRewardHero(const RewardHero& hero, const Row& cell) {
  const View head = cell.At("item_hero");
  cell.Skin("", "hero");
  // Copies the id instead of referring to `hero`, which may no longer exist when the tap comes.
  cell.OnButton("hero", [head, modelId = hero.heroModelId] { ShowHeroTips(head, modelId); });
  ShowHeroHeadIcon(head, {.heroModelId = hero.heroModelId, .level = hero.level, .star = hero.star});
}

void ShowBoxReward(const BoxRewardEntry& entry, const Row& cell) {
  // Hidden here and not in ShowRewardHero, which also serves layouts that lack this node.
  cell.Show("name_label", false);
  // A further type in the variant does not compile until it has a Draw of its own.
  std::visit([&](const auto& content) { Draw(content, cell); }, entry.data);
}

}  // namespace game
