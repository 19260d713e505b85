/// How the lists of all kinds of events are made from their rows and their details.
#pragma once
#include "core/among.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"

namespace game {

/// A claim counts only while the reward is reached.
constexpr ClaimState ToClaimState(bool isReached, bool isClaimed) {
  if (!isReached) return ClaimState::NotReached;
  return isClaimed ? ClaimState::Claimed : ClaimState::Claimable;
}
/// A claim stays, also when the count of what it was for starts afresh.
constexpr ClaimState ToLastingClaimState(bool isReached, bool isClaimed) {
  return ToClaimState(isReached || isClaimed, isClaimed);
}

// For lists of anything with a `state`

/// Puts those to claim first and the claimed ones last. Otherwise they keep their order.
template <class Entry> std::vector<Entry> SortedByState(std::vector<Entry> entries) {
  std::ranges::stable_sort(entries, {}, &Entry::state);
  return entries;
}
template <class Entry> bool HasClaimable(const std::vector<Entry>& entries) {
  return std::ranges::any_of(entries, [](const Entry& entry) { return entry.state == ClaimState::Claimable; });
}

/// Each row with the state that `stateOf` gives it, sorted by that.
template <class Row> std::vector<ActivityEntry<Row>> ListByState(const std::vector<const Row*>& rows, auto stateOf) {
  std::vector<ActivityEntry<Row>> entries;
  entries.reserve(rows.size());
  for (const Row* row : rows) entries.push_back({row, stateOf(*row)});
  return SortedByState(std::move(entries));
}

/// Rewards for reaching the number in a column of their rows.
template <class Row> struct Thresholds {
  std::vector<const Row*> rows;
  int64_t Row::* goal;
  int64_t reached;
  const std::vector<int64_t>& claimed;  // ids of rows

  ClaimState StateOf(const Row& row) const {
    return row.*goal > reached ? ClaimState::NotReached : ToClaimState(true, IsAmong(row.id, claimed));
  }
  /// For a dot: it makes no list and reads no reward.
  bool IsAnyClaimable() const {
    return std::ranges::any_of(rows, [&](const Row* row) { return StateOf(*row) == ClaimState::Claimable; });
  }
  /// Sorted by state.
  std::vector<ActivityGoal> Goals() const {
    std::vector<ActivityGoal> goals;
    for (const Row* row : rows)
      goals.push_back({row->id, StateOf(*row), reached, row->*goal, GetRewardListByCfg(*row)});
    return SortedByState(std::move(goals));
  }
};

// Gifts

inline int64_t GetBuyCount(const std::vector<GiftBuyCount>& bought, int64_t giftId) {
  const auto found = std::ranges::find(bought, giftId, &GiftBuyCount::id);
  return found == bought.end() ? 0 : found->buyCount;
}

/// The gifts of an event by their `order`, but those that are sold out last. `hasLimit` says whether `buy_nums` counts.
template <class Row>
std::vector<ActivityOffer<Row>> ListGifts(int64_t activityId, const std::vector<GiftBuyCount>& bought, auto hasLimit) {
  std::vector<ActivityOffer<Row>> gifts;
  for (const Row* row : GetActivityRows(activityId, &Row::order)) {
    const int64_t count = GetBuyCount(bought, row->id);
    gifts.push_back({.cfg = row, .buyCount = count, .isSoldOut = hasLimit(*row) && count >= row->buy_nums});
  }
  std::ranges::stable_sort(gifts, {}, &ActivityOffer<Row>::isSoldOut);
  return gifts;
}

// Tasks. An event has each of its tasks once, in no particular order.

const ServerTask* FindActivityTask(const std::vector<ServerTask>& tasks, int64_t taskId);
/// Stores tasks that have changed: each takes the place of the one with its id, or is added.
void StoreActivityTasks(std::vector<ServerTask>& tasks, const std::vector<ServerTask>& changed);
bool HasClaimableTask(const std::vector<ServerTask>& tasks);

}  // namespace game
