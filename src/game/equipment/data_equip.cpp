// The store of pieces, and the server's message about them.
#include "equipment/data_equip.h"
#include "core/events.h"
#include "core/network.h"
#include "heroes/data_hero.h"

namespace game {
namespace {

constexpr int64_t equipChangeMessage = 23401;

// The cache holds places in the vector, not pieces. The pointer is good only until a piece is
// added or deleted, as either can move the others.
Equip* FindEquip(int64_t equipId) {
  const size_t* place = FindOrNull(gEquipData.equipsCache, equipId);
  return place ? &gEquipData.equips[*place] : nullptr;
}

void Store(Equip equip) {
  // The size before the push is the place where a new piece will land. A known id keeps its old
  // place and has its piece replaced.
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

// The weakest piece decides: one of quality 3 among fives gives 3. An empty slot or an unknown
// piece gives 0.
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

void ClearEquipData() { gEquipData = {}; }

void UpdatePlayerEquips(const std::vector<EquipRecord>& equips) {
  std::vector<Equip> extended;  // all first: when one raises, the store stays as it was
  extended.reserve(equips.size());
  for (const EquipRecord& equip : equips) extended.push_back(ExtendEquipData(equip));

  gEquipData.equips.clear();
  gEquipData.equipsCache.clear();
  for (Equip& equip : extended) Store(std::move(equip));
  // One event for the whole list, sent when the store is complete again.
  PushEvent(EVENT_TYPE::e_event_type_update_one_equip_data);
}

void UpdateOneEquipData(const EquipRecord& equip, bool isQuiet) {
  Store(ExtendEquipData(equip));
  if (!isQuiet) PushEvent(EVENT_TYPE::e_event_type_update_one_equip_data);
}

void UpdateOneEquipUpgradeData(const EquipUpgradeInfo& info) {
  gEquipData.equipsUpgradeMap[info.slot] = info;
  PushEvent(EVENT_TYPE::e_event_type_equip_upgrade_change);
}

// Changes only the piece's side, not the hero's slots, and sends no event.
void SetEquipWearer(int64_t equipId, int64_t heroId) {
  if (Equip* equip = FindEquip(equipId)) equip->heroId = heroId;
}

void TakeOffEquip(int64_t equipId) {
  Equip* equip = FindEquip(equipId);
  if (!equip || equip->heroId <= 0) return;
  // Clears the piece's side and keeps the wearer's id for the slots below. The hero is looked up
  // anew in each round, so no pointer is held across SetHeroEquip.
  const int64_t heroId = std::exchange(equip->heroId, 0);
  for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (hero && GetHeroEquip(*hero, slot) == equipId) SetHeroEquip(heroId, slot, 0);
  }
}

void DeleteOneEquip(int64_t equipId) {
  // Must come first, since it finds the piece and its wearer through the store.
  TakeOffEquip(equipId);
  const auto deleted = gEquipData.equipsCache.extract(equipId);
  if (!deleted) return;
  gEquipData.equips.erase(gEquipData.equips.begin() + static_cast<ptrdiff_t>(deleted.mapped()));
  // The erase moved later pieces down by one, so their places must follow: with place 1 gone, 2
  // becomes 1 and 3 becomes 2.
  for (auto& [id, place] : gEquipData.equipsCache) {
    if (place > deleted.mapped()) --place;
  }
}

// One message may carry a piece, an upgrade, both or neither.
void EquipPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess() || message.id != equipChangeMessage) return;
  const auto change = message.As<Message23401>();
  if (change.equip) UpdateOneEquipData(*change.equip);
  if (change.upgrade) UpdateOneEquipUpgradeData(*change.upgrade);
}

}  // namespace game
