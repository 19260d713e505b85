/*
 * Writes the open windows as text and finds a window by what was typed. For the text,
 * small::DescribeTree walks the nodes with two helpers from here: IsWorthPrinting decides which
 * nodes appear, and NoteIn adds places, buttons and signs to their lines. PrintScreen puts the
 * scene first, then each window, then the indicator. The functions about reach and cover share one
 * list, small::AllOpenWindows(), which runs from the lowest window to the highest, so they read it
 * from its end.
 */
#include "demo/app/screen.h"
#include "core/windows.h"
#include "demo/app/targets.h"
#include "demo/app/view/numbered_lines.h"
#include "demo/app/words.h"
#include "host/small/globle_func.h"
#include "host/small/screen/node_tree.h"
#include "host/small/screen/rich_text.h"
#include "host/small/screen/windows.h"

namespace demo {
namespace {

namespace small = host::small;

/// The first text below the node.
std::string CaptionOf(host::engine::Node& node) {
  std::vector<host::engine::Label*> labels;
  for (const auto& child : node.getChildren()) CollectInSight(*child, labels);
  // Empty labels are passed over, so that one of them does not hide the text that follows it.
  const auto first = std::ranges::find_if(labels, [](const auto* label) { return !label->getString().empty(); });
  if (first == labels.end()) return "";
  const std::string text = small::PlainText((*first)->getString());
  // Only the first line is kept; without a line break, find gives npos and substr takes
  // everything. The leading space parts the caption from the bracket before it, and is absent when
  // there is no caption.
  return " " + text.substr(0, text.find('\n'));
}

/// What to type, by the node at which it is printed: a tab's button stands at the tab.
std::map<const host::engine::Node*, std::vector<std::string>> ButtonsOf(host::engine::Node& root) {
  // One node can have several buttons, hence a list for each.
  std::map<const host::engine::Node*, std::vector<std::string>> buttons;
  for (const ButtonPlace& place : ListButtons(root)) {
    const std::string words = place.id ? fmt::format("[{} id {}]", place.type, *place.id)
                                       : fmt::format("[{}]{}", place.type, place.takesTaps ? "" : " (hold or drag)");
    // A button that stands for another node is noted at that node, with its caption, and no longer
    // at its own.
    if (place.standsFor)
      buttons[place.standsFor].push_back(words + CaptionOf(*place.standsFor));
    else
      buttons[place.node].push_back(words);
  }
  return buttons;
}

/// As `tap` takes it.
std::string WordsForPlace(host::Point screenPoint) {
  const auto tile = TileAt(screenPoint);
  return tile ? fmt::format("tile {} {}", tile->x, tile->y)
              : fmt::format("at {:.0f} {:.0f}", screenPoint.x, screenPoint.y);
}

bool IsWorthPrinting(const host::engine::Node& node) {
  // A unit's point may lie just outside the screen while its picture reaches in: at 50 beyond the
  // edge it is still printed, at 61 it is not. Nodes without a place on a map are judged by their
  // look alone.
  constexpr double reach = 60;  // of a thing beyond its own point
  const auto place = ScreenPointOnMap(node);
  return IsInLookOfParent(node) && (!place || IsOnScreen(*place, reach));
}

/// What has no text to be seen by: a notification dot, or another sign that comes and goes.
std::string_view WordForSign(const host::engine::Node& node) {
  constexpr std::string_view signs[] = {"lihe_anim", "lock", "new", "select", "skill_select", "war_symbol"};
  const std::string& name = node.getName();
  // Dots are known by the end of their name, so "mail_reddot" is lit. The other signs need the
  // whole name.
  if (name.ends_with("reddot") || name.ends_with("red_dot")) return "lit";
  return std::ranges::count(signs, name) > 0 ? "shown" : "";
}

/// Adds to a node's line its place on a map, its buttons and whether it is a dot.
small::NodeNote NoteIn(host::engine::Node& root) {
  // The buttons are gathered once and move into the note, keyed by bare node pointers. The note
  // must therefore be used before the tree below the root changes.
  return [buttons = ButtonsOf(root)](const host::engine::Node& node) {
    const auto found = buttons.find(&node);
    std::vector<std::string> words = found == buttons.end() ? std::vector<std::string>() : found->second;
    if (const std::string_view word = WordForSign(node); !word.empty()) words.emplace_back(word);
    // The place goes to the front, so a line reads place, buttons, sign.
    if (const auto place = ScreenPointOnMap(node)) words.insert(words.begin(), WordsForPlace(*place));
    return fmt::to_string(fmt::join(words, " "));
  };
}

/// Nothing when none fits.
std::optional<int64_t> ChooseWindow(std::string_view word, const std::vector<int64_t>& windows) {
  std::vector<int64_t> matches;
  for (const int64_t window : windows) {
    const std::string name = ToLower(game::GetWindowName(static_cast<game::WindowId>(window)));
    // An exact fit ends the search at once, even after partial ones: "mail" finds Mail although
    // MailDetail came earlier and contains it too.
    if (ToInteger(word) == window || name == ToLower(word)) return window;
    // A number has to fit as a whole and is not sought inside the names.
    if (!ToInteger(word) && name.find(ToLower(word)) != name.npos) matches.push_back(window);
  }
  if (matches.size() <= 1) return matches.empty() ? std::nullopt : std::optional(matches.front());
  std::vector<std::string> names;
  for (const int64_t window : matches) names.push_back(NameOfWindow(window));
  // Several partial fits are an error here, while none is left to the callers, who word that
  // differently.
  throw std::runtime_error(fmt::format("\"{}\" fits several windows: {}", word, Enumerate(names)));
}

/// A scene's own windows lie beside each other.
bool Covers(const host::ScriptLayer& window) {
  // A hidden window covers nothing. A mask covers in any case, but taking touches counts only for
  // windows that are not among the scene's default ones.
  return window.isVisible() && (window.NeedsMask() || (window.TakesTouches() && !window.IsDefaultShow()));
}

}  // namespace

std::string NameOfWindow(int64_t windowId) {
  const std::string_view name = game::GetWindowName(static_cast<game::WindowId>(windowId));
  return name.empty() ? std::to_string(windowId) : fmt::format("{} {}", windowId, name);
}

int64_t WindowNamed(std::string_view word) {
  std::vector<int64_t> windows;
  for (const game::WindowId window : game::GetRegisteredWindows()) windows.push_back(static_cast<int64_t>(window));
  if (const auto window = ChooseWindow(word, windows)) return *window;
  throw std::runtime_error(fmt::format("there is no window {}; windows lists them", word));
}

std::shared_ptr<host::ScriptLayer> FindOpenWindow(std::string_view word) {
  const Windows open = small::AllOpenWindows();
  std::vector<int64_t> numbers;
  for (const auto& window : open) numbers.push_back(window->GetWindowID());
  const auto number = ChooseWindow(word, numbers);
  if (!number) throw std::runtime_error(fmt::format("window {} is not open", word));
  // The number was taken from this same list, so the search cannot miss and its result may be
  // dereferenced.
  return *std::ranges::find(open, *number, &host::ScriptLayer::GetWindowID);
}

std::string DescribeWindow(host::ScriptLayer& window) {
  constexpr std::string_view bareNode = "node\n";  // the root of a window without a layout
  std::string text;
  if (!window.isVisible()) return text;
  // Made for the whole window instead of for each child, so that a button is also noted when it
  // stands for a node below another child.
  const small::NodeNote note = NoteIn(window);
  for (const auto& child : window.getChildren()) {
    const std::string tree = small::DescribeTree(*child, note, IsWorthPrinting);
    // Such a root says nothing, so its line is cut and the lines below keep the indentation they
    // have. A root with a note does not match, as its line does not end after the word, and it
    // stays.
    const bool isBare = tree.starts_with(bareNode);
    for (const std::string& line : Split(tree.substr(isBare ? bareNode.size() : 0), '\n')) {
      text += (isBare ? "" : "  ") + line + '\n';
    }
  }
  return text;
}

std::string DescribeNode(host::engine::Node& node) { return small::DescribeTree(node, NoteIn(node), IsWorthPrinting); }

void PrintWindow(Printer& printer, int64_t windowId, std::string_view tree) {
  const std::string title = "Window " + NameOfWindow(windowId);
  // The tree is empty for a hidden window as well as for one without anything worth printing.
  if (tree.empty()) return printer.PrintAside(title + " (shows nothing)", Style::Faint);
  printer.PrintAside(title, Style::Strong);
  printer.PrintAside(JoinNumberedLines(tree), Style::Plain);
}

void PrintScreen(Printer& printer) {
  const auto windows = small::AllOpenWindows();
  printer.Print(fmt::format("Scene: {}{}", NameOfScene(), windows.empty() ? ", without windows" : ""), Style::Strong);
  if (const std::string scene = DescribeScene(); !scene.empty()) printer.PrintAside(scene, Style::Plain);
  for (const auto& window : windows) PrintWindow(printer, window->GetWindowID(), DescribeWindow(*window));
  PrintIndicator(printer);
}

void PrintIndicator(Printer& printer) {
  if (small::indicator.count > 0) printer.Print("The screen is blocked: a reply is awaited.", Style::Warning);
}

bool IsPartOfScene(const host::ScriptLayer& window) { return window.IsDefaultShow() || !window.TakesTouches(); }

std::shared_ptr<host::ScriptLayer> TopWindow() {
  const auto windows = small::AllOpenWindows();
  // Searched from the end, where the highest window is.
  const auto top = std::find_if(windows.rbegin(), windows.rend(), [](auto& open) { return !open->IsDefaultShow(); });
  return top == windows.rend() ? nullptr : *top;
}

Windows WindowsInReach() {
  Windows windows = small::AllOpenWindows();
  std::ranges::reverse(windows);
  const auto cover = std::ranges::find_if(windows, [](const auto& window) { return Covers(*window); });
  // The cover takes touches itself, so it stays and only what lies below it goes. With a HUD, a
  // masked dialog and a hint on top of it, the hint and the dialog remain.
  if (cover != windows.end()) windows.erase(cover + 1, windows.end());
  return windows;
}

std::shared_ptr<host::ScriptLayer> CoverOfScene() {
  const Windows windows = WindowsInReach();
  // WindowsInReach ends at the first cover, so if there is one it is the last element. Without one
  // the last is merely the lowest window, hence the check.
  return !windows.empty() && Covers(*windows.back()) ? windows.back() : nullptr;
}

}  // namespace demo
