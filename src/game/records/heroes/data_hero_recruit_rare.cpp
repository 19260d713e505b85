// The part of data_hero_recruit.h about pool 2: its tickets, its score, its event and its wish list.
#include "core/config_data_model.h"
#include "core/events.h"
#include "core/network.h"
#include "core/rounding.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/windows.h"
#include "records/events/data_activity.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_award.h"
#include "records/player/data_recruit.h"
#include "records/player/data_resource.h"
#include "records/player/reward_box.h"
#include "records/player/window_203_custom_reward.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_recruit.h"
#include "tables/ct_item.h"

namespace game {
namespace {

using RecruitPool::Rare;

/// Rows of ct_hero_config. The last three are lists with a place for each event.
namespace Setting {
// The place of an open event in the ResetEvents list is also the index into the ResetLimits and
// ResetPrices lists, so these three must keep the same order.
constexpr int64_t DrawsForWish = 8, ResetEvents = 10, ResetLimits = 12, ResetPrices = 13;
}

// Null while no state of the pool has been stored. The reply handlers test for that before they
// write.
RecruitPoolState* EditPool() { return FindOrNull(gRecruitData.recruitInfo, Rare); }

// A place beyond the end of the list reads as 0, so a list that is too short gives a limit or a
// price of 0 instead of a read out of range.
int64_t GetSettingAt(int64_t row, size_t place) {
  const std::vector<int64_t> numbers = ParseNumbers(GetHeroCommonCfg(row));
  return place < numbers.size() ? numbers[place] : 0;
}

void ReceiveAward(const Award& award) {
  HandleRewardData(award);
  OpenWindow(CustomRewardParams{.rewardData = award});
}

}  // namespace

// Tickets

double GetRecruitTicketPercentage() {
  constexpr int64_t percentageRow = 234;
  return ToReal(GetBattleCfgValue(percentageRow));
}

// Prices the tickets for one draw or for a multi draw. The discount is for a single draw whose
// todayFirstBuy flag is not set yet; a pool without stored state counts as not bought from. The
// result is rounded down: if the percentage leaves 112.5 diamonds of the full price, 112 are
// asked.
RecruitTicketOffer GetRecruitTicketOffer(RecruitType type) {
  const ct_hero_recruit& row = Table<ct_hero_recruit>().at(Rare);
  const RecruitPoolState* pool = GetRecruitInfo(Rare);
  const bool isSingle = type == RecruitType::Single;
  RecruitTicketOffer offer{.tickets = {row.required_item, isSingle ? row.single_cost : row.multi_times},
                           .isDiscounted = isSingle && !(pool && pool->todayFirstBuy)};
  offer.price = offer.fullPrice = offer.tickets.count * Table<ct_item>().at(row.required_item).item_price;
  if (offer.isDiscounted) {
    const double discounted = PercentOf(static_cast<double>(offer.fullPrice), GetRecruitTicketPercentage());
    offer.price = static_cast<int64_t>(RoundDown(discounted));
  }
  return offer;
}

// The caller passes the diamonds, normally the price of the offer that was shown, and exactly that
// amount is spent on the reply. It is not worked out again, since by then the discount flag has
// changed.
void RequestRecruitTicket(RecruitType type, int64_t diamonds) {
  // Alone, as the first purchase uses up the discount.
  SendAlone(Protocol3502{.id = Rare, .recruitType = static_cast<int64_t>(type)}, [=](const Protocol3502Reply& reply) {
    if (RecruitPoolState* pool = EditPool()) {
      // A multi purchase leaves the flag as it is, so it does not use up the discount on a single
      // ticket. The counter below grows by the draws that the type stands for, not by one for each
      // purchase.
      pool->todayFirstBuy |= type == RecruitType::Single;
      pool->todayBuyTimes += CountDraws(type);
    }
    SpendPrice({{ResourceIcon::Diamond, diamonds}});
    ReceiveAward(*reply.award);
    // Pushed last, so that a screen that redraws on it reads the new flag, the new counter and the
    // spent diamonds.
    PushEvent(EVENT_TYPE::e_event_type_commander_recruit_updated);
  });
}

// Rewards for many draws

void RequestRecruitScoreReward(Action onDone) {
  SendOnce(Protocol3504{}, [onDone](const Protocol3504Reply& reply) {
    // The score is stored before the event goes out, so that listeners find the new one.
    UpdateRecruitScore(*reply.scoreInfo);
    ReceiveAward(*reply.award);
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_recruit_success);
    if (onDone) onDone();
  });
}

void RequestRecruitLimitReward(int64_t activityId, int64_t rewardId) {
  RequestGetReward({.actId = activityId, .id = rewardId}, [=] {
    // The claim is written into the local activity, if that still exists, before its red dot is
    // refreshed.
    if (auto* draws = EditActivity(activityId, &Activity::limitRecruit)) draws->claimed.push_back(rewardId);
    SetActivityShowRed(activityId);
  });
}

// The wish list

const RecruitWish* GetRecruitWish() {
  // Null both without pool state and without a wish in it. The result points into the stored pool,
  // and RequestRecruitWishReset replaces that wish, so ask again after a reply instead of keeping
  // the pointer.
  const RecruitPoolState* pool = GetRecruitInfo(Rare);
  return pool && pool->wish ? &*pool->wish : nullptr;
}

RecruitWishSlots GetRecruitWishSlots() {
  // Starts with zeros, so slots without a wished hero stay 0. Heroes beyond the number of slots
  // are not copied.
  RecruitWishSlots slots{};
  if (const RecruitWish* wish = GetRecruitWish())
    std::copy_n(wish->wishHero.begin(), std::min(wish->wishHero.size(), slots.size()), slots.begin());
  return slots;
}

bool IsRecruitWishSlotLocked(size_t slot) {
  const RecruitWish* wish = GetRecruitWish();
  // A slot for which the wish has no getDetail entry counts as unlocked.
  return wish && slot < wish->getDetail.size() && wish->getDetail[slot];
}

int64_t GetDrawsUntilRecruitWish() {
  const RecruitPoolState* pool = GetRecruitInfo(Rare);
  // With a setting of 30 and 12 draws made, 18 are left; after 35 draws the answer is 0, not -5.
  // Without pool state the full setting is returned.
  return std::max<int64_t>(ToCount(GetHeroCommonCfg(Setting::DrawsForWish)) - (pool ? pool->totalTimes : 0), 0);
}

std::vector<int64_t> GetRecruitWishHeroes() {
  // The reward text holds entries parted by "|", with fields parted by commas. Just the first
  // field of the first entry is used, as the id of a drop box: "501,1|502,1" leads to box 501.
  // Entries of that box that are not heroes, or whose model ct_hero lacks, are left out.
  const std::string firstEntry = split(Table<ct_hero_recruit>().at(Rare).common_reward, "|").front();
  std::vector<int64_t> modelIds;
  for (const BoxRewardEntry& entry : GetRewardBoxCfg(ItemEffect::DropBag, ToNumber(split(firstEntry, ",").front()))) {
    const RewardHero* hero = std::get_if<RewardHero>(&entry.data);
    if (hero && Table<ct_hero>().row(hero->heroModelId)) modelIds.push_back(hero->heroModelId);
  }
  return modelIds;
}

void RequestRecruitWish(const RecruitWishSlots& wishHero, Action onDone) {
  Protocol3503 request;
  // Slot ids start at 1, because the size is read before the entry is added. Empty slots are sent
  // too, with model 0, so that the later ones keep their numbers.
  for (const int64_t modelId : wishHero)
    request.slots.push_back({.slotId = std::ssize(request.slots) + 1, .heroModelId = modelId});
  SendRequest(request, [=](const Protocol3503Reply&) {
    RecruitPoolState* pool = EditPool();
    // The reply's content is not used, so the heroes that were sent are stored here. The locks and
    // the reset count of the wish stay as they are.
    if (pool && pool->wish) pool->wish.edit().wishHero.assign(wishHero.begin(), wishHero.end());
    if (onDone) onDone();
  });
}

std::optional<RecruitWishResetOffer> GetRecruitWishResetOffer() {
  const std::vector<int64_t> events = ParseNumbers(GetHeroCommonCfg(Setting::ResetEvents));
  // The first open event in the list decides. If the second of three is the first open one, place
  // is 1 and the second limit and price apply; with a limit of 5 and 3 resets made, 2 are left.
  // Without an open event there is no offer.
  const auto place = static_cast<size_t>(std::ranges::find_if(events, GetActivityIsOpen) - events.begin());
  if (place == events.size()) return std::nullopt;
  const RecruitWish* wish = GetRecruitWish();
  const int64_t limit = GetSettingAt(Setting::ResetLimits, place);
  return RecruitWishResetOffer{.diamonds = GetSettingAt(Setting::ResetPrices, place),
                               .limit = limit,
                               .left = std::max<int64_t>(limit - (wish ? wish->refreshTimes : 0), 0)};
}

void RequestRecruitWishReset(int64_t diamonds, Action onDone) {
  SendOnce(Protocol3505{}, [=](const Protocol3505Reply& reply) {
    RecruitPoolState* pool = EditPool();
    // The wish is replaced as a whole, so heroes, locks and reset count stay in step with each
    // other. A reply without one keeps the old wish.
    if (pool && reply.wish) pool->wish = reply.wish;
    SpendPrice({{ResourceIcon::Diamond, diamonds}});
    PushEvent(EVENT_TYPE::e_event_type_commander_recruit_updated);
    if (onDone) onDone();
  });
}

}  // namespace game
