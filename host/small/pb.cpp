#include "host/pb.h"
#include "host/small/runtime.h"

namespace host {
namespace {
struct Descriptors {
  std::unique_ptr<codec::Codec> codec;
};
Descriptors& descriptors = small::NewState<Descriptors>();
}  // namespace

codec::Codec& pb::Codec() {
  if (!descriptors.codec) descriptors.codec = std::make_unique<codec::Codec>();
  return *descriptors.codec;
}

bool pb::load(std::string_view descriptorSet) { return static_cast<bool>(Codec().add_descriptor_set(descriptorSet)); }

}  // namespace host
