/// The lines of the bingo's grid, whose 16 cells are numbered row by row from 1.
#pragma once
#include <array>
#include <set>
#include "core/core.h"

namespace game {

inline constexpr int64_t bingoSide = 4;
inline constexpr int64_t bingoLineCount = 2 * bingoSide + 1;

/// Both from 1.
constexpr int64_t GetBingoCell(int64_t column, int64_t row) { return (row - 1) * bingoSide + column; }

struct BingoLine {
  std::array<bool, bingoSide - 1> joins{};  // whether its first two cells are done, its second and third, …
  bool isComplete = false;
};
/// The rows, the columns, and the diagonal from the top left. The other diagonal is no line.
std::array<BingoLine, bingoLineCount> GetBingoLines(const std::set<int64_t>& doneCells);

}  // namespace game
