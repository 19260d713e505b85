/*
 * Checks the window of recommended teams by what a player would see and press. The fixture fills
 * the team table and one long advice text, on top of the heroes and models that its base brings.
 * The tests then open the window, press nodes of a row and read back texts, skins and the height
 * the list's callbacks return.
 */
#include "host/small/data_local.h"
#include "tables/ct_hero_recommand.h"
#include "tests/screens/heroes/hero_screens_game.h"

namespace game {
namespace {

struct RecommendedTeams : HeroScreensGame {
  RecommendedTeams() {
    // The rows stand in reverse, and "first" is expected on row 0, so the window has to sort by
    // id.
    GivenRows<ct_hero_recommand>({{.id = 2, .name = "second", .hero = "11"},
                                  {.id = 1, .name = "first", .hero = "41,43", .label_1 = "short", .label_2 = "long"}});
    host::small::language.texts["long"] = "one{N}two{N}three";
  }
};

TEST_CASE_FIXTURE(RecommendedTeams, "a team shows the player's strongest hero of each model, and leads to him") {
  StandInFor(WindowId::HeroDetail);
  std::vector<ct_hero> models(Table<ct_hero>().begin(), Table<ct_hero>().end());
  for (ct_hero& model : models) model.hp_para = 1;
  GivenRows<ct_hero>(models);
  // Two captains with equal stars: level 9 decides for hero 2, whose id the press must pass on.
  GivenHeroes({Young(1, captain, 5), Young(2, captain, 5, 9)});
  const Seen window = Open(WindowId::HeroStronger), team = window.Row(0);
  CHECK(team.Text("name_label") == "first");
  CHECK(team.Text("card_anim1/lv_label") == "loc_hero_level(9)");
  CHECK(team.Skin("card_anim2") == "suggest_unlocked");
  window.Press("card", {.id = 1, .row = 0});
  CHECK(ParamsOf<HeroDetailParams>().heroId == 2);
  CHECK_FALSE(window.Row(1).Shows("card_anim2"));
}

TEST_CASE_FIXTURE(RecommendedTeams, "an unfolded team is as high as its advice needs, until the list starts anew") {
  const Seen window = Open(WindowId::HeroStronger);
  const auto height = [&] {
    auto& list = dynamic_cast<host::GUIScrollSlider&>(*window.Node("slider").getChildren().front());
    return list.callbackItemHeightForPrototype(list, list.callbackItemPrototype(list, 0));
  };
  const auto textHeight = [&] { return View(window.Row(0).Node()).TextSize("specifics_label").height; };
  window.Row(0).Press("zhankai");
  const double withShortAdvice = height();
  window.Row(0).At("tab_anim2").Press("biaoqian");
  CHECK(height() > withShortAdvice);
  CHECK(height() == std::floor(textHeight() + 170));

  // The list is filled anew, which folds the row to 120 and selects the first tab again.
  PushEvent(host::EVENT_TYPE::e_event_close_view_back_first_scene_view);
  CHECK(height() == 120);
  CHECK(window.Row(0).Skin("tab_anim1/tab_small_anim") == "select");
}

}  // namespace
}  // namespace game
