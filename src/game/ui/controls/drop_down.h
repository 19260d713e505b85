/// A filter or an order, chosen from a list that unfolds at the node "align" when "dropdown" is tapped:
///
///   DropDown filter_{*this, {.list = "btn_sort_pulldown.ani", .keys = {"loc_hero_order_all", "loc_hero_type_atk"}}};
///   void OnOpen() override { filter_.Select(1); }
///   void UpdateUI() override { Text("sort_label", filter_.Name()); }
#pragma once
#include "ui/view.h"

namespace game {

struct DropDownLayout {
  const char* list;                         // its buttons are of the type "sort", with the choice as their id
  std::vector<std::string> keys;            // of the names of the choices; a picture, "{T=…}", stands as it is
  std::vector<std::string> labels = {};     // where they stand, if not in "label1/sort_label" and so on
  std::map<int64_t, int64_t> numbers = {};  // by choice, for the keys whose text takes one
};

/// Choices count from 1.
class DropDown {
 public:
  /// A tap on a choice selects it. Where there is more to do, such as to scroll a list to its top, `onChoose` runs
  /// instead, also for the selected one, and calls Select itself.
  DropDown(Screen& screen, DropDownLayout layout, std::function<void(int64_t choice)> onChoose = {});
  DropDown(const DropDown&) = delete;

  int64_t Selected() const { return selected_; }
  /// Redraws the screen.
  void Select(int64_t choice);
  std::string Name() const;  // of the selected choice

 private:
  std::string NameOf(int64_t choice) const;
  void Unfold();
  void Choose(int64_t choice);

  Screen& screen_;
  const DropDownLayout layout_;
  const std::function<void(int64_t)> onChoose_;
  int64_t selected_ = 1;
};

}  // namespace game
