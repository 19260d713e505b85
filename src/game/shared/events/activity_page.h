/// The pages of the event hubs (windows 940, 989 and 990) and of the pay mall (930). Each shows one event.
/// screens/shop/mall/value_pack_page.cpp is one to copy.
///
/// A page is a Screen like that of any other tab: made on a fresh layout when its tab is selected, gone with the next
/// selection or when the hub closes. The hub fetches the event before it makes the page, and again after a claim, a
/// purchase or a popup that has closed; then it lets the page draw, which asks for nothing itself. The page is also
/// drawn once it has moved in, as that animation writes over some labels. A dot that changes does not draw it.
#pragma once
#include "records/events/data_activity.h"
#include "shared/events/page_countdown.h"
#include "ui/window.h"

namespace game {

/// What a page is made with. It hands it on to its base.
struct ActivityPageContext {
  WindowBase& hub;
  std::string path;        // of its node in the hub, which shows its layout already
  int64_t activityId = 0;  // 0 for the calendar, which shows `actCalendar` of the event record
  bool hasMovedIn = false;
  std::function<void(int64_t activityId)> showEvent;
};

/// `explicit PageCollect(const ActivityPageContext& page) : ActivityPage(page) { ShowCountdown("time_label"); }`
class ActivityPage : public Screen {
 public:
  // Both draw the page. The hub calls them. A page that has fetched something by itself calls DrawFetched, too.
  void DrawFetched();
  void EndMovingIn();

 protected:
  explicit ActivityPage(const ActivityPageContext& page);
  /// The hub has fetched the event, for the first time or anew. UpdateUI follows by itself.
  virtual void OnFetched() {}

  const int64_t activityId;
  const std::string rowLayout;  // of the page's list; "" where the event names none

  const ct_activity& GetCfg() const;
  /// With its details. All of them read as empty once the record has been reset.
  const Activity& GetActivity() const;
  /// False until the animation that first brings in a page of this kind has ended. What would slow that down can wait.
  bool HasMovedIn() const { return hasMovedIn_; }

  /// WhileOpen for the reply to what the page has asked. A player who has left it may see a new page of the event by
  /// then, which shows what was true before: so the open hub fetches its event anew.
  template <class Run> auto WhileOpenOrRefetch(Run run) {
    return [life = Life(), run = WhileOpen(std::move(run))](const auto&... values) {
      life.expired() ? LetHubRefetch() : run(values...);
    };
  }
  Action ThenRedraw() {
    return WhileOpenOrRefetch([this] { Redraw(); });
  }

  /// Keeps the time that the event has left in the label, down to 0. An endless event leaves the label empty.
  void ShowCountdown(std::string_view label, CountdownText textOf = TimeLeftBehind());

  /// Selects that event's tab if the hub has one, and fetches what is selected then.
  void widgetCallBack(int64_t shownId) const { showEvent_(shownId); }
  /// For a way to another screen.
  void CloseHub();

 private:
  static void LetHubRefetch();

  const std::function<void(int64_t activityId)> showEvent_;
  bool hasMovedIn_;
};

/// Where a page appears. One that stands in two hubs is registered twice.
struct ActivityPagePlace {
  WindowId hub;
  std::string_view key;                                        // `ui_type` of ct_activity_module
  std::string_view layout = "";                                // empty: each event names its own, …
  std::string ct_activity::* layoutIn = &ct_activity::param3;  // … first in this column
  std::string_view barSkin = "hud";                            // look of the resource bar meanwhile
};
/// The key of the event hub's first tab, which is no event.
inline constexpr std::string_view calendarPageKey = "event_calendar";

/// A kind of page, as its hub knows it.
struct ActivityPageClass : ActivityPagePlace {
  std::shared_ptr<ActivityPage> (*make)(const ActivityPageContext&);

  std::string LayoutOf(int64_t activityId) const;
};
/// A second page with the same key in one hub raises an error, which ends the program at its start.
bool AddActivityPage(const ActivityPageClass& page);
/// For a test that has added one of its own.
void RemoveActivityPage(WindowId hub, std::string_view key);
/// Null when the hub has no page of that key: its tab then stands beside an empty area.
const ActivityPageClass* FindActivityPage(WindowId hub, std::string_view key);
std::vector<ActivityPagePlace> GetActivityPages();

/// The last line of a page's file: `[[maybe_unused]] static const bool isRegistered = RegisterActivityPage<PageVip>(
/// {.hub = WindowId::WelfareMain, .key = "vip", .layout = "vip_activity_ui.ani"});`
template <class Page> bool RegisterActivityPage(const ActivityPagePlace& place) {
  const auto make = [](const ActivityPageContext& context) -> std::shared_ptr<ActivityPage> {
    return std::make_shared<Page>(context);
  };
  return AddActivityPage({place, make});
}

/// A choice that outlasts its page, for a player who looks at another tab and comes back, but not its hub. Each page
/// has its own record for what it remembers: `struct Tab : HubChoice {}; Tab& chosenTab = NewRecord<Tab>();`
class HubChoice {
 public:
  /// Absent until it was made in this opening of the page's hub.
  std::optional<int64_t> Get(const Screen& page) const;
  void Set(const Screen& page, int64_t choice);

 private:
  std::weak_ptr<const void> opening_;
  int64_t choice_ = 0;
};

}  // namespace game
