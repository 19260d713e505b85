/// The technologies and their research in the armory.
#include "host/small/commands.h"
#include "host/small/models.h"
#include "host/small/player.h"
#include "host/small/world/city_work.h"

namespace host {
namespace {
using namespace BUILDING_STATE;
using namespace Technology_Upgrade_LimitType;
using enum EVENT_TYPE;
using ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter;
using small::city;

bool IsBuilding(int64_t modelId) {
  return DataNation::GetTypeByGroupID(modelId) == ENUM_COUNTRY_GID_GROUP::COUNTRY_GID_GROUP_BUILDING;
}

// Empty when the level above the current one has no row. A model without a record counts as level
// 1, so its row of level 2 is asked for.
std::optional<Row> NextLevel(int64_t modelId) {
  return small::OwnLevelRow(modelId, DataArmyTechnology::getTechnologyLevelByGroupID(modelId) + 1);
}

/// Nothing while there is a limit.
std::optional<Row> FeasibleLevel(int64_t modelId) {
  const bool isFeasible = DataArmyTechnology::GetTechUpgradeLimitTypeByGroupId(modelId) == kTechnologyUpgrade_Feasible;
  return isFeasible ? NextLevel(modelId) : std::nullopt;
}

// `level` is the row of the level to be reached, not of the current one. A building costs gold
// alone, other models what their text lists.
small::Price PriceOf(int64_t modelId, const Row& level) {
  if (!IsBuilding(modelId)) return small::ParsePrice(level.strValue("cost_res"));
  return {{ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_GOLD, level.intValue("build_cost_gold")}};
}

// Makes the record on first use, at level 1. That is also what getTechnologyLevelByGroupID answers
// without a record, so making it changes no level.
game::ZULTechnology& RecordOf(int64_t modelId) {
  if (game::ZULTechnology* technology = city.Technology(modelId)) return *technology;
  return city.technologies.emplace_back(game::ZULTechnology{.modelId = modelId, .level = 1});
}

// Moves the armory only out of the state the caller expects. An armory in another state, or none
// at all, is left as it is.
void ChangeArmory(int64_t from, int64_t to) {
  game::ZULBuilding* armory = city.FirstOfModel(BUILDING_MODEL_ID_SoldierCenter);
  if (!armory || armory->state != from) return;
  armory->state = to;
  small::RefreshMenu(armory->id);
}

// Clearing the time also disarms the pending watch, which acts only if it still finds the end it
// was started with.
void EndResearch(game::ZULTechnology& technology) {
  technology.completeTime = {};
  ChangeArmory(kBuildingState_Build_Busy, kBuildingState_Normal);
}

// The buildings carry a copy of the technology's level: when it goes from 3 to 4, each building of
// the model is set to 4. The event comes last because it is delivered at once, and its receivers
// are to find the new levels.
void RaiseLevel(game::ZULTechnology& technology) {
  ++technology.level;
  for (game::ZULBuilding& building : city.buildings) {
    if (building.modelId != technology.modelId) continue;
    building.level = technology.level;
    small::RefreshMenu(building.id);
  }
  small::Push(e_event_army_technology_modify);
}

}  // namespace

void small::StartResearch(int64_t modelId, Shortage shortage) {
  const auto level = FeasibleLevel(modelId);
  const Resumption resumption{.withDiamonds = e_event_army_upgrade_message_back_use_diamond_buy_resource_to_upgrade,
                              .withItems = e_event_technology_message_use_item_back_to_upgrade,
                              .soldierId = modelId};
  // Payment is the last condition, since it takes the resources. If it fails, no record has been
  // made and the armory is untouched.
  if (!level || !Pay(PriceOf(modelId, *level), shortage, resumption)) return;
  RecordOf(modelId).completeTime = ServerTime() + TimeToReach(*level);
  ChangeArmory(kBuildingState_Normal, kBuildingState_Build_Busy);
  // After the time is set: the watch reads the end at once and gives up if it finds zero.
  WatchResearch();
  Push(e_event_player_data_modify);
}

void small::FinishResearch() {
  game::ZULTechnology* technology = city.Research();
  if (!technology) return;
  // Before the level rises, so that the armory is back to normal when the event of RaiseLevel goes
  // out.
  EndResearch(*technology);
  RaiseLevel(*technology);
}

void small::CancelResearch() {
  game::ZULTechnology* technology = city.Research();
  if (!technology) return;
  // The level has not risen yet, so this is the row that StartResearch charged for, and the
  // amounts match.
  if (const auto level = NextLevel(technology->modelId)) PayBack(PriceOf(technology->modelId, *level));
  EndResearch(*technology);
  Push(event_army_technology_message_back{NumberOf(e_event_army_upgrade_message_back_cancel_upgrade),
                                          technology->modelId});
}

int64_t DataSupportWeapon::getTechnologyLevelByModelId(int64_t modelId) {
  return DataArmyTechnology::getTechnologyLevelByGroupID(modelId);
}

namespace DataArmyTechnology {

std::vector<int64_t> GetShowTechVector() {
  std::vector<int64_t> models;
  for (const game::ZULTechnology& technology : city.technologies) models.push_back(technology.modelId);
  return models;
}

int64_t getTechnologyLevelByGroupID(int64_t modelId) {
  const game::ZULTechnology* technology = city.Technology(modelId);
  return technology ? technology->level : 1;
}

// The first limit that holds is the one reported, so the order matters: a locked model whose
// headquarters are too low as well reports the first charge.
int64_t GetTechUpgradeLimitTypeByGroupId(int64_t modelId) {
  const TechnologyNeeds needs = GetTechExpData(modelId);
  const int64_t level = getTechnologyLevelByGroupID(modelId);
  if (city.lockedUntilFirstCharge.contains(modelId)) return kTechnologyUpgrade_LimitByFirstCharge;
  if (DataBuilding::GetPlayerHQLevel() < needs.m_nUnlockLevel) return kTechnologyUpgrade_LimitByMainHQLevel;
  if (DataPlayer::GetMaxBadge() < needs.m_nUnlockBadge) return kTechnologyUpgrade_LimitByMaxBadge;
  // Must precede the next check, which uses the level as an index. With a maximum of 10 the list
  // has at least 11 entries, and at most index 9 is read.
  if (level >= small::MaxLevel(modelId)) return kTechnologyUpgrade_MaxLevel;
  if (DataBuilding::getFirstBuildingLevel(BUILDING_MODEL_ID_SoldierCenter) <
      needs.unlockLevel.at(static_cast<size_t>(level))) {
    return kTechnologyUpgrade_LimitByBurracksLevel;
  }
  if (DataBuilding::isSoldierCenterUpgrade()) return kTechnologyUpgrade_LimitByArmoryUpgrade;
  return city.Research() ? kTechnologyUpgrade_LimitByOtherResearch : kTechnologyUpgrade_Feasible;
}

TechnologyNeeds GetTechExpData(int64_t modelId) {
  TechnologyNeeds needs;
  if (const auto given = city.technologyNeeds.find(modelId); given != city.technologyNeeds.end()) {
    needs = given->second;
  } else if (const auto row = small::OwnLevelRow(modelId, 1)) {
    const std::string levels = row->strValue("unlock_level");  // of a building: one for each that can be built
    // Reads only the leading number: "3,5,7" gives 3, the need of the first building.
    needs.m_nUnlockLevel = std::atoll(levels.c_str());
  }
  // Never shortens a given list. Added entries are zero and so ask nothing of the armory.
  needs.unlockLevel.resize(std::max(needs.unlockLevel.size(), static_cast<size_t>(small::MaxLevel(modelId) + 1)));
  return needs;
}

void startUpgrade(int64_t modelId) {
  small::Record("startUpgrade", modelId);
  small::StartResearch(modelId, small::Shortage::Ask);
}

// Raises the level at once, without a timer. The same limits apply as to a research, and they are
// checked before diamonds are taken.
void agreeDirectUpgrade(int64_t modelId) {
  small::Record("agreeDirectUpgrade", modelId);
  if (FeasibleLevel(modelId) && small::PayDiamonds(getDirectUpgradeCostDiamond(modelId))) RaiseLevel(RecordOf(modelId));
}

// Counts the whole price, whatever the player owns, plus the full time. Pay, in contrast, turns
// only the missing part into diamonds.
int64_t getDirectUpgradeCostDiamond(int64_t modelId) {
  const auto level = NextLevel(modelId);
  return level ? small::DiamondsFor(PriceOf(modelId, *level)) + small::DiamondsFor(small::TimeToReach(*level)) : 0;
}

void speedupUpgrade() {
  small::Record("speedupUpgrade");
  const game::ZULTechnology* technology = city.Research();
  if (!technology || !small::PayDiamonds(small::DiamondsUntil(technology->completeTime))) return;
  // Filled in before the research ends, as the events sent by FinishResearch run listeners that
  // may change the records.
  const event_army_technology_message_back report{small::NumberOf(e_event_army_upgrade_message_back_speedup_upgrade),
                                                  technology->modelId};
  small::FinishResearch();
  small::Push(report);
}

void technologyUpLevel(int64_t modelId) {
  small::Record("technologyUpLevel", modelId);
  // A research of another model goes on undisturbed.
  if (city.Research() && city.Research()->modelId == modelId) small::FinishResearch();
}

}  // namespace DataArmyTechnology
}  // namespace host
