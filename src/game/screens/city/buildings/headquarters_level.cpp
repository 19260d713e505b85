/*
 * Works out what a level of the headquarters opens and which buildings it still waits for. The
 * unlocks come from three sources in turn, and support weapons and troops are looked up by the
 * player's nation. The prerequisites come as text in the headquarters' own table row and are
 * compared with what the player has now. Nothing is kept between calls.
 */
#include "screens/city/buildings/headquarters_level.h"
#include "core/among.h"
#include "core/text/stringutils.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "records/city/config_building.h"
#include "tables/ct_new_buildings.h"

namespace game {

std::vector<HeadquartersUnlock> GetHeadquartersUnlocks(int64_t level) {
  using namespace host::ENUM_COUNTRY_GID_GROUP;
  using host::DataNation::GetGroupDataIDsByType;
  const int64_t nation = host::DataPlayer::GetNationType();
  std::vector<HeadquartersUnlock> unlocks;
  for (const int64_t groupId : GetCraftableBuildingModelGroupIds(nation)) {
    const std::vector<int64_t> levels = GetBuildingUnlockLevels(groupId);
    // With unlock levels {3, 7}, level 3 gives isNew true and level 7 gives false. The match comes
    // first, so front() is not asked of an empty list.
    if (IsAmong(level, levels)) unlocks.push_back({groupId, EntityKind::Building, levels.front() == level});
  }

  const auto opens = [&](const std::optional<host::Row>& row) {
    // A row with a negative sequence is left out even if its unlock_level matches.
    return row && row->intValue("sequence") >= 0 && row->intValue("unlock_level") == level;
  };
  for (const int64_t groupId : GetGroupDataIDsByType(COUNTRY_GID_GROUP_SUPPORTWEAPON)) {
    if (opens(host::DataSupportWeapon::GetWeaponDataByGroupID(groupId, nation, 1))) {
      unlocks.push_back({groupId, EntityKind::SupportWeapon, true});
    }
  }
  for (const int64_t groupId : GetGroupDataIDsByType(COUNTRY_GID_GROUP_ARMY)) {
    if (opens(host::DataArmy::GetArmyDataByGroupID(groupId, nation)))
      unlocks.push_back({groupId, EntityKind::Army, true});
  }
  return unlocks;
}

std::vector<Prerequisite> GetUnmetPrerequisites(int64_t level) {
  using namespace host::DataBuilding;
  const ct_new_buildings* row = GetBuildingRow(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, level);
  if (!row) return {};
  std::vector<Prerequisite> unmet;
  for (const std::string& entry : split(row->pre_buildings, "|")) {
    const std::vector<int64_t> numbers = ParseNumbers(entry);
    // Group, level and count are all needed; a shorter entry, such as that of an empty text, is
    // skipped before it is indexed.
    if (numbers.size() < 3) continue;
    const int64_t groupId = numbers[0], neededLevel = numbers[1], count = numbers[2];
    const bool areTooFew = !IsHaveBuildingByTypeID(groupId) || GetBuildingNum(groupId) < count;
    const bool areTooLow = GetHaveBuildingLevelToTargetLevel(groupId) < neededLevel;
    // A building that is both too few and too low is reported as too few.
    if (areTooFew || areTooLow) unmet.push_back({groupId, neededLevel, count, areTooFew});
  }
  return unmet;
}

}  // namespace game
