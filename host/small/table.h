/// A table as the small host holds it: its cells as texts.
#pragma once
#include <map>
#include <set>
#include "host/small/csv.h"
#include "host/td.h"

namespace host {

struct TableContents {
  /// Joins the fragments. The table has `firstColumns`, then those that only the fragments name.
  TableContents(std::string origin, std::vector<std::string_view> firstColumns, std::vector<small::Csv> fragments);

  /// Raises an error for a column that the table lacks.
  size_t PositionOf(std::string_view column) const;
  std::string_view Cell(size_t row, size_t column) const { return cells[row * columns.size() + column]; }
  /// In the table's order.
  const std::vector<size_t>& RowsWith(size_t column, const Table::Key& value) const;

  struct RowOrigin {
    size_t fragment, line;
  };
  struct SubidColumns {
    std::optional<size_t> key;  // absent: the table's id
    size_t sub;
  };
  using Index = std::map<Table::Key, std::vector<size_t>>;

  std::string origin;
  std::vector<small::Csv> fragments;
  std::vector<std::string_view> columns;
  std::vector<std::string_view> cells;  // row by row
  std::vector<RowOrigin> rowOrigins;

  size_t idColumn = 0;
  std::optional<SubidColumns> subidColumns;
  std::set<size_t> fieldColumns;

  // Worked out when they are first needed, by column.
  mutable std::map<size_t, Index> indexes;
  mutable std::map<size_t, DataTDType> types;
};

}  // namespace host
