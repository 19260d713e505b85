/*
 * Shows the rewards a box offers and lets the player pick some of them and, for boxes opened in
 * batches, the number of boxes. OnOpen loads the rewards and tells the base class how many there
 * are and how many to pick. DrawReward then draws each by its kind, and OnConfirmed passes the
 * picks and the count to the callback that came with the parameters.
 */
#include "screens/shop/bag/window_933_box_select.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/player/data_item.h"
#include "records/player/reward_box.h"
#include "shared/dialogs/reward_choice_window.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/box_reward.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_item.h"
#include "ui/controls/count_picker.h"

namespace game {
namespace {

// The cell's layout serves both kinds of reward, and the skin chooses between them. The handler
// keeps its own copies of icon and reward because it runs after the drawing.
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
class WindowBoxSelect final : public RewardChoiceWindow<BoxSelectParams> {
 public:
  WindowBoxSelect() { Text("max_anim/btn_label", tr("loc_bag_max")); }

 private:
  void OnOpen() override {
    rewards_ = GetRewardBoxCfg(Box().item_effect, Box().item_para1);
    // The number to pick is read from the first reward and holds for the whole box. An empty box
    // or a missing number gives 0.
    BeginChoice(
        {.offered = std::ssize(rewards_), .toPick = rewards_.empty() ? 0 : rewards_.front().maxNum.value_or(0)});
    count_.Set(1);
  }

  const ct_item& Box() const { return Table<ct_item>().at(params.itemId); }

  void UpdateUI() override {
    const bool isBatch = Box().batch_limited > 1;
    Skin("", isBatch ? "amount" : "button2");
    // A player who owns 7 boxes can choose up to 7. The lower bound of 1 keeps the range valid
    // when none is left, and boxes that are not opened in batches stay at 1.
    count_.Draw(isBatch ? std::max<int64_t>(GetItemNum(params.itemId), 1) : 1);
    count_.ShowBox(isBatch);
    DrawChoices();
  }

  void DrawReward(int64_t index, bool isPicked, const Row& cell) override {
    // Each kind of reward in the variant needs its own DrawChoice overload, or this does not
    // compile.
    std::visit([&](const auto& reward) { DrawChoice(cell, reward, isPicked); }, rewards_[index].data);
  }

  void OnConfirmed(std::vector<int64_t> picked) override {
    // The callback, the picks and the count are copied now, since the action runs on closing and
    // must not rely on the window's members.
    CloseAfter([open = params.onConfirm, picked, count = count_.Count()] { open(picked, count); });
  }

  std::vector<BoxRewardEntry> rewards_;
  CountPicker count_{*this,
                     {.label = "amount",
                      .steps = {{"jian", -1, "reduce_anim"}, {"jia", +1, "plus_anim"}, {"zuida", toMost, "max_anim"}},
                      .canType = true}};
};

}  // namespace
REGISTER_WINDOW(BoxSelect, WindowBoxSelect);

}  // namespace game
