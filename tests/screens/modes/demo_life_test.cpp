// What the demo's tables and replies say of Alice has to fit together, as the windows show both.
#include "core/scenes.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_maze.h"
#include "records/modes/data_ore.h"
#include "tables/ct_maze_data.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(DemoGame, "Alice has something waiting in the arena, the expedition and the mine") {
  CHECK(IsShowHeroArenaRedPoint());
  CHECK(IsShowOreRedPoint());
  for (const int64_t land : {ExpeditionType::Hero, ExpeditionType::Soldier}) {
    CHECK(IsShowExpeditionRedPointByType(land));
    CHECK(GetNearlyStarRewardByType(land).claimable);
  }
  RequestHeroArenaData();
  Settle();
  const HeroArenaSelfInfo& self = gHeroArenaData.selfInfo;
  // Ranks count from 1 and the list from 0, so rank 1 is entry 0. With at(), a rank of 0 or one
  // past the end throws instead of reading beyond the list.
  CHECK(gHeroArenaData.groupInfo.rank.at(self.selfRank - 1).player->name == "Alice");
  CHECK(self.serverRank == 1);
  CHECK(gHeroArenaData.isHasScoreReward);
}

TEST_CASE_FIXTURE(DemoGame, "Alice digs on through the demo's maze") {
  constexpr int64_t monster = 323, behindMonster = 324;
  RequestMazeData();
  Settle();
  REQUIRE(GetMazeMapCells().size() == 60);
  for (const ct_maze_data* cell : GetMazeMapCells()) {
    const MazeCellState state = GetMazeCellStateById(cell->id);
    CHECK(state.progressCurNum <= state.progressMaxNum);
  }
  CHECK(HasMazeReward());
  // Nothing is sent for cell 324 before the blow at 323, yet its slab goes from OutOfReach to
  // CanOpen. Three units of energy are enough to bring down the demo's monster.
  CHECK(GetMazeSlab(behindMonster) == MazeSlab::OutOfReach);
  RequestOperateCell(monster, 3);
  Settle();
  CHECK(GetMazeSlab(behindMonster) == MazeSlab::CanOpen);
  RequestOpenCell(behindMonster);
  Settle();
  CHECK(GetMazeCellStateById(behindMonster).cover == MazeCellState::Cover::None);
}

TEST_CASE_FIXTURE(DemoGame, "Alice gathers in the demo's mine and loots a point") {
  InstallStandIns();
  StandInFor(WindowId::PlayerInfoEmbattle);
  OpenOreMainWindow([] { RequestEnterOreData({.type = 3, .page = 2}); });
  Settle();
  // The next check reads through this pointer on both sides, so the test has to stop here if Alice
  // owns no point.
  REQUIRE(gOreData.ownPointData);
  CHECK(GetOreGatheredAmount(*gOreData.ownPointData) == gOreData.ownPointData->occupier->stash);

  RequestOreBattleStartFight({.oreType = 3, .pointId = 7, .occupy = false});
  Settle();
  ParamsOf<PlayerInfoEmbattleParams>().callback();
  Settle();
  REQUIRE(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
  RequestOrePvpBattleFinish({.battleStar = 3}, {});
  Settle();
  // The same loot is kept twice, as the award in the mine's result and as the winnings in the
  // battle's own data, and the two must agree.
  CHECK(gOreData.battleResultData.award->resources.at(0).count == gBattleData.battleData.winResources.at(0).value);
}

}  // namespace
}  // namespace game
