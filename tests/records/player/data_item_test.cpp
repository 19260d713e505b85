/*
 * Checks the bag: how replies, single updates and local changes alter the counts, which of them
 * send an event, and what using an item costs. Ordinary items and the alliance's gift packs are
 * kept in two lists with rules of their own, the first in order of arrival and the second in order
 * of expiry. The cases go from plain changes to a full use of an item, where the award, the cost
 * and the callback follow the server's answer.
 */
#include "records/player/data_item.h"
#include "protocol/module_33_bag.h"
#include "tables/ct_item.h"
#include "tests/support/game.h"

namespace game {
namespace {

// unlisted has no row in the item table, which must not keep it from being counted.
constexpr int64_t ticket = 101, chest = 102, giftPack = 103, speedUp = 104, unlisted = 999;
constexpr auto itemsUpdated = EVENT_TYPE::e_event_type_items_updated;

// An item_para4 of 4 marks a gift pack. The three speed-up items have consecutive ids, with the
// one for training last.
struct Bag : Game {
  Bag() {
    GivenRows<ct_item>({{.ID = ticket},
                        {.ID = chest, .item_price = 30},
                        {.ID = giftPack, .item_para4 = 4},
                        {.ID = speedUp, .item_type = "build_speedup"},
                        {.ID = speedUp + 1, .item_type = "all_speedup"},
                        {.ID = speedUp + 2, .item_type = "train_speedup"}});
  }
};

Numbers CorpsItemIds() {
  Numbers ids;
  for (const AllianceItemRecord& item : gItemData.corpsItems) ids.push_back(item.id);
  return ids;
}

// Both lists are replaced, so the empty second one removes the gift pack. The speed-up without a
// count is dropped instead of being kept at 0.
TEST_CASE_FIXTURE(Bag, "the bag's reply replaces all items silently, and keeps none without a count") {
  UpdatePlayerItems({{.itemId = ticket, .count = 5}}, {{.id = 1}});
  UpdatePlayerItems({{.itemId = chest, .count = 2}, {.itemId = speedUp}}, {});

  CHECK(GetItemNum(ticket) == 0);
  CHECK(GetItemNum(chest) == 2);
  CHECK(GetItemData(speedUp) == nullptr);
  CHECK(gItemData.corpsItems.empty());
  CHECK(CountEvents(itemsUpdated) == 0);
}

// Here the count is absolute: 5, then 3. The removal of a chest that was not in the bag still
// sends its event, which makes four for four calls.
TEST_CASE_FIXTURE(Bag, "the server's word adds, replaces and removes an item, and is always passed on") {
  UpdateOneItem({.itemId = ticket, .count = 5, .status = ItemStatus::New});
  const ItemRecord replacement{.itemId = ticket, .count = 3, .status = ItemStatus::RedPoint};
  UpdateOneItem(replacement);
  CHECK(*GetItemData(ticket) == replacement);

  UpdateOneItem({.itemId = ticket});
  UpdateOneItem({.itemId = chest});
  CHECK(gItemData.items.empty());
  CHECK(CountEvents(itemsUpdated) == 4);
}

// The status is New when the first pieces arrive and Seen once viewed; later pieces do not make
// the item new again.
TEST_CASE_FIXTURE(Bag, "an item is new only when the player had none, and goes with its last piece") {
  ModifyItemNum(ticket, 2);
  CHECK(GetItemData(ticket)->status == ItemStatus::New);
  CHECK(CountEvents(itemsUpdated) == 1);

  ClearItemStatus(ticket);
  ModifyItemNum(ticket, 3, /*isQuiet=*/true);
  CHECK(*GetItemData(ticket) == ItemRecord{.itemId = ticket, .count = 5, .status = ItemStatus::Seen});
  // The quiet change sends no event, and neither does clearing the status.
  CHECK(CountEvents(itemsUpdated) == 1);

  SUBCASE("exactly") { ModifyItemNum(ticket, -5); }
  // Taking 6 from 5 removes the item just as taking 5 does, so a count below 0 is not stored.
  SUBCASE("more than there is") { ModifyItemNum(ticket, -6); }
  CHECK(GetItemData(ticket) == nullptr);
}

TEST_CASE_FIXTURE(Bag, "neither spending nor viewing an item that is not owned creates it or raises an error") {
  ModifyItemNum(ticket, -1);
  ModifyItemNum(ticket, 0);
  ClearItemStatus(ticket);
  CHECK(gItemData.items.empty());
}

// Gift packs have a list of their own, so counting them here as well would show them twice.
TEST_CASE_FIXTURE(Bag, "a gift pack of the alliance is not counted, an item that the table lacks is") {
  ModifyItemNum(giftPack, 1);
  CHECK(GetItemNum(giftPack) == 0);
  CHECK(CountEvents(itemsUpdated) == 0);

  ModifyItemNum(unlisted, 1);
  CHECK(GetItemNum(unlisted) == 1);
}

// Packs are sorted by expiry, 10s, 20s, 30s, and not by id. Adding pack 3 again replaces it.
TEST_CASE_FIXTURE(Bag, "gift packs stay in the order of their expiry, each of them once") {
  UpdatePlayerItems({}, {{.id = 1, .expireTime = 30s}, {.id = 2, .expireTime = 10s}});
  CHECK(CorpsItemIds() == Numbers{2, 1});

  AddOneCorpsItem({.id = 3, .expireTime = 20s});
  AddOneCorpsItem({.id = 3, .expireTime = 20s});
  CHECK(CorpsItemIds() == Numbers{2, 3, 1});

  ForgetEvents();
  DeleteOneCorpsItem(3);
  // Deleting an unknown pack changes nothing, and deleting a known one sends no event.
  DeleteOneCorpsItem(7);
  CHECK(CorpsItemIds() == Numbers{2, 1});
  CHECK(CountEvents(itemsUpdated) == 0);
}

// Ids 104 and 105 are the building and general speed-ups. Training items and items without a row
// do not help.
TEST_CASE_FIXTURE(Bag, "construction is sped up by its own items and by the general ones") {
  for (const int64_t itemId : {speedUp, speedUp + 1, speedUp + 2, unlisted}) {
    CAPTURE(itemId);
    UpdatePlayerItems({{.itemId = itemId, .count = 1}}, {});
    CHECK(IsHasBuildingSpeedItem() == (itemId <= speedUp + 1));
  }
}

// The setup runs anew before each subcase. The callback notes how many tickets there are when it
// is called, which shows both how often it ran and whether the award was in the bag by then.
TEST_CASE_FIXTURE(Bag, "using an item") {
  UpdatePlayerItems({{.itemId = chest, .count = 5}}, {});
  host::small::player.diamond = 100;
  const Protocol3301Reply threeTickets{.award = Award{.items = {{.itemId = ticket, .count = 3}}}};
  Numbers ticketsWhenDone;
  const Action onDone = [&] { ticketsWhenDone.push_back(GetItemNum(ticket)); };

  SUBCASE("gives the award and takes the items, once for a double tap") {
    // The second tap must not send a second request while the first one waits. The chests stay at
    // 5 until the answer.
    for (int tap = 0; tap < 2; ++tap) RequestUseItem({.itemId = chest, .useCount = 2, .index = {0}}, onDone);
    CHECK_FALSE(IsScreenBlocked());
    CHECK(GetItemNum(chest) == 5);

    CHECK(Answer<Protocol3301>(threeTickets) == Protocol3301{.itemId = chest, .useCount = 2, .index = {0}});
    CHECK(WaitingRequests().empty());
    CHECK(GetItemNum(chest) == 3);
    CHECK(host::small::player.diamond == 100);
    CHECK(ticketsWhenDone == Numbers{3});
  }
  // The price of 30 is taken once although two are used: 100 becomes 70, and the chests are not
  // touched.
  SUBCASE("with diamonds takes the price of one and leaves the bag") {
    RequestUseItem({.itemId = chest, .useCount = 2, .useDiamond = true});
    CHECK(Answer<Protocol3301>(threeTickets).useDiamond);
    CHECK(host::small::player.diamond == 70);
    CHECK(GetItemNum(chest) == 5);
  }
  SUBCASE("goes through even if the server has taken the items meanwhile") {
    RequestUseItem({.itemId = chest, .useCount = 5}, onDone);
    // An update without a count removes the chests, so at the answer there is nothing left to
    // take. The award and the callback must come all the same.
    UpdateOneItem({.itemId = chest});
    Answer<Protocol3301>(threeTickets);
    CHECK(ticketsWhenDone == Numbers{3});
  }
  // A reply without an award is treated as no use at all: the chests stay and the callback is not
  // called.
  SUBCASE("costs nothing without an award") {
    RequestUseItem({.itemId = chest}, onDone);
    Answer<Protocol3301>();
    CHECK(GetItemNum(chest) == 5);
    CHECK(ticketsWhenDone.empty());
  }
}

// A new count keeps an item's place, but one that fell to 0 has left: 901 returns at the end.
TEST_CASE_FIXTURE(Game, "items stay in the order in which the player got them") {
  UpdatePlayerItems({{903, 1}, {901, 1}, {902, 1}}, {});
  UpdateOneItem({903, 7});
  UpdateOneItem({901, 0});
  UpdateOneItem({901, 2});
  CHECK(GetItemList() == std::vector<ItemRecord>{{903, 7}, {902, 1}, {901, 2}});
}

}  // namespace
}  // namespace game
