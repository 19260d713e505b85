/*
 * Checks what a fight shows on the map: heads with bars, attack animations, explosions, damage
 * numbers and the mark at the end. A fight is made of two records that name each other, a march
 * and a unit. Tests bring these in with Show or the Push functions, send blows as message 26000,
 * let time pass and then count layouts or measure bars. Ending a fight means sending the same unit
 * without its battling part, or the march with another state.
 */
#include "host/small/world/scenes.h"
#include "tests/screens/worldmap/view/march_game.h"

namespace game {
namespace {

using namespace SLGTroopState;

constexpr const char *armyHead = "slg_army_hpbar_battle.ani", *monsterHead = "slg_npc_hpbar_battle.ani";
constexpr const char *explosion = "slg_tank_skill_explode_eff1.ani", *damage = "slg_battle_word_damage.ani";

// The attacker's tgtId is targetId and the unit's is marchId. A test has to give its unit the id
// targetId, or the two do not belong together.
struct FightGame : MarchGame {
  static constexpr int64_t targetId = 1;
  static SLGMarchRecord Attacker() {
    SLGMarchRecord march = ToTheRight(playerId);
    // A fighting march has no walking part, but keeps its line, which still tells where it stands.
    march.state = battling, march.walking.reset();
    march.battling = SLGBattling{.tgtId = targetId, .initHp = 500, .maxHp = 1000};
    return march;
  }
  static SLGUnitRecord Fighting(SLGUnitRecord unit, int64_t defender = 0) {
    // A defender of 0 is for units that fight for themselves; a city names the march that defends
    // it.
    unit.battling = SLGBattling{.tgtId = marchId, .objId = defender, .initHp = 100, .maxHp = 400, .initDef = 10};
    return unit;
  }
  // A full bar is 46 wide, and fractions are cut off: 100 of 400 hit points give 11.5, so 11.
  static double WidthOf(const Seen& head, std::string_view bar) {
    return head.At("army_hpbar").Node(bar).getContentSize().width;
  }
};

TEST_CASE_FIXTURE(FightGame, "a fight with a monster leaves its marks for as long as it lasts") {
  // The same reply three times must not add a second head or more explosions; Only and the count
  // of 2 below would notice.
  for (int reply = 0; reply < 3; ++reply) Show({Fighting(Monster(targetId, {15, 5}))}, {Attacker()});
  Wait(1100ms);
  CHECK(Walked() == doctest::Approx(600));
  // The heads stand 40 outside the fighters: 600 - 40 for the troop on the left and 640 + 40 for
  // the monster on the right.
  CHECK(Walked(armyHead) == doctest::Approx(560));
  CHECK(Walked(monsterHead) == doctest::Approx(680));
  CHECK(WidthOf(Only(armyHead), "hp_bar") == 23);
  CHECK(WidthOf(Only(armyHead), "energy_bar") == 0);
  CHECK(Only("hero.ani").Animation() == "attack");
  // The attacker stands to the left, at bearing 270, which is the sixth step of 45 degrees.
  CHECK(All("raider.ani").at(1).Skin() == "F6");
  CHECK(All("raider.ani").at(1).Animation() == "attack");
  CHECK(Count(explosion) == 2);
  CHECK_FALSE(Only(name).Shows(""));
  CHECK_FALSE(Only(SLGLabelLayout::objText).Shows(""));

  // The same march on its way home, with its line reversed. Together with a unit that no longer
  // fights it ends the fight.
  SLGMarchRecord beaten = Marching(marchId, playerId, {{15, 5}, {10, 10}}, 8s);
  beaten.state = backing, beaten.result = "loser";
  Show({Monster(targetId, {15, 5})}, {beaten});
  CHECK(Count(armyHead) + Count(monsterHead) + Count(explosion) == 0);
  CHECK(Only("hero.ani").Animation() == "fail");
  CHECK(All("raider.ani").at(1).Animation() == "idle");
  CHECK(Only(name).Shows(""));
  CHECK(Only(SLGLabelLayout::objText).Shows(""));
  CHECK(Lines().size() == 1);

  Show({Fighting(RallyMonster(targetId, {15, 5}))}, {Attacker()});
  CHECK(Only("target1.ani").Animation() == "attack");
  Show({RallyMonster(targetId, {15, 5})}, {beaten});
  CHECK(Only("target1.ani").Animation() == "idle");
}

TEST_CASE_FIXTURE(FightGame, "a city has the head of its defender, if the map knows him") {
  SLGMarchRecord defender = Marching(6, enemy, {}, 0s);
  defender.state = garrisoning;
  // The city names march 6, which this reply does not contain, so only the attacker has a head.
  Show({Fighting(City(targetId, enemy, {15, 5}), defender.id)}, {Attacker()});
  CHECK(Count(armyHead) == 1);
  Show({Fighting(City(targetId, enemy, {15, 5}), defender.id)}, {Attacker(), defender});
  // The attacker's head comes first in the tree, the defender's second.
  const Seen head = All(armyHead).at(1);
  CHECK(IsNear(PlaceOf(head), {CentreOf({15, 5}).x, CentreOf({15, 5}).y + 60}));
  CHECK(WidthOf(head, "hp_bar") == 11);
  CHECK(Count(monsterHead) == 0);
  // Sets the defender's hit points and shield without a new record of the city. 300 of 400 is
  // 34.5, shown as 34, and a shield of 5 out of 10 is 23.
  const auto strike = [&](int64_t hp, int64_t shield) {
    const SLGBattleObj bars{.objId = defender.id, .hp = hp, .def = shield};
    ServerSends(26000, Message26000{.tgtUnitId = targetId, .obj = {bars}});
  };
  strike(300, 5);
  CHECK(WidthOf(head, "hp_bar") == 34);
  CHECK(WidthOf(head, "army_head/slider_shield") == 23);
  Show({Fighting(City(targetId, enemy, {15, 5}), defender.id)}, {Attacker(), defender});
  CHECK_MESSAGE(WidthOf(All(armyHead).at(1), "hp_bar") == 34, "the reply has the hit points from the fight's start");

  // He is stationed all along, so only the city tells whether he fights.
  PushMarches({defender});
  CHECK(Count(armyHead) == 2);
  // Names march 14, which the map has never been sent. The blow after it is still for march 6 and
  // must not bring his head back.
  PushUnits({Fighting(City(targetId, enemy, {15, 5}), marchId + 9)});
  strike(10, 1);
  CHECK_MESSAGE(Count(armyHead) == 1, "another one defends now, whom the map does not know");
  PushUnits({Fighting(City(targetId, enemy, {15, 5}), defender.id)});
  CHECK(Count(armyHead) == 2);
  PushUnits({City(targetId, enemy, {15, 5})});
  CHECK(Count(armyHead) == 1);
}

TEST_CASE_FIXTURE(FightGame, "heroes that have turned back strike no more") {
  Show({Fighting(Monster(targetId, {15, 5}))});
  SLGMarchRecord home = Marching(marchId, playerId, {{15, 5}, {10, 10}}, 8s);
  home.state = backing;
  PushMarches({Attacker()});
  // The march turns back before any waiting is done, so a strike still planned from the push
  // before would show after the 1100 ms.
  PushMarches({home});
  Wait(1100ms);
  CHECK(Only("hero.ani").Animation() == "move");
}

TEST_CASE_FIXTURE(FightGame, "blows move the bars and float up one after the other") {
  const SLGUnitRecord target = Fighting(RallyMonster(targetId, {15, 5}));
  Show({target}, {Attacker()});
  CHECK(Only("target1.ani").Animation() == "attack");
  // Hit points above the maximum of 1000 fill the bar and no more. The attacker has no initDef, so
  // its shield bar stays empty in spite of the 3. Of the hurt entries only the second has numbers,
  // 70 and 9.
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
  // The target goes while its second number is still waiting; that number must appear all the
  // same.
  ServerSends(26001, Message26001{.removed = {targetId}, .removedPos = {{15, 5}}});
  Wait(100ms);
  CHECK(Count(damage) == 2);
  Wait(1s);
  CHECK(Count(damage) == 0);

  // View level 2 shows neither heads nor damage, so the next two blows fall unseen.
  LookAt({10, 10}, 0.5);
  Show({target}, {Attacker()});
  CHECK_FALSE(Only(armyHead).Shows(""));
  ServerSends(26000, Message26000{.hurt = {{.objId = marchId, .atkHp = 8}}});
  Wait(5s);
  ServerSends(26000, Message26000{.hurt = {{.objId = marchId, .atkHp = 1}}});
  Wait(110ms);
  CHECK(Count(damage) == 0);
  LookAt({10, 10}, 1);
  Show({target}, {Attacker()});
  // Brings no blow of its own, so the number that appears must be one that was waiting. The 8 is
  // more than five seconds old by then and is left out.
  ServerSends(26000, Message26000{});
  Wait(110ms);
  CHECK_MESSAGE(Only(damage).Text("number_label") == "1", "the older blow is long over");
}

TEST_CASE_FIXTURE(FightGame, "a visit begins without the blows that have fallen since the last one") {
  const Message26000 blow{.tgtUnitId = targetId, .hurt = {{.objId = targetId, .csHp = 70}}};
  PushUnits({Monster(targetId, {15, 5})});
  host::small::RunTurn("leaving", [] { host::small::EnterScene(host::SCENE_TYPE::SCENE_MAIN_CITY); });
  // Falls while the city scene is open, between two visits to the map.
  ServerSends(26000, blow);
  host::small::RunTurn("entering", [] { host::small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION); });
  PushUnits({Monster(targetId, {15, 5})});
  ServerSends(26000, Message26000{});
  Wait(110ms);
  CHECK(Count(damage) == 0);
  // The same blow does show once the map is open, so the 0 above is not due to a blow that could
  // never be drawn.
  ServerSends(26000, blow);
  Wait(110ms);
  CHECK(Count(damage) == 1);
}

TEST_CASE_FIXTURE(FightGame, "the end of a fight is marked on the march, and a loss on the whole screen") {
  constexpr const char* mark = "slg_battle_settle_accounts.ani";
  const auto end = [](const char* result) {
    ServerSends(26006, Message26006{.monsterBattleEnd = SLGBattleResult{marchId, result}});
  };
  // The map has no march yet, so this loss can show on the screen mask only.
  end("loser");
  CHECK(Seen(WindowId::SLGFailMask).Animation() == "fail");
  Wait(1s);
  CHECK_FALSE(IsWindowShow(WindowId::SLGFailMask));

  PushMarches({Attacker()});
  // A retreat leaves no mark on the march, though the march is there by now.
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
