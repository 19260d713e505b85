/*
 * Draws a row of tabs and tracks which one is selected. Draw sets the number of tabs, which
 * RestoreFrames relies on later, and binds the buttons to Choose. From there a tap reaches the
 * caller's handler or Select, and a change of tab resets the lists before the redraw.
 */
#include "ui/controls/tabs.h"
#include <utility>
#include "ui/lists/list_scroll.h"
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

void DrawBadge(const View& button, int64_t count) {
  button.Show("notify", count > 0);
  button.Text("notify/num", count);
}

Tabs::Tabs(Screen& screen, const TabsLayout& layout, std::function<void(int64_t)> onChoose)
    : screen_(screen), layout_(layout), onChoose_(std::move(onChoose)) {
  Row(screen).OnButton(layout.button, Gesture::SlipOff, [this] { RestoreFrames(); });
}

void Tabs::Choose(int64_t tab) {
  // Comes first, as a tap on the selected tab or one that the handler refuses brings no redraw to
  // put the frames right.
  RestoreFrames();
  if (tab != selected_) onChoose_ ? onChoose_(tab) : Select(tab);
}

/// A touch plays the tab's own animations, also when nothing is chosen.
void Tabs::RestoreFrames() const {
  for (int64_t tab = 1; tab <= count_; ++tab)
    DrawTab(At(tab), tab == selected_, {layout_.look.frame, /*hasSkins=*/false});
}

void Tabs::SetSelected(int64_t tab) {
  // Selecting the same tab again leaves its lists where they are scrolled to.
  if (std::exchange(selected_, tab) != tab) BeginListsAnew(screen_);
}

void Tabs::Select(int64_t tab) {
  SetSelected(tab);
  screen_.Redraw();
}

void Tabs::Draw(const std::vector<std::string>& names) {
  count_ = 0;
  for (const std::string& name : names) {
    const View tab = At(++count_);
    tab.Show("", true);
    DrawTab(tab, count_ == selected_, layout_.look);
    tab.Text(layout_.label, name);
  }
  // With 5 places and 3 names, nodes 4 and 5 are hidden. With 0 places the loop does nothing.
  for (int64_t spare = count_ + 1; spare <= layout_.places; ++spare) At(spare).Show("", false);
  Row(screen_).OnButton(layout_.button, {count_, layout_.node}, [this](const Button& tab) { Choose(tab.id); });
}

void Tabs::Draw(const std::vector<std::string>& names, int64_t selected) {
  SetSelected(selected);
  Draw(names);
}

View Tabs::At(int64_t tab) const { return screen_.At(layout_.node, tab); }

}  // namespace game
