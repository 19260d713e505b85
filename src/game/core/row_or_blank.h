/// For drawing what the server names. It may be ahead of the tables, and that costs one picture or one name, not the
/// rest: `icon.Picture("resIcon", RowOrBlank<ct_item>(itemId).item_icon);`
#pragma once
#include "core/tables.h"

namespace game {

/// The row with that key or, when the table lacks it, one whose cells are all empty.
template <class Row> const Row& RowOrBlank(const auto&... key) {
  static const Row blank{};
  const Row* row = Table<Row>().row(key...);
  return row ? *row : blank;
}

}  // namespace game
