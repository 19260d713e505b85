/*
 * Opens, orders and closes the script windows and tells them of it through their callbacks. A
 * WindowManager holds its windows in m_WindowList and the ids of the open ones in its State; an
 * open id must be in m_WindowList too. OpenWindow() makes a window on first use and shows it,
 * CloseWindow() hides it but keeps it for the next opening, and ReleaseWindows() lets go of them
 * all. AllOpenWindows() joins the current scene's windows with the loading scene's for touches,
 * the back key and shared callbacks.
 */
#include "host/small/screen/windows.h"
#include <utility>
#include "host/enums.h"
#include "host/scenes.h"
#include "host/small/runtime.h"
#include "host/small/screen/camera.h"

namespace host {

struct ScriptLayer::State {
  static State& Of(const ScriptLayer& window) { return *window.state_; }

  WindowManager* manager = nullptr;  // while it is open
  int64_t windowId = -1, layer = 1, lastWindowId = 0;
  bool takesTouches = false, acceptsBackKey = false, needsHide = false, needsMask = false;
  bool isDefaultShow = false, isPlacedInScene = false;
};

struct GuideLayer::State {
  static State& Of(const GuideLayer& guide) { return *guide.state_; }

  std::weak_ptr<engine::Node> focus;
  bool isScreenLocked = false;
};

struct WindowManager::State {
  static State& Of(const WindowManager& manager) { return *manager.state_; }

  std::vector<int64_t> open;  // in the order of their last opening
};

small::WindowWatch& small::windowWatch = small::NewState<small::WindowWatch>();

namespace {

using Windows = std::vector<std::shared_ptr<ScriptLayer>>;
using Factory = decltype(WindowFactory::callbackOnCreateWindow);

/// The lowest first.
Windows OpenWindowsOf(const WindowManager& manager) {
  Windows windows;
  for (const int64_t id : WindowManager::State::Of(manager).open) windows.push_back(manager.m_WindowList.at(id));
  // false sorts before true, so windows placed in the scene lie below the rest whatever their
  // layer; then the lower layer comes first, and the stable sort leaves equals in opening order.
  // Windows opened as popup layer 2, popup layer 1, scene layer 5 come out as scene 5, popup 1,
  // popup 2.
  std::ranges::stable_sort(
      windows, {}, [](const auto& window) { return std::pair(!window->IsPlacedInScene(), window->GetZOrderLayer()); });
  return windows;
}

std::shared_ptr<ScriptLayer> CreateOwnWindow(int64_t windowId) {
  if (windowId == WINDOW_TYPE::LAYER_SCENE_TRIGGER) return std::make_shared<GuideLayer>();
  if (windowId == WINDOW_TYPE::LAYER_LOGIN) return std::make_shared<ScriptLayer>();
  return nullptr;
}

// A window that is held is not made again, and a new one starts hidden. The host's own ones come
// first, so make is not asked for those ids; when it gives none, null comes back and nothing is
// stored.
std::shared_ptr<ScriptLayer> FindOrCreate(WindowManager& manager, int64_t windowId,
                                          const Factory& make = WindowFactory::callbackOnCreateWindow) {
  if (const auto held = manager.m_WindowList.find(windowId); held != manager.m_WindowList.end()) return held->second;
  auto window = CreateOwnWindow(windowId);
  if (!window) window = small::Call("callbackOnCreateWindow", make, windowId);
  if (!window) return nullptr;
  ScriptLayer::State::Of(*window).windowId = windowId;
  window->setVisible(false);
  return manager.m_WindowList[windowId] = window;
}

// Windows shown by default do not cover the scene, and with no window open the answer is false.
bool IsCovered(const WindowManager& manager) {
  return !std::ranges::all_of(OpenWindowsOf(manager), &ScriptLayer::IsDefaultShow);
}

/// After the callback, unless that has opened another window meanwhile or the scene is gone.
void AnnounceUncoveredScene(const WindowManager& manager, std::weak_ptr<ScriptLayer> closed) {
  small::AfterCallback([&manager, closed = std::move(closed)] {
    const auto isClosedOne = [window = closed.lock()](const auto& held) { return held.second == window; };
    // ReleaseWindows() empties the list, so after it the closed window is not found and no event
    // goes out.
    if (std::ranges::none_of(manager.m_WindowList, isClosedOne) || IsCovered(manager)) return;
    EventManager::PushEvent_Immiditly(Event::Make(EVENT_TYPE::e_event_close_view_back_first_scene_view));
  });
}

}  // namespace

// ScriptLayer

ScriptLayer::ScriptLayer() : state_(std::make_unique<State>()) {}
ScriptLayer::~ScriptLayer() = default;

void ScriptLayer::GoBack() {
  if (state_->manager) state_->manager->CloseWindow(state_->windowId);
}

void ScriptLayer::AlignCenter() {
  const Size screen = engine::Screen::visibleSize();
  setPosition(screen.width / 2, screen.height / 2);
}

void ScriptLayer::PlaceInScene() { state_->isPlacedInScene = true; }
void ScriptLayer::OpenTouch() { state_->takesTouches = true; }
void ScriptLayer::SetAcceptBackKey(bool accept) { state_->acceptsBackKey = accept; }
void ScriptLayer::SetNeedHide(bool hide) { state_->needsHide = hide; }
void ScriptLayer::SetNeedMask(bool mask) { state_->needsMask = mask; }
void ScriptLayer::SetZOrderLayer(int64_t layer) { state_->layer = layer; }
void ScriptLayer::SetLastWindowID(int64_t windowId) { state_->lastWindowId = windowId; }

bool ScriptLayer::IsDefaultShow() const { return state_->isDefaultShow; }
bool ScriptLayer::IsPlacedInScene() const { return state_->isPlacedInScene; }
int64_t ScriptLayer::GetWindowID() const { return state_->windowId; }
int64_t ScriptLayer::GetZOrderLayer() const { return state_->layer; }
int64_t ScriptLayer::GetLastWindowID() const { return state_->lastWindowId; }
bool ScriptLayer::TakesTouches() const { return state_->takesTouches; }
bool ScriptLayer::AcceptsBackKey() const { return state_->acceptsBackKey; }
bool ScriptLayer::NeedsHide() const { return state_->needsHide; }
bool ScriptLayer::NeedsMask() const { return state_->needsMask; }

// GuideLayer

GuideLayer::GuideLayer() : state_(std::make_unique<State>()) {}
GuideLayer::~GuideLayer() = default;

std::shared_ptr<engine::Node> GuideLayer::getFocusButtonNode() const { return state_->focus.lock(); }
void GuideLayer::cleanFocusState() { state_->focus.reset(); }
void GuideLayer::setLockScreen(bool locked) { state_->isScreenLocked = locked; }
bool GuideLayer::isLockScreen() const { return state_->isScreenLocked; }

void small::SetGuideFocus(const std::shared_ptr<engine::Node>& node) {
  const auto guide = WindowManager::GetCurrentWindowManager().GetWindowByID(WINDOW_TYPE::LAYER_SCENE_TRIGGER);
  // GetWindowByID() makes this window if need be, and CreateOwnWindow() gives a GuideLayer for
  // this id, which the cast relies on.
  GuideLayer::State::Of(static_cast<GuideLayer&>(*guide)) = {.focus = node};  // the next step ends the lock
}

// WindowManager

WindowManager::WindowManager() : state_(std::make_unique<State>()) {}

WindowManager::~WindowManager() {
  // Others may still hold a window after the manager is gone, and GoBack() would follow the
  // pointer.
  for (const auto& [id, window] : m_WindowList) ScriptLayer::State::Of(*window).manager = nullptr;
}

std::shared_ptr<ScriptLayer> WindowManager::OpenWindow(int64_t windowId, const Event& event) {
  const auto window = FindOrCreate(*this, windowId);
  if (!window) return nullptr;
  // A window opened again moves to the end: from {3, 5}, opening 3 gives {5, 3}, and 3 then lies
  // above 5 if they otherwise rank alike.
  std::erase(state_->open, windowId);
  state_->open.push_back(windowId);
  ScriptLayer::State::Of(*window).manager = this;
  window->setVisible(true);
  if (window->IsPlacedInScene()) small::PlaceWithCamera(*window);
  small::Call("the watch", small::windowWatch.onOpen, windowId, event);
  // Runs last, when the window counts as open and has its manager, so the callback may close it
  // again; the caller then gets a closed window.
  small::Protect("callbackOnOpenWindow", [&] { window->callbackOnOpenWindow(event); });
  return window;
}

void WindowManager::ToggleWindow(int64_t windowId, const Event& event) {
  if (IsWindowShow(windowId))
    CloseWindow(windowId);
  else
    OpenWindow(windowId, event);
}

void WindowManager::CloseWindow(int64_t windowId) {
  // A window that is not open gets no callback. The id goes before the callback runs, so closing
  // it again from there ends here.
  if (std::erase(state_->open, windowId) == 0) return;
  const auto window = m_WindowList.at(windowId);
  ScriptLayer::State::Of(*window).manager = nullptr;
  window->setVisible(false);
  small::Protect("callbackOnCloseWindow", [&] { window->callbackOnCloseWindow(); });
  if (!window->IsDefaultShow() && !IsCovered(*this)) AnnounceUncoveredScene(*this, window);
}

void WindowManager::ResetWindow() {
  const auto windows = OpenWindowsOf(*this);
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    if (!(*window)->IsDefaultShow()) CloseWindow((*window)->GetWindowID());
  }
}

bool WindowManager::IsWindowShow(int64_t windowId) const { return std::ranges::count(state_->open, windowId) > 0; }

std::shared_ptr<ScriptLayer> WindowManager::GetWindowByID(int64_t windowId) {
  const bool isOwn = windowId == WINDOW_TYPE::LAYER_LOGIN || windowId == WINDOW_TYPE::LAYER_SCENE_TRIGGER;
  // Only the host's own windows are made on asking; any other has to be held already, or the
  // result is null.
  return isOwn || m_WindowList.contains(windowId) ? FindOrCreate(*this, windowId) : nullptr;
}

// The small host's own

void small::OpenDefaultWindow(WindowManager& manager, int64_t windowId, const Factory& make) {
  const auto window = FindOrCreate(manager, windowId, make);
  if (!window) return;
  // Set before the opening, so that the window does not count as covering the scene while its
  // callback runs. OpenWindow() then finds it held and makes no other.
  ScriptLayer::State::Of(*window).isDefaultShow = true;
  manager.OpenWindow(windowId);
}

void small::ReleaseWindows(WindowManager& manager) {
  constexpr int mostRounds = 8;  // a window may open another as it closes, and two may do so to each other
  std::vector<int64_t>& open = WindowManager::State::Of(manager).open;
  for (int round = 0; round < mostRounds && !open.empty(); ++round) {
    // A copy, as CloseWindow() erases from open and a callback may add to it. What was added waits
    // for the next round.
    const std::vector<int64_t> ids = open;
    for (auto id = ids.rbegin(); id != ids.rend(); ++id) manager.CloseWindow(*id);
  }
  open.clear();
  // The list is emptied before the callbacks run, so they find none of the old windows there.
  for (const auto& [id, window] : std::exchange(manager.m_WindowList, {})) {
    ScriptLayer::State::Of(*window).manager = nullptr;
    Protect("callbackOnRelease", [&] { window->callbackOnRelease(); });
  }
}

Windows small::AllOpenWindows() {
  const WindowManager &current = WindowManager::GetCurrentWindowManager(), &loading = LoadingScene::GetWindowManager();
  Windows windows = OpenWindowsOf(current);
  // The loading scene's windows lie above the current scene's. Both can have the same manager,
  // whose windows would otherwise be listed twice.
  if (&current != &loading) std::ranges::copy(OpenWindowsOf(loading), std::back_inserter(windows));
  return windows;
}

bool small::IsOpen(const std::shared_ptr<ScriptLayer>& window) {
  const auto isOpenIn = [&](const WindowManager& manager) {
    // The id alone is not enough, as another window may be held under it by now.
    return manager.IsWindowShow(window->GetWindowID()) && manager.m_WindowList.at(window->GetWindowID()) == window;
  };
  return isOpenIn(WindowManager::GetCurrentWindowManager()) || isOpenIn(LoadingScene::GetWindowManager());
}

void small::ForEachOpenWindow(std::string_view callbackName, const std::function<void(ScriptLayer&)>& call) {
  for (const auto& window : AllOpenWindows()) {
    if (IsOpen(window)) Protect(callbackName, [&] { call(*window); });
  }
}

bool small::PressBackKey() {
  const auto windows = AllOpenWindows();
  // Looks from the top down and passes over windows that do not accept the key, so a lower one may
  // be the one to go back.
  const auto top = std::find_if(windows.rbegin(), windows.rend(), [](const auto& window) {
    return window->AcceptsBackKey() && !window->IsDefaultShow();
  });
  if (top == windows.rend()) return false;
  RunTurn("GoBack", [&] { (*top)->GoBack(); });
  return true;
}

}  // namespace host
