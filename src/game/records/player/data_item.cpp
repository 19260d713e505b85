/*
 * Keeps the player's bag and the separate list of alliance items, and answers what is owned.
 * Changes to the bag go through Store, which drops used-up items and gives new ones a serial, and
 * GetItemList sorts by that serial. Alliance items are found by their own id and stay sorted by
 * expiry. Using an item sends a request; the award and the price are booked only when the reply
 * brings an award.
 */
#include "records/player/data_item.h"
#include <algorithm>
#include "core/events.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/tables.h"
#include "protocol/module_33_bag.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"
#include "tables/ct_item.h"

namespace game {

ItemStore& gItemData = NewRecord<ItemStore>();

namespace {

/// The "item_para4" of a gift pack of the alliance.
constexpr int64_t corpsItemMark = 4;

bool HasItemOfType(std::string_view itemType) {
  // Being in the map is enough to be owned, because Store erases whatever falls to 0.
  return std::ranges::any_of(Table<ct_item>().rows(&ct_item::item_type, itemType),
                             [](const ct_item* row) { return gItemData.items.contains(row->ID); });
}

/// Every count is written here, so that none of 0 or below is ever kept.
void Store(const ItemRecord& item) {
  if (item.count <= 0) {
    gItemData.items.erase(item.itemId);
    return;
  }
  // A known item keeps its serial and thus its place in GetItemList; a new one takes the next
  // number. An item that was used up and comes back counts as new and moves to the end.
  const OwnedItem* before = FindOrNull(gItemData.items, item.itemId);
  OwnedItem owned{item, before ? before->serial : ++gItemData.lastSerial};
  owned.count = codec::BoundQuantity(item.count);
  gItemData.items[item.itemId] = owned;
}

// Items that expire first come first; those with equal times keep their order.
void SortCorpsItems() { std::ranges::stable_sort(gItemData.corpsItems, {}, &AllianceItemRecord::expireTime); }

Amount PriceOf(const ItemUse& use) {
  if (use.useDiamond) return {ResourceIcon::Diamond, Table<ct_item>().at(use.itemId).item_price};
  return {use.itemId, use.useCount};
}

// Without an award nothing is spent and onDone is not called, so callers can't take onDone as a
// sign that any reply has come.
void FinishUse(const std::optional<Award>& award, const std::vector<Amount>& price, const Action& onDone) {
  if (!award) return;
  HandleRewardData(*award);
  SpendPrice(price);
  if (onDone) onDone();
}

}  // namespace

bool IsCorpsItem(int64_t itemId) {
  const ct_item* row = Table<ct_item>().row(itemId);
  return row && row->item_para4 == corpsItemMark;
}

const ItemRecord* GetItemData(int64_t itemId) { return FindOrNull(gItemData.items, itemId); }

int64_t GetItemNum(int64_t itemId) {
  const ItemRecord* item = GetItemData(itemId);
  return item ? item->count : 0;
}

std::vector<ItemRecord> GetItemList() {
  std::vector<const OwnedItem*> owned;
  // The map's own order says nothing about when an item was gained, so pointers are collected and
  // sorted by serial before the records are copied.
  for (const auto& [itemId, item] : gItemData.items) owned.push_back(&item);
  std::ranges::sort(owned, {}, &OwnedItem::serial);
  std::vector<ItemRecord> items;
  for (const OwnedItem* item : owned) items.push_back(*item);
  return items;
}

bool IsHasBuildingSpeedItem() { return HasItemOfType("build_speedup") || HasItemOfType("all_speedup"); }

std::vector<ItemRecord> ToItemRecords(const std::vector<Amount>& items) {
  std::vector<ItemRecord> records;
  for (const Amount& item : items) records.push_back({.itemId = item.id, .count = item.count});
  return records;
}

void UpdatePlayerItems(const std::vector<ItemRecord>& items, std::vector<AllianceItemRecord> corpsItems) {
  // This replaces the whole store, so old items can't survive a full list. Store then hands out
  // serials in the order of the reply. No event is pushed here.
  gItemData = {.corpsItems = std::move(corpsItems)};
  for (const ItemRecord& item : items) Store(item);
  SortCorpsItems();
}

void UpdateOneItem(const ItemRecord& item) {
  Store(item);
  PushEvent(EVENT_TYPE::e_event_type_items_updated);
}

void ModifyItemNum(int64_t itemId, int64_t change, bool isQuiet) {
  // Alliance items are not counted in this map, so a change to one ends here, without an event.
  if (IsCorpsItem(itemId)) return;
  if (const ItemRecord* owned = GetItemData(itemId)) {
    // With 5 owned, a change of -2 stores 3, while -5 or -7 makes Store erase the item. The status
    // is passed on, so a changed count does not mark the item as new.
    Store({.itemId = itemId, .count = owned->count + change, .status = owned->status});
  } else if (change > 0) {
    Store({.itemId = itemId, .count = change, .status = ItemStatus::New});
  } else {
    logger::warn("使用道具出错：无法找到道具 {}", itemId);  // no error: the rest of the reply must still be applied
  }
  if (!isQuiet) PushEvent(EVENT_TYPE::e_event_type_items_updated);
}

void ClearItemStatus(int64_t itemId) {
  if (ItemRecord* item = FindOrNull(gItemData.items, itemId)) item->status = ItemStatus::Seen;
}

void ClearCorpsItemStatus(int64_t id) {
  const auto item = std::ranges::find(gItemData.corpsItems, id, &AllianceItemRecord::id);
  if (item != gItemData.corpsItems.end()) item->status = ItemStatus::Seen;
}

void AddOneCorpsItem(const AllianceItemRecord& item) {
  // Deleting first keeps each id in the list once, with the newest record winning.
  DeleteOneCorpsItem(item.id);  // the bag's reply may have listed it already
  gItemData.corpsItems.push_back(item);
  SortCorpsItems();
  PushEvent(EVENT_TYPE::e_event_type_items_updated);
}

void DeleteOneCorpsItem(int64_t id) {
  // No event is pushed here; callers that need a refresh push it themselves, as AddOneCorpsItem
  // does.
  std::erase_if(gItemData.corpsItems, [id](const AllianceItemRecord& item) { return item.id == id; });
}

void RequestUseItem(const ItemUse& use, Action onDone) {
  const Protocol3301 request{
      .itemId = use.itemId, .useCount = use.useCount, .index = use.index, .useDiamond = use.useDiamond};
  // The price is fixed when the request is sent and captured by value, since the reply comes after
  // this call has returned.
  const auto onReply = [price = PriceOf(use), onDone](const Protocol3301Reply& reply) {
    FinishUse(reply.award, {price}, onDone);
  };
  if (use.blocksScreen) {
    SendOnce(request, onReply);
  } else {
    SendOnceQuietly(request, onReply);
  }
}

void RequestUseItems(const std::map<int64_t, int64_t>& useItems, Action onDone) {
  Protocol3303 request;
  std::vector<Amount> price;
  // The request and the price are filled from the same entries, so what is spent on the reply
  // matches what was asked for.
  for (const auto& [itemId, count] : useItems) {
    request.useItems[itemId] = count;
    price.push_back({itemId, count});
  }
  SendOnce(request, [price, onDone](const Protocol3303Reply& reply) { FinishUse(reply.award, price, onDone); });
}

}  // namespace game
