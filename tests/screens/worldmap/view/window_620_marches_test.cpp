/*
 * Follows marches along the road and checks their figures, names, lines and the panel of a
 * selected one. Most tests use a march from ToTheRight, which covers 600 in 60 seconds, so a
 * distance walked can be read as time. Messages create, change or remove the march; the view level
 * decides how much of it is drawn, and SlgSelectMarch or a tap ties panel, circle and camera to
 * it.
 */
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "screens/worldmap/marches/window_631_slg_march_speed.h"
#include "shared/worldmap/slg_easy_mode.h"
#include "tables/ct_skin_march.h"
#include "tables/ct_slg_hv_setting.h"
#include "tests/screens/worldmap/view/march_game.h"

namespace game {
namespace {

namespace small = host::small;
using namespace SLGTroopState;

constexpr const char *panel = "slg_march_name_btn.ani", *circle = "slg_march_bottom_circle.ani";

struct RoadGame : MarchGame {
  static SLGMarchRecord Cart(int64_t sender, const char* state) {
    // Starts from the common march, so the cart shares its id, and Remove works on it too.
    SLGMarchRecord cart = ToTheRight(sender);
    cart.action = SLGAtkType::gather, cart.state = state, cart.tramcar = SLGConfigRow{oilWell};
    return cart;
  }
  static void Remove() { ServerSends(26002, Message26002{.removed = {marchId}}); }
};

TEST_CASE_FIXTURE(RoadGame, "a march is where the server's time puts it, and no refresh makes it jump") {
  SLGMarchRecord march = ToTheRight(ally);
  PushMarches({march});
  CHECK(Only(troop).Animation() == "position1");
  CHECK(Only("hero.ani").Skin("body") == "F2");
  CHECK(Only(name).Skin() == "ally");
  CHECK(Lines() == std::vector<uint32_t>{0x8FEDFBFF});

  // 20.5 seconds at 10 a second give 205.
  Wait(20500ms);
  CHECK(Walked() == doctest::Approx(205));
  CHECK(Walked(name) == Walked());
  // With 30 seconds for the whole way the march would belong at 410 by now. It must stay at 205
  // when the message comes and go on from there, ending at 600 without running past the goal.
  march.walking.edit().timing.edit().duration = 30s;
  PushMarches({march});
  CHECK(Walked() == doctest::Approx(205));
  Wait(1h);
  CHECK(Walked() == doctest::Approx(600));

  Remove();
  CHECK(Count(troop) + Count(name) + Lines().size() == 0);
}

TEST_CASE_FIXTURE(RoadGame, "only marches on the road have figures") {
  SLGMarchRecord march = ToTheRight(ally);
  SUBCASE("not one that is not to be shown") {
    march.display = "none";
    PushMarches({march});
    CHECK(Count(troop) == 0);
  }
  SUBCASE("not one that has joined a rally") {
    PushMarches({march});
    // The march was on the road before, so its figure, name and line must be taken down, and the
    // reply to a camera move must not bring them back.
    march.state = assembling, march.display = "none";
    PushMarches({march});
    Show({}, {march});
    CHECK(Count(troop) + Count(name) + Lines().size() == 0);
  }
  SUBCASE("not one that has been stationed") {
    PushMarches({march});
    march.state = garrisoning;
    PushMarches({march});
    CHECK(Count(troop) + Count(name) + Lines().size() == 0);
  }
  SUBCASE("one without times stands at its start, and one of a stranger has no name") {
    march.walking.reset();
    march.senderId = 999;
    // Nothing is drawn for model 77, so the count stays at the one hero the march already had.
    march.hero.push_back({.modelId = 77});
    PushMarches({march});
    Wait(5s);
    CHECK(Walked() == 0);
    CHECK(Count("hero.ani") == 1);
    CHECK(Only(name).Skin() == "enemy");
    CHECK(Only(name).Text("name_label") == "");
  }
}

TEST_CASE_FIXTURE(RoadGame, "a march that is home goes with the next news about any march") {
  SLGMarchRecord other = ToTheRight(ally);
  other.id = marchId + 1;
  PushMarches({ToTheRight(playerId), other});
  // Message 26003 reports the march as home. None of the subcases below names its id again, yet
  // each must leave just the ally's name on the map.
  ServerSends(26003, Message26003{.removed = {marchId}});
  SUBCASE("another sets out") { PushMarches({other}); }
  // The removed id 77 belongs to no march here; the news itself is what clears the one that is
  // home.
  SUBCASE("another ends") { ServerSends(26002, Message26002{.march = {other}, .removed = {77}}); }
  SUBCASE("the camera moves") { Show({}, {other}); }
  CHECK(Only(name).Skin() == "ally");
}

TEST_CASE_FIXTURE(RoadGame, "the view level hides marches or makes icons of them") {
  SUBCASE("a stranger's troop") {
    const SLGMarchRecord march = ToTheRight(enemy);
    Show({}, {march});
    LookAt({10, 10}, 0.5);
    Show({}, {march});
    CHECK_FALSE(Only(troop).Shows(""));
    CHECK_FALSE(Only(name).Shows(""));
    CHECK(Lines().empty());
    Wait(30s);
    // After 30 seconds the hidden march should be near 300. It has to keep walking unseen, or a
    // camera sent to it would arrive at an old place.
    CHECK_MESSAGE(Walked() > 290, "whoever asks for it is led to where it is");
    LookAt({10, 10}, 1);
    Show({}, {march});
    CHECK(Only(troop).Shows(""));
    CHECK(Walked() > 290);
    // Coming back into view must reuse or replace the figure, not add a second hero.
    CHECK(Count("hero.ani") == 1);
    CHECK(Lines().size() == 1);

    LookAt({10, 10}, 0.5);
    Show({}, {march});
    LookAt({10, 10}, 1);
    // Same id, but a new march that begins now. The position kept from the hidden one, beyond 290,
    // must not be carried over.
    Show({}, {ToTheRight(enemy)});
    CHECK_MESSAGE(Walked() < 10, "it has set out anew while nobody saw it");
  }
  SUBCASE("the player's cart") {
    SLGMarchRecord cart = Cart(playerId, backing);
    // The way is turned round, since this cart is on its way back.
    cart.line = {{15, 5}, {10, 10}};
    Show({}, {cart});
    CHECK(Only("slg_map_collect_car4.ani").Skin() == "F6");
    LookAt({10, 10}, 0.5);
    Show({}, {cart});
    CHECK(Only("cart_icon.ani").Skin() == "F1");
    // The scale of 2 makes up for the camera's 0.5, so the icon keeps its size on the screen.
    CHECK(Only("cart_icon.ani").Node().getScale() == 2);
    CHECK_FALSE(Only(name).Shows(""));
  }
}

TEST_CASE_FIXTURE(RoadGame, "easy mode simplifies every troop without a march skin") {
  GivenRows<ct_skin_march>({{.id = 10001, .res = "chariot.ani"}});
  // The march skin is the fourth entry of the skins; the city tests fill the second.
  const PlayerSkins chariot{{{}, {}, {}, {.cfgId = 10001}}};
  ServerSends(26002, Message26002{.player = {{.playerId = 999, .curSkins = chariot}}});
  std::vector<SLGMarchRecord> marches;
  for (const int64_t sender : {playerId, ally, enemy, int64_t{999}}) {
    marches.push_back(ToTheRight(sender));
    // All four marches come from the same helper and would share one id; the sender's id keeps
    // them apart.
    marches.back().id = sender;
    marches.back().hero.push_back({.modelId = hero});
  }
  PushMarches(marches);
  CHECK(Count("hero.ani") == 6);

  // The switch has to reach troops that are already on the map, in both directions, as no march is
  // sent again.
  UpdateEasyMode(true);
  CHECK(Count("hero.ani") == 1);
  CHECK(Count("chariot.ani") == 1);
  CHECK(Only("slg_map_simplify_unh_1.ani").Skin("body") == "F2");
  CHECK(Count("slg_map_simplify_unh_2.ani") == 1);
  UpdateEasyMode(false);
  CHECK(Count("hero.ani") == 6);
}

// Selecting

TEST_CASE_FIXTURE(RoadGame, "the panel of a selected march offers what can be done with it") {
  SLGMarchRecord rally = ToTheRight(playerId), back = rally;
  rally.action = SLGAtkType::rally, back.state = backing;
  // The panel's skin follows action, state and cart; the circle's colour follows whose march it
  // is: green for the player, blue for an ally, red for an enemy.
  const struct {
    SLGMarchRecord march;
    std::string skin, circleSkin;
  } cases[] = {{rally, "muster", "green"},
               {back, "common", "green"},
               {Cart(playerId, marching), "collect1", "green"},
               {Cart(playerId, backing), "collect2", "green"},
               {ToTheRight(ally), "time", "blue"},
               {ToTheRight(enemy), "time", "red"}};
  for (const auto& each : cases) {
    PushMarches({each.march});
    PushEvent(SlgSelectMarch{marchId});
    CHECK(Only(panel).Skin() == each.skin);
    CHECK(Only(circle).Skin() == each.circleSkin);
    CHECK(Only(circle).Animation() == (each.march.tramcar ? "collect" : "hero"));
    // The cases share one march id, so each must be gone before the next. Removing a selected
    // march also has to close its panel.
    Remove();
    CHECK_FALSE(Only(panel).Shows(""));
  }

  PushMarches({ToTheRight(playerId)});
  PushEvent(SlgSelectMarch{marchId});
  Wait(2s);
  // 60 seconds of road less the 2 that have passed.
  CHECK(Only(panel).Text("time_label") == "{T=rich/btn_consume_11_time.png} 00:00:58");
  CHECK(Only(panel).Says("13900"));
  CHECK(Only(panel).Picture("hero_hpbar/army_card/head_card_icon") == "hero_head_icon_square/301.png");
  Only(panel).Press("btn", {.id = 1});
  CHECK(ParamsOf<SLGMarchRetreatParams>().marchId == marchId);
  Only(panel).Press("btn", {.id = 2});
  CHECK(ParamsOf<SLGMarchSpeedParams>().selectMarch.id == marchId);
}

TEST_CASE_FIXTURE(RoadGame, "what belongs to a selected march is hidden with it") {
  std::vector<ct_slg_hv_setting> levels;
  for (const ct_slg_hv_setting& level : Table<ct_slg_hv_setting>()) levels.push_back(level);
  // Every view level now allows the line. If it is missing at 0.5, it is because the march itself
  // is hidden, not because of the level's own setting.
  for (ct_slg_hv_setting& level : levels) level.troop_line = 1;
  GivenRows<ct_slg_hv_setting>(levels);
  const SLGMarchRecord march = ToTheRight(enemy);
  Show({}, {march});
  PushEvent(SlgSelectMarch{marchId});
  // The march is selected once, before the loop: the selection has to survive the hidden round and
  // show again in the second.
  for (const bool isShown : {false, true}) {
    LookAt({10, 10}, isShown ? 1 : 0.5);
    Show({}, {march});
    Wait(20ms);
    CHECK(Only(panel).Shows("") == isShown);
    CHECK(Only(circle).Shows("") == isShown);
    CHECK(Lines().size() == (isShown ? 1 : 0));
  }
  CHECK(IsNear(PlaceOf(Only(panel)), PlaceOf(Only(troop))));
}

TEST_CASE_FIXTURE(RoadGame, "the camera leaves a selected march to a player who drags the map elsewhere") {
  PushMarches({ToTheRight(ally)});
  Tap({10, 10});
  small::AdvanceFrames(60);
  small::DragScreen({300, 100}, {100, 100});
  // Taken after the drag, while the march walks on. A camera still following would have left this
  // position within the 60 frames.
  const double dragged = small::camera.position.x;
  small::AdvanceFrames(60);
  CHECK(small::camera.position.x == dragged);
}

TEST_CASE_FIXTURE(RoadGame, "the camera follows a selected march until a zoom, and a tap or the way home lets it go") {
  const SLGMarchRecord march = ToTheRight(ally);
  PushMarches({march});
  const double start = small::camera.position.x;
  Tap({10, 10});
  small::AdvanceFrames(300);
  // An epsilon of 0.03 is relative, so about 1.4 either way is accepted.
  CHECK(small::camera.position.x - start == doctest::Approx(45).epsilon(0.03));
  CHECK(IsNear(PlaceOf(Only(panel)), PlaceOf(Only(troop))));

  small::Zoom(1.5);
  const double atZoom = small::camera.position.x;
  // The zoom ends the following but not the selection: even a fresh reply with the march leaves
  // the camera still and the panel open. The march's own name stays hidden as long as the panel is
  // there.
  Show({}, {march});
  small::AdvanceFrames(60);
  CHECK(small::camera.position.x == atZoom);
  CHECK(Only(panel).Shows(""));
  CHECK_FALSE(Only(name).Shows(""));

  Tap({9, 9});
  CHECK_FALSE(Only(panel).Shows(""));
  CHECK(Only(name).Shows(""));

  PushEvent(SlgSelectMarch{marchId});
  small::AdvanceFrames(60);
  // The march is being followed again at this point; without letting go, it would draw the camera
  // away from {10, 10}.
  PushEvent(EVENT_TYPE::e_event_type_slg_move_self_pos);
  small::AdvanceFrames(60);
  CHECK(gSLGData.centerTile == MapTile{10, 10});
}

}  // namespace
}  // namespace game
