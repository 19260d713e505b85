#include "core/enums.h"
#include "core/guard.h"
#include "core/settings.h"
#include "host/platform.h"
#include "host/sound.h"
#include "screens/player/opening/window_70_select_nation.h"
#include "ui/window.h"

namespace game {
namespace {

void OpenFilmOrNationChoice() {
  const std::string platform = host::PlatformHelper::getPlatform();
  const bool isPhone = platform == "android" || platform == "ios";
  if (!isPhone || Settings::getBool(PlayerKey(hasSeenFilmSetting))) return OpenNationChoice();
  host::SoundManager::StopCurSound();
  OpenWindow(WindowId::StartAnimation);
}

/// The host opens it when a new player's game starts. It shows nothing, and only decides what comes first.
class WindowCGAnimation final : public WindowBase {
 public:
  WindowCGAnimation() : WindowBase("") {}

 private:
  void OnOpen() override {
    constexpr double delay = 0.01;  // seconds; not RunLater, as the window is closed by then
    GoBack();
    host::platform::delay(delay, Guarded("the start of a new game", OpenFilmOrNationChoice));
  }
};

}  // namespace
REGISTER_WINDOW(CGAnimation, WindowCGAnimation);

}  // namespace game
