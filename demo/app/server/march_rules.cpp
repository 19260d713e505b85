/*
 * Plays out the player's marches on the map, from the order to the return home, and lays them over
 * recorded answers. Each march in Deeds has a state and the time at which that state ends;
 * AdvanceMarches takes the earliest one due and Advance moves it on, from marching to fighting,
 * gathering or waiting, then back home and away. Orders go through the Answer overloads, which
 * start, hasten or turn back marches. Each step appends messages to the News, while the Continue
 * overloads put troops, marches, camps and rallies into what was recorded.
 */
#include <cmath>
#include "core/among.h"
#include "core/geometry.h"
#include "core/own_player.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "demo/app/server/rallies.h"
#include "protocol/module_33_bag.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_player_profile.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"

namespace demo {
namespace {

using namespace game;
using host::pb::encodeAny;

// Together they make 4 seconds per tile, so 10 tiles take 40 seconds.
constexpr double unitsPerTile = 500, unitsPerSecond = 125;
constexpr seconds timeOfFight = 5s, timeOfGathering = 1h, timeOfHealing = 15min;

seconds TimeBetween(const MapTile& from, const MapTile& to) {
  // Rounded up to whole seconds: 2.1 tiles take 8.4 seconds and count as 9.
  return seconds(std::llround(std::ceil(GetTwoPointDistance(from, to) * unitsPerTile / unitsPerSecond)));
}

// The target is found by the tile where the march's line ends, not by an id. Once a march has
// turned home its line ends at the city, so this has to be asked with the record from before. Null
// if nothing known stands there.
const SLGUnitRecord* FindTarget(const SLGMarchRecord& march) {
  for (const auto& [unitId, unit] : gSLGData.unitMapCache) {
    if (!march.line.empty() && *unit.point == march.line.back() && unit.type != SLGObjectType::shadowCity) return &unit;
  }
  return nullptr;
}

// When the present phase ends. Waiting and garrisoning are looked at before walking, so a phase
// that is over must be reset or it would hide the next one. The maximum means that the march stays
// until it is called back.
milliseconds EndOf(const SLGMarchRecord& march) {
  if (march.assembling) return timeutils::GetExactEnd(*march.assembling->timing);
  if (march.garrisoning)
    return march.garrisoning->timing ? timeutils::GetExactEnd(*march.garrisoning->timing) : milliseconds::max();
  return march.walking ? timeutils::GetExactEnd(*march.walking->timing) : milliseconds::max();
}

// What is told

std::vector<int64_t> ListGatherers(const Deeds& deeds) {
  // Goes by the action, which stays the same on the way there and back, so a march is listed until
  // it has ended.
  std::vector<int64_t> gatherers;
  for (const auto& [marchId, march] : deeds.marches) {
    if (march.record.action == SLGAtkType::gather) gatherers.push_back(marchId);
  }
  return gatherers;
}

/// Shows who gathers there, if it is the player.
void MarkOwnGatherer(SLGUnitRecord& unit, const Deeds& deeds) {
  if (!unit.resource) return;
  SLGUnitResource& resource = unit.resource.edit();
  // The player's own mark is removed first and set again only if a march of his is garrisoned on
  // this tile. So a mark from before does not outlast the gathering, and those of other players
  // stay.
  if (resource.occupier && IsOwnPlayer(resource.occupier->pid)) resource.occupier.reset();
  for (const auto& [marchId, march] : deeds.marches) {
    if (!march.record.garrisoning || *march.record.garrisoning->pos != *unit.point) continue;
    const ct_slg_resource* cfg = GetSLGResourceCfgById(resource.cfgId);
    resource.occupier = SLGResourceOccupier{.pid = march.record.senderId,
                                            .marchId = marchId,
                                            .speed = cfg ? cfg->speed : 0,
                                            .timing = march.record.garrisoning->timing};
  }
}

/// The resource that the march gathers shows it from now on, or no longer.
void TellOfResource(const SLGMarchRecord& march, const Deeds& deeds, News& news) {
  // Only a march that was aimed at a resource has a tramcar. The known unit is copied, so the
  // change reaches the client through the message alone.
  const SLGUnitRecord* known = march.tramcar ? FindTarget(march) : nullptr;
  if (!known) return;
  SLGUnitRecord resource = *known;
  MarkOwnGatherer(resource, deeds);
  news.push_back(encodeAny(Message26001{.unit = {resource}}));
}

// Null if no troop belongs to the march. An order to gather assigns none, so callers have to
// check.
SLGTroopRecord* TroopOf(const SLGMarchRecord& march, Deeds& deeds) {
  for (auto& [troopId, troop] : deeds.troops) {
    if (troop.marchId == march.id) return &troop;
  }
  return nullptr;
}

// The way there, and back

/// In units, of the way that it is on.
double GetTravelled(const SLGMarchWalking& walking, milliseconds now) {
  // What was covered before the last speedup is in passed, and the rest is time at the present
  // speed: 500 units passed and 8 seconds at 125 make 1500, or 3 tiles.
  return walking.passed + std::chrono::duration<double>(now - walking.timing->startTime).count() * walking.speed;
}

/// Where it has come to.
MapTile GetTileAt(const SLGMarchRecord& march, milliseconds now) {
  const MapTile &start = march.line.front(), &goal = march.line.back();
  if (march.state == SLGTroopState::assembling) return start;
  const double whole = GetTwoPointDistance(start, goal) * unitsPerTile;
  // A march that is neither waiting nor on its way there is taken to be at its goal. A way of no
  // length ends here too, as the share below divides by it.
  if (march.state != SLGTroopState::marching || whole == 0) return goal;
  // From (10, 10) to (20, 10) is 5000 units; after 20 seconds 2500 are covered, so the share is
  // 0.5 and the tile (15, 10). The clamp keeps a march that is overdue from passing its goal.
  const double share = std::clamp(GetTravelled(*march.walking, now) / whole, 0.0, 1.0);
  const auto between = [share](int64_t from, int64_t to) {
    return from + std::llround(static_cast<double>(to - from) * share);
  };
  return {between(start.x, goal.x), between(start.y, goal.y)};
}

// Begins a new way and ends whatever phase came before. The tiles are taken by value because
// callers pass those of the very line that is replaced here. Callers give the end of the last
// phase as the start where there was one, so a late call does not delay the march.
void Walk(OwnMarch& march, const char* state, MapTile from, MapTile to, milliseconds start) {
  SLGMarchRecord& record = march.record;
  record.state = state;
  record.line = {from, to};
  // All three have to go, or EndOf would read the time of a phase that is over.
  record.battling.reset();
  record.garrisoning.reset();
  record.assembling.reset();
  record.walking = SLGMarchWalking{.speed = unitsPerSecond,
                                   .timing = TimingRecord{.startTime = start, .duration = TimeBetween(from, to)}};
  march.end = EndOf(record);
}

void AddGatheringReport(const SLGMarchRecord& march, milliseconds now, News& news) {
  const ct_slg_resource* cfg = GetSLGResourceCfgById(march.tramcar->cfgId);
  // Counts up to the time given, so a march called back early reports what it has gathered until
  // then. At a speed of 2.5, 100 seconds bring 250; a fraction is dropped. The march must be
  // garrisoned with a timing.
  const milliseconds worked = now - march.garrisoning->timing->startTime;
  if (!cfg || worked <= 0ms) return;
  const double amount = std::chrono::duration<double>(worked).count() * cfg->speed;
  const Amount gathered{cfg->resource, static_cast<int64_t>(amount)};
  news.push_back(encodeAny(Message26005{.resourceReport = {{.reportId = march.id,
                                                            .mapId = march.mapId,
                                                            .time = now,
                                                            .cfgId = cfg->id,
                                                            .award = ToAward({{gathered}}),
                                                            .point = march.garrisoning->pos}}}));
}

void SendHome(OwnMarch& march, MapTile from, milliseconds start, Deeds& deeds, News& news) {
  const MapTile* home = GetSLGSelfCityTile();
  // Has to come before Walk, which resets the garrisoning that the report is made from.
  if (march.record.tramcar && march.record.garrisoning) AddGatheringReport(march.record, start, news);
  // Walk overwrites the line, but the old one is still needed to leave the rally, to turn back
  // without a known city and to find the resource.
  const SLGMarchRecord before = march.record;
  LeaveRally(before, deeds, news);
  Walk(march, SLGTroopState::backing, from, home ? *home : before.line.front(), start);
  news.push_back(encodeAny(Message26002{.march = {march.record}}));
  // By now the march in Deeds is no longer garrisoned, so the resource is told without the
  // player's mark.
  TellOfResource(before, deeds, news);
}

// Rallies

void WaitForOthers(OwnMarch& march, const TimingRecord& timing) {
  // The line is left alone, as it is the way that SetOutWithRally will take when the waiting is
  // over.
  march.record.state = SLGTroopState::assembling;
  march.record.walking.reset();
  march.record.assembling = SLGMarchAssembling{timing};
  march.end = EndOf(march.record);
}

/// The rally waits for the player if need be.
void ArriveAtRally(OwnMarch& march, Deeds& deeds, News& news) {
  const SLGMilitaryEntry* rally = FindRally(march.record, deeds);
  // The rally may be gone by the time the march arrives; it then turns round where it stands.
  if (!rally) return SendHome(march, march.record.line.back(), march.end, deeds, news);
  // Kept here because WaitForOthers replaces march.end.
  const milliseconds now = march.end;
  // With the action changed from join to rally, the next arrival leads to a fight instead of back
  // into this function. The line and the foe are the leader's from now on.
  march.record.action = SLGAtkType::rally;
  march.record.line = rally->march->line;
  march.record.assembleMonster = rally->march->assembleMonster;
  march.record.boss = rally->march->boss;
  WaitForOthers(march, *rally->march->assembling->timing);
  // If the waiting was to end at 100 and the march arrives at 110, it sets out at 110, so its time
  // never runs backwards.
  march.end = std::max(march.end, now);
  news.push_back(encodeAny(Message26002{.march = {march.record}}));
  GoOnWithRally(march.record, deeds, news);
}

void SetOutWithRally(OwnMarch& march, Deeds& deeds, News& news) {
  // Without a rally there is nothing to set out with. The march has not left the gathering place
  // yet, so it goes home from the front of its line.
  if (!FindRally(march.record, deeds)) return SendHome(march, march.record.line.front(), march.end, deeds, news);
  Walk(march, SLGTroopState::marching, march.record.line.front(), march.record.line.back(), march.end);
  news.push_back(encodeAny(Message26002{.march = {march.record}}));
  GoOnWithRally(march.record, deeds, news);
}

/// Elena comes to each rally of the player's while the two are allies.
std::vector<SLGMarchRecord> CallAllies(const SLGMarchRecord& rally, Deeds& deeds) {
  constexpr int64_t elenasCity = 10005;
  const SLGUnitRecord* city = GetSLGUnitById(elenasCity);
  if (!city || GetTargetState(GetSLGPlayerById(city->city->pid)) != SLGTargetState::Ally) return {};
  // The march takes the next id of the same counter as the player's, so the two cannot clash. It
  // is returned for the rally and not put among deeds.marches here.
  OwnMarch elena{.record = {.id = ++deeds.lastMarchId,
                            .mapId = rally.mapId,
                            .senderId = city->city->pid,
                            .player = SLGMarchPlayer{},
                            .action = SLGAtkType::join,
                            .hero = {{.modelId = 302, .star = 4, .level = 20}},
                            .power = 7400},
                 .end = {}};
  Walk(elena, SLGTroopState::marching, *city->point, rally.line.front(), timeutils::ServerTime());
  return {elena.record};
}

// Fights

/// At some distance from all that is known there.
MapTile FindFreeTile(MapTile tile) {
  constexpr double apart = 3;
  // The beaten raiders are still known at this point and count as well. From (10, 5), with nothing
  // else around, the tile moves to (13, 5), the first that is not nearer than 3.
  const auto isTooNear = [&](const auto& entry) { return GetTwoPointDistance(tile, *entry.second.point) < apart; };
  while (std::ranges::any_of(gSLGData.unitMapCache, isTooNear)) ++tile.x;
  return tile;
}

/// They are gone, and whoever else wants to fight them turns back. Others of their level camp near by.
void ReplaceRaiders(const SLGUnitRecord& beaten, milliseconds now, Deeds& deeds, News& news) {
  SLGUnitRecord next = beaten;
  // The camp is remembered under the unit's id, so that later answers about the map and the search
  // for raiders show the new place.
  next.point = deeds.camps[beaten.id] = FindFreeTile(*beaten.point);
  // The new camp has the id of the old one, so the removal must be told first, or it would take
  // away the new one.
  news.push_back(encodeAny(Message26001{.removed = {beaten.id}, .removedPos = {*beaten.point}}));
  news.push_back(encodeAny(Message26001{.unit = {next}}));
  for (auto& [marchId, march] : deeds.marches) {
    // The march that has just won is in battle and thus left out; Advance sends it home after the
    // fight.
    const bool isStillToFight =
        march.record.state == SLGTroopState::marching || march.record.state == SLGTroopState::assembling;
    if (isStillToFight && march.record.line.back() == *beaten.point)
      SendHome(march, GetTileAt(march.record, now), now, deeds, news);
  }
}

// What a fight needs to know of its opponent, drawn from either of two tables with different row
// types. The energy is what the attack costs.
struct Foe {
  int64_t id, power, energy;
  std::string reward;
};

/// Raiders, or a stronghold or boss that only a rally can attack.
std::optional<Foe> FindFoe(const SLGMarchRecord& march) {
  // Works for the rows of both tables. A missing row gives nothing, and Fight then ends without a
  // report.
  const auto describe = [](const auto* row) {
    return row ? std::optional(Foe{row->id, row->power, row->energy, row->reward}) : std::nullopt;
  };
  if (march.monster) return describe(GetMonsterById(march.monster->cfgId));
  return describe(GetAssembleMonsterById(march.boss ? march.boss->cfgId : march.assembleMonster->cfgId));
}

/// The stronger side wins. Of a rally, only the leader pays with his energy.
void Fight(const OwnMarch& march, Deeds& deeds, News& news) {
  constexpr int64_t shareWounded = 3;
  const SLGMarchRecord& record = march.record;
  SLGTroopRecord* troop = TroopOf(record, deeds);
  const int64_t hp = troop ? GetSLGTroopHp(*troop).maximum : 0;
  // A third is wounded whether the fight is won or lost: of 900, 300. EndMarch reads the damage to
  // decide whether the troop needs treatment.
  if (troop) troop->damage = hp / shareWounded;
  const std::optional<Foe> raiders = FindFoe(record);
  if (!raiders) return;

  const SLGMilitaryEntry* rally = FindRally(record, deeds);
  // The player has joined if the rally is led by a march other than this one. His attack then
  // costs no energy.
  const bool hasJoined = rally && rally->march->id != record.id;
  const int64_t cost = hasJoined ? 0 : raiders->energy;
  // Equal strength is enough to win.
  const bool hasWon = GetRallyPower(record, deeds) >= raiders->power;
  const Award loot = hasWon ? ToAward(SplitItemRewards(raiders->reward)) : Award{};
  SLGMonsterReport report{
      .reportId = record.id,
      .mapId = record.mapId,
      .time = march.end,
      .cfgId = raiders->id,
      .point = record.line.back(),
      .notAward = hasWon ? "" : "attack_failed",
      .costEnergy = cost,
      .troop = {{.player = PlayerWithAlliance{.player = GetOwnSummary()}, .initHp = hp, .hurtHp = hp / shareWounded}}};
  if (hasWon) report.award = loot;
  // A changed copy goes out with the reports, and the known energy is not touched here. The cost
  // is paid after a defeat as well, but the value does not fall below 0.
  SLGEnergyRecord energy = gSLGData.energyData;
  energy.value = std::max<int64_t>(energy.value - cost, 0);
  news.push_back(encodeAny(Message26006{.monsterBattleEnd = SLGBattleResult{record.id, hasWon ? "winner" : "loser"}}));
  Message26005 told{.energy = energy};
  (record.monster ? told.monsterReport : told.assembleMonsterReport) = {report};
  news.push_back(encodeAny(told));
  const SLGUnitRecord* target = FindTarget(record);
  if (!hasWon) {
    if (target) news.push_back(encodeAny(Message26001{.unit = {*target}}));  // which fights no more
    return;
  }
  // Each of these takes one from the joins still rewarded today, in the answer to Protocol6008.
  if (hasJoined) deeds.rewardedJoins.push_back(timeutils::Now());
  news.push_back(encodeAny(Message23362{.items = loot.items, .resources = loot.resources}));
  if (target) ReplaceRaiders(*target, march.end, deeds, news);
}

// The end of the way there. Whoever joins a rally waits with it, an attack begins a fight, and
// anything else takes up its post on the tile.
void Arrive(OwnMarch& march, Deeds& deeds, News& news) {
  SLGMarchRecord& record = march.record;
  if (record.action == SLGAtkType::join) return ArriveAtRally(march, deeds, news);
  const milliseconds now = march.end;
  record.walking.reset();
  if (record.action == SLGAtkType::attack || record.action == SLGAtkType::rally) {
    const SLGUnitRecord* target = FindTarget(record);
    record.state = SLGTroopState::battling;
    const SLGTroopRecord* troop = TroopOf(record, deeds);
    // Without a troop the health is 1 instead of 0.
    const int64_t hp = troop ? GetSLGTroopHp(*troop).maximum : 1;
    record.battling = SLGBattling{.tgtId = target ? target->id : 0, .initHp = hp, .maxHp = hp};
    // The fight is decided only when this time has passed, in Fight.
    march.end = now + timeOfFight;
  } else {
    record.state = SLGTroopState::garrisoning;
    record.garrisoning = SLGMarchGarrisoning{.pos = record.line.back()};
    // Only gathering ends by itself, after an hour. Other garrisons get no timing, so EndOf gives
    // the maximum and they stay until Protocol6006 calls them back.
    if (record.tramcar) record.garrisoning.edit().timing = TimingRecord{now, timeOfGathering};
    march.end = EndOf(record);
  }
  news.push_back(encodeAny(Message26002{.march = {record}}));
  // Comes after the garrisoning is set, since the mark on the resource is taken from it.
  TellOfResource(record, deeds, news);
}

void EndMarch(int64_t marchId, Deeds& deeds, News& news) {
  // A copy, because the entry is erased below while its record and end are still needed.
  const OwnMarch march = deeds.marches.at(marchId);
  SLGTroopRecord* troop = TroopOf(march.record, deeds);
  deeds.marches.erase(marchId);
  // Listed after the erasure, so the march that has ended is no longer among the gatherers.
  Message26003 change{.tramcarId = ListGatherers(deeds), .removed = {marchId}};
  if (troop) {
    troop->marchId = 0;
    // A troop that was called back before its fight has no damage, as SetOut cleared it, and is
    // free at once. Otherwise the treatment begins at the moment of the return.
    troop->state = troop->damage > 0 ? SLGTroopState::treating : SLGTroopState::idling;
    if (troop->damage > 0) troop->treating = SLGTroopTreating{.timing = TimingRecord{march.end, timeOfHealing}};
    change.troop = {*troop};
  }
  news.push_back(encodeAny(change));
  news.push_back(encodeAny(Message26002{.removed = {marchId}}));
}

// Moves a march on by one phase. A fight that is over and a gathering that is finished both lead
// to the last line and home. EndMarch erases the entry, so neither march nor state may be used
// after it.
void Advance(int64_t marchId, Deeds& deeds, News& news) {
  OwnMarch& march = deeds.marches.at(marchId);
  const std::string& state = march.record.state;
  if (state == SLGTroopState::marching) return Arrive(march, deeds, news);
  if (state == SLGTroopState::assembling) return SetOutWithRally(march, deeds, news);
  if (state == SLGTroopState::backing) return EndMarch(marchId, deeds, news);
  if (state == SLGTroopState::battling) Fight(march, deeds, news);
  SendHome(march, march.record.line.back(), march.end, deeds, news);
}

// Orders

void Aim(SLGMarchRecord& march, const SLGUnitRecord& target) {
  // Notes on the march what kind of target it has. Later steps go by this: the tramcar makes it
  // gather for a limited time, and the monster or boss tells FindFoe whom it fights.
  if (target.monster) march.monster = target.monster;
  if (target.assembleMonster) march.assembleMonster = target.assembleMonster;
  if (target.city) march.city = SLGMarchCity{target.city->pid};
  if (target.front) march.front = SLGConfigRow{target.front->cfgId};
  if (target.placementBoss) march.boss = SLGConfigRow{target.placementBoss->cfgId};
  if (target.resource) march.tramcar = SLGConfigRow{target.resource->cfgId};
}

void SetOut(SLGTroopRecord& troop, SLGMarchRecord& march) {
  troop.state = SLGTroopState::marching;
  troop.marchId = march.id;
  // Earlier wounds and their treatment end when the troop leaves.
  troop.damage = 0;
  troop.treating.reset();
  march.power = troop.props->power;
  for (const int64_t heroId : troop.heroId) {
    // Heroes whom the player does not have are left out.
    if (const Hero* hero = GetHeroDataByHeroId(heroId))
      march.hero.push_back({.heroId = heroId, .modelId = hero->modelId, .star = hero->star, .level = hero->level});
  }
}

std::optional<Protocol6004Reply> Answer(Deeds& deeds, const Protocol6004& order, News& news) {
  const MapTile* home = GetSLGSelfCityTile();
  if (!home) return std::nullopt;
  const Protocol6004Reply reply{.duration = TimeBetween(*home, *order.point)};
  const bool isGathering = order.action == SLGAtkType::gather;
  const auto troop = deeds.troops.find(order.troopId);
  // A question about the duration alone changes nothing, and neither does an order for an unknown
  // troop. Gathering needs no troop.
  if (order.calcDuration || (!isGathering && troop == deeds.troops.end())) return reply;

  OwnMarch march{.record = {.id = ++deeds.lastMarchId,
                            .mapId = gSLGData.mapId,
                            .senderId = GetOwnSummary().playerId,
                            .player = SLGMarchPlayer{},
                            .action = order.action},
                 .end = {}};
  Walk(march, SLGTroopState::marching, *home, *order.point, timeutils::ServerTime());
  if (const SLGUnitRecord* target = GetSLGUnitById(order.targetId)) Aim(march.record, *target);
  // Has to follow Walk, which sets the line that is kept while waiting but would also reset the
  // assembling.
  if (order.assemble) WaitForOthers(march, TimingRecord{timeutils::ServerTime(), order.assemble->duration});
  Message26003 change;
  if (!isGathering) {
    SetOut(troop->second, march.record);
    change.troop = {troop->second};
  }
  // Stored only after SetOut has added heroes and power, and before the gatherers are listed, as
  // that list is read from Deeds.
  deeds.marches[march.record.id] = march;
  if (isGathering) change.tramcarId = ListGatherers(deeds);
  // Assigned, not appended, so it must come before the rally calls that add their own news.
  news = {encodeAny(Message26002{.march = {march.record}}), encodeAny(change)};
  if (order.assemble) CallRally(march.record, CallAllies(march.record, deeds), deeds, news);
  if (order.joinRally) JoinRally(march.record, order.joinRally->marchId, deeds, news);
  return reply;
}

/// A quarter of the way that is left is saved.
std::optional<Protocol6005Reply> Answer(Deeds& deeds, const Protocol6005& order, News& news) {
  const auto found = deeds.marches.find(order.marchId);
  // Only a march on the move can be hastened, in either direction; one that waits, fights or
  // gathers gives nothing.
  if (found == deeds.marches.end() || !found->second.record.walking) return std::nullopt;
  OwnMarch& march = found->second;
  SLGMarchWalking& walking = march.record.walking.edit();
  const milliseconds now = timeutils::ServerTime();
  const seconds left = std::chrono::ceil<seconds>(std::max(march.end - now, 0ms));
  // The way covered so far is worked out with the old speed and start, so this has to come before
  // both are changed.
  walking.passed = GetTravelled(walking, now);
  // With 40 seconds left, 5000 units remain at 125 a second. At four thirds of the speed they take
  // 30 seconds, three quarters of the time, so the march still ends at its goal.
  walking.speed *= 4.0 / 3;
  walking.timing = TimingRecord{now, left * 3 / 4};
  march.end = EndOf(march.record);
  news = {encodeAny(Message26002{.march = {march.record}})};
  return Protocol6005Reply{};
}

std::optional<Protocol6006Reply> Answer(Deeds& deeds, const Protocol6006& order, News& news) {
  const auto found = deeds.marches.find(order.marchId);
  if (found == deeds.marches.end()) return std::nullopt;
  const milliseconds now = timeutils::ServerTime();
  const SLGMarchRecord& march = found->second.record;
  // A march already on its way home is left as it is, and the order is still answered. Any other
  // turns back from the tile it has reached, and one that gathers reports its yield up to now.
  if (march.state != SLGTroopState::backing) SendHome(found->second, GetTileAt(march, now), now, deeds, news);
  return Protocol6006Reply{};
}

/// Diamonds heal it at once, and a medkit saves ten minutes.
std::optional<Protocol6009Reply> Answer(Deeds& deeds, const Protocol6009& order, News&) {
  const auto found = deeds.troops.find(order.troopId);
  if (found == deeds.troops.end()) return std::nullopt;
  SLGTroopRecord& troop = found->second;
  troop.treating.edit().speedup += order.count * 10min;
  // The state is asked after the speedup has been added, so that it takes the new medkits into
  // account.
  if (order.diamond || GetSLGTroopState(troop) == SLGTroopState::idling) {
    troop.state = SLGTroopState::idling;
    troop.damage = 0;
    troop.treating.reset();
  }
  return Protocol6009Reply{.troop = troop};
}

/// A member whom the player sends home.
std::optional<Protocol6010Reply> Answer(Deeds& deeds, const Protocol6010& order, News& news) {
  // The member is named by the id alone; the rest of the record stays empty.
  LeaveRally({.id = order.joinId}, deeds, news);
  return Protocol6010Reply{};
}

/// What was gathered, as the report has it.
std::optional<Protocol6031Reply> Answer(Deeds&, const Protocol6031& request, News&) {
  const SLGResourceReport* report = FindOrNull(gSLGData.resourceReport, request.reportId);
  if (!report) return std::nullopt;
  return Protocol6031Reply{.award = report->award};
}

// What the files know

Protocol6000Reply Continue(Deeds& deeds, const Protocol6000&, Protocol6000Reply reply) {
  // While no troops are held, the recorded answer is passed on and becomes the starting point. Its
  // marches get an end from their timing, so AdvanceMarches carries them on like those ordered
  // later. Afterwards troops and marches are told from Deeds.
  if (deeds.troops.empty()) {
    for (const SLGTroopRecord& troop : reply.troop) deeds.troops[troop.troopId] = troop;
    for (const SLGMarchRecord& march : reply.march) deeds.marches[march.id] = {march, EndOf(march)};
    return reply;
  }
  reply.troop.clear();
  for (const auto& [troopId, troop] : deeds.troops) reply.troop.push_back(troop);
  reply.march.clear();
  for (const auto& [marchId, march] : deeds.marches) reply.march.push_back(march.record);
  reply.tramcar.edit().marchId = ListGatherers(deeds);
  if (const MapTile* city = GetSLGSelfCityTile()) reply.mapDesc[gSLGData.mapId] = SLGMapDescription{.coord = *city};
  // Recorded energy is used until the client knows a maximum of its own.
  if (gSLGData.energyData.maxValue > 0) reply.energy = gSLGData.energyData;
  for (const auto& [rallyType, setting] : gSLGData.assemblePower) reply.assemblePower[rallyType] = setting;
  return reply;
}

/// What the others do begins anew when it is over, as the files do not know what would follow.
void Repeat(codec::Sub<TimingRecord>& timing) {
  // Guards the division below.
  if (timing->duration <= 0s) return;
  const milliseconds passed = timeutils::ServerTime() - timing->startTime;
  // Moves the start by whole durations until now lies within it. Of 60 seconds begun 150 seconds
  // ago, 2 are over, so the start moves by 120 and 30 seconds have passed. Rounding down also
  // brings a start in the future back.
  const int64_t times = FloorDiv(passed.count(), milliseconds(timing->duration).count());
  timing.edit().startTime += times * timing->duration;
}

// Waiting and walking are shifted each by its own duration.
void Repeat(SLGMarchRecord& march) {
  if (march.assembling) Repeat(march.assembling.edit().timing);
  if (march.walking) Repeat(march.walking.edit().timing);
}

Protocol6001Reply Continue(Deeds& deeds, const Protocol6001&, Protocol6001Reply reply) {
  const MapTile* city = GetSLGSelfCityTile();
  for (SLGUnitRecord& unit : reply.unit) {
    MarkOwnGatherer(unit, deeds);
    if (unit.city && IsOwnPlayer(unit.city->pid) && city) unit.point = *city;
    // Raiders that were beaten once are shown at their new camp instead of the recorded one.
    if (const MapTile* camp = FindOrNull(deeds.camps, unit.id)) unit.point = *camp;
    if (unit.placementBoss) Repeat(unit.placementBoss.edit().lifetime);
  }
  // Done before the player's own marches are added, since those move on through AdvanceMarches and
  // must not begin anew.
  for (SLGMarchRecord& march : reply.march) Repeat(march);
  for (const auto& [marchId, march] : deeds.marches) {
    reply.march.push_back(march.record);
    reply.marchId.push_back(marchId);
  }
  return reply;
}

Protocol6003Reply Continue(Deeds& deeds, const Protocol6003& request, Protocol6003Reply reply) {
  // A dry request only asks, so its troop is not kept.
  if (!request.dry && reply.troop) deeds.troops[request.troopId] = *reply.troop;
  return reply;
}

/// With the rallies that the player has called or joined.
Protocol6008Reply Continue(Deeds& deeds, const Protocol6008&, Protocol6008Reply reply) {
  for (SLGBossMilitaryEntry& boss : reply.boss) Repeat(boss.timing);
  for (SLGMilitaryEntry& entry : reply.military) {
    Repeat(entry.march.edit());
    for (SLGMarchRecord& joiner : entry.joiner) Repeat(joiner);
  }
  for (const auto& [leaderId, rally] : deeds.rallies) {
    // A recorded rally with the same leader gives way to the one in Deeds, so that it is not
    // listed twice.
    std::erase_if(reply.military, [&](const SLGMilitaryEntry& entry) { return entry.march->id == leaderId; });
    reply.military.push_back(rally);
  }
  const auto isOfToday = [](seconds time) { return timeutils::isSameDay(time, timeutils::Now()); };
  const int64_t rewarded = std::ranges::count_if(deeds.rewardedJoins, isOfToday);
  // With 5 recorded and 2 rewarded today, 3 remain. Joins of other days do not count.
  reply.remainJoinReward = std::max<int64_t>(reply.remainJoinReward - rewarded, 0);
  return reply;
}

/// The player has set it up.
Protocol6011Reply Continue(Deeds&, const Protocol6011&, const Protocol6011Reply& reply) {
  return gSLGData.autoJoin.troopId.empty() ? reply : gSLGData.autoJoin;
}

/// What was deleted or claimed stays so.
Protocol6030Reply Continue(Deeds& deeds, const Protocol6030& request, Protocol6030Reply reply) {
  // Once set, this stays set. Without it, empty lists could not be told from reports that never
  // were, and the recorded ones would come back after a deletion.
  deeds.hasDeletedReports |= request.delete_;
  const auto& [monsters, resources, rallies, players] =
      std::tie(gSLGData.monsterReport, gSLGData.resourceReport, gSLGData.assembleMonsterReport, gSLGData.pvpReport);
  if (!deeds.hasDeletedReports && monsters.empty() && resources.empty() && rallies.empty() && players.empty())
    return reply;
  // Replaces the recorded list with what the client knows, even if that is nothing.
  const auto repeat = [](auto& told, const auto& known) {
    told.clear();
    for (const auto& [reportId, report] : known) told.push_back(report);
  };
  repeat(reply.monsterReport, monsters);
  repeat(reply.resourceReport, resources);
  repeat(reply.assembleMonsterReport, rallies);
  repeat(reply.pvpReport, players);
  return reply;
}

Protocol6032Reply Continue(Deeds& deeds, const Protocol6032& request, Protocol6032Reply reply) {
  constexpr int64_t ofRaiders = 0;
  for (const auto& [unitId, camp] : deeds.camps) {
    const SLGUnitRecord* unit = GetSLGUnitById(unitId);
    const ct_slg_monster* raiders = unit && unit->monster ? GetMonsterById(unit->monster->cfgId) : nullptr;
    // Only a search for raiders of the same level is led to a moved camp; otherwise the recorded
    // position stands. If several camps match, the last one is told.
    if (raiders && request.type == ofRaiders && request.level == raiders->level) reply.pos = camp;
  }
  return reply;
}

}  // namespace

std::optional<Told> AnswerAboutMarches(Deeds& deeds, const std::string& request) {
  // Each type in this list needs an Answer overload above, which fills the news that goes with its
  // reply.
  return AnswerOneOf<Protocol6004, Protocol6005, Protocol6006, Protocol6009, Protocol6010, Protocol6031>(
      request, [&](const auto& asked, News& news) { return Answer(deeds, asked, news); });
}

std::optional<std::string> ContinueAboutMarches(Deeds& deeds, const std::string& request, const std::string& reply) {
  return ContinueOneOf<Protocol6000, Protocol6001, Protocol6003, Protocol6008, Protocol6011, Protocol6030,
                       Protocol6032>(
      request, reply, [&](const auto& asked, const auto& answered) { return Continue(deeds, asked, answered); });
}

// The maximum if there are no marches, or none that ends by itself.
milliseconds NextMarchEventTime(const Deeds& deeds) {
  milliseconds next = milliseconds::max();
  for (const auto& [marchId, march] : deeds.marches) next = std::min(next, march.end);
  return next;
}

News AdvanceMarches(Deeds& deeds) {
  News news;
  // The earliest is sought anew after every step, as each step gives its march a new end or
  // removes it. With an arrival at 100, a fight until 105 and a way home of 40 seconds, a call at
  // 200 plays all three steps with their own times, in order with those of other marches.
  for (milliseconds next = NextMarchEventTime(deeds); next <= timeutils::ServerTime();
       next = NextMarchEventTime(deeds)) {
    const auto due = std::ranges::find(deeds.marches, next, [](const auto& entry) { return entry.second.end; });
    Advance(due->first, deeds, news);
  }
  return news;
}

}  // namespace demo
