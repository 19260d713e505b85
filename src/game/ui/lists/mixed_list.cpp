/*
 * Show stores the rows before it calls Refresh, because both callbacks given to ListBase look a
 * row up in rows_ by its index. No common layout is named, since DrawRow loads each row's own.
 */
#include "ui/lists/mixed_list.h"

namespace game {

MixedList::MixedList(Screen& screen, std::string_view path, bool isSideways)
    : ListBase(screen, path, {.row = "", .isSideways = isSideways},
               {.draw = [this](size_t index, const Row& row) { DrawRow(index, row); },
                .height = [this](size_t index) { return rows_[index].height; }}) {}

void MixedList::Show(std::vector<MixedRow> rows) {
  rows_ = std::move(rows);
  Refresh(rows_.size());
}

void MixedList::DrawRow(size_t index, const Row& row) const {
  row.Load("", rows_[index].layout);  // costs nothing when the reused row has this layout already
  rows_[index].draw(row);
}

}  // namespace game
