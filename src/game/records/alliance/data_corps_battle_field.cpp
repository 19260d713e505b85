/*
 * Answers what the battlefield looks like to the player, and sends his orders on it. The questions
 * read gCorpsBattleData, which StoreField fills from the reply to RequestEnterCorpsBattle. The
 * stage decides much of it: which points are open, whose fights show, and, through its table row,
 * what mobility costs and how it recovers. Starting a march and buying mobility also adjust the
 * player's mobility in the record, once the server has replied. UpdatePlayerMobility has to be
 * called again and again, as one call adds at most one recovered point.
 */
#include "records/alliance/data_corps_battle_field.h"
#include "core/events.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/battle/data_battle_launch.h"
#include "records/player/data_resource.h"
#include "tables/ct_corps_war_stage.h"

namespace game {
namespace {

/// The points between them are open to neither side while they prepare.
constexpr int64_t lastPointOfLeftHalf = 11, firstPointOfRightHalf = 15;

// Read anew on each call, so costs and limits follow the stage as soon as it changes. The current
// stage must have a row.
const ct_corps_war_stage& GetStageRow() { return Table<ct_corps_war_stage>().at(gCorpsBattleData.stage); }

// 0 stands for no alliance and is refused first, so it cannot match an own alliance whose id is
// still 0.
bool IsOwnAlliance(int64_t allianceId) {
  return allianceId != 0 && allianceId == gCorpsBattleData.mineAlliance.simple->alliId;
}

bool IsOwnMarchIn(ZULAvaMarchState state) {
  const AvaMarch* march = GetOwnMarch();
  return march && march->state == state;
}

void AddMobility(int64_t amount) {
  gCorpsBattleData.player.actValue += amount;
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_player_refresh);
}

// Replaces the player, the tasks and both alliances. An empty list of points leaves the known ones
// as they are.
void StoreField(const Protocol4205Reply& reply) {
  CorpsBattleStore& war = gCorpsBattleData;
  war.player = *reply.player;
  war.garrisonPointId = war.stayPointId = war.player.pointId;
  // Cleared first, so that tasks missing from the reply do not linger.
  war.taskList.clear();
  UpdateCorpsBattleTask(reply.tasks);
  war.mineAlliance = *reply.mineAlliance;
  war.otherAlliance = *reply.otherAlliance;
  if (!reply.points.empty()) war.pointList.clear();
  for (const AvaPoint& point : reply.points) war.pointList[point.id] = point;
  war.isFieldFetched = true;

  // The reply has only the garrison, while the troop may have marched on.
  const AvaMarch* march = GetOwnMarch();
  // A troop that has a march but is not walking stands at the end of its path. With a garrison at
  // 5 and a path that ends at 9, `stayPointId` becomes 9 and `garrisonPointId` stays 5. An empty
  // path changes nothing.
  if (march && march->state != ZULAvaMarchState::march_walking)
    war.stayPointId = GetMarchDestination(*march).value_or(war.stayPointId);
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_player_refresh);
}

}  // namespace

// Points

const AvaPoint* GetPointData(int64_t pointId) { return FindOrNull(gCorpsBattleData.pointList, pointId); }

// The order of the tests matters. Headquarters are decided by their id, before anyone looks at the
// occupier. An occupier of type "alliance" is the enemy only because our own alliance has been
// ruled out before.
CorpsPointState GetPointState(int64_t pointId) {
  using enum CorpsPointState;
  const AvaPoint* point = GetPointData(pointId);
  if (!point) return Free;
  if (pointId == gCorpsBattleData.enemyHQId) return Enemy;
  if (pointId == gCorpsBattleData.selfHQId || IsOwnAlliance(point->occupier->alliId)) return Own;
  if (point->occupier->type == "alliance") return Enemy;
  return point->occupier->type == "npc" ? Npc : Free;
}

// Goes through the known points only: one that is missing from `pointList` is Free to
// GetPointState, but is not counted here.
int64_t CountPoints(CorpsPointState state) {
  return std::ranges::count_if(gCorpsBattleData.pointList, [state](const auto& entry) {
    return !gCorpsBattleData.IsHeadquarters(entry.first) && GetPointState(entry.first) == state;
  });
}

std::optional<seconds> GetPointProtectionEnd(int64_t pointId) {
  const AvaPoint* point = GetPointData(pointId);
  const seconds end = point ? timeutils::GetEndTime(*point->protectTime) : 0s;
  // The end itself is no longer protected: with an end at 1000, the answer is 1000 at 999 and
  // nothing from 1000 on.
  return timeutils::Now() < end ? std::optional(end) : std::nullopt;
}

bool CheckPointCanClick(int64_t pointId) {
  if (gCorpsBattleData.stage != CorpsBattleStage::Prepare) return true;
  // While preparing, the left side can click 1 to 11 and the right side 15 and up, so 13 is closed
  // to both. In other stages this check lets every point pass.
  return gCorpsBattleData.IsLeftSide() ? pointId >= 1 && pointId <= lastPointOfLeftHalf
                                       : pointId >= firstPointOfRightHalf;
}

bool CheckShowPointMenu(int64_t pointId) {
  return pointId > 0 && CanFightInCorpsBattle() && !gCorpsBattleData.IsHeadquarters(pointId);
}

bool IsPointFoughtOver(int64_t pointId) {
  const int64_t stage = gCorpsBattleData.stage;
  if (pointId <= 0 || stage < CorpsBattleStage::Prepare) return false;
  return std::ranges::any_of(gCorpsBattleData.playerMarchMap, [=](const auto& entry) {
    const AvaMarch& march = entry.second;
    // While preparing, only fights of the own alliance show; later those of both sides do. A march
    // without a path has no destination and so matches no point.
    return march.state == ZULAvaMarchState::march_battling && GetMarchDestination(march) == pointId &&
           (stage > CorpsBattleStage::Prepare || IsOwnAlliance(march.player->alliId));
  });
}

// Troops

const AvaMarch* GetOwnMarch() {
  // Without a player id it looks for 0 and normally finds nothing. The result points into the map,
  // so it must not be kept once marches change.
  return FindOrNull(gCorpsBattleData.playerMarchMap, host::DataPlayer::GetPlayerID().value_or(0));
}

std::optional<int64_t> GetMarchDestination(const AvaMarch& march) {
  return march.point.empty() ? std::nullopt : std::optional(march.point.back().id);
}

bool CheckStayInPoint(int64_t pointId) {
  // `stayPointId` alone is not enough, as it can still name a point while the troop is walking.
  return gCorpsBattleData.stayPointId == pointId && !IsOwnMarchIn(ZULAvaMarchState::march_walking);
}

// The own headquarters do not count: they are where the troop returns to without a garrison.
bool IsGarrisoningPoint(int64_t pointId) {
  const CorpsBattleStore& war = gCorpsBattleData;
  return war.stage > CorpsBattleStage::Prepare && war.garrisonPointId == pointId && pointId != war.selfHQId;
}

bool IsAttackedInGarrison(int64_t pointId) {
  return IsGarrisoningPoint(pointId) && IsOwnMarchIn(ZULAvaMarchState::march_battling);
}

// Orders

void RequestEnterCorpsBattle(Action onDone) {
  SendQuietly(Protocol4205{}, [onDone](const Protocol4205Reply& reply) {
    StoreField(reply);
    if (onDone) onDone();
  });
}

// Points and alliances stay in the record, but with the mark gone they count as outdated until
// RequestEnterCorpsBattle stores them anew.
void ForgetCorpsBattleMarches() {
  gCorpsBattleData.playerMarchMap.clear();
  gCorpsBattleData.refreshMarchMap.clear();
  gCorpsBattleData.isFieldFetched = false;
}

void RequestStartMarch(int64_t pointId, Action onDone) {
  // Determined before sending, since the stage, and with it the cost, may have changed when the
  // reply arrives.
  const bool isFree = GetMarchCost() <= 0;
  SendOnceQuietly(Protocol4208{.pointId = pointId}, [=](const Protocol4208Reply&) {
    if (!isFree) AddMobility(-1);  // whatever it has cost: the server's next word on the player corrects it
    if (onDone) onDone();
  });
}

void RequestCancelMarch(bool back) { SendOnceQuietly(Protocol4209{.back = back}); }

void RequestPointOccupyOrGarrison(int64_t pointId, PointAction action) {
  SendQuietly(Protocol4217{.pointId = pointId, .action = static_cast<int64_t>(action)});
}

// Three steps, each begun by the end of the one before: fetch the formation, let the player set
// the troops, start the battle.
void RequestCorpsBattleStartFight(int64_t pointId, int64_t targetId) {
  RequestCorpsBattleFormation([=] {
    if (!IsWindowShow(WindowId::CorpsBattleMap)) return;  // nothing has kept him from leaving meanwhile
    SetTroopsThen(EmBattleType::CorpsBattle, [=] {
      StartCityAttack(Protocol4210{.pointId = pointId, .targetId = targetId}, BattlePvpType::CorpsWar);
    });
  });
}

// The list goes to the caller alone; the record does not keep it.
void RequestPointMemberList(int64_t pointId, std::function<void(const Protocol4213Reply&)> onReply) {
  SendQuietly(Protocol4213{.pointId = pointId}, std::move(onReply));
}

// Mobility

int64_t GetMarchCost() { return GetStageRow().cost_act; }

bool CanPayForMarch() {
  // In the Crazy stage the mobility does not matter, so even a player with 0 can march.
  return gCorpsBattleData.player.actValue >= GetMarchCost() || gCorpsBattleData.stage == CorpsBattleStage::Crazy;
}

int64_t GetMobilityBuyLimit() { return GetStageRow().buy_limited; }
bool CanBuyMobility() { return gCorpsBattleData.player.actBought < GetMobilityBuyLimit(); }

void RequestBuyMobility(int64_t count, int64_t diamonds) {
  // Diamonds and mobility change together and only after the reply, so a refused purchase leaves
  // both as they were.
  SendAloneQuietly(Protocol4216{.count = count, .diamond = diamonds}, [=](const Protocol4216Reply&) {
    ReducePlayerResource(ResourceType::Diamond, diamonds);
    AddMobility(count);
  });
}

void UpdatePlayerMobility() {
  AvaPlayer& player = gCorpsBattleData.player;
  const int64_t stage = gCorpsBattleData.stage;
  // A recovery time of 0 means that no recovery is running. Outside Battle and Crazy it stands
  // still as well.
  if (player.actRecoverAt <= 0s || (stage != CorpsBattleStage::Battle && stage != CorpsBattleStage::Crazy)) return;
  const milliseconds now = timeutils::ServerTime();
  if (now < player.actRecoverAt + seconds(GetStageRow().recovery_act)) return;

  const int64_t cap = GetCorpsConstValue(CORPS_CONST_KEY::corps_battle_mobility_max);
  const bool isFull = player.actValue >= cap;
  // The next interval begins now, rounded up to a full second so that no point comes early. With a
  // start at 1000 s and 60 s per point, a call at 1060.2 s adds one, and the next is due at 1121
  // s.
  player.actRecoverAt = isFull ? 0s : std::chrono::ceil<seconds>(now);
  AddMobility(isFull ? cap - player.actValue : 1);
}

// For the leader

void RequestPointGarrisonList(std::function<void(const Protocol4215Reply&)> onReply) {
  SendQuietly(Protocol4215{}, std::move(onReply));
}

void RequestGarrisonPoint(int64_t pointId, const std::vector<int64_t>& playerIds) {
  SendQuietly(Protocol4214{.pointId = pointId, .pid = playerIds});
}

// Setting and removing a mark use the same message, told apart by `cancel`. Neither touches
// `flagList` here.
void RequestPointFlag(int64_t pointId, const AvaMark& mark) {
  SendQuietly(Protocol4212{.pointId = pointId, .mark = mark});
}

void RequestCancelPointFlag(int64_t pointId) { SendQuietly(Protocol4212{.pointId = pointId, .cancel = true}); }

}  // namespace game
