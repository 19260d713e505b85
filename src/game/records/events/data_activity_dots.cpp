// The rule of each kind of event for its dot. The rules run after every reply, so they read no reward and no text.
#include "core/events.h"
#include "core/text/stringutils.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_festival.h"
#include "records/events/data_activity_games.h"
#include "records/events/data_activity_loop.h"
#include "records/events/data_activity_recruit.h"
#include "records/events/data_activity_welfare.h"
#include "records/events/data_offers.h"
#include "records/player/data_item.h"
#include "tables/ct_holiday_turntable_task.h"

namespace game {
namespace {

using std::ranges::any_of;

/// Whether `stateOf(activityId, row)` finds one of the rows claimable.
template <class Row>
bool AnyClaimable(int64_t activityId, const std::vector<const Row*>& rows, ClaimState (*stateOf)(int64_t, const Row&)) {
  // Stops at the first claimable row; without rows there is no dot.
  return any_of(rows, [&](const Row* row) { return stateOf(activityId, *row) == ClaimState::Claimable; });
}

// Paid offers

bool ValuePackDot(const SuperGiftDetail& packs) {
  // A pack whose row is not in the table can't light the dot, whatever the server says of it.
  const auto isFreeToTake = [](const SuperGift& pack) {
    const ct_recharge_super* cfg = GetValuePackCfgById(pack.id);
    return cfg && cfg->recharge_id == 0 && CanBuyPack(pack);
  };
  // Either is enough: a free pack that can still be taken, or a score reward that is reached and
  // not among the claimed ids.
  return any_of(packs.detail, isFreeToTake) ||
         Thresholds{GetValuePackScoreCfg(), &ct_recharge_super_score::score, packs.score, packs.scoreId}
             .IsAnyClaimable();
}

/// Also before the fund is bought: the dot advertises it.
bool GrowthDot(const GrowthDetail& fund) {
  return Thresholds{GetGrowthCfg(), &ct_recharge_growth::player_lv, host::DataPlayer::GetPlayerLevel(), fund.claimed}
      .IsAnyClaimable();
}

bool MonthCardDot(int64_t activityId) {
  // A card that has run out doesn't count, even if its reward was left unclaimed.
  return any_of(GetMonthCardAll(activityId),
                [](const MonthCard& card) { return IsMonthCardRunning(card) && !card.claimed; });
}

/// Gifts that cost a resource count, too.
bool GetLimitGift(int64_t activityId, const LimitGiftDetail& bought) {
  // With buy_nums at 3, the dot stays through the second purchase and goes out with the third.
  // Gifts with a positive recharge_id are passed over.
  return any_of(GetActivityRows<ct_activity_universal_gift>(activityId), [&](const auto* gift) {
    return gift->recharge_id <= 0 && GetBuyCount(bought.gifts, gift->id) < gift->buy_nums;
  });
}

// Welfare

bool SevenDayLoginDot(int64_t activityId, const LoginDetail& login) {
  // Only the rows of the player's current stage are compared; `login.days` holds what was claimed,
  // not how many days were reached.
  const auto days = GetSevenDayLoginCfgAll(activityId, login.stage);
  return Thresholds{days, &ct_activity_login::days, GetLoginDaysReached(login), login.days}.IsAnyClaimable();
}

bool SevenTaskDot(int64_t activityId, const SevenDaysDetail& aims) {
  const auto canBeClaimedToday = [&](const ServerTask& task) {
    // The server's state alone is not enough: a task that is claimable but has begin_day 5 stays
    // dark while currentDay is 3. Tasks whose row is absent or belongs to another event are passed
    // over.
    if (task.state != TaskState::Claimable) return false;
    const ct_activity_seven_days* cfg = Table<ct_activity_seven_days>().row(task.taskId);
    return cfg && cfg->activity_id == activityId && cfg->begin_day <= aims.currentDay;
  };
  // The rewards for overall progress are a second reason, asked only when no single task calls for
  // the dot.
  return any_of(aims.tasks, canBeClaimedToday) ||
         AnyClaimable(activityId, GetSevenTaskProgressCfg(activityId), GetSevenTaskProgressRewardState);
}

bool AccLoginDot(int64_t activityId, const AccLoginDetail& logins) {
  // With loginDay at 4, the rewards for days 1 to 4 count as long as their ids are not in
  // claimMap; that for day 5 doesn't yet.
  return any_of(GetAccLoginCfg(activityId), [&](const auto* reward) {
    return reward->days <= logins.loginDay && !logins.claimMap.get(reward->id);
  });
}

bool CityUpDot(int64_t activityId, const MainCityLvDetail& rewards) {
  // The level comes from the host's buildings, not from the event's details, so the rule has to
  // run again before an upgrade can light the dot.
  const int64_t level = host::DataBuilding::GetPlayerHQLevel();
  return Thresholds{GetCityUpCfg(activityId), &ct_activity_main_city_level::level, level, rewards.claimed}
      .IsAnyClaimable();
}

bool CommunityDot(const CommunityDetail& community) {
  constexpr int64_t channels[] = {1, 2, 3};
  // A channel counts when the server has sent details for it and no award is noted. Without
  // details the answer is therefore false.
  return any_of(channels, [&](int64_t channel) {
    return community.channelDetails.contains(channel) && !community.awardDetails.get(channel);
  });
}

// Games and contests

bool RecruitLimitDot(int64_t activityId, const LimitRecruitDetail& draws) {
  constexpr auto needed = &ct_activity_recruit_deadline::accumulate_times;
  return Thresholds{GetRecruitCfg(activityId), needed, draws.progress, draws.claimed}.IsAnyClaimable();
}

bool TreasureDot(int64_t activityId) {
  // The alliance's rewards and the player's own are separate lists with separate progress; one
  // claimable reward in either is enough.
  return HasClaimable(GetAllianceRewardCfg(activityId, TreasureKind::Alliance)) ||
         HasClaimable(GetAllianceRewardCfg(activityId, TreasureKind::Own));
}

bool BattlePassDot(int64_t activityId) {
  const bool canClaim = GetBattlePassTaskRed(activityId) || GetBattlePassLevelRed(activityId);
  // The shop's flag counts even after the event is over, while tasks and levels count only as long
  // as it is open. That flag is a single one in the store, not one for each event.
  return GetBattlePassShopRed() || (canClaim && GetActivityIsOpen(activityId));
}

bool GetBingoRed(int64_t activityId) {
  constexpr int64_t mostLines = 9;
  // Lines are counted from 1, and the last one is included.
  for (int64_t lines = 1; lines <= mostLines; ++lines) {
    if (GetBingoRedRewardByIdx(activityId, lines)) return true;
  }
  return false;
}

bool GetFestivalTurnTableRed(int64_t activityId, const HolidayTurntableDetail& wheel) {
  using Row = ct_holiday_turntable_task;
  return Thresholds{GetActivityRows<Row>(activityId), &Row::score, wheel.score, wheel.claimed}.IsAnyClaimable();
}

bool ExchangeDot(const ct_activity& cfg) {
  // `param2` lists the ids of the goods. One that is within its limit and that the player can pay
  // for is enough.
  return any_of(ListExchangeGoods(cfg.activity_id, ParseNumbers(cfg.param2)), &ExchangeGoods::canExchange);
}

/// Some rules go on after the end of their event, and read `held`; for the others `open` is without details then.
bool HasDot(const ct_activity& cfg, const Activity& held, const Activity& open) {
  using namespace ActivityType;
  const int64_t id = cfg.activity_id;
  // Where a rule tests a detail before using it, no dot is due until the detail is fetched. Where
  // it dereferences one untested, it reads an empty detail, so the rule must give a sensible
  // answer for that as well.
  switch (cfg.module_id) {
    case firstpay: return GetFirstActivityRed(id);
    case dailyAccumulate:
      return held.dailyRecharge && AnyClaimable(id, GetAccumulateDailyCfg(id), GetDailyRechargeRewardState);
    case accumulate: return held.accRecharge && AnyClaimable(id, GetRechargeAccumulateCfg(id), GetRechargeRewardState);
    case packGift: return held.superGift && ValuePackDot(*held.superGift);
    case growth: return held.growth && GrowthDot(*held.growth);
    case monthCard: return MonthCardDot(id);
    // Before the fetch the empty detail shows nothing as bought, so any gift on offer lights the
    // dot. The check for being open is needed because an ended event reads just as empty.
    case limitGift: return GetActivityIsOpen(id) && GetLimitGift(id, *open.limitGift);

    case sevenSign: return held.login && SevenDayLoginDot(id, *held.login);
    case dailySign: return held.circleSign && GetDailySignNextReward(id).state == ClaimState::Claimable;
    case sevenHapply: return held.sevenDays && SevenTaskDot(id, *held.sevenDays);
    case accLogin: return held.accLogin && AccLoginDot(id, *held.accLogin);
    case cityUp: return held.mainCityLv && CityUpDot(id, *held.mainCityLv);
    // Needs the test for null: an empty detail would look like an award not yet taken today.
    case vip: return open.vip && !open.vip->todayAward;
    case community: return CommunityDot(*open.community);
    case ActivityType::bind: return open.bind->isBind && !open.bind->awarded;
    // Looks at the player's items alone, so it works before the details are there.
    case riceNoddles: return GetItemNum(Rice_Noddle_ItemId) > 0;

    case ssActivity:
    case sssActivity: return GetRecruitEventRed(id);
    case recruitLimit: return held.limitRecruit && RecruitLimitDot(id, *held.limitRecruit);
    case dailyLoop: return GetActivityLoopTaskRed(id);
    case doubleSurprise: return GetActivityIsOpen(id) && HasClaimable(GetDoubleGift(id));
    case alliancescout: return held.allianceTreasure && TreasureDot(id);
    // Lit by a free turn, or as long as the wheel has not been started.
    case turnTable: return open.turntable && (open.turntable->freeTimes > 0 || !IsTurntableStart(id));
    case festivalTurnTable: return open.holidayTurntable && GetFestivalTurnTableRed(id, *open.holidayTurntable);
    case battlePass: return held.battlePass && BattlePassDot(id);
    case bingo: return GetBingoRed(id);
    case loginReward: return HasClaimableTask(open.accLogin2->tasks);
    // `redPoint` is the player's own switch, see ToggleExchangeReminder. It is asked first, so the
    // goods are not listed while it is off.
    case convertShop: return open.exchangeShop->redPoint && ExchangeDot(cfg);
    default: return false;
  }
}

}  // namespace

bool IsActivityDotDue(int64_t activityId) {
  const Activity* held = FindActivity(activityId);
  const ct_activity* cfg = GetActivityCfgById(activityId);
  // The event is passed twice: as held, and as open, which turns into the empty event once it is
  // over.
  return held && cfg && HasDot(*cfg, *held, ReadOpenActivity(activityId));
}

void SetActivityShowRed(int64_t activityId) {
  Activity* activity = FindOrNull(gActivityData.activities, activityId);
  // An event that is not in the record or the table keeps its dot as it is, and nobody is
  // notified.
  if (!activity || !GetActivityCfgById(activityId)) return;
  activity->showRed = IsActivityDotDue(activityId);
  // Sent even when the dot has not changed.
  PushEvent(EVENT_TYPE::e_event_type_activity_red_point_update);
}

bool GetActivityHUDRed(int64_t functionType) {
  // Reads the stored dots and doesn't run the rules, so it is only as fresh as the last
  // SetActivityShowRed or message from the server.
  return any_of(GetActivityByFuncId(functionType), &EventTabEntry::showRed);
}

}  // namespace game
