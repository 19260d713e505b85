/*
 * Checks the dice game from the planning of a drive to the award at its end. PlanDrive is tested
 * alone, as text; the other tests open the board, throw dice through Roll and let time pass while
 * the car moves. A roll is answered with the new board at once, but the old one stays in view
 * until the drive is over and the award is shown. Most care goes to ways in which that order is
 * broken, such as a refresh, a closed window or a change of scene: the award must appear once and
 * not be lost.
 */
#include "host/small/screen/display.h"
#include "host/small/world/scenes.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_item.h"
#include "screens/events/games/board_drive.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "tables/ct_activity_rich_rank.h"
#include "tables/ct_activity_rich_task.h"
#include "tables/ct_item.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

/// The cells that are reached: "+" is collected on the way, "!" is a stop, and "b" leaves as the bulldozer.
std::string Describe(const std::vector<DriveStep>& steps) {
  std::string way;
  for (const DriveStep& step : steps) {
    // The stop mark takes precedence: a cell that is both a stop and collected shows only the "!".
    way += fmt::format("{}{}{}{}", way.empty() ? "" : " ", step.car.cell,
                       step.isStop ? "!" : (step.isCollected ? "+" : ""), step.car.isBulldozer ? "b" : "");
  }
  return way;
}

TEST_CASE("the car drives as the dice and the items on the board say") {
  using enum BoardItem;
  // A roll holds the car, the dice, the items and the bulldozer's range. A barricade ends a throw
  // early: 5 from cell 1 stops at 4, and the next die goes on from there. A bulldozer works only
  // where a throw ends, so 3 from cell 1 passes the one on cell 2. Whole laps are dropped:
  // INT64_MAX - 5 leaves 2 after division by 24, so the car goes from 5 to 7 without a step for
  // each point.
  const std::pair<BoardRoll, const char*> cases[] = {
      {{{22}, {5}}, "23 24 1 2 3!"},
      {{{1}, {1, 2}, {{3, Double}}}, "2! 3 4!"},
      {{{1}, {5, 2}, {{4, Barricade}}}, "2 3 4! 5 6!"},
      {{{1}, {2}, {{1, Barricade}}}, "2 3!"},
      {{{1}, {3}, {{2, Bulldozer}}, 6}, "2 3 4!"},
      {{{1}, {1, 2}, {{2, Bulldozer}}, 6}, "2!b 3+b 4+b 5+b 6+b 7+b 8!b 9 10!"},
      {{{1}, {1, 4}, {{2, Bulldozer}, {4, Barricade}}, 4}, "2!b 3+b 4!b 5+b 6+b 7 8!"},
      {{{4, true, 1}, {3}}, "5+b 6 7!"},
      {{{5}, {0, 1}}, "5! 6!"},
      {{{5}, {INT64_MAX - 5}}, "6 7!"},
      {{{5}, {}}, ""},
  };
  for (const auto& [roll, way] : cases) CHECK(Describe(PlanDrive(roll)) == way);
  // An item works once: on its second lap the car passes.
  CHECK(PlanDrive({{1}, {3, 22, 4}, {{2, Barricade}}}).back().car.cell == 4);

  std::string sides;
  // The skin's last character is the side: 1 for cells 2 to 9, 2 up to 13, 3 up to 21, and 4 for
  // 22 to 24 and again for cell 1, so the fourth side runs across the end of the lap.
  for (int64_t cell = 1; cell <= boardCells; ++cell) sides += GetDirectionSkin(cell).back();
  CHECK(sides == "411111111222233333333444");
}

struct MonopolyGame : PageGame {
  static constexpr int64_t die = 501, goldenDie = 502, bulldozer = 511, barricade = 512, doubler = 513;
  static constexpr WindowId reward = WindowId::CustomReward, dice = WindowId::ActivityMonopolyDice;

  MonopolyGame()
      : PageGame(WindowId::ActivityMain2, "millionaire",
                 {.module_id = ActivityType::millionaire,
                  .param1 = "0,501,1|1,502,4",
                  .param2 = "1,999|1,511|2,512|3,513",
                  .param3 = "board.ani"}) {
    std::vector<ct_activity_rich> cells;
    for (int64_t slot = 1; slot <= boardCells; ++slot)
      cells.push_back({.activity_id = eventId, .slot_id = slot, .item_id = ticket, .item_num = slot});
    // Slot 7 sits at index 6. It replaces the plain cell there with one whose reward the player
    // picks from two.
    cells[6] = {
        .activity_id = eventId, .slot_id = 7, .slot_type = 1, .slot_quality = 3, .optional_reward = "1,10|2,20"};
    GivenRows<ct_activity_rich>(cells);
    GivenRows<ct_item>({{.ID = ticket}, {.ID = die}, {.ID = goldenDie}, {.ID = barricade}, {.ID = doubler}});
    GivenTable("ct_activity_config", "id,para\n47,2\n");
    ModifyItemNum(die, 2);
  }

  // Cell 7 already has its choice, the first one, since an open choice would block every throw.
  static ActivityRecord On(int64_t cell, const codec::Map<int64_t, int64_t>& placed = {}) {
    return {.rich = RichDetail{.selected = {{7, 0}}, .index = cell, .placed = placed}};
  }
  // Puts cell n at x = 10n, which lets CarCell turn the car's position back into a number. The
  // second fetch redraws the board, so that the car takes its place among the moved cells.
  Seen OpenBoard(const ActivityRecord& details) const {
    const Seen page = OpenPage(details);
    for (int64_t cell = 1; cell <= boardCells; ++cell) Cell(cell).Node().setPosition(10.0 * cell, 0);
    Refetch(details);
    return page;
  }
  // Presses a die's button and answers with one ticket, the faces and the board after the roll.
  // The request is returned for checking; the dice window is left open unless the drive is
  // skipped.
  Protocol2114 Roll(const Numbers& faces, int64_t endCell, int64_t button = 1) const {
    Page().Press("zhuandong", {.id = button});
    return Answer<Protocol2114>({.award = Tickets(1), .rich = *On(endCell).rich, .richRollNumbers = faces});
  }
  static void CloseDialog() {
    // The back key goes to whatever is open, so the award has to be there first.
    REQUIRE(IsWindowShow(reward));
    Wait(2s);
    PressBackKey();
  }
  Seen Cell(int64_t number) const { return Page().At(fmt::format("prop_state{}", number)); }
  void TapCell(int64_t number) const { Cell(number).Press("prop"); }
  std::optional<View> ItemOn(int64_t cell) const { return View(Cell(cell).Node()).FindAdded("placed_item"); }
  int64_t CarCell() const { return static_cast<int64_t>(Page().Node("icon_car").getPosition().x / 10); }
};

TEST_CASE_FIXTURE(MonopolyGame, "no die is thrown before the optional cell has its reward, or without dice") {
  StandInFor(WindowId::TurnTableWidget);
  // Here no choice is recorded for cell 7, unlike in On, and this is what stops the throw.
  const Seen page = OpenBoard({.rich = RichDetail{.index = 1}});
  CHECK(Cell(7).Skin("prop_anim") == "insert");
  CHECK(Cell(7).Picture("prop_anim/insert_base") == "ui_package/pack_dikuang4.png");
  page.Press("zhuandong", {.id = 1});
  CHECK(LastToast() == "loc_choose_title");

  TapCell(7);
  // Choices count from 0: 1 is the second entry of "1,10|2,20", hence the amount of 20 below.
  ParamsOf<TurnTableWidgetParams>().callBack({1}, [] { CloseWindow(WindowId::TurnTableWidget); });
  const Protocol2118 choice = Answer<Protocol2118>();
  CHECK(choice.id == 7);
  CHECK(choice.index == 1);
  CHECK(Cell(7).Text("prop_anim/amount").ends_with("20"));
  CHECK_FALSE(Cell(7).Shows("prop_anim/reddot"));

  // A throw with the golden die costs 4 of them. The price is red with none in the bag, and white
  // once there are 4, without a new fetch.
  CHECK(page.Text("turn_anim2/btn_label").ends_with("{C=#ff201a}x4"));
  page.Press("zhuandong", {.id = 2});
  CHECK(WaitingRequests().empty());
  ModifyItemNum(goldenDie, 4);
  CHECK(page.Text("turn_anim2/btn_label").ends_with("{C=#ffffff}x4"));
}

TEST_CASE_FIXTURE(MonopolyGame, "the roll is replayed on the old board, and the new one is drawn after the award") {
  ModifyItemNum(goldenDie, 5);
  // The first die takes the car from 23 to the bulldozer on 24, which carries it over 1 and 2; the
  // second die brings it to 3.
  const Seen page = OpenBoard(On(23, {{24, bulldozer}, {1, doubler}}));
  CHECK(ItemOn(24)->Node().getFile() == "anniversary1_millionaire_icon_bulldozer.ani");
  CHECK(Roll({1, 1}, 3, /*button=*/2).type == 1);
  CHECK(GetItemNum(goldenDie) == 1);
  CHECK(GetItemNum(die) == 2);
  CHECK(CarCell() == 23);
  REQUIRE(IsWindowShow(dice));
  PressBackKey();

  Wait(1100ms);
  CHECK(page.Node("icon_car").getFile() == "anniversary1_millionaire_icon_bulldozer.ani");
  CHECK(page.Skin("icon_car") == "F4");
  CHECK_FALSE(ItemOn(24));
  // While the car drives the buttons are dead: skip does not switch, and another throw sends no
  // request.
  for (const char* button : {"skip", "xinxi", "paihang"}) page.Press(button);
  page.Press("zhuandong", {.id = 1});
  CHECK(WaitingRequests().empty());
  CHECK(page.Skin("skip_anim") == "not_activation");
  Wait(1s);
  CHECK(page.Skin("icon_car") == "F1");
  CHECK(Cell(1).Skin() == "award");
  // The doubler stays on cell 1 although the car has passed, because the old board is still shown.
  // It goes when the award is closed and the new board is drawn.
  CHECK(ItemOn(1));
  CHECK_FALSE(IsWindowShow(reward));

  Wait(2200ms);
  CHECK(page.Node("icon_car").getFile() == "anniversary1_millionaire_icon_car.ani");
  CHECK(Cell(3).Skin() == "award");
  CloseDialog();
  CHECK(CarCell() == 3);
  CHECK(Cell(3).Skin() == "ordinary");
  CHECK_FALSE(ItemOn(1));
  // The cells' own amounts are only for show here; the bag gets the one ticket that the answer
  // awards.
  CHECK(GetItemNum(ticket) == 1);
}

TEST_CASE_FIXTURE(MonopolyGame, "however a roll ends, its award is shown once and the page is free") {
  OpenBoard(On(1));
  int64_t diceLeft = 1;
  SUBCASE("skipped") {
    Page().Press("skip");
    CHECK(Page().Skin("skip_anim") == "activation");
    Roll({6}, 7);
    CHECK_FALSE(IsWindowShow(dice));
  }
  SUBCASE("cut short by a refresh") {
    Roll({6}, 7);
    PressBackKey();
    Wait(1500ms);
    // The fetched board ends the drive: the car jumps to 7 and the award follows without the rest
    // of the way.
    Refetch(On(7));
    CHECK(CarCell() == 7);
  }
  SUBCASE("refreshed behind the dice") {
    Roll({6}, 7);
    Refetch(On(7));
    Seen(dice).Press("*");
  }
  SUBCASE("late, while the player reads the rules") {
    Page().Press("zhuandong", {.id = 1});
    Wait(requestTimeout);
    Page().Press("xinxi");
    Answer<Protocol2114>({.award = Tickets(1), .rich = *On(7).rich, .richRollNumbers = {6}});
  }
  // Neither the refusal nor an answer without faces counts as a throw: both dice remain and the
  // car stays on 1. The award that came with the answer is shown all the same.
  SUBCASE("refused, and then answered without dice") {
    Page().Press("zhuandong", {.id = 1});
    Refuse<Protocol2114>();
    Roll({}, 7);
    CHECK(ReadActivity(eventId).rich->index == 1);
    diceLeft = 2;
  }
  CloseDialog();
  // Gives any drive still running the time to end, so that a late step or a second award would
  // show up in the checks below.
  Wait(10s);
  CHECK(CarCell() == ReadActivity(eventId).rich->index);
  CHECK(GetItemNum(die) == diceLeft);
  Refetch(On(7));
  CHECK_FALSE(IsWindowShow(reward));
  Page().Press("zhuandong", {.id = 1});
  CHECK(WaitingRequests() == Numbers{2114});
}

TEST_CASE_FIXTURE(MonopolyGame, "whoever leaves during the drive sees the award on his way out, once") {
  OpenBoard(On(1));
  Roll({6}, 7);
  PressBackKey();
  CloseWindow(hub);
  CloseDialog();
  OpenBoard(On(7));
  CHECK_FALSE(IsWindowShow(reward));
}

TEST_CASE_FIXTURE(MonopolyGame, "the award of a drive that ends with its scene is shown back at the board, once") {
  OpenBoard(On(1));
  Roll({6}, 7);
  // Neither scene may show the award. It is kept until the board is open again.
  for (const auto scene : {host::SCENE_TYPE::SCENE_WORLD_MAP, host::SCENE_TYPE::SCENE_MAIN_CITY}) {
    host::small::EnterScene(scene);
    CHECK_FALSE(IsWindowShow(reward));
  }
  OpenPage(On(7));
  CloseDialog();
  Refetch(On(7));
  CHECK_FALSE(IsWindowShow(reward));
}

TEST_CASE_FIXTURE(MonopolyGame, "the resource bar counts the dice of the event") {
  GivenRows<ct_item>({{.ID = ticket}, {.ID = die}, {.ID = goldenDie}});
  OpenBoard(On(1));
  CHECK(Seen(WindowId::ResourcesBar).Text("right_top/millionaire_dice_anim/numLabel") == "2");
}

TEST_CASE_FIXTURE(MonopolyGame, "a bar that cannot count the dice does not hold the award of a roll back") {
  host::small::LayoutNode("res_collect_icon_hud_line.ani", "right_top/millionaire_dice_anim").isMissing = true;
  OpenBoard(On(1));
  Roll({6}, 7);
  Refetch(On(7));
  CHECK(IsWindowShow(reward));
  // Proves that the bar really failed, and also takes the expected errors out of the record.
  CHECK_FALSE(TakeErrors().empty());
}

TEST_CASE_FIXTURE(MonopolyGame, "a roll that is answered when the hub has closed shows its award at once") {
  OpenBoard(On(1)).Press("zhuandong", {.id = 1});
  Wait(requestTimeout);
  CloseWindow(hub);
  bool isOpenAnew = false;
  SUBCASE("for good") {}
  SUBCASE("and is open anew, with the board of before") {
    OpenBoard(On(1));
    isOpenAnew = true;
  }
  Answer<Protocol2114>({.award = Tickets(1), .rich = *On(7).rich, .richRollNumbers = {6}});
  CHECK(IsWindowShow(reward));
  if (!isOpenAnew) return;
  // The reopened page was drawn from the record before the roll, so it fetches again, and only
  // that answer moves the car to 7.
  AnswerHub(On(7));
  CHECK(CarCell() == 7);
}

TEST_CASE_FIXTURE(MonopolyGame, "one item of each kind can be put on an empty cell") {
  ModifyItemNum(barricade, 2);
  ModifyItemNum(doubler, 1);
  const Seen page = OpenBoard(On(1, {{5, doubler}}));
  // Button 1 offers the barricade, two of which are in the bag, and button 2 the doubler, which
  // already lies on cell 5. Nothing was given for button 3.
  const auto choose = [&](int64_t button) { page.Press("icon", {.id = button}); };
  choose(3);
  CHECK(LastToast() == "loc_commander_item_not_enough");
  choose(2);
  CHECK(LastToast() == "loc_activity_rich_same_item_tips");
  choose(1);
  choose(1);
  CHECK(Cell(4).Skin() == "ordinary");

  choose(1);
  CHECK(page.Shows("icon_anim1/select"));
  // A tap on the occupied cell sends nothing and takes the mark off the button, but the choice
  // stands: cell 4 is still on offer, and the next tap places the barricade.
  TapCell(5);
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(page.Shows("icon_anim1/select"));
  CHECK(Cell(5).Skin() == "unlocked");
  CHECK(Cell(4).Skin() == "select");
  TapCell(4);
  const Protocol2131 placing = Answer<Protocol2131>();
  CHECK(placing.slot == 4);
  CHECK(placing.itemId == barricade);
  CHECK(page.Text("icon_anim1/number_label") == "1");
  CHECK(ItemOn(4)->Node().getFile() == "anniversary1_millionaire_icon_barricade.ani");
  CHECK(Cell(5).Skin() == "ordinary");

  // The barricade just placed counts without a fetch: the 6 would lead to cell 7, but the car
  // stops on 4.
  Roll({6}, 4);
  PressBackKey();
  Wait(3200ms);
  CHECK(CarCell() == 4);
  CHECK(IsWindowShow(reward));
}

TEST_CASE_FIXTURE(MonopolyGame, "the box shows the next reward for the score, and the strip that of the first place") {
  GivenRows<ct_activity_rich_task>({{.id = 1, .activity_id = eventId, .score = 10, .order = 1},
                                    {.id = 2, .activity_id = eventId, .score = 30, .order = 2}});
  GivenRows<ct_activity_rich_rank>(
      {{.id = 1, .activity_id = eventId, .rank_range = 1, .rank = "1,1", .res_reward = "11,5", .item_reward = "501,1"},
       {.id = 2, .activity_id = eventId, .rank_range = 1, .rank = "2,9", .res_reward = "11,1"}});
  const Seen page = OpenPage(On(1));
  CHECK(page.RowCount("slider_ranking_award") == 2);
  // The goal is the first one not yet claimed: 10 at a score of 9, 30 once the first is claimed.
  // With both claimed it stays at 30, and the dot is lit only when a goal is reached and
  // unclaimed.
  const std::tuple<int64_t, Numbers, int64_t, bool> cases[] = {
      {9, {}, 10, false}, {10, {}, 10, true}, {29, {1}, 30, false}, {40, {1, 2}, 30, false}};
  for (const auto& [score, claimed, goal, isLit] : cases) {
    Refetch({.rich = RichDetail{.score = score, .claimed = claimed}});
    CHECK(page.Text("box_anim/name_label") == fmt::format("loc_activity_rich_score_reward({},{})", score, goal));
    CHECK(page.Shows("box_anim/reddot") == isLit);
  }
}

}  // namespace
}  // namespace game
