/*
 * Shows one of four texts about the map, with its picture, chosen by tabs. A tap stores the tab's
 * number in shown_ and asks for a redraw, and UpdateUI then draws tabs, picture and text from that
 * one field.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "tables/ct_slg_map_intro.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

// Tabs count from 1, and a tab's number is also its key in ct_slg_map_intro, so the table needs
// the rows 1 to 4.
constexpr int64_t pageCount = 4;

/// Explains the shared world map, with a picture and a text on each tab.
class WindowSLGRuleGuide final : public WindowBase {
 public:
  WindowSLGRuleGuide() : WindowBase("slg_guide_explain_popup.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 326);
    Title("loc_intro");
    ClosesOn("guanbi");
    // The buttons of these tabs have no ids.
    for (int64_t tab = 1; tab <= pageCount; ++tab) {
      Row(At("tag_btn", tab), *this).OnButton("yeqian", [this, tab] { Choose(tab); });
    }
  }

  void GoBack() override {
    WindowBase::GoBack();
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_close_slg_intro_ui);
  }

 private:
  void OnOpen() override {
    // Drops the choice of an earlier opening before anything is drawn from it.
    shown_ = 1;
    Play("", "Animation");
  }

  void UpdateUI() override {
    for (int64_t tab = 1; tab <= pageCount; ++tab) UpdateTabButton(tab);
    const ct_slg_map_intro& intro = Table<ct_slg_map_intro>().at(shown_);
    Picture("pic", intro.pic);
    ShowScrollText(At("slider"), "slg_guide_explain_popup_word.ani", "desc_label", tr(intro.desc));
  }

  void UpdateTabButton(int64_t tab) const {
    const View button = At("tag_btn", tab).At("tag_anim");
    DrawTab(button, tab == shown_);
    button.Text("tag_label", tr(Table<ct_slg_map_intro>().at(tab).label));
  }

  void Choose(int64_t tab) {
    // The tab already shown only gets its button drawn again; without a Redraw the picture and the
    // text stay untouched.
    if (tab == shown_) return UpdateTabButton(tab);
    shown_ = tab;
    Redraw();
  }

  int64_t shown_ = 1;
};

}  // namespace
REGISTER_WINDOW(SLGRuleGuide, WindowSLGRuleGuide);

}  // namespace game
