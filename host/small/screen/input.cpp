/*
 * Plays the part of the player's finger and keyboard by calling the callbacks that the game layer
 * has set on nodes. Each input runs as one turn through RunTurn(), and those aimed at a single
 * node pass InputTurn() first, which refuses hidden nodes. Any callback may remove or destroy
 * nodes, so the steps between two calls check again what is still there. A touch is the one input
 * that leaves state behind: its takers stay in currentTouch from its beginning to its end.
 */
#include "host/small/screen/input.h"
#include <utility>
#include "host/small/runtime.h"
#include "host/small/screen/node_state.h"
#include "host/small/screen/node_tree.h"
#include "host/small/screen/touch.h"
#include "host/utf8.h"

namespace host::small {
namespace {

using engine::EditBox;
using engine::Node;
using engine::TouchListener;

/// Runs a turn in which the node is held, unless it cannot be seen.
bool InputTurn(std::string_view name, Node& node, const std::function<bool()>& input) {
  bool isTaken = false;
  if (IsShown(node)) {
    RunTurn(name, [&] {
      // A handler may drop the last other reference to the node, which the rest of the input still
      // uses.
      const auto held = node.shared_from_this();
      isTaken = input();
    });
  }
  return isTaken;
}

/// For an input of several calls. Once a handler has taken the node out of its tree, whoever set its callbacks may be
/// gone, too.
class Presence {
 public:
  explicit Presence(const Node& node) : node_(node), hadParent_(node.getParent() != nullptr) {}
  // A node that had no parent to begin with counts as present throughout, as its missing parent
  // tells nothing. The node itself must outlive this object, which InputTurn() sees to.
  explicit operator bool() const { return !hadParent_ || node_.getParent(); }

 private:
  const Node& node_;
  bool hadParent_;
};

// Buttons

std::shared_ptr<NEAnimNode> FindOrGrowButton(NEAnimNode& node, std::string_view type, int64_t id) {
  const std::string idText = std::to_string(id);
  for (const auto& child : node.getChildren()) {
    auto button = std::dynamic_pointer_cast<NEAnimNode>(child);
    // A second press finds the button that the first one grew, so state kept on it carries over.
    if (button && button->buttonType == type && button->buttonID == idText) return button;
  }
  auto button = std::make_shared<NEAnimNode>();
  button->buttonType = type;
  button->buttonID = idText;
  button->setContentSize(node.getContentSize());
  node.addChild(button);
  return button;
}

/// Null for a button that does not answer.
NEAnimNode* ReceiverOf(NEAnimNode& button) {
  NEAnimNode* receiver = nullptr;
  // The walk goes on to the root even after a receiver is found, because a hidden or disabled node
  // further up still silences the button.
  for (Node* above = &button; above; above = above->getParent()) {
    auto* layout = dynamic_cast<NEAnimNode*>(above);
    if (!above->isVisible() || (layout && !layout->isEnabled())) return nullptr;
    if (!receiver && layout && layout->callbackButton) receiver = layout;
  }
  return receiver;
}

/// The events of one movement of the finger. They all go to the same receiver, as long as that lives.
bool Deliver(NEAnimNode& button, std::initializer_list<NEButtonEvent> events) {
  NEAnimNode* receiver = ReceiverOf(button);
  if (!receiver) return false;
  // The first event's handler may destroy the receiver. The weak pointer then skips the remaining
  // events, and the lock keeps the receiver alive during each call. The result is true all the
  // same, since there was a receiver.
  const auto life = receiver->weak_from_this();
  for (const NEButtonEvent event : events) {
    if (const auto held = life.lock()) Call("callbackButton", receiver->callbackButton, button, event);
  }
  return true;
}

// Typing

bool IsOnKeyboard(char32_t character, int64_t inputMode) {
  // Has no minus sign: "-1.5" arrives as "1.5".
  if (inputMode == EditBox::inputDecimal) return (character >= '0' && character <= '9') || character == '.';
  return inputMode != EditBox::inputSingleLine || character != '\n';
}

void Type(EditBox& box, std::string_view typed) {
  const Presence isThere(box);
  Call("onBegin", box.onBegin);
  if (!isThere) return;
  std::string text;
  // The limit counts characters, not bytes, and 0 or less means no limit. Characters that the
  // keyboard lacks use up none of it: "1a23.4" in a decimal box of length 3 becomes "123".
  for (int64_t length = 0; !typed.empty() && (box.getMaxLength() <= 0 || length < box.getMaxLength());) {
    const std::string_view before = typed;
    if (!IsOnKeyboard(utf8::TakeCharacter(typed), box.getInputMode())) continue;
    // TakeCharacter() has shortened `typed` from the front, so the difference in size is the bytes
    // of this one character.
    text += before.substr(0, before.size() - typed.size());
    ++length;
  }
  // Set before the callback, so that a handler that reads the box finds the new text.
  box.setText(text);
  Call("onChanged", box.onChanged, text);
}

// Lists

bool Drag(GUIScrollSlider& list, double distance) {
  if (!list.isEnabled()) return false;
  // A list without this callback may scroll; one with it is asked on every drag.
  if (list.callbackSliderCanScroll && !Call("callbackSliderCanScroll", list.callbackSliderCanScroll, list))
    return false;
  const Presence isThere(list);
  Call("callbackSliderIsScrollingByTouch", list.callbackSliderIsScrollingByTouch, list);
  // The handler above may have taken the list away, and then the offset stays as it was although
  // the drag counts as done.
  if (isThere) list.setScrollOffset(list.getScrollOffset() + distance);
  return true;
}

void Release(GUIScrollSlider& list) {
  if (list.isEnabled()) Call("callbackSliderTouchEnd", list.callbackSliderTouchEnd, list);
}

// Touches

struct Listening {
  // Weak, so that a touch keeps neither a removed node nor its listener alive.
  std::weak_ptr<Node> node;
  std::weak_ptr<TouchListener> listener;
};
struct CurrentTouch {
  std::vector<Listening> takers;
  bool isSwallowed = false;
};
// There is one touch at a time. A new one replaces it, and the takers of the old one hear of no
// end.
CurrentTouch& currentTouch = NewState<CurrentTouch>();

/// From front to back. Children of a negative z-order lie behind their parent.
void CollectListeners(Node& node, std::vector<Listening>& found) {
  if (!node.isVisible()) return;
  const auto& children = node.getChildren();
  auto child = children.rbegin();
  // Relies on getChildren() being sorted by z-order. Read backwards, children of 2, 0 and -1 give
  // the order 2, 0, the node itself, -1.
  for (; child != children.rend() && (*child)->getZOrder() >= 0; ++child) CollectListeners(**child, found);
  for (const auto& listener : Node::State::Of(node).touchListeners) found.push_back({node.weak_from_this(), listener});
  for (; child != children.rend(); ++child) CollectListeners(**child, found);
}

bool OfferTouch(const Touch& touch, const std::vector<Node*>& roots) {
  currentTouch = {};
  // The whole list is made before the first call, as handlers may change the tree that it is read
  // from.
  std::vector<Listening> candidates;
  for (Node* root : roots) CollectListeners(*root, candidates);
  for (const Listening& candidate : candidates) {
    const auto node = candidate.node.lock();
    const auto listener = candidate.listener.lock();
    // A candidate that an earlier handler has destroyed is passed over, as is one that declines
    // the touch.
    if (!node || !listener || !Call("onBegan", listener->onBegan, touch)) continue;
    currentTouch.takers.push_back(candidate);
    currentTouch.isSwallowed = listener->isSwallowing();
    // Takers that do not swallow let the touch through to those behind them, so several may have
    // it; a swallowing one is the last.
    if (currentTouch.isSwallowed) break;
  }
  return currentTouch.isSwallowed;
}

bool ContinueTouch(const Touch& touch, bool ends) {
  // The loop works on its own list, and at the end of a touch currentTouch is empty before the
  // first handler runs.
  const CurrentTouch current = ends ? std::exchange(currentTouch, {}) : currentTouch;
  for (const Listening& taker : current.takers) {
    const auto node = taker.node.lock();
    const auto listener = taker.listener.lock();
    if (node && listener) Call(ends ? "onEnded" : "onMoved", ends ? listener->onEnded : listener->onMoved, touch);
  }
  return current.isSwallowed;
}

}  // namespace

bool PressButton(NEAnimNode& node, std::string_view type, int64_t id) {
  using enum NEButtonEvent;
  return InputTurn("a button", node, [&] {
    const auto button = FindOrGrowButton(node, type, id);
    button->touchLocation = MiddleOf(*button);
    if (!Deliver(*button, {NEButtonEventTouchDown})) return false;
    // Looks for the receiver anew, because the handler of TouchDown may have hidden or disabled
    // something. The press counts as taken even if nobody hears the release.
    Deliver(*button, {NEButtonEventTouchUpInside, NEButtonEventClick});
    return true;
  });
}

bool SendButtonEvent(NEAnimNode& node, std::string_view type, int64_t id, NEButtonEvent event, Point location) {
  return InputTurn("a button", node, [&] {
    const auto button = FindOrGrowButton(node, type, id);
    button->touchLocation = location;
    return Deliver(*button, {event});
  });
}

bool TypeText(EditBox& box, std::string_view text) {
  return InputTurn("typing", box, [&] {
    // Covers onBegin and onChanged together: if either takes the box out of its tree, return is
    // not pressed.
    const Presence isThere(box);
    Type(box, text);
    if (isThere) Call("onReturn", box.onReturn);
    return true;
  });
}

bool StartTyping(EditBox& box, std::string_view text) {
  return InputTurn("typing", box, [&] {
    Type(box, text);
    return true;
  });
}

bool PressReturn(EditBox& box) {
  return InputTurn("typing", box, [&] {
    Call("onReturn", box.onReturn);
    return true;
  });
}

bool ScrollList(GUIScrollSlider& list, double distance) {
  return InputTurn("scrolling", list, [&] {
    const Presence isThere(list);
    const bool hasScrolled = Drag(list, distance);
    // The finger lifts even when the drag was refused, so an enabled list hears of the end in both
    // cases.
    if (isThere) Release(list);
    return hasScrolled;
  });
}

bool DragList(GUIScrollSlider& list, double distance) {
  return InputTurn("scrolling", list, [&] { return Drag(list, distance); });
}

void ReleaseList(GUIScrollSlider& list) {
  InputTurn("scrolling", list, [&] {
    Release(list);
    return true;
  });
}

bool FinishVideo(engine::VideoPlayer& player, int64_t code) {
  if (player.getFile().empty()) return false;
  return InputTurn("a video", player, [&] {
    Call("onEvent", player.onEvent, code);
    return true;
  });
}

bool DispatchTouchToListeners(TouchPhase phase, const Touch& touch, const std::vector<Node*>& roots) {
  bool isSwallowed = false;
  RunTurn("a touch", [&] {
    isSwallowed =
        phase == TouchPhase::Began ? OfferTouch(touch, roots) : ContinueTouch(touch, phase == TouchPhase::Ended);
  });
  return isSwallowed;
}

}  // namespace host::small
