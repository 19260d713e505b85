/*
 * Shows one land in two parts that draw on their own: the summary around the edges and the path of
 * levels. Both are made in the window's constructor and read the land's type from the window's
 * params when they draw. Opening stores that type in the shared expedition record, through which
 * the main window finds its way back. The same record may ask for the next level's attack popup,
 * which is then offered shortly after the opening.
 */
#include <utility>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/modes/data_expedition.h"
#include "records/tasks/data_rank.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "shared/icons/icons.h"
#include "shared/players/player_icons.h"
#include "tables/ct_expedition.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_expedition_star_reward.h"
#include "ui/controls/progress_bar.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawTopPlayer(int64_t type, const View& view) {
  const auto& top = GetExpeditionLand(type).top1;
  UpdatePlayerHeadAndFrame(view.At("player_anim"), *top->player);  // the empty head for nobody
  view.Text("name_label", top ? TextOf(top->player->name) : tr("loc_commander_battle_nobody"));
  view.Text("desc_label", tr("loc_expedition_look_rank"));
  view.Show("player_anim/reddot", HasRankReward(GetExpeditionRankId(type)));
}

// Needs rewards.next to be set, which DrawStarReward has checked. With 7 stars and a claimable
// reward at 6 the label reads "7/6" and the bar is full. With nothing to claim and the next reward
// at 9 it reads "7/9", the text says that 2 are lacking, and the bar is drawn for 7 of 9.
void DrawStarProgress(const ct_expedition& land, const ExpeditionStarRewards& rewards, const View& view) {
  constexpr double barWidth = 138;
  const int64_t stars = GetExpeditionStars(land.id);
  const bool isAllClaimed = std::ssize(GetExpeditionLand(land.id).claimed) >= land.max;
  // A reward that can be claimed comes before the next one, unless all are claimed already.
  const int64_t goal = (rewards.claimable && !isAllClaimed ? rewards.claimable : rewards.next)->star;
  view.Text("exp_label", fmt::format("{}/{}", stars, goal));
  if (isAllClaimed || rewards.claimable) {
    view.Text("progress_label", tr(isAllClaimed ? "loc_expedition_receive_all" : "loc_expedition_star_receive"));
    view.Width("exp_progress", barWidth);
  } else {
    view.Text("progress_label", tr("loc_expedition_star_lack", goal - stars));
    DrawProgressBar(view.At("exp_progress"), barWidth, stars, goal);
  }
}

// A claimable reward is shown ahead of the next one and carries the red dot. Without a next reward
// the whole node is hidden and nothing else is drawn.
void DrawStarReward(const ct_expedition& land, const View& view) {
  const ExpeditionStarRewards rewards = GetNearlyStarRewardByType(land.id);
  view.Show("", rewards.next != nullptr);
  if (!rewards.next) return;
  const std::vector<Amount> items =
      SplitItemRewards((rewards.claimable ? rewards.claimable : rewards.next)->item_reward);
  const View icon = view.At("item_anim");
  icon.Show("", !items.empty());
  // The node has room for one item, so the first of the reward stands for the rest. An empty
  // reward hides the icon.
  if (!items.empty()) UpdateItemIcon(icon, {.itemId = items[0].id, .count = items[0].count, .skin = "reward"});
  icon.Show("reddot", rewards.claimable != nullptr);
  DrawStarProgress(land, rewards, view);
}

/// All that stands around the path. Events redraw it alone, so the path stays where the player has moved it.
class LandSummary final : public Screen {
 public:
  LandSummary(WindowBase& window, const ExpeditionChapterParams& params) : Screen(window), params_(params) {
    Text("sweep_anim/btn_label", tr("loc_button_swap"));
    OnButton("paihang", [this] { OpenRank(GetExpeditionRankId(Type())); });
    // The chest and the item on it lead to the same window.
    for (const char* button : {"jiangli", "item"})
      OnButton(button, [this] { OpenWindow(ExpeditionStarRewardParams{Type()}); });
    OnButton("saodang", [this] { Sweep(); });
    RedrawOn({EVENT_TYPE::e_event_type_expedition_receive_star_reward_success,
              EVENT_TYPE::e_event_type_expedition_wipe_success, EVENT_TYPE::e_event_type_rank_reward_red_point});
  }

 private:
  int64_t Type() const { return params_.expeditionType; }

  void UpdateUI() override {
    const ct_expedition& land = Table<ct_expedition>().at(Type());
    const int64_t sweeps = GetExpeditionLand(Type()).sweep;
    Text("back_anim/btn_label", tr(land.name));
    DrawTopPlayer(Type(), At("ranking_anim"));
    DrawStarReward(land, At("reward_anim"));
    Text("number_label", tr("loc_expedition_swap_times", sweeps));
    Show("sweep_anim/reddot", sweeps > 0);
  }

  // The checks run in this order, so a player with neither a passed level nor a sweep left is told
  // about the level first.
  void Sweep() const {
    if (GetPassedExpeditionLevels(Type()) == 0) return Warn("loc_expedition_sweep_tips");
    if (GetExpeditionLand(Type()).sweep <= 0) return Warn("loc_expedition_sweep_not_enough");
    OpenWindow(ExpeditionWipeParams{Type()});
  }

  // A reference, because this part is made in the window's constructor: Type() then reads what the
  // params hold at each call. The part must not outlive the window.
  const ExpeditionChapterParams& params_;  // the window's
};

/// A land: the path of its levels, its best player, its star rewards and its sweeps.
class WindowExpeditionChapter final : public Window<ExpeditionChapterParams> {
 public:
  WindowExpeditionChapter() : Window("expedition_barrier_map_ui.ani") {
    constexpr int64_t behindAll = -1;
    Add("", "expedition_barrier_map_bottom.ani", behindAll);
    CoverScreen(At("mask"));
    PlaceAtEdges(*this, {"left_top", "right_top", "left_bottom", "right_bottom"});
    ClosesOn("fanhui");
    // The path is a part of its own, so the events that LandSummary listens to do not redraw it.
    parts = {std::make_shared<LandSummary>(*this, params), MakeExpeditionPath(*this, params)};
  }

 private:
  void OnOpen() override {
    // Enter in the main window reads this when it is asked to show the chapter again.
    gExpeditionData.curExpeditionType = params.expeditionType;
    Play("", "enter");
    OfferNextLevel();
  }

  /// Once, and only where the battle was: its land may have closed meanwhile, and this be another.
  void OfferNextLevel() {
    // The wish is cleared before the checks, so it is used up even if the level turns out to be
    // missing or to belong to another land.
    const bool isWanted = std::exchange(gExpeditionData.isOpenNextArraying, false);
    const auto* next = Table<ct_expedition_information>().row(gExpeditionData.nextAttackLevelId);
    if (!isWanted || !next || next->type != params.expeditionType) return;
    // The offer is copied into the handler, so it does not depend on this window's params when the
    // time comes.
    RunLater(10ms, [offer = ExpeditionAttackParams{next->id, params.expeditionType}] { OpenWindow(offer); });
  }
};

}  // namespace
REGISTER_WINDOW(ExpeditionChapter, WindowExpeditionChapter);

}  // namespace game
