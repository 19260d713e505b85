/*
 * Stands in for layout files with nodes that come into being when they are asked for.
 * getNodeByName() walks a path and has FindOrGrow() create a child that is not there, shaped by
 * the facts known about it or by defaults. playAnimation() turns an animation's cues and end into
 * steps on the node's timeline, and these call the handlers of the node and the layout nodes above
 * it. The names of animations, skins and files are kept in the node's state, and uses are reported
 * through TellLayoutUse().
 */
#include "host/anim_node.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_state.h"

namespace host {
namespace {

using engine::Action;
using small::LayoutNodeFacts;
using small::TellLayoutUse;

// Null means that nothing is known about the node, not that it is missing. The pointer leads into
// display.layoutNodes and holds as long as the entry there does.
const LayoutNodeFacts* FactsOf(std::string_view file, std::string_view path) {
  const auto& known = small::display.layoutNodes;
  const auto found = known.find(small::ByFileAndPath::Key(file, path));
  return found == known.end() ? nullptr : &found->second;
}

/// What the nearest layout file at or above the node says about the node at `path` below it, if anything.
const LayoutNodeFacts* FactsOf(const NEAnimNode& node, std::string_view path = "") {
  // Spares the walk upwards when there are no facts at all.
  if (small::display.layoutNodes.empty()) return nullptr;
  // The nearest file decides, even if it says nothing about the path; files further up are not
  // asked.
  if (!node.getFile().empty()) return FactsOf(node.getFile(), path);
  // A parent of another node type ends the search.
  const auto* parent = dynamic_cast<const NEAnimNode*>(node.getParent());
  if (!parent) return nullptr;
  // The path grows at the front on the way up: "glow" below "icon" below "row", whose parent has
  // the file "list", is looked up as "row/icon/glow" in "list".
  return FactsOf(*parent, path.empty() ? node.getName() : fmt::format("{}/{}", node.getName(), path));
}

std::shared_ptr<NEAnimNode> Grow(Size defaultSize, const LayoutNodeFacts* facts) {
  auto node = std::make_shared<NEAnimNode>();
  node->setContentSize(defaultSize);
  if (!facts) return node;
  // Replaces the default from above; a fact that is not given leaves the node's own value.
  if (facts->size) node->setContentSize(*facts->size);
  if (facts->position) node->setPosition(*facts->position);
  if (facts->anchor) node->setAnchorPoint(*facts->anchor);
  if (facts->fontSize) node->setFontSize(*facts->fontSize);
  if (facts->lineWidth) node->setWidth(*facts->lineWidth);
  return node;
}

NEAnimNode* FindOrGrow(NEAnimNode& parent, std::string_view name) {
  // A child of another type gives null, and no second child of that name is grown beside it.
  if (engine::Node* child = parent.getChildByName(name)) return dynamic_cast<NEAnimNode*>(child);
  // After changeFile("") a node has no layout, so it grows nothing, whatever the facts or
  // growsNodes say.
  if (NEAnimNode::State::Of(parent).isEmptied) return nullptr;
  const LayoutNodeFacts* facts = FactsOf(parent, name);
  // Known facts decide by themselves, so a listed node grows even when growsNodes is off;
  // growsNodes rules the unknown ones.
  if (facts ? facts->isMissing : !small::display.growsNodes) return nullptr;
  auto child = Grow(small::display.nodeSize, facts);
  // Taken before the pointer is moved away; from then on the parent owns the child.
  NEAnimNode* grown = child.get();
  grown->setName(name);
  parent.addChild(std::move(child));
  return grown;
}

/// The layout nodes from this one upwards, as they stand now. Not held: one that a handler ends hears no more.
std::vector<std::weak_ptr<engine::Node>> Audience(NEAnimNode& node) {
  std::vector<std::weak_ptr<engine::Node>> audience;
  for (engine::Node* above = &node; above; above = above->getParent()) {
    const auto* layout = dynamic_cast<const NEAnimNode*>(above);
    // Nodes without a handler at this moment are left out, so one set by another handler during
    // the report is not called.
    if (layout && (layout->callbackAnimEnd || layout->callbackAnimEvent)) audience.push_back(above->weak_from_this());
  }
  return audience;
}

void ReportCue(NEAnimNode& node, std::string_view cue) {
  for (const auto& each : Audience(node)) {
    // The static cast is right because Audience() lists only NEAnimNode objects; a node that is
    // gone gives null.
    const auto layout = std::static_pointer_cast<NEAnimNode>(each.lock());
    if (layout) small::Call("callbackAnimEvent", layout->callbackAnimEvent, node, "", cue);
  }
}

void ReportEnd(NEAnimNode& node, const std::function<void()>& onEnd) {
  const std::string animation = node.getAnimation().name;  // a handler may play the next one
  // Collected before onEnd runs, as that may take the node out of its parents or change their
  // handlers.
  const auto audience = Audience(node);
  small::Call("the end of an animation", onEnd);
  for (const auto& each : audience) {
    const auto layout = std::static_pointer_cast<NEAnimNode>(each.lock());
    if (layout) small::Call("callbackAnimEnd", layout->callbackAnimEnd, node, animation);
  }
}

/// The node's current animation: its cues and its end, at equal distances.
Action Playback(NEAnimNode& node, std::function<void()> onEnd) {
  // The animation must already be set in the node's state, since its name selects the cues.
  Action playback;
  if (const LayoutNodeFacts* facts = FactsOf(node)) {
    if (const auto cues = facts->cues.find(node.getAnimation().name); cues != facts->cues.end()) {
      for (const std::string& cue : cues->second)
        playback.steps.push_back({.then = [&node, cue] { ReportCue(node, cue); }});
    }
  }
  playback.steps.push_back({.then = [&node, onEnd = std::move(onEnd)] { ReportEnd(node, onEnd); }});
  // The end is a step too, so the division is never by zero. With two cues there are three steps
  // of a third of animationTime each: cues after one and two thirds, the end after the whole.
  const double distance = small::ToSeconds(small::animationTime / std::ssize(playback.steps));
  for (Action::Step& step : playback.steps) step.seconds = distance;
  return playback;
}

void StopAnimation(const engine::Node& node) {
  // A node without a timeline has nothing to stop, and none is made for it.
  if (const auto& timeline = engine::Node::State::Of(node).timeline)
    timeline->StopAll(small::Timeline::Kind::Animation);
}

}  // namespace

NEAnimNode::NEAnimNode() : state_(std::make_unique<State>()) {}
// State is a complete type here, which the unique_ptr needs to destroy it.
NEAnimNode::~NEAnimNode() = default;

std::shared_ptr<NEAnimNode> NEAnimNode::createNodeFromFile(std::string_view file) {
  // The empty path stands for the root of the file itself.
  auto root = Grow(small::defaultLayoutSize, FactsOf(file, ""));
  root->state_->file = file;
  TellLayoutUse(*root);
  return root;
}

void NEAnimNode::changeFile(std::string_view file) {
  // Setting the same file again keeps children, skin and animation. The empty name always goes
  // through, so that a node that never had a file is marked as emptied too.
  if (file == state_->file && !file.empty()) return;
  state_->file = file;
  state_->isEmptied = file.empty();
  state_->skin.clear();
  state_->textureName.clear();
  state_->textureIndex.reset();
  state_->animation = {};
  StopAnimation(*this);
  // The children belonged to the old file; those of the new one grow when they are next asked for.
  removeAllChildren();
  TellLayoutUse(*this);
}

// An empty path answers the node itself, and the first part that cannot be found or grown ends the
// walk with null.
NEAnimNode* NEAnimNode::getNodeByName(std::string_view path) {
  NEAnimNode* node = this;
  while (node && !path.empty()) {
    const std::string_view name = path.substr(0, path.find('/'));
    // Takes the separator along, but the last part has none: for "a/b" it removes 2 characters and
    // then 1, not 2.
    path.remove_prefix(std::min(name.size() + 1, path.size()));
    // Leading or doubled separators are passed over, so "a//b" means "a/b".
    if (name.empty()) continue;
    node = FindOrGrow(*node, name);
    if (node) TellLayoutUse(*node);
  }
  return node;
}

void NEAnimNode::playAnimation(std::string_view name, int64_t frame, bool hold, std::function<void()> onEnd) {
  // Told before the check, so a request for a missing animation is reported as well.
  TellLayoutUse(*this, "animation", name);
  // The current animation goes on, and onEnd is not called.
  if (!sharedData().hasAnimationNamed(name)) return;
  // Set before Playback(), which reads the name from here.
  state_->animation = {std::string(name), frame, hold};
  StopAnimation(*this);
  // A held animation gets no steps, so it reports neither cues nor an end, and onEnd is dropped.
  if (!hold) small::TimelineOf(*this).Start({small::Timeline::Kind::Animation}, Playback(*this, std::move(onEnd)));
}

NEAnimNode::SharedData NEAnimNode::sharedData() const { return {*this}; }

int64_t NEAnimNode::SharedData::getSkinCount() const {
  const LayoutNodeFacts* facts = FactsOf(node);
  return facts ? facts->skinCount : small::defaultSkinCount;
}

bool NEAnimNode::SharedData::hasAnimationNamed(std::string_view name) const {
  const LayoutNodeFacts* facts = FactsOf(node);
  // Without facts any name counts as present; with them, only those listed as missing do not.
  return !facts || !facts->missingAnimations.contains(name);
}

void NEAnimNode::useSkin(std::string_view name) {
  state_->skin = name;
  TellLayoutUse(*this, "skin", name);
}

void NEAnimNode::changeTextureName(std::string_view image) {
  state_->textureName = image;
  // Name and index exclude each other: setting one clears the other, so the state shows the latest
  // choice.
  state_->textureIndex.reset();
  TellLayoutUse(*this, "picture");
}

void NEAnimNode::changeTexture(int64_t index) {
  state_->textureName.clear();
  state_->textureIndex = index;
  TellLayoutUse(*this, "picture");
}

const std::string& NEAnimNode::getFile() const { return state_->file; }
const NEAnimNode::Animation& NEAnimNode::getAnimation() const { return state_->animation; }
const std::string& NEAnimNode::getCurrentSkinName() const { return state_->skin; }
const std::string& NEAnimNode::getTextureName() const { return state_->textureName; }
std::optional<int64_t> NEAnimNode::getTextureIndex() const { return state_->textureIndex; }
void NEAnimNode::setEnabled(bool enabled) { state_->isEnabled = enabled; }
bool NEAnimNode::isEnabled() const { return state_->isEnabled; }
void NEAnimNode::setSwallowTouches(bool swallow) { state_->swallowsTouches = swallow; }

}  // namespace host
