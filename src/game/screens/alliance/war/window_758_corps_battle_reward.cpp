/*
 * Fills a popup with the rewards of the alliance war, all read from one table and split over two
 * tabs. The first tab has a fixed line for each outcome of a war, and the second lists the table's
 * monthly rows, those that need the most wins first. Both reverse the item lists and draw them
 * through the same icon places. A redraw fills the selected tab, while the tick renews only the
 * time left in the month.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle.h"
#include "records/player/data_resource.h"
#include "screens/alliance/war_outcome.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_corps_war_reward.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t weeklyTab = 1;
constexpr int64_t monthlyType = 2;
constexpr RewardPlaces rewardPlaces{.look = {.icon = ""}};

// The order of the table is turned round: items A, B and C come out as C, B, A.
std::vector<RewardEntry> ListLastFirst(std::string_view items) {
  std::vector<RewardEntry> rewards = ParseRewardList(items);
  std::ranges::reverse(rewards);
  return rewards;
}

void DrawOutcome(const Row& line, int64_t outcome, const ct_corps_war_reward& cfg) {
  ShowWarOutcome(line, outcome, {.score = cfg.corps_score, .goods = cfg.corps_goods});
  std::vector<RewardEntry> rewards = ListLastFirst(cfg.member_reward);
  // The contribution is a number of its own in the table, so it is added after the reversal and
  // stays the last icon. Zero gets no icon.
  if (cfg.single_contribution > 0) rewards.push_back({ResourceIcon::Contribution, cfg.single_contribution});
  ShowRewardIcons(line, rewards, rewardPlaces);
}

void DrawMonthlyReward(const ct_corps_war_reward* const& cfg, const Row& row) {
  const int64_t wins = gCorpsBattleData.alliWins;
  // para is the number of wins needed. With 3 wins this month the rows for 1 to 3 are green, and
  // the row for 4 keeps its usual colour.
  const std::string color = cfg->para <= wins ? "{C=#4d992b}" : "";
  row.Skin("", "ordinary");
  row.Text("name_label", color + tr("loc_corps_war_reward_month_times", cfg->para, wins, cfg->para));

  std::vector<RewardEntry> rewards = ListLastFirst(cfg->member_reward);
  // Counted before the leader's items are appended, because this is the border between the two.
  // With 2 items for members and 1 for the leader, place 3 is the first to get the leader's mark.
  const int64_t forMembers = std::ssize(rewards);
  std::ranges::move(ListLastFirst(cfg->leader_reward), std::back_inserter(rewards));
  ShowRewardIcons(row, rewards, rewardPlaces);
  // Goes through the places and not through the rewards, so a mark left over from an earlier
  // drawing of the row is hidden again.
  for (int64_t number = 1; number <= rewardPlaces.count; ++number) {
    const View mark = row.At(rewardPlaces.place, number).At("classify");
    mark.Show("", number > forMembers);
    mark.Text("corps_label", tr("loc_guild_job_leader"));
  }
}

/// What the alliance war pays: for each outcome, and for the wins of a month.
class WindowCorpsBattleReward final : public WindowBase {
 public:
  WindowCorpsBattleReward() : WindowBase("popup_reward_corps_battle.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 326);
    ShowWarOutcomeHeads(*this);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    Play("", "Push");
    tabs_.Select(weeklyTab);
  }
  void OnSecond() override { DrawRestOfMonth(); }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_corps_war_reward_single"), tr("loc_corps_war_reward_month")});
    tabs_.Selected() == weeklyTab ? DrawWeekly() : DrawMonthly();
    DrawRestOfMonth();
  }

  void DrawWeekly() {
    Skin("", "weekly");
    for (int64_t id = 1; id <= warOutcomeCount; ++id) {
      // The outcome number is also the row id. An outcome without a row has its line hidden.
      const ct_corps_war_reward* cfg = Table<ct_corps_war_reward>().row(id);
      const Row line(At("weekly_res", id), *this);
      line.Show("", cfg != nullptr);
      if (cfg) DrawOutcome(line, id, *cfg);
    }
  }

  void DrawMonthly() {
    Skin("", "monthly");
    const auto rows = Table<ct_corps_war_reward>().rows(&ct_corps_war_reward::type, monthlyType);
    std::vector<const ct_corps_war_reward*> rewards(rows.begin(), rows.end());
    // Rows that need the same number of wins keep their order in the table.
    std::ranges::stable_sort(rewards, std::greater(), &ct_corps_war_reward::para);
    monthly_.Show(std::move(rewards));
    monthly_.ScrollToTop();
  }

  void DrawRestOfMonth() const {
    // Worked out from the present time at each call, so the countdown moves on to the next month
    // by itself.
    const seconds end = timeutils::GetNextMonthFirstDayTimeStamp(timeutils::Now());
    Text("time_laben", timeutils::FormatTimePeriod5(timeutils::GetTimeLeft(end)));
  }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "tag_label"}};
  List<const ct_corps_war_reward*> monthly_{
      *this, "slider_monthly", {.row = "popup_reward_corps_battle_res.ani", .rowHeight = 57}, DrawMonthlyReward};
};

}  // namespace
REGISTER_WINDOW(CorpsBattleReward, WindowCorpsBattleReward);

}  // namespace game
