// The upgrade slots. Only the server advances one: what a piece has gathered since is worked out from the time.
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/game_script_handler.h"
#include "records/equipment/data_equip.h"
#include "records/player/data_attribute_buff.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_hero_equipment_level.h"
#include "tables/ct_new_buildings.h"

namespace game {
namespace {

constexpr int64_t commanderCenter = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Commander_Center;
constexpr int64_t slotBuff = ENUM_BUFFER_TYPE::BUFFER_TYPE_EQUIP_UPGRADE_SLOT_UNLOCK;
// The id of a row, not a level. The level itself is in the row's `para`.
constexpr int64_t centerLevelForSlotsRow = 6;  // of ct_hero_equipment_config
constexpr int64_t secondsPerMinute = 60;

int64_t CenterLevel() { return host::DataBuilding::getFirstBuildingLevel(commanderCenter); }
int64_t CenterLevelForSlots() { return ToNumber(Table<ct_hero_equipment_config>().at(centerLevelForSlotsRow).para); }

// The row depends on the nation as well as the level. It may be null, so check before reading it.
const ct_new_buildings* CenterAt(int64_t level) {
  return GetBuildingEntityDataModel(GetEntityDataModelId(commanderCenter, host::DataPlayer::GetNationType(), level));
}

bool IsSlotOpen(int64_t slot) {
  switch (slot) {
    case 1: return true;
    // Slot 2 needs either condition, slot 3 both. With the level reached but without the VIP
    // function, slots 1 and 2 are open and 3 is closed.
    case 2: return CenterLevel() >= CenterLevelForSlots() || IsVipFuncOpen(slotBuff);
    case 3: return CenterLevel() >= CenterLevelForSlots() && IsVipFuncOpen(slotBuff);
    default: return false;
  }
}

/// What opens slot 2 or 3, while it is closed.
std::string ConditionOf(int64_t slot) {
  // The last slot names the VIP level first, and the center's level only once the VIP function is
  // open.
  if (slot == equipUpgradeSlots && !IsVipFuncOpen(slotBuff)) {
    return tr("loc_hero_equipment_queue_unlock_3", GetVipFuncLevel(slotBuff));
  }
  // At least level 1, so that the building can be named even while the player has none.
  const std::string center = GetBuildingName(CenterAt(std::max<int64_t>(CenterLevel(), 1)));
  return tr("loc_hero_equipment_queue_unlock_2", center, CenterLevelForSlots());
}

// Empty means that there is no record for the slot or that its record names no piece.
bool IsSlotEmpty(int64_t slot) { return GetEquipIdInUpgradeSlot(slot) == 0; }

const Equip* PieceIn(int64_t slot) {
  return IsSlotEmpty(slot) ? nullptr : GetEquipDataById(GetEquipIdInUpgradeSlot(slot));
}

/// The experience from this level to the next; 0 for a level that does not exist.
int64_t ExpOfLevel(int64_t level) {
  const auto* row = Table<ct_hero_equipment_level>().row(level);
  return row ? row->exp : 0;
}

int64_t ExpBetween(int64_t fromLevel, int64_t toLevel) {
  int64_t exp = 0;
  for (const ct_hero_equipment_level& row : Table<ct_hero_equipment_level>()) {
    // The first level counts, the last does not: from 3 to 5 adds rows 3 and 4. If `fromLevel` is
    // not below `toLevel`, the sum is 0.
    if (row.id >= fromLevel && row.id < toLevel) exp += row.exp;
  }
  return exp;
}

/// How far the piece is towards its next level, whatever the highest one is.
EquipUpgradeProgress ProgressOf(const Equip& equip, const TimingRecord& timing, int64_t expPerMinute) {
  const milliseconds now(host::GameNetRequest::getServerTime());
  const milliseconds end = timeutils::GetExactEnd(timing);
  const int64_t levelExp = ExpOfLevel(equip.lvl);
  // The bar is full and `left` stays unset, which tells EquipUpgradeTryAddExp that the time is
  // over.
  if (now >= end) return {.exp = levelExp, .levelExp = levelExp};

  const seconds elapsed = std::max(floor<seconds>(now - timing.startTime), 0s);  // our clock may lag the server's
  // Multiplied before it is divided, so that parts of a minute count: 90 seconds at 40 a minute
  // give 90 * 40 / 60 = 60, not 40.
  return {.exp = equip.exp + elapsed.count() * expPerMinute / secondsPerMinute,
          .levelExp = levelExp,
          .left = floor<seconds>(end - now)};
}

}  // namespace

const EquipUpgradeInfo* GetEquipUpgradeInfoByIdx(int64_t slot) { return FindOrNull(gEquipData.equipsUpgradeMap, slot); }

int64_t GetEquipIdInUpgradeSlot(int64_t slot) {
  const EquipUpgradeInfo* info = GetEquipUpgradeInfoByIdx(slot);
  return info ? info->equipId : 0;
}

Unlock GetEquipUpgradeSlotIsUnlock(int64_t slot) {
  if (slot < 1 || slot > equipUpgradeSlots) return {};
  // A closed slot carries the text of what opens it; an open one carries none.
  return IsSlotOpen(slot) ? Unlock{.isUnlock = true} : Unlock{.condition = ConditionOf(slot)};
}

int64_t GetFirstEmptyUpgradeSlotIdx() {
  for (int64_t slot = 1; slot <= equipUpgradeSlots; ++slot) {
    // The lowest slot that is both empty and open wins. Slots count from 1, so 0 can mean that
    // there is none.
    if (IsSlotEmpty(slot) && IsSlotOpen(slot)) return slot;
  }
  return 0;
}

EquipUpgradeLimits GetEquipUpgradeExpSpeedAndMaxLevel() {
  const int64_t level = CenterLevel();
  const ct_new_buildings* center = level > 0 ? CenterAt(level) : nullptr;
  // Without a center, or without a row for its level, the limits keep their defaults.
  if (!center) return {};
  return {.maxLevel = ToCount(center->stay_army_lv), .expPerMinute = center->output};
}

std::optional<EquipUpgradeProgress> GetEquipUpgradeProgress(int64_t slot) {
  const Equip* equip = PieceIn(slot);
  if (!equip) return std::nullopt;
  const auto [maxLevel, expPerMinute] = GetEquipUpgradeExpSpeedAndMaxLevel();
  // PieceIn found a piece, so the slot has a record and the pointer is not null.
  if (equip->lvl < maxLevel) return ProgressOf(*equip, *GetEquipUpgradeInfoByIdx(slot)->timing, expPerMinute);
  // At the highest level the bar shows the step that led there, full: a piece of level 10 takes
  // the number of row 9.
  const int64_t lastExp = ExpOfLevel(equip->lvl - 1);
  return EquipUpgradeProgress{.isMaxLevel = true, .exp = lastExp, .levelExp = lastExp};
}

// Only checks; nothing is added. An empty slot gives the same default result as an amount that
// fits.
EquipExpCheck EquipUpgradeTryAddExp(int64_t slot, int64_t exp) {
  const Equip* equip = PieceIn(slot);
  if (!equip) return {};
  const auto [maxLevel, expPerMinute] = GetEquipUpgradeExpSpeedAndMaxLevel();
  const EquipUpgradeProgress progress = ProgressOf(*equip, *GetEquipUpgradeInfoByIdx(slot)->timing, expPerMinute);
  // Once the time is over, the next level is about to begin, with nothing gathered.
  const int64_t toNextLevel = progress.levelExp - (progress.left ? progress.exp : 0);

  // The number of rows serves as the last level, so the ids have to run from 1 without gaps.
  const int64_t lastLevel = std::ssize(Table<ct_hero_equipment_level>());
  // This limit is tested first, as it is the one the center cannot raise. Say a piece of level 4
  // needs 100 to level 5, row 5 holds 200 and 6 is the last level: 350 is 50 too much, while 300
  // just fits.
  if (const int64_t excess = exp - toNextLevel - ExpBetween(equip->lvl + 1, lastLevel); excess > 0) {
    return {EquipExpExcess::OverLastLevel, tr("loc_hero_equipment_exp_over_content2", excess)};
  }
  if (exp > toNextLevel + ExpBetween(equip->lvl + 1, maxLevel)) {
    return {EquipExpExcess::OverMaxLevel, tr("loc_hero_equipment_exp_over_content1", maxLevel)};
  }
  return {};
}

EquipUpgradeStatus GetEquipUpgradeStatus() {
  // An empty slot comes before a finished piece, so MaxLevelReached means that no open slot is
  // free.
  if (GetFirstEmptyUpgradeSlotIdx() > 0) return EquipUpgradeStatus::SlotEmpty;
  const int64_t maxLevel = GetEquipUpgradeExpSpeedAndMaxLevel().maxLevel;
  for (int64_t slot = 1; slot <= equipUpgradeSlots; ++slot) {
    const Equip* equip = PieceIn(slot);
    if (equip && equip->lvl >= maxLevel && IsSlotOpen(slot)) return EquipUpgradeStatus::MaxLevelReached;
  }
  return EquipUpgradeStatus::None;
}

}  // namespace game
