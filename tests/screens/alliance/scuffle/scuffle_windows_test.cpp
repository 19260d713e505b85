/*
 * Plays the scuffle's map, HUD, point tips and reward window against a server whose part the test
 * takes. Enter brings the player onto the map and answers its first 4700; from there a case taps,
 * pushes a 24700 or raises an event, and reads the nodes, labels and open windows that result. A
 * 4700 carries the whole state, so a point it leaves out loses its holder, while a 24700 can carry
 * just a part. Map and HUD draw from the same shared record, which is why one message may have to
 * show up in both.
 */
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "screens/alliance/scuffle/window_1202_corps_battle4_build_tips.h"
#include "tables/ct_activity_corps_scrum_map.h"
#include "tables/ct_activity_corps_scrum_rank.h"
#include "tables/ct_activity_corps_scrum_skill.h"
#include "tables/ct_corps.h"
#include "tables/ct_corps_table_task.h"
#include "tests/records/alliance/war_game.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

namespace small = host::small;

// Sets up a running scuffle with two kinds of point: a camp, where an attack names the occupier,
// and a factory, where it does not. The helpers are static and work on the game's global state, so
// lambdas can call them without capturing the fixture.
struct ScuffleScreensGame : WarGame {
  static constexpr int64_t camp = 1, factory = 2, region = 12;

  ScuffleScreensGame() {
    GivenRows<ct_corps>({{"Middle", "flag.png", 0}});
    UseRealWindows({WindowId::CorpsBattle4Map, WindowId::CorpsBattle4Hud});
    StandInFor(WindowId::ChatPreview);
    StandInFor(WindowId::ResourcesBar);
    GivenTable("ct_player_head", "id\n101\n");
    GivenTable("ct_player_frame", "id\n10000\n");
    // The field pos places a point's node on the map, so the camp sits at x -40, while show_pos is
    // what its tip prints, here (4,5). Keep the two different, or a mix-up of them would go
    // unnoticed.
    GivenRows<ct_activity_corps_scrum_map>(
        {{.id = camp, .type = 1, .point_ani = "camp.ani", .pos = "-40,30", .show_pos = "4,5"},
         {.id = factory, .type = 3, .point_ani = "factory.ani", .pos = "50,0", .show_pos = "6,7"}});
    GivenRows<ct_activity_corps_scrum_skill>(
        {{.id = 2, .name = "Repair", .target_type = "1,2", .skill_cast = "cast.ani", .skill_during = "lasts.ani"}});
    // The HUD counts down from this minute; another duration changes the 00:01:00 expected there.
    const TimingRecord timing{.startTime = EventGame::Now(), .duration = 1min};
    EventGame::GivenEvent(ActivityType::corpsBattle4,
                          {.scrumWar = ScrumWarDetail{.timing = timing, .regionId = region}});
  }

  // The occupier is Ingrid whichever alliance is given, so the target of an attack can be compared
  // with her id. A nonzero attackingBy puts the war_symbol on the point.
  static ScufflePointEntry Held(int64_t pointId, int64_t allianceId, int64_t attackingBy = 0) {
    return {pointId, ScuffleOccupier{allianceId, PlayerSummary{.playerId = ingrid, .name = "Ingrid"}}, attackingBy};
  }
  // The player's own alliance comes first in the answer although it has 1000 against 5000, so a
  // HUD that merely kept the order of the answer would fail the ranking's test.
  static void Enter(const std::vector<ScufflePointEntry>& points = {}) {
    EnterCorpBattle4Map();
    Answer<Protocol4700>({.alliance = {{AllianceSummary{.alliId = corpsId, .name = "Iron"}, 1000},
                                       {AllianceSummary{.alliId = enemyId, .name = "Wolves"}, 5000}},
                          .point = points});
    CheckArrivesIn(host::SCENE_TYPE::SCENE_CORPS_BATTLE4);
  }

  static Seen Map() { return Seen(WindowId::CorpsBattle4Map); }
  static Seen Hud() { return Seen(WindowId::CorpsBattle4Hud); }
  // Looks at direct children alone and picks them by the layout file they were loaded from. The
  // result keeps the order of the children, which lets Holders compare names by position.
  static std::vector<Seen> Added(const Seen& parent, std::string_view layout) {
    std::vector<Seen> found;
    for (const auto& child : parent.Node().getChildren()) {
      auto* node = dynamic_cast<host::NEAnimNode*>(child.get());
      if (node && node->getFile() == layout) found.emplace_back(View(*node));
    }
    return found;
  }
  // If the point was never added, at(0) throws and the case fails there, instead of reading a node
  // that does not exist.
  static Seen Camp() { return Added(Map(), "camp.ani").at(0); }
  static Seen Factory() { return Added(Map(), "factory.ani").at(0); }
  // Gives one name for each of the two points, the camp's before the factory's. A point without a
  // holder keeps its label and reads loc_guild_none.
  static Texts Holders() {
    Texts names;
    for (const Seen& name : Added(Map(), "corps_scuffle_map_build_occupy_corps2.ani"))
      names.push_back(name.Text("name_label"));
    return names;
  }
  static Seen OpenTip(const Seen& point) {
    point.Press("build");
    return Seen(WindowId::CorpsBattle4BuildTips);
  }
};

}  // namespace

TEST_CASE_FIXTURE(ScuffleScreensGame, "the scuffle's map follows who holds its points, and forgets one who has left") {
  Enter({Held(camp, enemyId, carol)});
  CHECK(Holders() == Texts{"Wolves", "loc_guild_none"});
  CHECK(Camp().Shows("war_symbol"));
  CHECK(Added(Map(), "corps_scuffle_map_build_occupy_corps1.ani").at(0).Node().getPosition().x == -40);

  // Point 99 has no row in the map's table and must be passed over without disturbing the other
  // two. The bare camp entry has neither occupier nor attacker, so it clears both the name and the
  // war_symbol.
  ServerSends(24700, Message24700{.point = {Held(99, corpsId), Held(factory, corpsId), {.id = camp}}});
  CHECK(Holders() == Texts{"loc_guild_none", "Iron"});
  CHECK_FALSE(Camp().Shows("war_symbol"));
  // The map has to empty this list once it has drawn the changes, and that includes the entry for
  // 99, for which it has nothing to draw.
  CHECK(gCorpsBattle4Data.changedPoints.empty());
}

TEST_CASE_FIXTURE(ScuffleScreensGame,
                  "the scuffle's map and its HUD show what has changed while the connection was lost") {
  Enter({Held(camp, enemyId)});
  PushEvent(loadingQueueFinished);
  // The request is taken but never answered and then given up, so the record is still stale. The
  // second loadingQueueFinished therefore has to send a new one.
  TakeRequest(4700);  // it is lost a second time
  GiveUpRequests();
  PushEvent(loadingQueueFinished);
  // The answer names the factory alone, which must also clear the camp. It has to serve both
  // windows: no second request may be waiting afterwards.
  Answer<Protocol4700>(
      {.alliance = {{AllianceSummary{.alliId = corpsId, .name = "Iron"}, 7000}}, .point = {Held(factory, corpsId)}});
  CHECK(Holders() == Texts{"loc_guild_none", "Iron"});
  CHECK(Hud().Text("stronghold_occupy/rank1/number_label") == "7000");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ScuffleScreensGame,
                  "a look at the scuffle's map fetches it, also when a message has told a part of it") {
  ChooseScuffle(EventGame::eventId);
  // This push fills part of the record before anything was fetched. If that counted as having the
  // state, the map would open without its points, so the 4700 must still go out.
  ServerSends(24700, Message24700{.alliance = {{AllianceSummary{.alliId = corpsId}, 9000}}});
  ReturnToScuffleMap();
  Wait(100ms);
  CHECK(Answer<Protocol4700>().regionId == region);
}

TEST_CASE_FIXTURE(ScuffleScreensGame,
                  "back from a base, the scuffle's map shows what has changed while the connection was lost there") {
  Enter({Held(camp, enemyId)});
  // The map's scene is left before the message arrives, so the refresh has to wait for the return.
  // Drawing from the old record would still show Wolves at the camp.
  ReplaceScene(host::SCENE_TYPE::SCENE_VISIT_CITY);
  CheckArrivesIn(host::SCENE_TYPE::SCENE_VISIT_CITY);
  small::DeliverMessage(11100, "");
  ReturnToScuffleMap();
  Wait(100ms);
  Answer<Protocol4700>({.point = {Held(factory, corpsId)}});
  CHECK(Holders() == Texts{"loc_guild_none", "Iron"});
}

TEST_CASE_FIXTURE(ScuffleScreensGame, "a chosen skill is cast on every tapped point until the ground is tapped") {
  Enter();
  Hud().Press("skill", {.id = 2});
  CHECK(Factory().Shows("skill_select"));
  // The camp is tapped twice, so two cast.ani run there at once. Three seconds later both are gone
  // and a single lasts.ani is left: a repeated cast must not stack the lasting effect.
  for (const Seen& point : {Camp(), Camp(), Factory()}) point.Press("build");
  CHECK(Added(Camp().At("skill_eff_anim"), "cast.ani").size() == 2);
  Wait(3s);
  CHECK(Added(Camp().At("skill_eff_anim"), "cast.ani").empty());
  CHECK(Added(Camp().At("skill_eff_anim"), "lasts.ani").size() == 1);
  CHECK(Added(Factory().At("skill_eff_anim"), "lasts.ani").size() == 1);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBattle4BuildTips));

  // The touch has to reach the scene and not a window, since tapping the ground is what drops the
  // chosen skill. After it the same tap on the camp opens the tip again.
  CHECK(small::TouchScreen({5, 5}).isScene);
  CHECK_FALSE(Factory().Shows("skill_select"));
  CHECK(OpenTip(Camp()).Animation() == "camp1");
}

TEST_CASE_FIXTURE(ScuffleScreensGame, "a skill of the scuffle tells about itself only while it is held") {
  Enter();
  // The wait after the release leaves a late tip time to appear, so a short hold cannot pass by
  // being checked too early. The limit lies somewhere above 100 ms and no higher than 300 ms.
  const auto hold = [](milliseconds time) {
    small::BeginTouch({}, {&Hud().Node(), "skill", 2});
    Wait(time);
    small::EndTouch();
    Wait(300ms);
  };
  hold(100ms);
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
  hold(300ms);
  CHECK(
      Seen(WindowId::FloatingLayer).Says("Repair\nloc_corps_scrum_skill_energy(0)\nloc_corps_scrum_skill_target(1,2)"));
}

TEST_CASE_FIXTURE(ScuffleScreensGame, "the scuffle's HUD ranks the alliances as they stood, and follows its tasks") {
  GivenRows<ct_corps_table_task>({{.id = 1, .para2 = "3"}});
  gCorpsCard.tasks[1] = {.taskId = 1, .state = TaskState::Claimable};
  Enter();
  CHECK(Hud().Text("state_show_anim/desc_label") == "00:01:00");
  Wait(2s);
  // Iron rises from 1000 to 9000 here, yet the HUD goes on ranking by the last 4700, with Wolves
  // first and Iron second at 1000.
  ServerSends(24700, Message24700{.alliance = {{AllianceSummary{.alliId = corpsId}, 9000}}});
  Hud().Row(0, "btn_task/slider").Press("task");
  Answer<Protocol4607>({.award = hundredGold});
  CHECK(Hud().RowCount("btn_task/slider") == 0);
  CHECK(Hud().Text("btn_task/btn_task/amount") == "0");

  // A plain assignment notifies nobody; the event makes the HUD read the tasks again and bring the
  // claimed row back.
  gCorpsCard.tasks[1].state = TaskState::Claimable;
  PushEvent(EVENT_TYPE::e_event_type_corps_card_update_task);
  CHECK(Hud().RowCount("btn_task/slider") == 1);
  CHECK(Hud().Text("btn_task/btn_task/amount") == "1");

  const Seen ranking = Hud().At("stronghold_occupy");
  CHECK(Texts{ranking.Text("rank1/name_label"), ranking.Text("rank2/number_label")} == Texts{"Wolves", "1000"});
  CHECK(ranking.Node("rank1/exp_progress").getContentSize().width == 84);
  // The bar does not follow the ratio of the scores: 1000 is a fifth of 5000, but 42 is half of
  // 84.
  CHECK(ranking.Node("rank2/exp_progress").getContentSize().width == 42);
  CHECK_FALSE(ranking.Shows("rank3"));
}

TEST_CASE_FIXTURE(ScuffleScreensGame, "a point of the scuffle is attacked at its occupier only where a player lives") {
  // Presses an attack button, sends the troops and returns the player whom the request names. The
  // tip must close before the troops are chosen, and refusing the request lets the next attack
  // start from the same holders.
  const auto attack = [](const Seen& tip, std::string_view button, int64_t id) {
    tip.Press(button, {.id = id});
    CHECK_FALSE(IsWindowShow(WindowId::CorpsBattle4BuildTips));
    ConfirmTroops(EmBattleType::CorpsBattle4);
    return Refuse<Protocol4702>().targetId;
  };
  GivenBattle();
  gCorpsBattle4Data.attackList = {{4, 2}};
  Enter({Held(camp, enemyId), Held(factory, enemyId)});
  // The number after camp tells who holds it: 1 for nobody, 2 for the player's own alliance, 3 for
  // another.
  const Seen tip = OpenTip(Camp());
  CHECK(Texts{tip.Animation(), tip.Text("corps_name"), tip.Text("player_name"), tip.Text("coordinate_label")} ==
        Texts{"camp3", "Wolves", "Ingrid", "loc_slg_map_coordinate(4,5)"});
  CHECK(attack(tip, "camp", 3) == ingrid);
  CHECK(OpenTip(Factory()).Text("fighting_label") == "111111");
  // Ingrid holds the factory too, but her id is not sent, so the target stays zero. The camp gives
  // the same zero below, once its occupier has gone.
  CHECK(attack(OpenTip(Factory()), "factory", 2) == 0);

  ServerSends(24700, Message24700{.point = {{.id = camp}}});
  CHECK(attack(OpenTip(Camp()), "camp", 3) == 0);
  OpenTip(Camp()).Press("camp", {.id = 1});
  CHECK(Answer<Protocol4705>() == Protocol4705{.pointId = camp, .regionId = region});
  ServerSends(24700, Message24700{.point = {Held(camp, corpsId)}});
  CHECK(OpenTip(Camp()).Animation() == "camp2");
}

TEST_CASE_FIXTURE(ScuffleScreensGame, "the tip of a scuffle's point opens towards the middle of the screen") {
  const Offset middle = GetScreenCenter();
  // One unit right of the middle is enough to turn the tip. An anchor x of 1 pins the board's
  // right edge to the point, so it spreads to the left.
  OpenWindow(CorpsBattle4BuildTipsParams{camp, {middle.x + 1, middle.y}});
  const host::Point anchor = Seen(WindowId::CorpsBattle4BuildTips).Node("board_node").getAnchorPoint();
  CHECK(std::pair(anchor.x, anchor.y) == std::pair(1.0, 0.0));
  PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBattle4BuildTips));
}

TEST_CASE_FIXTURE(ScuffleScreensGame, "the scuffle's rewards are listed by place, with none for a missing row") {
  // The rows come in the wrong order, so places must be taken from order and not from the position
  // in the table. A bar separates rewards: place 2 has one, which leaves its second slot hidden,
  // and place 4 has no row at all.
  GivenRows<ct_activity_corps_scrum_rank>(
      {{.order = 2, .member_reward = "1,22"}, {.order = 1, .member_reward = "1,11|2,5"}});
  const Seen rewards = Open(WindowId::CorpsBattle4Reward);
  CHECK(rewards.At("rank1/prop_anim1").Says("11"));
  CHECK(rewards.At("rank2/prop_anim1").Says("22"));
  CHECK_FALSE(rewards.Shows("rank2/prop_anim2"));
  CHECK_FALSE(rewards.Shows("rank4/prop_anim1"));
}

TEST_CASE_FIXTURE(ScuffleScreensGame, "the scuffle's ranking is unfolded again at the next opening") {
  Enter();
  Hud().Press("kai");
  CHECK(Hud().Animation("stronghold_occupy") == "retraction");
  CloseWindow(WindowId::CorpsBattle4Hud);
  OpenWindow(WindowId::CorpsBattle4Hud);
  CHECK(Hud().Animation("stronghold_occupy") == "open");
  // Pressing once more shows that the state behind the button was reset as well. Had it stayed
  // folded, this press would unfold the ranking.
  Hud().Press("kai");
  CHECK(Hud().Animation("stronghold_occupy") == "retraction");
}

}  // namespace game
