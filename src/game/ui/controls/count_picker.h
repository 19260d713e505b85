/// Lets the player choose how many:
///
///   CountPicker count_{*this, {.label = "amount",
///                              .steps = {{"jian", -1, "reduce_anim"}, {"jia", +1, "plus_anim"}, {"zuida", toMost}}}};
///   void OnOpen() override { count_.Set(1); }
///   void UpdateUI() override {
///     count_.Draw(GetItemNum(params.itemId));
///     Text("price_label", count_.Count() * params.price);
///   }
#pragma once
#include "ui/controls/text_input.h"

namespace game {

/// The steps that go all the way.
inline constexpr int64_t toMost = INT64_MAX, toLeast = -toMost;

struct CountStep {
  const char* button;
  int64_t step;
  const char* node = "";  // blue while the step leads somewhere, and otherwise grey
};
struct CountPickerLayout {
  const char* label;  // "" where the screen writes the count in a way of its own
  std::vector<CountStep> steps;
  bool canType = false;  // an edit box takes the label's place
};

class CountPicker {
 public:
  CountPicker(Screen& screen, CountPickerLayout layout);
  CountPicker(const CountPicker&) = delete;

  /// Once drawn it is from 1 to the most, or 0 where the most is below 1.
  int64_t Count() const { return count_; }
  /// Redraws the screen, as every step of the player does.
  void Set(int64_t count);
  /// Lowers the count to the most if need be, so it comes before whatever shows the count.
  void Draw(int64_t most);
  /// The edit box is no node of the layout: a skin that hides the steps leaves it standing.
  void ShowBox(bool visible);

 private:
  void AddEditBox();
  void DrawStep(const CountStep& step) const;
  int64_t Limit(int64_t count) const;

  Screen& screen_;
  const CountPickerLayout layout_;
  std::optional<TextInput> input_;
  int64_t count_ = 1;
  int64_t most_ = 1;
  bool isHalfTyped_ = false;  // the box is left to the player, whose text may not be a count yet
};

}  // namespace game
