// The first battle of a new player. It is the one whose configuration the client writes by itself.
#include <cmath>
#include <nlohmann/json.hpp>
#include "core/config_model_group.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "records/battle/config_battle_levels.h"
#include "records/battle/game_battle_modes.h"
#include "records/city/data_building.h"
#include "screens/battle/modes/guided_battle.h"

namespace game {
namespace {

using namespace host::GAME_ENTITY_SIDE;
using namespace host::GAME_ENTITY_TEAM;
using Json = nlohmann::json;
using Nation = std::optional<int64_t>;

// A guided battle that the player watches from the defending side. WriteConfiguration lists a
// single support weapon, so whatever id a trigger names leads to slot 0, where the base class
// would take the id less one.
class GameBattleTutorialDefend final : public GuidedBattle {
  void OnInitCallback() override { GetWorld().ignoreEntryAreaCheck(false); }
  /// The only weapon is the attacker's.
  int64_t GetWeaponSlot(int64_t /*weaponId*/) const override { return 0; }
};

// Picks an opponent that is never the player's own nation: USA and SOV meet GER, while GER and JPN
// meet USA. Any other value gives nullopt, and the writers below then leave their nation keys out.
Nation GetAttackerOf(int64_t nation) {
  using namespace host::ENUM_NATION_TYPE;
  if (nation == NATION_TYPE_USA || nation == NATION_TYPE_SOV) return NATION_TYPE_GER;
  if (nation == NATION_TYPE_GER || nation == NATION_TYPE_JPN) return NATION_TYPE_USA;
  return std::nullopt;
}

// The enemy team is derived from the team, so the two ids cannot contradict each other. The side
// is a separate argument because the enemy team has squads that attack and can also own buildings
// that defend.
void SetTeam(Json& entry, int64_t team, int64_t side) {
  entry["team_id"] = team;
  entry["enemy_team_id"] = team == GAME_ENTITY_TEAM_PLAYER ? GAME_ENTITY_TEAM_ENEMY : GAME_ENTITY_TEAM_PLAYER;
  entry["side_id"] = side;
}

/// What the tables say about the entry's entity takes the place of what its variables had.
void SetBattleEntityParams(Json& entry, int64_t level, BattleEntityKind kind) {
  // The entry must already hold entity_id as a string, since get throws on anything else. Each
  // cell is a variant, and the visit stores whichever type it holds as a plain JSON value.
  for (const auto& [name, cell] : GetBattleEntityParams(entry["entity_id"].get<std::string>(), level, kind)) {
    entry["vars"][name] = std::visit([](const auto& value) { return Json(value); }, cell);
  }
}

// The attacker

Json WriteSquad(const ZULDataLevelUnit& unit, Nation nation) {
  Json squad = {{"max_num", unit.num},
                {"entity_id", GetEntityId(unit.groupID, nation.value_or(0))},
                {"vars", {{"build_id", unit.sourceBuildingID}, {"num", unit.num}}}};
  // Written before the table parameters, so a cell named nation would replace it. Without a nation
  // the key is absent, though the entity id above is still built, with 0 in its place.
  if (nation) squad["vars"]["nation"] = *nation;
  SetTeam(squad, GAME_ENTITY_TEAM_ENEMY, GAME_ENTITY_SIDE_ATTACKER);
  SetBattleEntityParams(squad, unit.level, BattleEntityKind::Unit);
  return squad;
}

Json WriteWeapon(Nation nation) {
  // The explicit empty object keeps vars an object even if neither the tables nor the nation add a
  // key to it.
  Json weapon = {{"entity_id", "weapon_3001"}, {"level", 1}, {"vars", Json::object()}};
  SetTeam(weapon, GAME_ENTITY_TEAM_ENEMY, GAME_ENTITY_SIDE_ATTACKER);
  SetBattleEntityParams(weapon, 1, BattleEntityKind::Weapon);
  // Set after the table parameters, so here, unlike in WriteSquad, the attacker's nation prevails
  // over a cell of the same name.
  if (nation) weapon["vars"]["nation"] = *nation;
  return weapon;
}

// The buildings, all in the player's nation

Json WriteBuilding(const ZULBuilding& building, std::string_view variant = "") {
  const int64_t nation = host::DataPlayer::GetNationType();
  // floor picks the cell and llround makes it an integer, so that JSON holds 12 for 12.7 and not
  // 12.0. A position of -0.5 becomes -1, where a plain cast would give 0.
  Json entry = {{"x", std::llround(std::floor(building.x))},
                {"y", std::llround(std::floor(building.y))},
                {"entity_id", GetEntityId(building.modelId, nation).append(variant)},
                {"vars",
                 {{"build_id", building.id},
                  {"model_id", building.modelId},
                  {"level", building.level},
                  {"nation", nation},
                  {"star", 0},
                  {"quality", 0},
                  {"garrison_awake", 0},
                  {"garrison_hp_addition", 0},
                  {"garrison_atk_addition", 0},
                  {"hp_addition_all", 1},
                  {"atk_addition_all", 1},
                  {"hq_skin", ""}}}};
  // Comes after the defaults above, so a table cell named like one of them, such as
  // hp_addition_all, takes its place. The entry has no team yet; the callers add it with SetTeam.
  SetBattleEntityParams(entry, building.level, BattleEntityKind::Build);
  return entry;
}

Json WriteLevelBuilding(const ZULDataLevelBuilding& building) {
  constexpr int64_t enemyCamp = 1, ownCamp = 2;
  // Id and position come from the nested level object, which has to be present, while model, level
  // and camp belong to the building itself.
  const ZULDataLevelObject& object = *building.levelObject;
  Json entry = WriteBuilding(
      {.id = object.gid, .modelId = building.groupID, .level = building.unitLevel, .x = object.posx, .y = object.posy});
  // Buildings of both camps stand on the defending side, even those of the team whose squads
  // attack. A camp other than 1 or 2 leaves the entry without team keys.
  if (building.unitCamp == enemyCamp) SetTeam(entry, GAME_ENTITY_TEAM_ENEMY, GAME_ENTITY_SIDE_DEFENDER);
  if (building.unitCamp == ownCamp) SetTeam(entry, GAME_ENTITY_TEAM_PLAYER, GAME_ENTITY_SIDE_DEFENDER);
  return entry;
}

Json WriteCityBuilding(const ZULBuilding& building) {
  constexpr int64_t modelWithDefenders = 1027;
  const bool hasShapes = building.modelId == host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ArmyGroup;
  // An army group's entity id also depends on its shape: a shape of 2 appends _2. The view of the
  // formatted text stays valid because the temporary string lives until WriteBuilding has
  // returned.
  Json entry = WriteBuilding(building, hasShapes ? fmt::format("_{}", GetArmyGroupShape(building)) : "");
  SetTeam(entry, GAME_ENTITY_TEAM_PLAYER, GAME_ENTITY_SIDE_DEFENDER);
  // update merges the two keys into vars and keeps the others. As it runs after WriteBuilding, it
  // also wins over table cells of the same names.
  if (building.modelId == modelWithDefenders) entry["vars"].update({{"squad_ai", "squad_defender"}, {"gid", 1}});
  return entry;
}

Json WriteConfiguration(const ZULDataLevel& level) {
  constexpr int64_t supply = 1000;
  const int64_t nation = host::DataPlayer::GetNationType();
  const Nation attacker = GetAttackerOf(nation);
  // Made as arrays from the start, because a default Json is null and would be written as null if
  // the level had no units or buildings.
  Json squads = Json::array(), buildings = Json::array();
  for (const ZULDataLevelUnit& unit : level.unitSettings) squads.push_back(WriteSquad(unit, attacker));
  for (const ZULDataLevelBuilding& building : level.buildings) buildings.push_back(WriteLevelBuilding(building));
  for (const ZULBuilding& building : GetAllBuildings()) {
    // The player's own city joins the level's buildings, except for its barracks. The filter does
    // not apply to the level's list above.
    if (!IsBarracks(building.modelId)) buildings.push_back(WriteCityBuilding(building));
  }
  Json configuration = {{"terrain_type", host::DataLibrary::getCityTerrain(nation)},
                        {"battle_entity_id", "battle_tutorial_defend"},
                        {"vars", {{"init_supply", supply}}},
                        {"defender_nation", nation},
                        {"attacker_squads", std::move(squads)},
                        {"buildings", std::move(buildings)},
                        {"defender_heroes", Json::array()},
                        {"support_weapons", Json::array({WriteWeapon(attacker)})}};
  if (attacker) configuration["attacker_nation"] = *attacker;
  return configuration;
}

}  // namespace

BattleObject CreateGameBattleTutorialDefend() {
  // The level is decoded, rewritten as JSON and encoded inside the loader's callback, which has no
  // use for the map. Configure receives the result before the battle is returned, so callers get
  // one that is already set up.
  const std::string configuration =
      host::LevelLoader::loadGame("zhucheng_defend", [](std::string_view level, std::string_view /*map*/) {
        return EncodeBattleConfig(WriteConfiguration(host::pb::decode<ZULDataLevel>(level)));
      });
  const auto battle = std::make_shared<GameBattleTutorialDefend>();
  battle->Configure(configuration);
  return battle;
}

}  // namespace game
