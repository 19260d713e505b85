// What the server tells of the alliance war by itself. Each change is stored before its events are pushed, because the
// map and the HUD ask the record while they hear of it.
#include <algorithm>
#include "core/events.h"
#include "core/network.h"
#include "core/own_player.h"
#include "host/data_player.h"
#include "records/alliance/data_corps_battle_field.h"
#include "records/player/data_login.h"

namespace game {
namespace {

constexpr int64_t fieldMessage = 24201, marksMessage = 24202, stageMessage = 24203;

template <class Entry> using ById = codec::Map<int64_t, Entry>;

int64_t GetOwnId() { return host::DataPlayer::GetPlayerID().value_or(0); }

// Callers pass stored ids such as stayPointId unchecked. Negative ones are dropped here, while 0
// still goes out.
void PushPointRefresh(int64_t pointId) {
  if (pointId >= 0) PushEvent(CorpsBattlePointRefresh{pointId});
}

// Marches

/// The point that shows a fight of the troop, until its march changes.
std::optional<int64_t> FindBattlefield(int64_t playerId) {
  // Reads the stored march, so it has to be called before that march is overwritten or erased.
  const AvaMarch* march = FindOrNull(gCorpsBattleData.playerMarchMap, playerId);
  return march && march->state == ZULAvaMarchState::march_battling ? GetMarchDestination(*march) : std::nullopt;
}

// A walking march sets moveTargetPointId and leaves stayPointId at the point it departed from; in
// another state it moves stayPointId. With the troop at 12 and a walk to 15, the target becomes 15
// and 12 is redrawn; once it stays at 15, stayPointId is 15 and the arrival is announced.
void FollowOwnMarch(const AvaMarch& march) {
  CorpsBattleStore& war = gCorpsBattleData;
  if (const std::optional<int64_t> destination = GetMarchDestination(march)) {
    (march.state == ZULAvaMarchState::march_walking ? war.moveTargetPointId : war.stayPointId) = *destination;
    if (march.state == ZULAvaMarchState::march_staying) PushEvent(CorpsBattleTroopArrived{*destination});
  }
  PushPointRefresh(war.stayPointId);
}

void UpdatePlayerMarchData(const ById<AvaMarch>& marches) {
  // An empty map leaves refreshMarchMap with the marches of the last message that had some.
  if (marches.empty()) return;
  CorpsBattleStore& war = gCorpsBattleData;
  war.refreshMarchMap.clear();
  std::vector<int64_t> battlefields;
  for (const auto& [playerId, march] : marches) {
    // The old fight must be found before the next line replaces the march. Otherwise the point
    // that a troop leaves after a fight would not be redrawn.
    if (const auto pointId = FindBattlefield(playerId)) battlefields.push_back(*pointId);
    war.playerMarchMap[playerId] = war.refreshMarchMap[playerId] = march;
  }

  if (const AvaMarch* own = marches.find(GetOwnId())) FollowOwnMarch(*own);
  for (const auto& [playerId, march] : marches) {
    const std::optional<int64_t> destination = GetMarchDestination(march);
    // A walking troop has not reached its destination, so that point is not redrawn for it yet.
    if (destination && march.state != ZULAvaMarchState::march_walking) PushPointRefresh(*destination);
  }
  std::ranges::for_each(battlefields, PushPointRefresh);
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_march_refresh);
}

void DeletePlayerMarchData(const std::vector<int64_t>& playerIds) {
  if (playerIds.empty()) return;
  CorpsBattleStore& war = gCorpsBattleData;
  std::vector<int64_t> abandoned;
  for (const int64_t playerId : playerIds) {
    // The troop falls back to the player's own point: with stayPointId 15 and player.pointId 3, 15
    // is kept for redrawing and stayPointId becomes 3.
    if (IsOwnPlayer(playerId)) abandoned.push_back(std::exchange(war.stayPointId, war.player.pointId));
    if (const auto pointId = FindBattlefield(playerId)) abandoned.push_back(*pointId);
    war.playerMarchMap.erase(playerId);
  }
  war.deletedMarches = playerIds;
  std::ranges::for_each(abandoned, PushPointRefresh);
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_march_delete);
}

// Alliances, players and points

void UpdateAllianceList(const ById<AvaAlliance>& alliances) {
  if (alliances.empty()) return;
  for (AvaAlliance* side : {&gCorpsBattleData.mineAlliance, &gCorpsBattleData.otherAlliance}) {
    const int64_t id = side->simple->alliId;  // 0 until the field was fetched
    if (const AvaAlliance* told = id != 0 ? alliances.find(id) : nullptr) *side = *told;
  }
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_score_refresh);
}

void UpdatePlayerList(const ById<AvaPlayer>& players) {
  if (players.empty()) return;
  CorpsBattleStore& war = gCorpsBattleData;
  // Only the player's own entry is stored; entries of others merely cause the refresh event below.
  if (const AvaPlayer* own = players.find(GetOwnId())) {
    war.player = *own;
    war.garrisonPointId = own->pointId;
    // During a march FollowOwnMarch keeps stayPointId, so the new point applies only to a troop
    // without one.
    if (!GetOwnMarch()) war.stayPointId = own->pointId;
    PushPointRefresh(war.stayPointId);
    PushEvent(EVENT_TYPE::e_event_type_corps_battle_garrison_point_refresh);
  }
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_player_refresh);
}

// Merges entry by entry: points that the message does not name keep what was stored.
template <class Entry> void StoreAtPoints(std::map<int64_t, Entry>& stored, const ById<Entry>& told) {
  for (const auto& [pointId, entry] : told) {
    stored[pointId] = entry;
    PushPointRefresh(pointId);
  }
}

void DeletePointFlag(const std::vector<int64_t>& pointIds) {
  for (const int64_t pointId : pointIds) {
    if (pointId <= 0) continue;
    gCorpsBattleData.flagList.erase(pointId);
    PushPointRefresh(pointId);
  }
}

// The messages

void OnFieldChanged(const Message24201& change) {
  // Deletions follow updates, so a march named in both ends up gone. The player comes after both,
  // since his stayPointId depends on whether he still has a march.
  UpdatePlayerMarchData(change.march);
  DeletePlayerMarchData(change.marchDeleted);
  UpdateAllianceList(change.alliance);
  UpdatePlayerList(change.player);
  StoreAtPoints(gCorpsBattleData.pointList, change.point);
}

void ForgetMarks() {
  // The list is emptied before the loop, so a listener that reads it during a refresh finds no
  // marks. Messages about marks only add and remove, so one removed during an absence would
  // otherwise stay.
  for (const auto& [pointId, mark] : std::exchange(gCorpsBattleData.flagList, {})) PushPointRefresh(pointId);
}

void OnMarksChanged(const Message24202& change) {
  // A point that is both updated and removed ends without a mark.
  StoreAtPoints(gCorpsBattleData.flagList, change.updated);
  DeletePointFlag(change.removed);
}

/// The record stays as it is: the windows that are open fetch the war anew.
void OnStageChanged(const Message24203& change) {
  if (change.stage > 0) PushEvent(CorpsBattleStageRefresh{change.stage});
}

}  // namespace

void CorpsBattlePushHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  switch (message.id) {
    case loginBegins: return ForgetMarks();
    case fieldMessage: return OnFieldChanged(message.As<Message24201>());
    case marksMessage: return OnMarksChanged(message.As<Message24202>());
    case stageMessage: return OnStageChanged(message.As<Message24203>());
    default: return;
  }
}

}  // namespace game
