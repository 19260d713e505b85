/*
 * Exercises a running battle from the outside: the bars and glows on its entities, the triggers a
 * guide fires, camera moves, and the reading and writing of the battle's configuration. Field
 * enters a battle from a short JSON text; the tests then pick entities by list and slot, damage
 * them or emit script events, and read the nodes that the battle added to theirs. Slots follow the
 * order in that JSON, so a change there shifts what the tests address. The last two tests enter no
 * battle and check the configuration alone.
 */
#include "core/settings.h"
#include "host/event_classes.h"
#include "host/small/commands.h"
#include "host/small/world/battle.h"
#include "records/battle/battle_config.h"
#include "screens/battle/modes/guided_battle.h"
#include "tables/ct_animation_data.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using enum small::BattleList;

// The entities are chosen for their differences: build_id 11 is both an elite and a building,
// building 13 has sub_type 3, building 14 has no hp, and one hero is armored while the other has a
// cast_limit.
struct Field : Game {
  explicit Field(BattleKind kind = {BattleMode::PVE, BattlePveType::WarLord}) {
    EnterBattle(kind, R"({
      "vars": {"init_supply": 9},
      "attacker_squads": [{"vars": {"build_id": 2, "num": 1, "hp": 10}}],
      "support_weapons": [{"vars": {}}],
      "defender_heroes": [{"vars": {"level": 12, "hp": 100, "is_armor": 1}}, {"vars": {"hp": 100, "cast_limit": 2}}],
      "defender_elites": [{"vars": {"build_id": 11, "num": 1}}],
      "buildings": [{"vars": {"build_id": 11, "hp": 200}}, {"vars": {"build_id": 12, "hp": 200, "model_id": 1024}},
                    {"vars": {"build_id": 13, "sub_type": 3}}, {"vars": {"build_id": 14}}]})");
  }

  static GameBattle& Battle() { return *GetGameBattle(); }
  static host::BattleEntity& Entity(small::BattleList list, int64_t slot) {
    return small::EntityAt(Battle(), list, slot);
  }
  // A part that was not added fails the test here instead of passing for a hidden one.
  static View Added(const host::BattleEntity& entity, std::string_view name) {
    return View(*entity.node).FindAdded(name).value();
  }
  static bool Shows(const host::BattleEntity& entity, std::string_view name) {
    return Added(entity, name).Node().isVisible();
  }
  static double Width(const host::BattleEntity& entity, std::string_view part) {
    return Added(entity, "barNode").SizeOf(part).width;
  }
};

TEST_CASE_FIXTURE(Field, "a building shows its bar once it is hit, and the screen hears of it") {
  Texts heard;
  Battle().buildEventListener = [&](const auto&, std::string_view event, const auto&) { heard.emplace_back(event); };
  host::BattleEntity& building = Entity(Buildings, 0);
  // The full width is taken before the first hit; 50 of 200 hp then leaves three quarters of it.
  const double full = Width(building, "hpbar_build");
  CHECK_FALSE(Shows(building, "barNode"));

  small::Damage(Battle(), building, 50);
  CHECK(Shows(building, "barNode"));
  CHECK(Seen(Added(building, "barNode")).Skin() == "red");
  CHECK(Width(building, "hpbar_build") == full * 0.75);
  // The blow exceeds the 150 hp that are left, so the building dies, its bar is hidden, and
  // on_dead is the last event heard.
  small::Damage(Battle(), building, 500);
  CHECK_FALSE(Shows(building, "barNode"));
  CHECK(heard.back() == "on_dead");

  // Ids are looked up within one list: 11 finds a building in one and an elite in the other, while
  // 12 belongs to a building alone and finds no elite.
  CHECK(Battle().GetBuildingEntity(11) == &building);
  CHECK(Battle().GetEliteEntity(11) == &Entity(DefenderElites, 0));
  CHECK_FALSE(Battle().GetBuildingEntity(13));  // scenery
  CHECK_FALSE(Battle().GetEliteEntity(12));
}

TEST_CASE_FIXTURE(Field, "a node that is used again keeps its one bar, whole and above its shape") {
  host::BattleEntity& building = Entity(Buildings, 0);
  const double full = Width(building, "hpbar_build");
  // The bar has to be short and visible beforehand, or a reset could not be told from a bar that
  // was left alone.
  small::Damage(Battle(), building, 100);
  const size_t children = building.node->getChildren().size();
  // The table row and the size must be in place before the connect, which is when the bar gets its
  // position. A width of 80 puts it at x 40.
  GivenRows<ct_animation_data>({{.animation = building.node->getFile(), .top_point_y = 30}});
  building.node->setContentSize(80, 60);

  // Hands the node of slot 0 to the entity of slot 3. An unchanged number of children shows that
  // the old bar was taken over and no second one added.
  Battle().callbackOnEntityConnect(Entity(Buildings, 3), building.node.get(), Entity(Buildings, 3).variables);
  CHECK(building.node->getChildren().size() == children);
  CHECK(Width(building, "hpbar_build") == full);
  CHECK_FALSE(Shows(building, "barNode"));
  CHECK(Added(building, "barNode").Node().getPosition() == host::Point{40, 60});
}

TEST_CASE_FIXTURE(Field, "a hero glows while a skill that needs energy is ready") {
  // The armored hero in slot 0 has no cast_limit, and the one in slot 1 may cast twice. Armor
  // decides the effect's file, the limit whether full energy makes the hero glow.
  const host::BattleEntity &charging = Entity(DefenderHeroes, 0), &limited = Entity(DefenderHeroes, 1);
  CHECK(Seen(Added(charging, "barNode")).Text("hero_head/lv_label") == "loc_hero_level(12)");
  CHECK(Added(charging, "frontEffect").Node().getFile() == "eff_tanketexiaofront_army.ani");
  CHECK(Added(limited, "frontEffect").Node().getFile() == "eff_shibingtexiaofront_enemy.ani");

  for (const auto* hero : {&charging, &limited}) small::Emit(*hero, "on_energy_full");
  CHECK(Shows(charging, "backEffect"));
  CHECK_FALSE(Shows(limited, "backEffect"));

  for (const auto* hero : {&charging, &limited}) {
    // The width of 20 is set by hand to make the event's effect visible: the hero without a limit
    // keeps it, the other drops to 0.
    Added(*hero, "barNode").Width("energy_progress_bar", 20);
    small::Emit(*hero, "on_use_primary_skill", {{"cast_count", int64_t{1}}});
  }
  CHECK_FALSE(Shows(charging, "backEffect"));
  CHECK(Width(charging, "energy_progress_bar") == 20);
  CHECK(Width(limited, "energy_progress_bar") == 0);
}

TEST_CASE_FIXTURE(Field, "a soldier's bar follows the player's setting") {
  host::BattleEntity& soldier = *Entity(DefenderElites, 0).units.front();
  small::Damage(Battle(), soldier, 0.25);
  CHECK(Shows(soldier, "barNode"));
  // The setting is looked up when damage arrives, so a bar that is already showing goes away with
  // the next hit.
  Settings::setBool(PlayerKey("soldierBlood"), false);
  small::Damage(Battle(), soldier, 0.25);
  CHECK_FALSE(Shows(soldier, "barNode"));
}

TEST_CASE_FIXTURE(Field, "a production bar fills by the battle's ticks, twice a second, until any building falls") {
  const host::BattleEntity& factory = Entity(Buildings, 1);
  // A paused battle adds no ticks of its own, so the tick stays at what the test writes, while
  // Wait still lets time pass for the bar's refresh.
  Battle().Pause(true);
  const auto widthAt = [&](int64_t tick, milliseconds later = 550ms) {
    host::BattleWorld::State::Of(Battle()).tick = tick;
    Wait(later);
    return Added(factory, "progressNode").SizeOf("progressBar_1").width;
  };
  CHECK_FALSE(Shows(factory, "progressNode"));
  small::Emit(factory, "show_progress", {{"cast_time", int64_t{300}}});
  CHECK(Shows(factory, "progressNode"));

  // The first look, at tick 100, fixes the start. By the second, half a second has not yet passed,
  // so the bar is still at 0 although the tick is 250.
  CHECK(widthAt(100, 50ms) == 0);
  CHECK(widthAt(250, 50ms) == 0);
  // From tick 100 to 250 is 150 of 300 ticks: half of the full 173 is 86.5, shown as 86. At tick
  // 400 the bar is full.
  CHECK(widthAt(250) == 86);
  CHECK(widthAt(400) == 173);
  // After a full bar the next refresh starts a new round at the current tick, so counting from
  // 450, tick 600 is half way again.
  CHECK(widthAt(450) == 0);
  CHECK(widthAt(600) == 86);
  // Tick 700 would be 250 of 300 ticks, a width of about 144. Staying at 86 shows that the loss of
  // another building stopped the bar.
  small::Damage(Battle(), Entity(Buildings, 0), 500);
  CHECK(widthAt(700) == 86);
}

TEST_CASE_FIXTURE(Field, "the guide's triggers place troops and fire weapons at points of the map") {
  // Entering the battle has already asked for the deployment grid; no step of this test does.
  CHECK(LastEvent<host::event_show_area_grid>()->m_nGridType == host::ENUM_GRID_TYPE::GRID_TYPE_ARMY_DEPLOY);
  // Map points are shifted by the offset's x and z, 3 + 100 and 4 + 200, while its height of 5 is
  // not carried over.
  small::battleScript.worldOffset = {.x = 100, .y = 5, .z = 200};
  int64_t inputs = 0;
  // Both triggers must pass through the input handler as operations of the battle, hence the count
  // of 2.
  Battle().GetWorld().attachInputHandler([&](const BattleOperation&) { ++inputs; });

  // The army index counts from one, so 1 is the squad in slot 0.
  PushEvent(host::event_trigger_action_add_attack_unit_at_point{.m_armyIndex = 1, .m_placePos = {3, 4}});
  CHECK(Entity(AttackerSquads, 0).position == host::Vector{.x = 103, .z = 204});
  PushEvent(host::event_use_support_weapon{.m_nWeaponID = 1, .m_posTargetPos = {1, 2, 3}});
  CHECK(inputs == 2);

  PushEvent(host::EVENT_TYPE::e_event_trigger_action_do_battle_end);
  Wait(100ms);
  CHECK(small::player.isDefenceDone);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
}

TEST_CASE_FIXTURE(Field, "a move of the camera takes its time and then releases the trigger that ordered it") {
  const Size screen = GetScreenSize();
  // The target is set off from the point now at the middle of the screen, so distance is the
  // length of the way wherever the camera stands.
  const auto move = [&](double distance, double zoom, double speed, int64_t trigger) {
    const host::Vector center = Battle().WorldToLogicPosition({screen.width / 2, screen.height / 2});
    PushEvent(host::event_trigger_action_move_battle_field{.m_posX = center.x + distance,
                                                           .m_posY = center.z,
                                                           .m_Scale = zoom,
                                                           .m_speed = speed,
                                                           .m_callTriggerIndex = trigger});
    return LastEvent<host::event_scene_camera>().value();
  };
  // A speed of 0 cannot give a duration, and the move takes 0.1 seconds. Zoom 0 asks for no zoom,
  // which leaves the flag at 1, and trigger -1 means that there is nothing to release.
  const host::event_scene_camera near = move(5, 0, 0, -1);
  CHECK(near.m_fTransitionTime == 0.1);
  CHECK(near.m_nModifyFlag == 1);
  Wait(1s);
  CHECK_FALSE(LastEvent<host::event_trigger_finish_hold_state>());

  // A distance of 100 at speed 200 takes half a second, and a zoom raises the flag from 1 to 3.
  const host::event_scene_camera far = move(100, 1.5, 200, 0);
  CHECK(far.m_fTransitionTime == 0.5);
  CHECK(far.m_nModifyFlag == 3);
  CHECK(far.m_fCameraZoom == 1.5);
  PushEvent(host::EVENT_TYPE::e_event_scene_camera_end);
  // The second end must not release the trigger again.
  PushEvent(host::EVENT_TYPE::e_event_scene_camera_end);
  CHECK(CountEvents(host::event_trigger_finish_hold_state::event) == 1);
}

TEST_CASE_FIXTURE(Game, "what a configuration lacks or mistypes reads as absent") {
  // A bad value is dropped on its own and the rest is still read: "5" is text, 1e300 fits no
  // integer, and buildings is an object where a list belongs. The stray 7 keeps its place among
  // the heroes, so the real one stays at index 1.
  const BattleInitConfig config = ReadBattleConfig(R"({"pvpType": 0, "pveType": "5", "battleType": 1e300, "vars": [],
      "buildings": {"a": 1}, "attacker_heroes": [7, {"vars": {"hero_id": 9007199254740993, "level": 12.0, "hp": 1.5}}]})");
  CHECK(config.pvpType == 0);
  CHECK_FALSE(config.pveType);
  CHECK_FALSE(config.battleType);
  CHECK(config.buildings.empty());
  REQUIRE(config.attacker_heroes.size() == 2);
  // The hero_id is 2^53 + 1, which a double cannot hold, so this fails if ids are read through
  // one. A whole number written as 12.0 is accepted for an integer.
  CHECK(*config.attacker_heroes[1].vars == BattleEntityVars{.hero_id = 9007199254740993, .level = 12, .hp = 1.5});

  // An empty kind leaves its keys out, whereas recordId is written even when it is 0.
  CHECK(WriteBattleConfig({.kind = {}, .levelName = "a"}, "b", {.mapWidth = 2}) ==
        R"({"battle_bin":"b","levelName":"a","mapRegion":{"h":0.0,"w":2.0,"x":0.0,"y":0.0},"recordId":0})");
}

TEST_CASE_FIXTURE(Game, "absurd quantities of a configuration are held within what formulas can bear, ids are not") {
  const BattleInitConfig absurd = ReadBattleConfig(R"({"vars": {"init_supply": 1e308},
      "attacker_squads": [{"vars": {"build_id": 9007199254740993, "num": 9223372036854775807, "hp": -1e308}}]})");
  constexpr auto largest = static_cast<double>(codec::largestQuantity);
  CHECK(absurd.vars->init_supply == largest);
  // The bound holds on the negative side as well. The build_id passes unchanged, since a limited
  // id would name something else.
  CHECK(*absurd.attacker_squads.at(0).vars ==
        BattleEntityVars{.build_id = 9007199254740993, .hp = -largest, .num = codec::largestQuantity});
}

}  // namespace
}  // namespace game
