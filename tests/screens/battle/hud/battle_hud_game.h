/// A battle under its real HUD, with the test as the simulation.
#pragma once
#include "host/event_classes.h"
#include "host/small/commands.h"
#include "host/small/sound.h"
#include "host/small/world/battle.h"
#include "records/player/data_player.h"
#include "screens/battle/modes/game_battle.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero.h"
#include "tables/ct_vip_level.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {

// Tables and scripts are set before Fight, which launches the battle. After it a test plays the
// world's part with Hit and Report, and the player's with TapMap and the buttons of the windows.
// Battle, World and Entity look up the current battle at each call and need one to be running.
struct BattleHudGame : Game {
  using BattleList = host::small::BattleList;

  /// Two heroes, a squad, an elite troop and a weapon against the headquarters and two towers, one of them guarded.
  /// The first tower has the id of the squad's barracks.
  static constexpr const char* city = R"("vars": {"init_supply": 6},
    "attacker_heroes": [
      {"vars": {"build_id": 1, "hero_id": 11, "model_id": 401, "level": 9, "hp": 100.5, "cast_limit": 1}},
      {"vars": {"build_id": 2, "hero_id": 12, "model_id": 402, "level": 8, "hp": 200}}],
    "attacker_squads": [
      {"vars": {"build_id": 7, "model_id": 101, "nation": 2, "level": 3, "num": 4, "hp": 10}},
      {"vars": {"build_id": 8, "model_id": 510, "level": 2, "num": 2, "is_elite": 1, "hp": 10}}],
    "support_weapons": [{"vars": {"model_id": 3001}}],
    "defender_heroes": [{"vars": {"build_id": 1, "hero_id": 91, "model_id": 402, "hp": 50}}],
    "defender_elites": [{"vars": {"build_id": 21, "model_id": 511, "level": 5, "num": 3, "is_elite": 1, "hp": 10}}],
    "buildings": [{"vars": {"build_id": 20, "model_id": 1001, "hp": 20000}},
                  {"vars": {"build_id": 7, "model_id": 1101, "hp": 50}},
                  {"vars": {"build_id": 21, "model_id": 1101, "hp": 50}}])";

  BattleHudGame() {
    UseRealWindows({WindowId::BattleHud, WindowId::HeroArenaBattleHud, WindowId::ReplayHud});
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::welfare, .unlock = 1, .unlock_para = 1, .open = 1}});
    // The rows are keyed by the model ids of the heroes in the city, 401 and 402, not by their
    // hero ids 11 and 12.
    GivenRows<ct_hero>({{.hero_id = 401, .skill1_id = 41}, {.hero_id = 402, .skill1_id = 42}});
    GivenTable("ct_player_head", "id\n101\n401\n402\n");
    GivenTable("ct_player_frame", "id\n10000\n");
    GivenTable("ct_new_rank", "id\n1\n");
  }

  /// With whom `start` names as the enemy.
  static void Fight(const BattleKind& kind, std::string_view field = city, BattleStart start = {}) {
    // The fragment ends in a key whose value is the battle type: a PvP battle reads "isPvP": true,
    // "pvpType": N and a PvE one "pveType": N, followed by the fields of the city.
    const char* type = kind.battleMode == BattleMode::PVP ? R"("isPvP": true, "pvpType")" : R"("pveType")";
    // These three are overwritten whatever the caller has set; the rest of start, such as the
    // enemy or the resources at stake, is kept.
    start.kind = kind;
    start.levelName = "field";
    start.battleJson = GivenBattle(fmt::format("{{{}: {}, {}}}", type, kind.battleType, field));
    LaunchBattle(std::move(start));
    Wait(100ms);
    REQUIRE(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
  }

  // Raises the player to level 1, whose row holds the buff; a test that wants him without it
  // lowers vipLv afterwards.
  static void GivenVipBuff(int64_t buff) {
    AddRows<ct_vip_level>({{.vip = 1, .buff = fmt::format("{},1", buff)}});
    gPlayerData.vipLv = 1;
  }

  static GameBattle& Battle() { return *GetGameBattle(); }
  static host::BattleWorld::State& World() { return host::BattleWorld::State::Of(Battle()); }
  static host::BattleEntity& Entity(BattleList list, int64_t slot) {
    return host::small::EntityAt(Battle(), list, slot);
  }
  // The default is far beyond the 20000 hit points of the headquarters, so a call without a damage
  // fells its target.
  static void Hit(BattleList list, int64_t slot, double damage = 1e9) {
    host::small::Damage(Battle(), Entity(list, slot), damage);
  }
  static void Report(std::string_view event, const host::BattleVariables& variables = {}) {
    host::small::Emit(Battle(), event, variables);
  }
  static void TapMap(host::Point point = {50, 50}) { PushEvent(host::event_scene_clicked{point}); }
  static int64_t CountWaiting(int64_t request) { return std::ranges::count(WaitingRequests(), request); }
};

}  // namespace game
