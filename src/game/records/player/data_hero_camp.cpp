/*
 * Tracks which hero attacks and which defends in each camp, and combines that with the camps
 * standing in the city and the heroes' current values. The records in garrisonListCache are keyed
 * by building id and come from the server's summary, from saved formations and, for camps in which
 * nobody stands, from the city itself. Camps and hero displays are computed at each call and not
 * stored. Changes go into the records first and are announced afterwards, because the host and the
 * windows read the records when told.
 */
#include "records/player/data_hero_camp.h"
#include <algorithm>
#include "core/among.h"
#include "core/network.h"
#include "core/rounding.h"
#include "core/scenes.h"
#include "host/data_building.h"
#include "host/event_classes.h"
#include "host/scene_game.h"
#include "protocol/module_12_building.h"
#include "records/army/data_embattle.h"
#include "records/city/data_building.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_skin.h"
#include "records/modes/data_expedition.h"

namespace game {

HeroCampStore& gHeroCampData = NewRecord<HeroCampStore>();

namespace {

// Lets one piece of code read or write either place of a camp; any side other than Attack means
// the defender.
int64_t CampRecord::* SlotOf(FormationSide side) {
  return side == FormationSide::Attack ? &CampRecord::attackHeroId : &CampRecord::defenseHeroId;
}

CampRecord& FindOrAddCamp(int64_t buildingId) {
  // An existing record is returned untouched, so calling this for a known camp never removes its
  // heroes.
  return gHeroCampData.garrisonListCache.try_emplace(buildingId, CampRecord{.bid = buildingId}).first->second;
}

/// What is known of him also when the tables lack his model.
CampHeroDisplay DescribeBriefly(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  if (!hero) return {};
  return {.heroId = heroId,
          .heroDataId = hero->modelId,
          .heroLv = hero->level,
          .heroStar = hero->star,
          .heroStage = hero->stage};
}

std::vector<CampHeroEntry> ListHeroes(FormationSide side) {
  std::vector<CampHeroEntry> entries;
  for (const auto& [buildingId, heroId] : GetCampHeroes(side)) {
    // Empty places are skipped. A hero whose model has no table row is still listed, with the
    // brief description.
    if (heroId > 0) entries.push_back({buildingId, GetGarrisonHeroData(heroId).value_or(DescribeBriefly(heroId))});
  }
  return entries;
}

/// Whether he stood in it.
bool RemoveFrom(auto& formation, int64_t heroId) {
  // Walks over a copy, because erasing from the map that is being walked would invalidate the
  // loop's iterator.
  const auto before = formation;
  for (const auto& [place, standing] : before) {
    if (standing == heroId) formation.erase(place);
  }
  return formation.size() != before.size();
}

bool IsConfirmed(int64_t buildingId) { return buildingId > 0; }

/// The confirmed ones by rising id, then the others.
std::vector<ZULBuilding> ReadCampsOfCity() {
  using host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_MarshalCenter;
  std::vector<ZULBuilding> camps = GetBuildingsByModelID(BUILDING_MODEL_ID_MarshalCenter);
  // False sorts before true, so confirmed camps lead: ids 7, 0 and 3 come out as 3, 7, 0. GetCamps
  // numbers them in this order.
  std::ranges::sort(camps, {}, [](const ZULBuilding& camp) { return std::pair(!IsConfirmed(camp.id), camp.id); });
  return camps;
}

}  // namespace

std::vector<CampData> GetCamps() {
  std::vector<CampData> camps;
  for (const ZULBuilding& building : ReadCampsOfCity()) {
    // The size is read before the new camp is added, so the first gets 1 and the second 2.
    camps.push_back({.baseIndex = std::ssize(camps) + 1, .buildId = building.id, .state = building.state});
  }
  return camps;
}

std::optional<CampHeroDisplay> GetGarrisonHeroData(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  // The row must exist before the state is built, as its heroConfig is read just below.
  if (!hero || !Table<ct_hero>().row(hero->modelId)) return std::nullopt;
  const HeroState state = ToHeroState(*hero);
  // The handbook's bonus is a percentage of the configured attack, not of the total: an atk of 200
  // with 15 percent adds 30. The sum is rounded down only after the addition.
  const double handbookAttack = static_cast<double>(state.heroConfig->atk) * GetHeroCollectionAddAtkPro() / 100;
  const WoundedHeroRecord* wound = GetWoundHeroData(heroId);
  return CampHeroDisplay{.heroId = heroId,
                         .heroDataId = hero->modelId,
                         .heroBaseIndex = 1,
                         .heroLv = hero->level,
                         .heroStar = hero->star,
                         .heroStage = hero->stage,
                         .isAwake = GetHeroIsAwake(heroId),
                         .heroHP = static_cast<int64_t>(GetHeroHpValue(state).total),
                         .heroAttack = static_cast<int64_t>(RoundDown(GetHeroBaseAttack(state).total + handbookAttack)),
                         .hpPercent = wound ? static_cast<double>(wound->remain) : 1,
                         .startAt = wound ? wound->startAt.count() : 0,
                         .duration = wound ? wound->duration.count() : 0,
                         .skinModelName = GetHeroSkinModelName(*hero)};
}

// Who stands where

HeroFormationMap GetCampHeroes(FormationSide side) {
  HeroFormationMap heroes;
  for (const auto& [buildingId, camp] : gHeroCampData.garrisonListCache) heroes[buildingId] = camp.*SlotOf(side);
  return heroes;
}

CampRole CheckHeroIsGarrisonInCamp(int64_t heroId) {
  // Without this, 0 would match every empty place and appear to have a role.
  if (heroId <= 0) return CampRole::None;
  bool attacks = false, defends = false;
  for (const auto& [buildingId, camp] : gHeroCampData.garrisonListCache) {
    // Collected over all camps, since he may attack from one and defend in another, which also
    // makes Both.
    attacks |= camp.attackHeroId == heroId;
    defends |= camp.defenseHeroId == heroId;
  }
  if (attacks) return defends ? CampRole::Both : CampRole::Attack;
  return defends ? CampRole::Defense : CampRole::None;
}

std::vector<CampHeroEntry> GetAttackHeroList() { return ListHeroes(FormationSide::Attack); }
std::vector<CampHeroEntry> GetGarrisonDefenseList() { return ListHeroes(FormationSide::Defend); }

int64_t CheckHeroCampGarrisonState(int64_t buildingId) {
  constexpr int64_t unmarked = 0, undefended = 2;
  const auto camp = gHeroCampData.garrisonListCache.find(buildingId);
  // A building without a record gives 0, just like a defended camp.
  return camp != gHeroCampData.garrisonListCache.end() && camp->second.defenseHeroId == 0 ? undefended : unmarked;
}

FreeCamp CheckGarrisonAttackIsFree() {
  constexpr int64_t ownBuildings = 1;
  const auto game = GetSceneGame();
  if (!game || game->GetGameType() != host::ENUM_GAME_DEF::GAME_CITY) return {};

  const std::vector<CampData> camps = GetCamps();
  for (const auto& [buildingId, camp] : gHeroCampData.garrisonListCache) {
    // The first camp without an attacker, by lowest building id, settles the answer. If its
    // building is not found in the city, the camp is still reported as free, with objectId left at
    // -1.
    if (camp.attackHeroId != 0) continue;
    const bool isListed = IsAmong(buildingId, camps, &CampData::buildId);
    const auto building = isListed ? game->GetBuildingByGid(ownBuildings, buildingId) : nullptr;
    return building ? FreeCamp{.isFree = true, .objectId = building->GetObjID()} : FreeCamp{.isFree = true};
  }
  return {};
}

// Changes

void RequestSaveCampFormation(int64_t buildingId, FormationSide side, int64_t heroId) {
  constexpr int64_t attackSlot = 0, defenceSlot = 1;
  const int64_t slot = side == FormationSide::Attack ? attackSlot : defenceSlot;
  SendRequest(Protocol1210{.bid = buildingId, .type = slot, .heroId = heroId}, [=](const Protocol1210Reply&) {
    // The record changes only when the reply arrives, and before the events, so that whoever hears
    // them already finds the hero in his place.
    FindOrAddCamp(buildingId).*SlotOf(side) = heroId;
    PushEvent(EVENT_TYPE::e_event_type_player_garrison_update);
    TellHostOfCampHeroes();
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_garrison_success);
  });
}

void RemoveGarrisonHero(int64_t heroId) {
  // Ids of 0 and below stop here, since 0 would match the empty places in the loops that follow.
  if (heroId <= 0) return;
  std::vector<int64_t> leftWithoutAttacker;
  for (auto& [buildingId, camp] : gHeroCampData.garrisonListCache) {
    // Both places are checked for each camp, as he may hold the two at once; only a lost attacker
    // is remembered for the events.
    if (camp.defenseHeroId == heroId) camp.defenseHeroId = 0;
    if (camp.attackHeroId != heroId) continue;
    camp.attackHeroId = 0;
    leftWithoutAttacker.push_back(buildingId);
  }
  using enum EmBattleType;
  for (const EmBattleType type : {CorpsBattle, Ore, EventBoss, Expedition, CorpsCard, CorpsBattle4}) {
    for (const FormationSide side : {FormationSide::Attack, FormationSide::Defend}) {
      HeroFormationMap formation = GetCampFormation(type, side);
      // The formation is fetched, changed and set again, and it is set only if he stood in it, so
      // the others are not touched.
      if (RemoveFrom(formation, heroId)) SetCampFormation(type, side, formation);
    }
  }
  // The expedition's own form is a separate record, changed directly in addition to the stored
  // formation above.
  RemoveFrom(gExpeditionData.formData.hero, heroId);

  // The events wait until camps and formations are all free of him, so no listener sees him half
  // removed. There is one round for each camp that lost its attacker.
  for (const int64_t buildingId : leftWithoutAttacker) {
    TellHostOfCampHeroes();
    PushEvent(host::event_remove_hero{.buildId = buildingId, .m_heroModelId = heroId});  // in spite of the name
  }
}

void TellHostOfCampHeroes() { PushEvent(host::EVENT_TYPE::e_event_ctype_garrison_herodata_to_player); }

void UpdateAllHeroCampList() {
  for (const CampData& camp : GetCamps()) {
    // Unconfirmed camps must stay out: with ids of 0 or below, several could fall on the same key
    // and share one record.
    if (IsConfirmed(camp.buildId)) FindOrAddCamp(camp.buildId);
  }
  TellHostOfCampHeroes();
}

void UpdateCampRecords(const std::vector<CampRecord>& camps) {
  // Clearing first drops camps that the summary no longer names. The empty records are added last,
  // so they fill gaps and never cover what the server sent.
  gHeroCampData.garrisonListCache.clear();
  for (const CampRecord& camp : camps) gHeroCampData.garrisonListCache[camp.bid] = camp;
  for (const ZULBuilding& camp : ReadCampsOfCity()) {  // the server leaves out those in which nobody stands
    if (IsConfirmed(camp.id)) FindOrAddCamp(camp.id);
  }
}

}  // namespace game
