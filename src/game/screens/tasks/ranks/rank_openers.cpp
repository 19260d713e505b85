/*
 * Ties each ranking window to the request that fills its data. The window opens in the request's
 * callback, so a caller must not count on it being open when the function returns.
 */
#include "screens/tasks/ranks/rank_openers.h"
#include "core/windows.h"
#include "records/tasks/data_rank.h"
#include "screens/equipment/workshop/window_354_equip_rank.h"
#include "screens/tasks/ranks/window_297_player_rank_reward.h"
#include "screens/tasks/ranks/window_298_player_rank_by_hero.h"
#include "screens/tasks/ranks/window_299_player_rank.h"

namespace game {

void OpenRank(int64_t rankId) {
  // The id is captured by value, since the callback may run after this function has returned and
  // its parameters are gone.
  RequestRankData(rankId, [=] { OpenWindow(PlayerRankParams{.rankId = rankId}); });
}

void OpenRankByHero(int64_t rankId, int64_t heroModelId) {
  RequestRankDataByHero(rankId, heroModelId,
                        [=] { OpenWindow(PlayerRankByHeroParams{.rankId = rankId, .heroModelId = heroModelId}); });
}

void OpenRankByEquip(int64_t rankId, int64_t equipCfgId) {
  RequestRankDataByEquip(rankId, equipCfgId,
                         [=] { OpenWindow(EquipRankParams{.rankId = rankId, .equipCfgId = equipCfgId}); });
}

void OpenRankReward(int64_t rankId) {
  RequestRankGoals(rankId, [=] { OpenWindow(PlayerRankRewardParams{.rankId = rankId}); });
}

}  // namespace game
