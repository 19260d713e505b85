/// What the tables say about the levels of the computer and about what stands in a battle.
#pragma once
#include "core/tables.h"
#include "records/player/data_hero_camp.h"

namespace game {

/// The heroes who defend a level. Reads "place,model,level,star,stage[,1 for awakened]|…", as the level tables write
/// it; "-1" is nobody.
std::vector<CampHeroDisplay> ReadLevelHeroes(std::string_view text);

/// Reads "id,count|…"; "-1" is nothing.
std::vector<Amount> ReadLevelRewards(std::string_view text);
/// The resources of a level with what the player's bonuses add to his loot.
std::vector<Amount> WithRaidBonus(std::vector<Amount> resources);

// `pveType` is a BattlePveType.

/// Whether the battle is about the level that is selected on the world map of computer opponents.
bool IsWorldMapBattle(int64_t pveType);
/// The level that a start request stands for; "" for a kind without one.
std::string GetPveLevelName(int64_t pveType, int64_t passId);

struct PveLevel {
  std::string title = {};  // as the player knows it
  int64_t power = 0;
  std::vector<Amount> resReward = {};  // without the player's bonus
  std::vector<Amount> itemReward = {};
};
/// The first level of that name in the table of the kind.
std::optional<PveLevel> GetPVELevelData(int64_t pveType, std::string_view levelName);
/// The heroes who defend that level; none for bosses and in the scuffle.
std::vector<CampHeroDisplay> GetHeroCampDataForLevel(int64_t pveType, std::string_view levelName);

/// What an entity's own table of levels says: the last row that is not above the level. Empty without one.
TableColumns GetEntityLevelColumns(std::string_view entityId, int64_t level);
enum class BattleEntityKind { Unit, Build, Weapon };
/// Everything that the tables say about an entity at this level, by the names that the simulation knows.
TableColumns GetBattleEntityParams(std::string_view entityId, int64_t level, BattleEntityKind kind);

}  // namespace game
