/*
 * Follows events from their announcement through fetched details to their end or restart, and
 * checks what the tabs, dots and details say at each stage. Announcements and details arrive
 * separately: the first create or renew an event, the second fill in parts of a known one. The
 * later cases send claims, purchases and draws and check when awards, costs, callbacks and
 * notifications take effect. Time moves only through Wait and EndEvent, and replies come when a
 * case answers a request, so the order of the lines is the order of what happens.
 */
#include "core/settings.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_item.h"
#include "records/player/data_recruit.h"
#include "records/player/window_203_custom_reward.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;
using host::small::player;

Numbers WelfareTabs() { return Each(GetActivityByFuncId(FUNC_UNLOCK_TYPE::welfare), &EventTabEntry::activityId); }

TEST_CASE_FIXTURE(EventGame, "an event loses its tab in its last second, is over at its end, and stays in the record") {
  // A duration of -1s means no end, so event 2 stays in the lists throughout. Event 1 still has
  // its tab with exactly 1s left and loses it at 500ms, although lookups by module find it for
  // that last half second.
  Announce({.activity_id = 1, .type = FUNC_UNLOCK_TYPE::welfare, .module_id = ActivityType::vip}, 10s);
  Announce({.activity_id = 2, .type = FUNC_UNLOCK_TYPE::welfare, .module_id = ActivityType::vip}, -1s);
  Wait(9s);
  CHECK(WelfareTabs() == Numbers{1, 2});
  Wait(500ms);
  CHECK(WelfareTabs() == Numbers{2});
  CHECK(GetActivityByModuleId(ActivityType::vip)->activityId == 1);
  Wait(500ms);
  CHECK_FALSE(GetActivityIsOpen(1));
  CHECK(FindActivity(1));
  CHECK(Each(GetActivityListByModuleId(ActivityType::vip), &Activity::activityId) == Numbers{2});
  // An ended event has 0s left, while one without an end has no value at all; callers must tell
  // the two apart.
  CHECK(GetActivityTimeLeft(1) == 0s);
  CHECK_FALSE(GetActivityTimeLeft(2));
  CHECK_FALSE(GetActivityIsOpen(3));
  // This is the last millisecond of the first day, so the day is cut off and not rounded up.
  CHECK(FormatActivityDay(86'399'999ms) == "1970/01/01");
}

TEST_CASE_FIXTURE(EventGame, "tabs stand by kind and order, without a spent fund or another channel's promotion") {
  constexpr int64_t welfare = FUNC_UNLOCK_TYPE::welfare;
  // The module's order comes before the event's own: growth has order 1 and leads although event 3
  // has order 9. Within vip the events' orders put 2 before 1. Event 5 is of another kind and does
  // not appear.
  GivenRows<ct_activity_module>({{.order = 2, .id = ActivityType::vip, .ui_type = "vip"},
                                 {.order = 1, .id = ActivityType::growth},
                                 {.order = 3, .id = ActivityType::riceNoddles}});
  GivenRows<ct_recharge_growth>({{.id = 1}, {.id = 2}});
  Announce({.activity_id = 1, .type = welfare, .order = 2, .module_id = ActivityType::vip});
  Announce({.activity_id = 2, .type = welfare, .order = 1, .module_id = ActivityType::vip});
  Announce({.activity_id = 3, .type = welfare, .order = 9, .module_id = ActivityType::growth});
  Announce({.activity_id = 4, .type = welfare, .module_id = ActivityType::riceNoddles});
  Announce({.activity_id = 5, .type = FUNC_UNLOCK_TYPE::activity, .module_id = ActivityType::vip});
  CHECK(WelfareTabs() == Numbers{3, 2, 1});
  CHECK(GetActivityByFuncId(welfare)[1].aniName == "vip");
  // With one of the two growth rows claimed the fund keeps its tab. Claiming both, in whatever
  // order the ids are listed, removes it.
  Fetch({.growth = GrowthDetail{.claimed = {1}}}, 3);
  CHECK(WelfareTabs() == Numbers{3, 2, 1});
  Fetch({.growth = GrowthDetail{.claimed = {2, 1}}}, 3);
  // The promotion, event 4, shows up once this channel is set, and stands last because its module
  // has order 3.
  Settings::setString("userChannelKey", "vosketrand");
  CHECK(WelfareTabs() == Numbers{2, 1, 4});
}

TEST_CASE_FIXTURE(EventGame, "details replace their own kind, and a second announcement replaces nothing") {
  GivenEvent(ActivityType::vip,
             {.growth = GrowthDetail{.recharge = true}, .vip = VipDetail{.level = 2, .gifts = {{1, 1}}}});
  // A detail is replaced whole, so the gifts of the old VIP detail are gone, while the growth
  // detail that this reply does not carry stays.
  Fetch({.vip = VipDetail{.level = 3}});
  RequestAllActivity();
  // The known event keeps its finite duration although -1s is announced for it; the new event 8 is
  // added by the same reply.
  Answer<Protocol2100>({.activities = {{.activityId = eventId, .duration = -1s}, {.activityId = 8, .duration = -1s}}});
  const Activity& event = ReadActivity(eventId);
  CHECK(*event.vip == VipDetail{.level = 3});
  CHECK(event.growth->recharge);
  CHECK(event.duration == lifetime);
  CHECK(GetActivityIsOpen(8));

  EditActivity(eventId, &Activity::vip)->level = 4;
  CHECK(GetVipLevel() == 4);
  // An edit of a detail that the event lacks gives null, so callers have to check before they
  // write.
  CHECK_FALSE(EditActivity(eventId, &Activity::bingo));
  // Details for an unknown id are dropped and create no event.
  Fetch({.vip = VipDetail{}}, 9);
  CHECK_FALSE(FindActivity(9));
}

TEST_CASE_FIXTURE(EventGame, "an event that begins anew is open again, with nothing of its last time") {
  GivenEvent(ActivityType::vip, {.vip = VipDetail{.level = 2}});
  EndEvent();
  // Each subcase runs the whole case once. Both ways of asking must lead to the same fresh start.
  SUBCASE("at midnight") { RequestAllActivity(); }
  SUBCASE("at a login") { RequestActivitiesOfLogin(); }
  Answer<Protocol2100>({.activities = {{.activityId = eventId, .startAt = Now(), .duration = lifetime}}});
  CHECK(GetActivityIsOpen(eventId));
  CHECK_FALSE(ReadActivity(eventId).vip);
}

TEST_CASE_FIXTURE(EventGame, "a VIP level that has risen elsewhere counts from the next login on") {
  GivenEvent(ActivityType::vip, {.vip = VipDetail{.level = 2}});
  RequestActivitiesOfLogin();
  Answer<Protocol2100>({.activities = {{.activityId = eventId, .duration = -1s}}});
  // The announcement alone carries no VIP detail. The login also asks for it, and without that
  // second answer the level would stay at 2.
  Answer<Protocol2101>({.activities = {{.activityId = eventId, .vip = VipDetail{.level = 3}}}});
  CHECK(GetVipLevel() == 3);
}

TEST_CASE_FIXTURE(EventGame, "a login lights the dots that the server names, whatever older details say") {
  GivenEvent(ActivityType::vip, {.vip = VipDetail{}});
  REQUIRE(ReadActivity(eventId).showRed);
  // Event 8 is new in the first round and known in the second, while the other one starts lit.
  // False then true thus covers switching off, switching on, and setting the dot of an event
  // without details.
  for (const bool isLit : {false, true}) {
    RequestActivitiesOfLogin();
    Answer<Protocol2100>({.activities = {{.activityId = eventId, .duration = -1s, .showRed = isLit},
                                         {.activityId = 8, .duration = -1s, .showRed = isLit}}});
    CHECK(ReadActivity(eventId).showRed == isLit);
    CHECK(ReadActivity(8).showRed == isLit);
  }
}

TEST_CASE_FIXTURE(EventGame, "every detail that the schema has is stored") {
  ActivityRecord details;
  // Turns a member's byte offset into its address within the record, so that the schema's
  // accessors can reach fields whose types are not named here.
  const auto memberOf = [](ActivityRecord& record, const codec::Member& member) {
    return reinterpret_cast<char*>(&record) + member.offset;
  };
  // Fills every optional member with an empty value. An optional added to the schema is covered
  // without a change here, and the second loop reports it by name if storing leaves it out.
  for (const codec::Member& member : ActivityRecord::CodecType().members) {
    if (member.shape == codec::Shape::Optional) member.access->emplace(memberOf(details, member));
  }
  GivenEvent(ActivityType::diamondShop, details);
  for (const codec::Member& member : ActivityRecord::CodecType().members) {
    if (member.shape != codec::Shape::Optional) continue;
    CHECK_MESSAGE(member.access->get(memberOf(gActivityData.activities.at(eventId), member)), member.name);
  }
}

TEST_CASE_FIXTURE(EventGame, "the award of a sign-in is applied once, and closing it fetches nothing") {
  StandInFor(WindowId::CustomReward);
  GivenEvent(ActivityType::dailySign, {.circleSign = CircleSignDetail{.award = Tickets(2)}});
  CHECK(GetItemNum(ticket) == 2);
  CHECK_FALSE(ParamsOf<CustomRewardParams>().callback);
  // The award is taken out of the stored detail once applied. If it stayed, a later pass could pay
  // it again: the next answer brings 1 ticket, and the total has to be 3.
  CHECK_FALSE(ReadActivity(eventId).circleSign->award);
  RequestActivityById(eventId);
  Answer<Protocol2101>({.award = Tickets(1)});
  CHECK(GetItemNum(ticket) == 3);
}

TEST_CASE_FIXTURE(EventGame, "a claim shows its award, and the hubs fetch when that is closed") {
  StandInFor(WindowId::CustomReward);
  int64_t done = 0;
  const auto claim = [&](const Award& award, bool isQuiet) {
    RequestGetReward({.actId = eventId, .id = 1}, [&] { ++done; }, isQuiet);
    Answer<Protocol2102>({.award = award});
  };
  // An empty award opens no window, yet the caller's callback and the dot's notification still
  // run.
  claim({}, false);
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
  CHECK(CountEvents(e_event_type_activity_red_point_update) == 1);
  // A quiet claim opens the window without a close callback. The loud one after it sets the
  // callback, and the hubs hear of the reward when that runs, not when the answer arrives.
  claim({.actExp = 5}, true);
  CHECK_FALSE(ParamsOf<CustomRewardParams>().callback);
  claim(Tickets(3), false);
  CHECK(GetItemNum(ticket) == 3);
  CHECK(done == 3);
  CHECK(CountEvents(e_event_activity_reward_update) == 0);
  ParamsOf<CustomRewardParams>().callback();
  CHECK(CountEvents(e_event_activity_reward_update) == 1);
}

TEST_CASE_FIXTURE(EventGame, "a double tap buys once, other goods still count, and a refusal costs nothing") {
  player.diamond = 100;
  const Amount price{ResourceType::Diamond, 30};
  // The second tap on goods 1 is dropped while the first is waiting; goods 2 has its own request,
  // which leaves two.
  for (const int64_t goodsId : {1, 1, 2}) RequestActivityShopBuy({.actId = eventId, .goodsId = goodsId}, price);
  CHECK(WaitingRequests() == Numbers{2117, 2117});
  Refuse<Protocol2117>();
  // One purchase is still waiting here, so 100 also shows that the price is taken on success and
  // not when the request is sent.
  CHECK(player.diamond == 100);
  Answer<Protocol2117>({.award = Tickets(1)});
  CHECK(player.diamond == 70);
  CHECK(CountEvents(e_event_resource_diamond_reduce) == 1);
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(EventGame, "a draw waits for the one before, and its dot is read after the caller has stored it") {
  GivenEvent(ActivityType::turnTable, {.turntable = TurntableDetail{.freeTimes = 1}});
  REQUIRE(IsLit());
  ModifyItemNum(ticket, 5);
  const auto store = [](const Protocol2114Reply& reply) {
    *EditActivity(eventId, &Activity::turntable) = *reply.turntable;
  };
  RequestActivityDraw({.activityId = eventId}, {ticket, 1}, store);
  RequestActivityDraw({.activityId = eventId, .type = 1}, {ticket, 5}, store);
  // Just the first draw was sent: 5 - 1 + 10 = 14 tickets. The reply's turntable has no free turn
  // left, so the dot goes out only if the store callback runs before the dot is read.
  Answer<Protocol2114>({.award = Tickets(10), .turntable = TurntableDetail{}});
  CHECK(WaitingRequests().empty());
  CHECK(GetItemNum(ticket) == 14);
  CHECK_FALSE(IsLit());
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(EventGame, "a log of draws goes on from the fetched one and keeps the newest eleven") {
  GivenEvent(ActivityType::ssActivity, {.ssGift = SSGiftDetail{.logs = {{.itemNum = 100}}}});
  UpdateSRecruitInfo({{.id = RecruitPool::SS}});
  // Twelve draws on top of the fetched entry overflow the limit of eleven. New entries go in
  // front, so 100 and then 1 fall off the end.
  for (int64_t draw = 1; draw <= 12; ++draw) {
    ServerSends(22181, Message22181{.activityId = eventId, .log = SSRecruitLog{.itemNum = draw}});
    ServerSends(23501, Message23501{.id = RecruitPool::SS, .log = RecruitLog{.num = draw}});
    if (draw == 1) CHECK(Each(gActivityData.ssLog[eventId], &SSRecruitLog::itemNum) == Numbers{1, 100});
  }
  // Messages for an unknown event or pool are ignored and notify nobody, which keeps the count at
  // 2 * 12 = 24.
  ServerSends(22181, Message22181{.activityId = 99, .log = SSRecruitLog{}});
  ServerSends(23501, Message23501{.id = RecruitPool::SSS, .log = RecruitLog{}});
  const Numbers newest{12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2};
  CHECK(Each(gActivityData.ssLog[eventId], &SSRecruitLog::itemNum) == newest);
  CHECK(Each(GetSRecruitInfo(RecruitPool::SS)->logs, &RecruitLog::num) == newest);
  CHECK(CountEvents(e_event_ss_recruit_log) == 24);
}

}  // namespace
}  // namespace game
