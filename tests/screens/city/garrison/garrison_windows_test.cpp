/*
 * Tests the garrison window of one building, its rules, and the overview of garrisons by model.
 * Pressing a hero or a key sends Protocol1225 with pairs of building and hero, type 0 to enter and
 * type 1 to leave. The windows show what the city's records say, and these change with the answer,
 * so a refused request leaves the city ready for the next press. GarrisonGame holds heroes in each
 * situation: in this building, in another one, free, and with a building that is gone.
 */
#include "host/data_building.h"
#include "host/small/world/city_work.h"
#include "protocol/module_12_building.h"
#include "screens/city/garrison/window_331_building_garrison.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

/// Towers 3 (level 12, with hero 1), 7 (level 10), 8 (too low) and one that is still being placed, and a bunker with
/// hero 2, who is the best. Hero 3 is free, and hero 4 has lost his building.
struct GarrisonGame : CityGame {
  static constexpr int64_t bunker = 2002;

  GarrisonGame() {
    // Headquarters of level 4 allow four towers, and the fifth waits for 9. The tower still being
    // placed isn't counted, which leaves the fourth to be built.
    GivenModel(tower, {.unlock_level = "1|1|1|4|9"}, /*garrisonLevel=*/5);
    GivenModel(bunker, {}, /*garrisonLevel=*/1);
    GivenTable("ct_garrison", R"(model_id,star,order,addition_para_1,a_class_para,s_class_para
2002,6,2,1,1,1
2001,6,1,2,1,2
2001,7,1,5,1,2
2001,-1,1,20,1,2
)");
    GivenRows<ct_hero>({{.hero_id = 30, .quality = 3}, {.hero_id = 40, .quality = 4}});
    GivenTable("ct_hero_level", "quality,level\n3,0\n4,0\n");
    GivenTable("ct_hero_star", "quality,star\n3,6\n3,7\n4,6\n4,7\n");
    GivenTable("ct_hero_stage", "quality,stage\n3,0\n4,0\n");
    GivenHeroes({{.heroId = 1, .modelId = 30, .star = 6, .bid = 3},
                 {.heroId = 2, .modelId = 40, .star = 7, .bid = 9},
                 {.heroId = 3, .modelId = 40, .star = 6},
                 {.heroId = 4, .modelId = 30, .star = 7, .bid = 99}});
    // The towers are deliberately out of order by level, so the overview has to sort them itself.
    city.buildings.insert(
        city.buildings.end(),
        {{.id = 7, .modelId = tower, .level = 10},
         {.id = 8, .modelId = tower, .level = 4},
         {.id = host::DataBuilding::highestIdWhilePlaced, .modelId = tower, .level = 12},
         {.id = 3, .modelId = tower, .level = 12, .garrisonHero = GarrisonHero{.heroId = 1, .quality = 3}},
         {.id = 9, .modelId = bunker, .level = 2, .garrisonHero = GarrisonHero{.heroId = 2}}});
  }
};

TEST_CASE_FIXTURE(GarrisonGame, "the own hero leaves, a free one enters, and one from elsewhere is asked about") {
  const Seen window = Open(BuildingGarrisonParams{3});
  CHECK(window.Text("addition1/number_label") == "+2.00%");
  window.Press("hero", {.id = 1, .row = 0});
  CHECK(Refuse<Protocol1225>() == Protocol1225{.type = 1, .details = {{3, 1}}});
  // Card 2 is hero 4. His building 99 isn't in the city, so he counts as free and enters without a
  // question.
  window.Press("hero", {.id = 2, .row = 0});
  CHECK(Refuse<Protocol1225>() == Protocol1225{.type = 0, .details = {{3, 4}}});

  window.Press("hero", {.id = 4, .row = 0});
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_building_garrison_change_tips(2,name2002)"));
  CHECK(WaitingRequests().empty());
  Confirm();
  // The answer returns tower 3 without a hero, and the window must follow that record rather than
  // the hero it asked for.
  CHECK(Answer<Protocol1225>({.buildings = {{.id = 3, .modelId = tower, .level = 12}}}).details ==
        Protocol1225{.details = {{3, 2}}}.details);
  CHECK(window.Skin() == "empty");
}

TEST_CASE_FIXTURE(GarrisonGame, "a garrison that has left while the connection was lost is no longer shown") {
  const Seen window = Open(BuildingGarrisonParams{3});
  // The record changes without a notice, so the window catches up at loadingQueueFinished. An
  // emptied garrison leaves it open; a building that no longer exists closes it.
  std::ranges::find(city.buildings, 3, &ZULBuilding::id)->garrisonHero = GarrisonHero{};
  PushEvent(loadingQueueFinished);
  CHECK(window.Skin() == "empty");
  std::erase_if(city.buildings, [](const ZULBuilding& building) { return building.id == 3; });
  PushEvent(loadingQueueFinished);
  CHECK_FALSE(IsWindowShow(WindowId::BuildingGarrison));
}

TEST_CASE_FIXTURE(GarrisonGame, "the filter keeps one quality until the next opening, and the rules list every star") {
  const Seen window = Open(BuildingGarrisonParams{3});
  window.Press("dropdown");
  Seen(WindowId::FloatingLayer).Press("sort", {.id = 3});
  CHECK(window.Text("sort_label") == "{T=rich/level_label_hero_s_11.png}");
  CHECK(window.Row(0).Skin("card2") == "arraying_build");
  // Heroes 1 and 4 are the two of quality 3, so a third card would mean that the filter let
  // another one through. Opening the window again brings back all four.
  CHECK_FALSE(window.Row(0).Shows("card3"));
  OpenWindow(BuildingGarrisonParams{3});
  CHECK(window.Row(0).Shows("card4"));

  window.Press("xinxi");
  const Seen rules(WindowId::BuildingGarrisonRule);
  CHECK(rules.RowCount() == 6);
  CHECK(rules.Row(4).Text("label1") == "loc_hero_waken");
  // The table's row with star -1 gives 20, and 20 times the s_class_para of 2 is 40.
  CHECK(rules.Row(4).Text("label3") == "+40.00%");
}

TEST_CASE_FIXTURE(GarrisonGame, "the overview shows every copy, and one key gives the best heroes to the highest") {
  const Seen window = Open(WindowId::BuildingGarrisonTotal);
  // By level these are tower 3 with its hero, tower 7 without one, tower 8 below the garrison
  // level of 5, the fourth that may be built, and the fifth that may not yet.
  const std::string skins[] = {"ordinary", "arraying", "unlocked", "build", "build_unlocked"};
  for (int cell = 1; cell <= 5; ++cell)
    CHECK(window.Row(0, "slider").Skin(fmt::format("res_anim{}", cell)) == skins[cell - 1]);
  window.Press("res", {.id = 5, .row = 0});
  CHECK(LastToast() == "loc_upgradehq_unlock(9)");
  const std::string level = window.Row(0, "slider").Text("res_anim1/level_label");
  city.Building(3)->state = host::BUILDING_STATE::kBuildingState_Levelup;
  host::small::FinishBuilding(3);
  CHECK(window.Row(0, "slider").Text("res_anim1/level_label") != level);

  window.Press("btn", {.id = 2});
  window.Press("dayeqian", {.row = 1});
  window.Press("btn", {.id = 2});  // those who are on their way still look free
  // Hero 4 brings 5 times 1 and hero 3 brings 2 times 2, so the stronger goes to tower 3 with
  // level 12 and the other to tower 7 with level 10. Hero 1 gives way, hero 2 stays in the bunker,
  // and tower 8 is too low to take part.
  CHECK(Refuse<Protocol1225>() == Protocol1225{.type = 0, .details = {{3, 4}, {7, 3}}});
  // The bunker already has the best hero, so the key pressed on its page added no second request.
  CHECK(WaitingRequests().empty());
  window.Press("dayeqian", {.row = 0});
  window.Press("btn", {.id = 1});
  CHECK(Answer<Protocol1225>({.buildings = {{.id = 3, .modelId = tower, .level = 12}}}) ==
        Protocol1225{.type = 1, .details = {{3, 1}}});
  // The answer has emptied tower 3, so there is nobody left to take out and nothing may be sent.
  window.Press("btn", {.id = 1});
  CHECK(WaitingRequests().empty());

  // Cell 4 is the tower that may still be built; pressing it starts placing one and closes the
  // overview.
  window.Press("res", {.id = 4, .row = 0});
  CHECK(commands.Contains("AddPlayerBuilding(2001, 1, 1)"));
  CHECK_FALSE(IsWindowShow(WindowId::BuildingGarrisonTotal));
}

}  // namespace
}  // namespace game
