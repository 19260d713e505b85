// The rules, the march, the defenders of a point and the purchase of mobility.
#include "host/anim_node.h"
#include "protocol/module_36_task.h"
#include "screens/alliance/war/window_756_corps_battle_march.h"
#include "screens/alliance/war/window_757_corps_battle_garrison.h"
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"
#include "tables/ct_corps_war_intro.h"
#include "tests/screens/alliance/war/war_screens_game.h"

namespace game {
namespace {

using namespace CorpsBattleStage;

TEST_CASE_FIXTURE(WarScreensGame, "the sheets of the war's rules turn in a circle") {
  // Fields with bars hold one entry per page. The second sheet therefore has three pages, and the
  // third of them is a list without a picture.
  GivenRows<ct_corps_war_intro>({{"loc_a", "1", "loc_text", ""},
                                 {"loc_b", "2|2|3", "loc_first|loc_second|loc_list", "a.png|b.png"},
                                 {"loc_c", "2", "loc_single", "c.png"}});
  const Seen rules = Open(WindowId::CorpsBattleRule);
  const auto& dots = rules.Node("slider_pic_dot");
  CHECK(rules.Says("loc_text"));
  CHECK_FALSE(rules.Shows("next_anim"));

  rules.Press("yeqian", {.row = 1});
  CHECK(rules.Says("loc_first"));
  CHECK_FALSE(rules.Says("loc_text"));
  REQUIRE(dots.getChildren().size() == 3);
  // Three dots 20 apart and centred on 0 begin at -20.
  CHECK(dots.getChildren().front()->getPosition().x == -20);
  // Going back from the first page leads to the third. Pressing the tab that is already open must
  // not return to the first page, so the list is still there afterwards.
  rules.Press("shang");
  rules.Press("yeqian", {.row = 1});
  CHECK(rules.Row(0, "slider_pic").Text("info_label") == "loc_list");
  CHECK(rules.Row(4, "slider_pic").Skin("build_icon") == "castlecity");
  CHECK(rules.Row(4, "slider_pic").Text("build_build_icon") == "loc_corps_war_battle_intro_page2_2_4");
  // Going on from the last page leads to the first again.
  rules.Press("xia");
  CHECK(rules.Says("loc_first"));
  CHECK_FALSE(rules.Says("loc_corps_war_battle_intro"));

  rules.Press("yeqian", {.row = 2});
  // A sheet of one page has nowhere to turn to, so the press leaves its text in place, and neither
  // dots nor arrows are shown.
  rules.Press("xia");
  CHECK(rules.Says("loc_single"));
  CHECK(dots.getChildren().empty());
  CHECK_FALSE(rules.Shows("up_anim"));
}

TEST_CASE_FIXTURE(WarScreensGame, "a march needs mobility, except in the last stage of the battle") {
  enum Outcome { Marches, Buys, IsRefused };
  // The columns are stage, mobility, units already bought and outcome. A march costs 2 after
  // Prepare, and 5 units may be bought per stage. With 1 mobility and 4 bought, one unit is still
  // on sale and the purchase window opens; with 5 bought only the refusal is left. Crazy lets the
  // troop go with 0, although its label still names the cost.
  const std::tuple<int64_t, int64_t, int64_t, Outcome> cases[] = {{Prepare, 0, 5, Marches},
                                                                  {Battle, 2, 5, Marches},
                                                                  {Battle, 1, 4, Buys},
                                                                  {Battle, 1, 5, IsRefused},
                                                                  {Crazy, 0, 5, Marches}};
  for (const auto& [stage, mobility, bought, outcome] : cases) {
    // A window left open by the previous case would falsify the IsWindowShow checks below.
    CloseAllWindows();
    // From the right side the names are counted from the other end, so the headquarters 25 is
    // called point 1 while its picture remains that of point 25.
    GivenField(stage, /*isLeft=*/false);
    war.player.actValue = mobility;
    war.player.actBought = bought;
    // 90061 seconds are one day, one hour, one minute and one second.
    const Seen march = Open(CorpsBattleMarchParams{.targetPointId = 20, .marchPoints = 3, .marchDuration = 90061s});
    CHECK(march.Text("stronghold_name1") == "loc_corps_war_point_name_1");
    CHECK(march.Skin("build1") == "model25");
    CHECK(march.Skin("stronghold_icon2") == "yellow");
    CHECK(march.Text("number_label1") ==
          (stage == Prepare ? "loc_corps_war_act_no_cost" : "{T=rich/btn_consume_12_march_token.png} x2"));
    CHECK(march.Text("number_label3") == "1loc_day 01:01:01");

    march.Press("queren");
    if (outcome == Marches) CHECK(Answer<Protocol4208>().pointId == 20);
    if (outcome == IsRefused) CHECK(LastToast() == "loc_corps_war_error_tips_12");
    CHECK(WaitingRequests().empty());
    CHECK(IsWindowShow(WindowId::CorpsBattleMarch) == (outcome != Marches));
    CHECK(IsWindowShow(WindowId::CorpsBattleBuyMobility) == (outcome == Buys));
  }
}

TEST_CASE_FIXTURE(WarScreensGame, "a march is not offered by the distance of before a lost connection") {
  GivenField(Battle);
  OpenWindow(CorpsBattleMarchParams{.targetPointId = 20, .marchPoints = 3, .marchDuration = 30s});
  // Distance and duration were handed over when the window was opened, and the troop may stand
  // elsewhere after the reconnection, so the window closes instead of offering them.
  PushEvent(loadingQueueFinished);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBattleMarch));
}

TEST_CASE_FIXTURE(WarScreensGame, "the leader's ticks are sent when he confirms, and forgotten otherwise") {
  GivenField(Prepare);
  CorpsBattleGarrisonParams choice{.curPointId = 5, .members = {}};
  // The members stand at this point, at another point, at the headquarters and nowhere. The last
  // one has no entry in playerSimple, and his row must still work.
  for (const auto& [member, pointId] : {std::pair{21, 5}, {22, 6}, {23, 1}, {24, 0}}) {
    choice.members.player.push_back({.playerId = member, .pointId = pointId});
    if (member != 24) choice.members.playerSimple[member] = {.name = "Known"};
  }
  const Seen window = Open(choice);
  CHECK(window.Row(0).Skin() == "current");
  CHECK(window.Row(1).Text("info_label") == "loc_corps_war_member_def_other(loc_corps_war_point_name_6)");
  CHECK(window.Row(2).Skin() == "not_defend");
  // This tick is dropped with the window: member 23 is missing from the request at the end.
  window.Row(2).Press("xuanze");
  window.Press("guanbi");

  OpenWindow(choice);
  // The presses toggle: 21, who defends the point already, is taken off, and 22 and 24 are put on.
  // The request carries the complete new list and not the changes.
  for (const int64_t row : {0, 1, 3}) window.Row(row).Press("xuanze");
  CHECK(window.Row(0).Skin("tick_anim") == "not_activation");
  CHECK(window.Row(3).Skin() == "current");
  window.Press("queren");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBattleGarrison));
  CHECK(Answer<Protocol4214>().pid == Numbers{22, 24});
}

TEST_CASE_FIXTURE(WarScreensGame, "an open list of the war's tasks follows their progress") {
  UpdateCorpsBattleTask({{3, TaskState::InProgress}});
  const Seen tasks = Open(WindowId::CorpsBattleTask);
  CHECK(tasks.Row(0).Skin("res_anim") == "unlocked");
  // The push reaches the open window, which redraws the row without being opened again.
  ServerSends(13650, Message13650{ServerTaskType::AVA, {{3, TaskState::Claimable}}});
  CHECK(tasks.Row(0).Skin("res_anim") == "ordinary");
}

TEST_CASE_FIXTURE(WarScreensGame, "mobility is sold at rising prices, up to the stage's allowance") {
  GivenField(Battle);
  host::small::player.diamond = 150;
  OpenBuyMarchWindow();
  const Seen window(WindowId::CorpsBattleBuyMobility);
  // Ten more are asked for, but the allowance stops the amount at 5. These cost 180, and with 150
  // diamonds the price turns red and the purchase sends no request.
  window.Press("jia10");
  CHECK(window.Text("buy_anim/btn_label").ends_with("{C=#ec5555}180"));
  window.Press("mai");
  CHECK(WaitingRequests().empty());
  host::small::player.diamond = 180;
  PushEvent(EVENT_TYPE::e_event_type_items_updated);  // as after a purchase in the mall
  CHECK(window.Text("buy_anim/btn_label").ends_with("{C=#ffffff}180"));

  host::small::player.diamond = 150;
  // One unit less makes 4 for 140, which 150 diamonds cover, leaving 10 after the reply.
  window.Press("jian");
  window.Press("mai");
  const Protocol4216 purchase = Answer<Protocol4216>();
  CHECK(purchase.count == 4);
  CHECK(purchase.diamond == 140);
  CHECK(host::small::player.diamond == 10);

  // The whole allowance of 5 is used up, so the amount falls to 0 and the button only explains
  // why.
  war.player.actBought = 5;
  OpenBuyMarchWindow();
  CHECK(window.Text("amount") == "0");
  CHECK(window.Skin("buy_anim") == "grey_xc1");
  CHECK(window.Text("buy_anim/btn_label") == "loc_corps_war_button_soldout");
  window.Press("mai");
  CHECK(LastToast() == "loc_corps_war_battle_buy_max_tips");
}

TEST_CASE_FIXTURE(WarScreensGame, "the next mobility costs what the server says, also while the offer is open") {
  GivenField(Battle);
  OpenBuyMarchWindow();
  RequestEnterCorpsBattle();
  Protocol4205Reply field = Field();
  // The window was opened with nothing bought. The fetched field says 1, so the window has to move
  // on to the price of the second unit, 40, and send that price with the purchase.
  field.player.edit().actBought = 1;  // a purchase whose reply was lost
  Answer<Protocol4205>(field);
  const Seen window(WindowId::CorpsBattleBuyMobility);
  CHECK(window.Text("buy_lable").ends_with("1/5"));
  CHECK(window.Text("buy_anim/btn_label").ends_with("}40"));
  window.Press("mai");
  CHECK(Answer<Protocol4216>().diamond == 40);
}

}  // namespace
}  // namespace game
