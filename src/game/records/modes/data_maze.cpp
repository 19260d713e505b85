/*
 * Reads the maze's state out of gDataMaze and the tables: what covers a cell, which slabs can be
 * opened, how much energy there is and which rewards wait. A cell's fixed part comes from the
 * current layer's table and its changing part from the server's record; a cell without a record is
 * still covered and at full strength. Nothing here alters the player's progress. Energy and stage
 * depend on the clock and are worked out anew at each call.
 */
#include "records/modes/data_maze.h"
#include <fmt/format.h>
#include "core/among.h"
#include "core/band.h"
#include "core/config_data_model.h"
#include "core/row_or_blank.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "tables/ct_maze.h"
#include "tables/ct_maze_data.h"
#include "tables/ct_maze_map.h"
#include "tables/ct_maze_map_cell.h"
#include "tables/ct_maze_rank_reward.h"

namespace game {

MazeStore& gDataMaze = NewRecord<MazeStore>();

namespace {

// The board

const ct_maze_data& RequireCell(int64_t cellId) {
  const ct_maze_data* cell = GetMazeCellCfg(cellId);
  // For ids that must exist, such as those a map lists. GetMazeCellCfg returns null instead.
  if (!cell) throw std::runtime_error(fmt::format("layer {} of the maze has no cell {}", gDataMaze.levelId, cellId));
  return *cell;
}

MazeLayout ReadLayout() {
  MazeLayout layout;
  for (const int64_t cellId : ParseNumbers(RowOrBlank<ct_maze_map_cell>(gDataMaze.mapId).cell_id)) {
    const ct_maze_data& cell = RequireCell(cellId);
    // The row comes first in the key, then the column; FindUncoveredAt has to ask in the same
    // order.
    layout[{cell.pos_y, cell.pos_x}] = &cell;
  }
  return layout;
}

/// Two layers may share a map and still differ: the map only names rows of the layer's own table.
const MazeLayout& GetLayout() { return gDataMaze.mazeMapCfg[{gDataMaze.levelId, gDataMaze.mapId}].Get(ReadLayout); }

/// Null while it is covered, and beyond the edge of the board.
const MazeCellRecord* FindUncoveredAt(int64_t row, int64_t column) {
  const auto* cell = FindOrNull(GetLayout(), {row, column});
  const MazeCellRecord* record = cell ? FindOrNull(gDataMaze.cells, (*cell)->id) : nullptr;
  return record && !record->block ? record : nullptr;
}

MazeCellState::Cover GetCover(int64_t cellType, const MazeCellRecord* record) {
  using namespace MazeCellType;
  using Cover = MazeCellState::Cover;
  // A record normally means that the cell is uncovered. monster3 is the exception: it can have a
  // record while `block` still holds, and then stays covered.
  if (record && !(record->block && cellType == monster3)) return Cover::None;
  // Items show through their cover from the start; once the detector is found, everything does.
  return IsMazeItem(cellType) || HasMazeItem(detector) ? Cover::Transparent : Cover::Slab;
}

// The energies

struct EnergyRule {
  int64_t MazeMemberRecord::* value;
  seconds MazeMemberRecord::* lastGain;
  int64_t intervalRow, maxRow;  // of ct_battle_config
  const char* shortage;
};
constexpr EnergyRule moveRule{&MazeMemberRecord::moveValue, &MazeMemberRecord::moveLastCd, 260, 262,
                              "loc_maze_act_power_not_enough_tips"};
constexpr EnergyRule attackRule{&MazeMemberRecord::attackValue, &MazeMemberRecord::attackCd, 261, 263,
                                "loc_maze_atk_power_not_enough_tips"};

const EnergyRule& RuleOf(RecoverTimeType energy) {
  // Every energy but the detonator's falls back to the rule for moves.
  return energy == RecoverTimeType::maze_detonator_energy ? attackRule : moveRule;
}

// Rewards

ClaimState GetLayerRewardState(const ct_maze_map& layer) {
  // A pass time means that the whole maze is done, so each layer counts as passed. Before that,
  // only those below the current one do: on layer 3, these are 1 and 2.
  const bool isPassed = gDataMaze.passTime > 0s || layer.id < gDataMaze.levelId;
  if (!isPassed) return ClaimState::NotReached;
  return IsAmong(layer.id, gDataMaze.ownMember.rewardIds) ? ClaimState::Claimed : ClaimState::Claimable;
}

}  // namespace

MazeStage GetMazeStage() {
  const auto [start, duration] = gDataMaze.settleTiming;
  const milliseconds now = timeutils::ServerTime();
  // Settlement takes precedence over Passed. Both ends are excluded: a start of 1000 ms and a
  // duration of 500 ms cover 1001 to 1499. A start of 0 means that no settlement is set.
  if (start > 0ms && start < now && now < start + duration) return MazeStage::Settlement;
  return gDataMaze.passTime > 0s ? MazeStage::Passed : MazeStage::Playing;
}

// The kinds of cells

bool IsMazeMonster(int64_t cellType) {
  using namespace MazeCellType;
  return cellType == monster1 || cellType == monster2 || cellType == monster3;
}

bool IsMazeItem(int64_t cellType) {
  using namespace MazeCellType;
  return cellType == shovel || cellType == detector || cellType == map;
}

std::optional<RecoverTimeType> GetMazeEnergyAgainst(int64_t cellType) {
  if (IsMazeMonster(cellType)) return RecoverTimeType::maze_detonator_energy;
  if (cellType == MazeCellType::rock) return RecoverTimeType::maze_shovel_energy;
  // Neither a monster nor rock: no energy is named for such a cell.
  return std::nullopt;
}

bool CostsMazeAttacks(int64_t cellType) {
  constexpr int64_t attackEnergy = 2;
  return Table<ct_maze>().at(cellType).cost_type == attackEnergy;
}

// The board

std::vector<const ct_maze_data*> GetMazeMapCells() {
  std::vector<const ct_maze_data*> cells;
  for (const auto& [position, cell] : GetLayout()) cells.push_back(cell);
  return cells;
}

const ct_maze_data* GetMazeCellCfg(int64_t cellId) {
  // Each layer has a table of its own, so layer 3 reads ct_maze_data3. The same cell id can mean
  // something else on another layer.
  const auto* layer = FindTable<ct_maze_data>(fmt::format("ct_maze_data{}", gDataMaze.levelId));
  return layer ? layer->row(cellId) : nullptr;
}

bool HasMazeItem(int64_t cellType) { return IsAmong(cellType, gDataMaze.foundItems); }

MazeCellState GetMazeCellStateById(int64_t cellId) {
  const int64_t cellType = RequireCell(cellId).npc_id;
  // The strength of monster3 depends on the layer; the other kinds have theirs in ct_maze.
  const int64_t fullHp = cellType == MazeCellType::monster3 ? RowOrBlank<ct_maze_map>(gDataMaze.levelId).bosshp
                                                            : Table<ct_maze>().at(cellType).hp;
  const MazeCellRecord* record = FindOrNull(gDataMaze.cells, cellId);
  const std::string* skin = FindOrNull(gDataMaze.cellSkins, cellId);
  return {.cover = GetCover(cellType, record),
          .isClear = record && record->clear,
          .obstacleSkin = skin ? *skin : "",
          .progressCurNum = record ? record->cellRemainHp : fullHp,
          .progressMaxNum = fullHp};
}

// Looks at the eight cells around the slab. Cleared ground beside it puts it in reach, and
// diagonal ground counts only with the shovel. An uncovered neighbour with HP left blocks it, but
// not diagonally. With cleared ground to the left and a monster of 30 HP above, the slab is
// Blocked; without the cleared ground it is OutOfReach, whatever else stands there.
MazeSlab GetMazeSlab(int64_t cellId) {
  const ct_maze_data& cell = RequireCell(cellId);
  const bool hasShovel = HasMazeItem(MazeCellType::shovel);
  bool isBesideClearGround = false, isBlocked = false;
  for (const int64_t down : {-1, 0, 1}) {
    for (const int64_t right : {-1, 0, 1}) {
      const bool isItself = down == 0 && right == 0, isDiagonal = down != 0 && right != 0;
      if (isItself || (isDiagonal && !hasShovel)) continue;
      const MazeCellRecord* neighbour = FindUncoveredAt(cell.pos_y + down, cell.pos_x + right);
      if (!neighbour) continue;
      isBesideClearGround |= neighbour->cellRemainHp <= 0;
      isBlocked |= neighbour->cellRemainHp > 0 && !isDiagonal;
    }
  }
  if (!isBesideClearGround) return MazeSlab::OutOfReach;
  return isBlocked ? MazeSlab::Blocked : MazeSlab::CanOpen;
}

// The energies

MazeEnergy GetMazeEnergy(RecoverTimeType energy) {
  const EnergyRule& rule = RuleOf(energy);
  const int64_t told = gDataMaze.ownMember.*rule.value;
  const int64_t max = ToCount(GetBattleCfgValue(rule.maxRow));
  // At or above the maximum nothing regenerates, and a surplus is kept rather than cut.
  if (told >= max) return {told, max, std::nullopt};

  const seconds interval = std::chrono::minutes(ToCount(GetBattleCfgValue(rule.intervalRow)));
  const seconds lastGain = gDataMaze.ownMember.*rule.lastGain;
  // Only whole intervals count, and a last gain in the future counts as no time at all. With 3 of
  // 10 stored, an interval of 10 minutes and the last gain 25 minutes ago, 2 are gained: the value
  // is 5, and the next one comes 30 minutes after the last gain, in 5 minutes.
  const int64_t gained = FloorDiv(std::max(timeutils::Now() - lastGain, 0s).count(), interval.count());
  if (told + gained >= max) return {max, max, std::nullopt};
  return {told + gained, max, lastGain + (gained + 1) * interval};
}

bool CheckMazeEnergy(RecoverTimeType energy, int64_t value) {
  // Compares with the regenerated value, not the stored one. Having exactly the cost is enough.
  if (value <= GetMazeEnergy(energy).value) return true;
  Warn(RuleOf(energy).shortage);
  return false;
}

// Rewards

std::vector<MazeTask> GetMazeTaskData() {
  std::vector<MazeTask> tasks;
  for (const ct_maze_map* layer : Table<ct_maze_map>().sortedBy(&ct_maze_map::id)) {
    tasks.push_back({layer, GetLayerRewardState(*layer)});
  }
  // Groups the layers by the order of ClaimState's values. The sort must be stable to keep them by
  // id within a group.
  std::ranges::stable_sort(tasks, {}, &MazeTask::state);
  return tasks;
}

bool HasMazeReward() { return IsAmong(ClaimState::Claimable, Table<ct_maze_map>(), GetLayerRewardState); }

RowList<ct_maze_rank_reward> GetMazeRankCfgs(int64_t rankRange) {
  return Table<ct_maze_rank_reward>().rows(&ct_maze_rank_reward::rank_range, rankRange, &ct_maze_rank_reward::id);
}

const ct_maze_rank_reward* GetMazeRankCfg(int64_t rankRange, int64_t rank) {
  for (const ct_maze_rank_reward* reward : GetMazeRankCfgs(rankRange)) {
    // The first band that holds the rank wins, in order of id; null if none does.
    if (ParseBand(reward->rank).Holds(rank)) return reward;
  }
  return nullptr;
}

}  // namespace game
