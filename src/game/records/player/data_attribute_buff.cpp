/*
 * Works out what the player's or a visited player's bonuses add to a base value. Messages fill
 * gAttributeBuff through AttributeHandler, with one set of fields for the player and another for
 * the one he visits. getBuildOrArmyInfoBuff2 picks the set by scene and adds up nation, alliance,
 * chips and VIP level, and for the player himself his skins. Each source is reckoned from the same
 * base value, and the result is the bonus alone, without that value.
 */
#include "records/player/data_attribute_buff.h"
#include <algorithm>
#include "core/config_data_model.h"
#include "core/network.h"
#include "core/rounding.h"
#include "core/scenes.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "protocol/module_11_player.h"
#include "protocol/module_13_technology.h"
#include "records/events/data_activity_welfare.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"
#include "records/player/data_resource.h"
#include "tables/ct_country_gift.h"
#include "tables/ct_equip_chip.h"
#include "tables/ct_new_buff.h"
#include "tables/ct_vip.h"
#include "tables/ct_vip_level.h"

namespace game {

AttributeBuffs& gAttributeBuff = NewRecord<AttributeBuffs>();

namespace {

using namespace ENUM_BUFFER_TYPE;
using namespace host::ENUM_BUFFER_TYPE;
using Benefits = std::map<int64_t, AllianceBenefit>;
using ChipLevels = std::map<int64_t, int64_t>;

constexpr int64_t playerSummary = 11101, visitedBonuses = 11122, benefitsChanged = 21183;
/// Rows of ct_hero_config: the "buffType,percent" that each awakened hero of the handbook gives.
constexpr int64_t firstHandbookRow = 17, lastHandbookRow = 22;
// The lowest level that counts: SwitchOnChips and GetTechEquipLevelByPos raise lower ones to it.
constexpr int64_t firstChipLevel = 1;

/// Reads "buffType,value".
std::pair<int64_t, double> ParseBuff(std::string_view text) {
  // A text without a second part gives the value 0, so "12" is read as type 12 with 0.
  const std::vector<std::string> parts = split(text, ",");
  return {ToNumber(parts[0]), parts.size() > 1 ? ToReal(parts[1]) : 0};
}

// The sources of a bonus

double NationBonus(double value, int64_t buffType, int64_t nation) {
  const ct_country_gift* gift = GetCountryGiftCfg(nation);
  const ct_new_buff* buff = gift ? Table<ct_new_buff>().row(gift->buff_id) : nullptr;
  if (!buff) return 0;
  const double listed = GetListedBuffValue(buff->buff_type, buff->value, buffType);
  // This one type is a plain amount, the others are percentages. With a listed 10 and a value of
  // 200 it gives 10, the others 20.
  return buffType == BUFFER_TYPE_BUILD_DEAD_ENERGY ? listed : PercentOf(value, listed);
}

double AllianceBonus(double value, int64_t buffType, const Benefits& benefits) {
  constexpr int64_t plainAmount = 0;  // any other valueType is a fraction of the value
  double bonus = 0;
  for (const auto& [key, benefit] : benefits) {
    // Benefits do not build on each other. For a value of 200, a plain 5 and a fraction of 0.1
    // give 5 + 20 = 25.
    if (benefit.buffType == buffType) bonus += benefit.valueType == plainAmount ? benefit.value : value * benefit.value;
  }
  return bonus;
}

// The percentages are added first and applied once: chips of 5 and 3 percent give 8 percent of the
// value. A position and level without a row in the table add nothing.
double ChipBonus(double value, int64_t buffType, const ChipLevels& chips) {
  double percent = 0;
  for (const auto& [position, level] : chips) {
    if (const ct_equip_chip* chip = GetEquipChipCfg(position, level))
      percent += GetListedBuffValue(chip->attribute_type, chip->attribute_value, buffType);
  }
  return PercentOf(value, percent);
}

double SkinPercent(int64_t buffType) {
  switch (buffType) {
    case BUFFER_TYPE_DEFINE: return GetSkinAddBuildingAtkPro();
    case BUFFER_TYPE_DEFINE_HP: return GetSkinAddBuildingHpPro();
    case BUFFER_TYPE_ATTACK: return GetSkinAddArmyAtkPro();
    case BUFFER_TYPE_ATTACK_HP: return GetSkinAddArmyHpPro();
    default: return 0;
  }
}

/// The server leaves a chip at level 0 until its first upgrade, but it works as soon as the player can get at it.
void SwitchOnChips() {
  if (!host::DataBuilding::IsHaveBuildingByTypeID(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter) ||
      !IsFuncOpen(FUNC_UNLOCK_TYPE::equipChip))
    return;
  // Runs before each bonus is reckoned, because a later summary may store level 0 again. It raises
  // just the positions that are in the map. GetTechEquipLevelByPos covers those that are not.
  for (auto& [position, level] : gAttributeBuff.techEquipList) level = std::max(level, firstChipLevel);
}

// A negative skin percentage counts as 0, so skins never lower the result.
double OwnBonus(double value, int64_t buffType) {
  return NationBonus(value, buffType, host::DataPlayer::GetNationType()) +
         AllianceBonus(value, buffType, gAttributeBuff.alncBenefits) +
         ChipBonus(value, buffType, gAttributeBuff.techEquipList) +
         PercentOf(value, std::max(SkinPercent(buffType), 0.0)) + GetVipBuffValue(value, buffType, GetVipLevel());
}

/// The server does not tell of his skins.
double VisitedBonus(double value, int64_t buffType) {
  return NationBonus(value, buffType, gAttributeBuff.otherNation) +
         AllianceBonus(value, buffType, gAttributeBuff.enemyAlncBenefits) +
         ChipBonus(value, buffType, gAttributeBuff.otherTechEquipList) +
         GetVipBuffValue(value, buffType, gAttributeBuff.otherVipLv);
}

// VIP levels

enum class VipBuffKind { Rate, Count, Flag };

// Decides how GetVipBuffValue reads the table's number. A type that is not listed is taken as a
// percentage, so a new count or switch has to be added here.
VipBuffKind KindOfVipBuff(int64_t buffType) {
  switch (buffType) {
    case BUFFER_TYPE_INSTANCE_TIMES:
    case BUFFER_TYPE_PVP_TIMES:
    case BUFFER_TYPE_ARENA_TIMES: return VipBuffKind::Count;
    case BUFFER_TYPE_BATTLE_SPEED:
    case BUFFER_TYPE_INSTANCE_QUICK:
    case BUFFER_TYPE_ASSEMBLE_QUICK:
    case BUFFER_TYPE_LEAVE_MESSAGE:
    case BUFFER_TYPE_SLG_NPC_ATTACK_TIMES:
    case BUFFER_TYPE_EQUIP_UPGRADE_SLOT_UNLOCK: return VipBuffKind::Flag;
    default: return VipBuffKind::Rate;
  }
}

// Several rows of the same level and type add up. Lower levels are not included, so each level
// must list what it gives in full.
VipBuffSums SumVipBuffs() {
  VipBuffSums sums;
  for (const ct_vip_level& privilege : Table<ct_vip_level>()) {
    const auto [buffType, value] = ParseBuff(privilege.buff);
    sums[{privilege.vip, buffType}] += value;
  }
  return sums;
}

// Asks with a value of 0, for which a Rate gives 0 as well. So only counts and flags can be found
// this way, not percentages.
bool HasVipBuff(int64_t buffType, int64_t vipLevel) { return GetVipBuffValue(0, buffType, vipLevel) != 0; }

// Messages

void StoreChips(ChipLevels& levels, const std::vector<TechEquipment>& chips) {
  for (const TechEquipment& chip : chips) levels[chip.pos] = chip.level;
}

// Overwrites or adds by key and removes nothing, so a caller that needs a fresh set must clear the
// map first.
void StoreBenefits(Benefits& benefits, const codec::Map<int64_t, AllianceBenefit>& changed) {
  for (const auto& [key, benefit] : changed) benefits[key] = benefit;
}

/// What this player lacks is not on the wire, and must not be filled in from the one who was visited before.
void StoreVisitedBonuses(const Message11122& visited) {
  gAttributeBuff.otherNation = visited.nation.value_or(0);
  gAttributeBuff.otherVipLv = visited.vipLv.value_or(0);
  gAttributeBuff.enemyAlncBenefits.clear();
  StoreBenefits(gAttributeBuff.enemyAlncBenefits, visited.alncBenefits);
  gAttributeBuff.otherTechEquipList.clear();
  StoreChips(gAttributeBuff.otherTechEquipList, visited.techEquipList);
}

}  // namespace

// Pairs the two lists by place and adds up the matches: types "3|5|3" with values "10|20|30" give
// 40 for type 3. Places beyond the shorter list are ignored.
double GetListedBuffValue(std::string_view types, std::string_view values, int64_t buffType) {
  const std::vector<int64_t> buffs = ParseNumbers(types, '|');
  const std::vector<std::string> numbers = split(values, "|");
  double sum = 0;
  for (size_t place = 0; place < std::min(buffs.size(), numbers.size()); ++place) {
    if (buffs[place] == buffType) sum += ToReal(numbers[place]);
  }
  return sum;
}

double getBuildOrArmyInfoBuff2(double value, int64_t buffType) {
  // Has to come before OwnBonus, which reads the chip levels that it raises.
  SwitchOnChips();
  const bool isVisiting = buffType != BUFFER_TYPE_ALWAYS_OWN && IsInScene(host::SCENE_TYPE::SCENE_VISIT_CITY);
  return isVisiting ? VisitedBonus(value, buffType) : OwnBonus(value, buffType);
}

double GetHeroCollectionValue(double value, int64_t buffType) {
  double percent = 0;
  for (int64_t row = firstHandbookRow; row <= lastHandbookRow; ++row) {
    // If several rows name the type, the last one counts. With 2 percent for each hero, 5 awakened
    // heroes and a value of 100, the result is 10.
    const auto [listedType, listedPercent] = ParseBuff(GetHeroCommonCfg(row));
    if (listedType == buffType) percent = listedPercent;
  }
  return percent == 0 ? 0 : PercentOf(value, percent * static_cast<double>(GetHeroCollectionAwakeCount()));
}

// A level without an entry for the type gives 0. A Rate depends on `value`, a Count is the table's
// sum itself, and a Flag is 1 whatever number the table has.
double GetVipBuffValue(double value, int64_t buffType, int64_t vipLevel) {
  const VipBuffSums& sums = gAttributeBuff.vipBuffs.Get(SumVipBuffs);
  const auto found = sums.find({vipLevel, buffType});
  if (found == sums.end()) return 0;
  switch (KindOfVipBuff(buffType)) {
    case VipBuffKind::Rate: return PercentOf(value, found->second);
    case VipBuffKind::Count: return found->second;
    case VipBuffKind::Flag: return 1;
  }
  return 0;
}

bool IsVipFuncOpen(int64_t buffType, bool showTip) {
  if (HasVipBuff(buffType, GetVipLevel())) return true;
  // The needed level is looked up only if a tip is wanted. When no level offers the function, 0
  // comes back and no tip appears.
  if (const int64_t level = showTip ? GetVipFuncLevel(buffType) : 0; level > 0) Warn("loc_vip_unlock_tips", level);
  return false;
}

int64_t GetVipFuncLevel(int64_t buffType) {
  const int64_t ownLevel = GetVipLevel();
  // The ascending order makes the first match the lowest level. The search starts at the player's
  // own level, as lower ones are behind him.
  for (const ct_vip* level : Table<ct_vip>().sortedBy(&ct_vip::id)) {
    if (level->id >= ownLevel && HasVipBuff(buffType, level->id)) return level->id;
  }
  return 0;
}

int64_t GetTechEquipLevelByPos(int64_t position) {
  const auto found = gAttributeBuff.techEquipList.find(position);
  return found == gAttributeBuff.techEquipList.end() ? firstChipLevel : std::max(found->second, firstChipLevel);
}

void RequestEquipChipUp(int64_t position, Action onDone) {
  const ct_equip_chip* chip = GetEquipChipCfg(position, GetTechEquipLevelByPos(position));
  // The price must be read before sending, because the reply raises the stored level and the table
  // would then give the cost of the next upgrade. The callback keeps its own copy.
  const std::vector<Amount> price = SplitItemRewards(chip ? chip->cost_item : "");
  SendOnce(Protocol1302{.pos = position}, [=](const Protocol1302Reply& reply) {
    if (reply.equipment) StoreChips(gAttributeBuff.techEquipList, {*reply.equipment});
    SpendPrice(price);
    if (onDone) onDone();
  });
}

void AttributeHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  switch (message.id) {
    // Message 21183 is merged into the stored benefits, so those of an earlier session would
    // remain if the login did not clear them.
    case loginBegins: return gAttributeBuff.alncBenefits.clear();
    case playerSummary: return StoreChips(gAttributeBuff.techEquipList, message.As<Message11101>().techEquipList);
    case visitedBonuses: return StoreVisitedBonuses(message.As<Message11122>());
    case benefitsChanged: return StoreBenefits(gAttributeBuff.alncBenefits, message.As<Message21183>().alncBenefits);
    default: return;
  }
}

}  // namespace game
