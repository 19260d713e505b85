/// The host's side of a window. Only the window base and the factory come here.
#pragma once
#include <set>
#include "host/windows.h"
#include "ui/window.h"

namespace game {

/// Turns the host's callbacks into the operations of a window, its page and its parts, and guards each of them.
class HostWindow final : public host::ScriptLayer {
 public:
  explicit HostWindow(const char* layout);
  /// What the host holds: the window's layer, which keeps the window alive.
  static std::shared_ptr<host::ScriptLayer> Adopt(const std::shared_ptr<WindowBase>& window, WindowId id,
                                                  bool fillsScene);

  void GoBack() override;
  int64_t callbackGetWindowType() const override { return static_cast<int64_t>(id_); }
  void callbackOnOpenWindow(const host::Event& event) override;
  void callbackOnCloseWindow() override;
  bool callbackOnTouchBegan(const host::Touch& touch) override;
  void callbackOnTouchEnded(const host::Touch& touch) override;
  bool callbackDoEvent(const host::Event& event) override;
  void callbackOnUpdate(double elapsed) override;

 private:
  friend class Screen;
  friend class WindowBase;

  bool Guard(const Action& work) const;
  /// The window first. One that has gone by its turn is left out, and an error in one spares the others.
  void ForEachScreen(const std::function<void(Screen&)>& call);
  void RequestDrawing();
  void Draw();
  bool NeedsDrawing();
  void WatchAnimations(host::NEAnimNode& layout);
  void FollowGuide(const host::Event& event);

  WindowBase* window_ = nullptr;
  WindowId id_{-1};
  std::string name_;  // for the log
  bool fillsScene_ = false;
  bool letsTouchesThrough_ = false;
  bool leavesHudAlone_ = false;

  std::shared_ptr<const void> opening_;  // a new one for each opening; null while the window is closed
  bool isLeaving_ = false;               // this opening has taken a way out
  bool isDrawingRequested_ = false;
  int64_t lastSecond_ = 0;
  std::string openingAnimation_;        // until it has ended
  std::shared_ptr<const void> typing_;  // a new one whenever the player begins to type; null without the keyboard

  host::Rect clickBoundBox_;
  bool closeableMask_ = false;
  std::shared_ptr<host::engine::Node> clickBoxOverlay_;
  std::set<std::string, std::less<>> spineTextureCache_;
};

}  // namespace game
