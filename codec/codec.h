/// Generated structs to bytes and back, by the field numbers of descriptors that are loaded at run time.
///
/// The schema gives each struct a table of its members (type_info.h). At a struct's first use the binder pairs that
/// table with a descriptor, name by name (binder.h); decoder.h and encoder.h then only follow the result.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include "codec/binder.h"
#include "codec/encoder.h"

namespace codec {

struct [[nodiscard]] Status {
  /// What and where: "Protocol3400Reply.heroes[3].level at byte 212: a number without an end". Empty when all is well.
  std::string error;

  explicit operator bool() const { return error.empty(); }
};

/// Wherever a `message` is asked for, it is a struct of the `type` before it. For decoding it must be a new one, which
/// is of no use after a failure. For one thread.
class Codec {
 public:
  /// `warn` hears once of each member that keeps its default because its descriptor has no such field.
  explicit Codec(std::function<void(std::string_view warning)> warn) : warn_(std::move(warn)) {}
  Codec(const Codec&) = delete;
  Codec& operator=(const Codec&) = delete;

  /// In any order and at any time. A file that was loaded before is replaced.
  Status AddDescriptorSet(std::string_view bytes);
  const Descriptors& descriptors() const { return binder_.descriptors(); }
  /// Whether the descriptor of the struct's name has a fitting field for every member.
  Status Check(const TypeInfo& type);

  // Bare messages, by the descriptor of the struct's name

  Status Decode(std::string_view bytes, const TypeInfo& type, void* message);
  Status Encode(const TypeInfo& type, const void* message, std::string& bytes);

  // Messages within a google.protobuf.Any

  /// By the descriptor that the wrapper names, whichever that is.
  Status DecodeAny(std::string_view bytes, const TypeInfo& type, void* message);
  Status EncodeAny(const TypeInfo& type, const void* message, std::string& bytes);
  Status ReadTypeName(std::string_view anyBytes, std::string& typeName);

 private:
  Status Attempt(std::string_view subject, const std::function<void()>& work, const Byte* firstByte = nullptr);

  std::function<void(std::string_view warning)> warn_;
  Binder binder_;
  Encoder encoder_{binder_};
};

}  // namespace codec
