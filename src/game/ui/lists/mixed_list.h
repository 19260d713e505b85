/// A list whose rows have different layouts, such as headings between entries:
///
///   std::vector<MixedRow> rows = {{"heading.ani", 18, DrawHeading}};
///   for (const int64_t id : ids) rows.push_back({"entry.ani", 32, [id](const Row& row) { DrawEntry(id, row); }});
///   list_.Show(std::move(rows));
#pragma once
#include "ui/lists/list.h"

namespace game {

struct MixedRow {
  const char* layout;
  double height;
  std::function<void(const Row&)> draw;  // runs when the row comes into sight, so it captures values
};

class MixedList : public ListBase {
 public:
  /// Sideways, a row's `height` is its width.
  MixedList(Screen& screen, std::string_view path, bool isSideways = false);
  void Show(std::vector<MixedRow> rows);

 private:
  void DrawRow(size_t index, const Row& row) const;

  std::vector<MixedRow> rows_;
};

}  // namespace game
