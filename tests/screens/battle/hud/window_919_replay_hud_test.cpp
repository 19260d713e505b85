/*
 * Watches replays and checks their controls, the way back and what their HUD reads. Watch creates
 * a battle from a recorded configuration, enters the replay scene with it and hands back the HUD;
 * the helpers of the base then act on that battle. The last two tests need no replay running and
 * check the requests of two windows.
 */
#include "host/small/platform.h"
#include "host/small/world/scenes.h"
#include "records/battle/game_battle_modes.h"
#include "tests/screens/battle/hud/battle_hud_game.h"

namespace game {
namespace {

namespace small = host::small;

struct Replay : BattleHudGame {
  static Seen Watch(std::string configuration = R"({"levelName": "field"})") {
    GivenBattle();
    const BattleObject battle = CreateGameBattleReplay({.levelName = "field", .configuration = configuration}, 77, "");
    small::EnterScene(host::SCENE_TYPE::SCENE_REPLAY, MakeEvent(host::event_create_battle_scene{battle}));
    return Seen(WindowId::ReplayHud);
  }
};

TEST_CASE_FIXTURE(Replay, "a replay is paused and sped up, and stays at its retreat") {
  const Seen hud = Watch();
  CHECK(hud.Text("id_anim/di_label") == "77\nfield");
  for (const int64_t speed : {2, 3, 4, 1}) {
    hud.Press("beisu");
    CHECK(World().speed == speed);
  }
  hud.Press("bofang");
  CHECK(World().isWorldPaused);
  CHECK(hud.Skin("btn_anim1") == "pause");
  // With a retreat under way the button still changes to play, but the world stays paused.
  World().isRetreating = true;
  hud.Press("bofang");
  Wait(100ms);
  CHECK(World().isWorldPaused);
  CHECK(hud.Skin("btn_anim1") == "play");
}

TEST_CASE_FIXTURE(Replay, "a replay leads back to the reports of its kind") {
  Watch().Press("fanhui");
  Wait(100ms);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
  CHECK(LastEvent<ShowSeasonWindow>()->isReplayBack);

  // Without this the event of the first return would still be found by the check that there is
  // none.
  ForgetEvents();
  small::build = {.publishVersion = 2, .isOverSeas = true};
  const Seen trial = Watch(R"({"pvpType": 0})");
  CHECK(trial.Text("id_anim/di_label").empty());
  trial.Press("fanhui");
  Wait(100ms);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
  CHECK_FALSE(LastEvent<ShowSeasonWindow>());

  Watch(R"({"pvpType": 3})").Press("fanhui");
  Wait(100ms);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_show_corps_battle_main_window) == 1);
}

TEST_CASE_FIXTURE(Replay, "what a hero's bar shows goes by the battle that is watched, not by the last one fought") {
  const auto glows = [](int64_t pvpType) {
    Watch(fmt::format(R"({{"pvpType": {}, "defender_heroes": [{{"vars": {{"hp": 9, "cast_limit": 2}}}}]}})", pvpType));
    const host::BattleEntity& hero = Entity(small::BattleList::DefenderHeroes, 0);
    small::Emit(hero, "on_energy_full");
    return View(*hero.node).FindAdded("backEffect")->Node().isVisible();
  };
  CHECK(glows(BattlePvpType::Arena));
  // Now the last battle fought is of the kind that lets the bar glow, while the one watched is
  // not.
  gBattleData.battleData.kind = {BattleMode::PVP, BattlePvpType::Arena};
  CHECK_FALSE(glows(BattlePvpType::Match));
}

TEST_CASE_FIXTURE(Game, "a tester reports the battle of the row") {
  OpenWindow(WindowId::DebugBattleHistory);
  Answer<Protocol1512>({.historyReplays = {{.id = 5}, {.id = 6}}});
  // Rows count from 0, so row 1 is the replay with id 6.
  Seen(WindowId::DebugBattleHistory).Press("baogao", {.row = 1});
  CHECK(Answer<Protocol1513>().id == 6);
}

TEST_CASE_FIXTURE(Game, "a replay is asked for by a whole number alone") {
  OpenWindow(WindowId::BattleReplayID);
  // Text that is not a whole number is still sent, as id 0. Each request is refused, so the same
  // window can take the next text.
  for (const auto& [text, id] : {std::pair("7001", 7001), {"7x", 0}, {"7.5", 0}}) {
    Seen(WindowId::BattleReplayID).Type(text);
    Seen(WindowId::BattleReplayID).Press("confirm");
    CHECK(Refuse<Protocol1514>().id == id);
  }
}

}  // namespace
}  // namespace game
