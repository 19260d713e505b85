/*
 * Encodes a struct into protobuf's wire format from the last byte to the first, led by the fields
 * of its Binding. WriteMessage() walks the fields backwards, writes small integers itself and
 * leaves the rest to WriteMember(), which chooses by shape and comes back to WriteMessage() for
 * nested messages. Whatever precedes a value on the wire, its length and then its tag, is written
 * after it. Growing the buffer moves everything, so callers go on with the returned `front` and
 * measure lengths with Written().
 */
#include "codec/encoder.h"
#include <fmt/format.h>
#include "codec/binder.h"
#include "codec/varint.h"

namespace codec {
namespace {

constexpr size_t roomForNumberAndTag = 2 * longestVarint;

[[gnu::always_inline]] inline Byte* PrependVarint(uint64_t number, Byte* front) {
  // Makes no check for room: that is the caller's part, here and in the other Prepend functions.
  if (number >= oneByteLimit) [[unlikely]] {
    return PrependLongVarint(number, front);
  }
  *--front = static_cast<Byte>(number);
  return front;
}

[[gnu::always_inline]] inline Byte* PrependVarint(uint64_t number, bool evenZero, Byte* front) {
  return number != 0 || evenZero ? PrependVarint(number, front) : front;
}

/// For a tag of one byte.
[[gnu::always_inline]] inline Byte* PrependTagged(uint32_t tag, uint64_t number, Byte* front) {
  // The number goes first because the tag must stand in front of it: tag 8 with number 5 gives the
  // bytes 08 05.
  front = PrependVarint(number, front);
  *--front = static_cast<Byte>(tag);
  return front;
}

template <class Bits> Byte* PrependFixed(Bits bits, bool evenZero, Byte* front) {
  // Looks at the bits, not the number, so a negative zero is still written: its sign bit is set.
  if (bits == 0 && !evenZero) return front;
  Store(front - sizeof bits, bits);
  return front - sizeof bits;
}

[[noreturn, gnu::cold]] void RefuseAsTooLarge(int64_t number) {
  Refuse(fmt::format("{} does not fit into the 32 bits of its field", number));
}

/// Signed or not is the field's affair, so that -1 can be sent where the server says uint32. But no digit is dropped:
/// what is left of an id would be another id.
[[gnu::always_inline]] inline int32_t Load32Bits(const void* value) {
  const auto number = Load<int64_t>(value);
  // Takes the signed and the unsigned range together. 4294967295 passes and becomes -1, which has
  // the same 32 bits; 4294967296 is refused.
  if (number < INT32_MIN || number > UINT32_MAX) RefuseAsTooLarge(number);
  return static_cast<int32_t>(number);
}

const std::string& AsText(const void* value) { return *static_cast<const std::string*>(value); }

int32_t LoadEnum(const Field& field, const void* value) {
  // Here the member is a string that holds the value's name, not a number.
  if (field.coding == Coding::EnumAsName) return field.numbers->NameToWire(AsText(value));
  return field.numbers->ToWire(Load<int32_t>(value));
}

}  // namespace

/// Writes nothing for a zero that may be left out. The caller has made room for a number and its tag.
[[gnu::always_inline]] inline Byte* Encoder::WriteValue(const Field& field, const void* value, bool evenZero,
                                                        Byte* front) {
  switch (field.coding) {
    // A negative number is extended to 64 bits and takes ten bytes, as protobuf wants for int32.
    // The cast in the next case prevents that for uint32, where -1 takes five.
    case Coding::Int32: return PrependVarint(Load32Bits(value), evenZero, front);
    case Coding::UInt32: return PrependVarint(static_cast<uint32_t>(Load32Bits(value)), evenZero, front);
    case Coding::Int64: return PrependVarint(Load<uint64_t>(value), evenZero, front);
    case Coding::ZigZag32: return PrependVarint(ToZigZag(Load32Bits(value)), evenZero, front);
    case Coding::ZigZag64: return PrependVarint(ToZigZag(Load<int64_t>(value)), evenZero, front);
    case Coding::Bool: return PrependVarint(Load<Byte>(value) != 0, evenZero, front);
    case Coding::Enum: return PrependVarint(Load<int32_t>(value), evenZero, front);
    case Coding::RenumberedEnum:
    case Coding::EnumAsName: return PrependVarint(LoadEnum(field, value), evenZero, front);
    case Coding::Fixed32:
    case Coding::SignedFixed32: return PrependFixed(Load32Bits(value), evenZero, front);
    case Coding::Fixed64: return PrependFixed(Load<uint64_t>(value), evenZero, front);
    // Narrowed before the test for zero, so 1e-60, which is 0 as a float, can be left out as well.
    case Coding::Float: return PrependFixed(std::bit_cast<uint32_t>(float(Load<double>(value))), evenZero, front);
    case Coding::Text:
    case Coding::Bytes: return WriteText(field, AsText(value), evenZero, front);
    case Coding::Message:
    case Coding::WrappedMessage: return WriteNested(field, value, evenZero, front);
    case Coding::None: break;
  }
  return front;
}

[[gnu::always_inline]] inline Byte* Encoder::WriteTagged(const Field& field, const void* value, bool evenZero,
                                                         Byte* front) {
  // Nested values ask for this same room first, so nothing grows the buffer before a byte is
  // written. An unchanged `front` therefore means that the value was left out, and its tag with
  // it. Texts and nested messages make room anew before their length, so the tag fits after them,
  // too.
  front = MakeRoom(roomForNumberAndTag, front);
  Byte* const start = WriteValue(field, value, evenZero, front);
  return start == front ? front : PrependVarint(field.tag, start);
}

std::string_view Encoder::Encode(const TypeInfo& type, const void* message) {
  // Starts at the end of the buffer again and so overwrites the previous message.
  return Result(WriteMessage(binder_.Bind(type, type.name), message, End()));
}

std::string_view Encoder::EncodeWrapped(const TypeInfo& type, const void* message) {
  return Result(WriteWrapped(type, message, End()));
}

Byte* Encoder::WriteMessage(const Binding& binding, const void* message, Byte* front) {
  // Written first, so these bytes end up behind all known fields.
  if (binding.unknownFields) front = WriteBytes(binding.unknownFields(const_cast<void*>(message)), front);
  const Field* const first = binding.fields.data();
  // The loop steps back before it looks, so the last entry is never written, and `fields` must
  // hold at least that one. Going backwards puts the fields on the wire in the binding's order.
  for (const Field* field = &binding.fields.back(); field != first;) {
    --field;
    const void* member = static_cast<const char*>(message) + field->offset;
    // The shortcut is tested first, since only then is it known that eight bytes may be loaded.
    // Read as unsigned, a negative number is larger than the limit and takes the slow way.
    if (field->shortcut == Shortcut::Integer && Load<uint64_t>(member) <= largestPlainInteger) [[likely]] {
      const auto number = Load<uint64_t>(member);
      if (number == 0 && !field->isAlwaysWritten) continue;
      front = PrependTagged(field->tag, number, MakeRoom(roomForNumberAndTag, front));
    } else {
      front = WriteMember(*field, member, front);
    }
  }
  return front;
}

Byte* Encoder::WriteWrapped(const TypeInfo& type, const void* message, Byte* front) {
  const size_t before = Written(front);
  front = WriteMessage(binder_.Bind(type, type.name), message, front);
  // An empty body leaves out the value, but the type's URL is still written.
  if (const size_t length = Written(front) - before) front = WriteLengthAndTag(any::valueTag, length, front);
  // The inner call runs first, so the prefix lands in front of the type's name.
  front = WriteBytes(any::urlPrefix, WriteBytes(type.name, front));
  return WriteLengthAndTag(any::urlTag, any::urlPrefix.size() + type.name.size(), front);
}

Byte* Encoder::WriteMember(const Field& field, const void* member, Byte* front) {
  try {
    if (field.shape == Shape::Single) return WriteTagged(field, member, field.isAlwaysWritten, front);
    if (field.shape == Shape::Optional) {
      const void* value = field.access->get(member);
      // An optional that is present is written even when zero, or the reader would take it for
      // absent.
      return value ? WriteTagged(field, value, true, front) : front;
    }
    const std::span<const char> values = field.access->bytes(member);
    if (values.empty()) return front;
    if (field.shortcut == Shortcut::IntegerMap) return WriteIntegerMap(field, values, front);
    return field.IsPackedBy(field.tag) ? WritePacked(field, values, front) : WriteList(field, values, front);
  } catch (Refusal& refusal) {
    // Each level adds its member on the way out, so a refusal from deep within gathers its path.
    refusal.InMember(field.member->name);
    throw;
  }
}

Byte* Encoder::WriteList(const Field& field, std::span<const char> values, Byte* front) {
  // Declared outside the `try` so that the handler can tell the element: offset 16 with a size of
  // 8 is element 2.
  size_t offset = values.size();
  try {
    while (offset > 0) {
      offset -= field.size;
      // Zeros are written, too, as leaving one out would shorten the list.
      front = WriteTagged(field, &values[offset], true, front);
    }
  } catch (Refusal& refusal) {
    refusal.InElement(offset / field.size);
    throw;
  }
  return front;
}

inline Byte* Encoder::WriteIntegerMap(const Field& field, std::span<const char> items, Byte* front) {
  for (size_t end = items.size(); end > 0; end -= sizeof(IntegerItem)) {
    const auto item = Load<IntegerItem>(&items[end - sizeof(IntegerItem)]);
    // Hands over this item and all before it. Those behind it are already written and stay.
    if (!item.IsPlain()) return WriteList(field, items.first(end), front);
    // Room for key, value, and the length with the field's tag. Nothing grows until all are
    // written, so `itemEnd` stays valid for the subtraction.
    Byte* const itemEnd = MakeRoom(3 * roomForNumberAndTag, front);
    front = PrependTagged(IntegerItem::keyTag, item.key, PrependTagged(IntegerItem::valueTag, item.value, itemEnd));
    const auto length = static_cast<Byte>(itemEnd - front);
    *--front = length;
    front = PrependVarint(field.tag, front);
  }
  return front;
}

inline Byte* Encoder::WritePacked(const Field& field, std::span<const char> values, Byte* front) {
  const size_t before = Written(front);
  if (field.shortcut == Shortcut::Int64List) {
    // Asks once for the longest case, 30 bytes for three numbers, so the loop needs no checks.
    front = MakeRoom(values.size() / sizeof(int64_t) * longestVarint, front);
    for (size_t end = values.size(); end > 0; end -= sizeof(int64_t)) {
      front = PrependVarint(Load<uint64_t>(&values[end - sizeof(int64_t)]), front);
    }
  } else {
    for (size_t end = values.size(); end > 0; end -= field.size) {
      front = WriteValue(field, &values[end - field.size], true, MakeRoom(longestVarint, front));
    }
  }
  return WriteLengthAndTag(field.tag, Written(front) - before, front);
}

Byte* Encoder::WriteText(const Field& field, const std::string& text, bool evenEmpty, Byte* front) {
  if (text.empty() && !evenEmpty) return front;
  // Only Text is checked; Bytes may hold anything.
  if (field.coding == Coding::Text && !IsUtf8(text)) Refuse("a text that is not UTF-8");
  return PrependVarint(text.size(), MakeRoom(roomForNumberAndTag, WriteBytes(text, front)));
}

inline Byte* Encoder::WriteNested(const Field& field, const void* message, bool evenEmpty, Byte* front) {
  const size_t before = Written(front);
  front = field.coding == Coding::Message ? WriteMessage(*field.message, message, front)
                                          : WriteWrapped(field.member->element.message(), message, front);
  const size_t length = Written(front) - before;
  // A plain member whose message has an empty body vanishes, while a present optional or a list's
  // element keeps its tag and a length of 0.
  return length > 0 || evenEmpty ? PrependVarint(length, MakeRoom(roomForNumberAndTag, front)) : front;
}

Byte* Encoder::WriteBytes(std::string_view bytes, Byte* front) {
  // This is room for the bytes alone; whoever puts something in front must ask again.
  front = MakeRoom(bytes.size(), front) - bytes.size();
  std::memcpy(front, bytes.data(), bytes.size());
  return front;
}

[[gnu::always_inline]] inline Byte* Encoder::WriteLengthAndTag(uint32_t tag, size_t length, Byte* front) {
  return PrependVarint(tag, PrependVarint(length, MakeRoom(roomForNumberAndTag, front)));
}

inline Byte* Encoder::MakeRoom(size_t size, Byte* front) {
  return static_cast<size_t>(front - buffer_.data()) >= size ? front : Grow(size, front);
}

[[gnu::cold]] Byte* Encoder::Grow(size_t size, Byte* front) {
  // Taken before the insertion, which makes `front` invalid. The old bytes move to the new end, so
  // the count finds them again. A full 4096 bytes with a request for 20 become 8212.
  const size_t written = Written(front);
  buffer_.insert(buffer_.begin(), buffer_.size() + size, Byte{});
  return End() - written;
}

}  // namespace codec
