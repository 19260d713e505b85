/*
 * Keeps the alliance's rallies in gGVEData: the targets, the list of rallies, a cache of details
 * by rally id and the map of one rally at a time. Replies that carry a detail go into the cache,
 * while RequestRallyList replaces the list and then drops the ids of rallies that are no longer in
 * it. Changes to the attack counts apply to the map only while it still belongs to the rally that
 * the request was for.
 */
#include "records/alliance/data_corps_rally.h"
#include "core/among.h"
#include "core/network.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "records/alliance/data_corps.h"
#include "records/battle/data_battle.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_resource.h"
#include "tables/ct_corps_h3o.h"

namespace game {

GVEStore& gGVEData = NewRecord<GVEStore>();

namespace {

ZULGvePoint* FindPoint(int64_t pointId) { return FindAmong(pointId, gGVEData.rallyPointList, &ZULGvePoint::pointId); }

/// Notes the rally at its target, also on the host's map.
void SetRallyOfPoint(int64_t pointId, int64_t rallyId) {
  // A target that is not in the list is skipped, for the host too. The id is set before the target
  // is encoded, so that the host gets the new state.
  ZULGvePoint* point = FindPoint(pointId);
  if (!point) return;
  point->rallyId = rallyId;
  host::GameScriptDataCenter::UpdateGvePointData(host::pb::encode(*point));
}

/// The list of rallies stays as it is: that follows the server's messages alone.
void StoreDetail(const codec::Sub<RallyDetail>& detail) {
  if (detail) gGVEData.rallyDetailCache[detail->rally->rallyId] = *detail;
}

// Makes the handler for the replies that have a `rally`. `onDone` runs after the detail is cached,
// so it can look it up, and it also runs if the reply brought none.
auto StoreDetailThen(Action onDone) {
  return [onDone = std::move(onDone)](const auto& reply) {
    StoreDetail(reply.rally);
    if (onDone) onDone();
  };
}

bool IsOwnMember(const RallyMember& member) { return IsOwnPlayer(member.player->playerId); }

/// Null when another rally's map has been fetched meanwhile.
RallyAttackProfile* FindAttacks(int64_t rallyId) {
  RallyMapData& map = gGVEData.rallyMapData;
  return map.rallyId == rallyId ? &map.profile.edit() : nullptr;
}

/// Their end may have been told while the player was away.
void ForgetEndedRallies() {
  // Judges by rallyList, so the list must have been replaced before. The event is pushed only if
  // the number of unread rallies has changed.
  const auto isOver = [](int64_t rallyId) { return !GetRallyDataById(rallyId); };
  std::erase_if(gGVEData.myJoinRallyIds, isOver);
  if (std::erase_if(gGVEData.notReadRallyIdList, isOver) > 0)
    PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_not_read_rally_num);
}

}  // namespace

void ForgetAllianceRallies() {
  // The targets, the announced ones and the remaining rewards outlast the alliance; every field
  // not named here falls back to its default. The new value is built in full before it is
  // assigned, so moving out of the same record works.
  gGVEData = {.rallyPointList = std::move(gGVEData.rallyPointList),
              .announcedPointIds = std::move(gGVEData.announcedPointIds),
              .todayRewardRemain = gGVEData.todayRewardRemain};
}

// Rallies

const RallySummary* GetRallyDataById(int64_t rallyId) {
  return FindAmong(rallyId, gGVEData.rallyList, &RallySummary::rallyId);
}

const RallyDetail* GetRallyDetailDataById(int64_t rallyId) { return FindOrNull(gGVEData.rallyDetailCache, rallyId); }

bool GetIsJoinRally(int64_t rallyId) { return IsAmong(rallyId, gGVEData.myJoinRallyIds); }

// Goes by the detail it is given, while GetIsJoinRally goes by myJoinRallyIds. The two can differ
// for a while: RequestLeaveRallyTeam takes the player out of the cached detail alone.
bool IsAmongMembers(const RallyDetail& detail) { return std::ranges::any_of(detail.member, IsOwnMember); }

bool LeadsRally(const RallySummary& rally) { return IsOwnPlayer(rally.initiator->playerId); }

int64_t GetNewRecordNumByRallyId(int64_t rallyId) {
  const int64_t* count = FindOrNull(gGVEData.newRecordNums, rallyId);
  // Records count only for a rally that the player has joined: 3 new ones in another rally give 0.
  return count && GetIsJoinRally(rallyId) ? *count : 0;
}

void ClearNewRecordNumByRallyId(int64_t rallyId) {
  int64_t* count = FindOrNull(gGVEData.newRecordNums, rallyId);
  // Without a count there is nothing to reset, and no event is pushed.
  if (!count) return;
  *count = 0;
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_hud_record);
}

int64_t GetCorpsRallyRedPointNum() {
  // While the function is locked the dot stays at 0, even if unread rallies are noted.
  return IsFuncOpen(FUNC_UNLOCK_TYPE::corpsAssemble) ? std::ssize(gGVEData.notReadRallyIdList) : 0;
}

void ClearNotReadRallyIdList() {
  gGVEData.notReadRallyIdList.clear();
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_not_read_rally_num);
}

// Targets

const ZULGvePoint* GetRallyPointDataByPointId(int64_t pointId) { return FindPoint(pointId); }

const ZULGvePoint* GetNotLookedRallyPointData() {
  const seconds now = timeutils::Now();
  for (const ZULGvePoint& point : gGVEData.rallyPointList) {
    // The announced ids cover the time until the server confirms the look, when the target itself
    // still says NotLooked.
    const bool isNew = point.rallyId == RallyOfPoint::NotLooked && !gGVEData.announcedPointIds.contains(point.pointId);
    // The start belongs to the period and the end does not: a target from 100 to 200 is returned
    // at 100 but not at 200. The first match in the list's order wins.
    if (isNew && point.startAt <= now && now < point.endAt) return &point;
  }
  return nullptr;
}

std::vector<RewardEntry> GetRallyRewards(int64_t targetId, RallyRole role) {
  const ct_corps_h3o* target = Table<ct_corps_h3o>().row(targetId);
  if (!target) return {};
  const bool leads = role == RallyRole::Leader;
  // Items come first and resources after them. Oil and iron are left out while the player has not
  // unlocked them; other resources are listed in any case.
  std::vector<RewardEntry> rewards = ParseRewardList(leads ? target->leader_item : target->member_item);
  for (const RewardEntry& resource : ParseRewardList(leads ? target->leader_res : target->member_res)) {
    const bool canBeLocked = resource.rewardId == ResourceType::Oil || resource.rewardId == ResourceType::Iron;
    if (!canBeLocked || IsPlayerResourceUnlocked(resource.rewardId)) rewards.push_back(resource);
  }
  return rewards;
}

bool CheckBattleRallyIsExist() {
  const int64_t rallyId = gGVEData.rallyMapData.rallyId;
  // An id of 0 means that no map has been fetched. Otherwise the rally must still be listed, must
  // not have ended, and the player must have joined it.
  const RallySummary* rally = rallyId != 0 ? GetRallyDataById(rallyId) : nullptr;
  return rally && timeutils::Now() < rally->gve->endAt && GetIsJoinRally(rallyId);
}

// Requests

void RequestRallyList(Action onDone) {
  SendRequest(Protocol1851{}, [onDone](const Protocol1851Reply& reply) {
    gGVEData.todayRewardRemain = reply.rewardRemain;
    gGVEData.rallyList = reply.rally;
    // Must follow the new list, which it checks the noted ids against.
    ForgetEndedRallies();
    if (onDone) onDone();
  });
}

void RequestRallyDetailData(int64_t rallyId, Action onDone) {
  SendRequest(Protocol1852{.rallyId = rallyId}, StoreDetailThen(std::move(onDone)));
}

void RequestRallyMapData(int64_t rallyId, Action onDone) {
  SendRequest(Protocol1859{.rallyId = rallyId}, [=](const Protocol1859Reply& reply) {
    // A newer map of the same rally may replace the old one at any time, so the check is for a
    // change of rally alone.
    if (gGVEData.rallyMapData.rallyId != rallyId) EndIfTooLate("take the place of another rally's map");
    gGVEData.rallyMapData = {reply, rallyId};
    PushEvent(EVENT_TYPE::e_event_type_gve_rally_update_map_point);  // after a battle the map may be open already
    if (onDone) onDone();
  });
}

void RequestLookedRallyPoint(int64_t pointId) {
  // Noted before the reply, so that GetNotLookedRallyPointData does not return the same target
  // again in the meantime.
  gGVEData.announcedPointIds.insert(pointId);
  SendRequest(Protocol1858{.pointId = pointId}, [pointId] { SetRallyOfPoint(pointId, RallyOfPoint::None); });
}

void RequestSendRallyInvite(int64_t pointId, std::string_view invitation,
                            std::function<void(const RallyDetail&)> onReply) {
  SendOnce(Protocol1857{.pointId = pointId, .chat = std::string(invitation)}, [=](const Protocol1857Reply& reply) {
    // Without a rally in the reply, the target stays as it is and `onReply` is not called.
    // Otherwise the detail and the target are stored first, so that `onReply` can look up both.
    if (!reply.rally) return;
    StoreDetail(reply.rally);
    SetRallyOfPoint(pointId, reply.rally->rally->rallyId);
    if (onReply) onReply(*reply.rally);
  });
}

void RequestJoinRallyTeam(int64_t rallyId, Action onDone) {
  SendRequest(Protocol1853{.rallyId = rallyId}, StoreDetailThen(std::move(onDone)));
}

void RequestLeaveRallyTeam(int64_t rallyId, Action onDone) {
  SendOnce(Protocol1854{.rallyId = rallyId}, [rallyId, onDone] {
    // The message that follows reads as if the leader had removed him, unless he has gone already.
    RallyDetail* detail = FindOrNull(gGVEData.rallyDetailCache, rallyId);
    if (detail) std::erase_if(detail->member, IsOwnMember);
    if (onDone) onDone();
  });
}

void RequestKickRallyMember(int64_t rallyId, int64_t playerId, Action onDone) {
  SendRequest(Protocol1855{.rallyId = rallyId, .memberId = playerId}, StoreDetailThen(std::move(onDone)));
}

void RequestStartRallyBattle(int64_t rallyId, Action onDone) {
  SendRequest(Protocol1856{.rallyId = rallyId}, StoreDetailThen([onDone] {
                Inform("loc_gve_tips_team_succ");
                if (onDone) onDone();
              }));
}

// Attacks

std::optional<int64_t> GetRallyAttackPrice() {
  const int64_t bought = gGVEData.rallyMapData.profile->boughtCount;
  const std::vector<int64_t> prices = GetCorpsConstList(CORPS_RALLY_KEY::attack_prices);
  // No price means that no attack can be bought: the limit is reached or the list of prices is
  // empty.
  if (prices.empty() || bought >= GetCorpsConstValue(CORPS_RALLY_KEY::attack_buy_max)) return std::nullopt;
  // The price of the next attack. With prices 10, 20 and 30, one bought attack gives 20, and five
  // give 30, since the last price holds for all further ones.
  return prices[std::clamp<int64_t>(bought, 0, std::ssize(prices) - 1)];
}

void RequestBuyRallyAttackTimes(Action onDone) {
  // The rally is noted when the request is sent. If the player has opened another rally's map by
  // the time of the reply, FindAttacks returns null and that map's counts stay untouched.
  const int64_t rallyId = gGVEData.rallyMapData.rallyId;
  SendOnce(Protocol1863{.rallyId = rallyId}, [=] {
    if (RallyAttackProfile* attacks = FindAttacks(rallyId)) {
      ++attacks->attackRemain;
      ++attacks->boughtCount;
    }
    if (onDone) onDone();
  });
}

void RequestRallyMop(int64_t buildingLevel, Action onDone) {
  const int64_t rallyId = gGVEData.rallyMapData.rallyId;
  RequestSweep({.pveType = BattlePveType::GVE, .passId = buildingLevel, .rallyId = rallyId}, [=] {
    RallyAttackProfile* attacks = FindAttacks(rallyId);
    // The count stops at 0, even if the map was fetched anew in the meantime and has the sweep
    // deducted already.
    if (attacks && attacks->attackRemain > 0) --attacks->attackRemain;
    if (onDone) onDone();
  });
}

}  // namespace game
