/*
 * Tests the smaller windows of the card war: a city's tip, the rewards, the tasks and the report.
 * Each test fills tables or gCorpsCard, opens a window, presses its buttons and then answers or
 * refuses the request that this should have sent. The report takes the most care: its tabs share
 * protocol 4606 and differ in infoType, so replies have to be matched to what is open at the time.
 * Requests left waiting are checked too, as a button that must do nothing shows itself there.
 */
#include "screens/alliance/card_war/window_1112_corps_card_tip.h"
#include "tables/ct_corps_table_reward.h"
#include "tables/ct_item.h"
#include "tests/screens/alliance/card_war/card_war_game.h"

namespace game {
namespace {

// The name is the id as text, so the order of the rows can be read from their name labels.
CardWarMemberStat Stat(int64_t id, int64_t attacks, int64_t score, int64_t power = 0) {
  return {PlayerSummary{.playerId = id, .name = PlayerText(std::to_string(id)), .power = power}, attacks, score};
}

}  // namespace

TEST_CASE_FIXTURE(CardWarScreensGame, "the tip of a card war's city opens away from the edges of the screen") {
  const Size screen = GetScreenSize();
  const auto anchorAt = [](Offset position) {
    OpenWindow(CorpsCardTipParams{.city = City(ingrid, 1), .position = position});
    const host::Point anchor = Seen(WindowId::CorpsCardTip).Node("board_node").getAnchorPoint();
    return std::pair(anchor.x, anchor.y);
  };
  // At the right edge the x anchor is 1, so the board reaches to the left of the position and
  // stays visible. At the far end of y, the y anchor becomes 1 in the same way.
  CHECK(anchorAt({screen.width - 1, 0}) == std::pair(1.0, 0.0));
  CHECK(anchorAt({0, screen.height - 1}) == std::pair(0.0, 1.0));
}

TEST_CASE_FIXTURE(CardWarScreensGame, "the card war's rewards are lined up from the right, the contribution first") {
  GivenRows<ct_item>({{.ID = 300}});
  // The rows are given in the wrong order, and weekly_res1 must still show the one with order 1.
  // Slots fill from prop_anim4 down. For order 2 that is the contribution 50, then 11, 22 and 33
  // in prop_anim1; the fourth reward, 44, finds no slot. Order 1 has no contribution, so 11 moves
  // up into prop_anim4.
  GivenRows<ct_corps_table_reward>({{.order = 2, .single_contribution = 50, .member_reward = "1,11|2,22|300,33|4,44"},
                                    {.order = 1, .corps_goods = 2400, .member_reward = "1,11|2,22"}});
  OpenWindow(WindowId::CorpsCardReward);
  const Seen win = Seen(WindowId::CorpsCardReward).At("weekly_res1"),
             tie = Seen(WindowId::CorpsCardReward).At("weekly_res2");
  CHECK(win.Says("2,400"));
  CHECK(win.At("prop_anim4").Says("11"));
  CHECK(win.At("prop_anim3").Says("22"));
  CHECK_FALSE(win.Shows("prop_anim2"));
  CHECK(tie.At("prop_anim4").Says("50"));
  CHECK(tie.At("prop_anim1").Says("33"));
  CHECK_FALSE(Seen(WindowId::CorpsCardReward).Shows("weekly_res3"));
  // Slot 1 holds the reward "300,33", so the tap must name item 300.
  tie.Press("item", {.id = 1});
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_item_name_300"));
}

TEST_CASE_FIXTURE(CardWarScreensGame, "the card war's tasks are claimed all at once, and stay in their list") {
  gCorpsCard.tasks = {{1, {.taskId = 1, .state = TaskState::Claimable}}, {2, {.taskId = 2, .progress = 9}}};
  const Seen tasks = Open(WindowId::CorpsCardTaskReward);
  CHECK(tasks.Row(1).Text("number_label") == "9/4,5");
  // Task 2 is not claimable, so this press must send nothing. Otherwise its request would be the
  // one answered below, or would still be waiting at the end.
  tasks.Row(1).Press("lingqu");
  tasks.Press("yijian");
  // A taskId of 0 claims everything at once, while a single claim carries the task's own id.
  CHECK(Answer<Protocol4607>({.award = hundredGold}).taskId == 0);
  CHECK(Texts{tasks.Row(0).Skin(), tasks.Row(1).Skin(), tasks.Skin("btn_anim")} ==
        Texts{"unlocked", "receive", "grey_xc1"});
  // With nothing left to claim, the greyed button sends no second request.
  tasks.Press("yijian");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(CardWarScreensGame, "the card war's report ranks the members, and unfolds one into his battles") {
  const Seen report = Open(WindowId::CorpsCardReport);
  const auto row = [&](int64_t index) { return report.Row(index, "slider_report"); };
  // The ranking goes by attacks, then score, then power. Member 3 leads with 7 attacks in spite of
  // a score of 0. Members 4 and 2 tie on 5 attacks and 200 points, and 4 wins by a power of 9
  // against 0. Member 1 comes last with 100 points.
  Answer<Protocol4606>({.view = {Stat(1, 5, 100), Stat(2, 5, 200), Stat(3, 7, 0), Stat(4, 5, 200, 9)}});
  CHECK(Texts{row(0).Text("name_label"), row(1).Text("name_label"), row(2).Text("name_label")} == Texts{"3", "4", "2"});

  // Member 4 is the defender, so unfolded under his name the battle must be told from the
  // defending side. Neither player is given an alliance, hence loc_guild_none below.
  const CardWarReport defence{.reportId = 77,
                              .pointId = 6,
                              .attacker = BattleReportSide{.player = PlayerSummary{.playerId = ingrid}},
                              .defender = BattleReportSide{.player = PlayerSummary{.playerId = 4}},
                              .destroy = 31};
  row(1).Press("jiantou");
  CHECK(Answer<Protocol4606>({.report = {defence, defence}}) == Protocol4606{.infoType = 1, .memberId = 4});
  // Four members, and two battles put in below row 1.
  REQUIRE(report.RowCount("slider_report") == 6);
  CHECK(row(1).Skin() == "off");
  CHECK(row(2).Text("name_label") == "loc_corps_table_position(6){C=#83FF31}   {C=#ffffff}1/1    00:00:00");
  CHECK(Texts{row(2).Skin(), row(2).Text("win_label"), row(2).Text("unionlabel1"), row(2).Text("percentage_label")} ==
        Texts{"win", "loc_commander_battle_def_win", "loc_guild_none", "loc_corps_war_des_para(31)"});
  row(2).Press("huifang");
  CHECK(Refuse<Protocol1514>().id == 77);

  // Folding drops the two battles without asking the server. Unfolding again sends a new request,
  // so the battles are not kept from the first time.
  row(1).Press("jiantou");
  CHECK(report.RowCount("slider_report") == 4);
  CHECK(WaitingRequests().empty());
  row(1).Press("jiantou");
  CHECK(WaitingRequests() == Numbers{4606});
}

TEST_CASE_FIXTURE(CardWarScreensGame, "each tab of the card war's report fetches its own, and ignores a late reply") {
  const Seen report = Open(WindowId::CorpsCardReport);
  Answer<Protocol4606>();
  CHECK(report.Shows("no_apply_label"));
  report.Press("tag", {.id = 2});
  CHECK(Answer<Protocol4606>({.log = {{.logKey = "loc_fell", .logArgs = {"a", "b"}}}}).infoType == 2);
  CHECK(report.Row(1, "slider_log").Text("specifics_label") == "[00:00:00]loc_fell(a,b)");
  CHECK_FALSE(report.Shows("no_apply_label"));

  report.Press("tag", {.id = 1});
  // The request of the tab just pressed is still waiting when the window is opened anew. Answer
  // takes the oldest request first, so the reply below belongs to the earlier opening and must not
  // fill the list.
  OpenWindow(WindowId::CorpsCardReport);
  Answer<Protocol4606>({.view = {Stat(1, 0, 0)}});
  CHECK(report.RowCount("slider_report") == 0);
}

TEST_CASE_FIXTURE(CardWarScreensGame, "the card war's chosen tab is asked for again when a lost connection is back") {
  const Seen report = Open(WindowId::CorpsCardReport);
  Answer<Protocol4606>({.view = {Stat(1, 5, 100)}});
  report.Row(0, "slider_report").Press("jiantou");
  // Takes the unfolding request away without a reply, as if it had been lost with the connection.
  TakeRequest(4606);
  PushEvent(loadingQueueFinished);
  // The repeated request has infoType 0, the list of members, and not the 1 of the member who was
  // being unfolded. The row therefore ends up with "open", the skin of a folded row.
  CHECK(Answer<Protocol4606>({.view = {Stat(1, 6, 100)}}).infoType == 0);
  CHECK(report.Row(0, "slider_report").Text("attack_label") == "6");
  CHECK(report.Row(0, "slider_report").Skin() == "open");

  report.Press("tag", {.id = 2});
  TakeRequest(4606);
  PushEvent(loadingQueueFinished);
  CHECK(Answer<Protocol4606>({.log = {{.logKey = "loc_fell"}}}).infoType == 2);
  CHECK(report.Says("loc_fell"));
}

}  // namespace game
