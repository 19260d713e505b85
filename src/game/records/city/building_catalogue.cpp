/*
 * Gathers what the player's nation can build, with the counts and limits of each model, and
 * explains why an entry can't be built. The headquarters' levels listed for a model yield its
 * limit, its present allowance and the level needed for the next one. MakeEntry stores all of this
 * in the entry, so FindBuildRefusal needs only the entry and the guide's status.
 */
#include "records/city/building_catalogue.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "records/city/config_building.h"
#include "records/player/data_guide.h"
#include "records/player/data_player.h"
#include "tables/ct_new_buildings.h"

namespace game {
namespace {

bool IsTutorialBuilding(int64_t modelId) {
  return host::DataPlayer::IsInGuideStatus() && gBuildingListTutorial.buildingModelId == modelId;
}

// With a sequence of 30, a model that can be built weighs -970, one at its allowance 1030, and one
// above it 30. None owned and none allowed counts as at the allowance, too. The groups stay apart
// only while sequences differ by less than 1000.
int64_t GetSortWeight(const CatalogueEntry& entry, int64_t sequence) {
  constexpr int64_t beforeAll = -10'000, group = 1'000;
  if (IsTutorialBuilding(entry.modelId)) return beforeAll;
  if (entry.num < entry.maxNum) return sequence - group;
  return entry.num == entry.maxNum ? sequence + group : sequence;
}

CatalogueEntry MakeEntry(int64_t modelId, const ct_new_buildings& row) {
  constexpr int64_t unlocksByDay = 2;
  const std::vector<int64_t> levels = GetBuildingUnlockLevels(modelId);
  CatalogueEntry entry{.modelId = modelId,
                       .tab = row.type,
                       .num = host::DataBuilding::GetBuildingNum(modelId),
                       .limit = std::ssize(levels)};
  // The index is the number owned, held to the last level. With levels 1, 4 and 8, one owned gives
  // 4, and three or more give 8.
  if (!levels.empty()) entry.needBaseLevel = levels[static_cast<size_t>(std::min(entry.num, entry.limit - 1))];
  // While the server is too young, maxNum stays 0. A row for day 5 on day 3 leaves 2 days to wait.
  if (row.unlock == unlocksByDay && row.unlock_para > gPlayerData.zoneDay) {
    entry.daysToWait = row.unlock_para - gPlayerData.zoneDay;
  } else {
    const int64_t headquarters = host::DataBuilding::GetPlayerHQLevel();
    // With levels 1, 4 and 8, headquarters of level 5 allow two.
    entry.maxNum = std::ranges::count_if(levels, [&](int64_t level) { return level <= headquarters; });
  }
  entry.sortWeight = GetSortWeight(entry, row.sequence);
  return entry;
}

}  // namespace

std::vector<CatalogueEntry> GetBuildingCatalogue() {
  std::vector<CatalogueEntry> entries;
  for (const int64_t modelId : GetCraftableBuildingModelGroupIds(host::DataPlayer::GetNationType())) {
    if (const ct_new_buildings* row = GetBuildingRow(modelId)) entries.push_back(MakeEntry(modelId, *row));
  }
  std::ranges::stable_sort(entries, {}, &CatalogueEntry::sortWeight);
  return entries;
}

std::optional<std::string> FindBuildRefusal(const CatalogueEntry& entry) {
  const bool isInGuide = host::DataPlayer::IsInGuideStatus();
  if (isInGuide ? IsTutorialBuilding(entry.modelId) : entry.Buildable() > 0) return std::nullopt;
  // In the guide, every building but its own gets this text, whatever its count.
  if (isInGuide || entry.num == entry.limit) return tr("loc_max_building");
  if (entry.num > 0) return tr("loc_upgradehq_buildmore", entry.needBaseLevel);
  return entry.daysToWait ? tr("loc_elite_unlock", *entry.daysToWait) : tr("loc_upgradehq_unlock", entry.needBaseLevel);
}

}  // namespace game
