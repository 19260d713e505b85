/*
 * Shows the milestones of an event that rewards the total amount recharged. UpdateUI hands the
 * configured milestones to the list once the activity has its recharge data, and DrawMilestone
 * fills each row. The claim state, asked anew at each draw, decides the look of the rewards and
 * whether the button claims, leads to the pay shop or is replaced by a note.
 */
#include <cmath>
#include "core/text/localization.h"
#include "records/events/data_offers.h"
#include "screens/events/activity_openers.h"
#include "screens/shop/mall/window_935_pay_score_tips.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

using Milestone = const ct_recharge_accumulate*;

// Rounds down, so 19.99 is shown as 19 and never as an amount not yet reached.
int64_t WholePartOf(double amount) { return static_cast<int64_t>(std::floor(amount)); }

void DrawProgress(const View& row, int64_t recharged, int64_t needed) {
  // The first colour is for the amount reached, the second turns the rest white. With 60 of 100
  // the text is "{C=#F54E2D}60{C=#FFFFFF}/100"; from 100 on, the first colour is white as well.
  // Doubled braces are how fmt writes a literal one.
  const std::string progress =
      fmt::format("{}{}{{C=#FFFFFF}}/{}", needed <= recharged ? "{C=#FFFFFF}" : "{C=#F54E2D}", recharged, needed);
  // A milestone that needs 0 is labelled as free in both places.
  row.Text("desc_label", needed == 0 ? tr("loc_free") : tr("loc_content_time_limited_recharge", needed));
  row.Text("number_label", needed == 0 ? tr("loc_free") : progress);
}

void DrawRewards(const Row& row, const std::vector<RewardEntry>& rewards, bool isClaimed) {
  constexpr RewardPlaces places{.place = "res_anim", .count = 5, .look = {.icon = "", .button = "daoju"}};
  ShowRewardIcons(row, rewards, places);
  for (int64_t number = 1; number <= places.count; ++number)  // also those of resources, which take no look
    row.At(places.place, number).Skin("", isClaimed ? "reward_complete" : "reward");
}

/// Rewards for the amount that the player spends while the event runs.
class PageAccumulate final : public ActivityPage {
 public:
  explicit PageAccumulate(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("time_label_accumulate", TimeLeftBehind("loc_countdown"));
    OnButton("accumulate", [] { OpenWindow(PayScoreTipsParams{.descStr = tr("loc_recharge_score_intro")}); });
  }

 private:
  void UpdateUI() override {
    Text("name_label_accumulate", tr("loc_title_time_limited_recharge"));
    // DrawMilestone dereferences accRecharge, so no row may be drawn before it is there.
    if (GetActivity().accRecharge) milestones_.Show(GetRechargeAccumulateCfg(activityId));
  }

  void DrawMilestone(const Milestone& milestone, const Row& row) {
    const ClaimState state = GetRechargeRewardState(activityId, *milestone);
    DrawProgress(row, WholePartOf(GetActivity().accRecharge->addPrice), WholePartOf(milestone->add_price));
    DrawRewards(row, GetRewardListByCfg(*milestone), state == ClaimState::Claimed);

    const View button = row.At("btn_anim");
    // This state gets no handler, as there is nothing left to do.
    if (state == ClaimState::Claimed) {
      button.Skin("", "receive");
      button.Text("desc_label", tr("loc_growth_fund_state_already_get"));
    } else if (state == ClaimState::Claimable) {
      button.Skin("", "collect");
      button.Text("btn_anim/btn_label", tr("loc_report_button_2"));
      // Only the id is copied, so the handler does not depend on the row's arguments.
      row.OnButton("queren", [this, id = milestone->id] { RequestGetReward({.actId = activityId, .id = id}); });
    } else {
      button.Skin("", "recharge");
      button.Text("btn_anim/btn_label", tr("loc_first_recharge_button_else"));
      row.OnButton("queren", [] { OpenPayShopView(); });
    }
  }

  List<Milestone> milestones_{*this,
                              "slider_accumulate",
                              {.row = "accumulatel_recharge_res_btn_activity.ani", .rowHeight = 76},
                              &PageAccumulate::DrawMilestone};
};

// The constant exists for its initialiser, which registers the page.
[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageAccumulate>(
    {.hub = WindowId::WelfareMain, .key = "accumulate", .layout = "accumulate_activity_ui.ani"});

}  // namespace
}  // namespace game
