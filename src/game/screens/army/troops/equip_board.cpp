/*
 * Draws a board of equipment pieces with the selected piece's level, upgrade cost and attributes,
 * and decides whether it can be upgraded. One test of the cost against the items owned lies behind
 * the colour of the price, CanRise and the check on upgrading, so what is shown and what is
 * allowed agree.
 */
#include "screens/army/troops/equip_board.h"
#include <array>
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "records/player/data_item.h"

namespace game {
namespace {

// A piece without a cost counts as covered, and owning exactly the amount is enough.
bool IsCovered(const std::optional<Amount>& cost) { return !cost || cost->count <= GetItemNum(cost->id); }

std::string GetCostText(const Amount& cost) {
  // Doubled braces print as single ones, which the label reads as markup. Owning 5 of 8 gives a
  // red 5 followed by a white /8.
  return fmt::format("{{T=rich/btn_consume_12_{}.png}} {{C=#{}}}{}{{C=#ffffff}}/{}", cost.id,
                     IsCovered(cost) ? "79f61d" : "ff5454", GetItemNum(cost.id), cost.count);
}

}  // namespace

// The first condition is needed because a piece at its highest level may have no cost, which would
// pass as covered.
bool BoardPiece::CanRise() const { return hasNext && IsCovered(cost); }

Row GetBoardSlot(const Row& board, int64_t position) {
  // The layout numbers its nodes by columns, and the positions run by rows.
  constexpr std::array<int64_t, equipBoardPositions> nodes{1, 4, 2, 5, 3, 6};
  // Positions start at 1: position 2 is node 4, and position 3 is node 2. One outside 1 to 6 makes
  // at() throw.
  return board.At("prop", nodes.at(static_cast<size_t>(position - 1)));
}

void DrawSelectedPiece(const View& board, const BoardPiece& piece) {
  board.Text("name_label", tr(piece.nameKey));
  board.Text("lv_label", tr("loc_elite_equip_level", piece.level));
  board.Text("position_label",
             tr("loc_elite_equip_position", tr(fmt::format("loc_elite_equip_position_{}", piece.position))));
  board.Text("attribute_label", tr("loc_hero_attribute_info"));
}

void DrawPieceUpgrade(const View& board, const BoardPiece& piece) {
  if (!piece.hasNext) {
    board.Skin("", "max");
    board.Text("max_label", tr("loc_level_up_to_roof"));
    return;
  }
  board.Text("consume_number_label", piece.cost ? GetCostText(*piece.cost) : "");
  board.Text("confirm_anim/btn_label", tr(piece.risesByLevel ? "loc_hero_level_up" : "loc_hero_stage_up"));
}

// More than a check: when only the items are lacking, it also opens the view of where to get them.
// The cost can be read there, since a missing one would have been covered.
bool CheckPieceUpgrade(const BoardPiece& piece) {
  if (piece.hasNext && !IsCovered(piece.cost)) OpenSourceJumpView(SourceKind::Item, piece.cost->id);
  return piece.CanRise();
}

// Pairs types and values by their place: types "3|7" with values "10" give 3 with 10 and 7 with 0.
// Values beyond the last type are ignored.
std::vector<PieceAttribute> ParsePieceAttributes(std::string_view types, std::string_view values) {
  const std::vector<std::string> numbers = split(values, "|");
  std::vector<PieceAttribute> attributes;
  for (const int64_t type : ParseNumbers(types, '|'))
    attributes.push_back({type, attributes.size() < numbers.size() ? ToReal(numbers[attributes.size()]) : 0});
  return attributes;
}

void DrawPieceAttributes(const Row& board, const char* rowLayout, std::vector<AttributeLine> lines) {
  const auto draw = [](const AttributeLine& line, const Row& row) {
    row.Text("attribute_name_label", line.name);
    row.Text("attribute_number_label", line.value);
    row.Text("add_label", line.next);
  };
  board.ShowList("slider_attribute", {.row = rowLayout, .rowHeight = 18}, std::move(lines), draw);
}

}  // namespace game
