/*
 * Decides what happens when the player uses an item of the bag. UseItem looks up the item's row,
 * sends a box with a choice to the picking window and a resource to the storage check, and passes
 * the rest to a dispatch by effect, which requests the use, opens a window or jumps elsewhere.
 * Items other than resources must pass the level check first.
 */
#include "screens/shop/bag/item_use.h"
#include "core/among.h"
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/toast.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "records/player/data_resource.h"
#include "records/player/item_kinds.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "screens/shop/bag/window_302_item_use_fragment.h"
#include "screens/shop/bag/window_933_box_select.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_item.h"

namespace game {
namespace {

/// The effects that the server alone carries out.
constexpr int64_t serverEffects[] = {13, 14, 15};

/// The effects of items that are spent elsewhere, with the row of ct_jump that leads there.
constexpr struct {
  // UseByEffect takes the first match, so a second entry for the same effect would never be
  // reached.
  int64_t effect, jumpId;
} effectLinks[] = {{17, 17}, {23, 48}, {24, 49}, {25, 50}, {26, 51}};

// The count the player set in the bag is not passed on, since the picking window asks for it
// again. The callback hears the new count before the request goes out.
void ChooseFromBox(int64_t itemId, std::function<void(int64_t)> onCountChosen) {
  const auto open = [itemId, onCountChosen](const std::vector<int64_t>& indexes, int64_t count) {
    onCountChosen(count);
    RequestUseBagItem(itemId, count, indexes);
  };
  OpenWindow(BoxSelectParams{.itemId = itemId, .onConfirm = open});
}

/// Only the greatest count is checked: a smaller one always fits into the storage.
void UseResource(const BagItem& item, const ct_item& row, int64_t count) {
  // Bundled as an action because it runs either at once or later from the dialog. It holds copies
  // of the id and the count, so it does not depend on the references given to this function.
  const Action use = [itemId = row.ID, count] { RequestUseBagItem(itemId, count); };
  if (count < GetMaxUsableNum(item)) return use();

  const int64_t resource = row.item_effect;
  if (IsBaseResource(resource) && !IsPlayerResourceUnlocked(resource)) {
    return Inform("loc_res_unlocked_tips", Local::GetResourceNameByIcon(ToIconId(resource)));
  }
  // With 900 in store, a limit of 1000 and four packs of 50, the overflow is 900 + 200 - 1000 =
  // 100. The dialog names that amount, and the request goes out only on OK. An exact fit gives 0
  // and needs no question.
  const int64_t overflow = GetPlayerResource(resource) + row.item_para1 * count - GetPlayerMaxResource(resource);
  if (overflow <= 0 || !IsBaseResource(resource)) return use();
  OpenWindow(ConfirmDialogParams{.content = tr("loc_res_limited", overflow), .onOK = use});
}

/// Whether the player's level allows him to open the box. If not, a toast says so.
bool CheckLevel(const ct_item& row) {
  // Only a random_box reads item_para2 as a level, and reaching that level exactly is enough.
  // Other items use the same column differently, for instance as the number of shards for a hero,
  // so the type must be tested along with it.
  const auto needed = static_cast<int64_t>(row.item_para2);
  if (row.item_type != "random_box" || needed <= host::DataPlayer::GetPlayerLevel()) return true;
  Warn("loc_rice_noodle_player_level", needed);
  return false;
}

void OpenRecruitment(int64_t ticketId) {
  constexpr int64_t commonPool = 1, rarePool = 2;
  const bool isRare = ticketId == ITEM_TYPES::item_commander_recruit_rare;
  OpenWindow(HeroesRecruitParams{.selectPoolId = isRare ? rarePool : commonPool});
}

// Here item_para2 is the number of shards that one hero takes. The dialog opens only if at least
// one hero can be made.
void OfferHeroForFragments(const ct_item& row) {
  if (GetItemNum(row.ID) >= static_cast<int64_t>(row.item_para2)) return OpenWindow(ItemUseFragmentParams{row.ID});
  Warn("loc_shard_compose_item_not_enough");
}

/// An effect that is named nowhere here does nothing.
void UseByEffect(const ct_item& row, int64_t count) {
  // Each case returns, so only effects without a case get to the two lists below.
  switch (row.item_effect) {
    case ItemEffect::HeroGrowth: return OpenWithResourcesBar(WindowId::HeroList);
    case ItemEffect::RecruitTicket: return OpenRecruitment(row.ID);
    case ItemEffect::HeroFragment:
    case ItemEffect::RandomHeroFragment: return OfferHeroForFragments(row);
    case ItemEffect::DropBag:
    case ItemEffect::MapEnergy: return RequestUseBagItem(row.ID, count);
  }
  if (IsAmong(row.item_effect, serverEffects)) return RequestUseBagItem(row.ID, count);
  for (const auto& [effect, jumpId] : effectLinks) {
    if (effect == row.item_effect) return JumpToManager(jumpId);
  }
}

}  // namespace

void UseItem(const BagItem& item, int64_t count, std::function<void(int64_t)> onCountChosen) {
  const ct_item& row = Table<ct_item>().at(item.id.itemId);
  const bool isResource = row.item_label == static_cast<int64_t>(BagLabel::Resources);
  // An item without a button is ignored silently, while a level that is too low has already been
  // reported by CheckLevel.
  if (row.button_status == ItemButton::None || (!isResource && !CheckLevel(row))) return;
  if (row.item_effect == ItemEffect::RewardBag) return ChooseFromBox(row.ID, std::move(onCountChosen));
  // UseResource reads item_effect as the number of a resource, UseByEffect as the kind of effect.
  // The label therefore has to decide which of them gets the row.
  isResource ? UseResource(item, row, count) : UseByEffect(row, count);
}

}  // namespace game
