/*
 * Fills a window that has two tabs, milestones along a bar and a table of drops, from the progress
 * and drops handed to Draw. Each Draw refreshes the contents of both tabs; the selected one
 * decides the title and the skin. Between draws it keeps the full width of the bar, the selected
 * tab and whether it has set a skin. The icons of claimable items and the claim button share one
 * action, which claims everything at once.
 */
#include "screens/events/recruit/recruit_tips.h"
#include <utility>
#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "records/player/data_resource.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

// Tabs and the numbered nodes of the layout both count from 1; there are nodes for five
// milestones.
constexpr int64_t milestoneTab = 1, slotCount = 5;
constexpr std::string_view bar = "exp_progress";

// A milestone short of its goal looks plain whatever its state. Once reached it glows until it is
// claimed.
const char* GetSkinOf(const ActivityGoal& milestone) {
  if (milestone.progress < milestone.progressMax) return "reward";
  return milestone.state == ClaimState::Claimed ? "reward_complete" : "effects";
}

}  // namespace

// The full width must be read here, before the first Draw changes the width of the bar.
RecruitTips::RecruitTips(Screen& window, const char* dropTabKey, Action claimAll)
    : window_(window),
      dropTabKey_(dropTabKey),
      claimAll_(std::move(claimAll)),
      fullWidth_(window.SizeOf(bar).width),
      tabs_(window, {.node = "tag_anim", .button = "tag", .label = "log_label"}),
      drops_(window) {}

void RecruitTips::SelectFirstTab() { tabs_.Select(milestoneTab); }

void RecruitTips::Draw(const RecruitProgress& progress, const std::vector<Drop>& drops, const DropTableLook& look) {
  constexpr double leastWidth = 2;
  DrawTabs(progress.milestones.size());
  drops_.Show(drops, look);

  // Milestones beyond the fifth have no node, so they are cut from a copy. DrawTabs still gets the
  // uncut count.
  std::vector<ActivityGoal> shown = progress.milestones;
  if (std::ssize(shown) > slotCount) shown.resize(slotCount);
  for (int64_t number = 1; number <= slotCount; ++number) {
    const bool isTaken = number <= std::ssize(shown);
    window_.At("prop_anim", number).Show("", isTaken);
    window_.At("number_label", number).Show("", isTaken);
    if (isTaken) DrawMilestone(number, shown[number - 1]);
  }
  // Without progress the bar keeps a width of 2, and the added 2 can't push it beyond its full
  // width.
  window_.Width(bar, std::min(fullWidth_, MeasureProgress(shown) + leastWidth));
  window_.Text("name_label", tr("loc_activity_recruit_process", progress.totalProgress));
  window_.Text("receive_label", tr("loc_activity_recruit_process_preview", progress.nextDiffNum));
  DrawClaimButton(HasClaimable(shown));
}

// With 7 milestones a fresh window keeps its skin, but after a visit to the drops hasSkin_ is set
// and the way back shows "progress".
void RecruitTips::DrawTabs(size_t milestoneCount) {
  tabs_.Draw({tr("loc_activity_process_reward"), tr(dropTabKey_)});
  const bool showsMilestones = tabs_.Selected() == milestoneTab;
  window_.Title(showsMilestones ? "loc_activity_process_reward" : "loc_commander_recruit_reward");
  if (!showsMilestones) return ShowSkin("preview");
  // The layout has no look for any other number: a fresh one keeps its own, but the other tab's must go.
  if (milestoneCount == 4 || milestoneCount == 5 || hasSkin_) ShowSkin(milestoneCount < 5 ? "progress4" : "progress");
}

void RecruitTips::ShowSkin(std::string_view skin) {
  window_.Skin("", skin);
  hasSkin_ = true;
}

// The number counts from 1 and must have a node. Without rewards the item is hidden and nothing
// else of the slot is set.
void RecruitTips::DrawMilestone(int64_t number, const ActivityGoal& milestone) const {
  window_.At("number_label", number).Text("", tr("loc_h3o_reward_times", milestone.progressMax));
  const Row slot = Row(window_).Cell("prop_anim", number);
  slot.Show("item1", !milestone.rewards.empty());
  if (milestone.rewards.empty()) return;
  const RewardEntry& reward = milestone.rewards.front();
  ShowRewardIcon(slot, reward, {.skin = GetSkinOf(milestone)});
  // Only what glows is claimed by a tap, and the icon of a resource cannot.
  if (milestone.state == ClaimState::Claimable && IsItemId(reward.rewardId)) slot.OnButton("item", claimAll_);
}

// The grey button still takes a tap, and answers with a warning instead of a claim.
void RecruitTips::DrawClaimButton(bool canClaim) const {
  window_.Skin("receive_anim", canClaim ? "green_xc1" : "grey_xc1");
  window_.Text("receive_anim/btn_label", tr("loc_claim_all"));
  Row(window_).OnButton("lingqu", canClaim ? claimAll_ : Action([] { Warn("loc_claim_all_no_reward_tips"); }));
}

/// The bar reaches each slot together with its milestone, however far apart they stand.
double RecruitTips::MeasureProgress(const std::vector<ActivityGoal>& milestones) const {
  const double start = window_.PositionOf(bar).x;
  double reached = start;
  int64_t reachedDraws = 0, number = 0;
  for (const ActivityGoal& milestone : milestones) {
    // Goals must rise along the list. Stopping here also keeps the divisor below above zero, since
    // an unmet goal then lies beyond the draws already covered.
    if (milestone.progress <= reachedDraws) break;
    const double slot = window_.At("prop_anim", ++number).PositionOf().x;
    const double share = milestone.progress >= milestone.progressMax
                             ? 1
                             : static_cast<double>(milestone.progress - reachedDraws) /
                                   static_cast<double>(milestone.progressMax - reachedDraws);
    // Say the bar starts at 100, slots stand at 200 and 400 for goals 10 and 30, and progress is
    // 20. The first step reaches 200, the second adds half of the remaining 200, and the result is
    // 300 - 100 = 200.
    reached += share * (slot - reached);
    reachedDraws = milestone.progressMax;
  }
  return reached - start;
}

}  // namespace game
