/// host/pb.h, on the project's own codec.
#pragma once
#include "host/pb.h"

namespace host::portable {

/// Forgets all descriptors, as before the first pb::load().
void ForgetDescriptors();

}  // namespace host::portable
