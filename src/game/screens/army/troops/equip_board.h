/// Six pieces of equipment around the selected one, whose level the player raises for items: those of the elite troops
/// (window 523) and the army's chips (window 800). Both have layouts with the same nodes.
#pragma once
#include "core/text/stringutils.h"
#include "ui/lists/list.h"

namespace game {

inline constexpr int64_t equipBoardPositions = 6;

/// A piece at its present level.
struct BoardPiece {
  int64_t position, level;
  std::string nameKey;
  bool risesByLevel;           // or else by a stage
  bool hasNext;                // level
  std::optional<Amount> cost;  // of reaching that; absent when it is free

  /// The piece of a row of ct_equip_elite or ct_equip_chip.
  template <class Config> static BoardPiece Of(const Config& row, bool hasNext) {
    return {row.position, row.level, row.name, row.type == 1, hasNext, ParseAmount(row.cost_item)};
  }
  bool CanRise() const;
};

/// The slot of a position, with its icon "item1".
Row GetBoardSlot(const Row& board, int64_t position);
/// The piece's name, level and position.
void DrawSelectedPiece(const View& board, const BoardPiece& piece);
/// What its next level costs, or that it has none.
void DrawPieceUpgrade(const View& board, const BoardPiece& piece);
/// Whether there is a next level and the player can pay for it. He is shown where to get an item that he lacks.
bool CheckPieceUpgrade(const BoardPiece& piece);

struct PieceAttribute {
  int64_t type;
  double value;  // in percent
};
/// Reads the attributes of a row from its "type|type" and "value|value".
std::vector<PieceAttribute> ParsePieceAttributes(std::string_view types, std::string_view values);
struct AttributeLine {
  std::string name, value, next;
};
void DrawPieceAttributes(const Row& board, const char* rowLayout, std::vector<AttributeLine> lines);

}  // namespace game
