/*
 * Checks what UpdateCitySkin puts on a city's node: body, flag, button and landing animation. The
 * fixture fills three tables and loads one layout, and the calls within a test work on that same
 * node, so whatever a call leaves alone is still there from the call before.
 */
#include "screens/worldmap/view/window_620_city_skin.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_skin_castle.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

struct CityGame : MapGame {
  CityGame() {
    constexpr int64_t headquarters = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base;
    GivenRows<ct_country_model>({{.id = headquarters, .type = 2, .usa_data_id = 1, .deu_data_id = 1}});
    GivenRows<ct_new_buildings>({{.id = 1, .outfit_rule = "*"},
                                 {.id = 2, .outfit_rule = "a_x"},
                                 {.id = 3, .outfit_rule = "a_4"},
                                 {.id = 4, .outfit_rule = "a_4_b"}});
    GivenRows<ct_skin_castle>({{.id = 10000, .res_slg = "never.ani"}, {.id = 1, .res_slg = "fort.ani"}, {.id = 2}});
  }

  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("slg_map_city.ani");
  const View view{*node};
};

TEST_CASE_FIXTURE(CityGame, "a city has its owner's skin, or else the model of his nation and level") {
  const auto bodyOf = [&](int64_t level, int64_t skin) {
    const PlayerSkins skins{{{}, {.cfgId = skin}}};
    See({.player = {{.playerId = enemy, .baseLevel = level, .nation = 2, .curSkins = skins}}});
    UpdateCitySkin(view, City(1, enemy, {}));
    return view.Node("body").getFile();
  };
  for (const int64_t level : {1, 2, 4}) CHECK(bodyOf(level, 0) == "slg_map_city_deu1.ani");
  // Skin 10000 has a row with never.ani, yet the nation's model is expected, as for skin 0. Level
  // 3 leads to model 4, while levels 1, 2 and 4 lead to model 1.
  CHECK(bodyOf(3, 10000) == "slg_map_city_deu4.ani");
  CHECK(view.Node("body/qizi").getFile() == "bu_flag_deu.ani");
  CHECK(Seen(view).Skin("body/qizi") == "deu");
  CHECK(bodyOf(3, 1) == "fort.ani");
  // Depends on the check before it: row 2 has no res_slg, so fort.ani is what the previous call
  // left on the node.
  CHECK(bodyOf(3, 2) == "fort.ani");  // a skin without a look on the map changes nothing

  // See was not called for player 4711, so there is neither nation nor level to go by, and the
  // expected model is usa1.
  UpdateCitySkin(view, City(1, 4711, {}));
  CHECK(view.Node("body").getFile() == "slg_map_city_usa1.ani");
  CHECK_FALSE(Seen(view).Shows("body_btn"));
}

TEST_CASE_FIXTURE(CityGame, "only the own city lands after a move") {
  const auto animationOf = [&](const SLGUnitRecord& unit) {
    UpdateCitySkin(view, unit);
    return std::pair(node->getAnimation().name, node->getAnimation().isHeld);
  };
  using Played = std::pair<std::string, bool>;
  // The flag alone does not make a city land: with it set, a shadow city still holds its
  // placeholder.
  gSLGData.isSelfMoveCity = true;
  CHECK(animationOf({.type = SLGObjectType::shadowCity, .shadowCity = SLGUnitShadowCity{4711}}) ==
        Played{"placeholder", true});
  CHECK(animationOf(City(1, playerId, {})) == Played{"ui_build_down", false});
  gSLGData.isSelfMoveCity = false;
  CHECK(animationOf(City(1, playerId, {})) == Played{"ui_build_yuandi", true});
}

}  // namespace
}  // namespace game
