/*
 * Finds events in the record by id, by kind or by hub, and tells which of them are still running.
 * The lookups build on one another: FindActivity reads the map, FindOpenActivity adds the check of
 * the end time, and the two Read functions put a shared empty event where those answer null. A
 * search by kind starts from the table's rows and a hub's tabs start from the map, so both need an
 * event to be in the table and in the record.
 */
#include "records/events/data_activity.h"
#include "core/settings.h"
#include "core/text/dates.h"
#include "core/timeutils.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_welfare.h"

namespace game {

ActivityStore& gActivityData = NewRecord<ActivityStore>();

namespace {

// ReadActivity and ReadOpenActivity hand out references to it, so it has to live as long as the
// program.
const Activity noActivity{};

// IsEndless must be asked first: with a duration of -1 s, EndTime would lie one second before the
// start.
bool IsOpen(const Activity& activity) { return activity.IsEndless() || activity.EndTime() > timeutils::ServerTime(); }

/// By the table's index, not by a walk over the events: every bonus of every hero asks for the VIP event.
RowList<ct_activity> RowsOfKind(int64_t moduleId) {
  return Table<ct_activity>().rows(&ct_activity::module_id, moduleId, &ct_activity::activity_id);
}

bool HasTab(const Activity& activity, const ct_activity& cfg) {
  constexpr std::string_view channelOfThePromotion = "vosketrand";
  // Stricter than IsOpen: an event with 400 ms left is still open but has no tab any more.
  if (!activity.IsEndless() && activity.EndTime() - timeutils::ServerTime() < 1s) return false;
  switch (cfg.module_id) {
    case ActivityType::growth: return GrowthIsOpen(activity.activityId);
    case ActivityType::riceNoddles: return Settings::getString("userChannelKey") == channelOfThePromotion;
    default: return true;
  }
}

// The order of the kind decides first, that of the event only within it. A kind without a row
// counts as 0.
std::pair<int64_t, int64_t> PlaceOfTab(const EventTabEntry& tab) {
  const ct_activity_module* kind = GetActivityModuleCfg(tab.data->module_id);
  return {kind ? kind->order : 0, tab.data->order};
}

}  // namespace

bool GetActivityIsOpen(int64_t activityId) { return FindOpenActivity(activityId) != nullptr; }

const Activity* FindOpenActivity(int64_t activityId) {
  const Activity* activity = FindActivity(activityId);
  return activity && IsOpen(*activity) ? activity : nullptr;
}

const Activity* FindActivity(int64_t activityId) { return FindOrNull(gActivityData.activities, activityId); }

const Activity& ReadOpenActivity(int64_t activityId) {
  const Activity* activity = FindOpenActivity(activityId);
  return activity ? *activity : noActivity;
}

const Activity& ReadActivity(int64_t activityId) {
  const Activity* activity = FindActivity(activityId);
  return activity ? *activity : noActivity;
}

const Activity* GetActivityByModuleId(int64_t moduleId) {
  for (const ct_activity* cfg : RowsOfKind(moduleId)) {
    if (const Activity* activity = FindOpenActivity(cfg->activity_id)) return activity;
  }
  return nullptr;
}

std::vector<const Activity*> GetActivityListByModuleId(int64_t moduleId) {
  std::vector<const Activity*> list;
  for (const ct_activity* cfg : RowsOfKind(moduleId)) {
    if (const Activity* activity = FindOpenActivity(cfg->activity_id)) list.push_back(activity);
  }
  return list;
}

std::vector<EventTabEntry> GetActivityByFuncId(int64_t functionType) {
  std::vector<EventTabEntry> tabs;
  for (const auto& [activityId, activity] : gActivityData.activities) {
    const ct_activity* cfg = GetActivityCfgById(activityId);
    if (!cfg || cfg->type != functionType || !HasTab(activity, *cfg)) continue;
    const ct_activity_module* kind = GetActivityModuleCfg(cfg->module_id);
    tabs.push_back(
        {.activityId = activityId, .data = cfg, .aniName = kind ? kind->ui_type : "", .showRed = activity.showRed});
  }
  // Stable, so tabs with equal places stay in the map's order, the lowest id first.
  std::ranges::stable_sort(tabs, {}, PlaceOfTab);
  return tabs;
}

std::optional<seconds> GetActivityTimeLeft(int64_t activityId) {
  const Activity& activity = ReadActivity(activityId);
  if (activity.IsEndless()) return std::nullopt;
  return timeutils::GetTimeLeft(activity.EndTime());
}

std::string FormatActivityDay(milliseconds time) {
  return FormatDay(timeutils::TimeStampToUTCDate(std::chrono::floor<seconds>(time)), '/');
}

}  // namespace game
