/// Troops, support weapons and their research, and the models of the nations. A model is a row of ct_country_model;
/// a row is good until the tables are reloaded.
#pragma once
#include <cstdint>
#include <string>
#include <vector>
#include "host/data_building.h"

namespace host {

namespace DataNation {
/// "usa", "deu", "eng", "jap", "sov", "chn", "me" and "other" for 1 to 8; else empty.
std::string GetNationName(int64_t nation);
/// An ENUM_COUNTRY_GID_GROUP; 0 for an unknown model.
int64_t GetTypeByGroupID(int64_t modelId);
/// The models of an ENUM_COUNTRY_GID_GROUP.
std::vector<int64_t> GetGroupDataIDsByType(int64_t groupKind);
/// The model's row of ct_country_model.
std::optional<Row> GetGroupDataByGroupID(int64_t modelId);
/// How the model is shown for that nation: "namekey", "note", "icon", "model_icon".
std::optional<Row> GetConuntryDataByGroupId(int64_t modelId, int64_t nation);
}  // namespace DataNation

namespace DataArmy {
/// The troop's row of ct_new_army at that level.
std::optional<Row> GetArmyDataByGroupID(int64_t modelId, int64_t nation, int64_t level = 1);
/// The same for the player's nation.
std::optional<Row> GetSelfArmyDataByGroupID(int64_t modelId, int64_t level);
/// The row of ct_new_army_country, which says how a troop, an elite troop or a support weapon is shown.
std::optional<Row> GetArmyCountryData(int64_t modelId, int64_t nation);
/// One of the Stats of the player's troop; 0 for one that it lacks.
double getArmyDataByInfoIndex(int64_t modelId, int64_t level, int64_t infoKind);
/// The text key of a stat's name.
std::string getInfoKeyByID(int64_t infoKind);
/// In the player's language, both.
std::string GetSpeedStr(double speed);
std::string GetGunRangeStr(double range);
}  // namespace DataArmy

namespace DataSupportWeapon {
/// The weapon's row of ct_new_weapon at that level.
std::optional<Row> GetWeaponDataByGroupID(int64_t modelId, int64_t nation, int64_t level);
Stats getWeaponInfoData(int64_t modelId, int64_t nation, int64_t level);
/// 1 for one that was never raised.
int64_t getTechnologyLevelByModelId(int64_t modelId);
}  // namespace DataSupportWeapon

/// The shapes of the alliance building. The texts are in the player's language.
namespace DataArmyGroup {
std::string GetShapeName(int64_t shape);
std::string GetShapeDesc(int64_t shape);
std::string GetShapeDetailDesc(int64_t shape);
/// A layout file.
std::string GetShapeAnimName(int64_t shape, int64_t nation);
}  // namespace DataArmyGroup

/// What a technology asks of the player.
struct TechnologyNeeds {
  int64_t m_nUnlockLevel = 0;        // of the headquarters
  int64_t m_nUnlockBadge = 0;        // medals
  std::vector<int64_t> unlockLevel;  // by its level, from 0: the armory's level that the next one needs
};

/// The host checks and takes the costs of a research, and deals with a shortage itself.
namespace DataArmyTechnology {
/// The models whose technology is shown, in order.
std::vector<int64_t> GetShowTechVector();
/// 1 for one that was never raised.
int64_t getTechnologyLevelByGroupID(int64_t modelId);
/// A Technology_Upgrade_LimitType.
int64_t GetTechUpgradeLimitTypeByGroupId(int64_t modelId);
TechnologyNeeds GetTechExpData(int64_t modelId);
void startUpgrade(int64_t modelId);
/// At once, for diamonds, unless one is on its way: the player may tap twice.
void agreeDirectUpgrade(int64_t modelId);
int64_t getDirectUpgradeCostDiamond(int64_t modelId);
/// Finishes the running research for diamonds.
void speedupUpgrade();
/// The research was finished with items.
void technologyUpLevel(int64_t modelId);
}  // namespace DataArmyTechnology

}  // namespace host
