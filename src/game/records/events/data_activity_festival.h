/// Events of the event hub and the festival hub: battle pass, exchange shop, tasks, and those of alliances and the map.
/// The games are in data_activity_games.h. Lists of rewards and tasks have those to claim first, the claimed ones last.
#pragma once
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "tables/ct_activity_alliance_treasure.h"
#include "tables/ct_activity_kingwar_score.h"
#include "tables/ct_activity_universal_task.h"
#include "tables/ct_exchange_shop.h"
#include "tables/ct_item.h"
#include "tables/ct_slg_upgrade_monster_task.h"

namespace game {

// Battle pass

enum class BattlePassTrack { Free = 1, Paid = 2 };
/// Whether the level's reward is not claimed yet and, on the paid track, the pass is bought. It does not ask whether
/// the player has reached the level.
bool GetBattlePassLevelRedByType(int64_t activityId, int64_t level, BattlePassTrack track);
/// The lowest level that the player has reached and that has such a reward; absent for none.
std::optional<int64_t> GetBattlePassLevelRed(int64_t activityId);
bool GetBattlePassTaskRed(int64_t activityId);
bool BattlePassTaskIsUnlock(int64_t taskId);
/// The dot of the shop: lit by a rise of the level that unlocks goods, until the player looks at them.
bool GetBattlePassShopRed();
void SetBattlePassShopRed(bool isRed);
/// Lights that dot if the rise from one level to the other has unlocked goods.
void CheckGetBattlePassShopRed(int64_t activityId, int64_t oldLevel, int64_t newLevel);

// Exchange shop and tasks

struct ExchangeGoods {
  const ct_exchange_shop* cfg = nullptr;
  bool canExchange = false;  // affordable and not used up
};
/// In the order of the shop, not of `goodsIds`.
std::vector<ExchangeGoods> ListExchangeGoods(int64_t activityId, const std::vector<int64_t>& goodsIds);
/// Switches the reminder of the exchange shop, and with it the dot.
void ToggleExchangeReminder(int64_t activityId, Action onDone = {});

/// The tasks of the festival login.
std::vector<ActivityEntry<ct_activity_universal_task>> GetActivityTask(int64_t activityId);
void UpdateActivityTask(int64_t activityId, int64_t taskId);  // marks one of them as claimed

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
/// The rewards of the alliance in the order of their chests, or the player's own ones by state.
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
/// What all fronts of the war grant together, the best first.
std::vector<KingWarGift> GetAllGiftByBuild(const FrontScrambleDetail& kingWar);

std::vector<const ct_slg_upgrade_monster_task*> GetSLGNorthBattleTask(int64_t activityId);
/// Whether a hero of that model has already fought the event boss.
bool HasFoughtEventBoss(int64_t activityId, int64_t heroModelId);

}  // namespace game
