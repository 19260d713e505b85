/*
 * Shows the player's score, attempts and places in an event against a boss, and starts an attempt.
 * Challenge checks the attempts left, empties the shared formation list and opens the line-up
 * window; that window's callback leads to StartAttempt, which checks for heroes and sends the list
 * with the battle request. The two rank panels share one drawing method and differ by their range.
 * The limit on attempts comes from the settings, while the used ones come from the event's
 * details.
 */
#include <numeric>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/battle/data_battle_launch.h"
#include "records/events/activity_setting.h"
#include "records/player/data_player_profile.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/ranks/activity_rank.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"
#include "shared/players/player_icons.h"

namespace game {
namespace {

constexpr int64_t attemptsRow = 36;     // of ct_activity_config
constexpr int64_t showsWorldPanel = 3;  // `server_type`; with 2 the world's board is only a tab of the leaderboard

/// A hero counts whether he was set for the boss or stands in the camps of the city.
void StartAttempt(int64_t activityId) {
  // Either line-up is enough, and wounded heroes count in both. The result only feeds the check
  // below, which decides whether the battle is requested.
  const bool hasHero =
      HasHeroToAttack(EmBattleType::EventBoss, Wounds::Ignored) || HasHeroToAttack(EmBattleType::Camp, Wounds::Ignored);
  if (!CheckAttackForce({.hasHero = hasHero, .wounds = Wounds::Ignored})) return;
  // Sends the formation list as it stands at this moment, so it must have been filled since
  // Challenge emptied it.
  RequestPveStartBattle({.pveType = BattlePveType::BossBattle,
                         .boss = BossFormation{.actId = activityId, .hero = gActivityData.bossHeroFormationList}});
}

/// A few attacks on a boss, each with other heroes. Their scores add up for the leaderboards.
class PageBossChallenge final : public ActivityPage {
 public:
  explicit PageBossChallenge(const ActivityPageContext& page) : ActivityPage(page) {
    Text("name_label", tr("loc_activity_boss_tital"));
    Text("desc_label", tr("loc_activity_boss_slogan"));
    Text("reward_label", tr("loc_activity_boss_reward"));
    Text("challenge_anim/btn_label", tr("loc_button_challenge"));
    // The end is the first moment after the event, so one second is taken off to name its last
    // day: an event that ends on the 8th at 00:00 shows the 7th.
    ShowCountdown("time_label", [this](seconds left) {
      const Activity& event = GetActivity();
      return fmt::format("{}-{}  {}", FormatActivityDay(event.startAt), FormatActivityDay(event.EndTime() - 1s),
                         tr("loc_badarmy_time_left", timeutils::FormatDaysAndTime(left)));
    });
    OnButton("xinxi", ShowsRules("loc_activity_boss_intro"));
    OnButton("jifen", [this] { OpenWindow(ActivityBossScoreParams{activityId}); });
    OnButton("tiaozhan", [this] { Challenge(); });
  }

 private:
  const BossChallengeDetail& Details() const { return *GetActivity().bossChallenge; }
  // With 5 attempts in the settings and 2 used, 3 are left. The result can be zero or less if the
  // setting is lowered, so Challenge tests for <= 0.
  int64_t AttemptsLeft() const { return GetActivitySetting(attemptsRow) - Details().times; }

  void UpdateUI() override {
    const BossChallengeDetail& details = Details();
    const std::vector<RewardEntry> rewards = ParseRewardList(GetCfg().param1);
    // The sum starts from zero, so a player without an attempt sees 0.
    Text("integral_label", tr("loc_activity_boss_my_score", std::reduce(details.score.begin(), details.score.end())));
    Text("number_label", tr("loc_activity_boss_times_left", AttemptsLeft()));
    // The number of rewards picks the skin, so three rewards need a skin named `prop3`.
    Skin("prop_line_anim", fmt::format("prop{}", rewards.size()));
    ShowRewardIcons(Row(At("prop_line_anim"), *this), rewards, {.place = "item", .look = {.icon = ""}});

    DrawRankPanel(RankRange::Server, "loc_rank_server", details.selfZone->rank);
    DrawRankPanel(RankRange::World, "loc_rank_world", details.selfGlobal->rank);
    // Both panels are filled in any case; for other server types the second is merely hidden.
    Show("ranking_anim2", GetCfg().server_type == showsWorldPanel);
  }

  // `range` serves as the number of the panel's node, as the key to its rewards and as the board
  // that its button opens, so these numberings have to agree.
  void DrawRankPanel(int64_t range, const char* nameKey, int64_t place) {
    const Row panel(At("ranking_anim", range), *this);
    const std::vector<RankBand> bands = GetActCommonRankReward({.actId = activityId, .rankRange = range});
    UpdatePlayerHeadAndFrame(panel.At("player_head_anim"), GetOwnSummary());
    panel.Text("ranking_label", tr("loc_activity_boss_my_rank", place));
    panel.Text("ranking_list_label", tr(nameKey));
    panel.Text("view_label", tr("loc_armoury_rank_check"));
    // Previews the first band only, with four places. Without bands it passes an empty list, which
    // avoids reading a front that does not exist.
    ShowRewardIcons(panel, bands.empty() ? std::vector<RewardEntry>() : bands.front().rewards, {.count = 4});
    panel.OnButton("chakan", [this, range] { OpenActivityRank(activityId, range); });
  }

  void Challenge() const {
    if (AttemptsLeft() <= 0) return Warn("loc_activity_boss_no_times");
    // Must come before the window opens, or the heroes of the last attempt would still be in the
    // list that StartAttempt sends.
    gActivityData.bossHeroFormationList.clear();
    // The callback holds the id rather than the page, so it does not matter whether the page still
    // exists when it runs.
    OpenEmbattleWindow({.emBattleType = EmBattleType::EventBoss,
                        .wounds = Wounds::Ignored,
                        .isBossBattle = true,
                        .actId = activityId,
                        .callback = [id = activityId] { StartAttempt(id); }});
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageBossChallenge>(
    {.hub = WindowId::ActivityMain, .key = "boss_challenge", .layout = "boss_challenge_activity_ui.ani"});

}  // namespace
}  // namespace game
