/// What stands in for the screen and for the files of layouts and maps, and which textures are loaded.
#pragma once
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>
#include "host/anim_node.h"
#include "host/small/runtime.h"

namespace host::small {

using NameSet = std::set<std::string, std::less<>>;

// There are no layout files: a layout has every node and animation that it is asked for, and its nodes stand at the
// origin of their parents. The sizes are such that a list at any node shows five rows.
inline constexpr Size defaultLayoutSize{60, 60};
inline constexpr Size defaultNodeSize{400, 300};
inline constexpr int64_t defaultSkinCount = 8;
inline constexpr Duration animationTime = std::chrono::milliseconds(500);

/// Where a node of a layout file differs from that. It counts for the nodes that grow afterwards.
struct LayoutNodeFacts {
  bool isMissing = false;
  std::optional<Size> size;
  std::optional<Point> position, anchor;
  std::optional<int64_t> fontSize;
  std::optional<double> lineWidth;
  int64_t skinCount = defaultSkinCount;
  NameSet missingAnimations;
  std::map<std::string, std::vector<std::string>, std::less<>> cues;  // by animation; spread evenly over it
};
/// `LayoutNode("shop.ani", "goods/slider").size = Size{300, 900};` The empty path is the root.
LayoutNodeFacts& LayoutNode(std::string_view file, std::string_view path = "");

struct TileLayerFacts {
  bool isFilled = true;
  std::set<std::pair<int64_t, int64_t>> exceptions{};  // the holes of a filled layer, the tiles of an empty one
};
/// What every map file holds: at first a world without a blocked cell.
struct TileMapFacts {
  Size cells{29, 29}, cellSize{1280, 640};
  std::map<std::string, TileLayerFacts> layers{{"layer1", {.isFilled = false}}, {"layer2", {}}, {"layer3", {}}};
};

/// A file and a path in it are looked up for every node that grows, so they need no strings of their own for that.
struct ByFileAndPath {
  using is_transparent = void;
  using Key = std::pair<std::string_view, std::string_view>;
  bool operator()(const Key& one, const Key& other) const { return one < other; }
};

struct Display {
  Size visibleSize{720, 360};
  Size nodeSize = defaultNodeSize;  // of those that grow afterwards
  bool hasWebView = true;
  bool wrapsAtSpaces = false;
  TileMapFacts tileMap;
  std::map<std::pair<std::string, std::string>, LayoutNodeFacts, ByFileAndPath> layoutNodes;
  bool growsNodes = true;  // false for a host whose layouts have only those
  std::weak_ptr<engine::Node> particleTarget;
  /// Hears what the game layer asks of a layout: a node ("" for the use), its text or picture, or a skin or an
  /// animation by its name.
  std::function<void(const NEAnimNode& node, std::string_view use, std::string_view name)> onLayoutUse;
};
extern Display& display;
void TellLayoutUse(const engine::Node& node, std::string_view use = "", std::string_view name = "");

struct Textures {
  NameSet cached;                                            // of sprites and skeletal figures
  std::vector<std::string> removed;                          // every key that was removed from the cache
  std::map<std::string, int64_t, std::less<>> spriteFrames;  // the sets in use, with the number of their users
  int64_t unusedRemovals = 0;                                // calls of removeUnusedTextures()
  bool autoRemovesTextures = false, autoRemovesAnimData = false;
};
extern Textures& textures;

}  // namespace host::small
