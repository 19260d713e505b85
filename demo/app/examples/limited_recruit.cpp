/*
 * Opens the windows of two limited recruitment events, their tips and a sample draw result. The
 * event and activity tips windows wait until their activity has been fetched, while the draw
 * result and the recruit tips open at once from their parameters.
 */
#include "demo/app/examples.h"
#include "records/events/data_activity.h"
#include "records/player/data_recruit.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/recruit/window_991_recruit_ss_tips.h"
#include "shared/hud/window_204_resources_bar.h"
#include "shared/recruitment/window_961_activity_ss_recruit_reward.h"

namespace demo {
namespace {

using namespace game;

constexpr int64_t ssEvent = 1801, sssEvent = 1901;

/// As its icon in the HUD does.
void OpenEvent(int64_t activityId, WindowId window, const char* barSkin) {
  // barSkin is captured as a bare pointer, so the text must still exist when the reply comes. The
  // string literals in the table do.
  RequestActivityById(activityId, [=] { OpenWithResourcesBar(window, barSkin); });
}

// The same id is requested and then handed to the window, so the tips always concern the activity
// just fetched.
void OpenTips(int64_t activityId) {
  RequestActivityById(activityId, [=] { OpenWindow(ActivitySSTipsParams{activityId}); });
}

// Makes up a draw of two items, 10 of one and 1 of the other, so no recruitment takes place.
void OpenDrawResult() {
  OpenWindow(ActivitySSRecruitRewardParams{
      {.items = {{.itemId = 140100401, .count = 10}, {.itemId = 150240001, .count = 1}}}});
}

const Examples examples = {
    {WindowId::ActivitySS, [] { OpenEvent(ssEvent, WindowId::ActivitySS, "ss_unbox"); }},
    {WindowId::ActivitySSS, [] { OpenEvent(sssEvent, WindowId::ActivitySSS, "sss_unbox"); }},
    {WindowId::ActivitySSTips, [] { OpenTips(ssEvent); }},
    {WindowId::ActivitySSTips, "sss", [] { OpenTips(sssEvent); }},
    {WindowId::ActivitySSRecruitReward, OpenDrawResult},
    {WindowId::RecruitSSTips, [] { OpenWindow(RecruitSSTipsParams{RecruitPool::SS}); }},
    {WindowId::RecruitSSTips, "sss", [] { OpenWindow(RecruitSSTipsParams{RecruitPool::SSS}); }},
};

}  // namespace
}  // namespace demo
