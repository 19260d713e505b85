/*
 * Loads the listed protobuf descriptor sets from the folder pb/ into the host, one by one in the
 * order of the list. The first file that is absent or not accepted raises an error, so those
 * behind it are not tried, and nothing here takes back those before it.
 */
#include "core/logger.h"
#include "core/network.h"
#include "host/files.h"

namespace game {
namespace {
// A name added here must exist under pb/ in every build, as a single absent file ends the loading.
constexpr const char* descriptorSets[] = {
    "any.proto.pb",
    "armygroup.proto.pb",
    "common.proto.pb",
    "game_data.proto.pb",
    "module_11_player.proto.pb",
    "module_12_building.proto.pb",
    "module_13_technology.proto.pb",
    "module_14_worldmap.proto.pb",
    "module_15_battle.proto.pb",
    "module_16_union.proto.pb",
    "module_17_battle_report.proto.pb",
    "module_18_battlereplay.proto.pb",
    "module_18_teambattle.proto.pb",
    "module_19_achievement.proto.pb",
    "module_20_leaderboard.proto.pb",
    "module_21_activity.proto.pb",
    "module_22_email.proto.pb",
    "module_23_heart.proto.pb",
    "module_24_shop.proto.pb",
    "module_25_dailyrank.proto.pb",
    "module_26_resisland.proto.pb",
    "module_27_commander.proto.pb",
    "module_28_armygroup.proto.pb",
    "module_29_chat.proto.pb",
    "module_30_common.proto.pb",
    "module_31_weekisland.proto.pb",
    "module_32_formation.proto.pb",
    "module_33_bag.proto.pb",
    "module_34_hero.proto.pb",
    "module_35_recruit.proto.pb",
    "module_36_task.proto.pb",
    "module_37_alliance.proto.pb",
    "module_38_instance.proto.pb",
    "module_39_recharge.proto.pb",
    "module_40_wrestle.proto.pb",
    "module_41_rank.proto.pb",
    "module_42_alliancewar.proto.pb",
    "module_43_mine.proto.pb",
    "module_44_alliance_maze.proto.pb",
    "module_45_expendition.proto.pb",
    "module_47_scrum_war.proto.pb",
    "module_91_mapeditor.proto.pb",
    "module_99_debug.proto.pb",
    "module_json_all.proto.pb",
    "module_46_table_war.proto.pb",
    "module_60_slg.proto.pb",
};
}  // namespace

void LoadSchemas() {
  for (const char* file : descriptorSets) {
    const std::string path = std::string("pb/") + file;
    logger::debug("准备加载文件 {}", path);
    const bool exists = host::engine::Files::exists(path);
    // The file is read only if it exists. The first answer is kept in a variable so that the
    // warning can tell an absent file from one that was rejected.
    if (!exists || !host::pb::load(host::engine::Files::read(path))) {
      logger::warn("{} {}", path, exists ? "is no descriptor set" : "is not there");
      // Raises LoggedError, which leaves the loop and the function; the line below is reached only
      // for a file that was accepted.
      logger::error("加载失败 {}", file);
    }
    logger::debug("已加载 {}", file);
  }
}

}  // namespace game
