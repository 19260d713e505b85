/*
 * Drives scripted battles from a JSON configuration and checks what they report. The fixture's
 * Begin loads the battle, hooks up the listeners and enters the battle scene; a test then feeds
 * inputs or damage, moves the clock by hand and compares the recorded event texts, so the order of
 * events is tested as well. Battle-wide events gather in one list and those of single entities in
 * another. Where a test changes the script's tick counts or its deploy area, it does so before
 * Begin.
 */
#include "host/small/world/battle.h"
#include "host/anim_node.h"
#include "tests/host/stores.h"

namespace host {
namespace {
using namespace std::chrono_literals;
using namespace GAME_INPUT_RETURN_STATUS;
using small::BattleList;
using Texts = std::vector<std::string>;

// Slots count from 0 in the order of these lists, so hero slot 1 is build_id 2, the one with a
// cast_limit. The weapon's vars may be an empty list where the others have an object. Building 14
// differs by its sub_type, which keeps it out of the stars.
constexpr std::string_view assault = R"({
  "vars": {"init_supply": 5},
  "attacker_heroes": [{"vars": {"build_id": 1, "hp": 50}}, {"vars": {"build_id": 2, "cast_limit": 1}}],
  "attacker_squads": [{"vars": {"build_id": 3, "num": 2, "hp": 10}}],
  "support_weapons": [{"vars": []}],
  "buildings": [{"x": 4, "y": 6, "vars": {"build_id": 11, "model_id": 1001, "hp": 100}},
                {"vars": {"build_id": 12}}, {"vars": {"build_id": 13}}, {"vars": {"build_id": 14, "sub_type": 2}}]
})";

struct Battle : Stores {
  void Begin(std::string_view configuration = assault) {
    battle = std::make_shared<ScriptGameBattle>();
    battle->LoadConfig(configuration);
    // Set before the scene is entered, so that an entity is listened to from its connection on and
    // its on_create is not missed.
    battle->callbackOnEntityConnect = [this](const BattleEntity& entity, NEAnimNode*, const BattleVariables&) {
      World().attachListenerEntity(entity, [this](std::string_view event, const BattleVariables& variables) {
        ofEntities.push_back(fmt::format("{} {}", event, variables.getVarInt("build_id")));
      });
    };
    World().attachListenerBattle([this](std::string_view event, const BattleVariables&) { heard.emplace_back(event); });
    small::EnterScene(SCENE_TYPE::SCENE_BATTLE, Event::Make(event_create_battle_scene{battle}));
  }
  BattleWorld& World() { return battle->GetWorld(); }
  void Hit(BattleList list, int64_t slot, double amount) {
    small::Damage(*battle, small::EntityAt(*battle, list, slot), amount);
  }

  std::shared_ptr<ScriptGameBattle> battle;
  Texts heard, ofEntities;
};

// Multiplier 2 makes one second 30 ticks, and speed 3 on top makes it 90, so the total is 30 + 90
// = 120. The battle phase's figure counts down: 60 of the 120 ticks were preparation, and the
// other 60 leave 240 of 300.
TEST_CASE_FIXTURE(Battle, "A battle's time follows its multiplier and speed, stands while paused, and runs out") {
  small::battleScript = {.preparationTicks = 60, .battleTicks = 300};
  Begin();
  // Entering the scene alone gives no entity events; on_create comes once the clock moves.
  CHECK(ofEntities.empty());
  World().setUpdateMultiplier(2);
  small::Advance(1s);
  CHECK(World().elapsed_prepare_phase() == 30);
  CHECK(ofEntities == Texts{"on_create 11", "on_create 12", "on_create 13", "on_create 14"});
  World().pause(true);
  small::Advance(1h);
  World().pause(false);
  battle->PlaySpeed(3);
  small::Advance(1s);
  CHECK(World().elapsed() == 120);
  CHECK(World().elapsed_battle_phase() == 240);
  small::Advance(24h);
  CHECK(heard == Texts{"on_battle_start", "on_battle_time_out", "on_lose_battle", "on_end_battle"});
  // A battle that is over takes no more deployments, although squad slot 0 was not used.
  CHECK(World().triggerSquadSlot(0, {}) == GAME_INPUT_ERROR_SLOT_UNAVAILABLE);
}

TEST_CASE_FIXTURE(Battle, "Only the inputs that the battle takes are reported") {
  small::battleScript.deployArea = Rect{0, 0, 10, 10};
  Begin();
  std::vector<game::BattleOperation> inputs;
  World().attachInputHandler([&](const game::BattleOperation& input) { inputs.push_back(input); });
  // The area reaches from 0 to 10, so an x of 11 is outside. Refused inputs neither reach the
  // handler nor raise a battle event.
  CHECK(World().triggerHeroSlot(true, 1, {11, 0}) == GAME_INPUT_ERROR_HERO_OUT_OF_BOUNDARY);
  CHECK(World().triggerSquadSlot(0, {11, 0}) == GAME_INPUT_ERROR_SQUAD_OUT_OF_BOUNDARY);
  CHECK(World().triggerSquadSlot(-1, {1, 1}) == GAME_INPUT_ERROR_SLOT_UNAVAILABLE);
  CHECK(heard.empty());

  CHECK(World().triggerHeroSlot(true, 1, {1, 1}) == GAME_INPUT_SUCCEED);
  CHECK(World().GetDeployHeroes().size() == 1);
  // Deployed heroes are not keyed by slot: the hero from slot 1 stands under 2.
  CHECK(World().GetDeployHeroes().contains(2));
  CHECK(World().triggerSquadSlot(0, {1, 1}) == GAME_INPUT_SUCCEED);
  CHECK(World().triggerSquadSlot(0, {1, 1}) == GAME_INPUT_ERROR_SLOT_UNAVAILABLE);
  CHECK(World().triggerWeaponSlot(0, {}) == GAME_INPUT_SUCCEED);
  CHECK(World().triggerWeaponSlot(0, {}) == GAME_INPUT_SUCCEED);
  // The starting supply of 5 pays for two uses and not for a third. The clock stands still in this
  // test, so no time passes in which more could gather.
  CHECK(World().triggerWeaponSlot(0, {}) == GAME_INPUT_ERROR_WEAPON_SUPPLY_NOT_ENOUGH);
  // Four of the nine triggers succeeded: one hero, one squad and two weapon uses. REQUIRE stops
  // the test here, because the lines below index the list.
  REQUIRE(inputs.size() == 4);
  CHECK(inputs[0] != inputs[1]);
  CHECK(pb::decode<game::BattleOperation>(pb::encode(inputs[0])) == inputs[0]);
}

TEST_CASE_FIXTURE(Battle, "A skill needs full energy, which its bar shows, or a cast that is left") {
  small::battleScript.ticksToFullEnergy = 120;
  Begin();
  World().triggerHeroSlot(true, 0, {1, 1});
  World().triggerHeroSlot(true, 1, {1, 1});
  const auto bar = NEAnimNode::createNodeFromFile("bar.ani");
  bar->setContentSize(80, 5);
  // The bar's width of 80 stands for full energy. After a second half of it has gathered, and 80 /
  // 2 gives 40 while the height stays.
  battle->ConnectEnergyBar(*World().GetDeployHeroes().at(1), *bar, 0);
  small::Advance(1s);
  CHECK(bar->getContentSize() == Size{40, 5});
  // A trigger for a hero who is already on the field asks for the skill, so the position is left
  // empty.
  CHECK(World().triggerHeroSlot(true, 0, {}) == GAME_INPUT_ERROR_HERO_SKILL_USE_FAILED);

  ofEntities.clear();
  small::Advance(5s);
  CHECK(World().triggerHeroSlot(true, 0, {}) == GAME_INPUT_SUCCEED);
  CHECK(bar->getContentSize().width == 0);
  // Hero 2 casts by count instead of energy: its cast_limit of 1 allows one cast without an
  // on_energy_full, and the second is refused.
  CHECK(World().triggerHeroSlot(true, 1, {}) == GAME_INPUT_SUCCEED);
  CHECK(World().triggerHeroSlot(true, 1, {}) == GAME_INPUT_ERROR_HERO_SKILL_USE_FAILED);
  CHECK(ofEntities == Texts{"on_energy_full 1", "on_use_primary_skill 1", "on_use_primary_skill 2"});
}

TEST_CASE_FIXTURE(Battle, "Destroyed buildings give three stars and the victory; obstacles do not count") {
  Begin();
  const BattleEntity& headquarters = small::EntityAt(*battle, BattleList::Buildings, 0);
  GameScriptContext context = GameScriptContextWrapper::make();
  context.setVarTarget("target", headquarters);
  Hit(BattleList::Buildings, 0, 30);
  double health = 0;
  // The script's functions answer through the callback, under __return__, and before the call
  // returns; the check below relies on that. 100 - 30 leaves 70.
  World().apiFunction("get_entity_hp", context, [&](auto& result) { health = result.getVarFloat("__return__"); });
  CHECK(health == 70);
  Vector place;
  World().apiFunction("get_position", context, [&](auto& result) { place = result.getVarVector("__return__"); });
  const Size screen = engine::Screen::visibleSize();
  // The configuration counts from the corner of the screen and the script from its middle: on a
  // screen 1000 wide, an x of 4 becomes -496.
  CHECK(place == Vector{.x = 4 - screen.width / 2, .y = 6 - screen.height / 2});

  // The second blow to slot 0 meets a building already destroyed and must not count again.
  // Buildings 11, 12 and 13 are enough for the three stars, with 14 still standing.
  for (const int64_t slot : {0, 0, 1, 2}) Hit(BattleList::Buildings, slot, 500);
  CHECK_FALSE(World().isEntityValid(&headquarters));
  std::erase_if(heard, [](auto& event) { return event == "on_supply_add" || event == "on_update_team_status_done"; });
  CHECK(heard == Texts{"on_hq_dead", "on_add_star_destroy_hq_done", "on_add_star_destroy_half_done",
                       "on_add_star_destroy_all_done", "on_battle_win", "on_end_battle"});
}

TEST_CASE_FIXTURE(Battle, "A squad reports its living soldiers and falls with the last") {
  Begin();
  World().triggerSquadSlot(0, {});
  // Slot 0 is found under key 1, which is neither the slot nor the build_id 3.
  const BattleEntity& squad = *World().GetAttackerSquads().at(1).entity;
  std::vector<int64_t> alive;
  World().attachListenerEntity(squad, [&](std::string_view event, const BattleVariables& variables) {
    if (event == "on_alive_units_changed") alive.push_back(variables.getVarInt("alive_units"));
  });
  Hit(BattleList::AttackerSquads, 0, 10);
  // One blow fells both soldiers, yet the falls are reported one by one, 1 and then 0.
  CHECK(alive == std::vector<int64_t>{1, 0});
  CHECK_FALSE(World().isEntityValid(&squad));
}

TEST_CASE_FIXTURE(Battle, "In a battle of heroes alone each side casts by its strategy, until the scripted victory") {
  // Energy is full after 10 ticks, and a second filling would last until 20, past the victory at
  // 15, so a hero has time for one cast.
  small::battleScript = {.preparationTicks = 1, .ticksToFullEnergy = 10, .ticksUntilVictory = 15};
  Begin(R"({"defender_heroes": [{"vars": {"build_id": 1, "cast_limit": -1, "heroType": "Attacker"}},
                                {"vars": {"build_id": 2, "cast_limit": -1}}]})");
  // Hero 1 belongs to the attackers by its heroType, though it is listed among the defenders. With
  // that side's strategy off it fills its energy and does not cast, while hero 2 does.
  World().setAICastStrategy(GAME_ENTITY_SIDE::GAME_ENTITY_SIDE_ATTACKER, false);
  small::Advance(1min);
  CHECK(ofEntities == Texts{"on_create 1", "on_create 2", "on_energy_full 1", "on_energy_full 2",
                            "on_use_primary_skill 2", "on_damaged 2", "on_hp_changed 2", "on_dead 2"});
  CHECK(heard == Texts{"on_battle_start", "on_battle_win", "on_end_battle"});
}

TEST_CASE_FIXTURE(Battle, "A configuration that is no JSON object is refused") {
  // Three kinds of failure: no text, valid JSON of the wrong type, and an object that is cut off.
  for (const std::string_view text : {"", "[]", "{\"vars\":"}) CHECK_THROWS(ScriptGameBattle().LoadConfig(text));
}

}  // namespace
}  // namespace host
