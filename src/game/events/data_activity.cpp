/*
 * Finds the first stored activity whose configured row names the given module and that is endless
 * or ends after the server's present time; without one the result is null.
 */
#include "events/data_activity.h"
#include "core/tables.h"
#include "host/game_script_handler.h"

namespace game {

ActivityStore& gActivityData = NewRecord<ActivityStore>();

const Activity* GetActivityByModuleId(int64_t moduleId) {
  const milliseconds now{host::GameNetRequest::getServerTime()};
  for (const auto& [activityId, activity] : gActivityData.activities) {
    const ct_activity* row = Table<ct_activity>().row(activityId);
    if (row && row->module_id == moduleId && (activity.IsEndless() || activity.EndTime() > now)) return &activity;
  }
  return nullptr;
}

}  // namespace game
