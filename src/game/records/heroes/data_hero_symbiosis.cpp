/// The symbiosis of data_hero.h: a hero in a slot has the level and stage of the source heroes instead of its own.
#include <utility>
#include "core/among.h"
#include "core/events.h"
#include "core/network.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

SymbiosisSlotRecord* FindSlot(int64_t slot) {
  if (!gHeroData.symbiosisInfo) return nullptr;
  std::vector<SymbiosisSlotRecord>& slots = gHeroData.symbiosisInfo->slots;
  return FindAmong(slot, slots, &SymbiosisSlotRecord::slot);
}

/// False for a slot that is not open.
bool ReplaceSlot(const SymbiosisSlotRecord& slot) {
  SymbiosisSlotRecord* stored = FindSlot(slot.slot);
  if (stored) *stored = slot;
  return stored != nullptr;
}

/// Lends the hero level and stage, up to the caps of its quality at the highest star, whatever its own star is. Where
/// the tables lack them, or the server has not told what the slots lend, the hero stays as it was sent.
void EnterSymbiosis(Hero hero, const Protocol3414Reply& info) {
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  hero.symbiosis = true;
  if (const ct_hero_star* topStar = model ? Table<ct_hero_star>().row(model->quality, GetHeroMaxStar()) : nullptr) {
    if (info.level) hero.level = std::min(*info.level, GetHeroMaxLevel(*topStar));
    if (info.stage) hero.stage = std::min(*info.stage, GetHeroMaxStage(*topStar));
  }
  gHeroData.heroes.Put(std::move(hero));
}

/// The saved values are used up: kept, they would later undo what the hero gains by itself. Who entered before the
/// login has none, as the roster had his lent ones: the server is asked for his own.
void LeaveSymbiosis(Hero hero) {
  if (!hero.originalLevel && !IsOnItsWay<Protocol3400>()) RequestHeroData();
  hero.symbiosis = false;
  hero.level = std::exchange(hero.originalLevel, std::nullopt).value_or(hero.level);
  hero.stage = std::exchange(hero.originalStage, std::nullopt).value_or(hero.stage);
  gHeroData.heroes.Put(std::move(hero));
}

bool IsInSlot(const Hero& hero, const std::vector<SymbiosisSlotRecord>& slots) {
  return IsAmong(hero.heroId, slots, &SymbiosisSlotRecord::heroId);
}

}  // namespace

void MarkHeroesInSlots() {
  if (!gHeroData.symbiosisInfo) return;
  for (const Hero& hero : gHeroData.heroes) {  // each is replaced in its place, which the walk survives
    if (IsInSlot(hero, gHeroData.symbiosisInfo->slots) == hero.symbiosis) continue;
    if (hero.symbiosis) {
      // Without the saved values: he may have outgrown them on another device.
      LeaveSymbiosis({hero, /*symbiosis=*/true});
    } else {
      gHeroData.heroes.Put({hero, /*symbiosis=*/true});
    }
  }
}

const SymbiosisSlotRecord* GetHeroSymbiosisSlotInfoById(int64_t slot) { return FindSlot(slot); }

std::vector<int64_t> GetHeroSymbiosisHeroIdList() {
  return gHeroData.symbiosisInfo ? gHeroData.symbiosisInfo->heroId : std::vector<int64_t>();
}

void UpdateHeroSymbiosis(const Message13490& change) {
  if (!gHeroData.symbiosisInfo) RequestHeroSymbiosisInfo();  // for what the message omits
  Protocol3414Reply& info = gHeroData.symbiosisInfo ? *gHeroData.symbiosisInfo : gHeroData.symbiosisInfo.emplace();
  if (!change.slots.empty()) info.slots = change.slots;
  if (!change.heroId.empty()) info.heroId = change.heroId;
  if (change.level) info.level = change.level;
  if (change.stage) info.stage = change.stage;

  for (const Hero& hero : gHeroData.heroes) {  // each is replaced in its place, which the walk survives
    if (IsInSlot(hero, info.slots)) {
      EnterSymbiosis(hero, info);
    } else if (hero.symbiosis) {
      LeaveSymbiosis(hero);
    }
  }
  TellHostOfCampHeroes();
}

void RequestHeroSymbiosisInfo(Action onDone) {
  SendQuietly(Protocol3414{}, [=](const Protocol3414Reply& reply) {
    gHeroData.symbiosisInfo = reply;
    MarkHeroesInSlots();
    if (onDone) onDone();
    PushEvent(EVENT_TYPE::e_event_type_hero_request_symbiosis_info_success);
  });
}

void RequestUnlockSymbiosisSlot(int64_t slot, Action onDone) {
  const int64_t diamonds = GetHeroSymbiosisSlotPrice();
  SendAloneQuietly(Protocol3415{.slot = slot}, [=](const Protocol3415Reply& reply) {
    // A message of the server may have brought the slot already.
    if (reply.slot && gHeroData.symbiosisInfo && !ReplaceSlot(*reply.slot)) {
      gHeroData.symbiosisInfo->slots.push_back(*reply.slot);
    }
    SpendPrice({}, diamonds);
    if (onDone) onDone();
  });
}

void RequestHeroSymbiosisSlotUp(int64_t slot, int64_t heroId, Action onDone) {
  const Hero* sent = GetHeroDataByHeroId(heroId);
  if (!sent) return;
  SendQuietly(Protocol3418{.slot = slot, .heroId = heroId}, [=, before = *sent](const Protocol3418Reply& reply) {
    ReplaceSlot(*reply.slot);
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (hero && gHeroData.symbiosisInfo) {
      const Hero& own = hero->symbiosis ? before : *hero;  // a message of the server may have raised him already
      EnterSymbiosis({*hero, true, hero->originalLevel.value_or(own.level), hero->originalStage.value_or(own.stage)},
                     *gHeroData.symbiosisInfo);
      TellHostOfCampHeroes();
    }
    if (onDone) onDone();
  });
}

void RequestHeroSymbiosisSlotDown(int64_t slot, Action onDone) {
  SendQuietly(Protocol3419{.slot = slot}, [=](const Protocol3419Reply& reply) {
    if (SymbiosisSlotRecord* stored = FindSlot(reply.slot->slot)) {
      if (const Hero* hero = GetHeroDataByHeroId(stored->heroId)) LeaveSymbiosis(*hero);
      *stored = *reply.slot;
      TellHostOfCampHeroes();
    }
    if (onDone) onDone();
  });
}

void RequestHeroSymbiosisSlotSpeed(int64_t slot, const std::vector<Amount>& items, int64_t diamonds, Action onDone) {
  const Protocol3420 request{.slot = slot, .useDiamond = items.empty(), .items = ToItemRecords(items)};
  SendOnceQuietly(request, [=](const Protocol3420Reply& reply) {
    const bool isReplaced = reply.slot && ReplaceSlot(*reply.slot);
    SpendPrice(items, items.empty() ? diamonds : 0);
    if (isReplaced) PushEvent(EVENT_TYPE::e_event_type_hero_symbiosis_slot_speed_success);
    if (onDone) onDone();
  });
}

}  // namespace game
