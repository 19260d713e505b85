/*
 * Draws rewards into icons and gives each a button that opens its tip. Numbered places, strips and
 * named rows all go through ShowRewardIcon, while experience has a shorter path of its own.
 */
#include "shared/icons/reward_icons.h"
#include "host/globle_func.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"

namespace game {

std::string ShowRewardIcon(const Row& place, const RewardEntry& reward, const RewardIconLook& look) {
  const View icon = place.At(look.icon);
  // The tip gets a copy of its own, so that dropping the count there leaves the number on the
  // icon.
  RewardEntry explained = reward;
  if (!look.tipHasCount) explained.rewardCount.reset();
  place.OnButton(look.button, [icon, explained] { ShowRewardItemView(icon, explained); });
  RewardEntry shown = reward;
  // The look's skin only fills a gap: a reward that brings its own keeps it.
  if (shown.skin.empty()) shown.skin = look.skin;
  return UpdateRewardIcon(icon, shown);
}

void ShowExpIcon(const Row& place, int64_t amount, const RewardIconLook& look) {
  const View icon = place.At(look.icon);
  place.OnButton(look.button, [icon, amount] { ShowExpTips(icon, amount); });
  UpdateExpIcon(icon, amount);
}

void ShowRewardIcons(const Row& row, const std::vector<RewardEntry>& rewards, const RewardPlaces& places) {
  const int64_t shown = std::min<int64_t>(std::ssize(rewards), places.count);
  for (int64_t number = 1; number <= places.count; ++number) {
    const Row place = row.Cell(places.place, number);
    place.Show("", number <= shown);
    // With three rewards reversed, place 1 takes index 2 and place 3 takes index 0. With eight
    // rewards and six places it starts at index 5, so the last two are still left out.
    if (number <= shown) ShowRewardIcon(place, rewards[places.isReversed ? shown - number : number - 1], places.look);
  }
}

void ShowRewardStrip(const Row& row, std::string_view path, std::vector<RewardEntry> rewards,
                     const RewardStrip& strip) {
  // In a width of 300, four icons of 50 leave 100, which centring turns into an offset of 50.
  // Eight icons leave -100: the list scrolls and starts at 0.
  const double spare = row.SizeOf(path).width - strip.iconWidth * std::ssize(rewards);
  const ListLayout layout{.row = strip.icon,
                          .rowHeight = strip.iconWidth,
                          .isSideways = true,
                          .canScroll = spare < 0,
                          .offset = {.x = strip.isCentred ? std::max(spare, 0.0) / 2 : 0}};
  row.ShowList(path, layout, std::move(rewards), [skin = strip.skin](const RewardEntry& reward, const Row& cell) {
    ShowRewardIcon(cell, reward, {.skin = skin});
  });
}

void DrawNamedReward(const RewardEntry& reward, const Row& row) {
  const View line = row.At("res_anim");
  line.Text("name_label", ShowRewardIcon(row, reward, {.icon = "res_anim/prop_anim", .button = "res"}));
  line.Text("number_label", reward.rewardCount ? "x" + host::GlobleFunc::FormatThousand(*reward.rewardCount) : "");
}

}  // namespace game
