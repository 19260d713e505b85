/*
 * Opens, closes and orders windows, and leads touches and the back key to them. A manager holds
 * its window objects by id in m_WindowList, also while they are closed, and the ids of the open
 * ones in open_, the last opened at the end. Each id in open_ must have its object in
 * m_WindowList, as lookups use at(). Callbacks may open or close windows at any time, so loops run
 * over copies and check again before they act.
 */
#include "host/small/windows.h"
#include "host/enums.h"
#include "host/scenes.h"
#include "host/small/input.h"
#include "host/small/runtime.h"

namespace host {
namespace {

bool IsOpen(const std::shared_ptr<ScriptLayer>& window) {
  const auto isOpenIn = [&](const WindowManager& manager) {
    // Compares the object too, since another one may have come to be held under the same id.
    return manager.IsWindowShow(window->GetWindowID()) && manager.m_WindowList.at(window->GetWindowID()) == window;
  };
  return isOpenIn(WindowManager::GetCurrentWindowManager()) || isOpenIn(LoadingScene::GetWindowManager());
}

std::shared_ptr<ScriptLayer> CreateOwnWindow(int64_t windowId) {
  if (windowId == WINDOW_TYPE::LAYER_SCENE_TRIGGER) return std::make_shared<GuideLayer>();
  if (windowId == WINDOW_TYPE::LAYER_LOGIN) return std::make_shared<ScriptLayer>();
  return nullptr;
}

bool IsCovered(const WindowManager& manager) {
  // Windows shown by default belong to the scene and do not cover it. With no window open the
  // scene is uncovered.
  return !std::ranges::all_of(manager.GetOpenWindows(), &ScriptLayer::IsDefaultShow);
}

/// After the callback, unless that has opened another window meanwhile or the scene is gone.
void AnnounceUncoveredScene(const WindowManager& manager, std::weak_ptr<ScriptLayer> closed) {
  small::AfterCallback([&manager, closed = std::move(closed)] {
    const auto isClosedOne = [window = closed.lock()](const auto& held) { return held.second == window; };
    // ReleaseWindows empties the list, so a window that is no longer in it means that its scene
    // has been cleared.
    if (std::ranges::none_of(manager.m_WindowList, isClosedOne) || IsCovered(manager)) return;
    EventManager::PushEvent_Immiditly(Event::Make(EVENT_TYPE::e_event_close_view_back_first_scene_view));
  });
}

}  // namespace

void ScriptLayer::GoBack() {
  // A closed window has no manager, so going back twice does nothing more.
  if (manager_) manager_->CloseWindow(windowId_);
}

void ScriptLayer::AlignCenter() {
  const Size screen = engine::Screen::visibleSize();
  setPosition(screen.width / 2, screen.height / 2);
}

// The host's own windows come before the factory. A new object starts hidden; when none could be
// made nothing is stored, so the next call tries again.
std::shared_ptr<ScriptLayer> WindowManager::FindOrCreate(int64_t windowId) {
  if (const auto held = m_WindowList.find(windowId); held != m_WindowList.end()) return held->second;
  auto window = CreateOwnWindow(windowId);
  if (!window) window = small::Call("callbackOnCreateWindow", WindowFactory::callbackOnCreateWindow, windowId);
  if (!window) return nullptr;
  window->windowId_ = windowId;
  window->setVisible(false);
  return m_WindowList[windowId] = window;
}

std::shared_ptr<ScriptLayer> WindowManager::OpenWindow(int64_t windowId, const Event& event) {
  const auto window = FindOrCreate(windowId);
  if (!window) return nullptr;
  // Opening an open window again moves it to the top of its layer, and its callback runs once
  // more.
  std::erase(open_, windowId);
  open_.push_back(windowId);
  window->manager_ = this;
  window->setVisible(true);
  small::Protect("callbackOnOpenWindow", [&] { window->callbackOnOpenWindow(event); });
  return window;
}

void WindowManager::OpenDefaultWindow(int64_t windowId) {
  const auto window = FindOrCreate(windowId);
  if (!window) return;
  // Set before the opening, so that the callback already finds the window counted as part of the
  // scene.
  window->isDefaultShow_ = true;
  OpenWindow(windowId);
}

void WindowManager::ToggleWindow(int64_t windowId, const Event& event) {
  if (IsWindowShow(windowId))
    CloseWindow(windowId);
  else
    OpenWindow(windowId, event);
}

void WindowManager::CloseWindow(int64_t windowId) {
  // The id goes first, so a callback that closes the same window again ends here instead of
  // recursing.
  if (std::erase(open_, windowId) == 0) return;
  // A copy of the pointer, which keeps the window alive even if its callback releases all windows.
  const auto window = m_WindowList.at(windowId);
  window->manager_ = nullptr;
  window->setVisible(false);
  small::Protect("callbackOnCloseWindow", [&] { window->callbackOnCloseWindow(); });
  // Checked after the callback, which may have opened another window.
  if (!window->IsDefaultShow() && !IsCovered(*this)) AnnounceUncoveredScene(*this, window);
}

void WindowManager::ResetWindow() {
  // Highest first, from a copy. One that a callback has closed already is passed over by
  // CloseWindow, and one that a callback opens stays open.
  const auto windows = GetOpenWindows();
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    if (!(*window)->IsDefaultShow()) CloseWindow((*window)->GetWindowID());
  }
}

bool WindowManager::IsWindowShow(int64_t windowId) const { return std::ranges::find(open_, windowId) != open_.end(); }

std::shared_ptr<ScriptLayer> WindowManager::GetWindowByID(int64_t windowId) {
  const bool isOwn = windowId == WINDOW_TYPE::LAYER_LOGIN || windowId == WINDOW_TYPE::LAYER_SCENE_TRIGGER;
  // The host's own windows are made on demand, though not opened. Others are found only once
  // something has created them.
  return isOwn || m_WindowList.contains(windowId) ? FindOrCreate(windowId) : nullptr;
}

std::vector<std::shared_ptr<ScriptLayer>> WindowManager::GetOpenWindows() const {
  std::vector<std::shared_ptr<ScriptLayer>> windows;
  for (const int64_t id : open_) windows.push_back(m_WindowList.at(id));
  // The stable sort keeps the order of opening within a layer: A in layer 2, B in layer 1 and C in
  // layer 2, opened in that order, give B, A, C.
  std::stable_sort(windows.begin(), windows.end(),
                   [](const auto& one, const auto& other) { return one->GetZOrderLayer() < other->GetZOrderLayer(); });
  return windows;
}

void WindowManager::ReleaseWindows() {
  constexpr int mostRounds = 8;  // a window may open another as it closes, and two may do so to each other
  for (int round = 0; round < mostRounds && !open_.empty(); ++round) {
    const std::vector<int64_t> ids = open_;
    for (auto id = ids.rbegin(); id != ids.rend(); ++id) CloseWindow(*id);
  }
  // Windows still open after the last round get no closing callback, only the one for the release.
  open_.clear();
  // The list is emptied before the callbacks run, so they find none of the old windows in it.
  for (const auto& [id, window] : std::exchange(m_WindowList, {})) {
    window->manager_ = nullptr;
    small::Protect("callbackOnRelease", [&] { window->callbackOnRelease(); });
  }
}

std::vector<std::shared_ptr<ScriptLayer>> small::OpenWindows() {
  const WindowManager &current = WindowManager::GetCurrentWindowManager(), &loading = LoadingScene::GetWindowManager();
  auto windows = current.GetOpenWindows();
  // Windows of the loading scene lie above all others. When both managers are the same one, adding
  // them would list each window twice.
  if (&current != &loading) std::ranges::copy(loading.GetOpenWindows(), std::back_inserter(windows));
  return windows;
}

void small::ForEachOpenWindow(std::string_view callbackName, const std::function<void(ScriptLayer&)>& call) {
  for (const auto& window : OpenWindows()) {
    if (IsOpen(window)) Protect(callbackName, [&] { call(*window); });
  }
}

std::shared_ptr<ScriptLayer> small::BeginTouch(Point start) {
  const auto windows = OpenWindows();
  std::vector<engine::Node*> roots;
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) roots.push_back(window->get());
  // Listeners go before windows. When one takes the touch no window is asked, and the null result
  // tells EndTouch to inform listeners only.
  if (DispatchTouchToListeners(TouchPhase::Began, {start, start}, roots)) return nullptr;

  std::shared_ptr<ScriptLayer> taker;
  RunTurn("callbackOnTouchBegan", [&] {
    for (auto window = windows.rbegin(); window != windows.rend() && !taker; ++window) {
      // Asked from the top down until one accepts. An earlier window's callback may have closed
      // this one, hence the check.
      if (IsOpen(*window) && (*window)->TakesTouches() && (*window)->callbackOnTouchBegan({start, start}))
        taker = *window;
    }
  });
  return taker;
}

void small::EndTouch(const std::shared_ptr<ScriptLayer>& taker, const Touch& touch) {
  DispatchTouchToListeners(TouchPhase::Ended, touch);
  // A listener may just have closed the window that took the touch.
  if (taker && IsOpen(taker)) RunTurn("callbackOnTouchEnded", [&] { taker->callbackOnTouchEnded(touch); });
}

void small::TouchScreen(Point position) { EndTouch(BeginTouch(position), {position, position}); }
void small::TouchOutside() { TouchScreen({1, 1}); }

bool small::PressBackKey() {
  const auto windows = OpenWindows();
  const auto top = std::find_if(windows.rbegin(), windows.rend(), [](const auto& window) {
    return window->AcceptsBackKey() && !window->IsDefaultShow();
  });
  if (top == windows.rend()) return false;
  // The result is true even if the window's own GoBack leaves it open.
  RunTurn("GoBack", [&] { (*top)->GoBack(); });
  return true;
}

}  // namespace host
