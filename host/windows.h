/// Windows as the host knows them: numbers, and objects that it asks the game layer for.
#pragma once
#include <map>
#include "host/anim_node.h"
#include "host/event.h"

namespace host {

/// A window. The host keeps the object between its openings and holds it during every callback.
class ScriptLayer : public engine::Node {
 public:
  struct State;
  ScriptLayer();
  ~ScriptLayer() override;

  /// What the back key does: closes the window in the manager that has opened it. That need not be the current one: a
  /// window of the loading scene may close itself when the player has arrived.
  virtual void GoBack();
  /// Places the window at the middle of the screen.
  void AlignCenter();
  /// Makes it a layer of the scene, below every other window. From now on the host places and scales it with the
  /// camera: the points of its own space are the scene's render positions.
  void PlaceInScene();
  /// From now on it is offered the touches that no button or list in it keeps. Asked for at every opening.
  void OpenTouch();
  void SetAcceptBackKey(bool accept);      // whether the back key calls GoBack
  void SetNeedHide(bool hide);             // false at every opening: the window is not hidden
  void SetNeedMask(bool mask);             // dims what lies behind
  void SetZOrderLayer(int64_t layer);      // 1 at first; a higher layer stands above a lower one
  void SetLastWindowID(int64_t windowId);  // always -1: closing it leads back to no other window

  /// Whether it belongs to the scene, as the HUD does. While any other is open, the game layer holds back its popups:
  /// let windows of your own that cover nothing belong to the scene, too.
  bool IsDefaultShow() const;
  bool IsPlacedInScene() const;
  int64_t GetWindowID() const;
  int64_t GetZOrderLayer() const;
  int64_t GetLastWindowID() const;
  bool TakesTouches() const;
  bool AcceptsBackKey() const;
  bool NeedsHide() const;
  bool NeedsMask() const;

  std::shared_ptr<NEAnimNode> root;  // of its layout

  virtual int64_t callbackGetWindowType() const { return -1; }
  /// At every opening, also of a window that is open. It is open by now, and may close itself.
  virtual void callbackOnOpenWindow(const Event& /*event*/) {}
  /// It is closed by now, and may open anew.
  virtual void callbackOnCloseWindow() {}
  /// The host drops the object, at the latest before another player logs in.
  virtual void callbackOnRelease() {}
  /// True takes the touch.
  virtual bool callbackOnTouchBegan(const Touch& /*touch*/) { return true; }
  virtual void callbackOnTouchEnded(const Touch& /*touch*/) {}
  /// Every event, while the window is open. The answer does not keep the event from anybody.
  virtual bool callbackDoEvent(const Event& /*event*/) { return true; }
  /// Every frame, while the window is open.
  virtual void callbackOnUpdate(double /*seconds*/) {}

 private:
  const std::unique_ptr<State> state_;
};

/// The host's window 38, which points at what the player is to tap.
class GuideLayer : public ScriptLayer {
 public:
  struct State;
  GuideLayer();
  ~GuideLayer() override;

  /// Null while it points at nothing, also because the node has gone.
  std::shared_ptr<engine::Node> getFocusButtonNode() const;
  void cleanFocusState();
  /// True after a tap on that node: the screen takes no touches until the guide's next step. End the lock yourself with
  /// that step: false comes only where there will be none.
  void setLockScreen(bool locked);
  bool isLockScreen() const;

 private:
  const std::unique_ptr<State> state_;
};

/// The windows of one scene. The loading scene has a manager of its own.
class WindowManager {
 public:
  struct State;
  WindowManager();
  ~WindowManager();

  static WindowManager& GetCurrentWindowManager();

  /// Asks the factory when it holds no object; null when that has none either.
  std::shared_ptr<ScriptLayer> OpenWindow(int64_t windowId, const Event& event = {});
  void ToggleWindow(int64_t windowId, const Event& event = {});
  void CloseWindow(int64_t windowId);
  /// Closes every window but those that belong to the scene.
  void ResetWindow();
  bool IsWindowShow(int64_t windowId) const;
  /// Open or not; null when it holds none. The login layer and the GuideLayer are always there.
  std::shared_ptr<ScriptLayer> GetWindowByID(int64_t windowId);

  std::map<int64_t, std::shared_ptr<ScriptLayer>> m_WindowList;  // all that it holds, by id; the closed ones are hidden

 private:
  const std::unique_ptr<State> state_;
};

namespace WindowFactory {
/// A new object; null for the host's own windows.
inline std::function<std::shared_ptr<ScriptLayer>(int64_t windowId)> callbackOnCreateWindow;
}  // namespace WindowFactory

}  // namespace host
