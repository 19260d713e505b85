/*
 * Prints what differs in front since it was last looked at. Trees come as indented text: ReadTree
 * turns two of them into nested lines, Pair matches the lines of one level, and DescribeBelow
 * walks down the matches, gathering changed lines and the names of those that have gone. Outlook
 * keeps the texts to compare with. Restart fills them, and PrintChanges puts the present ones in
 * their place as it goes.
 */
#include "demo/app/view/outlook.h"
#include <utility>
#include "demo/app/screen.h"
#include "demo/app/view/buttons.h"
#include "demo/app/words.h"
#include "host/small/screen/windows.h"

namespace demo {
namespace {

constexpr size_t indentOfLevel = 2;
constexpr size_t goneShown = 6;

struct Line {
  std::string text;
  std::string head;   // up to the end of its name
  std::string place;  // on a map, where many have one name
  std::string look;   // what counts of its text
  std::vector<Line> below = {};
};

/// Every "12:00:05" as "::".
std::string WithoutClocks(std::string text) {
  // Each 0 stands for any digit. Every replacement takes six characters away, so the loop comes to
  // an end.
  constexpr std::string_view clock = "00:00:00";
  const auto fits = [](char letter, char pattern) {
    return pattern == ':' ? letter == ':' : std::isdigit(static_cast<unsigned char>(letter)) != 0;
  };
  while (const auto found = std::ranges::search(text, clock, fits)) text.replace(found.begin(), found.end(), "::");
  return text;
}

/// "  at 110 288", as it stands in the line.
std::string PlaceIn(const std::string& text) {
  for (const std::string_view word : {"  at ", "  tile "}) {
    const size_t begin = text.find(word), x = begin + word.size();
    // The word counts only with a digit right behind it; otherwise it may be part of some other
    // text.
    if (begin == text.npos || std::isdigit(static_cast<unsigned char>(text[x])) == 0) continue;
    // The first space found ends the first number and the second ends the place. Without a second
    // one the place runs to the end of the line.
    return text.substr(begin, text.find(' ', text.find(' ', x) + 1) - begin);
  }
  return "";
}

/// Below a line without a text.
Line ReadTree(std::string_view tree, Clocks clocks) {
  Line root;
  std::vector<Line*> above = {&root};
  for (const std::string& text : Split(tree, '\n')) {
    const size_t indent = text.find_first_not_of(' ');
    // Indents of 0 and 2 both stand directly below the root, 4 one level lower, and a line
    // indented too deep goes below the one before it. Cutting back to the parent comes first: it
    // drops the pointers to the parent's earlier children, which emplace_back may move.
    above.resize(std::clamp<size_t>(indent / indentOfLevel, 1, above.size()));
    above.push_back(
        &above.back()->below.emplace_back(Line{.text = text,
                                               .head = text.substr(0, text.find("  ", indent)),
                                               .place = PlaceIn(text),
                                               .look = clocks == Clocks::Count ? text : WithoutClocks(text)}));
  }
  return root;
}

// Points into the lines given to Pair, so those must outlive it.
struct Pairing {
  std::vector<const Line*> earlier;  // of each line that is there now; null for a new one
  std::vector<const Line*> gone;
};

/// Unchanged lines find each other first: on a map many have one name, and a newcomer may stand before them all.
Pairing Pair(const std::vector<Line>& before, const std::vector<Line>& after) {
  Pairing pairing{.earlier = std::vector<const Line*>(after.size())};
  for (const Line& line : before) pairing.gone.push_back(&line);
  // Say "tree  a" and "tree  b" become "tree  c", "tree  a", "tree  b". The first pass pairs a and
  // b by their whole look, and the second finds nothing left for c, which is therefore new. By
  // names alone, c would have taken the place of a.
  for (const auto likeness : {&Line::look, &Line::head}) {
    for (size_t index = 0; index < after.size(); ++index) {
      if (pairing.earlier[index]) continue;
      const auto found = std::ranges::find(pairing.gone, after[index].*likeness, likeness);
      if (found == pairing.gone.end()) continue;
      pairing.earlier[index] = *found;
      // An earlier line is given away once; those still here after both passes have gone.
      pairing.gone.erase(found);
    }
  }
  return pairing;
}

/// Nodes that hold only one are written in its line, "left_bottom/slg_anim", until they hold two.
bool IsWrittenElsewhere(const Line& above, std::string_view path) {
  return std::ranges::any_of(above.below, [&](const Line& line) {
    const std::string_view name = Trim(line.head);
    // "left_bottom" has not gone when there is a "left_bottom/slg_anim" now.
    if (name.size() > path.size()) return name.starts_with(path) && name[path.size()] == '/';
    // The other way round, "left_bottom/slg_anim" is looked for as "slg_anim" below "left_bottom".
    // A line of equal length cannot hold the rest of the path, so it is passed over.
    if (name.size() == path.size() || !path.starts_with(name) || path[name.size()] != '/') return false;
    const std::string_view rest = path.substr(name.size() + 1);
    const auto isRest = [&](const Line& inner) { return Trim(inner.head) == rest; };
    return std::ranges::any_of(line.below, isRest) || IsWrittenElsewhere(line, rest);
  });
}

/// Adds what has gone to `gone`, as "slider/list/row 2/badge". A path leaves out the layout's own line.
std::string DescribeBelow(const Line& before, const Line& after, const std::string& path,
                          std::vector<std::string>& gone) {
  const Pairing pairing = Pair(before.below, after.below);
  for (const Line* line : pairing.gone) {
    if (!IsWrittenElsewhere(after, Trim(line->head))) gone.push_back(path + std::string(Trim(line->head)));
  }
  // Stands in for the earlier line of a new one. Its look is empty and it has nothing below, so
  // the new line and all beneath it count as changed.
  const Line nothing;
  std::string text;
  for (size_t index = 0; index < after.below.size(); ++index) {
    const Line& line = after.below[index];
    const Line& earlier = pairing.earlier[index] ? *pairing.earlier[index] : nothing;
    const std::string innerPath = after.text.empty() ? "" : fmt::format("{}{}/", path, Trim(line.head));
    const std::string inner = DescribeBelow(earlier, line, innerPath, gone);
    const bool hasChanged = earlier.look != line.look;
    // A line that is itself unchanged appears with name and place only, to show where the changed
    // ones below it stand.
    if (hasChanged || !inner.empty()) text += (hasChanged ? line.text : line.head + line.place) + '\n' + inner;
  }
  return text;
}

/// "Window 200 HUD  [ditu] [slg]": a HUD in whole would push the steps of the login off the terminal.
void PrintInBrief(Printer& printer, host::ScriptLayer& window) {
  std::vector<std::string> types;
  for (const ButtonPlace& place : ListButtons(window)) {
    if (std::ranges::count(types, place.type) == 0) types.push_back(place.type);
  }
  if (types.empty()) return;
  printer.PrintAside(fmt::format("Window {}  [{}]", NameOfWindow(window.GetWindowID()), fmt::join(types, "] [")),
                     Style::Plain);
}

}  // namespace

std::string DescribeChanges(std::string_view before, std::string_view after, Clocks clocks) {
  std::vector<std::string> gone;
  const std::string text = DescribeBelow(ReadTree(before, clocks), ReadTree(after, clocks), "", gone);
  if (gone.empty()) return text;
  // With eight gone, six are named and " and 2 more" follows.
  const size_t others = gone.size() - std::min(gone.size(), goneShown);
  gone.resize(gone.size() - others);
  return fmt::format("{}  gone: {}{}\n", text, Enumerate(gone), others ? fmt::format(" and {} more", others) : "");
}

void Outlook::Restart(Printer& printer) {
  trees_.clear();
  sceneName_ = NameOfScene();
  sceneTree_ = DescribeScene();
  for (const auto& window : host::small::AllOpenWindows()) {
    // A window passed over here has no tree kept, so PrintChanges will show it in whole.
    if (!window->IsDefaultShow()) continue;
    trees_[window->GetWindowID()] = DescribeWindow(*window);
    PrintInBrief(printer, *window);
  }
}

void Outlook::PrintScene(Printer& printer) {
  const bool isNew = std::exchange(sceneName_, NameOfScene()) != NameOfScene();
  const std::string before = std::exchange(sceneTree_, DescribeScene());
  // Against an empty tree every line is new, so another scene is printed in whole.
  const std::string changes = DescribeChanges(isNew ? "" : before, sceneTree_);
  if (changes.empty()) return;
  printer.PrintAside(isNew ? "The scene" : "The scene, what has changed", Style::Strong);
  printer.PrintAside(changes, Style::Plain);
}

void Outlook::PrintChanges(Printer& printer) {
  // While the scene is covered its kept tree stays untouched, and the next comparison reaches back
  // to before the cover.
  if (!CoverOfScene()) PrintScene(printer);
  const auto before = std::exchange(trees_, {});
  for (const auto& window : host::small::AllOpenWindows()) {
    const auto tree = before.find(window->GetWindowID());
    // A window of the scene keeps its tree even while it is out of reach, so that it is compared
    // on its return. Other windows lose theirs and are shown in whole when they come back.
    if (IsPartOfScene(*window) && tree != before.end()) trees_.insert(*tree);
  }
  Windows front = WindowsInReach();
  std::ranges::reverse(front);
  for (const auto& window : front) {
    const int64_t id = window->GetWindowID();
    const Clocks clocks = IsPartOfScene(*window) ? Clocks::Ignored : Clocks::Count;
    // This goes into the new map; `before` still holds the old text for the comparison.
    const std::string& tree = trees_[id] = DescribeWindow(*window);
    if (!before.contains(id)) {
      // A window of the scene with an empty tree is passed over in silence; any other new window
      // is printed even then.
      if (!tree.empty() || !IsPartOfScene(*window)) PrintWindow(printer, id, tree);
    } else if (const std::string changes = DescribeChanges(before.at(id), tree, clocks); !changes.empty()) {
      printer.PrintAside(fmt::format("Window {}, what has changed", NameOfWindow(id)), Style::Strong);
      printer.PrintAside(changes, Style::Plain);
    } else if (!IsPartOfScene(*window)) {
      printer.PrintAside(fmt::format("Window {} is as it was", NameOfWindow(id)), Style::Faint);
    }
  }
}

}  // namespace demo
