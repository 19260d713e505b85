/*
 * Tests a battle pass page with three sub-tabs: reward levels, tasks and a shop. Each test feeds
 * the page a pass state, either at opening or by a later fetch, and reads skins, texts and
 * animations from the lists. What a new state shows also depends on what the player saw before, so
 * several tests feed two states in a row. Presses are checked by the request they send, or by its
 * absence, and purchases end in the player's diamonds and items.
 */
#include "host/scroll_slider.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/tasks/task.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "tables/ct_item.h"
#include "tables/ct_jump.h"
#include "tests/screens/events/hubs/page_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

struct BattlePassGame : PageGame {
  explicit BattlePassGame(WindowId hub = WindowId::WelfareMain)
      : PageGame(hub, "battle_pass", {.module_id = ActivityType::battlePass, .param2 = "2", .param3 = "pass.ani"}) {
    GivenRows<ct_item>({{.ID = ticket}});
    // Levels start at 0, with the experience each one needs, then the free rewards and the paid
    // ones. Level 1 has two free rewards and one paid, which fill prop_anim1 to prop_anim3.
    GivenRows<ct_activity_battle_pass_level>({{eventId, 0, 0, "180140002,1", ""},
                                              {eventId, 1, 100, "180140002,1|180140002,2", "180140002,3"},
                                              {eventId, 2, 200, "180140002,1", "180140002,3"}});
    GivenRows<ct_activity_battle_pass_shop>({Goods(1, /*limit=*/1, /*unlockLevel=*/2)});
  }
  static ct_activity_battle_pass_shop Goods(int64_t id, int64_t limit, int64_t unlockLevel = 0, int64_t price = 20) {
    // Filled by position, so the order must match the table's fields. 30 is the price before the
    // discount.
    return {eventId, unlockLevel, id, limit, "180140002,1", 30, price, 1, ResourceIcon::Diamond, id};
  }

  Seen Open(const BattlePassDetail& pass) const { return OpenPage({.battlePass = pass}).At("battle_pass"); }
  Seen Pass() const { return Page().At("battle_pass"); }
  // Tabs count from 1 and rows from 0: 1 is the rewards, 2 the tasks, 3 the shop.
  Seen Tab(int64_t tab) const { return Pass().Row(tab - 1, "slider_tag"); }
  Seen Level(int64_t level) const { return Pass().Row(level, "slider_reward"); }
  // Four goods share a row: index 5 is row 1, res_anim2.
  Seen Slot(int64_t index) const {
    return Pass().Row(index / 4, "slider_store").At(fmt::format("res_anim{}", index % 4 + 1));
  }
  std::string Effects() const { return Pass().Animation("lv_anim") + " " + Pass().Animation("bar_anim"); }

  /// The player looks at another event, and comes back.
  void LeaveAndReturn() const {
    AddRows<ct_activity_module>({{.order = 1, .id = 1, .ui_type = "other"}});
    Announce({.activity_id = 8, .type = FunctionOfHub(hub), .module_id = 1});
    // The hub learns of the second event by this fetch; its tab is then in row 1, and the pass
    // stays in row 0.
    Refetch({});
    Seen(hub).Row(1, "slider_tag").Press("yeqian");
    Answer<Protocol2101>({.activities = {{.activityId = 8}}});
    Seen(hub).Row(0, "slider_tag").Press("yeqian");
    AnswerHub();
  }
};

TEST_CASE_FIXTURE(BattlePassGame, "the tracks show what is claimed, waits, lies ahead or has to be bought") {
  const Seen pass = Open({.level = 1, .exp = 50, .freeAwardId = {0}});
  CHECK(pass.Text("exp_label") == "loc_battle_pass_content(50,200)");
  // The bar is 280 wide when full, and 50 of the 200 that level 2 needs make 70.
  CHECK(pass.Node("bar_anim/progress_bar").getContentSize().width == 70);
  CHECK(pass.Text("buy_anim/btn_label") == priceText);
  // Level 0 is claimed, level 1 can be claimed and level 2 is still ahead, which the reward's skin
  // tells in this order.
  CHECK(Each(Numbers{0, 1, 2}, [&](int64_t level) {
          return Level(level).Skin() + " " + Level(level).Skin("prop_anim1/item1");
        }) == Texts{"half reward_complete", "full effects", "empty reward"});
  CHECK(Level(1).Node().getZOrder() == 10000);
  CHECK(Level(1).Skin("prop_anim3/item1") == "lock");
  for (const char* slot : {"prop_anim2", "prop_anim3", "prop_anim4"}) CHECK_FALSE(Level(0).Shows(slot));

  // Neither a level not yet reached nor a paid reward without the pass sends a request.
  Level(2).At("prop_anim1").Press("item");
  Level(1).At("prop_anim3").Press("item");
  CHECK(WaitingRequests().empty());
  Level(1).At("prop_anim2").Press("item");
  CHECK(Answer<Protocol2102>() == Protocol2102{eventId, 0, 1, true});

  Refetch({.battlePass = {{.level = 2, .paid = true}}});
  CHECK(pass.Text("exp_label") == "loc_guild_tech_level_max");
  CHECK(pass.Node("bar_anim/progress_bar").getContentSize().width == 280);
  CHECK(pass.Text("buy_anim/btn_label") == "loc_growth_fund_button_already_buy");
  CHECK(Level(1).Skin("prop_anim3/item1") == "effects");
}

TEST_CASE_FIXTURE(BattlePassGame, "what was gained since the last look at this pass plays and lights the shop") {
  gActivityData.shownBattlePass[eventId + 1] = {};  // another pass does not count
  Open({.level = 0, .exp = 5});
  // There is no earlier look to compare with, so 5 experience play nothing.
  CHECK(Effects() == "idle idle");
  Refetch({.battlePass = {{.level = 0, .exp = 9}}});
  CHECK(Effects() == "idle eff");
  CHECK_FALSE(Tab(3).Shows("tab_small_anim/reddot"));

  CloseWindow(hub);
  // The last look outlives the hub. The experience is still 9, but the level rose from 0 to 2, so
  // both effects play; level 2 also unlocks the goods, which lights the shop.
  Open({.level = 2, .exp = 9});
  CHECK(Effects() == "eff eff");
  CHECK(Tab(3).Shows("tab_small_anim/reddot"));
  Tab(3).Press("biaoqian");
  CHECK_FALSE(Tab(3).Shows("tab_small_anim/reddot"));
}

TEST_CASE_FIXTURE(BattlePassGame, "new goods light the dots of the shop and of the event until the player sees them") {
  const auto areLit = [&](bool isLit) {
    CHECK(Tab(3).Shows("tab_small_anim/reddot") == isLit);
    CHECK(Seen(hub).Row(0, "slider_tag").Shows("res_anim/notice") == isLit);
  };
  // The free rewards are claimed in both states, so that the event's dot can come from the goods
  // alone.
  const ActivityRecord risen{.battlePass = {{.level = 2, .freeAwardId = {0, 1, 2}}}};
  Open({.level = 1, .freeAwardId = {0, 1, 2}});
  SUBCASE("when he opens the shop") {
    // The second fetch brings nothing new and must not put out a dot that the player has not yet
    // seen to.
    for (int times = 0; times < 2; ++times) Refetch(risen);
    areLit(true);
    Tab(3).Press("biaoqian");
  }
  SUBCASE("while he is in the shop") {
    Tab(3).Press("biaoqian");
    for (int times = 0; times < 2; ++times) Refetch(risen);
  }
  areLit(false);
}

TEST_CASE_FIXTURE(BattlePassGame, "whoever scrolls the levels is thrown back only when another one is next") {
  std::vector<ct_activity_battle_pass_level> levels;
  for (int64_t level = 0; level < 40; ++level) levels.push_back({eventId, level, 100, "180140002,1", ""});
  GivenRows<ct_activity_battle_pass_level>(levels);
  // OpenPage would let a second pass. Here the list must stand at the next level at once, 2 rows
  // of 56, and the second that passes later must not pull it back from where the player scrolled.
  OpenHub(hub, {.activityId = eventId});
  AnswerHub({.battlePass = {{.level = 2, .freeAwardId = {0, 1, 2}}}});
  host::GUIScrollSlider& list = ListAt(View(Pass().Node("slider_reward")));
  CHECK(list.getScrollOffset() == 2 * 56);
  host::small::ScrollList(list, 280);
  const double place = list.getScrollOffset();
  Wait(1s);
  CHECK(list.getScrollOffset() == place);

  // The first fetch moves the next level from 2 to 3 and throws the list back to 168. The second
  // repeats the state, so the 280 scrolled in between remain: 448.
  for (const double scrolled : {0, 280}) {
    Refetch({.battlePass = {{.level = 3, .freeAwardId = {0, 1, 2, 3}}}});
    CHECK(list.getScrollOffset() == 3 * 56 + scrolled);
    host::small::ScrollList(list, 280);
  }
}

TEST_CASE("only the welfare hub keeps the sub-tab of the pass, and only until it closes") {
  for (const WindowId hub : {WindowId::WelfareMain, WindowId::ActivityMain2}) {
    // The hub differs per round, so the fixture is built in the loop instead of by the macro.
    const BattlePassGame game(hub);
    game.Open({});
    game.Tab(2).Press("biaoqian");
    game.LeaveAndReturn();
    CHECK(game.Pass().Skin() == (hub == WindowId::WelfareMain ? "task_daily" : "reward"));
    CloseWindow(hub);
    CHECK(game.Open({}).Skin() == "reward");
  }
}

TEST_CASE_FIXTURE(BattlePassGame, "one task of each chain is listed: to claim, to do, locked, claimed") {
  using namespace TaskState;
  std::vector<ct_activity_battle_pass_task> rows;
  BattlePassDetail details;
  const auto add = [&](int64_t group, int64_t order, int64_t state, const char* unlock = "1,0") {
    // The id names the chain and the place in it, and is also the experience, so the amount in a
    // row tells which task is listed: 52 is the second of chain 5.
    const int64_t id = group * 10 + order;
    rows.push_back({id, unlock, group, order, /*activity_exp=*/id, 21, 0, "4", group == 4 ? 1 : -1, "1"});
    // Put in front, so the reply comes in reverse and the order on screen cannot be taken from it.
    details.tasks.insert(details.tasks.begin(), {.taskId = id, .state = state, .progress = 9});
  };
  add(1, 1, Claimed), add(1, 2, Claimed);
  add(2, 1, Claimable, "1,99");
  add(3, 1, Claimed), add(3, 2, InProgress), add(3, 3, InProgress);
  add(4, 1, InProgress);
  add(5, 1, InProgress), add(5, 2, Claimable);
  GivenRows<ct_activity_battle_pass_task>(rows);
  GivenRows<ct_jump>(
      {{.id = 1, .function_id = -1, .activity_id = -1, .scene_id = -1, .ui_id = 210, .ui_para = "tab,1"}});
  StandInFor(WindowId::Mail);
  Open(details);
  Tab(2).Press("biaoqian");

  const auto task = [&](int64_t row) { return Pass().Row(row, "slider_daily"); };
  REQUIRE(Pass().RowCount("slider_daily") == 5);
  // A chain shows the task to claim, as 52 before 51, else the first unclaimed, as 32 after 31,
  // else the last, 12. Chain 2 is claimable but stands among the locked, since its unlock
  // condition is not met.
  CHECK(Each(Numbers{0, 1, 2, 3, 4}, [&](int64_t row) { return task(row).Text("res_anim/prop_anim1/item1/amount"); }) ==
        Texts{"52", "32", "41", "21", "12"});
  // The progress of 9 is cut to the goal of 4.
  CHECK(task(0).Text("res_anim/exp_label") == "4/4");
  CHECK_FALSE(task(1).Shows("res_anim/confirm_anim"));
  CHECK(task(3).Text("res_anim/unlocked_label") == "loc_task_button_unlock_1(99)");
  CHECK(task(3).Text("res_anim/exp_label") == "");
  CHECK(task(4).Skin("res_anim/confirm_anim") == "grey0");
  // Task 32 is open but has no jump, so it gets no button; 41, in row 2, has one and leads to the
  // mail.
  for (const int64_t row : {1, 3, 4}) CHECK_FALSE(task(row).HasButton("queren"));

  task(0).Press("queren");
  CHECK(Answer<Protocol2111>() == Protocol2111{eventId, 52});
  task(2).Press("queren");
  CHECK_FALSE(IsWindowShow(hub));
  CHECK(IsWindowShow(WindowId::Mail));
}

TEST_CASE_FIXTURE(BattlePassGame, "the shop offers as many as are left and can be paid, and takes their price once") {
  StandInFor(WindowId::BuyMany);
  // Given out of order on purpose of the check: the slots follow the ids, so goods 1 stand in slot
  // 0 and goods 6 in slot 5.
  GivenRows<ct_activity_battle_pass_shop>({Goods(6, 1, 0, /*price=*/0), Goods(1, 9, /*unlockLevel=*/2), Goods(2, 1),
                                           Goods(3, 0), Goods(4, -1), Goods(5, 5)});
  Open({.level = 1, .shopGoods = {{2, 1}, {5, 2}}});
  Tab(3).Press("biaoqian");
  // Despite its name, this skin marks goods whose level is not reached: they need 2, the player
  // has 1.
  CHECK(Slot(0).Skin() == "unlocked");
  CHECK(Slot(1).Skin() == "purchased");
  CHECK_FALSE(Slot(2).Shows("number_label"));
  CHECK(Slot(4).Text("number_label") == "loc_shop_limited(2,5)");
  // 20 of 30 is 66 percent when rounded down, which leaves 34 off.
  CHECK(Slot(4).Text("discount_label") == "-34%");
  Slot(0).Press("zhekou");
  Slot(1).Press("zhekou");
  CHECK_FALSE(IsWindowShow(WindowId::BuyMany));
  Slot(5).Press("queren");
  // Free goods are taken directly, one piece, without the window for the number.
  CHECK(Answer<Protocol2117>() == Protocol2117{eventId, 6, 1});

  const auto mostOf = [&](int64_t slot, int64_t diamonds) {
    SetPlayerResource(ResourceType::Diamond, diamonds);
    Slot(slot).Press("zhekou");
    return ParamsOf<BuyManyParams>().maxCount;
  };
  // A limit of 0 still allows one piece, while -1 sets no limit beyond 99. Otherwise the diamonds
  // decide: 119 pay for 5 at 20 each. With none the number stays 1, and 100 would pay for 5, but 3
  // of 5 are left.
  CHECK(mostOf(2, 9000) == 1);
  CHECK(mostOf(3, 9000) == 99);
  CHECK(mostOf(3, 119) == 5);
  CHECK(mostOf(4, 0) == 1);
  CHECK(mostOf(4, 100) == 3);
  ParamsOf<BuyManyParams>().callback(2);
  CHECK(Answer<Protocol2117>({.award = Tickets(2)}) == Protocol2117{eventId, 5, 2});
  // Two pieces at 20 are taken from the 100 set last.
  CHECK(GetPlayerResource(ResourceType::Diamond) == 60);
  CHECK(GetItemNum(ticket) == 2);
}

TEST_CASE_FIXTURE(BattlePassGame,
                  "goods whose number is chosen are bought, also when the hub has turned to another event") {
  StandInFor(WindowId::BuyMany);
  GivenRows<ct_activity_battle_pass_shop>({Goods(5, 5)});
  SetPlayerResource(ResourceType::Diamond, 100);
  Open({});
  Tab(3).Press("biaoqian");
  Slot(0).Press("zhekou");
  LeaveAndReturn();
  // The callback was handed out before the hub turned away, and must still buy for this event.
  ParamsOf<BuyManyParams>().callback(2);
  CHECK(Answer<Protocol2117>() == Protocol2117{eventId, 5, 2});
}

TEST_CASE_FIXTURE(BattlePassGame, "each price of the shop has its own icon, also where another one stood") {
  GivenRows<ct_item>({{.ID = ticket, .rich_icon = "ticket.png"}});
  auto goods = Goods(1, -1);
  // Reads goods by reference, so the changes made between the calls reach the same slot, whose
  // former icon has to give way.
  const auto icon = [&] {
    GivenRows<ct_activity_battle_pass_shop>({goods});
    Refetch({.battlePass = BattlePassDetail{}});
    return Slot(0).Picture("btn_anim/diamond_btn/icon");
  };
  Open({});
  Tab(3).Press("biaoqian");
  CHECK(icon().ends_with("diamond.png"));
  goods.cost_type = 2;
  goods.cost = ticket;
  CHECK(icon() == "ticket.png");

  ct_item withoutSmallIcon{.ID = ticket};
  withoutSmallIcon.item_icon = "item.png";
  GivenRows<ct_item>({withoutSmallIcon});
  // Without a rich_icon the item's ordinary icon is used.
  CHECK(icon() == "item.png");
}

}  // namespace
}  // namespace game
