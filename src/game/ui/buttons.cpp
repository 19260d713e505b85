/*
 * Routes button events to handlers kept in tables, each of which is itself the callbackButton of a
 * layout node. A table that receives an event searches from its node upwards, at each node first
 * in the cells that the button's id may mean and then among the node's own handlers. What it finds
 * is copied, checked against the owning screen and run, or put off by a timer for a hold. Owners
 * are held weakly, so handlers whose screen is gone are passed over until a later registration at
 * the node removes them. The same tables also tell other code which buttons would be answered.
 */
#include "ui/buttons.h"
#include "core/among.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "host/windows.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

struct Handler {
  std::string type;
  // Without a value the handler belongs to no screen and is never an orphan.
  ButtonOwner owner;
  OnTap run;
  Gesture gesture;
  std::optional<ButtonIds> ids;
  bool isListed = true;  // by GetButtons

  bool IsOrphan() const { return owner && owner->expired(); }
  // With first 4 and count 2 it knows 4 and 5. A handler without ids knows none, though it answers
  // any.
  bool Knows(int64_t id) const { return ids && id >= ids->first && id < ids->first + ids->count; }
  bool Answers(const host::NEAnimNode& button, Gesture how) const {
    return (type == button.buttonType || type == anyButton) && gesture == how && !IsOrphan() &&
           (!ids || Knows(ToNumber(button.buttonID)));
  }
  // Compares only whether both have ids, not which: a new range displaces the owner's former
  // range, while a handler for any id stays beside it.
  bool Replaces(const Handler& old) const {
    return old.type == type && old.gesture == gesture && old.Owner() == Owner() && !old.ids == !ids;
  }
  const Screen* Owner() const { return owner && !owner->expired() ? *owner->lock() : nullptr; }
};

struct Cell {
  int64_t number;
  // Weak, so that the table keeps no cell alive. The searches pass over one that is gone.
  std::weak_ptr<host::engine::Node> node;
};

/// A node's callbackButton.
struct ButtonTable {
  host::NEAnimNode* node;
  std::vector<Handler> handlers = {};  // the newest last
  std::vector<Cell> cells = {};

  void operator()(host::NEAnimNode& button, host::NEButtonEvent event) const;
};

// Null for a node that is no layout, and for a layout whose callback is of another kind.
const ButtonTable* TableOf(const host::engine::Node& node) {
  const auto* layout = dynamic_cast<const host::NEAnimNode*>(&node);
  return layout ? layout->callbackButton.target<ButtonTable>() : nullptr;
}

// Overwrites a callback of another kind. The reference lasts only until callbackButton is set
// again.
ButtonTable& EditTable(host::NEAnimNode& node) {
  if (!TableOf(node)) node.callbackButton = ButtonTable{&node};
  return *node.callbackButton.target<ButtonTable>();
}

// A node lies within itself. If outer is null, as from an expired cell, the climb runs off the top
// and the answer is no.
bool IsWithin(const host::engine::Node* node, const host::engine::Node* outer) {
  while (node && node != outer) node = node->getParent();
  return node != nullptr;
}

// The node and all between it and outer must be visible, but outer itself is not checked. A null
// node gives false as long as outer is not null.
bool IsShownIn(const host::engine::Node* node, const host::engine::Node* outer) {
  while (node && node != outer && node->isVisible()) node = node->getParent();
  return node == outer;
}

/// The newest handler there, but one that knows the id comes before one that takes any.
const Handler* FindAt(const ButtonTable& table, const host::NEAnimNode& button, Gesture gesture) {
  const Handler* found = nullptr;
  for (const Handler& handler : table.handlers) {
    // If an older handler knows ids 1 to 3 and a newer one takes any, a button with id 2 goes to
    // the older and one with id 5 to the newer.
    if (handler.Answers(button, gesture) && (!found || handler.ids || !found->ids)) found = &handler;
  }
  return found;
}

/// Not in the cells of a cell: of those, the button would not say which.
const Handler* FindBelow(const host::engine::Node& node, const host::NEAnimNode& button, Gesture gesture) {
  if (!node.isVisible()) return nullptr;
  if (const ButtonTable* table = TableOf(node)) {
    if (const Handler* found = FindAt(*table, button, gesture); found || !table->cells.empty()) return found;
  }
  for (const auto& child : node.getChildren()) {
    if (const Handler* found = FindBelow(*child, button, gesture)) return found;
  }
  return nullptr;
}

/// The id of a button inside a cell is that cell's own affair: it must not reach a neighbour.
const Handler* FindInCells(const ButtonTable& row, const host::NEAnimNode& button, Gesture gesture) {
  const auto holdsButton = [&](const Cell& cell) { return IsWithin(&button, cell.node.lock().get()); };
  if (std::ranges::any_of(row.cells, holdsButton)) return nullptr;
  for (const Cell& cell : row.cells) {
    const auto node = cell.node.lock();
    // Passes over cells that are hidden or no longer below the row, so where two share a number,
    // one that is visible answers.
    if (cell.number != ToNumber(button.buttonID) || !IsShownIn(node.get(), row.node)) continue;
    if (const Handler* found = FindBelow(*node, button, gesture)) return found;
  }
  return nullptr;
}

/// Answers a copy, as what the handler does may replace it. Only the nearest node with cells is asked for them.
std::optional<Handler> FindHandler(const host::engine::Node* node, const host::NEAnimNode& button, Gesture gesture) {
  for (bool hasMetCells = false; node; node = node->getParent()) {
    const ButtonTable* table = TableOf(*node);
    if (!table) continue;
    // Cells come before the node's own handlers, so a cell can answer an id that a general handler
    // of the row would take as well.
    const Handler* found = hasMetCells ? nullptr : FindInCells(*table, button, gesture);
    if (!found) found = FindAt(*table, button, gesture);
    if (found) return *found;
    hasMetCells |= !table->cells.empty();
  }
  return std::nullopt;
}

// One event can mean two gestures, in the order in which they are dealt with: a touch starts the
// wait for a hold before it runs a press, and letting go outside is a release and then a slip.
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
  // Without a living owner there is no screen to ask, so the handler may run.
  return !handler.Owner() || handler.Owner()->AcceptsTap(View(button));
}

void Run(const Handler& handler, host::NEAnimNode& button) {
  RunGuarded(fmt::format("the button \"{}\"", handler.type), [&] {
    const Action tap = [&] { handler.run({.id = ToNumber(button.buttonID), .view = View(button)}); };
    // Asked only now, because an earlier handler of the same event, or the wait for a hold, may
    // have outlasted the screen's being open.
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
  // Held weakly, so that a hold begun before the screen closed does not run after it has been
  // opened again.
  const auto opening = handler.Owner() ? std::optional(handler.Owner()->Opening()) : std::nullopt;
  const auto held = [handler, opening, &button] {
    if (!opening || !opening->expired()) Run(handler, button);
  };
  // The key lets a release or an exit cancel the wait, so a finger that lifts or leaves within 0.6
  // seconds runs no hold.
  button.scheduleOnce(held, holdSeconds, holdKey);
}

// Tries every gesture, so that a button which is only held or dragged is not logged as unanswered
// when it is clicked.
bool HasHandler(const host::engine::Node* node, const host::NEAnimNode& button) {
  using enum Gesture;
  return std::ranges::any_of(std::array{Tap, Press, Hold, Drag, Exit, Enter, Release, SlipOff},
                             [&](Gesture gesture) { return FindHandler(node, button, gesture).has_value(); });
}

void LogUnanswered(const host::NEAnimNode& button) {
  const host::engine::Node* above = &button;
  while (above && !dynamic_cast<const host::ScriptLayer*>(above)) above = above->getParent();
  // The loop's dynamic_cast has already settled the type. Without such a layer above, this is null
  // and -1 is logged.
  const auto* window = static_cast<const host::ScriptLayer*>(above);
  logger::info("nobody answers the button \"{}\" with the id \"{}\" in window {}", button.buttonType, button.buttonID,
               window ? window->GetWindowID() : -1);
}

void ButtonTable::operator()(host::NEAnimNode& button, host::NEButtonEvent event) const {
  // Only a click is worth a line in the log: most buttons have no handler for drags, exits and the
  // like.
  if (event == host::NEButtonEvent::NEButtonEventClick && !HasHandler(node, button)) return LogUnanswered(button);
  std::vector<Handler> found;  // all before the first runs, which may take this table away
  for (const Gesture gesture : GesturesOf(event)) {
    // A finger that has left it, as to scroll, holds it no more.
    if (gesture == Gesture::Release || gesture == Gesture::Exit) button.unschedule(holdKey);
    std::optional<Handler> handler = FindHandler(node, button, gesture);
    if (handler && IsAllowed(*handler, button)) found.push_back(std::move(*handler));
  }
  for (const Handler& handler : found) {
    if (handler.gesture == Gesture::Hold)
      WaitForHold(handler, button);
    else
      Run(handler, button);
  }
}

// Climbs to the very top, as nodes of other kinds may lie between two layouts. A node with no
// layout above it is its own answer.
host::NEAnimNode& OutermostLayout(host::NEAnimNode& node) {
  host::NEAnimNode* outermost = &node;
  for (host::engine::Node* above = node.getParent(); above; above = above->getParent()) {
    if (auto* layout = dynamic_cast<host::NEAnimNode*>(above)) outermost = layout;
  }
  return *outermost;
}

/// The look comes last: where it is the whole, its handler replaces the other.
void AnswerAtBoth(const Row& whole, const Row& look, std::string_view type, Action run) {
  whole.OnButton(type, run);
  // Relies on OnButton having appended its handler to this node's table. GetButtons then names the
  // button at its look alone, though this handler answers it too.
  EditTable(whole.Node()).handlers.back().isListed = false;
  look.OnButton(type, std::move(run));
}

// Drops whole tables, with their cells as well as their handlers. Callbacks of other kinds stay.
void ClearBelow(host::engine::Node& node) {
  if (TableOf(node)) static_cast<host::NEAnimNode&>(node).callbackButton = nullptr;
  for (const auto& child : node.getChildren()) ClearBelow(*child);
}

}  // namespace

void SetButtonHandler(host::NEAnimNode& node, std::string_view type, ButtonOwner owner, OnTap run, Gesture gesture,
                      std::optional<ButtonIds> ids) {
  std::vector<Handler>& handlers = EditTable(node).handlers;
  Handler added{std::string(type), std::move(owner), std::move(run), gesture, std::move(ids)};
  // Also clears out orphans, so a node that outlives many screens does not gather dead handlers.
  // As the new one goes to the end, a replacement counts as the newest again.
  std::erase_if(handlers, [&](const Handler& old) { return old.IsOrphan() || added.Replaces(old); });
  handlers.push_back(std::move(added));
}

// An empty table is enough, since it is the table's own call that logs a click without a handler.
void LogUnansweredTaps(host::NEAnimNode& node) { EditTable(node); }

void OnButtonShownBy(Screen& screen, std::string_view path, std::string_view type, Action run) {
  const Row window(View(OutermostLayout(screen.Node())), screen);
  AnswerAtBoth(window, Row(screen.At(path), screen), type, std::move(run));
}

void OnButtonShownBy(const Row& row, std::string_view path, std::string_view type, Action run) {
  AnswerAtBoth(row, row.At(path), type, std::move(run));
}

void RequireNoButtonHandler(const host::NEAnimNode& node, std::string_view type, const Screen& owner, Gesture gesture) {
  const auto isTheSame = [&](const Handler& handler) {
    // Ids are not compared, so a handler for a range and one for any id count as two of the same.
    return handler.type == type && handler.gesture == gesture && handler.Owner() == &owner;
  };
  const ButtonTable* table = TableOf(node);
  if (table && std::ranges::any_of(table->handlers, isTheSame))
    throw std::logic_error(fmt::format("two handlers of the button \"{}\"", type));
}

void AddButtonCell(host::NEAnimNode& row, int64_t number, host::NEAnimNode& cell) {
  std::vector<Cell>& cells = EditTable(row).cells;
  // Keeps one entry for each cell: one that is added again takes its new number and loses the old.
  // Different cells may still share a number.
  std::erase_if(cells, [&](const Cell& old) { return old.node.expired() || old.node.lock().get() == &cell; });
  cells.push_back({number, cell.weak_from_this()});
}

void ClearButtonHandlers(host::NEAnimNode& node) { ClearBelow(node); }

std::vector<KnownButton> GetButtons(const host::NEAnimNode& node) {
  std::vector<KnownButton> buttons;
  const auto add = [&](KnownButton button) {
    // The first entry for a type and id stays, so an older handler's standsFor wins over a newer
    // one's.
    const auto isTheSame = [&](const KnownButton& other) { return other.type == button.type && other.id == button.id; };
    if (std::ranges::none_of(buttons, isTheSame)) buttons.push_back(std::move(button));
  };
  const ButtonTable* table = TableOf(node);
  if (!table) return buttons;
  for (const Handler& handler : table->handlers) {
    if (!handler.isListed) continue;
    if ((handler.gesture != Gesture::Tap && handler.gesture != Gesture::Press) || handler.IsOrphan()) continue;
    if (!handler.ids) add({handler.type});
    // For first 4 and count 2 this adds 4 and 5, with the nodes "tab4" and "tab5" if the handler
    // named "tab". Without ids, Knows fails at once and nothing is added here.
    for (int64_t id = handler.ids ? handler.ids->first : 0; handler.Knows(id); ++id) {
      const std::string& name = handler.ids->node;
      add({handler.type, id, name.empty() ? nullptr : table->node->getNodeByName(name + std::to_string(id))});
    }
  }
  // A second pass, because it needs the finished list of the first: a type that takes taps must
  // not appear again as one that is only held or dragged.
  for (const Handler& handler : table->handlers) {
    if (!handler.isListed) continue;
    const bool isForSlipsOnly = handler.gesture == Gesture::SlipOff;
    if (handler.IsOrphan() || isForSlipsOnly || IsAmong(handler.type, buttons, &KnownButton::type)) continue;
    add({.type = handler.type, .takesTaps = false});
  }
  return buttons;
}

std::optional<ButtonCell> FindButtonCell(const host::NEAnimNode& node) {
  for (const host::engine::Node* above = node.getParent(); above; above = above->getParent()) {
    const ButtonTable* table = TableOf(*above);
    if (!table || table->cells.empty()) continue;
    for (const Cell& cell : table->cells) {
      if (IsWithin(&node, cell.node.lock().get())) return ButtonCell{table->node, cell.number};
    }
    // As in FindHandler, the nearest node with cells decides. If none of its cells holds the node,
    // rows further out are not asked.
    break;
  }
  return std::nullopt;
}

}  // namespace game
