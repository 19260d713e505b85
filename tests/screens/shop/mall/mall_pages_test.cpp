/*
 * Tests four pages of the mall: diamonds, the store's reward, boxes with optional contents, and
 * tokens with coupons. Each fixture names its page and fills the price tables, and a test then
 * opens the page with the player's own details and presses its buttons. Paying ends in
 * Protocol3900, or Protocol3901 for the store's reward, carrying the event, the kind of purchase
 * and the id of the goods. Several tests close the mall or fetch its details again, because
 * choices and disabled buttons have to survive that.
 */
#include "host/small/commands.h"
#include "records/events/data_offers.h"
#include "records/player/data_resource.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "tables/ct_item.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct DiamondGame : PageGame {
  DiamondGame() : PageGame(WindowId::PayMall, "diamond_mall", {.module_id = ActivityType::diamondShop}) {}
};

TEST_CASE_FIXTURE(DiamondGame, "diamonds stand in their order, with a bonus until their first purchase") {
  // The order column decides the place: id 2 stands first and id 1 second.
  GivenRows<ct_recharge_mall>(
      {{.id = 1, .activity_id = eventId, .order = 2, .diamond_count = 300, .first_extra = 30, .recharge_id = product},
       {.id = 2, .activity_id = eventId, .order = 1}});
  // Here firstRecharge says that the first purchase of id 2 has already been made, so only id 1
  // still shows its bonus.
  const Seen page = OpenPage({.diamondMall = DiamondMallDetail{{{.id = 2, .firstRecharge = true}}}});
  CHECK_FALSE(page.Shows("diamond_mall_res1/first"));
  CHECK(page.Shows("diamond_mall_res2/first"));
  CHECK(page.Text("diamond_mall_res2/diamond_label") == "{T=rich/btn_consume_11_diamond.png}300");
  CHECK(page.Text("diamond_mall_res2/recharge_btn/btn_label") == priceText);
  CHECK_FALSE(page.Shows("diamond_mall_res3"));
  // The button's id is the place on the page, and the request carries the id of the goods: place 2
  // buys id 1.
  page.Press("queren", {.id = 2});
  CHECK(Answer<Protocol3900>() == Protocol3900{eventId, RECHARGE_TYPE::RECHARGE_DIAMOND, 1});
}

struct StoreRewardGame : PageGame {
  // param1 holds the two rewards that the page lists, and the 44 of param2 is sent as the goods'
  // id.
  StoreRewardGame() : PageGame(WindowId::PayMall, "bind_google", {.param1 = "5,100|1,20", .param2 = "44"}) {}
  static void Confirm() { Seen(WindowId::ConfirmDialog).Press("confirm"); }
};

TEST_CASE_FIXTURE(StoreRewardGame, "the store's reward can be asked for until the store has its order") {
  const Seen page = OpenPage();
  CHECK(page.RowCount("reward_slider") == 2);
  page.Press("go");
  // Leaving the question with the back key counts as a no.
  PressBackKey();
  CHECK(WaitingRequests().empty());
  page.Press("go");
  Confirm();
  // A reply without an order changes nothing: the button stays green and the store is not called.
  Answer<Protocol3901>();
  CHECK(page.Skin("btn_anim1") == "green_xc1");

  page.Press("go");
  Confirm();
  CHECK(Answer<Protocol3901>({.orderJson = "order"}) ==
        Protocol3901{eventId, RECHARGE_TYPE::RECHARGE_GOOGLE_RESERVATION, 44});
  // Exactly one call, since only the second reply brought an order to hand on.
  CHECK(host::small::commands.Named("DoDulmGoogleWelfare").size() == 1);
  CHECK(page.Skin("btn_anim1") == "gray_xc1");
  CloseWindow(hub);
  CHECK_FALSE(OpenPage().Node("btn_anim1/btn1").isEnabled());
}

struct OptionalGiftGame : PageGame {
  OptionalGiftGame() : PageGame(WindowId::PayMall, "special_packs", {.param1 = "boxes.ani"}) {
    StandInFor(WindowId::TurnTableWidget);
    GivenRows<ct_item>({{.ID = 101}, {.ID = 102}});
    GivenRows<ct_recharge_optional_group>({{.id = 11, .item = "101,5"}, {.id = 12, .item = "102,9"}});
    GivenRows<ct_recharge_super_score>({{.id = 1, .score = 10}, {.id = 2, .score = 20}});
    GivenRows<ct_recharge_optional>({Box(1, /*slots=*/2), Box(2, /*slots=*/1)});
  }
  // Both boxes draw on the same two groups and differ in how many slots they have. Two purchases
  // are allowed for each.
  static ct_recharge_optional Box(int64_t id, int64_t slots) {
    return {.id = id,
            .activity_id = eventId,
            .type = 1,
            .order = id,
            .recharge_id = product,
            .buy_nums = 2,
            .select_num = slots,
            .select_group = "11,12",
            .res_reward = "5,60",
            .item_reward = "101,3",
            .score = 7};
  }
  // The score runs out after 30 seconds, well before the sale does. secondBought sets how often
  // box 2 was bought, and 2 means sold out.
  static ActivityRecord Boxes(int64_t secondBought = 0) {
    OptionalGiftDetail details{.score = 10, .scoreEndTime = Now() + 30s};
    details.details[2].buyCount = secondBought;
    return {.optionalGift = details};
  }
  TurnTableWidgetParams OpenPicker(const std::string& place) const {
    Page().At(place).Press("item");
    return ParamsOf<TurnTableWidgetParams>();
  }
  // Plays the player's choice in the picker. The second argument closes it, and the page calls
  // that only when the server agrees.
  static void Pick(const TurnTableWidgetParams& picker, int64_t index) {
    picker.callBack({index}, [] { CloseWindow(WindowId::TurnTableWidget); });
  }
};

TEST_CASE_FIXTURE(OptionalGiftGame, "a box is bought once the server has agreed to what fills its slots") {
  const Seen page = OpenPage(Boxes());
  CHECK(page.Node().getFile() == "boxes.ani");
  CHECK(page.Text("prop1/number_label") == "60");
  CHECK(page.Text("prop2/number_label") == "7");
  CHECK(page.Text("prop3/number_label") == "3");
  CHECK(page.Text("residue_label") == "loc_package_limited(2)");
  CHECK_FALSE(page.Shows("box_anim3"));

  const TurnTableWidgetParams picker = OpenPicker("prop5");
  CHECK(picker.itemIndexList.empty());
  // Prop5 is the second slot of the box. After the refusal it stays empty and the picker stays
  // open, so the same picker can be used for another try.
  Pick(picker, 1);
  Refuse<Protocol2119>();
  CHECK(page.Skin("prop5/item1") == "insert");
  CHECK(IsWindowShow(WindowId::TurnTableWidget));
  Pick(picker, 1);
  Answer<Protocol2119>();
  CHECK(page.Skin("prop5/item1") == "reward");
  CHECK_FALSE(IsWindowShow(WindowId::TurnTableWidget));
  CHECK(OpenPicker("prop5").itemIndexList == Numbers{1});
  // One of the two slots is still empty, so the purchase ends in a toast.
  page.Press("mai");
  CHECK(LastToast() == "loc_optional_buy_tips");

  Pick(OpenPicker("prop4"), 0);
  // The request carries the contents of both slots, and not just the one that was changed.
  CHECK(Answer<Protocol2119>().optionalIds.size() == 2);
  page.Press("mai");
  CHECK(Answer<Protocol3900>() == Protocol3900{eventId, RECHARGE_TYPE::RECHARGE_OPTIONAL, 1});
}

TEST_CASE_FIXTURE(OptionalGiftGame,
                  "the chosen box outlasts the mall, and takes neither another's slot nor money when sold out") {
  OpenPage(Boxes()).Press("box", {.id = 2});
  // Box 2 has a single slot, so the place that is the second slot of box 1 must not open a picker.
  Page().At("prop5").Press("item");
  CHECK_FALSE(IsWindowShow(WindowId::TurnTableWidget));
  CloseWindow(hub);
  // No box is pressed this time: box 2 is still the chosen one, and with both purchases used its
  // button is grey and sends nothing.
  const Seen page = OpenPage(Boxes(/*secondBought=*/2));
  CHECK(page.Skin("box_anim1") == "ordinary");
  CHECK(page.Skin("box_anim2") == "select_receive");
  CHECK(page.Skin("buy_anim") == "grey_xc1");
  page.Press("mai");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(OptionalGiftGame, "the score's time may end before the sale, and after the sale nothing answers") {
  const ActivityRecord details = Boxes();
  const Seen page = OpenPage(details);
  CHECK(page.Text("time_label") != "");
  // Ten seconds past the end of the score. Its countdown is empty, while the sale still has a
  // little over 59 minutes.
  Wait(40s);
  Refetch(details);
  CHECK(page.Text("time_label") == "");
  CHECK(page.Text("sale_time").starts_with("loc_optional_times(00:59:1"));

  EndEvent();
  // The new score of 99 is not taken over once the event has ended, and choosing another box has
  // no effect either.
  Refetch({.optionalGift = OptionalGiftDetail{.score = 99}});
  CHECK(page.Text("integral_label") == "10");
  page.Press("box", {.id = 2});
  page.Row(1, "slider_reward").Press("prop");
  CHECK(page.Skin("box_anim1") == "select");
  CHECK(WaitingRequests().empty());
}

struct TokenGame : PageGame {
  TokenGame() : PageGame(WindowId::PayMall, "warticket", {.module_id = ActivityType::tokenMall}) {
    GivenRows<ct_recharge_token_mall>({{.id = 4, .activity_id = eventId, .token = 9851, .recharge_id = product}});
    GivenRows<ct_recharge_token_coupon>({{.id = 1, .token = 10}, {.id = 2, .token = 20}});
  }
  static ActivityRecord Coupons() {
    // Coupon 99 has no row in the table, so two coupons are listed. Only the second has a time
    // limit, and only its row shows a time.
    return {.tokenMall = TokenMallDetail{{{.id = 1}, {.id = 2, .timing = TimingRecord{Now(), 1h}}, {.id = 99}}}};
  }
};

TEST_CASE_FIXTURE(TokenGame, "tokens are bought with the best coupon, unless the player chooses another") {
  const Seen page = OpenPage(Coupons());
  CHECK(page.Row(0).Text("res_anim/number_label") == "{T=rich/btn_consume_20_warticket.png}9,851");
  page.Row(0).Press("goumai");
  const Seen purchase(WindowId::ActivityTokenBuy);
  // Nothing was chosen yet, so the higher of the two coupons, 20, is applied.
  CHECK(purchase.Text("warticket_res_anim/res_anim/number_label") == "20%");

  purchase.Press("card");
  const Seen coupons(WindowId::ActivityTokenCard);
  CHECK(coupons.RowCount() == 2);
  CHECK_FALSE(coupons.Row(0).Shows("res_anim/time_label"));
  CHECK(coupons.Row(1).Shows("res_anim/time_label"));
  // Row 0 is coupon 1, worth 10 percent: 985.1 of 9851 tokens, rounded up to 986. The choice
  // survives the details that arrive next.
  coupons.Row(0).Press("select");
  AnswerHub(Coupons());
  CHECK(purchase.Text("usa_desc_label") == tr("loc_token_buy_coupon", "9,851", "986"));

  purchase.Press("buy");
  CHECK(Answer<Protocol3900>() == Protocol3900{eventId, RECHARGE_TYPE::RECHARGE_TOKEN, 4, false, GoodsOpt{1}});
  AnswerHub(Coupons());
  // The chosen coupon held for one purchase only; the next one starts again from the best.
  page.Row(0).Press("goumai");
  CHECK(purchase.Text("warticket_res_anim/res_anim/number_label") == "20%");
}

TEST_CASE_FIXTURE(TokenGame, "tokens are also sold without a coupon") {
  const Seen page = OpenPage();
  CHECK(page.Text("card_case_label") == "loc_token_own(0)");
  page.Row(0).Press("goumai");
  const Seen purchase(WindowId::ActivityTokenBuy);
  CHECK(purchase.Skin() == "empty");
  purchase.Press("card");
  CHECK_FALSE(IsWindowShow(WindowId::ActivityTokenCard));
  purchase.Press("buy");
  // The field has to be absent, and not filled with an id of 0.
  CHECK_FALSE(Answer<Protocol3900>().goodsOpt);
}

}  // namespace
}  // namespace game
