/// From the members of a struct straight into bytes.
#pragma once
#include "codec/binding.h"

namespace codec {

class Binder;

/// Writes from the end towards the front: a message's length is known once its body stands, so nothing is measured
/// first. What it cannot write raises a Refusal.
class Encoder {
 public:
  explicit Encoder(Binder& binder) : binder_(binder) {}

  /// The bytes are good until the next call.
  std::string_view Encode(const TypeInfo& type, const void* message);
  std::string_view EncodeWrapped(const TypeInfo& type, const void* message);

 private:
  // Each takes the first byte written so far, and answers the new one: as a parameter it stays in a register.

  Byte* WriteMessage(const Binding& binding, const void* message, Byte* front);
  Byte* WriteWrapped(const TypeInfo& type, const void* message, Byte* front);
  Byte* WriteMember(const Field& field, const void* member, Byte* front);
  Byte* WriteList(const Field& field, std::span<const char> values, Byte* front);
  Byte* WriteIntegerMap(const Field& field, std::span<const char> items, Byte* front);
  Byte* WritePacked(const Field& field, std::span<const char> values, Byte* front);
  Byte* WriteTagged(const Field& field, const void* value, bool evenZero, Byte* front);
  Byte* WriteValue(const Field& field, const void* value, bool evenZero, Byte* front);
  Byte* WriteText(const Field& field, const std::string& text, bool evenEmpty, Byte* front);
  Byte* WriteNested(const Field& field, const void* message, bool evenEmpty, Byte* front);
  Byte* WriteBytes(std::string_view bytes, Byte* front);
  Byte* WriteLengthAndTag(uint32_t tag, size_t length, Byte* front);

  Byte* MakeRoom(size_t size, Byte* front);
  Byte* Grow(size_t size, Byte* front);
  Byte* End() { return buffer_.data() + buffer_.size(); }
  /// Unlike a pointer, this outlasts Grow().
  size_t Written(const Byte* front) { return static_cast<size_t>(End() - front); }
  std::string_view Result(const Byte* front) { return {reinterpret_cast<const char*>(front), Written(front)}; }

  static constexpr size_t initialSize = 4096;

  Binder& binder_;
  std::vector<Byte> buffer_ = std::vector<Byte>(initialSize);  // kept for the next message
};

}  // namespace codec
