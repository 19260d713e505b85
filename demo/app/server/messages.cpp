/*
 * Makes, reads and prints protobuf messages by reflection, from a descriptor set that is loaded on
 * the first use of TheSchema. To make one, MessageFromJson walks the JSON and the message's
 * descriptor side by side, puts request fields, times and the player's id in place of the texts
 * that begin with "$", and lets protobuf parse the result. Errors on that way carry a path to the
 * place in the JSON. Wrap and Unwrap turn messages into the bytes of a google.protobuf.Any and
 * back, looking the type up in the same schema.
 */
#include "demo/app/server/messages.h"
#include <google/protobuf/any.pb.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/descriptor_database.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/text_format.h>
#include <google/protobuf/util/json_util.h>
#include "demo/app/folders.h"
#include "demo/app/words.h"
#include "host/small/runtime.h"

namespace demo {
namespace {

namespace protobuf = google::protobuf;
using Field = protobuf::FieldDescriptor;

// PackFrom writes this same prefix by default, so Unwrap can read what Wrap has made.
constexpr std::string_view typeUrlPrefix = "type.googleapis.com/";

// The pool keeps a pointer to `files` and asks it when a name is first looked up. So `files` has
// to be declared before `types`, and may still be filled in the constructor.
struct Schema {
  protobuf::SimpleDescriptorDatabase files;
  protobuf::DescriptorPool types{&files};
  protobuf::DynamicMessageFactory factory;
  std::vector<int64_t> serverMessages;

  Schema() {
    const std::filesystem::path path = host::small::ResourceDirectory() / "server.pb";
    protobuf::FileDescriptorSet set;
    if (!set.ParseFromString(ReadFile(path))) throw std::runtime_error(NameOfFile(path) + " is no descriptor set");
    for (const auto& file : set.file()) {
      files.Add(file);
      for (const auto& type : file.message_type()) {
        constexpr std::string_view prefix = "Message";
        // "Message24300" gives 24300. A type whose name begins otherwise, or goes on with
        // something other than a number, is not listed.
        const auto id = type.name().starts_with(prefix) ? ToInteger(type.name().substr(prefix.size())) : std::nullopt;
        if (id) serverMessages.push_back(*id);
      }
    }
    std::ranges::sort(serverMessages);
  }
};
// Built on the first call. If the constructor throws, nothing is kept and the next call tries
// again.
Schema& TheSchema() {
  static Schema& schema = *new Schema;  // never destroyed, as messages may outlast it
  return schema;
}

[[noreturn]] void Mistake(const std::string& path, const std::string& what) {
  throw std::runtime_error(fmt::format("{}: {}", path, what));
}

// Gives a field or raises an error, so callers need no check for null. The error lists the fields
// there are, to help with a misspelt name.
const Field& FieldNamed(const MessageType& type, const std::string& name, const std::string& path) {
  if (const Field* field = type.FindFieldByName(name)) return *field;
  std::vector<std::string> names;
  for (int index = 0; index < type.field_count(); ++index) names.push_back(type.field(index)->name());
  Mistake(path, fmt::format("{} has no field \"{}\"; it has {}", type.name(), name, Enumerate(names)));
}

/// Of an option of the schema's own, which protobuf's FieldOptions keeps as an unknown field; 0 when it is not set.
uint64_t OptionOf(const Field& field, const std::string& name) {
  // The schema has to declare an extension of this name, as its number is read straight from the
  // result. varint() suits options that are a bool, an enum or an integer.
  const int number = TheSchema().types.FindExtensionByName(name)->number();
  const auto& options = field.options().unknown_fields();
  for (int index = 0; index < options.field_count(); ++index) {
    if (options.field(index).number() == number) return options.field(index).varint();
  }
  return 0;
}

// An unset option reads as 0, so a field without a unit counts as milliseconds as long as SECONDS
// has another number than 0.
bool IsInSeconds(const Field& field) {
  return std::cmp_equal(OptionOf(field, "unit"), TheSchema().types.FindEnumValueByName("SECONDS")->number());
}

Json ToJson(const Message& message) {
  protobuf::util::JsonPrintOptions options;
  // Fields that hold 0 must be printed, or FieldOfRequest would take them for left out. The
  // schema's own names are kept because expressions are written with them. A message field that is
  // not set still stays out.
  options.always_print_primitive_fields = options.always_print_enums_as_ints = options.preserve_proto_field_names =
      true;
  std::string text;
  const auto status = protobuf::util::MessageToJsonString(message, &text, options);
  if (!status.ok()) Mistake(message.GetTypeName(), status.message().as_string());
  return Json::parse(text);
}

/// "goods.id", "heroIds.0". Null when the request leaves it out.
Json FieldOfRequest(const Message& request, std::string_view name, const std::string& path) {
  // The descriptor is followed along with the pointer, so a misspelt name raises an error, while a
  // right name without a value gives null.
  const MessageType* type = request.GetDescriptor();
  Json::json_pointer pointer;
  for (const std::string& step : Split(name, '.')) {
    pointer /= step;
    // A number picks an entry and leaves the type as it is: in "goods.0.id", "id" is looked up in
    // the type of the entries of "goods".
    if (ToInteger(step)) continue;
    if (!type) Mistake(path, fmt::format("nothing comes before \"{}\" that has fields", step));
    type = FieldNamed(*type, step, path).message_type();
  }
  const Json fields = ToJson(request);
  return fields.contains(pointer) ? fields.at(pointer) : Json();
}

/// "", "+90m", "-2d"
Json ShiftTime(const Field& field, std::chrono::milliseconds time, std::string_view shift, const std::string& path) {
  if (!shift.empty()) {
    // The first character is the sign: "+90m" leaves "90m" and adds 5,400,000 ms. Evaluate also
    // splits at "*", which makes no sense for a time and is refused.
    const auto duration = ToDuration(shift.substr(1));
    if (!duration || shift[0] == '*') Mistake(path, "a time is written like \"$now\", \"$now+90m\" or \"$now-2d\"");
    time += shift[0] == '+' ? *duration : -*duration;
  }
  // A field in seconds gets 1 for 1,999 ms, as floor never runs ahead of the time.
  return IsInSeconds(field) ? std::chrono::floor<std::chrono::seconds>(time).count() : time.count();
}

/// "+1", "-1", "*100"
Json Calculate(const Json& value, std::string_view operation, const std::string& path) {
  // In protobuf's JSON an integer of 64 bits is a text.
  const auto left = value.is_null() ? 0 : ToInteger(value.is_string() ? value.get<std::string>() : value.dump());
  // Evaluate has split at the operator, so operation[0] is "+", "-" or "*" and the number follows:
  // 3 with "*100" gives 300. A field that was left out counts as 0.
  const auto right = ToInteger(operation.substr(1));
  if (!left || !right) Mistake(path, fmt::format("\"{}\" needs a whole number on both sides", operation));
  int64_t result = 0;
  // The builtins report an overflow instead of running into undefined behaviour of signed numbers.
  const bool overflows = operation[0] == '+'   ? __builtin_add_overflow(*left, *right, &result)
                         : operation[0] == '-' ? __builtin_sub_overflow(*left, *right, &result)
                                               : __builtin_mul_overflow(*left, *right, &result);
  if (overflows) Mistake(path, fmt::format("{}{} is too large", *left, operation));
  return result;
}

Json Evaluate(const Field& field, std::string_view expression, const Variables& variables, const std::string& path) {
  // "goods.count*100" becomes the name "goods.count" and the operation "*100". Without an operator
  // the name is the whole expression and the operation is empty.
  const std::string_view name = expression.substr(0, expression.find_first_of("+-*"));
  const std::string_view operation = expression.substr(name.size());
  // "now", "start" and "player" are taken before the request is looked at, so they also work in a
  // message without one, and hide request fields of the same names.
  if (name == "now") return ShiftTime(field, variables.now, operation, path);
  if (name == "start") return ShiftTime(field, variables.start, operation, path);
  if (name != "player" && !variables.request) Mistake(path, fmt::format("no request is there to have \"{}\"", name));
  const Json value = name == "player" ? Json(variables.playerId) : FieldOfRequest(*variables.request, name, path);
  return operation.empty() ? value : Calculate(value, operation, path);
}

// Needed up here because Resolve and ResolveFields call each other for messages within messages.
Json ResolveFields(const MessageType& type, const Json& fields, const Variables& variables, const std::string& path);

/// For a field that holds a JSON text. "$file" names a file of the demo, to which the other members are added.
std::string AsJsonText(Json object, const std::string& path) {
  const std::string file = object.value("$file", "");
  object.erase("$file");
  Json whole = file.empty() ? Json::object() : ParseJson(ReadFile(DemoDirectory() / file), path + " " + file);
  // Members given beside "$file" win over those of the file. The update is shallow: a nested
  // object is replaced whole, not merged.
  whole.update(object);
  return whole.dump();
}

/// The value of a field, or one of its entries, with the variables put in.
Json Resolve(const Field& field, const Json& value, const Variables& variables, const std::string& path) {
  if (value.is_string()) {
    const auto& text = value.get_ref<const std::string&>();
    // A doubled "$" stands for a plain one: "$$now" yields the text "$now". This has to be tested
    // first, as it also begins with "$".
    if (text.starts_with("$$")) return text.substr(1);
    if (text.starts_with('$')) return Evaluate(field, std::string_view(text).substr(1), variables, path);
  }
  if (value.is_array()) {
    if (!field.is_repeated()) Mistake(path, "it is no list");
    Json entries = Json::array();
    for (size_t index = 0; index < value.size(); ++index) {
      Json entry = Resolve(field, value[index], variables, fmt::format("{}[{}]", path, index));
      // An entry that the request leaves out is dropped. ["$heroIds.0", "$heroIds.1"] has one
      // entry when the request names one hero.
      if (!entry.is_null()) entries.push_back(std::move(entry));
    }
    return entries;
  }
  // The object becomes text as it is, so texts with "$" inside it are not replaced.
  if (value.is_object() && field.type() == Field::TYPE_STRING) return AsJsonText(value, path);
  if (value.is_object() && field.is_map()) {
    Json entries = Json::object();
    for (const auto& [key, entry] : value.items()) {
      // A key may be a variable, too. JSON knows only texts as keys, so a number such as 7 is
      // written as "7".
      const Json name = Resolve(*field.message_type()->map_key(), key, variables, path);
      entries[name.is_string() ? name.get<std::string>() : name.dump()] =
          Resolve(*field.message_type()->map_value(), entry, variables, fmt::format("{}[{}]", path, key));
    }
    return entries;
  }
  // A plain value passes unchecked here; whether it fits the field is found out when
  // MessageFromJson has protobuf parse the whole.
  return field.message_type() ? ResolveFields(*field.message_type(), value, variables, path) : value;
}

Json ResolveFields(const MessageType& type, const Json& fields, const Variables& variables, const std::string& path) {
  if (!fields.is_object()) Mistake(path, fmt::format("a {} is written {{…}}", type.name()));
  Json resolved = Json::object();
  for (const auto& [name, value] : fields.items()) {
    // Each level adds its step, so an error deep inside reads like "path.goods[2].id".
    resolved[name] = Resolve(FieldNamed(type, name, path), value, variables, path + "." + name);
  }
  return resolved;
}

}  // namespace

const MessageType* FindMessageType(const std::string& name) { return TheSchema().types.FindMessageTypeByName(name); }

const std::vector<int64_t>& ServerMessageIds() { return TheSchema().serverMessages; }

bool IsWrittenByPlayer(const Field& field) { return OptionOf(field, "written_by_player") != 0; }

// The caller owns the new message. The type has to live as long as the factory, which keeps the
// prototype made for it.
std::unique_ptr<Message> NewMessage(const MessageType& type) {
  return std::unique_ptr<Message>(TheSchema().factory.GetPrototype(&type)->New());
}

std::string PurposeOf(const MessageType& type) {
  protobuf::SourceLocation location;
  if (!type.GetSourceLocation(&location)) return "";
  // Trimming comes first, or a line break at the start would cut the text to nothing. "Moves a
  // hero: by slot" gives "Moves a hero".
  const std::string_view comment = Trim(location.leading_comments);
  return std::string(comment.substr(0, comment.find_first_of(".:;\n")));
}

Json ParseJson(std::string_view text, const std::string& path) {
  try {
    return Json::parse(text, nullptr, /*allow_exceptions=*/true, /*ignore_comments=*/true);
  } catch (const Json::exception& error) {
    const std::string_view what = error.what();  // begins with the library's name for the error
    throw std::runtime_error(path + std::string(what.substr(what.find(' '))));
  }
}

// Mistakes are found in two steps: wrong names and variables in ResolveFields, with the exact
// place, then values that do not fit their field in protobuf's parser, with the starting path
// before protobuf's own words.
std::unique_ptr<Message> MessageFromJson(const MessageType& type, const Json& fields, const Variables& variables,
                                         const std::string& path) {
  auto message = NewMessage(type);
  const auto status =
      protobuf::util::JsonStringToMessage(ResolveFields(type, fields, variables, path).dump(), message.get());
  if (!status.ok()) Mistake(path, status.message().as_string());
  return message;
}

std::string Wrap(const Message& message) {
  protobuf::Any wrapper;
  wrapper.PackFrom(message);
  return wrapper.SerializeAsString();
}

std::unique_ptr<Message> Unwrap(const std::string& bytes) {
  protobuf::Any wrapper;
  // The prefix is checked before it is cut off. Bytes that are no Any, an unknown type and
  // contents that do not parse all end in the one error below.
  const bool isWrapped = wrapper.ParseFromString(bytes) && wrapper.type_url().starts_with(typeUrlPrefix);
  const MessageType* type = isWrapped ? FindMessageType(wrapper.type_url().substr(typeUrlPrefix.size())) : nullptr;
  auto message = type ? NewMessage(*type) : nullptr;
  if (!message || !message->ParseFromString(wrapper.value())) {
    throw std::runtime_error(fmt::format("a message of the type \"{}\" cannot be read", wrapper.type_url()));
  }
  return message;
}

std::string DescribeFields(const Message& message) {
  protobuf::TextFormat::Printer printer;
  printer.SetSingleLineMode(true);
  printer.SetUseShortRepeatedPrimitives(true);
  printer.SetUseUtf8StringEscaping(true);
  std::string text;
  printer.PrintToString(message, &text);
  // The printer puts a blank after each field in this mode, the last one included.
  return std::string(Trim(text));
}

}  // namespace demo
