/// What stands behind host::Table and host::Row: the cells as texts, from one or more CSV files.
#pragma once
#include <map>
#include <set>
#include "host/portable/csv.h"
#include "host/td.h"

namespace host {

struct TableContents {
  /// Joins the fragments. The table has `firstColumns`, then those that only the fragments name.
  TableContents(std::string origin, std::vector<std::string> firstColumns, std::vector<portable::Csv> parts);

  /// Raises an error for a column that the table lacks.
  size_t PositionOf(std::string_view column) const;
  std::string_view Cell(size_t row, size_t column) const;
  /// In the table's order.
  const std::vector<size_t>& RowsWith(size_t column, const Table::Key& value) const;

  struct Fragment {
    portable::Csv csv;
    std::vector<std::optional<size_t>> columns;  // for each of the table's, its own
  };
  struct RowPlace {
    size_t fragment, row;
  };
  struct SubidColumns {
    std::optional<size_t> key;  // absent: the table's id
    size_t sub;
  };
  using Index = std::map<Table::Key, std::vector<size_t>>;

  std::string origin;
  std::vector<std::string> columns;
  std::vector<Fragment> fragments;
  std::vector<RowPlace> rows;

  size_t idColumn = 0;
  std::optional<SubidColumns> subidColumns;
  std::set<size_t> fieldColumns;

  // Worked out when they are first needed, by column.
  mutable std::map<size_t, Index> indexes;
  mutable std::map<size_t, DataTDType> types;
};

}  // namespace host
