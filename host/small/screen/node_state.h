/// What the small host keeps of a node, for its own files.
#pragma once
#include "host/scroll_slider.h"
#include "host/small/screen/timeline.h"
#include "host/widgets.h"

namespace host {

struct engine::Node::State {
  static State& Of(const Node& node) { return *node.state_; }

  Node* parent = nullptr;
  size_t place = 0;  // among its parent's children

  // A map adds and removes thousands of children at a time. So a new one only goes to the end and a removed one leaves
  // a gap, until somebody asks for them in their order.
  std::vector<std::shared_ptr<Node>> children;
  size_t gaps = 0;
  bool isSorted = true;
  void Tidy();

  std::string name;
  int64_t tag = 0, zOrder = 0;
  Point position, anchor;
  Size size;
  double scale = 1, rotation = 0;
  uint32_t color = white;
  bool isVisible = true;
  std::function<Point()> childShift;  // of one that scrolls: how far its children are from where their positions say

  std::vector<std::shared_ptr<TouchListener>> touchListeners;
  std::unique_ptr<small::Timeline> timeline;  // most nodes never need one
};

struct NEAnimNode::State {
  static State& Of(const NEAnimNode& node) { return *node.state_; }

  std::string file, skin, textureName;
  Animation animation;
  std::optional<int64_t> textureIndex;
  bool isEmptied = false;  // by changeFile(""); such a node grows no others
  bool isEnabled = true, swallowsTouches = true;
};

namespace small {
Timeline& TimelineOf(engine::Node& node);
/// Whether a finger can drag something out of it.
bool IsDragOutEnabled(const GUIScrollSlider& list);
}  // namespace small

}  // namespace host
