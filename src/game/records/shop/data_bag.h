/// The bag: the player's items and equipment as its tabs list them, their marks, and the use of an item. It has no
/// record of its own: it reads those of records/player/data_item.h and records/equipment/data_equip.h.
#pragma once
#include <set>
#include "records/equipment/data_equip.h"
#include "records/player/data_item.h"

namespace game {

/// The tabs. `item_label` of ct_item names one of the first four.
enum class BagLabel { Resources = 1, AddSpeed = 2, Hero = 3, Other = 4, Equip = 5 };
/// The tabs that the player has, in the order in which they stand.
std::vector<BagLabel> GetBagLabels();

/// All that the player has of one item, or a single gift pack of the alliance.
struct BagItem {
  struct Id {
    int64_t itemId;
    int64_t giftId = 0;  // tells the packs of one item apart
    bool operator==(const Id&) const = default;
  };
  Id id;
  int64_t count;
  int64_t status;                          // an ItemStatus
  std::optional<seconds> expireTime = {};  // of a gift pack
};
/// The items of a tab, by their rank. Gift packs that have expired and items that ct_item lacks are left out.
std::vector<BagItem> GetBagItems(BagLabel label);
/// Says in the log which items the bag leaves out because ct_item lacks them.
void LogUnknownBagItems();
/// When the next gift pack leaves the bag. No event tells of that.
std::optional<seconds> GetNextGiftExpiry();

/// The worn pieces first, then by level and by score.
std::vector<Equip> GetBagEquips();

// The marks on new items

/// How many marks a tab has. Only those on items that can be used count.
int64_t CountBagMarks(BagLabel label);
/// Takes all marks off the items of a tab. False when there were none.
bool ClearTabFlags(BagLabel label);
/// Tells the server of the tabs that were cleared, if any. The reply pushes e_event_type_items_updated.
void RequestClearTabFlags(const std::set<BagLabel>& labels);

// Using. The way of the player, with its checks and questions, is UseItem of screens/shop/bag/item_use.h.

/// How many the player can use at once: no more than he has, one use allows and the storage has room for; but at least
/// 1, as he may choose to overfill it.
int64_t GetMaxUsableNum(const BagItem& item);
/// Blocks the screen, and shows the award of a box. Unlike RequestUseItem it pays for a reply without an award, too:
/// energy comes without one. `index` is what the player has chosen of a box, from 0.
void RequestUseBagItem(int64_t itemId, int64_t useCount, const std::vector<int64_t>& index = {});

}  // namespace game
