/*
 * Checks the battlefield map: its points, the menu that goes with a selected point, the camera,
 * and the troops that march across it. EnterMap fetches a stage and opens the real map, after
 * which Tell sends changes of points, marches or garrisons as the server would. A point is opened
 * by a tap and the answer to Protocol4213, whose distance and duration a later march order relies
 * on. GetPointOrders, GetLegsAhead and GetVehicleSkin are also tested directly, since the rules
 * for menus, routes and directions have more cases than are handy to play through the window.
 * Positions can be reckoned from the fixture, where point n lies at x = 100 n.
 */
#include "host/anim_node.h"
#include "host/event_classes.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/display.h"
#include "screens/alliance/war/window_752_corps_battle_map_menu.h"
#include "screens/alliance/war/window_752_corps_battle_map_route.h"
#include "screens/alliance/war/window_756_corps_battle_march.h"
#include "screens/alliance/war/window_757_corps_battle_garrison.h"
#include "tests/screens/alliance/war/war_screens_game.h"

namespace game {
namespace {

using namespace CorpsBattleStage;
using enum CorpsPointState;
using enum ZULAvaMarchState;

// Finds points, troops and lines by their nodes in the map, and performs the taps that a player
// would make.
struct WarMapGame : WarScreensGame {
  // Of the battle's windows only the map is real here, so requests that the HUD would send do not
  // appear among the waiting ones.
  void EnterMap(int64_t stage, bool isLeft = true) const { Enter({WindowId::CorpsBattleMap}, Fighting(stage, isLeft)); }

  static Seen Map() { return Seen(WindowId::CorpsBattleMap).At("map_pic"); }
  // A point has two nodes: "p5" holds the building, its colour and its badge, and "p5_0" below
  // holds the name, the menu and the symbols.
  static Seen Building(int64_t id) { return Map().At(fmt::format("p{}", id)); }
  static Seen Label(int64_t id) { return Map().At(fmt::format("p{}_0", id)); }
  static bool IsTipOpen() { return IsWindowShow(WindowId::CorpsBattlePointInfo); }
  // The map knows neither distance nor duration until this reply arrives. A distance of 0 stands
  // for a point that cannot be reached.
  static void OpenPoint(int64_t id, int64_t distance = 3) {
    Building(id).Press("build");
    CHECK(Answer<Protocol4213>({.marchPoints = distance, .marchDuration = 40s}).pointId == id);
  }
  // The entry is the position in the menu, counted from 1, so its meaning depends on the orders
  // that the point offers at the time.
  static void Order(int64_t pointId, int64_t entry = 1) { Label(pointId).Press("operation", {.id = entry}); }

  /// In the order in which they were first drawn.
  static Seen Troop(size_t index) {
    return Seen(View(dynamic_cast<host::NEAnimNode&>(*Map().Node("car").getChildren().at(index))));
  }
  static size_t CountTroops() { return Map().Node("car").getChildren().size(); }
  static size_t CountLines() { return Map().Node("line").getChildren().size(); }
  static double PlaceOf(const Seen& troop) { return troop.Node().getPosition().x; }
  // Keeps route, state and timing and exchanges only the owner, who then belongs to the enemy
  // alliance.
  static AvaMarch OfIngrid(AvaMarch march) {
    march.player = PlayerSummary{.playerId = ingrid, .name = "Ingrid", .nation = 2, .alliId = enemyId};
    return march;
  }
};

// Points

TEST_CASE_FIXTURE(WarMapGame, "while they prepare, each side sees and taps only its own half") {
  // Points mirror each other as id and 26 - id, so 11 matches 15 and 12 matches 14.
  bool isLeft = true;
  SUBCASE("left") {}
  SUBCASE("right") { isLeft = false; }
  EnterMap(Prepare, isLeft);
  CHECK(Map().Shows("cloud_right") == isLeft);
  CHECK(Map().Shows("cloud_left") == !isLeft);
  CHECK(Label(isLeft ? 1 : 25).Text("build_name") == "loc_corps_war_point_name_1");
  CHECK(Building(isLeft ? 25 : 1).Skin("bottom_build") == "red");
  // Point 12, or 14 from the right, already lies outside the own half, so the tap has no effect;
  // 11, or 15, is the last that can be opened.
  Building(isLeft ? 12 : 14).Press("build");
  CHECK(WaitingRequests().empty());
  OpenPoint(isLeft ? 11 : 15);
  CHECK(IsTipOpen());

  // The fetch stores the new stage, and the event then makes the map redraw and lift the clouds.
  Fetch(Fighting(Battle, isLeft));
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_map_refresh);
  CHECK_FALSE(Map().Shows("cloud_left"));
  CHECK_FALSE(Map().Shows("cloud_right"));
}

TEST_CASE_FIXTURE(WarMapGame, "who only looks at the field gets names and tips, but no troops and no menu") {
  // The layout has no label for point 7. The map has to open regardless, and that building simply
  // cannot be tapped.
  host::small::LayoutNode("map_corps_battle_ui.ani", "map_pic/p7_0").isMissing = true;
  // Without sides in the reply the player cannot fight, so Enter answers no request for the field,
  // and a tap opens the tip without asking the server.
  Enter({WindowId::CorpsBattleMap}, {.stage = Battle});
  CHECK(Label(1).Text("build_name") == "loc_corps_war_point_base_name_preview");
  CHECK_FALSE(Building(7).HasButton("build"));
  Tell(March({{1}, {3, 10s}}));
  CHECK(CountTroops() == 0);
  Building(8).Press("build");
  CHECK(IsTipOpen());
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(Label(8).Shows("menu_btn"));
}

TEST_CASE_FIXTURE(WarMapGame, "a point shows its holder, its mark, a fight, and a shield until that ends") {
  EnterMap(Battle);
  // The garrison makes the difference between points 3 and 4: both are the alliance's own, but the
  // one that holds the player's troop is green instead of blue.
  GarrisonAt(4);
  for (const auto& [id, state, color] :
       {std::tuple{3, Own, "blue"}, {4, Own, "green"}, {5, Enemy, "red"}, {6, Npc, "red"}}) {
    Tell(PointOf(id, state));
    CHECK(Building(id).Skin("bottom_build") == color);
    CHECK(Building(id).Shows("badge_corps"));
    // A point held by Npc keeps the badge but has no alliance emblem to put on it.
    CHECK(Building(id).Shows("badge_corps/emblem_front") == (state != Npc));
  }
  // Point 5 changes from Enemy to Free with three seconds of protection. Colour and badge go at
  // once, and the shield goes by the clock, without a further message.
  Tell(PointOf(5, Free, 0, 3s));
  CHECK_FALSE(Building(5).Shows("bottom_build"));
  CHECK_FALSE(Building(5).Shows("badge_corps"));
  CHECK(Label(5).Shows("shield_build"));
  Wait(3s);
  CHECK_FALSE(Label(5).Shows("shield_build"));

  // The first number selects the symbol, and 0 means no mark even when a text comes with it.
  ServerSends(24202, Message24202{.updated = {{5, AvaMark{6, "Here"}}, {6, AvaMark{0, "None"}}}});
  CHECK(Label(5).Skin("bubble_symbol/symbol") == "heart");
  CHECK(Label(5).Skin("bubble_symbol/eff") == "yellow");
  CHECK(Label(5).Says("Here"));
  CHECK_FALSE(Label(6).Shows("bubble_symbol"));
}

TEST_CASE_FIXTURE(WarMapGame, "a fight is shown at its point until the troop has gone, wherever to") {
  EnterMap(Battle);
  // The march is over and its state is battling, so the fight belongs to the last step of the
  // route, point 6.
  Tell(OfIngrid(March({{7}, {6, 10s}}, 10s, march_battling)));
  CHECK(Label(6).Shows("war_symbol"));
  // The same player's new march replaces the old one, and that has to end the fight just as a
  // deletion does.
  SUBCASE("on") { Tell(OfIngrid(March({{6}, {7, 10s}}))); }
  SUBCASE("away") { Tell({.marchDeleted = {ingrid}}); }
  CHECK_FALSE(Label(6).Shows("war_symbol"));
}

TEST_CASE_FIXTURE(WarMapGame, "the menu of a point by stage, holder, protection and where the troop stands") {
  using enum PointOrder;
  // The values are bits and can be combined. There means that the troop stands at the point,
  // Garrisoned that it also defends it.
  enum Flag { There = 1, Shielded = 2, Defended = 4, Leader = 8, Garrisoned = 16 };
  struct Case {
    int64_t stage;
    CorpsPointState state;
    int flags;
    std::vector<PointOrder> orders;
  };
  // Shielded points of others cannot be marched to or occupied, while an own one still accepts a
  // march or a garrison. A defended enemy point can be marched to but not occupied. Choosing
  // defenders needs the leader and the Prepare stage: in Crazy the leader gets only the march.
  // After the battle nothing is offered.
  const Case cases[] = {
      {Prepare, Npc, Shielded, {}},
      {Prepare, Free, There | Shielded, {}},
      {Prepare, Own, There, {}},
      {Prepare, Own, There | Leader, {Defenders}},
      {Prepare, Npc, There, {Return}},
      {Prepare, Free, There, {Occupy}},
      {Prepare, Own, 0, {PointOrder::March}},
      {Prepare, Own, Leader, {PointOrder::March, Defenders}},
      {Prepare, Enemy, Leader, {PointOrder::March}},
      {Battle, Own, There | Shielded, {Garrison}},
      {Battle, Own, There | Garrisoned, {CancelGarrison}},
      {Battle, Enemy, There | Shielded, {}},
      {Battle, Enemy, There | Defended, {}},
      {Battle, Enemy, There, {Occupy}},
      {Crazy, Npc, There | Shielded, {Return}},
      {Crazy, Npc, There | Defended, {Occupy}},
      {Crazy, Enemy, Shielded, {}},
      {Crazy, Enemy, Defended, {PointOrder::March}},
      {Crazy, Own, Shielded | Leader, {PointOrder::March}},
      {Settle, Free, 0, {}},
  };
  for (const Case& one : cases) {
    // The cases have no names, so a failure reports the index in the array.
    CAPTURE(&one - cases);
    GivenField(one.stage);
    gCorpsData.corpsInfo.ownerId = one.flags & Leader ? playerId : carol;
    // The places are written after GivenField, whose reply puts the troop at its headquarters.
    if (one.flags & There) war.stayPointId = 5;
    if (one.flags & Garrisoned) war.garrisonPointId = 5;
    Tell(PointOf(5, one.state, one.flags & Defended ? 1 : 0, one.flags & Shielded ? 60s : 0s));
    CHECK(GetPointOrders(5) == one.orders);
  }
}

TEST_CASE_FIXTURE(WarMapGame,
                  "a point is selected until its tip closes or another one is, whatever happens elsewhere") {
  EnterMap(Battle);
  OpenPoint(5);
  CHECK(Building(5).Animation("bottom_build") == "select");
  CHECK(Label(5).Skin("menu_btn/button1") == "march");
  CHECK(Label(5).Says("loc_corps_war_point_button_3"));
  // News about point 7 redraws that point and must leave the menu and the tip of point 5 open.
  Tell(PointOf(7, Enemy));
  CHECK(Label(5).Shows("menu_btn"));
  CHECK(IsTipOpen());
  TouchOutside();
  CHECK_FALSE(Building(5).Shows("bottom_build"));
  CHECK_FALSE(Label(5).Shows("menu_btn"));

  // Both points are tapped before either reply has come. Once both are answered only the later
  // one, 6, is selected, and nothing of 5 remains.
  for (const int64_t pointId : {5, 6}) Building(pointId).Press("build");
  for (int taps = 0; taps < 2; ++taps) Answer<Protocol4213>();
  CHECK(Label(6).Shows("menu_btn"));
  CHECK_FALSE(Building(5).Shows("bottom_build"));
  CHECK_FALSE(Label(5).Shows("menu_btn"));

  OpenPoint(5);
  // The troop's arrival at 3 closes the tip of 5 and opens the point reached. As the troop now
  // stands there, the first entry is no longer a march but sends Protocol4217.
  Tell(Staying(1, 3));
  CHECK_FALSE(IsTipOpen());
  CHECK(Answer<Protocol4213>().pointId == 3);
  Order(3);
  CHECK(Answer<Protocol4217>().pointId == 3);

  // With its march deleted the troop is no longer at 3, so the open menu has to offer the march
  // again.
  Tell({.marchDeleted = {playerId}});
  CHECK_MESSAGE(Label(3).Skin("menu_btn/button1") == "march", "the troop is home");
}

TEST_CASE_FIXTURE(WarMapGame, "the point that the troop has reached opens, unless the player is busy elsewhere") {
  EnterMap(Battle);
  StandInFor(WindowId::Chat);
  OpenWindow(WindowId::Chat);
  // The chat covers the map, so the arrival at 3 does not open the point.
  Tell(Staying(1, 3));
  CHECK(WaitingRequests().empty());
  CloseWindow(WindowId::Chat);
  StandInFor(WindowId::UpdatePlayerFight);
  OpenWindow(WindowId::UpdatePlayerFight);  // a banner, which passes by itself
  // A second arrival, now beneath a mere banner, does ask for the point.
  Tell(Staying(3, 5));
  CHECK(WaitingRequests() == Numbers{4213});
}

TEST_CASE_FIXTURE(WarMapGame, "orders that the troop cannot follow are refused with the reason") {
  StandInFor(WindowId::CorpsBattleMarch);
  StandInFor(WindowId::CorpsBattleGarrison);
  SUBCASE("a march needs a way and a troop that is free") {
    EnterMap(Battle);
    // Distance 0 means that no way leads there, and the order is refused before any window opens.
    OpenPoint(5, 0);
    Order(5);
    CHECK(LastToast() == "loc_corps_war_error_tips_5");
    // A garrison at 4 binds the troop. Placed at 1, its own headquarters, the troop is free to
    // march again.
    GarrisonAt(4);
    OpenPoint(5);
    Order(5);
    CHECK(LastToast() == "loc_corps_war_error_tips_4");
    GarrisonAt(1);
    OpenPoint(5);
    Order(5);
    CHECK(ParamsOf<CorpsBattleMarchParams>().marchDuration == 40s);
    CloseWindow(WindowId::CorpsBattlePointInfo);
    Building(6).Press("build");
    // The request about point 6 is taken out of the queue and answered only after point 5 has been
    // opened. If that reply counted, the march would be offered with 90 seconds instead of 40.
    const host::small::SentRequest lost = TakeRequest(Protocol4213::protocolNumber);
    Wait(21s);
    OpenPoint(5);
    host::small::DeliverReply(lost, host::pb::encodeAny(Protocol4213Reply{.marchPoints = 9, .marchDuration = 90s}));
    Order(5);
    CHECK_MESSAGE(ParamsOf<CorpsBattleMarchParams>().marchDuration == 40s, "a late reply about another point");
  }
  SUBCASE("while it walks, only defenders can be set") {
    BeLeader();
    EnterMap(Prepare);
    Tell(PointOf(5, Own));
    // The troop is now on its way. For the leader the menu of an own point has the march first and
    // the defenders second, and only the second entry still works.
    Tell(March({{1}, {3, 60s}}));
    OpenPoint(5);
    Order(5, 1);
    CHECK(LastToast() == "loc_corps_war_error_tips_7");
    Order(5, 2);
    // The members come with this reply, and the garrison window opens after it.
    Answer<Protocol4215>();
    CHECK(ParamsOf<CorpsBattleGarrisonParams>().curPointId == 5);
  }
  SUBCASE("a garrison stays while it is attacked") {
    EnterMap(Battle);
    Tell(PointOf(4, Own));
    GarrisonAt(4);
    OpenPoint(4);
    // The troop defends the point, so the first entry cancels the garrison, which is action 2 of
    // Protocol4217.
    Order(4);
    CHECK(Answer<Protocol4217>().action == 2);
    // A march of one step that is battling is a fight at the place itself. The cancellation is
    // then refused without a request.
    Tell(March({{4}}, 0s, march_battling));
    Order(4);
    CHECK(LastToast() == "loc_corps_war_error_tips_24");
    CHECK(WaitingRequests().empty());
  }
}

TEST_CASE_FIXTURE(WarMapGame, "the camera finds the own troop, and opens a point on arrival unless it is interrupted") {
  const auto isMoving = [] { return LastEvent<host::event_set_corps_battle_camera_move>()->isCorpsBattleCameraMove; };
  EnterMap(Battle);
  // The headquarters lies at x = 100, and the camera's coordinates are 2.5 times those of the map.
  CHECK(host::small::camera.position.x == doctest::Approx(100 * 2.5));
  CHECK(host::small::camera.scale == 1);

  PushEvent(CorpsBattlePointFocus{3});
  // From 100 to 300 the camera takes half a second. At that pace the 1700 to point 20 would take
  // 4.25 seconds, but the transition is held to 1.5.
  CHECK(LastEvent<host::event_corps_battle_map_move>()->m_fTransitionTime == doctest::Approx(0.5));
  // After 400 of the 500 milliseconds the point must not have been asked for; 200 later the camera
  // has arrived and it has.
  Wait(400ms);
  CHECK(WaitingRequests().empty());
  Wait(200ms);
  CHECK(Answer<Protocol4213>().pointId == 3);
  CHECK(isMoving());

  PushEvent(CorpsBattlePointFocus{20});
  CHECK(LastEvent<host::event_corps_battle_map_move>()->m_fTransitionTime == 1.5);
  // Tapping point 4 during the move interrupts it, so point 20 is not opened even after the time
  // of arrival has passed.
  OpenPoint(4);
  Wait(2s);
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(isMoving());
}

// Marches

TEST_CASE_FIXTURE(WarMapGame, "what is left of a route, however the server has written it") {
  using Legs = std::vector<std::tuple<double, double, int64_t>>;  // from x, to x, milliseconds
  // A step's duration belongs to the leg that ends there if the first step has none, and to the
  // leg that starts there if the last has none. In the first case 15 seconds have passed: 10 for
  // the leg to 2 and 5 of the 20 to 4, so the troop is at 200 + 200 * 5 / 20 = 250 with 15 seconds
  // left. A start 1.5 seconds ahead lengthens the first leg to 11.5. A finished route or a single
  // step leaves no legs.
  const std::pair<AvaMarch, Legs> cases[] = {
      {March({{1}, {2, 10s}, {4, 20s}}, 15s), {{250, 400, 15000}}},
      {March({{1}, {2, 10s}, {4, 20s}}, 10s), {{200, 400, 20000}}},
      {March({{1}, {2, 10s}, {4, 20s}}, -1500ms), {{100, 200, 11500}, {200, 400, 20000}}},
      {March({{1, 10s}, {2, 20s}, {4}}, 5s), {{150, 200, 5000}, {200, 400, 20000}}},
      {March({{1, 10s}, {2, 20s}, {4}}, 10s), {{200, 400, 20000}}},
      {March({{1, 10s}, {2}}, 10s), {}},
      {March({{1, 10s}}), {}},
  };
  for (const auto& [march, expected] : cases) {
    Legs legs;
    for (const Leg& leg : GetLegsAhead(march, timeutils::ServerTime()))
      legs.emplace_back(leg.from.x, leg.to.x, leg.time.count());
    CHECK(legs == expected);
  }
}

TEST_CASE("a vehicle faces the nearest of sixteen directions") {
  // F2 points to the right, and the number falls by one for every 22.5 degrees towards positive y,
  // passing from F0 to F15. The border lies at 11.25 degrees, a slope of about 0.199, so (100, 20)
  // is F1 and (100, 19) still F2. A leg without length gets F2.
  const std::pair<Offset, std::string> cases[] = {
      {{1, 0}, "F2"},    {{0, 1}, "F14"},   {{-1, 0}, "F10"},   {{0, -1}, "F6"},    {{1, 1}, "F0"},
      {{100, 20}, "F1"}, {{100, 19}, "F2"}, {{100, -17}, "F2"}, {{100, -21}, "F3"}, {{0, 0}, "F2"}};
  for (const auto& [to, skin] : cases) CHECK(GetVehicleSkin({{}, to}) == skin);
}

TEST_CASE_FIXTURE(WarMapGame, "the own troop walks by the server's clock, stays, fights and comes home") {
  EnterMap(Battle);
  const Seen troop = Troop(0);
  CHECK(troop.Skin("march_time") == "name");
  Tell(March({{1}, {5, 10s}, {3, 20s}}));
  CHECK(CountLines() == 2);
  // Ten seconds lead from 500 on, and ten of the next twenty cover half the way from 500 to 300.
  // The troop is therefore at 400, heading left, with 10 of its 30 seconds to go.
  Wait(20s);
  CHECK(PlaceOf(troop) == doctest::Approx(400).epsilon(0.001));
  CHECK(troop.Skin() == "F10");
  CHECK(troop.Skin("march_time") == "own");
  CHECK(troop.Text("march_time/march_time") == "00:00:10");
  CHECK(troop.Node("march_time/exp_progress_bar_bg").getContentSize().width == doctest::Approx(30));
  // One second past the end the troop stands at 300 and its lines are gone, although the server
  // has sent nothing.
  Wait(11s);
  CHECK(PlaceOf(troop) == 300);
  CHECK(CountLines() == 0);

  // While it fights, the troop itself is hidden.
  Tell(March({{3}}, 0s, march_battling));
  CHECK_FALSE(troop.Shows(""));
  Tell(March({{3}, {1, 20s}}));
  CHECK(troop.Skin("march_time") == "name");
  Tell(March({{3, 20s}, {1}}));
  CHECK(troop.Skin("march_time") == "own");

  // The list also names a player without a march, which must do no harm. The own troop has no
  // garrison elsewhere, so it reappears at its headquarters.
  Tell({.marchDeleted = {ingrid, playerId}});
  Wait(1s);
  CHECK(PlaceOf(troop) == 100);
  CHECK(troop.Skin() == "F2");
  CHECK(CountLines() == 0);
  CHECK(CountTroops() == 1);
}

TEST_CASE_FIXTURE(WarMapGame, "a troop whose march is over stands at its garrison, wherever that is") {
  EnterMap(Battle);
  GarrisonAt(5);
  const Seen troop = Troop(0);
  // Whether the last march was a fight on the spot or a walk towards 8, its deletion returns the
  // troop to the garrison at 500 and not to the headquarters at 100.
  for (const AvaMarch& march : {March({{5}}, 0s, march_battling), March({{5}, {8, 60s}})}) {
    Tell(march);
    Tell({.marchDeleted = {playerId}});
    CHECK(troop.Shows(""));
    CHECK(PlaceOf(troop) == 500);
    CHECK(troop.Skin("march_time") == "name");
  }
}

TEST_CASE_FIXTURE(WarMapGame, "a march that has ended while the connection was lost holds nobody back") {
  StandInFor(WindowId::CorpsBattleMarch);
  // The HUD is real as well here, and its request, Protocol4203, must be answered first.
  Enter({WindowId::CorpsBattleMap, WindowId::CorpsBattleHud}, Fighting(Battle));
  Answer<Protocol4203>({.attack = {{1, 40}}});
  Tell(March({{1}, {5, 100s}}));
  Tell(OfIngrid(March({{7}, {6, 10s}}, 10s, march_battling)));
  // The field fetched after the reconnection contains no marches. It replaces what the map knew,
  // so the fight at 6 disappears and the own troop, which had been walking, can be given an order.
  PushEvent(loadingQueueFinished);
  Answer<Protocol4205>(Field());
  CHECK_FALSE(Label(6).Shows("war_symbol"));
  OpenPoint(5);
  Order(5);
  CHECK(ParamsOf<CorpsBattleMarchParams>().targetPointId == 5);
}

TEST_CASE_FIXTURE(WarMapGame, "another troop is drawn only while it walks, and an enemy's only in the battle") {
  EnterMap(Prepare);
  const std::vector<AvaRouteStep> route{{20}, {15, 60s}};
  Tell(OfIngrid(March(route)));
  // The battle has begun, but the next march starts only in three seconds and the one after it
  // leads to point 99, which does not exist. Neither is drawn, and the own troop remains the only
  // one.
  Fetch(Fighting(Battle));
  Tell(OfIngrid(March(route, -3s)));
  Tell(OfIngrid(March({{20}, {99, 60s}})));
  CHECK(CountTroops() == 1);

  Tell(OfIngrid(March(route)));
  CHECK(Troop(1).Skin("march_time") == "other");
  CHECK(CountLines() == 1);
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_map_refresh);
  // The refresh draws everything again, and the old line must not remain beside the new one.
  CHECK(CountLines() == 1);
  const Seen troop = Troop(0);  // all were drawn anew
  // The sixty seconds of the route have passed, so the troop is hidden. Its node is kept, and the
  // same handle sees it again when a new march begins.
  Tell(OfIngrid(March(route, 60s)));
  CHECK_FALSE(troop.Shows(""));

  Tell(OfIngrid(March(route)));
  CHECK(troop.Shows(""));
  Tell({.marchDeleted = {carol, ingrid}});
  CHECK_FALSE(troop.Shows(""));
  CHECK(CountLines() == 0);
}

}  // namespace
}  // namespace game
