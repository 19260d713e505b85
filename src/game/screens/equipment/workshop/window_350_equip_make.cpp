/*
 * Frames the workshop and holds one page at a time. The window keeps the chosen tab and the
 * filter, and a change of either makes a new page that receives the filter through its
 * constructor. The resources bar is a window of its own, so it is told separately which currencies
 * belong to the tab. A page can also be chosen from outside, by the number given to the jump
 * target.
 */
#include "screens/equipment/workshop/window_350_equip_make.h"
#include "core/enums.h"
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "shared/equipment/equip_filter.h"
#include "shared/hud/window_204_resources_bar.h"
#include "ui/controls/tabs.h"
#include "ui/full_screen.h"
#include "ui/window.h"

namespace game {
namespace {

using enum WorkshopTab;

struct Tab {
  WorkshopTab page;
  const char* key;
};
// UpdateUI and the constructor both go through this table, so a tab missing here would get neither
// a caption nor a handler.
constexpr Tab tabs[] = {{Build, "loc_hero_equipment_build"},
                        {Remake, "loc_hero_equipment_reset"},
                        {Decompose, "loc_hero_equipment_dismiss"},
                        {Shop, "loc_hero_equipment_shop"}};

void ShowCurrenciesOf(WorkshopTab page) {
  constexpr WindowId workshop = EquipMakeParams::window;
  switch (page) {
    case Build: return ResourcesBar::UpdateHudSkin(workshop, {ResourceType::Diamond, ResourceType::Gold});
    case Remake: return ResourcesBar::UpdateViewSkin(workshop, "warmerit_reset");
    case Decompose: return ResourcesBar::UpdateViewSkin(workshop, "warmerit_unpack1");
    case Shop: return ResourcesBar::UpdateViewSkin(workshop, "warmerit_unpack2");
  }
}

/// The workshop's frame: four tabs, the filter that their lists share, and the counters of what each page spends.
class WindowEquipMake final : public Window<EquipMakeParams> {
 public:
  WindowEquipMake() : Window("ui_commander_equip.ani") {
    TakeWholeScreen(*this);
    Text("back_anim/btn_label", tr("loc_function_name_hero_equipment"));
    ClosesOn("back");
    // The layout gives these buttons no ids, so each is known by the tab in which it lies.
    for (const Tab& tab : tabs) TabOf(tab.page).OnButton("yeqian", [this, chosen = tab.page] { ChooseTab(chosen); });
  }

 private:
  void OnOpen() override {
    // The filter must be set before ShowPage, because the new page is given its selection.
    filter_.Select(everyEquipType);
    // The number may come unchecked from a jump, so one outside Build to Shop opens the build
    // page.
    ShowPage(params.pageIdx >= Build && params.pageIdx <= Shop ? params.pageIdx : Build);
    Play("", "into");
    // The bar is opened before its currencies are set. The tab is read when this runs, so one
    // chosen in the meantime is respected.
    RunLater(10ms, [this] {
      OpenWindow(ResourcesBarParams{.opener = WindowId::EquipMake});
      ShowCurrenciesOf(pageType_);
    });
  }

  void ChooseTab(WorkshopTab chosen) {
    // Pressing the open tab does nothing. Making its page again would lose the player's selection
    // and place in the list.
    if (chosen == pageType_) return;
    ShowPage(chosen);
    ShowCurrenciesOf(chosen);
  }

  void ChooseFilter(int64_t sortIdx) {
    if (sortIdx == filter_.Selected()) return;
    filter_.Select(sortIdx);
    // The shop page takes no filter, so it is left alone. The choice is still stored and goes to
    // the next page that is made.
    if (pageType_ != Shop) ShowPage(pageType_);
  }

  // Replaces the page even when the tab is the same, which is how a new filter takes effect.
  void ShowPage(WorkshopTab pageType) {
    page = MakePage(pageType);
    pageType_ = pageType;
    Redraw();
  }

  std::shared_ptr<Screen> MakePage(WorkshopTab pageType) {
    switch (pageType) {
      case Remake: return MakeEquipRemakePage(*this, filter_.Selected());
      case Decompose: return MakeEquipDecomposePage(*this, filter_.Selected());
      case Shop: return MakeEquipShopPage(*this);
      default: return MakeEquipBuildPage(*this, filter_.Selected());
    }
  }

  // The enum's value is also the number of the tab's node, so renumbering WorkshopTab would need a
  // matching layout. Wrapping the node in a Row lets handlers be set for the buttons inside it.
  Row TabOf(WorkshopTab pageType) { return {At("tag_anim", static_cast<int64_t>(pageType)), *this}; }

  void UpdateUI() override {
    Text("sort_label", filter_.Name());
    for (const Tab& tab : tabs) {
      TabOf(tab.page).Show("", true);
      const View face = TabOf(tab.page).At("res_anim");
      DrawTab(face, tab.page == pageType_);
      face.Text("attribute_label", tr(tab.key));
      face.Show("notice", false);
    }
  }

  WorkshopTab pageType_ = Build;
  DropDown filter_{*this, GetEquipFilterLayout(), [this](int64_t sortIdx) { ChooseFilter(sortIdx); }};
};

// The variable exists for the call that initialises it, which registers the target at program
// start. The cast checks nothing; OnOpen handles numbers outside the tabs.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(WindowId::EquipMake, "pageIdx", [](int64_t page) {
  OpenWindow(EquipMakeParams{.pageIdx = static_cast<WorkshopTab>(page)});
});

}  // namespace
REGISTER_WINDOW(EquipMake, WindowEquipMake);

}  // namespace game
