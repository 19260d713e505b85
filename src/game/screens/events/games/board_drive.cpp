/*
 * Turns a roll into the list of cells that the car reaches one by one, on a copy of the board that
 * it changes as it goes.
 */
#include "screens/events/games/board_drive.h"
#include <deque>

namespace game {

int64_t GetCellAhead(int64_t cell, int64_t distance) {
  // Goes round the loop: from cell 23, a distance of 3 gives (22 + 3) % 24 + 1 = 2. Negative
  // distances count as 0.
  return (cell - 1 + std::max<int64_t>(distance, 0) % boardCells) % boardCells + 1;
}

std::string_view GetDirectionSkin(int64_t cell) {
  if (cell < 2 || cell > 21) return "F4";
  return cell <= 9 ? "F1" : cell <= 13 ? "F2" : "F3";
}

std::vector<DriveStep> PlanDrive(BoardRoll roll) {
  BoardCar& car = roll.car;
  const auto standsOn = [&](BoardItem item) {
    const auto found = roll.placed.find(car.cell);
    return found != roll.placed.end() && found->second == item;
  };
  const auto moveOneCell = [&] {
    car.cell = GetCellAhead(car.cell);
    const bool collects = car.bulldozerCellNum > 0;
    if (collects) --car.bulldozerCellNum;
    // The bulldozer turns back into a car on the first cell that it no longer collects.
    car.isBulldozer &= collects;
    return DriveStep{.car = car, .isCollected = collects};
  };

  std::vector<DriveStep> steps;
  std::deque<int64_t> distances(roll.dice.begin(), roll.dice.end());
  while (!distances.empty()) {
    const int64_t target = GetCellAhead(car.cell, distances.front());
    distances.pop_front();
    steps.push_back(steps.empty() && target == car.cell ? DriveStep{car} : moveOneCell());
    while (car.cell != target && !standsOn(BoardItem::Barricade)) steps.push_back(moveOneCell());

    if (standsOn(BoardItem::Bulldozer)) {
      car.isBulldozer = true;
      car.bulldozerCellNum = roll.bulldozerCellMax;
      // Put before the remaining dice, so the bulldozer's drive is finished first.
      distances.push_front(roll.bulldozerCellMax);
    }
    roll.placed.erase(car.cell);
    steps.back() = {.car = car, .isCollected = true, .isStop = true};
  }
  return steps;
}

}  // namespace game
