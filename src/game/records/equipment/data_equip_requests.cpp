/*
 * Sends the equipment requests to the server and brings the local records in line with each reply.
 * Nothing changes locally before the reply comes: the handler keeps its own copies of the
 * arguments it needs, updates gEquipData, the pieces or the heroes, and runs the caller's callback
 * last, so that the callback reads the new state. Callbacks may be empty. Where a handler also
 * pushes an event, it does so after the records are changed and before the callback.
 */
#include "core/events.h"
#include "core/network.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"
#include "tables/ct_hero_equipment.h"

namespace game {
namespace {

// The resources come first, then the materials. An id that stands in both columns is not merged
// here.
std::vector<Amount> PriceOfMaking(int64_t equipCfgId) {
  const ct_hero_equipment& model = Table<ct_hero_equipment>().at(equipCfgId);
  std::vector<Amount> price = SplitItemRewards(model.res);
  std::ranges::copy(SplitItemRewards(model.materials), std::back_inserter(price));
  return price;
}

/// The piece is looked up only now, as whoever has heard the events before may have changed the store.
void HandOver(const std::optional<EquipRecord>& brought, const OnEquip& onDone) {
  // The callback gets nullptr when the reply brought no piece, so it has to check before reading.
  if (onDone) onDone(brought ? GetEquipDataById(brought->id) : nullptr);
}

void StoreEquipInfo(const Protocol3446Reply& reply) {
  gEquipData.capacity = reply.capacity;
  // Slots and counts are replaced as a whole, so that what the server no longer lists disappears.
  // The remake results below are only added or overwritten by id.
  gEquipData.equipsUpgradeMap.clear();
  for (const auto& [slot, info] : reply.upgrade) gEquipData.equipsUpgradeMap[slot] = info;
  gEquipData.equipsRemakeCountMap.clear();
  for (const auto& [equipId, count] : reply.refreshGoodCount) gEquipData.equipsRemakeCountMap[equipId] = count;
  for (const auto& [equipId, result] : reply.refresh) UpdateEquipRemakeRecord(equipId, result);
}

void Wear(int64_t heroId, const std::map<int64_t, EquipSlotChange>& changes) {
  // All come off before any goes on: of two pieces that change places, each is the other's predecessor.
  for (const auto& [slot, change] : changes) {
    // The hero is looked up afresh for each slot, so no pointer to it is held while pieces come
    // off.
    if (const Hero* hero = GetHeroDataByHeroId(heroId)) TakeOffEquip(GetHeroEquip(*hero, slot));
  }
  for (const auto& [slot, change] : changes) {
    // The new piece may still be worn elsewhere, so it comes off there before its wearer is set.
    TakeOffEquip(change.equipId);
    SetEquipWearer(change.equipId, heroId);
    // The link is kept on both sides, piece to hero and hero to piece. Both have to be written
    // together.
    SetHeroEquip(heroId, slot, change.equipId);
  }
}

}  // namespace

void RequestEquipInfo(Action onDone) {
  SendQuietly(Protocol3446{}, [=](const Protocol3446Reply& reply) {
    StoreEquipInfo(reply);
    if (onDone) onDone();
  });
}

void RequestEquipInfoOfLogin() {
  SendQuietly(Protocol3446{}, [](const Protocol3446Reply& reply) {
    // StoreEquipInfo never removes a remake result, so those of an earlier login are dropped here
    // first.
    gEquipData.equipsRemakeMap.clear();
    StoreEquipInfo(reply);
  });
}

void RequestOpenEquipUpgradeUI() {
  // The window opens from the reply, when the slots are already up to date.
  RequestEquipInfo([] { OpenWindow(WindowId::EquipDevelop); });
}

// The workshop

void RequestEquipMake(int64_t equipCfgId, int64_t diamonds, OnEquip onDone) {
  const std::vector<Amount> price = PriceOfMaking(equipCfgId);
  // The request says only whether diamonds are used. Their number stays here, for SpendPrice.
  SendOnceQuietly(Protocol3440{.cfgId = equipCfgId, .useDiamond = diamonds > 0}, [=](const Protocol3440Reply& reply) {
    // The piece has to be stored before HandOver, which looks it up by its id.
    if (reply.equip) UpdateOneEquipData(*reply.equip);
    SpendPrice(price, diamonds);
    HandOver(reply.equip, onDone);
  });
}

void RequestEquipRemake(const EquipRemake& remake, OnEquip onDone) {
  const int64_t equipId = remake.equipId;
  const Protocol3441 request{.equipId = equipId, .combo = remake.isContinuous, .useDiamond = remake.buyMaterial};
  SendOnceQuietly(request, [=](const Protocol3441Reply& reply) {
    if (reply.equip) {
      // The result is kept beside the piece, which stays as it is until RequestSaveRemakeResult.
      UpdateEquipRemakeRecord(equipId, *reply.equip);
      gEquipData.equipsRemakeCountMap[equipId] = reply.goodCount;
    }
    if (onDone) onDone(reply.equip ? GetEquipRemakeRecord(equipId) : nullptr);
  });
}

void RequestSaveRemakeResult(int64_t equipId, Action onDone) {
  SendOnceQuietly(Protocol3447{.equipId = equipId, .replace = true}, [=](const Protocol3447Reply& reply) {
    // Result and count are dropped even if the reply brings no piece: the saved remake is used up.
    gEquipData.equipsRemakeMap.erase(equipId);
    gEquipData.equipsRemakeCountMap.erase(equipId);
    if (reply.equip) UpdateOneEquipData(*reply.equip);
    if (onDone) onDone();
  });
}

void RequestEquipDecompose(int64_t equipId, std::function<void(const Protocol3443Reply&)> onReply) {
  SendOnceQuietly(Protocol3443{.equipId = equipId}, [=](const Protocol3443Reply& reply) {
    DeleteOneEquip(equipId);
    if (reply.reward) HandleRewardData(*reply.reward);
    // The callback gets the reply itself, as the piece can no longer be looked up.
    if (onReply) onReply(reply);
  });
}

void RequestEquipForge(int64_t equipId, const Amount& material, OnEquip onDone) {
  SendOnceQuietly(Protocol3450{.equipId = equipId}, [=](const Protocol3450Reply& reply) {
    SpendPrice({material});
    if (reply.equip) UpdateOneEquipData(*reply.equip);
    HandOver(reply.equip, onDone);
  });
}

void RequestEquipLock(int64_t equipId, bool lock, OnEquip onDone) {
  SendQuietly(Protocol3451{.equipId = equipId, .lock = lock}, [=](const Protocol3451Reply& reply) {
    if (reply.equip) UpdateOneEquipData(*reply.equip);
    // Listeners run before the callback and already find the new lock state.
    PushEvent(EVENT_TYPE::e_event_type_equip_lock_change);
    HandOver(reply.equip, onDone);
  });
}

// Heroes

void RequestEquipWear(int64_t heroId, const std::map<int64_t, EquipSlotChange>& changes, Action onDone) {
  Protocol3444 request{.heroId = heroId};
  for (const auto& [slot, change] : changes) request.param[slot] = change;
  SendOnceQuietly(request, [=](const Protocol3444Reply&) {
    // The reply's content is not read. What goes on is the copy of the changes that were asked
    // for.
    Wear(heroId, changes);
    PushEvent(EVENT_TYPE::e_event_type_hero_equip_change);
    if (onDone) onDone();
  });
}

// Upgrade slots

void RequestEquipUpgrade(int64_t equipId, int64_t slot, Action onDone) {
  SendQuietly(Protocol3442{.equipId = equipId, .slot = slot}, [=](const Protocol3442Reply& reply) {
    if (reply.upgrade) UpdateOneEquipUpgradeData(*reply.upgrade);
    if (onDone) onDone();
  });
}

void RequestEquipUpgradeSpeed(int64_t slot, const std::vector<Amount>& items, Action onDone) {
  Protocol3448 request{.equipId = GetEquipIdInUpgradeSlot(slot), .slot = slot};
  // Entries with the same id are added up: counts of 3 and 2 for one item are sent as 5.
  for (const Amount& item : items) request.useItems[item.id] += item.count;
  SendOnceQuietly(request, [=](const Protocol3448Reply& reply) {
    if (reply.upgrade) UpdateOneEquipUpgradeData(*reply.upgrade);
    SpendPrice(items);
    if (onDone) onDone();
  });
}

void RequestEquipStopUpgrade(int64_t slot, Action onDone) {
  SendOnceQuietly(Protocol3449{.equipId = GetEquipIdInUpgradeSlot(slot), .slot = slot}, [=](const Protocol3449Reply&) {
    // A record with nothing but its slot number stands for a slot where no upgrade runs.
    UpdateOneEquipUpgradeData({.slot = slot});
    if (onDone) onDone();
  });
}

// Others

void RequestEquipShare(int64_t equipId, EquipShareChannel channel, Action onDone) {
  SendOnceQuietly(Protocol3445{.equipId = equipId, .type = static_cast<int64_t>(channel)},
                  [=](const Protocol3445Reply&) {
                    InformText("分享成功");
                    if (onDone) onDone();
                  });
}

void RequestEquipBagAdd(int64_t count, Action onDone) {
  SendOnceQuietly(Protocol3452{.num = count}, [=](const Protocol3452Reply& reply) {
    // The reply gives the new capacity, which replaces the old one; `count` is not added here.
    gEquipData.capacity = reply.num;
    if (onDone) onDone();
  });
}

}  // namespace game
