/*
 * Reveals the hero of the season that gBattleData.pvpToSeasonId names, with portrait, name plate
 * and stars. Opening starts the reveal animation, and its end sets the flag that lets a button
 * close the window.
 */
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "records/battle/data_battle.h"
#include "screens/arena/season/season.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero.h"
#include "tables/ct_seasons_config.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

/// Presents the hero whom the new season features.
class WindowPvpNewReward final : public WindowBase {
 public:
  WindowPvpNewReward() : WindowBase("ui_reward_animation_commander_pvp.ani") {
    SetCloseableMask(true);
    Text("tips_label", tr("loc_commander_recruit_show_close"));
    Text("reward_label", "七月赛季大奖");
    OnButton(anyButton, [this] {
      // Taps during the first reveal are ignored, so the hero can't be skipped by accident.
      if (wasShown_) GoBack();
    });
  }

 private:
  void OnOpen() override {
    PlayThen("", "show", [this] { wasShown_ = true; });
  }

  void UpdateUI() override {
    // Two lookups in a row: the season gives the hero's id, the id gives the hero. A missing
    // season yields a blank row instead of a failure.
    const ct_hero& hero = RowOrBlank<ct_hero>(RowOrBlank<ct_seasons_config>(gBattleData.pvpToSeasonId).hero);
    Picture("commander_role/commander_portrait", hero.portrait, CommanderTexPool);
    ShowSeasonHeroPlate(*this, hero.hero_id);
    DrawStars(hero.init_star);
  }

  /// Only those of the highest colour that he has reached.
  void DrawStars(int64_t star) const {
    constexpr int64_t perColour = 5;
    // Colours change after five stars. Star 7 gives 7 % 5 = 2 slots, while star 10 leaves no
    // remainder and fills five.
    const int64_t count = star % perColour == 0 ? perColour : star % perColour;
    for (int64_t slot = 1; slot <= count; ++slot)
      UpdateHeroStarAnim(At("stars_level/star_anim", slot), slot, {.star = star, .canRise = true});
    Play("stars_level", fmt::format("star{}", count));
  }

  bool wasShown_ = false;  // to its end; later openings need not be watched
};

}  // namespace
REGISTER_WINDOW(PvpNewReward, WindowPvpNewReward);

}  // namespace game
