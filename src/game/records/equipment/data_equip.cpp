// The store of pieces, and the server's message about them.
#include "records/equipment/data_equip.h"
#include <utility>
#include "core/events.h"
#include "core/logger.h"
#include "core/network.h"
#include "records/heroes/data_hero.h"

namespace game {

// `equips` holds the pieces, and `equipsCache` gives each piece's index in it by id. Whatever
// adds, removes or reorders pieces must keep the two in step.
EquipStore& gEquipData = NewRecord<EquipStore>();

namespace {

constexpr int64_t equipChangeMessage = 23401;

// The pointer leads into the vector, so it is good only until a piece is added or removed.
Equip* FindEquip(int64_t equipId) {
  const size_t* place = FindOrNull(gEquipData.equipsCache, equipId);
  return place ? &gEquipData.equips[*place] : nullptr;
}

bool IsFitToStore(const EquipRecord& equip) {
  if (IsEquipInTables(equip)) return true;
  logger::warn("piece {} is left out: the tables lack model {}, gear {} or gear {}", equip.id, equip.cfgId,
               equip.hpGear, equip.atkGear);
  return false;
}

// A record that the tables don't cover is skipped, and an older version of the piece stays as it
// was.
void Store(const EquipRecord& record) {
  if (!IsFitToStore(record)) return;
  Equip equip = ExtendEquipData(record);
  // The size before the insertion is the index a new piece will get. A known id keeps its index,
  // and the piece there is overwritten.
  const auto [place, isNew] = gEquipData.equipsCache.try_emplace(equip.id, gEquipData.equips.size());
  if (isNew) {
    gEquipData.equips.push_back(std::move(equip));
  } else {
    gEquipData.equips[place->second] = std::move(equip);
  }
}

}  // namespace

// Pieces

const Equip* GetEquipDataById(int64_t equipId) { return FindEquip(equipId); }

const Equip* GetEquipRemakeRecord(int64_t equipId) { return FindOrNull(gEquipData.equipsRemakeMap, equipId); }

int64_t GetEquipRemakeCount(int64_t equipId) {
  const int64_t* count = FindOrNull(gEquipData.equipsRemakeCountMap, equipId);
  return count ? *count : 0;
}

// The lowest quality among the worn pieces, so qualities from 3 to 5 give 3. One slot without a
// known piece makes it 0.
int64_t GetHeroEquipResonance(const HeroRecord& hero) {
  if (std::ssize(hero.equips) < heroEquipSlots) return 0;
  int64_t lowestQuality = std::numeric_limits<int64_t>::max();
  for (const int64_t equipId : std::span(hero.equips).first(heroEquipSlots)) {
    const Equip* equip = GetEquipDataById(equipId);
    if (!equip) return 0;
    lowestQuality = std::min(lowestQuality, equip->quality);
  }
  return lowestQuality;
}

// Changes

void UpdatePlayerEquips(const std::vector<EquipRecord>& equips) {
  gEquipData.equips.clear();
  gEquipData.equipsCache.clear();
  gEquipData.equips.reserve(equips.size());
  for (const EquipRecord& equip : equips) Store(equip);
  // One event for the whole list, since Store itself sends none.
  PushEvent(EVENT_TYPE::e_event_type_update_one_equip_data);
}

void UpdateOneEquipData(const EquipRecord& equip, bool isQuiet) {
  Store(equip);
  if (!isQuiet) PushEvent(EVENT_TYPE::e_event_type_update_one_equip_data);
}

void UpdateEquipRemakeRecord(int64_t equipId, const EquipRecord& result) {
  if (IsFitToStore(result)) {
    gEquipData.equipsRemakeMap[equipId] = ExtendEquipData(result);
  } else {
    // Drops the earlier result, which would otherwise pass for the new one.
    gEquipData.equipsRemakeMap.erase(equipId);
  }
}

void UpdateOneEquipUpgradeData(const EquipUpgradeInfo& info) {
  gEquipData.equipsUpgradeMap[info.slot] = info;
  PushEvent(EVENT_TYPE::e_event_type_equip_upgrade_change);
}

// Changes the piece's side only; the hero's list of equipment is left to the caller.
void SetEquipWearer(int64_t equipId, int64_t heroId) {
  if (Equip* equip = FindEquip(equipId)) equip->heroId = heroId;
}

// Clears both sides of the link: the wearer in the piece, then each slot of the hero that holds
// it. A piece nobody wears is left alone.
void TakeOffEquip(int64_t equipId) {
  Equip* equip = FindEquip(equipId);
  if (!equip || equip->heroId <= 0) return;
  const int64_t heroId = std::exchange(equip->heroId, 0);
  for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) {
    // Looked up anew for each slot, so that no pointer is held across SetHeroEquip.
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (hero && GetHeroEquip(*hero, slot) == equipId) SetHeroEquip(heroId, slot, 0);
  }
}

void DeleteOneEquip(int64_t equipId) {
  // Must come before the removal, because it finds the wearer through the stored piece.
  TakeOffEquip(equipId);
  const auto deleted = gEquipData.equipsCache.extract(equipId);
  if (!deleted) return;
  gEquipData.equips.erase(gEquipData.equips.begin() + static_cast<ptrdiff_t>(deleted.mapped()));
  // Later pieces have moved down by one. After index 2 is deleted, 3 becomes 2 and 4 becomes 3,
  // while 0 and 1 stay.
  for (auto& [id, place] : gEquipData.equipsCache) {
    if (place > deleted.mapped()) --place;
  }
}

void EquipPushHandler(const ServerMessage& message) {
  // Checked before decoding, since other messages don't have this content.
  if (!message.IsSuccess() || message.id != equipChangeMessage) return;
  const auto change = message.As<Message23401>();
  if (change.equip) UpdateOneEquipData(*change.equip);
  if (change.upgrade) UpdateOneEquipUpgradeData(*change.upgrade);
}

}  // namespace game
