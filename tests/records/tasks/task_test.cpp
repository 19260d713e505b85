/*
 * Checks the texts, goals and locks that are worked out from a task's row in the tables. The
 * description depends on the task's type, which decides whether para1 is a number, a word or the
 * id of a row in another table. NamedThings supplies those rows with short names, so the expected
 * arguments can be read directly. Broken references and odd numbers must still give a usable
 * result.
 */
#include "records/tasks/task.h"
#include "host/small/data_local.h"
#include "tables/ct_chapter_task.h"
#include "tables/ct_country_model.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_instance_warlord.h"
#include "tables/ct_map_entity.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_prop.h"
#include "tables/ct_shop.h"
#include "tests/support/game.h"

namespace game {
namespace {

// The first two are ids in ct_country_model, which lead on to a building and to a troop; the last
// has no row in any table here.
constexpr int64_t mine = 1020, tank = 501, missing = 999;

TaskRow Task(int64_t type, int64_t para1, std::string para2) {
  return ct_chapter_task{.task_type = type, .para1 = para1, .para2 = std::move(para2)};
}

struct NamedThings : Game {
  NamedThings() {
    // A model points to its thing by nation: mine leads to row 1 of the buildings and tank to row
    // 1 of the armies. The type tells which of the two tables is meant.
    GivenRows<ct_country_model>({{.id = mine, .type = 2, .usa_data_id = 1},
                                 {.id = tank, .type = 1, .usa_data_id = 1, .deu_data_id = 1, .eng_data_id = 1}});
    GivenRows<ct_new_buildings>({{.id = 1, .namekey = "mine"}});
    // One name for each nation, divided by a bar.
    GivenRows<ct_new_army>({{.id = 1, .namekey = "first|second"}});
    // Names the mine as its source, which is how a task of type 5 gets from the prop to
    // "mine,gold".
    GivenRows<ct_prop>({{.id = 1, .prop_name = "gold", .from = mine}});
    GivenRows<ct_map_entity>({{.id = 1, .level_name = "beach"}});
    GivenRows<ct_new_rank>({{.id = 1, .name = "major"}});
    GivenRows<ct_shop>({{.id = 1, .name = "market"}});
    GivenRows<ct_function_unlock>({{.ID = 1, .func_name = "arena"}});
    GivenRows<ct_instance_warlord>({{.level = 20, .ID = 1}});
    host::small::language.texts["first"] = "Tank";
  }
};

TEST_CASE_FIXTURE(NamedThings, "each type of task fills its description with its own arguments") {
  // For type 2 the second argument "3,10" is split and the name goes between its parts:
  // "(3,mine,10)". For type 58 the count is read as a number, so "03" becomes 3. Type 22 has no
  // arguments and hence no brackets, and a type without a rule of its own, like 900, shows its
  // count. A missing row leaves its place empty, so the other arguments keep their positions.
  const std::pair<TaskRow, std::string> cases[] = {
      {Task(1, mine, "3"), "(3,mine)"},
      {Task(2, mine, "3,10"), "(3,mine,10)"},
      {Task(3, tank, "3"), "(3,Tank)"},
      {Task(5, 1, "3"), "(mine,gold,3)"},
      {Task(6, tank, "3"), "(Tank,3)"},
      {Task(7, 1, "3"), "(beach)"},
      {Task(74, 1, "3"), "(3,gold)"},
      {Task(12, 1, "3"), "(major)"},
      {Task(13, 2, "3"), "(3,loc_commander_recruit_pool_2)"},
      {Task(15, 2, "3"), "(3,2)"},
      {Task(16, 2, "3"), "(3,loc_quality_2)"},
      {Task(22, 2, "3"), ""},
      {Task(26, 2, "3"), "(2,3)"},
      {Task(30, 2, "3"), "(2)"},
      {Task(31, tank, "3"), "(first|second,3)"},
      {Task(35, 3, "3"), "(loc_task_content_para_4,3)"},
      {Task(35, 4, "3"), "(loc_task_content_para_1,3)"},
      {Task(36, 2, "3"), "(2,3)"},
      {Task(36, 0, "3"), "(loc_task_content_para_5,3)"},
      {Task(37, 0, "3"), "(loc_task_content_para_6,3)"},
      {Task(37, -1, "3"), "(loc_task_content_para_1,3)"},
      {Task(40, 1, "3"), "(market,3)"},
      {Task(49, 101, "3"), "(loc_hero_name_101,3)"},
      {Task(56, 1, "3"), "(arena)"},
      {Task(58, 1, "03"), "(loc_hero_level(20) loc_instance_warlord,3)"},
      {Task(65, -1, "3"), "(loc_task_65_content_para_0,3)"},
      {Task(68, 2, "3"), "(loc_task_68_content_para_2,3)"},
      {Task(84, 4, "3"), "(S,3)"},
      {Task(900, 2, "3"), "(3)"},
      // Faults of the tables cost a word, not the row.
      {Task(2, missing, "3"), "(3,,)"},
      {Task(3, missing, "3"), "(3,)"},
      {Task(4, missing, "3"), "(,,3)"},
      {Task(58, missing, "3"), "(,3)"},
  };
  for (const auto& [task, arguments] : cases) {
    // No text is given for these keys, so a description shows as the key with its arguments behind
    // it.
    CHECK(GetTaskDescById(task) == "loc_task_content_type_" + std::to_string(task.task_type) + arguments);
  }
}

TEST_CASE_FIXTURE(NamedThings, "a troop has the name of the player's nation, or else of the first") {
  const auto nameFor = [](int64_t nation) {
    host::small::player.nation = nation;
    return GetTaskDescById(Task(6, tank, "3"));
  };
  // The nation's own name is chosen before it is translated. Without a translation it stays empty
  // and does not fall back to the first.
  CHECK(nameFor(2) == "loc_task_content_type_6(,3)");  // not translated
  host::small::language.texts["second"] = "Panzer";
  CHECK(nameFor(2) == "loc_task_content_type_6(Panzer,3)");
  // There are two names, so a third nation gets the first one.
  CHECK(nameFor(3) == "loc_task_content_type_6(Tank,3)");
}

TEST_CASE("a task's goal is its count, and at least 1") {
  // Type 30 takes its goal from para1, here 9, and type 2 the first number of "3,10". Zero, a
  // negative number and an empty text all end up as 1.
  const std::pair<TaskRow, int64_t> cases[] = {{Task(1, 9, "4"), 4}, {Task(2, 9, "3,10"), 3}, {Task(30, 9, "4"), 9},
                                               {Task(1, 9, "0"), 1}, {Task(30, -2, "4"), 1},  {Task(1, 9, ""), 1}};
  for (const auto& [task, goal] : cases) CHECK(GetTaskMaxProgressById(task) == goal);
}

TEST_CASE_FIXTURE(Game, "a task is locked below its level, and by a condition that is not known") {
  host::small::player.level = 10;
  // Level 10 meets a demand for 10; the lock begins at 11.
  CHECK(GetTaskUnlock("1,10").isUnlock);
  CHECK(GetTaskUnlock("1,11").condition == "loc_task_button_unlock_1(11)");
  // No building is given here, so even headquarters of level 1 are not reached.
  CHECK(GetTaskUnlock("2,1").condition == "loc_task_button_unlock_2(1)");
  // An unknown kind of condition locks the task even with a demand of 0, and so does an empty
  // text.
  for (const char* locked : {"1,11", "2,1", "3,0", ""}) CHECK_FALSE(GetTaskUnlock(locked).isUnlock);
}

}  // namespace
}  // namespace game
