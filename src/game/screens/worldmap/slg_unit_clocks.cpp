/*
 * Turns the times in a unit's record into a countdown for a boss, and into elapsed time and a
 * share from 0 to 1 for the taking of a front.
 */
#include "screens/worldmap/slg_unit_clocks.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "tables/ct_slg_map_building.h"

namespace game {

bool WriteBossTimeLeft(const View& label, std::string_view owner, const TimingRecord& lifetime) {
  const milliseconds end = timeutils::GetExactEnd(lifetime);
  if (end <= timeutils::ServerTime()) return false;
  const seconds left = timeutils::GetTimeLeft(timeutils::GetEndTime(lifetime));
  label.Text("", tr("loc_activity_slg_boss_belong", owner, timeutils::FormatDaysAndTime(left)));
  return true;
}

// A table time of 60 gives a duration of 62 s.
SLGOccupation::SLGOccupation(const SLGUnitFront& front, const ct_slg_map_building& building)
    : start_(front.occupiedStartAt), duration_(seconds(building.time) + 2s) {}

// A start later than the present time counts as 0 s held, so neither the share nor the text turns
// negative.
seconds SLGOccupation::Held() const { return std::max(timeutils::Now() - start_, 0s); }
double SLGOccupation::Share() const { return IsOver() ? 1 : std::chrono::duration<double>(Held()) / duration_; }

std::string SLGOccupation::Text() const {
  return tr("loc_activity_slg_king_war_sheet1_tips_4", timeutils::FormatDaysAndTime(Held()));
}

}  // namespace game
