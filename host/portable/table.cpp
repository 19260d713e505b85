/*
 * Joins parsed CSV parts into one table and answers reads and key lookups on it. A read goes from
 * the table's row to a fragment and a row in it, then through the fragment's column map to the
 * cell's text, which is parsed at that moment. Lookups go through indexes by column, built on
 * first use from the finished cells and kept, as are the inferred column types. Field and sub-id
 * indexes have to be declared before the lookups that need them, or those raise an error.
 */
#include "host/portable/table.h"
#include <charconv>
#include <stdexcept>
#include <utility>
#include "codec/real.h"

namespace host {
namespace {

// The whole cell must be the number: "12" gives 12, but "12a", " 12" and "+12" give nothing, nor
// does a value beyond 64 bits. An empty cell counts as 0.
std::optional<int64_t> ParseWhole(std::string_view cell) {
  int64_t number = 0;
  if (cell.empty()) return number;
  const char* const end = cell.data() + cell.size();
  const auto [stop, error] = std::from_chars(cell.data(), end, number);
  return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

std::optional<double> ParseReal(std::string_view cell) { return cell.empty() ? 0 : codec::ParseReal(cell); }

[[noreturn]] void Fail(std::string_view origin, std::string_view column, std::string_view reason) {
  throw std::runtime_error(fmt::format("{}, column \"{}\": {}", origin, column, reason));
}

size_t CheckedPosition(const TableContents& table, std::string_view what, int64_t position, size_t count) {
  // The test for a negative position is needed beside std::cmp_less, which compares by true value
  // and would let -1 pass as less than any count.
  if (position >= 0 && std::cmp_less(position, count)) return position;
  throw std::out_of_range(fmt::format("{}: there is no {} at position {}", table.origin, what, position));
}

/// The narrowest type that holds all its cells.
DataTDType InferType(const TableContents& table, size_t column) {
  // The type only widens. "3", "" and "2.5" end as a double, and the first cell that is no number
  // settles on a string. A column without rows or with nothing but empty cells stays an integer.
  DataTDType type = DataTDType::DATATYPE_INT;
  for (size_t row = 0; row < table.rows.size(); ++row) {
    const std::string_view cell = table.Cell(row, column);
    if (ParseWhole(cell)) continue;
    if (!ParseReal(cell)) return DataTDType::DATATYPE_STRING;
    type = DataTDType::DATATYPE_DOUBLE;
  }
  return type;
}

/// A cell is found by its text, and by its number where it is one.
TableContents::Index BuildIndex(const TableContents& table, size_t column) {
  TableContents::Index index;
  for (size_t row = 0; row < table.rows.size(); ++row) {
    const std::string_view cell = table.Cell(row, column);
    // Rows are visited in ascending order, so each list is sorted, on which the binary search in
    // Table::row() relies.
    index[std::string(cell)].push_back(row);
    // A cell "007" is listed under the text "007" and the number 7, an empty one under "" and 0.
    if (const auto number = ParseWhole(cell)) index[*number].push_back(row);
  }
  return index;
}

std::vector<Row> RowsByField(const TableContents& table, std::string_view column, const Table::Key& value) {
  const size_t position = table.PositionOf(column);
  // RowsWith() could index any column, but a lookup by field is refused until createFieldIndex()
  // has named it.
  if (!table.fieldColumns.contains(position)) Fail(table.origin, column, "it has no field index");
  std::vector<Row> rows;
  for (const size_t row : table.RowsWith(position, value)) rows.emplace_back(table, row);
  return rows;
}

/// It runs for every cell that is read. Without the optimiser, std::ranges::find would be most of a table's loading.
std::optional<size_t> Find(const std::vector<std::string>& columns, std::string_view name) {
  const std::string* const names = columns.data();
  for (size_t position = 0, count = columns.size(), size = name.size(); position < count; ++position) {
    if (names[position].size() == size && names[position].compare(0, size, name.data(), size) == 0) return position;
  }
  return std::nullopt;
}

}  // namespace

TableContents::TableContents(std::string origin, std::vector<std::string> firstColumns,
                             std::vector<portable::Csv> parts)
    : origin(std::move(origin)), columns(std::move(firstColumns)) {
  // The column list must be complete before the second loop maps it to each fragment. Parts with
  // the columns id, a and id, b give id, a, b; the second part's map is then 0, none, 1.
  for (const portable::Csv& part : parts) {
    for (const std::string& column : part.columns) {
      if (!Find(columns, column)) columns.push_back(column);
    }
  }
  for (portable::Csv& part : parts) {
    // Runs before the fragment is added and the part is moved from: fragments.size() is still the
    // position the new fragment will get, and part.rowLines is still there to count.
    for (size_t row = 0; row < part.rowLines.size(); ++row) rows.push_back({fragments.size(), row});
    Fragment& fragment = fragments.emplace_back(Fragment{.csv = std::move(part)});
    for (const std::string& column : columns) fragment.columns.push_back(Find(fragment.csv.columns, column));
  }
}

size_t TableContents::PositionOf(std::string_view column) const {
  if (const auto position = Find(columns, column)) return *position;
  Fail(origin, column, "the table has no such column");
}

std::string_view TableContents::Cell(size_t row, size_t column) const {
  const Fragment& fragment = fragments[rows[row].fragment];
  // A column that this row's fragment lacks reads as an empty cell, hence as 0 or "". Neither
  // position is checked here, so callers must pass valid ones.
  return fragment.columns[column] ? fragment.csv.Cell(rows[row].row, *fragment.columns[column]) : "";
}

// The reference stays good while indexes of other columns are built, since a std::map does not
// move its elements. Table::row() with two keys holds one such list while it asks for another.
const std::vector<size_t>& TableContents::RowsWith(size_t column, const Table::Key& value) const {
  static const std::vector<size_t> none;
  if (!indexes.contains(column)) indexes[column] = BuildIndex(*this, column);
  const Index& index = indexes[column];
  const auto found = index.find(value);
  return found == index.end() ? none : found->second;
}

// Row

int64_t Row::intValue(std::string_view column) const {
  const std::string_view cell = contents_->Cell(position_, contents_->PositionOf(column));
  if (const auto number = ParseWhole(cell)) return codec::BoundQuantity(*number);
  // Names the row's own file and line, not the table's origin.
  Fail(origin(), column, fmt::format("\"{}\" is not a whole number", cell));
}

double Row::doubleValue(std::string_view column) const {
  const std::string_view cell = contents_->Cell(position_, contents_->PositionOf(column));
  if (const auto number = ParseReal(cell)) return codec::BoundReal(*number);
  Fail(origin(), column, fmt::format("\"{}\" is not a number", cell));
}

std::string Row::strValue(std::string_view column) const {
  return std::string(contents_->Cell(position_, contents_->PositionOf(column)));
}

std::string Row::origin() const {
  // In a joined table this leads back to the part that the row came from.
  const auto [fragment, row] = contents_->rows[position_];
  const portable::Csv& csv = contents_->fragments[fragment].csv;
  return fmt::format("{}, line {}", csv.origin, csv.rowLines[row]);
}

// Table

Table::Table(std::shared_ptr<TableContents> contents) : contents_(std::move(contents)) {
  // Reads contents_, as the parameter has been moved from by now.
  for (size_t row = 0; row < contents_->rows.size(); ++row) m_rows.emplace_back(*contents_, row);
}

std::optional<Row> Table::row(const Key& key) const {
  const std::vector<size_t>& rows = contents_->RowsWith(contents_->idColumn, key);
  if (rows.empty()) return std::nullopt;
  // Where several rows share the key, the first in the table's order is the answer.
  return Row(*contents_, rows.front());
}

std::optional<Row> Table::row(const Key& key, const Key& second) const {
  const auto& columns = contents_->subidColumns;
  if (!columns) throw std::runtime_error(origin() + ": a second key needs a sub-id index");
  const std::vector<size_t>& withSecond = contents_->RowsWith(columns->sub, second);
  // Answers the first row that is in both lists: with rows 2, 5, 9 for the key and 5, 9, 11 for
  // the second, it is 5. Without a key column of its own, the index uses the id column as it is
  // set at the time of the call.
  for (const size_t row : contents_->RowsWith(columns->key.value_or(contents_->idColumn), key)) {
    if (std::ranges::binary_search(withSecond, row)) return Row(*contents_, row);
  }
  return std::nullopt;
}

std::vector<Row> Table::rowsInt(std::string_view column, int64_t value) const {
  return RowsByField(*contents_, column, value);
}

// Compares the exact text: "7" does not find a cell "07", which rowsInt() finds by the number 7.
std::vector<Row> Table::rowsStr(std::string_view column, std::string_view value) const {
  return RowsByField(*contents_, column, std::string(value));
}

Row Table::rowAt(int64_t position) const {
  return {*contents_, CheckedPosition(*contents_, "row", position, rowCount())};
}
int64_t Table::rowCount() const { return std::ssize(contents_->rows); }
int64_t Table::columnCount() const { return std::ssize(contents_->columns); }

std::string Table::columnName(int64_t position) const {
  return contents_->columns[CheckedPosition(*contents_, "column", position, columnCount())];
}

DataTDType Table::columnType(int64_t position) const {
  const size_t column = CheckedPosition(*contents_, "column", position, columnCount());
  if (!contents_->types.contains(column)) contents_->types[column] = InferType(*contents_, column);
  return contents_->types[column];
}

std::string Table::origin() const { return contents_->origin; }

// Only marks the column as allowed. Its index is built by the first lookup.
void Table::createFieldIndex(std::string_view column) { contents_->fieldColumns.insert(contents_->PositionOf(column)); }

void Table::createSubidIndex(std::string_view column) {
  // A table has one sub-id index, and a new one replaces it. An unknown column raises its error
  // before the assignment, which leaves the former index in force.
  contents_->subidColumns = {.key = std::nullopt, .sub = contents_->PositionOf(column)};
}

void Table::createSubidIndex(std::string_view column, std::string_view subColumn) {
  contents_->subidColumns = {.key = contents_->PositionOf(column), .sub = contents_->PositionOf(subColumn)};
}

}  // namespace host
