/*
 * Decides which recruit pools are open, what a draw costs and whether it is allowed, and carries
 * out the draw. RequestRecruit fixes the price with GetRecruitPrice, sends the request and, on the
 * reply, lets one of two settle functions update the records, take off the price and hand out the
 * award. Ordinary pools and the special ones, SS and SSS, keep their state in separate records, so
 * IsSpecialPool steers both the free-draw check and the settling.
 */
#include "records/heroes/data_hero_recruit.h"
#include <utility>
#include "core/config_data_model.h"
#include "core/enums.h"
#include "core/events.h"
#include "core/network.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/platform.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_item.h"
#include "records/player/data_login.h"
#include "records/player/data_recruit.h"
#include "records/player/data_resource.h"
#include "tables/ct_hero_recruit.h"

namespace game {
namespace {

/// The device's time, less its zone's offset: at UTC+8, a pool opens and ends eight hours after its dates, which are in
/// UTC. The tables may be written for that.
seconds PoolClock() {
  const auto device = std::chrono::floor<seconds>(milliseconds(host::platform::deviceTime()));
  return timeutils::DateToTimeStamp(timeutils::TimeStampToUTCDate(device));
}

// The special pools depend on a function unlock alone, and their dates are not looked at. For the
// others, an id outside Common to Event is closed, a start date of "0" means open without limit,
// and both end points of the period still count as open.
bool IsOpen(const ct_hero_recruit& pool) {
  if (pool.id == RecruitPool::SS) return IsFuncOpen(FUNC_UNLOCK_TYPE::funcSS);
  if (pool.id == RecruitPool::SSS) return IsFuncOpen(FUNC_UNLOCK_TYPE::funcSSS);
  if (pool.id < RecruitPool::Common || pool.id > RecruitPool::Event) return false;
  if (pool.start_date == "0") return true;
  const seconds now = PoolClock();
  return timeutils::ToUnixTimeStamp(pool.start_date) <= now && now <= timeutils::ToUnixTimeStamp(pool.over_date);
}

/// The special pools take one key for each draw, whatever their rows name as ticket and cost.
Amount GetTicketsOfDraw(int64_t poolId, RecruitType type) {
  constexpr int64_t multiDrawOfSS = 10;
  const bool isSingle = type == RecruitType::Single;
  // Returns before the table is read, so the SS pool needs no row here, while a multiple draw from
  // SSS takes its count from multi_times.
  if (poolId == RecruitPool::SS) return {SS_Recruit_ItemId, isSingle ? 1 : multiDrawOfSS};
  const ct_hero_recruit& pool = Table<ct_hero_recruit>().at(poolId);
  if (poolId == RecruitPool::SSS) return {SSS_Recruit_ItemId, isSingle ? 1 : pool.multi_times};
  return {pool.required_item, isSingle ? pool.single_cost : pool.multi_cost};
}

/// An ordinary pool offers one whenever none is awaited, which is more often than its dot says.
bool HasFreeDraw(int64_t poolId) {
  if (!IsSpecialPool(poolId))
    return Table<ct_hero_recruit>().at(poolId).free_time != neverFreeRecruit && !GetNextFreeRecruitTime(poolId);
  // A special pool whose state has not been received counts as having no free draw.
  const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId);
  return pool && pool->isFree;
}

void SettleOrdinaryDraw(const Amount& cost, const Protocol3501Reply& reply) {
  // The parts of the reply are optional and applied independently of each other, so a missing one
  // leaves its record as it was.
  if (reply.recruitInfo) UpdateRecruitInfo(*reply.recruitInfo);
  if (reply.scoreInfo) UpdateRecruitScore(*reply.scoreInfo);
  SpendPrice({cost});
  if (reply.award) HandleRewardData(*reply.award);
  PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_recruit_success);
}

void SettleSpecialDraw(const Amount& cost, const Protocol3501Reply& reply) {
  // Must come before the price is taken off, so that a reply without an award costs no keys.
  if (!reply.award) return;  // nothing was drawn
  if (reply.sRecruitInfo) UpdateSRecruitInfo({*reply.sRecruitInfo});
  SpendPrice({cost});
  HandleRewardData(*reply.award);
}

}  // namespace

bool IsSpecialPool(int64_t poolId) { return poolId == RecruitPool::SS || poolId == RecruitPool::SSS; }

std::vector<int64_t> GetOpenRecruitPools() {
  std::vector<int64_t> poolIds;
  for (const ct_hero_recruit& pool : Table<ct_hero_recruit>()) {
    if (IsOpen(pool)) poolIds.push_back(pool.id);
  }
  return poolIds;
}

int64_t GetRecruitDailyCap(int64_t poolId) {
  constexpr int64_t dailyCapsRow = 233;
  // The setting is read as pairs of pool id and cap, with the pool id in the place of the item id.
  // A pool that is not listed gets 0.
  const std::vector<Amount> caps = SplitItemRewards(GetBattleCfgValue(dailyCapsRow));
  const auto cap = std::ranges::find(caps, poolId, &Amount::id);
  return cap == caps.end() ? 0 : cap->count;
}

// Counts the draws about to be made and includes the cap itself: with 40 draws today, 10 more and
// a cap of 50, the sum of 50 already gives true. Pools that are unknown or have no limitTimes give
// false.
bool ReachesRecruitDailyCap(int64_t poolId, RecruitType type) {
  const RecruitPoolState* pool = GetRecruitInfo(poolId);
  return pool && pool->limitTimes && pool->todayRecruitTimes + CountDraws(type) >= GetRecruitDailyCap(poolId);
}

bool HasRoomForRecruits(RecruitType type) {
  // Filling the last place is allowed: 95 heroes and 5 draws fit a capacity of 100, 6 draws do
  // not.
  return std::ssize(gHeroData.heroes) + CountDraws(type) <= gHeroData.capacity;
}

RecruitPrice GetRecruitPrice(int64_t poolId, RecruitType type) {
  // A free draw applies to single draws alone; a multiple draw is paid in full even while a free
  // one is waiting.
  const bool isFree = type == RecruitType::Single && HasFreeDraw(poolId);
  const Amount ticket = GetTicketsOfDraw(poolId, type);
  // The ticket is filled in for a free draw as well, so callers must look at isFree before they
  // charge it.
  return {.isFree = isFree, .ticket = ticket, .isEnough = isFree || GetItemNum(ticket.id) >= ticket.count};
}

std::optional<milliseconds> GetNextFreeRecruitTime(int64_t poolId) {
  const RecruitPoolState* pool = GetRecruitInfo(poolId);
  // Absent covers three cases: no record of the pool, a free draw in hand, and a refresh time that
  // has passed. HasFreeDraw reads absence as nothing being awaited.
  if (!pool || pool->freeTimes > 0 || pool->refreshTime <= timeutils::ServerTime()) return std::nullopt;
  return pool->refreshTime;
}

void RequestRecruitInfo(Action onDone) {
  SendRequest(Protocol3500{}, [onDone](const Protocol3500Reply& reply) {
    UpdatePlayerHeroesRecruitInfo(reply.recruitInfo);
    UpdateRecruitScore(*reply.scoreInfo);
    // The exchange resets the flag while reading it, so the old pools are dropped once. It has to
    // precede the update below, or the pools just received would be cleared.
    if (std::exchange(gConnectionData.areSpecialPoolsOld, false)) gRecruitData.sRecruitInfo.clear();
    UpdateSRecruitInfo(reply.sRecruitInfo);
    PushEvent(EVENT_TYPE::e_event_type_commander_recruit_updated);
    if (onDone) onDone();
  });
}

void RequestRecruit(int64_t poolId, RecruitType type, std::function<void(const Protocol3501Reply&)> onReply) {
  // Computed before sending and captured by value, because the free draw or the tickets may look
  // different by the time the reply arrives.
  const RecruitPrice price = GetRecruitPrice(poolId, type);
  // A free draw settles with an empty Amount, which lets both settle functions run the same steps
  // for free and paid draws.
  const Amount cost = price.isFree ? Amount{} : price.ticket;
  const auto settle = IsSpecialPool(poolId) ? SettleSpecialDraw : SettleOrdinaryDraw;
  // Alone, as the first draw may use up the free one, or the tickets that the second was counted on.
  SendAlone(Protocol3501{.id = poolId, .recruitType = static_cast<int64_t>(type)}, [=](const Protocol3501Reply& reply) {
    // Settling comes first, so the callback already sees the updated records.
    settle(cost, reply);
    if (onReply) onReply(reply);
  });
}

}  // namespace game
