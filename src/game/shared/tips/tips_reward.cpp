/// What a reward is: an icon, a name and a description, and below them the contents of a box.
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/player/reward_box.h"
#include "shared/icons/box_reward.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_item.h"
#include "tables/ct_prop.h"

namespace game {
namespace {

constexpr std::string_view board = "tips_bg", icon = "itemAnim";
constexpr Offset topRight{1, 1}, bottomRight{1, 0};
constexpr double headHeight = 70;  // of an item's tip without a list

// The frame

Tip MakeRewardTip(std::string_view name, std::string_view description) {
  Tip tip("tips_common_reward_prop.ani");
  tip.Play("", "item");
  tip.Text("name_label", name);
  tip.Text("descLabel", description);
  return tip;
}

double WidthNeeded(const Tip& tip) { return tip.SizeOf(board).width + GetUnsafeMargins().width; }

/// The tip extends to the left of its point. Without room there, it goes to the right of the icon.
Offset PointBeside(const Tip& tip, const View& parent) {
  Offset point = parent.OnScreen();
  if (point.x < WidthNeeded(tip)) point.x += tip.SizeOf(board).width;
  return point;
}

Offset PointAbove(const Tip& tip, const View& parent) {
  return KeepOnScreen(PointBeside(tip, parent), {.above = tip.SizeOf(board).height});
}

Offset PointBelow(const Tip& tip, const View& parent) {
  return KeepOnScreen(PointBeside(tip, parent), {.below = tip.SizeOf(board).height + GetUnsafeMargins().height});
}

/// A tip that is opened from another one hangs down from its point.
bool IsOpenedFromTip() { return IsWindowShow(WindowId::FloatingLayer); }

// Items

/// "" for a quality without one.
std::string_view GetItemQualityBgSkinName(int64_t quality) {
  constexpr std::string_view skins[] = {"green", "blue", "purple", "orange", "red", "gold"};
  return quality >= 1 && quality <= std::ssize(skins) ? skins[quality - 1] : "";
}

std::string DescribeItem(const ct_item& item) {
  if (!IsCorpsItem(item.ID)) return Local::GetItemDesc(item.ID);
  const std::string lifetime = fmt::format("{}:00:00", GetCorpsConstValue(CORPS_CONST_KEY::gift_expire_time));
  return Local::GetItemDesc(item.ID, {TextOf(item.item_para1), lifetime});
}

/// Lists the contents of a box, and makes the tip as high as they need.
void ListContents(const Tip& tip, std::vector<BoxRewardEntry> contents) {
  constexpr int cells = 5, rowsInSight = 2;
  constexpr double rowHeight = 50, roomPerRow = 58, maxHeight = 200, maxRise = 134;
  const int64_t rows = (std::ssize(contents) + cells - 1) / cells;
  tip.Height(board, std::min(headHeight + rows * roomPerRow, maxHeight));
  tip.Show("slider", rows > 0);
  if (rows == 0) return;
  for (const char* part : {"res", "slider"}) tip.Move(part, {.y = std::min(rows * roomPerRow, maxRise)});
  const ListLayout layout{.row = "package_prop_1_5line_tips.ani",
                          .rowHeight = rowHeight,
                          .cells = cells,
                          .cell = "item",
                          .canScroll = rows > rowsInSight};
  tip.ShowList("slider", layout, std::move(contents), ShowBoxReward);
}

// Experience

void ShowExperience(const Tip& tip, const View& parent) {
  const TipRoom room{.left = WidthNeeded(tip), .above = tip.SizeOf(board).height};
  tip.ShowAt(KeepOnScreen(parent.OnScreen(), room), {.levels = 1});
}

}  // namespace

void ShowRewardItemView(const View& parent, const RewardEntry& reward) {
  if (IsItemId(reward.rewardId)) return ShowItemTips(parent, reward.rewardId, reward.rewardCount);
  ShowResourceTips(parent, {reward.rewardId, reward.rewardCount.value_or(0)});
}

void ShowItemTips(const View& parent, int64_t itemId, std::optional<int64_t> count) {
  const ct_item* item = Table<ct_item>().row(itemId);
  if (!item) return;
  const bool isBox = IsBoxEffect(item->item_effect);
  const Tip tip = MakeRewardTip(Local::GetItemName(itemId), DescribeItem(*item));
  UpdateItemIcon(tip.At(icon), {.itemId = itemId, .count = count});
  if (const std::string_view skin = GetItemQualityBgSkinName(item->item_quality); !skin.empty()) tip.Skin("", skin);
  tip.Anchor(board, isBox || IsOpenedFromTip() ? topRight : bottomRight);
  ListContents(tip, GetRewardBoxCfg(item->item_effect, item->item_para1));
  tip.ShowAt(isBox ? PointBelow(tip, parent) : PointAbove(tip, parent), {.tipsBg = board, .levels = 3});
}

void ShowResourceTips(const View& parent, Amount resource) {
  const ct_prop* row = Table<ct_prop>().row(ToIconId(resource.id));
  if (!row) return;
  const Tip tip = MakeRewardTip(tr(row->prop_name), tr(row->prop_desc));
  UpdateResourcesIcon(tip.At(icon), resource);
  tip.Skin("", "green");
  if (IsOpenedFromTip()) tip.Anchor(board, topRight);
  tip.ShowAt(PointAbove(tip, parent), {.levels = 3});
}

void ShowExpTips(const View& parent, int64_t amount) {
  const Tip tip = MakeRewardTip(tr("loc_player_exp"), tr("loc_player_exp_intro"));
  UpdateExpIcon(tip.At(icon), amount);
  ShowExperience(tip, parent);
}

void ShowBattlePassExpTips(const View& parent, int64_t amount) {
  const Tip tip = MakeRewardTip(tr("loc_battle_pass_exp"), tr("loc_battle_pass_exp_desc"));
  UpdateBattlePassExpIcon(tip.At(icon), amount);
  ShowExperience(tip, parent);
}

void ShowWeaponTips(const View& parent, int64_t groupId) {
  const std::optional<EntityData> weapon = GetEntityDataModel(groupId, host::DataPlayer::GetNationType());
  if (!weapon) return;
  const Tip tip = MakeRewardTip(tr(weapon->namekey), tr(weapon->note));
  tip.At(icon).Picture("super_weapon/super_weapon_icon", fmt::format("{}_bg.png", weapon->model_icon));
  tip.At(icon).Show("super_weapon/new", false);
  tip.Skin("", "super_weapon");
  tip.ShowAt(PointAbove(tip, parent), {.levels = 1});
}

}  // namespace game
