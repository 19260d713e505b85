/*
 * Asks before a hero leaves its symbiosis, with one card for the hero as it is and one for it
 * without the symbiosis. Confirming closes the window and runs `params.callback`; the other two
 * buttons just close it. Nothing here changes the hero itself.
 */
#include "screens/heroes/roster/window_426_hero_symbiosis_remove.h"
#include "core/config_data_model.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/heroes/data_hero.h"
#include "screens/heroes/hero_card.h"
#include "ui/window.h"

namespace game {
namespace {

// The row counts minutes, and the return type converts them: 90 becomes 5400 seconds.
seconds GetSlotCooldown() {
  constexpr int64_t cooldownRow = 4;
  return std::chrono::minutes(ToCount(GetHeroCommonCfg(cooldownRow)));
}

/// Shows what the hero goes back to, and how long its slot will stay closed.
class WindowHeroSymbiosisRemove final : public Window<HeroSymbiosisRemoveParams> {
 public:
  WindowHeroSymbiosisRemove() : Window("popup_426.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Title("loc_hero_symbiosis_cancel");
    Text("name_label", tr("loc_hero_symbiosis_backup"));
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    Text("confirm_btn/btn_label", tr("loc_confirm"));
    ClosesOn("guanbi");
    ClosesOn("quxiao");
    OnButton("queren", [this] { CloseAfter(params.callback); });
  }

 private:
  void UpdateUI() override {
    // Set before the hero is looked up, so the cooldown is shown even if the hero is no longer
    // there.
    Text("tips_label", tr("loc_hero_symbiosis_cancel_tips", timeutils::FormatTimePeriod(GetSlotCooldown())));
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero) return;
    ShowPlainHeroCard(At("hero_card1"), ToHeroIcon(*hero));
    ShowPlainHeroCard(At("hero_card2"), ToHeroIcon(WithoutSymbiosis(*hero)));
  }
};

}  // namespace
REGISTER_WINDOW(HeroSymbiosisRemove, WindowHeroSymbiosisRemove);

}  // namespace game
