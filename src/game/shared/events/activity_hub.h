/// The frame of the event hubs and of the pay mall: the open events of one function as a column of tabs, and beside
/// them the page of the selected one (activity_page.h).
#pragma once
#include <set>
#include "shared/events/activity_page.h"

namespace game {

/// What a hub has to do with the resource bar.
enum class HubBar {
  None,
  Opens,
  FollowsPage,  // opens it, and gives it the look that the page asks for
};

struct HubKind {
  int64_t functionType;   // FUNC_UNLOCK_TYPE of its events
  const char* container;  // layout with a node and an animation for each key of a page
  const char* ruleButton = "jingxi";
  HubBar bar = HubBar::FollowsPage;
  bool showsEventOfReply = false;  // and not the one that is selected by the time of the reply
};

struct HubTab {
  int64_t activityId = 0;
  int64_t moduleId = 0;
  std::string pageKey;
  std::string iconSkin;
  std::string label;
  bool showRed = false;
};

class HubTabList;

class ActivityHub : public WindowBase {
 protected:
  explicit ActivityHub(const HubKind& kind);
  void OnOpen() override;
  void Fetch() override { Refresh(); }

  // Where hubs differ

  virtual std::vector<HubTab> ListTabs() const;
  /// Lists the tabs anew, and leaves the page alone. An event that has lost its tab stays selected.
  virtual void UpdateTabList();
  /// The player asks for an event.
  virtual void ShowEvent(int64_t activityId);
  /// Selects the first tab, or closes the hub when there is none. Called when the events are announced anew, or the
  /// selected one is gone.
  virtual void StartOver();
  virtual void FetchEvent(int64_t activityId, Action onDone);
  /// No page is shown any more, as also at an opening: what one has done to the hub itself can be undone.
  virtual void OnPageGone() {}

  /// Fetches the selected event, and then shows its page or draws it anew.
  void Refresh();
  /// Only marks the tab as selected: Refresh brings its page.
  void Select(const HubTab& tab);
  const HubTab& Selected() const { return selected_; }
  const std::vector<HubTab>& Tabs() const { return tabs_; }
  /// Null for an event without one.
  const HubTab* FindTab(int64_t activityId) const;
  bool IsShowing(std::string_view pageKey) const { return shown_ && shown_->pageKey == pageKey; }
  void BlankPageArea() const;

  ActivityTab firstTab;  // of this opening

 private:
  void OnUpdate(double elapsed) override;
  void ChooseTab(int64_t activityId);
  void Begin(const ActivityTab& wanted);
  void TakeReply(const HubTab& asked);
  void ShowPage(const HubTab& tab);
  void MoveIn(const std::string& pageKey);
  void MakePage(const HubTab& tab);
  void DropPage();
  std::shared_ptr<ActivityPage> ShownPage() const { return std::static_pointer_cast<ActivityPage>(page); }

  const HubKind kind_;
  const std::shared_ptr<HubTabList> tabList_;
  std::vector<HubTab> tabs_;
  HubTab selected_;
  int64_t lastAskedId_ = 0;
  std::optional<HubTab> shown_;    // absent until the first reply of an opening
  std::string filledNode_;         // the one that shows a page's layout, also while the hub is closed
  std::set<std::string> movedIn_;  // keys of pages, in this opening
};

/// A hub with its parameters, an ActivityTab that may be left out.
template <std::derived_from<ActivityTab> Params> class HubWindow : public ActivityHub {
 protected:
  using ActivityHub::ActivityHub;

 private:
  void TakeParams(const host::Event& event) final {
    firstTab = event.tableAddress ? std::any_cast<Params>(*event.tableAddress) : Params{};
  }
};

}  // namespace game
