/*
 * Frames the limited recruit events: a row of tabs, one page at a time and the hero, all described
 * by a RecruitEventKind. OnOpen finds the event and shows the first tab, and ShowTab makes a new
 * page for each change. Events from elsewhere lead to a refresh or a new request, and OnUpdate
 * leaves once the event is over.
 */
#include "screens/events/recruit/recruit_event_window.h"
#include "core/text/localization.h"
#include "records/events/data_activity_recruit.h"
#include "ui/controls/countdown.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

constexpr std::string_view tabNode = "tag_anim", changeAnimation = "cut";

}  // namespace

RecruitEventWindow::RecruitEventWindow(const RecruitEventKind& kind) : WindowBase(kind.layout), kind_(kind) {
  using enum EVENT_TYPE;
  SetAcceptBackKey(false);
  Text("back_anim/btn_label", tr("loc_commander_battle_end"));
  ClosesOn("fanhui");
  for (int64_t tab = 1; tab <= std::ssize(kind_.tabs); ++tab) {
    const Row button(At(tabNode, tab), *this);
    // The tab's number is appended to the key, so captions need texts that end in 1, 2 and so on.
    button.Text("name_label", tr(kind_.tabKey + TextOf(tab)));
    button.OnButton("yeqian", [this, tab] {
      if (tab != selectedTab_) ShowTab(tab, changeAnimation);
    });
  }
  for (const EventId change : {e_event_type_lua_view_goback, e_event_type_activity_change_hero_update}) {
    OnEvent(change, [this] { Refresh(kind_.eventAnimation); });
  }
  OnEvent(e_event_type_pay_success, [this] {  // a gift may have been bought
    // The purchase changes the event's record, so it is requested again before the refresh; the
    // changes above make do with a refresh.
    RequestActivityById(activityId_, WhileOpen([this] { Refresh(kind_.eventAnimation); }));
  });
  // Daily limits and login days begin anew.
  OnEvent(e_event_type_span_day_activity, [this] { Fetch(); });
}

void RecruitEventWindow::Fetch() { RequestActivityById(activityId_, ThenRedraw()); }

void RecruitEventWindow::OnOpen() {
  activityId_ = FindRecruitEvent(kind_.activityType);
  skipsAnimation_ = false;
  // Comes last, because the page that it makes takes the event's id and the skip setting from the
  // window.
  ShowTab(1, "Push");
}

void RecruitEventWindow::ShowTab(int64_t tab, std::string_view animation) {
  // The page is made before the refresh, which would otherwise draw the new tab's number with the
  // old page.
  page = kind_.tabs[tab - 1].makePage(*this);
  selectedTab_ = tab;
  Refresh(animation);
}

void RecruitEventWindow::Refresh(std::string_view animation) {
  Play("", animation);
  Redraw();
}

void RecruitEventWindow::UpdateUI() {
  Skin("", kind_.tabs[selectedTab_ - 1].skin);
  int64_t number = 0;
  for (const RecruitEventTab& tab : kind_.tabs) {
    const View button = At(tabNode, ++number);
    DrawTab(button, number == selectedTab_);
    // A tab without a hasDot check gets no red dot.
    button.Show("reddot", tab.hasDot && tab.hasDot(activityId_));
  }
  DrawHero();
}

void RecruitEventWindow::OnUpdate(double /*elapsed*/) {
  // Comes before the question of the time left, which needs an event that still exists.
  if (!FindActivity(activityId_)) return GoBack();
  if (GetActivityTimeLeft(activityId_) != 0s) return;
  // Tells the home screen to update its event icon, since the event has just run out.
  PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
  GoBack();
}

RecruitEventPage::RecruitEventPage(RecruitEventWindow& window)
    : Screen(window), activityId(window.activityId_), skipsAnimation(window.skipsAnimation_), eventWindow_(window) {}

Action RecruitEventPage::ThenRefresh() {
  // Captures the window and not the page, as the player may have changed the tab, and with it the
  // page, before the action runs.
  return eventWindow_.WhileOpen([&window = eventWindow_] { window.Refresh(changeAnimation); });
}

void RecruitEventPage::ShowCountdown(std::string_view label, std::string_view key, std::string_view prefix) {
  const Activity& event = ReadActivity(activityId);
  // An endless event has no end to count to, so its label is emptied.
  if (event.IsEndless()) return Text(label, "");
  ShowTimeLeft(*this, At(label), {.end = event.EndTime(), .key = std::string(key), .prefix = std::string(prefix)});
}

}  // namespace game
