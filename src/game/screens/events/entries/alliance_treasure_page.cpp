/*
 * Draws an alliance's chests along a progress bar and opens the windows for their rewards.
 * UpdateUI fetches the alliance's chests once and uses that list for the chest nodes, for the fill
 * of the bar and for the hint below. The player's own rewards are a separate list, read here only
 * for the red dot. The widths of the bar's pieces also fix how many chests the page can show.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_festival.h"
#include "screens/events/activity_openers.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/shop/mall/window_935_pay_score_tips.h"
#include "shared/events/activity_page.h"
#include "shared/players/player_icons.h"

namespace game {
namespace {

/// The bar's pieces, each of which ends at a chest.
constexpr std::array<double, 4> stretchWidths = {72, 114, 96, 110};
// Follows from the widths, so a further chest needs a further width, and a node in the layout.
constexpr int64_t chestCount = stretchWidths.size();

/// The alliance's score alone fills the bar, also up to a chest for which the player's own is too low.
double MeasureFill(const std::vector<TreasureReward>& chests, int64_t score) {
  double fill = 0;
  int64_t before = 0;
  for (size_t index = 0; index < std::min(chests.size(), stretchWidths.size()); ++index) {
    const int64_t needed = chests[index].cfg->recharge_score;
    // A chest past NotReached fills its piece whatever the score. The last branch runs only if
    // `before` < score < `needed`, so its divisor is above zero.
    if (chests[index].state != ClaimState::NotReached || score >= needed)
      fill += stretchWidths[index];
    else if (score > before)
      fill += stretchWidths[index] * static_cast<double>(score - before) / static_cast<double>(needed - before);
    before = needed;
  }
  return std::floor(fill);
}

/// Chests that the purchases of all members open, and rewards for the player's own.
class PageAllianceTreasure final : public ActivityPage {
 public:
  explicit PageAllianceTreasure(const ActivityPageContext& page) : ActivityPage(page) {
    Text("alliancescout_name_label", tr("loc_corps_explore_tital"));
    PlaceAfter("info_alliancescout", "alliancescout_name_label", 16);
    Text("own_reward_alliancescout/name_label", tr("loc_corps_explore_person_reward"));
    Text("buy_reward_alliancescout/btn_label", tr("loc_corps_explore_goto_recharge"));
    ShowCountdown("time_alliancescout");
    OnButton("alliancescout", [] { OpenWindow(PayScoreTipsParams{tr("loc_corps_explore_intro")}); });
    OnButton("ziji", [this] { OpenWindow(SelfRewardParams{activityId}); });
    OnButton("mai", [] { OpenPayShopView(); });
    OnButton("xiangzi", {.count = chestCount, .node = "box_anim_alliancescout/box_anim_lv"},
             [this](const Button& chest) { OpenWindow(CorpsRewardParams{activityId, chest.id}); });
  }

 private:
  void UpdateUI() override {
    const AllianceTreasureDetail& details = *GetActivity().allianceTreasure;
    const View allianceName = At("corps_name_alliancescout");
    Text("progress_corps_alliancescout", tr("loc_corps_explore_corps_progress") + TextOf(details.allianceProgress));
    Text("progress_own_alliancescout", tr("loc_corps_explore_my_progress") + TextOf(details.mineProgress));
    UpdateAllianceIconAndName(At("icon_union_alliancescout"), &*details.alliance, &allianceName);
    // Looks at the own rewards only; a claimable chest of the alliance shows by its effect
    // instead.
    Show("own_reward_alliancescout/reddot", HasClaimable(GetAllianceRewardCfg(activityId, TreasureKind::Own)));

    const std::vector<TreasureReward> chests = GetAllianceRewardCfg(activityId, TreasureKind::Alliance);
    const View bar = At("box_anim_alliancescout");
    // Nodes count from 1 and the list from 0. A place without a chest gets null, which hides it
    // and clears its number. The pointers lead into `chests` and are used only during the call.
    for (int64_t number = 1; number <= chestCount; ++number)
      DrawChest(bar, number, number <= std::ssize(chests) ? &chests[number - 1] : nullptr);
    bar.Width("shade_line", MeasureFill(chests, details.allianceProgress));
    bar.Height("shade_line", 200);
    // The first chest stands for all of them in this hint about the player's own score.
    Text("desc_label_alliancescout",
         chests.empty() ? "" : tr("loc_corps_explore_tips", chests[0].cfg->self_recharge_score));
  }

  static void DrawChest(const View& bar, int64_t number, const TreasureReward* chest) {
    const View place = bar.At("box_anim_lv", number);
    place.Show("", chest != nullptr);
    bar.At("number_label", number).Text("", chest ? TextOf(chest->cfg->recharge_score) : "");
    if (!chest) return;
    // A claimed chest stands still, while the others keep an animation. `unlocked` is what plays
    // for a chest that cannot be claimed yet.
    if (chest->state == ClaimState::Claimed) return place.Hold("box_anim", "receive", 0);
    place.Play("box_anim", chest->state == ClaimState::Claimable ? "effect" : "unlocked");
  }
};

// Initialising this constant registers the page; its value is not read here.
[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageAllianceTreasure>(
    {.hub = WindowId::WelfareMain, .key = "alliancescout", .layout = "alliancescout_activity_ui.ani"});

}  // namespace
}  // namespace game
