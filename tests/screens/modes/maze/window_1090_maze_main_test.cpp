/*
 * Plays the maze's main window on a small board of eight cells, together with the tip that opens
 * from a cell. A test opens the view and answers request 4401 with a layer. It then taps boxes,
 * pulls the tip's knob and either answers requests 4402 and 4403 or has the server send changed
 * cells. Message 24401 changes cells of the layer at hand, while 24402 makes the window fetch the
 * next one. Cell numbers and boxes recur from layer to layer, so several tests check that nothing
 * of the old layer clings to the new.
 */
#include "core/timeutils.h"
#include "host/small/library.h"
#include "host/small/screen/display.h"
#include "host/small/sound.h"
#include "screens/modes/maze/maze_openers.h"
#include "screens/modes/maze/window_1091_maze_tip.h"
#include "tests/records/modes/maze_game.h"

namespace game {
namespace {

namespace small = host::small;
using namespace MazeCellType;

/// Layer 4 has two rows:  1 2 3 4    entrance  monster  boss    exit
///                        5 6 7 8    ground    rock     shovel  ground
struct MazeWindow : MazeGame {
  MazeWindow() {
    // Blows are told apart by the name of who struck them, so the player needs the name that
    // Change uses by default.
    small::player.name = "Alice";
    // The columns are the cell's number, its column, its row and its type, so cell 7 is in column
    // 2 of row 1.
    GivenRows<ct_maze_data>("ct_maze_data4", {{1, 0, 0, enter},
                                              {2, 1, 0, monster1},
                                              {3, 2, 0, monster3},
                                              {4, 3, 0, MazeCellType::exit},
                                              {5, 0, 1, kongdi},
                                              {6, 1, 1, rock},
                                              {7, 2, 1, shovel},
                                              {8, 3, 1, kongdi}});
    GivenRows<ct_maze_map_cell>({{.cell_id = "1,2,3,4,5,6,7,8", .id = 9}});
    GivenRows<ct_maze>({{.id = enter},
                        {.id = MazeCellType::exit},
                        {.id = monster1, .name = "rat", .des = "hurts", .hp = 12, .cost_type = 2, .reduce_boss_hp = 4},
                        {.id = monster3, .name = "boss", .cost_type = 2},
                        {.id = rock, .name = "rock", .des = "hard", .hp = 8},
                        {.id = kongdi},
                        {.id = block1, .name = "slab", .cost_hp = 2},
                        {.id = shovel, .name = "shovel", .hp = 1, .item_skin = "spade"},
                        {.id = detector, .name = "detector"},
                        {.id = map, .name = "map"}});
  }

  static MazeMemberRecord Energies(int64_t moves, int64_t attacks) {
    // Both times are now, so no energy has grown back yet and the numbers are shown as given.
    return {moves, attacks, timeutils::Now(), timeutils::Now()};
  }
  // Puts the cells into the reply by their numbers and sends it as layer 4 on map 9. A test that
  // passes a reply of its own loses the default energies of 5 and 7 and has to name them if it
  // needs them.
  static Seen Open(const std::vector<MazeCellRecord>& cells, Protocol4401Reply layer = {.mineData = Energies(5, 7)}) {
    for (const MazeCellRecord& cell : cells) layer.cells[cell.dataId] = cell;
    layer.id = 4;
    layer.mapId = 9;
    OpenMazeView();
    Answer<Protocol4401>(layer);
    return Seen(WindowId::MazeMain);
  }
  // The position is row first, then column: cell 2, in column 1 of row 0, is box 0_1.
  static Seen Box(const char* position) { return Seen(WindowId::MazeMain).At(std::string("map_anim/box") + position); }
  static void Change(const MazeCellRecord& cell, const char* actor = "Alice") {
    ServerSends(24401, Message24401{.cells = {cell}, .player = PlayerSummary{.name = actor}});
  }
  // Pulls sideways by the distance, to the left if it is negative. The tip has to be open, as the
  // drag is aimed at its node.
  static void PullKnob(double distance) {
    const Seen tip(WindowId::MazeTip);
    small::DragScreen({100, 100}, {100 + distance, 100}, {&tip.Node(), "tuodong"});
  }
};

TEST_CASE_FIXTURE(MazeWindow, "the board shows what is uncovered or seen through, with one bar for its hit points") {
  const std::vector<MazeCellRecord> cells = {{1}, {2, 3}, {.dataId = 8, .clear = true}};
  const Seen window = Open(cells);
  // Draws the board a second time, which must reuse the bar of hit points and not add another one;
  // the count of the children below checks that.
  PushEvent(EVENT_TYPE::e_event_type_maze_update_ui);
  CHECK(Box("0_1").Text("hit_points/number_label") == "3/12");
  // 3 of 12 hit points fill a quarter of the bar.
  CHECK(Box("0_1").Node("hit_points/exp_progress").getContentSize().width == small::defaultNodeSize.width / 4);
  CHECK(std::ranges::count(Box("0_1").Node().getChildren(), "hit_points", &host::engine::Node::getName) == 1);
  CHECK(Box("1_0").Skin("slabstone_anim") == "green");
  CHECK(Box("1_2").Animation() == "detector");
  CHECK_FALSE(Box("1_3").Shows("obstacle_anim"));
  CHECK_FALSE(Box("0_2").Says("/"));
  CHECK_FALSE(window.Shows("icon_anim1"));

  Open(cells, {.itemId = {shovel, detector, map, rock}});
  // The boss is still covered, and its bar appears now that the layer's items are held; without
  // them its box said nothing.
  CHECK(Box("0_2").Text("hit_points/number_label") == "400/400");
  CHECK(Box("0_2").Skin("hit_points") == "boss");
  CHECK(window.Skin("icon_anim1") == "spade");
  CHECK(window.Text("icon_anim3/name_label") == "map");
  window.At("icon_anim1").Press("icon");
  CHECK(Seen(WindowId::MazeTip).Animation() == "desc");
  CHECK(Seen(WindowId::MazeTip).Node("node").getAnchorPoint().x == 1);
}

TEST_CASE_FIXTURE(MazeWindow, "only a green slab is lifted, and only one that is blocked makes a noise") {
  const Seen window = Open({{1}, {2, 3}, {5}});
  // Cell 8 touches nothing uncovered, so its slab gives the hint in silence. Cell 6 lies next to
  // the open cell 5 but also next to the living monster, which blocks it, and that gives the noise
  // as well.
  Box("1_3").Press("shiban");
  CHECK(small::sounds.effects.empty());
  Box("1_1").Press("shiban");
  CHECK(small::sounds.HasPlayed(host::ENUM_SOUND_INDEX::MUSIC_DROP_BUILD_FAIL));
  CHECK(small::toasts.Texts() == Texts(2, "loc_maze_position_locked_tips"));

  // With the monster gone the same slab can be lifted. That costs the 2 that the slab's row names.
  Change({.dataId = 2, .clear = true});
  Box("1_1").Press("shiban");
  CHECK(Seen(WindowId::MazeTip).Animation() == "single");
  Seen(WindowId::MazeTip).Press("queren");
  CHECK(Answer<Protocol4402>().dataId == 6);
  CHECK(LastToast() == "loc_maze_remove_succ_tips(slab)");
  CHECK(window.Text("collect_tips/word_anim/tips_label") == "loc_maze_act_cost_tips(2)");
}

TEST_CASE_FIXTURE(MazeWindow, "the tip offers what both the hit points and the right energy allow") {
  const Seen window = Open({{2, 3}, {6, 8}, {7, 1}});
  Box("1_1").Press("obstacle");
  const Seen tip(WindowId::MazeTip);
  // The rock has 8 hit points, but there are 5 moves, so 5 is the most that can be spent.
  CHECK(tip.Text("multiple_label") == "loc_maze_multi_act1/5");
  CHECK(tip.Text("desc_label") == "hard");
  TouchOutside();
  CHECK(Box("1_1").Shows("obstacle_anim"));

  Box("0_1").Press("obstacle");
  CHECK(tip.Text("desc_label") == "hurts(4)");
  PullKnob(130);
  // For the monster the bound comes from the other side: 7 attacks are there, but it has 3 hit
  // points.
  CHECK(tip.Text("multiple_label") == "loc_maze_multi_act2/3");
  PullKnob(200);
  CHECK(tip.Text("btn_consume_anim/btn_label") == "{T=rich/btn_consume_12_boom.png}x3");
  tip.Press("queren");
  CHECK(Answer<Protocol4403>({.mineData = Energies(0, 4)}).costValue == 3);
  CHECK(window.Text("collect_tips/word_anim/tips_label") == "loc_maze_atk_cost_tips(3)");

  // The last reply left no moves, so the knob has nothing to choose from and stays in its place,
  // and the button answers with a hint instead of a request.
  Box("1_1").Press("obstacle");
  PullKnob(-50);
  CHECK(tip.Node("slider_anim").getPosition().x == 136);
  tip.Press("queren");
  CHECK(LastToast() == "loc_maze_act_power_not_enough_tips");
  CHECK(WaitingRequests().empty());
  TouchOutside();

  Box("1_2").Press("obstacle");  // an item takes no energy here
  CHECK(tip.Text("btn_consume_anim/btn_label") == "loc_maze_pickup");
  tip.Press("queren");
  CHECK(Answer<Protocol4403>().dataId == 7);
}

TEST_CASE_FIXTURE(MazeWindow, "no more energy goes into a monster than the allies have left of it") {
  Open({{2, 3}});
  // The full 3 is chosen while the monster still has 3 hit points, and the allies' blow arrives
  // before the button is pressed. The amount therefore has to be checked again at the press.
  const auto strikeAfterAllies = [](int64_t hitPoints) {
    Box("0_1").Press("obstacle");
    PullKnob(200);
    Change({2, hitPoints});
    Seen(WindowId::MazeTip).Press("queren");
  };
  strikeAfterAllies(1);
  // Three were chosen and one hit point is left, so one is spent. With none left nothing may be
  // sent.
  CHECK(Answer<Protocol4403>({.mineData = Energies(5, 5)}).costValue == 1);
  strikeAfterAllies(0);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MazeWindow, "a tip acts on no cell of another layer, which the alliance reached unheard") {
  // Layer 5 has a cell 2 of the same type in the same place, so neither number nor position gives
  // the change away.
  GivenRows<ct_maze_data>("ct_maze_data5", {{2, 1, 0, monster1}});
  GivenRows<ct_maze_map_cell>({{.cell_id = "2", .id = 1}, {.cell_id = "1,2,3,4,5,6,7,8", .id = 9}});
  Open({{2, 3}});
  Box("0_1").Press("obstacle");
  // No message 24402 has come; the new layer is first seen in the reply fetched after the
  // connection is back.
  PushEvent(loadingQueueFinished);
  Answer<Protocol4401>({.id = 5, .mapId = 1, .cells = {{2, {2, 3}}}, .mineData = Energies(5, 7)});
  // The tip may either be closed by now or still be open and refuse to act; both are right as long
  // as no request goes out.
  if (IsWindowShow(WindowId::MazeTip)) Seen(WindowId::MazeTip).Press("queren");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MazeWindow, "the tip opens away from the board's edges, as high as what it shows") {
  // Cell 90 is far to the right in the top row, and cell 91 is further left and two rows down.
  AddRows<ct_maze_data>("ct_maze_data4", {{90, 9, 0, rock}, {91, 7, 2, rock}});
  for (const char* node : {"slider_anim/slider_btn", "btn_consume_anim/btn_consume"})
    small::LayoutNode("reichtreasure_tips.ani", node).size = host::Size{20, 20};
  Open({});
  // Both tips get the same position, so the side they open to must come from the cell and not from
  // the point.
  OpenWindow(MazeTipParams{.cellType = rock, .position = {200, 100}, .cellId = 90, .maxEnergy = 4});
  const Seen tip(WindowId::MazeTip);
  const auto heightOf = [&](const char* label) { return tip.Node(label).m_realSize.height; };
  const double texts = heightOf("name_label") + heightOf("desc_label");
  CHECK(tip.Node("node").getAnchorPoint().x == 1);
  CHECK(tip.Node("node").getAnchorPoint().y == 1);
  // The slider's and the consume button at 20 each make the 40, and the gaps add 50. The slab's
  // tip further down has no slider and no line for the amount, so it has one button and 35 of
  // gaps.
  CHECK(tip.Node("node").getContentSize().height == texts + 40 + heightOf("multiple_label") + 50);
  CHECK(tip.Node("slider_anim").getPosition().y > tip.Node("btn_consume_anim").getPosition().y);

  OpenWindow(MazeTipParams{.cellType = block1, .position = {200, 100}, .cellId = 91});
  CHECK(tip.Node("node").getAnchorPoint().x == 0);
  CHECK(tip.Node("node").getAnchorPoint().y == 0);
  CHECK(tip.Node("node").getContentSize().height == heightOf("name_label") + heightOf("desc_label") + 20 + 35);
}

TEST_CASE_FIXTURE(MazeWindow, "the exit takes the alliance on once the boss is dead") {
  const Seen window = Open({{4}});
  // The exit is uncovered but leads nowhere while the boss lives, and the tap sends nothing.
  Box("0_3").Press("obstacle");
  CHECK(LastToast() == "loc_maze_kill_boss_tips");
  Change({3, 0});
  CHECK(Box("0_2").Animation() == "open_boss");
  CHECK(Box("0_3").Animation("obstacle_anim") == "effect");
  Box("0_3").Press("obstacle");
  CHECK(Answer<Protocol4403>().costValue == 0);

  // In layer 5 a rock lies where the exit was, so the same box must now open a tip and not ask to
  // move on.
  GivenRows<ct_maze_data>("ct_maze_data5", {{1, 3, 0, rock}});
  AddRows<ct_maze_map_cell>({{.cell_id = "1", .id = 10}});
  ServerSends(24402, Message24402{});
  Answer<Protocol4401>({.id = 5, .mapId = 10, .cells = {{1, MazeCellRecord{1, 2}}}});
  CHECK(window.Text("back_anim/btn_label") == "loc_maze_layer(5)");
  Box("0_3").Press("obstacle");
  CHECK(Seen(WindowId::MazeTip).Text("name_label") == "rock");
}

TEST_CASE_FIXTURE(MazeWindow, "the boss of a new layer is up where the last one has died") {
  Open({{3, 400}});
  Change({3, 0});
  // The animation of death is left on the box, and the boss of layer 5 comes into that same box.
  // It has to be shown again and set back to idle.
  CHECK(Box("0_2").Animation("obstacle_anim") == "dead");

  GivenRows<ct_maze_data>("ct_maze_data5", {{1, 2, 0, monster3}});
  AddRows<ct_maze_map_cell>({{.cell_id = "1", .id = 10}});
  ServerSends(24402, Message24402{});
  Answer<Protocol4401>({.id = 5, .mapId = 10, .cells = {{1, MazeCellRecord{1, 500}}}});
  CHECK(Box("0_2").Shows("obstacle_anim"));
  CHECK(Box("0_2").Animation("obstacle_anim") == "idle");
}

TEST_CASE_FIXTURE(MazeWindow,
                  "the next layer is asked for until it has come, as its cells have the numbers of the last") {
  const Seen window = Open({{2, 3}});
  ServerSends(24402, Message24402{});
  Refuse<Protocol4401>();
  // A refused request is repeated after a pause, which is over within these 11 seconds.
  Wait(11s);
  GivenRows<ct_maze_data>("ct_maze_data5", {{2, 1, 0, monster1}});
  AddRows<ct_maze_map_cell>({{.cell_id = "2", .id = 10}});
  // Cell 2 exists in both layers, so having data for it does not show that the new layer has come.
  // Once it has, the asking must stop, which the minute of silence below confirms.
  Answer<Protocol4401>({.id = 5, .mapId = 10, .cells = {{2, {2, 7}}}, .mineData = Energies(5, 7)});
  CHECK(window.Text("back_anim/btn_label") == "loc_maze_layer(5)");
  Wait(1min);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MazeWindow, "a blow is told with the name of who has struck it") {
  const struct {
    MazeCellRecord after;
    const char *box, *actor, *toast, *loss;
  } cases[] = {
      {{2, 1}, "0_1", "Alice", "loc_maze_atk_succ_tips(rat)", "loc_maze_hp_cost_tips(2)"},
      {{2, 0}, "0_1", "Alice", "loc_maze_atk_tips(rat)", "loc_maze_hp_cost_tips(3)"},
      {{2, 1}, "0_1", "Carol", "loc_maze_other_atk_succ_tips(Carol,rat)", "loc_maze_hp_cost_tips(2)"},
      {{2, 0}, "0_1", "Carol", "loc_maze_other_atk_tips(rat,Carol)", "loc_maze_hp_cost_tips(3)"},
      {{6, 7}, "1_1", "Alice", "loc_maze_remove_tips(rock)", "loc_maze_stone_cost_tips(1)"},
      {{6, 0}, "1_1", "Carol", "loc_maze_other_remove_succ_tips(Carol,rock)", "loc_maze_stone_cost_tips(8)"},
  };
  for (const auto& [after, box, actor, toast, loss] : cases) {
    // Each case starts from a fresh layer with 3 and 8 hit points, since the loss shown is the
    // difference: a monster going from 3 to 1 has lost 2.
    Open({{2, 3}, {6, 8}});
    Change(after, actor);
    CHECK(LastToast() == toast);
    CHECK(Box(box).Text("obstacle_anim/word_anim/tips_label") == loss);
    CHECK(Box(box).Animation("obstacle_anim") == (after.cellRemainHp > 0 ? "effect" : "dead"));
    CHECK(Box(box).Shows("mask") == (after.cellRemainHp == 0));
    // A change that has been shown must be taken off the list, or the next update would tell it
    // again.
    CHECK(gDataMaze.updateCells.empty());
  }
}

TEST_CASE_FIXTURE(MazeWindow, "the reply to a blow leaves its animation alone") {
  Open({{2, 3}});
  RequestOperateCell(2, 1);
  Change({2, 2});
  // The change comes before the reply here. The reply has new energies to show, and redrawing the
  // whole board for them would cut the blow's animation short.
  Answer<Protocol4403>({.mineData = Energies(5, 6)});
  CHECK(Box("0_1").Animation("obstacle_anim") == "effect");
}

TEST_CASE_FIXTURE(MazeWindow,
                  "what is killed or taken goes once it has been seen to go, and cannot be tapped any more") {
  Open({{2, 3}, {6, 8}, {7, 1}});
  for (const auto& [cell, box] : {std::pair{2, "0_1"}, {6, "1_1"}, {7, "1_2"}}) {
    Change({.dataId = cell, .clear = true});
    // The cell is already cleared but its picture is still fading, so the tap hits something
    // visible and must do nothing.
    Box(box).Press("obstacle");
    CHECK_FALSE(IsWindowShow(WindowId::MazeTip));
    CHECK(Box(box).Shows("obstacle_anim"));
    // Rounded up to whole milliseconds, so that the wait is never shorter than the animation.
    Wait(std::chrono::ceil<milliseconds>(small::animationTime));
    CHECK_FALSE(Box(box).Shows("obstacle_anim"));
    CHECK_FALSE(Box(box).Shows("mask"));
  }
}

TEST_CASE_FIXTURE(MazeWindow, "a tip closes with the layer that its cell belongs to") {
  Open({{2, 3}});
  Box("0_1").Press("obstacle");
  CHECK(IsWindowShow(WindowId::MazeTip));
  PushEvent(EVENT_TYPE::e_event_type_maze_reset_ui);
  CHECK_FALSE(IsWindowShow(WindowId::MazeTip));
}

TEST_CASE_FIXTURE(MazeWindow, "a maze that is passed or being settled has no board, and changes wait") {
  const Seen window = Open({{2, 3}}, {.passTime = 90s});
  CHECK(window.Text("pass_label") == "loc_maze_complete(00:01:30)");
  Change({2, 1});
  // Without a board there is nothing to play the change on, so it is kept in the list and no toast
  // is shown.
  CHECK(gDataMaze.updateCells.size() == 1);
  CHECK(small::toasts.empty());

  // The settlement began a second ago and lasts 11, so 10 seconds are left.
  Open({}, {.settleTiming = TimingRecord{timeutils::ServerTime() - 1s, 11s}});
  CHECK(window.Text("pass_label") == "loc_maze_settlement(00:00:10)");
  CHECK(window.Skin("map_anim") == "pass");
  CHECK_FALSE(window.Shows("right_bottom"));
  Wait(3s);
  CHECK(window.Text("pass_label") == "loc_maze_settlement(00:00:07)");
}

TEST_CASE_FIXTURE(MazeWindow, "the settlement begins and ends under the player's eyes, and the next maze follows") {
  // It begins in 2 seconds and ends after 12. Four seconds on, 8 are left; after 9 more it is over
  // and the window asks for the next maze by itself.
  const Seen window = Open({{2, 3}}, {.settleTiming = TimingRecord{timeutils::ServerTime() + 2s, 10s}});
  Wait(4s);
  CHECK(window.Skin("map_anim") == "pass");
  CHECK(window.Text("pass_label") == "loc_maze_settlement(00:00:08)");
  Wait(9s);
  Refuse<Protocol4401>();
  Wait(11s);
  Answer<Protocol4401>({.id = 4, .mapId = 9, .cells = {{2, {2, 5}}}, .mineData = Energies(5, 7)});
  CHECK(window.Skin("map_anim") == "ordinary");
  CHECK(Box("0_1").Text("hit_points/number_label") == "5/12");
  Wait(1min);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MazeWindow, "an energy counts down to its next point, and stops at its cap") {
  const seconds now = timeutils::Now();
  // A move grows back in 30 minutes and an attack in an hour, and both times are set so that 2
  // seconds are left. Then the attacks reach their cap of 10 and lose the countdown, while the
  // moves go from 3 to 4 of 20 and start another 30 minutes.
  const Seen window = Open({}, {.mineData = MazeMemberRecord{3, 9, now - 30min + 2s, now - 1h + 2s}});
  CHECK(window.Text("collect_tips/detonator_label") == "loc_maze_atk_power(9,10,00:00:02,1)");
  Wait(2s);
  CHECK(window.Text("collect_tips/detonator_label") == "loc_maze_atk_power_max(10,10)");
  CHECK(window.Text("collect_tips/shovel_label") == "loc_maze_act_power(4,20,00:30:00,1)");
}

TEST_CASE_FIXTURE(MazeWindow, "the board follows a finger within its reach, on each axis by itself") {
  const Seen window = Open({});
  const auto isAt = [&](double x, double y) {
    const host::Point at = window.Node("map_anim").getPosition();
    return at.x == x && at.y == y;
  };
  small::BeginTouch({100, 100});
  // So small a movement still counts as a tap and leaves the board where it is.
  small::MoveTouch({103, 97});
  CHECK(isAt(0, 0));
  // The distance is measured from where the touch began. 75 to the side is too far, so that axis
  // does not move at all, while the 20 upwards are taken.
  small::MoveTouch({175, 120});
  CHECK(isAt(0, 20));
  // Now 74 to the side is just within reach, and it is the 60 upwards that are too far, so the
  // earlier 20 stays.
  small::MoveTouch({174, 160});
  CHECK(isAt(74, 20));
  small::EndTouch();
  // A new touch goes on from where the board lies: 74 - 20 = 54.
  small::DragScreen({400, 200}, {380, 200});
  CHECK(isAt(54, 20));
  Open({});
  CHECK(isAt(0, 0));
}

TEST_CASE_FIXTURE(MazeWindow, "the maze has its own music, and a build for reviewers stays in it") {
  bool& isAudit = small::library.isAuditVersion;
  // The test body runs once for each subcase, and the flag has to be set before the window is
  // opened.
  SUBCASE("for players") {}
  SUBCASE("for reviewers") { isAudit = true; }
  const Seen window = Open({});
  CHECK(small::sounds.music == ENUM_SOUND_INDEX::sound_maze_bg);
  CHECK(window.HasButton("detonator") == isAudit);
  CHECK(window.Shows("log_anim") == !isAudit);
  // For players this leaves the maze and its music. With the flag set the same press changes
  // nothing.
  window.Press("fanhui");
  CHECK(IsWindowShow(WindowId::MazeMain) == isAudit);
  CHECK((small::sounds.music == ENUM_SOUND_INDEX::sound_maze_bg) == isAudit);
}

}  // namespace
}  // namespace game
