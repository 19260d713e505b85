/// Scrolling lists and texts. They stand at a node of the layout and fill it. Of a list and the lists inside its rows,
/// a finger scrolls only one at a time.
#pragma once
#include "ui/view.h"

namespace host {
class GUIScrollSlider;
}

namespace game {

struct ListLayout {
  const char* row;        // layout of a row
  double rowHeight = 0;   // 0: as high as its layout
  int cells = 1;          // items in a row, which then stand at its nodes …
  const char* cell = "";  // … of this name followed by 1, 2, …; those left over are hidden. See Row::Cell
  bool isSideways = false;
  const char* heldAnimation = "";  // every row shows its last frame
  bool canScroll = true;
  bool bounces = true;      // the player can drag it beyond its ends
  bool keepsPlace = false;  // for Row::ShowList, which otherwise starts at the first item every time
  Offset offset = {};       // of the list from its node
};

/// A row of a list while it is drawn, a cell of it, or any other part of a screen that has buttons of its own:
/// `Row(At("own_anim"), *this)`.
class Row : public View {
 public:
  Row(const View& view, Screen& screen);
  Row(Screen& screen);  // the whole of it, wherever a row is asked for
  Row(const View& view, ButtonOwner owner) : View(view), owner_(std::move(owner)) {}
  Row At(std::string_view path) const { return {View::At(path), owner_}; }
  Row At(std::string_view path, int64_t number) const { return {View::At(path, number), owner_}; }

  /// A numbered node whose button may lie beside it, anywhere in this row, with the number as its id: such a button
  /// reaches the cell's handlers as one inside the cell does. The cells of a list and the places of rewards are such.
  Row Cell(std::string_view path, int64_t number) const;

  /// Capture what the row stands for, not its position: by the time of the tap the list may have changed.
  void OnButton(std::string_view type, Action run) const;
  void OnButton(std::string_view type, OnTap run) const;  // for the button's place, not for its id
  /// It comes before a handler of the same type without ids, which then takes all others.
  void OnButton(std::string_view type, const ButtonIds& ids, OnTap run) const;
  /// For another gesture than a tap: `cell.OnButton("item", Gesture::Hold, [=] { … });`
  void OnButton(std::string_view type, Gesture gesture, Action run) const;
  void OnButton(std::string_view type, Gesture gesture, OnTap run) const;

  /// A list inside a row or a tip, where no member can hold a List: it belongs to its node, and outlasts a
  /// page. `draw` is void(const Item&, const Row&) and is kept. One node always takes the same layout. The sizes are
  /// those of the rows, where they differ: their heights or, sideways, their widths.
  template <class Item, class Draw> void ShowList(std::string_view path, const ListLayout& layout,
                                                  std::vector<Item> items, Draw draw,
                                                  std::vector<double> sizes = {}) const {
    const size_t count = items.size();
    ShowRows(
        path, layout, count,
        [items = std::move(items), draw](size_t index, const Row& row) { draw(items[index], row); }, std::move(sizes));
  }

 private:
  void ShowRows(std::string_view path, const ListLayout& layout, size_t count,
                std::function<void(size_t index, const Row&)> draw, std::vector<double> sizes) const;
  ButtonOwner owner_;
};

struct ListRows;

/// What all lists have in common.
class ListBase {
 public:
  ListBase(const ListBase&) = delete;
  void ScrollToTop();
  /// Before the first Show, it says where that begins.
  void ScrollTo(size_t index);
  /// For the tutorial to point at: the item's row, in sight. The player cannot scroll this list any more.
  View HoldAt(size_t index);
  /// Whether the player can scroll it: not while he drags something out of it. True also lifts HoldAt and the layout's
  /// `canScroll`.
  void SetCanScroll(bool canScroll);
  /// Draws the rows on the screen again.
  void Redraw();

  struct Source {
    std::function<void(size_t index, const Row&)> draw;
    std::function<double(size_t index)> height{};  // for rows of different heights
  };

 protected:
  ListBase(Screen& screen, std::string_view path, const ListLayout& layout, Source source);
  ~ListBase();
  void Refresh(size_t count);

 private:
  const std::shared_ptr<ListRows> rows_;
  const std::shared_ptr<host::GUIScrollSlider> slider_;
};

/// A list that has nodes only for the rows on the screen. It keeps the items that it was given and draws each when it
/// comes into sight, which may be long after the records behind them have changed.
template <class Item> class List : public ListBase {
 public:
  /// `draw` is a member function of the screen: void DrawItem(const Item&, const Row&).
  template <class Owner, class Draw>
    requires std::is_member_function_pointer_v<Draw>
  List(Owner& screen, std::string_view path, const ListLayout& layout, Draw draw)
      : ListBase(screen, path, layout, {.draw = [this, &screen, draw](size_t index, const Row& row) {
                   (screen.*draw)(items_[index], row);
                 }}) {}
  template <class Owner, class Draw> List(Owner& screen, std::string_view path, const char* rowLayout, Draw draw)
      : List(screen, path, ListLayout{.row = rowLayout}, draw) {}
  /// Or a free function, for rows that need nothing of their screen.
  List(Screen& screen, std::string_view path, const ListLayout& layout, void (*draw)(const Item&, const Row&))
      : ListBase(screen, path, layout,
                 {.draw = [this, draw](size_t index, const Row& row) { draw(items_[index], row); }}) {}
  /// For rows of different heights: double HeightOf(const Item&).
  template <class Owner, class Draw, class Height>
  List(Owner& screen, std::string_view path, const ListLayout& layout, Draw draw, Height height)
      : ListBase(screen, path, layout,
                 {.draw = [this, &screen, draw](size_t index, const Row& row) { (screen.*draw)(items_[index], row); },
                  .height = [this, &screen, height](size_t index) { return (screen.*height)(items_[index]); }}) {}

  void Show(std::vector<Item> items) {
    items_ = std::move(items);
    Refresh(items_.size());
  }
  const std::vector<Item>& Items() const { return items_; }

 private:
  std::vector<Item> items_;
};

/// A long text at `area`, which scrolls when it is higher than that: the `label` of a row with this layout. For
/// several texts, or other margins than 10, there is ui/lists/scroll_page.h.
void ShowScrollText(const View& area, const char* rowLayout, std::string_view label, std::string_view text);

}  // namespace game
