/*
 * Lists the models named in row 1 of `ct_hero_reborn`, by ascending id, and sends the tapped one
 * off with `RequestSelectRebornTarget` before going back. The present target is drawn as selected
 * and scrolled into view when it stands far along the row. The window keeps no choice of its own:
 * each redraw parses the table and reads `params` again.
 */
#include "screens/heroes/roster/window_421_hero_reborn_select_hero.h"
#include "core/text/stringutils.h"
#include "records/heroes/data_hero.h"
#include "screens/heroes/hero_card.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_reborn.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout listLayout{.row = "popup_421_row.ani", .rowHeight = 126, .isSideways = true};

/// The models that a rebirth can aim at, side by side.
class WindowHeroRebornSelectHero final : public Window<HeroRebornSelectHeroParams> {
 public:
  WindowHeroRebornSelectHero() : Window("ui_reborn_change_target_hero.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(580, 300);
    Text("name_label", tr("loc_hero_reborn_choose_target"));
    Text("tips_label", tr("loc_hero_reborn_choose_material"));
    ClosesOn("fanhui");
  }

 private:
  void OnOpen() override { Play("", "idle"); }

  void UpdateUI() override {
    constexpr int64_t shownBeforeTarget = 2;
    std::vector<int64_t> modelIds = ParseNumbers(Table<ct_hero_reborn>().at(1).reborn_goal, '|');
    std::ranges::sort(modelIds);
    const int64_t before = std::ranges::find(modelIds, params.selectRebornTargetId) - modelIds.begin();
    // A target that is not in the list, such as 0, gives `before` equal to the size and so no
    // scrolling. With five models and the target fourth, `before` is 3 and the list scrolls to
    // index 1, which leaves two models ahead of the target. This must be worked out before the
    // list is moved away below.
    const bool isFarOff = before > shownBeforeTarget && before < std::ssize(modelIds);
    targets_.Show(std::move(modelIds));
    if (isFarOff) targets_.ScrollTo(before - shownBeforeTarget);
  }

  void DrawTarget(int64_t modelId, const Row& place) {
    place.Skin("", "reborn_change");
    place.Skin("hero_card", modelId == params.selectRebornTargetId ? "select" : "ordinary");
    ShowHeroPortraitCard(place.At("hero_card"), modelId, Table<ct_hero>().at(modelId).init_star);
    place.OnButton("hero", [this, modelId] {
      RequestSelectRebornTarget(modelId);
      GoBack();
    });
  }

  List<int64_t> targets_{*this, "slider", listLayout, &WindowHeroRebornSelectHero::DrawTarget};
};

}  // namespace
REGISTER_WINDOW(HeroRebornSelectHero, WindowHeroRebornSelectHero);

}  // namespace game
