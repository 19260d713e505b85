#include "codec/varint.h"
#include "codec/wire.h"
namespace codec {
namespace {
int64_t unzigzag(uint64_t value) { return int64_t(value >> 1 ^ -(value & 1)); }

// The bytes still to read. Only inlined functions change the caller's: then the compiler keeps it in registers.
// Single numbers are read without a look at the end: finish() and part() notice afterwards that it was passed, and
// behind the whole input there is room for the few bytes too many.
struct Input {
  static constexpr size_t room_behind = 16;
  const Byte* next;
  const Byte* end;

  bool empty() const { return next >= end; }
  size_t size() const { return size_t(end - next); }
  std::string_view text() const { return {reinterpret_cast<const char*>(next), size()}; }
  void finish() const {
    if (next != end) throw Refusal("cut off within a value");
  }

  [[gnu::always_inline]] uint64_t varint() {
    if (*next < 0x80) [[likely]] return *next++;  // most numbers of a game are small
    return long_varint(10);
  }
  [[gnu::always_inline]] uint32_t tag() {
    if (*next < 0x80) [[likely]] return *next++;
    return uint32_t(long_varint(5));
  }
  template <class T> T fixed() {
    next += sizeof(T);
    return load<T>(next - sizeof(T));
  }
  [[gnu::always_inline]] Input part() {  // what follows a length
    int64_t length = *next < 0x80 ? *next++ : int64_t(long_varint(5));
    if (length > end - next) throw Refusal("a length beyond the end");
    next += length;
    return {next - length, next};
  }

 private:
  [[gnu::always_inline]] uint64_t long_varint(int longest) {
    auto [value, length] = read_long_varint(next);
    if (!length || length > longest) throw Refusal("a number without an end");
    next += length;
    return value;
  }
};

// The length of the UTF-8 character that starts here, 0 if it is malformed (overlong, a surrogate, beyond U+10FFFF).
size_t character_length(Input text) {
  Byte first = text.next[0];
  size_t length = first < 0x80 ? 1 : first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
  if (length > text.size()) return 0;
  for (size_t i = 1; i < length; ++i)
    if ((text.next[i] & 0xC0) != 0x80) return 0;
  if (length < 3) return length;
  Byte second = text.next[1];
  bool malformed = (first == 0xE0 && second < 0xA0) || (first == 0xED && second > 0x9F) || (first == 0xF0 && second < 0x90) || (first == 0xF4 && second > 0x8F);
  return malformed ? 0 : length;
}
bool is_utf8(Input text) {
  while (!text.empty()) {
    bool eight_ascii = text.size() >= 8 && !(load<uint64_t>(text.next) & more_bits);
    size_t length = eight_ascii ? 8 : character_length(text);
    if (!length) return false;
    text.next += length;
  }
  return true;
}

class Decoder {
 public:
  explicit Decoder(Binder& binder) : binder(binder) {}

  void read_message(const Binding& binding, void* message, Input input) {
    auto members = static_cast<char*>(message);
    const Field* expected = binding.fields.data();
    while (!input.empty()) {
      const Byte* start = input.next;
      uint32_t tag = input.tag();
      while (expected->tag < tag) ++expected;  // fields come by number, and those that are zero are left out
      const Field* field = expected->tag == tag ? expected : binding.find(tag);
      if (!field) {
        input.next = skip(tag, input.next, input.end);
        if (binding.unknown_fields) binding.unknown_fields(message).append(start, input.next);
        continue;
      }
      void* member = members + field->offset;
      if (field->shape == Shape::Single) read_value(*field, member, input);
      else input.next = read_container(*field, tag, member, input);
      expected = field + 1;
    }
    input.finish();
  }

  void read_any(const TypeInfo& type, void* message, Input input) {
    std::string_view url, value;
    while (!input.empty()) {
      uint32_t tag = input.tag();
      if (tag == (1 << 3 | Delimited)) url = input.part().text();
      else if (tag == (2 << 3 | Delimited)) value = input.part().text();
      else input.next = skip(tag, input.next, input.end);
    }
    input.finish();
    auto name = url.substr(url.rfind('/') + 1);
    auto bytes = reinterpret_cast<const Byte*>(value.data());
    read_message(binder.bind(name, type), message, {bytes, bytes + value.size()});
  }

 private:
  static constexpr int deepest = 100;

  [[gnu::always_inline]] void read_value(const Field& field, void* to, Input& input) {
    if (field.wire_type == Varint) return store_number(field, to, input.varint());
    switch (field.coding) {
      case Coding::Fixed32: return store<int64_t>(to, input.fixed<uint32_t>());
      case Coding::SignedFixed32: return store<int64_t>(to, input.fixed<int32_t>());
      case Coding::Fixed64: return store(to, input.fixed<uint64_t>());
      case Coding::Float: return store<double>(to, input.fixed<float>());
      case Coding::Text: case Coding::Bytes: return read_text(field, to, input.part());
      case Coding::Message: case Coding::Any: return read_nested(field, to, input.part());
      default: throw Refusal("an impossible tag");
    }
  }
  [[gnu::always_inline]] static void store_number(const Field& field, void* to, uint64_t number) {
    switch (field.coding) {
      case Coding::Int32: return store<int64_t>(to, int32_t(number));
      case Coding::UInt32: return store<int64_t>(to, uint32_t(number));
      case Coding::Int64: return store(to, number);
      case Coding::ZigZag32: return store(to, unzigzag(uint32_t(number)));
      case Coding::ZigZag64: return store(to, unzigzag(number));
      case Coding::Bool: return store(to, number != 0);
      case Coding::Enum: return store(to, int32_t(number));
      case Coding::RenumberedEnum: return store(to, renumbered(*field.numbers, int32_t(number)));
      case Coding::EnumName: return name_enum(*field.numbers, int32_t(number), to);
      default: throw Refusal("an impossible tag");
    }
  }
  static int32_t renumbered(const EnumNumbers& numbers, int32_t number) {
    auto known = numbers.to_struct.find(number);
    return known == numbers.to_struct.end() ? number : known->second;
  }
  static void name_enum(const EnumNumbers& numbers, int32_t number, void* to) {
    auto value = numbers.descriptor->FindValueByNumber(number);
    *static_cast<std::string*>(to) = value ? value->name() : std::to_string(number);
  }
  static void read_text(const Field& field, void* to, Input text) {
    if (field.coding == Coding::Text && !is_utf8(text)) throw Refusal("a text that is not UTF-8");
    *static_cast<std::string*>(to) = text.text();
  }
  void read_nested(const Field& field, void* to, Input input) {
    if (++depth > deepest) throw Refusal("nested too deep");
    if (field.coding == Coding::Message) read_message(*field.message, to, input);
    else read_any(*field.type, to, input);
    --depth;
  }

  const Byte* read_container(const Field& field, uint32_t tag, void* container, Input input) {
    if (field.shape == Shape::Optional) {
      read_value(field, field.access->emplace(container), input);
      return input.next;
    }
    if ((tag & 7) == Delimited && field.wire_type != Delimited) {
      Input packed = input.part();
      read_packed(field, container, packed);
      return packed.end;
    }
    input.next = read_run(field, tag, container, input);
    if (field.shape == Shape::Map) field.access->settle(container);
    return input.next;
  }
  void read_packed(const Field& field, void* list, Input input) {
    size_t count = count_packed(field.wire_type, input);
    auto element = extend(field, list, count);
    for (; count--; element += field.size) read_value(field, element, input);
    input.finish();
  }
  static size_t count_packed(WireType type, Input input) {
    if (type == EightBytes) return input.size() / 8;
    if (type == FourBytes) return input.size() / 4;
    return count_varints(input.next, input.end);
  }
  // Elements with a tag each mostly follow each other. They are counted first, so that the list grows only once.
  const Byte* read_run(const Field& field, uint32_t tag, void* list, Input input) {
    size_t count = field.wire_type == Delimited ? count_run(tag, input) : 1;
    auto element = extend(field, list, count);
    for (read_value(field, element, input); --count;) {
      input.tag();
      read_value(field, element += field.size, input);
    }
    return input.next;
  }
  static size_t count_run(uint32_t tag, Input input) {
    size_t count = 1;
    for (input.part(); !input.empty() && input.tag() == tag; input.part()) ++count;
    return count;
  }
  char* extend(const Field& field, void* list, size_t count) {
    if (count > memory_left / field.size) throw Refusal("too large");
    memory_left -= count * field.size;
    return static_cast<char*>(field.access->extend(list, count));
  }

  // The end of a field that the struct does not have. (With an Input as its parameter, GCC would build one for every field.)
  const Byte* skip(uint32_t tag, const Byte* next, const Byte* end) {
    Input input{next, end};
    if (tag >> 3 == 0) throw Refusal("a field without a number");
    switch (tag & 7) {
      case Varint: input.varint(); return input.next;
      case EightBytes: input.fixed<uint64_t>(); return input.next;
      case Delimited: return input.part().end;
      case FourBytes: input.fixed<uint32_t>(); return input.next;
      case GroupStart: return skip_group(tag >> 3, input);
      default: throw Refusal("an unknown wire type");
    }
  }
  const Byte* skip_group(uint32_t number, Input input) {
    if (++depth > deepest) throw Refusal("nested too deep");
    for (;;) {
      uint32_t tag = input.tag();
      if (tag == (number << 3 | GroupEnd)) break;
      input.next = skip(tag, input.next, input.end);
    }
    --depth;
    return input.next;
  }

  Binder& binder;
  int depth = 0;
  size_t memory_left = 256 << 20;  // two bytes of input can ask for a whole struct
};

// A copy with room behind it: cheaper than a look at the end before every byte.
struct Whole {
  std::string copy;
  explicit Whole(std::string_view bytes) {
    copy.reserve(bytes.size() + Input::room_behind);
    copy.append(bytes).append(Input::room_behind, '\0');
  }
  Input input() const {
    auto first = reinterpret_cast<const Byte*>(copy.data());
    return {first, first + copy.size() - Input::room_behind};
  }
};
}  // namespace

void decode(Binder& binder, const Binding& binding, std::string_view bytes, void* message) {
  Whole whole(bytes);
  Decoder(binder).read_message(binding, message, whole.input());
}
void decode_any(Binder& binder, const TypeInfo& type, std::string_view bytes, void* message) {
  Whole whole(bytes);
  Decoder(binder).read_any(type, message, whole.input());
}
}  // namespace codec
