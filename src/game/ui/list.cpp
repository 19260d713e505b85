/*
 * Feeds a screen's items to the host's scrolling list, which deals only in rows and their sizes.
 * The constructor hangs the list at a node and wires its callbacks to one shared Slider, which
 * answers for the row count, the sizes and the drawing. Refresh stores the new item count there
 * before it has the list refreshed, since the answers are computed from that count. ShowScrollText
 * stands apart and builds a scrolling page for a single text.
 */
#include "ui/list.h"
#include "core/guard.h"
#include "host/scroll_slider.h"
#include "host/widgets.h"
#include "ui/buttons.h"
#include "ui/window.h"

namespace game {

void Row::OnButton(std::string_view type, Action run) const { OnButton(type, IgnoringButton(std::move(run))); }
void Row::OnButton(std::string_view type, OnTap run) const {
  SetButtonHandler(Node(), type, screen_->Life(), std::move(run));
}

/// Answers the host's list, which counts rows where the screen counts items. The host keeps rows of one size under one
/// prototype.
struct ListBase::Slider {
  Screen& screen;
  const ListLayout layout;
  const Source source;
  const std::shared_ptr<host::GUIScrollSlider> node;
  size_t count = 0;
  std::vector<double> prototypeSizes = {};
  double layoutSize = 0;  // of a row, measured when it is first needed

  size_t Cells() const { return static_cast<size_t>(layout.cells); }
  // Rounds up so that a partly filled last row counts: 7 items at 3 cells give (7 + 2) / 3 = 3
  // rows, and 0 items give none.
  int64_t RowCount() const { return static_cast<int64_t>((count + Cells() - 1) / Cells()); }

  double SizeOfRow(int64_t row) {
    // The height function takes an item, so the first one of a row speaks for all of it: row 2 at
    // 3 cells asks for item 6.
    if (source.height) return source.height(static_cast<size_t>(row) * Cells());
    if (layout.rowHeight > 0) return layout.rowHeight;
    if (layoutSize == 0) {
      const host::Size size = host::NEAnimNode::createNodeFromFile(layout.row)->getContentSize();
      layoutSize = layout.isSideways ? size.width : size.height;
    }
    return layoutSize;
  }

  // The prototype is the position of the size in prototypeSizes: rows of 80, 120 and 80 give 0, 1
  // and 0. Sizes are only appended, so a number once handed out keeps its meaning.
  int64_t PrototypeOf(int64_t row) {
    const double size = SizeOfRow(row);
    auto found = std::ranges::find(prototypeSizes, size);
    if (found == prototypeSizes.end()) found = prototypeSizes.insert(found, size);
    return found - prototypeSizes.begin();
  }

  void DrawRow(int64_t row, host::NEAnimNode& item) {
    ClearButtonHandlers(item);
    for (size_t cell = 0; cell < Cells(); ++cell) {
      const size_t index = static_cast<size_t>(row) * Cells() + cell;
      const View view = *layout.cell ? View(item).At(layout.cell + std::to_string(cell + 1)) : View(item);
      // With 7 items at 3 cells, row 2 covers the items 6 to 8, and the cells for 7 and 8 are
      // hidden.
      if (*layout.cell) view.Show("", index < count);
      // An item that cannot be drawn costs its own cell and no other.
      if (index < count) RunGuarded(layout.row, [&] { source.draw(index, Row(view, screen)); });
    }
  }
};

ListBase::ListBase(Screen& screen, std::string_view path, const ListLayout& layout, Source source)
    : slider_(new Slider{screen, layout, std::move(source), host::GUIScrollSlider::create()}) {
  using host::GUIScrollSlider;
  // The host may hold its list for longer than this one lasts.
  const auto ask = [weak = std::weak_ptr(slider_)](auto question) {
    // The weak pointer is locked anew for each question. Once the Slider has gone, the host gets
    // an empty answer, such as 0 rows or a null node.
    return Guarded("a list", [weak, question](GUIScrollSlider&, auto&&... arguments) {
      const auto slider = weak.lock();
      using Answer = decltype(question(*slider, arguments...));
      return slider ? question(*slider, arguments...) : Answer();
    });
  };
  GUIScrollSlider& list = *slider_->node;
  list.callbackItemsCountForSlider = ask([](Slider& slider) { return slider.RowCount(); });
  list.callbackItemPrototype = ask([](Slider& slider, int64_t row) { return slider.PrototypeOf(row); });
  list.callbackItemHeightForPrototype =
      ask([](Slider& slider, int64_t prototype) { return slider.prototypeSizes.at(static_cast<size_t>(prototype)); });
  list.callbackCreateItemForPrototype =
      ask([](Slider& slider, int64_t) { return host::NEAnimNode::createNodeFromFile(slider.layout.row); });
  list.callbackSliderUpdate = ask([](Slider& slider, int64_t row, host::NEAnimNode& item) { slider.DrawRow(row, item); });

  const Size area = screen.SizeOf(path);
  list.setContentSize(area.width, area.height);
  list.setAnchorPoint(0, 0);
  list.setDirection(layout.isSideways ? host::GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT
                                      : host::GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_DOWN);
  screen.Node(path).addChild(slider_->node);
}

ListBase::~ListBase() { slider_->node->removeFromParent(); }

void ListBase::ScrollToTop() { ScrollTo(0); }
// Integer division finds the row: item 7 at 3 cells is in row 2.
void ListBase::ScrollTo(size_t index) { slider_->node->jumpToRow(static_cast<int64_t>(index / slider_->Cells())); }
void ListBase::Redraw() { slider_->node->refresh(); }

void ListBase::Refresh(size_t count) {
  slider_->count = count;
  Redraw();
}

void ShowScrollText(const View& area, const char* rowLayout, std::string_view label, std::string_view text) {
  constexpr double margin = 10;  // above and below the text
  const Size size = area.SizeOf();
  const auto row = host::NEAnimNode::createNodeFromFile(rowLayout);
  const View page(*row);
  page.Text(label, text);
  // The page is at least as high as the area. With an area of 200, a text of 300 gives a page of
  // 320 that scrolls; a text of 100 gives 200, and bouncing is turned off below.
  const double height = std::max(page.TextSize(label).height + 2 * margin, size.height);
  page.Node(label).setAnchorPoint(0.5, 1);
  page.Place(label, {size.width / 2, height - margin});

  constexpr std::string_view name = "scroll_text";
  // A repeated call for the same area replaces the earlier page instead of laying a second one
  // over it.
  if (host::engine::Node* earlier = area.Node().getChildByName(name)) earlier->removeFromParent();
  const auto scroll = host::engine::ScrollView::create({size.width, size.height});
  scroll->setName(name);
  scroll->setScrollBarEnabled(false);
  scroll->setInnerHeight(height);
  scroll->setBounceEnabled(height > size.height);
  scroll->addChild(row);
  area.Node().addChild(scroll);
}

}  // namespace game
