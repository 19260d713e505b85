/*
 * Lays the maze's cells out in boxes placed by row and column, and turns taps on them into
 * warnings, tips or requests. Draw() goes over the cells twice, because the exit looks different
 * once the boss is known to be dead. FindBox() fills boxes_, which is keyed by cell id;
 * PlayChanges() and the taps look boxes up there, so changes stay queued until something has been
 * drawn. A confirmed tip leads to a request, and its reply reports the cost through onSpent_.
 * Forget() has to come before another layer is drawn, or the old boxes would be reused.
 */
#include "screens/modes/maze/window_1090_maze_main_board.h"
#include <utility>
#include "core/enums.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/modes/data_maze.h"
#include "screens/modes/maze/window_1091_maze_tip.h"
#include "tables/ct_maze.h"
#include "tables/ct_maze_data.h"
#include "ui/controls/progress_bar.h"
#include "ui/window.h"

namespace game {
namespace {

using Cover = MazeCellState::Cover;

const char* GetCoverAnimation(Cover cover) {
  if (cover == Cover::None) return "open_obstacle";
  return cover == Cover::Transparent ? "detector" : "slabstone";
}

// The colour foretells what TapSlab() will do: only "green" leads to a tip, while both "red" and
// "ordinary" end in a warning.
const char* GetSlabSkin(MazeSlab slab) {
  if (slab == MazeSlab::CanOpen) return "green";
  return slab == MazeSlab::Blocked ? "red" : "ordinary";
}

void DrawSlab(const View& slab, int64_t cellId, Cover cover) {
  if (cover == Cover::None) return slab.Hold("", "open");
  slab.Skin("", GetSlabSkin(GetMazeSlab(cellId)));
  slab.Play("", "idle");
}

void DrawObstacle(const View& obstacle, int64_t cellType, const MazeCellState& state) {
  switch (cellType) {
    case MazeCellType::exit: return;  // it depends on the boss, who may come later
    case MazeCellType::monster3:
      // The board is kept from layer to layer, and the last boss may have died here.
      if (state.progressCurNum > 0) obstacle.Play("", "idle");
      // Shown or hidden outright, since the box is reused: a boss with 0 points left must vanish
      // on a redraw, and one with points must come back.
      return obstacle.Show("", state.progressCurNum > 0);
    case MazeCellType::kongdi: return obstacle.Show("", false);
    // The entrance stays visible even when its cell is clear; the other types that get here, a
    // rock for instance, are hidden by isClear.
    default: obstacle.Play("", "idle"); obstacle.Show("", cellType == MazeCellType::enter || !state.isClear);
  }
}

// DrawCell() finds the bar again by this name in order to remove it.
constexpr std::string_view hitPointsBar = "hit_points";

// The fill is measured against the bar's background, so both its full width and its height come
// from there. With 30 of 120 points left, the label reads "30/120".
void AddHitPoints(const View& box, int64_t cellType, const MazeCellState& state) {
  const View bar = box.Add("", "reichtreasure_obstacle_progress_bar.ani", 0, hitPointsBar);
  const Size full = bar.SizeOf("exp_progress_bar_bg");
  DrawProgressBar(bar.At("exp_progress"), full.width, state.progressCurNum, state.progressMaxNum);
  bar.Height("exp_progress", full.height);
  bar.Text("number_label", fmt::format("{}/{}", state.progressCurNum, state.progressMaxNum));
  bar.Skin("", cellType == MazeCellType::monster3 ? "boss" : "ordinary");
}

}  // namespace

// Only a reference to the window is kept, so the window has to outlive the board.
MazeBoard::MazeBoard(Screen& window, const View& board, std::function<void(const std::string&)> onSpent)
    : window_(window), board_(board), onSpent_(std::move(onSpent)) {}

void MazeBoard::Forget() {
  boxes_.clear();
  isBossDead_ = false;
}

// Drawing

void MazeBoard::Draw() {
  // DrawCell() sets this only for an uncovered boss. While the boss lies under a slab, the value
  // from an earlier drawing would otherwise remain.
  isBossDead_ = false;
  const std::vector<const ct_maze_data*> cells = GetMazeMapCells();
  for (const ct_maze_data* cell : cells) DrawCell(*cell);
  // A second pass, because the exit may stand before the boss in the list, and isBossDead_ is
  // settled only after the first.
  for (const ct_maze_data* cell : cells) {
    if (cell->npc_id == MazeCellType::exit) DrawExit(*cell);
  }
}

/// The cell's box, whose buttons stand for the cell from then on.
View MazeBoard::FindBox(const ct_maze_data& cell) {
  // A known box is returned as it is, so its buttons are given their handlers once and not on
  // every redraw.
  if (const Kept* known = FindOrNull(boxes_, cell.id)) return *known;
  // Row first, then column: a cell with pos_y 2 and pos_x 7 sits in "box2_7".
  const Row box(board_.At(fmt::format("box{}_{}", cell.pos_y, cell.pos_x)), window_);
  box.OnButton("shiban", [this, id = cell.id](const Button& button) { TapSlab(id, button.view); });
  box.OnButton("obstacle",
               [this, id = cell.id, type = cell.npc_id](const Button& button) { TapObstacle(id, type, button.view); });
  boxes_.emplace(cell.id, box);
  return box;
}

void MazeBoard::DrawCell(const ct_maze_data& cell) {
  const View box = FindBox(cell);
  const MazeCellState state = GetMazeCellStateById(cell.id);
  box.Play("", GetCoverAnimation(state.cover));
  box.Show("mask", false);
  DrawSlab(box.At("slabstone_anim"), cell.id, state.cover);
  box.Skin("obstacle_anim", state.obstacleSkin);
  // Removed before the slab check below and added anew if needed, so redraws don't pile up bars
  // and a covered cell keeps none.
  if (const std::optional<View> bar = box.FindAdded(hitPointsBar)) bar->Remove();
  // A slab hides what is beneath, so the obstacle and its points are left out. A transparent cover
  // goes on and shows them.
  if (state.cover == Cover::Slab) return;

  DrawObstacle(box.At("obstacle_anim"), cell.npc_id, state);
  if (state.progressCurNum > 0) AddHitPoints(box, cell.npc_id, state);
  // Having no points left is not enough: the boss counts as dead only if its cell also has a
  // record.
  if (cell.npc_id == MazeCellType::monster3)
    isBossDead_ = gDataMaze.cells.contains(cell.id) && state.progressCurNum <= 0;
}

void MazeBoard::DrawExit(const ct_maze_data& cell) {
  // While the slab is on, the exit must not show through.
  if (GetMazeCellStateById(cell.id).cover == Cover::Slab) return;
  const View exit = FindBox(cell).At("obstacle_anim");
  exit.Show("", true);
  exit.Play("", isBossDead_ ? "effect" : "idle");
}

void MazeBoard::PlayChanges() {
  if (boxes_.empty()) return;
  // The queue is emptied before anything is played, so no change is played twice. Changes whose
  // cell has no configuration or no box are dropped.
  for (const MazeCellUpdate& change : std::exchange(gDataMaze.updateCells, {})) {
    const ct_maze_data* cell = GetMazeCellCfg(change.dataId);
    const Kept* box = FindOrNull(boxes_, change.dataId);
    if (cell && box) PlayMazeChange(*box, *cell, change);
  }
}

// Taps

void MazeBoard::TapSlab(int64_t cellId, const View& button) {
  if (const Kept* box = FindOrNull(boxes_, cellId)) box->Play("slabstone_anim", "idle");
  const MazeSlab slab = GetMazeSlab(cellId);
  if (slab == MazeSlab::Blocked) host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_DROP_BUILD_FAIL);
  // Slabs that are blocked and those merely out of reach share this warning; only the blocked ones
  // add a sound.
  if (slab != MazeSlab::CanOpen) return Warn("loc_maze_position_locked_tips");

  // The tip is about block1 whatever the cell really holds, so it gives away nothing of what lies
  // beneath.
  const ct_maze& kind = Table<ct_maze>().at(MazeCellType::block1);
  // The toast appears whenever the action runs, whereas the cost is tied to the window by
  // ThenShowCost(). The name is copied because the action runs later.
  const Action onLifted = [name = kind.name, showCost = ThenShowCost("loc_maze_act_cost_tips", kind.cost_hp)] {
    Inform("loc_maze_remove_succ_tips", tr(name));
    showCost();
  };
  // The amount handed to the callback is ignored, as lifting a slab has the fixed price cost_hp.
  OpenWindow(
      MazeTipParams{.cellType = kind.id, .position = button.OnScreen(), .cellId = cellId, .callBack = [=](int64_t) {
                      RequestOpenCell(cellId, onLifted);
                    }});
}

void MazeBoard::TapObstacle(int64_t cellId, int64_t cellType, const View& button) {
  const MazeCellRecord* record = FindOrNull(gDataMaze.cells, cellId);
  const bool isWay = cellType == MazeCellType::enter || cellType == MazeCellType::exit;
  if (record && record->cellRemainHp <= 0 && !isWay) return;  // it is gone as soon as that has been seen
  if (const Kept* box = FindOrNull(boxes_, cellId)) box->Play("obstacle_anim", "idle");
  // Without a record there is nothing to act on, and the entrance only plays its animation.
  if (!record || cellType == MazeCellType::enter) return;
  if (cellType == MazeCellType::exit)
    return isBossDead_ ? RequestOperateCell(cellId, 0) : Warn("loc_maze_kill_boss_tips");

  // The offer ends at what the cell has left or at the player's energy, whichever is less: 500
  // points against 30 energy gives 30. With no energy it is 0, which the tip raises to 1 and
  // checks on confirming.
  int64_t most = record->cellRemainHp;
  if (const auto energy = GetMazeEnergyAgainst(cellType)) most = std::min(most, GetMazeEnergy(*energy).value);
  const char* costKey = CostsMazeAttacks(cellType) ? "loc_maze_atk_cost_tips" : "loc_maze_act_cost_tips";
  const auto act = [=, this](int64_t chosen) {
    // Allies may have gone on at it while he chose.
    const MazeCellRecord* now = FindOrNull(gDataMaze.cells, cellId);
    // If he chose 50 and only 20 are left, 20 are sent and reported as the cost. If the cell has
    // gone or is at 0, nothing is sent.
    const int64_t energy = now ? std::min(chosen, now->cellRemainHp) : 0;
    if (energy > 0) RequestOperateCell(cellId, energy, ThenShowCost(costKey, energy));
  };
  // The callback uses the board, so WhileOpen() ties it to the window that the board belongs to.
  OpenWindow(MazeTipParams{.cellType = cellType,
                           .position = button.OnScreen(),
                           .cellId = cellId,
                           .maxEnergy = most,
                           .callBack = window_.WhileOpen(act)});
}

// The reply may arrive after the window has closed, when onSpent_ must not be called any more. The
// key is kept as a bare pointer, so pass a string literal.
Action MazeBoard::ThenShowCost(const char* key, int64_t energy) {
  return window_.WhileOpen([this, key, energy] { onSpent_(tr(key, energy)); });
}

}  // namespace game
