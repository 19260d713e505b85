#include "host/widgets.h"
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "screens/worldmap/marches/window_631_slg_march_speed.h"
#include "shared/worldmap/slg_easy_mode.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_skin_march.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

namespace small = host::small;
using namespace SLGTroopState;

constexpr const char *troop = "slg_march_hero_position.ani", *name = SLGLabelLayout::marchText;
constexpr const char *panel = "slg_march_name_btn.ani", *circle = "slg_march_bottom_circle.ani";
constexpr const char *armyHead = "slg_army_hpbar_battle.ani", *monsterHead = "slg_npc_hpbar_battle.ani";
constexpr const char *explosion = "slg_tank_skill_explode_eff1.ani", *damage = "slg_battle_word_damage.ani";
constexpr int64_t marchId = 5;

void CollectArrows(host::engine::Node& node, std::vector<uint32_t>& colors) {
  if (!node.isVisible()) return;
  if (dynamic_cast<host::engine::Sprite*>(&node)) colors.push_back(node.getColor());
  for (const auto& child : node.getChildren()) CollectArrows(*child, colors);
}

/// The colour of each leg that is shown.
std::vector<uint32_t> Lines() {
  std::vector<uint32_t> colors;
  CollectArrows(Seen(WindowId::SLGUnionMap).Node(), colors);
  return colors;
}

struct MarchGame : MapViewGame {
  /// 640 to the right, of which it walks 600.
  static SLGMarchRecord ToTheRight(int64_t sender) {
    SLGMarchRecord march = Marching(marchId, sender, {{10, 10}, {15, 5}}, 60s);
    march.walking.edit().speed = std::hypot(5, 5) * 500 / 60;
    return march;
  }
  static SLGMarchRecord Cart(int64_t sender, const char* state) {
    SLGMarchRecord cart = ToTheRight(sender);
    cart.action = SLGAtkType::gather, cart.state = state, cart.tramcar = SLGConfigRow{oilWell};
    return cart;
  }
  static double Walked(const char* layout = troop) { return PlaceOf(Only(layout)).x - CentreOf({10, 10}).x; }
  static void Remove() { ServerSends(26002, Message26002{.removed = {marchId}}); }
};

TEST_CASE_FIXTURE(MarchGame, "a march is where the server's time puts it, and no refresh makes it jump") {
  SLGMarchRecord march = ToTheRight(ally);
  PushMarches({march});
  CHECK(Only(troop).Animation() == "position1");
  CHECK(Only("hero.ani").Skin("body") == "F2");
  CHECK(Only(name).Skin() == "ally");
  CHECK(Lines() == std::vector<uint32_t>{0x8FEDFBFF});

  Wait(20500ms);
  CHECK(Walked() == doctest::Approx(205));
  CHECK(Walked(name) == Walked());
  march.walking.edit().timing.edit().duration = 30s;
  PushMarches({march});
  CHECK(Walked() == doctest::Approx(205));
  Wait(1h);
  CHECK(Walked() == doctest::Approx(600));

  Remove();
  CHECK(Count(troop) + Count(name) + Lines().size() == 0);
}

TEST_CASE_FIXTURE(MarchGame, "only marches on the road have figures") {
  SLGMarchRecord march = ToTheRight(ally);
  SUBCASE("not one that is not to be shown") {
    march.display = "none";
    PushMarches({march});
    CHECK(Count(troop) == 0);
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
    march.hero.push_back({.modelId = 77});
    PushMarches({march});
    Wait(5s);
    CHECK(Walked() == 0);
    CHECK(Count("hero.ani") == 1);
    CHECK(Only(name).Skin() == "enemy");
    CHECK(Only(name).Text("name_label") == "");
  }
}

TEST_CASE_FIXTURE(MarchGame, "the view level hides marches or makes icons of them") {
  SUBCASE("a stranger's troop") {
    const SLGMarchRecord march = ToTheRight(enemy);
    Show({}, {march});
    LookAt({10, 10}, 0.5);
    Show({}, {march});
    CHECK_FALSE(Only(troop).Shows(""));
    CHECK_FALSE(Only(name).Shows(""));
    CHECK(Lines().empty());
    Wait(30s);
    LookAt({10, 10}, 1);
    Show({}, {march});
    CHECK(Only(troop).Shows(""));
    CHECK(Walked() > 290);
    CHECK(Count("hero.ani") == 1);
    CHECK(Lines().size() == 1);
  }
  SUBCASE("the player's cart") {
    SLGMarchRecord cart = Cart(playerId, backing);
    cart.line = {{15, 5}, {10, 10}};
    Show({}, {cart});
    CHECK(Only("slg_map_collect_car4.ani").Skin() == "F6");
    LookAt({10, 10}, 0.5);
    Show({}, {cart});
    CHECK(Only("cart_icon.ani").Skin() == "F1");
    CHECK(Only("cart_icon.ani").Node().getScale() == 2);
    CHECK_FALSE(Only(name).Shows(""));
  }
}

TEST_CASE_FIXTURE(MarchGame, "easy mode simplifies every troop without a march skin") {
  GivenRows<ct_skin_march>({{.id = 10001, .res = "chariot.ani"}});
  const PlayerSkins chariot{{{}, {}, {}, {.cfgId = 10001}}};
  ServerSends(26002, Message26002{.player = {{.playerId = 999, .curSkins = chariot}}});
  std::vector<SLGMarchRecord> marches;
  for (const int64_t sender : {playerId, ally, enemy, int64_t{999}}) {
    marches.push_back(ToTheRight(sender));
    marches.back().id = sender;
    marches.back().hero.push_back({.modelId = hero});
  }
  PushMarches(marches);
  CHECK(Count("hero.ani") == 6);

  UpdateEasyMode(true);
  CHECK(Count("hero.ani") == 1);
  CHECK(Count("chariot.ani") == 1);
  CHECK(Only("slg_map_simplify_unh_1.ani").Skin("body") == "F2");
  CHECK(Count("slg_map_simplify_unh_2.ani") == 1);
  UpdateEasyMode(false);
  CHECK(Count("hero.ani") == 6);
}

// Selecting

TEST_CASE_FIXTURE(MarchGame, "the panel of a selected march offers what can be done with it") {
  SLGMarchRecord rally = ToTheRight(playerId), back = rally;
  rally.action = SLGAtkType::rally, back.state = backing;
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
    Remove();
    CHECK_FALSE(Only(panel).Shows(""));
  }

  PushMarches({ToTheRight(playerId)});
  PushEvent(SlgSelectMarch{marchId});
  Wait(2s);
  CHECK(Only(panel).Text("time_label") == "{T=rich/btn_consume_11_time.png} 00:00:58");
  CHECK(Only(panel).Says("13900"));
  CHECK(Only(panel).Picture("hero_hpbar/army_card/head_card_icon") == "hero_head_icon_square/301.png");
  Only(panel).Press("btn", {.id = 1});
  CHECK(ParamsOf<SLGMarchRetreatParams>().marchId == marchId);
  Only(panel).Press("btn", {.id = 2});
  CHECK(ParamsOf<SLGMarchSpeedParams>().selectMarch.id == marchId);
}

TEST_CASE_FIXTURE(MarchGame, "the camera follows a selected march until a zoom, and a tap lets it go") {
  const SLGMarchRecord march = ToTheRight(ally);
  PushMarches({march});
  const double start = small::camera.position.x;
  Tap({10, 10});
  small::AdvanceFrames(300);
  CHECK(small::camera.position.x - start == doctest::Approx(45).epsilon(0.03));
  CHECK(IsNear(PlaceOf(Only(panel)), PlaceOf(Only(troop))));

  small::Zoom(1.5);
  const double atZoom = small::camera.position.x;
  Show({}, {march});
  small::AdvanceFrames(60);
  CHECK(small::camera.position.x == atZoom);
  CHECK(Only(panel).Shows(""));
  CHECK_FALSE(Only(name).Shows(""));

  Tap({9, 9});
  CHECK_FALSE(Only(panel).Shows(""));
  CHECK(Only(name).Shows(""));
}

// Fighting

struct FightGame : MarchGame {
  static constexpr int64_t targetId = 1;
  static SLGMarchRecord Attacker() {
    SLGMarchRecord march = ToTheRight(playerId);
    march.state = battling, march.walking.reset();
    march.battling = SLGBattling{.tgtId = targetId, .initHp = 500, .maxHp = 1000};
    return march;
  }
  static SLGUnitRecord Fighting(SLGUnitRecord unit, int64_t defender = 0) {
    unit.battling = SLGBattling{.tgtId = marchId, .objId = defender, .initHp = 100, .maxHp = 400, .initDef = 10};
    return unit;
  }
  static double WidthOf(const Seen& head, std::string_view bar) {
    return head.At("army_hpbar").Node(bar).getContentSize().width;
  }
};

TEST_CASE_FIXTURE(FightGame, "a fight with a monster leaves its marks for as long as it lasts") {
  for (int reply = 0; reply < 3; ++reply) Show({Fighting(Monster(targetId, {15, 5}))}, {Attacker()});
  Wait(1100ms);
  CHECK(Walked() == doctest::Approx(600));
  CHECK(Walked(armyHead) == doctest::Approx(560));
  CHECK(Walked(monsterHead) == doctest::Approx(680));
  CHECK(WidthOf(Only(armyHead), "hp_bar") == 23);
  CHECK(WidthOf(Only(armyHead), "energy_bar") == 0);
  CHECK(Only("hero.ani").Animation() == "attack");
  CHECK(All("raider.ani").at(1).Skin() == "F6");
  CHECK(All("raider.ani").at(1).Animation() == "attack");
  CHECK(Count(explosion) == 2);
  CHECK_FALSE(Only(name).Shows(""));
  CHECK_FALSE(Only(SLGLabelLayout::objText).Shows(""));

  SLGMarchRecord beaten = Marching(marchId, playerId, {{15, 5}, {10, 10}}, 8s);
  beaten.state = backing, beaten.result = "loser";
  Show({Monster(targetId, {15, 5})}, {beaten});
  CHECK(Count(armyHead) + Count(monsterHead) + Count(explosion) == 0);
  CHECK(Only("hero.ani").Animation() == "fail");
  CHECK(All("raider.ani").at(1).Animation() == "idle");
  CHECK(Only(name).Shows(""));
  CHECK(Only(SLGLabelLayout::objText).Shows(""));
  CHECK(Lines().size() == 1);
}

TEST_CASE_FIXTURE(FightGame, "a city has the head of its defender, if the map knows him") {
  SLGMarchRecord defender = Marching(6, enemy, {}, 0s);
  defender.state = garrisoning;
  Show({Fighting(City(targetId, enemy, {15, 5}), defender.id)}, {Attacker()});
  CHECK(Count(armyHead) == 1);
  Show({Fighting(City(targetId, enemy, {15, 5}), defender.id)}, {Attacker(), defender});
  const Seen head = All(armyHead).at(1);
  CHECK(IsNear(PlaceOf(head), {CentreOf({15, 5}).x, CentreOf({15, 5}).y + 60}));
  CHECK(WidthOf(head, "hp_bar") == 11);
  CHECK(Count(monsterHead) == 0);

  // He was stationed all along, so only the city tells that the fight is over.
  Show({City(targetId, enemy, {15, 5})}, {defender});
  CHECK(Count(armyHead) == 0);
}

TEST_CASE_FIXTURE(FightGame, "heroes that have turned back strike no more") {
  Show({Fighting(Monster(targetId, {15, 5}))});
  SLGMarchRecord home = Marching(marchId, playerId, {{15, 5}, {10, 10}}, 8s);
  home.state = backing;
  PushMarches({Attacker()});
  PushMarches({home});
  Wait(1100ms);
  CHECK(Only("hero.ani").Animation() == "move");
}

TEST_CASE_FIXTURE(FightGame, "blows move the bars and float up one after the other") {
  const SLGUnitRecord target = Fighting(RallyMonster(targetId, {15, 5}));
  Show({target}, {Attacker()});
  CHECK(Only("target1.ani").Animation() == "attack");
  ServerSends(26000, Message26000{.tgtUnitId = targetId,
                                  .obj = {{.objId = marchId, .hp = 5000, .xp = 500, .def = 3},
                                          {.objId = targetId, .hp = 200, .def = 5}},
                                  .hurt = {{.objId = marchId}, {.objId = targetId, .csHp = 70, .csDef = 9}}});
  CHECK(WidthOf(Only(armyHead), "hp_bar") == 46);
  CHECK(WidthOf(Only(armyHead), "energy_bar") == 23);
  CHECK(WidthOf(Only(armyHead), "army_head/slider_shield") == 0);
  CHECK(WidthOf(Only(monsterHead), "hp_bar") == 23);
  Wait(110ms);
  CHECK(Only(damage).Text("number_label") == "70");
  ServerSends(26001, Message26001{.removed = {targetId}, .removedPos = {{15, 5}}});
  Wait(100ms);
  CHECK(Count(damage) == 2);
  Wait(1s);
  CHECK(Count(damage) == 0);

  LookAt({10, 10}, 0.5);
  Show({target}, {Attacker()});
  CHECK_FALSE(Only(armyHead).Shows(""));
  ServerSends(26000, Message26000{.hurt = {{.objId = marchId, .atkHp = 1}}});
  CHECK(gSLGData.battleHurt.size() == 1);
}

TEST_CASE_FIXTURE(FightGame, "the end of a fight is marked on the march, and a loss on the whole screen") {
  constexpr const char* mark = "slg_battle_settle_accounts.ani";
  const auto end = [](const char* result) {
    ServerSends(26006, Message26006{.monsterBattleEnd = SLGBattleResult{marchId, result}});
  };
  end("loser");
  CHECK(Seen(WindowId::SLGFailMask).Animation() == "fail");
  Wait(1s);
  CHECK_FALSE(IsWindowShow(WindowId::SLGFailMask));

  PushMarches({Attacker()});
  end("retreat");
  CHECK(Count(mark) == 0);
  end("winner");
  CHECK(Only(mark).Animation() == "win");
  CHECK_FALSE(IsWindowShow(WindowId::SLGFailMask));
  Wait(1s);
  CHECK(Count(mark) == 0);
}

}  // namespace
}  // namespace game
