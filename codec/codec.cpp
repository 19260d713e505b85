/*
 * Runs each operation of the codec inside Attempt, which turns a Refusal into the error of a
 * Status. Binding happens within the work too, so a struct that does not fit its descriptor is
 * reported the same way as bad bytes. The decoding calls first make a PaddedCopy; the reader works
 * on that copy and positions are measured from its start, so it must live until Attempt returns.
 */
#include "codec/codec.h"
#include <fmt/format.h>
#include "codec/decoder.h"
#include "codec/describe.h"

namespace codec {

const TypeInfo& AnyValue::CodecType() {
  static constexpr Member members[]{
      DescribeMember<std::string>("type_url", offsetof(AnyValue, type_url)),
      DescribeMember<std::string>("value", offsetof(AnyValue, value)),
  };
  static constexpr TypeInfo type{.name = any::typeName, .members = members, .file = "google/protobuf/any.proto"};
  return type;
}

Status Codec::AddDescriptorSet(std::string_view bytes) {
  return Attempt("A descriptor set", [&] { binder_.AddDescriptorSet(bytes); });
}

// Bind() lets a member without a field pass with a warning; here it becomes an error.
Status Codec::Check(const TypeInfo& type) {
  return Attempt(type.name, [&] {
    const Binding& binding = binder_.Bind(type, type.name);
    if (!binding.missing.empty()) Refuse(fmt::format("its descriptor lacks {}", fmt::join(binding.missing, ", ")));
  });
}

Status Codec::Decode(std::string_view bytes, const TypeInfo& type, void* message) {
  const PaddedCopy copy(bytes);
  const auto decode = [&] { Decoder(binder_).ReadMessage(binder_.Bind(type, type.name), message, copy.input()); };
  return Attempt(type.name, decode, copy.input().next);
}

Status Codec::Encode(const TypeInfo& type, const void* message, std::string& bytes) {
  return Attempt(type.name, [&] { bytes = encoder_.Encode(type, message); });
}

Status Codec::DecodeAny(std::string_view bytes, const TypeInfo& type, void* message) {
  const PaddedCopy copy(bytes);
  const auto decode = [&] { Decoder(binder_).ReadWrapped(type, message, copy.input()); };
  return Attempt(type.name, decode, copy.input().next);
}

Status Codec::EncodeAny(const TypeInfo& type, const void* message, std::string& bytes) {
  return Attempt(type.name, [&] { bytes = encoder_.EncodeWrapped(type, message); });
}

// The name that ReadWrapper gives is a view into the copy; the assignment to a string keeps its
// characters beyond it.
Status Codec::ReadTypeName(std::string_view anyBytes, std::string& typeName) {
  const PaddedCopy copy(anyBytes);
  const auto read = [&] { typeName = Decoder(binder_).ReadWrapper(copy.input()).typeName; };
  return Attempt(any::typeName, read, copy.input().next);
}

// Only a Refusal is caught. Another exception passes through, and the warnings then stay in the
// binder until a later call.
Status Codec::Attempt(std::string_view subject, const std::function<void()>& work, const Byte* firstByte) {
  Status status;
  try {
    work();
  } catch (const Refusal& refusal) {
    const std::string position = refusal.at ? fmt::format(" at byte {}", refusal.at - firstByte) : "";
    status.error = fmt::format("{}{}{}: {}", subject, refusal.path, position, refusal.what());
  }
  for (const std::string& warning : binder_.TakeWarnings()) warn_(warning);  // only now: it may use the codec itself
  return status;
}

}  // namespace codec
