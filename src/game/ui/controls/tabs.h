/// A row of tab buttons, of which one is selected:
///
///   Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label"}};
///   void OnOpen() override { tabs_.Select(1); }
///   void UpdateUI() override {
///     tabs_.Draw({tr("loc_battle_log_atk"), tr("loc_battle_log_def")});
///     DrawBadge(tabs_.At(2), CountUnreadReports());
///   }
#pragma once
#include "ui/view.h"

namespace game {

/// Which frame of its animations a tab holds.
enum class TabFrame {
  None,
  EndOfPush,  // the selected one the last of "Push", the others its first
  Push,       // the selected one the first of "Push", the others that of "Release"
  Release,    // the other way round
};
struct TabLook {
  TabFrame frame = TabFrame::None;
  bool hasSkins = true;  // "select" and "ordinary"
};
/// For a tab that is not one of Tabs, such as a row of a list.
void DrawTab(const View& tab, bool isSelected, TabLook look = {});
/// The number in a tab's or a button's "notify", which is hidden at 0.
void DrawBadge(const View& button, int64_t count);

struct TabsLayout {
  const char* node;    // followed by 1, 2, …
  const char* button;  // its id is the tab's number
  const char* label;   // below each node
  TabLook look = {};
  int64_t places = 0;  // how many the layout has, where some may be left over: those are hidden
};

/// Tabs count from 1.
class Tabs {
 public:
  /// A tap on another tab selects it. Where there is more to do, such as to make a page or to refuse a locked tab,
  /// `onChoose` runs instead, and calls Select itself. That comes last, so that the tab stays when its page fails.
  Tabs(Screen& screen, const TabsLayout& layout, std::function<void(int64_t tab)> onChoose = {});
  Tabs(const Tabs&) = delete;

  int64_t Selected() const { return selected_; }
  /// Redraws the screen. When the tab changes, its lists begin at their first rows, so a ScrollTo comes after this.
  void Select(int64_t tab);
  void Draw(const std::vector<std::string>& names);
  /// For tabs that come and go, where the screen keeps what is chosen and works out at which place that stands now.
  void Draw(const std::vector<std::string>& names, int64_t selected);
  /// For what else a tab shows, after Draw.
  View At(int64_t tab) const;

 private:
  void Choose(int64_t tab);
  void SetSelected(int64_t tab);
  void RestoreFrames() const;

  Screen& screen_;
  const TabsLayout layout_;
  const std::function<void(int64_t tab)> onChoose_;
  int64_t selected_ = 1;
  int64_t count_ = 0;  // as they were last drawn
};

}  // namespace game
