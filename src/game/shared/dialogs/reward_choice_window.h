#pragma once
#include <numeric>
#include <utility>
#include "core/among.h"
#include "core/text/localization.h"
#include "ui/window.h"

namespace game {

/// A dialog in which the player picks a given number of rewards from a grid. Rewards are known by their places, from 0.
template <class Params> class RewardChoiceWindow : public Window<Params> {
 protected:
  RewardChoiceWindow() : Window<Params>("confirm_window_reward_select_1.ani") {
    this->SetNeedMask(true);
    this->SetCloseableMask(true);
    this->Title("loc_choose_reward_title");
    this->Text("tips_label", tr("loc_choose_reward_tips"));
    this->Text("confirm_btn/btn_label", tr("loc_button_confirm"));
    this->Text("cancel_btn/btn_label", tr("loc_pop_button_cancel"));
    this->ClosesOn("guanbi");
    this->ClosesOn("quxiao");
    this->OnButton("confirm", [this] { Confirm(); });
  }

  struct Choice {
    int64_t offered = 0;
    int64_t toPick = 0;
    std::vector<int64_t> picked = {};  // the oldest first
  };
  /// For OnOpen.
  void BeginChoice(Choice choice) {
    choice_ = std::move(choice);
    keepsPlace_ = false;
    this->Play("", "Push");
  }

  /// For UpdateUI. A single row stands still, in the middle.
  void DrawChoices() {
    constexpr double rowHeight = 54;
    this->Text("name_label", tr("loc_choose_reward_content", choice_.toPick));
    std::vector<int64_t> rows(CeilDiv(choice_.offered, mostColumns));
    std::iota(rows.begin(), rows.end(), 0);
    const bool scrolls = rows.size() > 1;
    const ListLayout layout{.row = "package_prop_1_6line_center_free_select.ani",
                            .rowHeight = rowHeight,
                            .canScroll = scrolls,
                            .keepsPlace = std::exchange(keepsPlace_, true),
                            .offset = {0, scrolls ? 0 : (rowHeight - this->SizeOf("slider").height) / 2}};
    Row(*this).ShowList("slider", layout, std::move(rows),
                        [this](int64_t number, const Row& row) { DrawRow(number, row); });
  }

  virtual void DrawReward(int64_t index, bool isPicked, const Row& cell) = 0;
  /// With as many as were to be picked, the oldest pick first.
  virtual void OnConfirmed(std::vector<int64_t> picked) = 0;

 private:
  static constexpr int64_t mostColumns = 5;

  void DrawRow(int64_t number, const Row& row) {
    const int64_t columns = std::min(choice_.offered, mostColumns);
    const std::string line = "node" + std::to_string(columns);
    row.Play("", std::to_string(columns));
    row.Place(line, {row.PositionOf(line).x, 1});
    for (int64_t column = 0; column < columns; ++column) {
      const int64_t index = number * columns + column;
      const Row cell = row.Cell(line + "/item", column + 1);
      cell.Show("", index < choice_.offered);
      if (index >= choice_.offered) continue;
      DrawReward(index, IsAmong(index, choice_.picked), cell);
      cell.Show("name_label", false);
      cell.OnButton(anyButton, [this, index] { Toggle(index); });
    }
  }

  /// A pick beyond the limit takes the place of the oldest.
  void Toggle(int64_t index) {
    std::vector<int64_t>& picked = choice_.picked;
    if (std::erase(picked, index) == 0) {
      picked.push_back(index);
      if (std::ssize(picked) > choice_.toPick) picked.erase(picked.begin());
    }
    this->Redraw();
  }

  void Confirm() {
    const std::vector<int64_t>& picked = choice_.picked;
    if (picked.empty() || std::ssize(picked) != choice_.toPick) return Inform("loc_choose_reward_empty");
    OnConfirmed(picked);
  }

  Choice choice_;
  bool keepsPlace_ = false;  // of the list: from the second drawing of an opening on
};

}  // namespace game
