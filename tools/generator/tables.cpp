#include "tables.h"
#include <fmt/format.h>
#include <google/protobuf/descriptor.pb.h>
#include <algorithm>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace generator {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::UnknownField;
using Fields = std::vector<const FieldDescriptor*>;

struct ColumnType {
  std::string member, kind;
};

ColumnType TypeOf(const FieldDescriptor& field) {
  if (field.is_repeated() || field.has_presence()) throw std::runtime_error(field.name() + " does not fit into a cell");
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_STRING: return {"std::string", "codec::ColumnKind::Text"};
    case FieldDescriptor::CPPTYPE_DOUBLE: return {"double", "codec::ColumnKind::Real"};
    case FieldDescriptor::CPPTYPE_INT32:
    case FieldDescriptor::CPPTYPE_INT64: return {IntegerType(field), "codec::ColumnKind::Integer"};
    default: throw std::runtime_error(field.name() + " is none of int32, int64, double and string");
  }
}

Fields KeyOf(const Descriptor& table) {
  const UnknownField* option = FindOption(table.options(), Option::Key);
  std::istringstream names(option ? option->length_delimited() : "");
  Fields key;
  for (std::string name; std::getline(names, name, ',');) {
    const FieldDescriptor* field = table.FindFieldByName(name);
    if (!field || field->cpp_type() == FieldDescriptor::CPPTYPE_DOUBLE) {
      throw std::runtime_error(fmt::format("the key names \"{}\", which is no column of whole numbers or texts", name));
    }
    key.push_back(field);
  }
  return key;
}

Fields ColumnsWithKeyFirst(const Descriptor& table) {
  Fields columns = KeyOf(table);
  for (int index = 0; index < table.field_count(); ++index) {
    if (std::ranges::count(columns, table.field(index)) == 0) columns.push_back(table.field(index));
  }
  return columns;
}

constexpr std::string_view headerPattern = R"(// Generated from schema/tables/{table}.proto.
#pragma once
#include "codec/table_type.h"

namespace game {{

{opening}{members}
  using Key = codec::TableKey<{key}>;
  static const codec::TableType kTable;
}};

}}  // namespace game
)";

std::string Header(const Descriptor& table) {
  std::string members;
  for (int index = 0; index < table.field_count(); ++index) {
    const FieldDescriptor& field = *table.field(index);
    members += WithCommentsOf(field, fmt::format("  {} {}{{}};", TypeOf(field).member, field.name()));
  }
  std::vector<std::string> key;
  for (const FieldDescriptor* part : KeyOf(table)) key.push_back(TypeOf(*part).kind);
  const std::string opening = WithCommentsOf(table, fmt::format("struct {} {{", table.name()));
  return fmt::format(headerPattern, fmt::arg("table", table.name()), fmt::arg("opening", opening),
                     fmt::arg("members", members), fmt::arg("key", fmt::join(key, ", ")));
}

constexpr std::string_view sourcePattern = R"(// Generated from schema/tables/{table}.proto.
#include "{table}.h"
#include <array>

namespace game {{

static constexpr std::array<codec::Column, {count}> {table}_columns{{
{columns}}};
constinit const codec::TableType {table}::kTable{{
    .name = "{table}",
    .columns = {table}_columns,
    .keySize = {keySize},
    .hasMoreColumns = {hasMoreColumns},
    .isKindOfTables = {isKindOfTables},
    .rowSize = sizeof({table}),
    .newRows = [](size_t count) -> void* {{ return new {table}[count]; }},
    .deleteRows = [](void* rows) {{ delete[] static_cast<{table}*>(rows); }},
}};
[[maybe_unused]] static const bool {table}_added = codec::AddTableType({table}::kTable);

}}  // namespace game
)";

std::string Source(const Descriptor& table) {
  std::string columns;
  for (const FieldDescriptor* field : ColumnsWithKeyFirst(table)) {
    columns += fmt::format("    codec::Column{{\"{0}\", {1}, offsetof({2}, {0})}},\n", field->name(),
                           TypeOf(*field).kind, table.name());
  }
  const bool hasMoreColumns = IsSet(table.options(), Option::HasMoreColumns) || table.field_count() == 0;
  return fmt::format(sourcePattern, fmt::arg("table", table.name()), fmt::arg("count", table.field_count()),
                     fmt::arg("columns", columns), fmt::arg("keySize", KeyOf(table).size()),
                     fmt::arg("hasMoreColumns", hasMoreColumns),
                     fmt::arg("isKindOfTables", IsSet(table.options(), Option::IsKindOfTables)));
}

}  // namespace

bool IsTableFile(const google::protobuf::FileDescriptor& file) { return file.name().starts_with("ct_"); }

Code GenerateTable(const google::protobuf::FileDescriptor& file) {
  if (file.message_type_count() != 1 || file.message_type(0)->name() + ".proto" != file.name()) {
    throw std::runtime_error("a table's file holds one message, of the file's name");
  }
  return {.header = Header(*file.message_type(0)), .source = Source(*file.message_type(0))};
}

}  // namespace generator
