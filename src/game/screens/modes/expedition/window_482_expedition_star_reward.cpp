/*
 * Lists the star rewards of one expedition type and lets the player claim them singly or all
 * together. UpdateUI builds the entries anew from the table rows and their claim states, and the
 * list hands each entry to DrawEntry, which picks the row's look and button by state. Both ways of
 * claiming end in the same request, to which ThenRedraw() is given.
 */
#include <algorithm>
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/modes/data_expedition.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_expedition_star_reward.h"
#include "ui/window.h"

namespace game {
namespace {

struct StarReward {
  int64_t star;
  ClaimState state;
  std::vector<RewardEntry> rewards;
};

/// The rewards that wait, then those to come, then those that are claimed; each group by its stars.
std::vector<StarReward> ListStarRewards(int64_t type) {
  std::vector<StarReward> entries;
  for (const ct_expedition_star_reward* row : GetExpeditionStarRewards(type)) {
    // Both reward columns are joined with "|" before parsing, so they come out as one list and one
    // strip of icons.
    entries.push_back(
        {row->star, GetExpeditionStarRewardState(*row), ParseRewardList(row->item_reward + "|" + row->res_reward)});
  }
  // The declared order of ClaimState decides which group comes first. The sort must stay stable:
  // within a group the rows keep the order in which GetExpeditionStarRewards gave them.
  std::ranges::stable_sort(entries, {}, &StarReward::state);
  return entries;
}

class WindowExpeditionStarReward final : public Window<ExpeditionStarRewardParams> {
 public:
  WindowExpeditionStarReward() : Window("expedition_popup_reward_preview.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 326);
    Title("loc_expedition_reward_show");
    Text("onekey_anim/btn_label", tr("loc_claim_all"));
    ClosesOn("guanbi");
    OnButton("yijian", [this] { ClaimAll(); });
  }

 private:
  void OnOpen() override { Play("", "Push"); }

  void UpdateUI() override {
    list_.Show(ListStarRewards(params.expeditionType));
    list_.ScrollToTop();
  }

  void DrawEntry(const StarReward& entry, const Row& row) {
    const char* colour = entry.state == ClaimState::NotReached ? "" : "{C=#2f8e10}";
    // With 12 stars and a goal of 30 the title ends in (12/30). Once the goal is reached, a colour
    // code before the bracket turns it green.
    row.Text("title_label", fmt::format("{}{}({}/{})", tr("loc_expedition_star_total", entry.star), colour,
                                        GetExpeditionStars(params.expeditionType), entry.star));
    ShowRewardStrip(row, "slider_prop", entry.rewards);
    switch (entry.state) {
      case ClaimState::Claimable:
        row.Skin("", "ordinary");
        row.Play("receive_anim", "effect");
        row.Text("receive_anim/btn_label", tr("loc_growth_fund_dimond_back"));
        // The star is copied into the handler, which must not lean on the entry reference of this
        // call.
        return row.OnButton("lingqu", [this, star = entry.star] { Claim(star); });
      case ClaimState::NotReached:
        row.Skin("", "unlocked");
        row.Hold("receive_anim", "Push", 0);
        row.Text("receive_anim/btn_label", tr("loc_task_button_goto"));
        return row.OnButton("lingqu", [this] { GoBack(); });
      case ClaimState::Claimed:
        row.Skin("", "receive");
        return row.Text("receive_label", tr("loc_growth_fund_state_already_get"));
    }
  }

  void Claim(int64_t star) { RequestExpeditionStarReward(params.expeditionType, star, ThenRedraw()); }

  void ClaimAll() {
    // Claim() sends this 0 in the place where a single claim sends the star goal of its row.
    constexpr int64_t allThatWait = 0;
    if (!GetNearlyStarRewardByType(params.expeditionType).claimable) return Warn("loc_claim_all_no_reward_tips");
    Claim(allThatWait);
  }

  List<StarReward> list_{*this,
                         "slider",
                         {.row = "expedition_popup_reward_preview_res.ani", .rowHeight = 72},
                         &WindowExpeditionStarReward::DrawEntry};
};

}  // namespace
REGISTER_WINDOW(ExpeditionStarReward, WindowExpeditionStarReward);

}  // namespace game
