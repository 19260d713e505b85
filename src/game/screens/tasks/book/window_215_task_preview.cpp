/*
 * Puts the task strip on the HUD: a button with task rows that unfold below it, four shortcuts,
 * and counts on four of these five buttons. The window's constructor builds them as separate HUD
 * parts, which OnOpen then opens, so a part redraws on its own events without the others. TaskRows
 * also works once a second: it requests the tasks of a new period and points an idle player at
 * something to do. Host events that focus, hide or show the strip are handled by the window
 * itself.
 */
#include "core/config_data_model.h"
#include "core/scenes.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "host/scene_game.h"
#include "records/city/data_build_task.h"
#include "records/city/data_city_layout.h"
#include "records/social/data_mail.h"
#include "records/tasks/data_rank.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/data_slg_report.h"
#include "screens/city/queues/window_949_build_queue_task.h"
#include "screens/tasks/book/window_215_task_preview_rows.h"
#include "screens/tasks/book/window_500_task.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "shared/guide/guide_focus.h"
#include "shared/hud/hud_part.h"
#include "shared/hud/unlock_effect.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

using enum EVENT_TYPE;
using HostEvent = host::EVENT_TYPE;

constexpr const char* strip = "left_center";
constexpr const char* bookButton = "btn_task/btn_task";

/// The number on one of the strip's buttons, drawn anew by what can change it.
class EntryCount final : public HudPart {
 public:
  // `count` is a plain function pointer, so it carries no state and is called again at each draw.
  // `changedBy` has to name the events after which its result can differ, or the number on the
  // button goes stale.
  EntryCount(WindowBase& window, const char* button, int64_t (*count)(), std::initializer_list<EventId> changedBy)
      : HudPart(window, button), count_(count) {
    RedrawOn(changedBy);
  }

 private:
  void UpdateUI() override { DrawHudCount(*this, count_()); }

  int64_t (*const count_)();
};

// Adds three sources into one number: 2 for system mail, 1 for alliance mail and 3 from the SLG
// mail show as 6.
int64_t CountMail() {
  return GetMailRedDotNum(MailType::System) + GetMailRedDotNum(MailType::Alliance) + GetSLGMailRedDotNum();
}
int64_t CountFreeQueues() { return GetBuildQueueRedNum() + GetGatherQueueRedNum(); }

std::vector<std::shared_ptr<Screen>> MakeCounts(WindowBase& window) {
  const auto make = [&](const char* button, int64_t (*count)(), std::initializer_list<EventId> changedBy) {
    return std::make_shared<EntryCount>(window, button, count, changedBy);
  };
  // quick_entry3, the layouts button, gets no count. A count function that comes to depend on
  // something new needs the matching event in its list here.
  return {make(bookButton, GetTaskRedPointCount,
               {e_event_type_task_updated, e_event_type_task_redpoint_updated, e_event_type_player_level_up}),
          make("quick_entry1", CountMail, {e_event_mail_data_modify, e_event_type_mail_update}),
          make("quick_entry2", CountRankRewards, {e_event_type_rank_reward_red_point}),
          make("quick_entry4", CountFreeQueues,
               {e_event_type_player_level_up, e_event_gm_upgrade_success, e_event_type_build_queue_update,
                e_event_type_slg_update_gather_queue, e_event_type_is_has_corps_change, e_event_type_task_updated,
                HostEvent::e_event_player_data_modify,      // a research begins …
                HostEvent::e_event_army_technology_modify,  // … and ends
                HostEvent::e_event_army_technology_message_back})};
}

/// The four buttons beside the task book's.
class QuickEntries final : public HudPart {
 public:
  explicit QuickEntries(WindowBase& window) : HudPart(window) {
    OnHudButton("kuaijie", {4, "quick_entry"}, [](const Button& entry) { Open(entry.id); });
  }

 private:
  static void Open(int64_t entry) {
    // The values are the numbers of the buttons quick_entry1 to quick_entry4, so their order must
    // follow the layout of the strip.
    enum { Mailbox = 1, Rankings, Layouts, Queues };
    constexpr int64_t firstRanking = 1;
    switch (entry) {
      case Mailbox: return OpenWindow(WindowId::Mail);
      case Rankings: return OpenRank(firstRanking);
      case Layouts: return gotoOpenCityLayout();
      case Queues: return ToggleQueueOverview();
    }
  }

  void UpdateUI() override {
    // Layouts are offered in the main city alone. In other scenes quick_entry3 is hidden and
    // quick_entry4 moves into its place, so that no gap is left.
    const bool hasLayouts = IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
    Show("quick_entry3", hasLayouts);
    Place("quick_entry4", hasLayouts ? placeOfQueues_ : PositionOf("quick_entry3"));
  }

  // Read at construction, before UpdateUI can move the button. Read later, it could give the
  // borrowed place of quick_entry3, and the way back would be lost.
  const Offset placeOfQueues_ = PositionOf("quick_entry4");
};

/// Whether he looks at his bare city, and nothing leads him anywhere.
bool IsPlayerLeftAlone() {
  if (!IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY) || !IsSceneView() || host::DataPlayer::IsInGuideStatus())
    return false;
  // Without a scene the answer is no, which makes PointIdlePlayer restart its wait.
  const auto city = GetSceneGame();
  return city && !city->IsInAction() && !city->IsInDialog() && !city->IsInFouceArrow();
}

/// The button of the task book and the rows that unfold below it. It points an idle player at the first of them.
class TaskRows final : public HudPart {
 public:
  explicit TaskRows(WindowBase& window) : HudPart(window) {
    OnHudButton("", "zhankai", [this] { isUnfolded_ ? Fold() : Unfold(); });
    OnHudButton(bookButton, "task", [this] { OpenBook(); });
    OnEvent(e_event_type_task_updated, [this] { RedrawFromTop(); });
    OnEvent(e_event_type_player_level_up, [this] { RedrawFromTop(); });
    OnEvent(e_event_type_garrison_guide_task, [this] { PointAtBook(); });
    // A touch on the scene restarts the idle time, so the arrow does not come up while he is busy
    // there.
    for (const HostEvent touch : {HostEvent::e_event_scene_touch_begin, HostEvent::e_event_scene_clicked,
                                  HostEvent::e_event_scene_hold, HostEvent::e_event_scene_wheel_zoom}) {
      OnEvent(touch, [this] { idleSince_ = timeutils::Now(); });
    }
  }

 private:
  static constexpr int64_t arrowKind = 3;

  void OnOpen() override {
    isUnfolded_ = true;
    idleSince_ = timeutils::Now();
    // The strip opens unfolded: the animation is held, not played, and the rows are shown at once
    // instead of after it as in Unfold.
    Hold("btn_task", "Push");
    ShowRows();
  }

  void UpdateUI() override {
    // While folded, the list is not refreshed. ShowRows redraws on unfolding, which brings the
    // rows up to date.
    if (isUnfolded_) list_.Show(GetTaskPreviewEntries());
  }

  void RedrawFromTop() {
    list_.ScrollToTop();
    Redraw();
  }

  void ShowRows() {
    Show("btn_task/slider", true);
    RedrawFromTop();
  }

  void Unfold() {
    isUnfolded_ = true;
    PlayThen("btn_task", "Push", [this] { ShowRows(); });
  }

  void Fold() {
    isUnfolded_ = false;
    Play("btn_task", "Release");
    Show("btn_task/slider", false);
  }

  void OpenBook() {
    OwnWindow().ReleaseGuideFocus(/*locksScreen=*/true);
    // The book opens once the task data has been fetched; the redraw passed along runs just before
    // that.
    OpenTaskView(1, OwnWindow().ThenRedraw());
  }

  void OnSecond() override {
    PointIdlePlayer();
    RequestTasksOfNewPeriod();
    const bool isBehind = IsTaskPeriodOver(ServerTaskType::DAILY) || IsTaskPeriodOver(ServerTaskType::WEEKLY);
    // The event goes out when the value changes, not once a second: false to true drops the rows
    // of the period that is over, true to true sends nothing, and true to false brings in the new
    // ones. The handler in the constructor then redraws the list.
    if (std::exchange(isBehind_, isBehind) != isBehind) PushEvent(e_event_type_task_updated);
  }

  void PointIdlePlayer() {
    constexpr int64_t idleTimeRow = 270;
    const seconds now = timeutils::Now();
    // With no rows to point at, or with the player occupied, the wait starts over, so it measures
    // unbroken idleness.
    if (list_.Items().empty() || !IsPlayerLeftAlone()) idleSince_ = now;
    // The wait must be exceeded, not just reached: with a configured 30, the arrow is held back at
    // 30 seconds and comes at 31. The first test returns before the config is read when the time
    // was reset in this same second.
    if (now == idleSince_ || now - idleSince_ <= seconds(ToCount(GetBattleCfgValue(idleTimeRow)))) return;
    // Restarted here too, or the arrow would be set again at each following second.
    idleSince_ = now;
    isUnfolded_ ? PointAtFirstRow() : PointAtBook();
  }

  void PointAtBook() { FocusOneButton(At("btn_task"), arrowKind, {16, -13}); }

  void PointAtFirstRow() {
    list_.ScrollToTop();
    const View row = list_.HoldAt(0);
    list_.SetCanScroll(true);  // the arrow is only a hint
    FocusOneButton(row, arrowKind, {16, 0});
  }

  List<TaskPreviewEntry> list_{
      *this, "btn_task/slider", {.row = "bottom_frame_task_hud_btn.ani", .rowHeight = 38}, DrawTaskPreviewEntry};
  bool isUnfolded_ = true;
  bool isBehind_ = false;  // tasks of a day or a week that is over are left out
  seconds idleSince_{};
};

/// The strip at the left edge of the HUD: what there is to do, and the ways to mail, rankings, layouts and queues.
class WindowTaskPreview final : public WindowBase {
 public:
  WindowTaskPreview() : WindowBase("popup_215.ani") {
    LetTouchesThrough();
    HidesWithHud();
    PlaceAtEdges(*this, {strip});
    parts = MakeCounts(*this);
    parts.push_back(std::make_shared<QuickEntries>(*this));
    parts.push_back(std::make_shared<TaskRows>(*this));

    OnEvent(HostEvent::e_event_trigger_action_focus_hud_task_button, [this] { TakeGuideFocus(At(bookButton)); });
    OnEvent<host::event_trigger_action_hide_show_main_city_ui_by_part>([this](const auto& order) {
      constexpr int64_t wholeStrip = 0, tasks = 103;
      // An order for another part id passes both tests and changes nothing.
      if (order.m_iUIPartId == wholeStrip) Show(strip, !order.m_bHide);
      if (order.m_iUIPartId == tasks) Show("btn_task", !order.m_bHide);
    });
    OnEvent(e_event_type_function_unlock_update, [this] {
      const std::optional<UnlockTarget> target = GetUnlockTarget(WindowId::TaskPreview);
      // An unlock without a target, or with one that is not a button, plays no effect here.
      if (target && target->kind == UnlockTarget::Button) PlayUnlockStartEff(*this, At(target->path + "/btn_task"));
    });
  }

 private:
  void OnOpen() override { OpenHudParts(parts); }
};

}  // namespace
REGISTER_WINDOW(TaskPreview, WindowTaskPreview);

}  // namespace game
