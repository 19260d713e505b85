#include "screens/tasks/book/window_500_task.h"
#include "core/among.h"
#include "core/text/localization.h"
#include "records/player/data_function_unlock.h"
#include "records/tasks/data_task.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_function_unlock.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

using enum ServerTaskType;

constexpr TabsLayout tabsLayout{.node = "btn_anim",
                                .button = "xuanze",
                                .label = "name_label",
                                .look = {.frame = TabFrame::EndOfPush, .hasSkins = false},
                                .places = 4};

std::string NameOf(ServerTaskType family) {
  switch (family) {
    case CHAPTER: return tr("loc_task_chapter");
    case DAILY: return tr("loc_task_daily");
    case WEEKLY: return tr("loc_task_weekly");
    default: return tr("loc_function_task");
  }
}

/// The functions with tasks. The first is selected where `selected` is not among them.
FunctionChoice ListFunctions(int64_t selected) {
  FunctionChoice choice;
  for (const ct_function_unlock* function : GetAllFuncTaskData()) choice.funcList.push_back(function->ID);
  if (IsAmong(selected, choice.funcList))
    choice.selectFuncId = selected;
  else if (!choice.funcList.empty())
    choice.selectFuncId = choice.funcList.front();
  return choice;
}

/// The task book: a tab for each family of tasks that is open to the player, over the page of the selected one.
class WindowTask final : public Window<TaskParams> {
 public:
  WindowTask() : Window("ui_task_chapter.ani") {
    SetNeedMask(true);
    SetClickBoundBoxSizeCenter(620, 304, {-3, -7});
    ClosesOn("guanbi");
    OnAnimationEnd("Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_task_ui); });
    RedrawOn({EVENT_TYPE::e_event_type_task_updated, EVENT_TYPE::e_event_type_task_redpoint_updated});
  }

 private:
  void OnOpen() override {
    SetCloseableMask(true);  // the tutorial takes that away
    Play("", "Push");
    functions_ = {};
    ListFamilies();
    ShowTab(params.pageIndex >= 1 && params.pageIndex <= std::ssize(families_) ? params.pageIndex : 1);
  }

  void ListFamilies() {
    functions_ = ListFunctions(functions_.selectFuncId);
    families_ = {CHAPTER};
    if (IsFuncOpen(FUNC_UNLOCK_TYPE::dailyAndWeekTask)) families_.insert(families_.end(), {DAILY, WEEKLY});
    if (IsFuncOpen(FUNC_UNLOCK_TYPE::funcTask) && !functions_.funcList.empty()) families_.push_back(FUNC_UNLOCK);
  }

  /// The server no longer names the functions that are over, so their tasks would stand there as not begun.
  void Fetch() override {
    const bool showsFunctions = families_[tabs_.Selected() - 1] == FUNC_UNLOCK;
    ListFamilies();
    if (showsFunctions) ShowTab(families_.back() == FUNC_UNLOCK ? std::ssize(families_) : 1);
  }

  void OnSecond() override { RequestTasksOfNewPeriod(); }

  void ShowTab(int64_t tab) {
    page = MakePage(families_[tab - 1]);
    tabs_.Select(tab);
  }

  std::shared_ptr<Screen> MakePage(ServerTaskType family) {
    switch (family) {
      case CHAPTER: return MakeChapterTaskPage(*this);
      case FUNC_UNLOCK: return MakeFunctionTaskPage(*this, functions_);
      default: return MakePeriodicTaskPage(*this, family);
    }
  }

  void UpdateUI() override {
    std::vector<std::string> names;
    for (const ServerTaskType family : families_) names.push_back(NameOf(family));
    tabs_.Draw(names);
    int64_t tab = 0;
    for (const ServerTaskType family : families_) DrawBadge(tabs_.At(++tab), GetTaskRedPointByFamily(family));
  }

  std::vector<ServerTaskType> families_;  // of the tabs, as they were at the opening or the last login
  FunctionChoice functions_;
  Tabs tabs_{*this, tabsLayout, [this](int64_t tab) { ShowTab(tab); }};
};

}  // namespace
REGISTER_WINDOW(Task, WindowTask);

void OpenTaskView(int64_t tab, Action onFetched) {
  RequestTaskData([=] {
    if (onFetched) onFetched();
    OpenWindow(TaskParams{.pageIndex = tab});
    OpenWindow(ResourcesBarParams{.opener = WindowId::Task});
  });
}

}  // namespace game
