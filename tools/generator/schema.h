/// What the generators of messages and of tables both read from a .proto file.
#pragma once
#include <google/protobuf/descriptor.h>
#include <google/protobuf/unknown_field_set.h>
#include <string>

namespace generator {

/// The two files that are made of one .proto file.
struct Code {
  std::string header, source;
};

/// "common" for common.proto.
std::string StemOf(const google::protobuf::FileDescriptor& file);

// The options of options.proto are read by number: the generator is built without the schema.

enum class Option {
  Unit = 50001,
  KeepsUnknown = 50002,
  Quantity = 50003,
  WrittenByPlayer = 50004,
  Key = 50010,
  HasMoreColumns = 50011,
  IsKindOfTables = 50012
};

/// Null when it is not set.
const google::protobuf::UnknownField* FindOption(const google::protobuf::Message& options, Option option);
bool IsSet(const google::protobuf::Message& options, Option option);

/// int64_t, or the duration that the field's unit asks for.
std::string IntegerType(const google::protobuf::FieldDescriptor& field);

/// `line` of code with the comments of a declaration: those above it in the schema above, those behind it behind.
std::string WithComments(const google::protobuf::SourceLocation& location, const std::string& line);
template <class Declaration> std::string WithCommentsOf(const Declaration& declaration, const std::string& line) {
  google::protobuf::SourceLocation location;
  declaration.GetSourceLocation(&location);
  return WithComments(location, line);
}

}  // namespace generator
