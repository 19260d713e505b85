/*
 * Draws a sideways track of power milestones, with a card at its end for what lies beyond them.
 * UpdateUI walks the milestones in order and gives each the goal before it as its start, so that
 * the bars continue one another from 0 to the last goal. MakeMilestone and MakeExcess return rows
 * with draw functions that carry the values they need, so a new power shows only after the track
 * is built again.
 */
#include <utility>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_player.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"
#include "ui/lists/mixed_list.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

/// The stretch of the track that leads up to a milestone.
struct Stretch {
  const char* layout;
  // The space for the whole row, which can exceed the bar: the first stretch has 168 for a bar of
  // 100.
  double width;
  // The node that is widened to show progress; barLength is its width when full.
  std::string_view bar;
  int64_t barLength;
  // Used until the goal is passed; after that every stretch takes the skin "full".
  std::string_view unreachedSkin;
};
constexpr Stretch firstStretch{"fighting_challenge_reward_progress_start_activity.ani", 168, "progress_bar_start", 100,
                               "start"};
constexpr Stretch middleStretch{"fighting_challenge_reward_progress_middle_activity.ani", 136, "progress_bar_middle",
                                136, "half"};
constexpr Stretch lastStretch{"fighting_challenge_reward_progress_end_activity.ani", 136, "progress_bar_end", 136,
                              "start"};

// Multiplying before the division keeps the fraction: a power of 1500 between 1000 and 2000 on a
// length of 136 gives 500 * 136 / 1000 = 68. The two checks hold the result between 0 and the
// length. They also leave only cases where to is greater than from, so the divisor cannot be 0.
int64_t GetFill(int64_t power, int64_t from, int64_t to, int64_t length) {
  if (power >= to) return length;
  return power <= from ? 0 : FloorDiv((power - from) * length, to - from);
}

MixedRow MakeMilestone(const Stretch& stretch, const ct_activity_power_challenge& cfg, int64_t from, int64_t power) {
  // The stretch is captured by reference, which works because the three stretches are constants
  // that live as long as the program; a temporary one would dangle. The other values are copied
  // because draw outlives this call.
  const auto draw = [&stretch, goal = cfg.max_power, rewards = GetRewardListByCfg(cfg), from, power](const Row& row) {
    const bool isReached = goal < power;  // a power that only equals it fills the bar, but has not passed it
    row.Width(stretch.bar, GetFill(power, from, goal, stretch.barLength));
    row.Skin("", isReached ? "full" : stretch.unreachedSkin);
    row.Skin("res_anim", isReached ? "receive" : "unlocked");
    row.Text("res_anim/fight_label", tr("loc_power_challenge_reach", FormatThousand(goal)));
    row.Text("res_anim/reward_label",
             tr(isReached ? "loc_power_challenge_completed" : "loc_power_challenge_not_completed"));
    ShowRewardIcons(row, rewards, {.place = "res_anim/prop_anim", .count = 3});
  };
  return {stretch.layout, stretch.width, draw};
}

MixedRow MakeExcess(const std::vector<const ct_activity_power_challenge*>& rows, int64_t power) {
  int64_t earned = 0;
  for (const ct_activity_power_challenge* cfg : rows) {
    // A goal that the power only equals counts here, unlike in MakeMilestone. Goals of 100, 200
    // and 300 worth 10 each add up to 20 at a power of 200.
    if (cfg->max_power <= power) earned += ToAmount(cfg->res_reward).count;
  }
  // The icon comes from the first row alone, whatever the number of rows in the sum.
  const std::vector<RewardEntry> rewards =
      rows.empty() ? std::vector<RewardEntry>() : GetRewardListByCfg(*rows.front());
  const auto draw = [earned, rewards](const Row& row) {
    row.Text("reward_name_label", tr("loc_power_challenge_excess"));
    row.Text("number_label", tr("loc_power_challenge_excess_diamond", earned));
    row.Text("desc_label", tr("loc_power_challenge_excess_explain"));
    row.Show("reward_prop", !rewards.empty());
    // The count is passed as 0 because the earned sum has a label of its own.
    if (!rewards.empty()) ShowRewardIcon(row, {rewards.front().rewardId, 0}, {.icon = "reward_prop/item1"});
  };
  return {"fighting_challenge_excess_reward.ani", 146, draw};
}

/// The player's highest power on a track of milestones. Nothing is claimed here: the server hands out the rewards.
class PagePowerChallenge final : public ActivityPage {
 public:
  explicit PagePowerChallenge(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("time_label", DaysAndTimeLeftIn("loc_power_challenge_time", activityId));
    OnButton("xinxi", ShowsRules("loc_power_challenge_rules"));
  }

 private:
  void UpdateUI() override {
    const auto [milestones, excess] = GetPowerChallenge(activityId);
    const int64_t power = gPlayerData.maxPower;
    std::vector<MixedRow> track;
    int64_t lastGoal = 0;
    for (const ct_activity_power_challenge* cfg : milestones) {
      // The order of the tests matters for a single milestone, which is both first and last and is
      // drawn as the first.
      const Stretch& stretch = track.empty() ? firstStretch : cfg == milestones.back() ? lastStretch : middleStretch;
      // The exchange passes on the previous goal and stores this one for the next turn: goals of
      // 1000 and 3000 give stretches from 0 to 1000 and from 1000 to 3000. This needs the
      // milestones in ascending order. After the loop lastGoal is the final goal, shown below as
      // the target, or 0 without milestones.
      track.push_back(MakeMilestone(stretch, *cfg, std::exchange(lastGoal, cfg->max_power), power));
    }
    track.push_back(MakeExcess(excess, power));
    track_.Show(std::move(track));

    Text("name_label", tr(GetCfg().title));
    Text("desc_label", tr("loc_title_power_challenge"));
    Text("fighting_label1", tr("loc_power_challenge_now_power", FormatThousand(power)));
    Text("fighting_label2", tr("loc_power_challenge_target_power", FormatThousand(lastGoal)));
  }

  MixedList track_{*this, "slider", /*isSideways=*/true};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PagePowerChallenge>(
    {.hub = WindowId::ActivityMain, .key = "fighting_challenge", .layout = "fighting_challenge_activity_ui.ani"});

}  // namespace
}  // namespace game
