// Decoding and encoding along a binding. Both throw Refusal.
#pragma once
#include "codec/binding.h"
namespace codec {
void decode(Binder&, const Binding&, std::string_view bytes, void* message);
void decode_any(Binder&, const TypeInfo&, std::string_view bytes, void* message);  // within a google.protobuf.Any
void encode(Binder&, const Binding&, const void* message, std::string& bytes);
void encode_any(Binder&, const TypeInfo&, const void* message, std::string& bytes);
}  // namespace codec
