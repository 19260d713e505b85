/*
 * Follows a model group to the entity behind it. The group's row in ct_country_model holds a first
 * id for each nation, the level moves on from that id, and the group's type chooses the table in
 * which the result is looked up. The cases fill these tables with just enough rows to show each
 * step, and the ways in which a step can find nothing.
 */
#include "core/config_model_group.h"
#include "core/config_data_model.h"
#include "host/small/data_local.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_new_elite_army.h"
#include "tables/ct_new_weapon.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "Each nation has its name and its own columns of a model group") {
  // The order matters: a nation's number is its place in this list, from 1 for usa to 8 for other.
  const std::string_view names[]{"usa", "deu", "eng", "jap", "sov", "chn", "me", "other"};
  for (int64_t nation = 1; const std::string_view name : names) {
    GivenTable("ct_country_model", fmt::format("id,{0}_data_id,{0}_army_country_id\n7,1001,55\n", name));
    CHECK(GetNationName(nation) == name);
    CHECK(GetEntityDataModelId(7, nation) == 1001);
    // Level 1 is the id itself, so level 5 gives 1001 + 5 - 1 = 1005.
    CHECK(GetEntityDataModelId(7, nation, 5) == 1005);
    CHECK(GetEntityDataArmyCountryId(7, nation++) == 55);
  }
  // The numbers just outside 1 to 8. Each throw leaves one error, hence the two taken below, while
  // the missing group 8 gives 0 and no error.
  for (const int64_t nation : {0, 9}) {
    CHECK(GetNationName(nation).empty());
    CHECK_THROWS(GetEntityDataModelId(7, nation));
  }
  CHECK(GetEntityDataModelId(8, 1) == 0);
  CHECK(TakeErrors().size() == 2);
}

TEST_CASE_FIXTURE(Game, "An entity comes from the table of its group's kind") {
  for (int64_t kind = 1; kind <= 5; ++kind) AddRows<ct_country_model>({{.id = kind, .type = kind, .usa_data_id = 100}});
  GivenRows<ct_new_army>({{.id = 101, .levelup_time = 60, .cost_res = "1,50", .namekey = "army"}});
  GivenRows<ct_new_buildings>({{.id = 101, .namekey = "building", .population = 12}});
  GivenRows<ct_new_weapon>({{.id = 101, .namekey = "weapon", .note = "hits", .model_icon = "bomb"}});
  GivenRows<ct_new_elite_army>({{.id = 101, .icon = "star", .namekey = "elite"}});

  // Nation 1 at level 2 leads from 100 to row 101 in whichever table the kind selects.
  const auto entity = [](int64_t group) { return GetEntityDataModel(group, 1, 2).value(); };
  CHECK(entity(1).namekey == "army");
  CHECK(entity(1).levelup_time == 60s);
  CHECK(entity(1).cost_res == "1,50");
  CHECK(entity(2).population == 12);
  CHECK(entity(3).note == "hits");
  CHECK(entity(3).model_icon == "bomb");
  CHECK(entity(5).icon == "star");
  CHECK(entity(5).kind == EntityKind::EliteArmy);
  // Three ways to find nothing: kind 4 yields no entity, level 3 needs a row 102 that does not
  // exist, and there is no group 6.
  CHECK_FALSE(GetEntityDataModel(4, 1, 2));
  CHECK_FALSE(GetEntityDataModel(1, 1, 3));
  CHECK_FALSE(GetEntityDataModel(6, 1, 2));
}

TEST_CASE_FIXTURE(Game, "Only the groups 510 to 512 have an entity id for each nation") {
  for (int64_t id = 509; id <= 513; ++id) AddRows<ct_country_model>({{.id = id, .entity_id = "a|b|c"}});
  // Outside 510 to 512 the text is returned whole, separators included.
  CHECK(GetEntityId(509, 3) == "a|b|c");
  CHECK(GetEntityId(510, 1) == "a");
  CHECK(GetEntityId(512, 3) == "c");
  // The text has three parts, so a fourth nation gets an empty one.
  CHECK(GetEntityId(511, 4) == "");
  CHECK(GetEntityId(513, 3) == "a|b|c");
}

TEST_CASE_FIXTURE(Game, "A nation can build the listed buildings that it has") {
  for (const int64_t id : {6, 5, 4, 3, 2}) AddRows<ct_country_model>({{.id = id, .type = 2, .deu_data_id = id * 10}});
  AddRows<ct_country_model>({{.id = 1, .type = 1, .deu_data_id = 60}});
  GivenRows<ct_new_buildings>({{.id = 60, .namekey = "loc_mill", .function_note = "loc_saws", .type = 3},
                               {.id = 50, .type = 4},
                               {.id = 40, .type = 1, .sequence = -1},
                               {.id = 20, .type = 1, .sequence = 5}});
  // Group 5 drops out by its building's type 4, group 4 by the sequence -1, group 3 because
  // building 30 has no row, and group 1 by its own type, although its building 60 exists.
  CHECK(GetCraftableBuildingModelGroupIds(2) == Numbers{6, 2});

  host::small::language.texts = {{"loc_mill", "Sawmill"}, {"loc_saws", "Makes wood"}};
  CHECK(GetBuildingName(GetBuildingEntityDataModel(60)) == "Sawmill");
  CHECK(GetBuildingNote(GetBuildingEntityDataModel(60)) == "Makes wood");
  // A building without a row still gets a text to show.
  CHECK(GetBuildingName(GetBuildingEntityDataModel(30)) == "#Error#");
}

}  // namespace
}  // namespace game
