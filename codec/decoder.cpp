/*
 * Reads wire bytes in one pass and writes the values straight to the offsets that a Binding gives.
 * ReadMessage takes tag after tag and hands single values to ReadValue and all else to
 * ReadContainer; messages within come back to it through ReadNested. Most methods get their Input
 * by value, so a caller moves on only by the pointer they return. Depth and memory are counted
 * across the whole tree, and a Refusal leaves both as they are, so a decoder is of no use after
 * one.
 */
#include "codec/decoder.h"
#include "codec/binder.h"
#include "codec/real.h"

namespace codec {
namespace {

std::string& AsText(void* value) { return *static_cast<std::string*>(value); }

// Needs field.numbers. As a text, a wire number without a name becomes its digits: 3 is stored as
// "3".
void StoreEnum(const Field& field, void* value, int32_t number) {
  if (field.coding == Coding::EnumAsName) {
    AsText(value) = field.numbers->NameFromWire(number);
  } else {
    Store(value, field.numbers->FromWire(number));
  }
}

/// For the codings that can hold more than a quantity may be.
template <class Number> [[gnu::always_inline]] inline void StoreWide(const Field& field, void* value, Number number) {
  // With Fixed64 the eight bytes may be an integer or a double. They are stored first and then
  // loaded as what the member is, so that the right bound applies.
  Store(value, number);
  if (!field.isQuantity) return;
  if (field.member->element.kind == Kind::Integer) return Store(value, BoundQuantity(Load<int64_t>(value)));
  Store(value, BoundReal(Load<double>(value)));
}

// Only Text must be UTF-8; Bytes are taken as they come. A later value of the same field replaces
// the earlier one.
void StoreText(const Field& field, void* value, Input text) {
  if (field.coding == Coding::Text && !IsUtf8(text.text())) Refuse("a text that is not UTF-8", text.next);
  AsText(value) = text.text();
}

/// A field that is left out holds the wire's 0, and that has a name.
void StoreEnumDefaults(const Binding& binding, char* message) {
  // If the wire's 0 has the name of our value 2, a member still at 0 becomes 2 here, before any
  // field is read. The closing entry of the binding has no numbers and is passed over.
  for (const Field& field : binding.fields) {
    if (!field.numbers || field.shape != Shape::Single) continue;
    void* value = message + field.offset;
    const bool isUnset = field.coding == Coding::EnumAsName ? AsText(value).empty() : Load<int32_t>(value) == 0;
    if (isUnset) StoreEnum(field, value, 0);  // a message may come in several pieces
  }
}

// Fixed sizes round down: 22 bytes of four-byte values count as 5, and ReadPacked refuses the 2
// that remain.
size_t CountPacked(WireType type, Input values) {
  if (type == WireType::EightBytes) return values.size() / sizeof(uint64_t);
  if (type == WireType::FourBytes) return values.size() / sizeof(uint32_t);
  return CountVarints(values.next, values.end);
}

/// False, and nothing is stored, unless the bytes are a plain key and a plain value, in this order.
[[gnu::always_inline]] inline bool ReadPlainItem(void* place, Input bytes) {
  // Both the item and the input are local copies, so after a false the caller can read the same
  // bytes again into an untouched place. The bytes 08 05 10 07 give key 5 and value 7.
  IntegerItem item;
  if (bytes.empty() || *bytes.next++ != IntegerItem::keyTag) return false;
  item.key = bytes.ReadVarint();
  if (bytes.empty() || *bytes.next++ != IntegerItem::valueTag) return false;
  item.value = bytes.ReadVarint();
  // A value of 2^31 is not plain: it is negative as an int32 but positive as a uint32, so the
  // field's coding has to decide. Bytes left over, or a varint that ran past the item, also go the
  // general way.
  if (bytes.next != bytes.end || !item.IsPlain()) return false;
  Store(place, item);
  return true;
}

/// How many delimited values follow each other under this tag. The first one's tag has been read.
size_t CountRun(uint32_t tag, Input input) {
  // Counting moves only this copy of the input, so the differing tag that ends the loop is not
  // lost to the caller.
  size_t count = 0;
  do {
    input.ReadDelimited();
    ++count;
  } while (!input.empty() && input.ReadTag() == tag);
  return count;
}

}  // namespace

[[gnu::always_inline]] inline void Decoder::ReadValue(const Field& field, void* value, Input& input) {
  switch (field.coding) {
    // The cast keeps the low 32 bits and the store widens them by sign. The same bits 0xFFFFFFFF
    // become -1 here and 4294967295 in the next case.
    case Coding::Int32: return Store<int64_t>(value, static_cast<int32_t>(input.ReadVarint()));
    case Coding::UInt32: return Store<int64_t>(value, static_cast<uint32_t>(input.ReadVarint()));
    case Coding::Int64: return StoreWide(field, value, input.ReadVarint());
    case Coding::ZigZag32: return Store(value, FromZigZag(static_cast<uint32_t>(input.ReadVarint())));
    case Coding::ZigZag64: return StoreWide(field, value, FromZigZag(input.ReadVarint()));
    case Coding::Bool: return Store(value, input.ReadVarint() != 0);
    case Coding::Enum: return Store(value, static_cast<int32_t>(input.ReadVarint()));
    case Coding::RenumberedEnum:
    case Coding::EnumAsName: return StoreEnum(field, value, static_cast<int32_t>(input.ReadVarint()));
    case Coding::Fixed32: return Store<int64_t>(value, input.ReadFixed<uint32_t>());
    case Coding::SignedFixed32: return Store<int64_t>(value, input.ReadFixed<int32_t>());
    case Coding::Fixed64: return StoreWide(field, value, input.ReadFixed<uint64_t>());
    case Coding::Float: return StoreWide<double>(field, value, input.ReadFixed<float>());
    case Coding::Text:
    case Coding::Bytes: return StoreText(field, value, input.ReadDelimited());
    case Coding::Message:
    case Coding::WrappedMessage: return ReadNested(field, value, input.ReadDelimited());
    case Coding::None: Refuse("an unknown wire type", input.next);  // the tag of the field that ends a binding
  }
}

void Decoder::ReadMessage(const Binding& binding, void* message, Input input) {
  char* const members = static_cast<char*>(message);
  if (binding.hasOtherDefaults) StoreEnumDefaults(binding, members);
  const Field* expected = binding.fields.data();
  while (!input.empty()) {
    // Kept so that an unknown field can be stored whole, with its tag.
    const Byte* const start = input.next;
    const uint32_t tag = input.ReadTag();
    while (expected->tag < tag) ++expected;  // writers go by number, and leave out what is zero
    // With fields 1, 2 and 5, a 5 after a 1 is met by stepping over 2. If 2 comes after that,
    // `expected` already has a higher tag and Find() searches for it. Find() also serves a list
    // whose packing differs from the descriptor's. The closing entry's high tag stops the
    // stepping.
    const Field* field = expected->tag == tag ? expected : binding.Find(tag);
    if (!field) {
      input.next = Skip(tag, input.next, input.end);
      if (binding.unknownFields) binding.unknownFields(message).append(start, input.next);
      continue;
    }
    try {
      if (field->shape == Shape::Single) {
        ReadValue(*field, members + field->offset, input);
      } else {
        input.next = ReadContainer(*field, tag, members + field->offset, input);
      }
      // A value may have been read beyond the end, so this comes before the next tag is read. Skip
      // makes the same check for unknown fields.
      input.RequireNoOverrun();
    } catch (Refusal& refusal) {
      // Each enclosing message adds its own member as the refusal passes through. The closing
      // entry has no member.
      if (field->member) refusal.InMember(field->member->name);
      throw;
    }
    // A further value of the same field, as in an unpacked list of numbers, is found by Find().
    // The closing entry does not get here, as ReadValue refuses it.
    expected = field + 1;
  }
}

void Decoder::ReadWrapped(const TypeInfo& type, void* message, Input input) {
  Wrapper wrapper = ReadWrapper(input);
  // The loop may descend any number of levels, so the depth is put back as a whole.
  const int outerDepth = depth_;
  while (wrapper.typeName == any::typeName) {
    Descend(wrapper.content.next);
    wrapper = ReadWrapper(wrapper.content);
  }
  // Also the case for empty input and for a URL no longer than the prefix.
  if (wrapper.typeName.empty()) Refuse("this is no google.protobuf.Any: it names no type", input.next);
  try {
    ReadMessage(binder_.Bind(type, wrapper.typeName), message, wrapper.content);
  } catch (Refusal& refusal) {
    if (!refusal.at) refusal.at = input.next;  // the binder knows nothing of bytes
    throw;
  }
  depth_ = outerDepth;
}

Decoder::Wrapper Decoder::ReadWrapper(Input input) {
  // Without a value field the content is empty, which reads as a message with all fields left out.
  // If a field comes twice, the last one counts.
  Wrapper wrapper{.content = {input.end, input.end}};
  while (!input.empty()) {
    const uint32_t tag = input.ReadTag();
    if (tag == any::urlTag) {
      const std::string_view url = input.ReadDelimited().text();
      // std::min keeps substr from throwing when the URL is shorter than the prefix.
      wrapper.typeName = url.substr(std::min(any::urlPrefix.size(), url.size()));  // whatever the prefix says
    } else if (tag == any::valueTag) {
      wrapper.content = input.ReadDelimited();
    } else {
      input.next = Skip(tag, input.next, input.end);
    }
  }
  return wrapper;
}

// A single message that comes in two pieces is read twice into the same struct, so the second adds
// to the first.
inline void Decoder::ReadNested(const Field& field, void* message, Input input) {
  Descend(input.next);
  if (field.coding == Coding::Message) {
    ReadMessage(*field.message, message, input);
  } else {
    ReadWrapped(field.member->element.message(), message, input);
  }
  --depth_;
}

const Byte* Decoder::ReadContainer(const Field& field, uint32_t tag, void* container, Input input) {
  if (field.shape == Shape::Optional) {
    Spend(field.size, input.next);
    ReadValue(field, field.access->emplace(container), input);
    return input.next;
  }
  if (field.IsPackedBy(tag)) return ReadPacked(field, container, input);
  if (field.shape == Shape::List) return ReadRun(field, tag, container, input);

  // Each run sorts the whole map anew. Paying for that bounds the time for a map that comes in countless pieces.
  Spend(field.access->bytes(container).size(), input.next);
  const bool hasShortcut = field.shortcut == Shortcut::IntegerMap;
  const Byte* const end = hasShortcut ? ReadIntegerMap(field, container, input) : ReadRun(field, tag, container, input);
  // Has to follow the reading, since the keys of the new items are not known earlier.
  field.access->settle(container);
  return end;
}

const Byte* Decoder::ReadPacked(const Field& field, void* list, Input input) {
  Input values = input.ReadDelimited();
  size_t count = CountPacked(field.wireType, values);
  // The list gets its full length at once, so `value` can walk through it without the list growing
  // again.
  char* value = Extend(field, list, count, values.next);
  if (field.shortcut == Shortcut::Int64List) {
    for (; count > 0; --count, value += sizeof(int64_t)) Store(value, values.ReadVarint());
  } else {
    for (; count > 0; --count, value += field.size) ReadValue(field, value, values);
  }
  if (!values.empty()) Refuse("cut off within a value", values.end);
  return values.end;
}

const Byte* Decoder::ReadIntegerMap(const Field& field, void* map, Input input) {
  // At least 1, as the first tag has been read; the loop below relies on it.
  size_t count = CountRun(field.tag, input);
  for (char* item = Extend(field, map, count, input.next);; item += field.size) {
    const Input bytes = input.ReadDelimited();
    // An item without a key, with a negative number or with its fields swapped is read as an
    // ordinary message instead.
    if (!ReadPlainItem(item, bytes)) ReadNested(field, item, bytes);
    if (--count == 0) return input.next;
    input.ReadTag();
  }
}

/// Values with a tag each mostly follow each other. They are counted first, so that their list grows only once.
const Byte* Decoder::ReadRun(const Field& field, uint32_t tag, void* list, Input input) {
  // Unpacked numbers are taken one at a time; ReadMessage comes back for each.
  size_t count = field.wireType == WireType::Delimited ? CountRun(tag, input) : 1;
  char* value = Extend(field, list, count, input.next);
  try {
    for (;; value += field.size) {
      ReadValue(field, value, input);
      if (--count == 0) return input.next;
      input.ReadTag();
    }
  } catch (Refusal& refusal) {
    // Counted from the start of the whole list, earlier runs included: with values of 48 bytes,
    // one that lies 96 bytes in is element 2.
    refusal.InElement((value - field.access->bytes(list).data()) / field.size);
    throw;
  }
}

/// Given an Input here, g++ would build one in memory for every field, known or not.
const Byte* Decoder::Skip(uint32_t tag, const Byte* next, const Byte* end) {
  Input input{next, end};
  // The tag itself may have run past the end; that is settled before its number and type are
  // judged.
  input.RequireNoOverrun();
  if (NumberOf(tag) == 0) Refuse("a field without a number", next);
  switch (WireTypeOf(tag)) {
    case WireType::Varint: input.ReadVarint(); break;
    case WireType::EightBytes: input.ReadFixed<uint64_t>(); break;
    case WireType::FourBytes: input.ReadFixed<uint32_t>(); break;
    case WireType::Delimited: input.ReadDelimited(); break;
    case WireType::GroupStart: input.next = SkipGroup(NumberOf(tag), input); break;
    case WireType::GroupEnd: Refuse("the end of a group that has not begun", next);
    default: Refuse("an unknown wire type", next);
  }
  input.RequireNoOverrun();
  return input.next;
}

// Calls itself through Skip for groups within, so a group of the same number inside takes its own
// end tag. For number 3 the start is tag 27 and the end 28; the end of another number is refused
// by Skip.
const Byte* Decoder::SkipGroup(uint32_t number, Input input) {
  Descend(input.next);
  while (!input.empty()) {
    const uint32_t tag = input.ReadTag();
    if (tag == MakeTag(number, WireType::GroupEnd)) {
      --depth_;
      return input.next;
    }
    input.next = Skip(tag, input.next, input.end);
  }
  Refuse("a group without an end", input.end);
}

inline char* Decoder::Extend(const Field& field, void* list, size_t count, const Byte* at) {
  // Paid before the list grows, so an excessive count is refused before memory is asked for. The
  // product has 64 bits even where size_t has 32.
  Spend(uint64_t{count} * field.size, at);
  return static_cast<char*>(field.access->extend(list, count));
}

// Nothing is paid back. A map that holds 1000 items of 16 bytes costs another 16000 whenever a new
// run of it begins. Comparing first keeps the unsigned subtraction from wrapping.
inline void Decoder::Spend(uint64_t memory, const Byte* at) {
  if (memory > memoryLeft_) Refuse("it takes too much memory", at);
  memoryLeft_ -= memory;
}

// Level 100 still passes, 101 does not. Whoever calls this must lower depth_ again once its level
// is read.
inline void Decoder::Descend(const Byte* at) {
  if (++depth_ > deepestNesting) Refuse("nested too deep", at);
}

}  // namespace codec
