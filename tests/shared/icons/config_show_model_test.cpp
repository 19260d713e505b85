/*
 * Checks how an entity's outfit string is built from the rule in its table row, and how a model of
 * the encoded library is then drawn on a node. The first case needs table rows alone. The second
 * writes a library file, loads it and redraws one node, so that leftovers of an earlier drawing
 * would be noticed.
 */
#include "shared/icons/config_show_model.h"
#include "host/anim_node.h"
#include "host/pb.h"
#include "host/small/files.h"
#include "protocol/game_data.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_new_elite_army.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "An outfit is named by the rule of the entity's row") {
  CHECK(GetOutfitByRule("*_tank_*", 4) == "jap_tank_jap");
  CHECK(GetOutfitByRule("wall", 0, "broken") == "wall_broken");
  CHECK_THROWS(GetOutfitByRule("wall_*", 0));
  CHECK(TakeErrors().size() == 1);

  // Nation 4 selects jap_data_id, and level 2 reads the row 100 + 2 - 1 = 101.
  GivenRows<ct_country_model>({{.id = 7, .type = 2, .jap_data_id = 100}});
  GivenRows<ct_new_buildings>({{.id = 101, .outfit_rule = "hall_*"}});
  GivenRows<ct_new_army>({{.id = 101, .outfit_rule = "jeep_*"}});
  GivenRows<ct_new_elite_army>({{.id = 101, .outfit_rule = "ace"}});
  CHECK(GetBuildingOutfit({7, 4, 2, "broken"}) == "hall_jap_broken");
  CHECK(GetArmyOutfit({7, 4, 2}) == "jeep_jap");
  CHECK(GetEliteArmyOutfit({7, 4, 2}) == "ace");
  // Level 3 leads to id 102, which has no row, so the outfit is the common one and the state is
  // not appended.
  CHECK(GetBuildingOutfit({7, 4, 3, "broken"}) == "common_x");
}

TEST_CASE_FIXTURE(Game, "A node shows a model of the game library in its outfit, or else in another") {
  ZULDLibrary library;
  library.models[7].anims = {{"first", {"hall", "idle", ""}}, {"second", {"palace", "wave", "gold"}}};
  library.models[8] = {};
  host::small::PutFile("client.sd", host::pb::encode(library));
  LoadGameLibrary();

  const auto node = host::NEAnimNode::createNodeFromFile("empty.ani");
  const auto show = [&](int64_t groupId, std::string_view outfit) {
    ShowEntity(View(*node), groupId, outfit);
    return fmt::format("{} {} {}", node->getFile(), node->getAnimation().name, node->getCurrentSkinName());
  };
  // Model 7 has no "third", so its first animation is used.
  CHECK(show(7, "third") == "hall.ani idle ");
  CHECK_MESSAGE(show(8, "first") == "  ", "a reused row would show the building of another");
  CHECK(show(9, "first") == "  ");
  CHECK(show(7, "second") == "palace.ani wave gold");

  host::small::PutFile("client.sd", "\xFF");
  // A file that cannot be decoded must leave the library loaded before it in use.
  CHECK_THROWS(LoadGameLibrary());
  CHECK(GetEntityShowModel(7));
}

}  // namespace
}  // namespace game
