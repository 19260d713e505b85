/*
 * Keeps a count between 1 and a most that the screen supplies at each drawing. Steps and Set store
 * a count and redraw the screen, whose UpdateUI should call Draw to take the new most, limit the
 * count and refresh the steps and the label or edit box.
 */
#include "ui/controls/count_picker.h"
#include "core/text/stringutils.h"
#include "host/widgets.h"
#include "ui/window.h"

namespace game {

CountPicker::CountPicker(Screen& screen, CountPickerLayout layout) : screen_(screen), layout_(std::move(layout)) {
  for (const CountStep& step : layout_.steps) {
    // Cutting the step to what is left keeps toMost from overflowing: at 3 of 10 it becomes 7.
    // toLeast gives a huge negative sum, which Limit raises to 1.
    Row(screen).OnButton(step.button, [this, by = step.step] { Set(Limit(count_ + std::min(by, most_ - count_))); });
  }
  if (layout_.canType) AddEditBox();
}

void CountPicker::AddEditBox() {
  constexpr Size size{50, 30};
  input_.emplace(screen_, TextInputLayout{.area = layout_.label,
                                          .font = layout_.label,
                                          .keyboard = Keyboard::Number,
                                          .isCentred = true,
                                          .keepsLabel = true,
                                          .size = size});
  screen_.Text(layout_.label, "");
  input_->onChange = [this] {
    count_ = Limit(ToCount(input_->Text()));
    // Keeps Draw from overwriting the text while the player is still editing it.
    isHalfTyped_ = true;
  };
  input_->onReturn = [this] { isHalfTyped_ = false; };
}

// The most is applied last, so a most of 0 gives 0 and not 1.
int64_t CountPicker::Limit(int64_t count) const { return std::min(std::max<int64_t>(count, 1), most_); }

void CountPicker::Set(int64_t count) {
  // Stored without a limit, as the next Draw applies it.
  count_ = count;
  isHalfTyped_ = false;
  screen_.Redraw();
}

void CountPicker::Draw(int64_t most) {
  most_ = std::max<int64_t>(most, 0);
  count_ = Limit(count_);
  for (const CountStep& step : layout_.steps) DrawStep(step);
  if (input_) {
    if (!isHalfTyped_ || !input_->IsEditing()) input_->SetText(std::to_string(count_));
  } else if (*layout_.label) {
    screen_.Text(layout_.label, count_);
  }
}

void CountPicker::ShowBox(bool visible) {
  if (input_) input_->Box().setVisible(visible);
}

void CountPicker::DrawStep(const CountStep& step) const {
  if (!*step.node) return;
  const char* sign = step.step == +1 ? "plus_" : step.step == -1 ? "reduce_" : "";
  const bool leadsSomewhere = step.step > 0 ? count_ < most_ : count_ > 1;
  screen_.Skin(step.node, fmt::format("{}{}", sign, leadsSomewhere ? "blue1" : "grey1"));
}

}  // namespace game
