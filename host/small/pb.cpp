#include "host/pb.h"
#include <google/protobuf/any.pb.h>
#include "codec/codec.h"
#include "host/small/runtime.h"

namespace host {
namespace {
struct Descriptors {
  std::unique_ptr<codec::Codec> codec;
};
Descriptors& descriptors = small::NewState<Descriptors>();

codec::Codec& Codec() {
  if (!descriptors.codec) descriptors.codec = std::make_unique<codec::Codec>();
  return *descriptors.codec;
}

void Require(const codec::Status& status) {
  if (!status) throw std::runtime_error(status.error);
}
}  // namespace

std::string pb::untyped::encode(const codec::TypeInfo& type, const void* message) {
  std::string bytes;
  Require(Codec().encode_raw(type.name, message, type, bytes));
  return bytes;
}

void pb::untyped::decode(std::string_view bytes, const codec::TypeInfo& type, void* message) {
  Require(Codec().decode_raw(type.name, bytes, message, type));
}

std::string pb::untyped::encodeAny(const codec::TypeInfo& type, const void* message) {
  std::string bytes;
  Require(Codec().encode_any(message, type, bytes));
  return bytes;
}

void pb::untyped::decodeAny(std::string_view bytes, const codec::TypeInfo& type, void* message) {
  Require(Codec().decode_any(bytes, message, type));
}

std::string pb::TypeNameOf(std::string_view anyBytes) {
  google::protobuf::Any any;
  if (!any.ParseFromString(std::string(anyBytes))) throw std::runtime_error("not a google.protobuf.Any");
  return any.type_url().substr(std::min<size_t>(20, any.type_url().size()));
}

bool pb::load(std::string_view descriptorSet) { return static_cast<bool>(Codec().add_descriptor_set(descriptorSet)); }

}  // namespace host
