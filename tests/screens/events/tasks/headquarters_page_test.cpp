/*
 * Opens the welfare page on which levels of the headquarters are rewarded, with the building at
 * level 9 and rewards for levels 9 and 10. The page takes the level from the city and the claims
 * from the event record, so a claim and a finished upgrade each change it.
 */
#include "host/enums.h"
#include "host/small/world/city_work.h"
#include "tables/ct_activity_main_city_level.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct CityUpGame : PageGame {
  CityUpGame() : PageGame(WindowId::WelfareMain, "base_levelup", {.module_id = ActivityType::cityUp}) {
    GivenRows<ct_activity_main_city_level>(
        {{1, eventId, 9, "loc_goal", "1,1", "2,2|3,3|4,4|1,5|2,6|3,7"}, {2, eventId, 10, "loc_goal", "1,1"}});
    host::small::city.buildings = {
        {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 9}};
  }
  Seen Level(int64_t row) const { return Page().Row(row).At("base_res_anim"); }
};

TEST_CASE_FIXTURE(CityUpGame, "a level is claimed once the headquarters have reached it") {
  const Seen page = OpenPage({.mainCityLv = {{}}});
  CHECK(page.Text("base_title_label") == "loc_activity_upgrade_base_title");
  CHECK(Level(0).Text("desc_label") == "loc_goal(9)");
  CHECK(Level(0).Text("number_label") == "{C=#ffffff}9/9");
  // Resources come before items, so the sixth place holds the fifth item, "2,6".
  CHECK(Level(0).Text("res_anim6/amount").ends_with("6"));
  CHECK(Level(1).Text("number_label") == "{C=#ff201a}9{C=#ffffff}/10");
  CHECK(Level(1).Skin("btn_anim") == "grey0");
  page.Press("queren", {.row = 1});
  CHECK(LastToast() == "loc_activity_upgrade_base_level_not_enough");

  CHECK(IsLit());
  page.Press("queren", {.row = 0});
  CHECK(Answer<Protocol2102>({.award = Tickets(1)}).id == 1);
  CHECK_FALSE(IsLit());
  CloseReward();
  CHECK(Level(0).Says("loc_growth_fund_state_already_get"));
  CHECK_FALSE(Level(0).Shows("btn_anim"));
  CHECK_FALSE(page.Row(0).HasButton("queren"));

  // The building has to be in the state of levelling up before its work can finish. That brings it
  // to level 10, and the page offers the second reward without a new fetch.
  host::small::city.buildings[0].state = host::BUILDING_STATE::kBuildingState_Levelup;
  host::small::FinishBuilding(1);
  CHECK(Level(1).Skin("btn_anim") == "green0_effect");
  page.Press("queren", {.row = 1});
  CHECK(Answer<Protocol2102>().id == 2);
}

}  // namespace
}  // namespace game
