#include "core/settings.h"
#include "host/small/screen/display.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "shared/recruitment/window_1053_common_recruit_reward.h"
#include "tables/ct_activity_turntable.h"
#include "tables/ct_activity_turntable_task.h"
#include "tables/ct_holiday_turntable.h"
#include "tables/ct_item.h"
#include "tables/ct_jump.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

using host::small::toasts;
constexpr WindowId result = WindowId::CommonRecruitReward;

/// Slot n has the row 100 + n, and the first is the player's choice.
template <class Slot> std::vector<Slot> MakeSlots(int64_t activityId, int64_t firstId = 101) {
  std::vector<Slot> slots(12);
  // The counter moves on in the last assignment, so the lines before it see the number of the
  // current slot: the third gets id 103, item 503 and order 3 when firstId is 101.
  for (int64_t order = 1; Slot & slot : slots) {
    slot.id = firstId + order - 1;
    slot.activity_id = activityId;
    slot.item_id = 500 + order;
    slot.order = order++;
  }
  slots[0].is_optional = 1;
  slots[0].optional_reward = "601,1|602,2";
  return slots;
}

struct WheelGame : PageGame {
  WheelGame(WindowId hub, std::string key, const ct_activity& cfg) : PageGame(hub, std::move(key), cfg) {
    for (const WindowId window : {result, WindowId::TurnTableWidget, WindowId::DiamondNotEnough}) StandInFor(window);
    // Row 26 is the diamond price of one spin, row 27 that of five with the rebate in percent: 300
    // diamonds less 270 leave 30, and the label reads -10%. Row 42 does the same for several spins
    // in the second holiday mode, 40 items and -20%.
    GivenTable("ct_activity_config", "id,para\n26,60\n27,\"270,10\"\n39,1\n40,\"9,10\"\n41,5\n42,\"40,20\"\n");
  }
  Protocol2118 Choose(int64_t option) const {
    Page().Press("item", {.at = "reward_anim1"});
    ParamsOf<TurnTableWidgetParams>().callBack({option}, [] { CloseWindow(WindowId::TurnTableWidget); });
    return Answer<Protocol2118>();
  }
};

struct DiamondWheelGame : WheelGame {
  DiamondWheelGame() : WheelGame(WindowId::ActivityMain, "rotary_table", {.module_id = ActivityType::turnTable}) {
    GivenRows<ct_activity_turntable>(MakeSlots<ct_activity_turntable>(eventId));
    SetPlayerResource(ResourceType::Diamond, 300);
  }
  // Slot 101 already has its choice here, since without one the page refuses to spin.
  static TurntableDetail Spins(int64_t left, int64_t free = 0) {
    return {.freeTimes = free, .remainTimes = left, .optionalSelect = {{101, 1}}};
  }
  static int64_t Diamonds() { return GetHeldNum(ResourceIcon::Diamond); }
};

TEST_CASE_FIXTURE(DiamondWheelGame, "nothing is spun before the optional slot has its reward") {
  const Seen page = OpenPage({.turntable = TurntableDetail{.freeTimes = 1}});
  CHECK(page.Skin("reward_anim1/item1") == "insert");
  for (const char* button : {"yici", "gailv"}) {
    // Both buttons give the same toast, so the old one is cleared to prove that each press brings
    // its own.
    toasts.clear();
    page.Press(button);
    CHECK(LastToast() == "loc_label_turntable_choose_reward");
  }
  const Protocol2118 choice = Choose(1);
  CHECK(choice.id == 101);
  CHECK(choice.index == 1);
  CHECK(LastToast() == "loc_activity_change_rewards_tips");
  CHECK(page.Shows("change_anim1"));
  CHECK_FALSE(IsWindowShow(WindowId::TurnTableWidget));

  CHECK(page.Skin("turn_anim1") == "green_xc1");
  page.Press("yici");
  // The free spin costs no diamonds, so 300 remain. The reply leaves no spins, which greys the
  // button for another one in the result window. It names no slot either, so the window is there
  // without any wait.
  CHECK(Answer<Protocol2114>({.award = Tickets(1), .turntable = Spins(0)}).type == 0);
  CHECK(Diamonds() == 300);
  CHECK(ParamsOf<CommonRecruitRewardParams>().once.skin == "grey_kc1");
}

TEST_CASE_FIXTURE(DiamondWheelGame, "paid spins need spins that are left, and then diamonds") {
  SetPlayerResource(ResourceType::Diamond, 59);
  const Seen page = OpenPage({.turntable = Spins(3)});
  // The button is yellow although 59 diamonds do not pay the price of 60: its colour follows the
  // spins that are left. Three are too few for five at once, which greys the second button.
  CHECK(page.Skin("turn_anim1") == "yellow_xc1");
  CHECK(page.Skin("turn_anim2") == "grey_xc1");
  CHECK(page.Text("rebate_label") == "-10%");
  // Both the spins and the diamonds are lacking here. The toast about the spins, without the
  // diamond window, shows which check comes first.
  page.Press("duoci");
  CHECK(LastToast() == "loc_label_turntable_no_times");
  CHECK_FALSE(IsWindowShow(WindowId::DiamondNotEnough));
  page.Press("yici");
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(DiamondWheelGame, "each turn of the pointer begins where the last has stopped") {
  const Seen page = OpenPage({.turntable = Spins(9)});
  page.Press("duoci");
  Answer<Protocol2114>(
      {.award = Tickets(5), .turntableAwardId = {104, 104, 109, 999, 101, 112}, .turntable = Spins(4)});
  CHECK(Diamonds() == 30);
  // While the pointer turns, these buttons neither send a request nor switch on skipping. The
  // fetch that follows must not disturb the running turns either.
  for (const char* button : {"yici", "skip", "xinxi"}) page.Press(button);
  CHECK(WaitingRequests().empty());
  CHECK(page.Skin("skip_anim") == "not_activation");
  Refetch({.turntable = Spins(4)});

  Texts turns;
  // A turn is noted when the animation's name or start frame changes, so two equal ones in a row
  // would count once. The loop gives up after 500 frames of 20 ms, ten seconds.
  for (int frame = 0; frame < 500 && !IsWindowShow(result); ++frame) {
    const auto& animation = page.Node("pointer_anim").getAnimation();
    const std::string turn = fmt::format("{} {}", animation.name, animation.frame);
    if (turns.empty() || turns.back() != turn) turns.push_back(turn);
    Wait(20ms);
  }
  // Slot 104 plays pointer4, and so on. The start frame belongs to the slot where the pointer
  // stopped before: 29 after slot 4, 48 after slot 9, 1 after slot 1. Hence the second 104 starts
  // at 29, and 999, which matches no slot, adds no turn.
  CHECK(turns == Texts{"pointer4 1", "pointer4 29", "pointer9 29", "pointer1 48", "pointer12 1"});
  const auto shown = ParamsOf<CommonRecruitRewardParams>();
  CHECK(shown.once.skin == "yellow_kc1");
  CHECK(shown.several.skin == "grey_kc1");
  CHECK(GetItemNum(ticket) == 5);
  // The five spins left 30 diamonds, too few for the single spin that the callback asks for.
  SetPlayerResource(ResourceType::Diamond, 60);
  shown.once.callback();
  CHECK(Refuse<Protocol2114>().type == 0);
}

TEST_CASE_FIXTURE(DiamondWheelGame, "a spin that the player leaves locks nothing") {
  OpenPage({.turntable = Spins(9)}).Press("yici");
  Answer<Protocol2114>({.award = Tickets(1), .turntableAwardId = {103}});
  SUBCASE("for another tab") {
    Seen(hub).Press("yeqian", {.row = 0});
    Answer<Protocol2130>();
    CHECK(IsWindowShow(WindowId::CustomReward));
    Seen(hub).Press("yeqian", {.row = 1});
    AnswerHub({.turntable = Spins(8)});
  }
  SUBCASE("for the city") {
    CloseWindow(hub);
    CHECK(IsWindowShow(WindowId::CustomReward));
    OpenPage({.turntable = Spins(8)});
  }
  CHECK_FALSE(IsWindowShow(result));
  CHECK(GetItemNum(ticket) == 1);
  // A new request goes out, so the spin left behind no longer holds the buttons.
  Page().Press("yici");
  CHECK(WaitingRequests() == Numbers{2114});
}

TEST_CASE_FIXTURE(DiamondWheelGame, "what a late spin has brought is shown, too") {
  OpenPage({.turntable = Spins(9)}).Press("yici");
  Wait(requestTimeout);
  // The request has timed out but is kept, so that its reply can be delivered at a moment the
  // subcase chooses. Each subcase runs the test anew from the top.
  const host::small::SentRequest late = TakeRequest(Protocol2114::protocolNumber);
  const auto answerLate = [&] {
    host::small::DeliverReply(late, host::pb::encodeAny(Protocol2114Reply{
                                        .award = Tickets(1), .turntableAwardId = {103}, .turntable = Spins(6)}));
  };
  SUBCASE("together with the next one, whose pointer still turns") {
    Page().Press("yici");
    Answer<Protocol2114>({.award = Tickets(2), .turntableAwardId = {104}, .turntable = Spins(7)});
    answerLate();
    // The reply that arrives last sets the number, 6 instead of 7, although it belongs to the
    // earlier spin.
    CHECK(Page().Text("number_label") == "loc_seasons_match_times(6)");
    Wait(10s);
    CHECK(ParamsOf<CommonRecruitRewardParams>().rewardList.items.size() == 2);
  }
  SUBCASE("at once when the hub has closed") {
    CloseWindow(hub);
    answerLate();
    CHECK(IsWindowShow(WindowId::CustomReward));
  }
  SUBCASE("when he has opened the hub anew, with what is left to spin") {
    CloseWindow(hub);
    // The hub opens with a free spin that the late reply makes outdated. It therefore fetches the
    // event again, and the button loses the look of a free spin.
    OpenPage({.turntable = Spins(9, /*free=*/1)});
    answerLate();
    CHECK(IsWindowShow(WindowId::CustomReward));
    AnswerHub({.turntable = Spins(8)});
    CHECK(Page().Skin("turn_anim1") == "yellow_xc1");
  }
  SUBCASE("when he has been at another tab") {
    Seen(hub).Press("yeqian", {.row = 0});
    Answer<Protocol2130>();
    Seen(hub).Press("yeqian", {.row = 1});
    AnswerHub({.turntable = Spins(9)});
    answerLate();
    CHECK(IsWindowShow(WindowId::CustomReward));
    AnswerHub({.turntable = Spins(8)});
  }
}

TEST_CASE_FIXTURE(DiamondWheelGame, "a turn that the layout lacks does not hold the award back") {
  // Set before the page opens. Slot 103 needs pointer3, so the result must appear without any time
  // passing.
  host::small::LayoutNode("rotary_table_activity_ui.ani", "pointer_anim").missingAnimations = {"pointer3"};
  OpenPage({.turntable = Spins(9)}).Press("yici");
  Answer<Protocol2114>({.award = Tickets(1), .turntableAwardId = {103}});
  CHECK(IsWindowShow(result));
}

TEST_CASE_FIXTURE(DiamondWheelGame, "the box names the next reward for spins, or the last") {
  GivenRows<ct_activity_turntable_task>(
      {{.id = 1, .activity_id = eventId, .draw_times = 5}, {.id = 2, .activity_id = eventId, .draw_times = 20}});
  // With 6 spins the reward for 5 is reached but unclaimed, so it stays the next one and has a
  // dot. Once both are claimed the label keeps to the last, 20, without a dot.
  const Seen page = OpenPage({.turntable = TurntableDetail{.totalTimes = 6}});
  CHECK(page.Text("box_anim/name_label") == "loc_label_turntable_turn_reward(6,5)");
  CHECK(page.Shows("box_anim/reddot"));
  Refetch({.turntable = TurntableDetail{.totalTimes = 25, .claimed = {1, 2}}});
  CHECK(page.Text("box_anim/name_label") == "loc_label_turntable_turn_reward(25,20)");
  CHECK_FALSE(page.Shows("box_anim/reddot"));
}

struct HolidayWheelGame : WheelGame {
  HolidayWheelGame()
      : WheelGame(WindowId::ActivityMain2, "holiday_table",
                  {.module_id = ActivityType::festivalTurnTable, .param2 = std::to_string(ticket), .param3 = "w.ani"}) {
    // Both modes share one table and differ in type: mode 1 has the rows 101 to 112, mode 2 the
    // rows 201 to 212.
    for (const int64_t mode : {1, 2}) {
      auto slots = MakeSlots<ct_holiday_turntable>(eventId, mode * 100 + 1);
      for (auto& slot : slots) slot.type = mode;
      AddRows<ct_holiday_turntable>(slots);
    }
  }
};

TEST_CASE_FIXTURE(HolidayWheelGame, "each mode has its own choices and prices, and is remembered") {
  ModifyItemNum(ticket, 41);
  // The choice is given for mode 1 alone, and index 0 counts as one. After the switch, mode 2
  // therefore still asks for its reward, although 41 items would pay its price of 40.
  const Seen page = OpenPage({.holidayTurntable = {{.details = {{1, {.optionalSelect = {{101, 0}}}}}}}});
  CHECK(page.Animation() == "luckywheel1");
  CHECK(page.Node().getAnimation().isHeld);
  page.Press("moshi");
  CHECK(page.Animation() == "luckywheel1");
  CHECK_FALSE(page.Node().getAnimation().isHeld);
  CHECK(Settings::getInteger("Festival_Turn_Table_Mode1001") == 2);
  CHECK(page.Text("rebate_label") == "-20%");
  page.Press("duoci");
  CHECK(LastToast() == "loc_label_turntable_choose_reward");

  CHECK(Choose(1).id == 201);
  CHECK(page.Animation() == "luckywheel2");
  page.Press("skip");
  page.Press("duoci");
  // Skipping is on, so the result needs no wait for the pointer. Type 1 marks the several spins,
  // turntableType the mode, and 41 items less 40 leave the 1 in the label.
  const auto spin =
      Answer<Protocol2114>({.turntableAwardId = {202}, .holidayTurntable = HolidayTurntableDetail{.score = 50}});
  CHECK(spin.type == 1);
  CHECK(spin.turntableType == 2);
  CHECK(IsWindowShow(result));
  CHECK(page.Text("number_label") == "loc_label_holiday_turntable_item(1)");
  CHECK(page.Text("box_anim/name_label") == "loc_label_holiday_turntable_turn_reward(50)");
}

TEST_CASE_FIXTURE(HolidayWheelGame, "whoever lacks the item is led to its first source, and sees what he gets there") {
  StandInFor(WindowId::HeroList);
  // Two sources are named, but the first has the row that leads to the hero list.
  GivenRows<ct_item>({{.ID = ticket, .access = "5|6"}});
  GivenRows<ct_jump>(
      {{.id = 5, .function_id = -1, .activity_id = -1, .scene_id = -1, .ui_id = 410, .ui_para = "pageType,1"}});
  const Seen page = OpenPage({.holidayTurntable = {{.details = {{1, {.optionalSelect = {{101, 0}}}}}}}});
  page.Press("yici");
  CHECK(IsWindowShow(WindowId::HeroList));
  CHECK(WaitingRequests().empty());
  // The page still lives behind the other window and follows the item count without a new fetch.
  ModifyItemNum(ticket, 5);
  CHECK(page.Text("number_label") == "loc_label_holiday_turntable_item(5)");
}

}  // namespace
}  // namespace game
