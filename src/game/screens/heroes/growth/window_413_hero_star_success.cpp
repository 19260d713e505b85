/*
 * Celebrates a star that the hero already has: the record holds the new star, and the former one
 * is found by subtracting one. UpdateUI turns the record into one HeroState and hands it to
 * DrawCaps for the limits and to DrawStat for hp and dps, so both compare the same pair of stars.
 * Opening adds a sound to what the base window does, and leaving can lead on to a comment prompt.
 */
#include "core/row_or_blank.h"
#include "host/sound.h"
#include "records/player/data_prompt.h"
#include "screens/heroes/growth/hero_success.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/hero_text.h"

namespace game {
namespace {

// The rows of ct_hero_star are keyed by quality and star. A hero now at star 5 compares row 4 with
// row 5 of his quality.
void DrawCaps(const View& panel, const HeroState& hero) {
  const ct_hero_star& before = RowOrBlank<ct_hero_star>(hero.heroConfig->quality, hero.star - 1);
  const ct_hero_star& after = RowOrBlank<ct_hero_star>(hero.heroConfig->quality, hero.star);
  panel.Text("lv_label", tr("loc_hero_star_up_max_lv"));
  panel.Text("lv_label_1", GetHeroMaxLevel(before));
  panel.Text("lv_upgrade_1", GetHeroMaxLevel(after));
  panel.Text("advanced_label", tr("loc_hero_star_up_max_stage"));
  panel.Text("advanced_lv_label", GetHeroMaxStage(before));
  panel.Text("advanced_lv_upgrade", GetHeroMaxStage(after));
}

void DrawStat(const View& line, const HeroStat& stat, const HeroState& hero) {
  HeroState before = hero;
  // The copy differs from the hero in its star alone, so the raise shown leaves out level and
  // stage.
  --before.star;
  line.Play("", "idle");
  line.Text("name_label", stat.Name());
  line.Text("addition_label", GetRaiseText(TextOf(stat.Of(before)), TextOf(stat.Of(hero))));
}

/// Shows the hero in full size, with what its new star has changed.
class WindowHeroStarSuccess final : public HeroSuccessWindow<HeroStarSuccessParams> {
 public:
  WindowHeroStarSuccess() : HeroSuccessWindow("ui_ascending_star_success_commander.ani", "show") {
    Place("right", {GetSafeAreaSize().width / 2, PositionOf("right").y});
    Text("tips_label", tr("loc_commander_recruit_show_close"));
    ClosesOn("quit");
    OnButton("skillicon", [this] {
      const Hero* hero = GetHeroDataByHeroId(params.heroId);
      if (hero) ShowHeroTypeTips(At("right_anim/skill_label_anim"), hero->modelId, {-17, -19});
    });
  }

 private:
  void OnOpen() override {
    // The override replaces the base method, so the base's own opening has to be called here.
    HeroSuccessWindow::OnOpen();
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_up_star_success);
  }

  void OnLeave() override {
    if (HasRareHero({params.heroId})) OpenPlayerComment(CommentStage::AfterStarUp);
  }

  void UpdateUI() override {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero) return;
    ShowHeroBackground(At("bg"), hero->modelId);
    ShowHeroFigure(*this, At("commander_role"), hero->modelId);

    const View panel = At("right_anim");
    ShowHeroNameplate(panel, {.modelId = hero->modelId, .star = hero->star, .stage = hero->stage});
    ShowNameplateStars(panel, hero->modelId, hero->star);
    const HeroState state = ToHeroState(*hero);
    DrawCaps(panel, state);
    panel.Text("attribute_label", tr("loc_hero_starup_attribute_change"));
    DrawStat(panel.At("attribute_anim1"), heroHp, state);
    DrawStat(panel.At("attribute_anim2"), heroDps, state);
  }
};

}  // namespace
REGISTER_WINDOW(HeroStarSuccess, WindowHeroStarSuccess);

}  // namespace game
