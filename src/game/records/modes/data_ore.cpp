/*
 * Answers the mine's questions about its points, attempts, tasks and red dot from the shared
 * record gOreData, and sends nothing itself. What was gathered is worked out here from the
 * server's start time, its duration and the land's production, with a factor for the page that
 * produces more. That factor counts only once gOreData knows the page. RegainOreTimes is the one
 * function here that changes state, and the caller passes it the counter.
 */
#include "records/modes/data_ore.h"
#include "core/config_data_model.h"
#include "core/rounding.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/army/data_embattle.h"
#include "records/player/data_function_unlock.h"
#include "tables/ct_mine.h"
#include "tables/ct_mine_craze.h"
#include "tables/ct_mine_task.h"

namespace game {

OreStore& gOreData = NewRecord<OreStore>();

namespace {

/// 0 for the player's own place.
int64_t GetOrePointPage(int64_t pointId) { return CeilDiv(pointId, orePointsOnPage); }

// The player's own place has page 0, so it gets 1 even if curDoublePage is unset. Points 1 to 6
// are on page 1, and point 7 is on page 2.
double GetProductionFactor(const MinePoint& point) {
  const int64_t page = GetOrePointPage(point.id);
  const bool isRaised = page > 0 && page == gOreData.curDoublePage;
  return isRaised ? Table<ct_mine_craze>().at(page).production_magnification : 1;
}

}  // namespace

// Points

const MinePoint* GetOrePointData(int64_t oreType, int64_t pointId) {
  return FindOrNull(gOreData.orePointDataList, {oreType, pointId});
}

// Counts from 0 so that the pages wrap both ways: from page 1 with step -1 it takes -1, FloorDiv
// gives -1, and -1 + 24 + 1 is page 24.
int64_t TurnOrePage(int64_t page, int64_t step) {
  const int64_t fromZero = page - 1 + step;
  return fromZero - FloorDiv(fromZero, orePageCount) * orePageCount + 1;
}

// The occupier must have its timing. A duration of 0 counts as over, which also avoids dividing by
// it.
double GetOreHoldingProgress(const MineOccupier& occupier) {
  const auto [start, duration] = *occupier.timing;
  if (duration <= 0s) return 1;
  return std::clamp(std::chrono::duration<double>(timeutils::ServerTime() - start) / duration, 0.0, 1.0);
}

int64_t GetOreGatheredAmount(const MinePoint& point) {
  if (!point.occupier) return 0;
  const ct_mine* land = Table<ct_mine>().row(point.type);
  const bool isFactorKnown = gOreData.isDoublePageKnown || GetOrePointPage(point.id) == 0;
  if (!land || !isFactorKnown) return point.occupier->stash;
  const auto [start, duration] = *point.occupier->timing;
  // Time stops counting at the end of the duration, and a start ahead of the server's clock gives
  // 0 instead of a negative amount.
  const milliseconds held = std::max(std::min<milliseconds>(timeutils::ServerTime() - start, duration), 0ms);
  const auto minutes = static_cast<double>(std::chrono::floor<std::chrono::minutes>(held).count());
  return static_cast<int64_t>(BoundWhole(static_cast<double>(land->production) * minutes * GetProductionFactor(point)));
}

// What comes back with time

int64_t OreTimes::Max() const { return ToCount(GetBattleCfgValue(maxRow)); }

void RegainOreTimes(OreTimes& times) {
  const milliseconds now = timeutils::ServerTime();
  if (!times.intervalRow || now < times.nextTime || times.remain >= times.Max()) return;
  // Gives back at most one for each call. The next interval runs from now, not from the missed
  // time, and none is set once the maximum is reached.
  if (++times.remain == times.Max()) return;
  times.nextTime = now + std::chrono::minutes(ToCount(GetBattleCfgValue(*times.intervalRow)));
}

// Tasks and reports

std::vector<TaskEntry<ct_mine_task>> GetOreTaskList() {
  std::vector<TaskEntry<ct_mine_task>> tasks;
  for (const auto& [taskId, task] : gOreData.taskList) {
    if (const ct_mine_task* cfg = Table<ct_mine_task>().row(taskId)) tasks.push_back({task, cfg});
  }
  std::ranges::stable_sort(tasks, {}, GetClaimState);
  return tasks;
}

int64_t GetOreTaskRewardNum() {
  return std::ranges::count_if(gOreData.taskList, [](auto& task) { return task.second.state == TaskState::Claimable; });
}

bool IsShowOreRedPoint() {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::ore)) return false;
  const bool lacksHeroes = gOreData.hasFormation && CheckEmbattleHeroRedState(EmBattleType::Ore);
  return !gOreData.announcedTasks.empty() || GetOreTaskRewardNum() > 0 || lacksHeroes ||
         CheckEmbattleBarrackRedState() || !gOreData.announcedReports.empty();
}

}  // namespace game
