#include <utility>
#include "demo/app/examples.h"
#include "host/small/platform.h"

namespace demo {
namespace {

using namespace game;

/// A development build keeps the host's own debug layer under this number.
void OpenAsInPublishedBuild() {
  constexpr int64_t published = 2;
  const int64_t version = std::exchange(host::small::build.publishVersion, published);
  OpenWindow(WindowId::TempReplace);
  host::small::build.publishVersion = version;
}

const Examples examples = {
    {WindowId::TempReplace, OpenAsInPublishedBuild},
};

}  // namespace
}  // namespace demo
