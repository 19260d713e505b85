/*
 * Implements the node tree: who stands below whom, where each node lies, and what runs on it over
 * time. A parent owns its children through shared pointers, while a child knows its parent by a
 * plain pointer that is cleared on removal. Children are kept loosely, with gaps and out of order,
 * until getChildren() or many removals make Tidy() put them right. Places are converted step by
 * step along the parents, and everything timed is handed to a Timeline that is made on first use.
 */
#include "host/node.h"
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <utility>
#include "host/small/screen/node_state.h"

namespace host::engine {
namespace {

using Kind = small::Timeline::Kind;
using small::TimelineOf;

Point TurnClockwise(Point point, double degrees) {
  if (degrees == 0) return point;
  const double radians = degrees * std::numbers::pi / 180;
  const double sine = std::sin(radians), cosine = std::cos(radians);
  // The y-axis points up, so (1, 0) turned by 90 degrees becomes (0, -1).
  return {point.x * cosine + point.y * sine, point.y * cosine - point.x * sine};
}

Point AnchorInPoints(const Node::State& node) {
  // The anchor is a fraction of the size: (0.5, 0.5) of 400 x 300 is the point (200, 150).
  return {node.anchor.x * node.size.width, node.anchor.y * node.size.height};
}

Point ToParentSpace(const Node::State& node, Point point) {
  const Point anchor = AnchorInPoints(node);
  // Scale and rotation leave the anchor fixed, and it lands on the node's position. With position
  // (10, 10), size 100 x 100, a central anchor and scale 2, the corner (0, 0) lands at (-90, -90).
  const Point turned =
      TurnClockwise({(point.x - anchor.x) * node.scale, (point.y - anchor.y) * node.scale}, node.rotation);
  return {node.position.x + turned.x, node.position.y + turned.y};
}

Point ChildShiftOf(const Node& node) {
  const auto& shift = Node::State::Of(node).childShift;
  return shift ? shift() : Point{};
}

/// The hindmost that fits, without putting the children in order.
template <class Fits> Node* FindChild(const Node::State& parent, Fits fits) {
  Node* found = nullptr;
  for (const auto& child : parent.children) {
    if (!child || !fits(Node::State::Of(*child))) continue;
    // In sorted children the first match is already the hindmost.
    if (parent.isSorted) return child.get();
    // Strictly less, so that among equals the one added first wins, as it would after the stable
    // sort.
    if (!found || child->getZOrder() < found->getZOrder()) found = child.get();
  }
  return found;
}

}  // namespace

Node::Node() : state_(std::make_unique<State>()) {}

Node::~Node() {
  // Timeline, children and listeners go while the state is still whole, since what they hold may
  // call back to this node as it is destroyed.
  state_->timeline.reset();
  removeAllChildren();
  state_->touchListeners.clear();
}

std::shared_ptr<Node> Node::create() { return std::make_shared<Node>(); }

// The tree

void Node::State::Tidy() {
  if (gaps == 0 && isSorted) return;
  // Gaps go first, as the sort and the numbering below look into every child.
  std::erase(children, nullptr);
  // Stable, so that children of the same z-order stay in the order in which they were added.
  if (!isSorted) std::ranges::stable_sort(children, {}, [](const auto& child) { return Of(*child).zOrder; });
  // removeChild() finds a child by its place, so that has to match the index whenever children
  // shift.
  for (size_t index = 0; index < children.size(); ++index) Of(*children[index]).place = index;
  gaps = 0;
  isSorted = true;
}

void Node::addChild(std::shared_ptr<Node> child, int64_t zOrder) {
  if (!child) throw std::invalid_argument("addChild: there is no child");
  for (const Node* above = this; above; above = above->getParent()) {
    if (above == child.get()) throw std::invalid_argument("addChild: a node cannot stand below itself");
  }
  // Also for a child that is already here: it leaves a gap and moves to the end. The parameter
  // keeps it alive meanwhile.
  child->removeFromParent();
  auto& children = state_->children;
  // Looks only at the last child. After 0 and 5, another 5 keeps the order and a 3 breaks it; a
  // gap at the end has no z-order to compare, so it counts as broken.
  if (!children.empty() && (!children.back() || children.back()->getZOrder() > zOrder)) state_->isSorted = false;
  child->state_->parent = this;
  child->state_->place = children.size();
  child->state_->zOrder = zOrder;
  children.push_back(std::move(child));
}

void Node::removeChild(Node& child) {
  if (child.getParent() != this) return;
  child.state_->parent = nullptr;
  // It goes last, as what it holds may come back here when it goes.
  const auto removed = std::move(state_->children[child.state_->place]);
  // The removed child leaves a null behind, so the others keep their places and no removal has to
  // shift them. Only when more than half are gaps are they closed: of 10 children, at the sixth
  // removal.
  if (++state_->gaps > state_->children.size() / 2) state_->Tidy();
}

void Node::removeAllChildren() {
  // The list is emptied and every parent cleared before the children are released at the end, so a
  // destructor that looks at this node finds no half-removed child.
  const auto removed = std::exchange(state_->children, {});
  state_->gaps = 0;
  state_->isSorted = true;
  for (const auto& child : removed) {
    if (child) child->state_->parent = nullptr;
  }
}

void Node::removeFromParent() {
  if (Node* parent = getParent()) parent->removeChild(*this);
}

Node* Node::getParent() const { return state_->parent; }

const std::vector<std::shared_ptr<Node>>& Node::getChildren() const {
  // Sorts and closes gaps even though the method is const. The reference is to the live list, so a
  // loop over it must not add or remove children here.
  state_->Tidy();
  return state_->children;
}

Node* Node::getChildByName(std::string_view name) const {
  return FindChild(*state_, [name](const State& child) { return child.name == name; });
}

Node* Node::getChildByTag(int64_t tag) const {
  return FindChild(*state_, [tag](const State& child) { return child.tag == tag; });
}

void Node::setZOrder(int64_t zOrder) {
  // Adding it again puts it last, and so in front of siblings that already have the new z-order.
  if (getParent() && zOrder != getZOrder()) getParent()->addChild(shared_from_this(), zOrder);
  state_->zOrder = zOrder;
}

int64_t Node::getZOrder() const { return state_->zOrder; }
void Node::setName(std::string_view name) { state_->name = name; }
const std::string& Node::getName() const { return state_->name; }
void Node::setTag(int64_t tag) { state_->tag = tag; }
int64_t Node::getTag() const { return state_->tag; }

// Place and look

void Node::setPosition(double x, double y) { state_->position = {x, y}; }
void Node::setPosition(Point position) { state_->position = position; }
Point Node::getPosition() const { return state_->position; }
void Node::setAnchorPoint(double x, double y) { state_->anchor = {x, y}; }
void Node::setAnchorPoint(Point anchor) { state_->anchor = anchor; }
Point Node::getAnchorPoint() const { return state_->anchor; }
void Node::setContentSize(double width, double height) { state_->size = {width, height}; }
void Node::setContentSize(Size size) { state_->size = size; }
Size Node::getContentSize() const { return state_->size; }
void Node::setScale(double scale) { state_->scale = scale; }
double Node::getScale() const { return state_->scale; }
void Node::setRotation(double degrees) { state_->rotation = degrees; }
double Node::getRotation() const { return state_->rotation; }
void Node::setColor(uint32_t rgba) { state_->color = rgba; }
uint32_t Node::getColor() const { return state_->color; }
void Node::setVisible(bool visible) { state_->isVisible = visible; }
bool Node::isVisible() const { return state_->isVisible; }

Point Node::convertToWorldSpace(Point point) const {
  point = ToParentSpace(*state_, point);
  const Node* parent = getParent();
  if (!parent) return point;
  const Point shift = ChildShiftOf(*parent);
  // The parent's shift applies to its children but not to the parent itself, so it is added
  // between the two conversions.
  return parent->convertToWorldSpace({point.x + shift.x, point.y + shift.y});
}

Point Node::convertToNodeSpace(Point point) const {
  if (const Node* parent = getParent()) {
    // Undoes convertToWorldSpace() from the outside in: first the parents, then the shift, the
    // position, the rotation and the scale.
    const Point inParent = parent->convertToNodeSpace(point), shift = ChildShiftOf(*parent);
    point = {inParent.x - shift.x, inParent.y - shift.y};
  }
  const State& node = *state_;
  const Point anchor = AnchorInPoints(node);
  if (node.scale == 0) return anchor;  // the whole node is that one point
  const Point turned = TurnClockwise({point.x - node.position.x, point.y - node.position.y}, -node.rotation);
  return {anchor.x + turned.x / node.scale, anchor.y + turned.y / node.scale};
}

Rect Node::boundingBox() const {
  const auto [width, height] = state_->size;
  // A turned node needs all four corners: 100 x 50 at 90 degrees has a box of 50 x 100. The result
  // is in the parent's space, without the parent's shift.
  const Point a = ToParentSpace(*state_, {0, 0}), b = ToParentSpace(*state_, {width, 0});
  const Point c = ToParentSpace(*state_, {0, height}), d = ToParentSpace(*state_, {width, height});
  const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
  const auto [bottom, top] = std::minmax({a.y, b.y, c.y, d.y});
  return {left, bottom, right - left, top - bottom};
}

// Time

void Node::runAction(Action action, int64_t tag) { TimelineOf(*this).Start({Kind::Action, tag}, std::move(action)); }
void Node::stopAction(int64_t tag) { TimelineOf(*this).Stop({Kind::Action, tag}); }
void Node::stopAllActions() { TimelineOf(*this).StopAll(Kind::Action); }

void Node::scheduleOnce(std::function<void()> run, double seconds, std::string_view key) {
  Action action = Action::call(std::move(run));
  // The delay is the length of the action's single step.
  action.steps.front().seconds = seconds;
  small::Timeline::Handle handle{.kind = Kind::Scheduled, .key = std::string(key)};
  // A new run replaces a waiting one of the same key. Runs with an empty key do not replace each
  // other, and unschedule() cannot reach them.
  unschedule(handle.key);
  TimelineOf(*this).Start(std::move(handle), std::move(action));
}

void Node::unschedule(std::string_view key) {
  if (!key.empty()) TimelineOf(*this).Stop({.kind = Kind::Scheduled, .key = std::string(key)});
}

void Node::pause() { TimelineOf(*this).SetPaused(true); }
void Node::resume() { TimelineOf(*this).SetPaused(false); }
// Asks without TimelineOf(), which would make a timeline just for the question.
bool Node::isPaused() const { return state_->timeline && state_->timeline->IsPaused(); }

}  // namespace host::engine

host::small::Timeline& host::small::TimelineOf(engine::Node& node) {
  auto& timeline = engine::Node::State::Of(node).timeline;
  // The timeline refers to its node and is owned by that node's state, so it does not outlive it.
  if (!timeline) timeline = std::make_unique<Timeline>(node);
  return *timeline;
}
