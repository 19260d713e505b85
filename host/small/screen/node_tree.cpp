/*
 * Turns the visible part of a node tree into indented text. Describe walks down from the root and
 * builds a tree of Line values: DescribeKind gives a node its title and facts, and AddFolded
 * decides how much of a child's line is worth keeping. Print writes the text only afterwards,
 * because a node can be folded only once everything below it is known.
 */
#include "host/small/screen/node_tree.h"
#include "host/small/screen/rich_text.h"
#include "host/widgets.h"

namespace host::small {
namespace {

using engine::Node;

struct Line {
  std::string title;
  std::vector<std::string> facts{};
  std::vector<Line> below{};

  // Leaves out an empty value, so callers can pass on whatever a node returns. "skin" with
  // "sold_out" gives "skin sold_out"; without a `what` the value stands alone.
  void Add(std::string_view what, std::string_view value) {
    if (!value.empty()) facts.push_back(what.empty() ? std::string(value) : fmt::format("{} {}", what, value));
  }
};

/// On one line; nothing for an empty text.
std::string Quoted(std::string_view text) {
  std::string quoted;
  for (const char byte : text) byte == '\n' ? quoted += "\\n" : quoted += byte;
  return quoted.empty() ? quoted : '"' + quoted + '"';
}

// The title may still be empty here, or be replaced by the node's name in Describe. That is why a
// named node gets its file as a fact: the title would no longer tell it.
Line DescribeLayoutNode(const NEAnimNode& node) {
  Line line{node.getFile()};
  if (line.title.empty() && !node.buttonType.empty()) line.title = fmt::format("button {}", node.buttonType);
  line.Add("", Quoted(PlainText(node.getString())));
  if (!node.getName().empty()) line.Add("layout", node.getFile());
  line.Add("picture", node.getTextureName());
  // Tests whether there is an index, not its value, so index 0 is written too, as "picture #0".
  if (const auto index = node.getTextureIndex()) line.Add("picture", fmt::format("#{}", *index));
  line.Add("skin", node.getCurrentSkinName());
  const NEAnimNode::Animation& animation = node.getAnimation();
  const bool isHeldAtEnd = animation.isHeld && animation.frame < 0;  // all that tells some tabs that are selected
  line.Add("animation", isHeldAtEnd ? animation.name + " (held at its end)" : animation.name);
  if (!node.isEnabled()) line.Add("", "disabled");
  return line;
}

// An empty box still gets the fact "empty", which keeps AddFolded from dropping it.
Line DescribeEditBox(const engine::EditBox& box) {
  Line line{"edit box"};
  line.Add("", box.getText().empty() ? "empty" : Quoted(box.getText()));
  if (box.getText().empty()) line.Add("hint", Quoted(box.getPlaceHolder()));
  return line;
}

/// The node alone, under the title of its kind.
Line DescribeKind(const Node& node) {
  if (const auto* layout = dynamic_cast<const NEAnimNode*>(&node)) return DescribeLayoutNode(*layout);
  if (const auto* box = dynamic_cast<const engine::EditBox*>(&node)) return DescribeEditBox(*box);
  Line line;
  const auto is = [&](std::string_view kind, std::string_view fact) {
    line.title = kind;
    line.Add("", fact);
  };
  if (const auto* label = dynamic_cast<const engine::Label*>(&node)) {
    is("label", Quoted(PlainText(label->getString())));
  } else if (const auto* list = dynamic_cast<const GUIScrollSlider*>(&node)) {
    // Counts the rows that have an item against all rows, as in "2 of 40". Either way there is a
    // fact, so a list is never folded away.
    const int64_t count = list->getRowCount();
    is("list", count == 0 ? "empty" : fmt::format("{} of {}", list->getRowsOnScreen().size(), count));
  } else if (const auto* figure = dynamic_cast<const engine::SkeletalAnimation*>(&node)) {
    is("figure", figure->getSkeleton());
    line.Add("animation", figure->getAnimation());
  } else if (const auto* sprite = dynamic_cast<const engine::Sprite*>(&node)) {
    is("sprite", sprite->getTexture());
  } else if (const auto* map = dynamic_cast<const engine::TileMap*>(&node)) {
    is("map", map->getFile());
  } else if (const auto* video = dynamic_cast<const engine::VideoPlayer*>(&node)) {
    is("video", video->getFile());
  } else if (const auto* page = dynamic_cast<const engine::WebView*>(&node)) {
    is("web view", page->getUrl());
  }
  // A node of no kind named above leaves with neither title nor facts, which lets AddFolded put
  // its children in its place.
  return line;
}

/// Adds the line of a child, or as much of it as says something.
void AddFolded(std::vector<Line>& lines, Line line) {
  if (!line.facts.empty()) {
    if (line.title.empty()) line.title = "node";
    lines.push_back(std::move(line));
  } else if (line.title.empty()) {
    std::ranges::move(line.below, std::back_inserter(lines));
  } else if (line.below.size() == 1) {
    // A mere container joins its only line below: "title" over "title_label" becomes
    // "title/title_label". With several lines below it stays as their heading, and with none it is
    // dropped.
    line.below.front().title.insert(0, line.title + "/");
    lines.push_back(std::move(line.below.front()));
  } else if (!line.below.empty()) {
    lines.push_back(std::move(line));
  }
}

// The root and the rows of a list do not pass through the filter; it is asked only about ordinary
// children.
Line Describe(const Node& node, const NodeNote& note, const NodeFilter& filter) {
  Line line = DescribeKind(node);
  if (!node.getName().empty()) line.title = node.getName();
  if (note) line.Add("", note(node));
  if (const auto* list = dynamic_cast<const GUIScrollSlider*>(&node)) {
    for (const auto& row : list->getRowsOnScreen()) {
      if (!row.item->isVisible()) continue;
      // Rows skip AddFolded, so a row that says nothing still shows that it is there. Its number
      // then replaces whatever title Describe chose.
      line.below.push_back(Describe(*row.item, note, filter));
      line.below.back().title = fmt::format("row {}", row.number);
    }
    return line;
  }
  for (const auto children = node.getChildren(); const auto& child : children) {  // a note may grow nodes
    if (child->isVisible() && (!filter || filter(*child))) AddFolded(line.below, Describe(*child, note, filter));
  }
  return line;
}

// Indents by two spaces a level and puts two before each fact, so that facts of several words stay
// apart.
void Print(const Line& line, size_t depth, std::string& text) {
  text.append(2 * depth, ' ').append(line.title);
  for (const std::string& fact : line.facts) text.append("  ").append(fact);
  text += '\n';
  for (const Line& below : line.below) Print(below, depth + 1, text);
}

}  // namespace

// Climbs until it meets a hidden node or a root. A tree that hangs nowhere therefore counts as
// shown.
bool IsShown(const Node& node) { return node.isVisible() && (!node.getParent() || IsShown(*node.getParent())); }

// The list may give the item to another row once it scrolls, so look it up again rather than keep
// the pointer.
NEAnimNode* RowOnScreen(const GUIScrollSlider& list, int64_t row) {
  const auto& rows = list.getRowsOnScreen();
  const auto found = std::ranges::find(rows, row, &GUIScrollSlider::Row::number);
  return found == rows.end() ? nullptr : found->item.get();
}

// The root is never folded: a visible one gives at least the line "node", a hidden one an empty
// text.
std::string DescribeTree(const Node& root, const NodeNote& note, const NodeFilter& filter) {
  if (!root.isVisible()) return {};
  Line line = Describe(root, note, filter);
  if (line.title.empty()) line.title = "node";
  std::string text;
  Print(line, 0, text);
  return text;
}

}  // namespace host::small
