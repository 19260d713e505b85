/*
 * Maps each hub window and key to the class of an event page, and holds what such pages have in
 * common. Pages are entered through AddActivityPage before main; FindActivityPage then looks one
 * up, and its Create settles the layout and builds the screen. A page keeps only the id of its
 * event and reads config and state anew whenever it needs them.
 */
#include "events/hubs/activity_page.h"
#include "core/localization.h"
#include "core/stringutils.h"
#include "core/tables.h"
#include "core/timeutils.h"

namespace game {

ActivityChoices& gActivityChoices = NewRecord<ActivityChoices>();

namespace {

using PageClasses = std::map<std::pair<WindowId, std::string_view>, ActivityPageClass>;

/// Filled before main and never changed after it.
PageClasses& RegisteredPages() {
  // Being local to the function, the map is built at the first call, so it is ready whichever
  // file's initialiser registers first. Its keys are views: the text of a key has to outlive the
  // map.
  static PageClasses pages;
  return pages;
}

/// The layouts that an event may name, in the order in which its `param3` lists them.
enum class LayoutOf : size_t { Page, Row };

std::string GetEventLayout(int64_t activityId, LayoutOf part) {
  const ct_activity* cfg = Table<ct_activity>().row(activityId);
  // With "a,b" in `param3`, Page gives "a" and Row gives "b"; with "a" alone, Row gives an empty
  // string.
  const std::vector<std::string> layouts = split(cfg ? cfg->param3 : "", ",");
  const auto index = static_cast<size_t>(part);
  return index < layouts.size() ? layouts[index] : "";
}

}  // namespace

bool AddActivityPage(const ActivityPagePlace& place, MakeActivityPage make) {
  // A second page under the same hub and key is refused by emplace and becomes an exception, which
  // ends the program if it leaves an initialiser before main.
  if (!RegisteredPages().emplace(std::pair(place.hub, place.key), ActivityPageClass{place, std::move(make)}).second) {
    throw std::logic_error(fmt::format("window {} has two pages \"{}\"", static_cast<int>(place.hub), place.key));
  }
  // The value lets a variable's initialiser make the call.
  return true;
}

const ActivityPageClass* FindActivityPage(WindowId hub, std::string_view key) {
  const auto found = RegisteredPages().find({hub, key});
  return found == RegisteredPages().end() ? nullptr : &found->second;
}

std::shared_ptr<Screen> ActivityPageClass::Create(WindowBase& hub, std::string path, int64_t activityId) const {
  // A layout fixed at registration wins; the event's own `param3` counts only without one.
  std::string layout = place.layout.empty() ? GetEventLayout(activityId, LayoutOf::Page) : std::string(place.layout);
  return make({.hub = hub, .path = std::move(path), .layout = std::move(layout), .activityId = activityId});
}

ActivityPage::ActivityPage(const ActivityPageContext& page)
    : Screen(page.hub, page.path, page.layout.c_str()),
      activityId(page.activityId),
      rowLayout(GetEventLayout(activityId, LayoutOf::Row)) {}

const ct_activity& ActivityPage::GetCfg() const { return Table<ct_activity>().at(activityId); }

const Activity& ActivityPage::GetActivity() const { return ReadActivity(activityId); }

void ActivityPage::ShowCountdown(std::string_view label, std::string_view key) {
  countdownLabel_ = label;
  countdownKey_ = key;
  WriteCountdown();
}

void ActivityPage::OnSecond() {
  // The label stays empty until ShowCountdown is called, so pages without a countdown write
  // nothing.
  if (!countdownLabel_.empty()) WriteCountdown();
}

void ActivityPage::WriteCountdown() const {
  const Activity& activity = GetActivity();
  // An endless event gets its label blanked, as it has no time left to show.
  if (activity.IsEndless()) return Text(countdownLabel_, "");
  Text(countdownLabel_, tr(countdownKey_) + timeutils::FormatTimePeriod2(timeutils::GetTimeLeft(activity.EndTime())));
}

void ActivityPage::CloseHub() { OwnWindow().GoBack(); }

}  // namespace game
