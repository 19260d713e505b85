/*
 * Drives the windows that raise a hero's stars, stages and bonds, and checks them by what a player
 * would see and by the records left behind. Tests fill the roster, items and wallet, open a
 * window, press its named nodes and read texts and skins back. Picker tests end in the choice
 * handed to a callback, while stage and bond tests play the server by answering the waiting
 * request. Several tests change the records under an open window, so its refresh is checked as
 * well as its first drawing.
 */
#include "records/army/data_embattle.h"
#include "records/player/data_hero_camp.h"
#include "screens/heroes/growth/window_412_hero_star_select_card.h"
#include "screens/heroes/growth/window_414_hero_stage.h"
#include "screens/heroes/growth/window_423_hero_friendship.h"
#include "tables/ct_item.h"
#include "tests/screens/heroes/hero_screens_game.h"

namespace game {
namespace {

// doctest builds a new fixture for each run of a test case, subcase runs included, so picked
// starts empty every time.
struct Growth : HeroScreensGame {
  Seen OpenPicker(const HeroNeededCard& card, const HeroPickedCards& before = {}) {
    // Hero 1 is the one being raised in every picker test, so it has to be in the roster but does
    // not count as material. The callback writes into the fixture, which therefore has to outlive
    // the picker; picked changes when the choice is handed over, not at each tap.
    OpenWindow(HeroStarSelectCardParams{
        .heroId = 1, .cardInfo = card, .picked = before, .callback = [this](const auto& now) { picked = now; }});
    return Seen(WindowId::HeroStarSelectCard);
  }
  static Seen OpenStage() { return Open(HeroStageParams{1}); }
  static Seen OpenBond(int64_t heroId) {
    return Open(HeroFriendshipParams{.modelId = captain, .heroId = heroId, .friendshipIdx = 1});
  }
  // Gives the five-star captain under id 1, the id that OpenStage opens. The rate is the chance
  // already gathered, in percent: 10 shows as "10%".
  static HeroRecord Staged(int64_t stage, int64_t rate = 0) {
    HeroRecord hero = Young(1, captain, 5);
    hero.stage = stage;
    hero.upStageRate = rate;
    return hero;
  }
  HeroPickedCards picked;
};

// The picker of material

TEST_CASE_FIXTURE(Growth, "heroes that are needed elsewhere are listed last, say why, and are never picked") {
  // Only 6 and 7 are free five-star material. Hero 1 is the target, 8 has six stars, and 2 to 5
  // are each held back by a lock or a duty.
  GivenHeroes({Young(1, captain, 5), Locked(Young(2, medic, 5, 2)), Young(3, medic, 5, 3), Young(4, medic, 5, 4),
               Young(5, medic, 5, 5), Young(6, medic, 5, 6), Young(7, sergeant, 5, 7), Young(8, medic, 6)});
  // Hero 2 is now both locked and in a camp; the first toast expected below shows that the lock is
  // the reason given.
  UpdateCampRecords({{.bid = 1, .attackHeroId = 2, .defenseHeroId = 3}});
  gEmbattleData.defendList[1] = 4;
  SendOnMarch(5);
  // The earlier choice is stale on purpose: 8 has the wrong star and 5 is marching, so neither may
  // come back in the result.
  const Seen picker = OpenPicker({.cardStar = 5, .cardNum = 4}, {.selectCards = {8, 5}});
  // Cells 1 and 2 hold the free heroes 7 and 6, so cells 3 to 6 are heroes 2, 3, 4 and 5, in the
  // order of the toasts.
  for (int64_t cell = 3; cell <= 6; ++cell) picker.Press("xuanze", {.id = cell, .row = 0});
  CHECK(host::small::toasts.Texts() ==
        Texts{"loc_chosen_hero_tips_locked", "loc_chosen_hero_tips_deploied(loc_herobase)",
              "loc_chosen_hero_tips_deploied(loc_function_name_jjc)", "loc_chosen_hero_tips_deploied(loc_slg)"});
  // The fourth card is hero 3, who defends the camp. Six heroes are listed, so the seventh card is
  // an empty place.
  CHECK(picker.Row(0).Skin("card_anim4/icon_corner_anim") == "arraying");
  CHECK(picker.Row(0).Skin("card_anim7") == "unlocked");
  picker.Press("tianjia");
  picker.Press("queren");
  // Four cards are asked for and two are free: a partial choice can still be confirmed.
  CHECK(picked.selectCards == Numbers{7, 6});
}

TEST_CASE_FIXTURE(Growth, "star items stand in for heroes of any model, and are picked first") {
  GivenHeroes({Young(1, captain, 5), Young(2, medic, 5), Young(3, medic, 5)});
  GivenItems({{fiveStarItem, 2}});
  // With the same model required, the two star items do not count, and no second captain exists,
  // so there is nothing to add.
  OpenPicker({.isSameModel = true, .cardStar = 5, .cardNum = 1}).Press("tianjia");
  CHECK(LastToast() == "loc_hero_no_material_tips");

  const Seen picker = OpenPicker({.cardStar = 5, .cardNum = 3});
  // Three places are filled by both items and then hero 2, which leaves hero 3 in the third cell
  // without room.
  picker.Press("tianjia");
  CHECK(picker.Row(0).Text("card_anim1/number_label") == "2/2");
  picker.Press("xuanze", {.id = 3, .row = 0});
  CHECK(LastToast() == "loc_hero_full_material_tips");
  // Giving one item back frees a place: 1 item + heroes 2 and 3 = 3.
  picker.Press("jian");
  picker.Press("xuanze", {.id = 3, .row = 0});
  picker.Press("queren");
  CHECK(picked.selectItemNum == 1);
  CHECK(picked.selectCards == Numbers{2, 3});
}

TEST_CASE_FIXTURE(Growth, "the picker offers what was got where it has led, and keeps what is picked") {
  GivenHeroes({Young(1, captain, 5), Young(2, medic, 5)});
  const Seen picker = OpenPicker({.cardStar = 5, .cardNum = 3});
  picker.Press("tianjia");
  UpdateOneHeroData(Young(3, medic, 5));
  ModifyItemNum(fiveStarItem, 1);
  // New material does not join the choice by itself; the count stays at hero 2 alone until the
  // next press fills the other two places.
  CHECK(picker.Text("number_label") == "loc_hero_selected1/3");
  picker.Press("tianjia");
  picker.Press("queren");
  CHECK(picked.selectItemNum == 1);
  CHECK(picked.selectCards == Numbers{2, 3});
}

TEST_CASE_FIXTURE(Growth, "material that has gone while the connection was lost is no longer picked") {
  GivenHeroes({Young(1, captain, 5), Young(2, medic, 5)});
  GivenItems({{stageItem, 1}});
  SUBCASE("for a star") {
    const Seen picker = OpenPicker({.cardStar = 5, .cardNum = 2});
    picker.Press("tianjia");
    // The whole roster is replaced and hero 2 is not in it. The event that follows is what the
    // picker is expected to answer by dropping him.
    UpdateHeroesData({.heroes = {Young(1, captain, 5), Young(3, medic, 5), Young(4, medic, 5)}});
    PushEvent(loadingQueueFinished);
    CHECK(picker.Text("number_label") == "loc_hero_selected0/2");
    picker.Press("tianjia");
    picker.Press("queren");
    CHECK(picked.selectCards == Numbers{3, 4});
  }
  SUBCASE("for a stage") {
    const Seen window = OpenStage();
    window.Press("card", {.id = 1, .row = 0});
    CHECK(window.Text("success_number_label") == "loc_stage_up_success_rate_num(0,100)");
    // doctest runs the test again for each of these subcases, so each starts with the item picked
    // and spoils it in its own way.
    SUBCASE("the last item was spent") { GivenItems({}); }
    SUBCASE("the item is not for the stage that the hero has reached") {
      GivenRows<ct_item>({{.ID = stageItem}});  // for stage 0 alone
      GivenHeroes({Staged(1)});
    }
    PushEvent(loadingQueueFinished);
    CHECK(window.Text("success_number_label") == "0%");
  }
}

// Stages

TEST_CASE_FIXTURE(Growth, "each material brings its chance, and stays picked behind the filter") {
  GivenHeroes({Staged(0, 10), Young(2, recruit, 2), Young(3, captain, 6)});
  GivenItems({{stageItem, 3}, {fiveStarItem, 2}});
  const Seen dialog = OpenStage();
  CHECK(Cells(dialog, 3, "lv_label") == Texts{"3", "2", "loc_hero_level(1)"});
  for (const char* card : {"card_anim1", "card_anim3"}) CHECK(dialog.Row(0).Node(card).getAnimation().isHeld);
  CHECK(dialog.Text("success_number_label") == "10%");
  int64_t cell = 0;
  // A new pick replaces the last one instead of adding to it: beside the base of 10 the bonus
  // reads 100 for the stage item, 40 for the star item and 7 for the recruit.
  for (const int64_t bonus : {100, 40, 7}) {
    dialog.Press("card", {.id = ++cell, .row = 0});
    CHECK(dialog.Text("success_number_label") == tr("loc_stage_up_success_rate_num", 10, bonus));
  }
  dialog.Press("dropdown");
  Seen(WindowId::FloatingLayer).Press("sort", {.id = 3});
  CHECK(dialog.Text("sort_label") == "loc_hero_star(3)");
  // The three-star filter hides the star item and the two-star recruit, but the stage item stays
  // listed.
  CHECK(Cells(dialog, 3, "lv_label") == Texts{"3"});
  ModifyItemNum(stageItem, 1);
  CHECK(Cells(dialog, 3, "lv_label") == Texts{"4"});
  // The recruit is still picked though hidden: 10 + 7 = 17 percent of a bar 247 wide, about 42.
  CHECK(dialog.Node("exp_progress1").getContentSize().width == doctest::Approx(247 * 0.17));
}

TEST_CASE_FIXTURE(Growth, "an attempt costs the same whether it fails or not, and the last stage closes the dialog") {
  GivenHeroes({Staged(1), Young(2, recruit, 2, 2), Locked(Young(3, recruit, 2))});
  GivenItems({{stageItem, 1}});
  const Seen dialog = OpenStage();
  // The third cell is the locked hero. The tap picks nothing, so confirming asks for material.
  dialog.Press("card", {.id = 3, .row = 0});
  dialog.Press("queren");
  CHECK(LastToast() == "loc_hero_choose_material_tips");

  dialog.Press("card", {.id = 2, .row = 0});
  dialog.Press("queren");
  CHECK(Question() == "loc_stage_up_confirm");
  Agree();
  // The request is still unanswered here, so a second press must not ask again or spend twice.
  dialog.Press("queren");
  CHECK_MESSAGE(!IsWindowShow(WindowId::ConfirmDialog), "the hero is on his way already");
  // The failed reply raises the gathered chance to 15, still takes hero 2 and brings two prizes.
  CHECK(Answer<Protocol3402>({.hero = Staged(1, 15), .returnAward = Prize(2)}).consumeHeroId == 2);
  CHECK(LastToast() == "loc_stage_up_failed");
  CHECK(RosterIds() == Numbers{1, 3});
  CHECK(Numbers{wallet.gold, wallet.wood, GetItemNum(prize)} == Numbers{900, 800, 2});
  CHECK(dialog.Text("success_number_label") == "15%");
  Dismiss();

  dialog.Press("card", {.id = 1, .row = 0});
  dialog.Press("queren");
  Answer<Protocol3402>({.hero = Staged(2), .result = true});
  // The same 100 gold and 200 wood go again, from 900 to 800 and from 800 to 600, and this time
  // the item is spent instead of a hero.
  CHECK(Numbers{wallet.gold, wallet.wood, GetItemNum(stageItem)} == Numbers{800, 600, 0});
  CHECK_FALSE(IsWindowShow(WindowId::HeroStage));
  // A touch outside must leave the success window open, since its text is read next. Its first
  // card shows the stage before the rise, +1.
  TouchOutside();
  CHECK(Seen(WindowId::HeroStageSuccess).Text("card1_icon/name_label") == "loc_hero_name_41+1");
  Dismiss();
  CHECK_FALSE(IsWindowShow(WindowId::HeroStageSuccess));
}

// Bonds

TEST_CASE_FIXTURE(Growth, "a bond waits for its friends' stars, costs its price and consumes nobody") {
  GivenHeroes({Young(1, captain, 5), Young(2, sergeant, 4)});
  const Seen detail = OpenDetail(1, HeroDetailTab::Friendship), line = detail.At("right/friendship_page/bond1");
  CHECK(line.Skin("addition_bg") == "grey");
  CHECK(line.Skin("card_anim3") == "ordinary_unlocked");
  CHECK_FALSE(detail.Shows("right/friendship_page/bond2"));
  detail.Press("chakan", {.id = 1});
  const Seen dialog(WindowId::HeroFriendship);
  CHECK(Texts{dialog.Skin(), dialog.Skin("line1"), dialog.Skin("hero_card3"), dialog.Skin("btn_anim")} ==
        Texts{"card2", "activation", "grey_appoint", "grey_kc1"});
  CHECK(dialog.Text("tips_label") == "loc_friendship_active_tips(5)");
  dialog.Press("queren");
  CHECK(LastToast() == "loc_friendship_star_not_enough(loc_hero_name_43,5)");

  // The medic was the missing friend. The sergeant's four stars do not hold the bond back, as the
  // button turns blue with him unchanged.
  UpdateOneHeroData(Young(3, medic, 5));
  CHECK(dialog.Skin("btn_anim") == "blue_kc1");
  dialog.Press("queren");
  HeroRecord bonded = Young(1, captain, 5);
  bonded.friendships[bond] = 1;
  CHECK(Answer<Protocol3411>({.hero = bonded}).friendHeroIds == Numbers{2, 3});
  CHECK(wallet.wood == 700);
  // The friends named in the request are proof, not payment: all three heroes remain.
  CHECK(RosterIds() == Numbers{1, 2, 3});
  CHECK(dialog.Skin() == "card1");
  CHECK_FALSE(dialog.Node("hero_card3").isVisible());
  CHECK_FALSE(dialog.Says("loc_friendship_star_max"));
  CHECK(dialog.Text("star_rating1/hp_dps_anim/addition_label") == "loc_friendship_hp_addition(1,500)");
  // The line belongs to the detail window beneath, taken before the bond was made, so this shows
  // that it refreshes too.
  CHECK(line.Text("addition_label") == "loc_friendship_hp_addition_star(1,1500)");
  const Seen success(WindowId::HeroFriendshipUpgrade);
  CHECK(Texts{success.Text("name_label"), success.Text("desc_label1"), success.Text("desc_label2")} ==
        Texts{"loc_friendship_active_succ", "loc_friendship_hp_addition(0)", "1500"});
}

TEST_CASE_FIXTURE(Growth, "the shortage of one level of a bond does not pay for the next one") {
  GivenHeroes({Young(1, captain, 5), Young(2, sergeant, 5), Young(3, medic, 5)});
  wallet.wood = 0;
  OpenBond(1).Press("queren");
  HeroRecord bonded = Young(1, captain, 5);
  bonded.friendships[bond] = 1;
  // The bond reaches level 1 while the shortage window for that level is still open. Paying from
  // there must send nothing, or the player would buy a level he never asked for.
  UpdateOneHeroData(bonded);  // the late reply to an earlier tap
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Growth, "the bond of a model that is not owned is complete") {
  // Id 0 stands for no owned hero, so the dialog has only the model to go by and confirming sends
  // no request.
  const Seen dialog = OpenBond(0);
  CHECK(dialog.Shows("max"));
  CHECK(dialog.Text("max_label") == "loc_friendship_star_max");
  CHECK(dialog.Skin("star_rating2") == "select");
  CHECK_FALSE(dialog.Shows("star_rating3"));
  dialog.Press("queren");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Growth, "a bond goes with the detail when the player follows a source of what it lacks") {
  GivenHeroes({Young(1, captain, 5)});
  OpenBond(1);
  // The event is pushed directly, with no shortage window opened first; the bond dialog has to
  // close on the event alone.
  PushEvent(EVENT_TYPE::e_event_type_resource_not_enough_close);
  CHECK_FALSE(IsWindowShow(WindowId::HeroFriendship));
}

}  // namespace
}  // namespace game
