/// Protocol messages as bytes, by the descriptor sets that were loaded. What cannot be encoded or decoded raises an
/// error that says what and where.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include "codec/type_info.h"

namespace host::pb {

/// False when the bytes are no descriptor set. A file that was loaded before is replaced.
bool load(std::string_view descriptorSet);

template <class Message> std::string_view NameOf() { return Message::CodecType().name; }

/// What the templates below come down to: `message` is a struct of that type, for decoding a new one.
namespace untyped {
std::string encode(const codec::TypeInfo& type, const void* message);
void decode(std::string_view bytes, const codec::TypeInfo& type, void* message);
std::string encodeAny(const codec::TypeInfo& type, const void* message);
void decodeAny(std::string_view bytes, const codec::TypeInfo& type, void* message);
}  // namespace untyped

// Bare messages, as the city's stores and the game library have them

template <class Message> std::string encode(const Message& message) {
  return untyped::encode(Message::CodecType(), &message);
}
template <class Message> Message decode(std::string_view bytes) {
  Message message{};
  untyped::decode(bytes, Message::CodecType(), &message);
  return message;
}

// Messages inside a google.protobuf.Any, as they travel to and from the server

template <class Message> std::string encodeAny(const Message& message) {
  return untyped::encodeAny(Message::CodecType(), &message);
}
/// The bytes are read as whatever type their wrapper names; its fields go to the members of the same names.
template <class Message> Message decodeAny(std::string_view bytes) {
  Message message{};
  untyped::decodeAny(bytes, Message::CodecType(), &message);
  return message;
}
/// The type that a wrapper names: "Protocol3400". Needs no descriptors.
std::string TypeNameOf(std::string_view anyBytes);

// Enumerations of the schema, by the numbers that the generated structs have

/// Empty for a value without a name.
template <class Enum> std::string_view enumName(Enum value) {
  for (const codec::EnumName& entry : CodecNames(value)) {
    if (static_cast<Enum>(entry.number) == value) return entry.name;
  }
  return {};
}
template <class Enum> std::optional<Enum> enumValue(std::string_view name) {
  for (const codec::EnumName& entry : CodecNames(Enum{})) {
    if (entry.name == name) return static_cast<Enum>(entry.number);
  }
  return std::nullopt;
}

// Enumerations of the loaded descriptors, by the numbers that travel

std::optional<std::string> enumName(std::string_view typeName, int64_t number);
std::optional<int64_t> enumNumber(std::string_view typeName, std::string_view name);

}  // namespace host::pb
