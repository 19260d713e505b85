/*
 * Describes waits of several kinds in one form and shortens them with items or diamonds. A Find
 * function builds a SpeedupWait, whose kind then decides which items serve, how the price is
 * worked out and which request or host call is made. Symbiosis goes by its slot; all other kinds
 * go by the building's id. For items, GetSpeedupItems feeds GetOneKeyItems, whose choice
 * SpeedUpWithItems can spend.
 */
#include "records/city/speedup.h"
#include <utility>
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "records/city/config_building.h"
#include "records/city/data_building.h"
#include "records/city/data_building_speedup.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_item.h"
#include "tables/ct_new_buildings.h"

namespace game {
namespace {

using enum SpeedupKind;

// Without a row the time is 0, which Progress reports as a finished wait.
seconds TimeToReach(int64_t modelId, int64_t level) {
  const ct_new_buildings* row = GetBuildingRow(modelId, level);
  return seconds(row ? row->levelup_time : 0);
}

// The research is looked up without the building; the armory's id is only carried along, because
// speed-ups are requested by building.
std::optional<SpeedupWait> FindResearchWait(int64_t armoryId) {
  const std::optional<ZULTechnology> research = GetCurrentTechnology();
  if (!research) return std::nullopt;
  const auto next = GetEntityDataModel(research->modelId, host::DataPlayer::GetNationType(), research->level + 1);
  return SpeedupWait{Research, armoryId, research->completeTime, next ? next->levelup_time : 0s};
}

bool IsBuildingWork(SpeedupKind kind) { return kind == Construction || kind == Upgrade; }

// Symbiosis has no item type of its own, so only all_speedup serves it.
bool Serves(std::string_view itemType, SpeedupKind kind) {
  return itemType == "all_speedup" || (itemType == "build_speedup" && IsBuildingWork(kind)) ||
         (itemType == "train_speedup" && kind == Training) || (itemType == "study_speedup" && kind == Research);
}

}  // namespace

double SpeedupWait::Progress() const {
  // Also keeps the division below from dividing by zero.
  if (total <= 0ms) return 1;
  const std::chrono::duration<double> left = finish - timeutils::ServerTime();
  // With 25 s left of 100 s this gives 0.75. The clamp covers a finish that has passed and one
  // further away than the total.
  return std::clamp(1 - left / total, 0.0, 1.0);
}

std::optional<SpeedupWait> FindBuildingWait(int64_t buildingId) {
  const std::optional<ZULBuilding> building = GetBuildingDataByBuildingId(buildingId);
  if (!building) return std::nullopt;
  const SpeedupKind kind = GetBuildingWork(*building);
  // Training takes the original completion time from the record, so that earlier speed-ups don't
  // shrink the total. Building work takes the time of the level being reached: 5 for an upgrade
  // from 4, and 1 for a construction.
  const auto total = [&]() -> milliseconds {
    if (kind == Training) return building->origCompleteTime - building->startTime;
    return TimeToReach(building->modelId, kind == Upgrade ? building->level + 1 : 1);
  };
  if (kind == Research) return FindResearchWait(buildingId);
  return SpeedupWait{kind, buildingId, building->completeTime, total()};
}

std::optional<SpeedupWait> FindSymbiosisWait(int64_t slot) {
  constexpr int64_t cooldownRow = 4;  // of ct_hero_config
  const SymbiosisSlotRecord* record = GetHeroSymbiosisSlotInfoById(slot);
  if (!record) return std::nullopt;
  return SpeedupWait{Symbiosis, slot, record->endTime, std::chrono::minutes(ToCount(GetHeroCommonCfg(cooldownRow)))};
}

// With items

std::vector<SpeedupItem> GetSpeedupItems(SpeedupKind kind) {
  std::vector<SpeedupItem> items;
  for (const auto& [id, owned] : gItemData.items) {
    const ct_item* row = Table<ct_item>().row(id);
    if (row && Serves(row->item_type, kind))
      items.push_back({id, owned.count, seconds(row->item_para3), row->item_rank});
  }
  // Stable, so items of equal rank keep the order of the store.
  std::ranges::stable_sort(items, {}, &SpeedupItem::rank);
  return items;
}

std::optional<SpeedupChoice> GetOneKeyItems(const SpeedupWait& wait, std::vector<SpeedupItem> items) {
  constexpr seconds leftOfBuildingWork = 240s;  // is not worth an item
  if (items.empty()) return std::nullopt;
  // A construction with 600 s left has a target of 360 s. Given five items of 300 s and nine of 60
  // s, the longer one fits once, so the choice is one item that saves 300 s.
  const seconds target = timeutils::GetTimeLeft(wait.finish) - (IsBuildingWork(wait.kind) ? leftOfBuildingWork : 0s);
  // The negated time puts the longest items first, and among equals the lower rank.
  std::ranges::stable_sort(items, {}, [](const SpeedupItem& item) { return std::pair(-item.saves, item.rank); });

  const auto fitting = std::ranges::find_if(items, [&](const SpeedupItem& item) { return item.saves <= target; });
  // None fits, so the last one is taken, which is the shortest; it may outlast the wait.
  if (fitting == items.end()) return SpeedupChoice{items.back().id, 1, items.back().saves};
  const int64_t count = std::min(fitting->owned, FloorDiv(target.count(), fitting->saves.count()));
  return SpeedupChoice{fitting->id, count, fitting->saves * count};
}

void SpeedUpWithItems(const SpeedupWait& wait, const SpeedupChoice& choice, std::function<void(bool)> onDone) {
  const std::vector<Amount> items{{choice.itemId, choice.count}};
  // Judged when sending, by the time left at that moment, and passed on unchanged when the reply
  // comes.
  const bool finishes = choice.saves >= timeutils::GetTimeLeft(wait.finish);
  const Action onReply = [=] { onDone(finishes); };
  if (wait.kind == Symbiosis) return RequestHeroSymbiosisSlotSpeed(wait.id, items, /*diamonds=*/0, onReply);
  RequestBuildingSpeedup(wait.id, items, finishes, onReply);
}

// With diamonds

int64_t GetSpeedupPrice(const SpeedupWait& wait) {
  if (IsBuildingWork(wait.kind)) return host::DataBuilding::getBuildingOperationSpeedupDiamond(wait.id);
  return host::DataPlayer::getDiamondForSpeedupCost(floor<seconds>(wait.finish), floor<seconds>(wait.total));
}

void SpeedUpWithDiamonds(const SpeedupWait& wait, const Action& onOver) {
  // The host charges for all work in a building, so its price counts here, not the one that was shown.
  const int64_t price =
      wait.kind == Symbiosis ? GetSpeedupPrice(wait) : host::DataBuilding::getBuildingOperationSpeedupDiamond(wait.id);
  // Nothing is spent and `onOver` does not run when diamonds are lacking.
  if (!HasEnough({ResourceIcon::Diamond, price})) return host::DataPlayer::askPlayerWhetherBuyDiamond();
  switch (wait.kind) {
    case Construction: host::DataBuilding::speedupBuildOperation(wait.id); break;
    case Upgrade: host::DataBuilding::speedupUpgradeOperation(wait.id); break;
    case Training: host::DataBuilding::speedupTrainSoldier(wait.id); break;
    case Research: host::DataArmyTechnology::speedupUpgrade(); break;
    case Symbiosis: RequestHeroSymbiosisSlotSpeed(wait.id, {}, price, onOver); break;
  }
  if (price <= 0) onOver();
}

}  // namespace game
