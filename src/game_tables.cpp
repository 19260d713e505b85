/*
 * Fills the host's table store and has its tables indexed, driven by the constant lists below.
 * OnGameReloadTable reads descriptors, the game library and the texts first and then loads the
 * tables of the first list; BuildTableIndexes goes through the other lists when the loading after
 * a login begins. Nearly all of this work runs guarded under the name of its table, so one that
 * fails does not keep the next from loading.
 */
#include "game_tables.h"
#include "core/crash_report.h"
#include "core/guard.h"
#include "core/network.h"
#include "core/tables.h"
#include "host/data_local.h"
#include "host/files.h"
#include "host/logger.h"
#include "host/platform.h"
#include "host/td.h"
#include "records/player/data_player.h"
#include "shared/icons/config_show_model.h"

namespace game {
namespace {

struct Preload {
  std::string_view table;
  // The column by which the host keys the rows. Left empty, it is handed on empty; of the rows
  // below, only ct_animation_data names one.
  std::string_view keyColumn = {};
};
constexpr Preload preloads[]{
    {"ct_info"},
    {"ct_map_entity"},
    {"ct_player_level"},
    {"ct_prop"},
    {"ct_tips"},
    {"ct_formation_data"},
    {"ct_animation_data", "animation"},
    {"ct_mail"},
    {"ct_achievement"},
    {"ct_new_army"},
    {"ct_new_buff"},
    {"ct_new_buildings"},
    {"ct_new_skill"},
    {"ct_new_weapon"},
    {"ct_new_army_country"},
    {"ct_country_model"},
    {"ct_player_name"},
    {"ct_shop"},
    {"ct_hero"},
    {"ct_hero_level"},
    {"ct_hero_star"},
    {"ct_hero_stage"},
    {"ct_hero_friendship"},
    {"ct_rank"},
    {"ct_worldmap_area"},
    {"ct_worldmap_point"},
    {"ct_corps"},
    {"ct_trans"},
    {"ct_producter_list"},
    {"ct_defense"},
    {"ct_defence_tournament"},
    {"ct_superweapon"},
    {"ct_function_unlock"},
    {"ct_instance_warlord"},
    {"ct_shop_goods"},
    {"ct_push"},
};

// Field and Subid each create an index on a table of the host's store. Key creates none: it loads
// the table with the column as its key.
enum class IndexKind { Field, Subid, Key };
struct Index {
  std::string_view table;
  IndexKind kind;
  std::string_view column;
  // Read for the kind Subid alone, where it adds a second column to the index.
  std::string_view subColumn = {};
};
// A table may stand here several times, once for each index: ct_hero_collection is indexed by star
// both as Subid and as Field, and ct_rank has three rows. Tables that are not preloaded, such as
// ct_item, are fetched when their row is built.
constexpr Index indexes[]{
    {"ct_country_model", IndexKind::Field, "type"},
    {"ct_worldmap_area", IndexKind::Field, "map_entity_id"},
    {"ct_seasons_active_reward", IndexKind::Field, "season_id"},
    {"ct_seasons_rank_reward", IndexKind::Field, "season_id"},
    {"ct_daily_weekly_task", IndexKind::Field, "type"},
    {"ct_daily_weekly_activation", IndexKind::Field, "type"},
    {"ct_corps", IndexKind::Field, "Type"},
    {"ct_corps_tech", IndexKind::Field, "level"},
    {"ct_hero_star", IndexKind::Subid, "star"},
    {"ct_hero_level", IndexKind::Subid, "level"},
    {"ct_hero_stage", IndexKind::Subid, "stage"},
    {"ct_hero_friendship", IndexKind::Subid, "level"},
    {"ct_hero_collection", IndexKind::Subid, "star"},
    {"ct_hero_collection", IndexKind::Field, "star"},
    {"ct_hero_handbook", IndexKind::Field, "star_level"},
    {"ct_hero_skill_level", IndexKind::Subid, "level"},
    {"ct_hero_awake", IndexKind::Field, "hero_id"},
    {"ct_hero_equipment_addition", IndexKind::Field, "addition_bag_id"},
    {"ct_air_command", IndexKind::Subid, "stage_id"},
    {"ct_worldmap_area", IndexKind::Field, "order"},
    {"ct_item", IndexKind::Field, "item_effect"},
    {"ct_item", IndexKind::Field, "item_type"},
    {"ct_instance_warlord", IndexKind::Field, "type"},
    {"ct_shop_goods", IndexKind::Field, "shop_id"},
    {"ct_wrestle_rank_reward", IndexKind::Field, "rank_type"},
    {"ct_push", IndexKind::Field, "type_team"},
    {"ct_rank", IndexKind::Field, "rank_range"},
    {"ct_rank", IndexKind::Subid, "rank_type"},
    {"ct_rank", IndexKind::Field, "rank_type"},
    {"ct_rank_reward", IndexKind::Field, "condition"},
    {"ct_mine_rank", IndexKind::Field, "rank_type"},
    {"ct_entity_level_common", IndexKind::Subid, "entity_id", "level"},
    {"ct_entity_unit", IndexKind::Key, "entity_id"},
    {"ct_entity_elite_unit", IndexKind::Key, "entity_id"},
    {"ct_equip_elite", IndexKind::Field, "position"},
    {"ct_expedition_star_reward", IndexKind::Field, "type"},
    {"ct_expedition_information", IndexKind::Field, "type"},
    {"ct_map_entity", IndexKind::Field, "name"},
    {"ct_h3o_levels", IndexKind::Field, "name"},
    {"ct_instance_warlord", IndexKind::Field, "name"},
    {"ct_activity_corps_scrum_level", IndexKind::Field, "name"},
    {"ct_activity_corps_scrum_map", IndexKind::Field, "id"},
    {"ct_slg_resource", IndexKind::Field, "resource"},
    {"ct_slg_monster", IndexKind::Field, "map"},
    {"ct_slg_monster_assemble", IndexKind::Field, "map"},
    {"ct_activity_battle_pass_level", IndexKind::Field, "level"},
    {"ct_activity_battle_pass_level", IndexKind::Field, "activity_id"},
    {"ct_activity_battle_pass_shop", IndexKind::Field, "activity_id"},
    {"ct_recharge_goods_product", IndexKind::Subid, "goods_type", "goods_id"},
};
constexpr Index overseasIndexes[]{
    {"ct_activity_community", IndexKind::Field, "area"},
    {"ct_activity_community", IndexKind::Field, "publisher"},
};

// Writes a line to the host's log and decides nothing: the loading goes on in the same way without
// the file.
void ReportBattleConfigFile() {
  const bool exists = host::engine::Files::exists("ct_battle_config.bd");
  host::logger::print(exists ? "++++ ct_battle_config.bd is Exist" : "++++ ct_battle_config.bd is not Exist");
}

/// A damaged table is logged, and costs only those who read it.
void Load(std::string_view table, std::string_view keyColumn = {}) {
  // The table itself is not needed here, as getTable is called for its effect on the store.
  RunGuarded(table, [=] { host::TD::getTable(table, keyColumn); });
}

// The two steps belong together: a table dropped from the host's store must be followed by
// RefreshTables, so unload through this function and not through the host.
void Unload(std::string_view table) {
  host::TD::unloadTable(table);
  RefreshTables();
}

// Load alone would not do, because a table that is already in the store stays as it is.
void LoadAfresh(std::string_view table) {
  Unload(table);
  Load(table);
}

void Build(const Index& index) {
  // For ct_entity_unit this amounts to Load("ct_entity_unit", "entity_id"), which brings its own
  // guard.
  if (index.kind == IndexKind::Key) return Load(index.table, index.column);
  RunGuarded(index.table, [&] {
    const std::shared_ptr<host::Table> table = host::TD::getTable(index.table);
    // A table that the host does not have is passed over without a message from here.
    if (!table) return;
    if (index.kind == IndexKind::Field) {
      table->createFieldIndex(index.column);
    } else if (index.subColumn.empty()) {
      table->createSubidIndex(index.column);
    } else {
      // With two columns, as for ct_entity_level_common, the index is made from entity_id and
      // level together; ct_hero_star takes the branch above with star alone.
      table->createSubidIndex(index.column, index.subColumn);
    }
  });
}

}  // namespace

void OnGameReloadTable() {
  ReportClientVersion();
  ReportBattleConfigFile();
  // The descriptors come before the library and the tables, and without a guard: if this raises,
  // nothing below it is run.
  LoadSchemas();
  RunGuarded("client.sd", LoadGameLibrary);

  // Only dropped here, not loaded again. That must happen before ApplyWordWrap runs below, or the
  // titles of the former language could still be in the store.
  Unload("ct_local_title");
  // The language is asked for on each call, so a change of language takes effect here: the code
  // "en" would give the table ct_local_en.
  LoadAfresh("ct_local_" + GetLanguageCode());
  // Keep this below the load of the texts, so that the map is set up when the present language's
  // table is in the store.
  host::DataLocal::initLocalMap();
  RunGuarded("ct_local_title", ApplyWordWrap);

  LoadAfresh("ct_battle_config");
  Load("ct_windows");
  Load("ct_preload_animations");
  LoadAfresh("ct_sound");
  // On a second call the tables already in the store are left alone, so a preloaded table does not
  // pick up new content here.
  for (const auto& [table, keyColumn] : preloads) Load(table, keyColumn);
}

// Called on each game loading, so also after a lost connection, when the same indexes are asked
// for once more.
void BuildTableIndexes() {
  for (const Index& index : indexes) Build(index);
  // The community tables are indexed only for a client that calls itself overseas; for others they
  // are not even loaded here.
  if (!host::ClientVersion::getIsOverSeas()) return;
  for (const Index& index : overseasIndexes) Build(index);
}

}  // namespace game
