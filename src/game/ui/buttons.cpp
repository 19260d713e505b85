#include "ui/buttons.h"
#include "core/guard.h"
#include "core/stringutils.h"
#include "host/anim_node.h"
#include "ui/window.h"

namespace game {
namespace {

struct Handler {
  std::string type;
  ButtonOwner owner;
  OnTap run;
  Gesture gesture;

  bool IsOrphan() const { return owner && owner->expired(); }
  bool Answers(std::string_view touched, Gesture how) const {
    return (type == touched || type == anyButton) && gesture == how && !IsOrphan();
  }
  const Screen* Owner() const { return owner && !owner->expired() ? *owner->lock() : nullptr; }
};

/// A node's callbackButton.
struct ButtonTable {
  host::NEAnimNode* node;
  std::vector<Handler> handlers = {};  // the newest last

  void operator()(host::NEAnimNode& button, host::NEButtonEvent event) const;
};

const ButtonTable* TableOf(const host::engine::Node& node) {
  const auto* layout = dynamic_cast<const host::NEAnimNode*>(&node);
  return layout ? layout->callbackButton.target<ButtonTable>() : nullptr;
}

/// A copy, as what it does may replace it.
std::optional<Handler> FindHandler(const host::engine::Node* node, std::string_view type, Gesture gesture) {
  for (; node; node = node->getParent()) {
    const ButtonTable* table = TableOf(*node);
    if (!table) continue;
    const auto found = std::find_if(table->handlers.rbegin(), table->handlers.rend(),
                                    [&](const Handler& handler) { return handler.Answers(type, gesture); });
    if (found != table->handlers.rend()) return *found;
  }
  return std::nullopt;
}

std::vector<Gesture> GesturesOf(host::NEButtonEvent event) {
  using enum host::NEButtonEvent;
  switch (event) {
    case NEButtonEventClick: return {Gesture::Tap};
    case NEButtonEventTouchDown: return {Gesture::Hold, Gesture::Press};
    case NEButtonEventDragInside:
    case NEButtonEventDragOutside: return {Gesture::Drag};
    case NEButtonEventDragExit: return {Gesture::Exit};
    case NEButtonEventDragEnter: return {Gesture::Enter};
    case NEButtonEventTouchUpInside: return {Gesture::Release};
    case NEButtonEventTouchUpOutside: return {Gesture::Release, Gesture::SlipOff};
  }
  return {};
}

/// The tutorial keeps what begins something from other buttons than its own, but never what ends it.
bool IsAllowed(const Handler& handler, host::NEAnimNode& button) {
  if (handler.gesture == Gesture::Release || handler.gesture == Gesture::SlipOff) return true;
  return !handler.Owner() || handler.Owner()->AcceptsTap(View(button));
}

void Run(const Handler& handler, host::NEAnimNode& button) {
  RunGuarded(fmt::format("the button \"{}\"", handler.type), [&] {
    const Action tap = [&] { handler.run({.id = ToNumber(button.buttonID), .view = View(button)}); };
    if (handler.owner)
      Screen::RunIfOpen(*handler.owner, tap);
    else
      tap();
  });
}

constexpr std::string_view holdKey = "hold";

/// The wait belongs to the button, so it outlasts a drawing that sets the handlers anew.
void WaitForHold(const Handler& handler, host::NEAnimNode& button) {
  constexpr double holdSeconds = 0.6;
  const auto opening = handler.Owner() ? std::optional(handler.Owner()->Opening()) : std::nullopt;
  const auto held = [handler, opening, &button] {
    if (!opening || !opening->expired()) Run(handler, button);
  };
  button.scheduleOnce(held, holdSeconds, holdKey);
}

void ButtonTable::operator()(host::NEAnimNode& button, host::NEButtonEvent event) const {
  std::vector<Handler> found;  // all before the first runs, which may take this table away
  for (const Gesture gesture : GesturesOf(event)) {
    if (gesture == Gesture::Release) button.unschedule(holdKey);
    std::optional<Handler> handler = FindHandler(node, button.buttonType, gesture);
    if (handler && IsAllowed(*handler, button)) found.push_back(std::move(*handler));
  }
  for (const Handler& handler : found) {
    if (handler.gesture == Gesture::Hold)
      WaitForHold(handler, button);
    else
      Run(handler, button);
  }
}

void ClearBelow(host::engine::Node& node) {
  if (TableOf(node)) static_cast<host::NEAnimNode&>(node).callbackButton = nullptr;
  for (const auto& child : node.getChildren()) ClearBelow(*child);
}

}  // namespace

void SetButtonHandler(host::NEAnimNode& node, std::string_view type, ButtonOwner owner, OnTap run, Gesture gesture) {
  if (!TableOf(node)) node.callbackButton = ButtonTable{&node};
  std::vector<Handler>& handlers = node.callbackButton.target<ButtonTable>()->handlers;
  Handler added{std::string(type), std::move(owner), std::move(run), gesture};
  std::erase_if(handlers, [&](const Handler& old) {
    return old.IsOrphan() || (old.type == type && old.gesture == gesture && old.Owner() == added.Owner());
  });
  handlers.push_back(std::move(added));
}

bool HasButtonHandler(const host::NEAnimNode& node, std::string_view type, const Screen& owner, Gesture gesture) {
  const ButtonTable* table = TableOf(node);
  return table && std::ranges::any_of(table->handlers, [&](const Handler& handler) {
           return handler.type == type && handler.gesture == gesture && handler.Owner() == &owner;
         });
}

void ClearButtonHandlers(host::NEAnimNode& node) { ClearBelow(node); }

std::vector<std::string> GetButtonTypes(const host::NEAnimNode& node) {
  std::vector<std::string> types;
  const ButtonTable* table = TableOf(node);
  if (!table) return types;
  for (const Handler& handler : table->handlers) {
    const bool takesTaps = handler.gesture == Gesture::Tap && !handler.IsOrphan();
    if (takesTaps && std::ranges::count(types, handler.type) == 0) types.push_back(handler.type);
  }
  return types;
}

}  // namespace game
