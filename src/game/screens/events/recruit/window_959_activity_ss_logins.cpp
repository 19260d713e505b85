/*
 * Lists the login rewards of the SS event and lets the player claim them. Each redraw reads the
 * entries from the records, the shared row draws them, and a claim ends in ThenRefresh.
 */
#include "core/text/localization.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/recruit/recruit_event_window.h"
#include "screens/events/recruit/recruit_reward_row.h"

namespace game {
namespace {

using LoginReward = ActivityEntry<ct_recharge_ss_login>;

/// The rewards for the days on which the player has come.
class PageSSLogins final : public RecruitEventPage {
 public:
  explicit PageSSLogins(RecruitEventWindow& window) : RecruitEventPage(window) {
    Text("accumulate_login_label", tr("loc_activity_login_title_ss"));
  }

 private:
  void UpdateUI() override { rewards_.Show(GetActivitySSLogin(activityId)); }

  void DrawReward(const LoginReward& reward, const Row& row) {
    // The day fills the text and also names the reward in the request, so the row for day 3 claims
    // with 3 and not with a row id.
    const int64_t day = reward.cfg->days;
    DrawRecruitReward(row, reward, tr(reward.cfg->content, day),
                      [this, day] { RequestActivitySSLoginReward(activityId, day, ThenRefresh()); });
  }

  List<LoginReward> rewards_{*this, "slider_accumulate_login", recruitRewardRows, &PageSSLogins::DrawReward};
};

}  // namespace

std::shared_ptr<Screen> MakeActivitySSLoginPage(RecruitEventWindow& window) {
  return std::make_shared<PageSSLogins>(window);
}

}  // namespace game
