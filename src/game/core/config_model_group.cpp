/*
 * Finds the data of an army, building, support weapon or elite army from a model group, a nation
 * and a level. The group has a first data id for each nation; the level is added to it, and the
 * group's type tells which table holds the result. Rows of the four tables are copied into one
 * common EntityData, so callers need not tell them apart. Nations are numbered from 1 in the order
 * of the `nations` array.
 */
#include "core/config_model_group.h"
#include "core/config_data_model.h"
#include "core/logger.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_new_elite_army.h"
#include "tables/ct_new_weapon.h"

namespace game {
namespace {

using Group = ct_country_model;

/// A nation's name, and the columns of a group that are named after it.
struct Nation {
  std::string_view name;
  // A pointer to a column, not a value: `group->*dataId` reads this nation's id from whichever
  // group is at hand.
  int64_t Group::* dataId;
  int64_t Group::* armyCountryId;
};
// The position is the nation's number: "usa" is 1, "chn" 6 and "other" 8. Reordering the entries
// would change what stored or passed numbers mean, so a new one belongs at the end.
constexpr Nation nations[]{
    {"usa", &Group::usa_data_id, &Group::usa_army_country_id},
    {"deu", &Group::deu_data_id, &Group::deu_army_country_id},
    {"eng", &Group::eng_data_id, &Group::eng_army_country_id},
    {"jap", &Group::jap_data_id, &Group::jap_army_country_id},
    {"sov", &Group::sov_data_id, &Group::sov_army_country_id},
    {"chn", &Group::chn_data_id, &Group::chn_army_country_id},
    {"me", &Group::me_data_id, &Group::me_army_country_id},
    {"other", &Group::other_data_id, &Group::other_army_country_id},
};

// These groups have an entity id for each nation.
constexpr int64_t firstNationalGroup = 510;
// Included in the range.
constexpr int64_t lastNationalGroup = 512;

// Buildings of this type and above are left out of the craftable list.
constexpr int64_t firstUnlistedBuildingType = 4;
constexpr const char* noBuilding = "#Error#";

bool IsNation(int64_t nation) { return nation >= 1 && nation <= std::ssize(nations); }

const Nation& NationAt(int64_t nation) {
  if (!IsNation(nation)) logger::error("there is no nation {}", nation);
  return nations[nation - 1];
}

// One template serves all four tables although their columns differ. The fields above the checks
// must exist in each row type; an optional one is copied only if the type has it and otherwise
// keeps its default. A null row gives no entity.
template <class Row> std::optional<EntityData> ReadEntity(EntityKind kind, const Row* row) {
  if (!row) return std::nullopt;
  EntityData entity{.kind = kind,
                    .id = row->id,
                    .namekey = row->namekey,
                    .content_info = row->content_info,
                    .level_info = row->level_info,
                    .levelup_time = seconds(row->levelup_time)};
  if constexpr (requires { row->note; }) entity.note = row->note;
  if constexpr (requires { row->icon; }) entity.icon = row->icon;
  if constexpr (requires { row->model_icon; }) entity.model_icon = row->model_icon;
  if constexpr (requires { row->cost_item; }) entity.cost_item = row->cost_item;
  if constexpr (requires { row->cost_res; }) entity.cost_res = row->cost_res;
  if constexpr (requires { row->population; }) entity.population = row->population;
  return entity;
}

}  // namespace

std::optional<EntityData> GetEntityDataModel(int64_t groupId, int64_t nation, int64_t level) {
  const Group* group = Table<Group>().row(groupId);
  if (!group) return std::nullopt;
  const int64_t id = GetEntityDataModelId(groupId, nation, level);
  // The same id could exist in several tables, so the type of the group has to choose which one is
  // asked.
  switch (const auto kind = static_cast<EntityKind>(group->type)) {
    case EntityKind::Army: return ReadEntity(kind, GetArmyEntityDataModel(id));
    case EntityKind::Building: return ReadEntity(kind, GetBuildingEntityDataModel(id));
    case EntityKind::SupportWeapon: return ReadEntity(kind, GetSupportWeaponEntityDataModel(id));
    case EntityKind::EliteArmy: return ReadEntity(kind, GetEliteArmyEntityDataModel(id));
  }
  return std::nullopt;  // a kind without a table
}

std::string GetEntityNameKey(int64_t groupId, int64_t nation) {
  const std::optional<EntityData> entity = GetEntityDataModel(groupId, nation);
  if (!entity) return "";
  const std::vector<std::string> byNation = split(entity->namekey, "|");
  // The key holds either one name for all or one for each nation. From "a|b|c" nation 2 gets "b",
  // while nation 5 is past the end and falls back to "a".
  return byNation[nation <= std::ssize(byNation) ? nation - 1 : 0];
}

int64_t GetEntityDataModelId(int64_t groupId, int64_t nation, int64_t level) {
  const Group* group = Table<Group>().row(groupId);
  // Levels count from 1 and have consecutive ids: with a first id of 1000, level 3 is 1002. An
  // unknown group gives 0.
  return group ? group->*NationAt(nation).dataId + level - 1 : 0;
}

int64_t GetEntityDataArmyCountryId(int64_t groupId, int64_t nation) {
  return Table<Group>().at(groupId).*NationAt(nation).armyCountryId;
}

std::string GetEntityId(int64_t groupId, int64_t nation) {
  const std::string& entityId = Table<Group>().at(groupId).entity_id;
  // Outside groups 510 to 512 the id is the same for all nations and is returned whole.
  if (groupId < firstNationalGroup || groupId > lastNationalGroup) return entityId;
  const std::vector<std::string> byNation = split(entityId, "|");
  // Unlike the name key, a nation without a part of its own gets an empty text here, not the first
  // part.
  return nation >= 1 && nation <= std::ssize(byNation) ? byNation[nation - 1] : "";
}

// Asking IsNation first lets an unknown number give an empty name without logging an error.
std::string_view GetNationName(int64_t nation) { return IsNation(nation) ? NationAt(nation).name : ""; }

std::vector<int64_t> GetCraftableBuildingModelGroupIds(int64_t nation) {
  // The column is chosen once and then read from each group in the loop.
  const auto dataId = NationAt(nation).dataId;
  std::vector<int64_t> groupIds;
  for (const Group* group : Table<Group>().rows(&Group::type, EntityKind::Building)) {
    // The nation's first data id stands for the whole group, so the type and sequence of that row
    // decide whether the group is listed.
    const ct_new_buildings* building = GetBuildingEntityDataModel(group->*dataId);
    // A negative sequence keeps a building off the list, as does a missing row.
    if (building && building->type < firstUnlistedBuildingType && building->sequence >= 0)
      groupIds.push_back(group->id);
  }
  return groupIds;
}

// A missing building yields a visible placeholder, which is not passed through translation.
std::string GetBuildingName(const ct_new_buildings* building) { return building ? tr(building->namekey) : noBuilding; }
std::string GetBuildingNote(const ct_new_buildings* building) {
  return building ? tr(building->function_note) : noBuilding;
}

}  // namespace game
