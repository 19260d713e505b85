/*
 * A window in which the player picks a set number of rewards from a box and, for boxes opened in
 * bulk, how many to open. Opening it loads the rewards and clears the last picks. A tap on a cell
 * changes the picks and draws the window again, so the cells show what `chosen_` holds. Confirming
 * hands the picks and the count to the callback from the params.
 */
#include "shop/bag/window_933_box_select.h"
#include <numeric>
#include <utility>
#include "core/localization.h"
#include "core/tables.h"
#include "heroes/hero_icon.h"
#include "player/data_item.h"
#include "tables/ct_item.h"
#include "ui/count_picker.h"
#include "ui/icons/icons.h"
#include "ui/tips/hero_tips.h"
#include "ui/tips/reward_box.h"
#include "ui/tips/tips.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t mostColumns = 5;
constexpr double rowHeight = 54;

// The details open on a long press, which leaves the tap free for choosing. This and the version
// for heroes below are told apart by the type that the reward entry holds.
void DrawChoice(const Row& cell, const RewardEntry& reward, bool isChosen) {
  const View icon = cell.At("item_prop");
  cell.Skin("", "prop");
  UpdateRewardIcon(icon, reward);
  icon.Skin("", isChosen ? "effects" : "package");
  cell.OnButton(anyButton, Gesture::Hold, [icon, reward] { ShowRewardItemView(icon, reward); });
}

void DrawChoice(const Row& cell, const RewardHero& hero, bool isChosen) {
  const View head = cell.At("item_hero");
  cell.Skin("", "hero");
  ShowHeroHeadIcon(head, {.heroModelId = hero.heroModelId,
                          .level = hero.level,
                          .star = hero.star,
                          .skinName = isChosen ? "ordinary_select" : "ordinary"});
  cell.OnButton(anyButton, Gesture::Hold, [head, modelId = hero.heroModelId] { ShowHeroTips(head, modelId); });
}

/// Lets the player pick the rewards of a box. It sends nothing: the bag opens the box.
class WindowBoxSelect final : public Window<BoxSelectParams> {
 public:
  WindowBoxSelect() : Window("confirm_window_reward_select_1.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_choose_reward_title");
    Text("tips_label", tr("loc_choose_reward_tips"));
    Text("confirm_btn/btn_label", tr("loc_button_confirm"));
    Text("cancel_btn/btn_label", tr("loc_pop_button_cancel"));
    Text("max_anim/btn_label", tr("loc_bag_max"));
    ClosesOn("guanbi");
    ClosesOn("quxiao");
    OnButton("confirm", [this] { Confirm(); });
  }

 private:
  // Resets what an earlier opening may have left, including the count and the place of the list.
  void OnOpen() override {
    rewards_ = GetRewardBoxCfg(Box().item_effect, Box().item_para1);
    chosen_.clear();
    keepsPlace_ = false;
    count_.Set(1);
    Play("", "Push");
  }

  const ct_item& Box() const { return Table<ct_item>().at(params.itemId); }
  // The limit is read from the first reward and holds for the whole box. A box without rewards has
  // the limit 0, and Confirm then never goes through.
  int64_t NumberToChoose() const { return rewards_.empty() ? 0 : rewards_.front().maxNum.value_or(0); }
  // Fewer than five rewards get a layout with just as many columns, so three are not spread over
  // five places.
  int64_t Columns() const { return std::min(std::ssize(rewards_), static_cast<ptrdiff_t>(mostColumns)); }

  void UpdateUI() override {
    const bool isBatch = Box().batch_limited > 1;
    Text("name_label", tr("loc_choose_reward_content", NumberToChoose()));
    Skin("", isBatch ? "amount" : "button2");
    // For a bulk box the player may go up to the number owned, but never below 1; any other box is
    // fixed at 1.
    count_.Draw(isBatch ? std::max<int64_t>(GetItemNum(params.itemId), 1) : 1);
    count_.ShowBox(isBatch);
    DrawRewards();
  }

  /// A single row stands still, in the middle.
  void DrawRewards() {
    // The list runs over row numbers, not rewards: seven rewards at five to a row make the rows 0
    // and 1.
    std::vector<int64_t> rows(CeilDiv(std::ssize(rewards_), mostColumns));
    std::iota(rows.begin(), rows.end(), 0);
    const bool scrolls = rows.size() > 1;
    // The first drawing starts the list at its beginning and sets the flag, so a tap later on
    // doesn't throw the player back to the top. A single row of 54 in a slider 154 high is moved
    // by (54 - 154) / 2 = -50.
    const ListLayout layout{.row = "package_prop_1_6line_center_free_select.ani",
                            .rowHeight = rowHeight,
                            .canScroll = scrolls,
                            .keepsPlace = std::exchange(keepsPlace_, true),
                            .offset = {0, scrolls ? 0 : (rowHeight - SizeOf("slider").height) / 2}};
    Row(*this, *this).ShowList("slider", layout, std::move(rows), [this](int64_t number, const Row& row) {
      DrawRow(number, row);
    });
  }

  void DrawRow(int64_t number, const Row& row) {
    const std::string line = fmt::format("node{}", Columns());
    row.Play("", std::to_string(Columns()));
    row.Place(line, {row.PositionOf(line).x, 1});
    for (int64_t column = 0; column < Columns(); ++column) {
      // With seven rewards in five columns, row 1 starts at index 5. Its first two cells hold 5
      // and 6, and the other three are hidden.
      const int64_t index = number * Columns() + column;
      const Row cell = row.Cell(line + "/item", column + 1);
      cell.Show("", index < std::ssize(rewards_));
      if (index < std::ssize(rewards_)) DrawCell(index, cell);
    }
  }

  void DrawCell(int64_t index, const Row& cell) {
    const bool isChosen = std::ranges::count(chosen_, index) > 0;
    // Calls the DrawChoice that fits the kind of reward. A new kind in the variant won't compile
    // until it has one of its own.
    std::visit([&](const auto& reward) { DrawChoice(cell, reward, isChosen); }, rewards_[index].data);
    cell.Show("name_label", false);
    cell.OnButton(anyButton, [this, index] { Toggle(index); });
  }

  /// A pick beyond the limit takes the place of the oldest.
  void Toggle(int64_t index) {
    // Tapping a chosen reward takes it back. With a limit of 2 and the picks 0 and 3, a tap on 4
    // leaves 3 and 4.
    if (std::erase(chosen_, index) == 0) chosen_.push_back(index);
    if (std::ssize(chosen_) > NumberToChoose() && !chosen_.empty()) chosen_.erase(chosen_.begin());
    Redraw();
  }

  void Confirm() {
    // The number must be met exactly. The check for no picks also stops a box whose limit is 0.
    if (chosen_.empty() || std::ssize(chosen_) != NumberToChoose()) return Inform("loc_choose_reward_empty");
    // The picks and the count are copied now, so the callback doesn't depend on the window while
    // it closes.
    CloseAfter([open = params.suretCallBack, chosen = chosen_, count = count_.Count()] { open(chosen, count); });
  }

  std::vector<BoxRewardEntry> rewards_;
  // Indices into `rewards_`, so they mean nothing once that is loaded anew.
  std::vector<int64_t> chosen_;  // the oldest first
  bool keepsPlace_ = false;      // of the list: from the second drawing of an opening on
  CountPicker count_{*this,
                     {.label = "amount",
                      .steps = {{"jian", -1, "reduce_anim"}, {"jia", +1, "plus_anim"}, {"zuida", toMost, "max_anim"}},
                      .canType = true}};
};

}  // namespace
REGISTER_WINDOW(BoxSelect, WindowBoxSelect);

}  // namespace game
