// What the server tells of rallies by itself.
#include "core/scenes.h"
#include "core/toast.h"
#include "host/data_building.h"
#include "host/data_world_map.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_rally.h"

namespace game {
namespace {

constexpr int64_t rallyMessage = 21851, pointsMessage = 21852, mapMessage = 21853;

// A rally has changed

bool IsWorthJoining() {
  // Both must hold for a new rally to count as unread. With a limit of 3, a player in 2 rallies
  // passes and one in 3 does not.
  return gGVEData.todayRewardRemain > 0 &&
         std::ssize(gGVEData.myJoinRallyIds) < GetCorpsConstValue(CORPS_RALLY_KEY::join_max);
}

// A known rally is replaced where it stands, so the list keeps its order and the rally does not
// become unread again. Only a newly added one can.
void StoreInList(const RallySummary& rally) {
  const auto known = std::ranges::find(gGVEData.rallyList, rally.rallyId, &RallySummary::rallyId);
  if (known != gGVEData.rallyList.end()) {
    *known = rally;
    return PushEvent(EVENT_TYPE::e_event_type_gve_update_rally_detail);
  }
  gGVEData.rallyList.push_back(rally);
  if (IsWorthJoining()) gGVEData.notReadRallyIdList.push_back(rally.rallyId);
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_add_new_rally);
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_not_read_rally_num);
}

void OnRemoved(int64_t rallyId) {
  // He may be leaving by himself: this message can come before the reply.
  if (IsOnItsWay<Protocol1854>() || !GetCurSceneIsCanShowTips()) return;
  Warn("loc_gve_tips_kicked_out");
  PushEvent(GveRallyBeKickOut{rallyId});
}

void OnFightStarted(int64_t rallyId) {
  if (!GetIsJoinRally(rallyId) || !GetCurSceneIsCanShowTips()) return;
  Inform("loc_gve_tips_team_succ");
  PushEvent(GveRallyTeamSuccess{rallyId});
}

// Compares the detail held so far with the new one to notice that the player dropped out or that
// the fight began. A rally without an earlier detail counts as neither joined nor mustering, so
// its first message gives no tip.
void UpdateRally(const RallyDetail& detail) {
  const RallySummary& rally = *detail.rally;
  const RallyDetail* before = GetRallyDetailDataById(rally.rallyId);
  // Both answers must be taken before the cache is written below, which puts the new detail in
  // place of the old.
  const bool wasMember = before && IsAmongMembers(*before);
  const bool wasMustering = before && before->rally->state == RallyState::Muster;

  gGVEData.rallyDetailCache[rally.rallyId] = detail;
  StoreInList(rally);
  if (rally.state == RallyState::Muster && wasMember && !IsAmongMembers(detail)) OnRemoved(rally.rallyId);
  if (rally.state == RallyState::Fight && wasMustering) OnFightStarted(rally.rallyId);
}

// A rally is over

void ForgetUnread(int64_t rallyId) {
  std::vector<int64_t>& unread = gGVEData.notReadRallyIdList;
  const auto found = std::ranges::find(unread, rallyId);
  if (found == unread.end()) return;
  unread.erase(found);
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_not_read_rally_num);
}

/// Its detail stays for the windows that still show it, and the player is in it until the server names his rallies
/// anew.
void EndRally(int64_t rallyId, bool isVictory) {
  ForgetUnread(rallyId);
  const auto listed = std::ranges::find(gGVEData.rallyList, rallyId, &RallySummary::rallyId);
  const bool isListed = listed != gGVEData.rallyList.end();
  // Read before the erase, which makes `listed` unusable. A rally missing from the list counts as
  // not mustering.
  const bool wasMustering = isListed && listed->state == RallyState::Muster;
  if (isListed) gGVEData.rallyList.erase(listed);

  if (!GetIsJoinRally(rallyId)) return PushEvent(EVENT_TYPE::e_event_type_gve_rally_delete_rally);
  PushEvent(GveRallyOver{rallyId});
  // The tip is for a rally that ends while still mustering; one listed as fighting ends without
  // it.
  if (!isVictory && wasMustering && GetCurSceneIsCanShowTips()) Warn("loc_gve_tips_team_failed");
}

// The map of a rally

bool IsMapOf(int64_t rallyId) { return rallyId != 0 && gGVEData.rallyMapData.rallyId == rallyId; }

void UpdateBuilding(const RallyTargetBuilding& building) {
  std::vector<RallyTargetBuilding>& buildings = gGVEData.rallyMapData.point;
  // A building is recognised by its level alone. An unknown level is dropped without an event.
  const auto known = std::ranges::find(buildings, building.level, &RallyTargetBuilding::level);
  if (known == buildings.end()) return;
  *known = building;
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_map_point);
}

void AddAttack(int64_t rallyId, const RallyAttackRecord& attack) {
  // The count rises whichever map is held; the attack itself is kept only when the held map is of
  // this rally.
  ++gGVEData.newRecordNums[rallyId];
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_hud_record);
  if (!IsMapOf(rallyId)) return;
  gGVEData.rallyMapData.record.push_back(attack);
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_add_new_record);
}

// The messages

void OnRallyChanged(const Message21851& change) {
  if (change.rally) UpdateRally(*change.rally);
  // A message may carry both parts. The end comes last and so sees the state just stored: a rally
  // updated to Fight and ended in one message gives no failure tip.
  if (change.deletedRallyId != 0) EndRally(change.deletedRallyId, change.victory);
}

void OnPointsChanged(const Message21852& change) {
  gGVEData.rallyPointList = change.points;
  std::erase_if(gGVEData.announcedPointIds, [](int64_t pointId) { return !GetRallyPointDataByPointId(pointId); });
  // The host's points are emptied first and then filled one by one, so those the message leaves
  // out do not linger.
  host::DataWorldMap::ClearGvePointData();
  for (const ZULGvePoint& point : change.points)
    host::GameScriptDataCenter::UpdateGvePointData(host::pb::encode(point));
  // The exchange stores the new ids and hands back the old, so the event is sent only when they
  // differ.
  if (std::exchange(gGVEData.myJoinRallyIds, change.rallyIds) != change.rallyIds)
    PushEvent(EVENT_TYPE::e_event_type_gve_update_rally_detail);
}

void OnMapChanged(const Message21853& change) {
  if (change.point && IsMapOf(change.rallyId)) UpdateBuilding(*change.point);
  if (change.record && GetIsJoinRally(change.rallyId)) AddAttack(change.rallyId, *change.record);
}

}  // namespace

void CorpsRallyPushHandler(const ServerMessage& message) {
  switch (message.id) {
    case rallyMessage: return OnRallyChanged(message.As<Message21851>());
    case pointsMessage: return OnPointsChanged(message.As<Message21852>());
    case mapMessage: return OnMapChanged(message.As<Message21853>());
    default: return;
  }
}

}  // namespace game
