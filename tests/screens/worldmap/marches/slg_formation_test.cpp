/*
 * Checks how heroes are chosen for a troop, first through the functions that list and fill, then
 * through the formation and picker windows. The results follow from stars, levels, models and what
 * other troops hold, so hero and troop data are set first. The picker hands its choice to a
 * callback when it is confirmed.
 */
#include "screens/worldmap/marches/slg_formation.h"
#include "records/heroes/data_hero.h"
#include "screens/worldmap/marches/window_623_slg_team_formation.h"
#include "screens/worldmap/marches/window_624_slg_select_hero.h"
#include "tests/screens/worldmap/marches/troop_game.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(DemoGame, "a troop takes the best free hero of each model, as far as its main hero has slots") {
  // Stars count before level: of model 301, hero 3 with five stars beats hero 2 with level 9. With
  // equal stars the level decides, so hero 5 beats hero 4. The list of candidates runs in the same
  // order.
  UpdateHeroesData({.heroes = {{.heroId = 1, .modelId = 401, .level = 1, .star = 6},
                               {.heroId = 2, .modelId = 301, .level = 9, .star = 4},
                               {.heroId = 3, .modelId = 301, .level = 1, .star = 5},
                               {.heroId = 4, .modelId = 201, .level = 1, .star = 3},
                               {.heroId = 5, .modelId = 201, .level = 9, .star = 3},
                               {.heroId = 6, .modelId = 101, .level = 5, .star = 2},
                               {.heroId = 7, .modelId = 102, .level = 1, .star = 2}}});
  UpdateSLGTroop({});
  CHECK(ListSLGCandidates({}) == Numbers{1, 3, 5, 6, 7});
  // Models 401 and 301 are taken, yet hero 2 of model 301 is listed because the second argument
  // names him.
  CHECK(ListSLGCandidates({401, 301}, {2}) == Numbers{2, 5, 6, 7});
  CHECK_MESSAGE((FillSLGFormation(1) == Numbers{1, 3, 5, 6}), "six stars open three slots");

  // Hero 2 in troop 2 blocks his whole model, so troop 1 gets hero 5 and not hero 3, who has more
  // stars. Its own heroes keep their places.
  UpdateSLGTroop({SLGTroopGame::Troop(1, {1, 6, 7}), SLGTroopGame::Troop(2, {2})});
  CHECK(FillSLGFormation(1) == Numbers{1, 6, 7, 5});
  // Three stars open one slot, so of 6 and 7 only 6 stays. An unknown hero opens none.
  CHECK(WithSLGMainHero(1, 5) == Numbers{5, 6});
  CHECK(WithSLGMainHero(1, 99) == Numbers{99});
  UpdateSLGTroop({SLGTroopGame::Troop(1, {5, 6})});
  CHECK_FALSE(FillSLGFormation(1));
  OpenWindow(SLGTeamFormationParams{});
  const Seen figure = Seen(WindowId::SLGTeamFormation).At("hero1/hero_icon");
  CHECK(figure.Animation() == "zhuchengidle");
  CHECK_MESSAGE(figure.Node().getAnimation().isHeld, "he never stands still");

  Numbers picked;
  OpenWindow(SLGSelectHeroParams{.selectHeroNum = 2, .callback = [&](const Numbers& heroIds) { picked = heroIds; }});
  const Seen picker(WindowId::SLGSelectHero);
  for (const int64_t card : {3, 1, 2}) picker.Press("xuanze", {.id = card});
  picker.Press("queren");
  CHECK_MESSAGE((picked == Numbers{1, 5}), "in the order of the cards, and the third was one too many");
}

TEST_CASE_FIXTURE(DemoGame, "a troop's heroes are picked among those whom a lost connection has left or brought") {
  const auto hero = [](int64_t id, int64_t modelId) {
    return HeroRecord{.heroId = id, .modelId = modelId, .level = 1};
  };
  UpdateHeroesData({.heroes = {hero(1, 401), hero(2, 301), hero(3, 201)}});
  Numbers picked;
  OpenWindow(SLGSelectHeroParams{
      .selectHeroNum = 2, .selectCards = {1, 3}, .callback = [&](const Numbers& heroIds) { picked = heroIds; }});
  const Seen picker(WindowId::SLGSelectHero);
  picker.Press("xuanze", {.id = 3});
  // Heroes 1 and 2 are chosen now. Once hero 1 is gone only 2 remains chosen, and the third card
  // is no longer hero 3 but hero 4.
  picker.Press("xuanze", {.id = 2});
  UpdateHeroesData({.heroes = {hero(2, 301), hero(3, 201), hero(4, 101)}});
  PushEvent(loadingQueueFinished);
  CHECK(picker.Text("number_label") == "Chosen: 1/2");
  picker.Press("xuanze", {.id = 3});
  picker.Press("queren");
  CHECK(picked == Numbers{2, 4});
}

TEST_CASE_FIXTURE(SLGTroopGame, "the formation shows each tab's own troop, and a locked tab stays shut") {
  GivenTroopLevels("0,0,15");
  UpdateSLGTroop({Wounded(1, 100s, /*badly=*/false)});
  const Seen formation = Open(SLGTeamFormationParams{});
  CHECK(formation.Text("army_desc_label") == "loc_slg_map_free");
  CHECK(formation.Shows("hero_healing_anim"));
  // The 500 lost points come back evenly over 100 seconds, so ten seconds add 50 to the 500 left.
  Wait(10s);
  CHECK(formation.Text("hp_number_label") == "550/1,000");
  formation.Press("hero", {.id = 1});
  CHECK_FALSE(IsWindowShow(WindowId::SLGSelectHero));

  formation.Press("tag", {.id = 3});
  CHECK(formation.Skin("tag_anim1") == "select");
  CHECK(formation.Skin("tag_anim3") == "unlocked");
  formation.Press("tag", {.id = 2});
  CHECK(formation.Skin() == "unlocked");
  CHECK_FALSE(formation.Shows("hero_healing_anim"));
}

}  // namespace
}  // namespace game
