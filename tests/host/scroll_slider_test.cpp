/*
 * Drives a scroll list through its callbacks and checks which rows show, where they lie and whose
 * items they reuse. The fixture answers the list from `count` and records in `created` and `drawn`
 * what was asked of it. A test changes `count` or sets `onDraw`, then refreshes, jumps or scrolls.
 * Offsets grow from the list's start, while positions are lower left corners with y upwards.
 */
#include "host/scroll_slider.h"
#include "host/small/log.h"
#include "host/small/screen/display.h"
#include "host/small/screen/input.h"
#include "host/small/screen/node_tree.h"

namespace host {
namespace {

using Rows = std::vector<int64_t>;

/// A list of 100 by 100 whose rows are 40 high. Each shows its number.
struct OneList {
  OneList() {
    small::Reset();
    const auto made = GUIScrollSlider::create({100, 100}, {25, 40});
    parent->addChild(made);
    // `made` ends with the constructor, so the parent keeps the list alive. Once `parent` is
    // reset, `list` dangles.
    list = made.get();
    list->callbackItemsCountForSlider = [this](GUIScrollSlider&) { return count; };
    list->callbackCreateItemForSlider = [this](GUIScrollSlider&) {
      ++created;
      return NEAnimNode::createNodeFromFile("row.ani");
    };
    list->callbackSliderUpdate = [this](GUIScrollSlider&, int64_t row, NEAnimNode& item) {
      CHECK(row < count);
      item.setTag(row);
      drawn.push_back(row);
      if (onDraw) onDraw(row);
    };
  }

  Rows Shown() const {
    Rows shown;
    for (const auto& row : list->getRowsOnScreen()) {
      // The tag dates from the item's last draw, so an item reused for another row without a new
      // draw is found out here.
      CHECK(row.item->getTag() == row.number);
      shown.push_back(row.number);
    }
    CHECK(list->getChildren().size() == shown.size());
    return shown;
  }
  Point PositionOf(int64_t row) const { return small::RowOnScreen(*list, row)->getPosition(); }

  std::shared_ptr<engine::Node> parent = engine::Node::create();
  GUIScrollSlider* list = nullptr;
  int64_t count = 1000, created = 0;
  Rows drawn;
  std::function<void(int64_t row)> onDraw;
};

TEST_CASE_FIXTURE(OneList, "A list draws the rows that come into sight on the items of those that have left it") {
  list->refresh();
  CHECK(Shown() == Rows{0, 1, 2});
  CHECK(small::ScrollList(*list, 50));
  CHECK(Shown() == Rows{1, 2, 3});
  // Row 1 ends 80 below the start, which at offset 50 is 30 below the top edge: 100 - 30 = 70.
  CHECK(PositionOf(1) == Point{0, 70});
  CHECK(small::RowOnScreen(*list, 0) == nullptr);
  small::ScrollList(*list, -20);
  CHECK(Shown() == Rows{0, 1, 2, 3});
  CHECK(drawn == Rows{0, 1, 2, 3, 0});

  small::ScrollList(*list, 1e9);
  CHECK(Shown() == Rows{997, 998, 999});
  CHECK(PositionOf(999) == Point{0, 0});
  // Three items fill the first view, and row 3 takes over the one of row 0. At offset 30 four rows
  // are partly in sight, which needs a fourth.
  CHECK(created == 4);
}

TEST_CASE_FIXTURE(OneList, "A refresh keeps the list's place and each row's item as far as the count allows") {
  list->jumpToRow(10);
  const NEAnimNode* item = small::RowOnScreen(*list, 11);
  drawn.clear();
  list->refresh();
  CHECK(drawn == Rows{10, 11, 12});
  CHECK(small::RowOnScreen(*list, 11) == item);

  // The counts are tried in turn on one list. From offset 400, six rows allow at most 6 * 40 - 100
  // = 140, which lies in row 3. Two rows are shorter than the view, so the offset falls to 0 and
  // is still there when the count grows to nine.
  const std::pair<int64_t, Rows> cases[] = {{6, {3, 4, 5}}, {2, {0, 1}}, {0, {}}, {-1, {}}, {9, {0, 1, 2}}};
  for (const auto& [newCount, shown] : cases) {
    count = newCount;
    list->refresh();
    CHECK(Shown() == shown);
  }
  list->jumpToRow(50);
  CHECK(Shown() == Rows{6, 7, 8});
  list->jumpToRow(-1);
  CHECK(Shown() == Rows{0, 1, 2});
}

TEST_CASE_FIXTURE(OneList, "Rows of different prototypes have their own heights and items") {
  int64_t headline = 0;
  list->callbackItemPrototype = [&](GUIScrollSlider&, int64_t row) { return row % 3 == headline ? 1 : 0; };
  list->callbackItemHeightForPrototype = [](GUIScrollSlider&, int64_t prototype) { return prototype == 1 ? 10 : 50; };
  list->callbackCreateItemForPrototype = [](GUIScrollSlider&, int64_t prototype) {
    return NEAnimNode::createNodeFromFile(prototype == 1 ? "headline.ani" : "row.ani");
  };
  // Row 2 starts at 10 + 50 = 60 and row 3 ends at 120. With 60 at the top edge, row 3's lower
  // edge lies at 100 - 60 = 40.
  list->jumpToRow(2);
  CHECK(Shown() == Rows{2, 3, 4});
  CHECK(PositionOf(3).y == 40);

  // Row 3 turns from a headline into a plain row, so the item it stood on no longer fits and must
  // not be kept for it.
  headline = 1;
  list->jumpToRow(3);
  CHECK(Shown() == Rows{3, 4, 5});
  CHECK(small::RowOnScreen(*list, 3)->getFile() == "row.ani");
  CHECK(small::RowOnScreen(*list, 4)->getFile() == "headline.ani");
}

TEST_CASE_FIXTURE(OneList, "A list that scrolls to the right goes by widths and tells where its rows are") {
  std::vector<double> positions;
  list->callbackSliderItemPlaced = [&](GUIScrollSlider&, NEAnimNode&, double where) { positions.push_back(where); };
  list->setDirection(GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT);
  list->jumpToRow(2);
  CHECK(Shown() == Rows{2, 3, 4, 5});
  CHECK(PositionOf(3) == Point{25, 0});
  // These are the rows' middles as shares of the list's width: row 2 spans 0 to 25, which gives
  // 12.5 / 100.
  CHECK(positions == std::vector{0.125, 0.375, 0.625, 0.875});
}

TEST_CASE_FIXTURE(OneList, "Rows of no given height are as high as their layout, and a default node shows five") {
  const auto plain = GUIScrollSlider::create(small::defaultNodeSize);
  plain->callbackItemsCountForSlider = list->callbackItemsCountForSlider;
  plain->callbackCreateItemForSlider = list->callbackCreateItemForSlider;
  plain->refresh();
  plain->refresh();
  CHECK(plain->getRowsOnScreen().size() == 5);
  CHECK(created == 5);
}

TEST_CASE_FIXTURE(OneList, "A row that is being drawn may change or end its list") {
  SUBCASE("no row is asked for that has just gone") {
    onDraw = [&](int64_t) {
      // The exchange lets just the first draw refresh, as the draw of row 0 finds 1 already there.
      // Rows 21 and 22 of the first pass must not follow.
      if (std::exchange(count, 1) != 1) list->refresh();
    };
    list->jumpToRow(20);
    CHECK(Shown() == Rows{0});
    CHECK(drawn == Rows{20, 0});
  }
  SUBCASE("a jump wins over the one in progress") {
    onDraw = [&](int64_t row) {
      if (row == 6) list->jumpToRow(30);
    };
    list->jumpToRow(5);
    CHECK(Shown() == Rows{30, 31, 32});
  }
  SUBCASE("a list that is gone calls nobody") {
    list->refresh();
    // Offset 400 would show rows 10 to 12, but the list ends while row 10 is drawn. This handler
    // belongs to the fixture and so outlives the list.
    onDraw = [&](int64_t) { parent.reset(); };
    list->callbackSliderTouchEnd = [](GUIScrollSlider&) { FAIL_CHECK("called after its end"); };
    small::ScrollList(*list, 400);
    CHECK(drawn == Rows{0, 1, 2, 10});
  }
  SUBCASE("refreshing for ever is an error, not a hang") {
    onDraw = [&](int64_t) { list->refresh(); };
    list->refresh();
    CHECK(small::log.errors.size() == 1);
    onDraw = nullptr;
    list->refresh();
    CHECK(Shown() == Rows{0, 1, 2});
  }
  SUBCASE("an error costs only its own row") {
    onDraw = [&](int64_t row) {
      if (row == 1) throw std::runtime_error("broken");
    };
    list->refresh();
    CHECK(drawn == Rows{0, 1, 2});
    CHECK(small::log.errors.size() == 1);
  }
}

TEST_CASE_FIXTURE(OneList, "The player cannot drag a list that is disabled or vetoed, but its rows answer") {
  bool isDragged = false, mayScroll = true;
  list->callbackSliderCanScroll = [&](GUIScrollSlider&) { return mayScroll; };
  list->callbackSliderIsScrollingByTouch = [&](GUIScrollSlider&) { isDragged = true; };
  list->callbackSliderTouchEnd = [&](GUIScrollSlider&) { isDragged = false; };
  list->refresh();
  CHECK(small::DragList(*list, 10));
  CHECK(isDragged);
  small::ReleaseList(*list);

  // doctest runs the case anew for each subcase, so each lock is tried alone, on a list already
  // dragged by 10.
  SUBCASE("vetoed") { mayScroll = false; }
  SUBCASE("disabled") { list->setEnabled(false); }
  CHECK_FALSE(small::DragList(*list, 10));
  CHECK_FALSE(isDragged);
  CHECK(list->getScrollOffset() == 10);

  NEAnimNode& row = *small::RowOnScreen(*list, 1);
  row.callbackButton = [](NEAnimNode&, NEButtonEvent) {};
  CHECK(small::PressButton(row, "open"));
}

}  // namespace
}  // namespace host
