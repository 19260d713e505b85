/*
 * Shows the stats of a building, a unit or a support weapon, or what an upgrade changes in them,
 * as texts with a button that explains each. ListStats is the common start: it reads the listed
 * kinds as ids, looks up their values at this level and, for an upgrade, at the next, and leaves
 * out what the upgrade of a building does not raise. FormatStat then turns the numbers into texts,
 * and WriteStat puts them into the labels that the layout names. The three public functions differ
 * in how they place the results and in whose bonuses they ask for.
 */
#include "shared/icons/info_items.h"
#include "core/config_model_group.h"
#include "core/rounding.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "host/data_army.h"
#include "host/globle_func.h"
#include "records/army/data_elite_army.h"
#include "records/player/object_stats.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

using namespace host::ENUM_INFOTIP_TYPE;

// The numbers

struct Stat {
  // Decides the format in FormatStat, the key of the name and the tip behind the button.
  int64_t infoId;
  double curNum;
  double nextNum = 0;     // of an upgrade
  double buffAddNum = 0;  // otherwise

  // Rounds after subtracting, so 10.6 to 12.4 gains 1, although the two values rounded by
  // themselves are 2 apart. It means something only for an upgrade, as nextNum is not filled
  // otherwise.
  int64_t Gain() const { return static_cast<int64_t>(RoundDown(nextNum - curNum)); }
  /// What the upgrade gives the player, not what the thing has.
  bool IsExperience() const {
    return infoId == INFOTIP_BUILD_EXP || infoId == INFOTIP_UNIT_EXP || infoId == INFOTIP_BULLET_EXP;
  }
};

EntityKind KindOf(const InfoItems& items) {
  return static_cast<EntityKind>(host::DataNation::GetTypeByGroupID(items.groupId));
}

/// "kind|kind"; "" for what has no row.
std::string ListedKinds(const InfoItems& items) {
  const auto read = [&](const std::optional<host::Row>& row) {
    // An upgrade reads another column, so it can list other kinds, or the same ones in another
    // order.
    return row ? row->strValue(items.isUpgrade ? "level_info" : "content_info") : "";
  };
  switch (KindOf(items)) {
    case EntityKind::Army: return read(host::DataArmy::GetArmyDataByGroupID(items.groupId, items.nation, items.level));
    case EntityKind::Building:
      // The id of a super weapon goes before the group: with one set, the building's own row is
      // not read.
      if (items.sWeaponId > 0) return read(host::DataBuilding::getSuperWeaponSetById(items.sWeaponId));
      return read(host::DataBuilding::GetBuildingDataByGroupID(items.groupId, items.nation, items.level));
    case EntityKind::SupportWeapon:
      return read(host::DataSupportWeapon::GetWeaponDataByGroupID(items.groupId, items.nation, items.level));
    // This case declares a variable without braces, which compiles only while it is the last one.
    // A case added below it would jump past the initialisation.
    case EntityKind::EliteArmy:
      const std::optional<EntityData> elite = GetEntityDataModel(items.groupId, items.nation);
      if (elite) return std::string(items.isUpgrade ? elite->level_info : elite->content_info);
  }
  return "";
}

/// The stats at that level: at least those of these kinds that the thing has.
host::Stats StatsAt(const InfoItems& items, int64_t level, const std::vector<int64_t>& infoIds) {
  const EntityKind kind = KindOf(items);
  // Support weapons and buildings hand over their whole set of stats, so infoIds matters only to
  // the armies below, which are asked for one kind at a time.
  if (kind == EntityKind::SupportWeapon) {
    return host::DataSupportWeapon::getWeaponInfoData(items.groupId, items.nation, level);
  }
  if (kind == EntityKind::Building) {
    return host::DataBuilding::getBuildingInfoData(items.groupId, items.nation, level, items.shape, items.sWeaponId,
                                                   items.buildingId);
  }
  host::Stats stats;
  for (const int64_t infoId : infoIds) {
    stats[infoId] = kind == EntityKind::EliteArmy
                        ? GetEliteArmyDataByInfoIndex(items.groupId, level, infoId, items.eliteArmyIsUnlock)
                        : host::DataArmy::getArmyDataByInfoIndex(items.groupId, level, infoId);
  }
  return stats;
}

// The general bonus is worked out from curNum, so the stat must have its current value by now. An
// elite army adds its own bonus on top, but only once the player has unlocked it.
double BonusOf(const InfoItems& items, const Stat& stat, ObjectKind bonuses) {
  const bool isOwnElite = KindOf(items) == EntityKind::EliteArmy && items.eliteArmyIsUnlock;
  return static_cast<double>(getBuildOrArmyInfoBuff(stat.curNum, stat.infoId, bonuses)) +
         (isOwnElite ? GetEliteArmyInfoBonus(items.groupId, items.level, stat.infoId) : 0);
}

// Keeps the order in which the kinds are listed, which becomes the order on the screen.
std::vector<Stat> ListStats(const InfoItems& items, ObjectKind bonuses) {
  const std::vector<int64_t> infoIds = ParseNumbers(ListedKinds(items), '|');
  if (infoIds.empty()) return {};
  host::Stats current = StatsAt(items, items.level, infoIds);
  host::Stats next = items.isUpgrade ? StatsAt(items, items.level + 1, infoIds) : host::Stats();
  // In the upgrade of a building, a stat that goes from 100 to 101 is listed, and one that stays
  // at 100 or falls is not. Experience is exempt, because it is a reward of the upgrade and not a
  // value to compare.
  const bool listsOnlyGains = items.isUpgrade && KindOf(items) == EntityKind::Building;
  std::vector<Stat> stats;
  for (const int64_t infoId : infoIds) {
    Stat stat{infoId, current[infoId], next[infoId]};
    // Stays 0 for an upgrade, which ShowInfoRows relies on when it looks for bonuses.
    if (!items.isUpgrade) stat.buffAddNum = BonusOf(items, stat, bonuses);
    if (!listsOnlyGains || stat.Gain() >= 1 || stat.IsExperience()) stats.push_back(stat);
  }
  return stats;
}

// The texts

struct StatTexts {
  // WriteStat uses the addition for an upgrade only; otherwise the bonus stands in its place.
  std::string value, addition;
};

// Turns hours into whole seconds for the host's format: 1.5 hours become 5400 seconds.
std::string HoursText(double hours) {
  constexpr double secondsPerHour = seconds(1h).count();
  return host::StringFunc::formateRestTime(static_cast<int64_t>(RoundDown(hours * secondsPerHour)));
}

/// The value and what the next level adds to it.
StatTexts FormatStat(const Stat& stat) {
  using host::DataArmy::GetGunRangeStr, host::DataArmy::GetSpeedStr;
  // Experience has no current value to show, so what the next level gives becomes the value
  // itself: 120 reads "+120".
  if (stat.IsExperience()) return {"+" + TextOf(RoundDown(stat.nextNum)), ""};
  const std::string value = host::GlobleFunc::FormatThousand(static_cast<int64_t>(RoundDown(stat.curNum)));
  const std::string gain = stat.Gain() > 0 ? fmt::format("+{}", stat.Gain()) : "";
  switch (stat.infoId) {
    // Takes curNum itself instead of the rounded text, so a duration of 2.5 seconds does not turn
    // into 2.
    case INFOTIP_BULLET_TIMECONTINUE: return {TextOf(stat.curNum) + tr("loc_second"), gain + tr("loc_second")};
    case INFOTIP_UNIT_TRAINTIME:
    case INFO_BUILDING_BLAST_KEEP_TIME:
    case INFOTIP_BUILD_TIME_INTERVAL:
    case INFOTIP_BUILD_FIRST_OUT_ARMY_TIME: return {value + tr("loc_second"), gain + tr("loc_second")};
    case INFOTIP_BUILD_PROTECTED:
    case INFOTIP_STAY_ARMY_GROUP_RESOUCE: return {value + "%", gain + "%"};
    // Speeds and ranges go through the host's own texts, which cannot be subtracted. The addition
    // is therefore the text of the next level, not of the gain.
    case INFOTIP_UNIT_MOVESPEED: return {GetSpeedStr(stat.curNum), GetSpeedStr(stat.nextNum)};
    case INFOTIP_BULLET_FIRERANGE:
    case INFOTIP_BULLET_FIRERANGE_MINI: return {GetGunRangeStr(stat.curNum), GetGunRangeStr(stat.nextNum)};
    case INFO_BUILDING_DURING_TIME: return {HoursText(stat.curNum), HoursText(static_cast<double>(stat.Gain()))};
    default: return {value, gain};
  }
}

// Adds the plus sign only, since a negative number brings its own minus: 5 gives "+5", -5 gives
// "-5" and 0 nothing.
std::string BonusText(double bonus) { return bonus == 0 ? "" : (bonus > 0 ? "+" : "") + TextOf(bonus); }

// The rows

struct StatLabels {
  std::string_view name, value, addition;
};

void WriteStat(const View& row, const StatLabels& labels, const Stat& stat, bool isUpgrade) {
  const StatTexts texts = FormatStat(stat);
  row.Text(labels.name, tr(host::DataArmy::getInfoKeyByID(stat.infoId)));
  row.Text(labels.value, texts.value);
  row.Text(labels.addition, isUpgrade ? texts.addition : BonusText(stat.buffAddNum));
}

// Captures the id alone, because the button lives on after the Stat and the list it came from.
OnTap Explain(const Stat& stat) {
  return [infoId = stat.infoId](const Button& button) { ShowInfoTips(button.view.Parent(), infoId); };
}

// Slots count from 1, and the same number joins the texts of a stat to its button.
void DrawSlot(const Row& panel, int64_t slot, const Stat& stat, bool isUpgrade) {
  WriteStat(panel.At("info_anim", slot), {"icon_name", "number_label", "add_label"}, stat, isUpgrade);
  panel.At("info_btn", slot).OnButton("queren", Explain(stat));
}

/// The buttons of stats need no window: they last as long as their nodes.
Row WithButtons(const View& view) { return {view, std::nullopt}; }

}  // namespace

void ShowInfoSlots(const View& panel, const InfoItems& items) {
  const std::vector<Stat> stats = ListStats(items, ObjectKind::Army);
  // The animation is named after the number of stats: three of them play "3". The layout needs one
  // for each number that can occur.
  panel.Play("", TextOf(stats.size()));
  for (int64_t slot = 1; const Stat& stat : stats) DrawSlot(WithButtons(panel), slot++, stat, items.isUpgrade);
}

void ShowInfoList(const Row& panel, const InfoItems& items) {
  constexpr ListLayout layout{.row = "addition_info_icon_specifics_btn.ani", .rowHeight = 28, .keepsPlace = true};
  // Copies the flag instead of referring to items, so the list can call this after ShowInfoList
  // has returned.
  const auto draw = [isUpgrade = items.isUpgrade](const Stat& stat, const Row& row) {
    row.Play("", "Animation");
    // Each row of the list is a layout of its own with a single slot, hence the fixed 1.
    DrawSlot(row, 1, stat, isUpgrade);
  };
  panel.ShowList("", layout, ListStats(items, ObjectKind::Army), draw);
}

void ShowInfoRows(const View& panel, const InfoItems& items) {
  constexpr double rowHeight = 16;
  const std::vector<Stat> stats = ListStats(items, ObjectKind::Building);
  const bool hasBonus = std::ranges::any_of(stats, [](const Stat& stat) { return stat.buffAddNum != 0; });
  // Centres the rows around 0. Three rows start at (3 - 1) * 16 / 2 = 16 and stand at 16, 0 and
  // -16; with a bonus they start at 24, half a row higher.
  double y = (std::ssize(stats) - (hasBonus ? 0 : 1)) * rowHeight / 2;
  // The rows are added anew on each call, so those of the last call have to go first or they would
  // pile up.
  panel.Node().removeAllChildren();
  for (const Stat& stat : stats) {
    const Row row = WithButtons(panel.Add("", "ui_leveup_rescouce_new_button.ani"));
    WriteStat(row.At("resAnim"), {"nameLabel", "prop1NumLabel", "prop1AddLabel"}, stat, items.isUpgrade);
    row.OnButton(anyButton, Explain(stat));
    row.Place("", {0, y});
    y -= rowHeight;
  }
}

}  // namespace game
