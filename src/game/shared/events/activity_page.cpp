/*
 * Keeps the registry of page kinds and the behaviour that the pages share. Registrations put each
 * kind under its window and key, and a lookup by that pair yields its layout and the function that
 * makes the page. A made page is driven through DrawFetched and EndMovingIn, which both end in a
 * redraw. A choice that must outlive its page is tied to the opening of the hub in which it was
 * made.
 */
#include "shared/events/activity_page.h"
#include <utility>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"

namespace game {

namespace {

using PageClasses = std::map<std::pair<WindowId, std::string_view>, ActivityPageClass>;

/// Filled before main.
PageClasses& RegisteredPages() {
  // Built at the first call, so registrations from other source files work in whatever order their
  // statics are initialised.
  static PageClasses pages;
  return pages;
}

/// The layouts that an event may name, in the order in which it lists them.
enum class LayoutFor : size_t { Page, Row };

std::string GetEventLayout(int64_t activityId, std::string ct_activity::* column, LayoutFor part) {
  const ct_activity* cfg = Table<ct_activity>().row(activityId);
  // With "a.ani,b.ani" in the column, Page yields a.ani and Row yields b.ani; a missing config row
  // or a shorter list yields "".
  const std::vector<std::string> layouts = split(cfg ? cfg->*column : "", ",");
  const auto index = static_cast<size_t>(part);
  return index < layouts.size() ? layouts[index] : "";
}

}  // namespace

// A page

ActivityPage::ActivityPage(const ActivityPageContext& page)
    : Screen(page.hub, page.path),
      activityId(page.activityId),
      rowLayout(GetEventLayout(activityId, &ct_activity::param3, LayoutFor::Row)),
      showEvent_(page.showEvent),
      hasMovedIn_(page.hasMovedIn) {}

void ActivityPage::DrawFetched() {
  OnFetched();
  Redraw();
}

void ActivityPage::EndMovingIn() {
  // Set before the redraw, so that the drawing code already sees HasMovedIn() as true.
  hasMovedIn_ = true;
  Redraw();
}

const ct_activity& ActivityPage::GetCfg() const { return Table<ct_activity>().at(activityId); }

const Activity& ActivityPage::GetActivity() const { return ReadActivity(activityId); }

void ActivityPage::ShowCountdown(std::string_view label, CountdownText textOf) {
  const auto write = [shownId = activityId, textOf = std::move(textOf)](const View& node) {
    const std::optional<seconds> left = GetActivityTimeLeft(shownId);
    node.Text("", left ? textOf(*left) : "");
    return true;
  };
  write(At(label));
  EverySecond(At(label), write);
}

void ActivityPage::LetHubRefetch() { PushEvent(EVENT_TYPE::e_event_activity_reward_update); }

void ActivityPage::CloseHub() { OwnWindow().GoBack(); }

std::optional<int64_t> HubChoice::Get(const Screen& page) const {
  // Once the opening has ended, lock() gives null, and a reopened hub has another one: in both
  // cases the old choice counts as absent.
  const auto opening = opening_.lock();
  return opening && opening == page.Opening().lock() ? std::optional(choice_) : std::nullopt;
}

void HubChoice::Set(const Screen& page, int64_t choice) {
  opening_ = page.Opening();
  choice_ = choice;
}

// The kinds of pages

std::string ActivityPageClass::LayoutOf(int64_t activityId) const {
  return layout.empty() ? GetEventLayout(activityId, layoutIn, LayoutFor::Page) : std::string(layout);
}

// The map's key holds only a view of page.key, so those characters must outlive the entry, as a
// literal's do.
bool AddActivityPage(const ActivityPageClass& page) {
  if (!RegisteredPages().emplace(std::pair(page.hub, page.key), page).second)
    throw std::logic_error(fmt::format("window {} has two pages \"{}\"", static_cast<int>(page.hub), page.key));
  return true;
}

void RemoveActivityPage(WindowId hub, std::string_view key) { RegisteredPages().erase({hub, key}); }

const ActivityPageClass* FindActivityPage(WindowId hub, std::string_view key) {
  return FindOrNull(RegisteredPages(), {hub, key});
}

std::vector<ActivityPagePlace> GetActivityPages() {
  std::vector<ActivityPagePlace> places;
  for (const auto& [key, page] : RegisteredPages()) places.push_back(page);
  return places;
}

}  // namespace game
