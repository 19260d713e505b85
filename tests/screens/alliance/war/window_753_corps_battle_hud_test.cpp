/*
 * Opens the corps battle HUD against simulated server replies and reads back what its nodes show.
 * A test enters with a stage, answers the requests this sets off, then sends news or lets time
 * pass, and checks texts, skins, widths, requests and events. The tests and the HUD share the
 * record `war`, which some tests also change directly. After a change of stage the replies come in
 * a fixed order: first the stage (4201), then the field (4205), without which the new stage is not
 * fully drawn.
 */
#include "host/anim_node.h"
#include "host/scroll_slider.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tests/screens/alliance/war/war_screens_game.h"

namespace game {
namespace {

using namespace CorpsBattleStage;
using enum CorpsPointState;

struct WarHudGame : WarScreensGame {
  // Answers 4203 with an empty reply, so later checks on waiting requests do not meet it. A test
  // that needs a formation in that reply has to enter and answer by itself.
  void EnterHud(int64_t stage, bool isLeft = true) const {
    Enter({WindowId::CorpsBattleHud}, Fighting(stage, isLeft));
    Answer<Protocol4203>();
  }

  static Seen Hud() { return Seen(WindowId::CorpsBattleHud); }
  static double WidthOf(std::string_view path) { return Hud().Node(path).getContentSize().width; }
  // The id is used twice, as the number in the name and as the x position: Place(3) gives
  // "loc_corps_war_point_name_3loc_corps_war_point_position(3,50)".
  static std::string Place(int64_t id) {
    return fmt::format("loc_corps_war_point_name_{0}loc_corps_war_point_position({0},50)", id);
  }
  // Sends the alliance's totals together with one point as a single message. The number of points
  // is passed in as it is and not counted from the list, so a test can claim ten points while only
  // point 2 is sent.
  void OwnAllianceHas(int64_t points, int64_t score = 0, int64_t speed = 0) const {
    const AvaAlliance own{war.mineAlliance.simple, score, speed, timeutils::ServerTime(), 0, points};
    Tell({.alliance = {{corpsId, own}}, .point = {{2, PointOf(2, Own)}}});
  }
};

TEST_CASE_FIXTURE(WarHudGame, "who does not take part gets the bare HUD, without mobility and chat") {
  // The stage is Battle, yet the entry is not built by Fighting, so taking part has to be told
  // from the rest of the reply and not from the stage.
  Enter({WindowId::CorpsBattleHud}, {.stage = Battle, .stageTiming = For(3600s)});
  CHECK(Hud().Skin() == "view");
  CHECK(Hud().Text("state_show_anim/time_label").empty());
  CHECK_FALSE(IsWindowShow(WindowId::ResourcesBar));
}

TEST_CASE_FIXTURE(WarHudGame, "the troop's panel follows it, and its button calls it back") {
  EnterHud(Battle, /*isLeft=*/false);
  const Seen troop = Hud().At("player_head_anim");
  CHECK(ParamsOf<ResourcesBarParams>().skinName == "corps");
  CHECK(troop.Skin() == "defense");
  CHECK(troop.Text("name_label") == "loc_corps_war_point_name_1");
  // Before any march there is nothing to call back, so the button must not send a request.
  Hud().Press("xingjun");
  CHECK(WaitingRequests().empty());

  Tell(March({{3}, {7, 90s}}));
  CHECK(troop.Text("name_label") == Place(3) + "{T=rich/arrow_left_green_10.png}" + Place(7));
  CHECK(Hud().Says("loc_corps_war_button_2"));
  Wait(30s);
  // 90 seconds of march less the 30 that have passed leave one minute.
  CHECK(troop.Text("desc_label") == "loc_corps_war_troops_moving_tips(00:01:00)");
  Hud().Press("xingjun");
  // Answer hands back the request it replies to, so `back` is what the button asked for: false
  // during the march, and true below, once the troop stands at a point.
  CHECK_FALSE(Answer<Protocol4209>().back);

  Tell(March({{7, 30s}, {3}}, 40s));
  // Both marches name point 3 first. Only the arrow's picture tells the way from 3 to 7 from the
  // way from 7 to 3.
  CHECK(troop.Text("name_label") == Place(3) + "{T=rich/arrow_right_green_10.png}" + Place(7));
  CHECK(troop.Text("desc_label") == "loc_corps_war_troops_moving_tips(00:00:00)");
  CHECK_FALSE(Hud().Shows("march_state"));

  Tell(Staying(3, 7));
  CHECK(troop.Skin() == "standby");
  CHECK(Hud().Says("loc_corps_war_button_1"));
  Hud().Press("xingjun");
  CHECK(Answer<Protocol4209>().back);
  Tell(Staying(7, 25));
  CHECK(troop.Skin() == "defense");
}

TEST_CASE_FIXTURE(WarHudGame, "the bonus for the points held leaves a part of the defence's bar empty") {
  EnterHud(Battle);
  CHECK(WidthOf("player_head_anim/exp_progress") == 120);
  CHECK_FALSE(Hud().Shows("defense_attribute"));
  OwnAllianceHas(3);
  // The bonus raises the full value while the current one stays, so the bar shrinks from 120 to
  // 90, three quarters of its width.
  CHECK(WidthOf("player_head_anim/exp_progress") == 90);
  CHECK(Hud().Skin("defense_attribute") == "upgrade1");
  CHECK_FALSE(Hud().Shows("defense_attribute/name_label"));
  war.player.defendValue = 400;  // with the highest bonus that would be 600, of at most 500
  // The boosted full value stops at 500, so 400 of 500 fills 0.8 of 120, which is 96. Without that
  // limit 400 of 600 would give 80.
  OwnAllianceHas(10);
  CHECK(WidthOf("player_head_anim/exp_progress") == 96);
  // A value of 0 without a bonus must still give a width of 0, although there is nothing to take a
  // share of.
  war.player.defendValue = 0;
  OwnAllianceHas(0);
  CHECK(WidthOf("player_head_anim/exp_progress") == 0);
}

TEST_CASE_FIXTURE(WarHudGame, "the scores grow on the alliance's own side, whose tip says how fast") {
  EnterHud(Crazy, /*isLeft=*/false);
  OwnAllianceHas(1, 500, 2);
  // The bar does not jump to its share: it is at 55 right after the message and reaches the width
  // that fits the score within the next second.
  CHECK(WidthOf("state_show_anim/exp_progress2") == 55);
  Wait(1s);
  // The score grows between messages: 500 plus 2 for the one second that passed. The bar's 50.2 is
  // a tenth of this 502.
  CHECK(Hud().Text("state_show_anim/exp_label2") == "502");
  CHECK(WidthOf("state_show_anim/exp_progress2") == doctest::Approx(50.2));
  CHECK(Hud().Text("state_show_anim/corps_name1") == "loc_corps_war_enemy_corps(9)");

  // Drops what entering has caused, so that the count below belongs to the press alone.
  ForgetEvents();
  Hud().Press("juntuan", {.id = 2});
  CHECK(CountEvents(EVENT_TYPE::e_event_corps_battle_map_cancel_camera_move) == 1);
  // 120 is the speed of 2 a second, times 60.
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_corps_war_point_score(120)"));
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_corps_war_info_point1"));
}

TEST_CASE_FIXTURE(WarHudGame, "while they prepare the list has the own half, and the count has all") {
  EnterHud(Prepare);
  // Row n of the list holds point n + 2, so ten rows reach from point 2 to point 11. Point 13 has
  // no row, but it is counted in the 2 own points.
  Tell({.point = {{2, PointOf(2, Npc, 4)}, {3, PointOf(3, Own)}, {13, PointOf(13, Own)}}});
  const Seen points = Hud().At("stronghold_occupy");
  CHECK(points.Text("number_label") == "loc_corps_war_self_point(2,10)");
  CHECK(points.Row(0).Skin() == "enemy");
  CHECK(points.Row(0).Text("people_number") == "loc_corps_war_point_defender_num(4)");
  CHECK(points.Row(1).Skin("icon_anim") == "blue");
  CHECK(points.Row(9).Text("stronghold_label") == Place(11));
  points.Row(9).Press("chakan");
  CHECK(LastEvent<CorpsBattlePointFocus>()->pointId == 11);
  CHECK(Hud().Text("state_show_anim/ready_time_label") == "loc_corps_war_prepare_countdown00:59:58");
}

TEST_CASE_FIXTURE(WarHudGame, "a message that changes all points draws the HUD once") {
  EnterHud(Battle);
  auto& list = dynamic_cast<host::GUIScrollSlider&>(*Hud().Node("stronghold_occupy/slider").getChildren().front());
  int64_t drawings = 0;
  // Wraps the list's own callback, which is copied before it is replaced, so the rows are still
  // filled. Row 0 comes up once in each drawing of the list, so counting it counts the drawings.
  list.callbackSliderUpdate = [&drawings, draw = list.callbackSliderUpdate](auto& slider, int64_t row, auto& item) {
    drawings += row == 0;
    draw(slider, row, item);
  };
  Message24201 change;
  // Each point becomes the own alliance's in one message. A HUD that reacted to the points one by
  // one would draw the list many times.
  for (const auto& [id, point] : war.pointList) change.point[id] = PointOf(id, Own);
  Tell(change);
  CHECK(drawings == 1);
  CHECK(Hud().Says("loc_corps_war_self_point(23,23)"));
  // The wrapped callback refers to the local `drawings`, so the window has to go before this test
  // returns.
  CloseWindow(WindowId::CorpsBattleHud);
}

TEST_CASE_FIXTURE(WarHudGame, "the HUD's clock recovers mobility and counts down a hero's healing") {
  EnterHud(Battle);
  war.player.actRecoverAt = timeutils::Now();
  war.attackList = {{1, 40}};
  // Hero 41 heals longer but is not in the attack list, so the label must follow hero 40: 91
  // seconds less one is 00:01:30.
  UpdateWoundHeroList({{.id = 40, .startAt = timeutils::Now(), .duration = 91s},
                       {.id = 41, .startAt = timeutils::Now(), .duration = 900s}});
  Wait(1s);
  CHECK(Hud().Text("arraying_anim/name_label2") == "00:01:30");
  CHECK(Hud().Shows("arraying_anim/reddot"));
  Wait(90s);
  CHECK(Hud().Text("arraying_anim/name_label2") == "loc_troops_setting");
  CHECK_FALSE(CheckIsWoundHero(40));
  // No message has come in the meantime: the HUD's clock alone has raised the mobility and ended
  // the healing.
  CHECK(war.player.actValue == 6);
}

TEST_CASE_FIXTURE(WarHudGame, "the task strip shows what is left, claims it and folds") {
  GivenRows<ct_corps_war_task>({{.id = 3, .task_type = 1, .para2 = "5"}, {.id = 4, .task_type = 2, .para2 = "5"}});
  EnterHud(Battle);
  UpdateCorpsBattleTask({{.taskId = 3, .progress = 7}, {.taskId = 4, .state = TaskState::Claimable}});
  PushEvent(EVENT_TYPE::e_event_type_task_updated);
  const Seen strip = Hud().At("btn_task");
  CHECK(strip.Text("btn_task/amount") == "1");
  // The claimable task 4 goes before task 3, although its id is higher. Row 1 is therefore the one
  // whose press must send nothing.
  CHECK(strip.Row(0).Shows("frame_task/lihe_anim"));
  CHECK(strip.Row(1).Text("frame_task/name_label") == "loc_task_name_type...");
  strip.Row(1).Press("task");
  CHECK(WaitingRequests().empty());
  strip.Row(0).Press("task");
  CHECK(Answer<Protocol4207>().taskId == 4);
  CHECK(strip.RowCount() == 1);
  CHECK_FALSE(strip.Shows("btn_task/reddot"));

  Hud().Press("zhankai");
  CHECK_FALSE(strip.Shows("slider"));
  // The first press folds the strip at once. Unfolding takes time, so the list is still hidden
  // right after the second press and shows a second later.
  Hud().Press("zhankai");
  CHECK_FALSE(strip.Shows("slider"));
  Wait(1s);
  CHECK(strip.Shows("slider"));
}

TEST_CASE_FIXTURE(WarHudGame,
                  "a stage that nobody has told of, or whose data did not come, is asked for until it is there") {
  Protocol4201Reply old = Fighting(Prepare);
  old.stageTiming = For(10s);
  Enter({WindowId::CorpsBattleHud}, old);
  Answer<Protocol4203>({.attack = {{1, 40}}});
  // The stage ends after 10 seconds, so nothing may be asked at 8, and at 11 the next stage has
  // been asked for.
  Wait(8s);
  CHECK(WaitingRequests().empty());
  Wait(3s);
  Refuse<Protocol4201>();
  // A refused request is made again after 10 seconds: nothing is waiting after 9, and one more
  // second brings it.
  Wait(9s);
  CHECK(WaitingRequests().empty());
  Wait(1s);
  Answer<Protocol4201>(Fighting(Battle));
  // When only the field is refused, the retry starts over with the stage, so 4201 has to be
  // answered again before 4205.
  Refuse<Protocol4205>();
  Wait(10s);
  Answer<Protocol4201>(Fighting(Battle));
  Answer<Protocol4205>(Field());
  CHECK(Hud().Skin("state_show_anim") == "fight");
  Wait(1min);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(WarHudGame, "who looks at the field when the preparation begins gets all that a fighter needs") {
  Enter({WindowId::CorpsBattleHud}, {.stage = Match, .stageTiming = For(3600s)});
  CHECK(Hud().Skin() == "view");
  // The message names just the stage. The HUD fetches the rest and turns from the bare view into
  // the fighter's one without being opened again.
  ServerSends(24203, Message24203{.stage = Prepare});
  Answer<Protocol4201>(Fighting(Prepare));
  Answer<Protocol4205>(Field());
  CHECK(Hud().Skin() == "ordinary");
  CHECK(Hud().RowCount("stronghold_occupy") == 10);
  CHECK(ParamsOf<ResourcesBarParams>().skinName == "corps");
  CHECK(IsWindowShow(WindowId::ChatPreview));
}

TEST_CASE_FIXTURE(WarHudGame, "a formation whose saving has lost its reply is known when the connection is back") {
  Enter({WindowId::CorpsBattleHud}, Fighting(Battle));
  Answer<Protocol4203>({.attack = {{4, 1}}});
  // Stands for the end of loading after a reconnect. The HUD asks for the formation again, and
  // hero 2 replaces hero 1 in slot 4.
  PushEvent(loadingQueueFinished);
  Answer<Protocol4203>({.attack = {{4, 2}}});
  CHECK(war.attackList == HeroFormationMap{{4, 2}});
}

TEST_CASE_FIXTURE(WarHudGame, "the list of points keeps its place through the news, and begins anew with a stage") {
  EnterHud(Battle);
  auto& list = dynamic_cast<host::GUIScrollSlider&>(*Hud().Node("stronghold_occupy/slider").getChildren().front());
  list.setScrollOffset(43);
  Tell(PointOf(15, Enemy));
  CHECK(list.getScrollOffset() == 43);
  // Only a new stage may move the list back to the top; the news of point 15 above left the offset
  // at 43.
  ServerSends(24203, Message24203{.stage = Crazy});
  Answer<Protocol4201>(Fighting(Crazy));
  Answer<Protocol4205>(Field());
  CHECK(list.getScrollOffset() == 0);
}

TEST_CASE_FIXTURE(WarHudGame, "a new stage fetches the field anew, and the settlement leads home") {
  EnterHud(Prepare);
  ServerSends(24203, Message24203{.stage = Battle});
  Answer<Protocol4201>(Fighting(Battle));
  // The new stage is known here but its field is not, so the panel stays at "ready" until 4205 is
  // answered.
  CHECK(Hud().Skin("state_show_anim") == "ready");
  Answer<Protocol4205>(Field());
  CHECK(Hud().Skin("state_show_anim") == "fight");
  CHECK(CountEvents(EVENT_TYPE::e_event_type_corps_battle_map_refresh) == 1);

  // doctest runs the test case anew for each subcase, so every one starts from a fresh Battle, and
  // the checks at the end apply to each of them.
  SUBCASE("as the server tells") {
    ServerSends(24203, Message24203{.stage = Settle});
    Answer<Protocol4201>(Fighting(Settle));
  }
  SUBCASE("however late that is known, and whatever he reads") {
    ServerSends(24203, Message24203{.stage = Settle});
    // The reply comes only after the request's time is up and with another window open, and it
    // must still lead to the city.
    Wait(requestTimeout);
    StandInFor(WindowId::Mail);
    OpenWindow(WindowId::Mail);
    Answer<Protocol4201>(Fighting(Settle));
  }
  // No 24203 is sent here: the stage comes with the fetched data alone, and the end of loading has
  // to make the HUD look at it.
  SUBCASE("or as a new login finds") {
    Fetch(Fighting(Settle));
    PushEvent(loadingQueueFinished);
  }
  SUBCASE("also when it is over by then") {
    Fetch({.stage = Truce, .stageTiming = For(3600s)});
    PushEvent(loadingQueueFinished);
  }
  CheckArrivesIn(host::SCENE_TYPE::SCENE_MAIN_CITY);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_show_corps_battle_main_window) == 1);
}

}  // namespace
}  // namespace game
