#include "ui/lists/nested_lists.h"
#include "host/node.h"
#include "host/scroll_slider.h"
#include "ui/window.h"

namespace game {
namespace {

using host::GUIScrollSlider;

/// A list's callbackSliderCanScroll. That of the outermost list knows which of the nest the finger has.
struct Permission {
  std::function<bool()> mayScroll;
  std::weak_ptr<host::engine::Node> dragged = {};
  std::optional<std::weak_ptr<const void>> opening = {};  // in which that drag began

  bool operator()(GUIScrollSlider& list) const;
};

Permission* PermissionOf(host::engine::Node& node) {
  auto* list = dynamic_cast<GUIScrollSlider*>(&node);
  return list ? list->callbackSliderCanScroll.target<Permission>() : nullptr;
}

Permission& NestOf(host::engine::Node& list) {
  Permission* outermost = PermissionOf(list);
  for (host::engine::Node* above = list.getParent(); above; above = above->getParent()) {
    if (Permission* permission = PermissionOf(*above)) outermost = permission;
  }
  return *outermost;
}

bool Permission::operator()(GUIScrollSlider& list) const {
  const Permission& nest = NestOf(list);
  const auto other = nest.dragged.lock();
  // The end of a drag never comes when its row was taken away or its window closed under the finger.
  const bool isUnderWay = other && &NestOf(*other) == &nest && !(nest.opening && nest.opening->expired());
  return (!isUnderWay || other.get() == &list) && mayScroll();
}

}  // namespace

void ScrollAlone(GUIScrollSlider& list, const ButtonOwner& owner, std::function<bool()> mayScroll) {
  list.callbackSliderCanScroll = Permission{std::move(mayScroll)};
  list.callbackSliderIsScrollingByTouch = [owner](GUIScrollSlider& dragged) {
    Permission& nest = NestOf(dragged);
    nest.dragged = dragged.weak_from_this();
    nest.opening.reset();
    if (owner && !owner->expired()) nest.opening = (*owner->lock())->Opening();
  };
  list.callbackSliderTouchEnd = [](GUIScrollSlider& released) {
    Permission& nest = NestOf(released);
    if (nest.dragged.lock().get() == &released) nest.dragged.reset();
  };
}

}  // namespace game
