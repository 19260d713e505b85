/*
 * Puts entries into the lists of a message that name a row which the tables are not meant to have.
 * The trailing comments of the schema decide which numbers are rows. AddNewcomers goes through the
 * filled fields and hands each list to AddToList, which copies a known entry, changes one row in
 * each copy, and then goes on into the old entries. ForgetKnownRows does the same first and then
 * overwrites the row numbers in the messages themselves.
 */
#include "demo/app/random/newcomers.h"
#include <unordered_map>
#include "demo/app/random/message_walk.h"

namespace demo {
namespace {

using Field = google::protobuf::FieldDescriptor;

constexpr int32_t unknownRow = 987'654;

/// Of a number, or of those in a map.
struct Meaning {
  bool isRow = false;  // of a map: the key
  bool isRowInMap = false;
};

bool IsAboutRows(std::string_view comment) {
  return comment.find("row of") != comment.npos || comment.find("rows of") != comment.npos;
}

/// "row of ct_hero", and in a map "row of ct_shop_goods to count bought".
Meaning ReadMeaning(const Field& field) {
  google::protobuf::SourceLocation location;
  // Descriptors have a location only if their pool was built with source info, which those in
  // generated code lack. Without it no field counts as a row.
  if (!field.GetSourceLocation(&location)) return {};
  const std::string_view comment = location.trailing_comments;
  // "row of ct_shop_goods to count bought" is cut into "row of ct_shop_goods", a row, and " to
  // count bought", none. Without " to " the first part is the whole comment, and the check for
  // npos keeps substr from throwing.
  const size_t to = field.is_map() ? comment.find(" to ") : comment.npos;
  return {IsAboutRows(comment.substr(0, to)), to != comment.npos && IsAboutRows(comment.substr(to))};
}

const Meaning& MeaningOf(const Field& field) {
  // Kept by the address of the descriptor, which must therefore stay alive. References into the
  // map remain valid when more fields are added.
  static std::unordered_map<const Field*, Meaning> known;
  const auto [found, isNew] = known.try_emplace(&field);
  if (isNew) found->second = ReadMeaning(field);
  return found->second;
}

bool IsInteger(const Field& field) {
  return field.cpp_type() == Field::CPPTYPE_INT32 || field.cpp_type() == Field::CPPTYPE_INT64;
}

void SetInteger(Message& message, const Field& field, int64_t value) {
  const auto& access = *message.GetReflection();
  if (field.cpp_type() == Field::CPPTYPE_INT64) return access.SetInt64(&message, &field, value);
  access.SetInt32(&message, &field, static_cast<int32_t>(value));
}

/// Calls for each number that names a row, in the message and in those that it has but no list of.
void ForEachRow(Message& message, const std::function<void(Message& part, const Field& field)>& call) {
  // Goes through all declared fields, not only the filled ones, so a row number that is still 0 is
  // called for too. The order is that of the declaration, which NewcomersLike needs in order to
  // count the same places twice.
  const MessageType& type = *message.GetDescriptor();
  for (int index = 0; index < type.field_count(); ++index) {
    const Field& field = *type.field(index);
    if (field.is_repeated()) continue;
    if (IsInteger(field) && MeaningOf(field).isRow) call(message, field);
    // Without this check MutableMessage would create the absent part.
    if (field.message_type() && message.GetReflection()->HasField(message, &field)) {
      ForEachRow(*message.GetReflection()->MutableMessage(&message, &field), call);
    }
  }
}

/// Gives it an id of its own, if it has one: its first number, or that of the player whom it begins with.
void Renumber(Message& entry, int64_t by) {
  // The first field is the first one declared, and the type must have at least one. An id of 0 is
  // left as it is.
  const Field& first = *entry.GetDescriptor()->field(0);
  const auto& access = *entry.GetReflection();
  if (first.is_repeated()) return;
  if (first.message_type() && access.HasField(entry, &first)) {
    return Renumber(*access.MutableMessage(&entry, &first), by);
  }
  if (first.cpp_type() != Field::CPPTYPE_INT64 || MeaningOf(first).isRow) return;
  if (const int64_t id = access.GetInt64(entry, &first)) access.SetInt64(&entry, &first, id + by);
}

std::vector<std::unique_ptr<Message>> NewcomersLike(const Message& entry) {
  std::vector<std::unique_ptr<Message>> newcomers;
  const auto copy = [&] {
    std::unique_ptr<Message> newcomer(entry.New());
    newcomer->CopyFrom(entry);
    return newcomer;
  };
  int count = 0;
  // Counted on a copy that is thrown away, since ForEachRow wants a message that it may change.
  ForEachRow(*copy(), [&](const Message&, const Field&) { ++count; });
  // One newcomer for each row number: an entry with two of them gives two copies, the first with
  // another first row, the second with another second. An entry without any gives none.
  for (int chosen = 0; chosen < count; ++chosen) {
    newcomers.push_back(copy());
    int place = 0;
    ForEachRow(*newcomers.back(), [&](Message& part, const Field& field) {
      if (place++ == chosen) SetInteger(part, field, unknownRow);
    });
    // Adding the place keeps the copies of one entry apart: from id 5 come 987659 and 987660.
    Renumber(*newcomers.back(), unknownRow + chosen);
  }
  return newcomers;
}

void AddToMap(Message& message, const Field& map) {
  const auto& access = *message.GetReflection();
  const Meaning& meaning = MeaningOf(map);
  if (!meaning.isRow && !meaning.isRowInMap) return;
  Message& entry = *access.AddMessage(&message, &map);
  // The list had an entry before the new one was added, as only filled fields come here, so entry
  // 0 is an old one.
  entry.CopyFrom(access.GetRepeatedMessage(message, &map, 0));
  if (meaning.isRow) SetInteger(entry, *map.message_type()->map_key(), unknownRow);
  if (meaning.isRowInMap) SetInteger(entry, *map.message_type()->map_value(), unknownRow);
}

void AddNumber(Message& message, const Field& list) {
  if (!IsInteger(list) || !MeaningOf(list).isRow) return;
  if (list.cpp_type() == Field::CPPTYPE_INT64) return message.GetReflection()->AddInt64(&message, &list, unknownRow);
  message.GetReflection()->AddInt32(&message, &list, unknownRow);
}

void AddToList(Message& message, const Field& list) {
  const auto& access = *message.GetReflection();
  // Taken before anything is added: it is at least 1 here, and it marks where the newcomers begin.
  const int known = access.FieldSize(message, &list);
  if (list.is_map()) {
    AddToMap(message, list);
  } else if (list.message_type()) {
    for (const auto& newcomer : NewcomersLike(access.GetRepeatedMessage(message, &list, known - 1))) {
      access.AddMessage(&message, &list)->CopyFrom(*newcomer);
    }
  } else {
    AddNumber(message, list);
  }
  if (list.message_type()) {
    // Only the old entries are entered, and only after the copies were made, so the newcomers do
    // not carry newcomers of their own.
    for (int index = 0; index < known; ++index) AddNewcomers(*access.MutableRepeatedMessage(&message, &list, index));
  }
  // To the front, as who looks for one entry often stops at the first that fits.
  if (list.is_map()) return;
  // Each added entry is swapped down to the first place. From a, b with x, y added come first x,
  // a, b, y and then y, x, a, b.
  for (int added = known; added < access.FieldSize(message, &list); ++added) {
    for (int place = added; place > 0; --place) access.SwapElements(&message, &list, place, place - 1);
  }
}

}  // namespace

void AddNewcomers(Message& message) {
  // A list that is empty stays empty, since there is no entry to copy.
  for (const Field* field : FilledFields(message)) {
    if (field->is_repeated())
      AddToList(message, *field);
    else if (field->message_type())
      AddNewcomers(*message.GetReflection()->MutableMessage(&message, field));
  }
}

void ForgetKnownRows(Message& message) {
  AddNewcomers(message);
  // ForEachRow leaves out lists, so the walk brings it to their entries. Singular parts are
  // reached both ways, which does no harm as the same number is set again.
  ForEachMessage(message, [](Message& part) {
    ForEachRow(part, [](Message& owner, const Field& field) { SetInteger(owner, field, unknownRow); });
  });
}

}  // namespace demo
