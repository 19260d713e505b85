/// Everything that costs real money: the first purchase, the packs of the pay mall, and the offers that appear by
/// themselves. The one way to pay for them is in payment.h.
#pragma once
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "records/events/payment.h"
#include "tables/ct_activity_recharge_task.h"
#include "tables/ct_activity_universal_gift.h"
#include "tables/ct_recharge_token_coupon.h"

namespace game {

// First purchase. Each tier pays out on three days in a row, from the day on which it was bought.

enum class FirstRewardState { NotBought = 1, Claimed = 2, Claimable = 3, Later = 4 };
FirstRewardState GetFirstRewardState(int64_t activityId, int64_t tierId, int64_t day);  // day 1 to 3
/// A tier that was bought, or null.
const FirstRechargeTab* GetFirstPayTabData(int64_t activityId, int64_t tierId);
/// The first-purchase event to offer: an open one if there is any, else one that is over; null for none. Once its popup
/// has been shown, there is none unless `isForced`.
const ct_activity* GetFirstPayCfg(bool isForced = false);
/// Whether something in it is left to buy or to claim.
bool GetFirstActivityIsOpen(int64_t activityId);
/// Whether a day waits to be claimed.
bool GetFirstActivityRed(int64_t activityId);

// Packs. A pack without a `recharge_id` is free.

struct ValuePack {
  const ct_recharge_super* cfg = nullptr;
  SuperGift data;
};
/// The packs of an event, those that can still be bought first.
std::vector<ValuePack> GetGiftTotalByActivityId(int64_t activityId);
bool CanBuyPack(const SuperGift& pack);
void RequestFreePack(int64_t activityId, int64_t packId, Action onDone = {});
/// The score bar of an event with value packs or optional gifts.
std::vector<ActivityGoal> GetPackRewardState(int64_t activityId);

/// Whether the first purchase of these diamonds still brings its bonus.
bool HasFirstPurchaseBonus(int64_t activityId, int64_t goodsId);
/// The state of a reward for the amount that was recharged during the event. Its fraction doesn't count.
ClaimState GetRechargeRewardState(int64_t activityId, const ct_recharge_accumulate& reward);
/// The state of a reward for the amount that was recharged today.
ClaimState GetDailyRechargeRewardState(int64_t activityId, const ct_recharge_daily_first& reward);
bool IsRechargeRewardClaimed(int64_t activityId, int64_t rewardId);
bool IsDailyRechargeRewardClaimed(int64_t activityId, int64_t rewardId);

// Optional gifts: the player fills their slots, counted from 1, before buying.

struct OptionalGoods {
  int64_t goodsId = 0;  // row of ct_recharge_optional_group
  RewardEntry reward;
};
/// What the player can choose from, for every slot.
std::vector<OptionalGoods> GetOptionalChoices(const ct_recharge_optional& gift);
/// What was chosen, by slot.
std::map<int64_t, RewardEntry> GetChosenRewards(int64_t activityId, const ct_recharge_optional& gift);
bool IsOptionalGiftFilled(int64_t activityId, const ct_recharge_optional& gift);  // whether every slot is filled
bool IsOptionalGiftSoldOut(int64_t activityId, const ct_recharge_optional& gift);

struct OptionalChoice {
  int64_t giftId = 0;
  int64_t slot = 1;
  int64_t goodsId = 0;
};
/// Fills a slot, in the record too once the server has agreed.
void RequestActivityOptionalGift(int64_t activityId, const OptionalChoice& choice, Action onDone = {});

// Gifts of single events. What was bought stays so when the event is over, as its page may still be on the screen.

/// The gift that the player can buy once a day towards the shards of a hero; no row, no gift.
ActivityOffer<ct_activity_universal_gift> GetDailyOptionalGift(int64_t activityId);
/// How often a gift of the special sale was bought.
int64_t GetDailyPayGift(int64_t activityId, int64_t giftOrder);
/// Whether a pack of the zero-cost purchase was bought.
bool GetZeroBuyById(int64_t activityId, int64_t packId);

struct DoubleGift : ActivityEntry<ct_activity_recharge_task> {
  int64_t completedTimes = 0;
};
/// The recharge tasks of the double surprise. One that can be done again goes back to NotReached after its claim.
std::vector<DoubleGift> GetDoubleGift(int64_t activityId);

/// The gifts of a limited-gift event or of a skin event, those that are left first. A limit of 0 is none for the former
/// and sold out for the latter.
std::vector<ActivityOffer<ct_activity_universal_gift>> GetLimitGifts(int64_t activityId);

// Offers in popups. e_event_type_update_home_activity_icon follows whenever they have been fetched.

/// The recommended packs that can still be bought.
std::vector<ValuePack> GetFaceSuperGifts();
/// Takes one of them if it is free, and buys it otherwise.
void BuyFaceSuperGift(int64_t packId);
/// Fetches the packs that the server recommends now. Nothing in the game layer makes the first fetch: it only renews
/// packs that it has.
void RequestFaceGiftData(Action onDone = {});

/// The gifts that a condition has opened and that can still be bought, the newest first.
std::vector<ConditionGift> GetConditionGiftData();
/// Adds a gift or replaces the one with its id.
void UpdateConditionGiftData(const ConditionGift& gift);
void UpdateConditionGiftCount(int64_t id);  // bought once more
/// Replaces all of them, once the reply is there.
void RequestConditionGiftData();
/// Fetches anew what is still on offer. For whenever a purchase is complete, as that does not say what was bought, and
/// the offer's popup may have closed by then.
void RefetchPopupOffers();

// Token coupons: each adds a percentage to one purchase of tokens.

struct TokenCardEntry {
  TokenCard data;
  const ct_recharge_token_coupon* cfg = nullptr;  // null for a coupon that the table lacks
};
/// The player's coupons; none while no token mall is open.
std::vector<TokenCardEntry> GetTokenCardList();

}  // namespace game
