/// The models of the nations, their rows and their stats.
#include "host/small/models.h"
#include <cmath>
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "host/small/player.h"

namespace host {
namespace {
using namespace ENUM_COUNTRY_GID_GROUP;
using namespace ENUM_INFOTIP_TYPE;
using small::player;

constexpr std::string_view nationNames[] = {"usa", "deu", "eng", "jap", "sov", "chn", "me", "other"};

std::string_view TableOfLevels(int64_t groupKind) {
  switch (groupKind) {
    case COUNTRY_GID_GROUP_ARMY: return "ct_new_army";
    case COUNTRY_GID_GROUP_BUILDING: return "ct_new_buildings";
    case COUNTRY_GID_GROUP_SUPPORTWEAPON: return "ct_new_weapon";
    case COUNTRY_GID_GROUP_ELITE_ARMY: return "ct_new_elite_army";
    // FindRow takes an empty name as "no table", so an unknown kind ends in no row.
    default: return "";
  }
}

/// The nation's cell of a model, such as "usa_data_id"; 0 for an unknown model or nation.
int64_t CellOfNation(int64_t modelId, int64_t nation, std::string_view ending) {
  // The column is put together from the nation's name and the ending: nation 2 with "_data_id"
  // reads "deu_data_id".
  const auto model = DataNation::GetGroupDataByGroupID(modelId);
  const std::string name = DataNation::GetNationName(nation);
  return model && !name.empty() ? model->intValue(fmt::format("{}{}", name, ending)) : 0;
}

/// A "namekey" may hold one key for each nation.
std::string NameKey(const std::optional<Row>& row, int64_t nation) {
  const std::string cell = row ? row->strValue("namekey") : "";
  // The pieces are views into `cell`, which therefore has to live until the chosen one has been
  // copied into the result.
  const auto keys = small::Split(cell, '|');
  if (keys.empty()) return "";
  // Nations count from 1. With "a|b", nation 2 gets "b", while nation 5 falls back to "a".
  return std::string(nation >= 1 && nation <= std::ssize(keys) ? keys[static_cast<size_t>(nation - 1)] : keys.front());
}

double DamagePerSecond(const Row& row) {
  // One round of attack lasts the interval plus the cooldown, and negative cells count as 0. With
  // atk -20, atk_count 3, atk_speed 0.5 and cd 1.5 the result is 20 * 3 / 2 = 30. A period of 0
  // gives 0 instead of a division by zero.
  const double period = std::max(row.doubleValue("atk_speed"), 0.0) + std::max(row.doubleValue("cd"), 0.0);
  return period > 0 ? std::abs(row.doubleValue("atk")) * std::max(row.doubleValue("atk_count"), 0.0) / period : 0;
}

/// A building or a troop, as the game layer's callbacks for stats want it named.
struct Fighter {
  static constexpr int64_t building = 1, troop = 2;
  int64_t objectKind;
  Row row;
  bool isShape = false;  // the row is one of ct_trans
  int64_t modelId = 0, buildingId = 0;
};

/// The game layer adds what heroes give; where it has no answer, the row's own values stand.
void AddFightingStats(Stats& stats, const Fighter& fighter) {
  const Row& row = fighter.row;
  const auto add = [&](int64_t kind, double own) {
    const int64_t answer =
        small::Call("getBuildOrArmyInfoBase", GameScriptHandler::getBuildOrArmyInfoBase, row.intValue("id"),
                    fighter.objectKind, fighter.isShape, kind, fighter.buildingId, fighter.modelId);
    // try_emplace leaves a stat alone that is already present, so values from ct_host_stat win
    // over both the game layer's answer and the row. An answer of 0 or less counts as none.
    stats.try_emplace(kind, answer > 0 ? static_cast<double>(answer) : own);
  };
  add(fighter.objectKind == Fighter::building ? INFOTIP_BUILD_HP : INFOTIP_UNIT_HP, row.doubleValue("hp"));
  // The sign of "atk" tells healing from damage: -20 lists a strength of 20, with the rate under
  // the healing kind. With 0 neither stat is added.
  if (const double attack = row.doubleValue("atk"); attack != 0) {
    add(INFOTIP_BULLET_DAMAGE, std::abs(attack));
    // Rows of ct_trans carry a "dps" of their own; for other rows the rate is calculated.
    add(attack < 0 ? INFOTIP_BULLET_PERSECOND_HEAL : INFOTIP_BULLET_PERSECOND_DAMAGE,
        fighter.isShape ? std::abs(row.doubleValue("dps")) : DamagePerSecond(row));
  }
}

void AddPower(Stats& stats, const Fighter& fighter) {
  const int64_t power =
      small::Call("getBuildOrArmyFight", GameScriptHandler::getBuildOrArmyFight, fighter.row.intValue("id"),
                  fighter.objectKind, fighter.buildingId, fighter.modelId);
  // The row has no value to fall back on here, so without a positive answer the stat stays absent
  // and StatOf reads it as 0.
  if (power > 0) stats.try_emplace(INFO_BUILD_OR_ARMY_FIGHT, static_cast<double>(power));
}

std::optional<Row> ShapeRow(int64_t modelId, int64_t shape, int64_t level) {
  if (modelId != ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ArmyGroup) return {};
  // Shapes are found by type and level rather than by id, hence the search through the whole
  // table.
  for (const Row& row : small::RowsOf("ct_trans")) {
    if (row.intValue("type") == shape && row.intValue("level") == level) return row;
  }
  return {};
}

std::string Translate(std::string_view key, double number) {
  return GameScriptHandler::translate(key, {fmt::format("{}", number)});
}

std::string ShapeText(std::string_view kind, int64_t shape) {
  return GameScriptHandler::translate(fmt::format("loc_shape_{}_{}", kind, shape), {});
}

}  // namespace

namespace small {

std::optional<Row> FindRow(std::string_view table, int64_t id) {
  const auto found = table.empty() ? nullptr : TD::getTable(table);
  return found ? found->row(id) : std::nullopt;
}

std::vector<Row> RowsOf(std::string_view table) {
  std::vector<Row> rows;
  const auto found = TD::getTable(table);
  // The test of `found` in the loop's condition makes a missing table give an empty list.
  for (int64_t position = 0; found && position < found->rowCount(); ++position) rows.push_back(found->rowAt(position));
  return rows;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  while (!text.empty()) {
    pieces.push_back(text.substr(0, text.find(separator)));
    // This drops the piece and its separator; the minimum guards the last piece, which has no
    // separator after it. An empty piece in the middle is kept, one at the end is not: "a||b"
    // gives "a", "" and "b", but "a|" gives just "a".
    text.remove_prefix(std::min(pieces.back().size() + 1, text.size()));
  }
  return pieces;
}

std::optional<Row> LevelRow(int64_t groupKind, int64_t modelId, int64_t nation, int64_t level) {
  const int64_t first = CellOfNation(modelId, nation, "_data_id");
  // A cell of 0 means that the model or nation is unknown. The comparison of kinds keeps an id
  // from being looked up in the table of another kind, where it would name an unrelated row.
  if (first <= 0 || level < 1 || DataNation::GetTypeByGroupID(modelId) != groupKind) return {};
  // The levels of a model have consecutive ids: when level 1 is row 2001, level 3 is row 2003.
  // Nothing here tells where the model's rows end; MaxLevel works that out.
  return FindRow(TableOfLevels(groupKind), first + level - 1);
}

std::optional<Row> OwnLevelRow(int64_t modelId, int64_t level) {
  return LevelRow(DataNation::GetTypeByGroupID(modelId), modelId, player.nation, level);
}

/// No column says it: a model's rows end at a gap, or where those of another model or nation begin.
int64_t MaxLevel(int64_t modelId) {
  const int64_t first = CellOfNation(modelId, player.nation, "_data_id");
  const int64_t groupKind = DataNation::GetTypeByGroupID(modelId);
  // Without a later neighbour this limit stays, and only a gap in the ids ends the count.
  int64_t end = std::numeric_limits<int64_t>::max();
  for (const Row& model : RowsOf("ct_country_model")) {
    // Models of another kind have their rows in another table, so their ids say nothing about this
    // one.
    if (model.intValue("type") != groupKind) continue;
    for (const std::string_view nation : nationNames) {
      // Only ids above the model's own first row can limit it, which also skips its own cell and
      // empty ones. With a first row of 2001 and others at 1001, 2031 and 2061, `end` becomes
      // 2031, so there can be at most 30 levels.
      if (const int64_t other = model.intValue(fmt::format("{}_data_id", nation)); other > first) {
        end = std::min(end, other);
      }
    }
  }
  // Level + 1 has the id first + level, which must lie below `end` and exist. For an unknown model
  // the first lookup already fails, and the result is 0.
  int64_t level = 0;
  while (first + level < end && OwnLevelRow(modelId, level + 1)) ++level;
  return level;
}

// The column counts seconds, so 30 becomes 30000 milliseconds.
std::chrono::milliseconds TimeToReach(const Row& level) { return std::chrono::seconds(level.intValue("levelup_time")); }

Stats ListedStats(int64_t modelId, int64_t level) {
  std::vector<Row> rows = RowsOf("ct_host_stat");
  std::erase_if(rows,
                [&](const Row& row) { return row.intValue("model_id") != modelId || row.intValue("level") > level; });
  // Ascending order lets higher levels overwrite lower ones in the loop below. If a kind has rows
  // for levels 1 and 5, level 4 gets the first and level 7 the second. Among rows of the same
  // level the later one in the table wins.
  std::ranges::stable_sort(rows, {}, [](const Row& row) { return row.intValue("level"); });
  Stats stats;
  for (const Row& row : rows) stats[row.intValue("kind")] = row.doubleValue("value");
  return stats;
}

double StatOf(const Stats& stats, int64_t infoKind) {
  const auto found = stats.find(infoKind);
  return found == stats.end() ? 0 : found->second;
}

}  // namespace small

namespace DataNation {

std::string GetNationName(int64_t nation) {
  // Nation 1 is "usa". Numbers out of range give an empty name, which CellOfNation takes as an
  // unknown nation.
  return nation >= 1 && nation <= std::ssize(nationNames) ? std::string(nationNames[nation - 1]) : "";
}

int64_t GetTypeByGroupID(int64_t modelId) {
  const auto model = GetGroupDataByGroupID(modelId);
  return model ? model->intValue("type") : 0;
}

std::vector<int64_t> GetGroupDataIDsByType(int64_t groupKind) {
  std::vector<int64_t> ids;
  for (const Row& model : small::RowsOf("ct_country_model")) {
    if (model.intValue("type") == groupKind) ids.push_back(model.intValue("id"));
  }
  return ids;
}

std::optional<Row> GetGroupDataByGroupID(int64_t modelId) { return small::FindRow("ct_country_model", modelId); }

std::optional<Row> GetConuntryDataByGroupId(int64_t modelId, int64_t nation) {
  // The nation's own row for the troop is preferred; a model without one gets the row of its first
  // level, whatever its kind.
  const auto shown = DataArmy::GetArmyCountryData(modelId, nation);
  return shown ? shown : small::LevelRow(GetTypeByGroupID(modelId), modelId, nation, 1);
}

}  // namespace DataNation

namespace DataArmy {

std::optional<Row> GetArmyDataByGroupID(int64_t modelId, int64_t nation, int64_t level) {
  return small::LevelRow(COUNTRY_GID_GROUP_ARMY, modelId, nation, level);
}

std::optional<Row> GetSelfArmyDataByGroupID(int64_t modelId, int64_t level) {
  return GetArmyDataByGroupID(modelId, player.nation, level);
}

std::optional<Row> GetArmyCountryData(int64_t modelId, int64_t nation) {
  return small::FindRow("ct_new_army_country", CellOfNation(modelId, nation, "_army_country_id"));
}

double getArmyDataByInfoIndex(int64_t modelId, int64_t level, int64_t infoKind) {
  Stats stats = small::ListedStats(modelId, level);
  // These defaults come after the listed stats, so they fill in only what the table leaves out.
  stats.try_emplace(INFOTIP_UNIT_PERSONSIZE, 1);
  stats.try_emplace(INFOTIP_UNIT_TRAINTIME, 1);
  // The game layer is called only if the wanted stat is still missing; a listed or default value
  // is returned without any callback.
  if (const auto row = GetSelfArmyDataByGroupID(modelId, level); row && !stats.contains(infoKind)) {
    // The ids of model and building stay 0 for a troop, so the callbacks must identify it by its
    // row.
    const Fighter troop{.objectKind = Fighter::troop, .row = *row};
    AddFightingStats(stats, troop);
    AddPower(stats, troop);
  }
  return small::StatOf(stats, infoKind);
}

std::string getInfoKeyByID(int64_t infoKind) { return fmt::format("loc_info_{}", infoKind); }
std::string GetSpeedStr(double speed) { return Translate("loc_info_speed", speed); }
std::string GetGunRangeStr(double range) { return Translate("loc_info_range", range); }

}  // namespace DataArmy

std::optional<Row> DataSupportWeapon::GetWeaponDataByGroupID(int64_t modelId, int64_t nation, int64_t level) {
  return small::LevelRow(COUNTRY_GID_GROUP_SUPPORTWEAPON, modelId, nation, level);
}

Stats DataSupportWeapon::getWeaponInfoData(int64_t modelId, int64_t /*nation*/, int64_t level) {
  return small::ListedStats(modelId, level);
}

std::string DataArmyGroup::GetShapeName(int64_t shape) { return ShapeText("name", shape); }
std::string DataArmyGroup::GetShapeDesc(int64_t shape) { return ShapeText("desc", shape); }
std::string DataArmyGroup::GetShapeDetailDesc(int64_t shape) { return ShapeText("detail", shape); }
std::string DataArmyGroup::GetShapeAnimName(int64_t shape, int64_t nation) {
  return fmt::format("shape_{}_{}.ani", shape, DataNation::GetNationName(nation));
}

namespace DataBuilding {

std::optional<Row> GetBuildingDataByGroupID(int64_t modelId, int64_t nation, int64_t level) {
  return small::LevelRow(COUNTRY_GID_GROUP_BUILDING, modelId, nation, level);
}

std::optional<Row> GetSelfBuildingDataByGroupID(int64_t modelId, int64_t level) {
  return GetBuildingDataByGroupID(modelId, player.nation, level);
}

std::optional<Row> getSuperWeaponSetById(int64_t superWeaponId) {
  return small::FindRow("ct_superweapon", superWeaponId);
}

int64_t getBuildingMaxLevel(int64_t modelId) { return small::MaxLevel(modelId); }

bool isBuildingLevelByTechLevel(int64_t modelId) {
  const auto row = GetSelfBuildingDataByGroupID(modelId, 1);
  // The land mine counts by its id even if it has no row; other models count by the subtype in
  // their first level's row.
  return modelId == ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Landmine ||
         (row && row->intValue("sub_type") == ENUM_BUILDING_SUBTYPE::EBS_MINE);
}

std::string GetBuildingName(int64_t modelId) {
  // What comes back is a key for translation, not yet a text. An empty key is not passed to the
  // translator.
  const std::string key = getObstacleName(modelId, player.nation);
  return key.empty() ? "" : GameScriptHandler::translate(key, {});
}

std::string getObstacleName(int64_t modelId, int64_t nation) {
  return NameKey(GetBuildingDataByGroupID(modelId, nation), nation);
}

Stats getBuildingInfoData(int64_t modelId, int64_t nation, int64_t level, int64_t shape, int64_t /*superWeaponId*/,
                          int64_t buildingId) {
  Stats stats = small::ListedStats(modelId, level);
  if (const auto row = GetBuildingDataByGroupID(modelId, nation, level)) {
    const auto shapeRow = ShapeRow(modelId, shape, level);
    // In a shape with a row of its own, that row replaces the building's for health and attack.
    // The power below is still asked for with the building's row.
    AddFightingStats(stats, {Fighter::building, shapeRow.value_or(*row), shapeRow.has_value(), modelId, buildingId});
    AddPower(stats, {Fighter::building, *row, false, modelId, buildingId});
  }
  // Each stat is also stored under its kind less INFOTIP_BASE, so callers can use either number.
  // The loop runs over a copy because it adds entries to `stats` itself.
  for (const auto& [kind, value] : Stats(stats)) stats[kind - INFOTIP_BASE] = value;
  return stats;
}

int64_t getResourceBuildingOutputType(int64_t modelId) {
  using namespace ENUM_RSOURCE_PROP_TYPE;
  // The first level's hourly output tells the resource. If several are listed, the first in the
  // order gold, wood, oil, iron is taken; if none is, the result is 0.
  const Stats stats = small::ListedStats(modelId, 1);
  if (stats.contains(INFOTIP_BUILD_PERHOUR_GOLD)) return RESOURCE_PROP_TYPE_GOLD;
  if (stats.contains(INFOTIP_BUILD_PERHOUR_WOOD)) return RESOURCE_PROP_TYPE_WOOD;
  if (stats.contains(INFOTIP_BUILD_PERHOUR_OIL)) return RESOURCE_PROP_TYPE_OIL;
  return stats.contains(INFOTIP_BUILD_PERHOUR_IRON) ? RESOURCE_PROP_TYPE_IRON : 0;
}

}  // namespace DataBuilding
}  // namespace host
