/*
 * Lists the goals of one ranking with their rewards, and lets the player claim them singly or all
 * at once. Fetch and both kinds of claim end in a redraw. UpdateUI takes the goals from the tables
 * and their states from the shared rank record, so the window holds no copy of a state that could
 * grow old. DrawGoal and Claim both go through GetGoal to read that record.
 */
#include "screens/tasks/ranks/window_297_player_rank_reward.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "records/tasks/data_rank.h"
#include "screens/tasks/ranks/window_296_reward_tips_list.h"
#include "shared/icons/reward_icons.h"
#include "shared/rankings/rank_row.h"
#include "shared/tasks/claim_all_button.h"
#include "tables/ct_rank.h"
#include "tables/ct_rank_reward.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawFirstAchiever(const Row& row, const RankGoalAchiever& first) {
  const View line = row.At("res_anim");
  line.Text("first_label", tr("loc_rank_first_player"));
  ShowRankHead(line, first.player);
  line.Text("name_label", first.player ? TextOf(first.player->name) : tr("loc_commander_battle_nobody"));
  row.OnButton("res", ShowsRankedPlayer({.player = first.player, .alliance = first.alliance}, {-170, -10}));
}

// The first number is the id and the second, if there is one, the count. The numbers 7 and 500
// show id 7 with 500 in the tip; a lone 100 has no count, and its tip is told to show none. An
// empty text hides the icon.
void DrawReward(const Row& line, std::string_view reward) {
  constexpr int64_t firstItemId = 100;
  const std::vector<int64_t> numbers = SplitNumberArray(reward);
  line.Show("prop_anim", !numbers.empty());
  if (numbers.empty()) return;
  ShowRewardIcon(line, {numbers[0], numbers.size() > 1 ? std::optional(numbers[1]) : std::nullopt},
                 {.icon = "prop_anim", .button = "daoju", .tipHasCount = numbers[0] < firstItemId});
}

// The colour tells whether the goal can be claimed, but the button is not disabled here. A tap on
// a grey one still reaches Claim, which refuses it.
void DrawState(const View& line, ClaimState state) {
  line.Skin("", state == ClaimState::Claimed ? "receive" : "ordinary");
  line.KeepPlaying("receive_anim", "effect");
  line.Skin("receive_anim", state == ClaimState::Claimable ? "green0_effect" : "grey0");
  line.Text("receive_anim/btn_label", tr("loc_guild_gift_get"));
  line.Text("receive_label", tr("loc_shop_item_name_month_card_reward_got"));
}

/// The goals of a ranking. Once anybody has reached one, every player can claim its reward.
class WindowPlayerRankReward final : public Window<PlayerRankRewardParams> {
 public:
  WindowPlayerRankReward() : Window("popup_reward_ranking_list.ani") {
    SetCloseableMask(true);
    Title("loc_rank_reward");
    ClosesOn("guanbi");
  }

 private:
  void Fetch() override { RequestRankGoals(params.rankId, ThenRedraw()); }

  void UpdateUI() override {
    const int64_t rankType = Table<ct_rank>().at(params.rankId).rank_type;
    // The condition column holds the ranking's type, not its id, so rankings of the same type
    // share their goals.
    const auto rows = Table<ct_rank_reward>().rows(&ct_rank_reward::condition, rankType, &ct_rank_reward::id);
    std::vector<const ct_rank_reward*> goals(rows.begin(), rows.end());
    // Sorting by state has to be stable, so that goals in the same state keep the order in which
    // the table gave them.
    std::ranges::stable_sort(goals, {}, [this](const ct_rank_reward* cfg) { return GetGoal(cfg->id).rewardState; });
    list_.Show(std::move(goals));
    claimAll_.Draw();
  }

  /// A goal that the server has not named is not reached.
  RankReward GetGoal(int64_t goalId) const {
    const auto* goals = FindOrNull(gRankData.rankRewardData, params.rankId);
    const RankReward* goal = goals ? FindOrNull(*goals, goalId) : nullptr;
    return goal ? *goal : RankReward{};
  }

  void DrawGoal(const ct_rank_reward* cfg, const Row& row) {
    const RankReward goal = GetGoal(cfg->id);
    const Row line = row.At("res_anim");
    DrawState(line, goal.rewardState);
    line.Text("title_label", tr(cfg->rank_reward_content, host::GlobleFunc::FormatThousand(cfg->para)));
    DrawFirstAchiever(row, goal.role.empty() ? RankGoalAchiever{} : goal.role.front());
    DrawReward(line, cfg->res_reward);
    line.OnButton("lingqu", [this, id = cfg->id] { Claim(id); });
    // The list of achievers is copied into the handler, and the button's position is read at the
    // tap, so that the tip appears where the row is after scrolling.
    line.OnButton("chakan", [achievers = goal.role](const Button& button) {
      OpenWindow(RewardTipsListParams{.playerList = achievers, .pos = button.view.OnScreen()});
    });
  }

  void Claim(int64_t goalId) {
    // The state is read again at the tap, since it may have changed after the row was drawn.
    // Anything but a claimable goal ends in a warning and sends no request.
    if (GetGoal(goalId).rewardState != ClaimState::Claimable) return Warn("loc_rank_no_record_tips");
    RequestRankGoalReward(params.rankId, goalId, ThenRedraw());
  }

  List<const ct_rank_reward*> list_{*this,
                                    "slider",
                                    {.row = "popup_reward_ranking_list_res_btn.ani", .rowHeight = 72},
                                    &WindowPlayerRankReward::DrawGoal};
  ClaimAllButton claimAll_{*this, [this] { return HasRankReward(params.rankId); },
                           [this] { RequestRankGoalReward(params.rankId, allRankGoals, ThenRedraw()); }};
};

}  // namespace
REGISTER_WINDOW(PlayerRankReward, WindowPlayerRankReward);

}  // namespace game
