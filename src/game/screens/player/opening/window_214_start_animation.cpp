/*
 * Plays the opening film over a black backdrop and then opens the choice of the nation. The skip
 * button and the player's own events meet in EndFilm, which closes the window before the next one
 * opens. The player is made anew at each opening and removed at the close, while the backdrop and
 * the button belong to the window from its construction.
 */
#include <utility>
#include "core/guard.h"
#include "host/anim_node.h"
#include "host/data_library.h"
#include "host/files.h"
#include "host/platform.h"
#include "host/widgets.h"
#include "screens/player/opening/window_70_select_nation.h"
#include "ui/window.h"

namespace game {
namespace {

using host::engine::VideoPlayer;

constexpr int64_t filmHeight = -1, backdropHeight = -2;  // both behind the skip button

/// In the film's proportions, so that it is cut at two edges and never has bars.
host::Size SizeThatCoversScreen() {
  constexpr Size film{1440, 720};
  const Size screen = GetScreenSize();
  // The smaller ratio gives the larger picture, which is what covers the screen. A screen of 1440
  // by 1080 gives ratios 1 and 0.667, so the film becomes 2160 by 1080 and loses 360 at the left
  // and at the right.
  const double scale = std::min(film.width / screen.width, film.height / screen.height);
  return {film.width / scale, film.height / scale};
}

void LogAction(std::string_view action) { host::DataLibrary::GameLogAction(action, action); }

/// Plays the opening film, which leads to the choice of the nation.
class WindowStartAnimation final : public WindowBase {
 public:
  WindowStartAnimation() : WindowBase("ui_opening_animation_skip_btn.ani") {
    constexpr uint32_t black = 0x000000FF;
    SetAcceptBackKey(false);
    AddCentred(host::engine::ColorLayer::create(black, host::engine::Screen::visibleSize()), backdropHeight);
    OnButton("tiaoguo", [this] {
      LogAction("click_game_cg_skip_button");
      EndFilm();
    });
  }

 private:
  void OnOpen() override {
    LogAction("game_cg_appear");
    RemovePlayer();
    player_ = VideoPlayer::create(SizeThatCoversScreen());
    player_->setUserInputEnabled(host::PlatformHelper::getPlatform() == "android");
    // The handler is set before play is called, so that no event of the film comes too early for
    // it.
    player_->onEvent = Guarded("the opening film", WhileOpen([this](int64_t code) { OnPlayerEvent(code); }));
    AddCentred(player_, filmHeight);
    player_->play(host::engine::Files::fullPath("cg.mp4"));
  }

  void OnClose() override { RemovePlayer(); }

  void OnPlayerEvent(int64_t code) {
    // On ios a pause leaves the film open and only its completion ends it; elsewhere a pause
    // counts as the end too.
    const bool endsAtPause = host::PlatformHelper::getPlatform() != "ios";
    if (code == VideoPlayer::eventCompleted || (code == VideoPlayer::eventPaused && endsAtPause)) EndFilm();
  }

  void EndFilm() {
    GoBack();
    OpenNationChoice();
  }

  void AddCentred(const std::shared_ptr<host::engine::Node>& node, int64_t height) {
    node->setAnchorPoint(0.5, 0.5);
    Node().addChild(node, height);
  }

  void RemovePlayer() {
    if (player_) std::exchange(player_, nullptr)->removeFromParent();
  }

  std::shared_ptr<VideoPlayer> player_;
};

}  // namespace
REGISTER_WINDOW(StartAnimation, WindowStartAnimation);

}  // namespace game
