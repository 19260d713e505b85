/*
 * Tests the alliance maze: the state of its cells, the layers and their rewards, energy, rankings
 * and the main window. The fixture lays out a small board and fetches it; later fetches replace
 * the layer, while messages 24401 add what members did to it. Cells, found items and the player's
 * own record live in gDataMaze, from which the lookups work out covers, energy and stage. Replies
 * to the player's actions change his own record, and the board waits for the message.
 */
#include "records/modes/data_maze.h"
#include "core/timeutils.h"
#include "host/small/library.h"
#include "host/small/sound.h"
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"
#include "screens/modes/maze/maze_openers.h"
#include "tables/ct_maze_rank_reward.h"
#include "tests/records/modes/maze_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;
using namespace MazeCellType;

/// Layer 4 has two rows:  1 2 3    ground  monster  boss
///                        4 5 6    ground  ground   shovel
struct Maze : MazeGame {
  static constexpr RecoverTimeType attack = RecoverTimeType::maze_detonator_energy,
                                   move = RecoverTimeType::maze_shovel_energy;

  Maze() {
    GivenRows<ct_maze_data>("ct_maze_data4", {{1, 0, 0, kongdi},
                                              {2, 1, 0, monster1},
                                              {3, 2, 0, monster3},
                                              {4, 0, 1, kongdi},
                                              {5, 1, 1, kongdi},
                                              {6, 2, 1, shovel}});
    // The ids run backwards against the table's rows, so a cell has to be found by its id and not
    // by its position.
    GivenRows<ct_maze_map_cell>({{.cell_id = "6,5,4,3,2,1", .id = 9}});
    // The checks below expect the boss to have a maximum of 400, so this hp of 1 must not be the
    // one that is used for him.
    GivenRows<ct_maze>({{.id = kongdi}, {.id = monster1, .hp = 12}, {.id = monster3, .hp = 1}, {.id = shovel}});
    Fetch({.id = 4, .mapId = 9});
  }
  static void Fetch(const Protocol4401Reply& layer) {
    RequestMazeData();
    Answer<Protocol4401>(layer);
  }
  // The fetch clears the cells of an earlier case and sets the found items; the cells then arrive
  // by message, as a member's action would bring them.
  static void GivenBoard(const std::vector<MazeCellRecord>& cells, const Numbers& items = {}) {
    Fetch({.itemId = items});
    ServerSends(24401, Message24401{.cells = cells});
  }
  static Numbers LayersInOrder() {
    Numbers layers;
    for (const MazeTask& task : GetMazeTaskData()) layers.push_back(task.cfg->id);
    return layers;
  }
};

TEST_CASE_FIXTURE(Maze, "a slab opens beside cleared ground, unless something stands right beside it") {
  // A point of hp is left, so the monster still stands on cell 2 and can block what lies beside
  // it.
  const MazeCellRecord monster{.dataId = 2, .cellRemainHp = 1};
  // Cell 5 has 2, 4 and 6 beside it and 1 and 3 across a corner. Cell 4 has 1 and 5 beside it and
  // 2 across a corner; 3 comes just before it in number but lies at the far end of the other row,
  // which the last case checks.
  const struct {
    const char* name;
    int64_t cellId;
    std::vector<MazeCellRecord> cells;
    Numbers items;
    MazeSlab slab;
  } cases[] = {
      {"beside ground", 5, {{.dataId = 4}}, {}, MazeSlab::CanOpen},
      {"across a corner", 5, {{.dataId = 1}}, {}, MazeSlab::OutOfReach},
      {"across a corner with the shovel", 5, {{.dataId = 1}}, {shovel}, MazeSlab::CanOpen},
      {"beside a monster alone", 5, {monster}, {}, MazeSlab::OutOfReach},
      {"beside ground and a monster", 5, {{.dataId = 4}, monster}, {}, MazeSlab::Blocked},
      {"a monster across a corner", 4, {{.dataId = 5}, monster}, {shovel}, MazeSlab::CanOpen},
      {"the covered boss does not block", 6, {{.dataId = 5}, {3, 400, false, true}}, {}, MazeSlab::CanOpen},
      {"what is covered does not clear", 6, {{.dataId = 3, .block = true}}, {}, MazeSlab::OutOfReach},
      {"no way around the edge", 4, {{.dataId = 3}, {.dataId = 6}}, {shovel}, MazeSlab::OutOfReach},
  };
  for (const auto& [name, cellId, cells, items, slab] : cases) {
    GivenBoard(cells, items);
    const std::string_view said = name;
    CHECK_MESSAGE(GetMazeSlab(cellId) == slab, said);
  }
}

TEST_CASE_FIXTURE(Maze, "a cell is covered until the server tells of it, and the boss until it says so") {
  using enum MazeCellState::Cover;
  // The server has said nothing about these cells yet. The monster is hidden with its full 12 hp
  // from the table, and the shovel can be seen through its cover.
  CHECK(GetMazeCellStateById(2).cover == Slab);
  CHECK(GetMazeCellStateById(2).progressCurNum == 12);
  CHECK(GetMazeCellStateById(6).cover == Transparent);

  // Both cells are sent with block set. For the ordinary monster being told of is enough to
  // uncover it; the boss stays under his slab.
  const std::vector<MazeCellRecord> cells{{.dataId = 2, .clear = true, .block = true},
                                          {.dataId = 3, .cellRemainHp = 390, .block = true}};
  GivenBoard(cells);
  CHECK(GetMazeCellStateById(2).cover == None);
  CHECK(gDataMaze.updateCells.front().isOpen);
  CHECK(GetMazeCellStateById(2).isClear);
  CHECK(GetMazeCellStateById(3).cover == Slab);
  CHECK(GetMazeCellStateById(3).progressCurNum == 390);
  // The maximum remains 400 although 390 hp are left, so it isn't taken from the record.
  CHECK(GetMazeCellStateById(3).progressMaxNum == 400);

  // The detector makes the covers transparent, over the boss as well as over cell 1, which the
  // server hasn't mentioned.
  GivenBoard(cells, {detector});
  CHECK(GetMazeCellStateById(3).cover == Transparent);
  CHECK(GetMazeCellStateById(1).cover == Transparent);
  // The board ends at cell 6, and an unknown id throws instead of giving an empty state.
  CHECK_THROWS(GetMazeCellStateById(7));
}

TEST_CASE_FIXTURE(Maze, "what members do is stored and noted for the board") {
  Fetch({.cells = {{2, {.dataId = 2, .cellRemainHp = 12}}}, .itemId = {detector}});
  // The message is applied although it carries a code. Cell 2 was known with 12 hp and now has 5,
  // a difference of 7 and no opening. Cell 3 is new with its full 400 hp, so it opens with a
  // difference of 0.
  ServerSends(24401,
              Message24401{.cells = {{.dataId = 2, .cellRemainHp = 5}, {.dataId = 3, .cellRemainHp = 400}},
                           .player = PlayerSummary{.name = "Carol"},
                           .itemId = {shovel, detector}},
              /*code=*/1);
  const std::vector<MazeCellUpdate>& updates = gDataMaze.updateCells;
  REQUIRE(updates.size() == 2);
  CHECK(std::tuple(updates[0].isOpen, updates[0].diffHp) == std::tuple(false, 7));
  CHECK(std::tuple(updates[1].isOpen, updates[1].diffHp) == std::tuple(true, 0));
  CHECK(updates[1].player.name == "Carol");
  // The detector was found before and is named again, but is kept once; the shovel is added after
  // it.
  CHECK(gDataMaze.foundItems == std::vector{detector, shovel});
  CHECK(CountEvents(e_event_type_maze_push_update) == 1);

  ServerSends(24402, Message24402{});
  CHECK(small::sounds.HasPlayed(ENUM_SOUND_INDEX::sound_goto_next));
  CHECK(CountEvents(e_event_type_maze_reset_ui) == 1);
}

TEST_CASE_FIXTURE(Maze, "the boss is uncovered when his slab is lifted, and by no blow before") {
  // The boss first loses 10 hp under his slab, which isn't an opening although the server now
  // tells of him. The same record without block is.
  for (const bool isCovered : {true, false})
    ServerSends(24401, Message24401{.cells = {{.dataId = 3, .cellRemainHp = 390, .block = isCovered}}});
  CHECK_FALSE(gDataMaze.updateCells.front().isOpen);
  CHECK(gDataMaze.updateCells.back().isOpen);
}

TEST_CASE_FIXTURE(Maze, "a new layer keeps nothing of the last, even with the same map") {
  // Fills everything that belongs to a layer, so that the next fetch has something to clear; the
  // member's moveValue isn't part of the layer.
  Fetch({.cellSkins = {{2, "wolf"}}, .itemId = {shovel}, .mineData = MazeMemberRecord{.moveValue = 3}, .passTime = 9s});
  ServerSends(24401, Message24401{.cells = {{.dataId = 1}}});
  CHECK(GetMazeCellStateById(2).obstacleSkin == "wolf");
  CHECK(GetMazeMapCells().front()->npc_id == kongdi);

  // Layer 5 puts a monster on each cell and uses the same map. Cells remembered by map alone would
  // still show the ground of layer 4.
  for (int64_t id = 1; id <= 6; ++id) AddRows<ct_maze_data>("ct_maze_data5", {{id, id, 0, monster1}});
  CHECK(GetMazeMapCells().size() == 6);
  Fetch({.id = 5});
  CHECK(GetMazeMapCells().front()->npc_id == monster1);
  CHECK(GetMazeCellStateById(2).obstacleSkin.empty());
  CHECK(gDataMaze.cells.empty());
  CHECK(gDataMaze.updateCells.empty());
  CHECK(gDataMaze.foundItems.empty());
  CHECK(GetMazeStage() == MazeStage::Playing);
  // The second fetch carries no member record, so the earlier one stays.
  CHECK(gDataMaze.ownMember.moveValue == 3);
}

TEST_CASE_FIXTURE(Maze, "the settlement goes before all else, strictly within its time") {
  const milliseconds start = timeutils::ServerTime();
  Fetch({.passTime = 9s, .settleTiming = TimingRecord{start, 1h}});
  using enum MazeStage;
  // The settlement lasts from 0s to 3600s, and both ends are outside it: at exactly 0s and 3600s
  // the stage is still or again Passed.
  for (const auto& [after, stage] : {std::pair(0s, Passed), {1s, Settlement}, {3599s, Settlement}, {3600s, Passed}}) {
    small::SetServerTime(start + after);
    CHECK(GetMazeStage() == stage);
  }
}

TEST_CASE_FIXTURE(Maze, "each energy gains a point in its interval, up to its maximum") {
  const seconds now = timeutils::Now();
  Fetch({.mineData =
             MazeMemberRecord{.moveValue = 3, .attackValue = 8, .moveLastCd = now - 1h, .attackCd = now - 59min}});
  // An hour brings two points for moving, 3 + 2 = 5, with the next in 30 minutes. For attacking,
  // 59 minutes bring none: the value stays 8 and the next is a minute away.
  CHECK(GetMazeEnergy(move).value == 5);
  CHECK(GetMazeEnergy(move).nextAt == now + 30min);
  CHECK(GetMazeEnergy(attack).nextAt == now + 1min);
  CHECK(CheckMazeEnergy(attack, 8));
  CHECK_FALSE(CheckMazeEnergy(attack, 9));
  CHECK(LastToast() == "loc_maze_atk_power_not_enough_tips");

  // Five hours would give 8 + 5 = 13 attack points, which is cut to 10; when full there is no next
  // time.
  small::SetServerTime(now + 5h);
  CHECK(GetMazeEnergy(attack).value == 10);
  CHECK_FALSE(GetMazeEnergy(attack).nextAt);

  // The value 25 is kept as the server sent it and not cut. The attack time lies an hour ahead of
  // the clock, and must neither add to the 2 points nor take from them.
  Fetch({.mineData = MazeMemberRecord{.moveValue = 25, .attackValue = 2, .attackCd = now + 6h}});
  CHECK(GetMazeEnergy(move).value == 25);
  CHECK(GetMazeEnergy(attack).value == 2);
}

TEST_CASE_FIXTURE(Maze, "energy is bought up to the maximum and paid at the reply") {
  StandInFor(WindowId::CorpsBattleBuyMobility);
  small::player.diamond = 500;
  Fetch({.mineData = MazeMemberRecord{.attackValue = 6, .attackCd = timeutils::Now() - 1h}});
  OpenBuyEnergyWindow(attack);
  const auto dialog = ParamsOf<CorpsBattleBuyMobilityParams>();
  // The stored 6 plus a point for the hour that has passed makes 7, so the dialog starts from the
  // current energy and leaves 3 to buy.
  CHECK(dialog.hasBuyNum() == 7);
  CHECK(dialog.maxBuyNum == 10);

  dialog.callback(3, 300);
  // A second press while the first purchase waits is dropped, so 300 diamonds are paid once: 500
  // becomes 200.
  dialog.callback(3, 300);
  CHECK(Answer<Protocol4407>({.member = MazeMemberRecord{.attackValue = 10}}) == Protocol4407{.mode = 1, .count = 3});
  CHECK(WaitingRequests().empty());
  CHECK(small::player.diamond == 200);
  CHECK(GetMazeEnergy(attack).value == 10);
  CHECK(CountEvents(e_event_type_maze_update_ui) == 1);
}

TEST_CASE_FIXTURE(Maze, "an action spends once and leaves the board to the server's message") {
  RequestOpenCell(1);
  RequestOpenCell(1);
  // A different action isn't held back by the waiting opening of a cell; only the repeated one is.
  RequestOperateCell(2, 4);
  CHECK_FALSE(IsScreenBlocked());
  Answer<Protocol4402>({.mineData = MazeMemberRecord{.moveValue = 7}});
  CHECK(Answer<Protocol4403>().costValue == 4);
  CHECK(WaitingRequests().empty());
  CHECK(gDataMaze.ownMember.moveValue == 7);
  // Neither reply writes to the board; its cells change when message 24401 arrives.
  CHECK(gDataMaze.cells.empty());
  CHECK(CountEvents(e_event_type_maze_update_ui) == 2);
}

TEST_CASE_FIXTURE(Maze, "the layers behind the alliance have rewards, all of them once the maze is passed") {
  StandInFor(WindowId::CustomReward);
  small::player.gold = 0;
  RequestMazeGetReward(2);
  Answer<Protocol4405>({.award = Award{.resources = {{.type = ZULResourceType::GOLD, .count = 500}}}});
  CHECK(small::player.gold == 500);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(CountEvents(e_event_type_maze_update_ui) == 1);
  // The claimed layer 2 moves to the end, behind the layers that are still to come.
  CHECK(LayersInOrder() == Numbers{1, 3, 4, 5, 2});
  CHECK(HasMazeReward());

  // Layer 0 stands for all rewards that can be had. The claim counts even though this reply names
  // no award.
  RequestMazeGetReward(0);
  Answer<Protocol4405>();
  CHECK(std::ranges::is_permutation(gDataMaze.ownMember.rewardIds, Numbers{1, 2, 3, 4}));
  CHECK(LayersInOrder() == Numbers{4, 5, 1, 2, 3});
  CHECK_FALSE(HasMazeReward());
  // Once the maze is passed there is a reward to fetch again, although the earlier ones were
  // claimed.
  Fetch({.passTime = 9s});
  CHECK(HasMazeReward());
}

TEST_CASE_FIXTURE(Maze, "the two rankings have their own rows and rewards") {
  RequestMazeRank(RankRange::Server);
  CHECK(Answer<Protocol4406>({.rank = {{.rank = 1}}}).isZone);
  RequestMazeRank(RankRange::World);
  CHECK_FALSE(Answer<Protocol4406>().isZone);
  // The world's empty reply leaves the server's row in place, as the two rankings are stored
  // apart.
  CHECK(gDataMaze.rankData.at(RankRange::Server).rank.size() == 1);

  GivenRows<ct_maze_rank_reward>({{3, 1, "4,10"}, {2, 1, "1,4"}, {1, 2, "1,50"}});
  // Rank 4 lies in both ranges, "4,10" and "1,4", and goes to row 2 even though row 3 comes first
  // in the table. Rank 10 is still inside its range and 11 is outside.
  CHECK(GetMazeRankCfg(RankRange::Server, 4)->id == 2);
  CHECK(GetMazeRankCfg(RankRange::Server, 10)->id == 3);
  CHECK_FALSE(GetMazeRankCfg(RankRange::Server, 11));
  // Rank 0 has no row even in a ranking whose range reaches 50.
  CHECK_FALSE(GetMazeRankCfg(RankRange::World, 0));
}

TEST_CASE_FIXTURE(Maze, "only in an audit build the diamonds come and go with the board") {
  StandInFor(WindowId::MazeMain);
  OpenMazeView();
  Answer<Protocol4401>();
  CHECK(IsWindowShow(WindowId::MazeMain));
  CHECK_FALSE(IsWindowShow(WindowId::ResourcesBar));

  // The flag is read when the window opens, so the same calls as above now bring the diamond bar
  // as well.
  small::library.isAuditVersion = true;
  OpenMazeView();
  Answer<Protocol4401>();
  CHECK(Seen(WindowId::ResourcesBar).Skin() == "diamond");
  CloseWindow(WindowId::MazeMain);
  // The bar goes a little after the board and not within the same call, so the test lets some time
  // pass first.
  Wait(20ms);
  CHECK_FALSE(IsWindowShow(WindowId::ResourcesBar));
}

}  // namespace
}  // namespace game
