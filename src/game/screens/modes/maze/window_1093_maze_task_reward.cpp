/*
 * Lists a reward for each maze task with the alliance's progress towards its layer, and lets the
 * player claim one or all of them. Both ways go through RequestMazeGetReward(), and the list is
 * drawn again whenever the maze's data is updated.
 */
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "records/modes/data_maze.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/goal_item.h"
#include "shared/tasks/task_item.h"
#include "tables/ct_maze_map.h"
#include "ui/window.h"

namespace game {
namespace {

// Progress counts finished layers, so the current one is included only when it has been passed: on
// layer 5 it is 4 before and 5 after. The claim copies the layer's number, as it runs later.
void DrawLayer(const MazeTask& task, const Row& row) {
  const int64_t layer = task.cfg->id;
  ShowGoal(row, {.title = tr("loc_maze_task_title", layer),
                 .progress = GetMazeStage() == MazeStage::Passed ? gDataMaze.levelId : gDataMaze.levelId - 1,
                 .target = layer,
                 .state = task.state,
                 .rewards = GetRewardListByCfg(*task.cfg),
                 .claim = [layer] { RequestMazeGetReward(layer); }});
}

/// The rewards for the layers that the alliance has cleared.
class WindowMazeTaskReward final : public WindowBase {
 public:
  WindowMazeTaskReward() : WindowBase(taskListLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_maze_reward");
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_maze_update_ui});
  }

 private:
  void UpdateUI() override {
    claimAll_.Draw();
    list_.Show(GetMazeTaskData());
  }

  List<MazeTask> list_{
      *this, "slider", {.row = "task_reward_popup_common1_amount_res.ani", .rowHeight = 72}, DrawLayer};
  // 0 stands in for a layer's number here, to claim everything at once.
  ClaimAllButton claimAll_{*this, HasMazeReward, [] { RequestMazeGetReward(0); }};
};

}  // namespace
REGISTER_WINDOW(MazeTaskReward, WindowMazeTaskReward);

}  // namespace game
