/*
 * Joins table rows with the details the server has sent, to tell what the battle pass, the
 * exchange shop, the festival tasks, the alliance treasure and the map events have to show. Most
 * functions read through ReadActivity and so go on answering after an event is over; the king war
 * tasks and the boss check read open events only. Details are changed through EditActivity, which
 * gives null before they are fetched. A dot doesn't follow such a change by itself:
 * SetActivityShowRed has to be called after it.
 */
#include "records/events/data_activity_festival.h"
#include "core/among.h"
#include "core/text/stringutils.h"
#include "records/events/activity_claim.h"
#include "records/events/activity_lists.h"
#include "records/player/data_item.h"
#include "records/tasks/task.h"
#include "tables/ct_slg_map_building.h"

namespace game {
namespace {

// Doesn't ask whether the level is reached; that is up to the caller. The paid track never waits
// before the pass is bought.
bool IsWaiting(const BattlePassDetail& pass, int64_t level, BattlePassTrack track) {
  if (track == BattlePassTrack::Free) return !IsAmong(level, pass.freeAwardId);
  return pass.paid && !IsAmong(level, pass.paidAwardId);
}

std::vector<const ct_activity_alliance_treasure*> GetTreasureRows(int64_t activityId, TreasureKind kind) {
  using Row = ct_activity_alliance_treasure;
  return KeepRows(GetActivityRows(activityId, &Row::id), &Row::type, static_cast<int64_t>(kind));
}

// Adds up the rewards of all fronts by way of AddAmount, so the result is a total and no longer
// tells which front gives what.
std::vector<Amount> SumGiftsOfFronts(const std::vector<FrontScrambleFront>& fronts) {
  std::vector<Amount> totals;
  for (const FrontScrambleFront& front : fronts) {
    const ct_slg_map_building* building = Table<ct_slg_map_building>().row(front.cfgId);
    for (const Amount& gift : SplitItemRewards(building ? building->reward : "")) AddAmount(totals, gift);
  }
  return totals;
}

}  // namespace

// Battle pass

bool GetBattlePassLevelRedByType(int64_t activityId, int64_t level, BattlePassTrack track) {
  const auto& pass = ReadActivity(activityId).battlePass;
  // Also true for a level above the player's own, as long as it is unclaimed.
  return pass && IsWaiting(*pass, level, track);
}

std::optional<int64_t> GetBattlePassLevelRed(int64_t activityId) {
  const auto& pass = ReadActivity(activityId).battlePass;
  // However high the server's level is, this ends within as many steps as there are claims.
  for (int64_t level = 0; pass && level <= pass->level; ++level) {
    // Gives the lowest waiting level. At level 3, with free awards 0 to 2 claimed and the pass not
    // bought, that is 3. Level 0 is a valid answer, so callers must test whether there is a value,
    // not whether it is zero.
    if (IsWaiting(*pass, level, BattlePassTrack::Free) || IsWaiting(*pass, level, BattlePassTrack::Paid)) return level;
  }
  return std::nullopt;
}

bool GetBattlePassTaskRed(int64_t activityId) { return HasClaimableTask(ReadActivity(activityId).battlePass->tasks); }

bool BattlePassTaskIsUnlock(int64_t taskId) {
  const ct_activity_battle_pass_task* task = GetBattlePassTaskCfg(taskId);
  return task && GetTaskUnlock(task->task_unlock).isUnlock;
}

bool GetBattlePassShopRed() { return gActivityData.battlePassShopRed; }

void SetBattlePassShopRed(bool isRed) { gActivityData.battlePassShopRed = isRed; }

void CheckGetBattlePassShopRed(int64_t activityId, int64_t oldLevel, int64_t newLevel) {
  const auto isNew = [&](const auto* goods) {
    // The old level is excluded and the new one included: going from 4 to 6 announces goods
    // unlocked at 5 and 6, but not those at 4.
    return oldLevel < goods->unlock_level && goods->unlock_level <= newLevel;
  };
  // Only ever lights the flag. A level without new goods leaves it as it was, and putting it out
  // takes SetBattlePassShopRed(false).
  if (GetActivityIsOpen(activityId) && std::ranges::any_of(GetBattlePassGoodsCfgList(activityId), isNew))
    SetBattlePassShopRed(true);
}

// Exchange shop and tasks

std::vector<ExchangeGoods> ListExchangeGoods(int64_t activityId, const std::vector<int64_t>& goodsIds) {
  constexpr int64_t noLimit = -1;
  const auto& shop = ReadActivity(activityId).exchangeShop;
  // Without details the counts of past exchanges are unknown, so no goods are listed.
  if (!shop) return {};
  std::vector<ExchangeGoods> list;
  for (const int64_t goodsId : goodsIds) {
    const ct_exchange_shop* goods = Table<ct_exchange_shop>().row(goodsId);
    if (!goods) continue;
    // With a limit of 5, the fifth exchange uses the goods up; a limit of -1 never does.
    const bool isLeft = goods->limit == noLimit || shop->exchangeGoods.get(goodsId) < goods->limit;
    // `cost` is the id of the item to pay with and `origin_price` how many are needed: at a price
    // of 30, holding 29 is not enough. Goods that can't be had stay in the list.
    list.push_back({.cfg = goods, .canExchange = isLeft && goods->origin_price <= GetItemNum(goods->cost)});
  }
  // Goods with the same order keep the sequence of `goodsIds`.
  std::ranges::stable_sort(list, {}, [](const ExchangeGoods& goods) { return goods.cfg->shop_item_order; });
  return list;
}

void ToggleExchangeReminder(int64_t activityId, Action onDone) {
  // The switch is flipped in the continuation, not when the request is sent. The dot is read anew
  // after the flip, because its rule looks at `redPoint`.
  SendActivityChoice(Protocol2121{.actId = activityId}, std::move(onDone), [activityId] {
    if (auto* shop = EditActivity(activityId, &Activity::exchangeShop)) shop->redPoint = !shop->redPoint;
    SetActivityShowRed(activityId);
  });
}

std::vector<ActivityEntry<ct_activity_universal_task>> GetActivityTask(int64_t activityId) {
  const std::vector<ServerTask>& tasks = ReadActivity(activityId).accLogin2->tasks;
  std::vector<ActivityEntry<ct_activity_universal_task>> list;
  for (const auto* cfg : GetActivityRows(activityId, &ct_activity_universal_task::order)) {
    // Tasks that the server has not sent are left out, not shown as unreached.
    if (const ServerTask* task = FindActivityTask(tasks, cfg->id)) list.push_back({cfg, GetClaimState(*task)});
  }
  return SortedByState(std::move(list));
}

// Marks the task here without asking the server, and leaves the dot alone: the caller has to
// refresh it.
void UpdateActivityTask(int64_t activityId, int64_t taskId) {
  AccLogin2Detail* festival = EditActivity(activityId, &Activity::accLogin2);
  if (!festival) return;
  for (ServerTask& task : festival->tasks) {
    if (task.taskId == taskId) task.state = TaskState::Claimed;
  }
}

int64_t GetRecruitLimitActPro(int64_t activityId) { return ReadActivity(activityId).limitRecruit->progress; }

bool GetRecruitLimitActReward(int64_t activityId, int64_t rewardId) {
  return IsAmong(rewardId, ReadActivity(activityId).limitRecruit->claimed);
}

void RequestActivityOverSendReward(int64_t activityId, Action onDone) {
  SendRequest(Protocol2109{.activityId = activityId}, std::move(onDone));
}

// Alliances and the map

std::vector<const ct_activity_alliance_treasure*> GetAllianceCorpsReward(int64_t activityId) {
  return GetTreasureRows(activityId, TreasureKind::Alliance);
}

std::vector<const ct_activity_alliance_treasure*> GetAllianceSelfReward(int64_t activityId) {
  return GetTreasureRows(activityId, TreasureKind::Own);
}

std::vector<TreasureReward> GetAllianceRewardCfg(int64_t activityId, TreasureKind kind) {
  const AllianceTreasureDetail& treasure = *ReadActivity(activityId).allianceTreasure;
  const bool isOwn = kind == TreasureKind::Own;
  const int64_t progress = isOwn ? treasure.mineProgress : treasure.allianceProgress;
  std::vector<TreasureReward> list;
  for (const auto* cfg : GetTreasureRows(activityId, kind)) {
    // An alliance reward also asks for a share of the player's own. With recharge_score 1000 and
    // self_recharge_score 100, an alliance at 1200 doesn't help a player at 80.
    const bool hasDoneHisShare = isOwn || cfg->self_recharge_score <= treasure.mineProgress;
    const bool isReached = hasDoneHisShare && cfg->recharge_score <= progress;
    list.push_back({{cfg, ToClaimState(isReached, IsAmong(cfg->id, treasure.claimed))}, progress});
  }
  // Only the player's own rewards are sorted by state; those of the alliance stay in the order of
  // their ids.
  return isOwn ? SortedByState(std::move(list)) : list;
}

std::vector<const ct_activity_kingwar_score*> GetSLGKingWarTask(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_kingwar_score::id);
}

std::vector<ActivityEntry<ct_activity_kingwar_score>> GetKingWarTaskList(int64_t activityId) {
  const auto& war = ReadOpenActivity(activityId).frontScramble;
  if (!war) return {};
  return ListByState(GetSLGKingWarTask(activityId), [&](const ct_activity_kingwar_score& task) {
    // `para2` holds the score needed as text, hence the conversion before it is compared.
    return ToLastingClaimState(ToNumber(task.para2) <= war->score, IsAmong(task.id, war->claimedTask));
  });
}

std::vector<KingWarGift> GetAllGiftByBuild(const FrontScrambleDetail& kingWar) {
  std::vector<KingWarGift> gifts;
  for (const auto& [id, count] : SumGiftsOfFronts(kingWar.front))
    gifts.push_back({.rewardId = id, .rewardCount = count, .itemCfg = Table<ct_item>().row(id)});
  for (const FrontScramblePackage& package : kingWar.package) {
    const auto gift = std::ranges::find(gifts, package.pkgId, &KingWarGift::rewardId);
    // Packages only complete the gifts that the fronts give; one for any other item is dropped. A
    // gift without a package keeps its default `cap` and `haveCount`.
    if (gift == gifts.end()) continue;
    gift->cap = package.cap;
    // What is left to hand out: a cap of 10 with 4 assigned gives 6.
    gift->haveCount = package.cap - package.assigned;
  }
  // The best quality comes first. Gifts without an item row count as quality 0, and equal ones
  // keep their order.
  std::ranges::stable_sort(gifts, std::greater(),
                           [](const KingWarGift& gift) { return gift.itemCfg ? gift.itemCfg->item_quality : 0; });
  return gifts;
}

std::vector<const ct_slg_upgrade_monster_task*> GetSLGNorthBattleTask(int64_t activityId) {
  return GetActivityRows(activityId, &ct_slg_upgrade_monster_task::id);
}

bool HasFoughtEventBoss(int64_t activityId, int64_t heroModelId) {
  // Once the event is over this reads an empty detail, so no hero counts as having fought.
  return IsAmong(heroModelId, ReadOpenActivity(activityId).bossChallenge->heroModelId);
}

}  // namespace game
