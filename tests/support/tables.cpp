/*
 * Writes rows in memory as CSV by the offsets of their schema, and puts CSV into the host's
 * tables. RefreshTables follows each change.
 */
#include "tests/support/tables.h"
#include <cstring>
#include "host/portable/csv.h"
#include "host/small/td.h"

namespace game {
namespace {

template <class Number> std::string NumberAsCsv(const char* cell) {
  Number number;
  // The cell is only an address in raw bytes; the copy reads it without regard to alignment.
  std::memcpy(&number, cell, sizeof number);
  return fmt::to_string(number);
}

std::string CellAsCsv(const char* row, const codec::Column& column) {
  const char* cell = row + column.offset;
  if (column.kind == codec::ColumnKind::Integer) return NumberAsCsv<int64_t>(cell);
  if (column.kind == codec::ColumnKind::Real) return NumberAsCsv<double>(cell);
  // Whatever is neither Integer nor Real has to be a std::string at that offset.
  return host::portable::QuoteCsv(*reinterpret_cast<const std::string*>(cell));
}

}  // namespace

void GivenTable(std::string_view name, std::string csv) {
  host::small::SetTable(name, std::move(csv), fmt::format("the given {}", name));
  RefreshTables();
}

void AddToTable(std::string_view name, std::string csv) {
  host::small::AddTableFragment(name, std::move(csv), fmt::format("the added {}", name));
  RefreshTables();
}

std::string RowsAsCsv(const codec::TableType& type, const void* rows, size_t count) {
  std::string csv;
  // Knows the last column by its address, so it must get the element itself and no copy. Columns a
  // and b with one row 1, 2 give "a,b\n1,2\n"; without rows the header remains.
  const auto end = [&](const codec::Column& column) { csv += &column == &type.columns.back() ? '\n' : ','; };
  for (const codec::Column& column : type.columns) {
    csv += column.name;
    end(column);
  }
  for (size_t position = 0; position < count; ++position) {
    for (const codec::Column& column : type.columns) {
      csv += CellAsCsv(static_cast<const char*>(rows) + position * type.rowSize, column);
      end(column);
    }
  }
  return csv;
}

}  // namespace game
