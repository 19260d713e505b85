#include "schema.h"
#include <fmt/format.h>
#include <google/protobuf/descriptor.pb.h>
#include <sstream>

namespace generator {

using google::protobuf::UnknownField;

std::string StemOf(const google::protobuf::FileDescriptor& file) {
  return file.name().substr(0, file.name().rfind('.'));
}

const UnknownField* FindOption(const google::protobuf::Message& options, Option option) {
  const auto& fields = options.GetReflection()->GetUnknownFields(options);
  for (int index = 0; index < fields.field_count(); ++index) {
    if (fields.field(index).number() == static_cast<int>(option)) return &fields.field(index);
  }
  return nullptr;
}

bool IsSet(const google::protobuf::Message& options, Option option) {
  const UnknownField* found = FindOption(options, option);
  return found && found->varint() != 0;
}

std::string IntegerType(const google::protobuf::FieldDescriptor& field) {
  enum TimeUnit { NoTime, Milliseconds, Seconds };
  const UnknownField* unit = FindOption(field.options(), Option::Unit);
  switch (unit ? static_cast<int>(unit->varint()) : NoTime) {
    case Milliseconds: return "std::chrono::milliseconds";
    case Seconds: return "std::chrono::seconds";
    default: return "int64_t";
  }
}

std::string WithComments(const google::protobuf::SourceLocation& location, const std::string& line) {
  const std::string indent(line.find_first_not_of(' '), ' ');
  std::string text;
  std::istringstream above(location.leading_comments);
  for (std::string comment; std::getline(above, comment);) text += fmt::format("{}///{}\n", indent, comment);
  text += line;
  if (!location.trailing_comments.empty()) text += "  //";
  std::istringstream behind(location.trailing_comments);
  for (std::string comment; std::getline(behind, comment);) text += comment;
  return text + '\n';
}

}  // namespace generator
