/*
 * Shows the score of each boss attempt on a numbered line and their sum below. Fetch requests the
 * event, or leaves when it is no longer open, and the redraw that follows reads the scores from
 * the stored record, so the window keeps none itself.
 */
#include "core/text/localization.h"
#include "records/events/data_activity.h"
#include "screens/events/popups/windows_activity.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

constexpr int64_t attemptCount = 4;

/// The scores of the player's attempts in the boss challenge.
class WindowActivityBossScore final : public RefreshingPopup<Window<ActivityBossScoreParams>> {
 public:
  WindowActivityBossScore() : RefreshingPopup("boss_challenge_own_integral_popup_activity.ani") {
    Title("loc_activity_boss_rank_detail");
    Text("number_challenge", tr("loc_activity_boss_times"));
    Text("integralr_challenge", tr("loc_rank_corp_score"));
    Text("total_label", tr("loc_test_return_total"));
  }

 private:
  void Fetch() override {
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    const std::vector<int64_t>& scores = ReadActivity(params.actId).bossChallenge->score;
    int64_t total = 0;
    for (int64_t attempt = 1; attempt <= attemptCount; ++attempt) {
      const bool isMade = attempt <= std::ssize(scores);
      At("number_label", attempt).Text("", attempt);
      At("integralr_label", attempt).Text("", isMade ? TextOf(scores[attempt - 1]) : "-");
      if (isMade) total += scores[attempt - 1];
    }
    Text("total_integralr_label", total);
  }
};

}  // namespace
REGISTER_WINDOW(ActivityBossScore, WindowActivityBossScore);

}  // namespace game
