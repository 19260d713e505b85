/*
 * Checks the reward tables of four ranking windows: maze, mine, arena and alliance war. Each case
 * fills a reward table, gives the player's own rank or wins, opens the window and reads the icon
 * counts as a string of digits. Rewards in a row differ by count, so the string shows their order
 * and where they are cut off. Where a window has tags or tabs, pressing one switches to the rows
 * of another type.
 */
#include "records/alliance/data_corps_battle.h"
#include "records/arena/data_hero_arena.h"
#include "records/modes/data_ore.h"
#include "screens/modes/maze/window_1095_maze_rank_reward.h"
#include "tables/ct_corps_war_reward.h"
#include "tables/ct_maze_rank_reward.h"
#include "tables/ct_mine_rank.h"
#include "tables/ct_wrestle_rank_reward.h"
#include "tests/screens/tasks/ranks/rank_game.h"

namespace game {
namespace {

struct RewardTableGame : Game {
  RewardTableGame() { GivenEightItems(); }
};

TEST_CASE_FIXTURE(RewardTableGame, "the maze shows the last six rewards of a band, the last one first") {
  // The order is that of a list with the resource before the items, read from its end: 9, 2
  // becomes 29. The eight items give 876543, so the first two are cut off.
  GivenRows<ct_maze_rank_reward>(
      {{.id = 1, .rank_range = 1, .rank = "3,3", .item_reward = "102,2", .res_reward = "1,9"},
       {.id = 2, .rank_range = 1, .rank = "4,10", .item_reward = eightItems}});
  const Seen window = Open(MazeRankRewardParams{.rankType = 1, .ownRank = 10});
  CHECK(Column(window, "slider", "ranking_label") == Texts{"3~3", "4~10"});
  CHECK(window.Row(0).Skin() == "third");
  CHECK(IconCounts(window.Row(0)) == "29");
  CHECK(IconCounts(window.At("reward_own_anim")) == "876543");
  CHECK(window.Skin("reward_own_anim") == "prop_8");

  OpenWindow(MazeRankRewardParams{.rankType = 1, .ownRank = 11});
  CHECK(window.Text("rank_own_label") == "loc_commander_battle_my_rank(loc_commander_battle_no_rank)");
  CHECK(window.Skin("reward_own_anim") == "prop_0");
  window.Press("guanbi");
  CHECK(CountEvents(EVENT_TYPE::e_event_type_lua_view_goback) == 1);
}

TEST_CASE_FIXTURE(RewardTableGame, "the mine shows the highest ids first, and no reward without a place") {
  // Items are sorted by id from the highest, 104, 103, 102, with counts 4, 3, 2, and the resource
  // with 9 follows.
  GivenRows<ct_mine_rank>(
      {{.rank_type = 1, .id = 1, .rank = "1,3", .res_reward = "1,9", .item_reward = "102,2|104,4|103,3"},
       {.rank_type = 1, .id = 2, .rank = "4,10", .res_reward = "1,9", .item_reward = eightItems}});
  // Rank 10 is the inclusive end of the band 4 to 10, whose nine rewards are held to six places.
  gOreData.rankList[RankRange::Server].self = Ranked(10, playerId);
  const Seen window = Open(WindowId::OreRankReward);
  CHECK(IconCounts(window.Row(0)) == "4329");
  CHECK(window.Skin("reward_own_anim") == "prop_6");
  CHECK(window.Text("tips_label") == "loc_armoury_rank_tips(10)");

  window.Press("tag", {.id = 2});
  CHECK(!window.Shows("reward_own_anim"));
  CHECK(window.Text("rank_own_label") == "loc_commander_battle_my_rank(0)");
  CHECK(window.Text("tips_label") == "loc_armoury_rank_tips(200)");
}

TEST_CASE_FIXTURE(RewardTableGame, "the arena shows items and then resources, each reversed, for each page and tab") {
  // The first tag reads type 1 on its first tab and type 2 on its second; the second tag reads
  // type 3 and has no second tab.
  GivenRows<ct_wrestle_rank_reward>(
      {{.rank_type = 1, .rank = "4,1000", .item_reward = "102,2|103,3", .res_reward = "1,8|2,9"},
       {.rank_type = 1, .rank = "11,11", .item_reward = eightItems},
       {.rank_type = 2, .rank = "1,1", .item_reward = "105,5"},
       {.rank_type = 3, .rank = "2,2", .item_reward = "107,7"}});
  // Rank 11 lies both in 4 to 1000 and in 11 to 11, and the reward shown is that of the second
  // row.
  gHeroArenaData.selfInfo.selfRank = 11;
  const Seen window = Open(WindowId::HeroArenaReward);
  CHECK(Column(window, "slider", "ranking_label") ==
        Texts{"loc_commander_battle_rank_over_200(4,1,000)", "loc_commander_battle_rank_200(11)"});
  // Items 2, 3 turn into 3, 2 and resources 8, 9 into 9, 8 before the two are joined.
  CHECK(IconCounts(window.Row(0)) == "3298");
  CHECK(IconCounts(window.At("reward_own_anim")) == "876543");
  CHECK(!window.Shows("view"));

  // The second tab has just the band for rank 1, so rank 11 earns nothing there.
  window.Press("tab", {.id = 2});
  CHECK(window.Skin("reward_own_anim") == "prop_0");
  window.Press("tag", {.id = 2});
  CHECK(IconCounts(window.Row(0)) == "7");
  CHECK(!window.Shows("tab_anim2"));
  CHECK(!window.Shows("reward_own_anim"));
  window.Press("tag", {.id = 1});
  CHECK(window.Text("tips_label") == "loc_commander_battle_person_daily_tips");

  gHeroArenaData.groupInfo.groupType = "server";
  OpenWindow(WindowId::HeroArenaReward);
  CHECK(!window.Shows("tag_anim2"));
}

TEST_CASE_FIXTURE(RewardTableGame,
                  "the war pays by outcome, and by the wins of the month with a share for the leader") {
  GivenRows<ct_corps_war_reward>(
      {{.type = 1, .member_reward = "102,2|103,3", .single_contribution = 9, .id = 1},
       {.type = 1, .id = 2},
       {.type = 2, .member_reward = "102,2|103,3", .leader_reward = "104,4|105,5", .para = 2, .id = 5},
       {.type = 2, .para = 3, .id = 6}});
  // Two wins reach the row with para 2, which is written in green, but not the one with para 3,
  // which is listed first.
  gCorpsBattleData.alliWins = 2;
  const Seen window = Open(WindowId::CorpsBattleReward);
  // The items 2, 3 are reversed, and single_contribution follows as a further reward of 9.
  CHECK(IconCounts(window.At("weekly_res1")) == "329");
  CHECK(IconCounts(window.At("weekly_res2")) == "");

  window.Press("tag", {.id = 2});
  CHECK(Column(window, "slider_monthly", "name_label") ==
        Texts{"loc_corps_war_reward_month_times(3,2,3)", "{C=#4d992b}loc_corps_war_reward_month_times(2,2,2)"});
  // The members' 2, 3 and the leader's 4, 5 are each reversed before they are joined, so the
  // leader's share starts at the third place, where the mark shows.
  CHECK(IconCounts(window.Row(1)) == "3254");
  CHECK(!window.Row(1).Shows("prop_anim2/classify"));
  CHECK(window.Row(1).Shows("prop_anim3/classify"));
}

}  // namespace
}  // namespace game
