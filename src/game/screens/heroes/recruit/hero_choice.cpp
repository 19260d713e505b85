/*
 * Draws the cards among which a player chooses a hero, and the small head of a hero by itself.
 * Everything comes from the model's table row, so the hero need not be in the roster. After a
 * choice, an event and a toast make it known, and the recruitment window redraws on that event.
 */
#include "screens/heroes/recruit/hero_choice.h"
#include "core/config_model_group.h"
#include "core/row_or_blank.h"
#include "records/heroes/hero_quality.h"
#include "screens/heroes/hero_card.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/heroes/star_row.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

void DrawFirstSkill(const Row& card, const ct_hero& model) {
  constexpr int64_t firstSkill = 1;
  const View icon = card.At("skill_anim");
  const HeroSkillState skill = GetHeroSkillState({.heroConfig = &model}, firstSkill);
  UpdateSkillIcon(icon, {.skillId = skill.skillId, .level = skill.skillLevel});
  icon.Skin("", "ordinary");
  // The handler runs long after this call, so it keeps the id and looks the row up again rather
  // than hold a reference.
  card.OnButton("skill", [icon, modelId = model.hero_id] {
    ShowHeroSkillTips(icon, ToHeroState(RowOrBlank<ct_hero>(modelId)), firstSkill, {-25, -23});
  });
}

}  // namespace

void ShowHeroChoiceCard(const Row& card, int64_t modelId, HeroChoice choice) {
  const ct_hero& model = RowOrBlank<ct_hero>(modelId);
  // The skin called "unlocked" is the one for a locked choice.
  card.Skin("", choice == HeroChoice::Locked ? "unlocked" : choice == HeroChoice::Selected ? "select" : "ordinary");
  card.Picture("card_icon", GetHalfPortrait(model));
  card.Skin("card_bg", GetNationName(model.nation));
  card.Skin("skill_corner_anim", fmt::format("label{}", model.type));
  card.Text("name_label", Local::GetCommanderName(modelId));
  card.Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
  ShowStarRow(card.At("star_level"), GetShardStar(model));
  DrawFirstSkill(card, model);
}

void ShowHeroChoiceHead(const View& head, int64_t modelId) {
  ShowHeroHeadIcon(head, {.heroModelId = modelId, .level = 1, .star = GetShardStar(RowOrBlank<ct_hero>(modelId))});
}

void AnnounceHeroChoice() {
  PushEvent(EVENT_TYPE::e_event_type_activity_change_hero_update);
  Inform("loc_activity_change_rewards_tips");
}

}  // namespace game
