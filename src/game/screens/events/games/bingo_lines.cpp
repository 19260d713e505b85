/*
 * Walks each line from its first cell by a fixed stride: 1 along a row, 4 down a column, 5 along
 * the diagonal.
 */
#include "screens/events/games/bingo_lines.h"

namespace game {

std::array<BingoLine, bingoLineCount> GetBingoLines(const std::set<int64_t>& doneCells) {
  const auto follow = [&](int64_t cell, int64_t stride) {
    BingoLine line{.isComplete = true};
    for (bool& join : line.joins) {
      join = doneCells.contains(cell) && doneCells.contains(cell + stride);
      line.isComplete &= join;
      cell += stride;
    }
    return line;
  };
  std::array<BingoLine, bingoLineCount> lines;
  for (int64_t index = 0; index < bingoSide; ++index) {
    // Index 1 gives row 2 from cell 5 in lines[1], and column 2 from cell 2 in lines[5].
    lines[index] = follow(GetBingoCell(1, index + 1), 1);
    lines[bingoSide + index] = follow(GetBingoCell(index + 1, 1), bingoSide);
  }
  lines.back() = follow(1, bingoSide + 1);
  return lines;
}

}  // namespace game
