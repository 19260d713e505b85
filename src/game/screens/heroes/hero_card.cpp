/*
 * Draws hero cards for dialogs from two sources: the plain card starts from the shared hero icon
 * and then sets the lock and blanks the rest itself, while the tall card reads the model's table
 * row and takes only the star count from its caller. A separate helper works on a copy of a hero,
 * so the hero passed in keeps its lent level and stage.
 */
#include "screens/heroes/hero_card.h"
#include "core/config_model_group.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "records/heroes/hero_quality.h"
#include "tables/ct_hero.h"

namespace game {

void ShowPlainHeroCard(const View& card, const HeroIcon& icon, bool isLocked) {
  ShowHeroCardIcon(card, icon);
  card.Show("lock", isLocked);
  card.Show("red_dot", false);
  card.Show("attribute_anim", false);
  card.Text("desc_label", "");
}

HeroRecord WithoutSymbiosis(const Hero& hero) {
  HeroRecord own = hero;
  // Without a stored original the current value stands: level 80 with an originalLevel of 35 gives
  // 35, and with none it gives 80.
  own.level = hero.originalLevel.value_or(hero.level);
  own.stage = hero.originalStage.value_or(hero.stage);
  return own;
}

std::string GetHalfPortrait(const ct_hero& model) {
  return model.hero_id ? fmt::format("hero_portrait_half/{}.png", model.hero_id) : "";
}

void ShowHeroPortraitCard(const View& card, int64_t modelId, int64_t star) {
  const ct_hero& model = RowOrBlank<ct_hero>(modelId);
  card.Skin("card_bg", GetNationName(model.nation));
  card.Skin("emblem_anim", GetNationName(model.nation));
  card.Picture("card_icon", GetHalfPortrait(model));
  card.Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
  card.Skin("star_level", "star5");
  ShowHeroStars(card.At("star_level"), {.star = star, .canRise = model.up_star == 1});
  card.Text("name_label", Local::GetCommanderName(modelId));
}

}  // namespace game
