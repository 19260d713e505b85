/// A player of level 10 with headquarters of level 5, and the tables of a few tasks of each family.
#pragma once
#include "host/small/world/city.h"
#include "records/tasks/data_task.h"
#include "tables/ct_chapter_list.h"
#include "tables/ct_chapter_task.h"
#include "tables/ct_daily_weekly_activation.h"
#include "tables/ct_daily_weekly_task.h"
#include "tables/ct_function_task.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_item.h"
#include "tests/support/screens.h"

namespace game {

// Many expected numbers in the tests come straight from these tables: a changed level, order or
// limit moves a list or a dot there. Tests fill gTaskData themselves, since the fixture sets up
// the player, the city and the rows alone.
struct TaskGame : Game {
  static constexpr int64_t running = TaskState::InProgress, done = TaskState::Claimable, claimed = TaskState::Claimed;
  static constexpr int64_t prize = 5001;  // an item
  // Needs headquarters of level 6, one more than the city has.
  static constexpr int64_t lockedTask = 24;
  // The second needs level 11, one more than the player has.
  static constexpr int64_t openGroup = 101, lockedGroup = 102;  // functions

  TaskGame() {
    host::small::player.level = 10;
    host::small::city.buildings = {
        {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 5}};
    GivenRows<ct_item>({{.ID = prize}});
    GivenRows<ct_chapter_list>({{.id = 3, .name = "third", .rewards = "5001,7|5001,8", .player_exp = 90}});
    // The orders run against the ids, so sorting by the one cannot be mistaken for sorting by the
    // other.
    GivenRows<ct_chapter_task>({
        {.id = 11, .task_type = 911, .para2 = "10", .task_order = 3, .task_reward = "5001,2", .player_exp = 30},
        {.id = 12, .task_type = 912, .para2 = "10", .task_order = 2, .jump_type = -1},
        {.id = 13, .task_type = 913, .para2 = "10", .task_order = 1},
    });
    // Tasks 21 and 22 ask for exactly the player's level 10 and the headquarters' level 5, and
    // both are open: reaching a level is enough.
    GivenRows<ct_daily_weekly_task>({
        {.id = 21, .task_unlock = "1,10", .task_type = 921, .para2 = "10", .activation = 20, .task_order = 4},
        {.id = 22, .task_unlock = "2,5", .task_type = 922, .para2 = "10", .task_order = 3},
        {.id = 23, .task_unlock = "1,1", .task_type = 923, .para2 = "10", .task_order = 2},
        {.id = lockedTask, .task_unlock = "2,6", .task_type = 924, .para2 = "10", .task_order = 1},
    });
    // Type 1 is the day and type 2 the week. With 40 points a day reaches boxes 31 and 32 but not
    // 33.
    GivenRows<ct_daily_weekly_activation>({{.type = 1, .id = 31, .activation = 20, .task_reward = "5001,1"},
                                           {.type = 1, .id = 32, .activation = 40, .task_reward = "5001,2"},
                                           {.type = 1, .id = 33, .activation = 100, .task_reward = "5001,3"},
                                           {.type = 2, .id = 34, .activation = 40, .task_reward = "5001,4"}});
    GivenRows<ct_function_task>({{.id = 41, .task_type = 941, .para2 = "10", .task_reward = "5001,2|5001,3"},
                                 {.id = 42, .task_type = 942, .para2 = "10", .jump_type = -1}});
    // The two functions ask for levels 8 and 4, which the player has passed. The groups are given
    // with the higher number first, so the order of the rows is not the order of the list.
    GivenRows<ct_function_unlock>({Function(FUNC_UNLOCK_TYPE::dailyAndWeekTask, 8),
                                   Function(FUNC_UNLOCK_TYPE::funcTask, 4), Group(lockedGroup, 11),
                                   Group(openGroup, 1)});
  }

  static ct_function_unlock Function(int64_t id, int64_t level) {
    return {.ID = id, .unlock = 1, .unlock_para = level, .open = 1};
  }
  /// The groups are in the order of their numbers.
  static ct_function_unlock Group(int64_t id, int64_t level) {
    ct_function_unlock function = Function(id, level);
    function.task_show = 1;
    function.task_order = id;
    // Shared by the groups, so one task id can occur in several of them and progress has to name
    // its group.
    function.task_inside = "41,42";
    function.task_reward = "5001,9";
    return function;
  }
  // Matches what a reply brings, and is independent of the rewards written in the tables.
  static Award Prize(int64_t count) { return {.items = {{prize, count}}}; }
};

}  // namespace game
