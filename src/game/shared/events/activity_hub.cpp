/*
 * Runs a window with a column of event tabs and one page for the selected event. A choice goes
 * through Select and Refresh, which asks for the event's details, and the reply reaches ShowPage
 * through TakeReply, where the page is made or redrawn. selected_ is the chosen tab and shown_ the
 * one on the page, and the two differ while a request is under way. The tab list reads tabs_ and
 * selected_ by reference, so UpdateTabList and Select redraw it after changing them.
 */
#include "shared/events/activity_hub.h"
#include <utility>
#include "core/among.h"
#include "core/text/localization.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/hud/window_204_resources_bar.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

constexpr std::string_view pageArea = "activity_res_anim";

// The type is tried first, then the id, then the first tab is taken. A type of 0 means that none
// is wanted and skips the first search. The list must not be empty, which Begin makes sure of.
const HubTab& ChooseFirstTab(const std::vector<HubTab>& tabs, const ActivityTab& wanted) {
  auto found = wanted.activityType ? std::ranges::find(tabs, wanted.activityType, &HubTab::moduleId) : tabs.end();
  if (found == tabs.end()) found = std::ranges::find(tabs, wanted.activityId, &HubTab::activityId);
  return found == tabs.end() ? tabs.front() : *found;
}

}  // namespace

/// The column of tabs. It is drawn apart from the page, so a dot that changes leaves a turning wheel alone.
class HubTabList final : public Screen {
 public:
  HubTabList(WindowBase& hub, const std::vector<HubTab>& tabs, const HubTab& selected,
             std::function<void(int64_t activityId)> onChoose)
      : Screen(hub), tabs_(tabs), selected_(selected), onChoose_(std::move(onChoose)) {}

  void ScrollToSelected() {
    // A selected event that has left the tabs gives no index, and the list stays where it is.
    const auto selected = std::ranges::find(tabs_, selected_.activityId, &HubTab::activityId);
    if (selected != tabs_.end()) list_.ScrollTo(selected - tabs_.begin());
  }

 private:
  void UpdateUI() override { list_.Show(tabs_); }

  void DrawRow(const HubTab& tab, const Row& row) {
    const Row button = row.At("res_anim");
    DrawTab(button, tab.activityId == selected_.activityId, {.frame = TabFrame::Push});
    button.Skin("icon_anim", tab.iconSkin);
    button.Text("attribute_label", tab.label);
    button.Show("notice", tab.showRed);
    // The id is copied because the tabs may be replaced before the tap.
    row.OnButton("yeqian", [this, id = tab.activityId] { onChoose_(id); });
  }

  // These two refer to the hub's own members, so a redraw picks up new values without their being
  // handed over again.
  const std::vector<HubTab>& tabs_;
  const HubTab& selected_;
  const std::function<void(int64_t activityId)> onChoose_;
  List<HubTab> list_{
      *this, "slider_tag", {.row = "tag_btn_diamond_recharge_activity.ani", .rowHeight = 46}, &HubTabList::DrawRow};
};

ActivityHub::ActivityHub(const HubKind& kind)
    : WindowBase("ui_activity_main.ani"),
      kind_(kind),
      tabList_(std::make_shared<HubTabList>(*this, tabs_, selected_, [this](int64_t id) { ChooseTab(id); })) {
  using enum EVENT_TYPE;
  parts.push_back(tabList_);
  Text("back_anim/btn_label", tr("loc_commander_battle_end"));
  ClosesOn("fanhui");
  OnButton(kind.ruleButton, ShowsRules("loc_double_surprise_intro"));
  for (const EventId change : {e_event_activity_reward_update, e_event_type_activity_change_hero_update,
                               e_event_type_lua_view_goback, e_event_type_pay_success}) {
    OnEvent(change, [this] { Refresh(); });
  }
  // Only the tabs are listed again here, and no details are requested.
  OnEvent(e_event_type_activity_red_point_update, [this] { UpdateTabList(); });
  OnEvent(e_event_type_span_day_activity, [this] { StartOver(); });
}

// Clears what an earlier opening left before the container is loaded, so that no page, shown tab
// or finished animation is carried over into the new nodes.
void ActivityHub::OnOpen() {
  DropPage();
  shown_.reset();
  movedIn_.clear();
  Load(pageArea, kind_.container);
  BlankPageArea();
  if (kind_.bar != HubBar::None) OpenWindow(ResourcesBarParams{.opener = OnGetWindowType()});
  Begin(firstTab);
}

void ActivityHub::OnUpdate(double /*elapsed*/) {
  // An id of 0 means that nothing is selected yet, which is not a lost event. The check on shown_
  // below also waits for the first page before starting over.
  const bool hasLostRecord = selected_.activityId != 0 && !FindActivity(selected_.activityId);
  if (shown_ && hasLostRecord) StartOver();
}

void ActivityHub::BlankPageArea() const { Hold("", "empty", 1); }

// The tabs

std::vector<HubTab> ActivityHub::ListTabs() const {
  std::vector<HubTab> tabs;
  for (const EventTabEntry& event : GetActivityByFuncId(kind_.functionType)) {
    tabs.push_back({.activityId = event.activityId,
                    .moduleId = event.data->module_id,
                    .pageKey = event.aniName,
                    .iconSkin = event.data->skin,
                    .label = tr(event.data->name),
                    .showRed = event.showRed});
  }
  return tabs;
}

void ActivityHub::UpdateTabList() {
  tabs_ = ListTabs();
  tabList_->Redraw();
}

// The pointer leads into tabs_ and is good only until UpdateTabList replaces them.
const HubTab* ActivityHub::FindTab(int64_t activityId) const {
  return FindAmong(activityId, tabs_, &HubTab::activityId);
}

void ActivityHub::Select(const HubTab& tab) {
  // A copy, so the selection outlives its entry in tabs_ and OnUpdate can notice that the event is
  // gone.
  selected_ = tab;
  tabList_->Redraw();
}

/// A tap on the selected tab does nothing, unless its page has not come: the request may have been lost.
void ActivityHub::ChooseTab(int64_t activityId) {
  const bool isShown = shown_ && shown_->activityId == activityId;
  if (activityId != selected_.activityId || !isShown) ShowEvent(activityId);
}

void ActivityHub::Begin(const ActivityTab& wanted) {
  // Naming the class makes this a direct call that an override in a derived class would not take
  // over.
  ActivityHub::UpdateTabList();
  // Without tabs there is nothing to show, so the window closes. This also guards ChooseFirstTab,
  // which needs at least one.
  if (tabs_.empty()) return GoBack();
  Select(ChooseFirstTab(tabs_, wanted));
  tabList_->ScrollToSelected();
  Refresh();
}

void ActivityHub::StartOver() { Begin({}); }

void ActivityHub::ShowEvent(int64_t activityId) {
  // An id without a tab keeps the selection, and the current event is then requested again.
  if (const HubTab* tab = FindTab(activityId)) Select(*tab);
  Refresh();
}

// The page

void ActivityHub::FetchEvent(int64_t activityId, Action onDone) { RequestActivityById(activityId, std::move(onDone)); }

void ActivityHub::Refresh() {
  // Set before the request goes out, so that TakeReply can compare against it however soon the
  // answer comes.
  lastAskedId_ = selected_.activityId;
  FetchEvent(selected_.activityId, WhileOpen([this, asked = selected_] { TakeReply(asked); }));
}

void ActivityHub::TakeReply(const HubTab& asked) {
  // Hubs of this kind show the event that was asked for, even if another tab has been selected
  // since.
  if (kind_.showsEventOfReply) return ShowPage(asked);
  // The selection may have moved on by itself, to an event whose details nobody has asked for.
  selected_.activityId == lastAskedId_ ? ShowPage(selected_) : Refresh();
}

void ActivityHub::ShowPage(const HubTab& tab) {
  if (!IsShowing(tab.pageKey)) MoveIn(tab.pageKey);
  // Compared before shown_ is overwritten, or every tab would look the same as the last. The same
  // event keeps its page, which is only drawn again with the new data.
  const bool isAnother = !shown_ || shown_->activityId != tab.activityId;
  shown_ = tab;
  if (isAnother || !page) MakePage(tab);
  const ActivityPageClass* pageClass = FindActivityPage(OnGetWindowType(), tab.pageKey);
  if (kind_.bar == HubBar::FollowsPage)
    ResourcesBar::UpdateViewSkin(OnGetWindowType(), pageClass ? pageClass->barSkin : "hud");
  if (const auto shown = ShownPage()) shown->DrawFetched();
}

void ActivityHub::MoveIn(const std::string& pageKey) {
  PlayThen(pageArea, pageKey, [this, pageKey] {
    movedIn_.insert(pageKey);
    // If another kind of page has come up during the animation, the page is not told. One that is
    // made after the animation learns it from hasMovedIn instead.
    if (page && IsShowing(pageKey)) ShownPage()->EndMovingIn();
  });
  Skin(pageArea, "cut");
  Play("", "Animation");
}

void ActivityHub::MakePage(const HubTab& tab) {
  DropPage();
  const ActivityPageClass* pageClass = FindActivityPage(OnGetWindowType(), tab.pageKey);
  // Without a class for the key there is no page, and ShowPage falls back to the "hud" bar skin
  // where the bar follows the page.
  if (!pageClass) return;
  filledNode_ = fmt::format("{}/{}", pageArea, tab.pageKey);
  // The layout is loaded before the page is made, since the page is handed the path to it.
  Load(filledNode_, pageClass->LayoutOf(tab.activityId));
  page = pageClass->make({.hub = *this,
                          .path = filledNode_,
                          .activityId = tab.activityId,
                          .hasMovedIn = movedIn_.contains(tab.pageKey),
                          .showEvent = [this](int64_t id) { ShowEvent(id); }});
}

/// Also takes away the layout, or the next page of its kind would find what this one has written and added.
void ActivityHub::DropPage() {
  // The page goes before its layout, so its nodes are still there while it is destroyed. Emptying
  // filledNode_ in the same step makes a second call unload nothing.
  page.reset();
  OnPageGone();
  if (!filledNode_.empty()) Load(std::exchange(filledNode_, {}), "");
}

}  // namespace game
