/*
 * Checks how a building is drawn on a node: the picture's file, the flag, the population sign and
 * the parts that are hidden. The fixture sets the player's nation, which picks the deu names in
 * both cases, while the level or the shape picks the outfit.
 */
#include "shared/icons/building_icon.h"
#include "host/anim_node.h"
#include "host/small/files.h"
#include "protocol/game_data.h"
#include "shared/icons/config_show_model.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_buildings.h"
#include "tests/support/screens.h"

namespace game {
namespace {

struct IconGame : Game {
  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("picture.ani");
  const View view{*node};
  const Seen seen{view};

  IconGame() { host::small::player.nation = host::ENUM_NATION_TYPE::NATION_TYPE_GER; }
};

TEST_CASE_FIXTURE(IconGame, "a building is drawn in its level's outfit, with the player's flag and its population") {
  GivenRows<ct_country_model>({{.id = 2001, .type = 2, .deu_data_id = 11}});
  // Level 1 reads row 11, named by deu_data_id, and level 2 the row after it; the * in outfit_rule
  // becomes deu, which gives the key in model.anims.
  GivenRows<ct_new_buildings>(
      {{.id = 11, .outfit_rule = "*_small", .population = 7}, {.id = 12, .outfit_rule = "*_large", .population = 35}});
  const ShowModel model{.anims = {{"deu_small", {"small", "idle"}}, {"deu_large", {"large", "idle"}}}};
  // LoadGameLibrary reads this file, so it has to be in place before the call.
  host::small::PutFile("client.sd", host::pb::encode(ZULDLibrary{.models = {{2001, model}}}));
  LoadGameLibrary();

  ChangeBuildingAnim(view, {.modelId = 2001, .level = 1});
  CHECK(node->getFile() == "small.ani");
  CHECK(seen.Animation("num") == "Animation_0");
  CHECK(seen.Skin("num") == "F8");

  ChangeBuildingAnim(view, {.modelId = 2001, .level = 2});
  CHECK(node->getFile() == "large.ani");
  CHECK(seen.Animation() == "ui_build_ui1");
  // The tens choose the animation and the units the skin, counted from F1: 35 gives Animation_3
  // and F6, as 7 gave Animation_0 and F8.
  CHECK(seen.Animation("num") == "Animation_3");
  CHECK(seen.Skin("num") == "F6");
  CHECK(seen.Node("qizi").getFile() == "bu_flag_deu.ani");
  CHECK(seen.Skin("qizi") == "deu");
  CHECK_FALSE(seen.Shows("body/notice_arrow"));
  CHECK_FALSE(seen.Shows("body/tile"));
}

TEST_CASE_FIXTURE(IconGame, "the alliance building is drawn in its shape, the first one without a tower") {
  ZULBuilding building{.modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ArmyGroup};
  // Without jsonExtData the shape is 0. The same node is drawn again below, so the tower hidden
  // here has to come back.
  ChangeBuildingAnim(view, building);
  CHECK(node->getFile() == "shape_0_deu.ani");
  CHECK_FALSE(seen.Shows("body/jiqiangta"));

  building.jsonExtData = R"({"armyGroupBuildingShapeType": 2})";
  ChangeBuildingAnim(view, building);
  CHECK(node->getFile() == "shape_2_deu.ani");
  CHECK(seen.Skin("pBody") == "F8");
  CHECK(seen.Shows("body/jiqiangta"));
}

}  // namespace
}  // namespace game
