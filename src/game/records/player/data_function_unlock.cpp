/*
 * Decides whether a function of the game may be used, and describes what is still needed when it
 * may not. Two questions are kept apart: HasFunc asks whether the table has the function switched
 * on, MeetsFuncCondition whether the player has got far enough. IsFuncOpen and GetFuncUnlock ask
 * them in this order and come to the text last.
 */
#include "records/player/data_function_unlock.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "records/player/data_player.h"
#include "tables/ct_function_unlock.h"

namespace game {
namespace {

FuncUnlock LockedUntilDay(int64_t zoneDay) {
  const seconds now = timeutils::Now();
  // Counts whole days from the timestamp of the current day: on zone day 3 a function of day 5
  // opens 2 days after it. The text shows the time left at the call, so it has to be fetched again
  // to count down.
  const seconds opensAt = timeutils::GetSpanDayTimeStamp(now) + std::chrono::days(zoneDay - gPlayerData.zoneDay);
  return {{.condition = tr("loc_maze_unlock_countdown", timeutils::FormatDaysAndTime(opensAt - now))}, opensAt};
}

std::string GetOwnBuildingName(int64_t groupId) {
  // The parameter names a group of buildings; the player's nation picks the one whose name is
  // shown.
  return GetBuildingName(GetBuildingEntityDataModel(GetEntityDataModelId(groupId, host::DataPlayer::GetNationType())));
}

FuncUnlock LockedBy(const ct_function_unlock& function) {
  const int64_t parameter = function.unlock_para;
  switch (static_cast<UnlockKind>(function.unlock)) {
    case UnlockKind::PlayerLevel: return {{.condition = tr("loc_function_unlock_player_level", parameter)}};
    case UnlockKind::ZoneDay: return LockedUntilDay(parameter);
    case UnlockKind::Building: return {{.condition = tr("loc_function_unlock_build", GetOwnBuildingName(parameter))}};
  }
  // An unknown kind has no text, which is why IsFuncOpen tests for an empty condition before it
  // warns.
  return {};
}

}  // namespace

bool IsFuncOpen(int64_t functionId, bool showTip) {
  // A function that is switched off fails without a tip, even when showTip is set.
  if (!HasFunc(functionId)) return false;
  if (MeetsFuncCondition(functionId)) return true;
  if (showTip) {
    const std::string condition = GetFuncCondition(functionId);
    if (!condition.empty()) WarnText(condition);
  }
  return false;
}

bool HasFunc(int64_t functionId) {
  // noFunction is tested first, so it is never looked up in the table.
  return functionId == noFunction || Table<ct_function_unlock>().at(functionId).open != 0;
}

bool MeetsFuncCondition(int64_t functionId) {
  if (functionId == noFunction) return true;
  const ct_function_unlock& function = Table<ct_function_unlock>().at(functionId);
  return IsUnlockCondition(static_cast<UnlockKind>(function.unlock), function.unlock_para);
}

bool IsUnlockCondition(UnlockKind kind, int64_t parameter) {
  switch (kind) {
    case UnlockKind::PlayerLevel: return host::DataPlayer::GetPlayerLevel() >= parameter;
    case UnlockKind::ZoneDay: return gPlayerData.zoneDay >= parameter;
    case UnlockKind::Building: return host::DataBuilding::GetBuildingNum(parameter) > 0;
  }
  return false;
}

std::string GetFuncCondition(int64_t functionId) {
  // Describes the condition even when it is already met, and looks the id up directly, so do not
  // pass noFunction.
  return LockedBy(Table<ct_function_unlock>().at(functionId)).condition;
}

FuncUnlock GetFuncUnlock(int64_t functionId) {
  if (!HasFunc(functionId)) return {};
  if (MeetsFuncCondition(functionId)) return {{.isUnlock = true}};
  return LockedBy(Table<ct_function_unlock>().at(functionId));
}

}  // namespace game
