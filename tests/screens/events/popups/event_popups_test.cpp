/*
 * Opens popups on tables, player data and activity records that the case sets up first, then reads
 * their nodes by path and presses their buttons. A request that a press sends waits until the case
 * answers or refuses it, so the time between request and reply can be checked too. A Seen handle
 * goes on reading its window when that is opened again with other parameters, which several cases
 * rely on.
 */
#include "core/timeutils.h"
#include "demo/app/examples.h"
#include "host/small/runtime.h"
#include "protocol/module_11_player.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_player.h"
#include "screens/events/popups/window_1004_activity_monopoly_dice.h"
#include "screens/events/popups/window_1054_common_rule_slider.h"
#include "screens/events/popups/window_1055_daily_optional_hero.h"
#include "screens/events/popups/window_1100_calendar_tip.h"
#include "tables/ct_activity_rice_noodle.h"
#include "tables/ct_broadcast.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_reservation.h"
#include "tests/records/events/event_game.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

namespace small = host::small;

TEST_CASE_FIXTURE(EventGame,
                  "the calendar's tip names the event's days, fits the screen and leads on once it has begun") {
  GivenRows<ct_activity>({{.activity_id = eventId, .preview_reward = "1,5"}});
  // A start at midnight plus 24h ends at 2099-03-02 00:00:00, yet the label has March 1 twice: the
  // end is shown as the last day the event covers, not as the midnight after it.
  const Seen tip = Open(CalendarTipParams{{eventId, timeutils::ToUnixTimeStamp("2099-03-01 00:00:00"), 24h}, {10, 20}});
  CHECK(tip.Skin() == "empty");
  CHECK(tip.Text("time_label") == tr("loc_actv_during_time", "2099/03/01", "2099/03/01"));
  CHECK(tip.RowCount() == 2);
  CHECK(tip.Node("board_node").getAnchorPoint().x == 0);

  Wait(1500ms);
  OpenWindow(CalendarTipParams{{eventId, Now(), 24h}, {10, 20}});
  CHECK(tip.Skin() == "empty");

  int64_t shown = 0;
  OpenWindow(CalendarTipParams{{eventId, Now() - 1s, 24h}, {700, 350}, [&](int64_t id) { shown = id; }});
  // The board keeps to its point and turns its anchor instead. At x = 10 the anchor is 0 and the
  // board extends to the right; at x = 700 it is 1, so the board extends back into the screen.
  CHECK(View(tip.Node()).OnScreen().x == 700);
  CHECK(tip.Node("board_node").getAnchorPoint().x == 1);
  CHECK(tip.Node("board_node").getAnchorPoint().y == 1);
  CHECK(tip.Skin() == "btn");
  tip.Press("queren");
  CHECK(shown == eventId);
  CHECK_FALSE(IsWindowShow(WindowId::CalendarTip));
}

TEST_CASE_FIXTURE(EventGame, "the lottery's prizes stand in their order, with their chances as they are configured") {
  // The row with order 2 and id 1 is given first, so the list has to sort by order, not by id or
  // place in the table. A show_weight counts hundredths of a percent: 2500 becomes 25.00% and 1
  // becomes 0.01%.
  GivenRows<ct_activity_rice_noodle>({{.order = 2, .item_id = 101, .item_num = 5, .show_weight = 2500, .id = 1},
                                      {.order = 1, .item_id = 102, .item_num = 1, .show_weight = 1, .id = 2}});
  const Seen rules = Open(WindowId::RiceNoodlesRule);
  CHECK(rules.RowCount() == 5);
  CHECK(rules.Row(0).Text("infoLabel") == "loc_rice_noodle_intro");
  CHECK(rules.Row(1).Animation() == "title");
  CHECK(rules.Row(2).Text("integral_number_label") == "0.01%");
  CHECK(rules.Row(3).Text("sum_number_label") == Local::GetItemName(101) + "x5");
  CHECK(rules.Row(3).Text("integral_number_label") == "25.00%");
}

TEST_CASE_FIXTURE(EventGame, "a line of the chances is as high as its text, and 10") {
  const Seen list = Open(CommonRuleSliderParams{{"one", "two{N}lines", "three"}});
  const View second(list.Row(1).Node()), third(list.Row(2).Node());
  const double top = View(list.Row(0).Node()).PositionOf().y;
  CHECK(second.TextSize("infoLabel").height > third.TextSize("infoLabel").height);
  // y falls down the list. From row 0 to row 2 it falls by two lines, each as high as its text
  // plus a gap of 10, hence the 20.
  CHECK(top - third.PositionOf().y == second.TextSize("infoLabel").height + third.TextSize("infoLabel").height + 20);
}

TEST_CASE_FIXTURE(EventGame, "the dice call back once, a second after the throw or at a touch") {
  int calls = 0;
  const auto roll = [&](const Numbers& faces) { OpenWindow(ActivityMonopolyDiceParams{faces, [&] { ++calls; }}); };
  roll({1, 2, 3, 4, 6});
  const Seen dice(WindowId::ActivityMonopolyDice);
  CHECK(dice.Animation() == "dice5");
  CHECK(dice.Skin("dice_anim5") == "F6");
  // By 1200ms the timer of one second has called back, so the touch that follows must not count
  // again.
  Wait(1200ms);
  TouchOutside();
  CHECK(calls == 1);

  roll({});  // waits for a touch, whatever the last throw has left running
  Wait(5s);
  CHECK(calls == 1);
  roll({3});
  CHECK(dice.Animation() == "dice1");
  Wait(2s);
  CHECK(calls == 2);
  CHECK_FALSE(IsWindowShow(WindowId::ActivityMonopolyDice));
}

struct OptionalHeroGame : EventGame {
  /// Hero n is row 100 + n. The last one comes on day 5, and it is day 2.
  static Seen Open(int64_t unlocked, Action onChosen = {}) {
    std::vector<ct_hero> models;
    std::vector<ct_activity_daily_sp_buy_unlock> rows;
    // One hero more than asked for is made, and that one is locked. With unlocked = 2 the rows are
    // 101, 102 and 103: the first two unlock on day 2, which has come, and 103 on day 5.
    for (int64_t id = 1; id <= unlocked + 1; ++id) {
      models.push_back({.hero_id = id});
      rows.push_back({100 + id, eventId, id, /*unlock_day=*/id > unlocked ? 5 : 2, id});
    }
    GivenRows<ct_hero>(models);
    GivenRows<ct_activity_daily_sp_buy_unlock>(rows);
    gPlayerData.zoneDay = 2;
    OpenWindow(DailyOptionalHeroParams{.actId = eventId, .heroModelId = 0, .callBack = onChosen});
    return Seen(WindowId::DailyOptionalHero);
  }
};

TEST_CASE_FIXTURE(OptionalHeroGame, "heroes stand in lines of seven on one board") {
  for (const auto& [heroes, boards] :
       {std::pair(3, Texts{"bottom"}), {7, {"top"}}, {14, {"top", "bottom"}}, {16, {"top", "middle", "bottom"}}}) {
    const Seen picker = Open(heroes);
    Texts skins;
    // Row 0 and the last two rows, which end with the locked hero, are left out. 16 heroes make
    // lines of 7, 7 and 2 in rows 1 to 3: top, middle and bottom.
    for (int64_t row = 1; row < picker.RowCount() - 2; ++row) skins.push_back(picker.Row(row).Skin());
    CHECK(skins == boards);
  }
}

TEST_CASE_FIXTURE(OptionalHeroGame, "only an unlocked hero is chosen, and stored when the server agrees") {
  GivenEvent(ActivityType::optionalHero, {.dailyOptionHero = DailyOptionHeroDetail{}});
  int calls = 0;
  const Seen picker = Open(2, [&] { ++calls; });
  CHECK_FALSE(picker.Row(1).Shows("card_anim3"));
  // The first 3 is the days left, unlock day 5 minus day 2; the second is the id of the locked
  // hero.
  CHECK(picker.Row(3).Text("card_anim1/card_unlocked_label") ==
        tr("loc_wait_to_unlock", 3, Local::GetCommanderName(3)));
  picker.Row(3).Press("xuanze", {.id = 1});
  picker.Press("queren");
  CHECK(WaitingRequests().empty());

  gPlayerData.zoneDay = 5;
  PushEvent(EVENT_TYPE::e_event_type_span_day_time_stamp);
  picker.Row(1).Press("xuanze", {.id = 3});
  CHECK(picker.Row(1).Skin("card_anim3") == "ordinary_select");
  picker.Press("queren");
  CHECK(IsWindowShow(WindowId::DailyOptionalHero));
  // The unlock row's id, 103, goes to the server and into the record, not the hero's id 3. The
  // window waits for this answer before it closes.
  CHECK(Answer<Protocol2113>().id == 103);
  CHECK(ReadActivity(eventId).dailyOptionHero->selectId == 103);
  CHECK(calls == 1);
  CHECK_FALSE(IsWindowShow(WindowId::DailyOptionalHero));
}

TEST_CASE_FIXTURE(EventGame, "a gift code stays until it has brought something, and the next one starts empty") {
  const Seen popup = Open(WindowId::ActivityExchange);
  popup.Type("ABCDEFGHIJKLMNOPQRSTUVWXYZ");
  popup.Press("confirm");
  // Of the 26 letters typed 20 are sent, A to T. The refusal leaves the text in place, as the next
  // press sends a request with nothing typed again.
  CHECK(Refuse<Protocol1163>().cdKey == "ABCDEFGHIJKLMNOPQRST");
  popup.Press("confirm");
  Answer<Protocol1163>({.award = Tickets(1)});
  CHECK_FALSE(IsWindowShow(WindowId::ActivityExchange));

  OpenWindow(WindowId::ActivityExchange);
  // The literal has to be split: a hex escape takes in as many hex digits as follow it, so in one
  // piece the 1 and the 7 would become part of it. The byte 0xFF never occurs in valid UTF-8.
  popup.Type(
      "A\xFF"
      "17");  // pasted from another app
  popup.Press("confirm");
  CHECK(Answer<Protocol1163>().cdKey.starts_with("A"));

  OpenWindow(WindowId::ActivityExchange);
  popup.Press("confirm");
  CHECK(LastToast() == "loc_giftcard_info");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(EventGame, "the reward for registering early closes only when it has brought something") {
  GivenTable("ct_activity_config", "id,para\n37,401\n");
  GivenRows<ct_hero>({{.hero_id = 401, .quality = 6}});
  GivenRows<ct_reservation>({{"second", "5,100"}, {"first", "1,20"}});
  const Seen popup = Open(WindowId::Appointment);
  CHECK(popup.Row(0).Text("number_label") == "second");
  CHECK(popup.Skin("quality_frame_anim") == "gold");
  CHECK(popup.Skin("level_label_anim") == "sss");
  popup.Press("lingqu");
  // A reply without an award leaves the window open and its button working, so the next press
  // sends a second request.
  Answer<Protocol1128>();
  popup.Press("lingqu");
  Answer<Protocol1128>({.award = Tickets(1)});
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK_FALSE(IsWindowShow(WindowId::Appointment));
}

TEST_CASE_FIXTURE(EventGame, "a login reward takes its days and a level, and adds to the total") {
  GivenTable("ct_activity_config", "id,para\n8,10\n");
  GivenRows<ct_item>({{.ID = ticket}});
  for (int64_t day = 1; day <= 7; ++day)
    AddRows<ct_activity_accumulated_login>({{day, eventId, day, "", fmt::format("{},{}00", ticket, day)}});
  Announce({.activity_id = eventId, .type = FUNC_UNLOCK_TYPE::accLogin, .module_id = ActivityType::accLogin});
  // Day 1 is claimed, day 2 is reached but unclaimed, and day 3 is still to come: three states,
  // three skins in row 0.
  Fetch({.accLogin = AccLoginDetail{.loginDay = 2, .claimMap = {{1, true}}}});
  const Seen popup = Open(WindowId::AccLogin);
  CHECK(popup.Row(0).Skin("prop_anim1/item_prop") == "reward_complete");
  CHECK(popup.Row(0).Skin("prop_anim2/item_prop") == "effects");
  CHECK(popup.Row(0).Skin("prop_anim3/item_prop") == "reward");
  CHECK_FALSE(popup.Row(1).Shows("prop_anim2"));

  small::player.level = 9;
  popup.Row(0).Press("prop", {.id = 2});
  CHECK(LastToast() == "loc_function_unlock_player_level(10)");
  small::player.level = 10;
  popup.Row(0).Press("prop", {.id = 2});
  CHECK(Answer<Protocol2102>({.award = Tickets(200)}).id == 2);
  CHECK_FALSE(IsLit());
  Wait(2s);
  PressBackKey();
  // 100 from day 1, claimed before, plus 200 from the claim just answered.
  CHECK(popup.Text("recruit_number_label") == "loc_1000_recruit_tips300/1000");

  PushEvent(loadingQueueFinished);  // of a connection that has come back
  CHECK(Answer<Protocol2101>().activityId == eventId);
  // With the record gone, the same event that made the window fetch its details before now closes
  // it.
  gActivityData.activities.clear();
  PushEvent(loadingQueueFinished);
  CHECK_FALSE(IsWindowShow(WindowId::AccLogin));
}

TEST_CASE_FIXTURE(DemoGame, "what shows an event closes when that has gone while the connection was lost") {
  using enum WindowId;
  const WindowId windows[] = {
      AccLogin,          ActivityLoopTask,    ActivityTokenBuy,       CorpsReward,          SelfReward,
      ActivityBossScore, ActivityNorthReward, ActivitySSTips,         RecruitLimitActivity, FirstPayActivity,
      CommonTaskReward,  ActivitySSSRank,     ActivityLoopRankReward, ActivitySSSRankReward};
  for (const WindowId window : windows) {
    demo::Open(demo::ExamplesOf(window).front());
    Settle();
    CHECK(IsWindowShow(window));
  }
  // Both replies have to be replaced before the connection returns. An empty 2100 and a refused
  // 2101 then leave nothing that could bring the event back.
  server.Replace("Protocol2100", R"({"reply": {}})");
  server.Replace("Protocol2101", R"({"refuse": 1})");
  Reconnect();
  for (const WindowId window : windows) CHECK_MESSAGE(!IsWindowShow(window), GetWindowName(window));
}

TEST_CASE_FIXTURE(EventGame, "the ticker lets each message pass, and closes after the last") {
  OpenWindow(WindowId::HorseRaceLamp);
  CHECK_FALSE(IsWindowShow(WindowId::HorseRaceLamp));

  GivenRows<ct_broadcast>({{.id = 1, .content = "news"}});
  gPlayerData.hoserRaceLamp = {{1, {"a"}}, {1, {"b"}}};
  const Seen ticker = Open(WindowId::HorseRaceLamp);
  // The text travels its own width plus 400, at 50 a second. A width of 100 would make a way of
  // 500, or 10 seconds, which the frame time turns into frames. The checks keep 5 frames away from
  // the change on either side.
  const double way = View(ticker.Node()).TextSize("specifics_label").width + 400;
  const auto frames = static_cast<int>(way / 50 / small::ToSeconds(small::frameTime));
  small::AdvanceFrames(frames - 5);
  CHECK(ticker.Text("specifics_label") == "news(a)");
  small::AdvanceFrames(10);
  CHECK(ticker.Text("specifics_label") == "news(b)");
  small::AdvanceFrames(frames + 5);
  CHECK_FALSE(IsWindowShow(WindowId::HorseRaceLamp));
}

}  // namespace
}  // namespace game
