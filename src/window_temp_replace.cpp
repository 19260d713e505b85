#include "host/enums.h"
#include "ui/window.h"

namespace game {
namespace {

/// Takes the place of the host's debug layer in published builds.
class WindowTempReplace final : public WindowBase {
 public:
  WindowTempReplace() : WindowBase("") { SetCloseableMask(true); }

 private:
  bool OnTouchBegan(Offset /*position*/) override { return false; }  // nobody sees it, so it must not be in the way
};

static_assert(static_cast<int64_t>(WindowId::TempReplace) == host::WINDOW_TYPE::LAYER_DEBUG_UI);

}  // namespace

REGISTER_WINDOW(TempReplace, WindowTempReplace);

}  // namespace game
