/// The cells of the maze, as window 1090 shows them.
#pragma once
#include "ui/placed.h"

namespace game {

struct ct_maze_data;
struct MazeCellUpdate;

class MazeBoard {
 public:
  /// `onSpent` is given a text that says what the player's own action has cost.
  MazeBoard(Screen& window, const View& board, std::function<void(const std::string& cost)> onSpent);
  MazeBoard(const MazeBoard&) = delete;

  /// Forgets the cells. To be called before another layer is drawn.
  void Forget();
  bool IsDrawn() const { return !boxes_.empty(); }
  void Draw();
  /// Plays what the members have done since the last time, on the board as it is drawn now. Without one, that waits.
  void PlayChanges();

 private:
  View FindBox(const ct_maze_data& cell);
  void DrawCell(const ct_maze_data& cell);
  void DrawExit(const ct_maze_data& cell);

  void TapSlab(int64_t cellId, const View& button);
  void TapObstacle(int64_t cellId, int64_t cellType, const View& button);
  Action ThenShowCost(const char* key, int64_t energy);

  Screen& window_;
  const Kept board_;
  const std::function<void(const std::string&)> onSpent_;
  std::map<int64_t, Kept> boxes_;  // by cell
  bool isBossDead_ = false;        // as far as the board shows
};

/// Lets a text rise from a node that has a "tips_label".
void PlayMazeWord(const View& word, std::string_view text);
/// The sound, the toast and the animations of one change, at the node of its cell.
void PlayMazeChange(const View& box, const ct_maze_data& cell, const MazeCellUpdate& change);

}  // namespace game
