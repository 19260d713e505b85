/*
 * Draws items, resources, experience and equipment on one kind of icon node and mostly returns the
 * name of what it drew. Each drawing sets the skin, frame, picture and amount, then hides the
 * optional parts, and last shows again those that it needs. This order lets a node be used again
 * for another kind without keeping marks from the last one. UpdateRewardIcon is the entry for a
 * reward and decides by its id between item and resource.
 */
#include "shared/icons/icons.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/globle_func.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/player/item_kinds.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_equip_chip.h"
#include "tables/ct_equip_elite.h"
#include "tables/ct_item.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

/// `item_para4` of ct_item: what the corner of the icon says.
namespace Corner {
constexpr int64_t Nothing = 0, Amount = 1, Duration = 2, Experience = 3, AllianceGift = 4;
}

// Every icon. The node may have shown another kind before, so each kind writes all that any other does.

/// 0 is the neutral one.
void DrawFrame(const View& icon, int64_t quality) {
  // The frames lie in a row by quality: 0 uses texture 100 and quality 3 uses 103.
  constexpr int64_t neutralFrame = 100;
  icon.Node("baseIcon").changeTexture(neutralFrame + quality);
}

/// An empty text hides the amount.
void DrawAmount(const View& icon, std::string_view text) {
  icon.Show("amount", !text.empty());
  icon.Text("amount", text);
}

std::string AmountText(int64_t amount, bool isRed) {
  // The colour is markup at the start of the text, so the label itself needs no tint.
  return fmt::format("{}{}", isRed ? AmountColor::LightRed : AmountColor::White, FormatThousand(amount));
}

// Has to run before DrawCorner, DrawStatus, DrawHeroCorner and the red dot of DrawLevelIcon, which
// show some of these parts again.
void HideItemParts(const View& icon) {
  for (const char* part : {"info", "new", "reddot", "hero"}) icon.Show(part, false);
  // Asked for first, as a layout may come without it.
  if (icon.Has("progress")) icon.Show("progress", false);
}

// Items

void DrawCorner(const View& icon, const ct_item& row) {
  // An alliance gift has a value of its own in the table but, like an item with nothing to say, no
  // corner.
  icon.Show("info", row.item_para4 != Corner::Nothing && row.item_para4 != Corner::AllianceGift);
  const auto write = [&](std::string_view text) { icon.Text("info/infoLabel", text); };
  switch (row.item_para4) {
    case Corner::Amount: return write(FormatThousand(row.item_para1));
    case Corner::Duration:
      // For this kind the parameter is a number of seconds, and is written as a time.
      return write(
          Local::FormatRestTime(seconds(row.item_para3), Local::TIME_PRECISION::SEC, Local::TIME_FORMAT::LONG));
    case Corner::Experience: return write(FormatThousand(row.item_para1) + tr("loc_item_title_exp"));
  }
}

void DrawStatus(const View& icon, int64_t status) {
  // The status is a single value, so the red dot and the new mark exclude each other.
  icon.Show("reddot", status == ItemStatus::RedPoint);
  ShowNewMark(icon, status == ItemStatus::New);
}

void DrawFragmentProgress(const View& icon, const ct_item& row) {
  constexpr double fullWidth = 46;
  constexpr uint32_t red = 0xD94B4BFF, green = 0x56A92EFF;
  const int64_t owned = GetItemNum(row.ID);
  const auto needed = static_cast<int64_t>(row.item_para2);
  // This also covers a need of 0, which any number owned fulfils, so the width below is never
  // divided by 0.
  const bool isComplete = owned >= needed;
  // The progress takes the place of the amount, so this must come after the DrawAmount of
  // UpdateItemIcon.
  icon.Show("amount", false);
  icon.Show("progress", true);
  icon.Text("progress/progress_label", fmt::format("{}/{}", owned, needed));
  // With 30 of 80 owned the bar is 46 * 30 / 80 = 17.25 wide. From the needed number on it stays
  // at 46, however many there are.
  icon.Width("progress/progress_bar", isComplete ? fullWidth : fullWidth * owned / needed);
  icon.Tint("progress/progress_bar", isComplete ? green : red);
}

void DrawHeroCorner(const View& icon, const ct_item& row, bool showFragmentProgress) {
  const bool isFragment = IsFragmentEffect(row.item_effect);
  // For any other item the hero part stays hidden, as HideItemParts left it.
  if (!isFragment && row.item_effect != ItemEffect::HeroCard) return;
  icon.Show("hero", true);
  // Fragments and hero cards keep their star in different columns: a fragment in item_para3, where
  // GetShardStar reads it too, and a card in item_para1.
  ShowHeroStars(icon.At("hero"), {.star = isFragment ? row.item_para3 : row.item_para1, .canRise = true});
  if (isFragment && showFragmentProgress) DrawFragmentProgress(icon, row);
}

// Resources and experience

/// "" for one that has none.
std::string_view PictureOfResource(int64_t resource) {
  switch (ToIconId(resource)) {
    case ResourceIcon::Gold: return "ui_package/pack_icon_gold.png";
    case ResourceIcon::Wood: return "ui_package/pack_icon_wood.png";
    case ResourceIcon::Oil: return "ui_package/pack_icon_oil.png";
    case ResourceIcon::Iron: return "ui_package/pack_icon_iron.png";
    case ResourceIcon::Contribution: return "ui_package/pack_icon_corps_contribution.png";
    case ResourceIcon::Diamond: return "ui_package/pack_icon_diamond.png";
    case ResourceIcon::Munition:
    case ResourceIcon::Token: return "ui_package/pack_icon_munition.png";
    default: return "";
  }
}

// Resources and experience have no quality, so they get a fixed background here instead of a frame
// by DrawFrame.
void DrawPlainIcon(const View& icon, std::string_view picture, std::string_view amount) {
  icon.Skin("", "reward");
  icon.Picture("baseIcon", "ui_package/pack_dikuang2.png");
  icon.Picture("resIcon", picture);
  DrawAmount(icon, amount);
  HideItemParts(icon);
}

// Equipment

void DrawLevelIcon(const View& icon, int64_t quality, std::string_view picture, const LevelIcon& look) {
  icon.Skin("", look.skin);
  DrawFrame(icon, quality);
  icon.Picture("resIcon", picture, CommanderTexPool);
  // Equipment writes its level where other icons have their amount.
  DrawAmount(icon, tr("loc_hero_level", look.level));
  HideItemParts(icon);
  // Stands after HideItemParts, which has just hidden the red dot.
  icon.Show("reddot", look.redDot);
}

}  // namespace

std::string UpdateRewardIcon(const View& icon, const RewardEntry& reward) {
  // A reward without a count is drawn as a resource of 0, which shows no amount.
  if (!IsItemId(reward.rewardId)) return UpdateResourcesIcon(icon, {reward.rewardId, reward.rewardCount.value_or(0)});
  // The count is passed on as an optional: without one the item shows no amount, while a count of
  // 0 is written out.
  ItemIcon item{.itemId = reward.rewardId, .count = reward.rewardCount};
  // An empty skin in the reward leaves the default of ItemIcon in place.
  if (!reward.skin.empty()) item.skin = reward.skin;
  return UpdateItemIcon(icon, item);
}

std::string UpdateItemIcon(const View& icon, const ItemIcon& item) {
  // An id without a row is drawn from a blank row, so the lines below need no check for null.
  const ct_item& row = RowOrBlank<ct_item>(item.itemId);
  const bool isCollected = item.skin == "collected";
  icon.Skin("", item.skin);
  // With the skins "collected" and "hui" the frame is neutral, whatever the item's quality.
  DrawFrame(icon, isCollected || item.skin == "hui" ? 0 : row.item_quality);
  icon.Picture("resIcon", row.item_icon, CommanderBGTexPool);
  // A collected item gives up its amount and has a text in its "collect_label" instead.
  DrawAmount(icon, item.count && !isCollected ? AmountText(*item.count, item.countIsRed) : "");
  if (isCollected) icon.Text("collect_label", tr("loc_shop_item_name_month_card_reward_got"));
  HideItemParts(icon);
  DrawCorner(icon, row);
  if (row.button_status > ItemButton::None) DrawStatus(icon, item.status);
  // Comes last because the fragment's progress hides the amount drawn above.
  DrawHeroCorner(icon, row, item.showFragmentProgress);
  return Local::GetItemName(item.itemId);
}

std::string UpdateResourcesIcon(const View& icon, Amount resource, bool isAmountRed) {
  DrawPlainIcon(icon, PictureOfResource(resource.id),
                resource.count > 0 ? AmountText(resource.count, isAmountRed) : "");
  return GetResourceName(resource.id);
}

std::string UpdateExpIcon(const View& icon, int64_t amount) {
  // Experience is written without separators or colour markup, and unlike a resource it shows its
  // amount even at 0.
  DrawPlainIcon(icon, "ui_package/pack_icon_xp.png", std::to_string(amount));
  return tr("loc_player_exp");
}

std::string UpdateBattlePassExpIcon(const View& icon, int64_t amount) {
  DrawPlainIcon(icon, "ui_package/pack_icon_battlepass_exp.png", std::to_string(amount));
  return tr("loc_battle_pass_exp");
}

void UpdateEliteArmyEquipIcon(const View& icon, int64_t baseId, const LevelIcon& look) {
  // The levels of a piece follow one another in the table from level 1 at `baseId`: with a base of
  // 500, level 3 is row 502.
  const ct_equip_elite& row = RowOrBlank<ct_equip_elite>(baseId + look.level - 1);
  DrawLevelIcon(icon, row.quality, row.icon, look);
}

void UpdateEquipChipIcon(const View& icon, const ct_equip_chip& chip, const LevelIcon& look) {
  DrawLevelIcon(icon, chip.quality, chip.icon, look);
}

void ShowNewMark(const View& icon, bool isNew) {
  icon.Show("new", isNew);
  // The text is written only when the mark is seen; a hidden one keeps its old text.
  if (isNew) icon.Text("new/wenzi", tr("loc_base_upgrade_new"));
}

}  // namespace game
