#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "shared/dialogs/reward_choice_window.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

/// It sends nothing: the page that has opened it does, and closes it when the server agrees.
class WindowTurnTableWidget final : public RewardChoiceWindow<TurnTableWidgetParams> {
 public:
  WindowTurnTableWidget() {
    Skin("", "button2");
    Text("amount", "");
  }

 private:
  void OnOpen() override {
    Choice choice{.offered = std::ssize(params.rewardList), .toPick = params.pickCount, .picked = params.itemIndexList};
    // The earlier picks are the server's, and may be of another list.
    std::erase_if(choice.picked, [&](int64_t index) { return index < 0 || index >= choice.offered; });
    BeginChoice(std::move(choice));
  }

  void UpdateUI() override { DrawChoices(); }

  void DrawReward(int64_t index, bool isPicked, const Row& cell) override {
    const RewardEntry& reward = params.rewardList.at(index);
    const View icon = cell.At("item_prop");
    cell.Skin("", "prop");
    UpdateRewardIcon(icon, {reward.rewardId, reward.rewardCount, "reward"});
    icon.Skin("", isPicked ? "reward_complete" : "reward");
    icon.Play("", "Push");
    cell.OnButton(anyButton, Gesture::Hold, [icon, reward] { ShowRewardItemView(icon, reward); });
  }

  void OnConfirmed(std::vector<int64_t> picked) override {
    const auto handOver = params.callBack;  // a copy, as it may open the window anew
    handOver(picked, WhileOpen([this] { GoBack(); }));
  }
};

}  // namespace
REGISTER_WINDOW(TurnTableWidget, WindowTurnTableWidget);

}  // namespace game
