/*
 * Draws the strip of units of a battle report into a blank window and reads its rows back. The
 * fixture fills the tables that lead from a troop to its picture. A test changes `units` and calls
 * Draw again on the same window, so whatever a cell keeps of its last drawing shows up.
 */
#include "shared/battles/report_units.h"
#include "host/scroll_slider.h"
#include "tables/ct_hero.h"
#include "tests/support/blank_window.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

struct UnitStripGame : Game {
  static constexpr int64_t usa = 1, germany = 2;
  BlankWindow& window = OpenBlankWindow(WindowId::Task);
  const Seen seen{window};
  ReportUnits units{.heroes = {{.modelId = 20, .level = 7}, {.modelId = 20}},
                    .elite = {.modelId = 510, .fightCount = 2},
                    .armies = {{.ctArmyId = 101, .nation = usa, .count = 30}},
                    .nation = germany};

  UnitStripGame() {
    GivenRows<ct_hero>({{.hero_id = 20, .quality = 2}});
    // A picture takes two steps: troop 101 of nation 1 has army country 1 and so usa_rifle, while
    // elite troop 510 goes by `units.nation`, 2, to army country 4 and so deu_tank.
    GivenTable("ct_country_model", "id,usa_army_country_id,deu_army_country_id\n101,1,2\n510,3,4\n");
    GivenTable("ct_new_army_country", "id,battle_icon\n1,usa_rifle\n2,deu_rifle\n3,usa_tank\n4,deu_tank\n");
  }
  void Draw(const UnitStrip& strip = {}) { UpdateArmyList(window, "slider", units, strip); }
};

}  // namespace

TEST_CASE_FIXTURE(UnitStripGame,
                  "a strip of units has the heroes, the elite troop and the troops, each of its nation") {
  Draw();
  REQUIRE(seen.RowCount() == 4);
  CHECK(seen.Row(0).Skin() == "hero");
  CHECK(seen.Row(2).Skin() == "elite");
  CHECK(seen.Row(2).Skin("elite_card_anim/emblem_anim") == "deu");
  CHECK(seen.Row(2).Picture("elite_card_anim/card_icon") == "deu_tank.png");
  CHECK(seen.Row(2).Text("elite_card_anim/number_label") == "x2");
  CHECK(seen.Row(3).Picture("army_card_anim/card_icon") == "usa_rifle.png");
  CHECK(seen.Row(3).Text("army_card_anim/number_label") == "x30");
  seen.Row(0).Press("hero");
  CHECK(IsWindowShow(WindowId::FloatingLayer));

  units.armies.front().ctArmyId = 999;  // of a newer game: it has no picture, also not that of the last one
  Draw();
  CHECK_FALSE(seen.Row(3).Shows("army_card_anim/card_icon"));

  // A modelId of 0 leaves the elite troop out: two heroes and one troop make three rows.
  units.elite.modelId = 0;
  Draw({.heroTip = ReportHeroTip::None});
  CHECK(seen.RowCount() == 3);
  CHECK_FALSE(seen.Row(0).HasButton("hero"));
}

TEST_CASE_FIXTURE(UnitStripGame, "the heroes of a strip can be wider than its troops") {
  // Wide enough for all four cards, 2 * 62 + 2 * 56 = 236, since getRowsOnScreen gives those in
  // view.
  window.Width("slider", 400);
  Draw({.card = largeUnitCard, .cardWidth = 56, .heroCardWidth = 62});
  std::vector<double> starts;
  for (const auto& card : ListAt(window.At("slider")).getRowsOnScreen()) starts.push_back(card.item->getPosition().x);
  REQUIRE(starts.size() == 4);
  CHECK(starts[1] - starts[0] == 62);
  CHECK(starts[3] - starts[2] == 56);
}

}  // namespace game
