/*
 * Draws the chapter page of the task book and sends its claims. UpdateUI reads the chapter from
 * gTaskData and either shows the end of the story or fills in the chapter, its reward button and
 * the task list. The rows call back into ClaimTask and GoTo, which first release the tutorial's
 * focus. PointAtTask works the other way: the tutorial names a task by its place, and the page
 * holds the list there and hands over its button.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/event_classes.h"
#include "records/tasks/data_task.h"
#include "records/tasks/task.h"
#include "screens/tasks/book/window_500_task.h"
#include "screens/tasks/book/window_500_task_row.h"
#include "tables/ct_chapter_list.h"
#include "tables/ct_chapter_task.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

using Task = TaskEntry<ct_chapter_task>;

constexpr ListLayout listLayout{.row = "res_specifics_task_chapter.ani", .rowHeight = 72};
constexpr double barWidth = 240;

// Gives null for a chapter id that is not in the table, so callers have to test the result.
const ct_chapter_list* FindChapter() { return Table<ct_chapter_list>().row(gTaskData.chapterTask.chapterId); }

/// The story's current chapter, with its tasks and its own reward. The tutorial leads through the first ones.
class ChapterTaskPage final : public Screen {
 public:
  explicit ChapterTaskPage(WindowBase& window) : Screen(window) {
    OnButton("queren", [this] { ClaimChapter(); });
    OnEvent(EVENT_TYPE::e_event_type_task_updated, [this] { tasks_.ScrollToTop(); });
    OnEvent<host::event_trigger_action_focus_chapter_task_button>(
        [this](const auto& focus) { PointAtTask(focus.m_taskIdx); });
  }

 private:
  void UpdateUI() override {
    // After the last chapter there is no reward or task to show, so the page switches to its other
    // skin and the list is emptied.
    if (gTaskData.chapterTask.isPass) return DrawEndOfStory();
    Skin("", "chapter");
    if (const ct_chapter_list* chapter = FindChapter()) DrawChapter(*chapter);
    const ChapterProgress progress = GetChapterSubTaskGetRewardCount();
    Text("aim_chapter_label", tr("loc_task_chapter_goal", progress.claimed, progress.total));
    Hold("chapter_reward_btn", "Push", 0);
    Skin("chapter_reward_btn", progress.IsAllClaimed() ? "green0" : "grey0");
    Text("chapter_reward_btn/btn_label", tr("loc_report_button_2"));
    tasks_.Show(GetChapterTaskList());
  }

  void DrawEndOfStory() {
    Skin("", "wait");
    Text("chixu_label", tr("loc_task_chapter_finished_1"));
    Text("desc_label", tr("loc_task_chapter_finished_2"));
    tasks_.Show({});
  }

  void DrawChapter(const ct_chapter_list& chapter) {
    Picture("pic_chapter", chapter.pic, CommanderTexPool);
    Text("chapter_label", tr(chapter.name));
    Text("label_owned", tr(chapter.content));
    Text("reward_chapter_label", tr("loc_task_chapter_reward"));
    constexpr std::string_view icons = "reward_chapter_anim";
    // DrawTaskRewards fills in the icons and returns the animation for them. As an argument it is
    // evaluated first, so the icons are set before Play starts.
    Play(icons, DrawTaskRewards(*this, icons, chapter.rewards, chapter.player_exp));
  }

  void DrawTask(const Task& task, const Row& row) {
    const TaskRow cfg = *task.cfg;
    const int64_t goal = GetTaskMaxProgressById(cfg);
    row.Text("rersname_label", GetTaskName(cfg));
    row.Text("desc_label", GetTaskDescById(cfg));
    // Capped at the goal: a progress of 12 for a goal of 10 is drawn as 10, so the bar does not
    // exceed its width.
    DrawTaskProgress(row, std::min(task.progress, goal), goal, barWidth);
    row.Skin("reward_prop", DrawTaskRewards(row, "reward_prop", task.cfg->task_reward, task.cfg->player_exp));
    // The lambdas take the id and `cfg` by copy, because they run at a tap, after this call has
    // returned.
    DrawTaskButton(row, task,
                   {.claim = [this, id = task.taskId] { ClaimTask(id); },
                    .goTo = [this, cfg] { GoTo(cfg); },
                    .showsGoTo = TaskIsShowGoToFunction(cfg)});
  }

  void ClaimChapter() {
    // The button is bound whatever its skin, so a tap on the grey one arrives here too. The
    // conditions are therefore tested again before the request.
    if (!FindChapter() || gTaskData.chapterTask.isPass || !GetChapterSubTaskGetRewardCount().IsAllClaimed()) return;
    RequestChapterReward(WhileOpen([this] { OwnWindow().GoBack(); }));
  }

  void ClaimTask(int64_t taskId) {
    OwnWindow().ReleaseGuideFocus(/*locksScreen=*/false);
    RequestTaskReward(ServerTaskType::CHAPTER, taskId);
  }

  /// The tutorial shows the way by itself.
  void GoTo(const TaskRow& task) {
    // ReleaseGuideFocus tells whether the tutorial held the focus. If not, the page leaves for the
    // task in the usual way. If so, it reports the tap and goes back, without leading anywhere
    // itself.
    if (!OwnWindow().ReleaseGuideFocus(/*locksScreen=*/true)) return LeaveForTask(OwnWindow(), task);
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_task_click_goto);
    OwnWindow().GoBack();
  }

  /// From 1. A task without a button is passed over: the player could tap nothing any more.
  void PointAtTask(int64_t place) {
    // Places outside the list are ignored: with 5 tasks, 0 and 6 do nothing. The list counts from
    // 0, hence the `place - 1` below.
    if (place < 1 || place > std::ssize(tasks_.Items())) return;
    const Task& task = tasks_.Items()[place - 1];
    const ClaimState state = GetClaimState(task);
    // Returns before the mask is changed, so a task that is passed over leaves the window
    // closable.
    if (state == ClaimState::Claimed || (state == ClaimState::NotReached && !TaskIsShowGoToFunction(*task.cfg))) return;
    // Keeps the player from closing the window while he is led. WindowTask::OnOpen makes it
    // closable again.
    OwnWindow().SetCloseableMask(false);
    OwnWindow().TakeGuideFocus(GetTaskButton(tasks_.HoldAt(place - 1)));
  }

  List<Task> tasks_{*this, "slider_chapter", listLayout, &ChapterTaskPage::DrawTask};
};

}  // namespace

std::shared_ptr<Screen> MakeChapterTaskPage(WindowBase& window) { return std::make_shared<ChapterTaskPage>(window); }

}  // namespace game
