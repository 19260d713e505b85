/// Windows as the host knows them: numbers, and objects that it asks the game layer for.
#pragma once
#include <map>
#include "host/anim_node.h"
#include "host/event.h"

namespace host {

class WindowManager;

/// A window. The host keeps the object between its openings and holds it during every callback.
class ScriptLayer : public engine::Node {
 public:
  /// What the back key does: closes the window.
  virtual void GoBack();
  /// Places the window at the middle of the screen.
  void AlignCenter();
  void OpenTouch() { takesTouches_ = true; }
  void SetAcceptBackKey(bool accept) { acceptsBackKey_ = accept; }
  void SetNeedHide(bool hide) { needsHide_ = hide; }
  void SetNeedMask(bool mask) { needsMask_ = mask; }  // dims what lies behind
  void SetZOrderLayer(int64_t layer) { layer_ = layer; }
  void SetLastWindowID(int64_t windowId) { lastWindowId_ = windowId; }

  /// Whether it belongs to the scene, as the HUD does.
  bool IsDefaultShow() const { return isDefaultShow_; }
  int64_t GetWindowID() const { return windowId_; }
  int64_t GetZOrderLayer() const { return layer_; }
  int64_t GetLastWindowID() const { return lastWindowId_; }
  bool TakesTouches() const { return takesTouches_; }
  bool AcceptsBackKey() const { return acceptsBackKey_; }
  bool NeedsHide() const { return needsHide_; }
  bool NeedsMask() const { return needsMask_; }

  std::shared_ptr<NEAnimNode> root;  // of its layout

  virtual int64_t callbackGetWindowType() const { return -1; }
  /// At every opening, also of a window that is open.
  virtual void callbackOnOpenWindow(const Event& /*event*/) {}
  virtual void callbackOnCloseWindow() {}
  /// The host drops the object.
  virtual void callbackOnRelease() {}
  /// True takes the touch.
  virtual bool callbackOnTouchBegan(const Touch& /*touch*/) { return true; }
  virtual void callbackOnTouchEnded(const Touch& /*touch*/) {}
  virtual bool callbackDoEvent(const Event& /*event*/) { return true; }
  virtual void callbackOnUpdate(double /*seconds*/) {}

 private:
  friend class WindowManager;
  WindowManager* manager_ = nullptr;  // while it is open
  int64_t windowId_ = -1, layer_ = 1, lastWindowId_ = 0;
  bool takesTouches_ = false, acceptsBackKey_ = false, needsHide_ = false, needsMask_ = false, isDefaultShow_ = false;
};

/// A window that lies in its scene, below all others.
class ScriptLayerScene : public ScriptLayer {
 public:
  ScriptLayerScene() { SetZOrderLayer(0); }
  engine::Node& GetUILayer() { return *this; }
};

/// The host's window 38, which points at what the player is to tap.
class GuideLayer : public ScriptLayer {
 public:
  /// Null while it points at nothing.
  std::shared_ptr<engine::Node> getFocusButtonNode() const { return focus_.lock(); }
  void setFocusButtonNode(const std::shared_ptr<engine::Node>& node) { focus_ = node; }
  void cleanFocusState() { focus_.reset(); }
  void setLockScreen(bool locked) { isScreenLocked_ = locked; }
  bool isLockScreen() const { return isScreenLocked_; }

 private:
  std::weak_ptr<engine::Node> focus_;
  bool isScreenLocked_ = false;
};

/// The windows of one scene. The loading scene has a manager of its own.
class WindowManager {
 public:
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

  std::map<int64_t, std::shared_ptr<ScriptLayer>> m_WindowList;

  // For the host itself

  void OpenDefaultWindow(int64_t windowId);
  /// The lowest first: by layer, and within one by their last opening.
  std::vector<std::shared_ptr<ScriptLayer>> GetOpenWindows() const;
  /// Closes every window and drops the objects.
  void ReleaseWindows();

 private:
  std::shared_ptr<ScriptLayer> FindOrCreate(int64_t windowId);
  std::vector<int64_t> open_;  // in the order of their last opening
};

namespace WindowFactory {
/// A new object; null for the host's own windows.
inline std::function<std::shared_ptr<ScriptLayer>(int64_t windowId)> callbackOnCreateWindow;
}  // namespace WindowFactory

}  // namespace host
