/// The bag. It takes no parameters.
#pragma once
#include "records/shop/data_bag.h"
#include "ui/lists/list.h"
#include "ui/lists/selection.h"

namespace game {

/// What the player has chosen, kept from one opening to the next; the pages come and go.
struct BagChoice {
  BagLabel label = BagLabel::Resources;
  Selection<BagItem::Id> item = {};
  int64_t useItemNum = 1;
  Selection<int64_t> equip = {};
};

/// Both pages fill the same nodes of the window's layout: this grid at "slider", and the panel "res_specifics".
inline constexpr ListLayout bagGridLayout{
    .row = "ui_package_prop_line.ani", .rowHeight = 60, .cells = 4, .cell = "item"};

/// The items of the chosen label.
std::shared_ptr<Screen> MakeBagItemPage(WindowBase& window, BagChoice& choice);
std::shared_ptr<Screen> MakeBagEquipPage(WindowBase& window, BagChoice& choice);

}  // namespace game
