/// From bytes straight into the members of a struct.
#pragma once
#include "codec/binding.h"
#include "codec/input.h"

namespace codec {

class Binder;

/// For one message and all that it holds. What it cannot read raises a Refusal.
class Decoder {
 public:
  static constexpr int deepestNesting = 100;                // as protobuf's own parser
  static constexpr size_t memoryLimit = size_t{256} << 20;  // two bytes of input can ask for a whole struct

  explicit Decoder(Binder& binder) : binder_(binder) {}

  void ReadMessage(const Binding& binding, void* message, Input input);
  /// A google.protobuf.Any: its content is read as the type that it names.
  void ReadWrapped(const TypeInfo& type, void* message, Input input);

  struct Wrapper {
    std::string_view typeName;
    Input content;
  };
  Wrapper ReadWrapper(Input input);

 private:
  // Those that answer a pointer answer the end of what they have read.

  void ReadValue(const Field& field, void* value, Input& input);
  void ReadNested(const Field& field, void* message, Input input);
  const Byte* ReadContainer(const Field& field, uint32_t tag, void* container, Input input);
  const Byte* ReadPacked(const Field& field, void* list, Input input);
  const Byte* ReadIntegerMap(const Field& field, void* map, Input input);
  const Byte* ReadRun(const Field& field, uint32_t tag, void* list, Input input);
  const Byte* Skip(uint32_t tag, const Byte* next, const Byte* end);
  const Byte* SkipGroup(uint32_t number, Input input);

  char* Extend(const Field& field, void* list, size_t count, const Byte* at);
  void Spend(uint64_t memory, const Byte* at);
  void Descend(const Byte* at);

  Binder& binder_;
  int depth_ = 0;
  size_t memoryLeft_ = memoryLimit;
};

}  // namespace codec
