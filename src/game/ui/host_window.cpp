/*
 * Connects a window with the host: it receives opening, closing, touches, events and updates, and
 * passes them on to the window, its parts and its page. Calls into them run under Guard, so a
 * failure in one does not stop the others. The token opening_ stands for the current opening; code
 * that calls a screen checks it afterwards, as that call may have closed or reopened the window.
 * Drawing is collected by RequestDrawing and done in rounds by Draw.
 */
#include "ui/host_window.h"
#include <utility>
#include "core/among.h"
#include "core/guard.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "ui/buttons.h"
#include "ui/full_screen.h"
#include "ui/guide_lock.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

host::Rect DefaultClickBoundBox() {
  constexpr double width = 470, height = 300, shiftLeft = 5;
  const Offset center = GetScreenCenter();
  // The box reaches 240 to the left of the centre and 230 to the right, and 150 up and down.
  return {center.x - width / 2 - shiftLeft, center.y - height / 2, width, height};
}

}  // namespace

HostWindow::HostWindow(const char* layout) : clickBoundBox_(DefaultClickBoundBox()) {
  root = host::NEAnimNode::createNodeFromFile(layout);
  addChild(root);
  WatchAnimations(*root);
  LogUnansweredTaps(*root);
  AlignCenter();
  SetAcceptBackKey(true);
}

std::shared_ptr<host::ScriptLayer> HostWindow::Adopt(const std::shared_ptr<WindowBase>& window, WindowId id,
                                                     bool fillsScene) {
  HostWindow& layer = *window->layer_;
  layer.id_ = id;
  layer.name_ = fmt::format("window {}", static_cast<int>(id));
  layer.fillsScene_ = fillsScene;
  if (fillsScene) {
    layer.SetAcceptBackKey(false);
    layer.PlaceInScene();
  }
  // The pointer shares the window's ownership but points at its layer, so holding the layer keeps
  // the window alive.
  return {window, &layer};
}

bool HostWindow::Guard(const Action& work) const {
  // Keeps the window alive until the work is done, even if the work drops the last other
  // reference.
  const auto held = window_->weak_from_this().lock();
  return RunGuarded(name_, work);
}

void HostWindow::ForEachScreen(const std::function<void(Screen&)>& call) {
  const auto visit = [&](const std::weak_ptr<Screen*>& life) {
    RunGuarded(name_, [&] { Screen::RunIfOpen(life, [&] { call(**life.lock()); }); });
  };
  Guard([&] {
    visit(window_->Life());
    std::vector<std::weak_ptr<Screen*>> parts;  // listed first, as one may remove itself or another
    for (const auto& part : window_->parts) parts.push_back(part->Life());
    for (const auto& part : parts) visit(part);
    // Looked up after the parts have run, so a page that one of them has replaced is visited as it
    // is now.
    if (window_->page) visit(window_->page->Life());
  });
}

void HostWindow::GoBack() {
  Guard([this] { window_->GoBack(); });
}

void HostWindow::callbackOnOpenWindow(const host::Event& event) {
  Guard([&] {
    // Only this weak reference is kept here, so it expires when OnOpen closes the window or opens
    // it again.
    const auto opening = std::weak_ptr(opening_ = std::make_shared<const bool>());
    isLeaving_ = false;
    openingAnimation_.clear();
    typing_.reset();
    // The tutorial goes on pointing at a HUD that is opened again, and lets no other button of it act.
    if (!letsTouchesThrough_) window_->focusLayer_.reset();
    lastSecond_ = timeutils::Now().count();
    const bool hasOpened = Guard([&] {
      window_->TakeParams(event);
      if (!fillsScene_ && !letsTouchesThrough_) {
        OpenTouch();
        SetNeedHide(false);
        HideHudBehind(*window_);
      }
      window_->OnOpen();
    });
    // Closed or opened anew meanwhile: drawing or going back would now hit the wrong opening.
    if (opening.expired()) return;
    if (!hasOpened) return ScriptLayer::GoBack();  // or it would stand there with what the last opening has left
    window_->needsDrawing_ = true;
    Draw();  // now, as whoever has opened it may point at one of its nodes next
  });
}

void HostWindow::callbackOnCloseWindow() {
  Guard([this] {
    // Dropped before OnClose, so that a redraw asked for in there is ignored.
    opening_.reset();
    // Has a guard of its own, so that the page, the textures and the HUD are still dealt with when
    // OnClose fails.
    Guard([this] { window_->OnClose(); });
    if (opening_) return;  // it has opened the window anew, and what is there now belongs to that opening
    window_->page.reset();
    for (const std::string& texture : std::exchange(spineTextureCache_, {})) {
      host::engine::TextureCache::removeTexture(texture);
    }
    if (!fillsScene_ && !leavesHudAlone_) ShowHudAfter(*window_);
  });
}

bool HostWindow::callbackOnTouchBegan(const host::Touch& touch) {
  if (letsTouchesThrough_) return false;
  // Stays true if OnTouchBegan fails, and the touch does not fall through to what lies behind.
  bool isTaken = true;
  if (!fillsScene_) Guard([&] { isTaken = window_->OnTouchBegan({touch.startLocation.x, touch.startLocation.y}); });
  return isTaken;
}

void HostWindow::callbackOnTouchEnded(const host::Touch& touch) {
  if (!closeableMask_ || fillsScene_ || typing_) return;
  // The start of the touch decides: a drag from inside the box to the outside closes nothing.
  if (!host::RectUtils::containsPoint(clickBoundBox_, touch.startLocation)) GoBack();
}

bool HostWindow::callbackDoEvent(const host::Event& event) {
  Guard([&] {
    FollowGuide(event);
    ForEachScreen([&](Screen& screen) {
      const auto listener = screen.listeners_.find(event.GetEvent());
      if (listener != screen.listeners_.end()) listener->second(event);
    });
    if (event.m_Event != loadingQueueFinished.number) return;
    ForEachScreen([](Screen& screen) { screen.Fetch(); });
    // A listener or a Fetch may have closed the window.
    if (!opening_) return;
    // The window's own flag makes Draw update its parts and page as well.
    window_->needsDrawing_ = true;
    KeepListsInPlace(*window_, [this] { Draw(); });
  });
  return true;
}

void HostWindow::FollowGuide(const host::Event& event) {
  constexpr EventId requestFailed = EVENT_TYPE::e_event_type_request_msg_error,
                    drawFailed = EVENT_TYPE::e_event_type_hero_recruit_error;
  const bool isOver = event.Is(host::EVENT_TYPE::e_event_trigger_action_guide_end);
  if (isOver) {
    window_->focusLayer_.reset();
    FreeHeldLists(*window_);
  }
  if (isOver || event.Is(host::EVENT_TYPE::e_event_type_skip_guide)) EndGuideLocks();
  if (event.m_Event == requestFailed.number || event.m_Event == drawFailed.number) OnRequestOfGuideFailed();
  if (fillsScene_ || !event.Is(host::event_trigger_action_focus_ui_node::event)) return;
  const auto focus = ReadEvent<host::event_trigger_action_focus_ui_node>(event);
  // The event names one window by its type, and the others ignore it.
  if (focus.m_windowId != callbackGetWindowType()) return;
  if (host::NEAnimNode* node = root->getNodeByName(focus.m_nodePathName)) {
    PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = node->shared_from_this()});
  }
}

void HostWindow::callbackOnUpdate(double elapsed) {
  const int64_t second = timeutils::Now().count();
  // Compares whole seconds: updates at 10, 10 and 13 give one tick at 13, not three. Opening sets
  // lastSecond_, so the first tick waits for the next second.
  const bool isNewSecond = std::exchange(lastSecond_, second) != second;
  ForEachScreen([&](Screen& screen) {
    screen.OnUpdate(elapsed);
    if (!isNewSecond || !opening_) return;
    screen.Tick();
    if (opening_) screen.OnSecond();
  });
}

void HostWindow::WatchAnimations(host::NEAnimNode& layout) {
  layout.callbackAnimEnd = [this, &layout](host::NEAnimNode& node, std::string_view animation) {
    // The thousands of figures on a map report here, too, and nobody waits for them.
    const auto awaits = [&](const auto& screen) { return screen && screen->animationEnds_.contains(animation); };
    // A cheap test before ForEachScreen, which copies the list of parts and guards each call.
    if (!awaits(window_) && !awaits(window_->page) && std::ranges::none_of(window_->parts, awaits)) return;
    ForEachScreen([&](Screen& screen) {
      // Every layout above the node is told, and only the screen's own passes it on.
      const host::NEAnimNode* own = screen.ownLayout_ ? screen.ownLayout_.get() : root.get();
      const auto handler = screen.animationEnds_.find(animation);
      if (own == &layout && &screen.Node() == &node && handler != screen.animationEnds_.end()) handler->second();
    });
  };
}

void HostWindow::RequestDrawing() {
  // The flag is only set while the window is open. Further requests before the drawing join the
  // one under way.
  if (!opening_ || std::exchange(isDrawingRequested_, true)) return;
  AtCallbackEnd("drawing", [this, window = window_->weak_from_this()] {
    // The window may be gone by the end of the callback. If not, it is held while it draws.
    if (const auto held = window.lock()) Draw();
  });
}

void HostWindow::Draw() {
  constexpr int mostRounds = 4;
  isDrawingRequested_ = true;  // what is asked for meanwhile is the next round's
  Guard([&] {
    for (int round = 0; round < mostRounds && NeedsDrawing(); ++round) {
      // Read before the loop, as the window is visited first and its flag is cleared there, before
      // the parts and the page are reached.
      const bool isAllDrawn = window_->needsDrawing_;
      ForEachScreen([&](Screen& screen) {
        // The flag is cleared before UpdateUI, so a redraw asked for in there survives into the
        // next round. It also stands left of the ||, or it would stay set when all are drawn.
        if (std::exchange(screen.needsDrawing_, false) || isAllDrawn) screen.UpdateUI();
      });
    }
    isDrawingRequested_ = false;
    if (!NeedsDrawing()) return;
    // After four rounds the leftover flags are cleared, so that the next request starts afresh
    // instead of inheriting this loop.
    ForEachScreen([](Screen& screen) { screen.needsDrawing_ = false; });
    throw std::logic_error("every drawing asks for another");
  });
}

bool HostWindow::NeedsDrawing() {
  bool isNeeded = false;
  // Goes through ForEachScreen, so a screen that is no longer open cannot ask for a round.
  ForEachScreen([&](Screen& screen) { isNeeded |= screen.needsDrawing_; });
  return isNeeded;
}

}  // namespace game
