/*
 * Keeps one process-wide list of table descriptions, which both registration and look-ups go
 * through. Only pointers are stored, so a registered TableType has to outlive its last look-up.
 */
#include "codec/table_type.h"

namespace codec {
namespace {
std::vector<const TableType*>& Types() {
  static std::vector<const TableType*> types;  // filled by files in any order
  return types;
}
}  // namespace

const Column* TableType::FindColumn(std::string_view columnName) const {
  const auto found = std::ranges::find(columns, columnName, &Column::name);
  return found == columns.end() ? nullptr : &*found;
}

bool AddTableType(const TableType& type) {
  Types().push_back(&type);
  return true;
}

const std::vector<const TableType*>& AllTableTypes() { return Types(); }

const TableType* FindTableType(std::string_view tableName) {
  const TableType* kind = nullptr;
  for (const TableType* type : Types()) {
    if (type->name == tableName) return type;
    // Only remembered, not returned: an exact name further down still wins.
    if (type->isKindOfTables && tableName.starts_with(type->name)) kind = type;
  }
  return kind;
}

}  // namespace codec
