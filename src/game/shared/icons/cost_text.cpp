/*
 * Writes prices and amounts as rich text with their icons, gives the colours of item qualities,
 * and checks whether the player can pay a cost. The icon of a price comes from one lookup that
 * covers resources as well as items. CheckResourceEnough goes from the parts that cannot be made
 * up to those that can: it ends by paying, by a warning or by opening the window for missing
 * resources.
 */
#include "shared/icons/cost_text.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "host/node.h"
#include "records/player/data_resource.h"
#include "records/shop/data_shop.h"
#include "shared/dialogs/shortage.h"
#include "shared/dialogs/window_209_resource_not_enough.h"
#include "tables/ct_item.h"
#include "tables/ct_prop.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

// The colours are written as red, green, blue and alpha. `tag` is the markup that switches a rich
// text to a colour; left empty, it changes nothing.
struct QualityColors {
  uint32_t text = host::engine::white;
  uint32_t inBag = host::engine::white;
  std::string_view tag;
};

// The tag repeats the red, green and blue of `text`: 0x8AD653FF goes with "#8AD653". Whoever
// changes one has to change the other. A quality outside 1 to 6 is white without a tag.
QualityColors ColorsOf(int64_t quality) {
  switch (quality) {
    case 1: return {0x8AD653FF, 0x91C66AFF, "{C=#8AD653}"};
    case 2: return {0x65B1FFFF, 0x7DBDDEFF, "{C=#65B1FF}"};
    case 3: return {0xC088FFFF, 0xCF72FFFF, "{C=#C088FF}"};
    case 4: return {0xFF8E29FF, 0xFF7011FF, "{C=#ff8e29}"};
    case 5: return {0xFF5B4AFF, 0xFF5C5CFF, "{C=#ff5b4a}"};
    case 6: return {0xFFE746FF, 0xFFCE25FF, "{C=#ffe746}"};
    default: return {};
  }
}

// Resource icons and item ids go through the same switch. An item that has no case takes the
// picture of its row, and whatever is left gives "", which InlineIcon turns into no icon.
std::string GetResourcesIconPath(int64_t id) {
  switch (id) {
    case ResourceIcon::Gold: return "rich/btn_consume_11_gold.png";
    case ResourceIcon::Wood: return "rich/btn_consume_11_wood.png";
    case ResourceIcon::Oil: return "rich/btn_consume_11_oil.png";
    case ResourceIcon::Iron: return "rich/btn_consume_11_iron.png";
    case ResourceIcon::Contribution: return "rich/btn_consume_12_contribution.png";
    case ResourceIcon::Diamond: return "rich/btn_consume_11_diamond.png";
    case ResourceIcon::Munition: return "rich/btn_consume_12_munition.png";
    // Items that serve as money
    case 180140004: return "rich/btn_consume_12_integral_sss.png";
    case 161040001: return "rich/btn_consume_12_convert.png";
    case 161340004: return "rich/icon_lollipop_12.png";
    case 161340006: return "rich/btn_consume_12_millionaire_dice.png";
    case 161340010: return "rich/icon_nday1_currency_12.png";
  }
  const ct_item* item = IsItemId(id) ? Table<ct_item>().row(id) : nullptr;
  return item ? item->rich_icon : "";
}

// Doubled braces stand for single ones in the format, so "a.png" becomes "{T=a.png}".
std::string InlineIcon(std::string_view picture) { return picture.empty() ? "" : fmt::format("{{T={}}}", picture); }

/// For what no dialog can make up.
void TellWhatIsMissing(int64_t id) {
  // Items are dealt with before ToIconId, which is applied to resources only.
  if (IsItemId(id)) return Warn("loc_hero_reborn_item_not_enough", Local::GetItemName(id));
  switch (ToIconId(id)) {
    case ResourceIcon::Diamond: return host::DataPlayer::askPlayerWhetherBuyDiamond();
    case ResourceIcon::Contribution: return Warn("loc_server_guild_manage_msg_20020");
    case ResourceIcon::Token: return Warn("loc_token_pay_not_enough_tips");
    default: return Warn("loc_maze_power_not_enough_tips", GetResourceName(id));
  }
}

}  // namespace

std::string GetPriceText(Amount price, const PriceLook& look) {
  // Items and diamonds turn red when the player lacks them. Other resources do so only if the look
  // asks for it, and are otherwise white even when short.
  const bool isMarked = look.marksResources || IsItemId(price.id) || ToIconId(price.id) == ResourceIcon::Diamond;
  // The look's own icon goes before the one found by the id, and an empty one there means a price
  // without an icon. The colour stands ahead of the prefix, so it holds for that too.
  return fmt::format("{}{}{}{}", InlineIcon(look.icon ? *look.icon : GetResourcesIconPathByIdx(price.id)),
                     isMarked && !HasEnough(price) ? look.red : AmountColor::White, look.prefix,
                     look.hasSeparators ? FormatThousand(price.count) : std::to_string(price.count));
}

std::string GetAmountText(Amount amount) {
  return fmt::format("{}x{}", InlineIcon(GetResourcesIconPathByIdx(amount.id)), FormatThousand(amount.count));
}

// Takes any resource id that ToIconId can convert, whereas GetResourcesIconPath expects the
// converted one.
std::string GetResourcesIconPathByIdx(int64_t id) { return GetResourcesIconPath(ToIconId(id)); }

std::string_view GetResourcesSkinName(int64_t id) {
  switch (id) {
    case ResourceIcon::Gold: return "gold";
    case ResourceIcon::Wood: return "wood";
    case ResourceIcon::Oil: return "oil";
    case ResourceIcon::Iron: return "iron";
    default: return "";
  }
}

// Coins without a case share the last picture, so the result is never null.
const char* GetShopCoinIcon(int64_t itemId) {
  switch (itemId) {
    case ShopCoin::LuckMedal: return "rich/btn_consume_12_180140001.png";
    case ShopCoin::SilverKey: return "rich/btn_consume_12_draw_key_silver.png";
    case ShopCoin::SssPoint: return "rich/btn_consume_12_integral_sss.png";
    case ShopCoin::Expedition: return "rich/btn_consume_12_expedition.png";
    case ShopCoin::WarMerit: return "rich/btn_consume_12_warmerit_unpack.png";
    default: return "rich/level_label_hero_s_09.png";
  }
}

uint32_t GetItemQualityColor(int64_t quality) { return ColorsOf(quality).text; }
uint32_t GetBagQualityColor(int64_t quality) { return ColorsOf(quality).inBag; }
std::string_view GetItemQualityTag(int64_t quality) { return ColorsOf(quality).tag; }

void CheckResourceEnough(const std::vector<Amount>& cost, std::function<void(int64_t diamonds)> pay) {
  // These first: nobody should use up items for a price that he cannot pay in the end.
  for (const Amount& part : cost) {
    // Each part is measured by the total for its id and not by its own count: two parts of 30 of
    // the same item need 60, though 50 in the bag would cover either alone. Base resources are
    // passed over here, as the steps below can make up for them.
    if (IsBaseResource(part.id) || HasEnough({part.id, GetTotalCost(cost, part.id)})) continue;
    return TellWhatIsMissing(part.id);
  }
  const std::vector<Amount> shortParts = GetShortParts(cost);
  // Nothing is short, so the payment goes ahead at once and without diamonds.
  if (shortParts.empty()) return pay(0);
  // A shortfall larger than the player's maximum for that resource ends with a warning and never
  // reaches the window.
  if (std::ranges::any_of(shortParts, [](const Amount& part) { return part.count > GetPlayerMaxResource(part.id); })) {
    return Warn("loc_update_res_over_limited_tips");
  }
  // Once the window reports the cost as covered, the whole check runs again, since what the player
  // holds has changed in the meantime. The lambda copies `cost` and `pay`, because the window
  // outlives this call. If the player chooses diamonds instead, `pay` is called with their number.
  OpenWindow(
      ResourceNotEnoughParams{.cost = cost, .onCovered = [=] { CheckResourceEnough(cost, pay); }, .onDiamonds = pay});
}

bool CheckResourceEnough(const std::vector<Amount>& cost) {
  const auto isHeld = [&](const Amount& part) { return HasEnough({part.id, GetTotalCost(cost, part.id)}); };
  // Unlike the first loop of the other overload, this asks about base resources too, so true means
  // that everything is held now.
  if (std::ranges::all_of(cost, isHeld)) return true;
  // Called for its warning or its window; the payment is empty. Even if the player then covers the
  // cost, nothing is paid, and the caller has to be asked again.
  CheckResourceEnough(cost, [](int64_t) {});
  return false;
}

}  // namespace game
