/*
 * Keeps the tree of nodes, converts points between their spaces and passes timed work to a
 * timeline. A parent owns its children through shared pointers, while a child has just a raw
 * pointer back, which must be cleared whenever the two part. Siblings stay sorted by zOrder_, on
 * which addChild relies when it inserts. Conversions climb the chain of parents, so that chain
 * must never form a loop.
 */
#include "host/node.h"
#include <cmath>
#include <numbers>
#include <stdexcept>
#include "host/small/timeline.h"

namespace host::engine {
namespace {

using Kind = small::Timeline::Kind;

Point TurnClockwise(Point point, double degrees) {
  if (degrees == 0) return point;
  const double radians = degrees * std::numbers::pi / 180;
  const double sine = std::sin(radians), cosine = std::cos(radians);
  // With y pointing up, 90 degrees take (0, 1) to (1, 0).
  return {point.x * cosine + point.y * sine, point.y * cosine - point.x * sine};
}

}  // namespace

std::shared_ptr<Node> Node::create() { return std::make_shared<Node>(); }

Node::Node() = default;

Node::~Node() {
  // The timeline was given a reference to this node, so it goes first, while the node's children
  // and members still exist.
  timeline_.reset();
  removeAllChildren();
}

// The tree

void Node::addChild(std::shared_ptr<Node> child, int64_t zOrder) {
  if (!child) throw std::invalid_argument("addChild: there is no child");
  // Starting at this node covers both adding it to itself and adding one of its ancestors. A loop
  // would make the walks over parent_ endless.
  for (const Node* above = this; above; above = above->parent_) {
    if (above == child.get()) throw std::invalid_argument("addChild: a node cannot stand below itself");
  }
  // This comes after the checks, so a refused child stays where it was. The parameter keeps the
  // child alive between its two parents.
  child->removeFromParent();
  child->parent_ = this;
  child->zOrder_ = zOrder;
  // The search runs from the back and stops at the first sibling that is not above the child, so
  // among equals the newest comes last: adding a 1 to 0, 1, 2 puts it just before the 2.
  auto place = children_.end();
  while (place != children_.begin() && place[-1]->zOrder_ > zOrder) --place;
  children_.insert(place, std::move(child));
}

void Node::removeChild(Node& child) {
  if (child.parent_ != this) return;
  child.parent_ = nullptr;
  const auto place = std::ranges::find(children_, &child, [](const auto& each) { return each.get(); });
  const auto removed = std::move(*place);  // it goes last, as what it holds may come back here when it goes
  children_.erase(place);
}

void Node::removeAllChildren() {
  // The list is emptied before any child is destroyed, so code that runs then finds no
  // half-removed children. Clearing the pointers matters for children that someone else still
  // holds.
  const auto removed = std::exchange(children_, {});
  for (const auto& child : removed) child->parent_ = nullptr;
}

void Node::removeFromParent() {
  if (parent_) parent_->removeChild(*this);
}

Node* Node::getChildByName(std::string_view name) const {
  for (const auto& child : children_) {
    if (child->name_ == name) return child.get();
  }
  return nullptr;
}

Node* Node::getChildByTag(int64_t tag) const {
  const auto found = std::ranges::find(children_, tag, &Node::tag_);
  return found == children_.end() ? nullptr : found->get();
}

void Node::setZOrder(int64_t zOrder) {
  // Adding the node again sorts it in anew, and the shared pointer keeps it alive while its parent
  // lets go of it. An unchanged order leaves its place among equals alone.
  if (parent_ && zOrder != zOrder_) parent_->addChild(shared_from_this(), zOrder);
  zOrder_ = zOrder;
}

// Place

Point Node::toParentSpace(Point point) const {
  // Scaling and turning happen around the anchor, which lands on position_. For a size of 100 by
  // 50, a centred anchor, scale 2, no rotation and position (10, 10), the corner (100, 50) goes to
  // (110, 60).
  const Point fromAnchor{(point.x - anchor_.x * size_.width) * scale_, (point.y - anchor_.y * size_.height) * scale_};
  const Point turned = TurnClockwise(fromAnchor, rotation_);
  return {position_.x + turned.x, position_.y + turned.y};
}

Point Node::convertToWorldSpace(Point point) const {
  point = toParentSpace(point);
  if (!parent_) return point;
  const Point shift = parent_->childShift();
  return parent_->convertToWorldSpace({point.x + shift.x, point.y + shift.y});
}

Point Node::convertToNodeSpace(Point point) const {
  if (parent_) {
    // The parent's shift, added on the way up in convertToWorldSpace, is taken off again here.
    const Point inParent = parent_->convertToNodeSpace(point), shift = parent_->childShift();
    point = {inParent.x - shift.x, inParent.y - shift.y};
  }
  const Point anchor{anchor_.x * size_.width, anchor_.y * size_.height};
  if (scale_ == 0) return anchor;  // the whole node is that one point
  // The steps of toParentSpace are undone in reverse order: position, rotation, scale, then
  // anchor.
  const Point turned = TurnClockwise({point.x - position_.x, point.y - position_.y}, -rotation_);
  return {anchor.x + turned.x / scale_, anchor.y + turned.y / scale_};
}

Rect Node::boundingBox() const {
  // All four corners are needed, as rotation can make any of them the outermost: 100 by 50 turned
  // by 90 degrees covers 50 by 100.
  const Point a = toParentSpace({0, 0}), b = toParentSpace({size_.width, 0});
  const Point c = toParentSpace({0, size_.height}), d = toParentSpace({size_.width, size_.height});
  const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
  const auto [bottom, top] = std::minmax({a.y, b.y, c.y, d.y});
  return {left, bottom, right - left, top - bottom};
}

// Time

small::Timeline& Node::timeline() {
  // Created on first use; isPaused checks the pointer itself, so asking does not create one.
  if (!timeline_) timeline_ = std::make_unique<small::Timeline>(*this);
  return *timeline_;
}

void Node::runAction(Action action, int64_t tag) { timeline().Start({Kind::Action, tag}, std::move(action)); }
void Node::stopAction(int64_t tag) { timeline().Stop({Kind::Action, tag}); }
void Node::stopAllActions() { timeline().StopAll(Kind::Action); }

void Node::scheduleOnce(std::function<void()> run, double seconds, std::string_view key) {
  Action action = Action::call(std::move(run));
  action.steps.front().seconds = seconds;
  small::Timeline::Handle handle{.kind = Kind::Scheduled, .key = std::string(key)};
  // An earlier call under the same key is stopped, so the new one replaces it. With an empty key
  // nothing is stopped.
  unschedule(handle.key);
  timeline().Start(std::move(handle), std::move(action));
}

void Node::unschedule(std::string_view key) {
  if (!key.empty()) timeline().Stop({.kind = Kind::Scheduled, .key = std::string(key)});
}

void Node::pause() { timeline().SetPaused(true); }
void Node::resume() { timeline().SetPaused(false); }
bool Node::isPaused() const { return timeline_ && timeline_->IsPaused(); }

}  // namespace host::engine
