/*
 * Keeps the ranking boards, the goals of each ranking with their claim state, and the lists of
 * goals still to be claimed. Boards and goals come by request, while the unclaimed lists are fed
 * by pushes and drive the red dot. A goal can thus be known in two places, `rankRewardData` and
 * `rankRedListById`, and both OnGoalReached and MarkClaimed change the two together so that they
 * agree.
 */
#include "records/tasks/data_rank.h"
#include "core/among.h"
#include "core/network.h"
#include "core/tables.h"
#include "records/player/data_award.h"
#include "records/player/data_login.h"
#include "tables/ct_rank.h"

namespace game {

RankStore& gRankData = NewRecord<RankStore>();

namespace {

constexpr int64_t goalReachedMessage = 24100, unclaimedGoalsMessage = 24101;

// Boards

void StoreBoard(RankStore::ModelBoard& board, const auto& reply) {
  // The rows are always replaced, but the player's own entry only when the reply has one;
  // otherwise the earlier one stays.
  board.rows = reply.rank;
  if (reply.self) board.self = *reply.self;
}

// Goals

ClaimState StateOf(const RankGoal& goal) {
  if (goal.claimed) return ClaimState::Claimed;
  // A goal counts as reached once its first role names a player. An empty list, or a first role
  // without a player, gives NotReached.
  return !goal.role.empty() && goal.role.front().player ? ClaimState::Claimable : ClaimState::NotReached;
}

void UpdateRewardData(int64_t rankId, const std::vector<RankGoal>& goals) {
  std::map<int64_t, RankReward>& rewards = gRankData.rankRewardData[rankId];
  // Goals that the new reply no longer lists must not linger from an earlier fetch.
  rewards.clear();
  for (const RankGoal& goal : goals) rewards[goal.orderId] = {goal, StateOf(goal)};
}

void SetRewardState(RankReward& reward, ClaimState state) {
  reward.rewardState = state;
  // `claimed` repeats what the state says, so later changes of state go through here to keep the
  // two in step.
  reward.claimed = state == ClaimState::Claimed;
}

void MarkClaimed(int64_t rankId, int64_t goalId) {
  const auto isMeant = [goalId](int64_t id) { return goalId == allRankGoals || id == goalId; };
  std::erase_if(gRankData.rankRedListById[rankId], isMeant);
  for (auto& [id, reward] : gRankData.rankRewardData[rankId]) {
    // Claiming all leaves unreached goals alone: with goal 1 Claimed, 2 Claimable and 3
    // NotReached, only goal 2 changes.
    if (isMeant(id) && reward.rewardState == ClaimState::Claimable) SetRewardState(reward, ClaimState::Claimed);
  }
}

void OnGoalReached(const Message24100& reached) {
  std::vector<int64_t>& unclaimed = gRankData.rankRedListById[reached.rankCfgId];
  // A goal reported twice must be listed once, since CountRankRewards adds up the lengths of these
  // lists.
  if (!IsAmong(reached.orderId, unclaimed)) unclaimed.push_back(reached.orderId);
  // Finds the goal only if the goals of this ranking were fetched before. Otherwise the unclaimed
  // list alone records it.
  if (RankReward* reward = FindOrNull(gRankData.rankRewardData[reached.rankCfgId], reached.orderId))
    SetRewardState(*reward, ClaimState::Claimable);
  PushEvent(EVENT_TYPE::e_event_type_rank_reward_red_point);
}

void OnUnclaimedGoals(const Message24101& all) {
  // The message is a full statement: a ranking that it does not name has nothing left to claim.
  gRankData.rankRedListById.clear();
  for (const UnclaimedRankGoals& entry : all.entry) gRankData.rankRedListById[entry.rankCfgId] = entry.unclaimedOrderId;
  PushEvent(EVENT_TYPE::e_event_type_rank_reward_red_point);
}

}  // namespace

bool HasRankReward(int64_t rankId) {
  const std::vector<int64_t>* unclaimed = FindOrNull(gRankData.rankRedListById, rankId);
  // MarkClaimed empties a list but leaves its entry in the map, so finding the entry is not
  // enough.
  return unclaimed && !unclaimed->empty();
}

int64_t CountRankRewards() {
  int64_t count = 0;
  for (const auto& [rankId, unclaimed] : gRankData.rankRedListById) count += std::ssize(unclaimed);
  return count;
}

// Requests

void RequestRankData(int64_t rankId, Action onDone) {
  SendRequest(Protocol4101{.rankCfgId = rankId}, [=](const Protocol4101Reply& reply) {
    const ct_rank& ranking = Table<ct_rank>().at(rankId);
    // The rows are kept by range and type from the table, the player's own entry by ranking id.
    // Rankings that share both values share one set of rows.
    gRankData.rankData[{ranking.rank_range, ranking.rank_type}] = reply.rank;
    if (reply.self) gRankData.selfRankData[rankId] = *reply.self;
    if (onDone) onDone();
  });
}

void RequestRankDataByHero(int64_t rankId, int64_t heroModelId, Action onDone) {
  SendRequest(Protocol4102{.heroModelId = heroModelId, .rankCfgId = rankId}, [=](const Protocol4102Reply& reply) {
    StoreBoard(gRankData.rankDataByHero[{rankId, heroModelId}], reply);
    if (onDone) onDone();
  });
}

void RequestRankDataByEquip(int64_t rankId, int64_t equipCfgId, Action onDone) {
  SendRequest(Protocol4105{.cfgId = equipCfgId, .rankCfgId = rankId}, [=](const Protocol4105Reply& reply) {
    StoreBoard(gRankData.rankDataByEquip[{rankId, equipCfgId}], reply);
    if (onDone) onDone();
  });
}

void RequestRankGoals(int64_t rankId, Action onDone) {
  SendRequest(Protocol4104{.rankCfgId = rankId}, [=](const Protocol4104Reply& reply) {
    // A reply without goals keeps those already stored.
    if (!reply.target.empty()) UpdateRewardData(rankId, reply.target);
    if (onDone) onDone();
  });
}

void RequestRankGoalReward(int64_t rankId, int64_t goalId, Action onDone) {
  SendOnce(Protocol4103{.rankCfgId = rankId, .orderId = goalId}, [=](const Protocol4103Reply& reply) {
    if (reply.award) ApplyAndShowAward(*reply.award);
    // Comes before `onDone` and the event, so that whoever reads the counts there finds the goal
    // claimed.
    MarkClaimed(rankId, goalId);
    if (onDone) onDone();
    PushEvent(EVENT_TYPE::e_event_type_rank_reward_red_point);
  });
}

// Messages

void ClearRankData() {
  // `rankRedListById` is left out on purpose of this list of clears: RankPushHandler empties it
  // when a login begins, and pushes fill it.
  gRankData.rankData.clear();
  gRankData.rankDataByHero.clear();
  gRankData.rankDataByEquip.clear();
  gRankData.selfRankData.clear();
  gRankData.rankRewardData.clear();
}

void RankPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  if (message.id == loginBegins) gRankData.rankRedListById.clear();
  if (message.id == goalReachedMessage) OnGoalReached(message.As<Message24100>());
  if (message.id == unclaimedGoalsMessage) OnUnclaimedGoals(message.As<Message24101>());
}

}  // namespace game
