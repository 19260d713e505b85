/*
 * Covers offers for money: first purchases, packs, optional gifts, recommended packs and condition
 * gifts. Rows set order, limits and unlocks, while replies and messages bring purchases and end
 * times. The getters filter and sort when they are asked, so an entry can be stored and still not
 * be offered. Requests change the record on a successful answer; a refusal leaves it as it was.
 */
#include "records/events/data_offers.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(EventGame, "the days of a first purchase begin at midnight UTC") {
  using enum FirstRewardState;
  const milliseconds midnight = std::chrono::floor<std::chrono::days>(Now());
  // Tier 1 was bought a minute before midnight, so today is already its day 2 although far less
  // than 24 hours may have passed. Tier 2 was bought at midnight and is on day 1. Tier 3 has no
  // entry.
  GivenEvent(ActivityType::firstpay, {.firstRecharge = {{.detail = {{1, midnight - 1min, {1}}, {2, midnight}}}}});
  const auto daysOf = [](int64_t tierId) {
    return Each(Numbers{1, 2, 3}, [=](int64_t day) { return GetFirstRewardState(eventId, tierId, day); });
  };
  CHECK(daysOf(1) == std::vector{Claimed, Claimable, Later});
  CHECK(daysOf(2) == std::vector{Claimable, Later, Later});
  CHECK(daysOf(3) == std::vector{NotBought, NotBought, NotBought});
}

TEST_CASE_FIXTURE(EventGame, "a first purchase that is over does not hide a new one") {
  Announce({.activity_id = eventId, .module_id = ActivityType::firstpay});
  EndEvent();
  // An ended event is still returned while there is no other, so callers must not take a result as
  // proof that it is open.
  CHECK(GetFirstPayCfg()->activity_id == eventId);
  Announce({.activity_id = eventId + 1, .module_id = ActivityType::firstpay});
  CHECK(GetFirstPayCfg()->activity_id == eventId + 1);
}

TEST_CASE_FIXTURE(EventGame, "packs that are sold out go last, and a claimed step stays claimed below its score") {
  GivenRows<ct_recharge_super>({{.id = 1, .order = 1, .buy_nums = 1},
                                {.id = 2, .order = 5, .buy_nums = 2},
                                {.id = 3, .order = 4, .buy_nums = 1}});
  GivenRows<ct_recharge_super_score>({{.id = 1, .score = 0}, {.id = 2, .score = 10}, {.id = 3, .score = 11}});
  Announce({.activity_id = eventId, .module_id = ActivityType::packGift});
  // Before the details arrive no step counts as reached, not even the one with score 0.
  CHECK(StatesOf(GetPackRewardState(eventId)) == "nnn");
  // Pack 1 has used its single purchase and goes last; pack 2 has 1 of 2 and stays after pack 3 by
  // order, 4 before 5. Pack 99 has no row and is skipped. Score 10 reaches steps 1 and 2, and step
  // 3 needs 11 but is already claimed.
  Fetch({.superGift = {{.detail = {{1, 1}, {2, 1}, {3}, {99}}, .score = 10, .scoreId = {3}}}});
  CHECK(IdsOf(GetGiftTotalByActivityId(eventId)) == Numbers{3, 2, 1});
  CHECK(StatesOf(GetPackRewardState(eventId)) == "ccd");
}

TEST_CASE_FIXTURE(EventGame, "a slot of an optional gift is filled once the server agrees, and its purchases stay") {
  GivenRows<ct_recharge_optional_group>({{.id = 1, .item = "101,1"},
                                         {.id = 2, .item = "102,5"},
                                         {.id = 3, .item = "103,1", .unlock = "2", .unlock_para = "99"}});
  // The choices follow select_group: 2, then 1. Goods 3 is still locked and goods 4 has no row.
  const ct_recharge_optional gift{.id = 5, .buy_nums = 1, .select_num = 2, .select_group = "2,3,1,4"};
  GivenEvent(0, {.optionalGift = {{.details = {{5, {.buyCount = 1}}}}}});
  CHECK(Each(GetOptionalChoices(gift), &OptionalGoods::goodsId) == Numbers{2, 1});
  CHECK_FALSE(IsOptionalGiftSoldOut(eventId, {.id = 6}));
  CHECK_FALSE(IsOptionalGiftFilled(eventId, {.id = 6}));

  RequestActivityOptionalGift(eventId, {.giftId = 5, .slot = 1, .goodsId = 1});
  Answer<Protocol2119>();
  RequestActivityOptionalGift(eventId, {.giftId = 5, .slot = 2, .goodsId = 2});
  // The refused choice must not be stored, so one of two slots is filled and the gift is not
  // complete.
  Refuse<Protocol2119>();
  CHECK_FALSE(IsOptionalGiftFilled(eventId, gift));
  RequestActivityOptionalGift(eventId, {.giftId = 5, .slot = 2, .goodsId = 2});
  // The request holds the stored slot 1 along with the new slot 2, since the map it sends replaces
  // the whole choice.
  CHECK(Answer<Protocol2119>().optionalIds == codec::Map<int64_t, int64_t>{{1, 1}, {2, 2}});
  CHECK(IsOptionalGiftFilled(eventId, gift));
  CHECK(GetChosenRewards(eventId, gift).at(2).rewardCount == 5);
  // The purchase count of 1 from the fetched detail has to survive the two stored choices.
  CHECK(IsOptionalGiftSoldOut(eventId, gift));

  // Each request names all slots, as they were known when it was sent.
  for (const int64_t slot : {1, 2}) RequestActivityOptionalGift(eventId, {.giftId = 6, .slot = slot, .goodsId = slot});
  for (int reply = 0; reply < 2; ++reply) Answer<Protocol2119>();
  // The first request held slot 1 alone and the second slot 2 alone. The later answer replaces the
  // earlier one, which leaves one slot of two.
  CHECK_FALSE(IsOptionalGiftFilled(eventId, {.id = 6, .select_num = 2}));
}

TEST_CASE_FIXTURE(EventGame, "recommended packs are offered in their order while they last") {
  GivenRows<ct_recharge_super>({{.id = 1, .recommend_order = 2, .buy_nums = 1},
                                {.id = 2, .recommend_order = 1, .buy_nums = 1},
                                {.id = 3, .buy_nums = 1},
                                {.id = 4, .buy_nums = 1}});
  const milliseconds later = Now() + 1min;
  // Packs 1 and 2 remain, sorted by recommend_order. Pack 3 ends right now, pack 4 has used its
  // one purchase, and 99 has no row. The condition gift list also names pack 4, unbought, and must
  // not bring it back.
  const RecommendSuperGift packs{{{1, 0, later}, {2, 0, later}, {3, 0, Now()}, {4, 1, later}, {99, 0, later}}};
  RequestFaceGiftData();
  Answer<Protocol3905>({.details = {{RecommendType::RECOMMEND_SUPER, packs},
                                    {RecommendType::RECOMMEND_CONDITION_GIFT, RecommendSuperGift{{{4, 0, later}}}}}});
  CHECK(IdsOf(GetFaceSuperGifts()) == Numbers{2, 1});
}

TEST_CASE_FIXTURE(EventGame, "condition gifts are there once each, the newest first, and outlast a refused reload") {
  constexpr int64_t sold = 7, unknown = 8;
  GivenRows<ct_recharge_condition_gift>({{.id = sold}});
  const auto offer = [](int64_t id, seconds age, int64_t giftId = sold) {
    ServerSends(13991, Message13991{ConditionGift{
                           .id = id, .giftId = giftId, .startAt = Now() - age, .duration = 60s, .maxNum = 1}});
  };
  offer(1, 30s);
  offer(2, 20s);
  // This gift is as old as its 60s duration, so it has just ended.
  offer(3, 60s);
  // The same id again replaces the earlier offer, and its new start moves it ahead of gift 2: 10s
  // old against 20s.
  offer(1, 10s);
  offer(4, 5s, unknown);
  RequestConditionGiftData();
  Refuse<Protocol3902>();
  CHECK(IdsOf(GetConditionGiftData()) == Numbers{1, 2});
  UpdateConditionGiftCount(1);
  CHECK(IdsOf(GetConditionGiftData()) == Numbers{2});
  // The ended, the unknown and the sold-out gift are filtered on reading and remain stored. A
  // successful reload replaces the whole store, so an empty answer clears it.
  CHECK(gActivityData.facConditionGift.size() == 4);
  RequestConditionGiftData();
  Answer<Protocol3902>();
  CHECK(gActivityData.facConditionGift.empty());
}

}  // namespace
}  // namespace game
