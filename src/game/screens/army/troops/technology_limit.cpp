/*
 * Turns a limit code into a label and a toast that name what the technology still needs.
 * GetTechnologyLimitTexts reads those needs once, and the matching case picks two text keys and at
 * most one number, which Texts puts into both.
 */
#include "screens/army/troops/technology_limit.h"
#include "core/text/localization.h"
#include "host/data_army.h"
#include "records/army/data_army.h"

namespace game {
namespace {

TechnologyLimitTexts Texts(const char* labelKey, const char* toastKey, const auto&... need) {
  return {tr(labelKey, need...), tr(toastKey, need...)};
}

}  // namespace

TechnologyLimitTexts GetTechnologyLimitTexts(int64_t modelId, int64_t limit) {
  using namespace host::Technology_Upgrade_LimitType;
  const host::TechnologyNeeds needs = host::DataArmyTechnology::GetTechExpData(modelId);
  switch (limit) {
    case kTechnologyUpgrade_LimitByOtherResearch: return Texts("loc_solider_upgrade", "loc_remind_upgrading");
    case kTechnologyUpgrade_LimitByMainHQLevel:
      return Texts("loc_hqlevel_need", "loc_remind_armory_unlock", needs.m_nUnlockLevel);
    case kTechnologyUpgrade_LimitByMaxBadge: return Texts("loc_badge_need", "loc_badge_need", needs.m_nUnlockBadge);
    case kTechnologyUpgrade_MaxLevel: return Texts("loc_level_max", "loc_remind_level_max");
    case kTechnologyUpgrade_LimitByBurracksLevel: {
      const auto level = static_cast<size_t>(GetArmyLevel(modelId));
      // The level is itself the index: at level 2 the third entry is shown. A negative level
      // becomes a huge number in the cast, so this check catches it as well as a level past the
      // end.
      if (level >= needs.unlockLevel.size()) return {};
      return Texts("loc_armory_level_need", "loc_remind_armory_update", needs.unlockLevel[level]);
    }
    case kTechnologyUpgrade_LimitByArmoryUpgrade: return Texts("loc_armory_upgrading", "loc_remind_09");
    case kTechnologyUpgrade_LimitByFirstCharge: return Texts("loc_first_charge_need", "loc_first_charge_need_float");
    default: return {};
  }
}

}  // namespace game
