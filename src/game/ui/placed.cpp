/*
 * Kept shares ownership of its node through held_, so the View on that node stays usable after the
 * node has left its parent. Placed also puts a new node on a parent, and takes it away when it is
 * destroyed or assigned to.
 */
#include "ui/placed.h"
#include "host/anim_node.h"

namespace game {

Kept::Kept(const View& view) : Kept(std::static_pointer_cast<host::NEAnimNode>(view.Node().shared_from_this())) {}
Kept::Kept(std::shared_ptr<host::NEAnimNode> node) : View(*node), held_(std::move(node)) {}

bool Kept::IsAttached() const { return held_->getParent() != nullptr; }

Placed::Placed(const View& parent, std::string_view layout, const Placement& placement)
    : Placed(parent.Node(), layout, placement) {}

Placed::Placed(host::engine::Node& parent, std::string_view layout, const Placement& placement)
    : Kept(host::NEAnimNode::createNodeFromFile(layout)) {
  held_->setName(placement.name);
  Place("", placement.position);
  parent.addChild(held_, placement.zOrder);
}

Placed& Placed::operator=(Placed&& other) noexcept {
  if (this == &other) return *this;
  // Its own node has to go before the assignment overwrites held_. One that was moved from has an
  // empty held_ and nothing to remove.
  if (held_) Remove();
  Kept::operator=(std::move(other));
  return *this;
}

Placed::~Placed() {
  if (held_) Remove();
}

}  // namespace game
