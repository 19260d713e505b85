/*
 * Lists the treasure rewards for the player's own recharges, each as a goal with progress and a
 * claim, together with a button that claims them all. GetTasks feeds both the list and the button,
 * and reads the activity data anew on each call. The two update events redraw the window, so
 * claimed rows change their state without it being reopened.
 */
#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_festival.h"
#include "screens/events/activity_openers.h"
#include "screens/events/popups/windows_activity.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/goal_item.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

constexpr int64_t noLink = -1;  // a `jump_type`

void DrawTask(const TreasureReward& task, const Row& row) {
  const ct_activity_alliance_treasure& cfg = *task.cfg;
  // The claim closure carries its own copy of the two ids, so it does not depend on the task after
  // this call. A jump_type other than -1 only decides that the jump is shown; whatever its value,
  // it leads to the pay shop.
  ShowGoal(row, {.title = tr("loc_content_time_limited_recharge", cfg.recharge_score),
                 .progress = task.progress,
                 .target = cfg.recharge_score,
                 .state = task.state,
                 .rewards = GetRewardListByCfg(cfg),
                 .claim = [claim = Protocol2102{.actId = cfg.activity_id, .id = cfg.id}] { RequestGetReward(claim); },
                 .goTo = [] { OpenPayShopView(); },
                 .showsGoTo = cfg.jump_type != noLink});
}

/// What the player's own recharges bring in the alliance treasure.
class WindowSelfReward final : public RefreshingPopup<Window<SelfRewardParams>> {
 public:
  WindowSelfReward() : RefreshingPopup("alliancescout_activity_popup_task.ani") {
    Title("loc_corps_explore_person_reward");
    RedrawOn({EVENT_TYPE::e_event_activity_reward_update, EVENT_TYPE::e_event_type_activity_red_point_update});
  }

 private:
  void Fetch() override {
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    claimAll_.Draw();
    list_.Show(GetTasks());
  }

  std::vector<TreasureReward> GetTasks() const { return GetAllianceRewardCfg(params.actId, TreasureKind::Own); }

  List<TreasureReward> list_{*this, "slider", goalRows, DrawTask};
  // One request with allClaim covers the whole activity, so no row ids are sent.
  ClaimAllButton claimAll_{*this, [this] { return HasClaimable(GetTasks()); },
                           [this] { RequestGetReward({.actId = params.actId, .allClaim = true}); }};
};

}  // namespace
REGISTER_WINDOW(SelfReward, WindowSelfReward);

}  // namespace game
