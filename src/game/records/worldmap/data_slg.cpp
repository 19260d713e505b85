/*
 * Holds what the server has told about the shared world map and answers lookups in it. The update
 * functions merge units, players, alliances and marches by id into gSLGData. Those for units and
 * players also return what changed, so that the caller can redraw just that. Most lookups return
 * pointers into the same maps, or null for an unknown id, so a pointer must not be kept beyond the
 * removal of its entry. A march that leaves the map is noted in `marchesGone`, either as ended or
 * as merely out of sight.
 */
#include "records/worldmap/data_slg.h"
#include "core/config_data_model.h"
#include "core/events.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "protocol/module_21_activity.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_login.h"
#include "records/player/data_player_profile.h"
#include "records/worldmap/slg_landscape.h"
#include "tables/ct_slg_assemble_auto.h"
#include "tables/ct_slg_config.h"
#include "tables/ct_slg_map_building.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"

namespace game {

SLGStore& gSLGData = NewRecord<SLGStore>();

namespace {

// The unit's id is stored even while the description of the map is absent; position, flag and
// event need the description.
void FollowOwnCity(const SLGUnitRecord& city) {
  gSLGData.selfUnitId = city.id;
  SLGMapDescription* own = FindOrNull(gSLGData.mapDesc, gSLGData.mapId);
  if (!own) return;
  // Must come before the assignment below, or the two positions would always be equal. The event
  // goes out even if the city stayed where it was.
  if (*own->coord != *city.point) gSLGData.isSelfMoveCity = true;
  own->coord = *city.point;
  PushEvent(EVENT_TYPE::e_event_type_slg_self_city_pos_update);
}

// The type is tested first because `city` and `shadowCity` are read only for units of that type.
// Of a shadow city just the id is kept.
void CheckSelfPoint(const SLGUnitRecord& unit) {
  if (unit.type == SLGObjectType::city && IsOwnPlayer(unit.city->pid)) FollowOwnCity(unit);
  if (unit.type == SLGObjectType::shadowCity && IsOwnPlayer(unit.shadowCity->pid)) gSLGData.selfShadowUnitId = unit.id;
}

void StoreUnit(const SLGUnitRecord& unit, SLGUnitNews& news) {
  // Inserts the unit only if its id is new, and otherwise yields the stored one to compare with.
  const auto [place, isNew] = gSLGData.unitMapCache.try_emplace(unit.id, unit);
  SLGUnitRecord& known = place->second;
  const bool isChanged = isNew || known != unit;
  // Every unit of the message is named, changed or not. One that has gone to another tile is also
  // listed in `moved`, but a new one is not, as it has no earlier place.
  news.named.units.push_back({.unitId = unit.id, .isChanged = isChanged});
  if (isNew || !isChanged) return;
  // Compares with the old record, so it has to run before that is overwritten.
  if (*known.point != *unit.point) news.moved.unitIds.push_back(unit.id);
  known = unit;
}

bool IsKnownFighter(int64_t id) { return GetSLGUnitById(id) || GetSLGMarchById(id); }

/// In easy mode, damage floats over the player's own marches alone.
bool ShowsDamageOf(int64_t id) {
  if (!gLoginData.easyMode) return IsKnownFighter(id);
  const SLGMarchRecord* march = GetSLGMarchById(id);
  return march && march->player && IsOwnPlayer(march->senderId);
}

}  // namespace

// Units, marches and players

const SLGUnitRecord* GetSLGUnitById(int64_t unitId) { return FindOrNull(gSLGData.unitMapCache, unitId); }
const SLGMarchRecord* GetSLGMarchById(int64_t marchId) { return FindOrNull(gSLGData.march, marchId); }
const AllianceSummary* GetSLGUnionById(int64_t allianceId) { return FindOrNull(gSLGData.alliance, allianceId); }
bool IsSLGUnitBattling(const SLGUnitRecord& unit) { return unit.battling.has_value(); }

// For the player himself this is never null, and it writes to the store: his own summary is taken
// anew at each call. If the server has told of him too, its summary is returned with just the
// skins replaced by the current ones.
const PlayerSummary* GetSLGPlayerById(int64_t playerId) {
  PlayerSummary* told = FindOrNull(gSLGData.player, playerId);
  if (!IsOwnPlayer(playerId)) return told;
  gSLGData.ownSummary = GetOwnSummary();
  if (!told) return &gSLGData.ownSummary;
  told->curSkins = gSLGData.ownSummary.curSkins;
  return told;
}

SLGTargetState GetTargetState(const PlayerSummary* player) {
  if (!player) return SLGTargetState::Other;
  // Asked before the alliance, since the player belongs to his own alliance and would otherwise
  // come out as Ally.
  if (IsOwnPlayer(player->playerId)) return SLGTargetState::Self;
  return IsOwnSLGAlliance(player->alliId) ? SLGTargetState::Ally : SLGTargetState::Other;
}

// Without the test for 0, a player without an alliance would count everybody else without one as
// an ally.
bool IsOwnSLGAlliance(int64_t allianceId) { return allianceId > 0 && allianceId == gCorpsData.corpsId; }

std::string GetNameAddServerID(int64_t serverId, const PlayerText& name) {
  return tr("loc_commander_battle_server1", serverId) + TextOf(name);
}

// Places

const MapTile* GetSLGSelfCityTile() {
  // Null until the current map has a description. The tile belongs to the store, so copy it if it
  // is needed after the next update.
  const SLGMapDescription* own = FindOrNull(gSLGData.mapDesc, gSLGData.mapId);
  return own ? &*own->coord : nullptr;
}

double GetSLGNearScale() {
  constexpr int64_t nearScaleRow = 275;  // of ct_battle_config, in ten-thousandths
  // A value of 5000 gives a scale of 0.5.
  return ToReal(GetBattleCfgValue(nearScaleRow)) / 10000;
}

bool CheckKingWarMap(const MapTile& tile) { return GetMapTileLevelByPos(tile) == kingWarLevel; }

bool CheckKingWarMap() {
  const MapTile* city = GetSLGSelfCityTile();
  return city && CheckKingWarMap(*city);
}

// Counts the fronts held by the player's alliance. An occupier whose alliance id is 0 does not
// count, even if the player has no alliance.
int64_t KingWarOccupyBuildNum(const FrontScrambleDetail& kingWar) {
  return std::ranges::count_if(kingWar.front, [](const FrontScrambleFront& front) {
    return IsOwnSLGAlliance(front.occupier->alliance->alliId);
  });
}

// Table rows

const ct_slg_monster* GetMonsterById(int64_t cfgId) { return Table<ct_slg_monster>().row(cfgId); }
const ct_slg_resource* GetSLGResourceCfgById(int64_t cfgId) { return Table<ct_slg_resource>().row(cfgId); }
const ct_slg_map_building* GetSLGBuildingCfgById(int64_t cfgId) { return Table<ct_slg_map_building>().row(cfgId); }
// Takes the value straight from the row, so unlike with the lookups above there is no null to
// test: the id has to be in the table.
std::string GetSLGCfgById(int64_t id) { return Table<ct_slg_config>().at(id).value; }

const ct_slg_monster_assemble* GetAssembleMonsterById(int64_t cfgId) {
  return Table<ct_slg_monster_assemble>().row(cfgId);
}

std::vector<const ct_slg_assemble_auto*> GetSLGAssembleAutonCfg() {
  const auto rows = Table<ct_slg_assemble_auto>().sortedBy(&ct_slg_assemble_auto::id);
  return {rows.begin(), rows.end()};
}

// What the server tells

SLGUnitNews UpdatePartSLGUnit(const std::vector<SLGUnitRecord>& units) {
  // Cleared for each message, so the flag tells whether the city moved in the latest one.
  gSLGData.isSelfMoveCity = false;
  SLGUnitNews news;
  for (const SLGUnitRecord& unit : units) {
    StoreUnit(unit, news);
    // Runs for unchanged units too, so a repeated city still sets the position in a map
    // description that came later than the city.
    CheckSelfPoint(unit);
  }
  return news;
}

SlgPlayersChanged UpdateSLGPlayer(const std::vector<PlayerSummary>& players) {
  SlgPlayersChanged changed;
  for (const PlayerSummary& player : players) {
    // Creates an empty summary for an unknown player. It differs from the one told, so he is
    // reported as changed.
    PlayerSummary& known = gSLGData.player[player.playerId];
    if (known == player) continue;
    known = player;
    changed.playerIds.push_back(player.playerId);
  }
  return changed;
}

void UpdateSLGAlliance(const std::vector<AllianceSummary>& alliances) {
  for (const AllianceSummary& alliance : alliances) gSLGData.alliance[alliance.alliId] = alliance;
}

// `updateMarchMap` holds just the latest announced batch. An empty list returns before the
// clearing and leaves the previous batch in place.
void UpdateSLGMarch(const std::vector<SLGMarchRecord>& marches, bool announced) {
  if (marches.empty()) return;
  if (announced) gSLGData.updateMarchMap.clear();
  for (const SLGMarchRecord& march : marches) {
    gSLGData.march[march.id] = march;
    // A march that is told again is no longer gone, for whichever reason it had been noted.
    gSLGData.marchesGone.ended.erase(march.id);
    gSLGData.marchesGone.outOfSight.erase(march.id);
    if (announced) gSLGData.updateMarchMap[march.id] = march;
  }
}

// Drops the stored marches that are not in view: with 1, 2 and 3 stored and {3, 1} given, 2 goes
// to `outOfSight`. The ids are taken by value because the binary search needs them sorted.
void UpdateSLGMarchCompare(std::vector<int64_t> marchIdsInView) {
  std::ranges::sort(marchIdsInView);
  std::erase_if(gSLGData.march, [&](const auto& entry) {
    if (std::ranges::binary_search(marchIdsInView, entry.first)) return false;
    gSLGData.marchesGone.outOfSight.insert(entry.first);
    return true;
  });
}

void UpdateSLGMarchRemoved(const std::vector<int64_t>& marchIds, bool keepOwn) {
  // Notes every id, also that of an own march which `keepOwn` leaves in the store. Such a march is
  // then both stored and ended.
  gSLGData.marchesGone.ended.insert(marchIds.begin(), marchIds.end());
  for (const int64_t marchId : marchIds) {
    const SLGMarchRecord* march = GetSLGMarchById(marchId);
    if (march && !(keepOwn && IsOwnPlayer(march->senderId))) gSLGData.march.erase(marchId);
  }
}

SlgBlows GetSLGBlows(const Message26000& battle) {
  SlgBlows blows;
  for (const SLGBattleObj& bars : battle.obj) {
    // Bars need only a known fighter, while damage follows the stricter rule of easy mode. Blows
    // on anything unknown are left out, as there is nothing on the map to show them at.
    if (IsKnownFighter(bars.objId)) blows.bars.push_back({bars, battle.tgtUnitId});
  }
  for (const SLGBattleHurt& hurt : battle.hurt) {
    if (ShowsDamageOf(hurt.objId)) blows.damage.push_back({hurt, battle.tgtUnitId});
  }
  return blows;
}

}  // namespace game
