/*
 * Tests the card war's map together with its HUD. Enter brings the cities by push and the scores
 * and tasks by the reply to 4605; later pushes of 24601 change them while the map is open. The
 * tests then read the slots, the tip that a tapped slot opens, and the HUD's bar, labels and task
 * strip. The last tests let the clock run to the end of the stage, which has to take the player
 * home even when the event itself is already gone.
 */
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_skin_castle.h"
#include "tests/screens/alliance/card_war/card_war_game.h"

namespace game {

using enum host::SCENE_TYPE;

TEST_CASE_FIXTURE(CardWarScreensGame, "the card war's map shows each city in its slot, by whose it is") {
  GivenRows<ct_skin_castle>({{.id = 10000, .res_city = "plain.ani"}, {.id = 10001, .res_city = "palace.ani"}});
  CardWarCity palace = City(ingrid, 50, 40), plain = City(carol, 2);
  palace.attackedBy = carol;
  palace.player.edit().curSkins = PlayerSkins{{{}, {10001}}};
  plain.player.edit().curSkins = PlayerSkins{{{}, {10000}}};
  // Both sides have slots for the same points, so a city fills the slot of its owner's side and
  // leaves the other one "empty". The player's own city is "green" and an ally's "blue".
  Enter({City(playerId, 1), plain, palace});

  CHECK(Texts{Slot("blue1").Skin(), Slot("blue2").Skin(), Slot("blue50").Skin(), Slot("red1").Skin(),
              Slot("red50").Skin()} == Texts{"green", "blue", "empty", "empty", "red"});
  CHECK(Slot("red50").Text("integral_label") == "loc_corps_table_score(40/100)");
  CHECK(Slot("red50").Shows("war_symbol"));
  CHECK_FALSE(Slot("blue2").Shows("war_symbol"));
  CHECK(Slot("red50").Node("build_anim").getFile() == "palace.ani");
  // Skin 10000 has a picture in the table, and yet the slot must not use it, unlike 10001 above.
  CHECK(Slot("blue2").Node("build_anim").getFile() != "plain.ani");
}

TEST_CASE_FIXTURE(CardWarScreensGame, "a city of the card war is seen to fall only if it dies while the map is open") {
  // A held animation stands still, so "dead" and held is a ruin, while "dead" and running is a
  // city just falling.
  const auto isFalling = [](std::string_view slot) { return !Slot(slot).Node("build_anim").getAnimation().isHeld; };
  Enter({City(ingrid, 1, 0), City(ingrid, 2), City(ingrid, 3)});
  CHECK(Texts{Slot("red1").Animation("build_anim"), Slot("red2").Animation("build_anim")} == Texts{"dead", "idle"});
  CHECK_FALSE(isFalling("red1"));

  CardWarCity ruin = City(ingrid, 1, 0);
  // The new full score makes this a real change to a city that is already at 0. It must stay a
  // ruin and not fall a second time.
  ruin.maxScore = 200;
  Tell({.player = {ruin, City(ingrid, 2, 0)}});
  // An update for another city must not cut short the fall of city 2, which is still running.
  Tell({.player = {City(ingrid, 3, 50)}});
  CHECK(Slot("red2").Animation("build_anim") == "dead");
  CHECK(isFalling("red2"));
  CHECK_FALSE(isFalling("red1"));
}

TEST_CASE_FIXTURE(CardWarScreensGame, "after a lost connection, the card war's HUD knows what has come meanwhile") {
  Enter();
  // Enter has already had its reply to 4605, so the Answer after the subcases works only if each
  // way back has asked again.
  SUBCASE("on the map") { PushEvent(loadingQueueFinished); }
  SUBCASE("in a replay") {
    ReplaceScene(SCENE_REPLAY);
    CheckArrivesIn(SCENE_REPLAY);
    // The message comes while the replay's scene is up, so the fresh request has to follow on the
    // return to the map.
    host::small::DeliverMessage(11100, "");
    ReplaceScene(SCENE_CORPS_CARD);
    Wait(100ms);
  }
  Answer<Protocol4605>(
      {.mine = Side(corpsId, 70), .other = Side(enemyId, 30), .tasks = {{.taskId = 1, .state = TaskState::Claimable}}});
  CHECK(Hud().Text("exp_label1") == "70");
  CHECK(Hud().Text("btn_task/btn_task/amount") == "1");
}

TEST_CASE_FIXTURE(CardWarScreensGame, "the tip of a card war's city offers what its owner allows") {
  const auto tap = [](std::string_view slot) {
    Slot(slot).Press("build");
    return Seen(WindowId::CorpsCardTip);
  };
  Enter({City(playerId, 1), City(carol, 2), City(ingrid, 1, 0), City(ingrid, 2)});
  CHECK(tap("blue1").Skin() == "btn0");
  const Seen ally = tap("blue2");
  CHECK(Texts{ally.Skin(), ally.Text("corps_name"), ally.Text("view_anim/btn_label")} ==
        Texts{"btn1", "Iron", "loc_corps_table_button_visit"});

  const Seen ruin = tap("red1");
  CHECK(Texts{ruin.Skin(), ruin.Text("corps_name"), ruin.Skin("attack_anim")} == Texts{"btn2", "Foxes", "grey_xc1"});
  // A ruin's attack button is grey and silent: the list of toasts below holds one text, and that
  // is from the next press, made with no attacks left.
  ruin.Press("gongji");
  gCorpsCard.atkCount = 0;
  tap("red2").Press("gongji");
  CHECK(host::small::toasts.Texts() == Texts{"loc_h3o_times_left_none"});
  CHECK_FALSE(IsWindowShow(WindowId::PlayerInfoEmbattle));

  gCorpsCard.atkCount = 1;
  // With an attack left, the same button closes the tip and goes on to the line-up for this kind
  // of battle.
  tap("red2").Press("gongji");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsCardTip));
  CHECK(ParamsOf<PlayerInfoEmbattleParams>().emBattleType == EmBattleType::CorpsCard);
}

TEST_CASE_FIXTURE(CardWarScreensGame, "the card war's HUD shares its bar by the scores, and announces a new round") {
  const auto bar = [] {
    return std::vector{Hud().Node("exp_progress1").getContentSize().width,
                       Hud().Node("exp_progress2").getContentSize().width, Hud().Node("bar_eff").getPosition().x};
  };
  Enter({City(ingrid, 1, 30), City(ingrid, 2, 40), City(carol, 1)});
  // Without any scores the bar of 256 is halved, and its effect sits at 0, the middle.
  CHECK(bar() == std::vector<double>{128, 128, 0});
  Tell({.alliance = {Side(corpsId, 300), Side(enemyId, 100, 2)}});
  // With 300 against 100 the shares are 256 * 300 / 400 = 192 and 64. The effect moves to where
  // they meet, 192 - 128 = 64 from the middle.
  CHECK(bar() == std::vector<double>{192, 64, 64});
  // The 2 given with the enemy's side appears in the first label. The 70 is what the two enemy
  // cities have left, 30 + 40, and the 5000 comes from the stage table.
  CHECK(Texts{Hud().Text("round_label1"), Hud().Text("round_label2"), Hud().Text("residue_label2")} ==
        Texts{"loc_corps_table_refresh_times(2)", "loc_corps_table_refresh_times(0)",
              "loc_corps_table_score_residue(70,5000)"});

  CHECK(ParamsOf<ResourcesBarParams>().skinName == "rockover");
  Wait(950ms);
  CHECK(Seen(WindowId::CorpsCardClear).Text("number_label") == "loc_corps_table_round(2)");
  // The touch has to reach the scene although the banner is showing.
  CHECK_MESSAGE(host::small::TouchScreen({5, 5}).isScene, "the banner is in nobody's way");
  Wait(3s);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsCardClear));
}

TEST_CASE_FIXTURE(CardWarScreensGame, "claiming the last task of the card war folds the HUD's strip") {
  Enter({}, {{.taskId = 1, .state = TaskState::Claimable}, {.taskId = 3, .state = TaskState::Claimed}});
  Wait(2s);
  // Task 3 is already claimed and gets no row in the strip, so task 1 is the last one.
  REQUIRE(Hud().RowCount("btn_task/slider") == 1);
  Hud().Row(0, "btn_task/slider").Press("task");
  CHECK(Answer<Protocol4607>({.award = hundredGold}).taskId == 1);
  CHECK_FALSE(Hud().Shows("btn_task/slider"));
  CHECK_FALSE(Hud().Shows("btn_task/btn_task/reddot"));
}

TEST_CASE_FIXTURE(CardWarScreensGame, "the card war's map is left when its stage ends, also with the event") {
  const TimingRecord lastSeconds{.startTime = EventGame::Now(), .duration = 10s};
  EventGame::GivenEvent(ActivityType::rockoverBattle, {.tableWar = TableWarDetail{.stateTiming = lastSeconds}});
  Enter();
  CHECK(Hud().Text("time_label") == "loc_activity_loop_countdown(00:00:10)");
  // The countdown must go on from the end time it already knows, as neither the missing event nor
  // the empty push after it may stop it or send the player off early.
  EventGame::EndEvent();
  Tell({});
  // One second before the end nothing happens yet; the tenth second brings the cloud, and the
  // city's scene follows behind it.
  Wait(9s);
  CHECK_FALSE(IsWindowShow(WindowId::SwitchSceneCloud));
  Wait(1s);
  CHECK(IsWindowShow(WindowId::SwitchSceneCloud));
  Wait(3s);
  CHECK(IsInScene(SCENE_MAIN_CITY));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_corps_card_window) == 0);
}

TEST_CASE_FIXTURE(CardWarScreensGame, "who comes back to the card war's map after its end is taken home") {
  const TimingRecord lastSeconds{.startTime = EventGame::Now(), .duration = 10s};
  EventGame::GivenEvent(ActivityType::rockoverBattle, {.tableWar = TableWarDetail{.stateTiming = lastSeconds}});
  Enter();
  // With the HUD closed, the end of the stage passes unnoticed during the minute below. Opening
  // the HUD again must then see that the time is over.
  CloseWindow(WindowId::CorpsCardHud);
  EventGame::EndEvent();
  Wait(1min);
  OpenWindow(WindowId::CorpsCardHud);
  Wait(1s);
  CHECK(IsWindowShow(WindowId::SwitchSceneCloud));
}

}  // namespace game
