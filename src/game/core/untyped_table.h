/// All that a ConfigTable does, compiled once for every kind of row. Features include core/tables.h.
#pragma once
#include <concepts>
#include <span>
#include <variant>
#include "codec/table_type.h"
#include "core/core.h"

namespace host {
class Row;
class Table;
}  // namespace host

namespace game {

/// The columns of a row by name, for whoever takes them all, whatever they are.
using TableColumns = std::map<std::string, std::variant<int64_t, double, std::string>, std::less<>>;

/// What a cell is looked for by.
struct CellValue {
  int64_t number = 0;
  std::string_view text = {};
  bool operator==(const CellValue&) const = default;
};

/// As a parameter it takes only what belongs into a column of that kind: no fraction for an id, no 0 for a name.
template <codec::ColumnKind kind> struct CellOf;
template <> struct CellOf<codec::ColumnKind::Integer> : CellValue {
  template <class Number>
    requires std::integral<Number> || std::is_enum_v<Number>
  CellOf(Number value) : CellValue{.number = static_cast<int64_t>(value)} {}
};
template <> struct CellOf<codec::ColumnKind::Text> : CellValue {
  template <std::convertible_to<std::string_view> Text> CellOf(const Text& value) : CellValue{.text = value} {}
};

class UntypedTable {
 public:
  /// Reads all rows. A bad cell raises an error that says where it stands. A missing column leaves its cells empty, and
  /// of rows with the same key the first counts; both are logged.
  UntypedTable(const codec::TableType& type, std::string_view name, std::shared_ptr<const host::Table> source);
  virtual ~UntypedTable();

  size_t size() const { return size_; }
  bool empty() const { return size_ == 0; }
  /// With those that the schema does not name.
  int64_t columnCount() const;

  bool IsReadFrom(const host::Table& source, const codec::TableType& type) const;

 protected:
  /// A run of pointers to rows. They are stored as void*, the one kind that compilers let be read as any other.
  struct Selection {
    const void* pointers = nullptr;
    size_t count = 0;
  };

  const void* FirstRow() const { return rows_.get(); }
  const void* Find(std::initializer_list<CellValue> key) const;
  const void* Require(std::initializer_list<CellValue> key) const;
  // A column is named by the address of its cell in the first row. Without `order` the table's own holds.
  Selection Select(const void* column, const CellValue& value, const void* order) const;
  Selection Sort(const void* order) const;

  TableColumns ColumnsOf(const void* row) const;
  int64_t IntegerOf(const void* row, std::string_view column) const;
  std::string TextOf(const void* row, std::string_view column) const;

 private:
  struct Indexes;

  char* RowAt(size_t position) const;
  host::Row SourceOf(const void* row) const;
  const codec::Column* ColumnAt(const void* cell) const;
  bool HasColumn(std::string_view name) const;
  void ReadRows();
  void IndexKeys();
  const void*& SlotOf(std::span<const CellValue> key) const;
  std::span<const void* const> SortedBy(const codec::Column* first, const codec::Column* second) const;

  const codec::TableType& type_;
  std::string name_;
  std::shared_ptr<const host::Table> source_;
  size_t size_;
  std::unique_ptr<void, void (*)(void*)> rows_;
  std::unique_ptr<Indexes> indexes_;
};

}  // namespace game
