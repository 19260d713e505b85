/*
 * Shows the milestones, rules and drops of one activity, whose id comes with the window's
 * parameters. Fetch requests the activity, and the redraw passes its records to RecruitTips, which
 * does the drawing.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/recruit/recruit_tips.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// The milestones, the rules and the drops of the SS or the SSS event.
class WindowActivitySSTips final : public RefreshingPopup<Window<ActivitySSTipsParams>> {
 public:
  WindowActivitySSTips() : RefreshingPopup(DropTable::windowLayout) {}

 private:
  void OnOpen() override { tips_.SelectFirstTab(); }

  void Fetch() override {
    // An event that has ended closes the popup instead of being requested.
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    const bool isSS = Table<ct_activity>().at(params.actId).module_id == ActivityType::ssActivity;
    tips_.Draw(GetActivityRecruitProgress(params.actId), GetActivityRecruitDrops(params.actId),
               {.rules = tr(isSS ? "loc_activity_rules_content_ss" : "loc_activity_rules_content_sss"), .times = "x"});
  }

  // The action reads params when it is tapped, not when this member is made.
  RecruitTips tips_{*this, "loc_commander_recruit_reward",
                    [this] { RequestRecruitEventMilestoneReward(params.actId, ThenRedraw()); }};
};

}  // namespace
REGISTER_WINDOW(ActivitySSTips, WindowActivitySSTips);

}  // namespace game
