/// The scrolling list.
#pragma once
#include "host/anim_node.h"

namespace host {

/// It has nodes only for the rows on the screen and reuses those that leave it for rows of the same prototype. Rows
/// count from 0; "height" is a width in a list that scrolls to the right.
///
/// A callback may refresh or scroll the list, which then happens as soon as it returns, or remove it.
class GUIScrollSlider : public engine::Node {
 public:
  struct State;
  GUIScrollSlider();
  ~GUIScrollSlider() override;

  /// Rows whose height neither `itemSize` nor the callback gives are as high as their layout.
  static std::shared_ptr<GUIScrollSlider> create(
      Size size = {}, Size itemSize = {}, GUI_SCROLL_DIRECTION direction = GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_DOWN);

  void setDirection(GUI_SCROLL_DIRECTION direction);
  GUI_SCROLL_DIRECTION getDirection() const;
  /// Whether the player can scroll it. The buttons of its rows answer either way.
  void setEnabled(bool enabled);
  bool isEnabled() const;
  /// At first it follows the finger beyond its ends, and springs back. Without bouncing it stops there.
  void setBounceEnabled(bool enabled);
  bool isBounceEnabled() const;
  /// Whether a finger that leaves the list through its top edge drags something out of it. It then scrolls no more.
  void setDragOutEnabled(bool enabled);

  /// Asks for the count and the heights again and redraws the rows on the screen. The list keeps its place, and each
  /// row its item, on which there may be a finger.
  void refresh();
  /// The same, with that row first, or as near to that as the end of the list allows.
  void jumpToRow(int64_t row);
  /// From the start of the first row. Only the rows that come into sight are drawn.
  void setScrollOffset(double offset);
  double getScrollOffset() const;

  struct Row {
    int64_t number = 0, prototype = 0;
    std::shared_ptr<NEAnimNode> item;
  };
  /// In their order.
  const std::vector<Row>& getRowsOnScreen() const;
  int64_t getRowCount() const;

  std::function<int64_t(GUIScrollSlider& list)> callbackItemsCountForSlider;
  std::function<int64_t(GUIScrollSlider& list, int64_t row)> callbackItemPrototype;
  std::function<double(GUIScrollSlider& list, int64_t prototype)> callbackItemHeightForPrototype;
  std::function<std::shared_ptr<NEAnimNode>(GUIScrollSlider& list, int64_t prototype)> callbackCreateItemForPrototype;
  /// Instead of the three above, for rows of one kind.
  std::function<std::shared_ptr<NEAnimNode>(GUIScrollSlider& list)> callbackCreateItemForSlider;
  /// Fills a row, or hides its item. The item may have shown another row before.
  std::function<void(GUIScrollSlider& list, int64_t row, NEAnimNode& item)> callbackSliderUpdate;
  /// For each row on the screen after every move: where its middle is, from 0 at the list's start to 1 at its end.
  std::function<void(GUIScrollSlider& list, NEAnimNode& item, double position)> callbackSliderItemPlaced;
  /// Asked before a drag moves the list: keeps nested lists from scrolling together. The first to move keeps the drag,
  /// so ask only those that scroll the way the finger goes.
  std::function<bool(GUIScrollSlider& list)> callbackSliderCanScroll;
  /// The finger has moved the list. Not while it glides on by itself.
  std::function<void(GUIScrollSlider& list)> callbackSliderIsScrollingByTouch;
  /// The finger has let go of it, or the system has taken the touch away.
  std::function<void(GUIScrollSlider& list)> callbackSliderTouchEnd;
  /// A drag out of the list: where on the screen the finger has left it, has moved to and has let go.
  std::function<void(GUIScrollSlider& list, Point location)> callbackSliderDragOutBegan, callbackSliderDragOutMoved,
      callbackSliderDragOutEnded;

 private:
  const std::unique_ptr<State> state_;
};

}  // namespace host
