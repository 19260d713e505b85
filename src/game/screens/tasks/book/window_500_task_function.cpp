/*
 * Draws the function page of the task book: a row of function buttons, and for the selected one
 * its description, box and tasks. The selection lives in a FunctionChoice that belongs to the
 * window and is shared by reference; Select writes to it and redraws, and the drawing and the
 * claims read it back. A function that is not open yet shows its condition instead of the box and
 * the tasks. The page expects a list that is not empty and a selected id from it, which WindowTask
 * ensures before making it.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_player.h"
#include "records/tasks/data_task.h"
#include "screens/alliance/services/window_715_corps_donate_bubble.h"
#include "screens/tasks/book/window_500_task.h"
#include "screens/tasks/book/window_500_task_row.h"
#include "tables/ct_function_task.h"
#include "tables/ct_function_unlock.h"
#include "ui/controls/progress_bar.h"
#include "ui/controls/tabs.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

using Task = TaskEntry<ct_function_task>;

constexpr ListLayout listLayout{.row = "res_specifics_task_function.ani", .rowHeight = 58, .keepsPlace = true};
constexpr double taskBarWidth = 336, boxBarWidth = 60;
constexpr Offset bubbleInBox{10, 8};

/// The book counts whole days, where other screens count down.
std::string GetCondition(const ct_function_unlock& function) {
  if (static_cast<UnlockKind>(function.unlock) != UnlockKind::ZoneDay) return GetFuncCondition(function.ID);
  // Gives the days still to go: a function set for day 10 shows 3 on day 7.
  return tr("loc_elite_unlock", function.unlock_para - gPlayerData.zoneDay);
}

const char* AnimationOf(ClaimState box) {
  // A box that is neither claimable nor claimed falls through to "unlocked".
  if (box == ClaimState::Claimable) return "effect";
  return box == ClaimState::Claimed ? "receive" : "unlocked";
}

/// A button for each function that a group of tasks introduces, and the tasks and the box of the selected one.
class FunctionTaskPage final : public Screen {
 public:
  FunctionTaskPage(WindowBase& window, FunctionChoice& choice) : Screen(window), choice_(choice) {
    // The number of buttons is fixed here from the size of the list. WindowTask makes a new page
    // when it lists the functions again with this tab shown, so the two stay in step.
    OnButton("gongneng", {std::ssize(choice.funcList), "function_icon/icon_anim"},
             [this](const Button& group) { Select(group.id); });
    OnButton("function", [this](const Button& box) { OpenBox(box.view); });
  }

 private:
  // The reference is used without a test, so the selected id must be in the table.
  const ct_function_unlock& Selected() const { return Table<ct_function_unlock>().at(choice_.selectFuncId); }

  void Select(int64_t place) {
    // Buttons count from 1 and the list from 0: the button with id 1 selects funcList[0].
    choice_.selectFuncId = choice_.funcList[place - 1];
    Redraw();
  }

  void UpdateUI() override {
    const ct_function_unlock& function = Selected();
    const bool isOpen = IsFuncOpen(function.ID);
    Skin("", isOpen ? "function" : "function_empty");
    DrawGroups();
    Picture("function_banner", function.func_banner, CommanderTexPool);
    Text("function_name_label", tr(function.func_name));
    Text("function_desc_label", tr(function.func_intro));
    Text("function_box/receive_label", tr("loc_function_reward_state_1"));
    // Ends the drawing for a closed function, so the box and the list below are left alone.
    if (!isOpen) return Text("function_empty", GetCondition(function));

    DrawBox(GetFunctionBox(function.ID));
    // Not a member: the list stays where it was scrolled to while another tab is shown.
    Row(*this).ShowList("slider_function", listLayout, GetFuncTaskByFuncId(function.ID),
                        std::bind_front(&FunctionTaskPage::DrawTask, this));
  }

  void DrawGroups() {
    // The skin is named after the number of functions, so 3 of them use "icon3". A longer list
    // needs a skin for its size.
    Skin("function_icon", fmt::format("icon{}", choice_.funcList.size()));
    int64_t place = 0;
    for (const int64_t functionId : choice_.funcList) {
      // Raised before use, so the first button is 1, the same numbering that Select receives.
      const View button = At("function_icon/icon_anim", ++place);
      DrawTab(button, functionId == choice_.selectFuncId);
      button.Picture("icon", Table<ct_function_unlock>().at(functionId).func_icon, CommanderTexPool);
      DrawBadge(button, GetFuncTaskRedNum(functionId));
    }
  }

  void DrawBox(const FunctionBox& box) {
    Play("function_box", AnimationOf(box.state));
    Text("function_box/exp_label", fmt::format("{}/{}", box.done, box.total));
    DrawProgressBar(At("function_box/exp_progress"), boxBarWidth, box.done, box.total);
  }

  void DrawTask(const Task& task, const Row& row) {
    const TaskRow cfg = *task.cfg;
    row.Text("rersname_label", GetTaskName(cfg));
    row.Text("desc_label", GetTaskDescById(cfg));
    DrawTaskProgress(row, task.progress, GetTaskMaxProgressById(cfg), taskBarWidth);
    ShowRewardIcons(row, ParseRewardList(task.cfg->task_reward),
                    {.place = "reward_prop/reward_anim", .count = 1, .look = taskRewardLook});
    // Claim and goTo run at a later tap, so the id and `cfg` are captured by copy.
    DrawTaskButton(row, task,
                   {.claim = [this, id = task.taskId] { ClaimTask(id); },
                    .goTo = [this, cfg] { LeaveForTask(OwnWindow(), cfg); },
                    .claimKey = "loc_achievement_claim"});
  }

  // The selected function's id goes along with the task's, which the chapter page does not need
  // for its claims.
  void ClaimTask(int64_t taskId) { RequestTaskReward(ServerTaskType::FUNC_UNLOCK, taskId, choice_.selectFuncId); }

  /// One that cannot be claimed shows what is in it.
  void OpenBox(const View& button) {
    // The state is read at the tap, not taken from the last drawing, so a box claimed in the
    // meantime opens the bubble and sends no second request.
    if (GetFunctionBox(choice_.selectFuncId).state == ClaimState::Claimable) {
      return RequestTaskBox(ServerTaskType::FUNC_UNLOCK, choice_.selectFuncId);
    }
    // The position is taken from the button's parent, shifted by bubbleInBox, so the bubble
    // appears at the box that was tapped.
    OpenWindow(CorpsDonateBubbleParams{.rewards = ParseRewardList(Selected().task_reward),
                                       .position = button.Parent().OnScreen("", bubbleInBox)});
  }

  // A reference to the window's own choice, which must outlive the page. Because of it the
  // selected function is kept when another tab replaces this page and the player comes back.
  FunctionChoice& choice_;
};

}  // namespace

std::shared_ptr<Screen> MakeFunctionTaskPage(WindowBase& window, FunctionChoice& choice) {
  return std::make_shared<FunctionTaskPage>(window, choice);
}

}  // namespace game
