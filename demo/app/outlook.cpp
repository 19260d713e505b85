/*
 * Tells what has changed on screen by comparing indented text trees from before and after a step.
 * ReadTree gives each line a key that finds the same node in the other tree, and DescribeChanges
 * uses it to pick out new, altered and vanished lines. Outlook keeps the last tree of the scene
 * and of each window in reach, and replaces them as it prints.
 */
#include "demo/app/outlook.h"
#include <utility>
#include "demo/app/screen.h"
#include "demo/app/words.h"

namespace demo {
namespace {

constexpr size_t indentOfLevel = 2;
constexpr size_t goneShown = 6;

struct Line {
  std::string text;
  std::string head;              // up to the end of its name
  std::optional<size_t> parent;  // the line that it stands below
  std::string key;               // the same for the same node in another tree
};

std::vector<Line> ReadTree(std::string_view tree) {
  std::vector<Line> lines;
  std::vector<size_t> above;
  std::map<std::string, int64_t> namesakes;
  for (const std::string& text : Split(tree, '\n')) {
    const size_t indent = text.find_first_not_of(' ');
    // Cuts the chain of ancestors down to those of this line. The outermost lines are indented by
    // 2, which keeps 2 / 2 - 1 = 0 of them, and a line indented by 4 keeps one.
    above.resize(std::min(above.size(), indent / indentOfLevel - 1));
    Line line{.text = text, .head = text.substr(0, text.find("  ", indent))};
    if (!above.empty()) line.parent = above.back();
    // The parent's key comes first, so equal names in different places stay apart. Equal siblings
    // are counted: two lines "row" get keys ending in "row1" and "row2". If the first of them
    // goes, the second takes over its key in the new tree.
    line.key = (line.parent ? lines[*line.parent].key : "") + line.head;
    line.key += std::to_string(++namesakes[line.key]);
    above.push_back(lines.size());
    lines.push_back(std::move(line));
  }
  return lines;
}

// The views point into the lines, which must outlive the map and stay unchanged.
std::map<std::string_view, std::string_view> TextsByKey(const std::vector<Line>& lines) {
  std::map<std::string_view, std::string_view> texts;
  for (const Line& line : lines) texts.emplace(line.key, line.text);
  return texts;
}

/// "slider/list/row 2/badge", without the layout's own line.
std::string PathOf(const Line& line, const std::vector<Line>& lines) {
  const bool isBelowNode = line.parent && lines[*line.parent].parent;
  return (isBelowNode ? PathOf(lines[*line.parent], lines) + '/' : "") + std::string(Trim(line.head));
}

std::string DescribeGone(const std::vector<Line>& before, const std::vector<Line>& after) {
  const auto stillThere = TextsByKey(after);
  std::vector<std::string> gone;
  for (const Line& line : before) {
    // What vanished along with its parent is not listed, as the parent's own entry stands for it.
    const bool hasGoneWithParent = line.parent && !stillThere.contains(before[*line.parent].key);
    if (!stillThere.contains(line.key) && !hasGoneWithParent) gone.push_back(PathOf(line, before));
  }
  if (gone.empty()) return "";
  // With 8 gone, 8 - 6 = 2 are left over: six are named and "and 2 more" follows. With six or
  // fewer this is 0.
  const size_t others = gone.size() - std::min(gone.size(), goneShown);
  gone.resize(gone.size() - others);
  return fmt::format("  gone: {}{}\n", Enumerate(gone), others ? fmt::format(" and {} more", others) : "");
}

}  // namespace

std::string DescribeChanges(std::string_view before, std::string_view after) {
  const std::vector<Line> oldLines = ReadTree(before), lines = ReadTree(after);
  const auto oldTexts = TextsByKey(oldLines);
  // Ordered by index, so the lines come out in the order of the tree although ancestors are added
  // after their descendants.
  std::map<size_t, std::string_view> shown;
  for (size_t index = 0; index < lines.size(); ++index) {
    const auto old = oldTexts.find(lines[index].key);
    if (old != oldTexts.end() && old->second == lines[index].text) continue;
    shown.emplace(index, lines[index].text);
    for (auto above = lines[index].parent; above; above = lines[*above].parent) {
      // An ancestor that has changed itself was added earlier with its full text, which emplace
      // leaves alone. An unchanged one appears by its name only, to show where the change is.
      shown.emplace(*above, lines[*above].head);
    }
  }
  std::string text;
  for (const auto& [index, line] : shown) text.append(line).push_back('\n');
  return text + DescribeGone(oldLines, lines);
}

// Takes the present scene as known but forgets the windows, so the next report gives windows in
// full and the scene by its changes.
void Outlook::Restart() {
  trees_.clear();
  sceneName_ = NameOfScene();
  sceneTree_ = DescribeScene();
}

void Outlook::PrintScene(Printer& printer) {
  const bool isNew = std::exchange(sceneName_, NameOfScene()) != NameOfScene();
  const std::string before = std::exchange(sceneTree_, DescribeScene());
  // A new scene is compared with an empty tree, so it is shown whole and nothing of the old one is
  // listed as gone.
  const std::string changes = DescribeChanges(isNew ? "" : before, sceneTree_);
  if (changes.empty()) return;
  printer.PrintAside(isNew ? "The scene" : "The scene, what has changed", Style::Strong);
  printer.PrintAside(changes, Style::Plain);
}

void Outlook::PrintChanges(Printer& printer) {
  // While a window covers the scene its stored tree stays as it was, so changes made meanwhile are
  // reported once it is uncovered.
  if (!CoverOfScene()) PrintScene(printer);
  // Emptied and filled again with the windows now in reach. One that was out of reach at the last
  // report is therefore printed in full when it returns.
  const auto before = std::exchange(trees_, {});
  Windows front = WindowsInReach();
  std::ranges::reverse(front);
  for (const auto& window : front) {
    const int64_t id = window->GetWindowID();
    const std::string& tree = trees_[id] = DescribeWindow(*window);
    if (!before.contains(id)) {
      // A window that shows by default is not mentioned as long as it is empty, nor further down
      // when it has not changed.
      if (!tree.empty() || !window->IsDefaultShow()) PrintWindow(printer, id, tree);
    } else if (const std::string changes = DescribeChanges(before.at(id), tree); !changes.empty()) {
      printer.PrintAside(fmt::format("Window {}, what has changed", NameOfWindow(id)), Style::Strong);
      printer.PrintAside(changes, Style::Plain);
    } else if (!window->IsDefaultShow()) {
      printer.PrintAside(fmt::format("Window {} is as it was", NameOfWindow(id)), Style::Faint);
    }
  }
}

}  // namespace demo
