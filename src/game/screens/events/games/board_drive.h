/// The way of the car round the board game's loop. The server has decided the roll: this is only its replay.
#pragma once
#include "core/core.h"

namespace game {

inline constexpr int64_t boardCells = 24;  // numbered from 1

/// What the player can put on a cell, by the numbers that an event gives them.
enum class BoardItem {
  Bulldozer = 1,  // a car that stops on it drives on, and collects every cell on its way
  Barricade = 2,  // stops a car that would pass
  Double = 3,     // changes only the award
};

int64_t GetCellAhead(int64_t cell, int64_t distance = 1);
/// The look of what drives onto that cell: "F1" to "F4".
std::string_view GetDirectionSkin(int64_t cell);

struct BoardCar {
  int64_t cell = 1;
  bool isBulldozer = false;
  int64_t bulldozerCellNum = 0;  // that it has still to collect; what a barricade cuts off is left for the next die
};
/// The car has reached a cell: the next one or, for a first die that leads nowhere, its own.
struct DriveStep {
  BoardCar car;
  bool isCollected = false;
  bool isStop = false;  // the car stops here, which takes the cell's item off the board
};

struct BoardRoll {
  BoardCar car;
  std::vector<int64_t> dice;
  std::map<int64_t, BoardItem> placed = {};  // by cell
  int64_t bulldozerCellMax = 0;              // how far a bulldozer drives
};
std::vector<DriveStep> PlanDrive(BoardRoll roll);

}  // namespace game
