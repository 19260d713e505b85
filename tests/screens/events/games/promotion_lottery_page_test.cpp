/*
 * Plays draws on an 18-slot prize board against scripted replies, and steps the running light by
 * itself. The fixture opens the page with 15 items in hand; a test presses a draw button and
 * answers with the drawn slots. While the light runs the hub is masked, and the award popup
 * follows it. Other tests take away the light or the page and expect the award nevertheless.
 */
#include "core/settings.h"
#include "host/small/screen/display.h"
#include "records/player/data_item.h"
#include "screens/events/games/light_run.h"
#include "tables/ct_activity_rice_noodle.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

TEST_CASE("the light speeds up, and slows down for its last five steps") {
  LightRun light(7);
  std::vector<milliseconds> stays;
  while (!light.HasArrived()) stays.push_back(light.Step());
  // 61 is three rounds of an 18-slot board plus 7 steps to the target.
  REQUIRE(stays.size() == 61);
  CHECK(light.Slot() == 7);
  // The values fit a fall of 10 ms a step, from 140 at step 1 to 20 at step 13; step 14 would be
  // 10 but holds at 16. Step 60 stays five times 70.
  for (const auto& [step, stay] : {std::pair(1, 140), {13, 20}, {14, 16}, {55, 16}, {56, 70}, {60, 350}}) {
    CAPTURE(step);
    CHECK(stays[step - 1].count() == stay);
  }
}

struct LotteryGame : PageGame {
  static constexpr int64_t greatPrize = 9;
  LotteryGame() : PageGame(WindowId::WelfareMain, "rice_noodles", {.module_id = ActivityType::riceNoddles}) {
    Settings::setString("userChannelKey", "vosketrand");
    std::vector<ct_activity_rice_noodle> prizes;
    for (int64_t slot = 1; slot <= 18; ++slot)
      prizes.push_back({.order = slot, .id = slot, .activity_id = eventId, .is_broadcast = slot == greatPrize});
    GivenRows<ct_activity_rice_noodle>(prizes);
    ModifyItemNum(Rice_Noddle_ItemId, 15);
    OpenPage({.riceNoodle = RiceNoodleDetail{}});
  }
  void Draw(const char* button, const Numbers& slots) const {
    Page().Press(button);
    Answer<Protocol2114>({.award = Tickets(1), .turntableAwardId = slots});
  }
  bool IsMasked() const { return Seen(hub).Shows("mask_btn"); }
  static bool ShowsAward() { return IsWindowShow(WindowId::CustomReward); }
};

TEST_CASE_FIXTURE(LotteryGame, "the hub is masked until the drawn slots have flashed") {
  // Slot 3 is drawn twice but lit once. Ten of the 15 items are paid, so 5 are left: the X10 turns
  // red, and the second press below sends no request.
  Draw("duoci", {3, 3, greatPrize});
  CHECK(IsMasked());
  CHECK(Page().Text("rice_reward/recruit_btn2/btn_label").ends_with(" {C=#ef201a}X10"));
  Wait(1s);
  CHECK_FALSE(ShowsAward());
  for (int frame = 0; frame < 1000 && !ShowsAward(); ++frame) Wait(20ms);
  CHECK_FALSE(IsMasked());
  Numbers lit;
  for (int64_t slot = 1; slot <= 18; ++slot) {
    if (Page().Skin(fmt::format("rice_reward/prop{}/item1", slot)) == "millionaire_yellow") lit.push_back(slot);
  }
  CHECK(lit == Numbers{3, greatPrize});
  CloseWindow(WindowId::CustomReward);
  AnswerHub();  // for the log
  CHECK_FALSE(ShowsAward());

  Page().Press("duoci");
  CHECK(IsWindowShow(WindowId::InputCode));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(LotteryGame, "without a light to run, the award is shown at once") {
  SUBCASE("skipped") {
    Page().Press("tiaoguo");
    CHECK(Settings::getBool("Rice_Noddles_Skip_1001"));
    Draw("yici", {3});
  }
  SUBCASE("no slot") { Draw("yici", {}); }
  SUBCASE("none of the board") { Draw("yici", {19}); }
  SUBCASE("a board that the layout lacks") {
    // The fixture has opened the page already, so the node is marked first and the page opened
    // again. Slot 1 is missing although slot 3 is drawn.
    host::small::LayoutNode("rice_noodles_raffle_activity_ui.ani", "rice_reward/prop1").isMissing = true;
    OpenPage({.riceNoodle = RiceNoodleDetail{}});
    Draw("yici", {3});
    CHECK_FALSE(TakeErrors().empty());
  }
  CHECK(ShowsAward());
  CHECK_FALSE(IsMasked());
  CHECK(GetItemNum(Rice_Noddle_ItemId) == 14);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(LotteryGame, "a page that goes while the light runs takes the mask with it") {
  constexpr int64_t other = 8;
  Draw("yici", {3});
  // Order -1 puts the other event ahead of the fixture's own, which is therefore found in row 1
  // below.
  Announce({.activity_id = other, .type = FunctionOfHub(hub), .order = -1});
  PushEvent(EVENT_TYPE::e_event_type_span_day_activity);
  Answer<Protocol2101>({.activities = {{.activityId = other}}});
  CHECK_FALSE(IsMasked());
  Seen(hub).Press("yeqian", {.row = 1});
  AnswerHub();
  CHECK(ShowsAward());
  CHECK(GetItemNum(ticket) == 1);
}

}  // namespace
}  // namespace game
