/// host/pb.h, on the project's own codec.
#pragma once
#include "host/pb.h"

namespace host::portable {

/// As before the first pb::load().
void ForgetDescriptors();

}  // namespace host::portable
