/*
 * Tests the bingo board at two levels: first the pure calculation of lines from a set of done
 * cells, then the page that draws them and hands out rewards. The page's fixture lays out a board
 * of 16 tasks and nine rewards, one for each possible number of lines. Records of the event supply
 * the task states or the line count, and the tests read skins, tips and claims.
 */
#include "records/player/item_kinds.h"
#include "screens/events/games/bingo_lines.h"
#include "tables/ct_activity_task_bingo.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

// Cells are numbered 1 to 16, row by row. The nine groups are four rows, four columns and the
// diagonal 1, 6, 11, 16; the other diagonal, 4, 7, 10, 13, yields nothing. Cells 4 and 5 follow
// each other but lie in different rows, so they are not joined.
TEST_CASE("rows, columns and one diagonal are lines") {
  // For each line its three joins, and a "!" when it is complete.
  const std::pair<std::set<int64_t>, const char*> cases[] = {
      {{1, 2}, "x.. ... ... ... ... ... ... ... ... "},
      {{1, 5}, "... ... ... ... x.. ... ... ... ... "},
      {{4, 5}, "... ... ... ... ... ... ... ... ... "},
      {{4, 7, 10, 13}, "... ... ... ... ... ... ... ... ... "},
      {{1, 6, 11, 16}, "... ... ... ... ... ... ... ... xxx!"},
      {{4, 8, 12, 13, 15, 16}, "... ... ... ..x ... ... ... xxx!... "},
      {{5, 6, 7, 8}, "... xxx!... ... ... ... ... ... ... "},
  };
  for (const auto& [done, expected] : cases) {
    std::string lines;
    for (const BingoLine& line : GetBingoLines(done)) {
      for (const bool isJoined : line.joins) lines += isJoined ? 'x' : '.';
      lines += line.isComplete ? '!' : ' ';
    }
    CHECK(lines == expected);
  }
}

struct BingoGame : PageGame {
  static constexpr int64_t heroItem = 509;
  static constexpr WindowId tip = WindowId::FloatingLayer;

  BingoGame()
      : PageGame(WindowId::ActivityMain2, "bingo_task",
                 {.module_id = ActivityType::bingo,
                  .param1 = "501,1|501,2|501,3|501,4|501,5|501,6|501,7|501,8|509,1",
                  .param3 = "bingo.ani"}) {
    std::vector<ct_activity_task_bingo> tasks;
    // Cell n gets the task 100 + n: index 4 becomes column 1, row 2, id 105. The third cell alone
    // has the jump type -1, which leaves its tip without a button.
    for (int64_t index = 0; index < 16; ++index) {
      tasks.push_back({.x_pos = index % 4 + 1,
                       .y_pos = index / 4 + 1,
                       .task_type = 21,
                       .para2 = "5",
                       .jump_type = index == 2 ? -1 : 1,
                       .jump_para = "-1",
                       .id = 101 + index});
    }
    GivenRows<ct_activity_task_bingo>(tasks);
    GivenLastReward(ItemEffect::HeroFragment);
    GivenRows<ct_hero>({{.hero_id = 301, .init_star = 4}});
  }
  // The item's effect decides how the ninth reward is drawn. With HeroFragment its parameter 301
  // leads to the row of ct_hero; with 0 it is an ordinary item.
  static void GivenLastReward(int64_t effect) {
    ct_item last{.ID = heroItem};
    last.item_effect = effect;
    last.item_para1 = 301;
    GivenRows<ct_item>({{.ID = 501}, last});
  }
  static ActivityRecord Lines(int64_t lines, const Numbers& claimed = {}) {
    return {.bingo = BingoDetail{.totalScore = lines, .claimed = claimed}};
  }
};

// Tasks 101, 106, 111 and 116 complete the diagonal, and 105 is done beside them. Task 102 stands
// at 3 of 5, 103 has only its defaults, and 999 belongs to no cell and must do no harm.
TEST_CASE_FIXTURE(BingoGame, "done tasks light their cells and lines, and each explains itself") {
  const Seen page =
      OpenPage({.bingo = BingoDetail{
                    .tasks = {{116, 1}, {111, 1}, {106, 1}, {101, 1}, {105, 1}, {102, 2, 3}, {103}, {999, 1}}}});
  Numbers lit;
  for (int64_t piece = 1; piece <= 36; ++piece) {
    if (page.Skin(fmt::format("line_anim{}", piece)) == "activation") lit.push_back(piece);
  }
  // Each line owns four pieces, three joins and one for completion. Cells 5 and 6 light the first
  // join of row 2, piece 5; cells 1 and 5 that of column 1, piece 17; the full diagonal, the ninth
  // line, lights 33 to 36.
  CHECK(lit == Numbers{5, 17, 33, 34, 35, 36});
  CHECK(page.Skin("icon_badge9") == "activation");
  CHECK(page.Skin("icon_badge1") == "ordinary");
  CHECK(page.Skin("icon_anim5/icon_anim") == "activation");
  CHECK(page.Skin("icon_anim2/icon_anim") == "ordinary");

  // The tip of the cell before is closed first, so that what is read belongs to the cell just
  // pressed.
  const auto tipOf = [&](const char* cell) {
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
    page.At(cell).Press("icon");
    return Seen(tip);
  };
  CHECK(tipOf("icon_anim1").Says("loc_task_name_type_21loc_label_task_bingo_progress_finished(5,5)"));
  CHECK_FALSE(tipOf("icon_anim3").HasButton("btn"));
  CHECK(tipOf("icon_anim2").Says("loc_label_task_bingo_progress(3,5)"));
  Seen(tip).Press("btn");
  CHECK_FALSE(IsWindowShow(tip));
  CHECK_FALSE(IsWindowShow(hub));
}

TEST_CASE_FIXTURE(BingoGame, "a reward is claimed by its number of lines, or else explained") {
  const Seen page = OpenPage(Lines(3, {1}));
  CHECK(page.Node("exp_progress").getContentSize().width == 84);
  CHECK(page.Skin("prop_1/prop_anim") == "reward_complete");
  CHECK(page.Skin("prop_3/prop_anim") == "effects");
  CHECK(page.Skin("prop_4/prop_anim") == "reward");
  page.At("prop_3").Press("daoju");
  const Protocol2102 claim = Answer<Protocol2102>({.award = Tickets(1)});
  CHECK(claim.id == 0);
  CHECK(claim.index == 3);
  CHECK_FALSE(claim.allClaim);
  CloseReward(Lines(3, {1, 3}));
  // Reward 3 is claimed by now and reward 4 is out of reach with 3 lines. Pressing them explains
  // the reward and sends nothing.
  for (const char* place : {"prop_3", "prop_4"}) page.At(place).Press("daoju");
  CHECK(IsWindowShow(tip));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(BingoGame, "the last reward is a hero's card where it stands for one") {
  const Seen last = OpenPage(Lines(9)).At("prop_9");
  CHECK(last.Skin() == "activation");
  CHECK(last.Skin("hero_card_anim") == "reward_receive");
  CHECK(last.Text("hero_card_anim/number_label") == "");
  CHECK_FALSE(last.Shows("prop_anim"));
  last.Press("card");
  CHECK(Answer<Protocol2102>().index == 9);

  // The look is chosen when the page is drawn, so the changed item needs a fetch to show.
  GivenLastReward(0);
  Refetch(Lines(9));
  CHECK(last.Skin("prop_anim") == "effects_recur");
  CHECK_FALSE(last.Shows("hero_card_anim"));
}

}  // namespace
}  // namespace game
