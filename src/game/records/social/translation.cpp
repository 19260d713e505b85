#include "records/social/translation.h"
#include "host/platform.h"

namespace game {

bool IsShowTranslateAni() {
  constexpr int64_t translatingVersion = 1313;  // offers it in every build
  return host::ClientVersion::getMajorVersion() == translatingVersion || host::ClientVersion::getIsOverSeas();
}

}  // namespace game
