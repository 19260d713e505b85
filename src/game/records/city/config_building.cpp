/*
 * Reads the tables' rows for a building model and turns their columns into costs, unlock levels
 * and the garrison level. A building's row is found in two steps: ct_country_model confirms that
 * the model is a building, then model, nation and level together give the row's id.
 */
#include "records/city/config_building.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "records/player/data_resource.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_buildings.h"

namespace game {

const ct_new_buildings* GetBuildingRow(int64_t modelId, int64_t level) {
  const ct_country_model* model = Table<ct_country_model>().row(modelId);
  if (!model || model->type != static_cast<int64_t>(EntityKind::Building)) return nullptr;
  return GetBuildingEntityDataModel(GetEntityDataModelId(modelId, host::DataPlayer::GetNationType(), level));
}

std::vector<Amount> GetBuildingCosts(const ct_new_buildings& level) {
  std::vector<Amount> costs;
  AddAmount(costs, {ResourceIcon::Wood, level.cost_wood});
  AddAmount(costs, {ResourceIcon::Oil, level.cost_oil});
  AddAmount(costs, {ResourceIcon::Iron, level.cost_steel});
  return costs;
}

std::vector<int64_t> GetBuildingUnlockLevels(int64_t modelId) {
  // Reads the row of level 1, so the list in that row counts for the model as a whole. A text of
  // "1|4|8" gives 1, 4 and 8.
  const ct_new_buildings* row = GetBuildingRow(modelId);
  return row ? ParseNumbers(row->unlock_level, '|') : std::vector<int64_t>();
}

int64_t GetGarrisonLevel(int64_t modelId) {
  const ct_country_model* model = Table<ct_country_model>().row(modelId);
  // Negative values become 0, so callers need to test for one "never" only.
  return model ? std::max<int64_t>(model->garrison_on, 0) : 0;
}

}  // namespace game
