/// Grids of the player's heroes: who is in one and in which order, its rows, and the dialog that picks from one.
#pragma once
#include <array>
#include "records/heroes/data_hero.h"
#include "tables/ct_hero.h"
#include "ui/window.h"

namespace game {

using HeroFilter = std::function<bool(const Hero& hero, const ct_hero& model)>;
/// The first number decides, then the second, and the lower comes first: `{-hero.star, model.quality}`.
using HeroSortKey = std::array<int64_t, 6>;
using HeroOrder = std::function<HeroSortKey(const Hero& hero, const ct_hero& model)>;

/// The ids of those that pass, of which equal ones keep the roster's order. Each hero's key is worked out once, so it
/// may be costly. A hero whose model the tables lack is left out.
std::vector<int64_t> ListHeroes(const HeroFilter& passes, const HeroOrder& keyOf);

/// Takes the hero out of those that are picked; false when it was not among them.
inline bool Unpick(std::vector<int64_t>& picked, int64_t heroId) { return std::erase(picked, heroId) > 0; }

/// For ShowHeroCardIcon. The button of a cell is "card".
inline constexpr ListLayout heroCardRows{
    .row = "popup_consume_material_hero_card_item_line.ani", .rowHeight = 76, .cells = 3, .cell = "card_anim"};
/// For ShowHeroHeadIcon. The button of a cell is "xuanze".
inline constexpr ListLayout heroHeadRows{
    .row = "popup_consume_material_hero_small_card_item_line.ani", .rowHeight = 58, .cells = 7, .cell = "card_anim"};

/// The frame of the dialogs that pick among heads. Their grid of heroHeadRows stands at "slider".
template <class Params> class HeroPickerWindow : public Window<Params> {
 protected:
  HeroPickerWindow() : Window<Params>("popup_consume_material_hero.ani") {
    this->SetNeedMask(true);
    this->SetCloseableMask(true);
    this->SetClickBoundBoxSizeCenter(460, 266);
    this->ClosesOn("guanbi");
  }

  /// For one that picks material, by hand or with its button "tianjia".
  void DrawMaterialFrame(int64_t picked, int64_t needed) const {
    this->Skin("", "btn2");
    this->Title("loc_hero_add_material_star");
    this->Text("btn1/btn_label1", tr("loc_hero_quick_select"));
    this->Text("btn2/btn_label1", tr("loc_confirm"));
    this->Text("number_label", fmt::format("{}{}/{}", tr("loc_hero_selected"), picked, needed));
  }

  /// The empty cell that leads to more heroes.
  static void DrawWayToMore(const Row& cell, Action follow) {
    cell.Skin("", "unlocked");
    cell.OnButton("xuanze", std::move(follow));
  }
  /// Where that cell leads, unless the player is after one hero.
  void LeaveForRecruitment() {
    this->GoBack();
    CloseWindow(WindowId::HeroDetail);
    CloseWindow(WindowId::HeroList);
    OpenWindow(WindowId::HeroesRecruit);
  }
};

}  // namespace game
