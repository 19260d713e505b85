/*
 * Sets a message back by one step, in itself and in all messages inside it. TakeOneOfEach walks
 * through them, takes the last entry off each list with more than one, and passes counted numbers
 * to Lower. What is counted is decided by the end of the field's name alone.
 */
#include "demo/app/random/progress.h"
#include "demo/app/random/message_walk.h"

namespace demo {
namespace {

using Field = google::protobuf::FieldDescriptor;

/// As the schema names what is counted or raised.
bool IsCounted(const Field& field) {
  constexpr std::string_view endings[] = {"level", "lvl",   "lv",  "count",  "num",    "times",    "remain",
                                          "score", "power", "exp", "amount", "points", "progress", "rank"};
  const std::string& name = field.lowercase_name();
  // Compared in lower case and without regard to where a word begins: "heroLevel" and "maxlevel"
  // count, "levelUp" does not.
  return std::ranges::any_of(endings, [&](std::string_view ending) { return name.ends_with(ending); });
}

void Lower(Message& message, const Field& field) {
  const auto& access = *message.GetReflection();
  if (field.cpp_type() == Field::CPPTYPE_INT32) {
    // 2 becomes 1, while 1, 0 and negative values stay. Numbers of other types than these two are
    // left alone.
    if (const int32_t value = access.GetInt32(message, &field); value > 1) access.SetInt32(&message, &field, value - 1);
  } else if (field.cpp_type() == Field::CPPTYPE_INT64) {
    if (const int64_t value = access.GetInt64(message, &field); value > 1) access.SetInt64(&message, &field, value - 1);
  }
}

}  // namespace

void TakeOneOfEach(Message& message) {
  if (message.GetDescriptor()->name() == "Protocol2900Reply") return;  // what was said in a chat stays said
  // Each part is changed before the walk goes into it, so the entry just removed is not visited.
  ForEachMessage(message, [](Message& part) {
    const auto& access = *part.GetReflection();
    for (const Field* field : FilledFields(part)) {
      if (field->is_repeated()) {
        if (access.FieldSize(part, field) > 1) access.RemoveLast(&part, field);
      } else if (IsCounted(*field)) {
        Lower(part, *field);
      }
    }
  });
}

}  // namespace demo
