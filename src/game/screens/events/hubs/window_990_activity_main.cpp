#include "screens/events/hubs/window_990_activity_main.h"
#include <utility>
#include "core/text/localization.h"
#include "shared/events/activity_hub.h"
#include "ui/full_screen.h"

namespace game {
namespace {

constexpr int64_t calendarId = 0;

/// The hub of the timed events. Its first tab is the calendar, so it never runs out of tabs. Its selection is a place
/// in the column: when an event ends, the one that moves up to that place is selected.
class WindowActivityMain final : public HubWindow<ActivityMainParams> {
 public:
  WindowActivityMain()
      : HubWindow({.functionType = FUNC_UNLOCK_TYPE::activity,
                   .container = "ui_activity_anim_activity.ani",
                   .bar = HubBar::None}) {
    TakeWholeScreen(*this);
    OnEvent(EVENT_TYPE::e_event_type_is_has_corps_change, [this] { Refresh(); });
    OnEvent(EVENT_TYPE::e_event_type_corps_card_update_state, [this] {
      if (IsShowing("rockover_battle")) Refresh();
    });
  }

 private:
  std::vector<HubTab> ListTabs() const override {
    std::vector<HubTab> tabs = HubWindow::ListTabs();
    tabs.insert(tabs.begin(), {.activityId = calendarId,
                               .pageKey = std::string(calendarPageKey),
                               .iconSkin = "33",
                               .label = tr("loc_actv_calendar")});
    return tabs;
  }

  void UpdateTabList() override {
    const auto place = std::ranges::find(Tabs(), Selected().activityId, &HubTab::activityId) - Tabs().begin();
    HubWindow::UpdateTabList();
    Select(Tabs()[place < std::ssize(Tabs()) ? place : 0]);
  }

  void ShowEvent(int64_t activityId) override {
    UpdateTabList();
    HubWindow::ShowEvent(activityId);
  }

  void StartOver() override {
    UpdateTabList();
    Refresh();
  }

  void FetchEvent(int64_t activityId, Action onDone) override {
    if (activityId == calendarId) return RequestActivityCalendar(std::move(onDone));
    HubWindow::FetchEvent(activityId, std::move(onDone));
  }
};

}  // namespace
REGISTER_WINDOW(ActivityMain, WindowActivityMain);

}  // namespace game
