/*
 * Shows the milestone progress and the drops of one recruitment pool in a popup, beside a
 * countdown. Opening blanks the time and picks the first tab, an update fills the tips and the
 * time, and the tick of each second rewrites the time alone.
 */
#include "screens/events/recruit/window_991_recruit_ss_tips.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_recruit.h"
#include "screens/events/recruit/recruit_tips.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// The milestones and the drops of recruitment pool 4 or 5, and the time until its round ends.
class WindowRecruitSSTips final : public RefreshingPopup<Window<RecruitSSTipsParams>> {
 public:
  WindowRecruitSSTips() : RefreshingPopup(DropTable::windowLayout) {
    Show("time_label", true);
    RedrawOn({EVENT_TYPE::e_event_type_commander_recruit_updated});
  }

 private:
  void OnOpen() override {
    // DrawCountdown writes nothing when the pool is unknown or has no time left, so without this
    // the label could keep text from before.
    Text("time_label", "");
    tips_.SelectFirstTab();
  }

  void UpdateUI() override {
    tips_.Draw(GetPoolRecruitProgress(params.selectPoolId), GetPoolRecruitDrops(params.selectPoolId));
    DrawCountdown();
  }

  void OnSecond() override { DrawCountdown(); }

  void DrawCountdown() const {
    const SpecialRecruitPoolState* pool = GetSRecruitInfo(params.selectPoolId);
    const seconds left = pool ? timeutils::GetTimeLeft(pool->endTime) : 0s;
    if (left > 0s) Text("time_label", tr("loc_recruit_process_reset_countdown") + timeutils::FormatDaysAndTime(left));
  }

  // The claim reads the pool id when it is pressed, not when this member is built.
  RecruitTips tips_{*this, "loc_commander_recruit_reward_2",
                    [this] { RequestSRecruitReward(params.selectPoolId, ThenRedraw()); }};
};

}  // namespace
REGISTER_WINDOW(RecruitSSTips, WindowRecruitSSTips);

}  // namespace game
