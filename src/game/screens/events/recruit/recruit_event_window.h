/// What the windows of the two limited recruit events, 959 for SS and 980 for SSS, have in common. They take no
/// parameters: whoever opens one fetches the event first.
#pragma once
#include <array>
#include "ui/window.h"

namespace game {

class RecruitEventWindow;

struct RecruitEventTab {
  const char* skin;  // of the window
  std::shared_ptr<Screen> (*makePage)(RecruitEventWindow& window);
  bool (*hasDot)(int64_t activityId) = nullptr;
};
struct RecruitEventKind {
  int64_t activityType;
  const char* layout;
  const char* tabKey;          // followed by the tab's number
  const char* eventAnimation;  // with which it answers a popup that has gone back, a payment and a new wish hero
  std::array<RecruitEventTab, 4> tabs;
};

/// Four tabs beside a hero. It closes when its event ends.
class RecruitEventWindow : public WindowBase {
 protected:
  explicit RecruitEventWindow(const RecruitEventKind& kind);
  virtual void DrawHero() const = 0;

  int64_t ActivityId() const { return activityId_; }
  int64_t SelectedTab() const { return selectedTab_; }  // from 1

 private:
  friend class RecruitEventPage;

  void OnOpen() override;
  void Fetch() override;
  void UpdateUI() override;
  void OnUpdate(double elapsed) override;
  void ShowTab(int64_t tab, std::string_view animation);
  void Refresh(std::string_view animation);

  const RecruitEventKind kind_;
  int64_t activityId_ = 0;
  int64_t selectedTab_ = 1;
  bool skipsAnimation_ = false;
};

/// A tab of such a window. Its nodes lie in the window's own layout.
class RecruitEventPage : public Screen {
 protected:
  explicit RecruitEventPage(RecruitEventWindow& window);

  /// The continuation of a claim or a purchase, which may also change the dot of a tab.
  Action ThenRefresh();
  /// Keeps the time that the event has left in the label, by the `key` or the `prefix` of a TimeLeft. An endless event
  /// leaves the label empty.
  void ShowCountdown(std::string_view label, std::string_view key, std::string_view prefix = "");

  const int64_t activityId;
  bool& skipsAnimation;  // draws show their results at once; it lasts for the window's opening

 private:
  RecruitEventWindow& eventWindow_;
};

std::shared_ptr<Screen> MakeActivitySSRecruitPage(RecruitEventWindow& window);
std::shared_ptr<Screen> MakeActivitySSLoginPage(RecruitEventWindow& window);
std::shared_ptr<Screen> MakeActivitySSTaskPage(RecruitEventWindow& window);
std::shared_ptr<Screen> MakeActivitySSGiftPage(RecruitEventWindow& window);

std::shared_ptr<Screen> MakeActivitySSSRecruitPage(RecruitEventWindow& window);
std::shared_ptr<Screen> MakeActivitySSSTaskPage(RecruitEventWindow& window);
std::shared_ptr<Screen> MakeActivitySSSShopPage(RecruitEventWindow& window);
std::shared_ptr<Screen> MakeActivitySSSGiftPage(RecruitEventWindow& window);

}  // namespace game
