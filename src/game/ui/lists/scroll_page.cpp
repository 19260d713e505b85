/*
 * Stacks layouts downwards in a scroll view that replaces the area's earlier one. AddText and
 * AddFooter grow height_ through AddSpace, which sets the inner height and places the texts again.
 */
#include "ui/lists/scroll_page.h"
#include "host/anim_node.h"
#include "host/widgets.h"

namespace game {

ScrollPage::ScrollPage(const View& area) : scroll_(host::engine::ScrollView::create(area.Node().getContentSize())) {
  constexpr std::string_view name = "scroll_text";
  // The next page finds this one by the name. Without the removal, pages would pile up in the
  // area.
  if (host::engine::Node* earlier = area.Node().getChildByName(name)) earlier->removeFromParent();
  scroll_->setName(name);
  scroll_->setScrollBarEnabled(false);
  area.Node().addChild(scroll_);
}

View ScrollPage::AddLayout(const char* layout) {
  const auto added = host::NEAnimNode::createNodeFromFile(layout);
  scroll_->addChild(added);
  return View(*added);
}

View ScrollPage::AddText(const char* layout, std::string_view label, std::string_view text) {
  const View added = AddLayout(layout);
  added.Node().setAnchorPoint(0, 0);
  added.Text(label, text);
  added.Node(label).setAnchorPoint(0.5, 1);
  added.Place(label, {scroll_->getContentSize().width / 2, 0});
  // Comes before AddSpace, while height_ is still the depth of this text's upper edge.
  texts_.emplace_back(added, height_);
  AddSpace(added.TextSize(label).height);
  return added;
}

View ScrollPage::AddFooter(const char* layout, double height) {
  const View added = AddLayout(layout);
  added.Place("", {scroll_->getContentSize().width / 2, height / 2});
  AddSpace(height);
  return added;
}

// In a view 300 high, texts of 100 and 50 stand at 300 and 200. Another 250 of space makes the
// page 400 high, so they move to 400 and 300, and it begins to bounce.
void ScrollPage::AddSpace(double height) {
  height_ += height;
  const double viewHeight = scroll_->getContentSize().height;
  const double top = std::max(height_, viewHeight);
  scroll_->setInnerHeight(top);
  scroll_->setBounceEnabled(alwaysBounces_ || top > viewHeight);
  for (const auto& [text, depth] : texts_) text.Place("", {0, top - depth});  // positions count from the bottom
}

void ScrollPage::SetAlwaysBounces() {
  alwaysBounces_ = true;
  scroll_->setBounceEnabled(true);
}

}  // namespace game
