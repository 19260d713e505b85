/*
 * Lists the player's tasks in the card war with progress and rewards, and lets him claim them one
 * by one or all at once. Each redraw reads the tasks anew from the record and keeps no copy in the
 * window. Claims ask for a redraw through ThenRedraw, and the map event brings one too.
 */
#include <utility>
#include "records/alliance/data_corps_card.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_resource.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/goal_item.h"
#include "tables/ct_corps_table_task.h"
#include "ui/window.h"

namespace game {
namespace {

/// The player's tasks in the card war.
class WindowCorpsCardTaskReward final : public WindowBase {
 public:
  WindowCorpsCardTaskReward() : WindowBase("alliancescout_activity_popup_task.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_corps_war_battle_task");
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_corps_card_update_map});  // the tasks come with the map
  }

 private:
  using Task = TaskEntry<ct_corps_table_task>;

  void UpdateUI() override {
    claimAll_.Draw();
    list_.Show(GetCorpsCardTask());
  }

  void DrawTask(const Task& task, const Row& row) {
    std::vector<RewardEntry> rewards = GetRewardListByCfg(*task.cfg);
    // The contribution is not part of the reward list of the table, so it is added here, in front,
    // and left out when it is 0.
    if (const int64_t contribution = task.cfg->single_contribution; contribution > 0)
      rewards.insert(rewards.begin(), {ResourceIcon::Contribution, contribution});
    // The claim keeps just the task's id, not the task, which belongs to the list being drawn.
    ShowGoal(row, {.title = GetTaskDescById(*task.cfg),
                   .progress = task.progress,
                   .target = GetTaskMaxProgressById(*task.cfg),
                   .state = GetClaimState(task),
                   .rewards = std::move(rewards),
                   .claim = [this, id = task.taskId] { RequestCorpsCardTaskReward(id, ThenRedraw()); }});
    row.Text("number_label", fmt::format("{}/{}", task.progress, task.cfg->para2));  // also where it has two numbers
  }

  List<Task> list_{*this,
                   "slider",
                   {.row = "task_reward_popup_commin1_amount_res.ani", .rowHeight = 72},
                   &WindowCorpsCardTaskReward::DrawTask};
  // Usable while GetCorpsCardTaskRed counts at least one task; the request carries 0 in place of a
  // task id, as it is meant for no single one.
  ClaimAllButton claimAll_{*this, [] { return GetCorpsCardTaskRed() > 0; },
                           [this] { RequestCorpsCardTaskReward(0, ThenRedraw()); }};
};

}  // namespace
REGISTER_WINDOW(CorpsCardTaskReward, WindowCorpsCardTaskReward);

}  // namespace game
