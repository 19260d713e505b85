/*
 * Keeps the player's heroes and their wounds in step with the server. Replies and pushed messages
 * end in the update functions, which write to gHeroData and raise the events that tell others; the
 * getters read the same store. A server record lacks what symbiosis adds to a hero, so records
 * pass through WithKeptFields before they replace a known one. Wounds lie in a list of their own
 * and end by server time, which is why readers go through GetWoundHeroData and not straight to the
 * list.
 */
#include "records/heroes/data_hero.h"
#include "core/among.h"
#include "core/events.h"
#include "core/network.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/game_script_handler.h"
#include "records/army/data_elite_army.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_hero_camp.h"

namespace game {

HeroStore& gHeroData = NewRecord<HeroStore>();

namespace {

// HeroPushHandler acts on these two message ids and ignores others.
constexpr int64_t symbiosisMessage = 13490;
constexpr int64_t woundedMessage = 23400;

/// The record with what the store knows of that hero besides.
Hero WithKeptFields(const HeroRecord& record) {
  // Looks in the present roster, so it has to run before that roster is replaced. A hero not found
  // there starts with the default values.
  const Hero* known = GetHeroDataByHeroId(record.heroId);
  if (!known) return {record};
  return {record, known->symbiosis, known->originalLevel, known->originalStage};
}

void ReportHeroCount() { host::DataPlayer::SetHeroNum(std::ssize(gHeroData.heroes)); }

/// It has healed by itself.
bool IsOver(const WoundedHeroRecord& wound) {
  // The end itself counts as over: a wound from 1000 that lasts 500 is over at 1500.
  return wound.startAt + wound.duration <= milliseconds(host::GameNetRequest::getServerTime());
}

/// The roster comes with all who are wounded. Whoever is missing was healed, even if that reply was lost.
void KeepOnlyWoundsOf(const std::vector<WoundedHeroRecord>& wounded) {
  const auto isHealed = [&](const WoundedHeroRecord& known) {
    return !IsAmong(known.id, wounded, &WoundedHeroRecord::id);
  };
  // One event, however many wounds were dropped.
  if (std::erase_if(gHeroData.woundHeroes, isHealed) > 0) PushEvent(EVENT_TYPE::e_event_type_hero_wound_refresh);
}

void UpdateWoundHeroData(const WoundedHeroRecord& wound) {
  // Matching by id keeps one wound per hero. This raises no event; that is left to the callers.
  const auto known = std::ranges::find(gHeroData.woundHeroes, wound.id, &WoundedHeroRecord::id);
  if (known == gHeroData.woundHeroes.end()) {
    gHeroData.woundHeroes.push_back(wound);
  } else {
    *known = wound;
  }
}

void UpdateWounded(const Message23400& message) {
  constexpr int64_t heroes = 1, eliteTroops = 2;
  if (message.type == heroes) {
    UpdateWoundHeroList(message.wounded);
    // Needed for new and changed wounds, which are stored silently; only a removal raises the
    // event by itself.
    PushEvent(EVENT_TYPE::e_event_type_hero_wound_refresh);
  }
  if (message.type == eliteTroops) UpdateWoundedEliteArmy(message.wounded);
}

}  // namespace

// Heroes

const Hero* GetHeroDataByHeroId(int64_t heroId) { return gHeroData.heroes.Find(heroId); }
const Hero* GetMaxStarHeroData(int64_t modelId) { return gHeroData.heroes.HighestStarOfModel(modelId); }

const Hero* GetHeroMaxFightByHeroId(int64_t modelId) {
  const Hero* strongest = nullptr;
  int64_t highestFight = 0;
  for (const Hero* hero : gHeroData.heroes.OfModel(modelId)) {
    const int64_t fight = GetHeroFightValue(*hero);
    // The first hero is taken whatever its power, even 0. Later ones must be stronger, so of 500,
    // 700 and 700 the second wins.
    if (strongest && fight <= highestFight) continue;
    strongest = hero;
    highestFight = fight;
  }
  return strongest;
}

bool GetHeroIsNurturance(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  // The star is compared with initStar and not with 0, since a hero may start with stars. A hero
  // that is not owned counts as not raised.
  return hero && (hero->level > 1 || hero->stage > 0 || hero->star > hero->initStar);
}

int64_t GetHeroEquip(const HeroRecord& hero, int64_t slot) {
  // The list may be shorter than six, so its real length is the limit: with two entries, slot 2
  // reads equips[1] and slot 3 gives 0.
  return slot >= 1 && slot <= std::ssize(hero.equips) ? hero.equips[slot - 1] : 0;
}

int64_t GetHeroAwakeLevelByType(int64_t heroId, int64_t road) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  return hero ? hero->awakes.get(road) : 0;
}

bool GetHeroIsAwake(int64_t heroId) { return GetHeroAwakeLevelByType(heroId, AwakeRoad::Skill) > 0; }
bool GetHeroIsAwakeByHeroData(const HeroRecord& hero) { return hero.awakes.get(AwakeRoad::Skill) > 0; }

HeroRecord ToHeroRecord(const CampHero& hero) {
  HeroRecord record{
      .heroId = hero.heroId,
      .modelId = hero.modelId,
      .level = hero.level,
      .star = hero.star,
      .stage = hero.stage,
      .skinId = hero.skinId,
  };
  // A camp hero carries only a flag. Level 1 on the skill road is enough for
  // GetHeroIsAwakeByHeroData to answer true.
  if (hero.awaken) record.awakes[AwakeRoad::Skill] = 1;
  return record;
}

void UpdateHeroesData(const Protocol3400Reply& reply) {
  if (reply.capacity) gHeroData.capacity = *reply.capacity;
  // A reply without heroes leaves the roster as it is. Otherwise the new roster is built aside,
  // because WithKeptFields still reads the old one.
  if (!reply.heroes.empty()) {
    HeroRoster heroes;
    for (const HeroRecord& hero : reply.heroes) heroes.Put(WithKeptFields(hero));
    gHeroData.heroes = std::move(heroes);
  }
  MarkHeroesInSlots();
  UpdateWoundHeroList(reply.wounded);
  // Only a reply with a roster lists all the wounded. Without this condition, a reply that brings
  // no heroes would wipe valid wounds.
  if (!reply.heroes.empty()) KeepOnlyWoundsOf(reply.wounded);
  UpdateHeroSkinList(reply.skins);
  ReportHeroCount();
  TellHostOfCampHeroes();
}

void UpdateOneHeroData(const HeroRecord& hero, bool isQuiet) {
  // Must be asked before Put, after which the hero is always known.
  const bool isNew = !GetHeroDataByHeroId(hero.heroId);
  gHeroData.heroes.Put(WithKeptFields(hero));
  if (isNew) {
    if (!gHeroData.books.contains(hero.modelId)) gHeroData.getNewHeroModelIdList.insert(hero.modelId);
    ReportHeroCount();
  }
  if (!isQuiet) PushEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade);
  TellHostOfCampHeroes();
}

void DeleteOneHero(int64_t heroId) {
  if (const Hero* hero = GetHeroDataByHeroId(heroId)) {
    // The equipment is freed while the record still exists, as the pointer is no longer good after
    // Erase. The events follow the removal, so whoever handles them no longer finds the hero.
    for (const int64_t equipId : hero->equips) {
      if (equipId > 0) SetEquipWearer(equipId, 0);
    }
    gHeroData.heroes.Erase(heroId);
    PushEvent(host::event_hero_delete_one_hero{.m_heroId = heroId});
    RemoveGarrisonHero(heroId);
    PushEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade);
  }
  // Outside the condition, so a wound goes even when its hero is not in the roster.
  DeleteWoundHero(heroId);
}

void SetHeroEquip(int64_t heroId, int64_t slot, int64_t equipId) {
  const Hero* owned = GetHeroDataByHeroId(heroId);
  if (!owned || slot < 1 || slot > heroEquipSlots) return;
  Hero hero = *owned;
  // Makes room for all six slots, with 0 in the added ones, so that the write below stays within
  // the list.
  hero.equips.resize(heroEquipSlots);
  hero.equips[slot - 1] = equipId;
  gHeroData.heroes.Put(std::move(hero));
}

// Wounds

const WoundedHeroRecord* GetWoundHeroData(int64_t heroId) {
  const WoundedHeroRecord* wound = FindAmong(heroId, gHeroData.woundHeroes, &WoundedHeroRecord::id);
  // A wound that is over may still be in the list. It is hidden here and stays stored until
  // something removes it.
  return wound && !IsOver(*wound) ? wound : nullptr;
}

bool CheckIsWoundHero(int64_t heroId) { return GetWoundHeroData(heroId) != nullptr; }

// Takes the list by value on purpose: DropHealedWounds passes the stored list itself, and
// DeleteWoundHero erases from that one during the loop.
void UpdateWoundHeroList(std::vector<WoundedHeroRecord> wounded) {
  for (const WoundedHeroRecord& wound : wounded) {
    if (IsOver(wound)) {
      DeleteWoundHero(wound.id);
    } else {
      UpdateWoundHeroData(wound);
    }
  }
}

void DropHealedWounds() { UpdateWoundHeroList(gHeroData.woundHeroes); }

void DeleteWoundHero(int64_t heroId) {
  const auto isOfHero = [heroId](const WoundedHeroRecord& wound) { return wound.id == heroId; };
  // Silent when the hero had no wound.
  if (std::erase_if(gHeroData.woundHeroes, isOfHero) > 0) PushEvent(EVENT_TYPE::e_event_type_hero_wound_refresh);
}

void HeroPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  if (message.id == symbiosisMessage) UpdateHeroSymbiosis(message.As<Message13490>());
  if (message.id == woundedMessage) UpdateWounded(message.As<Message23400>());
}

}  // namespace game
