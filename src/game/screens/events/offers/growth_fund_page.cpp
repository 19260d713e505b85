/*
 * Sells a growth fund and shows the steps at which it pays back. UpdateUI sums up the rewards,
 * takes price and rebate from the first step and hands the steps to the list. DrawStep derives the
 * state of a card from the player's level and the rewards already received. Buying and claiming
 * both ask GetGrowthIsPay first, and then send their request.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_welfare.h"
#include "records/events/payment.h"
#include "shared/events/activity_page.h"
#include "shared/icons/cost_text.h"

namespace game {
namespace {

using Step = const ct_recharge_growth*;

Amount RewardOf(Step step) { return ToAmount(step->res_reward); }

/// A fund that is bought once, and pays back diamonds as the player's level rises. Its first step also has its price.
class PageGrowthFund final : public ActivityPage {
 public:
  explicit PageGrowthFund(const ActivityPageContext& page) : ActivityPage(page) {
    // Does not depend on fetched data, so it is set once.
    Text("growthfund_btn/receive_label", tr("loc_growth_fund_button_already_buy"));
    OnButton("jijin", [this] { Buy(); });
  }

 private:
  void UpdateUI() override {
    const std::vector<Step> steps = GetGrowthCfg();
    // front() below needs at least one step.
    if (steps.empty()) return;
    // Steps of 100, 200 and 300 give a total of 600. The sum takes in counts only, whatever the id
    // of the reward.
    int64_t total = 0;
    for (const Step step : steps) total += RewardOf(step).count;
    Text("growthfund_label1", tr(GetCfg().title, host::GlobleFunc::FormatThousand(steps.front()->rebate_percent)));
    Text("growthfund_label2", tr("loc_recharge_growth_diamond", total));

    const View purchase = At("growthfund_btn");
    purchase.Skin("", GetGrowthIsPay(activityId) ? "receive" : "buy");
    purchase.Text("growthfund_btn/btn_label", GetRechargeCfgPriceTxt(steps.front()->recharge_id));
    steps_.Show(steps);
  }

  // Says nothing about the purchase: a step can be claimable for a player who has not bought the
  // fund. Claim catches that case.
  ClaimState StateOf(Step step) const {
    return ToClaimState(step->player_lv <= host::DataPlayer::GetPlayerLevel(),
                        IsReceiveGrowthReward(activityId, step->id));
  }

  void DrawStep(const Step& step, const Row& row) {
    const ClaimState state = StateOf(step);
    const View card = row.At("res_anim");
    // The skin named "unlocked" is for steps whose level is not reached yet.
    card.Skin("", state == ClaimState::NotReached ? "unlocked" : state == ClaimState::Claimed ? "receive" : "ordinary");
    card.Picture("pic", step->ui);
    card.Text("desc_label", tr(step->content, step->player_lv));
    card.Text("receive_label", tr("loc_growth_fund_state_already_get"));
    card.Text("unlocked_label", tr("loc_growth_fund_state_wrong_level"));
    card.Text("name_label", tr("loc_growth_fund_dimond_back"));
    card.Text("number_label", GetAmountText(RewardOf(step)));
    card.Text("btn_anim/btn_label", tr("loc_report_button_2"));
    // The arrow points on to the next card, so the last one has none. Steps are pointers, and the
    // comparison is one of identity.
    card.Show("arrow", step != steps_.Items().back());
    if (state == ClaimState::Claimable) row.OnButton("queren", [this, id = step->id] { Claim(id); });
  }

  void Claim(int64_t stepId) const {
    // Reached by players who have the level but not the fund; they get a warning, and no request
    // is sent.
    if (!GetGrowthIsPay(activityId)) return Warn("loc_growth_fund_tips_not_bought_yet");
    RequestGetReward({.actId = activityId, .id = stepId});
  }

  void Buy() const {
    // The items are empty until UpdateUI has shown some steps, and front() must not be called
    // before that.
    if (GetGrowthIsPay(activityId) || steps_.Items().empty()) return;
    RequestMoneyPay({.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_GROWTH},
                    steps_.Items().front()->recharge_id);
  }

  List<Step> steps_{*this,
                    "slider_growthfund",
                    {.row = "growthfund_res_btn.ani", .rowHeight = 152, .isSideways = true},
                    &PageGrowthFund::DrawStep};
};

// The constant exists for its initialiser, which registers the page.
[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageGrowthFund>(
    {.hub = WindowId::WelfareMain, .key = "growthfund", .layout = "growthfund_activity_ui.ani"});

}  // namespace
}  // namespace game
