// protoc plugin: for every .proto file a header of plain structs and a .cc with the tables by which the codec knows them.
#include <regex>
#include <set>
#include <google/protobuf/compiler/code_generator.h>
#include <google/protobuf/compiler/plugin.h>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/io/printer.h>
#include <google/protobuf/io/zero_copy_stream.h>
#include "tables.h"
using namespace google::protobuf;

static std::string replace(std::string text, const std::string& old, const std::string& with) {
  for (size_t at = 0; (at = text.find(old, at)) != text.npos; at += with.size()) text.replace(at, old.size(), with);
  return text;
}

// ---- Options of the schema (options.proto), read by number: the plugin is built without the schema ----

enum Unit { NoTime, Milliseconds, Seconds };

template <class Options> uint64_t option(const Options& options, int number) {
  auto& fields = options.GetReflection()->GetUnknownFields(options);
  for (int i = 0; i < fields.field_count(); ++i)
    if (fields.field(i).number() == number) return fields.field(i).varint();
  return 0;
}
static Unit unit(const FieldDescriptor* field) { return Unit(option(field->options(), 50001)); }
static bool keeps_unknown(const Descriptor* message) { return option(message->options(), 50002); }

// ---- Names ----

static std::string safe(const std::string& name) {
  static const std::set<std::string> keywords{
      "and", "auto", "bool", "break", "case", "catch", "char", "class", "concept", "const", "continue", "default", "delete", "do", "double",
      "else", "enum", "explicit", "export", "false", "float", "for", "friend", "goto", "if", "int", "long", "namespace", "new", "not",
      "operator", "or", "private", "protected", "public", "register", "requires", "return", "short", "signed", "static", "struct", "switch",
      "template", "this", "throw", "true", "try", "typename", "union", "unsigned", "using", "virtual", "void", "while", "xor"};
  return keywords.count(name) ? name + "_" : name;
}
static std::string name_space(const FileDescriptor* file) { return file->package().empty() ? "game" : replace(file->package(), ".", "::"); }
static std::string base_name(const FileDescriptor* file) { return replace(file->name(), ".proto", ""); }
template <class D> std::string local_name(const D* type) {  // Part within Hero becomes Hero_Part
  auto& package = type->file()->package();
  return safe(replace(type->full_name().substr(package.empty() ? 0 : package.size() + 1), ".", "_"));
}
template <class D> std::string full_name(const D* type) { return "::" + name_space(type->file()) + "::" + local_name(type); }

// ---- Types of members ----

static std::string value_type(const FieldDescriptor* field) {
  switch (field->cpp_type()) {
    case FieldDescriptor::CPPTYPE_FLOAT: case FieldDescriptor::CPPTYPE_DOUBLE: return "double";
    case FieldDescriptor::CPPTYPE_BOOL: return field->is_repeated() ? "uint8_t" : "bool";  // std::vector<bool> has no elements to write to
    case FieldDescriptor::CPPTYPE_STRING: return "std::string";
    case FieldDescriptor::CPPTYPE_ENUM: return full_name(field->enum_type());
    case FieldDescriptor::CPPTYPE_MESSAGE: return field->message_type()->full_name() == "google.protobuf.Any" ? "codec::AnyValue" : full_name(field->message_type());
    default: return unit(field) == Milliseconds ? "std::chrono::milliseconds" : unit(field) == Seconds ? "std::chrono::seconds" : "int64_t";
  }
}

// Whether a message holds another one, at any depth; `through_lists` counts lists and maps, too.
static bool holds(const Descriptor* message, const Descriptor* other, bool through_lists, std::set<const Descriptor*>& seen) {
  if (message == other) return true;
  if (!seen.insert(message).second) return false;
  for (int i = 0; i < message->field_count(); ++i) {
    auto field = message->field(i);
    if (field->message_type() && (through_lists || !field->is_repeated()) && holds(field->message_type(), other, through_lists, seen)) return true;
  }
  return false;
}
static bool recursive(const FieldDescriptor* field, bool through_lists) {
  std::set<const Descriptor*> seen;
  return field->message_type() && holds(field->message_type(), field->containing_type(), through_lists, seen);
}

static std::string member_type(const FieldDescriptor* field) {
  auto value = value_type(field);
  if (field->is_map()) return "codec::Map<" + value_type(field->message_type()->field(0)) + ", " + value_type(field->message_type()->field(1)) + ">";
  if (field->is_repeated()) return "std::vector<" + value + ">";
  if (recursive(field, false)) return "codec::Box<" + value + ">";
  if (!field->has_presence() || field->is_required()) return value;
  return (field->message_type() ? "codec::Sub<" : "std::optional<") + value + ">";
}

// ---- Files ----

struct Contents {
  std::vector<const EnumDescriptor*> enums;
  std::vector<const Descriptor*> messages;  // each behind those that it needs complete

  explicit Contents(const FileDescriptor* file) {
    for (int i = 0; i < file->enum_type_count(); ++i) enums.push_back(file->enum_type(i));
    for (int i = 0; i < file->message_type_count(); ++i) add(file->message_type(i));
  }

 private:
  std::set<const Descriptor*> seen;

  void add(const Descriptor* message) {
    if (!seen.insert(message).second) return;
    for (int i = 0; i < message->enum_type_count(); ++i) enums.push_back(message->enum_type(i));
    for (int i = 0; i < message->field_count(); ++i) {
      auto field = message->field(i);
      bool needed = field->message_type() && field->message_type()->file() == message->file() && !(field->is_repeated() && recursive(field, true));
      if (needed) add(field->message_type());
    }
    for (int i = 0; i < message->nested_type_count(); ++i) add(message->nested_type(i));
    if (!message->options().map_entry()) messages.push_back(message);  // a map's entries have codec::Item
  }
};

static std::string includes(const FileDescriptor* file) {
  std::string text;
  for (int i = 0; i < file->dependency_count(); ++i) {
    auto other = file->dependency(i);
    bool about_schema = other->package() == "google.protobuf" || other->extension_count();  // nothing that a struct needs
    if (!about_schema) text += "#include \"" + base_name(other) + ".h\"\n";
  }
  return text;
}

static std::string definition(const EnumDescriptor* type) {
  std::string text = "enum class " + local_name(type) + " : int32_t {";
  for (int i = 0; i < type->value_count(); ++i) text += " " + safe(type->value(i)->name()) + " = " + std::to_string(type->value(i)->number()) + ",";
  return text + " };\nstd::span<const codec::EnumName> CodecNames(" + local_name(type) + ");\n";
}
static std::string definition(const Descriptor* message) {
  std::string text = "struct " + local_name(message) + " {\n";
  for (int i = 0; i < message->field_count(); ++i) {
    auto field = message->field(i);
    bool incomplete = field->is_repeated() && recursive(field, true);  // an initializer would need the element's size
    text += "  " + member_type(field) + " " + safe(field->name()) + (incomplete ? ";\n" : "{};\n");
  }
  if (keeps_unknown(message)) text += "  std::string unknownFields{};  // as they came\n";
  if (auto reply = message->file()->FindMessageTypeByName(message->name() + "Reply")) text += "  using Reply = " + full_name(reply) + ";\n";
  if (std::smatch number; std::regex_match(message->name(), number, std::regex("Protocol([0-9]+)")))
    text += "  static constexpr int64_t protocolNumber = " + number.str(1) + ";\n";
  text += "  bool operator==(const " + local_name(message) + "&) const = default;\n";
  return text + "  static const codec::TypeInfo& CodecType();\n};\n";
}
static std::string header(const FileDescriptor* file, const Contents& contents) {
  std::string text = "#pragma once\n#include \"codec/types.h\"\n" + includes(file) + "namespace " + name_space(file) + " {\n";
  for (auto type : contents.enums) text += definition(type);
  for (auto message : contents.messages) text += "struct " + local_name(message) + ";\n";
  for (auto message : contents.messages) text += definition(message);
  text += "}  // namespace " + name_space(file) + "\n";
  return text;
}

static std::string table(const EnumDescriptor* type) {
  std::string text = "std::span<const codec::EnumName> " + name_space(type->file()) + "::CodecNames(" + full_name(type) + ") {\n  static constexpr codec::EnumName names[]{";
  for (int i = 0; i < type->value_count(); ++i) text += "{\"" + type->value(i)->name() + "\", " + std::to_string(type->value(i)->number()) + "}, ";
  return text + "};\n  return names;\n}\n";
}
static std::string table(const Descriptor* message) {
  auto type = full_name(message).substr(2);
  std::string text = "const codec::TypeInfo& " + type + "::CodecType() {\n", members = "{}";
  if (message->field_count()) {
    members = "members";
    text += "  using T = " + type + ";\n  static constexpr codec::Member members[]{\n";
    for (int i = 0; i < message->field_count(); ++i) {
      auto& name = message->field(i)->name();
      text += "    codec::DescribeMember<decltype(T::" + safe(name) + ")>(\"" + name + "\", offsetof(T, " + safe(name) + ")),\n";
    }
    text += "  };\n";
  }
  members += ", \"" + message->file()->name() + "\"";
  if (keeps_unknown(message)) members += ", codec::UnknownFieldsOf<" + type + ">";
  return text + "  static constexpr codec::TypeInfo type{\"" + message->full_name() + "\", " + members + "};\n  return type;\n}\n";
}
static std::string tables(const FileDescriptor* file, const Contents& contents) {
  std::string text = "#include \"" + base_name(file) + ".h\"\n#include \"codec/describe.h\"\n#pragma GCC diagnostic ignored \"-Winvalid-offsetof\"\n";
  for (auto type : contents.enums) text += table(type);
  for (auto message : contents.messages) text += table(message);
  text += "[[maybe_unused]] static const bool listed_" + base_name(file) + " = (";
  for (auto message : contents.messages) text += "codec::AllTypes().push_back(&" + full_name(message) + "::CodecType()), ";
  return text + "true);\n";
}

class Generator : public compiler::CodeGenerator {
  uint64_t GetSupportedFeatures() const override { return FEATURE_PROTO3_OPTIONAL; }
  bool Generate(const FileDescriptor* file, const std::string&, compiler::GeneratorContext* context, std::string* error) const override {
    if (generator::IsTableFile(*file)) {
      const generator::TableCode code = generator::GenerateTable(*file);
      write(context, base_name(file) + ".h", code.header);
      write(context, base_name(file) + ".cc", code.source);
      *error = code.error;
      return error->empty();
    }
    Contents contents(file);
    write(context, base_name(file) + ".h", header(file, contents));
    write(context, base_name(file) + ".cc", tables(file, contents));
    return true;
  }
  static void write(compiler::GeneratorContext* context, const std::string& name, const std::string& text) {
    std::unique_ptr<io::ZeroCopyOutputStream> file(context->Open(name));
    io::Printer(file.get(), '$').PrintRaw(text);
  }
};

int main(int count, char** arguments) {
  Generator plugin;
  return compiler::PluginMain(count, arguments, &plugin);
}
