/*
 * Fills small tables through the Game fixture and checks what the lookups make of their rows:
 * which they leave out, in what order they return the rest, and how they answer when a row is
 * missing. A lookup that throws also leaves an error with the fixture, which the test has to take.
 */
#include "core/config_data_model.h"
#include "records/player/data_recruit.h"
#include "tables/ct_country_gift.h"
#include "tables/ct_function_task.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero_config.h"
#include "tests/support/game.h"

namespace game {
namespace {

Numbers IdsOf(const std::vector<const ct_function_unlock*>& functions) {
  Numbers ids;
  for (const ct_function_unlock* function : functions) ids.push_back(function->ID);
  return ids;
}

TEST_CASE_FIXTURE(Game, "Functions are announced in the order of the levels that open them") {
  GivenTable("ct_function_unlock",
             "ID,unlock,unlock_para,open,levelup_show,unlock_view\n"
             "20,1,20,1,1,1\n15,1,15,1,1,1\n5,1,5,1,1,1\n12,1,12,1,1,1\n10,1,10,1,1,1\n"
             "91,2,11,1,1,1\n92,1,11,0,1,1\n93,1,11,2,1,1\n94,1,11,1,0,0\n"
             "30,1,30,1,1,0\n31,1,31,1,0,1\n");
  // Counts from the given level itself and stops after three. Row 30 appears and 31 does not, so
  // levelup_show decides here.
  CHECK(IdsOf(GetFuncUnlockCfgNum(10)) == Numbers{10, 12, 15});
  CHECK(IdsOf(GetFuncUnlockCfgNum(16)) == Numbers{20, 30});
  // The first level is left out and the last is included. Here unlock_view decides, so 31 appears
  // and 30 does not.
  CHECK(IdsOf(GetFuncUnlockCfgTotal(10, 15)) == Numbers{12, 15});
  CHECK(IdsOf(GetFuncUnlockCfgTotal(0, 99)) == Numbers{5, 10, 12, 15, 20, 31});
}

TEST_CASE_FIXTURE(Game, "The tasks of a function come as they are listed, without those that have no row") {
  GivenRows<ct_function_unlock>({{.ID = 1, .task_show = 1, .task_order = 2, .task_inside = "8,9,7"},
                                 {.ID = 2, .task_show = 0},
                                 {.ID = 3, .task_show = 1, .task_order = 1}});
  // Row 0 would come to light if the empty task_inside of function 3 were read as the id 0.
  GivenRows<ct_function_task>({{.id = 0}, {.id = 7}, {.id = 8}});
  CHECK(IdsOf(GetFuncTaskList()) == Numbers{3, 1});
  // Task 9 has no row and is skipped; 8 stays before 7, as listed.
  CHECK(GetFuncTaskById(1) == std::vector{GetFuncUnlockTaskCfg(8), GetFuncUnlockTaskCfg(7)});
  CHECK(GetFuncTaskById(3).empty());
  CHECK(GetFuncTaskById(4).empty());
}

TEST_CASE_FIXTURE(Game, "A missing row is null to who asks for the row and an error to who asks for its value") {
  GivenRows<ct_country_gift>({{.country_id = 2, .buff_id = 20}, {.country_id = 2, .buff_id = 21}});
  // Of two rows for one country the first counts.
  CHECK(GetCountryGiftCfg(2)->buff_id == 20);
  CHECK_FALSE(GetCountryGiftCfg(1));

  GivenRows<ct_hero_config>({{.id = 10, .value = "4,,5"}});
  CHECK(GetHeroCommonCfgList(10) == Texts{"4", "", "5"});
  CHECK_THROWS_WITH(GetHeroCommonCfg(11), "ct_hero_config has no row with id 11");
  CHECK(TakeErrors().size() == 1);
}

TEST_CASE_FIXTURE(Game, "The goal of the recruitment score is that of the player's cycle") {
  GivenRows<ct_hero_config>({{.id = 9, .value = "1000,301,5|2000,302,10"}});
  // Cycles count from 0, and before any update the first part applies. Cycle 1 takes
  // "2000,302,10", and cycle 2 has no part left.
  CHECK(GetRecruitScoreCfg().value().score == 1000);
  UpdateRecruitScore({.cycle = 1});
  CHECK(GetRecruitScoreCfg().value().reward == Amount{302, 10});
  UpdateRecruitScore({.cycle = 2});
  CHECK_FALSE(GetRecruitScoreCfg());
}

}  // namespace
}  // namespace game
