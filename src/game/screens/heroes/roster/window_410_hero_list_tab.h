/// The pages of the hero list, and what they share with their window.
#pragma once
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/heroes/hero_grid.h"
#include "ui/controls/drop_down.h"

namespace game {

/// A page that lasts from its first selection until the window closes, so that its list keeps its place. It stands at
/// a node of its own, which only its skin of the window shows.
class HeroListTab : public Screen {
 public:
  /// Its tab was selected.
  virtual void OnEnter() {}
  /// Forgets what the player has picked: whenever it is entered, and when the roster was fetched anew.
  virtual void ClearChoice() {}
  virtual void OnFilterChosen() {}

 protected:
  HeroListTab(WindowBase& window, std::string_view path) : Screen(window, path) {}
};

inline constexpr ListLayout heroTabRows = [] {
  ListLayout rows = heroCardRows;
  rows.keepsPlace = true;
  return rows;
}();

/// The filter's first choice keeps every hero, each further one those of one type.
inline bool PassesTypeFilter(const ct_hero& model, const DropDown& filter) {
  return filter.Selected() == 1 || model.type == filter.Selected() - 1;
}

/// The player's heroes that pass the filter: those in the camps first, then the best.
std::vector<int64_t> SortHeroData(const DropDown& filter);
/// Opens the detail with the resource bar. The list stays open below it, unseen until e_event_type_return_hero_list_ui.
void OpenDetailOverList(WindowBase& list, const HeroDetailParams& detail);

std::shared_ptr<HeroListTab> MakeHeroListPage(WindowBase& window, const DropDown& filter);
std::shared_ptr<HeroListTab> MakeHeroSymbiosisPage(WindowBase& window);
std::shared_ptr<HeroListTab> MakeHeroComposePage(WindowBase& window);
std::shared_ptr<HeroListTab> MakeHeroDecomposePage(WindowBase& window, const DropDown& filter);
/// While `gHeroData.rebornResult` waits, the window lets the player neither leave this page nor close it.
std::shared_ptr<HeroListTab> MakeHeroRebornPage(WindowBase& window, const DropDown& filter);

}  // namespace game
