/*
 * Lists the SS event's rewards for gathered points, each with a bar, a count and a button. The
 * entries and the points are read from the records when drawn. The state of a task picks what its
 * button does: claim and refresh, or follow a link and leave the event window.
 */
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/recruit/recruit_event_window.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

using AimTask = ActivityEntry<ct_recharge_ss_task>;

/// The rewards for the points that the player has gathered.
class PageSSTasks final : public RecruitEventPage {
 public:
  explicit PageSSTasks(RecruitEventWindow& window) : RecruitEventPage(window) {
    ShowCountdown("aim_reward_label", "loc_activity_task_title_ss");
  }

 private:
  void UpdateUI() override { tasks_.Show(GetActivitySSTask(activityId)); }

  void DrawTask(const AimTask& task, const Row& row) {
    constexpr double fullWidth = 204;
    // The points belong to the activity, so all rows measure the same number against their own
    // goal.
    const int64_t points = GetActivitySSTaskActivation(activityId), goal = task.cfg->activation;
    row.Text("name_label", tr(task.cfg->content, goal));
    ShowRewardIcons(row, GetRewardListByCfg(*task.cfg), {.count = 2});
    // With 50 points of 200 the bar is 204 * 50 / 200 = 51 wide. Since reached goals are sorted
    // out first, a goal of 0 never gets to the division.
    row.Width("exp_progress", points >= goal ? fullWidth : points <= 0 ? 0 : fullWidth * points / goal);
    row.Text("exp_label", fmt::format("{} / {}", points, goal));
    DrawButton(task, row);
  }

  // The state goes before the link: a task that is claimed or claimable offers no jump, even if it
  // has one. A handler is bound just for claiming and jumping.
  void DrawButton(const AimTask& task, const Row& row) {
    constexpr int64_t noLink = -1;
    const View button = row.At("btn_anim");
    button.Text("desc_label", tr("loc_shop_item_name_month_card_reward_got"));
    if (task.state == ClaimState::Claimed) {
      button.Skin("", "receive");
    } else if (task.state == ClaimState::Claimable) {
      button.Skin("", "collect");
      button.Text("btn_label", tr("loc_growth_fund_dimond_back"));
      row.OnButton("queren",
                   [this, id = task.cfg->id] { RequestRecruitEventTaskReward(activityId, id, ThenRefresh()); });
    } else if (task.cfg->jump_para != noLink) {
      button.Skin("", "goto");
      button.Text("btn_label", tr("loc_task_button_goto"));
      row.OnButton("queren", [this, link = task.cfg->jump_para] { Follow(link); });
    } else {
      button.Skin("", "undone");
      button.Text("undone_label", tr("loc_not_reach"));
    }
  }

  void Follow(int64_t link) {
    // The jump is made first, then the event's window goes back.
    JumpToManager(link);
    OwnWindow().GoBack();
  }

  List<AimTask> tasks_{
      *this, "slider_aim_reward", {.row = "ss_aim_reward_res.ani", .rowHeight = 70}, &PageSSTasks::DrawTask};
};

}  // namespace

std::shared_ptr<Screen> MakeActivitySSTaskPage(RecruitEventWindow& window) {
  return std::make_shared<PageSSTasks>(window);
}

}  // namespace game
