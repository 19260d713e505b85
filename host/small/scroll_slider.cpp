/*
 * Shows the part of a long list that lies in view, and reuses the items of rows that scroll out.
 * Each request notes what is wanted and calls update(), which runs passes until one ends with
 * nothing new asked. A pass measures the rows if a refresh is wanted, settles the offset, places
 * and fills the visible rows, and last reports where they stand. A request made from within a
 * callback only changes wanted_ and raises wasAskedAgain_, so the running pass can rely on places_
 * and rows_ staying as they are.
 */
#include "host/scroll_slider.h"
#include "host/logger.h"
#include "host/small/runtime.h"

namespace host {

/// One go at bringing the rows up to date. Any callback may make it pointless, by asking the list for something else or
/// by removing it. The pass then makes no further call, as the rows that it knows of may no longer exist.
class GUIScrollSlider::Pass {
 public:
  explicit Pass(GUIScrollSlider& list)
      : list_(list), held_(list.weak_from_this().lock()), hadParent_(list.getParent() != nullptr) {}

  void Run() {
    list_.wasAskedAgain_ = false;
    if (list_.wanted_.refresh && !Measure()) return;
    Scroll();
    if (!ShowRows()) return;
    // Cleared only once the rows are shown, so that a pass cut short leaves its wishes to the
    // next. The reports come afterwards because their callbacks may note new wishes, which a later
    // clearing would lose.
    list_.wanted_ = {};
    ReportPlaces();
  }

  // held_ keeps the list alive during the passes, so a count of 1 means that nobody else holds it
  // any more. A list that had no parent at the start is not taken for removed for lack of one.
  bool IsListRemoved() const { return held_.use_count() == 1 || (hadParent_ && !list_.getParent()); }

 private:
  bool IsPointless() const { return list_.wasAskedAgain_ || IsListRemoved(); }
  bool IsSideways() const { return list_.direction_ == GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT; }
  double Extent(Size size) const { return IsSideways() ? size.width : size.height; }
  double ViewExtent() const { return Extent(list_.getContentSize()); }
  const Place& PlaceOf(int64_t row) const { return list_.places_[static_cast<size_t>(row)]; }

  // Needs one height for each prototype: prototypes 1, 2, 1 with heights 50 and 80 give the places
  // 0 to 50, 50 to 130 and 130 to 180. The old places stay until all new ones are known.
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
    list_.places_ = std::move(places);
    return true;
  }

  // The first source that has a size wins: the callback, the fixed item size, an item on show,
  // then a sample, which is kept as a spare for ShowRow to use. In a sideways list the result is a
  // width.
  double HeightOf(int64_t prototype) {
    const double given =
        small::Call("callbackItemHeightForPrototype", list_.callbackItemHeightForPrototype, list_, prototype);
    if (given > 0) return given;
    if (Extent(list_.itemSize_) > 0 || IsPointless()) return Extent(list_.itemSize_);
    const auto shown = std::ranges::find(list_.rows_, prototype, &Row::prototype);
    if (shown != list_.rows_.end()) return Extent(shown->item->getContentSize());
    const auto sample = TakeItem(prototype);
    if (!sample) return 0;
    list_.spareItems_.emplace(prototype, sample);
    return Extent(sample->getContentSize());
  }

  void Scroll() {
    const Wanted& wanted = list_.wanted_;
    const int64_t count = list_.getRowCount();
    double offset = wanted.offset.value_or(list_.offset_);
    if (wanted.row && count > 0) offset = PlaceOf(std::clamp<int64_t>(*wanted.row, 0, count - 1)).start;
    const double length = count > 0 ? list_.places_.back().end : 0;
    // With rows of 500 in all and a view of 200, a wanted offset of 450 becomes 300. The max is
    // applied last, so that a list shorter than its view stays at 0.
    list_.offset_ = std::max(0.0, std::min(offset, length - ViewExtent()));
  }

  bool ShowRows() {
    const auto& places = list_.places_;
    // With rows of 50, an offset of 60 and a view of 100, the first end past 60 is that of row 1
    // and the first start at or past 160 is that of row 4, so rows 1 to 3 are shown.
    const int64_t first = std::ranges::upper_bound(places, list_.offset_, {}, &Place::end) - places.begin();
    const int64_t end =
        std::ranges::lower_bound(places, list_.offset_ + ViewExtent(), {}, &Place::start) - places.begin();
    KeepOnly(first, end);
    for (int64_t row = first; row < end && !IsPointless(); ++row) ShowRow(row);
    return !IsPointless();
  }

  /// A row that stays keeps its item, so that a button under the player's finger stays the same.
  void KeepOnly(int64_t first, int64_t end) {
    for (Row& row : std::exchange(list_.rows_, {})) {
      // The range is checked before PlaceOf, as an old row's number may lie past the newly
      // measured places.
      if (row.number >= first && row.number < end && row.prototype == PlaceOf(row.number).prototype) {
        list_.rows_.push_back(std::move(row));
      } else {
        row.item->removeFromParent();
        list_.spareItems_.emplace(row.prototype, std::move(row.item));
      }
    }
  }

  void ShowRow(int64_t number) {
    auto& rows = list_.rows_;
    // Still valid after TakeItem's callback, since a nested update leaves rows_ alone. Inserting
    // here keeps the rows sorted by number, which this search relies on.
    const auto position = std::ranges::lower_bound(rows, number, {}, &Row::number);
    const bool isNew = position == rows.end() || position->number != number;
    const Place& place = PlaceOf(number);
    const auto item = isNew ? TakeItem(place.prototype) : position->item;
    if (!item) return;
    // Only the callback that creates an item can have brought this about. The item is kept for the
    // next pass.
    if (IsPointless()) {
      list_.spareItems_.emplace(place.prototype, item);
      return;
    }
    if (isNew) rows.insert(position, {number, place.prototype, item});
    Put(item, place);
    // Scrolling alone moves a row that stays, without filling it again.
    if (isNew || list_.wanted_.refresh) {
      small::Call("callbackSliderUpdate", list_.callbackSliderUpdate, list_, number, *item);
    }
  }

  std::shared_ptr<NEAnimNode> TakeItem(int64_t prototype) {
    if (auto spare = list_.spareItems_.extract(prototype)) return std::move(spare.mapped());
    if (list_.callbackCreateItemForPrototype) {
      return small::Call("callbackCreateItemForPrototype", list_.callbackCreateItemForPrototype, list_, prototype);
    }
    return small::Call("callbackCreateItemForSlider", list_.callbackCreateItemForSlider, list_);
  }

  void Put(const std::shared_ptr<NEAnimNode>& item, const Place& place) {
    if (item->getParent() != &list_) list_.addChild(item);
    // Rows run downwards while y grows upwards: in a view of 200 at offset 0, the row from 0 to 50
    // has its lower edge at 150.
    const Point corner =
        IsSideways() ? Point{place.start - list_.offset_, 0} : Point{0, ViewExtent() - (place.end - list_.offset_)};
    const Point anchor = item->getAnchorPoint();
    const Size size = item->getContentSize();
    item->setPosition(corner.x + anchor.x * size.width, corner.y + anchor.y * size.height);
  }

  void ReportPlaces() {
    if (!list_.callbackSliderItemPlaced || ViewExtent() <= 0) return;
    for (const Row& row : list_.rows_) {
      if (IsPointless()) return;
      const Place& place = PlaceOf(row.number);
      // The middle of the row as a share of the view: for a row from 50 to 100, an offset of 60
      // and a view of 100 it is (75 - 60) / 100 = 0.15.
      const double position = ((place.start + place.end) / 2 - list_.offset_) / ViewExtent();
      small::Call("callbackSliderItemPlaced", list_.callbackSliderItemPlaced, list_, *row.item,
                  std::clamp(position, 0.0, 1.0));
    }
  }

  GUIScrollSlider& list_;
  const std::shared_ptr<engine::Node> held_;
  const bool hadParent_;
};

std::shared_ptr<GUIScrollSlider> GUIScrollSlider::create(Size size, Size itemSize, GUI_SCROLL_DIRECTION direction) {
  auto list = std::make_shared<GUIScrollSlider>();
  list->setContentSize(size);
  list->itemSize_ = itemSize;
  list->direction_ = direction;
  return list;
}

void GUIScrollSlider::refresh() {
  wanted_.refresh = true;
  update();
}

void GUIScrollSlider::jumpToRow(int64_t row) {
  wanted_ = {.refresh = true, .row = row};
  update();
}

// Replaces a pending row, but keeps a refresh that a pass cut short still owes.
void GUIScrollSlider::setScrollOffset(double offset) {
  wanted_ = {.refresh = wanted_.refresh, .offset = offset};
  update();
}

void GUIScrollSlider::update() {
  constexpr int maxPasses = 16;
  // Set before the check below, so that a call from within a callback makes the running loop do
  // another pass.
  wasAskedAgain_ = true;
  if (std::exchange(isUpdating_, true)) return;
  Pass pass(*this);
  for (int passes = 0; wasAskedAgain_ && !pass.IsListRemoved(); ++passes) {
    if (passes == maxPasses) {
      logger::log(logger::Level::Error, "a list's callbacks keep refreshing or scrolling it");
      break;
    }
    pass.Run();
  }
  // The pass still holds the list here, so the member exists even if everyone else has let go of
  // it.
  isUpdating_ = false;
}

}  // namespace host
