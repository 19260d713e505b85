/// The scrolling list.
#pragma once
#include <map>
#include "host/anim_node.h"

namespace host {

/// It has nodes only for the rows on the screen and reuses those that leave it for rows of the same prototype. Rows
/// count from 0; "height" is a width in a list that scrolls to the right.
///
/// A callback may refresh or scroll the list, which then happens as soon as it returns, or remove it.
class GUIScrollSlider : public engine::Node {
 public:
  /// Rows whose height neither `itemSize` nor the callback gives are as high as their layout.
  static std::shared_ptr<GUIScrollSlider> create(
      Size size = {}, Size itemSize = {}, GUI_SCROLL_DIRECTION direction = GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_DOWN);

  void setDirection(GUI_SCROLL_DIRECTION direction) { direction_ = direction; }
  GUI_SCROLL_DIRECTION getDirection() const { return direction_; }
  /// Whether the player can scroll it. The buttons of its rows answer either way.
  void setEnabled(bool enabled) { isEnabled_ = enabled; }
  bool isEnabled() const { return isEnabled_; }

  /// Asks for the count and the heights again and redraws the rows on the screen. The list keeps its place.
  void refresh();
  /// The same, with that row first, or as near to that as the end of the list allows.
  void jumpToRow(int64_t row);
  /// From the start of the first row. Only the rows that come into sight are drawn.
  void setScrollOffset(double offset);
  double getScrollOffset() const { return offset_; }

  struct Row {
    int64_t number = 0, prototype = 0;
    std::shared_ptr<NEAnimNode> item;
  };
  /// In their order.
  const std::vector<Row>& getRowsOnScreen() const { return rows_; }
  int64_t getRowCount() const { return static_cast<int64_t>(places_.size()); }

  std::function<int64_t(GUIScrollSlider& list)> callbackItemsCountForSlider;
  std::function<int64_t(GUIScrollSlider& list, int64_t row)> callbackItemPrototype;
  std::function<double(GUIScrollSlider& list, int64_t prototype)> callbackItemHeightForPrototype;
  std::function<std::shared_ptr<NEAnimNode>(GUIScrollSlider& list, int64_t prototype)> callbackCreateItemForPrototype;
  /// Instead of the three above, for rows of one kind.
  std::function<std::shared_ptr<NEAnimNode>(GUIScrollSlider& list)> callbackCreateItemForSlider;
  /// Fills a row. The item may have shown another row before.
  std::function<void(GUIScrollSlider& list, int64_t row, NEAnimNode& item)> callbackSliderUpdate;
  /// For each row on the screen after every move: where its middle is, from 0 at the list's start to 1 at its end.
  std::function<void(GUIScrollSlider& list, NEAnimNode& item, double position)> callbackSliderItemPlaced;
  /// Asked before a drag moves the list: keeps nested lists from scrolling together.
  std::function<bool(GUIScrollSlider& list)> callbackSliderCanScroll;
  std::function<void(GUIScrollSlider& list)> callbackSliderIsScrollingByTouch;
  std::function<void(GUIScrollSlider& list)> callbackSliderTouchEnd;

 private:
  class Pass;
  struct Place {
    int64_t prototype = 0;
    double start = 0, end = 0;
  };
  /// What has been asked of the list and is not done yet.
  struct Wanted {
    bool refresh = false;
    std::optional<int64_t> row;
    std::optional<double> offset;
  };
  void update();

  GUI_SCROLL_DIRECTION direction_ = GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_DOWN;
  Size itemSize_;
  bool isEnabled_ = true;
  double offset_ = 0;
  std::vector<Place> places_;  // of all rows
  std::vector<Row> rows_;
  std::multimap<int64_t, std::shared_ptr<NEAnimNode>> spareItems_;  // by prototype
  Wanted wanted_;
  bool isUpdating_ = false, wasAskedAgain_ = false;
};

}  // namespace host
