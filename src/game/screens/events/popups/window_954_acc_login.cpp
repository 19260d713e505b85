/*
 * Lists the rewards of a login event and claims them one by one. OnOpen() picks the event, Fetch()
 * requests its data or leaves when it is not open, and UpdateUI() draws a cell for each reward.
 * StateOf() compares a reward with the player's record and decides both how a cell looks and what
 * a touch on it does. A claim is written to that record in the request's callback.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "records/events/activity_setting.h"
#include "records/events/data_activity_welfare.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "ui/window.h"

namespace game {
namespace {

using LoginReward = ct_activity_accumulated_login;

// This level holds back the claim only. Cells are drawn as claimable without regard to it, and
// Claim() gives the warning.
int64_t GetClaimLevel() {
  constexpr int64_t claimLevelRow = 8;  // of ct_activity_config
  return GetActivitySetting(claimLevelRow);
}

/// A reward for each number of days on which the player has logged in. Whoever opens it fetches the event first.
class WindowAccLoginLayer final : public WindowBase {
 public:
  WindowAccLoginLayer() : WindowBase("ui_recharge_activity_recruit.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("recruit_title_label", tr("loc_1000_recruit_title"));
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_activity_reward_update});
  }

 private:
  void OnOpen() override {
    const std::vector<EventTabEntry> events = GetActivityByFuncId(FUNC_UNLOCK_TYPE::accLogin);
    // Without such an event there is nothing to show, and the window leaves. When there are
    // several, the first is used.
    if (events.empty()) return GoBack();
    actId_ = events.front().activityId;
  }

  void Fetch() override { GetActivityIsOpen(actId_) ? RequestActivityById(actId_, ThenRedraw()) : GoBack(); }

  void UpdateUI() override {
    // A number of 40 reads "40/1000" after the tip. The 1000 is fixed text and doesn't follow the
    // table.
    Text("recruit_number_label", fmt::format("{}{}/1000", tr("loc_1000_recruit_tips"), GetAccLoginRewardNum(actId_)));
    days_.Show(GetAccLoginCfg(actId_));
  }

  ClaimState StateOf(int64_t rewardId, int64_t days) const {
    // This comes first because a claimed reward also has enough days. With five login days, an
    // unclaimed reward for day 5 is claimable and one for day 6 is not reached.
    if (GetAccLoginReward(actId_, rewardId)) return ClaimState::Claimed;
    return days <= GetAccLoginDay(actId_) ? ClaimState::Claimable : ClaimState::NotReached;
  }

  void DrawDay(const LoginReward* day, const Row& cell) {
    const ClaimState state = StateOf(day->id, day->days);
    const bool isClaimable = state == ClaimState::Claimable;
    const View icon = cell.At("item_prop");
    // Each row must name at least one reward, and the first one stands for the day.
    RewardEntry reward = GetRewardListByCfg(*day).at(0);
    reward.skin = "reward";
    cell.Text("name_label", tr("loc_first_recharge_days", day->days));
    UpdateRewardIcon(icon, reward);
    icon.Hold("", isClaimable ? "effects" : "Push", 0);
    icon.Skin("", isClaimable ? "effects" : state == ClaimState::Claimed ? "reward_complete" : "reward");
    cell.OnButton("prop", [this, icon, reward, id = day->id, days = day->days] {
      // The state is worked out again at the touch, since it may have changed after the cell was
      // drawn. A reward that can't be claimed shows its details instead.
      StateOf(id, days) == ClaimState::Claimable ? Claim(id) : ShowRewardItemView(icon, reward);
    });
  }

  void Claim(int64_t rewardId) const {
    const int64_t level = GetClaimLevel();
    if (host::DataPlayer::GetPlayerLevel() < level) return Warn("loc_function_unlock_player_level", level);
    // The callback copies the event's id and leaves the window alone, so it can finish after the
    // window has closed. The reward is recorded before SetActivityShowRed() runs.
    RequestGetReward({.actId = actId_, .id = rewardId}, [actId = actId_, rewardId] {
      SetAccLoginReward(actId, rewardId);
      SetActivityShowRed(actId);
    });
  }

  List<const LoginReward*> days_{
      *this,
      "slider",
      {.row = "recruit_prop_res_line_activity.ani", .rowHeight = 62, .cells = 6, .cell = "prop_anim"},
      &WindowAccLoginLayer::DrawDay};
  int64_t actId_ = 0;
};

}  // namespace
REGISTER_WINDOW(AccLogin, WindowAccLoginLayer);

}  // namespace game
