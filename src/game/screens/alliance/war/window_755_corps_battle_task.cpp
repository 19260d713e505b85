/*
 * Lists the player's tasks in the alliance war with their progress and reward, and lets him claim
 * the rewards singly or all together. Every redraw asks for the tasks anew, whether it comes from
 * one of the two events or from a claim that has gone through.
 */
#include "records/alliance/data_corps_battle.h"
#include "records/player/data_resource.h"
#include "shared/icons/reward_icons.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/task_item.h"
#include "tables/ct_corps_war_task.h"
#include "ui/window.h"

namespace game {
namespace {

/// The player's tasks in the alliance war.
class WindowCorpsBattleTask final : public WindowBase {
 public:
  WindowCorpsBattleTask() : WindowBase(taskListLayout) {
    SetCloseableMask(true);
    TitleText("");
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_corps_battle_map_refresh,  // the tasks come with the field
              EVENT_TYPE::e_event_type_task_updated});
  }

 private:
  using Task = TaskEntry<ct_corps_war_task>;

  void UpdateUI() override {
    // While the field is not open the title is left alone, which at first means the empty one from
    // the constructor; the tasks are drawn all the same.
    if (gCorpsBattleData.IsFieldOpen()) {
      const bool isPreparing = gCorpsBattleData.stage == CorpsBattleStage::Prepare;
      Title(isPreparing ? "loc_corps_war_prepare_task" : "loc_corps_war_battle_task");
    }
    claimAll_.Draw();
    list_.Show(GetCorpsBattleTask());
  }

  void DrawTask(const Task& task, const Row& row) {
    // The id is copied into the action, since the button can be pressed long after the reference
    // to the task is gone.
    ShowTaskProgress(row, *task.cfg, task,
                     [this, id = task.taskId] { RequestCorpsBattleTaskReward(id, ThenRedraw()); });
    ShowRewardIcon(row.At("res_anim"), {ResourceIcon::Contribution, task.cfg->single_contribution},
                   {.icon = "prop_anim/item1"});
  }

  List<Task> list_{*this, "slider", taskProgressRows, &WindowCorpsBattleTask::DrawTask};
  // Claiming everything sends 0 in place of a task's id.
  ClaimAllButton claimAll_{*this, [] { return GetCorpsBattleTaskRed() > 0; },
                           [this] { RequestCorpsBattleTaskReward(0, ThenRedraw()); }};
};

}  // namespace
REGISTER_WINDOW(CorpsBattleTask, WindowCorpsBattleTask);

}  // namespace game
