/*
 * Keeps the scuffle's map in one record, gCorpsBattle4Data, and sends what the player does on it.
 * A fetch by RequestMap replaces the map, and a map message merges changes into it; both pass
 * through UpdateMap, which stores the data and pushes events. Requests that need a region take it
 * from the event first, so they are not sent once that is over. Scouting and attacking both build
 * a Base, which picks the kind of battle and the level, and set the point in gBattleData before
 * the launch. ChooseScuffle has to come before the fetch, as it empties the map.
 */
#include "records/alliance/data_corps_battle4.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "host/data_world_map.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/war_battle.h"
#include "records/city/data_building.h"
#include "records/events/data_activity.h"
#include "records/player/data_login.h"
#include "records/player/data_visit.h"
#include "tables/ct_activity_corps_scrum_level.h"
#include "tables/ct_activity_corps_scrum_map.h"
#include "tables/ct_activity_corps_scrum_rank.h"

namespace game {

CorpsBattle4Store& gCorpsBattle4Data = NewRecord<CorpsBattle4Store>();

namespace {

constexpr int64_t mapMessage = 24700;

/// Where the player's alliance fights. Absent once the event is over, which a toast then says.
std::optional<int64_t> CheckRegion() {
  if (const Activity* event = GetScuffleEvent()) return event->scrumWar->regionId;
  Warn("loc_server_act_is_end");
  return std::nullopt;
}

// The map. An empty list tells nothing, not even in place of the whole.

enum class Told { Changes, Whole };

// An entry replaces the one stored for its alliance as a whole. With `Whole`, alliances that the
// list lacks are dropped; with `Changes`, they stay.
void UpdateAllianceData(const std::vector<ScuffleAllianceEntry>& alliances, Told told) {
  if (told == Told::Whole && !alliances.empty()) gCorpsBattle4Data.alliance.clear();
  for (const ScuffleAllianceEntry& entry : alliances) gCorpsBattle4Data.alliance[entry.alliance->alliId] = entry;
}

void UpdatePointData(const std::vector<ScufflePointEntry>& points, Told told) {
  if (points.empty()) return;
  if (told == Told::Whole) gCorpsBattle4Data.point.clear();
  for (const ScufflePointEntry& point : points) {
    gCorpsBattle4Data.point[point.id] = point;
    // After a whole map nothing is noted here, since every point may differ. A point that changes
    // twice before the list is emptied stands in it twice.
    if (told == Told::Changes) gCorpsBattle4Data.changedPoints.push_back(point.id);
  }
  PushEvent(EVENT_TYPE::e_event_type_corps_battle4_update_map);
}

void UpdatePlayerData(const ScufflePlayerEntry& entry) {
  if (!entry.player && !entry.heroForm) return;
  gCorpsBattle4Data.attackList = entry.heroForm->attack;
  gCorpsBattle4Data.defendList = entry.heroForm->defend;
  PushEvent(EVENT_TYPE::e_event_type_corps_card_update_hero);
}

// Alliances come before points: UpdatePointData pushes the map event, and whoever then asks for
// the holder of a point has to find the new alliances. Without points, no map event follows.
void UpdateMap(const auto& map, Told told) {
  UpdateAllianceData(map.alliance, told);
  UpdatePointData(map.point, told);
  UpdatePlayerData(*map.player);
}

// `onDone` is called unchecked, so it must not be empty. It runs after the record has been filled.
void RequestMap(int64_t regionId, const Action& onDone) {
  SendOnce(Protocol4700{.regionId = regionId}, [onDone](const Protocol4700Reply& reply) {
    // Set before UpdateMap, so that the events pushed there already find the map marked as
    // fetched.
    gCorpsBattle4Data.isFetched = true;
    UpdateMap(reply, Told::Whole);
    onDone();
  });
}

// The base at a point

/// A player's city, of his nation, or else the computer's level at the point.
struct Base {
  int64_t pointId;
  bool isOfPlayer;
  int64_t nation;

  BattleKind Kind() const {
    return isOfPlayer ? BattleKind{BattleMode::PVP, BattlePvpType::Corps4Battle}
                      : BattleKind{BattleMode::PVE, BattlePveType::corps4Battle};
  }
  // The name for a city comes from its nation. For the computer it takes two steps: the point's
  // row gives a level number, and the row of that level gives the name. Visit also uses the name
  // for the file it loads.
  std::string LevelName() const {
    if (isOfPlayer) return GetCityLevelName(nation);
    const int64_t level = ToNumber(Table<ct_activity_corps_scrum_map>().at(pointId).point_level);
    return Table<ct_activity_corps_scrum_level>().at(level).name;
  }
};

/// The host and the visit's HUD know a visited city by its owner's profile.
Protocol1121Reply ToProfile(const Protocol4701Reply& scouted) {
  Protocol1121Reply profile{.name = scouted.playerName,
                            .level = scouted.playerLevel,
                            .nation = scouted.nation,
                            .headIcon = scouted.headIcon,
                            .headFrame = scouted.headFrame,
                            .badge = scouted.badge,
                            .militaryPower = scouted.militaryPower,
                            .alliance = scouted.alliance,
                            .defense = scouted.defense};
  // Stable, so heroes with the same `bid` keep the order of the reply: 3, 1, 3 becomes 1, 3, 3
  // with the former first 3 still ahead of the other.
  std::ranges::stable_sort(profile.defense, {}, &CampHero::bid);
  return profile;
}

void Visit(int64_t pointId, const Protocol4701Reply& scouted) {
  if (IsReplyTooLate()) return;  // he may be in another visit, which the same records describe
  const Base base{.pointId = pointId, .isOfPlayer = !scouted.robot, .nation = scouted.nation};
  const std::string levelName = base.LevelName();
  // IsScoutedBuildingDestroyed reads this copy later, when the reply itself is gone.
  gCorpsBattle4Data.inspectData = scouted;
  gVisitData = {.owner = ToProfile(scouted), .skinName = scouted.robot ? "pve_scuffle" : "pvp_scuffle"};
  gBattleData.pointId = pointId;
  // The name and the buildings are captured by value, so the callback does not depend on this call
  // or the reply still being there. It loads the level's file first and then adds the buildings of
  // the reply.
  LaunchLevelVisit(base.Kind(), levelName, [levelName, buildings = scouted.enemyBuildings] {
    host::DataEnemyCity::setVisitCityBattleData();
    host::DataEnemyCity::loadLocalFileVisit(levelName + ".ld");
    for (const ZULBuilding& building : buildings) EnemyAddBuilding(building);
  });
}

void Attack(int64_t pointId, int64_t targetId) {
  // The formation is read only now, after SetTroopsThen has let the player set it, so a change
  // that was saved meanwhile is sent along.
  const Protocol4702 request{.pointId = pointId, .targetId = targetId, .hero = gCorpsBattle4Data.attackList};
  SendBattleStart(request, [=](const Protocol4702Reply& reply) {
    // Here the target decides whose base it is, while Visit goes by the reply's `robot`. For
    // target 0 the nation is not used.
    const Base base{.pointId = pointId, .isOfPlayer = targetId != 0, .nation = reply.nation};
    gBattleData.pointId = pointId;
    LaunchBattle(ToBattleStart(base.Kind(), base.LevelName(), reply));
  });
}

}  // namespace

void ChooseScuffle(int64_t activityId) {
  const CorpsBattle4Store& last = gCorpsBattle4Data;
  // The new record is built completely before it is assigned, so `last`, which refers to the very
  // same record, still gives the old formations. Fields not named here return to their defaults,
  // `isFetched` among them.
  gCorpsBattle4Data = {.activityId = activityId, .attackList = last.attackList, .defendList = last.defendList};
}

const Activity* GetScuffleEvent() {
  const int64_t chosen = gCorpsBattle4Data.activityId;
  // A chosen event that is over does not fall back to another open one; only 0 leads to the search
  // by type.
  return chosen ? FindOpenActivity(chosen) : GetActivityByModuleId(ActivityType::corpsBattle4);
}

// The result points into the record. Use it at once: the next map message or fetch can replace the
// entry.
const ScuffleOccupier* FindScuffleOccupier(int64_t pointId) {
  const ScufflePointEntry* point = FindOrNull(gCorpsBattle4Data.point, pointId);
  return point && point->occupier ? &*point->occupier : nullptr;
}

const AllianceSummary* GetCorpsBattle4PointAlliance(int64_t pointId) {
  const ScuffleOccupier* occupier = FindScuffleOccupier(pointId);
  const ScuffleAllianceEntry* holder = occupier ? FindOrNull(gCorpsBattle4Data.alliance, occupier->alliId) : nullptr;
  return holder ? &*holder->alliance : nullptr;
}

// A building that the reply does not list counts as destroyed. A listed one does at 0 HP or less,
// provided its full HP is known and differs: 0 of 500 is a ruin, 0 of 0 is a building that never
// had any HP.
bool IsScoutedBuildingDestroyed(int64_t buildingId) {
  const Protocol4701Reply& base = gCorpsBattle4Data.inspectData;
  const auto building = std::ranges::find(base.enemyBuildings, buildingId, &ZULBuilding::id);
  if (building == base.enemyBuildings.end()) return true;
  const int64_t* fullHp = base.buildingMaxHp.find(buildingId);
  return fullHp && building->buildingHP <= 0 && building->buildingHP != *fullHp;
}

std::vector<const ct_activity_corps_scrum_rank*> GetScuffleRewards() {
  const auto rows = Table<ct_activity_corps_scrum_rank>().sortedBy(&ct_activity_corps_scrum_rank::order);
  return {rows.begin(), rows.end()};
}

// Screens

void EnterCorpBattle4Map(Action onRefused) {
  if (!IsHasCorps()) Warn("loc_slg_unlock_union");
  // The region is asked for only with an alliance, so that a refusal shows one toast and not two.
  // `onRefused` covers these two checks, not a fetch that fails.
  const std::optional<int64_t> regionId = IsHasCorps() ? CheckRegion() : std::nullopt;
  if (!regionId) {
    if (onRefused) onRefused();
    return;
  }
  RequestMap(*regionId, ReturnToScuffleMap);
}

void ReturnToScuffleMap() {
  // Needed because this also runs as the end of the fetch in EnterCorpBattle4Map, when the player
  // may have gone elsewhere.
  if (IsReplyTooLate()) return;
  CloseWindow(WindowId::ActivityMain);
  ReplaceScene(host::SCENE_TYPE::SCENE_CORPS_BATTLE4);
}

// Requests

void RequestCorpsBattle4Applying(bool isApply, Action onDone) {
  SendRequest(Protocol4708{.operation = isApply ? 1 : 0}, std::move(onDone));
}

void SaveScuffleFormation(const HeroFormationMap& heroes, FormationSide side) {
  const bool attacks = side == FormationSide::Attack;
  // The record changes only once the server has answered, so a refused formation does not show up
  // as saved.
  SendAlone(Protocol4706{.attack = attacks, .heroes = heroes}, [=] {
    (attacks ? gCorpsBattle4Data.attackList : gCorpsBattle4Data.defendList) = heroes;
    PushEvent(EVENT_TYPE::e_event_type_corps_card_update_hero);
  });
}

void RefetchCorpsBattle4Map() {
  const Activity* event = GetScuffleEvent();
  // Asks for the event directly instead of through CheckRegion, so that a refetch the player did
  // not order shows no toast. Region 0 means that none has been assigned yet.
  if (event && event->scrumWar->regionId != 0 && IsHasCorps())
    RequestMap(event->scrumWar->regionId, [] { PushEvent(scuffleRefetched); });
}

void RequestOccupyPoint(int64_t pointId) {
  if (const auto regionId = CheckRegion()) SendRequest(Protocol4705{.pointId = pointId, .regionId = *regionId});
}

void RequestInspectCorps4Battle(int64_t pointId) {
  const std::optional<int64_t> regionId = CheckRegion();
  if (!regionId) return;
  SendAlone(Protocol4701{.pointId = pointId, .regionId = *regionId},
            [pointId](const Protocol4701Reply& reply) { Visit(pointId, reply); });
}

void AttackScufflePoint(int64_t pointId, int64_t targetId) {
  SetTroopsThen(EmBattleType::CorpsBattle4, [=] { Attack(pointId, targetId); });
}

void RequestCorps4BattleOver(const BattleFinishRecord& record, Action onDone) {
  SendWarBattleFinish(Protocol4703{.request = record}, gCorpsBattle4Data.battleResultData, std::move(onDone));
}

// Messages

void CorpsBattle4PushHandler(const ServerMessage& message) {
  // Only the mark is removed. The old map stays readable until a fetch replaces it.
  if (message.id == loginBegins) gCorpsBattle4Data.isFetched = false;  // messages have been missed
  if (message.id == mapMessage && message.IsSuccess()) UpdateMap(message.As<Message24700>(), Told::Changes);
}

}  // namespace game
