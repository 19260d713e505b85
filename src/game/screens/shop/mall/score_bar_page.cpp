/*
 * Turns a list of milestones into a bar made of pieces, and draws each milestone's reward with its
 * claim state. DrawScore writes the score and the box of the last milestone, and DrawScoreBar
 * fills the list with the pieces before it. Both compute their fills from the same stretches, so
 * that the bar grows on from piece to piece. A claim in the list stores a row through the
 * reference given by the derived page, and OnFetched scrolls there.
 */
#include "screens/shop/mall/score_bar_page.h"
#include <utility>
#include "records/events/data_offers.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

using Milestones = std::vector<ActivityGoal>;

// In units of the layout. A milestone stands in the middle of its piece.
constexpr double startWidth = 20, startFill = 10, pieceWidth = 44, halfPiece = pieceWidth / 2;
// The first stretch is 10 of the start piece and 22 up to the middle of the next, so 32. The last
// is the second half of a middle piece and the whole end box, so 66.
constexpr double firstStretch = startFill + halfPiece, lastStretch = halfPiece + pieceWidth;

/// Every stretch needs a length to be filled.
bool MakeABar(const Milestones& milestones) {
  // GetWayTo divides by the distance between neighbours, so a first goal of 0 or two equal goals
  // in a row would divide by zero. A single milestone has no bar, only its box.
  return milestones.size() >= 2 && milestones.front().progressMax > 0 &&
         std::ranges::adjacent_find(milestones, {}, &ActivityGoal::progressMax) == milestones.end();
}

/// How far the score has come, in a stretch of that length which ends at the milestone. Not held within the stretch.
double GetWayTo(const Milestones& milestones, size_t index, double stretch) {
  const int64_t from = index == 0 ? 0 : milestones[index - 1].progressMax;
  const ActivityGoal& to = milestones[index];
  return static_cast<double>(to.progress - from) * stretch / static_cast<double>(to.progressMax - from);
}

/// How far the piece of a milestone is filled: its first half ends one stretch, its second half begins the next.
double GetMiddleFill(const Milestones& milestones, size_t index) {
  // With goals of 100, 200 and 400 and a score of 50, the way to the first is 16 of 32. The start
  // piece shows 10 of it, and this piece the other 6.
  const double stretch = index == 0 ? firstStretch : pieceWidth;
  const double way = GetWayTo(milestones, index, stretch);
  if (way <= stretch) return std::max(way - (stretch - halfPiece), 0.0);
  // With three milestones, the second leads to the end box, and its second half fills along the
  // longer stretch that GetEndFill uses too.
  const bool leadsToEndBox = index > 0 && index + 2 == milestones.size();
  return std::min(halfPiece + GetWayTo(milestones, index + 1, leadsToEndBox ? lastStretch : pieceWidth), pieceWidth);
}

double GetEndFill(const Milestones& milestones) {
  if (!MakeABar(milestones)) return 0;
  // Takes off the 22 that the last middle piece shows. With goals of 200 and 400 at the end and a
  // score of 300, the way is 33 of 66, and the box shows 11.
  return std::clamp(GetWayTo(milestones, milestones.size() - 1, lastStretch) - halfPiece, 0.0, pieceWidth);
}

struct MilestoneLook {
  const char *frameAnimation, *iconAnimation, *iconSkin;
};

MilestoneLook LookOf(ClaimState state, const char* waitingSkin) {
  if (state == ClaimState::Claimed) return {"complete", "Release", "reward_complete"};
  if (state == ClaimState::Claimable) return {"effects", "effects", "effects"};
  return {"idle", "Release", waitingSkin};
}

}  // namespace

ScoreBarPage::ScoreBarPage(const ActivityPageContext& page, size_t& firstRow)
    : ActivityPage(page),
      firstRow_(firstRow),
      bar_(*this, "slider_reward", {.row = "", .isSideways = true, .bounces = false}, &ScoreBarPage::DrawPiece,
           &ScoreBarPage::WidthOf) {}

void ScoreBarPage::OnFetched() {
  // Nothing has been shown before the first fetch, so that one always scrolls. Later ones scroll
  // only if a claim has moved the row, and otherwise leave the bar where the player has it.
  if (std::exchange(shownFirstRow_, firstRow_) != firstRow_) bar_.ScrollTo(firstRow_);
}

void ScoreBarPage::DrawScore(int64_t score) {
  const Milestones milestones = GetPackRewardState(activityId);
  const Row box(At("prop_anim"), *this);
  Text("integral_label", score);
  box.Show("", !milestones.empty());
  if (milestones.empty()) return;
  // The last milestone has no row in the list, so its claim gives no row to begin with.
  DrawMilestone(box, milestones.back(), "package", {});
  box.Width("progress_bar_end", GetEndFill(milestones));
}

void ScoreBarPage::DrawScoreBar() {
  const Milestones milestones = GetPackRewardState(activityId);
  if (!MakeABar(milestones)) return bar_.Show({});
  std::vector<Piece> pieces = {{0, std::clamp(GetWayTo(milestones, 0, firstStretch), 0.0, startFill), {}}};
  for (size_t index = 0; index + 1 < milestones.size(); ++index)
    pieces.push_back({index + 1, GetMiddleFill(milestones, index), milestones[index]});
  bar_.Show(std::move(pieces));
}

double ScoreBarPage::WidthOf(const Piece& piece) const { return piece.milestone ? pieceWidth : startWidth; }

void ScoreBarPage::DrawPiece(const Piece& piece, const Row& row) {
  // The list has no row layout of its own, so the piece's layout must be loaded before its skin
  // and its nodes are set.
  row.Load("",
           piece.milestone ? "prop_reward_progress_middle_activity.ani" : "prop_reward_progress_start_activity.ani");
  row.Skin("", "full");
  row.Width(piece.milestone ? "progress_bar_middle" : "progress_bar_start", piece.fill);
  if (!piece.milestone) return;
  DrawMilestone(row, *piece.milestone, "reward",
                [&firstRow = firstRow_, before = piece.row - 1] { firstRow = before; });
}

void ScoreBarPage::DrawMilestone(const Row& place, const ActivityGoal& milestone, const char* waitingSkin,
                                 Action onClaimed) {
  const MilestoneLook look = LookOf(milestone.state, waitingSkin);
  const View icon = place.At("prpo_anim/prop_anim");
  RewardEntry reward = milestone.rewards.empty() ? RewardEntry{} : milestone.rewards.front();
  reward.skin = "reward";
  place.Text("number_label", milestone.progressMax);
  place.KeepPlaying("prpo_anim", look.frameAnimation);
  UpdateRewardIcon(icon, reward);
  icon.Hold("", look.iconAnimation, 0);
  icon.Skin("", look.iconSkin);
  // The state is the one that was drawn, while TakesTaps is asked at the tap, since the event may
  // have ended in between. What cannot be claimed shows its reward instead.
  place.OnButton("prop", [this, icon, reward, id = milestone.id, state = milestone.state, onClaimed] {
    if (!TakesTaps()) return;
    if (state != ClaimState::Claimable) return ShowRewardItemView(icon, reward);
    RequestGetReward({.actId = activityId, .id = id}, onClaimed);
  });
}

}  // namespace game
