#include "core/row_or_blank.h"
#include "records/heroes/data_hero_skin.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "shared/icons/cost_text.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

/// Shows a skin that the player has just got.
class WindowHeroSkinActive final : public Window<HeroSkinActiveParams> {
 public:
  WindowHeroSkinActive() : Window("battlefield_skin_activation_success_eff_hero.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("name_label", tr("loc_hero_skin_activate_succ"));
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { Play("", "Animation"); }

  void UpdateUI() override {
    const ct_hero_skin& skin = RowOrBlank<ct_hero_skin>(params.skinId);
    // Skins have one quality below those of items: the initial look, which keeps the label's colour.
    const std::string name = fmt::format("{}{}", GetItemQualityTag(skin.quality - 1), tr(skin.name));
    Text("skin_name_label", tr("loc_hero_skin_activate_tips", name));
    Picture("battlefield_image_skin", skin.res_ui, CommanderTexPool);
  }
};

}  // namespace
REGISTER_WINDOW(HeroSkinActive, WindowHeroSkinActive);

}  // namespace game
