/*
 * Connects lists of items to the host's scrolling lists, both for ListBase, which owns its list,
 * and for Row::ShowList, whose list belongs to a node. Each showing is backed by a ListRows that
 * the host list's callbacks keep alive, and later calls find it again through the count callback.
 * Whether a list stays where it was scrolled or starts at its first item depends on whether its
 * rows still count as shown in the current opening. BeginListsAnew ends that state, and
 * KeepListsInPlace protects it while a page is redrawn.
 */
#include "ui/lists/list.h"
#include <utility>
#include "core/guard.h"
#include "host/scroll_slider.h"
#include "ui/buttons.h"
#include "ui/lists/list_scroll.h"
#include "ui/lists/nested_lists.h"
#include "ui/lists/scroll_page.h"
#include "ui/window.h"

namespace game {

using host::GUIScrollSlider;

/// Answers the host's list, which counts rows where the screen counts items. The host keeps rows of one size under one
/// prototype.
struct ListRows {
  // May be null: then the item count alone decides what is drawn, and the rows never count as
  // shown, so each ShowRows starts at the top.
  const ButtonOwner owner;
  const ListLayout layout;
  const ListBase::Source source;
  size_t count = 0;
  std::vector<double> prototypeSizes = {};
  double layoutSize = 0;                   // of a row, measured when it is first needed
  // Weak, so that it expires by itself when the opening ends and nobody has to reset it.
  std::weak_ptr<const void> shownIn = {};  // the opening, until another tab is chosen
  size_t firstShown = 0;                   // the item at which the next showing begins
  bool isKeptInPlace = false;  // by KeepListsInPlace, unless it shows something else by then
  bool isScrollingPaused = false;
  bool isHeld = false;                                        // for the tutorial
  // The keys are addresses for comparison only and are not dereferenced.
  std::unordered_map<const void*, int64_t> rowsOfItems = {};  // which each item has shown last

  size_t Cells() const { return static_cast<size_t>(layout.cells); }
  int64_t RowCount() const { return static_cast<int64_t>((count + Cells() - 1) / Cells()); }
  /// Until then it still has the rows of another opening or another tab.
  bool IsShown() const { return !shownIn.expired(); }
  void BeginShowing() {
    if (owner && !owner->expired()) shownIn = (*owner->lock())->Opening();
  }

  /// A list that belongs to its node may outlast the page whose function draws it.
  bool HasItem(size_t index) const { return index < count && !(owner && owner->expired()); }

  double SizeOfRow(int64_t row) {
    // A row beyond the count has no item to ask about, so it gets the common size instead. This
    // also keeps the height function from being called once the count is 0.
    if (source.height && row < RowCount()) return source.height(static_cast<size_t>(row) * Cells());
    if (layout.rowHeight > 0) return layout.rowHeight;
    if (layoutSize == 0) {
      // Builds a row just to measure it. The result is kept, as 0 stands for not yet measured.
      const host::Size size = host::NEAnimNode::createNodeFromFile(layout.row)->getContentSize();
      layoutSize = layout.isSideways ? size.width : size.height;
    }
    return layoutSize;
  }

  int64_t PrototypeOf(int64_t row) {
    const double size = SizeOfRow(row);
    auto found = std::ranges::find(prototypeSizes, size);
    // Appending leaves the earlier positions as they are, so prototypes the host already knows
    // keep their sizes.
    if (found == prototypeSizes.end()) found = prototypeSizes.insert(found, size);
    return found - prototypeSizes.begin();
  }

  /// Whether the item has shown another row until now.
  bool IsReusedFor(int64_t number, const host::NEAnimNode& item) {
    // A new item is entered with this number and so counts as not reused. An item that showed row
    // 4 and now gets 9 gives true; drawing 9 in it again gives false.
    const auto [shown, isNew] = rowsOfItems.try_emplace(&item, number);
    return std::exchange(shown->second, number) != number;
  }

  void DrawRow(int64_t number, host::NEAnimNode& item) {
    // The item may have been drawn before, and its old handlers would still act for the earlier
    // row.
    ClearButtonHandlers(item);
    const Row row(View(item), owner);
    if (*layout.heldAnimation) row.Hold("", layout.heldAnimation);
    for (int place = 0; place < layout.cells; ++place) {
      // Row 2 at 3 cells covers the indices 6, 7 and 8; with 7 items, only the first of these
      // cells is shown.
      const auto index = static_cast<size_t>(number * layout.cells + place);
      const Row cell = *layout.cell ? row.Cell(layout.cell, place + 1) : row;
      cell.Show("", HasItem(index));
      if (!HasItem(index)) continue;
      // An item that cannot be drawn costs its own cell and no other. Left in sight, that would show an earlier item.
      if (!RunGuarded(*layout.row ? layout.row : "a list", [&] { source.draw(index, cell); })) cell.Show("", false);
    }
  }
};

namespace {

std::shared_ptr<GUIScrollSlider> AddSlider(const View& area) {
  const auto slider = GUIScrollSlider::create(area.Node().getContentSize());
  slider->setAnchorPoint(0, 0);
  area.Node().addChild(slider);
  return slider;
}

/// Null when there is none.
GUIScrollSlider* FindSlider(const View& area) {
  // The newest: the page that is being replaced may still have its own there.
  const auto& children = area.Node().getChildren();
  // Children are added at the end, so going backwards meets the newest first.
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (auto* slider = dynamic_cast<GUIScrollSlider*>(child->get())) return slider;
  }
  return nullptr;
}

/// A list's callbackItemsCountForSlider, by which its rows are found again.
struct CountRows {
  std::shared_ptr<ListRows> rows;
  int64_t operator()(GUIScrollSlider&) const { return rows->RowCount(); }
};

/// Null before its first showing.
ListRows* RowsOf(const GUIScrollSlider& slider) {
  // Gives null too when the callback holds another type of callable, such as a wrapped one. The
  // pointer is valid only until the callback is replaced.
  const auto* count = slider.callbackItemsCountForSlider.target<CountRows>();
  return count ? count->rows.get() : nullptr;
}

enum class Lists { All, ButThoseThatKeepTheirPlace };

// Goes depth first through the node itself and everything below it, including lists inside the
// rows of other lists. A list that is not connected is not visited, but its children still are.
template <class Visit> void VisitListsBelow(host::engine::Node& node, const Visit& visit) {
  auto* list = dynamic_cast<GUIScrollSlider*>(&node);
  if (ListRows* rows = list ? RowsOf(*list) : nullptr) visit(*list, *rows);
  for (const auto& child : node.getChildren()) VisitListsBelow(*child, visit);
}

void BeginBelow(host::engine::Node& node, Lists which) {
  VisitListsBelow(node, [which](GUIScrollSlider&, ListRows& rows) {
    if (!(rows.layout.keepsPlace && which == Lists::ButThoseThatKeepTheirPlace)) {
      // Without an opening IsShown is false, so the next showing starts at its first item instead
      // of where the last one was scrolled to.
      rows.shownIn.reset();
      rows.isKeptInPlace = false;
    }
  });
}

/// From now on the host's list holds the rows.
void Connect(GUIScrollSlider& slider, const std::shared_ptr<ListRows>& rows) {
  slider.setDirection(rows->layout.isSideways ? host::GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT
                                              : host::GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_DOWN);
  slider.setPosition(rows->layout.offset.x, rows->layout.offset.y);
  slider.setEnabled(rows->layout.canScroll);
  slider.setBounceEnabled(rows->layout.bounces);
  // The flag is read each time the condition is asked, so SetCanScroll takes effect without
  // connecting again.
  ScrollAlone(slider, rows->owner, [rows] { return !rows->isScrollingPaused; });
  // Assigned bare, unlike the others: inside Guarded it would have another type, and RowsOf would
  // find no rows.
  slider.callbackItemsCountForSlider = CountRows{rows};
  slider.callbackItemPrototype =
      Guarded("a list", [rows](GUIScrollSlider&, int64_t row) { return rows->PrototypeOf(row); });
  slider.callbackItemHeightForPrototype = Guarded("a list", [rows](GUIScrollSlider&, int64_t prototype) {
    return rows->prototypeSizes.at(static_cast<size_t>(prototype));
  });
  slider.callbackCreateItemForPrototype = Guarded(
      "a list", [rows](GUIScrollSlider&, int64_t) { return host::NEAnimNode::createNodeFromFile(rows->layout.row); });
  slider.callbackSliderUpdate = Guarded("a list", [rows](GUIScrollSlider&, int64_t row, host::NEAnimNode& item) {
    // Must come before DrawRow, since drawing may show lists inside the item. Those would
    // otherwise take over the scroll position that belonged to the row shown here before.
    if (rows->IsReusedFor(row, item)) BeginBelow(item, Lists::All);
    rows->DrawRow(row, item);
  });
}

}  // namespace

// Row

Row::Row(const View& view, Screen& screen) : Row(view, screen.Life()) {}
Row::Row(Screen& screen) : Row(screen, screen) {}

// Registers the cell with this row's node, so that a button elsewhere in the row with this number
// as its id reaches the cell's handlers.
Row Row::Cell(std::string_view path, int64_t number) const {
  const Row cell = At(path, number);
  AddButtonCell(Node(), number, cell.Node());
  return cell;
}

void Row::OnButton(std::string_view type, const ButtonIds& ids, OnTap run) const {
  SetButtonHandler(Node(), type, owner_, std::move(run), Gesture::Tap, ids);
}

void Row::OnButton(std::string_view type, Action run) const { OnButton(type, IgnoringButton(std::move(run))); }
void Row::OnButton(std::string_view type, OnTap run) const { SetButtonHandler(Node(), type, owner_, std::move(run)); }

void Row::OnButton(std::string_view type, Gesture gesture, Action run) const {
  OnButton(type, gesture, IgnoringButton(std::move(run)));
}

void Row::OnButton(std::string_view type, Gesture gesture, OnTap run) const {
  SetButtonHandler(Node(), type, owner_, std::move(run), gesture);
}

// Shows new rows in the list that stands at the node, or adds one if there is none. The items live
// in the draw function and so last as long as the host list's callbacks.
void Row::ShowRows(std::string_view path, const ListLayout& layout, size_t count,
                   std::function<void(size_t, const Row&)> draw, std::vector<double> sizes) const {
  ListBase::Source source{.draw = std::move(draw)};
  if (!sizes.empty()) source.height = [sizes = std::move(sizes)](size_t index) { return sizes.at(index); };
  const auto rows = std::make_shared<ListRows>(ListRows{owner_, layout, std::move(source), count});
  rows->BeginShowing();

  const View area = At(path);
  GUIScrollSlider* const found = FindSlider(area);
  GUIScrollSlider& slider = found ? *found : *AddSlider(area);
  const ListRows* earlier = RowsOf(slider);
  // Decided before Connect, which replaces the callback that holds the earlier rows. Keeping the
  // place takes earlier rows that are still shown, and either the layout's wish or
  // KeepListsInPlace. The new rows start with isKeptInPlace false, so a second showing in the same
  // redraw goes to the top unless the layout keeps its place.
  const bool staysInPlace = earlier && earlier->IsShown() && (layout.keepsPlace || earlier->isKeptInPlace);
  Connect(slider, rows);
  staysInPlace ? slider.refresh() : slider.jumpToRow(0);
}

// ListBase

ListBase::ListBase(Screen& screen, std::string_view path, const ListLayout& layout, Source source)
    : rows_(std::make_shared<ListRows>(ListRows{screen.Life(), layout, std::move(source)})),
      slider_(AddSlider(screen.At(path))) {
  Connect(*slider_, rows_);
}

ListBase::~ListBase() {
  // With no items left, HasItem is false and the draw function, which may refer to the list being
  // destroyed, is not called again.
  rows_->count = 0;  // the host may hold its list for longer than the items last
  slider_->removeFromParent();
}

void ListBase::Redraw() { slider_->refresh(); }

void ListBase::SetCanScroll(bool canScroll) {
  rows_->isScrollingPaused = !canScroll;  // not by disabling it, which would cost a drag that is under way its end
  // Pausing ends here and leaves a hold as it is; only allowing scrolling lifts it.
  if (!canScroll) return;
  slider_->setEnabled(true);
  rows_->isHeld = false;
}

void ListBase::ScrollToTop() {
  // While a page is redrawn in place, its usual call to go to the top must not move the list.
  if (rows_->isKeptInPlace) return;
  rows_->firstShown = 0;
  if (rows_->IsShown()) slider_->setScrollOffset(0);
}

void ListBase::ScrollTo(size_t index) {
  if (rows_->isKeptInPlace) return;
  if (rows_->IsShown()) return slider_->jumpToRow(static_cast<int64_t>(index / rows_->Cells()));
  // Nothing is shown yet, so the item is remembered and Refresh begins there.
  rows_->firstShown = index;
}

View ListBase::HoldAt(size_t index) {
  const auto& shown = slider_->getRowsOnScreen();
  // Searches afresh on each call, as ScrollTo may change which rows are on the screen.
  const auto find = [&] {
    return std::ranges::find(shown, static_cast<int64_t>(index / rows_->Cells()), &GUIScrollSlider::Row::number);
  };
  if (find() == shown.end()) ScrollTo(index);
  // Thrown before the list is disabled, so a failed call leaves it scrollable as it was.
  if (find() == shown.end()) throw std::out_of_range(fmt::format("the list has no item {}", index));
  slider_->setEnabled(false);
  rows_->isHeld = true;
  return View(*find()->item);
}

void ListBase::Refresh(size_t count) {
  rows_->count = count;
  // Rows already shown in this opening are redrawn where they are, so an update does not throw the
  // player back to the top.
  if (rows_->IsShown()) return Redraw();
  // Has to precede ScrollTo, which only jumps when the rows count as shown and otherwise just
  // stores the index. The exchange uses up the stored start, so the next opening begins at 0
  // again.
  rows_->BeginShowing();
  ScrollTo(std::exchange(rows_->firstShown, 0));
}

void BeginListsAnew(const View& view) { BeginBelow(view.Node(), Lists::ButThoseThatKeepTheirPlace); }

void KeepListsInPlace(const View& view, const Action& draw) {
  const auto keep = [&](bool isKept) {
    // Only lists shown at this moment are marked; one left from another opening or tab still
    // starts at its beginning. The second call removes the marks from whatever lists are there
    // after drawing.
    VisitListsBelow(view.Node(),
                    [isKept](GUIScrollSlider&, ListRows& rows) { rows.isKeptInPlace = isKept && rows.IsShown(); });
  };
  keep(true);
  draw();
  keep(false);
}

void FreeHeldLists(const View& view) {
  VisitListsBelow(view.Node(), [](GUIScrollSlider& list, ListRows& rows) {
    // Touches only lists that HoldAt has stopped and gives them back the layout's setting, whereas
    // SetCanScroll(true) enables a list regardless of its layout.
    if (std::exchange(rows.isHeld, false)) list.setEnabled(rows.layout.canScroll);
  });
}

// For callers that need a list to be there already: it throws where FindSlider would return null.
host::GUIScrollSlider& ListAt(const View& area) {
  if (GUIScrollSlider* slider = FindSlider(area)) return *slider;
  throw std::logic_error("no list stands at the node");
}

double GetScrollOffset(const View& area) { return ListAt(area).getScrollOffset(); }

void OnScrolled(Screen& screen, std::string_view path, Action run) {
  OnRowPlaced(screen, path, [run = std::move(run)](const View&, double) { run(); });
}

void OnRowPlaced(Screen& screen, std::string_view path, std::function<void(const View&, double)> run) {
  // A list has one such callback, so a later call for the same list replaces the earlier one,
  // including one set through OnScrolled. The list must already stand at the path.
  ListAt(screen.At(path)).callbackSliderItemPlaced =
      Guarded("a list", [life = screen.Life(), run](GUIScrollSlider&, host::NEAnimNode& item, double position) {
        Screen::RunIfOpen(life, [&] { run(View(item), position); });
      });
}

void PlaceList(const View& area, Offset corner, Size size) {
  GUIScrollSlider& list = ListAt(area);
  list.setPosition(corner.x, corner.y);
  list.setContentSize(size.width, size.height);
}

void ShowScrollText(const View& area, const char* rowLayout, std::string_view label, std::string_view text) {
  constexpr double margin = 10;  // above and below the text
  ScrollPage page(area);
  // The page is filled from top to bottom, so the order of these calls puts one margin above the
  // text and one below.
  page.AddSpace(margin);
  page.AddText(rowLayout, label, text);
  page.AddSpace(margin);
}

}  // namespace game
