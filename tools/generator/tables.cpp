#include "tables.h"
#include <fmt/format.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/unknown_field_set.h>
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

// The options of options.proto are read by number: the generator is built without the schema.
enum Option { kUnit = 50001, kKey = 50010, kHasMoreColumns = 50011, kIsKindOfTables = 50012 };
enum TimeUnit { kMilliseconds = 1, kSeconds = 2 };

const UnknownField* FindOption(const google::protobuf::Message& options, Option option) {
  const auto& fields = options.GetReflection()->GetUnknownFields(options);
  for (int index = 0; index < fields.field_count(); ++index) {
    if (fields.field(index).number() == option) return &fields.field(index);
  }
  return nullptr;
}

uint64_t NumberOption(const google::protobuf::Message& options, Option option) {
  const UnknownField* found = FindOption(options, option);
  return found ? found->varint() : 0;
}

struct ColumnType {
  std::string member, kind;
};

ColumnType TypeOf(const FieldDescriptor& field) {
  if (field.is_repeated() || field.has_presence()) throw std::runtime_error(field.name() + " does not fit into a cell");
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_STRING: return {"std::string", "codec::ColumnKind::Text"};
    case FieldDescriptor::CPPTYPE_DOUBLE: return {"double", "codec::ColumnKind::Real"};
    case FieldDescriptor::CPPTYPE_INT32:
    case FieldDescriptor::CPPTYPE_INT64: break;
    default: throw std::runtime_error(field.name() + " is none of int32, int64, double and string");
  }
  switch (NumberOption(field.options(), kUnit)) {
    case kMilliseconds: return {"std::chrono::milliseconds", "codec::ColumnKind::Integer"};
    case kSeconds: return {"std::chrono::seconds", "codec::ColumnKind::Integer"};
    default: return {"int64_t", "codec::ColumnKind::Integer"};
  }
}

Fields KeyOf(const Descriptor& table) {
  const UnknownField* option = FindOption(table.options(), kKey);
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

constexpr std::string_view kHeader = R"(// Generated from schema/tables/{table}.proto.
#pragma once
#include "codec/table_type.h"

namespace game {{

struct {table} {{
{members}
  using Key = codec::TableKey<{key}>;
  static const codec::TableType kTable;
}};

}}  // namespace game
)";

std::string Header(const Descriptor& table) {
  std::string members;
  for (int index = 0; index < table.field_count(); ++index) {
    members += fmt::format("  {} {}{{}};\n", TypeOf(*table.field(index)).member, table.field(index)->name());
  }
  std::vector<std::string> key;
  for (const FieldDescriptor* part : KeyOf(table)) key.push_back(TypeOf(*part).kind);
  return fmt::format(kHeader, fmt::arg("table", table.name()), fmt::arg("members", members),
                     fmt::arg("key", fmt::join(key, ", ")));
}

constexpr std::string_view kSource = R"(// Generated from schema/tables/{table}.proto.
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
  const bool hasMoreColumns = NumberOption(table.options(), kHasMoreColumns) || table.field_count() == 0;
  return fmt::format(kSource, fmt::arg("table", table.name()), fmt::arg("count", table.field_count()),
                     fmt::arg("columns", columns), fmt::arg("keySize", KeyOf(table).size()),
                     fmt::arg("hasMoreColumns", hasMoreColumns),
                     fmt::arg("isKindOfTables", NumberOption(table.options(), kIsKindOfTables) != 0));
}

}  // namespace

bool IsTableFile(const google::protobuf::FileDescriptor& file) { return file.name().starts_with("ct_"); }

TableCode GenerateTable(const google::protobuf::FileDescriptor& file) {
  if (file.message_type_count() != 1 || file.message_type(0)->name() + ".proto" != file.name()) {
    return {.error = "a table's file holds one message, of the file's name"};
  }
  try {
    return {.header = Header(*file.message_type(0)), .source = Source(*file.message_type(0))};
  } catch (const std::runtime_error& error) {
    return {.error = error.what()};
  }
}

}  // namespace generator
