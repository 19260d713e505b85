/// Protocol messages as bytes, by the descriptor sets that were loaded. What cannot be encoded or decoded raises an
/// error that says what and where.
#pragma once
#include <stdexcept>
#include "codec/codec.h"
#include "codec/table.h"

namespace host::pb {

codec::Codec& Codec();
/// False when the bytes are no descriptor set.
bool load(std::string_view descriptorSet);

inline void Require(const codec::Status& status) {
  if (!status) throw std::runtime_error(status.error);
}
template <class Message> std::string_view NameOf() { return Message::CodecType().name; }

// Bare messages, as the city's stores and the game library have them

template <class Message> std::string encode(const Message& message) {
  std::string bytes;
  Require(Codec().encode_as(NameOf<Message>(), message, bytes));
  return bytes;
}
template <class Message> Message decode(std::string_view bytes) {
  Message message;
  Require(Codec().decode_as(NameOf<Message>(), bytes, message));
  return message;
}

// Messages inside a google.protobuf.Any, as they travel to and from the server

template <class Message> std::string encodeAny(const Message& message) {
  std::string bytes;
  Require(Codec().encode(message, bytes));
  return bytes;
}
/// The bytes are read as whatever type their wrapper names; its fields go to the members of the same names.
template <class Message> Message decodeAny(std::string_view bytes) {
  Message message;
  Require(Codec().decode(bytes, message));
  return message;
}

}  // namespace host::pb
