/*
 * Keeps the rows of a scrolling list, with items only for those in view. Public methods note in
 * `wanted` what they are asked for and call Update, which runs a Pass again and again until no
 * callback has asked for more. A pass measures all rows if a refresh is due, settles the offset,
 * then shows, fills and reports the rows in view. Items that leave the view wait in spareItems for
 * another row of their prototype.
 */
#include "host/scroll_slider.h"
#include <utility>
#include "host/logger.h"
#include "host/small/runtime.h"
#include "host/small/screen/node_state.h"

namespace host {

struct GUIScrollSlider::State {
  static State& Of(const GUIScrollSlider& list) { return *list.state_; }

  // Measured along the scroll direction from the start of the list, not of the view. Rows of 50
  // and 30 lie at 0 to 50 and 50 to 80; since they are in order without gaps, ShowRows can search
  // them by halves.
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

  GUI_SCROLL_DIRECTION direction = GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_DOWN;
  Size itemSize;
  bool isEnabled = true, isDragOutEnabled = false;
  bool isBounceEnabled = true;  // only to be read back: without pictures, a list is always at rest within its ends
  double offset = 0;
  std::vector<Place> places;  // of all rows
  // Sorted by number, which ShowRow relies on to find a row.
  std::vector<Row> rows;
  std::multimap<int64_t, std::shared_ptr<NEAnimNode>> spareItems;  // by prototype
  Wanted wanted;
  bool isUpdating = false, wasAskedAgain = false;
};

namespace {

using Place = GUIScrollSlider::State::Place;
using Row = GUIScrollSlider::Row;

/// One go at bringing the rows up to date. Any callback may make it pointless, by asking the list for something else or
/// by removing it. The pass then makes no further call, as the rows that it knows of may no longer exist.
class Pass {
 public:
  explicit Pass(GUIScrollSlider& list)
      : list_(list),
        state_(GUIScrollSlider::State::Of(list)),
        held_(list.weak_from_this().lock()),
        hadParent_(list.getParent() != nullptr) {}

  void Run() {
    // Reset before any callback runs, so that whatever one of them asks for is noticed.
    state_.wasAskedAgain = false;
    if (state_.wanted.refresh && !Measure()) return;
    Scroll();
    if (!ShowRows()) return;
    // Cleared only when the rows are done, so a pass cut short leaves its task to the next. It
    // must also come before ReportPlaces, whose callbacks may ask for something new.
    state_.wanted = {};
    ReportPlaces();
  }

  // A count of 1 means that held_ is the last owner. A list that had no parent when the pass was
  // made is not taken for removed, as it may be filled before it joins a tree.
  bool IsListRemoved() const { return held_.use_count() == 1 || (hadParent_ && !list_.getParent()); }

 private:
  bool IsPointless() const { return state_.wasAskedAgain || IsListRemoved(); }
  bool IsSideways() const { return state_.direction == GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT; }
  double Extent(Size size) const { return IsSideways() ? size.width : size.height; }
  double ViewExtent() const { return Extent(list_.getContentSize()); }
  const Place& PlaceOf(int64_t row) const { return state_.places[static_cast<size_t>(row)]; }

  // Builds the places aside and swaps them in at the end, so a pass cut short leaves the old ones
  // whole. Each prototype is measured once: prototypes 0, 1, 0 with heights 50 and 30 end at 50,
  // 80 and 130.
  bool Measure() {
    const int64_t count = small::Call("callbackItemsCountForSlider", list_.callbackItemsCountForSlider, list_);
    std::vector<Place> places;
    std::map<int64_t, double> heights;
    double end = 0;
    for (int64_t row = 0; row < count && !IsPointless(); ++row) {
      const int64_t prototype = small::Call("callbackItemPrototype", list_.callbackItemPrototype, list_, row);
      const auto [height, isNew] = heights.try_emplace(prototype);
      if (isNew && !IsPointless()) height->second = HeightOf(prototype);
      places.push_back({prototype, end, end + height->second});
      end += height->second;
    }
    if (IsPointless()) return false;
    state_.places = std::move(places);
    return true;
  }

  // Takes the first size it can get: from the callback, from the list's item size, from an item on
  // screen, or from a sample made for the purpose. For a sideways list this is a width.
  double HeightOf(int64_t prototype) {
    const double given =
        small::Call("callbackItemHeightForPrototype", list_.callbackItemHeightForPrototype, list_, prototype);
    if (given > 0) return given;
    if (Extent(state_.itemSize) > 0 || IsPointless()) return Extent(state_.itemSize);
    const auto shown = std::ranges::find(state_.rows, prototype, &Row::prototype);
    if (shown != state_.rows.end()) return Extent(shown->item->getContentSize());
    const auto sample = TakeItem(prototype);
    if (!sample) return 0;
    // Kept as a spare, so the first row of this prototype uses it instead of creating another.
    state_.spareItems.emplace(prototype, sample);
    return Extent(sample->getContentSize());
  }

  void Scroll() {
    const auto& wanted = state_.wanted;
    const int64_t count = list_.getRowCount();
    double offset = wanted.offset.value_or(state_.offset);
    // A row wins over an offset and is brought into range: row 99 of 10 becomes the last.
    if (wanted.row && count > 0) offset = PlaceOf(std::clamp<int64_t>(*wanted.row, 0, count - 1)).start;
    const double length = count > 0 ? state_.places.back().end : 0;
    // With 500 of rows in a view of 200, the offset ends at 300. For rows shorter than the view
    // the limit is negative, and the outer max puts the list at 0.
    state_.offset = std::max(0.0, std::min(offset, length - ViewExtent()));
  }

  bool ShowRows() {
    const auto& places = state_.places;
    // With rows of 50, a view of 120 and an offset of 60, the first row to end past 60 is row 1,
    // and the first to start at 180 or later is row 4, so rows 1 to 3 are shown.
    const int64_t first = std::ranges::upper_bound(places, state_.offset, {}, &Place::end) - places.begin();
    const int64_t end =
        std::ranges::lower_bound(places, state_.offset + ViewExtent(), {}, &Place::start) - places.begin();
    KeepOnly(first, end);
    for (int64_t row = first; row < end && !IsPointless(); ++row) ShowRow(row);
    return !IsPointless();
  }

  /// A row that stays keeps its item, so that a button under the player's finger stays the same.
  void KeepOnly(int64_t first, int64_t end) {
    for (Row& row : std::exchange(state_.rows, {})) {
      // The range must be checked before the prototype: after a refresh with fewer rows, an old
      // number may have no place.
      if (row.number >= first && row.number < end && row.prototype == PlaceOf(row.number).prototype) {
        state_.rows.push_back(std::move(row));
      } else {
        row.item->removeFromParent();
        state_.spareItems.emplace(row.prototype, std::move(row.item));
      }
    }
  }

  void ShowRow(int64_t number) {
    auto& rows = state_.rows;
    const auto position = std::ranges::lower_bound(rows, number, {}, &Row::number);
    const bool isNew = position == rows.end() || position->number != number;
    const Place& place = PlaceOf(number);
    const auto item = isNew ? TakeItem(place.prototype) : position->item;
    if (!item) return;
    // Creating the item may have made the pass pointless; the item is then saved for the next one.
    if (IsPointless()) {
      state_.spareItems.emplace(place.prototype, item);
      return;
    }
    // The position still holds after the callback, because a nested Update only sets a flag and
    // leaves the rows alone.
    if (isNew) rows.insert(position, {number, place.prototype, item});
    Put(item, place);
    // Comes after Put, so the callback finds the item in the list and in its place. A row that
    // merely scrolls is not filled again.
    if (isNew || state_.wanted.refresh) {
      small::Call("callbackSliderUpdate", list_.callbackSliderUpdate, list_, number, *item);
    }
  }

  // A spare still looks as its last row left it, until callbackSliderUpdate fills it.
  std::shared_ptr<NEAnimNode> TakeItem(int64_t prototype) {
    if (auto spare = state_.spareItems.extract(prototype)) return std::move(spare.mapped());
    if (list_.callbackCreateItemForPrototype) {
      return small::Call("callbackCreateItemForPrototype", list_.callbackCreateItemForPrototype, list_, prototype);
    }
    return small::Call("callbackCreateItemForSlider", list_.callbackCreateItemForSlider, list_);
  }

  void Put(const std::shared_ptr<NEAnimNode>& item, const Place& place) {
    if (item->getParent() != &list_) list_.addChild(item);
    // Heights grow upwards while rows run down. With a view of 200 and an offset of 60, a row from
    // 50 to 100 gets its lower edge at 200 - 40 = 160, so 10 of it stick out at the top.
    const Point corner =
        IsSideways() ? Point{place.start - state_.offset, 0} : Point{0, ViewExtent() - (place.end - state_.offset)};
    const Point anchor = item->getAnchorPoint();
    const Size size = item->getContentSize();
    // A position is that of the anchor: 160 with an anchor of 0.5 and a height of 50 gives 185.
    item->setPosition(corner.x + anchor.x * size.width, corner.y + anchor.y * size.height);
  }

  void ReportPlaces() {
    if (!list_.callbackSliderItemPlaced || ViewExtent() <= 0) return;
    for (const Row& row : state_.rows) {
      if (IsPointless()) return;
      const Place& place = PlaceOf(row.number);
      // The middle of the row as a share of the view: (75 - 60) / 200 = 0.075 for that same row.
      // It is clamped, as the middle of a row cut off at an edge may lie outside.
      const double position = ((place.start + place.end) / 2 - state_.offset) / ViewExtent();
      small::Call("callbackSliderItemPlaced", list_.callbackSliderItemPlaced, list_, *row.item,
                  std::clamp(position, 0.0, 1.0));
    }
  }

  GUIScrollSlider& list_;
  GUIScrollSlider::State& state_;
  const std::shared_ptr<engine::Node> held_;
  const bool hadParent_;
};

// The flag starts the first pass and, when a callback calls back in, tells the running one to
// start over. Such a nested call returns at once, before the rows are up to date.
void Update(GUIScrollSlider& list) {
  constexpr int maxPasses = 16;
  auto& state = GUIScrollSlider::State::Of(list);
  state.wasAskedAgain = true;
  if (std::exchange(state.isUpdating, true)) return;
  Pass pass(list);
  for (int passes = 0; state.wasAskedAgain && !pass.IsListRemoved(); ++passes) {
    if (passes == maxPasses) {
      logger::log(logger::Level::Error, "a list's callbacks keep refreshing or scrolling it");
      break;
    }
    pass.Run();
  }
  // The pass goes out of scope only after this, so a list that it alone still holds has its state
  // until here.
  state.isUpdating = false;
}

}  // namespace

GUIScrollSlider::GUIScrollSlider() : state_(std::make_unique<State>()) {}
GUIScrollSlider::~GUIScrollSlider() = default;

std::shared_ptr<GUIScrollSlider> GUIScrollSlider::create(Size size, Size itemSize, GUI_SCROLL_DIRECTION direction) {
  auto list = std::make_shared<GUIScrollSlider>();
  list->setContentSize(size);
  list->setDirection(direction);
  list->state_->itemSize = itemSize;
  return list;
}

void GUIScrollSlider::refresh() {
  state_->wanted.refresh = true;
  Update(*this);
}

void GUIScrollSlider::jumpToRow(int64_t row) {
  // Replaces everything wanted before, including an offset not yet reached.
  state_->wanted = {.refresh = true, .row = row};
  Update(*this);
}

void GUIScrollSlider::setScrollOffset(double offset) {
  // Keeps a refresh that is still due, which would be lost if a callback scrolled the list during
  // one; a wanted row is dropped.
  state_->wanted = {.refresh = state_->wanted.refresh, .offset = offset};
  Update(*this);
}

// Only stored: the rows move at the next pass, and refresh() or jumpToRow() measures them in the
// new direction.
void GUIScrollSlider::setDirection(GUI_SCROLL_DIRECTION direction) { state_->direction = direction; }
GUI_SCROLL_DIRECTION GUIScrollSlider::getDirection() const { return state_->direction; }
void GUIScrollSlider::setEnabled(bool enabled) { state_->isEnabled = enabled; }
bool GUIScrollSlider::isEnabled() const { return state_->isEnabled; }
void GUIScrollSlider::setBounceEnabled(bool enabled) { state_->isBounceEnabled = enabled; }
bool GUIScrollSlider::isBounceEnabled() const { return state_->isBounceEnabled; }
void GUIScrollSlider::setDragOutEnabled(bool enabled) { state_->isDragOutEnabled = enabled; }
double GUIScrollSlider::getScrollOffset() const { return state_->offset; }
// The list's own rows, not a copy; they change with each pass.
const std::vector<GUIScrollSlider::Row>& GUIScrollSlider::getRowsOnScreen() const { return state_->rows; }
// As of the last measuring that was completed, so 0 before the first refresh.
int64_t GUIScrollSlider::getRowCount() const { return std::ssize(state_->places); }

bool small::IsDragOutEnabled(const GUIScrollSlider& list) { return GUIScrollSlider::State::Of(list).isDragOutEnabled; }

}  // namespace host
