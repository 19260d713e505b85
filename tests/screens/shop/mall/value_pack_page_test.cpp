/*
 * Checks the mall's page of value packs: the list of packs with their prices and countdowns, and
 * the score bar whose milestones pay rewards. The fixture gives the tables first; a test then
 * opens the page with a record from Packs or Score and sends a changed one through Refetch or
 * CloseReward, after which the page must show the new state. Since the record is the page's
 * source, a claim or a purchase shows only once the next record has arrived.
 */
#include "host/scroll_slider.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "records/events/data_offers.h"
#include "records/player/data_item.h"
#include "tables/ct_item.h"
#include "tests/screens/events/hubs/page_game.h"
#include "tests/support/list_ends.h"

namespace game {
namespace {

struct ValuePackGame : PageGame {
  static constexpr int64_t freePack = 1, paidPack = 2;
  ValuePackGame() : PageGame(WindowId::PayMall, "value_pack", {.module_id = ActivityType::packGift}) {
    GivenRows<ct_item>({{.ID = ticket}});
    // The free pack has neither a product nor a rebate, so it shows no price and no ribbon. The
    // paid one fills in each part that a pack can show.
    GivenRows<ct_recharge_super>({{.id = freePack, .order = 1, .buy_nums = 1},
                                  {.id = paidPack,
                                   .order = 2,
                                   .buy_nums = 3,
                                   .recharge_id = product,
                                   .rebate_percent = 800,
                                   .res_reward = "5,300",
                                   .item_reward = fmt::format("{},4", ticket),
                                   .score = 30,
                                   .visible = 1}});
    GivenMilestones({32, 76, 120, 186});
  }

  // Ids count up from 1 in the order given, so a milestone's id is also its row in the bar, except
  // for the last, which sits in the end box.
  static void GivenMilestones(const Numbers& scores) {
    std::vector<ct_recharge_super_score> rows;
    for (const int64_t score : scores)
      rows.push_back({.id = std::ssize(rows) + 1, .score = score, .item_reward = fmt::format("{},1", ticket)});
    GivenRows<ct_recharge_super_score>(rows);
  }
  static ActivityRecord Packs(int64_t freeTaken = 0) {
    // The free pack ends after 5 seconds, soon enough to run out within a test that waits. The
    // paid one has been bought once and has two hours left.
    return {.superGift = SuperGiftDetail{.detail = {{freePack, freeTaken, Now() + 5s}, {paidPack, 1, Now() + 2h}}}};
  }
  static ActivityRecord Score(int64_t score, const Numbers& claimed = {}) {
    return {.superGift = SuperGiftDetail{.score = score, .scoreId = claimed}};
  }

  Seen Pack(int64_t row) const { return Page().Row(row, "slider_value_pack").At("res_anim"); }
  Seen Piece(int64_t row) const { return Page().Row(row, "slider_reward"); }
  /// From the start piece to the end box.
  std::vector<double> Fills() const {
    std::vector<double> fills;
    // Row 0 is the short start piece with a fill node of its own; the rows after it share the name
    // of the middle one. The end box lies outside the slider and is added last.
    for (int64_t row = 0; row < Page().RowCount("slider_reward"); ++row)
      fills.push_back(Piece(row).Node(row ? "progress_bar_middle" : "progress_bar_start").getContentSize().width);
    fills.push_back(Page().Node("prop_anim/progress_bar_end").getContentSize().width);
    return fills;
  }
};

TEST_CASE_FIXTURE(ValuePackGame, "the packs appear once the page has moved in, and count down to 0") {
  OpenHub(hub);
  AnswerHub(Packs());
  CHECK(Page().Text("integral_label") == "0");
  CHECK(Page().Text("time_label") == "01:00:00");
  // The record is already there, but the packs wait until the page has finished moving in.
  CHECK(Page().RowCount("slider_value_pack") == 0);
  Wait(10s);
  CHECK_FALSE(Bounces(Page().At("slider_reward")));

  const Seen free = Pack(0), paid = Pack(1);
  CHECK(free.Skin() == "gratis");
  // Its 5 seconds passed during the wait of 10, and the countdown stops at 0 instead of going
  // below.
  CHECK(free.Text("time_label") == "loc_countdown {C=#D9851F}00:00:00");
  CHECK_FALSE(free.Shows("first"));
  CHECK_FALSE(free.Shows("ribbon"));
  CHECK(paid.Skin() == "ordinary");
  CHECK(paid.Text("time_label").starts_with("loc_countdown {C=#D9851F}01:59:"));
  CHECK(paid.Text("first/first_label") == "loc_package_worth(800)");
  // The second number of res_reward "5,300" is the amount shown.
  CHECK(paid.Text("diamond_label") == "x300");
  CHECK(paid.Text("integral_label") == "+30");
  // 3 allowed less 1 bought leaves 2.
  CHECK(paid.Text("number_label") == "loc_package_limited(2)");
  CHECK(paid.Text("recharge_btn/btn_label") == priceText);
  CHECK(paid.Skin("recharge_btn") == "yellow0");
  CHECK(paid.Row(0, "slider_prop").Text("res_anim/number_label") == "x4");
}

TEST_CASE_FIXTURE(ValuePackGame, "a free pack is taken once, and then stands grey behind the others") {
  OpenPage(Packs());
  CHECK(Pack(0).Text("recharge_btn/btn_label") == "loc_free");
  CHECK(Pack(0).Skin("recharge_btn") == "green0");
  Pack(0).Press("chaozhi");
  CHECK(Answer<Protocol2103>({.award = Tickets(1)}) == Protocol2103{eventId, freePack});
  CloseReward(Packs(/*freeTaken=*/1));

  // The taken pack has moved from row 0 to row 1, behind the paid one, although its order in the
  // table is lower.
  CHECK(Pack(1).Skin() == "gratis_grey");
  CHECK(Pack(1).Skin("recharge_btn") == "grey0");
  Pack(1).Press("chaozhi");
  CHECK(WaitingRequests().empty());
  // One ticket from the one claim: the press on the grey pack gave nothing.
  CHECK(GetItemNum(ticket) == 1);
}

TEST_CASE_FIXTURE(ValuePackGame, "a paid pack is ordered, and the mall fetches the event when the goods have come") {
  OpenPage(Packs());
  Pack(1).Press("chaozhi");
  CHECK(Answer<Protocol3900>() == Protocol3900{eventId, RECHARGE_TYPE::RECHARGE_SUPER, paidPack});
  // After the order's answer the client has to wait: it asks for the event only when the delivery
  // message comes.
  CHECK(WaitingRequests().empty());
  ServerSends(13990, Message13990{});
  AnswerHub(Score(30));
  CHECK(Page().Text("integral_label") == "30");
}

TEST_CASE_FIXTURE(ValuePackGame, "the score fills the bar piece by piece") {
  OpenPage(Score(0));
  struct Case {
    int64_t score;
    std::vector<double> fills;
  };
  // With these milestones a point is one unit wide.
  for (const Case& bar : {Case{0, {0, 0, 0, 0, 0}},
                          {10, {10, 0, 0, 0, 0}},
                          {32, {10, 22, 0, 0, 0}},
                          {60, {10, 44, 6, 0, 0}},
                          {131, {10, 44, 44, 33, 0}},
                          {142, {10, 44, 44, 44, 0}},
                          {150, {10, 44, 44, 44, 8}},
                          {999, {10, 44, 44, 44, 44}}}) {
    CAPTURE(bar.score);
    Refetch(Score(bar.score));
    CHECK(Fills() == bar.fills);
  }
  // Milestones that span no proper bar: a single one, two alike, a first one at 0, and none. The
  // slider then has no pieces, and the end box stays empty even with 55 points.
  for (const Numbers& scores : {Numbers{50}, Numbers{50, 50, 60}, Numbers{0, 50}, Numbers{}}) {
    GivenMilestones(scores);
    Refetch(Score(55));
    CHECK(Fills() == std::vector<double>{0});
  }
}

TEST_CASE_FIXTURE(ValuePackGame, "a milestone is claimed when it is reached, and the bar then begins before it") {
  // Only 60 units of the bar are in view, less than its pieces take up, so that there is something
  // to scroll.
  host::small::LayoutNode("value_pack_activity_ui.ani", "slider_reward").size = host::Size{60, 40};
  OpenPage(Score(120, {1}));
  CHECK(Piece(1).Skin("prpo_anim/prop_anim") == "reward_complete");
  // Milestone 3 is reached exactly at 120 and not yet claimed, so equality counts as reached.
  CHECK(Piece(3).Animation("prpo_anim") == "effects");
  CHECK(Piece(3).Text("number_label") == "120");
  CHECK(Page().Skin("prop_anim/prpo_anim/prop_anim") == "package");

  Piece(3).Press("prop");
  CHECK(Answer<Protocol2102>({.award = Tickets(1)}) == Protocol2102{eventId, 3});
  CloseReward(Score(186, {1, 3}));
  // The reference is used again after a Refetch, so the test relies on the page keeping its slider
  // and not building a new one.
  host::GUIScrollSlider& bar = *host::small::FindAll<host::GUIScrollSlider>(Page().Node("slider_reward")).at(0);
  CHECK(bar.getScrollOffset() == 64);
  bar.setScrollOffset(20);
  Refetch(Score(186, {1, 3}));
  // The bar is placed anew after a claim, but a record with the same claims must leave it where
  // the player has scrolled it.
  CHECK(bar.getScrollOffset() == 20);
  CHECK(Piece(3).Animation("prpo_anim") == "complete");

  Page().At("prop_anim").Press("prop");
  // The end box stands for the last milestone, whose 186 points have now been reached.
  CHECK(Answer<Protocol2102>().id == 4);
  Piece(3).Press("prop");
  CHECK(WaitingRequests().empty());
}

}  // namespace
}  // namespace game
