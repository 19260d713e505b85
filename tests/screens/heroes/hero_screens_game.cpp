/*
 * Builds the game state on which the tests of the hero screens run, and opens those screens for
 * them. The constructor sets the player's resources, level and one building and fills the tables,
 * with four local helpers for the heroes' models, growth, awakenings and skins. The rows refer to
 * one another by number, so a model, skill, item or bond that is renumbered in one table has to
 * follow in the others. OpenList and OpenDetail then open a screen on this state, and Cells reads
 * back what a list shows.
 */
#include "tests/screens/heroes/hero_screens_game.h"
#include "host/small/data_local.h"
#include "host/small/world/city.h"
#include "records/heroes/data_hero_skin.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero_compose.h"
#include "tables/ct_hero_decompose.h"
#include "tables/ct_hero_friendship.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_reborn.h"
#include "tables/ct_hero_skill.h"
#include "tables/ct_hero_stage.h"
#include "tables/ct_hero_symbiosis.h"
#include "tables/ct_item.h"

namespace game {
namespace {

using G = HeroScreensGame;

// The two digits of a number decide the rest. 32 becomes type 2 of quality 3, starts with 4 stars
// and can rise; 21 becomes type 1 of quality 2, starts with 3 stars and cannot.
void GivenModels() {
  std::vector<ct_hero> models;
  for (const int64_t id : {G::recruit, G::sentry, G::corporal, G::sergeant, G::captain, G::medic}) {
    // The reference holds only until the next emplace_back, which may move the rows, so a row has
    // to be finished within its own turn of the loop.
    ct_hero& model = models.emplace_back(ct_hero{.hero_id = id, .type = id % 10, .nation = 1, .quality = id / 10});
    model.init_star = model.quality + 1;
    model.up_star = model.up_stage = model.quality >= 3;
    model.hp = 1000;
    model.atk = 100;
    model.atk_count = model.true_cd = 1;
    model.skill1_id = 1;
    // What follows belongs to the captain alone. A field that all models need has to be set above
    // this line.
    if (id != G::captain) continue;
    model.skill2_id = 2;
    model.friendship1_id = G::bond;
    model.is_awake = model.awake_skill = 1;
    model.awake_star = 6;
    model.spine = "captain";
  }
  GivenRows<ct_hero>(models);
  GivenRows<ct_hero_skill>({{.id = 1}, {.id = 2}});
  // The assignment drops any texts that were there before. The keys end in the ids of the two
  // skills above, and "awakening" is the description that GivenAwakening gives to its skill row.
  host::small::language.texts = {{"loc_hero_skill_desc_1", "data = 'The skill'"},
                                 {"loc_hero_skill_desc_2", "data = 'The other skill'"},
                                 {"awakening", "data = 'awakened'"}};
}

// Qualities 1 to 4 get the same rows, so a hero's quality makes no difference to what his growth
// costs.
void GivenGrowth() {
  std::vector<ct_hero_level> levels;
  std::vector<ct_hero_star> stars;
  std::vector<ct_hero_stage> stages;
  for (int64_t quality = 1; quality <= 4; ++quality) {
    // The highest star, 7, allows 14 levels, so 15 rows cover every level that a hero can reach.
    for (int64_t level = 1; level <= 15; ++level) {
      const int64_t skill = level < 3 ? 1 : 2;
      // The values go in by position and depend on the order of the fields in ct_hero_level. The
      // third is 0 at level 1, 20 at level 3 and 140 at level 15.
      levels.push_back({quality, level, 10.0 * static_cast<double>(level - 1), skill, skill, 250});
    }
    for (int64_t star = 1; star <= 7; ++star) {
      ct_hero_star& row = stars.emplace_back(ct_hero_star{.quality = quality, .star = star});
      // One star allows 2 levels, five stars allow 10.
      row.max_level = 2 * star;
      row.max_stage = 2;
      row.base_level = star;
      row.self_star = row.other_star = 5;
      row.self_num = 1;
      row.other_num = 2;
      row.res = "1,600";
    }
    for (int64_t stage = 1; stage <= 2; ++stage) {
      stages.push_back(
          {.quality = quality, .stage = stage, .cost_res = "1,100|2,200", .success_a5 = 40, .success_c2 = 7.9});
    }
  }
  GivenRows<ct_hero_level>(levels);
  GivenRows<ct_hero_star>(stars);
  GivenRows<ct_hero_stage>(stages);
  // Level 1 of the bond names two partners, the sergeant (32) and the medic (43); level 2 names
  // the sergeant alone and leaves the second partner at its default.
  GivenRows<ct_hero_friendship>(
      {{.id = G::bond,
        .level = 1,
        .addition = "1,1500",
        .res = "2,300",
        .star = 5,
        .other1_star = "32,4",
        .other2_star = "43,5"},
       {.id = G::bond, .level = 2, .addition = "1,2500", .res = "2,400", .star = 5, .other1_star = "32,5"}});
}

// The skill has a single row. Each of the other roads has one for every level up to MaxLevel, all
// with the same cost and attributes, so a test can pick any road.
void GivenAwakening() {
  std::vector<ct_hero_awake> talents{
      {.hero_id = G::captain, .type = AwakeRoad::Skill, .level = 1, .desc = "awakening", .res = "4,500"}};
  for (int64_t road = 1; road <= AwakeRoad::LastTalents; ++road) {
    for (int64_t level = 1; level <= AwakeRoad::MaxLevel; ++level) {
      // The lists run in parallel, separated by bars. There are three descriptions and three types
      // but only two values, so 120 goes with 1093, 2 with 1106, and the third place has no value.
      talents.push_back({.hero_id = G::captain,
                         .type = road,
                         .level = level,
                         .desc = "hp|cover|surplus",
                         .dog_star = 5,
                         .dog_num = 1,
                         .res = "1,100|3,50",
                         .attribute_type = "1093|1106|1094",
                         .attribute_value = "120|2",
                         .attribute_show = "0|1103|0"});
    }
  }
  GivenRows<ct_hero_awake>(talents);
}

void GivenSkins() {
  GivenRows<ct_hero_skin>({{.id = G::plainSkin, .hero_id = G::captain, .order = 1, .quality = 1, .shard_id = -1},
                           {.id = G::coat,
                            .hero_id = G::captain,
                            .order = 2,
                            .quality = 4,
                            .name = "coat",
                            .shard_id = G::shard,
                            .attribute_list = "1093,0"}});
  // Only the coat has levels. Each number belongs to the one attribute in its list, 1093, which
  // grows from 200 to 400.
  GivenRows<ct_hero_skin_level>({{.id = G::coat, .level = 1, .shard_num = 10, .attribute_num = "200"},
                                 {.id = G::coat, .level = 2, .shard_num = 20, .attribute_num = "400"}});
}

}  // namespace

// The base class and the reference wallet are ready before this body runs, so what is set through
// wallet lands in the global player.
HeroScreensGame::HeroScreensGame() {
  using namespace FUNC_UNLOCK_TYPE;
  wallet.level = 15;
  wallet.gold = wallet.wood = wallet.oil = wallet.iron = 1000;
  // With 1,000 held and room for 5,000, a refund or reward of up to 4,000 is not cut off.
  wallet.maxGold = wallet.maxWood = wallet.maxOil = wallet.maxIron = 5000;
  wallet.diamond = 100;
  host::small::city.buildings = {
      {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 6}};
  for (const WindowId window : {WindowId::ResourcesBar, WindowId::HeroesRecruit, WindowId::HeroesShow,
                                WindowId::HeroCollection, WindowId::ItemSpeedup}) {
    StandInFor(window);
  }

  GivenSettings({{1, "50|10|60|70"}, {3, "0,0,0,0,30"}, {4, "90"}, {5, "80"}, {14, "7"}});
  GivenRows<ct_battle_config>({{222, "10"}, {223, "10"}, {224, "10"}, {225, "10"}, {235, "5"}});
  std::vector<ct_function_unlock> functions;
  for (const int64_t id : {heroBalance, heroCompose, heroDecompose, heroReborn, heroEquip}) {
    // The player's level of 15 just meets the demand of heroBalance. At any lower level down to 1
    // that function alone would be locked.
    functions.push_back({.ID = id, .unlock = 1, .unlock_para = id == heroBalance ? 15 : 1, .open = 1});
  }
  GivenRows<ct_function_unlock>(functions);
  GivenRows<ct_item>({{.ID = heroExpItems[0]},
                      {.ID = manual, .item_para1 = 100},
                      {.ID = fiveStarItem},
                      {.ID = stageItem, .item_para3 = 5},
                      {.ID = rebornItem},
                      {.ID = shard},
                      {.ID = prize}});
  // The player has 1,000 of each resource, so the cost of 300 can be paid and the cost of 1,200
  // cannot.
  GivenRows<ct_hero_compose>({{.cost_res = "1,300", .id = 1}, {.cost_res = "1,1200", .id = 2}});
  std::vector<ct_hero_decompose> decomposing;
  // Stars 1 to 5 have a row here; 6 and 7 have none.
  for (int64_t star = 1; star <= 5; ++star) {
    decomposing.push_back(
        {.cost_res = "1,50", .cost_diamond = "5,40", .diamond_times = 2, .reward = "700,3", .id = star});
  }
  GivenRows<ct_hero_decompose>(decomposing);
  // The goals are the medic and the captain, and the cost is two of rebornItem.
  GivenRows<ct_hero_reborn>({{.cost_item = "500,2", .reborn_goal = "43|41", .id = 1}});
  GivenRows<ct_hero_symbiosis>({{1, 5}, {2, 10}, {3, 20}, {4, 30}});
  // The four helpers fill different tables and read none, so their order is free.
  GivenModels();
  GivenGrowth();
  GivenAwakening();
  GivenSkins();
}

// Each call adds one more hero to troop 1, and the troop keeps those who were sent before.
void HeroScreensGame::SendOnMarch(int64_t heroId) { gSLGData.troop[1].heroId.push_back(heroId); }

Seen HeroScreensGame::OpenList(HeroListPage page) { return Open(HeroListParams{.pageType = page}); }

// The model is looked up from the hero, so he must be among the owned heroes before this is
// called.
Seen HeroScreensGame::OpenDetail(int64_t heroId, HeroDetailTab tab) {
  return Open(HeroDetailParams{.modelId = Owned(heroId).modelId, .heroId = heroId, .pageType = tab});
}

// Rows count from 0 and places from 1. The labels come in reading order: four heroes at three per
// row give places 1 to 3 of row 0 and then place 1 of row 1. perRow has to match the layout of the
// list.
Texts HeroScreensGame::Cells(const Seen& window, int64_t perRow, std::string_view label) {
  Texts texts;
  for (int64_t row = 0; row < window.RowCount(); ++row) {
    for (int64_t place = 1; place <= perRow; ++place) {
      const std::string cell = fmt::format("card_anim{}", place);
      // A last row that is not full hides its spare cells, which must not count as entries.
      if (window.Row(row).Shows(cell)) texts.push_back(window.Row(row).At(cell).Text(label));
    }
  }
  return texts;
}

void HeroScreensGame::Dismiss() {
  Wait(1s);
  TouchOutside();
}

}  // namespace game
