/*
 * Runs two kinds of recruit event, SS and SSS, mostly through one set of functions. The kind
 * follows from the detail that the record holds: `ssGift` is asked for first, then `sssGift`.
 * Draws, tasks and gifts exist in both and are changed through EditEither; logins belong to SS,
 * while the shop and the leaderboard belong to SSS. When a reply changes something that the dot
 * depends on, the record is changed first and the dot is read anew after it.
 */
#include "records/events/data_activity_recruit.h"
#include "core/among.h"
#include "core/band.h"
#include "core/events.h"
#include "core/text/stringutils.h"
#include "records/events/activity_claim.h"
#include "records/events/activity_lists.h"
#include "records/events/payment.h"
#include "records/shop/data_shop.h"

namespace game {
namespace {

/// Changes the details of an event of either kind, in what they have in common. Nothing before they were fetched.
void EditEither(int64_t activityId, auto change) {
  // `change` is compiled for both types of detail, so it may use just those members that have the
  // same name in both.
  if (auto* ss = EditActivity(activityId, &Activity::ssGift))
    change(*ss);
  else if (auto* sss = EditActivity(activityId, &Activity::sssGift))
    change(*sss);
}

const SSGiftDetail& ReadSS(int64_t activityId) { return *ReadActivity(activityId).ssGift; }
const SSSGiftDetail& ReadSSS(int64_t activityId) { return *ReadActivity(activityId).sssGift; }

// Tells ListGifts which gifts have a limit: those whose `buy_type` is not 0.
template <class Row> std::vector<ActivityOffer<Row>> ListRecruitGifts(int64_t activityId, const auto& detail) {
  constexpr int64_t withoutLimit = 0;
  return ListGifts<Row>(activityId, detail.gifts, [](const Row& gift) { return gift.buy_type != withoutLimit; });
}

/// Only the next milestone counts.
template <class Row> bool HasRecruitDot(const SSRecruit& draws, const std::vector<const Row*>& milestones) {
  // The milestones have to be sorted by `times`, so that the first unclaimed one is the next. With
  // milestones at 10, 30 and 50 and a progress of 35, the dot is lit while 30 is unclaimed; once
  // it is claimed, 50 is next and the dot goes out. A free draw lights it in any case.
  const auto next = std::ranges::find_if(milestones, [&](const Row* row) { return !IsAmong(row->id, draws.claimed); });
  return draws.isFree || (next != milestones.end() && (*next)->times <= draws.progress);
}

// The price alone does not decide: a gift with a recharge id is paid for with money, through
// OrderRecruitEventGift.
template <class Row> bool HasFreeGift(const std::vector<ActivityOffer<Row>>& gifts) {
  return std::ranges::any_of(gifts, [](const ActivityOffer<Row>& gift) {
    return !gift.isSoldOut && gift.cfg->recharge_id == 0 && ToAmount(gift.cfg->price).count == 0;
  });
}

/// The `store` of a claim: the change, and then the dot that follows from it.
Action Storing(int64_t activityId, Action change) {
  return [activityId, change = std::move(change)] {
    // This has to come first, or the reward just claimed would still count as waiting when the dot
    // is read.
    change();
    SetActivityShowRed(activityId);
  };
}

/// The leaderboard that comes with a draw may lag behind it, so the own score is counted here.
void StoreRankAfterDraws(int64_t activityId, const std::optional<ActivityRank>& leaderboard, int64_t draws) {
  constexpr int64_t scorePerDraw = 10;
  // The old score has to be read before the leaderboard is replaced. With 200 points and ten draws
  // the player gets 300, whatever the new leaderboard says.
  const int64_t score = GetActivitySSSRankSelf(activityId).score + draws * scorePerDraw;
  UpdateActivitySSSRankData(activityId, leaderboard);
  // An SS event has no such detail, so nothing is stored for it.
  if (auto* detail = EditActivity(activityId, &Activity::sssGift)) detail->rank.edit().self.edit().score = score;
}

}  // namespace

// Both events

int64_t FindRecruitEvent(int64_t activityType) {
  // Any open event of the type leads to its group of tabs, and the first tab of that type in the
  // group is the answer. This can be another event than the one found here. The result is 0 if
  // none is open.
  const Activity* open = GetActivityByModuleId(activityType);
  if (!open) return 0;
  for (const EventTabEntry& event : GetActivityByFuncId(GetActivityCfgById(open->activityId)->type)) {
    if (event.data->module_id == activityType) return event.activityId;
  }
  return 0;
}

// An event without SS details is read as SSS, so the caller has to know that it is one of the two.
const SSRecruit& ReadRecruitDraws(int64_t activityId) {
  return ReadActivity(activityId).ssGift ? *ReadSS(activityId).recruit : *ReadSSS(activityId).recruit;
}

// The hero that the player wished for goes before the first one of the event's table row; 0 means
// that there is neither. GetActivitySSSHero reads the common event table, so it serves SS events
// as well.
int64_t GetRecruitEventHero(int64_t activityId) {
  if (const int64_t wished = ReadRecruitDraws(activityId).hopeModelId; wished != 0) return wished;
  const std::vector<int64_t> heroes = GetActivitySSSHero(activityId);
  return heroes.empty() ? 0 : heroes.front();
}

// Null before the details were fetched. The pointer leads into the record, so use it before
// another reply can replace the draws.
SSRecruit* EditRecruitDraws(int64_t activityId) {
  SSRecruit* draws = nullptr;
  EditEither(activityId, [&](auto& detail) { draws = &detail.recruit.edit(); });
  return draws;
}

// `column` names the text column that holds the ids, such as `param2` for GetActivitySSSHero.
std::vector<int64_t> GetActivityHeroList(int64_t activityId, std::string ct_activity::* column) {
  const ct_activity* cfg = GetActivityCfgById(activityId);
  return SplitNumberArray(cfg ? cfg->*column : "");
}

bool GetRecruitEventRed(int64_t activityId) {
  return GetRecruitEventRedDraw(activityId) || GetRecruitEventRedLogin(activityId) ||
         GetRecruitEventRedTask(activityId) || GetRecruitEventRedGift(activityId);
}

bool GetRecruitEventRedDraw(int64_t activityId) {
  // Both details are read although the event may have just one. This relies on a missing detail
  // reading as an empty one.
  const auto &ss = ReadActivity(activityId).ssGift->recruit, &sss = ReadActivity(activityId).sssGift->recruit;
  // The milestones differ by round, so the player's present round picks the rows.
  if (ss) return HasRecruitDot(*ss, GetActivitySSProgress(activityId, ss->round));
  return sss && HasRecruitDot(*sss, GetActivitySSSProgress(activityId, sss->round));
}

bool GetRecruitEventRedTask(int64_t activityId) {
  const Activity& activity = ReadActivity(activityId);
  if (activity.ssGift) return HasClaimable(GetActivitySSTask(activityId));
  return activity.sssGift && HasClaimable(GetActivitySSSTask(activityId));
}

bool GetRecruitEventRedGift(int64_t activityId) {
  const Activity& activity = ReadActivity(activityId);
  if (activity.ssGift) return HasFreeGift(GetActivitySSGift(activityId));
  return activity.sssGift && HasFreeGift(GetActivitySSSGift(activityId));
}

// An SSS event has no login rewards and gives false.
bool GetRecruitEventRedLogin(int64_t activityId) {
  return ReadActivity(activityId).ssGift && HasClaimable(GetActivitySSLogin(activityId));
}

// `elapsed` is the time since the last call. The result is true in the one call that makes the
// draw free: with 3 seconds left, a call with 2 leaves 1 and gives false, and the next with 2
// stops at 0 and gives true. After that `isFree` is set, and further calls give false.
bool CountDownFreeDraw(int64_t activityId, milliseconds elapsed) {
  SSRecruit* draws = EditRecruitDraws(activityId);
  if (!draws) return false;
  draws->nextFreeCd = std::max(draws->nextFreeCd - elapsed, 0ms);
  if (draws->nextFreeCd > 0ms || draws->isFree) return false;
  draws->isFree = true;
  SetActivityShowRed(activityId);
  return true;
}

// The number of keys also says what is drawn: one key is a single draw, sent as type 0, and any
// other number is sent as type 1.
void RequestRecruitEventDraw(int64_t activityId, const Amount& keys, std::function<void(const Award&)> onDrawn) {
  const bool isSingle = keys.count == 1;
  // A free draw covers the single draw alone. It has to be read before the request is sent, since
  // the reply replaces the draws and with them `isFree`.
  const Amount price = isSingle && ReadRecruitDraws(activityId).isFree ? Amount{} : keys;
  RequestActivityDraw({.activityId = activityId, .type = isSingle ? 0 : 1}, price, [=](const auto& reply) {
    if (reply.recruit) UpdateRecruitEventDraws(activityId, *reply.recruit);
    // Counts `keys` and not `price`, which is empty for a free draw although that draw scores too.
    StoreRankAfterDraws(activityId, reply.actRank, keys.count);
    if (onDrawn) onDrawn(*reply.award);
  });
}

void RequestRecruitEventTaskReward(int64_t activityId, int64_t taskId, Action onDone) {
  SendActivityClaim(Protocol2111{.activityId = activityId, .id = taskId}, std::move(onDone),
                    {.store = Storing(activityId, [=] { MarkRecruitEventTaskClaimed(activityId, taskId); })});
}

void RequestRecruitEventGift(const Protocol2112& gifts, int64_t diamonds, Action onDone) {
  // Runs as part of `store`, so the gift is counted before the dot is read. The main city is told
  // just when diamonds were spent.
  const Action count = [=] {
    UpdateRecruitEventGift(gifts.activityId, gifts.id, gifts.count);
    if (diamonds != 0) PushEvent(host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui);
  };
  SendActivityClaim(gifts, std::move(onDone),
                    {.price = {ResourceType::Diamond, diamonds}, .store = Storing(gifts.activityId, count)});
}

// Starts the payment and, unlike RequestRecruitEventGift, does not count the purchase in the
// record.
void OrderRecruitEventGift(int64_t activityId, int64_t giftId, int64_t rechargeId) {
  using enum RECHARGE_TYPE;
  const RECHARGE_TYPE kind = ReadActivity(activityId).ssGift ? RECHARGE_SS_GIFT : RECHARGE_SSS_GIFT;
  RequestMoneyPay({.activityId = activityId, .rechargeType = kind, .goodsId = giftId}, rechargeId);
}

// The request does not name a milestone. Which ones are claimed comes back with the draws, so they
// have to be stored before the dot is read.
void RequestRecruitEventMilestoneReward(int64_t activityId, Action onDone) {
  SendOnce(Protocol2115{.activityId = activityId}, [=](const Protocol2115Reply& reply) {
    SettleActivityReply(reply.award);
    if (reply.recruit) UpdateRecruitEventDraws(activityId, *reply.recruit);
    SetActivityShowRed(activityId);
    UpdateActivityRewardAndOpenView(reply.award, onDone);
  });
}

void UpdateRecruitEventDraws(int64_t activityId, const SSRecruit& recruit) {
  EditEither(activityId, [&](auto& detail) { detail.recruit = recruit; });
}

// Adds the id without looking for it first: call it once for each claim.
void MarkRecruitEventTaskClaimed(int64_t activityId, int64_t taskId) {
  EditEither(activityId, [&](auto& detail) { detail.task.edit().claimed.push_back(taskId); });
}

// `count` is what was bought just now, not the total. A first purchase of 2 creates the entry, and
// a later one of 3 raises it to 5.
void UpdateRecruitEventGift(int64_t activityId, int64_t giftId, int64_t count) {
  EditEither(activityId, [&](auto& detail) {
    const auto bought = std::ranges::find(detail.gifts, giftId, &GiftBuyCount::id);
    if (bought == detail.gifts.end())
      detail.gifts.push_back({.id = giftId, .buyCount = count});
    else
      bought->buyCount += count;
  });
}

// SS event

int64_t GetActivitySSTaskActivation(int64_t activityId) { return ReadSS(activityId).task->value; }

// `claimed` holds days here, not row ids. After three logins with day 1 claimed, days 2 and 3 can
// be claimed and day 4 cannot.
std::vector<ActivityEntry<ct_recharge_ss_login>> GetActivitySSLogin(int64_t activityId) {
  const SSLogin& logins = *ReadSS(activityId).login;
  return ListByState(GetActivityRows(activityId, &ct_recharge_ss_login::days), [&](const ct_recharge_ss_login& row) {
    return ToClaimState(row.days <= logins.days, IsAmong(row.days, logins.claimed));
  });
}

// All tasks measure the same `value` against their own `activation`, and `claimed` holds row ids.
std::vector<ActivityEntry<ct_recharge_ss_task>> GetActivitySSTask(int64_t activityId) {
  const SSTask& tasks = *ReadSS(activityId).task;
  return ListByState(GetActivityRows(activityId, &ct_recharge_ss_task::activation), [&](const auto& row) {
    return ToClaimState(row.activation <= tasks.value, IsAmong(row.id, tasks.claimed));
  });
}

std::vector<ActivityOffer<ct_recharge_ss_gift>> GetActivitySSGift(int64_t activityId) {
  return ListRecruitGifts<ct_recharge_ss_gift>(activityId, ReadSS(activityId));
}

std::vector<const ct_recharge_ss_recruit*> GetActivitySSRecruit(int64_t activityId) {
  return GetActivityRows(activityId, &ct_recharge_ss_recruit::order);
}

std::vector<const ct_recharge_ss_progress*> GetActivitySSProgress(int64_t activityId, int64_t round) {
  using Row = ct_recharge_ss_progress;
  // The table has one set of milestones for round 1 and another, stored as round 0, for those
  // after it. Round 3 is therefore looked up as 0. Sorting by `times` is what HasRecruitDot relies
  // on.
  constexpr int64_t firstRound = 1, laterRounds = 0;
  return KeepRows(GetActivityRows(activityId, &Row::times), &Row::round,
                  round == firstRound ? firstRound : laterRounds);
}

void RequestActivitySSLoginReward(int64_t activityId, int64_t day, Action onDone) {
  SendActivityClaim(Protocol2110{.activityId = activityId, .day = day}, std::move(onDone),
                    {.store = Storing(activityId, [=] { UpdateActivitySSLogin(activityId, day); })});
}

// Stores the day itself, as GetActivitySSLogin compares days.
void UpdateActivitySSLogin(int64_t activityId, int64_t day) {
  if (auto* detail = EditActivity(activityId, &Activity::ssGift)) detail->login.edit().claimed.push_back(day);
}

// SSS event

int64_t GetActivitySSSRecruitHeroId(int64_t activityId) { return ReadSSS(activityId).taskHeroModelId; }

std::vector<int64_t> GetActivitySSSHero(int64_t activityId) {
  return GetActivityHeroList(activityId, &ct_activity::param2);
}

// The target stands in `para2` as text and has to be turned into a number before it is compared.
std::vector<ActivityEntry<ct_activity_universal_task>> GetActivitySSSTask(int64_t activityId) {
  const SSTask& tasks = *ReadSSS(activityId).task;
  return ListByState(GetActivityRows(activityId, &ct_activity_universal_task::order), [&](const auto& row) {
    return ToClaimState(ToNumber(row.para2) <= tasks.value, IsAmong(row.id, tasks.claimed));
  });
}

std::vector<ActivityOffer<ct_activity_universal_gift>> GetActivitySSSGift(int64_t activityId) {
  return ListRecruitGifts<ct_activity_universal_gift>(activityId, ReadSSS(activityId));
}

std::vector<const ct_activity_universal_recruit*> GetActivitySSSRecruit(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_universal_recruit::order);
}

// A row here states a band of rounds instead of a single one, and it stays if the band holds
// `round`. Erasing keeps the order by `times` that HasRecruitDot needs.
std::vector<const ct_activity_universal_progress*> GetActivitySSSProgress(int64_t activityId, int64_t round) {
  auto milestones = GetActivityRows(activityId, &ct_activity_universal_progress::times);
  std::erase_if(milestones, [&](const auto* milestone) { return !ParseBand(milestone->round).Holds(round); });
  return milestones;
}

std::vector<ActivityOffer<ct_shop_goods>> GetActivitySSSGoods(int64_t activityId) {
  constexpr int64_t noLimit = -1;
  const ShopInfo& shop = *ReadSSS(activityId).shopInfo;
  std::vector<ActivityOffer<ct_shop_goods>> list;
  for (const ShopGoods& goods : GetGoodsListByShopId(shop.shopId)) {
    const ct_shop_goods& cfg = goods.cfg();
    const int64_t bought = shop.buyInfo.get(cfg.id);
    // Goods with a limit of 3 are sold out at the third purchase; a limit of -1 lets them be
    // bought without end.
    list.push_back({.cfg = &cfg, .buyCount = bought, .isSoldOut = cfg.limit != noLimit && bought >= cfg.limit});
  }
  // Goods with the same `shop_item_order` keep the sequence in which the shop lists them.
  std::ranges::stable_sort(list, {}, [](const auto& goods) { return goods.cfg->shop_item_order; });
  return list;
}

// The dot is not read anew here, because none of its parts in GetRecruitEventRed depends on the
// shop.
void RequestActivitySSSGoods(const Protocol2117& purchase, const Amount& price, Action onDone) {
  SendActivityClaim(purchase, std::move(onDone), {.price = price, .store = [=] { UpdateActivitySSSGoods(purchase); }});
}

void UpdateActivitySSSGoods(const Protocol2117& purchase) {
  // Goods not bought before start from 0, and the count of this purchase is added.
  if (auto* detail = EditActivity(purchase.actId, &Activity::sssGift))
    detail->shopInfo.edit().buyInfo[purchase.goodsId] += purchase.buyCount;
}

// The map sorts the entries by place. If two share a place, the later one in the list replaces the
// earlier.
std::map<int64_t, RankEntry> GetActivitySSSRankData(int64_t activityId) {
  std::map<int64_t, RankEntry> byPlace;
  for (const RankEntry& entry : ReadSSS(activityId).rank->rank) byPlace[entry.rank] = entry;
  return byPlace;
}

// Returns a copy, which a new leaderboard does not change.
RankEntry GetActivitySSSRankSelf(int64_t activityId) { return *ReadSSS(activityId).rank->self; }

void RequestActivitySSSRank(int64_t activityId, Action onDone) {
  RequestActivityRank({.actId = activityId, .rankType = RankType::ScoreSSS}, [=](const ActivityRank& leaderboard) {
    UpdateActivitySSSRankData(activityId, leaderboard);
    if (onDone) onDone();
  });
}

// A reply without a leaderboard leaves the stored one as it is. StoreRankAfterDraws counts on
// that, as a draw may bring none.
void UpdateActivitySSSRankData(int64_t activityId, const std::optional<ActivityRank>& leaderboard) {
  auto* detail = EditActivity(activityId, &Activity::sssGift);
  if (detail && leaderboard) detail->rank = *leaderboard;
}

}  // namespace game
