#include "codec/codec.h"
#include "codec/describe.h"
#include "codec/wire.h"
namespace codec {
namespace {
template <class Action> Status attempt(std::string_view what, Action action) {
  try {
    action();
    return {};
  } catch (const Refusal& refusal) {
    return {std::string(what) + ": " + refusal.what()};
  }
}
}  // namespace

const TypeInfo& AnyValue::CodecType() {
  static constexpr Member members[]{DescribeMember<std::string>("type_url", offsetof(AnyValue, type_url)), DescribeMember<std::string>("value", offsetof(AnyValue, value))};
  static constexpr TypeInfo type{"google.protobuf.Any", members};
  return type;
}

Codec::Codec() : binder(std::make_unique<Binder>()) {}
Codec::~Codec() = default;

Status Codec::add_descriptor_set(std::string_view bytes) {
  return attempt("descriptors", [&] { binder->add_descriptor_set(bytes); });
}
Status Codec::check(const TypeInfo& type) const {
  return attempt(type.name, [&] {
    auto& missing = binder->bind(type.name, type).missing;
    if (!missing.empty()) throw Refusal("the server has no field" + missing);
  });
}
Status Codec::decode_any(std::string_view any, void* message, const TypeInfo& type) const {
  return attempt(type.name, [&] { codec::decode_any(*binder, type, any, message); });
}
Status Codec::encode_any(const void* message, const TypeInfo& type, std::string& any) const {
  return attempt(type.name, [&] { codec::encode_any(*binder, type, message, any); });
}
Status Codec::decode_raw(std::string_view name, std::string_view bytes, void* message, const TypeInfo& type) const {
  return attempt(name, [&] { codec::decode(*binder, binder->bind(name, type), bytes, message); });
}
Status Codec::encode_raw(std::string_view name, const void* message, const TypeInfo& type, std::string& bytes) const {
  return attempt(name, [&] { codec::encode(*binder, binder->bind(name, type), message, bytes); });
}
}  // namespace codec
