#pragma once
#include "records/events/data_activity_welfare.h"
#include "ui/lists/list.h"

namespace game {

/// A task of the first seven days, or goods at a discount.
using SevenDayAim = TaskEntry<ct_activity_seven_days>;

struct AimActions {
  Action onChanged;  // after a claim or a purchase, which has changed the details by then
  std::function<void(const TaskRow& way)> goTo;
};
inline constexpr ListLayout aimRows{.row = "7day_aim_res_btn_activity.ani", .rowHeight = 55};
void DrawSevenDayAim(const SevenDayAim& aim, const Row& row, const AimActions& actions);

}  // namespace game
