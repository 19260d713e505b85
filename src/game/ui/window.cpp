/*
 * Ties pages and windows to the host's layer and keeps their callbacks from running after the
 * window has closed. A Screen works below one node and asks its window's layer for drawing;
 * WindowBase is itself a Screen, at the layer's root. Deferred callbacks carry Life(), a weak
 * handle, and RunIfOpen() drops them once the screen is gone or its opening is over. Handlers of
 * events and animation ends are entered once per screen, and a second one for the same thing
 * raises an error.
 */
#include "ui/window.h"
#include <utility>
#include "core/guard.h"
#include "host/event_classes.h"
#include "host/platform.h"
#include "host/widgets.h"
#include "ui/buttons.h"
#include "ui/guide_lock.h"
#include "ui/host_window.h"
#include "ui/motion.h"

namespace game {

// Screen

struct Screen::Ticker {
  std::weak_ptr<host::engine::Node> node;
  std::weak_ptr<const void> opening;
  std::function<bool(const View&)> run;
  // Set when its function returns false, or when EverySecond() puts another ticker in its place.
  bool hasEnded = false;

  bool IsOver() const { return hasEnded || node.expired() || opening.expired(); }
};

// Asks for no drawing, unlike the other two: WindowBase comes through here before its layer_ is
// set, and Redraw() needs that.
Screen::Screen(host::NEAnimNode& root, WindowBase& window) : View(root), window_(window) {}

Screen::Screen(WindowBase& window, std::string_view path) : Screen(window.Node(path), window) { Redraw(); }

Screen::Screen(WindowBase& window, std::string_view path, const char* layout)
    : Screen(window.Add(path, layout).Node(), window) {
  // Shared ownership, so that the node is still there for the destructor. It is also the sign that
  // this screen has added the layout itself.
  ownLayout_ = std::static_pointer_cast<host::NEAnimNode>(Node().shared_from_this());
  window.layer_->WatchAnimations(*ownLayout_);
  Redraw();
}

Screen::~Screen() {
  if (dragLayer_) dragLayer_->removeFromParent();
  if (!ownLayout_) return;
  // Others may still hold the node, so its callback is cut before it leaves the tree. A borrowed
  // node stays where it is.
  ownLayout_->callbackAnimEnd = nullptr;
  ownLayout_->removeFromParent();
}

void Screen::Redraw() {
  needsDrawing_ = true;
  window_.layer_->RequestDrawing();
}

Action Screen::ThenRedraw() {
  // Holds the weak handle and not the screen, so the action may be run after the screen is gone
  // and then does nothing.
  return [life = Life()] { RunIfOpen(life, [&] { (*life.lock())->Redraw(); }); };
}

std::weak_ptr<const void> Screen::Opening() const { return window_.layer_->opening_; }
std::shared_ptr<const void>& Screen::Typing() const { return window_.layer_->typing_; }

void Screen::RunIfOpen(const std::weak_ptr<Screen*>& life, const Action& run) {
  if (life.expired()) return;
  Screen& screen = **life.lock();
  const auto heldWindow = screen.window_.weak_from_this().lock();  // first, so that it goes after its page
  const auto heldScreen = screen.weak_from_this().lock();
  // Being alive is not enough, since the object can outlast its opening. The two holds above let
  // the action close the window without destroying the screen under its own feet.
  if (!screen.Opening().expired()) run();
}

bool Screen::AcceptsTap(const View& button) const {
  const auto focused = window_.focusLayer_ ? window_.focusLayer_->getFocusButtonNode() : nullptr;
  if (!focused) return true;
  // Climbs until it meets the focused node. Running out of parents means that the button lies
  // outside it, and the tap is refused.
  const host::engine::Node* node = &button.Node();  // a whole row can be focused, and its button lie deep in it
  while (node && node != focused.get()) node = node->getParent();
  return node != nullptr;
}

void Screen::RunLater(milliseconds delay, Action run) {
  // The host counts in seconds: 250 ms become 0.25.
  host::platform::delay(std::chrono::duration<double>(delay).count(),
                        Guarded("a delayed call", WhileOpen(std::move(run))));
}

void Screen::PlayThen(std::string_view path, std::string_view animation, Action run) {
  PlayToEnd(At(path), animation, WhileOpen(std::move(run)));
}

void Screen::EverySecond(const View& node, std::function<bool(const View&)> run) {
  // One ticker for each node. A new node gets the next free place, and a known one gives back the
  // place it has.
  const auto [place, isNew] = tickerPlaces_.try_emplace(&node.Node(), tickers_.size());
  if (isNew)
    tickers_.emplace_back();
  else
    tickers_[place->second]->hasEnded = true;
  tickers_[place->second] = std::make_shared<Ticker>(Ticker{node.Node().weak_from_this(), Opening(), std::move(run)});
}

void Screen::Tick() {
  for (const auto& ticker : std::vector(tickers_)) {  // a copy, as one may add or end another
    // Asked anew for each one, as an earlier ticker of this round may have ended it. It also
    // ensures that the lock below finds a node.
    if (ticker->IsOver()) continue;
    const auto node = std::static_pointer_cast<host::NEAnimNode>(ticker->node.lock());
    if (!Guarded("a countdown", std::ref(ticker->run))(View(*node))) ticker->hasEnded = true;
  }
  if (std::erase_if(tickers_, [](const auto& ticker) { return ticker->IsOver(); }) == 0) return;
  // Erasing shifts the places, so the map is built anew; if nothing was erased, it still fits.
  tickerPlaces_.clear();
  for (size_t place = 0; place < tickers_.size(); ++place) tickerPlaces_[tickers_[place]->node.lock().get()] = place;
}

void Screen::AddSpineTexture(std::string_view texture) { window_.layer_->spineTextureCache_.emplace(texture); }

void Screen::OnButton(std::string_view type, Action run) { OnButton(type, Gesture::Tap, std::move(run)); }
void Screen::OnButton(std::string_view type, OnTap run) { OnButton(type, Gesture::Tap, std::move(run)); }

void Screen::OnButton(std::string_view type, Gesture gesture, Action run) {
  OnButton(type, gesture, IgnoringButton(std::move(run)));
}

void Screen::OnButton(std::string_view type, Gesture gesture, OnTap run) {
  RequireNoButtonHandler(Node(), type, *this, gesture);
  SetButtonHandler(Node(), type, Life(), std::move(run), gesture);
}

void Screen::OnButton(std::string_view type, const ButtonIds& ids, OnTap run) {
  RequireNoButtonHandler(Node(), type, *this, Gesture::Tap);
  SetButtonHandler(Node(), type, Life(), std::move(run), Gesture::Tap, ids);
}

void Screen::Listen(EventId event, Listener run) {
  // An existing entry is not overwritten, so a second handler fails at once and does not silently
  // replace the first.
  if (!listeners_.emplace(event.number, std::move(run)).second) {
    throw std::logic_error(fmt::format("two handlers of event {}", event.number));
  }
}

void Screen::OnEvent(EventId event, Action run) {
  Listen(event, [run = std::move(run)](const host::Event&) { run(); });
}

void Screen::ClosesOn(std::string_view button) {
  OnButton(button, [this] { window_.GoBack(); });
}

void Screen::ClosesOn(EventId event) {
  OnEvent(event, [this] { window_.GoBack(); });
}

void Screen::RedrawOn(std::initializer_list<EventId> events) {
  // Takes the event's only place on this screen: an event listed here can have no OnEvent() of its
  // own.
  for (const EventId event : events) OnEvent(event, [this] { Redraw(); });
}

void Screen::OnAnimationEnd(std::string_view animation, Action run) {
  if (!animationEnds_.emplace(animation, std::move(run)).second) {
    throw std::logic_error(fmt::format("two handlers of the animation \"{}\"", animation));
  }
}

void Screen::OnAnimationCue(std::string_view path, std::function<void(std::string_view)> run) {
  host::NEAnimNode& node = Node(path);
  node.callbackAnimEvent =
      Guarded("a cue of an animation", [life = Life(), &node, run = std::move(run)](
                                           host::NEAnimNode& playing, std::string_view, std::string_view value) {
        // Cues that come from another node are ignored. The captured node is only compared by
        // address, never read.
        if (&playing == &node) RunIfOpen(life, [&] { run(value); });
      });
}

// WindowBase

WindowBase::WindowBase(const char* layout) : WindowBase(std::make_shared<HostWindow>(layout)) {}

// The base is built before the member, so the layer is still in the parameter when its root is
// read, and is moved only then.
WindowBase::WindowBase(std::shared_ptr<HostWindow> layer) : Screen(*layer->root, *this), layer_(std::move(layer)) {
  layer_->window_ = this;
}

// The root may outlast the window, and must not call back into it.
WindowBase::~WindowBase() { layer_->root->callbackAnimEnd = nullptr; }

void WindowBase::GoBack() {
  // Does nothing while the opening animation plays. The qualified call runs ScriptLayer's own
  // version, past any override.
  if (!IsOpening()) layer_->ScriptLayer::GoBack();
}

WindowId WindowBase::OnGetWindowType() const { return layer_->id_; }

void WindowBase::PlayOpening(std::string_view animation) {
  // Remembered until the animation ends, since IsOpening() compares this name with what is
  // playing.
  layer_->openingAnimation_ = animation;
  PlayThen("", animation, [this] { layer_->openingAnimation_.clear(); });
}

bool WindowBase::IsOpening() const {
  // The end of an animation that another has replaced never comes.
  return !layer_->openingAnimation_.empty() && Node().getAnimation().name == layer_->openingAnimation_;
}

void WindowBase::CloseAfter(Action last) {
  if (IsOpening()) return;
  RunIfOpen(Life(), [&] {
    // Taken before the last action runs: if that closes the window itself, the opening has expired
    // and nothing is closed twice.
    const auto opening = Opening();
    // The flag is set before the action runs, so a second call, even from within the action, does
    // not run it again.
    if (!std::exchange(layer_->isLeaving_, true) && last) layer_->Guard(last);
    // Qualified, so that an override of GoBack() that calls CloseAfter() is not entered again.
    if (!opening.expired()) WindowBase::GoBack();
  });
}

void WindowBase::TakeGuideFocus(const View& button) {
  // If the guide's layer is not there, this is null and AcceptsTap() lets every button through.
  focusLayer_ = std::static_pointer_cast<host::GuideLayer>(
      host::WindowManager::GetCurrentWindowManager().GetWindowByID(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
  PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = button.Node().shared_from_this()});
}

bool WindowBase::IsGuideFocused() const { return focusLayer_ && focusLayer_->getFocusButtonNode(); }

bool WindowBase::ReleaseGuideFocus(bool locksScreen) {
  // Forgotten first, so AcceptsTap() no longer limits the taps. The button is read before the
  // focus is cleaned, as it may have to be pointed at again.
  const auto guide = std::exchange(focusLayer_, nullptr);
  const auto button = guide ? guide->getFocusButtonNode() : nullptr;
  if (!button) return false;
  guide->cleanFocusState();
  // Held weakly: a button that has gone by then is not pointed at.
  const Action pointAgain = WhileOpen([this, weak = std::weak_ptr(button)] {
    if (const auto node = std::dynamic_pointer_cast<host::NEAnimNode>(weak.lock())) TakeGuideFocus(View(*node));
  });
  if (locksScreen) LockScreenForGuide(guide, pointAgain);
  return true;
}

void WindowBase::SetZOrderLayer(int64_t layer) { layer_->SetZOrderLayer(layer); }
void WindowBase::SetNeedMask(bool mask) { layer_->SetNeedMask(mask); }
void WindowBase::SetAcceptBackKey(bool accept) { layer_->SetAcceptBackKey(accept); }
void WindowBase::SetCloseableMask(bool closeable) { layer_->closeableMask_ = closeable; }
void WindowBase::LetTouchesThrough() {
  layer_->letsTouchesThrough_ = true;
  SetAcceptBackKey(false);
}
void WindowBase::LeaveHudAlone() { layer_->leavesHudAlone_ = true; }

void WindowBase::HidesWithHud(std::function<bool()> unless) {
  // Scheduled at the node, not by RunLater: a window that is opened anew meanwhile is still to be hidden.
  static constexpr std::string_view key = "hide with the HUD";
  OnEvent(EVENT_TYPE::e_event_type_hide_hud_ui, [this, unless] {
    constexpr double momentSeconds = 0.01;
    // The condition is asked at each event, not once when the window is built.
    if (!unless || !unless()) Node().scheduleOnce([&root = Node()] { root.setVisible(false); }, momentSeconds, key);
  });
  OnEvent(EVENT_TYPE::e_event_type_show_hud_ui, [this, unless] {
    if (unless && unless()) return;
    // A hiding that is still pending would otherwise follow the showing and win.
    Node().unschedule(key);
    Show("", true);
  });
}

void WindowBase::SetClickBoundBoxSizeCenter(double width, double height, Offset shift) {
  const Offset center = GetScreenCenter();
  // Around a centre of (960, 540), a box of 400 by 200 with a shift of (0, 50) has its corner at
  // (760, 490).
  layer_->clickBoundBox_ = {center.x + shift.x - width / 2, center.y + shift.y - height / 2, width, height};
}

void WindowBase::SetClickBoundBox(const View& inside) {
  const Offset corner = inside.OnScreen();
  const Size size = inside.SizeOf();
  // A copy of the present place and size: when the view moves or grows, the box must be set again.
  layer_->clickBoundBox_ = {corner.x, corner.y, size.width, size.height};
}

void WindowBase::SetClickBoundBoxEmpty() { layer_->clickBoundBox_ = {}; }

bool WindowBase::IsInClickBoundBox(Offset position) const {
  return host::RectUtils::containsPoint(layer_->clickBoundBox_, {position.x, position.y});
}

void WindowBase::SetClickBoundBoxDebugDraw(bool show) {
  constexpr uint32_t translucentGreen = 0x00FF0072;
  constexpr int64_t aboveEverything = 1000;
  auto& overlay = layer_->clickBoxOverlay_;
  // Hiding what was never shown creates no overlay.
  if (!overlay && !show) return;
  if (!overlay) layer_->addChild(overlay = host::engine::ColorLayer::create(translucentGreen, {}), aboveEverything);
  const host::Rect& box = layer_->clickBoundBox_;
  // The box is in screen coordinates, but a child is placed in those of its layer. The overlay
  // does not follow later changes of the box until this is called again.
  const host::Point corner = layer_->convertToNodeSpace({box.x, box.y});
  overlay->setContentSize(box.width, box.height);
  overlay->setPosition(corner.x, corner.y);
  overlay->setVisible(show);
}

}  // namespace game
