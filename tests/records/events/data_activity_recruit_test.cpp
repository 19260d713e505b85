/*
 * Drives the recruit events from their table rows and fetched details through claims, purchases
 * and draws, then reads back the sorted lists and the red dots. Rewards, gifts and shop goods
 * change by direct update calls, while milestones, ranks and special pools go through a request
 * and its answer. The list getters join a row with the server's state, so an expected order
 * depends on both. Tickets serve as the award wherever a case must see that an answer reached the
 * player's items.
 */
#include "records/events/data_activity_recruit.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_item.h"
#include "records/player/data_recruit.h"
#include "records/shop/data_shop.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(EventGame, "login rewards are claimed by their day, tasks by their id") {
  GivenRows<ct_recharge_ss_login>({{eventId, 1}, {eventId, 2}, {eventId, 3}});
  GivenRows<ct_recharge_ss_task>(
      {{.id = 8, .activity_id = eventId, .activation = 30}, {.id = 9, .activity_id = eventId, .activation = 20}});
  GivenEvent(ActivityType::ssActivity, {.ssGift = {{.login = {{.days = 2}}, .task = {{.value = 30}}}}});
  UpdateActivitySSLogin(eventId, 1);
  CHECK(Each(GetActivitySSLogin(eventId), [](const auto& entry) { return entry.cfg->days; }) == Numbers{2, 3, 1});
  // Tasks stand by activation, 20 before 30, and not by id. The value 30 reaches both, so the dot
  // must stay lit until the second one is claimed.
  CHECK(IdsOf(GetActivitySSTask(eventId)) == Numbers{9, 8});
  MarkRecruitEventTaskClaimed(eventId, 9);
  CHECK(GetRecruitEventRedTask(eventId));
  MarkRecruitEventTaskClaimed(eventId, 8);
  CHECK_FALSE(GetRecruitEventRedTask(eventId));
}

TEST_CASE_FIXTURE(EventGame, "a gift sells out only with a limit, and lights the dot only when it is free") {
  // The limit holds only where buy_type is set: gift 2 has buy_nums 1 without it and stays on sale
  // after 5 purchases. Gift 1 costs nothing and is the one that can light the dot; gift 3, which
  // has a recharge_id and no price, must not count as free.
  GivenRows<ct_activity_universal_gift>(
      {{.id = 1, .activity_id = eventId, .order = 1, .buy_type = 1, .buy_nums = 2, .price = "5,0"},
       {.id = 2, .activity_id = eventId, .order = 2, .buy_nums = 1, .price = "5,100"},
       {.id = 3, .activity_id = eventId, .order = 3, .recharge_id = 4}});
  GivenEvent(ActivityType::sssActivity, {.sssGift = SSSGiftDetail{}});
  UpdateRecruitEventGift(eventId, 2, 5);
  UpdateRecruitEventGift(eventId, 1, 1);
  CHECK(GetRecruitEventRedGift(eventId));
  // Counts add up, 1 + 1 = 2, which reaches the limit of gift 1. It then moves behind the others
  // and its dot goes out.
  UpdateRecruitEventGift(eventId, 1, 1);
  CHECK_FALSE(GetRecruitEventRedGift(eventId));
  CHECK(IdsOf(GetActivitySSSGift(eventId)) == Numbers{2, 3, 1});
}

TEST_CASE_FIXTURE(EventGame, "the draws have a dot for their next milestone or a free one") {
  GivenRows<ct_recharge_ss_progress>({{.id = 1, .activity_id = eventId, .round = 1, .times = 5},
                                      {.id = 2, .activity_id = eventId, .round = 0, .times = 20},
                                      {.id = 3, .activity_id = eventId, .round = 0, .times = 10}});
  GivenRows<ct_activity_universal_progress>({{.id = 1, .activity_id = eventId, .round = "1,1", .times = 5},
                                             {.id = 2, .activity_id = eventId, .round = "2,3", .times = 20},
                                             {.id = 3, .activity_id = eventId, .round = "3,5", .times = 10}});
  // Both tables are built to give round 3 the same milestones, 20 and 10, though one writes a
  // single round and the other a range. Milestone 3 is claimed and 19 is one short of 20.
  // Milestone 1 belongs to round 1; if it counted, its 5 would already light the dot.
  const SSRecruit draws{.round = 3, .progress = 19, .claimed = {3}};
  SUBCASE("SS") { GivenEvent(ActivityType::ssActivity, {.ssGift = {{.recruit = draws}}}); }
  SUBCASE("SSS") { GivenEvent(ActivityType::sssActivity, {.sssGift = {{.recruit = draws}}}); }
  CHECK_FALSE(IsLit());
  EditRecruitDraws(eventId)->progress = 20;
  // Editing the draws in place does not refresh the stored dot, so it has to be worked out again
  // before IsLit is asked.
  SetActivityShowRed(eventId);
  CHECK(IsLit());
  RequestRecruitEventMilestoneReward(eventId);
  Answer<Protocol2115>({.award = Tickets(1), .recruit = {{.round = 3, .progress = 20, .claimed = {3, 2}}}});
  CHECK(GetItemNum(ticket) == 1);
  CHECK_FALSE(IsLit());
  EditRecruitDraws(eventId)->isFree = true;
  CHECK(GetRecruitEventRedDraw(eventId));
}

TEST_CASE_FIXTURE(EventGame, "in the event's shop only -1 is no limit") {
  std::vector<ct_shop_goods> rows;
  for (const auto& [id, limit] : {std::pair(1, -1), {2, 0}, {3, 5}, {4, 6}})
    rows.push_back({.shop_id = 9, .id = id, .limit = limit, .unlock = ShopUnlock::PlayerLevel, .shop_item_order = -id});
  GivenRows<ct_shop_goods>(rows);
  // Goods 3 starts with 4 purchases and gets 1 more, which meets its limit of 5, while goods 4
  // stops at 5 of 6. Goods 2 has limit 0 and is sold out without a purchase; goods 1 has -1 and
  // takes 50.
  GivenEvent(ActivityType::sssActivity, {.sssGift = {{.shopInfo = {{.shopId = 9, .buyInfo = {{3, 4}}}}}}});
  for (const auto& [goodsId, count] : {std::pair(1, 50), {3, 1}, {4, 5}})
    UpdateActivitySSSGoods({eventId, goodsId, count});
  const auto goods = GetActivitySSSGoods(eventId);
  // The order is the negative id, so 4 comes first. Goods that are sold out keep their place here,
  // unlike the gifts.
  CHECK(IdsOf(goods) == Numbers{4, 3, 2, 1});
  CHECK(Each(goods, &ActivityOffer<ct_shop_goods>::isSoldOut) == std::vector{false, true, true, false});
}

TEST_CASE_FIXTURE(EventGame, "the leaderboard is kept by place, also through a draw that brings none") {
  GivenEvent(ActivityType::sssActivity, {.sssGift = SSSGiftDetail{}});
  RequestActivitySSSRank(eventId);
  // Place 2 comes twice and the later entry wins, so its score is 60 and not 50.
  const auto asked = Answer<Protocol2116>({.rank = {{2, 50}, {1, 70}, {2, 60}}, .self = RankEntry{.rank = 2}});
  CHECK(asked == Protocol2116{eventId, RankType::ScoreSSS, RankRange::Server});
  // A draw's reply with its rank data left at the default must not wipe the places or the player's
  // own rank.
  UpdateActivitySSSRankData(eventId, Protocol2114Reply().actRank);
  CHECK(GetActivitySSSRankData(eventId).at(2).score == 60);
  CHECK(GetActivitySSSRankSelf(eventId).rank == 2);
}

TEST_CASE_FIXTURE(EventGame, "a special pool stores its claims and its hero") {
  RequestSRecruitReward(RecruitPool::SS);
  Answer<Protocol3506>({.award = Tickets(2), .recruit = {{.id = RecruitPool::SS, .claimed = {1}}}});
  RequestSRecruitHero(RecruitPool::SS, 402);
  // The reply is left at its defaults, so hero 402 comes from the request. The claim stored by the
  // earlier answer has to survive it.
  Answer<Protocol3507>();
  CHECK(*GetSRecruitInfo(RecruitPool::SS) ==
        SpecialRecruitPoolState{.id = RecruitPool::SS, .claimed = {1}, .hopeModelId = 402});
  CHECK(GetItemNum(ticket) == 2);
}

}  // namespace
}  // namespace game
