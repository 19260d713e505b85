/*
 * Registers portable::ForgetDescriptors during static initialization, so that Reset() calls it
 * too.
 */
#include "host/portable/pb.h"
#include "host/small/runtime.h"

namespace host::small {
namespace {
[[maybe_unused]] const bool isRegistered = (OnReset(portable::ForgetDescriptors), true);
}  // namespace
}  // namespace host::small
