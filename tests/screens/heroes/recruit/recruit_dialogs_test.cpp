// The dialogs of pool 2: tickets, wish list, cumulative event and score.
#include "records/heroes/data_hero_recruit.h"
#include "tables/ct_dropbag.h"
#include "tests/screens/heroes/recruit/recruit_game.h"

namespace game {
namespace {

using RecruitPool::Rare;

// A ticket costs 150 diamonds and the first one 55 percent of that: 82.5, rounded down to 82. Ten
// cost 1,500, which the 500 diamonds of the player cannot pay.
TEST_CASE_FIXTURE(RecruitGame, "the day's first single ticket is cheaper, rounded down; ten never are") {
  const Seen window = Open(WindowId::HeroesRecruitDiamond);
  const auto agree = [] { Seen(WindowId::ConfirmTodayNotPrompt).Press("confirm"); };
  CHECK(window.Text("desc_label") == "loc_buy_recruit_item_first_off(5)");
  CHECK(window.Text("res_anim1/btn_anim/diamond_btn/number_label") == "82");
  CHECK(window.Text("res_anim2/btn_anim/confirm_btn/btn_label").ends_with("}1500"));
  window.At("res_anim2").Press("queren");
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));

  window.Press("zhekou");
  CHECK(Seen(WindowId::ConfirmTodayNotPrompt).Says("loc_recruit_item_buy_confirm(82,"));
  // The discount is gone while the confirmation still shows 82. Agreeing then sends nothing,
  // because the player would be charged another price than the one he agreed to.
  Pool(Rare).todayFirstBuy = true;  // by a late reply
  agree();
  CHECK(WaitingRequests().empty());
  Pool(Rare).todayFirstBuy = false;
  window.Press("zhekou");
  agree();
  CHECK(Answer<Protocol3502>({.award = Award{.items = {{rare, 1}}}}) == Protocol3502{.id = Rare, .recruitType = 0});
  // 500 less 82.
  CHECK(wallet.diamond == 418);
  CHECK(GetItemNum(rare) == 1);
  CHECK_FALSE(window.Shows("res_anim1/banner"));

  // The second single ticket of the day costs the full 150, which takes 418 diamonds down to 268.
  window.At("res_anim1").Press("queren");
  agree();
  Answer<Protocol3502>({});
  CHECK(wallet.diamond == 268);
  CHECK(Pool(Rare).todayBuyTimes == 2);
}

TEST_CASE_FIXTURE(RecruitGame, "ten tickets leave the discount for later") {
  RequestRecruitTicket(RecruitType::Multi, 500);
  Answer<Protocol3502>({});
  // Ten tickets count as ten purchases, yet the next single one is still the first of its sort
  // today.
  CHECK(Pool(Rare).todayBuyTimes == 10);
  CHECK(GetRecruitTicketOffer(RecruitType::Single).isDiscounted);
}

// The bag holds three heroes and, between them, a prize of another drop type. The prize is not
// offered as a wish, so columns 1 to 3 are the captain, the guard and the medic.
struct WishList : RecruitGame {
  WishList() {
    constexpr int64_t heroDrop = 4;
    GivenRows<ct_dropbag>(
        {{wishBag, heroDrop, captain}, {wishBag, 1, prize}, {wishBag, heroDrop, guard}, {wishBag, heroDrop, medic}});
  }
  // Replaces the whole wish record before opening, so nothing is left over from an earlier call.
  static Seen OpenWith(const RecruitWish& wish) {
    Pool(Rare).wish = wish;
    return Open(WindowId::RecruitTargetHope);
  }
  static void Tap(const Seen& window, int64_t column) { window.Press("card", {.id = column, .row = 0}); }
};

TEST_CASE_FIXTURE(WishList, "a drawn wish stays, while the other slot is filled, emptied and saved") {
  // The captain has been drawn already, which locks slot 1: neither a tap on his card nor the
  // button on the slot can take him out.
  const Seen window = OpenWith({.wishHero = {captain}, .getDetail = {true}});
  CHECK_FALSE(window.Shows("hero_card1/reduce_anim"));
  Tap(window, 1);
  CHECK(LastToast() == "不可替换");
  window.At("hero_card1").Press("jian");
  CHECK(LastToast() == "loc_recruit_wishlist_in_cd_tips");

  // The guard fills slot 2. With both slots taken the tap on the medic does nothing, and only
  // after a second tap on the guard has emptied the slot can the medic have it.
  Tap(window, 2);
  CHECK(window.Skin("hero_card2") == "handbook");
  Tap(window, 3);
  CHECK(window.Row(0).Skin("card_anim3") == "card");
  Tap(window, 2);
  CHECK(window.Skin("hero_card2") == "insertion");
  Tap(window, 3);

  // The filter leaves one card, and that card is still marked: filtering does not lose the choice.
  window.Press("dropdown");
  window.Press("sort", {.id = 4});
  CHECK_FALSE(window.Shows("align"));
  CHECK_FALSE(window.Row(0).Shows("card_anim2"));
  CHECK(window.Row(0).Skin("card_anim1") == "card_select");
  // The record still has an empty second slot. The edit lives in the window until the server has
  // confirmed it.
  CHECK(GetRecruitWishSlots() == RecruitWishSlots{captain, 0});
  window.Press("queren");
  CHECK(Answer<Protocol3503>() == Protocol3503{.slots = {{1, captain}, {2, medic}}});
  CHECK(GetRecruitWishSlots() == RecruitWishSlots{captain, medic});
  CHECK_FALSE(IsWindowShow(WindowId::RecruitTargetHope));
}

TEST_CASE_FIXTURE(WishList,
                  "a reset is sold during its event, when both wishes have come true, and costs its diamonds") {
  // Without the cumulative event there is no reset to buy. With it, the medic, who has not been
  // drawn, still stands in the way.
  RecruitWish wish{.wishHero = {captain, medic}, .getDetail = {true, false}, .refreshTimes = 2};
  CHECK(OpenWith(wish).Skin() == "btn1");
  GivenDrive();
  OpenWith(wish).Press("zuanshi");
  CHECK(LastToast() == "请先获得全部心愿单英雄");

  wish.getDetail = {true, true};
  const Seen window = OpenWith(wish);
  // Two resets are allowed and both are used, so none of the two is left.
  CHECK(window.Text("number_label") == "活动剩余重置次数：{C=#e24631}0/2");
  window.Press("zuanshi");
  CHECK(LastToast() == "次数耗尽");

  // One reset is left. It costs 120 diamonds, and 500 less 120 are 380.
  wish.refreshTimes = 1;
  OpenWith(wish).Press("zuanshi");
  Answer<Protocol3505>({.wish = RecruitWish{.refreshTimes = 2}});
  CHECK(wallet.diamond == 380);
  // The wish in the reply names no heroes, so the slots are empty again.
  CHECK(window.Skin("hero_card1") == "insertion");

  // One diamond short of the price: the window for buying more opens, and no request may go out.
  wallet.diamond = 119;
  OpenWith(wish).Press("zuanshi");
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(RecruitGame, "a step of the cumulative event is claimed, and puts out the dot") {
  // The steps lie at 10, 30 and 50 draws. The first is claimed, the second is reached exactly by
  // 30 draws and can be claimed, and the third is still closed.
  GivenDrive({.progress = 30, .claimed = {1}});
  const Seen window = Open(WindowId::RecruitLimitActivity);
  CHECK(Each(Numbers{0, 1, 2}, [&](int64_t row) { return window.Row(row).Skin("res_anim"); }) ==
        Texts{"receive", "complete", "unlocked"});
  window.Press("lingqu");
  // The claimed step was the only one that was due, so the dot goes out with the reply.
  CHECK(Answer<Protocol2102>({.award = Prizes(1)}) == Protocol2102{.actId = driveId, .id = 2});
  CHECK_FALSE(IsRecruitLimitRed());
  // The award has to come in before the back key can close it and the list is seen again.
  Wait(2s);
  PressBackKey();
  CHECK(window.Row(1).Skin("res_anim") == "receive");
}

TEST_CASE_FIXTURE(RecruitGame, "the score is exchanged step by step until none is left") {
  // The first step takes 200 points and the second 500, so 250 are enough for one exchange.
  UpdateRecruitScore({.score = 250});
  const Seen window = Open(WindowId::RecruitScoreHero);
  CHECK(window.Skin("confirm_anim") == "green_xc1");
  window.Press("queren");
  Answer<Protocol3504>({.award = Prizes(1), .scoreInfo = RecruitScore{.score = 500, .cycle = 1}});
  CHECK(GetItemNum(prize) == 1);
  CHECK(window.Text("name_label") == "loc_recruit_score_tips(500)");

  window.Press("queren");
  // Two exchanges are all there are. With 900 points left the button only closes the window and
  // asks for nothing.
  Answer<Protocol3504>({.scoreInfo = RecruitScore{.score = 900, .cycle = 2}});
  CHECK(window.Skin("prop_anim") == "reward_complete");
  window.Press("queren");
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(IsWindowShow(WindowId::RecruitScoreHero));
}

TEST_CASE_FIXTURE(WishList, "a list that the server has renewed takes the place of the one that is being edited") {
  const Seen window = OpenWith({.wishHero = {captain, guard}, .getDetail = {true, true}, .expireTime = Now() + 5s});
  CHECK_FALSE(window.Shows("hero_card1/reduce_anim"));
  // A copy is changed, not the record, so that the renewal reaches the window through the reply
  // alone.
  RecruitPoolState renewed = Pool(Rare);
  renewed.wish = RecruitWish{.expireTime = Now() + 1h};
  RequestRecruitInfo();
  Answer<Protocol3500>({.recruitInfo = {renewed}});
  CHECK(window.Skin("hero_card1") == "insertion");
  window.Press("queren");
  // Only the save is waiting. The locks of the old list are gone with it, and the button works on
  // the new one.
  CHECK(WaitingRequests() == Numbers{3503});
}

}  // namespace
}  // namespace game
