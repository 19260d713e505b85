/*
 * Turns a task's table row into what a screen shows of it: name, description, goal and unlock
 * condition. A description is a localized text chosen by `task_type`, and GetDescArguments fills
 * it from `para1` and `para2`, mostly by looking ids up in other tables. An id without a row gives
 * an empty text instead of a failure. No state is kept here, but names and unlocks depend on the
 * player's nation and levels at the time of the call, so a result is out of date once these
 * change.
 */
#include "records/tasks/task.h"
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "records/heroes/hero_quality.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_instance_warlord.h"
#include "tables/ct_map_entity.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_prop.h"
#include "tables/ct_shop.h"

namespace game {
namespace {

/// The two types whose goal is not `para2`.
constexpr int64_t countAndLevelType = 2, goalInPara1Type = 30;
constexpr int64_t unknownType = 0;  // of a task that the tables lack

std::string NumberedText(std::string_view key, int64_t number) { return tr(fmt::format("{}{}", key, number)); }

// `column` holds a localization key, and its type also picks the table: &ct_shop::name reads
// Table<ct_shop>.
template <class Row> std::string NameIn(std::string Row::* column, int64_t id) {
  const Row* row = Table<Row>().row(id);
  return row ? tr(row->*column) : "";
}

// The group id is resolved for the player's own nation, so the same task can name different
// entities to different players.
std::string EntityName(int64_t groupId) {
  const auto entity = GetEntityDataModel(groupId, host::DataPlayer::GetNationType());
  return entity ? tr(entity->namekey) : "";
}

// A result equal to the key means that there is no translation. It becomes empty, so that the raw
// key never shows inside a description.
std::string EntityNameByNation(int64_t groupId) {
  const std::string key = GetEntityNameKey(groupId, host::DataPlayer::GetNationType());
  const std::string name = tr(key);
  return name == key ? "" : name;
}

std::string ResourceName(int64_t resource) { return NameIn(&ct_prop::prop_name, resource); }

// Takes two lookups, from the resource to the group in its `from` and from there to the name.
// Either may end in an empty text.
std::string ProducerName(int64_t resource) {
  const ct_prop* row = Table<ct_prop>().row(resource);
  return row ? EntityName(row->from) : "";
}

std::string WarlordName(int64_t id) {
  const ct_instance_warlord* row = Table<ct_instance_warlord>().row(id);
  return row ? tr("loc_hero_level", row->level) + " " + tr("loc_instance_warlord") : "";
}

/// One of the words that several descriptions choose from. The first stands for "any".
std::string Word(int64_t number) { return NumberedText("loc_task_content_para_", number); }

/// The word that `para1` chooses, or else "any".
std::string ChosenWord(int64_t para1, const std::map<int64_t, int64_t>& wordByPara1) {
  // With the map of type 35, a `para1` of 2 gives word 3, while 9 is not in the map and gives word
  // 1.
  const int64_t* word = FindOrNull(wordByPara1, para1);
  return Word(word ? *word : 1);
}

/// For a type with words of its own. Their first stands for "any", which the tables also write as -1.
std::string OwnWord(const TaskRow& task) {
  return tr(fmt::format("loc_task_{}_content_para_{}", task.task_type, task.para1 == -1 ? 0 : task.para1));
}

/// The server counts the progress, so here a type is no more than the number of its text.
std::vector<std::string> GetDescArguments(const TaskRow& task) {
  // The text takes its arguments by position, so the order within each list matters: type 1 puts
  // the count first, type 6 the name.
  const int64_t what = task.para1;
  const std::string& count = task.para2;
  // clang-format off
  switch (task.task_type) {
    case 1:                             return {count, EntityName(what)};
    case countAndLevelType: {
      // `para2` holds two numbers here: "3,10" gives 3, the entity's name and 10. Without a comma
      // the third argument is empty.
      const std::vector<std::string> fields = split(count, ",");
      return {fields.front(), EntityName(what), fields.size() > 1 ? fields[1] : ""};
    }
    case 3:                             return {count, EntityNameByNation(what)};
    case 4: case 5:                     return {ProducerName(what), ResourceName(what), count};
    case 6:                             return {EntityNameByNation(what), count};
    case 7:                             return {NameIn(&ct_map_entity::level_name, what)};
    case 10: case 11: case 20: case 74: return {count, ResourceName(what)};
    case 12:                            return {NameIn(&ct_new_rank::name, what)};
    case 13:                            return {count, Local::GetCommanderRecruitPoolName(what)};
    case 14: case 15:                   return {count, TextOf(what)};
    case 16:                            return {count, Local::GetQualityName(what)};
    case 17: case 22:                   return {};
    case 26: case 85:                   return {TextOf(what), count};
    case goalInPara1Type:               return {TextOf(what)};
    case 31:                            return {EntityName(what), count};
    case 35:                            return {ChosenWord(what, {{1, 2}, {2, 3}, {3, 4}}), count};
    // This type has a word of its own for "any", number 5, which stands in when `para1` names
    // nothing.
    case 36:                            return {what > 0 ? TextOf(what) : Word(5), count};
    case 37:                            return {ChosenWord(what, {{0, 6}, {1, 7}}), count};
    case 40:                            return {NameIn(&ct_shop::name, what), count};
    case 49:                            return {Local::GetCommanderName(what), count};
    case 56:                            return {NameIn(&ct_function_unlock::func_name, what)};
    case 58:                            return {WarlordName(what), TextOf(ToNumber(count))};
    case 65: case 68:                   return {OwnWord(task), TextOf(ToNumber(count))};
    case 84:                            return {GetHeroQualityName(what), count};
    default:                            return {count};
  }
  // clang-format on
}

}  // namespace

// Every state but these two becomes NotReached, so whoever must tell a locked task from a running
// one has to look at `task.state` itself.
ClaimState GetClaimState(const ServerTask& task) {
  if (task.state == TaskState::Claimable) return ClaimState::Claimable;
  return task.state == TaskState::Claimed ? ClaimState::Claimed : ClaimState::NotReached;
}

// Replaces the whole record of each task whose id is in the list and ignores the others. The list
// therefore neither grows nor changes its order, and a task must have been fetched before its
// progress can arrive.
void MergeTaskProgress(std::vector<ServerTask>& tasks, const std::vector<ServerTask>& changed) {
  for (const ServerTask& task : changed) {
    const auto known = std::ranges::find(tasks, task.taskId, &ServerTask::taskId);
    if (known != tasks.end()) *known = task;
  }
}

std::string GetTaskName(const TaskRow& task) {
  return task.task_type == unknownType ? "" : NumberedText("loc_task_name_type_", task.task_type);
}

std::string GetTaskDescById(const TaskRow& task) {
  if (task.task_type == unknownType) return "";
  return tr(fmt::format("loc_task_content_type_{}", task.task_type), GetDescArguments(task));
}

// The count in `para2` is the goal, except that "3,10" of countAndLevelType gives 3 and
// goalInPara1Type takes `para1`. An empty or zero goal is raised to 1, so a caller can divide by
// the result.
int64_t GetTaskMaxProgressById(const TaskRow& task) {
  const std::string count = task.task_type == countAndLevelType ? split(task.para2, ",").front() : task.para2;
  return std::max<int64_t>(task.task_type == goalInPara1Type ? task.para1 : ToNumber(count), 1);
}

Unlock GetTaskUnlock(std::string_view taskUnlock) {
  constexpr int64_t byPlayerLevel = 1, byHeadquartersLevel = 2;
  const auto [kind, level] = ToAmount(taskUnlock);
  // Another kind gets a default Unlock before any level is read.
  if (kind != byPlayerLevel && kind != byHeadquartersLevel) return {};
  const int64_t reached =
      kind == byPlayerLevel ? host::DataPlayer::GetPlayerLevel() : host::DataBuilding::GetPlayerHQLevel();
  if (reached >= level) return {.isUnlock = true};
  // `kind` is also the end of the text's key: kind 2 with level 5 fills loc_task_button_unlock_2
  // with 5 while the headquarters are below that.
  return {.condition = tr(fmt::format("loc_task_button_unlock_{}", kind), level)};
}

// Only -1 means that there is nowhere to go. A `jump_type` of 0 still counts as a destination.
bool TaskIsShowGoToFunction(const TaskRow& task) {
  constexpr int64_t nowhere = -1;
  return task.jump_type != nowhere;
}

}  // namespace game
