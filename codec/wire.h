/// The building blocks of protocol buffers' wire format, and the error that the codec's own functions raise.
#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>

namespace codec {

using Byte = uint8_t;

static_assert(std::endian::native == std::endian::little, "numbers are copied to and from the wire as they are");

template <class Value> Value Load(const void* from) {
  Value value;
  std::memcpy(&value, from, sizeof value);
  return value;
}
template <class Value> void Store(void* to, Value value) { std::memcpy(to, &value, sizeof value); }

// Every field starts with a tag: its number, and in the lowest three bits how to find its end.

enum class WireType : uint8_t {
  Varint = 0,
  EightBytes = 1,
  Delimited = 2,
  GroupStart = 3,
  GroupEnd = 4,
  FourBytes = 5
};

constexpr uint32_t MakeTag(uint32_t number, WireType type) { return number << 3 | static_cast<uint32_t>(type); }
constexpr uint32_t NumberOf(uint32_t tag) { return tag >> 3; }
constexpr WireType WireTypeOf(uint32_t tag) { return static_cast<WireType>(tag & 7); }

/// The standard wrapper. It is the same everywhere, so it needs no descriptor.
namespace any {
inline constexpr std::string_view typeName = "google.protobuf.Any";
inline constexpr std::string_view urlPrefix = "type.googleapis.com/";
inline constexpr uint32_t urlTag = MakeTag(1, WireType::Delimited);
inline constexpr uint32_t valueTag = MakeTag(2, WireType::Delimited);
}  // namespace any

/// No overlong forms, no surrogates, nothing beyond U+10FFFF.
bool IsUtf8(std::string_view text);

/// Why bytes or a struct cannot be taken. It never leaves the codec, whose callers get a Status.
struct Refusal : std::runtime_error {
  using std::runtime_error::runtime_error;

  /// Each level that it passes on its way out adds its step, so that messages without a fault pay nothing for the path.
  void InMember(std::string_view name);
  void InElement(size_t index);

  std::string path;          // ".heroes[3].level"
  const Byte* at = nullptr;  // within the bytes that were being read
};
[[noreturn, gnu::cold]] void Refuse(std::string_view reason, const Byte* at = nullptr);

}  // namespace codec
