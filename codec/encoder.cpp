#include "codec/varint.h"
#include "codec/wire.h"
namespace codec {
namespace {
uint64_t zigzag(int64_t value) { return uint64_t(value) << 1 ^ uint64_t(value >> 63); }

// Writes from the end towards the front: a message's length is known once its body stands, so nothing is measured first.
// Every function takes the place of the first byte written so far and returns the new one.
class Encoder {
 public:
  explicit Encoder(Binder& binder) : binder(binder) {}

  Byte* write_message(const Binding& binding, const void* message, Byte* front) {
    if (binding.unknown_fields) front = write_bytes(binding.unknown_fields(const_cast<void*>(message)), front);
    const Field *field = &binding.fields.back(), *first = binding.fields.data();
    while (field-- != first) {
      auto member = static_cast<const char*>(message) + field->offset;
      front = field->shape == Shape::Single ? write_tagged(*field, member, field->always_written, front) : write_container(*field, member, front);
    }
    return front;
  }
  Byte* write_any(const TypeInfo& type, const void* message, Byte* front) {
    size_t behind = written(front);
    front = write_message(binder.bind(type.name, type), message, front);
    front = write_head(2 << 3 | Delimited, behind, front);
    behind = written(front);
    front = write_bytes("type.googleapis.com/" + std::string(type.name), front);
    return write_head(1 << 3 | Delimited, behind, front);
  }
  Byte* start() const { return end; }
  std::string_view result(const Byte* front) const { return {reinterpret_cast<const char*>(front), written(front)}; }

 private:
  static constexpr size_t number_room = 32;  // enough for any number, a length and a tag

  size_t written(const Byte* front) const { return size_t(end - front); }
  Byte* make_room(size_t size, Byte* front) {
    return size_t(front - begin) >= size ? front : grow(size, front);
  }
  [[gnu::noinline]] Byte* grow(size_t size, Byte* front) {
    std::vector<Byte> larger(buffer.size() * 2 + size);
    size_t old = written(front);
    std::memcpy(larger.data() + larger.size() - old, front, old);
    buffer.swap(larger);
    begin = buffer.data();
    end = begin + buffer.size();
    return end - old;
  }

  static Byte* write_varint(uint64_t value, Byte* front) {
    if (value >= 0x80) return write_long_varint(value, front);
    *--front = Byte(value);
    return front;
  }
  template <class T> static Byte* write_fixed(T value, Byte* front) {
    store(front - sizeof value, value);
    return front - sizeof value;
  }
  Byte* write_bytes(std::string_view bytes, Byte* front) {
    front = make_room(bytes.size() + number_room, front) - bytes.size();
    std::memcpy(front, bytes.data(), bytes.size());
    return front;
  }
  // The length and the tag of what was written since.
  Byte* write_head(uint32_t tag, size_t behind, Byte* front) {
    front = make_room(number_room, front);
    return write_varint(tag, write_varint(written(front) - behind, front));
  }

  [[gnu::always_inline]] Byte* write_tagged(const Field& field, const void* from, bool always, Byte* front) {
    front = make_room(number_room, front);
    Byte* value = write_value(field, from, always, front);
    return value == front ? front : write_varint(field.tag, value);
  }
  // Writes nothing for a zero that may be left out.
  [[gnu::always_inline]] Byte* write_value(const Field& field, const void* from, bool always, Byte* front) {
    if (field.wire_type == Varint) {
      uint64_t number = load_number(field, from);
      return number || always ? write_varint(number, front) : front;
    }
    auto fixed = [&](auto value) { return value || always ? write_fixed(value, front) : front; };
    switch (field.coding) {
      case Coding::Fixed32: case Coding::SignedFixed32: return fixed(uint32_t(load<int64_t>(from)));
      case Coding::Fixed64: return fixed(load<uint64_t>(from));
      case Coding::Float: return fixed(std::bit_cast<uint32_t>(float(load<double>(from))));
      case Coding::Text: case Coding::Bytes: return write_text(*static_cast<const std::string*>(from), always, front);
      default: return write_nested(field, from, always, front);
    }
  }
  [[gnu::always_inline]] static uint64_t load_number(const Field& field, const void* from) {
    switch (field.coding) {
      case Coding::Int32: return uint64_t(int32_t(load<int64_t>(from)));
      case Coding::UInt32: return uint32_t(load<int64_t>(from));
      case Coding::ZigZag32: return zigzag(int32_t(load<int64_t>(from)));
      case Coding::ZigZag64: return zigzag(load<int64_t>(from));
      case Coding::Bool: return load<Byte>(from) != 0;
      case Coding::Enum: return uint64_t(load<int32_t>(from));
      case Coding::RenumberedEnum: return uint64_t(renumbered(*field.numbers, load<int32_t>(from)));
      case Coding::EnumName: return uint64_t(named_number(*field.numbers, *static_cast<const std::string*>(from)));
      default: return load<uint64_t>(from);
    }
  }
  static int32_t renumbered(const EnumNumbers& numbers, int32_t number) {
    auto known = numbers.to_wire.find(number);
    return known == numbers.to_wire.end() ? number : known->second;
  }
  static int32_t named_number(const EnumNumbers& numbers, const std::string& name) {
    if (name.empty()) return 0;
    if (auto value = numbers.descriptor->FindValueByName(name)) return value->number();
    throw Refusal(numbers.descriptor->full_name() + " has no value '" + name + "'");
  }
  Byte* write_text(const std::string& text, bool always, Byte* front) {
    return text.empty() && !always ? front : write_varint(text.size(), write_bytes(text, front));
  }
  Byte* write_nested(const Field& field, const void* message, bool always, Byte* front) {
    size_t behind = written(front);
    front = field.coding == Coding::Any ? write_any(*field.type, message, front) : write_message(*field.message, message, front);
    size_t length = written(front) - behind;
    return length || always ? write_varint(length, make_room(number_room, front)) : front;
  }

  Byte* write_container(const Field& field, const void* container, Byte* front) {
    if (field.shape == Shape::Optional) {
      auto value = field.access->get(container);
      return value ? write_tagged(field, value, true, front) : front;
    }
    auto elements = field.access->bytes(container);
    if (field.packed()) return write_packed(field, elements, front);
    for (size_t at = elements.size(); at;) front = write_tagged(field, &elements[at -= field.size], true, front);
    return front;
  }
  Byte* write_packed(const Field& field, std::span<const char> elements, Byte* front) {
    if (elements.empty()) return front;
    size_t behind = written(front);
    front = make_room(elements.size() / field.size * 10, front);
    for (size_t at = elements.size(); at;) front = write_value(field, &elements[at -= field.size], true, front);
    return write_head(field.tag, behind, front);
  }

  Binder& binder;
  static thread_local std::vector<Byte> buffer;  // kept for the next message
  Byte* begin = buffer.data();
  Byte* end = begin + buffer.size();
};
thread_local std::vector<Byte> Encoder::buffer(4096);
}  // namespace

void encode(Binder& binder, const Binding& binding, const void* message, std::string& bytes) {
  Encoder encoder(binder);
  bytes = encoder.result(encoder.write_message(binding, message, encoder.start()));
}
void encode_any(Binder& binder, const TypeInfo& type, const void* message, std::string& bytes) {
  Encoder encoder(binder);
  bytes = encoder.result(encoder.write_any(type, message, encoder.start()));
}
}  // namespace codec
