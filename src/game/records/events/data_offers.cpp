/*
 * Joins what the server has told about each offer with the config tables and answers what can be
 * bought, claimed or chosen. The getters work the states out anew on every call from the event
 * records, while the popup offers lie in gActivityData under faceSuperGift and facConditionGift.
 * Those two stores keep sold-out and expired entries, which the getters filter out. A fetch
 * empties its store when the reply arrives, fills it again and then pushes the event for the home
 * icons. A chosen optional gift is written to the record through a callback handed over with the
 * request.
 */
#include "records/events/data_offers.h"
#include <cmath>
#include "core/among.h"
#include "core/events.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/events/activity_claim.h"
#include "records/events/activity_lists.h"
#include "records/player/data_login.h"

namespace game {
namespace {

/// Whether the state of any day of any tier is such.
bool HasFirstReward(int64_t activityId, auto isSuch) {
  // Goes through the tiers of the config and not the bought ones, so a tier without a purchase
  // takes part too, as NotBought on each of its days.
  constexpr int64_t days[] = {1, 2, 3};
  return std::ranges::any_of(GetRechargeFirstCfg(activityId), [&](const ct_recharge_first* tier) {
    return std::ranges::any_of(days,
                               [&](int64_t day) { return isSuch(GetFirstRewardState(activityId, tier->id, day)); });
  });
}

// A template because value packs and optional gifts keep score and scoreId in details of different
// types. Without details no step counts as reached, not even one with a score of 0. With a score
// of 120, a step at 100 is reached and one at 150 is not.
template <class Detail> std::vector<ActivityGoal> ListScoreSteps(const codec::Sub<Detail>& bar) {
  std::vector<ActivityGoal> steps;
  for (const ct_recharge_super_score* step : GetValuePackScoreCfg()) {
    steps.push_back({.id = step->id,
                     .state = ToLastingClaimState(bar && step->score <= bar->score, IsAmong(step->id, bar->scoreId)),
                     .progress = bar->score,
                     .progressMax = step->score,
                     .rewards = ParseRewardList(step->item_reward)});
  }
  return steps;
}

/// Null for one that the player has never touched.
const OptionalGift* FindOptionalGift(int64_t activityId, int64_t giftId) {
  return ReadActivity(activityId).optionalGift->details.find(giftId);
}

// Stands for the goods by the first item of the row's list; further items are ignored.
std::optional<RewardEntry> GetRewardOfGoods(const ct_recharge_optional_group* goods) {
  const std::vector<RewardEntry> items = ParseRewardList(goods ? goods->item : "");
  return items.empty() ? std::nullopt : std::optional(items.front());
}

// Replaces the whole slot map of the gift, so the choice must carry the slots that were filled
// before. A gift that the player has never touched gets its record here; for a known one the
// buyCount stays as it was.
void UpdateOptionalReward(const Protocol2119& choice) {
  OptionalGiftDetail* gifts = EditActivity(choice.actId, &Activity::optionalGift);
  if (gifts) gifts->details[choice.id].optionalIds = choice.optionalIds;
}

// Adds or overwrites by pack id and removes nothing, which is why RequestFaceGiftData clears the
// map first. If two offers hold the same pack, the later one stays.
void UpdateFaceGiftData(const Protocol3905Reply& reply) {
  for (const RecommendDetail& offers : reply.details) {
    if (offers.type != RecommendType::RECOMMEND_SUPER) continue;
    for (const SuperGift& pack : offers.superGift->superGifts) gActivityData.faceSuperGift[pack.id] = pack;
  }
}

// Looks for the id of the opened gift, not for giftId, which names its table row. The pointer
// leads into the vector and must not be used after an insertion or a sort.
ConditionGift* FindConditionGift(int64_t id) {
  return FindAmong(id, gActivityData.facConditionGift, &ConditionGift::id);
}

}  // namespace

// First purchase

FirstRewardState GetFirstRewardState(int64_t activityId, int64_t tierId, int64_t day) {
  const FirstRechargeTab* tier = GetFirstPayTabData(activityId, tierId);
  if (!tier) return FirstRewardState::NotBought;
  // Tested before the date, so a claimed day stays Claimed however much time has passed.
  if (IsAmong(day, tier->claimedDay)) return FirstRewardState::Claimed;
  // The day of purchase is day 1, hence the added one. With a difference of one day today is 2:
  // days 1 and 2 can be claimed, day 3 is Later.
  const int64_t today = timeutils::diffDayNum(std::chrono::floor<seconds>(tier->time), timeutils::Now()) + 1;
  return day <= today ? FirstRewardState::Claimable : FirstRewardState::Later;
}

const FirstRechargeTab* GetFirstPayTabData(int64_t activityId, int64_t tierId) {
  const std::vector<FirstRechargeTab>& bought = ReadActivity(activityId).firstRecharge->detail;
  return FindAmong(tierId, bought, &FirstRechargeTab::id);
}

const ct_activity* GetFirstPayCfg(bool isForced) {
  if (!isForced && !gLoginData.firstRechargeIsOpen) return nullptr;
  if (const Activity* open = GetActivityByModuleId(ActivityType::firstpay)) return GetActivityCfgById(open->activityId);
  // Reached when no first-purchase event is open. The first one in the order of the container is
  // taken; an id without a config row is passed over.
  for (const auto& [activityId, ended] : gActivityData.activities) {
    const ct_activity* cfg = GetActivityCfgById(activityId);
    if (cfg && cfg->module_id == ActivityType::firstpay) return cfg;
  }
  return nullptr;
}

// NotBought and Later count as something left. With two tiers, of which one is bought and fully
// claimed, the event therefore stays open for the other.
bool GetFirstActivityIsOpen(int64_t activityId) {
  return GetActivityIsOpen(activityId) &&
         HasFirstReward(activityId, [](FirstRewardState state) { return state != FirstRewardState::Claimed; });
}

bool GetFirstActivityRed(int64_t activityId) {
  return HasFirstReward(activityId, [](FirstRewardState state) { return state == FirstRewardState::Claimable; });
}

// Packs

std::vector<ValuePack> GetGiftTotalByActivityId(int64_t activityId) {
  std::vector<ValuePack> packs;
  for (const SuperGift& pack : ReadActivity(activityId).superGift->detail) {
    // A pack without a row is dropped here, so cfg is not null in the list. The sort below and the
    // callers can read it unchecked.
    if (const ct_recharge_super* cfg = GetValuePackCfgById(pack.id)) packs.push_back({cfg, pack});
  }
  // The pair puts false before true, so packs that can be bought come first, and then compares the
  // order. With orders 1, 2 and 3, of which the first is sold out, the list reads 2, 3, 1.
  std::ranges::stable_sort(packs, {},
                           [](const ValuePack& pack) { return std::pair(!CanBuyPack(pack.data), pack.cfg->order); });
  return packs;
}

// A pack without a row can't be bought, so true also promises that the row exists. The end time is
// not looked at; GetFaceSuperGifts tests it separately.
bool CanBuyPack(const SuperGift& pack) {
  const ct_recharge_super* cfg = GetValuePackCfgById(pack.id);
  return cfg && pack.buyCount < cfg->buy_nums;
}

void RequestFreePack(int64_t activityId, int64_t packId, Action onDone) {
  SendActivityClaim(Protocol2103{.activityId = activityId, .id = packId}, std::move(onDone));
}

// The optional gifts have precedence if their details are there. Their bar is empty once the event
// is closed, whereas the bar of value packs is listed regardless.
std::vector<ActivityGoal> GetPackRewardState(int64_t activityId) {
  const Activity& activity = ReadActivity(activityId);
  if (!activity.optionalGift) return ListScoreSteps(activity.superGift);
  return GetActivityIsOpen(activityId) ? ListScoreSteps(activity.optionalGift) : std::vector<ActivityGoal>();
}

// Goods that the record doesn't list still have their bonus; it takes an entry with firstRecharge
// set to end it.
bool HasFirstPurchaseBonus(int64_t activityId, int64_t goodsId) {
  return std::ranges::none_of(ReadActivity(activityId).diamondMall->goods, [&](const DiamondMallGoods& goods) {
    return goods.id == goodsId && goods.firstRecharge;
  });
}

ClaimState GetRechargeRewardState(int64_t activityId, const ct_recharge_accumulate& reward) {
  // An amount of 30.99 counts as 30: a reward at 30 is reached, one at 31 is not.
  const double recharged = std::floor(ReadActivity(activityId).accRecharge->addPrice);
  return ToLastingClaimState(reward.add_price <= recharged, IsRechargeRewardClaimed(activityId, reward.id));
}

ClaimState GetDailyRechargeRewardState(int64_t activityId, const ct_recharge_daily_first& reward) {
  // Unlike the accumulated amount, this one is compared with its fraction.
  const double recharged = ReadActivity(activityId).dailyRecharge->addPrice;
  return ToLastingClaimState(reward.add_price <= recharged, IsDailyRechargeRewardClaimed(activityId, reward.id));
}

bool IsRechargeRewardClaimed(int64_t activityId, int64_t rewardId) {
  return IsAmong(rewardId, ReadActivity(activityId).accRecharge->claimedId);
}

bool IsDailyRechargeRewardClaimed(int64_t activityId, int64_t rewardId) {
  return IsAmong(rewardId, ReadActivity(activityId).dailyRecharge->claimedId);
}

// Optional gifts

std::vector<OptionalGoods> GetOptionalChoices(const ct_recharge_optional& gift) {
  std::vector<OptionalGoods> choices;
  for (const int64_t goodsId : ParseNumbers(gift.select_group)) {
    const ct_recharge_optional_group* goods = GetOptionalGiftGoods(goodsId);
    const std::optional<RewardEntry> reward = GetRewardOfGoods(goods);
    // The reward is tested first because goods may be null and is dereferenced right after.
    if (reward && IsOptionalGoodsUnlocked(*goods)) choices.push_back({goodsId, *reward});
  }
  return choices;
}

std::map<int64_t, RewardEntry> GetChosenRewards(int64_t activityId, const ct_recharge_optional& gift) {
  const OptionalGift* filled = FindOptionalGift(activityId, gift.id);
  if (!filled) return {};
  std::map<int64_t, RewardEntry> rewards;
  for (const auto& [slot, goodsId] : filled->optionalIds) {
    // A slot whose goods yield no reward is left out, so this map can be smaller than the number
    // of slots that IsOptionalGiftFilled counts.
    if (const auto reward = GetRewardOfGoods(GetOptionalGiftGoods(goodsId))) rewards[slot] = *reward;
  }
  return rewards;
}

bool IsOptionalGiftFilled(int64_t activityId, const ct_recharge_optional& gift) {
  const OptionalGift* filled = FindOptionalGift(activityId, gift.id);
  // Slots are the keys of the map, so choosing again for a slot doesn't raise the count. With
  // slots 1 and 3 filled and a select_num of 3, the gift is not filled.
  return filled && std::ssize(filled->optionalIds) == gift.select_num;
}

bool IsOptionalGiftSoldOut(int64_t activityId, const ct_recharge_optional& gift) {
  const OptionalGift* filled = FindOptionalGift(activityId, gift.id);
  return filled && gift.buy_nums <= filled->buyCount;
}

void RequestActivityOptionalGift(int64_t activityId, const OptionalChoice& choice, Action onDone) {
  Protocol2119 request{.actId = activityId, .id = choice.giftId};
  // The request carries the earlier choices too, since UpdateOptionalReward stores its map in
  // place of the old one. From 1:11 and 2:12, choosing 15 for slot 2 sends 1:11 and 2:15.
  if (const OptionalGift* filled = FindOptionalGift(activityId, choice.giftId))
    request.optionalIds = filled->optionalIds;
  request.optionalIds[choice.slot] = choice.goodsId;
  SendActivityChoice(request, std::move(onDone), [request] { UpdateOptionalReward(request); });
}

// Gifts of single events

ActivityOffer<ct_activity_universal_gift> GetDailyOptionalGift(int64_t activityId) {
  const Activity* activity = FindActivity(activityId);
  // Just the first row of the event is offered. The record holds a flag instead of a count, so
  // buyCount is 0 or 1 and the gift is sold out after one purchase.
  const auto gifts = GetActivityRows<ct_activity_universal_gift>(activityId);
  if (!activity || gifts.empty()) return {};
  const bool isBought = activity->dailyOptionHero->todayRecharge;
  return {.cfg = gifts.front(), .buyCount = isBought ? 1 : 0, .isSoldOut = isBought};
}

int64_t GetDailyPayGift(int64_t activityId, int64_t giftOrder) {
  return GetBuyCount(ReadActivity(activityId).buyout->gifts, giftOrder);
}

bool GetZeroBuyById(int64_t activityId, int64_t packId) {
  return IsAmong(packId, ReadActivity(activityId).zeroBuy->buyIds);
}

std::vector<DoubleGift> GetDoubleGift(int64_t activityId) {
  const auto& surprise = ReadActivity(activityId).doubleSurprise;
  if (!surprise) return {};
  std::vector<DoubleGift> list;
  for (const auto* cfg : GetActivityRows(activityId, &ct_activity_recharge_task::id)) {
    // With a buy_nums of 3, completed 2 and claimed 1 is claimable. After that claim 2 of 2 is not
    // reached again, and at 3 claimed the task is used up and counts as claimed.
    const auto [completed, claimed] = surprise->tasks.get(cfg->id);
    const bool isUsedUp = cfg->buy_nums <= claimed;
    list.push_back({{cfg, ToLastingClaimState(claimed < completed, isUsedUp)}, completed});
  }
  return SortedByState(std::move(list));
}

std::vector<ActivityOffer<ct_activity_universal_gift>> GetLimitGifts(int64_t activityId) {
  const ct_activity* cfg = GetActivityCfgById(activityId);
  // The condition below tells whether a gift's limit applies. In a skin event it does even at 0,
  // elsewhere from 1 on.
  const bool sellsSkin = cfg && cfg->module_id == ActivityType::paySkin;
  return ListGifts<ct_activity_universal_gift>(activityId, ReadActivity(activityId).limitGift->gifts,
                                               [&](const auto& gift) { return sellsSkin || gift.buy_nums > 0; });
}

// Offers in popups

std::vector<ValuePack> GetFaceSuperGifts() {
  std::vector<ValuePack> packs;
  for (const auto& [packId, pack] : gActivityData.faceSuperGift) {
    // CanBuyPack guarantees the row, on which the sort by recommend_order relies. A pack ends at
    // the very moment of its endTime.
    if (CanBuyPack(pack) && pack.endTime > timeutils::ServerTime())
      packs.push_back({GetValuePackCfgById(packId), pack});
  }
  std::ranges::stable_sort(packs, {}, [](const ValuePack& pack) { return pack.cfg->recommend_order; });
  return packs;
}

void BuyFaceSuperGift(int64_t packId) {
  const ct_recharge_super& cfg = Table<ct_recharge_super>().at(packId);
  // The free way makes no order, so it fetches the packs anew by itself once the claim is done.
  // The id must have a row in the table.
  if (cfg.recharge_id == 0) return RequestFreePack(cfg.activity_id, packId, [] { RequestFaceGiftData(); });
  RequestMoneyPay({.activityId = cfg.activity_id, .rechargeType = RECHARGE_TYPE::RECHARGE_SUPER, .goodsId = packId},
                  cfg.recharge_id);
}

void RequestFaceGiftData(Action onDone) {
  SendRequest(Protocol3905{}, [onDone](const Protocol3905Reply& reply) {
    // Cleared in the reply and not when sending, so the old packs stay on offer until the new ones
    // are there.
    gActivityData.faceSuperGift.clear();
    UpdateFaceGiftData(reply);
    PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
    if (onDone) onDone();
  });
}

std::vector<ConditionGift> GetConditionGiftData() {
  // Filters a copy, so the store keeps used-up gifts and their counts. The newest come first
  // because UpdateConditionGiftData keeps the store sorted.
  std::vector<ConditionGift> gifts = gActivityData.facConditionGift;
  std::erase_if(gifts, [now = timeutils::ServerTime()](const ConditionGift& gift) {
    const bool hasPrice = Table<ct_recharge_condition_gift>().row(gift.giftId) != nullptr;
    // A gift that starts at 1000 and lasts 600 is gone from 1600 on.
    return !hasPrice || gift.buyNum >= gift.maxNum || gift.startAt + gift.duration <= now;
  });
  return gifts;
}

void UpdateConditionGiftData(const ConditionGift& gift) {
  if (ConditionGift* known = FindConditionGift(gift.id))
    *known = gift;
  else
    gActivityData.facConditionGift.push_back(gift);
  // Sorted after every change, as a replaced gift may bring another startAt. Gifts with the same
  // start keep their order.
  std::ranges::stable_sort(gActivityData.facConditionGift, std::greater(), &ConditionGift::startAt);
}

void UpdateConditionGiftCount(int64_t id) {
  // An unknown id is ignored. Once the count reaches maxNum, GetConditionGiftData leaves the gift
  // out.
  if (ConditionGift* gift = FindConditionGift(id)) ++gift->buyNum;
}

void RequestConditionGiftData() {
  SendRequest(Protocol3902{}, [](const Protocol3902Reply& reply) {
    gActivityData.facConditionGift.clear();
    // Going through the update merges entries with the same id and leaves the store sorted.
    for (const ConditionGift& gift : reply.gifts) UpdateConditionGiftData(gift);
    PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
  });
}

// Asks the filtered lists, so nothing is sent for a store in which everything is sold out or over.
void RefetchPopupOffers() {
  if (!GetFaceSuperGifts().empty()) RequestFaceGiftData();
  if (!GetConditionGiftData().empty()) RequestConditionGiftData();
}

// Token coupons

std::vector<TokenCardEntry> GetTokenCardList() {
  const Activity* mall = GetActivityByModuleId(ActivityType::tokenMall);
  if (!mall) return {};
  std::vector<TokenCardEntry> cards;
  // Coupons without a table row stay in the list, unlike packs, so callers must test cfg before
  // reading it.
  for (const TokenCard& card : mall->tokenMall->card)
    cards.push_back({card, Table<ct_recharge_token_coupon>().row(card.id)});
  return cards;
}

}  // namespace game
