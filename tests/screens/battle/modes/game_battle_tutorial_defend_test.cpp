/*
 * Checks the battle of the tutorial in which the player defends the city. The fixture supplies a
 * level, model and hp tables and some city buildings; Start fires the host's first-battle callback
 * and returns the written configuration as JSON. One test compares that JSON with its sources, the
 * other watches how the HUD and the requests behave during the fight.
 */
#include <nlohmann/json.hpp>
#include "host/game_script_handler.h"
#include "host/small/world/city.h"
#include "tests/screens/battle/hud/battle_hud_game.h"

namespace game {
namespace {

namespace small = host::small;
using namespace host::ENUM_NATION_TYPE;
using nlohmann::json;

struct Tutorial : BattleHudGame {
  Tutorial() {
    GivenBattle();
    GivenTable("ct_country_model", "id,entity_id\n9,tank\n1001,base\n1002,barracks\n1027,bunker\n1039,hall\n");
    GivenTable("ct_entity_level_tank", "level,hp\n1,70\n2,90\n");
    // Group 9 leads through ct_country_model to "tank", and level 2 in the tank table gives the
    // expected hp of 90.
    small::battleScript.levels["zhucheng_defend"].level = {
        .unitSettings = {{.num = 3, .groupID = 9, .sourceBuildingID = 50, .level = 2}},
        .buildings = {
            {.levelObject = ZULDataLevelObject{.posx = 3.9, .posy = -0.5, .gid = 60}, .groupID = 1001, .unitCamp = 1}}};
    small::city.buildings = {{.id = 1, .modelId = 1002},
                             {.id = 2, .modelId = 1027},
                             {.id = 3, .modelId = 1039, .jsonExtData = R"({"armyGroupBuildingShapeType": 2})"}};
  }

  static json Start(int64_t nation) {
    small::player.nation = nation;
    host::GameScriptHandler::callbackOnFirstBattle();
    Wait(100ms);
    return json::parse(World().configuration);
  }
};

TEST_CASE_FIXTURE(Tutorial, "the tutorial's battle is written from its level and the player's city") {
  const json battle = Start(NATION_TYPE_SOV);
  CHECK(battle["attacker_nation"] == NATION_TYPE_GER);
  CHECK(battle["defender_heroes"] == json::array());
  CHECK(battle["support_weapons"][0]["vars"]["nation"] == NATION_TYPE_GER);
  CHECK(battle["attacker_squads"] == R"([{"max_num": 3, "entity_id": "tank", "team_id": 2, "enemy_team_id": 1,
    "side_id": 1, "vars": {"build_id": 50, "nation": 2, "num": 3, "hp": 90}}])"_json);

  const json& buildings = battle["buildings"];
  REQUIRE(buildings.size() == 3);
  // Positions are rounded down, not towards zero: 3.9 becomes 3 and -0.5 becomes -1.
  CHECK(json{buildings[0]["x"], buildings[0]["y"], buildings[0]["team_id"]} == json{3, -1, 2});
  CHECK(buildings[1]["vars"]["squad_ai"] == "squad_defender");
  // The shape type 2 from jsonExtData is appended to the entity "hall".
  CHECK(json{buildings[2]["entity_id"], buildings[2]["team_id"], buildings[2]["side_id"]} == json{"hall_2", 1, 2});

  CHECK_FALSE(Start(NATION_TYPE_CHN).contains("attacker_nation"));
}

TEST_CASE_FIXTURE(Tutorial, "its HUD only watches, and the server hears nothing") {
  Start(NATION_TYPE_USA);
  PushEvent(host::event_use_support_weapon{.m_nWeaponID = 3});
  CHECK(small::commands.Contains("triggerWeaponSlot(0, 0, 0)"));
  Report("on_lose_battle");
  Hit(BattleList::Buildings, 0);
  Wait(1s);
  // The reported loss is the attackers', so for the defending player it counts as a win.
  CHECK(LastEvent<host::event_trigger_event_battle_end>()->m_battleWin);
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(Seen(WindowId::BattleHud).HasButton("queren"));

  // The silence towards the server must end with the tutorial: the same report in a match sends
  // one 1507.
  Fight({BattleMode::PVP, BattlePvpType::Match});  // with the guide skipped, this can be the next
  Report("on_lose_battle");
  CHECK(CountWaiting(1507) == 1);
}

}  // namespace
}  // namespace game
