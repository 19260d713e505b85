/// The fixture of the bag's tests.
#pragma once
#include "core/enums.h"
#include "host/small/runtime.h"
#include "host/small/screen/node_tree.h"
#include "protocol/module_33_bag.h"
#include "records/player/item_kinds.h"
#include "records/shop/data_bag.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_item.h"
#include "tests/records/equipment/equipment.h"
#include "tests/support/screens.h"

namespace game {

/// A player of level 1 with a storage of 10,000 and an empty bag. Equipment opens at level 15.
struct BagGame : EquipmentGame {
  static constexpr int64_t equipLevel = 15;
  static constexpr int64_t singleUse = 2;  // as a `button_status`

  BagGame() {
    GivenRows<ct_function_unlock>(
        {{.ID = FUNC_UNLOCK_TYPE::heroEquip, .unlock = 1, .unlock_para = equipLevel, .open = 1}});
    host::small::Player& player = host::small::player;
    player.level = 1;
    player.maxGold = player.maxWood = player.maxOil = player.maxIron = 10'000;
  }

  /// The row of an item that can be used 99 at a time. Its rank is its id.
  static ct_item ItemOf(BagLabel label, int64_t itemId, int64_t effect = 0, int64_t amount = 0) {
    return {.ID = itemId,
            .item_effect = effect,
            .item_para1 = amount,
            .button_status = ItemButton::Batch,
            .item_rank = itemId,
            .item_label = static_cast<int64_t>(label),
            .batch_limited = 99};
  }
  static void Own(const ct_item& row, int64_t count = 1, int64_t status = ItemStatus::Seen) {
    AddRows<ct_item>({row});
    UpdateOneItem({.itemId = row.ID, .count = count, .status = status});
  }

  static Seen Window() { return Seen(WindowId::PlayerBag); }
  static Seen Panel() { return Window().At("res_specifics"); }
  static void Open(int64_t tab = 1) {
    OpenWindow(WindowId::PlayerBag);
    ChooseTab(tab);
  }
  static void ChooseTab(int64_t tab) { Window().Press("tab", {.id = tab}); }
  /// From 0.
  static Seen Cell(int64_t position) {
    return Window().Row(position / 4, "slider").At(fmt::format("item{}", position % 4 + 1));
  }
  static std::string SelectedName() { return Panel().Text("nameLabel"); }
  static host::engine::EditBox& CountBox() {
    return *host::small::FindAll<host::engine::EditBox>(Panel().Node()).at(0);
  }
  static std::string Count() { return CountBox().getText(); }
};

}  // namespace game
