/// What the generator says about each configuration table of the schema, so that one piece of code can load them all.
#pragma once
#include <chrono>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace codec {

/// As a member of a row: int64_t or a duration that counts in one, double, std::string.
enum class ColumnKind : uint8_t { Integer, Real, Text };

struct Column {
  std::string_view name;
  ColumnKind kind;
  size_t offset;  // of its member in a row
};

/// The kinds of a key's parts, for the compiler to check every look-up. None for a table that has no key.
template <ColumnKind... kinds> struct TableKey {};

struct TableType {
  std::string_view name;
  std::span<const Column> columns;  // those of the key first, in its order
  size_t keySize;
  bool hasMoreColumns;  // than the schema names
  bool isKindOfTables;  // whose names are this one's and an ending

  size_t rowSize;
  void* (*newRows)(size_t count);
  void (*deleteRows)(void* rows);

  std::span<const Column> key() const { return columns.first(keySize); }
  /// Null when the schema does not name it.
  const Column* FindColumn(std::string_view columnName) const;
};

/// Every table of the schema adds itself before main.
bool AddTableType(const TableType& type);
const std::vector<const TableType*>& AllTableTypes();
/// The type of that name, or else the kind of tables that the name belongs to. Null when there is neither.
const TableType* FindTableType(std::string_view tableName);

}  // namespace codec
