/*
 * Previews a hero as a reward, with the stars that the opener names and not those of a hero the
 * player owns. Every redraw takes the model and the stars from params, so the window keeps no
 * state of its own. A button leads on to the hero's detail window.
 */
#include "screens/heroes/recruit/window_941_show_hero.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/heroes/hero_quality.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/star_row.h"
#include "tables/ct_hero.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowShowHeroLayer final : public Window<ShowHeroParams> {
 public:
  WindowShowHeroLayer() : Window("ui_reward_commander_7day_logon.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("tips_label", tr("loc_hero_preview_login7"));
    ClosesOn("quit");
    OnButton("tujian", [this] { OpenWindow(HeroDetailParams{.modelId = params.heroModelId}); });
    // The stars are read from params as each cue arrives, so the sounds match the row that
    // UpdateUI has started.
    OnAnimationCue("stars_level", [this](std::string_view place) { SoundStarCue(place, params.star); });
  }

 private:
  void UpdateUI() override {
    // The model must have a row in the hero table, because at() has no fallback for an unknown id.
    Picture("commander_role/commander_portrait", Table<ct_hero>().at(params.heroModelId).portrait, CommanderTexPool);
    ShowHeroNameplate(*this, {.modelId = params.heroModelId, .star = params.star});
    Skin("quality_frame_anim", GetHeroQualityBgSkinName(GetHeroQualityByStar(params.star)));  // by the stars alone
    PlayStarRow(At("stars_level"), params.star);
  }
};

}  // namespace
REGISTER_WINDOW(ShowHero, WindowShowHeroLayer);

}  // namespace game
