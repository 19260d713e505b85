/// The games and contests of the event hub and the festival hub: wheels, board game, bingo, battle pass, exchange shop,
/// tasks, and the events of alliances and the map.
#pragma once
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "tables/ct_activity_alliance_treasure.h"
#include "tables/ct_activity_kingwar_score.h"
#include "tables/ct_activity_recharge_task.h"
#include "tables/ct_activity_turntable.h"
#include "tables/ct_activity_universal_gift.h"
#include "tables/ct_activity_universal_task.h"
#include "tables/ct_exchange_shop.h"
#include "tables/ct_holiday_turntable.h"
#include "tables/ct_item.h"
#include "tables/ct_slg_upgrade_monster_task.h"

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
/// Whether every optional slot has its reward. Never before the event was fetched, nor once it is over.
bool IsTurntableStart(int64_t activityId);
bool IsHolidayTurntableStart(int64_t activityId, int64_t mode);
/// What each slot gives and how likely it is, as lines of rich text.
std::vector<std::string> GetTurntableRewardRule(int64_t activityId);
std::vector<std::string> GetHolidayTurntableRewardRule(int64_t activityId, int64_t mode);
/// The rewards for a number of draws, and for the score of the festival wheel. Here and below, lists of rewards and
/// tasks have those to claim first and the claimed ones last.
std::vector<ActivityGoal> GetTurntableRewardCfg(int64_t activityId);
std::vector<ActivityGoal> GetHolidayTurntableRewardCfg(int64_t activityId);

/// Chooses the reward of an optional slot, also of the board game. `index` counts from 0.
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

// Battle pass

enum class BattlePassTrack { Free = 1, Paid = 2 };
/// Whether a reward waits to be claimed.
bool GetBattlePassLevelRedByType(int64_t activityId, int64_t level, BattlePassTrack track);
/// The lowest level with such a reward; absent for none.
std::optional<int64_t> GetBattlePassLevelRed(int64_t activityId);
bool GetBattlePassTaskRed(int64_t activityId);
bool BattlePassTaskIsUnlock(int64_t taskId);
/// The dot of the shop: lit by a rise of the level that unlocks goods, until the player looks at them.
bool GetBattlePassShopRed();
void SetBattlePassShopRed(bool isRed);
void CheckGetBattlePassShopRed(int64_t activityId, int64_t oldLevel, int64_t newLevel);

// Exchange shop and tasks

struct ExchangeGoods {
  const ct_exchange_shop* cfg = nullptr;
  bool canExchange = false;  // affordable and not used up
};
std::vector<ExchangeGoods> UpdateConvertGoods(int64_t activityId, const std::vector<int64_t>& goodsIds);
/// Switches the reminder of the exchange shop, and with it the dot.
void RequestActivityConvertRed(int64_t activityId, Action onDone = {});

/// The tasks of the festival login.
std::vector<ActivityEntry<ct_activity_universal_task>> GetActivityTask(int64_t activityId);
void UpdateActivityTask(int64_t activityId, int64_t taskId);  // claimed

struct DoubleGift : ActivityEntry<ct_activity_recharge_task> {
  int64_t completedTimes = 0;
};
/// The recharge tasks of the double surprise. One that can be done again goes back to NotReached after its claim.
std::vector<DoubleGift> GetDoubleGift(int64_t activityId);

/// The gifts of a limited-gift event or of a skin event, those that are left first. A limit of 0 is none for the former
/// and sold out for the latter.
std::vector<ActivityOffer<ct_activity_universal_gift>> GetLimitGifts(int64_t activityId);

int64_t GetRecruitLimitActPro(int64_t activityId);                    // draws counted by the cumulative recruit event
bool GetRecruitLimitActReward(int64_t activityId, int64_t rewardId);  // whether it is claimed
/// Tells the server that the time of a recruit event has run out, so that it sends what was not claimed.
void RequestActivityOverSendReward(int64_t activityId, Action onDone = {});

// Alliances and the map

enum class TreasureKind { Alliance = 1, Own = 2 };
struct TreasureReward : ActivityEntry<ct_activity_alliance_treasure> {
  int64_t progress = 0;
};
std::vector<const ct_activity_alliance_treasure*> GetAllianceCorpsReward(int64_t activityId);
std::vector<const ct_activity_alliance_treasure*> GetAllianceSelfReward(int64_t activityId);
/// The alliance's in the order of their chests, the own ones by state.
std::vector<TreasureReward> GetAllianceRewardCfg(int64_t activityId, TreasureKind kind);

std::vector<const ct_activity_kingwar_score*> GetSLGKingWarTask(int64_t activityId);
std::vector<ActivityEntry<ct_activity_kingwar_score>> GetKingWarTaskList(int64_t activityId);
/// A gift that the fronts of the king war grant.
struct KingWarGift {
  int64_t rewardId = 0;
  int64_t rewardCount = 0;
  int64_t haveCount = 0;             // left to hand out
  int64_t cap = 0;                   // all that the alliance may hand out
  const ct_item* itemCfg = nullptr;  // null for an item that the table lacks
};
/// The best first.
std::vector<KingWarGift> GetAllGiftByBuild(const FrontScrambleDetail& kingWar);

std::vector<const ct_slg_upgrade_monster_task*> GetSLGNorthBattleTask(int64_t activityId);
/// Whether a hero of that model has already fought the event boss.
bool checkActivityBossJoinHero(int64_t activityId, int64_t heroModelId);

}  // namespace game
