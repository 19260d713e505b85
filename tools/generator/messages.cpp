/*
 * Turns the descriptor of one protobuf file into the text of a C++ header and source. Contents
 * first gathers the enumerations and messages and puts them in order; Header and Source then both
 * walk that same order. Names come from Identifier, NameOf and NameWithin in both texts, so
 * declarations and definitions agree. The recursion checks decide three things that have to match:
 * how a member is stored, whether it gets an initializer, and what is declared ahead.
 */
#include "messages.h"
#include <fmt/format.h>
#include <google/protobuf/descriptor.pb.h>
#include <regex>
#include <set>
#include <vector>

namespace generator {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::FileDescriptor;

// The pointers belong to the message's descriptor and are valid as long as it is. They follow the
// order of declaration, which the struct and its member table share.
std::vector<const FieldDescriptor*> FieldsOf(const Descriptor& message) {
  std::vector<const FieldDescriptor*> fields;
  for (int index = 0; index < message.field_count(); ++index) fields.push_back(message.field(index));
  return fields;
}

// Names

/// A keyword of C++ gets an underscore behind it.
std::string Identifier(const std::string& name) {
  // Built once, as compiling a regex is slow. The whole name has to match: int becomes int_, while
  // integer stays as it is.
  static const std::regex keyword(
      "alignas|alignof|and|and_eq|asm|auto|bitand|bitor|bool|break|case|catch|char|char8_t|char16_t|char32_t|class|"
      "co_await|co_return|co_yield|compl|concept|const|const_cast|consteval|constexpr|constinit|continue|decltype|"
      "default|delete|do|double|dynamic_cast|else|enum|explicit|export|extern|false|float|for|friend|goto|if|inline|"
      "int|long|mutable|namespace|new|noexcept|not|not_eq|nullptr|operator|or|or_eq|private|protected|public|register|"
      "reinterpret_cast|requires|return|short|signed|sizeof|static|static_assert|static_cast|struct|switch|template|"
      "this|thread_local|throw|true|try|typedef|typeid|typename|union|unsigned|using|virtual|void|volatile|wchar_t|"
      "while|xor|xor_eq");
  return std::regex_match(name, keyword) ? name + '_' : name;
}

// The package a.b gives the namespace a::b, and a file without a package goes into game.
std::string NamespaceOf(const FileDescriptor& file) {
  return file.package().empty() ? "game" : std::regex_replace(file.package(), std::regex("\\."), "::");
}

/// Of a message or an enumeration. Part within Hero becomes Hero_Part, which can be declared ahead.
template <class Type> std::string NameOf(const Type& type) {
  const Descriptor* outer = type.containing_type();
  // Only the outermost name is checked for keywords; the names within it follow after an
  // underscore.
  return outer ? NameOf(*outer) + '_' + type.name() : Identifier(type.name());
}

/// Without its namespace where that is clear. A member of the type's own name would hide it.
template <class Type> std::string NameWithin(const Descriptor& message, const Type& type) {
  // If a message has a field called Hero of type Hero, the member would change what Hero means
  // inside the struct, so the type is written ::game::Hero there. Types of other packages are also
  // written in full.
  const bool isClear = type.file()->package() == message.file()->package() && !message.FindFieldByName(NameOf(type));
  return isClear ? NameOf(type) : fmt::format("::{}::{}", NamespaceOf(*type.file()), NameOf(type));
}

// Types of members

enum class Through { SingleFields, AllFields };

// Searches depth first from message for other. The comparison comes before the check of seen, so
// arriving at the target always counts. A message that was visited before returns false, which
// ends the search in cycles that do not contain the target.
bool Holds(const Descriptor& message, const Descriptor& other, Through through, std::set<const Descriptor*>& seen) {
  if (&message == &other) return true;
  if (!seen.insert(&message).second) return false;
  return std::ranges::any_of(FieldsOf(message), [&](const FieldDescriptor* field) {
    // A repeated field keeps its values outside the struct and adds nothing to its size, so
    // SingleFields does not follow it.
    const bool counts = field->message_type() && (through == Through::AllFields || !field->is_repeated());
    return counts && Holds(*field->message_type(), other, through, seen);
  });
}

/// Whether the field's message holds the field's own one, at any depth.
bool LeadsBack(const FieldDescriptor& field, Through through) {
  std::set<const Descriptor*> seen;
  return field.message_type() && Holds(*field.message_type(), *field.containing_type(), through, seen);
}

// A struct cannot contain itself by value, so a single field that leads back through single fields
// needs a box. If A has a B and B has an A, both are boxed. If A has repeated B instead, B can
// hold its A directly.
bool IsBoxed(const FieldDescriptor& field) { return !field.is_repeated() && LeadsBack(field, Through::SingleFields); }

/// Such a member is declared while the type of its values is still incomplete.
bool IsRecursive(const FieldDescriptor& field) {
  // For a repeated field any way back counts. With A holding repeated B and B holding an A, B
  // needs the complete A, so A must come first and its vector names a B that is not yet defined.
  return field.is_repeated() ? LeadsBack(field, Through::AllFields) : IsBoxed(field);
}

// The owner is the message in whose struct the type is written. For a map this differs from the
// field's containing type, which is the entry.
std::string ValueType(const FieldDescriptor& field, const Descriptor& owner) {
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_FLOAT:
    case FieldDescriptor::CPPTYPE_DOUBLE: return "double";
    case FieldDescriptor::CPPTYPE_BOOL: return field.is_repeated() ? "uint8_t" : "bool";  // vector<bool> has no cells
    case FieldDescriptor::CPPTYPE_STRING:
      return IsSet(field.options(), Option::WrittenByPlayer) ? "codec::PlayerText" : "std::string";
    case FieldDescriptor::CPPTYPE_ENUM: return NameWithin(owner, *field.enum_type());
    case FieldDescriptor::CPPTYPE_MESSAGE:
      if (field.message_type()->well_known_type() == Descriptor::WELLKNOWNTYPE_ANY) return "codec::AnyValue";
      return NameWithin(owner, *field.message_type());
    default: return IntegerType(field);
  }
}

std::string MemberType(const FieldDescriptor& field) {
  const Descriptor& owner = *field.containing_type();
  // Has to come before the check for repeated fields: protobuf treats a map as a repeated entry
  // message, and no struct is written for such entries.
  if (field.is_map()) {
    const Descriptor& item = *field.message_type();
    return fmt::format("codec::Map<{}, {}>", ValueType(*item.map_key(), owner), ValueType(*item.map_value(), owner));
  }
  const std::string value = ValueType(field, owner);
  if (field.is_repeated()) return fmt::format("std::vector<{}>", value);
  // Comes before the question of presence, as a plain value or a Sub would need the complete type.
  if (IsBoxed(field)) return fmt::format("codec::Box<{}>", value);
  // Fields that cannot be absent, or must not be, are stored as plain values. The others become
  // codec::Sub for messages and std::optional for the rest.
  if (!field.has_presence() || field.is_required()) return value;
  return fmt::format("{}<{}>", field.message_type() ? "codec::Sub" : "std::optional", value);
}

/// The declarations of a file, nested ones included, in an order in which they compile.
class Contents {
 public:
  explicit Contents(const FileDescriptor& file) {
    for (int index = 0; index < file.enum_type_count(); ++index) enums.push_back(file.enum_type(index));
    for (int index = 0; index < file.message_type_count(); ++index) Add(*file.message_type(index));
  }

  // Written before all messages, so a member can use any enumeration of the file, nested ones
  // included.
  std::vector<const EnumDescriptor*> enums;
  std::vector<const Descriptor*> messages;
  // May name a type twice, which is harmless, since C++ allows a declaration to be repeated.
  std::vector<const Descriptor*> usedAhead;  // of their definition

 private:
  // Adds what the message holds before the message itself, since a member held by value needs a
  // complete type. With Hero holding a Part, the order is Part, Hero.
  void Add(const Descriptor& message) {
    // Marked before its fields are followed, so each message is added once, whether it is reached
    // through a field or as a nested type.
    if (!seen_.insert(&message).second) return;
    for (int index = 0; index < message.enum_type_count(); ++index) enums.push_back(message.enum_type(index));
    for (const FieldDescriptor* field : FieldsOf(message)) {
      // For a map the type that matters is that of its values, as the entry is no struct of its
      // own.
      const Descriptor* held = (field->is_map() ? field->message_type()->map_value() : field)->message_type();
      // Types of other files are complete already through the includes.
      if (!held || held->file() != message.file()) continue;
      if (!IsRecursive(*field)) {
        Add(*held);
      } else if (held != &message) {
        usedAhead.push_back(held);
      }
    }
    messages.push_back(&message);
    // Picks up nested types that no field has led to. They may stand behind their outer message,
    // because Hero_Part is a struct of the namespace and not a member of Hero.
    for (int index = 0; index < message.nested_type_count(); ++index) {
      if (!message.nested_type(index)->options().map_entry()) Add(*message.nested_type(index));
    }
  }

  std::set<const Descriptor*> seen_;
};

// The header

std::string Includes(const FileDescriptor& file) {
  std::string text = "#include \"codec/types.h\"\n";
  for (int index = 0; index < file.dependency_count(); ++index) {
    const FileDescriptor& imported = *file.dependency(index);
    // Files that define extensions and those of protobuf's own package get no include.
    const bool hasStructs = imported.package() != "google.protobuf" && imported.extension_count() == 0;
    if (hasStructs) text += fmt::format("#include \"{}.h\"\n", StemOf(imported));
  }
  return text;
}

std::string Definition(const EnumDescriptor& type) {
  // Doubled braces in the format strings come out as single ones. Below the enumeration CodecNames
  // is declared, with one overload for each type; Source writes its body.
  std::string text = WithCommentsOf(type, fmt::format("enum class {} : int32_t {{", NameOf(type)));
  for (int index = 0; index < type.value_count(); ++index) {
    const auto& value = *type.value(index);
    text += WithCommentsOf(value, fmt::format("  {} = {},", Identifier(value.name()), value.number()));
  }
  return text + fmt::format("}};\nstd::span<const codec::EnumName> CodecNames({});\n\n", NameOf(type));
}

std::string Members(const Descriptor& message) {
  std::string text;
  for (const FieldDescriptor* field : FieldsOf(message)) {
    // Members that are not recursive get {}, so numbers start at 0 and not at a random value.
    const char* initializer = IsRecursive(*field) ? "" : "{}";  // which would need the complete type
    text +=
        WithCommentsOf(*field, fmt::format("  {} {}{};", MemberType(*field), Identifier(field->name()), initializer));
  }
  if (IsSet(message.options(), Option::KeepsUnknown)) {
    text += "  std::string unknownFields{};  // those that the schema does not name, as they came\n";
  }
  return text.empty() ? text : text + '\n';
}

/// What sending needs to know of a request; nothing for other messages.
std::string RequestTraits(const Descriptor& message) {
  // The number may not begin with 0, which would make it an octal literal in C++. Protocol12 gives
  // 12, while Protocol012 and Protocol12Reply are not requests.
  static const std::regex requestName("Protocol([1-9][0-9]*)");
  std::smatch match;
  if (!std::regex_match(message.name(), match, requestName)) return "";
  std::string text = fmt::format("  static constexpr int64_t protocolNumber = {};\n", match.str(1));
  if (const Descriptor* reply = message.file()->FindMessageTypeByName(message.name() + "Reply")) {
    // The word struct lets the alias name the reply even where its definition comes later in the
    // header.
    text += fmt::format("  using Reply = struct {};\n", NameOf(*reply));
  }
  return text;
}

// CodecType is only declared here. Its body needs the offsets of the members and so the complete
// struct, which the source has.
std::string Definition(const Descriptor& message) {
  return WithCommentsOf(message, fmt::format("struct {} {{", NameOf(message))) + Members(message) +
         RequestTraits(message) + fmt::format("  bool operator==(const {}&) const = default;\n", NameOf(message)) +
         "  static const codec::TypeInfo& CodecType();\n};\n\n";
}

// The text goes into the output as it stands, so indenting it here would indent the header too.
constexpr std::string_view headerPattern = R"(// Generated from {file}.
#pragma once
{includes}
namespace {space} {{

{definitions}}}  // namespace {space}
)";

// The order matters: enumerations first, then the names used ahead of their definition, then the
// structs that use both.
std::string Header(const FileDescriptor& file, const Contents& contents) {
  std::string definitions;
  for (const EnumDescriptor* type : contents.enums) definitions += Definition(*type);
  for (const Descriptor* message : contents.usedAhead) definitions += fmt::format("struct {};\n\n", NameOf(*message));
  for (const Descriptor* message : contents.messages) definitions += Definition(*message);
  return fmt::format(headerPattern, fmt::arg("file", file.name()), fmt::arg("includes", Includes(file)),
                     fmt::arg("space", NamespaceOf(file)), fmt::arg("definitions", definitions));
}

// The source

constexpr std::string_view enumNamesPattern = R"(std::span<const codec::EnumName> CodecNames({type}) {{
  static constexpr codec::EnumName names[]{{
{names}  }};
  return names;
}}

)";

std::string Description(const EnumDescriptor& type) {
  std::string names;
  for (int index = 0; index < type.value_count(); ++index) {
    // The name is the one in the schema and the value is a number. An enumerator called default is
    // default_ in C++ but still "default" in this table.
    names += fmt::format("      {{\"{}\", {}}},\n", type.value(index)->name(), type.value(index)->number());
  }
  return fmt::format(enumNamesPattern, fmt::arg("type", NameOf(type)), fmt::arg("names", names));
}

// std::array allows a count of 0, which a message without fields gives; a plain array would not
// compile then.
constexpr std::string_view typeInfoPattern = R"(const codec::TypeInfo& {type}::CodecType() {{
  static constexpr std::array<codec::Member, {count}> codecMembers{{
{members}  }};
  static constexpr codec::TypeInfo codecType{{"{name}", codecMembers, "{file}"{unknownFields}}};
  return codecType;
}}

)";

std::string Description(const Descriptor& message) {
  const std::string type = NameOf(message);
  std::string members;
  for (const FieldDescriptor* field : FieldsOf(message)) {
    // The member is named by its C++ identifier and the text by the schema's: the field class
    // gives decltype(class_) and "class". The bare name in decltype works because CodecType
    // belongs to the struct.
    members += fmt::format("      codec::DescribeMember<decltype({0}), {3}>(\"{1}\", offsetof({2}, {0})),\n",
                           Identifier(field->name()), field->name(), type, IsSet(field->options(), Option::Quantity));
  }
  // Must follow the same option as Members, which declares the unknownFields member that this
  // refers to. That member has no line in the table, so the count stays the number of fields.
  const bool keepsUnknown = IsSet(message.options(), Option::KeepsUnknown);
  return fmt::format(typeInfoPattern, fmt::arg("type", type), fmt::arg("count", message.field_count()),
                     fmt::arg("members", members), fmt::arg("name", message.full_name()),
                     fmt::arg("file", message.file()->name()),
                     fmt::arg("unknownFields", keepsUnknown ? fmt::format(", codec::UnknownFieldsOf<{}>", type) : ""));
}

// The registration is a static object, so the file's types are registered by static
// initialization, without a call from elsewhere.
constexpr std::string_view sourcePattern = R"(// Generated from {file}.
#include "{stem}.h"
#include <array>
#include "codec/describe.h"

namespace {space} {{

{descriptions}static const codec::Registration registration({{
{types}}});

}}  // namespace {space}
)";

// The header is included first, so the order of the definitions matters less here. The
// registration comes last and lists each message once.
std::string Source(const FileDescriptor& file, const Contents& contents) {
  std::string descriptions, types;
  for (const EnumDescriptor* type : contents.enums) descriptions += Description(*type);
  for (const Descriptor* message : contents.messages) {
    descriptions += Description(*message);
    types += fmt::format("    &{}::CodecType(),\n", NameOf(*message));
  }
  return fmt::format(sourcePattern, fmt::arg("file", file.name()), fmt::arg("stem", StemOf(file)),
                     fmt::arg("space", NamespaceOf(file)), fmt::arg("descriptions", descriptions),
                     fmt::arg("types", types));
}

}  // namespace

// Both texts are made from one Contents, so each struct that the header declares has its CodecType
// in the source.
Code GenerateMessages(const FileDescriptor& file) {
  const Contents contents(file);
  return {.header = Header(file, contents), .source = Source(file, contents)};
}

}  // namespace generator
