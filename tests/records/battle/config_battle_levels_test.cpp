/*
 * Checks what is read from the tables for a battle against the computer: the defending heroes, the
 * level's title and rewards, and the values of a single entity. The first two are looked up by the
 * level's name in a table that depends on the battle type; an entity's values are merged from
 * three tables.
 */
#include "records/battle/config_battle_levels.h"
#include "tables/ct_h3o_levels.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_skill_level.h"
#include "tables/ct_hero_stage.h"
#include "tables/ct_hero_star.h"
#include "tables/ct_map_entity.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "defenders grow by level, stage, star and their second skill, rounded up") {
  GivenRows<ct_hero>({{.hero_id = 1001, .quality = 3, .hp = 200, .atk = 100, .skill2_id = 7},
                      {.hero_id = 1002, .quality = 3, .hp = 201, .skill2_id = 7}});
  GivenRows<ct_hero_level>({{.quality = 3, .level = 10, .hp_addition = 10, .skill2_level = 2, .atk_addition = 10}});
  GivenRows<ct_hero_stage>({{.quality = 3, .stage = 2, .hp_addition = 5}});
  GivenRows<ct_hero_star>({{.quality = 3, .star = 3, .hp_addition = 20}});
  GivenRows<ct_hero_skill_level>({{.id = 7, .level = 2, .hp_addition = 0.5}});

  // The fields are place, hero, level, star, stage and an optional awake mark, for which just 1
  // means awake. The percentages are added before they are applied: 10 + 5 + 20 + 0.5 = 35.5, so
  // 200 becomes exactly 271, which rounding must not lift to 272, and 201 becomes 272.355, so 273.
  // The third hero has no rows for star 1 and stage 0 and gets 10.5 %: 221.
  const auto heroes = ReadLevelHeroes("1,1001,10,3,2|2,1002,10,3,2,1|4,1001,10,1,0,2");
  REQUIRE(heroes.size() == 3);
  CHECK(heroes[0].heroHP == 271);
  CHECK(heroes[0].heroAttack == 110);
  CHECK(heroes[1].heroHP == 273);
  CHECK(heroes[2].heroHP == 221);
  CHECK(heroes[2].heroBaseIndex == 4);
  CHECK(std::vector{heroes[0].isAwake, heroes[1].isAwake, heroes[2].isAwake} == std::vector{false, true, false});
  CHECK(ReadLevelHeroes("-1").empty());
  CHECK(ReadLevelHeroes("").empty());

  // Two rows share the name, and the first one holds.
  GivenRows<ct_map_entity>({{.id = 1, .name = "hill", .level_hero = "1,1001,10,3,2"}, {.id = 2, .name = "hill"}});
  CHECK(GetHeroCampDataForLevel(BattlePveType::WorldMapArea, "hill").size() == 1);
  CHECK(GetHeroCampDataForLevel(BattlePveType::BossBattle, "hill").empty());
}

TEST_CASE_FIXTURE(Game, "a level is found by its name in the table of its kind") {
  GivenRows<ct_map_entity>(
      {{.id = 1, .name = "hill", .level_name = "loc_hill", .res_reward = "-1", .item_reward = "101,2"}});
  GivenRows<ct_h3o_levels>({{.name = "hill", .level = 4, .loc_name = "loc_fort", .power = 900, .id = 1}});

  const auto level = GetPVELevelData(BattlePveType::WorldMapPoint, "hill");
  REQUIRE(level);
  CHECK(level->title == "loc_hill");
  CHECK(level->resReward.empty());
  CHECK(level->itemReward == std::vector<Amount>{{101, 2}});
  // The untranslated keys show how the title is built: the level, then the name.
  CHECK(GetPVELevelData(BattlePveType::GVE, "hill")->title == "loc_hero_level(4)loc_fort");
  CHECK_FALSE(GetPVELevelData(BattlePveType::WarLord, "hill"));
}

TEST_CASE_FIXTURE(Game, "of an entity's three tables the later one holds") {
  GivenTable("ct_entity_level_common", "entity_id,level,hp,atk\ntank,7,100,10\n");
  GivenTable("ct_entity_unit", "entity_id,atk,range,ai\ntank,20,3,rush\n");
  GivenTable("ct_entity_level_tank", "level,range\n1,4\n5,5\n10,6\n");
  const auto params = [](int64_t level) { return GetBattleEntityParams("tank", level, BattleEntityKind::Unit); };

  // Level 7 reaches the row of level 5 in the entity's own table, which sets the range to 5 but
  // must not overwrite the level.
  const TableColumns expected{
      {"level", int64_t{7}}, {"hp", 100.0}, {"atk", int64_t{20}}, {"range", int64_t{5}}, {"ai", "rush"}};
  CHECK((params(7) == expected));
  CHECK(std::get<int64_t>(params(10).at("range")) == 6);
  // Level 0 lies below the first row of the entity's own table, so the unit's range of 3 remains.
  CHECK(std::get<int64_t>(params(0).at("range")) == 3);
  CHECK(GetBattleEntityParams("jeep", 1, BattleEntityKind::Build).empty());
}

}  // namespace
}  // namespace game
