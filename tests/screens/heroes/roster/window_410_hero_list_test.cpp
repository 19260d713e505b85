/*
 * Plays through the hero list window as a player would and checks its tabs: the roster, symbiosis,
 * composing, decomposing and rebirth. Each test sets up heroes, items and wallet, opens a tab,
 * presses buttons by name, answers the waiting request in the server's place, and then reads
 * texts, skins, the roster and the wallet. The order matters, because a reply needs a request
 * already waiting and a question must be agreed to before its request goes out. Many tests change
 * the roster between a press and its reply, to show that the window checks its heroes again before
 * it acts.
 */
#include "core/timeutils.h"
#include "host/scroll_slider.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "protocol/module_11_player.h"
#include "records/army/data_embattle.h"
#include "records/city/window_301_item_speedup.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_resource.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "screens/heroes/roster/window_416_hero_compose_select_card.h"
#include "screens/heroes/roster/window_421_hero_reborn_select_hero.h"
#include "tables/ct_hero_reborn.h"
#include "tests/screens/heroes/hero_screens_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

struct HeroList : HeroScreensGame {
  /// The tests tell heroes apart by their levels.
  static Texts Levels(const Numbers& levels) {
    Texts texts;
    for (const int64_t level : levels) texts.push_back(tr("loc_hero_level", level));
    return texts;
  }
  static void Filter(const Seen& list, int64_t choice) {
    // The choices sit in the floating layer, a window of its own, so the drop-down has to be
    // pressed before one of them can be.
    list.Press("dropdown");
    Seen(WindowId::FloatingLayer).Press("sort", {.id = choice});
  }
  /// So many of quality C and then of quality B, numbered from 1.
  static void GivenLowHeroes(int64_t ofC, int64_t ofB) {
    std::vector<HeroRecord> heroes;
    // With ofC = 4 and ofB = 7, ids 1 to 4 are recruits of quality 2 and ids 5 to 11 corporals of
    // quality 3. The tests below count on this numbering when they name ids.
    for (int64_t id = 1; id <= ofC + ofB; ++id)
      heroes.push_back(id <= ofC ? Young(id, recruit, 2) : Young(id, corporal, 3));
    GivenHeroes(heroes);
  }
};

// The frame and the roster

TEST_CASE_FIXTURE(HeroList, "the list of each tab keeps its place until the window closes") {
  GivenLowHeroes(60, 0);
  const struct {
    HeroListPage page;
    const char* list;
  } cases[] = {{HeroListPage::HeroList, "list_page/slider"}, {HeroListPage::HeroDecompose, "decompose_page/slider"}};
  for (const auto& [page, path] : cases) {
    const Seen list = OpenList(page);
    // Looks the slider up at every call, so the last check reads the list of the reopened window
    // and not a node of the closed one.
    const auto slider = [&]() -> auto& { return ListAt(View(list.Node(path))); };
    slider().setScrollOffset(200);
    list.Press("xuanze", {.id = 3});
    list.Press("xuanze", {.id = static_cast<int64_t>(page)});
    CHECK(slider().getScrollOffset() == 200);
    list.Press("guanbi");
    // Closing and opening again must start at the top; only a change of tabs within one opening
    // keeps the offset of 200.
    OpenList(page);
    CHECK(slider().getScrollOffset() == 0);
  }
}

TEST_CASE_FIXTURE(HeroList, "the roster has the camps' heroes first, then the best, and a filter until the next tab") {
  GivenHeroes({Young(1, medic, 2, 1), Young(2, sentry, 2, 2), Young(3, sergeant, 5, 3), Young(4, captain, 5, 4),
               Locked(Young(5, medic, 6, 5)), Young(6, corporal, 3, 6)});
  // Makes the weakest hero the defender of a camp, so that his first place can come only from the
  // camp and not from his quality or level.
  UpdateCampRecords({{.bid = 1, .defenseHeroId = 1}});
  GivenItems({{manual, 9}});
  ReadHeroUpgradeRedPointRead(1);
  ReadHeroStageRedPointRead(1);
  const Seen list = OpenList();
  // The levels name the heroes: 1 is the camp's defender, 5 has quality 6, 4 and 3 share quality 5
  // and are ordered by level, 6 has quality 3 and 2 has quality 2. Level 6 coming after level 3
  // shows that quality counts before level.
  CHECK(Cells(list, 5, "lv_label") == Levels({1, 5, 4, 3, 6, 2}));
  const Seen first = list.Row(0).At("card_anim1");
  CHECK(first.Text("desc_label") == "loc_hero_in_def");
  CHECK_FALSE(first.Shows("red_dot"));
  CHECK(first.Skin("attribute_anim") == "advance");
  CHECK(list.Row(0).Shows("card_anim2/lock"));
  CHECK_FALSE(list.Row(0).Shows("card_anim2/attribute_anim"));

  Filter(list, 3);
  // Choice 3 leaves the sergeant of level 3 and the sentry of level 2, still with the better one
  // first.
  CHECK(Cells(list, 5, "lv_label") == Levels({3, 2}));
  // Going to another tab and back drops the filter, so all six heroes are listed again.
  list.Press("xuanze", {.id = 3});
  list.Press("xuanze", {.id = 1});
  CHECK(Cells(list, 5, "lv_label").size() == 6);
}

TEST_CASE_FIXTURE(HeroList, "experience that was bought in a window above shows who can use it") {
  GivenHeroes({Young(1, medic, 2)});
  UpdateCampRecords({{.bid = 1, .defenseHeroId = 1}});
  // The card is taken before the manuals arrive. The later check therefore proves that the open
  // list refreshes itself, without being opened again.
  const Seen card = OpenList().Row(0).At("card_anim1");
  CHECK_FALSE(card.Shows("attribute_anim"));
  ModifyItemNum(manual, 9);
  CHECK(card.Skin("attribute_anim") == "upgrade");
}

TEST_CASE_FIXTURE(HeroList, "tabs are found by their kind, wherever the open functions put them") {
  // Six heroes of one quality are just enough for a composition, which is what the red dot on that
  // tab tells.
  GivenLowHeroes(6, 0);
  CHECK(OpenList(HeroListPage::HeroCompose).Shows("btn_anim3/red_dot"));
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_enter_hero_compose_ui) == 1);
  // At this lower level there are fewer tabs and composing moves from the third button to the
  // second. Code that took a tab's number for its kind would select the wrong one.
  wallet.level = 14;
  const Seen list = OpenList(HeroListPage::HeroCompose);
  CHECK(list.Skin("btn_anim2") == "select");
  CHECK(list.Shows("btn_anim2/red_dot"));
  CHECK_FALSE(list.Shows("btn_anim5"));
  // With no tab for the symbiosis at this level, asking for it falls back to the roster.
  CHECK(OpenList(HeroListPage::HeroSymbiosis).Skin() == "list");
}

TEST_CASE_FIXTURE(HeroList, "the list hides below a detail, and closes with one that a link has opened") {
  GivenHeroes({Young(1, recruit, 2), Young(2, captain, 5)});
  const Seen list = OpenList();
  list.Press("card", {.id = 2, .row = 0});
  // The list is only hidden here, not closed, so that going back can show it again as it was.
  CHECK_FALSE(list.Node().isVisible());
  CHECK(Seen(WindowId::HeroDetail).Says("loc_hero_name_11+0"));
  Seen(WindowId::HeroDetail).Press("back");
  CHECK(list.Node().isVisible());

  // The event leads straight to the first hero's detail. As the player never chose to see the
  // list, going back from the detail must close the list as well.
  PushEvent(ShowFirstHeroDetail{HeroDetailTab::HeroSkin});
  CHECK(Seen(WindowId::HeroDetail).Shows("right/skin_page"));
  Seen(WindowId::HeroDetail).Press("back");
  CHECK_FALSE(IsWindowShow(WindowId::HeroList));
}

TEST_CASE_FIXTURE(HeroList, "places are bought for diamonds, up to the limit") {
  gHeroData.capacity = 50;
  const Seen list = OpenList();
  list.Press("jia");
  // Ten more places for 60 diamonds: the wallet goes from 100 to 40, which no longer pays for the
  // next ten.
  CHECK(Question() == "loc_hero_bag_buy(10,60)");
  Agree();
  Answer<Protocol3410>({.capacity = 60});
  CHECK(wallet.diamond == 40);
  CHECK(list.Text("count_label") == "0/60");
  list.Press("jia");
  Agree();
  CHECK(WasOfferedDiamonds());
  gHeroData.capacity = 70;
  list.Press("jia");
  CHECK(LastToast() == "loc_hero_bag_max");
  // Covers both later presses: neither the one without enough diamonds nor the one at the limit
  // may send a request.
  CHECK(WaitingRequests().empty());
}

// Symbiosis

TEST_CASE_FIXTURE(HeroList, "the symbiosis shows its sources, and sells the first slot above the player's level") {
  GivenHeroes({Young(1, captain, 5, 1), Young(2, captain, 5, 2), Young(3, captain, 5, 3), Young(4, captain, 5, 4)});
  const Seen list = OpenList(HeroListPage::HeroSymbiosis), page = list.At("symbiosis_page");
  // Before the reply there are no slots and no source cards to show, so the page must stand being
  // empty.
  CHECK(list.RowCount() == 0);
  CHECK_FALSE(page.Shows("source_card1"));
  // Slot 1 names hero 99, who is not in the roster. The page has to treat such a slot as free,
  // hence the insertion skin below.
  Answer<Protocol3414>({.heroId = {1, 2, 3, 4}, .level = 4, .slots = {{.slot = 1, .heroId = 99}}});
  // The source cards are not filled by their numbers: with four sources, card 5 holds the hero of
  // level 3 while card 4 stays empty.
  CHECK(page.Text("source_card5/lv_label") == "loc_hero_level(3)");
  CHECK(page.Skin("source_card4") == "symbiosis_no");
  CHECK(list.Row(0).Skin("card_anim1") == "insertion");
  CHECK(list.Row(1).Skin("card_anim1") == "locked_up");

  list.Press("card", {.id = 2, .row = 0});
  CHECK(LastToast() == "loc_function_unlock_player_level(10)");
  list.Press("card", {.id = 3, .row = 0});
  Agree();
  // Answer hands back the request that was sent, so a check on its result looks at what the window
  // asked for, not at the reply.
  CHECK(Answer<Protocol3415>({.slot = SymbiosisSlotRecord{.slot = 3}}).slot == 3);
  CHECK(wallet.diamond == 20);
  CHECK(list.Row(1).Skin("card_anim1") == "unlocked");
}

TEST_CASE_FIXTURE(HeroList, "a hero enters a slot and leaves it, which then cools down") {
  GivenHeroes({Young(1, medic, 5, 8), Young(2, captain, 5), Young(3, corporal, 3)});
  const Seen list = OpenList(HeroListPage::HeroSymbiosis);
  const auto tapSlot = [&] { list.Press("card", {.id = 1, .row = 0}); };
  Answer<Protocol3414>({.heroId = {1}, .level = 8, .slots = {{.slot = 1}}});
  tapSlot();
  const Seen picker(WindowId::HeroSymbiosisSelectCard);
  // Only hero 2 is offered: hero 1 is a source of the symbiosis himself, and hero 3 has too low a
  // quality.
  CHECK(Cells(picker, 7, "number_label") == Levels({1}));
  picker.Press("queren");
  CHECK(LastToast() == "请先选择指挥官");
  picker.Press("xuanze");
  picker.Press("queren");
  CHECK(Answer<Protocol3418>({.slot = SymbiosisSlotRecord{.slot = 1, .heroId = 2}}).heroId == 2);
  const Seen success(WindowId::HeroSymbiosisSuccess);
  CHECK(success.Skin() == "skill2");
  // The hero rises from his own level 1 to the shared level 8, and the seven levels add 700 to his
  // 1000 hit points.
  CHECK(success.Text("hp_label1") == "loc_hero_hp1000");
  CHECK(success.Text("hp_label2") == "loc_hero_hp1700");
  Dismiss();

  tapSlot();
  const Seen removal(WindowId::HeroSymbiosisRemove);
  // Taken out of the slot, the hero falls back to his own level, which the second card shows
  // before the player confirms.
  CHECK(removal.Text("hero_card2/lv_label") == "loc_hero_level(1)");
  CHECK(removal.Says("01:30:00"));
  removal.Press("queren");
  // The slot cools for five seconds by the server's end time: after one second four are left, and
  // after five more it is free again. A tap in between offers to speed up this very slot.
  Answer<Protocol3419>({.slot = SymbiosisSlotRecord{.slot = 1, .endTime = timeutils::Now() + 5s}});
  Wait(1s);
  CHECK(list.Row(0).Text("card_anim1/state_label") == "loc_hero_symbiosis_cd(00:00:04)");
  tapSlot();
  CHECK(ParamsOf<ItemSpeedupParams>().symbiosisSlot == 1);
  Wait(5s);
  CHECK(list.Row(0).Skin("card_anim1") == "insertion");
}

// Composing

TEST_CASE_FIXTURE(HeroList, "the quick select takes the quality that there are six of, else the lower") {
  const struct {
    int64_t ofC, ofB;
    Numbers before, after;
  } cases[] = {{4, 7, {}, {5, 6, 7, 8, 9, 10}},
               {3, 2, {}, {1, 2, 3}},
               {7, 0, {7, 3}, {7, 3, 1, 2, 4, 5}},
               {6, 2, {7, 8}, {1, 2, 3, 4, 5, 6}}};
  for (const auto& [ofC, ofB, before, after] : cases) {
    GivenLowHeroes(ofC, ofB);
    // The function changes the list it is given, so each case works on a copy of its starting
    // picks.
    Numbers picked = before;
    CHECK(AutoAddComposeCard(picked));
    CHECK(picked == after);
  }
}

TEST_CASE_FIXTURE(HeroList, "the picker keeps to one quality, and only its confirmation counts") {
  GivenLowHeroes(2, 1);
  const Seen list = OpenList(HeroListPage::HeroCompose);
  list.Press("cailiao");
  const Seen picker(WindowId::HeroComposeSelectCard);
  picker.Press("xuanze", {.id = 3, .row = 0});
  // The hero of quality B picked first fixes the quality, so one of quality C is refused and does
  // not enter the count.
  picker.Press("xuanze", {.id = 1, .row = 0});
  CHECK(LastToast() == "loc_hero_compose_select_same_quality_tips");
  picker.Press("queren");
  // One hero is enough to foretell the result, which is one quality above what is put in, though
  // composing still needs six.
  CHECK(list.Says("loc_compose_result(A)"));
  CHECK(list.Skin("compose_page/result_card") == "star4");
  list.Press("hecheng");
  CHECK(LastToast() == "loc_hero_compose_not_enough_tips");

  list.Press("cailiao");
  CHECK(picker.Text("number_label") == "loc_hero_selected1/6");
  // The three heroes fill the first places, and the one after them leads to recruiting, which
  // takes the place of the list.
  picker.Press("xuanze", {.id = 4, .row = 0});
  CHECK(IsWindowShow(WindowId::HeroesRecruit));
  CHECK_FALSE(IsWindowShow(WindowId::HeroList));
}

TEST_CASE_FIXTURE(HeroList, "a composition whose shortage diamonds cover takes what is there, once") {
  GivenLowHeroes(0, 6);
  // A hero above level 1 makes the page ask before it uses him up; heroes of level 1 alone are
  // sent without a question.
  UpdateOneHeroData(Young(6, corporal, 3, 2));
  const Seen list = OpenList(HeroListPage::HeroCompose);
  list.Press("tianjia");
  list.Press("hecheng");
  // The shortage is settled before the question is asked, so both answers are needed before the
  // request goes out.
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  CHECK(Question() == "loc_compose_confirm");
  Agree();
  CHECK(Answer<Protocol3405>({.hero = Young(7, sergeant, 4), .award = Prize(2)}).useDiamond);
  CHECK(RosterIds() == Numbers{7});
  CHECK(wallet.gold == 0);
  // The gold that is there is used up first, and diamonds pay only for the 200 that are lacking.
  CHECK(wallet.diamond == 100 - CalcResourceCostDiamond(ResourceType::Gold, 200));
  CHECK(Seen(WindowId::CustomReward).Says("loc_hero_name_32"));
  // The rewards come one after another: the new hero first, and the returned material only once he
  // has been dismissed.
  Dismiss();
  CHECK(Seen(WindowId::CustomReward).Says("loc_hero_material_return"));
  CHECK(GetItemNum(prize) == 2);
}

TEST_CASE_FIXTURE(HeroList, "a hero who marches off while the player is asked is not composed") {
  GivenLowHeroes(6, 0);
  UpdateOneHeroData(Young(6, recruit, 2, 2));
  const Seen list = OpenList(HeroListPage::HeroCompose);
  list.Press("tianjia");
  list.Press("hecheng");
  // The roster changes while the question is open. Agreeing must count the heroes anew, and the
  // five that are left are too few.
  SendOnMarch(2);
  Agree();
  CHECK(WaitingRequests().empty());
  CHECK(LastToast() == "loc_hero_compose_not_enough_tips");
}

TEST_CASE_FIXTURE(HeroList, "the explanation of composing is a button of the window's own layout, in every opening") {
  for (int opening = 0; opening < 2; ++opening) {
    // Presses the button in the layout itself, and in two openings, so a handler bound only the
    // first time would be noticed.
    host::small::PressButton(OpenList(HeroListPage::HeroCompose).Node(), "xinxi", 0);
    CHECK(Seen(WindowId::FloatingLayer).Says("loc_compose_intro"));
    CloseAllWindows();
  }
}

// Decomposing

TEST_CASE_FIXTURE(HeroList, "only free heroes are decomposed, by hand or by their stars, also behind the filter") {
  GivenHeroes({Young(1, recruit, 2), Young(2, sentry, 2), Locked(Young(3, recruit, 2)), Young(4, recruit, 2),
               Young(5, recruit, 2), Young(6, captain, 6), Young(7, captain, 5)});
  // Together with the lock on hero 3 this covers three ways of not being free: locked, marching
  // and set up for defence.
  SendOnMarch(4);
  gEmbattleData.defendList[1] = 5;
  const Seen list = OpenList(HeroListPage::HeroDecompose), page = list.At("decompose_page");
  page.Press("queren");
  CHECK(LastToast() == "loc_hero_decompose_tips");
  page.Press("card", {.id = 3, .row = 0});
  // The filter hides the captain picked just before, yet he stays picked. The star box then adds
  // only hero 2, and the recruit who is free but filtered out stays in the roster.
  Filter(list, 3);
  CHECK(page.Text("star_box2/number_label") == "X2");
  page.Press("xuanze", {.at = "star_box2"});
  // Decomposing costs 50 gold a hero, so the two picks make 100.
  CHECK(page.Text("confirm_btn/btn_label").ends_with("}100"));

  page.Press("queren");
  CHECK(Question() == "loc_decompose_tips");
  Agree();
  // While the first request waits, another press must not ask again, or the same heroes could be
  // sent twice.
  page.Press("queren");
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  CHECK(Answer<Protocol3406>({.award = Prize(6)}).heroIds == Numbers{7, 2});
  CHECK(RosterIds() == Numbers{1, 3, 4, 5, 6});
  CHECK(wallet.gold == 900);
  CHECK(GetItemNum(prize) == 6);
  CHECK(page.Skin("star_box2/tick_anim") == "not_activation");
}

TEST_CASE_FIXTURE(HeroList,
                  "the diamond tick multiplies the reward but not what training returns, and lasts an opening") {
  GivenHeroes({Young(1, recruit, 2, 3), Young(2, recruit, 2, 4), Young(3, recruit, 2, 4)});
  const Seen list = OpenList(HeroListPage::HeroDecompose), page = list.At("decompose_page");
  page.Press("xuanze", {.at = "diamond_box"});
  page.Press("xuanze", {.at = "star_box2"});
  page.Press("queren");
  // The diamond tick costs 40 a hero: three heroes need 120 and the wallet has 100. With one hero
  // it is enough, and 60 remain.
  CHECK(WasOfferedDiamonds());
  page.Press("xuanze", {.at = "star_box2"});
  page.Press("card", {.id = 1, .row = 0});
  CHECK(page.Row(0, "reward_slider").Says("6"));
  CHECK(page.Row(1, "reward_slider").Says("5"));
  page.Press("queren");
  CHECK(Answer<Protocol3406>().diamondDouble);
  CHECK(wallet.diamond == 60);
  CHECK(wallet.gold == 1000);
  // The reply carries no award, so no reward window may open.
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
  CHECK(page.Skin("diamond_box/tick_anim") == "activation");
  CHECK(OpenList(HeroListPage::HeroDecompose).Skin("decompose_page/diamond_box/tick_anim") == "not_activation");
}

TEST_CASE_FIXTURE(HeroList, "a hero who marches off during a shortage is neither decomposed nor paid for") {
  GivenLowHeroes(2, 0);
  wallet.gold = 50;
  const Seen page = OpenList(HeroListPage::HeroDecompose).At("decompose_page");
  page.Press("xuanze", {.at = "star_box2"});
  page.Press("queren");
  SendOnMarch(2);
  // Two heroes would cost 100 against 50 gold. With hero 2 gone only one is left to pay for, and
  // the gold covers him, so no diamonds are converted although the player agreed to it.
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  CHECK_FALSE(Answer<Protocol3406>().diamondConvert);
  CHECK(RosterIds() == Numbers{2});
  CHECK(Numbers{wallet.gold, wallet.diamond} == Numbers{0, 100});
}

// Rebirth

TEST_CASE_FIXTURE(HeroList, "a target beyond the third place is shown third, and another from the first place on") {
  constexpr double placeWidth = 126;
  // Makes the slider exactly three places wide, so that the expected offsets are whole places.
  host::small::LayoutNode("ui_reborn_change_target_hero.ani", "slider").size = host::Size{3 * placeWidth, 200};
  GivenRows<ct_hero_reborn>({{.reborn_goal = "43|41|32|21|12|11", .id = 1}});
  // The second number is how many places are scrolled past. A target in fifth place needs two to
  // stand third, an offset of 252; one in the first three places, or none at all, needs no
  // scrolling.
  const std::pair<int64_t, double> placesBefore[] = {{corporal, 0}, {captain, 2}, {sentry, 0}, {0, 0}, {sergeant, 1}};
  for (const auto& [target, places] : placesBefore) {
    const Seen chooser = Open(HeroRebornSelectHeroParams{target});
    CHECK(host::small::FindAll<host::GUIScrollSlider>(chooser.Node()).at(0)->getScrollOffset() == places * placeWidth);
    chooser.Press("fanhui");
  }
}

TEST_CASE_FIXTURE(HeroList, "a rebirth takes a free hero of five stars and its item, and its result must be settled") {
  GivenHeroes({Young(1, captain, 5, 9), Locked(Young(2, captain, 5, 8)), Young(3, captain, 5, 7), Young(4, captain, 5),
               Young(5, captain, 5), Young(6, captain, 6)});
  UpdateCampRecords({{.bid = 1, .attackHeroId = 4}});
  SendOnMarch(5);
  const Seen list = OpenList(HeroListPage::HeroReborn);
  Answer<Protocol3407>({.remainTimes = 3});
  // Hero 4 attacks for a camp, hero 5 is marching and hero 6 has too high a quality, so three
  // remain. The locked hero is listed too, but a press on him only tells the player to unlock him.
  CHECK(Cells(list, 3, "lv_label") == Levels({9, 8, 7}));
  list.Press("card", {.id = 2, .row = 0});
  CHECK(LastToast() == "loc_hero_reborn_unlock_first_tips");
  list.Press("card", {.id = 1, .row = 0});
  // A hero alone is not enough: the button waits until a target has been chosen as well.
  CHECK_FALSE(list.Shows("reborn_page/reborn_btn"));
  list.Press("qiehuan");
  Seen(WindowId::HeroRebornSelectHero).Press("hero", {.row = 1});
  CHECK(Answer<Protocol3416>().modelId == medic);
  CHECK(list.Says("loc_hero_reborn_tips(3,loc_hero_name_43)"));
  list.Press("chongsheng");
  CHECK(LastToast() == "loc_hero_reborn_item_not_enough(loc_item_name_500)");

  GivenItems({{rebornItem, 5}});
  list.Press("chongsheng");
  // Ticks the box before confirming, so the second rebirth further down goes ahead without this
  // window.
  Seen(WindowId::ConfirmTodayNotPrompt).Press("xuanze");
  Seen(WindowId::ConfirmTodayNotPrompt).Press("confirm");
  Answer<Protocol3408>({.hero = Young(7, sergeant, 5)});
  // Closing, changing tabs and picking another hero are each tried while the result is open, and
  // none may go through. Otherwise the player could leave the new hero undecided.
  list.Press("guanbi");
  list.Press("xuanze", {.id = 1});
  CHECK(LastToast() == "loc_hero_reborn_choose_first_tips");
  list.Press("card", {.id = 3, .row = 0});
  list.Press("baocun");
  Answer<Protocol3417>({.hero = Young(7, sergeant, 5)});
  // Saving takes hero 1 out and brings hero 7 in, who stays on the card and is the one used up by
  // the next rebirth.
  CHECK(RosterIds() == Numbers{2, 3, 4, 5, 6, 7});

  list.Press("chongsheng");
  // With the target reached there is nothing to settle: the new hero is shown at once and the
  // window may close. Two rebirths at two items each leave one of the five.
  CHECK(Answer<Protocol3408>({.result = true, .hero = Young(8, medic, 5)}).consumeHeroId == 7);
  CHECK(ParamsOf<HeroesShowParams>().heroId == 8);
  CHECK(GetItemNum(rebornItem) == 1);
  list.Press("guanbi");
  CHECK_FALSE(IsWindowShow(WindowId::HeroList));
}

TEST_CASE_FIXTURE(HeroList,
                  "a rebirth's result holds the player until he has answered, whatever the server makes of it") {
  constexpr int64_t unknown = 99;
  GivenHeroes({Young(1, captain, 5)});
  GivenItems({{rebornItem, 5}});
  const Seen list = OpenList(HeroListPage::HeroReborn);
  Answer<Protocol3407>({.modelId = medic, .remainTimes = 3});
  list.Press("card", {.id = 1, .row = 0});
  list.Press("chongsheng");
  Seen(WindowId::ConfirmTodayNotPrompt).Press("confirm");

  SUBCASE("") {
    // The result has a model that is not among the known ones. The page must still name him and
    // offer the choice, as the player could not leave otherwise.
    Answer<Protocol3408>({.hero = Young(7, unknown, 5)});
    CHECK(list.Text("reborn_page/material_card/name_label") == Local::GetCommanderName(unknown));
    PressBackKey();
    CHECK(IsWindowShow(WindowId::HeroList));
    list.Press("quxiao");
    // Even a refused answer releases the player, so the back key closes the window now.
    Refuse<Protocol3417>();
    PressBackKey();
    CHECK_FALSE(IsWindowShow(WindowId::HeroList));
  }
  SUBCASE("what he gets for his item is shown also when he has left before the reply") {
    // The rebirth request is still waiting when the window closes, and the reply is handed over
    // only afterwards, so its award has to be shown without the list.
    Wait(21s);
    CloseWindow(WindowId::HeroList);
    Answer<Protocol3408>({.award = Prize(2)});
    CHECK(IsWindowShow(WindowId::CustomReward));
  }
  SUBCASE("a hero who has come while he was elsewhere waits for him") {
    Wait(21s);
    list.Press("guanbi");
    // Each of these three inner cases runs on its own with the whole setup repeated, and all of
    // them go on to the shared checks after them.
    SUBCASE("and holds him at the next opening") {
      Answer<Protocol3408>({.hero = Young(7, sergeant, 5)});
      OpenList(HeroListPage::HeroList);
    }
    SUBCASE("or as soon as he comes") {
      OpenList(HeroListPage::HeroReborn);
      Answer<Protocol3408>({.hero = Young(7, sergeant, 5)});
    }
    SUBCASE("and a link does not lead past him to another") {
      Answer<Protocol3408>({.hero = Young(7, sergeant, 5)});
      OpenList(HeroListPage::HeroList);
      // Following the link would open another hero's detail, but the unsettled hero has to keep
      // the player on the rebirth page.
      PushEvent(ShowFirstHeroDetail{});
    }
    PressBackKey();
    CHECK(LastToast() == "loc_hero_reborn_choose_first_tips");
    CHECK(list.Shows("reborn_page/save_btn"));
    list.Press("baocun");
    Answer<Protocol3417>({.hero = Young(7, sergeant, 5)});
    CHECK(RosterIds() == Numbers{7});
  }
}

TEST_CASE_FIXTURE(HeroList, "a lost connection keeps what is picked, but for heroes who have gone meanwhile") {
  SUBCASE("for a rebirth") {
    GivenHeroes({Young(1, captain, 5)});
    const Seen list = OpenList(HeroListPage::HeroReborn);
    Answer<Protocol3407>({.modelId = medic, .remainTimes = 3});
    list.Press("card", {.id = 1, .row = 0});
    ServerSends(11100, Message11100{});
    // Once loading has finished the page asks for its state again. The new reply changes the
    // remaining times from 3 to 2, while the picked hero and the target stay.
    PushEvent(loadingQueueFinished);
    Answer<Protocol3407>({.modelId = medic, .remainTimes = 2});
    CHECK(list.Says("loc_hero_reborn_tips(2,loc_hero_name_43)"));
    CHECK(list.Shows("reborn_page/reborn_btn"));
  }
  SUBCASE("for a composition, in the page and in its picker") {
    GivenLowHeroes(6, 0);
    const Seen list = OpenList(HeroListPage::HeroCompose);
    list.Press("tianjia");
    list.Press("cailiao");
    // The new roster has only two of the six picked heroes. The open picker and the page beneath
    // it must both drop the other four.
    UpdateHeroesData({.heroes = {Young(1, recruit, 2), Young(2, recruit, 2)}});
    PushEvent(loadingQueueFinished);
    CHECK(Seen(WindowId::HeroComposeSelectCard).Text("number_label") == "loc_hero_selected2/6");
    CHECK(list.Skin("compose_page/compose_btn") == "grey_kc1");
  }
}

TEST_CASE_FIXTURE(HeroList, "heroes who are on their way into a composition are not sent with others") {
  GivenLowHeroes(7, 0);
  wallet.gold = 1000;
  const Seen list = OpenList(HeroListPage::HeroCompose);
  list.Press("tianjia");
  list.Press("hecheng");
  list.Press("cailiao");
  const Seen picker(WindowId::HeroComposeSelectCard);
  // Tries to use hero 1 again while he is already in the request that waits, together with hero 7,
  // who is free.
  picker.Press("xuanze", {.id = 1, .row = 0});
  picker.Press("xuanze", {.id = 7, .row = 0});
  picker.Press("queren");
  list.Press("hecheng");
  // Still only the first request: the second press on the compose button must not send another
  // with any of the same heroes.
  CHECK(WaitingRequests() == Numbers{3405});
  list.Press("cailiao");
  Answer<Protocol3405>();
  // The reply removes the six composed heroes, so of the new picks only hero 7 is left.
  CHECK(picker.Text("number_label") == "loc_hero_selected1/6");
}

TEST_CASE_FIXTURE(HeroList, "heroes who have gone leave the places of the next composition") {
  GivenLowHeroes(6, 0);
  const Seen list = OpenList(HeroListPage::HeroCompose);
  list.Press("tianjia");
  // Deletes one picked hero behind the page's back; five are too few, so the button turns grey
  // without a press.
  DeleteOneHero(1);
  CHECK(list.Skin("compose_page/compose_btn") == "grey_kc1");
}

}  // namespace
}  // namespace game
