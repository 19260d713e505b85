/*
 * Checks the window that lists rallies, marches and bosses: which rows let the player join, how
 * their clocks run and where their buttons lead. A test opens it through the fixture, which sets
 * the state of automatic joining, shows the window and then answers its request with the entries
 * under test. Rows are looked up by number on each read, so after a message from the server the
 * same helpers read the changed list. Ways to the shared map take effect only once the player is
 * on it.
 */
#include "host/small/world/scenes.h"
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "screens/worldmap/marches/window_631_slg_march_speed.h"
#include "tests/screens/worldmap/rallies/rally_game.h"

namespace game {
namespace {

struct Intelligence : SLGRallyGame {
  static Seen OpenWith(const Protocol6008Reply& entries, const Protocol6011Reply& autoJoin = {}) {
    // The joining state is set before the window opens. The entries follow the opening, because
    // Answer replies to a request that has been sent.
    gSLGData.autoJoin = autoJoin;
    OpenWindow(WindowId::SLGMapMilitary);
    Answer<Protocol6008>(entries);
    return Seen(WindowId::SLGMapMilitary);
  }
  static Seen Entry(int64_t row) { return Seen(WindowId::SLGMapMilitary).Row(row); }
  static Seen Line(int64_t row) { return Entry(row).At("res_anim"); }
  static double Bar(int64_t row, const char* bar) { return View(Line(row).Node()).SizeOf(bar).width; }

  static SLGMilitaryEntry ToCity(SLGMarchRecord march, int64_t owner) {
    march.city = SLGMarchCity{owner};
    return {.march = march, .player = Players(), .target = "pid", .pid = owner};
  }
};

TEST_CASE_FIXTURE(Intelligence, "a rally can be joined unless the player is in it or is its target") {
  const SLGMarchRecord leader = *Rally(1, ally).march;
  const struct {
    SLGMilitaryEntry rally;
    const char* skin;
    bool canJoin;
  } cases[] = {{Rally(1, ally), "initiate", true},
               {Rally(1, playerId), "initiate", false},
               {Rally(1, ally, {Member(2, playerId)}), "initiate", false},
               {ToCity(leader, enemy), "city1", true},
               {ToCity(leader, playerId), "city2", false},
               {{.march = leader, .target = "pid"}, "city1", true}};
  // The skin does not tell who may join: a row made by Rally is drawn as initiate whoever is in
  // it, and a city as city2 when it is the player's own, else as city1. The last case names
  // neither a player nor an owner and can be joined.
  for (const auto& each : cases) {
    OpenWith({.military = {each.rally}});
    CHECK(Line(0).Skin() == each.skin);
    CHECK(Entry(0).HasButton("initiate") == each.canJoin);
  }

  // Seven members are listed besides the leader, yet the label ends in 600: as the message says,
  // six count.
  OpenWith({.military = {Rally(1, ally, std::vector(7, Member(2, otherAlly)))}});
  CHECK_MESSAGE(Line(0).Text("initiate_fighting").ends_with("}600"), "six count");
  Entry(0).Press("initiate");
  CHECK_FALSE(IsWindowShow(WindowId::SLGMapMilitary));
  ArriveOnMap();
  const auto troops = ParamsOf<SLGTeamListParams>();
  CHECK(troops.attackType == SLGAtkType::join);
  CHECK(troops.unit == SLGUnitRecord{.id = 1, .point = MapTile{10, 10}});
}

TEST_CASE_FIXTURE(Intelligence, "each row runs the clock of the entry that it shows, down to 0") {
  const Seen window = OpenWith({.military = {Rally(1, ally), ToCity(Member(2, ally, 40s, SLGAtkType::attack), enemy)}},
                               {.timing = FromNow(15s)});
  // After 10 of its 100 seconds the rally's bar is 290 * 10 / 100 = 29 wide, and the march's is
  // 394 * 10 / 40 = 98.5, cut to 98. The full widths, 290 and 394, are reached after the later
  // wait.
  Wait(10s);
  CHECK(Line(0).Text("initiate_time_label") == "loc_slg_march_tips_2(00:01:30)");
  CHECK(Bar(0, "initiate_bar_yellow") == 29);
  CHECK(Line(1).Text("join_time_label") == "00:00:30");
  CHECK(Bar(1, "join_bar_yellow") == 98);
  CHECK(window.Text("muster_anim/btn_label") == "loc_slg_monster_assemble_Auto_200:00:05");

  Wait(100s);
  CHECK(Line(0).Text("initiate_time_label") == "loc_slg_march_tips_2(00:00:00)");
  CHECK(Bar(0, "initiate_bar_yellow") == 290);
  CHECK(Bar(1, "join_bar_yellow") == 394);
  CHECK(window.Text("muster_anim/btn_label") == "loc_slg_monster_assemble_Auto_1");

  SLGMarchRecord withoutRoute = Member(3, enemy, 40s, SLGAtkType::attack);
  // With no line to follow, the attack has a full bar although its 40 seconds have just begun, and
  // no button to speed it up.
  withoutRoute.line.clear();
  ServerTells({.military = {ToCity(withoutRoute, playerId)}});
  window.Press("tag", {.id = 2});
  CHECK(Line(0).Skin() == "attack2");
  CHECK_FALSE(Entry(0).HasButton("jiasu"));
  CHECK(Bar(0, "join_bar_yellow") == 394);

  // One message adds march 4 and removes march 3, so the new one takes over row 0. Its duration is
  // 0, which leaves the time label empty instead of showing zeros.
  ServerTells({.military = {ToCity(Member(4, ally, 0s, SLGAtkType::reinforce), playerId)}, .removed = {3}});
  Wait(2s);
  CHECK(Line(0).Skin() == "join2");
  CHECK(Line(0).Text("join_time_label") == "");
  ServerTells({.removed = {4}});
  CHECK(window.Skin() == "empty_alarm");
}

TEST_CASE_FIXTURE(Intelligence, "the ways to the map outlast the window, and two of them close the alliance's") {
  const Protocol6008Reply entries{
      .military = {ToCity(Member(2, playerId, 40s, SLGAtkType::attack), enemy)},
      .boss = {{.bossId = 9, .cfgId = stronghold, .point = MapTile{5, 6}, .timing = FromNow(60s)}}};
  OpenWith(entries);
  // The boss stands in row 0, although the marches come first in the reply, so row 1 is the
  // player's attack.
  Entry(1).Press("zuobiao");
  CHECK_FALSE(gSLGData.jumpTileParam);
  ArriveOnMap();
  CHECK(gSLGData.jumpTileParam->tile == MapTile{14, 10});

  OpenWindow(WindowId::CorpsMain);
  OpenWith(entries);
  Entry(0).Press("initiate");
  CHECK(gSLGData.jumpTileParam->tile == MapTile{5, 6});
  CHECK(IsWindowShow(WindowId::CorpsMain));

  OpenWith(entries);
  Entry(1).Press("jiasu");
  CHECK(LastEvent<SlgSelectMarch>()->marchId == 2);
  CHECK(ParamsOf<SLGMarchSpeedParams>().selectMarch.id == 2);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsMain));
  CHECK_FALSE(IsWindowShow(WindowId::SLGMapMilitary));
}

TEST_CASE_FIXTURE(Intelligence, "the ways lead to the shared map from the map of the computer's players, too") {
  host::small::RunTurn("entering", [] { host::small::EnterScene(host::SCENE_TYPE::SCENE_WORLD_MAP); });
  OpenWith({.military = {Rally(1, ally)}});
  SUBCASE("to a place") {
    Entry(0).Press("zuobiao");
    CHECK_FALSE(gSLGData.jumpTileParam);
    ArriveOnMap();
    CHECK(gSLGData.jumpTileParam->tile == MapTile{14, 10});
  }
  SUBCASE("to a rally") {
    Entry(0).Press("initiate");
    CHECK_FALSE(IsWindowShow(WindowId::SLGTeamList));
    ArriveOnMap();
    CHECK(IsWindowShow(WindowId::SLGTeamList));
  }
}

}  // namespace
}  // namespace game
