/*
 * Checks the rules around growing heroes: caps, items and cards needed, skills raised, and what a
 * reset, a decomposition or a composition takes and gives. Each test fills just the tables and
 * hero data that its rule reads, then compares whole lists, so that order and missing entries
 * count as well. GivenSettings overrides a configured number in the middle of some tests, to show
 * the result before and after.
 */
#include "records/heroes/data_hero_growth.h"
#include "records/army/data_embattle.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_hero_decompose.h"
#include "tables/ct_item.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using Amounts = std::vector<Amount>;

TEST_CASE_FIXTURE(HeroGame, "awakened models raise the caps from the configured quality on") {
  // Models 1 and 3 count, while 2 could be awakened but is not yet. Each one adds 5 levels and 1
  // stage: 40 + 2 × 5 = 50 and 4 + 2 × 1 = 6.
  gHeroData.books = {{1, {.awakenState = HandbookAwakenState::Awakened}},
                     {2, {.awakenState = HandbookAwakenState::Claimable}},
                     {3, {.awakenState = HandbookAwakenState::Awakened}}};
  const ct_hero_star low{.quality = 2, .max_stage = 3, .max_level = 30};
  const ct_hero_star high{.quality = 3, .max_stage = 4, .max_level = 40};
  CHECK(Numbers{GetHeroMaxLevel(low), GetHeroMaxStage(low)} == Numbers{30, 3});
  CHECK(Numbers{GetHeroMaxLevel(high), GetHeroMaxStage(high)} == Numbers{50, 6});

  // Setting 24 is the lowest quality that gains from this; without it quality 2 kept its 30
  // levels.
  GivenSettings({{24, "2"}});
  CHECK(GetHeroMaxLevel(low) == 40);
}

TEST_CASE_FIXTURE(HeroGame, "star items run from four stars to the highest, and never beyond twenty") {
  // The star stands in the id before the last two digits: 4 gives 140340401 and 20 gives
  // 140342001. Without a setting the highest star is 6, so 7 has no item.
  CHECK(Numbers{GetHeroStarItem(3), GetHeroStarItem(4), GetHeroStarItem(6), GetHeroStarItem(7)} ==
        Numbers{0, 140340401, 140340601, 0});
  GivenSettings({{14, "25"}});
  CHECK(Numbers{GetHeroStarItem(20), GetHeroStarItem(21)} == Numbers{140342001, 0});
}

TEST_CASE_FIXTURE(HeroGame, "the first stage items whose range holds the stage are offered, as many as configured") {
  // Both ends belong to the range, so stage 2 lies in all three, and how many are offered depends
  // on the count alone: one by default, then two by setting 23.
  GivenRows<ct_item>({{.ID = 140410001, .item_para1 = 0, .item_para3 = 2},
                      {.ID = 140420001, .item_para1 = 2, .item_para3 = 4},
                      {.ID = 140440001, .item_para1 = 2, .item_para3 = 5}});
  CHECK(GetHeroStageItem(2) == Numbers{140410001});
  GivenSettings({{23, "2"}});
  CHECK(GetHeroStageItem(2) == Numbers{140410001, 140420001});
  CHECK(GetHeroStageItem(5) == Numbers{140440001});
  CHECK(GetHeroStageItem(6).empty());
}

TEST_CASE("cards of any model need a star for an awakening, but not for a star-up") {
  using Cards = std::vector<HeroNeededCard>;
  CHECK(GetHeroNeededCards(ct_hero_star{.self_star = 5, .self_num = 1, .other_star = 4, .other_num = 3}) ==
        Cards{{true, 5, 1}, {false, 4, 3}});
  // Both stars are 0: the cards of the hero's own model drop out, those of any model stay.
  CHECK(GetHeroNeededCards(ct_hero_star{.self_num = 1, .other_num = 3}) == Cards{{false, 0, 3}});
  // The three cards of any model come without a star, so here they are left out.
  CHECK(GetHeroNeededCards(ct_hero_awake{.self_star = 5, .self_num = 2, .dog_num = 3}) == Cards{{true, 5, 2}});
}

TEST_CASE_FIXTURE(HeroGame, "only skills that a model has rise with its level") {
  using Raises = std::vector<HeroSkillRaise>;
  GivenRows<ct_hero>({{.hero_id = 1, .skill1_id = 11, .skill2_id = 12}, {.hero_id = 2, .skill1_id = 11}});
  // The models above have no quality set, hence the rows of quality 0. From level 1 to 2 only the
  // second skill rises, which model 2 lacks.
  GivenTable("ct_hero_level", "quality,level,skill1_level,skill2_level\n0,1,1,1\n0,2,1,2\n0,9,3,2");
  CHECK(GetHeroSkillRaises(1, 1, 9) == Raises{{1, 1, 3}, {2, 1, 2}});
  // The second skill already has level 2 at hero level 2, so it is not listed as a raise.
  CHECK(GetHeroSkillRaises(1, 2, 9) == Raises{{1, 1, 3}});
  CHECK(GetHeroSkillRaises(2, 1, 2).empty());
}

struct Reset : HeroGame {
  static constexpr int64_t shard = 701, fiveStarShard = 702, starDust = 801, stageDust = 802, talentDust = 803;
  const int64_t gold100 = GetResourceItems(ResourceType::Gold)[0], gold1000 = GetResourceItems(ResourceType::Gold)[1];

  Reset() {
    // Model 2 has no second shard, so its cards of five stars come back as the ordinary one.
    GivenTable("ct_hero", R"(hero_id,quality,is_awake,awake_star,shard_exchange_1,shard_exchange_2
1,3,1,6,701,702
2,3,0,0,701,0)");
    // Experience and gold are paid out in the largest items first, and gold too small for an item
    // as the resource itself. A shard value of 20.7 is cut before it is multiplied: two cards give
    // 40, not 41. The gold item worth 0 must be passed over.
    GivenRows<ct_item>({{.ID = heroExpItems[0], .item_para1 = 1},
                        {.ID = heroExpItems[1], .item_para1 = 10},
                        {.ID = heroExpItems[2], .item_para1 = 100},
                        {.ID = heroExpItems[3], .item_para1 = 1000},
                        {.ID = shard, .item_para2 = 20.7},
                        {.ID = fiveStarShard, .item_para2 = 50},
                        {.ID = gold100, .item_para1 = 100},
                        {.ID = gold1000, .item_para1 = 1000},
                        {.ID = GetResourceItems(ResourceType::Gold)[2], .item_para1 = 0}});
    // The 7777 of level 1 is never paid, as heroes begin there. Level 3 with 50 more has cost 400
    // + 600 + 50 = 1050.
    GivenTable("ct_hero_level", "quality,level,exp\n3,1,7777\n3,2,400\n3,3,600");
    // Resources add up over the stars gained, but the reset items of a star already include those
    // below it. From 5 to 6 that leaves 25 − 10 = 15 of 801, and 5 − 9 of 804 is below 0 and gives
    // none.
    GivenTable("ct_hero_star", R"(quality,star,self_star,self_num,res,reset_item
3,5,4,2,"2,70","801,10|804,9"
3,6,5,1,"2,30","801,25|804,5")");
    // The reset items are again totals, 3 for stage 2 and not 4, while the gold adds up: 950 +
    // 1250 = 2200.
    GivenTable("ct_hero_stage", R"(quality,stage,cost_res,reset_item
3,1,"1,950|3,5","802,1"
3,2,"1,1250","802,3")");
    // Here the reset items add up by level, 1 + 2 = 3. The two cards of five stars give 2 × 50
    // shards, and the card of six stars gives none. Level 3 is not reached and must not count.
    GivenTable("ct_hero_awake", R"(hero_id,type,level,self_star,self_num,res,reset_item
1,1,1,5,2,"4,11","803,1"
1,1,2,6,1,"4,22","803,2"
1,1,3,5,9,"4,99","803,9"
1,4,1,0,0,"3,8",)");
  }
};

TEST_CASE_FIXTURE(Reset, "a reset returns what each kind of growth has cost") {
  const struct {
    const char* name;
    HeroRecord hero;
    Amounts goods;
  } cases[] = {
      {"no growth", {.modelId = 1, .level = 1, .star = 5, .initStar = 5}, {}},
      {"1050 experience", {.modelId = 1, .level = 3, .exp = 50}, {{heroExpItems[3], 1}, {heroExpItems[1], 5}}},
      {"two stars",
       {.modelId = 1, .star = 6, .initStar = 4},
       {{shard, 40}, {fiveStarShard, 50}, {starDust, 25}, {804, 5}, {ResourceType::Wood, 100}}},
      {"a star above the five that it came with, without shards of five stars",
       {.modelId = 2, .star = 6, .initStar = 5},
       {{shard, 20}, {starDust, 15}, {ResourceType::Wood, 30}}},
      {"a stage for 950 gold",
       {.modelId = 1, .stage = 1},
       {{stageDust, 1}, {gold100, 9}, {ResourceType::Gold, 50}, {ResourceType::Oil, 5}}},
      {"two stages for 2200 gold",
       {.modelId = 1, .stage = 2},
       {{stageDust, 3}, {gold1000, 2}, {gold100, 2}, {ResourceType::Oil, 5}}},
      {"talents",
       {.modelId = 1, .star = 6, .initStar = 6, .awakes = {{1, 2}, {4, 1}}},
       {{fiveStarShard, 100}, {talentDust, 3}, {ResourceType::Iron, 33}, {ResourceType::Oil, 8}}},
      {"talents below their star", {.modelId = 1, .star = 5, .initStar = 5, .awakes = {{1, 2}}}, {}},
  };
  for (const auto& example : cases) {
    INFO(std::string(example.name));
    // The heroes share the default id, so each takes the place of the one before.
    GivenHeroes({example.hero});
    CHECK(GetResetHeroReward(example.hero.heroId) == example.goods);
  }
  CHECK(GetResetHeroReward(99).empty());
}

TEST_CASE_FIXTURE(HeroGame, "a doubled decomposition costs diamonds and gives a multiple") {
  // The row is found by the hero's star, 4. Doubling multiplies the reward by 3 here, 5 × 3 = 15,
  // and asks for the diamonds in place of the wood.
  GivenRows<ct_hero_decompose>(
      {{.cost_res = "2,30", .cost_diamond = "11,8", .diamond_times = 3, .reward = "800,5", .id = 4}});
  GivenHeroes({{.heroId = 1, .star = 4}});

  CHECK(GetHeroDecomposeRewards(1, false).items == Amounts{{800, 5}});
  CHECK(GetHeroDecomposeRewards(1, false).cost == Amount{ResourceType::Wood, 30});
  CHECK(GetHeroDecomposeRewards(1, true).items == Amounts{{800, 15}});
  CHECK(GetHeroDecomposeRewards(1, true).cost == Amount{ResourceType::Diamond, 8});
  // An unknown hero costs nothing, given as 0 gold.
  CHECK(GetHeroDecomposeRewards(2, true).cost == Amount{ResourceType::Gold, 0});
}

TEST_CASE_FIXTURE(HeroGame, "free heroes of the two lowest qualities can be composed, the weakest first") {
  GivenTable("ct_hero", "hero_id,quality\n10,1\n11,1\n20,2\n30,3");
  // Order goes by quality, then star, then level, then model: 5 comes before 4 because model 10 is
  // below 11, although its own id is higher. Hero 6 has too high a quality and 7 is locked.
  GivenHeroes({{.heroId = 1, .modelId = 20, .level = 1, .star = 1},
               {.heroId = 2, .modelId = 10, .level = 1, .star = 3},
               {.heroId = 3, .modelId = 10, .level = 9, .star = 2},
               {.heroId = 4, .modelId = 11, .level = 1, .star = 2},
               {.heroId = 5, .modelId = 10, .level = 1, .star = 2},
               {.heroId = 6, .modelId = 30},
               {.heroId = 7, .modelId = 10, .isLock = true},
               {.heroId = 8, .modelId = 10},
               {.heroId = 9, .modelId = 20}});
  // Heroes 8 and 9 would qualify, but one defends and the other marches in a troop.
  gEmbattleData.defendList[1] = 8;
  gSLGData.troop[1] = {.troopId = 1, .heroId = {6, 9}};

  const ComposeHeroes candidates = GetComposeHeroes();
  CHECK(candidates.heroIds == Numbers{5, 4, 3, 2, 1});
  CHECK(candidates.cQualityHeroNum == 4);
  CHECK(candidates.bQualityHeroNum == 1);
}

}  // namespace
}  // namespace game
