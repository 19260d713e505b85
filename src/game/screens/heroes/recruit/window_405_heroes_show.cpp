/*
 * Presents a single hero with figure, nameplate, background and a row of stars, to the sound of a
 * recruitment. Closing runs the opener's callback, if there is one, and then sends the event on
 * which the reward window resumes its reveal. The number of stars is worked out at each redraw and
 * kept in star_, because the star cues that arrive during the animation need it, too.
 */
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "core/config_model_group.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/heroes/data_hero.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/star_row.h"
#include "tables/ct_hero.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

/// Any tap ends it, once it has come in.
class WindowHeroesShow final : public Window<HeroesShowParams> {
 public:
  WindowHeroesShow() : Window("ui_reward_animation_commander_recruit.ani") {
    SetAcceptBackKey(false);
    CoverScreen(At("mask"));
    Place("right", {GetSafeAreaSize().width / 2, PositionOf("right").y});
    Text("tips_label", tr("loc_commander_recruit_show_close"));
    ClosesOn(anyButton);
    // Reads star_ when the cue arrives, not now: at construction it is still 0.
    OnAnimationCue("stars_level", [this](std::string_view place) { SoundStarCue(place, star_); });
  }

  void GoBack() override {
    // The callback is copied out of params, so it does not depend on the window once the closing
    // is under way. It runs before the event is sent.
    CloseAfter([callback = params.callback] {
      if (callback) callback();
      PushEvent(EVENT_TYPE::e_event_type_commander_recruit_shown);
    });
  }

 private:
  void OnOpen() override {
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_HERO_RECRUITED);
    PlayOpening("show");
  }

  void UpdateUI() override {
    const ct_hero& model = RowOrBlank<ct_hero>(params.modelId);
    const Hero* owned = GetHeroDataByHeroId(params.heroId);
    // A hero that the player owns shows its present stars. If the id finds no record, the model's
    // initial stars stand in.
    star_ = owned ? owned->star : model.init_star;
    Play("eff_select_country", GetNationName(model.nation));
    ShowHeroBackground(At("bg"), params.modelId, "commander_recruit_bg_");
    ShowHeroFigure(*this, At("commander_role"), params.modelId);
    ShowHeroNameplate(*this, {.modelId = params.modelId, .star = star_});
    PlayStarRow(At("stars_level"), star_);
  }

  int64_t star_ = 0;
};

}  // namespace
REGISTER_WINDOW(HeroesShow, WindowHeroesShow);

}  // namespace game
