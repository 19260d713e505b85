/*
 * Keeps the battle store current. Requests write their replies into gBattleData, server messages
 * leave notices there, and the getters for dots, limits and attempts work from what is stored
 * without sending anything. The season and the warlord island are absent until a reply fills them,
 * and the getters then answer as if there were nothing to show. Where a request changes the store,
 * its callback runs after the change, so a window opened there sees the new state.
 */
#include "records/battle/data_battle.h"
#include <utility>
#include "core/among.h"
#include "core/config_data_model.h"
#include "core/events.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "records/events/activity_claim.h"
#include "records/events/data_activity.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"
#include "records/player/data_player_profile.h"
#include "tables/ct_instance_config.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_active_reward.h"

namespace game {

BattleStore& gBattleData = NewRecord<BattleStore>();

namespace {

constexpr int64_t attackedListMessage = 11560, tierChangeMessage = 21561;

// A reward waits when its star is reached and it has no entry in pvpRewardState. Only the key is
// tested, so an entry of false, a reward merely seen, ends the dot as well. With 50 active points
// and rewards at 20 and 60, only the one at 20 can light it.
bool HasUnseenSeasonReward(const PvpSeason& season) {
  const auto rewards =
      Table<ct_seasons_active_reward>().rows(&ct_seasons_active_reward::season_id, season.seasonId.value_or(1));
  return std::ranges::any_of(rewards, [&](const ct_seasons_active_reward* reward) {
    return reward->star <= season.active && !gBattleData.pvpRewardState.contains(reward->id);
  });
}

void UpdatePvpAttackedList(const Message11560& message) {
  gBattleData.pvpAttackedList = message.record;
  if (!message.record.empty()) gBattleData.showPvpAttackedListUI = true;
}

void UpdatePvpTier(const Message21561& change) {
  // A change of season takes precedence: going from season 3, tier 5 to season 4, tier 2 raises
  // the season notice alone. Tiers are compared by themselves only when a season id is absent or
  // both are equal, and equal tiers raise nothing.
  if (change.fromSeasonId && change.toSeasonId && change.fromSeasonId != change.toSeasonId) {
    gBattleData.pvpSeasonResult = true;
    gBattleData.pvpFromSeasonId = *change.fromSeasonId;
    gBattleData.pvpToSeasonId = *change.toSeasonId;
    gBattleData.pvpFromSeasonTier = change.fromTier;
    gBattleData.pvpToSeasonTier = change.toTier;
  } else if (change.fromTier != change.toTier) {
    gBattleData.pvpIsTier = true;
    gBattleData.pvpFromTier = change.fromTier;
    gBattleData.pvpToTier = change.toTier;
  }
}

void UpdateWarLordData(const Protocol3800Reply& reply) {
  gBattleData.warLordData = {.attackTimes = reply.count, .endTime = reply.endTime, .passIdList = reply.passId};
}

}  // namespace

// City-attack season

int64_t GetPvpAttackLimit() {
  const double extra = GetVipBuffValue(0, ENUM_BUFFER_TYPE::BUFFER_TYPE_PVP_TIMES, GetVipLevel());
  const ct_new_rank* rank = GetPlayerRankData(host::DataPlayer::GetBadge()).cfg;
  // A player without a rank row starts from 0, and a fraction in the VIP bonus is cut off: 5
  // attacks by rank and a bonus of 2.5 make 7.
  return (rank ? rank->pvp_times : 0) + static_cast<int64_t>(extra);
}

void FetchSeasonForDot() {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::pvp) || gConnectionData.isSeasonKnown) return;
  // The exchange raises the flag and returns its old value, so a second screen that asks while the
  // request is on its way sends nothing.
  if (std::exchange(gBattleData.isSeasonAskedForDot, true)) return;
  AfterRequestsOf(
      "the season's dot",
      [] { RequestPvpSeasonInfo([] { PushEvent(EVENT_TYPE::e_event_type_expedition_wipe_success); }); },
      [] { gBattleData.isSeasonAskedForDot = false; });
}

bool IsShowPVPRedPoint() {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::pvp) || !gBattleData.pvpSeasonInfo) return false;
  const PvpSeason& season = *gBattleData.pvpSeasonInfo;
  return GetPvpAttackLimit() > season.attacked || HasUnseenSeasonReward(season);
}

void RequestPvpSeasonInfo(Action onDone) {
  SendRequest(Protocol1505{}, [onDone](const Protocol1505Reply& reply) {
    // Without a season in the reply the stored one stays, the season remains unknown and onDone
    // does not run.
    if (!reply.season) return;
    gBattleData.pvpSeasonInfo = reply.season;
    // After a battle, a login or midnight, what was only seen is due again.
    if (!std::exchange(gConnectionData.isSeasonKnown, true)) gBattleData.pvpRewardState.clear();
    // Written after the clearing above, so claimed rewards keep their entries. While the season
    // was known already, marks of rewards only seen stay, too.
    for (const int64_t rewardId : reply.season->claimed) gBattleData.pvpRewardState[rewardId] = true;
    if (onDone) onDone();
  });
}

void RequestPvpReward(int64_t cfgId, Action onDone) {
  SendOnce(Protocol1508{.cfgId = cfgId}, [cfgId, onDone](const Protocol1508Reply& reply) {
    // Without an award the reward stays unclaimed in the store, and its dot can go on showing.
    if (!reply.award) return;
    gBattleData.pvpRewardState[cfgId] = true;
    ApplyAndShowAward(*reply.award);
    if (onDone) onDone();
  });
}

void RequestPvpBattleReportList(std::function<void(const Protocol1509Reply&)> onReply) {
  SendRequest(Protocol1509{}, std::move(onReply));
}

void RequestPvpRemoveShield(Action onDone) {
  SendOnce(Protocol1510{}, [onDone] {
    if (gBattleData.pvpSeasonInfo) gBattleData.pvpSeasonInfo->protectEndTime = {};
    if (onDone) onDone();
  });
}

// Instances

int64_t GetInstanceMaxCount(int64_t instanceKey) {
  const ct_instance_config* setting = GetInstanceConfig(instanceKey);
  const int64_t attempts = setting ? setting->para : 0;
  // Returned before the VIP bonus is added, because 0 or less stands for no limit: with a bonus of
  // 2, an unlimited instance would otherwise be limited to 2 attempts. An instance without a
  // config row ends here with 0.
  if (attempts <= 0) return attempts;
  const double added = GetVipBuffValue(0, ENUM_BUFFER_TYPE::BUFFER_TYPE_INSTANCE_TIMES, GetVipLevel());
  return attempts + static_cast<int64_t>(added);
}

void RequestSweep(const Protocol1516& battle, Action onDone) {
  SendOnce(battle, [onDone](const Protocol1516Reply& reply) {
    SettleActivityReply(reply.winAward);
    UpdateActivityRewardAndOpenView(reply.winAward, onDone);
  });
}

bool CheckWarLordIsPass(int64_t levelId) {
  return gBattleData.warLordData && IsAmong(levelId, gBattleData.warLordData->passIdList);
}

int64_t GetWarLordAttemptsUsed() { return gBattleData.warLordData ? gBattleData.warLordData->attackTimes : 0; }

bool CheckIconShowByWarLord() {
  const seconds now = timeutils::Now();
  // The limit is worked out again only after more than a full second: computed at second 10, it
  // still serves at 11 and is renewed at 12. The attempts used are read fresh in each call.
  if (!gBattleData.spaceTime || now - *gBattleData.spaceTime > 1s) {  // the host asks in every frame
    gBattleData.WarLordCount = GetInstanceMaxCount(INSTANCE_CONST_KEY::warlord_challenge_times);
    gBattleData.spaceTime = now;
  }
  return gBattleData.warLordData && gBattleData.warLordData->attackTimes < gBattleData.WarLordCount;
}

void RequestWarlordData(Action onDone) {
  SendRequest(Protocol3800{}, [onDone](const Protocol3800Reply& reply) {
    // Stored before the event is raised, so that its listeners find the new attempts and levels.
    UpdateWarLordData(reply);
    PushEvent(EVENT_TYPE::e_event_type_instance_update_review);
    if (onDone) onDone();
  });
}

void RequestWarLordSweep(int64_t levelId, Action onDone) {
  RequestSweep({.pveType = BattlePveType::WarLord, .passId = levelId}, [onDone] {
    // Counts the attempt here, because the island is not fetched again after a sweep. It may be
    // absent by now, since LeaveBattle drops it.
    if (gBattleData.warLordData) ++gBattleData.warLordData->attackTimes;
    PushEvent(EVENT_TYPE::e_event_type_instance_update_review);
    if (onDone) onDone();
  });
}

void RequestBattleStance(std::function<void(const Protocol3801Reply&)> onReply) {
  SendRequest(Protocol3801{}, std::move(onReply));
}

void RequestBattleStanceReward(int64_t id, Action onDone) {
  SendOnceQuietly(Protocol3802{.id = id}, [onDone](const Protocol3802Reply& reply) {
    HandleRewardData(*reply.award);
    UpdateActivityRewardAndOpenView(reply.award, onDone);
  });
}

// Messages

void BattlePushHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  // A login starts without the notice of the session before; a list with attacks raises it again.
  if (message.id == loginBegins) gBattleData.showPvpAttackedListUI = false;
  if (message.id == attackedListMessage) UpdatePvpAttackedList(message.As<Message11560>());
  if (message.id == tierChangeMessage) UpdatePvpTier(message.As<Message21561>());
}

}  // namespace game
