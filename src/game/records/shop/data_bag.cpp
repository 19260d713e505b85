/*
 * Builds one list of the player's items and unexpired alliance gift packs from gItemData at each
 * call, and derives tabs, marks and the next expiry from it. No result is kept between calls, so a
 * change in the item records shows at the next question. Only gift packs carry an expireTime, and
 * that is how the later steps tell the two sources apart. Equipment takes a path of its own
 * through gEquipData. Using an item changes the records only once the reply is there.
 */
#include "records/shop/data_bag.h"
#include <algorithm>
#include "core/events.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/timeutils.h"
#include "protocol/module_33_bag.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_resource.h"
#include "records/player/item_kinds.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_item.h"

namespace game {
namespace {

/// The items, then the gift packs that have not expired, the next to expire first.
std::vector<BagItem> GetOwnedItems() {
  std::vector<BagItem> owned;
  owned.reserve(gItemData.items.size() + gItemData.corpsItems.size());
  for (const ItemRecord& item : GetItemList()) owned.push_back({{item.itemId}, item.count, item.status});
  for (const AllianceItemRecord& gift : gItemData.corpsItems) {
    // Rounding down ends a pack up to a second early: with an expiry of 100.9 s it counts as 100 s
    // and is gone as soon as Now() is 100 s.
    const seconds end = std::chrono::floor<seconds>(gift.expireTime);
    if (end > timeutils::Now()) owned.push_back({{gift.itemId, gift.id}, 1, gift.status, end});
  }
  return owned;
}

/// Null for an item of another tab, or of none.
const ct_item* FindRowIn(BagLabel label, const BagItem& item) {
  const ct_item* row = Table<ct_item>().row(item.id.itemId);
  // Equip is ruled out here because it is no label of ct_item, so GetBagItems and CountBagMarks
  // find nothing for that tab.
  return row && label != BagLabel::Equip && row->item_label == static_cast<int64_t>(label) ? row : nullptr;
}

bool HasGoods(const Award& award) { return !award.items.empty() || !award.resources.empty() || !award.heroes.empty(); }

}  // namespace

std::vector<BagLabel> GetBagLabels() {
  using enum BagLabel;
  if (IsFuncOpen(FUNC_UNLOCK_TYPE::heroEquip)) return {Resources, AddSpeed, Hero, Equip, Other};
  return {Resources, AddSpeed, Hero, Other};
}

std::vector<BagItem> GetBagItems(BagLabel label) {
  std::multimap<int64_t, BagItem> byRank;  // equal ones stay in their order
  for (const BagItem& item : GetOwnedItems()) {
    if (const ct_item* row = FindRowIn(label, item)) byRank.emplace(row->item_rank, item);
  }
  std::vector<BagItem> items;
  for (const auto& [rank, item] : byRank) items.push_back(item);
  return items;
}

void LogUnknownBagItems() {
  for (const BagItem& item : GetOwnedItems()) {
    if (!Table<ct_item>().row(item.id.itemId))
      logger::warn("the bag leaves out item {}: ct_item lacks it", item.id.itemId);
  }
}

std::optional<seconds> GetNextGiftExpiry() {
  for (const BagItem& item : GetOwnedItems()) {
    // The first expiry found is the earliest only because the packs stand in order of expiry, and
    // the plain items before them have none.
    if (item.expireTime) return item.expireTime;
  }
  return std::nullopt;
}

std::vector<Equip> GetBagEquips() {
  std::vector<Equip> pieces = gEquipData.equips;
  std::erase_if(pieces, [](const Equip& piece) { return !Table<ct_hero_equipment>().row(piece.cfgId); });
  std::ranges::stable_sort(pieces, {}, [](const Equip& piece) {
    // False sorts before true, so worn pieces lead, and the minus signs put high levels and scores
    // first. Of two worn pieces of level 10, the one with score 50 precedes the one with 40; cfgId
    // settles what is still equal.
    return std::tuple(piece.heroId <= 0, -piece.lvl, -piece.score, piece.cfgId);
  });
  return pieces;
}

// The marks on new items

int64_t CountBagMarks(BagLabel label) {
  return std::ranges::count_if(GetOwnedItems(), [label](const BagItem& item) {
    const ct_item* row = item.status != ItemStatus::Seen ? FindRowIn(label, item) : nullptr;
    return row && row->button_status > ItemButton::None;
  });
}

bool ClearTabFlags(BagLabel label) {
  bool hadMarks = false;
  for (const BagItem& item : GetBagItems(label)) {
    // This looks at the status alone, so an unseen item without a button makes it true although
    // CountBagMarks does not count it.
    hadMarks |= item.status != ItemStatus::Seen;
    // A pack is cleared by its own giftId, as several packs may share one itemId.
    item.expireTime ? ClearCorpsItemStatus(item.id.giftId) : ClearItemStatus(item.id.itemId);
  }
  return hadMarks;
}

void RequestClearTabFlags(const std::set<BagLabel>& labels) {
  if (labels.empty()) return;
  Protocol3302 request;
  for (const BagLabel label : labels) request.label.push_back(static_cast<int64_t>(label));
  SendQuietly(request, [](const Protocol3302Reply&) { PushEvent(EVENT_TYPE::e_event_type_items_updated); });
}

// Using

int64_t GetMaxUsableNum(const BagItem& item) {
  const ct_item& row = Table<ct_item>().at(item.id.itemId);
  int64_t most = std::min(row.batch_limited, item.count);
  if (FindRowIn(BagLabel::Resources, item) && IsBaseResource(row.item_effect) && row.item_para1 > 0) {
    const int64_t room = GetPlayerMaxResource(row.item_effect) - GetPlayerResource(row.item_effect);
    // With room for 2500 and 1000 from each item the answer is 2. A storage that is already
    // overfull gives a negative number here, which the last line lifts to 1.
    most = std::min(most, FloorDiv(room, row.item_para1));
  }
  return std::max<int64_t>(most, 1);
}

void RequestUseBagItem(int64_t itemId, int64_t useCount, const std::vector<int64_t>& index) {
  const ct_item& row = Table<ct_item>().at(itemId);
  const bool isBox = IsBoxEffect(row.item_effect);
  // Worked out before sending and copied into the reply handler: 3 items of 10 energy each add 30.
  const int64_t energy = row.item_effect == ItemEffect::MapEnergy ? row.item_para1 * useCount : 0;
  SendOnce(Protocol3301{.itemId = itemId, .useCount = useCount, .index = index}, [=](const Protocol3301Reply& reply) {
    HandleRewardData(*reply.award);
    if (energy > 0) AddSLGEnergy(energy);
    ModifyItemNum(itemId, -useCount);
    if (isBox && HasGoods(*reply.award)) ShowAward(*reply.award);
  });
}

}  // namespace game
