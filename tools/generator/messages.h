/// The generator's share for schema/protocol/: plain structs, and the codec::TypeInfo by which the codec knows them.
#pragma once
#include "schema.h"

namespace generator {

Code GenerateMessages(const google::protobuf::FileDescriptor& file);

}  // namespace generator
