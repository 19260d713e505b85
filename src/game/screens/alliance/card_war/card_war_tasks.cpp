/*
 * Connects a task strip to the card war: tasks are read anew at each call, claimed by id and
 * refreshed on the red point event.
 */
#include "screens/alliance/card_war/card_war_tasks.h"
#include "records/alliance/data_corps_card.h"
#include "tables/ct_corps_table_task.h"

namespace game {

WarTaskStrip::Source GetCardWarTaskSource(bool foldsWhenEmpty) {
  return {.tasks = [] { return ToHudTasks(GetCorpsCardTaskShow()); },
          .claim = [](int64_t taskId) { RequestCorpsCardTaskReward(taskId); },
          .changedOn = EVENT_TYPE::e_event_type_activity_red_point_update,
          .foldsWhenEmpty = foldsWhenEmpty};
}

}  // namespace game
