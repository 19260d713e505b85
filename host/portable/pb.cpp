/*
 * Hands encoding, decoding and enum lookups to one codec that the whole process shares. A failed
 * encode or decode leaves here as a std::runtime_error with the codec's own text, while load()
 * reports failure by its result and the enum lookups by an empty optional. ForgetDescriptors()
 * swaps the shared codec for a new one, after which load() has to run again.
 */
#include "host/portable/pb.h"
#include "codec/codec.h"
#include "host/logger.h"

namespace host::pb {
namespace {

void Warn(std::string_view warning) { logger::log(logger::Level::Warn, warning); }

// Answers the pointer's holder, not the codec, so that ForgetDescriptors() can put another codec
// in its place.
std::unique_ptr<codec::Codec>& TheCodec() {
  // Never destroyed: a window may send a request as the application ends.
  static auto& held = *new std::unique_ptr<codec::Codec>(std::make_unique<codec::Codec>(Warn));
  return held;
}

void Require(const codec::Status& status) {
  if (!status) throw std::runtime_error(status.error);
}

}  // namespace

bool load(std::string_view descriptorSet) { return static_cast<bool>(TheCodec()->AddDescriptorSet(descriptorSet)); }

std::string untyped::encode(const codec::TypeInfo& type, const void* message) {
  std::string bytes;
  Require(TheCodec()->Encode(type, message, bytes));
  return bytes;
}

void untyped::decode(std::string_view bytes, const codec::TypeInfo& type, void* message) {
  Require(TheCodec()->Decode(bytes, type, message));
}

std::string untyped::encodeAny(const codec::TypeInfo& type, const void* message) {
  std::string bytes;
  Require(TheCodec()->EncodeAny(type, message, bytes));
  return bytes;
}

void untyped::decodeAny(std::string_view bytes, const codec::TypeInfo& type, void* message) {
  Require(TheCodec()->DecodeAny(bytes, type, message));
}

std::string TypeNameOf(std::string_view anyBytes) {
  std::string typeName;
  Require(TheCodec()->ReadTypeName(anyBytes, typeName));
  return typeName;
}

std::optional<std::string> enumName(std::string_view typeName, int64_t number) {
  const codec::EnumDescriptor* descriptor = TheCodec()->descriptors().FindEnum(typeName);
  // An unknown enum type and an unknown number both end as nullopt, so the caller cannot tell them
  // apart.
  return descriptor ? descriptor->NameOf(number) : std::nullopt;
}

std::optional<int64_t> enumNumber(std::string_view typeName, std::string_view name) {
  const codec::EnumDescriptor* descriptor = TheCodec()->descriptors().FindEnum(typeName);
  return descriptor ? descriptor->NumberOf(name) : std::nullopt;
}

}  // namespace host::pb

// The new codec is built before the assignment destroys the old one, so the holder is not left
// empty.
void host::portable::ForgetDescriptors() { pb::TheCodec() = std::make_unique<codec::Codec>(pb::Warn); }
