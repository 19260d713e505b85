/*
 * Draws the mine battle's task list and claims its rewards. Fetch asks the server for the list and
 * redraws the window when the answer is in; UpdateUI then draws the claim button and hands the
 * tasks to the list, which calls DrawTask for a row. Either kind of claim ends in a redraw.
 */
#include "core/text/stringutils.h"
#include "records/modes/data_ore.h"
#include "shared/icons/reward_icons.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/task_item.h"
#include "tables/ct_mine_task.h"
#include "ui/window.h"

namespace game {
namespace {

/// The node's skin shows as many icons as it names.
void DrawRewards(const Row& line, const std::vector<RewardEntry>& rewards) {
  // Three rewards give the skin prop3 and fill the cells 1 to 3, as the number is raised before it
  // is used.
  line.Skin("prop_anim", fmt::format("prop{}", rewards.size()));
  int64_t number = 0;
  for (const RewardEntry& reward : rewards) ShowRewardIcon(line.Cell("prop_anim/item", ++number), reward, {.icon = ""});
}

/// The tasks of the mine battle, as RequestOreTaskList has fetched them.
class WindowOreTask final : public WindowBase {
 public:
  WindowOreTask() : WindowBase(taskListLayout) {
    SetCloseableMask(true);
    TitleText("");
    ClosesOn("guanbi");
  }

 private:
  using Task = TaskEntry<ct_mine_task>;

  void Fetch() override { RequestOreTaskList(ThenRedraw()); }

  void UpdateUI() override {
    claimAll_.Draw();
    list_.Show(GetOreTaskList());
  }

  void DrawTask(const Task& task, const Row& row) {
    ShowTaskProgress(row, *task.cfg, task, [this, id = task.taskId] { RequestOreTaskReward(id, ThenRedraw()); });
    DrawRewards(row.At("res_anim"), ParseRewardList(task.cfg->item_reward));
  }

  void ClaimAll() {
    // The id 0 stands in place of a single task's id. The answer may come late, hence WhileOpen
    // around code that touches the list.
    RequestOreTaskReward(0, WhileOpen([this] {
                           list_.ScrollToTop();
                           Redraw();
                         }));
  }

  List<Task> list_{*this, "slider", taskProgressRows, &WindowOreTask::DrawTask};
  ClaimAllButton claimAll_{*this, [] { return GetOreTaskRewardNum() > 0; }, [this] { ClaimAll(); }};
};

}  // namespace
REGISTER_WINDOW(OreTask, WindowOreTask);

}  // namespace game
