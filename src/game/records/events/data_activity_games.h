/// The games of the festival hub: wheels, board game, bingo, wishing pool and promotion lottery.
#pragma once
#include "records/events/data_activity.h"
#include "tables/ct_activity_turntable.h"
#include "tables/ct_holiday_turntable.h"
#include "tables/ct_item.h"

namespace game {

// Wheels. The festival wheel has several modes, each with its own slots. The player chooses what the optional slots
// give, before the first draw.

std::vector<const ct_activity_turntable*> GetTurnTableCfg(int64_t activityId);
std::vector<const ct_holiday_turntable*> GetHolidayTurnTableCfg(int64_t activityId, int64_t mode);
/// The items that an optional slot offers.
std::vector<const ct_item*> GetTurntableReward(int64_t slotId);
/// The chosen reward of an optional slot; absent while none is chosen.
std::optional<RewardEntry> GetTurnTableIndexData(int64_t activityId, int64_t slotId);
std::optional<RewardEntry> GetHolidayTurnTableIndexData(int64_t activityId, int64_t slotId, int64_t mode);
/// Whether every optional slot has its reward, so that the player may draw. Never before the event was fetched, nor
/// once it is over.
bool IsTurntableStart(int64_t activityId);
bool IsHolidayTurntableStart(int64_t activityId, int64_t mode);
/// What each slot gives and how likely it is, as lines of rich text.
std::vector<std::string> GetTurntableRewardRule(int64_t activityId);
std::vector<std::string> GetHolidayTurntableRewardRule(int64_t activityId, int64_t mode);
/// The rewards for a number of draws, and for the score of the festival wheel. Here and below, lists of rewards
/// have those to claim first and the claimed ones last.
std::vector<ActivityGoal> GetTurntableRewardCfg(int64_t activityId);
std::vector<ActivityGoal> GetHolidayTurntableRewardCfg(int64_t activityId);
/// Marks one of these rewards, or one of the board game's, as claimed.
void AddClaimedGoal(int64_t activityId, int64_t goalId);

/// Chooses the reward of an optional slot, also of the board game. `index` counts from 0. The record stays as it is:
/// `onDone` stores the choice.
void RequestTurnTableChangeReward(int64_t activityId, int64_t slotId, int64_t index, Action onDone = {});
void UpdateActivityTurnTable(int64_t activityId, const TurntableDetail& detail);
void UpdateActivityHolidayTurnTable(int64_t activityId, const HolidayTurntableDetail& detail);

// Board game and bingo

std::vector<ActivityGoal> GetMonopolyRewardCfg(int64_t activityId);
/// Takes an item from the bag and puts it on a cell.
void RequestMonopolyUsingItem(int64_t activityId, int64_t cell, int64_t itemId, Action onDone = {});
/// Type 0 throws one die, 1 five. Stores the new board and leaves the award to `onReply` to show. A reply without dice
/// has thrown none: it costs nothing, and the board stays.
void RequestMonopolyRoll(int64_t activityId, int64_t type, const Amount& price,
                         std::function<void(const Protocol2114Reply&)> onReply);
void UpdateActivityMonopoly(int64_t activityId, const RichDetail& detail);
/// Whether the reward for that many lines, 1 to 9, waits to be claimed.
bool GetBingoRedRewardByIdx(int64_t activityId, int64_t lines);

// Wishing pool and promotion lottery

/// Makes a wish, names its items in toasts and stores the pool. The resources are left to the page, which adds them
/// once they were shown.
void RequestActivityWishReward(int64_t activityId, const Amount& price,
                               std::function<void(const Protocol2120Reply&)> onReply);
/// The diamonds in the pool.
void RequestActivityWishDiamond(int64_t activityId, std::function<void(int64_t diamonds)> onReply);
/// Redeems an order number of the promotion.
void RequestActivityExchange(int64_t activityId, std::string_view orderId, Action onDone = {});

}  // namespace game
