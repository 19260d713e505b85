/*
 * Looks up the configured row of an activity by its id.
 */
#include "events/config_activity_model.h"
#include "core/tables.h"
#include "tables/ct_activity.h"

namespace game {

const ct_activity* GetActivityCfgById(int64_t activityId) { return Table<ct_activity>().row(activityId); }

}  // namespace game
