/*
 * Works out what the barracks screens show about ordinary troops: which are offered, how many fit,
 * how long they train and what they cost. Stats are read from the host at the level of the troop's
 * technology, so the results change when that technology rises. Products and quotients are
 * computed as doubles and rounded down once at the end. Unknown rows mostly lead to empty looks or
 * zeros instead of errors.
 */
#include "records/army/data_army.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/rounding.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_army.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "tables/ct_new_army.h"

namespace game {
namespace {

using namespace host::ENUM_INFOTIP_TYPE;
using host::DataPlayer::GetNationType;

int64_t Floor(double value) { return static_cast<int64_t>(RoundDown(value)); }

double GetArmyStat(int64_t armyId, int64_t infoKind) {
  return host::DataArmy::getArmyDataByInfoIndex(armyId, GetArmyLevel(armyId), infoKind);
}

std::optional<host::Row> GetTrainingRow(int64_t armyId) {
  return host::DataArmy::GetSelfArmyDataByGroupID(armyId, GetArmyLevel(armyId));
}

/// Null for one that no barracks offers.
const ct_new_army* FindOffered(int64_t armyId) {
  constexpr int64_t unlisted = -1;
  const auto group = host::DataNation::GetGroupDataByGroupID(armyId);
  if (!group || group->intValue("soldier_type") != host::ENUM_COUNTRY_MODEL_ARMY_TYPE::kCountryModelArmyType_Normal)
    return nullptr;
  const ct_new_army* row = GetArmyEntityDataModel(GetEntityDataModelId(armyId, GetNationType()));
  // A row with the sequence -1 stays out of the list, as does an elite one, even if the group
  // itself is of the normal type.
  return row && row->sequence != unlisted && row->is_elite == 0 ? row : nullptr;
}

ArmyLook ReadLook(const host::Row& row) {
  return {.name = tr(row.strValue("namekey")),
          .note = row.strValue("note"),
          .icon = row.strValue("icon"),
          .model_icon = row.strValue("model_icon"),
          .picture = {},
          .treatment_icon = {}};
}

}  // namespace

ArmyLook GetArmyLook(int64_t modelId) {
  const auto row = host::DataArmy::GetArmyCountryData(modelId, GetNationType());
  if (!row) return {};
  ArmyLook look = ReadLook(*row);
  look.picture = row->strValue("picture");
  look.treatment_icon = row->strValue("treatment_icon");
  return look;
}

ArmyLook GetModelLook(int64_t modelId) {
  const auto row = host::DataNation::GetConuntryDataByGroupId(modelId, GetNationType());
  return row ? ReadLook(*row) : ArmyLook{};
}

std::vector<int64_t> GetTrainableArmyIds() {
  constexpr size_t mostListed = 7;
  auto ids = host::DataNation::GetGroupDataIDsByType(host::ENUM_COUNTRY_GID_GROUP::COUNTRY_GID_GROUP_ARMY);
  // This must come before the sort, which reads the sequence through FindOffered without testing
  // for null.
  std::erase_if(ids, [](int64_t armyId) { return !FindOffered(armyId); });
  // Troops with an equal sequence keep the order in which the host lists them.
  std::ranges::stable_sort(ids, {}, [](int64_t armyId) { return FindOffered(armyId)->sequence; });
  // Without the minimum, a list shorter than seven would be padded with troops of id 0.
  ids.resize(std::min(ids.size(), mostListed));
  return ids;
}

int64_t GetArmyLevel(int64_t armyId) { return host::DataArmyTechnology::getTechnologyLevelByGroupID(armyId); }

int64_t GetArmyUnlockLevel(int64_t armyId) {
  const auto row = GetTrainingRow(armyId);
  return row ? row->intValue("unlock_level") : 0;
}

int64_t GetBarracksCapacity(const ZULBuilding& barracks, int64_t armyId) {
  const auto building = GetEntityDataModel(barracks.modelId, GetNationType(), barracks.level);
  const double unitSize = GetArmyStat(armyId, INFOTIP_UNIT_PERSONSIZE);
  // A population of 100 and a unit size of 3 give 33 units, the rest staying empty. The test of
  // the size also prevents a division by zero.
  return building && unitSize > 0 ? Floor(static_cast<double>(building->population) / unitSize) : 0;
}

seconds GetArmyTrainTime(int64_t armyId, int64_t count) {
  // Rounding comes after the multiplication: 3 units of 2.5 seconds take 7 seconds, not 6.
  return seconds(Floor(GetArmyStat(armyId, INFOTIP_UNIT_TRAINTIME) * static_cast<double>(count)));
}

int64_t GetUnitsInTraining(const ZULBuilding& barracks) {
  const double unitSeconds = GetArmyStat(barracks.armyModelId, INFOTIP_UNIT_TRAINTIME);
  const auto secondsLeft = static_cast<double>(timeutils::GetTimeLeft(barracks.completeTime).count());
  // The 1 stands for the unit in progress. With 25 seconds left at 10 seconds a unit, two whole
  // units follow from the time and the result is 3. Without a known training time it stays 1.
  return 1 + (unitSeconds > 0 ? Floor(secondsLeft / unitSeconds) : 0);
}

int64_t GetArmyTrainPrice(int64_t armyId, int64_t count) {
  const auto row = GetTrainingRow(armyId);
  const std::vector<int64_t> typeAndAmount = SplitNumberArray(row ? row->strValue("cost_train_res") : "");
  // The amount is the second number, so a shorter list has no price to read and counts as free.
  if (typeAndAmount.size() < 2) return 0;
  const double unitPrice = static_cast<double>(typeAndAmount[1]) * host::DataLibrary::GetSoldierSaleValue(armyId);
  // Only the total is rounded: a unit price of 1.5 makes 3 units cost 4, not 3.
  return Floor(unitPrice * static_cast<double>(count));
}

int64_t GetArmyChangePrice(const ZULBuilding& barracks, int64_t armyId, int64_t presentArmyId) {
  const int64_t units = barracks.armyCount + barracks.trainingArmyCount;
  const int64_t presentValue = presentArmyId > 0 ? GetArmyTrainPrice(presentArmyId, units) : 0;
  // The new troop is priced for a full barracks, the present one for the units it has, including
  // those in training. A new price of 500 against a value of 200 leaves 300; against 600 it leaves
  // 0, so a change never pays gold back.
  return std::max<int64_t>(GetArmyTrainPrice(armyId, GetBarracksCapacity(barracks, armyId)) - presentValue, 0);
}

}  // namespace game
