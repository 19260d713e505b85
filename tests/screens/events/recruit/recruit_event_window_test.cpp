/*
 * Plays the ActivitySS and ActivitySSS windows as a player would: a test stores an event's
 * details, opens a window, presses buttons by their node names and answers, refuses or holds back
 * the requests that follow. The outcome is read from labels, skins, animations, toasts and item
 * counts. The event record and the player's items are shared by test and window, and replies and
 * server pushes change both. Table rows are given before the window opens.
 */
#include "core/network.h"
#include "host/small/sound.h"
#include "records/events/payment.h"
#include "records/player/data_resource.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "tables/ct_jump.h"
#include "tests/screens/events/recruit/recruit_event_game.h"

namespace game {
namespace {

constexpr WindowId result = WindowId::ActivitySSRecruitReward;

struct SSGame : RecruitEventGame {
  static Seen OpenSS(const SSGiftDetail& details, seconds duration = lifetime) {
    GivenRecruitEvent({.ssGift = details}, duration);
    return Open(WindowId::ActivitySS);
  }
  static Seen OpenSSS(const SSSGiftDetail& details) {
    GivenRecruitEvent({.sssGift = details});
    return Open(WindowId::ActivitySSS);
  }
  // A wish hero is already chosen, so a draw does not stop at the toast that asks for one. The
  // countdown tests reckon with the 90 seconds given here.
  static SSRecruit Wishing(bool isFree = false) {
    return {.isFree = isFree, .nextFreeCd = 90s, .hopeModelId = wishHero};
  }
  // Looks first and then lets 20 ms pass, at most 200 times, so it gives up after 4 seconds of
  // game time. The closing REQUIRE ends the test there, before later steps run on a wrong state.
  static void WaitFor(const std::function<bool()>& isSo) {
    for (int frames = 0; frames < 200 && !isSo(); ++frames) Wait(20ms);
    REQUIRE(isSo());
  }
  // The result takes no touch during its intro, so five seconds go by before the touch that closes
  // it.
  static void CloseResult() {
    Wait(5s);
    TouchOutside();
    REQUIRE_FALSE(IsWindowShow(result));
  }
};

TEST_CASE_FIXTURE(SSGame, "a draw needs a wish hero, and then keys unless it is the free one") {
  // No wish hero is given, so even the free draw is held back. The label shows what 37 leaves of
  // 100.
  const Seen window = OpenSS({.recruit = {{.isFree = true, .floorTimes = 37}}});
  CHECK(window.Text("tips_label") == "loc_activity_final_reward_tips(63)");
  CHECK(window.Skin("wish_hero") == "unlocked");
  CHECK(window.Picture("role_ss/commander_portrait") == "first.png");
  window.Press("one");
  CHECK(LastToast() == "loc_activity_choose_main_reward_first");

  EditRecruitDraws(eventId)->hopeModelId = wishHero;
  ModifyItemNum(ticket, 5);
  PushEvent(EVENT_TYPE::e_event_type_activity_change_hero_update);
  Wait();
  CHECK(window.Animation() == "aniName");
  CHECK(window.Picture("role_ss/commander_portrait") == "wished.png");
  CHECK(window.Shows("stars2"));
  CHECK_FALSE(window.Shows("stars3"));
  CHECK(window.Text("unbox_btn_anim1/btn_label") == "loc_free");
  CHECK(window.Text("unbox_btn_anim2/btn_label") == "{T=rich/btn_consume_12_draw_key_silver.png}{C=#ff201a}X10");
  window.Press("ten");
  CHECK(LastToast() == "loc_commander_item_not_enough");
  CHECK(WaitingRequests().empty());

  window.Press("tiaoguo");
  // The first draw is the free one and leaves the 5 keys alone. Its reply carries isFree = false,
  // so the second costs one and leaves 4. Type 0 asks for a single draw, type 1 for ten.
  for (const int64_t keysLeft : {5, 4}) {
    window.Press("one");
    CHECK(Answer<Protocol2114>({.award = Items({blueItem}), .recruit = Wishing()}).type == 0);
    CHECK(GetItemNum(ticket) == keysLeft);
    CHECK(IsWindowShow(result));
    CHECK(window.Animation("box") == "idle");
    CloseResult();
  }
  CHECK(GetItemNum(blueItem) == 2);
  CHECK(window.Text("unbox_btn_anim1/btn_label").ends_with("{C=#ffffff}X1"));
  // ModifyItemNum adds to the 4 keys in hand, and the 10 just cover ten draws. The price turns
  // from red to white without an event pushed by the test.
  ModifyItemNum(ticket, 6);  // from the mall
  CHECK(window.Text("unbox_btn_anim2/btn_label").ends_with("{C=#ffffff}X10"));
}

TEST_CASE_FIXTURE(SSGame, "the chest opens in the colour of the award, and allows no other draw meanwhile") {
  // Twenty keys leave enough for another draw after either subcase, so the press there that sends
  // nothing is stopped by the running chest and not by a lack of keys.
  ModifyItemNum(ticket, 20);
  const Seen window = OpenSS({.recruit = Wishing()});
  SUBCASE("the first item of one draw") {
    window.Press("one");
    // The red item comes second and does not matter: a single draw takes its colour from the
    // first.
    Answer<Protocol2114>({.award = Items({blueItem, redItem}), .recruit = Wishing()});
    CHECK(window.Animation("box") == "box_blue");
    CHECK(window.Skin("box/light7") == "blue");
    WaitFor([&] { return window.Animation("box") == "box_anim1"; });
    CHECK(host::small::sounds.HasPlayed(ENUM_SOUND_INDEX::ss_chest_open));
  }
  SUBCASE("the best of ten") {
    window.Press("ten");
    CHECK(Answer<Protocol2114>({.award = Items({blueItem, redItem, pinkItem}), .recruit = Wishing()}).type == 1);
    CHECK(window.Animation("box") == "box_anim10");
    CHECK(window.Skin("box/light_round") == "red");
    CHECK(GetItemNum(ticket) == 10);
  }
  // Both subcases go on here while the chest is still opening. The result is held back until the
  // animation is over, and a press before that sends no request.
  CHECK_FALSE(IsWindowShow(result));
  window.Press("one");
  CHECK(WaitingRequests().empty());
  PushEvent(EVENT_TYPE::e_event_type_pay_success);  // neither a fetch nor a redraw cuts it short
  Answer<Protocol2101>({.activities = {{.activityId = eventId}}});
  WaitFor([] { return IsWindowShow(result); });
  CloseResult();
  CHECK(window.Animation("box") == "idle");
  window.Press("one");
  CHECK(WaitingRequests() == Numbers{2114});
}

TEST_CASE_FIXTURE(SSGame, "a refused draw costs nothing and locks nothing; one that outlasts the window is paid once") {
  // With a single key, the second press can only send a request if the refusal has neither taken
  // the key nor left the buttons locked.
  ModifyItemNum(ticket, 1);
  const Seen window = OpenSS({.recruit = Wishing()});
  window.Press("one");
  Refuse<Protocol2114>();
  window.Press("one");
  // The request is still out when the window goes. Its reply must book award, cost and progress
  // without the window: 1 key becomes 0, and one red item arrives.
  CloseWindow(WindowId::ActivitySS);
  Answer<Protocol2114>({.award = Items({redItem}), .recruit = SSRecruit{.progress = 1}});
  Wait(5s);
  CHECK(GetItemNum(ticket) == 0);
  CHECK(GetItemNum(redItem) == 1);
  CHECK(ReadRecruitDraws(eventId).progress == 1);
  CHECK(IsWindowShow(result));
}

TEST_CASE_FIXTURE(SSGame, "a draw whose reply finds another tab still shows its award") {
  ModifyItemNum(ticket, 1);
  const Seen window = OpenSS({.recruit = Wishing()});
  window.Press("one");
  // The reply comes a second after the request's time limit and still counts.
  Wait(requestTimeout + 1s);
  ChooseTab(window, 2);
  Answer<Protocol2114>({.award = Items({redItem})});
  CHECK(IsWindowShow(result));
}

TEST_CASE_FIXTURE(SSGame, "a hero whom the tables lack costs his picture, and does not stand under another's") {
  constexpr int64_t unknown = 999;
  const Seen window = OpenSS({.recruit = Wishing()});
  // The window opened with a known wish hero, so there is a picture that this change has to take
  // away. The name label still gets whatever GetCommanderName yields for 999.
  EditRecruitDraws(eventId)->hopeModelId = unknown;
  PushEvent(EVENT_TYPE::e_event_type_activity_change_hero_update);
  Wait();
  CHECK(window.Text("name_role_label") == Local::GetCommanderName(unknown));
  CHECK(window.Picture("role_ss/commander_portrait").empty());
}

TEST_CASE_FIXTURE(SSGame, "the box shows the way from the last claimed milestone to the next") {
  struct Case {
    int64_t progress;
    // Milestones by their number, counted from 1, and not by their draws: {1, 2} are those at 10
    // and 30.
    Numbers claimed;
    const char* label;
    double width;
    bool hasDot;
  };
  GivenSSMilestones({10, 30, 60});
  OpenSS({});
  // With 10 and 30 claimed, 45 draws are 15 into the stretch of 30 up to 60, and half the bar of
  // 144 is 72. With nothing claimed the stretch runs from 0 to 10: the label says 45/10, but the
  // bar stops at 144. Once all are claimed, the last stretch stays, full and without a dot.
  for (const Case& c : {Case{45, {1, 2}, "15/30", 72, false}, Case{60, {1, 2}, "30/30", 144, true},
                        Case{45, {}, "45/10", 144, true}, Case{65, {1, 2, 3}, "30/30", 144, false}}) {
    CAPTURE(c.label);
    Fetch({.ssGift = {{.recruit = {{.progress = c.progress, .claimed = c.claimed}}}}});
    const Seen box = Open(WindowId::ActivitySS).At("reward_progress");
    CHECK(box.Text("exp_label") == c.label);
    CHECK(box.Node("exp_progress").getContentSize().width == c.width);
    CHECK(box.Shows("reddot") == c.hasDot);
  }
}

TEST_CASE_FIXTURE(SSGame, "the wait for the free draw goes by on the first tab, and lights the dot once") {
  const Seen window = OpenSSS({.recruit = Wishing()});
  CHECK(window.Text("unbox_labei1") == "00:01:29");
  ChooseTab(window, 2);
  // These two minutes would use up the 90 seconds if they counted. The dot is still dark after 89
  // more on the first tab, so they do not.
  Wait(2min);
  ChooseTab(window, 1);
  Wait(89s);
  CHECK_FALSE(IsLit());
  // Dropping earlier events makes the count below cover only the arrival of the free draw. The
  // clock ticks on past zero, where a dot announced at every tick would be counted more than once.
  ForgetEvents();
  for (int second = 0; second < 3; ++second) Wait(1s);
  CHECK(IsLit());
  CHECK(CountEvents(EVENT_TYPE::e_event_type_activity_red_point_update) == 1);
  CHECK(window.Text("unbox_labei1") == "loc_activity_recruit(1)");
  CHECK(window.Skin("unbox_btn_anim1") == "green_xc1");
}

TEST_CASE_FIXTURE(SSGame, "the button names no price any more when the free draw has come") {
  const Seen window = OpenSS({.recruit = Wishing()});
  CHECK(window.Skin("unbox_btn_anim1") == "yellow_xc1");
  Wait(91s);
  CHECK(window.Text("unbox_btn_anim1/btn_label") == "loc_free");
}

TEST_CASE_FIXTURE(SSGame, "the window closes with its event") {
  SUBCASE("at its end") {
    const Seen window = OpenSS({});
    CHECK(window.Text("tips/time_label") == "loc_activity_time_left{C=#6CFF38}01:00:00");
    PressBackKey();
    CHECK(IsWindowShow(WindowId::ActivitySS));
    EndEvent();
    Wait(20ms);
    CHECK_FALSE(IsWindowShow(WindowId::ActivitySS));
    CHECK(CountEvents(EVENT_TYPE::e_event_type_update_home_activity_icon) == 1);
  }
  SUBCASE("an endless one has none") {
    const Seen window = OpenSS({}, -1s);
    Wait(2s);
    CHECK(IsWindowShow(WindowId::ActivitySS));
    CHECK(window.Text("tips/time_label") == "");
  }
}

TEST_CASE_FIXTURE(SSGame, "another player's win comes in at the top") {
  const Seen window = OpenSS({.logs = {{.playerName = "Ann", .itemId = blueItem, .itemNum = 2}}});
  ServerSends(22181, Message22181{.activityId = eventId, .log = {{.playerName = "Ben", .itemId = 999, .itemNum = 3}}});
  CHECK(window.RowCount("tips/slider") == 2);
  CHECK(window.Row(0, "tips/slider").Text("specifics_label") == "loc_activity_broadcast(Ben,loc_item_name_999 X3)");
}

TEST_CASE_FIXTURE(SSGame, "claiming the last login reward or task puts the dots out; a task's link closes the window") {
  StandInFor(WindowId::HeroList);
  GivenRows<ct_jump>(
      {{.id = 5, .function_id = -1, .activity_id = -1, .scene_id = -1, .ui_id = 410, .ui_para = "pageType,1"}});
  GivenRows<ct_recharge_ss_login>({{.activity_id = eventId, .days = 3}, {.activity_id = eventId, .days = 5}});
  // A jump_para of -1 means no link: task 3 only says that it is not reached, while task 2 leads
  // through jump 5 to the hero list.
  GivenRows<ct_recharge_ss_task>({{.id = 1, .activity_id = eventId, .activation = 10, .jump_para = -1},
                                  {.id = 2, .activity_id = eventId, .activation = 40, .jump_para = 5},
                                  {.id = 3, .activity_id = eventId, .activation = 80, .jump_para = -1}});
  const Seen window = OpenSS({.login = {{.days = 3}}, .task = {{.value = 20}}, .recruit = Wishing()});
  ChooseTab(window, 2);
  CHECK(window.Row(1).Skin("res_anim/btn_anim") == "undone");
  // Three days satisfy only the first reward. Once claimed, it sinks below the open one for 5
  // days, so row 1 turns from undone to receive, the look of a claimed row.
  window.Press("queren", {.row = 0});
  CHECK(Answer<Protocol2110>().day == 3);
  CHECK(window.Row(1).Skin("res_anim/btn_anim") == "receive");
  CHECK_FALSE(window.Shows("tag_anim2/reddot"));

  ChooseTab(window, 3);
  window.Press("queren", {.row = 0});
  CHECK(Answer<Protocol2111>().id == 1);
  CHECK_FALSE(IsLit());
  CHECK(window.Row(0).Text("exp_label") == "20 / 40");
  CHECK(window.Row(0).Node("exp_progress").getContentSize().width == 102);
  CHECK(window.Row(1).Text("btn_anim/undone_label") == "loc_not_reach");
  window.Press("queren", {.row = 0});
  CHECK(IsWindowShow(WindowId::HeroList));
  CHECK_FALSE(IsWindowShow(WindowId::ActivitySS));
}

TEST_CASE_FIXTURE(SSGame, "gifts are taken for nothing, for diamonds or for money") {
  StandInFor(WindowId::BuyMany);
  // The number after the comma is the price of one: two of gift 2 take 100 of the 120 diamonds.
  // Gift 3 has a recharge_id in place of a price, and gift 4 has no buy_nums, hence no limit.
  GivenRows<ct_activity_universal_gift>(
      {{.id = 1, .activity_id = eventId, .order = 1, .buy_type = 2, .buy_nums = 1, .price = "11,0"},
       {.id = 2, .activity_id = eventId, .order = 2, .buy_type = 1, .buy_nums = 3, .price = "11,50"},
       {.id = 3, .activity_id = eventId, .order = 3, .buy_type = 1, .buy_nums = 2, .recharge_id = 2},
       {.id = 4, .activity_id = eventId, .order = 4, .price = "11,5"}});
  SetPlayerResource(ResourceType::Diamond, 120);
  const Seen window = OpenSSS({});
  ChooseTab(window, 4);
  SUBCASE("a free one, which is then sold out") {
    window.Press("queren", {.row = 0});
    CHECK(Answer<Protocol2112>().count == 1);
    CHECK(window.Row(3).Skin("btn_anim") == "receive");
    CHECK_FALSE(window.Row(3).HasButton("queren"));
    CHECK(GetHeldNum(ResourceIcon::Diamond) == 120);
  }
  SUBCASE("several for diamonds") {
    window.Press("queren", {.row = 1});
    // The offer follows the limit of 3 and not the purse, which would pay for 2.
    CHECK(ParamsOf<BuyManyParams>().maxCount == 3);
    ParamsOf<BuyManyParams>().callback(2);
    CHECK(Answer<Protocol2112>().count == 2);
    CHECK(GetHeldNum(ResourceIcon::Diamond) == 20);
    CHECK(window.Row(1).Text("number_label") == "loc_activity_gift_activity_limited(1)");
  }
  SUBCASE("one without a limit") {
    window.Press("queren", {.row = 3});
    CHECK(ParamsOf<BuyManyParams>().maxCount == 99);
  }
  SUBCASE("one that is paid") {
    window.Press("queren", {.row = 2});
    CHECK(Answer<Protocol3900>().rechargeType == RECHARGE_TYPE::RECHARGE_SSS_GIFT);
    // The reply to the order is not yet a purchase. The number drops from 2 to 1 when the server
    // has announced the payment and the fetch after it reports gift 3 as bought once.
    CHECK(window.Row(2).Text("number_label") == "loc_activity_gift_activity_limited(2)");
    ServerSends(13990, Message13990{.award = Items({blueItem})});
    Answer<Protocol2101>({.activities = {{.activityId = eventId, .sssGift = SSSGiftDetail{.gifts = {{3, 1}}}}}});
    CHECK(window.Row(2).Text("number_label") == "loc_activity_gift_activity_limited(1)");
  }
}

TEST_CASE_FIXTURE(SSGame, "a new day brings the daily gifts again") {
  GivenRows<ct_activity_universal_gift>(
      {{.id = 1, .activity_id = eventId, .buy_type = 2, .buy_nums = 1, .price = "11,0"}});
  const Seen window = OpenSSS({.gifts = {{1, 1}}});
  ChooseTab(window, 4);
  CHECK(window.Row(0).Skin("btn_anim") == "receive");
  PushEvent(EVENT_TYPE::e_event_type_span_day_activity);
  Answer<Protocol2101>({.activities = {{.activityId = eventId, .sssGift = SSSGiftDetail{}}}});
  CHECK(window.Row(0).Skin("btn_anim") == "collect");
}

TEST_CASE_FIXTURE(SSGame, "SSS draws count the own score, whatever their leaderboard says") {
  // Here the button named ten costs five of this item, and the free draw does not make it cheaper.
  ModifyItemNum(SSS_Recruit_ItemId, 5);
  const Seen window = OpenSSS({.recruit = Wishing(/*isFree=*/true)});
  const Seen own = window.At("rank_anim/own_anim");
  CHECK(own.Text("ranking_anim/ranking_label") == "loc_commander_battle_no_rank");
  window.Press("ten");
  const RankEntry leader{.rank = 2, .score = 900, .player = {{.name = "Ann"}}};
  // The leaderboard in this reply gives the own place, 3, but its score of 7 is passed over for
  // the 50 that the draws have earned. The leader has rank 2, so he stands in the second place and
  // the first stays empty, although he heads the list.
  Answer<Protocol2114>({.award = Items({102, 102, 103, 103, 105}),
                        .recruit = Wishing(),
                        .actRank = ActivityRank{{leader}, RankEntry{.rank = 3, .score = 7}}});
  CHECK(GetItemNum(SSS_Recruit_ItemId) == 0);
  WaitFor([] { return IsWindowShow(result); });
  CloseResult();
  CHECK(own.Text("score_label") == "50");
  CHECK(own.Skin("ranking_anim") == "third");
  CHECK(window.Text("rank_anim/place_anim1/name_label") == "loc_commander_battle_nobody");
  CHECK(window.Text("rank_anim/place_anim2/score_label") == "900");
}

TEST_CASE_FIXTURE(SSGame, "the score shop counts what was bought, and takes its price") {
  StandInFor(WindowId::BuyMany);
  GivenRows<ct_shop_goods>(
      {{.shop_id = 9, .id = 1, .goods = "102,4", .cost = redItem, .sell_price = 10, .limit = 5, .show = 1},
       {.shop_id = 9, .id = 2, .goods = "103,1", .cost = redItem, .limit = -1, .show = 1, .shop_item_order = 1}});
  ModifyItemNum(redItem, 70);
  const Seen window = OpenSSS({.shopInfo = {{.shopId = 9}}});
  ChooseTab(window, 3);
  CHECK(window.Text("integral_label") == "loc_activity_sss_shop_tips(10)");
  CHECK(window.Row(0).Text("res_anim1/btn_anim/btn_label") == "{T=rich/btn_consume_12_integral_sss.png}10");
  CHECK(window.Row(0).Skin("res_anim2/btn_anim") == "green0_effect");
  // Only the first pair names its type; the braces after it take it over. Of the limit of 5,
  // buying 2 leaves 3 to offer, and 5 pieces at 10 each bring the score from 70 to 20.
  for (const auto& [offered, count] : {std::pair(5, 2), {3, 3}}) {
    window.Press("queren", {.id = 1, .row = 0});
    CHECK(ParamsOf<BuyManyParams>().maxCount == offered);
    ParamsOf<BuyManyParams>().callback(count);
    CloseWindow(WindowId::BuyMany);
    CHECK(Answer<Protocol2117>().buyCount == count);
  }
  CHECK(GetItemNum(redItem) == 20);
  CHECK(window.Row(0).Text("res_anim1/limit_label") == "loc_shop_limited(5,5)");
  CHECK(window.Row(0).Skin("res_anim1") == "purchased");
  window.Press("queren", {.id = 1, .row = 0});
  CHECK_FALSE(IsWindowShow(WindowId::BuyMany));
}

}  // namespace
}  // namespace game
