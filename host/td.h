/// The store of the configuration tables. The game layer reads it through core/tables.h, which gives the rows types.
/// A column that a table lacks and a cell that is not what is asked for raise an error that says where they stand.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>
#include "host/enums.h"

namespace host {

struct TableContents;  // each host's own

/// Good as long as its table is held. An empty cell is 0 or "". A number is held within codec::largestQuantity, as
/// those of messages are, so that no formula overflows. No id of a table comes near it.
class Row {
 public:
  Row(const TableContents& contents, size_t position) : contents_(&contents), position_(position) {}

  int64_t intValue(std::string_view column) const;
  double doubleValue(std::string_view column) const;
  std::string strValue(std::string_view column) const;
  /// Where it stands, for error messages: "tables/ct_hero.csv, line 7".
  std::string origin() const;

 private:
  const TableContents* contents_;
  size_t position_;
};

class Table {
 public:
  using Key = std::variant<int64_t, std::string>;

  explicit Table(std::shared_ptr<TableContents> contents);

  /// The first row with that id. Its column is the first, unless TD::getTable() named another.
  std::optional<Row> row(const Key& key) const;
  /// After createSubidIndex().
  std::optional<Row> row(const Key& key, const Key& second) const;
  /// After createFieldIndex() on the column; in the table's order.
  std::vector<Row> rowsInt(std::string_view column, int64_t value) const;
  std::vector<Row> rowsStr(std::string_view column, std::string_view value) const;

  // Positions count from 0.
  Row rowAt(int64_t position) const;
  int64_t rowCount() const;
  int64_t columnCount() const;
  std::string columnName(int64_t position) const;
  DataTDType columnType(int64_t position) const;
  /// Where the names of its columns stand, for error messages.
  std::string origin() const;

  void createFieldIndex(std::string_view column);
  /// For row(id, value of the column).
  void createSubidIndex(std::string_view column);
  /// For row(value of the one, value of the other).
  void createSubidIndex(std::string_view column, std::string_view subColumn);

  std::vector<Row> m_rows;  // the caller may reorder them; no look-up depends on it

 private:
  std::shared_ptr<TableContents> contents_;
};

namespace TD {
/// Loads it at its first use and answers the same object until it is unloaded. Null when there is no such table; one
/// that cannot be read raises an error. `keyColumn` holds the ids from then on.
std::shared_ptr<Table> getTable(std::string_view name, std::string_view keyColumn = {});
/// The next getTable() reads it afresh; who holds the old one may go on reading it.
void unloadTable(std::string_view name);
}  // namespace TD

}  // namespace host
