/*
 * Draws a row of tabs, numbered from 1, and remembers the selected one. Draw writes the tabs and
 * connects their buttons to Choose, which asks onChoose_ or, without one, calls Select. With
 * onChoose_, a touch alone does not change selected_: that is left to a call of Select or of Draw
 * with a number.
 */
#include "ui/tabs.h"
#include "ui/window.h"

namespace game {

void DrawTab(const View& tab, bool isSelected, TabLook look) {
  switch (look.frame) {
    case TabFrame::None: break;
    case TabFrame::EndOfPush: tab.Hold("", "Push", isSelected ? -1 : 0); break;
    case TabFrame::Push: tab.Hold("", isSelected ? "Push" : "Release", 0); break;
    case TabFrame::Release: tab.Hold("", isSelected ? "Release" : "Push", 0); break;
  }
  if (look.hasSkins) tab.Skin("", isSelected ? "select" : "ordinary");
}

// The number is written even when the badge is hidden, for a count of 0 or less.
void DrawBadge(const View& button, int64_t count) {
  button.Show("notify", count > 0);
  button.Text("notify/num", count);
}

Tabs::Tabs(Screen& screen, const TabsLayout& layout, std::function<void(int64_t)> onChoose)
    : screen_(screen), layout_(layout), onChoose_(std::move(onChoose)) {
  // A touch that slips off never reaches Choose, so the redraw it would ask for is asked for here.
  Row(screen, screen).OnSlipOff(layout.button, screen.ThenRedraw());
}

void Tabs::Choose(int64_t tab) {
  screen_.Redraw();  // a touch plays the tab's own animations, so its look is drawn again even when nothing is chosen
  if (tab != selected_) onChoose_ ? onChoose_(tab) : Select(tab);
}

void Tabs::Select(int64_t tab) {
  selected_ = tab;
  screen_.Redraw();
}

void Tabs::Draw(const std::vector<std::string>& names) {
  int64_t count = 0;
  for (const std::string& name : names) {
    const View tab = At(++count);
    tab.Show("", true);
    DrawTab(tab, count == selected_, layout_.look);
    tab.Text(layout_.label, name);
  }
  // With 3 names and 5 places, tabs 4 and 5 are hidden. `places` must cover the longest row ever
  // drawn, or tabs left from it would stay visible.
  for (int64_t spare = count + 1; spare <= layout_.places; ++spare) At(spare).Show("", false);
  Row(screen_, screen_).OnButton(layout_.button, {count, layout_.node}, [this](const Button& tab) { Choose(tab.id); });
}

// Sets selected_ directly, as Select would ask for another redraw in the middle of drawing.
void Tabs::Draw(const std::vector<std::string>& names, int64_t selected) {
  selected_ = selected;
  Draw(names);
}

View Tabs::At(int64_t tab) const { return screen_.At(layout_.node, tab); }

}  // namespace game
