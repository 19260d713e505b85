/*
 * Reads a host table into one block of rows laid out by a schema, and finds and sorts them without
 * knowing their C++ type. The constructor gathers the column names, then reads the cells, then
 * indexes the keys; each step needs the one before. Look-ups by key go through a hash table, those
 * by any other column through sorted lists of row pointers that are made on first use and kept.
 * Columns outside the schema are read from the source, which a row finds again by its position in
 * the block.
 */
#include "core/untyped_table.h"
#include <bit>
#include <cstring>
#include <utility>
#include "core/logger.h"
#include "host/td.h"

namespace game {

using codec::Column;
using codec::ColumnKind;

// Held through a pointer, so that const methods such as SortedBy can still add to it.
struct UntypedTable::Indexes {
  /// The rows by the hash of their keys. It is at most half full, and a taken slot sends on to the next one.
  std::vector<const void*> slots;
  // How far a 64-bit hash is shifted right to leave a slot's number.
  int unusedHashBits = 0;
  /// The rows in the order of one column and then another, sorted when that order is first asked for.
  std::map<std::pair<const Column*, const Column*>, std::vector<const void*>> orders;
  std::set<std::string, std::less<>> columnNames;
};

namespace {

const char* CellIn(const void* row, const Column& column) { return static_cast<const char*>(row) + column.offset; }

template <class Number> Number NumberIn(const void* row, const Column& column) {
  Number number;
  std::memcpy(&number, CellIn(row, column), sizeof number);  // the member may be a duration
  return number;
}

const std::string& TextIn(const void* row, const Column& column) {
  return *reinterpret_cast<const std::string*>(CellIn(row, column));
}

// A text is only viewed, so the value must not outlive the row.
CellValue ValueIn(const void* row, const Column& column) {
  if (column.kind == ColumnKind::Text) return {.text = TextIn(row, column)};
  return {.number = NumberIn<int64_t>(row, column)};
}

std::partial_ordering Compare(const void* row, const Column& column, const CellValue& value) {
  if (column.kind == ColumnKind::Text) return TextIn(row, column) <=> value.text;
  return NumberIn<int64_t>(row, column) <=> value.number;
}

std::partial_ordering CompareRows(const void* left, const void* right, const Column& column) {
  // Real columns are compared here because Compare would take the bits of a double for an integer.
  if (column.kind == ColumnKind::Real) return NumberIn<double>(left, column) <=> NumberIn<double>(right, column);
  return Compare(left, column, ValueIn(right, column));
}

// Numbers are copied in as bytes, but a text is assigned to a std::string, which newRows must
// already have constructed in the row.
void ReadCell(const host::Row& source, const Column& column, char* row) {
  char* const cell = row + column.offset;
  const auto store = [cell](auto number) { std::memcpy(cell, &number, sizeof number); };
  switch (column.kind) {
    case ColumnKind::Integer: return store(source.intValue(column.name));
    case ColumnKind::Real: return store(source.doubleValue(column.name));
    case ColumnKind::Text: *reinterpret_cast<std::string*>(cell) = source.strValue(column.name);
  }
}

// The rotation makes the order of the parts count, so that (4, 2) and (2, 4) hash differently. The
// multiplication gathers the differences in the high bits, which are the ones SlotOf uses.
uint64_t Hash(std::span<const CellValue> key) {
  constexpr uint64_t goldenRatio = 0x9E3779B97F4A7C15;  // spreads ids that lie close together over the high bits
  uint64_t hash = 0;
  for (const CellValue& part : key) {
    const uint64_t bits = part.text.empty() ? part.number : std::hash<std::string_view>{}(part.text);
    hash = (std::rotl(hash, 32) ^ bits) * goldenRatio;
  }
  return hash;
}

// Part n of the key is compared with column n, so the key's columns must come first in the schema.
bool HasKey(const void* row, std::span<const Column> columns, std::span<const CellValue> key) {
  for (size_t part = 0; part < key.size(); ++part) {
    if (std::is_neq(Compare(row, columns[part], key[part]))) return false;
  }
  return true;
}

/// "quality 4, star 2"
std::string DescribeKey(std::span<const Column> columns, std::span<const CellValue> key) {
  std::vector<std::string> parts;
  for (size_t part = 0; part < key.size(); ++part) {
    const auto& [name, kind, offset] = columns[part];
    parts.push_back(kind == ColumnKind::Text ? fmt::format("{} \"{}\"", name, key[part].text)
                                             : fmt::format("{} {}", name, key[part].number));
  }
  return fmt::to_string(fmt::join(parts, ", "));
}

// Types outside these three give nothing, and ColumnsOf then leaves the column out.
std::optional<ColumnKind> KindOf(host::DataTDType type) {
  switch (type) {
    case host::DataTDType::DATATYPE_INT: return ColumnKind::Integer;
    case host::DataTDType::DATATYPE_DOUBLE: return ColumnKind::Real;
    case host::DataTDType::DATATYPE_STRING: return ColumnKind::Text;
  }
  return std::nullopt;
}

}  // namespace

// The members are initialized in the order of their declaration: the size needs the source, and
// the rows need the size. The type is kept by reference and must outlive the table.
UntypedTable::UntypedTable(const codec::TableType& type, std::string_view name,
                           std::shared_ptr<const host::Table> source)
    : type_(type),
      name_(name),
      source_(std::move(source)),
      size_(source_->rowCount()),
      rows_(type.newRows(size_), type.deleteRows),
      indexes_(std::make_unique<Indexes>()) {
  for (int64_t column = 0; column < columnCount(); ++column) indexes_->columnNames.insert(source_->columnName(column));
  ReadRows();
  if (type.keySize > 0) IndexKeys();
}

// Defined here because Indexes is a complete type only in this file.
UntypedTable::~UntypedTable() = default;

int64_t UntypedTable::columnCount() const { return source_->columnCount(); }

// Compares addresses, not contents: an equal table loaded anew does not match.
bool UntypedTable::IsReadFrom(const host::Table& source, const codec::TableType& type) const {
  return source_.get() == &source && &type_ == &type;
}

char* UntypedTable::RowAt(size_t position) const { return static_cast<char*>(rows_.get()) + position * type_.rowSize; }

void UntypedTable::ReadRows() {
  // A copy, because names are changed and columns dropped below while the type itself must stay as
  // it is.
  std::vector<Column> columns(type_.columns.begin(), type_.columns.end());
  // Ids stand in the first column, whatever it is called.
  const std::string idColumn = columnCount() > 0 ? source_->columnName(0) : "";
  if (type_.keySize > 0 && columns.front().name == "id" && !HasColumn("id")) columns.front().name = idColumn;

  // Dropping missing columns before the rows are read gives one warning per column instead of one
  // per row. Their cells keep what newRows put there.
  std::erase_if(columns, [this](const Column& column) {
    if (HasColumn(column.name)) return false;
    logger::warn("{}, column \"{}\": it is missing, so its cells are empty", source_->origin(), column.name);
    return true;
  });
  for (size_t position = 0; position < size_; ++position) {
    const host::Row source = source_->rowAt(position);
    for (const Column& column : columns) ReadCell(source, column, RowAt(position));
  }
}

// By key

void UntypedTable::IndexKeys() {
  // Five rows need 3 bits, and one more makes 16 slots. An empty table still gets 2, so there is
  // always a free slot to end a search.
  const int bits = std::bit_width(size_) + 1;
  indexes_->slots.resize(size_t{1} << bits);
  indexes_->unusedHashBits = std::numeric_limits<uint64_t>::digits - bits;

  bool hasWarned = false;  // one key that is there twice is often one of many
  std::vector<CellValue> key;
  for (size_t position = 0; position < size_; ++position) {
    const void* row = RowAt(position);
    key.clear();
    for (const Column& column : type_.key()) key.push_back(ValueIn(row, column));
    // A reference into the index, so the assignment below files the row. A later row with the same
    // key finds the slot taken and leaves it alone.
    const void*& slot = SlotOf(key);
    if (!slot) {
      slot = row;
    } else if (!std::exchange(hasWarned, true)) {
      logger::warn("{}, column \"{}\": the key ({}) is that of {}, which counts", SourceOf(row).origin(),
                   type_.key().back().name, DescribeKey(type_.key(), key), SourceOf(slot).origin());
    }
  }
}

/// The slot of the key's row, or the free one where that would belong.
const void*& UntypedTable::SlotOf(std::span<const CellValue> key) const {
  std::vector<const void*>& slots = indexes_->slots;
  // With 16 slots the shift is 60 and leaves the top four bits. The number of slots is a power of
  // two, so the mask in the loop leads from slot 15 back to 0. IndexKeys must have run, which it
  // does only for types with a key.
  size_t slot = Hash(key) >> indexes_->unusedHashBits;
  while (slots[slot] && !HasKey(slots[slot], type_.columns, key)) slot = (slot + 1) & (slots.size() - 1);
  return slots[slot];
}

// An unknown key ends at a free slot, which holds null.
const void* UntypedTable::Find(std::initializer_list<CellValue> key) const { return SlotOf(key); }

const void* UntypedTable::Require(std::initializer_list<CellValue> key) const {
  if (const void* row = Find(key)) return row;
  // Nothing is returned after this, so the call must not come back.
  logger::error("{} has no row with {}", name_, DescribeKey(type_.key(), key));
}

// By any column

const Column* UntypedTable::ColumnAt(const void* cell) const {
  if (!cell) return nullptr;
  // The cell must lie in the first row: its distance from the start of the block is then the
  // offset that identifies the column.
  const size_t offset = static_cast<const char*>(cell) - RowAt(0);
  return &*std::ranges::find(type_.columns, offset, &Column::offset);
}

std::span<const void* const> UntypedTable::SortedBy(const Column* first, const Column* second) const {
  // A std::map does not move its entries, so lists handed out earlier stay valid when another
  // order is added.
  std::vector<const void*>& rows = indexes_->orders[{first, second}];
  if (!rows.empty()) return rows;
  for (size_t position = 0; position < size_; ++position) rows.push_back(RowAt(position));
  // Stable, so rows that compare equal keep the order of the table.
  std::ranges::stable_sort(rows, [=](const void* left, const void* right) {
    const auto order = CompareRows(left, right, *first);
    return std::is_lt(std::is_eq(order) && second ? CompareRows(left, right, *second) : order);
  });
  return rows;
}

// Rows sorted by the column have those with the value in one run, already in the order asked for,
// and two binary searches find its ends. In 1, 2, 2, 4 the value 2 gives two rows from the second
// on, and 3 gives none.
UntypedTable::Selection UntypedTable::Select(const void* cell, const CellValue& value, const void* order) const {
  const Column& column = *ColumnAt(cell);
  const auto rows = SortedBy(&column, ColumnAt(order));
  const auto isBelow = [&](const void* row) { return std::is_lt(Compare(row, column, value)); };
  const auto isEqual = [&](const void* row) { return std::is_eq(Compare(row, column, value)); };
  const auto first = std::partition_point(rows.begin(), rows.end(), isBelow);
  const std::span found(first, std::partition_point(first, rows.end(), isEqual));
  return {found.data(), found.size()};
}

UntypedTable::Selection UntypedTable::Sort(const void* order) const {
  return {SortedBy(ColumnAt(order), nullptr).data(), size_};
}

// Columns by name

bool UntypedTable::HasColumn(std::string_view name) const { return indexes_->columnNames.contains(name); }

host::Row UntypedTable::SourceOf(const void* row) const {
  // Unsigned, so a row before the block wraps round to a huge offset and the one comparison below
  // catches both sides.
  const uintptr_t offset = reinterpret_cast<uintptr_t>(row) - reinterpret_cast<uintptr_t>(FirstRow());
  if (offset >= size_ * type_.rowSize) logger::error("{} was asked about a row that is not its own", name_);
  return source_->rowAt(offset / type_.rowSize);
}

TableColumns UntypedTable::ColumnsOf(const void* row) const {
  const host::Row source = SourceOf(row);
  TableColumns columns;
  // Starts at 1 to pass over the column of ids. Where the schema knows a column its kind goes
  // before the type in the source.
  for (int64_t position = 1; position < columnCount(); ++position) {
    const std::string name = source_->columnName(position);
    const Column* known = type_.FindColumn(name);
    const std::optional<ColumnKind> kind = known ? known->kind : KindOf(source_->columnType(position));
    if (kind == ColumnKind::Integer) columns[name] = source.intValue(name);
    if (kind == ColumnKind::Real) columns[name] = source.doubleValue(name);
    if (kind == ColumnKind::Text) columns[name] = source.strValue(name);
  }
  return columns;
}

// Reads the source rather than the stored row, so it also serves columns that the schema lacks; an
// unknown name gives 0.
int64_t UntypedTable::IntegerOf(const void* row, std::string_view column) const {
  return HasColumn(column) ? SourceOf(row).intValue(column) : 0;
}

std::string UntypedTable::TextOf(const void* row, std::string_view column) const {
  return HasColumn(column) ? SourceOf(row).strValue(column) : "";
}

}  // namespace game
