#include "demo/app/view/looks.h"
#include <map>
#include "demo/app/folders.h"
#include "demo/app/words.h"
#include "host/anim_node.h"
#include "host/portable/csv.h"
#include "host/small/screen/display.h"

namespace demo {
namespace {

using host::NEAnimNode;

/// In place of the looks: the node is one of several that are numbered, and the look says how many are shown.
constexpr std::string_view byNumber = "#";

/// In place of the layout: the look holds for nodes of that name in all of them, as a hero's card is drawn in many.
constexpr std::string_view everyLayout = "*";

/// By the layout and the node's path in it: "ui_task_chapter.ani/time_label". A button that stands at no node of its
/// own has its type in place of the path: "popup_322.ani/[fasong]".
struct LooksOfNodes : std::map<std::string, std::vector<std::string>> {
  std::set<std::string, std::less<>> stems;  // of their names: most nodes have none of these, and need no path
};

std::string_view WithoutNumber(std::string_view name) {
  return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

/// Of all areas' files of that name, which have these columns.
void ForEachRow(std::string_view name, const std::vector<std::string>& columns,
                const std::function<void(const host::portable::Csv& csv, size_t row)>& read) {
  for (const auto& file : FileOfEachArea(DemoDirectory(), name)) {
    const host::portable::Csv csv = host::portable::ReadCsv(ReadFile(file), NameOfFile(file));
    if (csv.columns != columns)
      throw std::runtime_error(fmt::format("{}: the columns are {}", csv.origin, Enumerate(columns)));
    for (size_t row = 0; row < csv.rowLines.size(); ++row) read(csv, row);
  }
}

LooksOfNodes ReadLooks() {
  enum Column { Layout, Looks, Nodes };
  LooksOfNodes looks;
  ForEachRow("looks.csv", {"layout", "looks", "nodes"}, [&](const auto& csv, size_t row) {
    for (const std::string& node : Split(csv.Cell(row, Nodes), ' ')) {
      looks[std::string(csv.Cell(row, Layout)) + '/' + node] = Split(csv.Cell(row, Looks), ' ');
      looks.stems.emplace(WithoutNumber(node.substr(node.rfind('/') + 1)));
    }
  });
  return looks;
}

struct PlacedNode {
  std::string layout, path;
  host::Point position;
  host::Size size;
};

std::vector<PlacedNode> ReadPlaces() {
  enum Column { Layout, Node, X, Y, Width, Height };
  std::vector<PlacedNode> nodes;
  ForEachRow("places.csv", {"layout", "node", "x", "y", "width", "height"}, [&](const auto& csv, size_t row) {
    const auto number = [&](Column column) {
      if (const auto value = ToReal(csv.Cell(row, column))) return *value;
      throw std::runtime_error(
          fmt::format("{}, line {}: {} is no number", csv.origin, csv.rowLines[row], csv.columns[column]));
    };
    nodes.push_back({std::string(csv.Cell(row, Layout)),
                     std::string(csv.Cell(row, Node)),
                     {number(X), number(Y)},
                     {number(Width), number(Height)}});
  });
  return nodes;
}

struct CuedAnimation {
  std::string layout, path, animation;
  std::vector<std::string> cues;
};

std::vector<CuedAnimation> ReadCues() {
  enum Column { Layout, Node, Animation, Cues };
  std::vector<CuedAnimation> animations;
  ForEachRow("cues.csv", {"layout", "node", "animation", "cues"}, [&](const auto& csv, size_t row) {
    const auto cell = [&](Column column) { return std::string(csv.Cell(row, column)); };
    animations.push_back({cell(Layout), cell(Node), cell(Animation), Split(cell(Cues), ' ')});
  });
  return animations;
}

const NEAnimNode& RootOfLayout(const NEAnimNode& node) {
  const auto* parent = dynamic_cast<const NEAnimNode*>(node.getParent());
  return parent && node.getFile().empty() ? RootOfLayout(*parent) : node;
}

std::string PathInLayout(const host::engine::Node& node) {
  const auto* parent = dynamic_cast<const NEAnimNode*>(node.getParent());
  if (!parent) return node.getName();
  return (parent->getFile().empty() ? PathInLayout(*parent) : parent->getFile()) + '/' + node.getName();
}

const LooksOfNodes& GetLooks() {
  static const LooksOfNodes looks = ReadLooks();
  return looks;
}

/// A look that begins with a dot is one of the parent alone, whatever skin its layout has.
bool HasLook(const NEAnimNode& parent, const std::vector<std::string>& looks) {
  constexpr char ofParentAlone = '.';
  const std::string& skin = parent.getCurrentSkinName();
  const std::string& animation = parent.getAnimation().name;
  return std::ranges::any_of(looks, [&](std::string_view look) {
    if (look.starts_with(ofParentAlone)) return look.substr(1) == skin || look.substr(1) == animation;
    return look == skin || look == animation || look == RootOfLayout(parent).getCurrentSkinName();
  });
}

}  // namespace

bool IsInLookOfParent(const host::engine::Node& node) {
  const LooksOfNodes& looksOfNodes = GetLooks();
  const auto* parent = dynamic_cast<const NEAnimNode*>(node.getParent());
  if (!parent || !looksOfNodes.stems.contains(WithoutNumber(node.getName()))) return true;
  const std::string& skin = parent->getCurrentSkinName();
  const std::string& animation = parent->getAnimation().name;

  const std::string path = PathInLayout(node);
  auto named = looksOfNodes.find(path);
  if (named == looksOfNodes.end()) named = looksOfNodes.find(fmt::format("{}/{}", everyLayout, node.getName()));
  if (named != looksOfNodes.end()) return HasLook(*parent, named->second);
  const size_t digits = WithoutNumber(path).size();
  const auto numbered = looksOfNodes.find(path.substr(0, digits));
  if (numbered == looksOfNodes.end() || std::ranges::count(numbered->second, byNumber) == 0) return true;
  const std::optional<int64_t> shown = ToInteger(skin) ? ToInteger(skin) : ToInteger(animation);
  return !shown || ToInteger(path.substr(digits)) <= shown;
}

bool IsButtonInLook(const NEAnimNode& node, std::string_view type) {
  const auto found = GetLooks().find(fmt::format("{}/[{}]", RootOfLayout(node).getFile(), type));
  return found == GetLooks().end() || HasLook(node, found->second);
}

void ProvidePlaces() {
  static const std::vector<PlacedNode> nodes = ReadPlaces();
  for (const PlacedNode& node : nodes) {
    host::small::LayoutNodeFacts& facts = host::small::LayoutNode(node.layout, node.path);
    facts.position = node.position;
    facts.size = node.size;
  }
}

void ProvideCues() {
  static const std::vector<CuedAnimation> animations = ReadCues();
  for (const CuedAnimation& cued : animations)
    host::small::LayoutNode(cued.layout, cued.path).cues[cued.animation] = cued.cues;
}

}  // namespace demo
