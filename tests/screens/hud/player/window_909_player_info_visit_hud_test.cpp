/*
 * Checks the panel shown while visiting another player's city or a point of the scuffle. The tests
 * put the visit into gVisitData, enter the visit scene, and read the panel, the commands to the
 * scene or the place the player returns to. The skin name in that record decides between the two
 * kinds of visit, and leaving clears the owner, so a further visit has to fill it again.
 */
#include "core/scenes.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/player/data_visit.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

using enum host::SCENE_TYPE;

constexpr WindowId Visit = WindowId::PlayerInfoVisitHud;

TEST_CASE_FIXTURE(HudGame, "a visit shows the owner, and a point of the scuffle its defenders") {
  gVisitData.owner = {.name = "Carol", .level = 31, .badge = 150, .defense = {{.bid = 1}, {.bid = 2}}};
  const Seen visit = Enter({Visit}, SCENE_VISIT_CITY);
  CHECK(visit.Says("loc_hero_level(31) Carol"));
  CHECK(visit.Says("loc_player_ce(10000)"));
  CHECK(visit.Says("loc_guild_none"));
  CHECK(visit.Picture("left_top/rank_anim/icon") == "rank/2.png");

  // The owner stays the same; the skin alone turns the visit into one of a point. His two defence
  // entries then fill two hero places, and the third stays hidden.
  gVisitData.skinName = "pve_scuffle";
  const Seen point = Enter({Visit}, SCENE_VISIT_CITY);
  CHECK_FALSE(point.Says("Carol"));
  CHECK(point.Shows("right_bottom/defenders/hero_anim2"));
  CHECK_FALSE(point.Shows("right_bottom/defenders/hero_anim3"));
  point.Press("queren");
  Wait();
  CHECK(IsInScene(SCENE_CORPS_BATTLE4));
  CHECK_FALSE(gVisitData.owner);
}

TEST_CASE_FIXTURE(HudGame, "only a computer's point shows in ruins what was destroyed or is no longer listed") {
  host::small::enemyCity.buildings = {{.id = 1}, {.id = 2}, {.id = 3}, {.id = 4}};
  Protocol4701Reply& point = gCorpsBattle4Data.inspectData;
  point.enemyBuildings = {{.id = 1}, {.id = 2}, {.id = 3}};
  point.enemyBuildings[0].buildingHP = 40;
  point.buildingMaxHp[1] = 100;
  point.buildingMaxHp[2] = 100;
  // Building 1 has 40 left and stands. 2 is listed with a maximum of 100 but no health given, so
  // it falls, 3 is spared by its maximum of 0, and 4 falls because the list lacks it.
  point.buildingMaxHp[3] = 0;  // cannot be hurt
  for (const char* skin : {"pvp_scuffle", "pve_scuffle"}) {
    gVisitData.skinName = skin;
    Enter({Visit}, SCENE_VISIT_CITY);
    // On the second round this also proves that the player's point gave no command during the wait
    // before.
    CHECK(host::small::commands.Named("DoMakeDead").empty());
    Wait(20ms);
  }
  CHECK(host::small::commands.Named("DoMakeDead") == Texts{"DoMakeDead(2)", "DoMakeDead(4)"});
}

TEST_CASE_FIXTURE(HudGame, "a visit ends where it began") {
  struct Case {
    std::optional<WindowId> from;
    Numbers requests;
    bool goesToCity;
  };
  for (const Case& each :
       {Case{{}, {}, true}, Case{WindowId::HeroArena, {4001}, true}, Case{WindowId::CorpsCardMap, {4605}, false}}) {
    // Requests from the case before would otherwise be counted again.
    host::small::network.waiting.clear();
    gVisitData.owner.emplace();
    gVisitData.backWindow = each.from;
    Enter({Visit}, SCENE_VISIT_CITY).Press("zhucheng");
    Wait();
    CHECK(WaitingRequests() == each.requests);
    CHECK(IsInScene(SCENE_MAIN_CITY) == each.goesToCity);
    // Without a window to go back to, the event still comes, with an empty windowId.
    if (each.goesToCity) CHECK(LastEvent<VisitBackOpenWindow>()->windowId == each.from);
    CHECK_FALSE(gVisitData.owner);
    CHECK_FALSE(gVisitData.backWindow);
  }
}

}  // namespace
}  // namespace game
