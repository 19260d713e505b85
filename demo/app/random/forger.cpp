/*
 * Fills protobuf messages with plausible and odd values through reflection, without knowing any
 * message type beforehand. Learn gathers integers from real messages under the names of their
 * fields. Mutate then changes a few fields of a message, while MakeUp replaces its whole content.
 * Both paths meet in Write, which picks a value for the type of the field and goes back to Fill
 * for a nested message. The choices come from the caller's dice, though times also depend on the
 * server's clock.
 */
#include "demo/app/random/forger.h"
#include <google/protobuf/reflection.h>
#include <cmath>
#include "demo/app/random/message_walk.h"
#include "demo/app/random/texts.h"
#include "host/small/runtime.h"

namespace demo {
namespace {

using Field = google::protobuf::FieldDescriptor;

// Ends the recursion in Fill, which a message type that contains itself would otherwise carry on
// much further.
constexpr int deepest = 4;
constexpr int64_t mostEntries = 4, mostSpoiled = 4;

// The setter serves single fields. A list goes through a typed reference instead, where an index
// replaces that entry and no index appends one. Value has to be the C++ type of the field, such as
// int for an enum.
template <class Value> void Put(Message& message, const Field& field, std::optional<int> index, Value value,
                                void (google::protobuf::Reflection::*set)(Message*, const Field*, Value) const) {
  const auto* access = message.GetReflection();
  if (!field.is_repeated()) return (access->*set)(&message, &field, value);
  const auto list = access->GetMutableRepeatedFieldRef<Value>(&message, &field);
  index ? list.Set(*index, value) : list.Add(value);
}

void DoubleList(Message& message, const Field& field) {
  const std::unique_ptr<Message> whole(message.New()), list(message.New());
  whole->CopyFrom(message);
  // Moves just this field from the copy into an empty message. MergeFrom appends the entries of
  // lists, so a, b becomes a, b, a, b, whatever type the entries have.
  message.GetReflection()->SwapFields(whole.get(), list.get(), {&field});
  message.MergeFrom(*list);
}

int64_t OddNumber(Dice& dice) {
  constexpr int64_t unknownId = 987'654;
  // A value that is written twice is twice as likely: -1 comes up in 2 of 12 cases, 0 in one.
  return dice.Pick<int64_t>({0, -1, -1, unknownId, unknownId, -50'000'000, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MAX,
                             INT64_MIN, INT64_MAX / 1000});
}

/// Near the present, in either unit.
int64_t SomeTime(Dice& dice) {
  // 90'000 seconds are 25 hours, so the outer choices lie more than a day away from now.
  const std::chrono::milliseconds time =
      host::small::ServerTime() + std::chrono::seconds(dice.Pick({-90'000, -5, 0, 3, 40, 90'000}));
  return dice.OneIn(2) ? time.count() : std::chrono::floor<std::chrono::seconds>(time).count();
}

}  // namespace

void Forger::Learn(const Message& truth) {
  ForEachMessage(truth, [this](const Message& message) {
    const auto* access = message.GetReflection();
    for (const Field* field : FilledFields(message)) {
      // GetInt32 and GetInt64 are for single fields and must not be called on a list.
      if (field->is_repeated()) continue;
      // The key is the name of the field without its message, so a number learned in one message
      // can turn up in another that has a field of that name. Being a set, it holds a repeated
      // number once.
      if (field->cpp_type() == Field::CPPTYPE_INT32) numbers_[field->name()].insert(access->GetInt32(message, field));
      if (field->cpp_type() == Field::CPPTYPE_INT64) numbers_[field->name()].insert(access->GetInt64(message, field));
    }
  });
}

void Forger::Mutate(Message& message, Dice& dice) const {
  for (int64_t left = dice.Between(1, mostSpoiled); left > 0; --left) {
    std::vector<std::pair<Message*, const Field*>> all, filled;  // found anew: the last change may have dropped some
    ForEachMessage(message, [&](Message& part) {
      const MessageType& type = *part.GetDescriptor();
      for (int number = 0; number < type.field_count(); ++number) all.emplace_back(&part, type.field(number));
      for (const Field* field : FilledFields(part)) filled.emplace_back(&part, field);
    });
    // Happens when the message type has no fields, and Pick needs at least one choice.
    if (all.empty()) return;
    // Three times in four a filled field is changed. Otherwise the choice is among all fields, so
    // that empty ones get values too.
    const auto [part, field] = dice.Pick(filled.empty() || dice.OneIn(4) ? all : filled);
    Spoil(*part, *field, dice);
  }
}

// A quarter of the calls clear the field. For a list with entries, half of the rest double it,
// which makes 3 in 8, and the other 3 in 8 overwrite one entry. A single field is written in the
// remaining three quarters, and an empty list gets its first entry.
void Forger::Spoil(Message& message, const Field& field, Dice& dice) const {
  const auto* access = message.GetReflection();
  const int entries = field.is_repeated() ? access->FieldSize(message, &field) : 0;
  if (dice.OneIn(4)) return access->ClearField(&message, &field);
  if (entries > 0 && dice.OneIn(2)) return DoubleList(message, field);
  const auto index = entries > 0 ? std::optional(static_cast<int>(dice.Below(entries))) : std::nullopt;
  // At this depth a nested message is filled at the deepest level, so it gets plain fields but no
  // messages of its own.
  Write(message, field, index, dice, deepest - 1);
}

void Forger::MakeUp(Message& message, Dice& dice) const { Fill(message, dice, 0); }

void Forger::Fill(Message& message, Dice& dice, int depth) const {
  // An entry that Write replaces may still have content, and lists would grow instead of being
  // replaced.
  message.Clear();
  const MessageType& type = *message.GetDescriptor();
  for (int number = 0; number < type.field_count(); ++number) {
    const Field& field = *type.field(number);
    if (dice.OneIn(5) || (field.message_type() && depth == deepest)) continue;
    // Lists get shorter further down: 1 to 4 entries at depth 0, 1 or 2 at depth 2, and a single
    // one from depth 3 on. This keeps nested lists from multiplying.
    for (int64_t left = field.is_repeated() ? dice.Between(1, std::max<int64_t>(1, mostEntries - depth)) : 1; left > 0;
         --left) {
      Write(message, field, std::nullopt, dice, depth);
    }
  }
}

void Forger::Write(Message& message, const Field& field, std::optional<int> index, Dice& dice, int depth) const {
  using google::protobuf::Reflection;
  const Reflection& access = *message.GetReflection();
  // The type of the value is deduced from the setter, and the cast brings the number or text to
  // it.
  const auto put = [&]<class Value>(void (Reflection::*set)(Message*, const Field*, Value) const, auto value) {
    Put<Value>(message, field, index, static_cast<Value>(value), set);
  };
  const auto real = [&] {
    return dice.OneIn(8) ? dice.Pick<double>({NAN, INFINITY, 0.5}) : static_cast<double>(NumberFor(field, dice));
  };
  switch (field.cpp_type()) {
    case Field::CPPTYPE_INT32:
      // Clamped, so that INT64_MAX becomes INT32_MAX. A plain cast would turn it into -1.
      return put(&Reflection::SetInt32, std::clamp<int64_t>(NumberFor(field, dice), INT32_MIN, INT32_MAX));
    case Field::CPPTYPE_INT64: return put(&Reflection::SetInt64, NumberFor(field, dice));
    // Here the cast wraps around: -1 becomes 4294967295.
    case Field::CPPTYPE_UINT32: return put(&Reflection::SetUInt32, NumberFor(field, dice));
    case Field::CPPTYPE_UINT64: return put(&Reflection::SetUInt64, NumberFor(field, dice));
    case Field::CPPTYPE_DOUBLE: return put(&Reflection::SetDouble, real());
    case Field::CPPTYPE_FLOAT: return put(&Reflection::SetFloat, real());
    case Field::CPPTYPE_BOOL: return put(&Reflection::SetBool, dice.OneIn(2));
    case Field::CPPTYPE_STRING: return put(&Reflection::SetString, TextFor(field, dice));
    case Field::CPPTYPE_ENUM: {
      const auto& values = *field.enum_type();
      const int64_t known = values.value(static_cast<int>(dice.Below(values.value_count())))->number();
      // One in six may lie outside the enum. SetEnumValue takes an int, so larger numbers are cut
      // down by the cast.
      return put(&Reflection::SetEnumValue, dice.OneIn(6) ? OddNumber(dice) : known);
    }
    case Field::CPPTYPE_MESSAGE:
      // A message is no value that could be put, so it is filled in place: the single one, the
      // entry at the index or a new entry.
      return Fill(!field.is_repeated() ? *access.MutableMessage(&message, &field)
                  : index              ? *access.MutableRepeatedMessage(&message, &field, *index)
                                       : *access.AddMessage(&message, &field),
                  dice, depth + 1);
  }
}

// A third of the numbers are odd ones. If the field's name is known, half of all numbers are
// learned ones and a sixth are left for the last line; otherwise two thirds are. Of what reaches
// that line, one in six is a time and the rest are small numbers from 1 to 12.
int64_t Forger::NumberFor(const Field& field, Dice& dice) const {
  if (dice.OneIn(3)) return OddNumber(dice);
  if (const auto known = numbers_.find(field.name()); known != numbers_.end() && !dice.OneIn(4)) {
    return dice.Pick(known->second);
  }
  return dice.OneIn(6) ? SomeTime(dice) : dice.Between(1, 12);
}

std::string Forger::TextFor(const Field& field, Dice& dice) {
  if (!IsWrittenByPlayer(field)) return OddText(dice);
  constexpr int64_t rarely = 200;  // it makes the whole message unreadable
  return dice.OneIn(rarely) ? std::string(brokenText) : TextOfPlayer(dice);
}

}  // namespace demo
