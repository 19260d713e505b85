/*
 * Shows gifts that are tied to purchases at given prices, in either of two hubs. UpdateUI passes
 * the current gifts to the list, and DrawTask fills a row from each. The gift's state decides
 * whether the row has a button, and whether that claims the reward or opens the pay shop.
 */
#include "core/text/localization.h"
#include "records/events/data_offers.h"
#include "screens/events/activity_openers.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/events/reward_row.h"

namespace game {
namespace {

// The count is red until it reaches the limit: 1 of 3 has a red 1 and a white "/3", while 3 of 3
// is white throughout.
std::string GetCountText(const DoubleGift& task) {
  const char* colour = task.completedTimes < task.cfg->buy_nums ? "{C=#f54e2d}" : "{C=#ffffff}";
  return fmt::format("{}{}{}{{C=#ffffff}}/{}", tr("loc_double_surprise_daily_limit"), colour, task.completedTimes,
                     task.cfg->buy_nums);
}

// Called only for gifts that are not used up, so whatever is not claimable leads to the pay shop.
void DrawButton(const DoubleGift& task, const Row& row) {
  const bool canClaim = task.state == ClaimState::Claimable;
  const View button = row.At("res_anim/btn_anim");
  button.Skin("", canClaim ? "green0_effect" : "blue0");
  button.Hold("", canClaim ? "effect" : "Push", 0);
  button.Text("btn_label", tr(canClaim ? "loc_growth_fund_dimond_back" : "loc_task_button_goto"));
  // The request is built while drawing and kept by value, so the tap needs nothing from the task.
  row.OnButton("queren", [canClaim, claim = Protocol2102{.actId = task.cfg->activity_id, .id = task.cfg->id}] {
    canClaim ? RequestGetReward(claim) : OpenPayShopView();
  });
}

void DrawTask(const DoubleGift& task, const Row& row) {
  // Claimed stands for a gift with nothing left to buy or claim, so its row is drawn without a
  // button.
  const bool isUsedUp = task.state == ClaimState::Claimed;
  const View line = row.At("res_anim");
  line.Skin("", isUsedUp ? "receive" : "ordinary");
  line.Text("receive_label", tr("loc_growth_fund_state_already_get"));
  line.Text("desc_label", tr("loc_double_surprise_required", GetRechargeCfgPriceTxt(task.cfg->recharge_id)));
  line.Text("number_label", GetCountText(task));
  ShowRewardIcons(row, GetRewardListByCfg(*task.cfg), rewardRowPlaces);
  if (!isUsedUp) DrawButton(task, row);
}

/// A second reward for each purchase at a certain price.
class PageDoubleSurprise final : public ActivityPage {
 public:
  explicit PageDoubleSurprise(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("double_surprise_time");
    OnButton("jingxi", ShowsRules("loc_double_surprise_intro"));
  }

 private:
  void UpdateUI() override {
    Text("double_surprise_label", tr(GetCfg().title));
    tasks_.Show(GetDoubleGift(activityId));
  }

  List<DoubleGift> tasks_{*this, "slider_surprise", {.row = rowLayout.c_str(), .rowHeight = 77}, DrawTask};
};

// The same page is registered for each hub, with no layout given in either.
[[maybe_unused]] const bool isInWelfare =
    RegisterActivityPage<PageDoubleSurprise>({.hub = WindowId::WelfareMain, .key = "double_surprise"});
[[maybe_unused]] const bool isInFestival =
    RegisterActivityPage<PageDoubleSurprise>({.hub = WindowId::ActivityMain2, .key = "double_surprise"});

}  // namespace
}  // namespace game
