#include "shared/heroes/hero_icon.h"
#include <fmt/core.h>
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "records/heroes/data_hero.h"
#include "records/heroes/hero_quality.h"
#include "shared/icons/icons.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_color.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

/// "" for a hero whom the tables lack, as the client then has no picture of him either.
std::string GetSquareHead(const ct_hero& model) {
  return model.hero_id ? fmt::format("hero_head_icon_square/{}.png", model.hero_id) : "";
}
std::string GetLevelText(const HeroIcon& icon) { return icon.level ? tr("loc_hero_level", *icon.level) : ""; }

void ShowPortrait(const View& view, const HeroIcon& icon, std::string_view picture) {
  view.Hold("", icon.animName, 0);
  view.Skin("", icon.skinName);
  view.Picture("head_card_icon", picture, CommanderTexPool);
}

void ShowFrame(const View& view, std::string_view bottom, std::string_view skin) {
  view.Skin(bottom, skin);
  view.Skin("quality_frame_anim", skin);
}

std::string GetFrameSkin(const ct_hero& model, const HeroIcon& icon) {
  return icon.isGrey ? "grey" : GetHeroCardFrameSkinName(model.quality, icon.star, icon.isAwake);
}

void ShowStars(const View& view, const ct_hero& model, const HeroIcon& icon) {
  ShowHeroStars(view, {.star = icon.star, .canRise = model.up_star == 1, .isGrey = icon.isGrey});
}

/// What both kinds of card have.
void ShowCard(const View& card, const ct_hero& model, const HeroIcon& icon, std::string_view picture) {
  ShowPortrait(card, icon, picture);
  ShowFrame(card, "card_bottom", GetFrameSkin(model, icon));
  card.Play("level_label_anim", icon.isGrey ? "grey" : "idle");
  card.Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
  card.Text("lv_label", GetLevelText(icon));
  ShowStars(card, model, icon);
}

}  // namespace

HeroIcon ToHeroIcon(const HeroRecord& hero, std::string_view skinName) {
  return {.heroModelId = hero.modelId,
          .level = hero.level,
          .stage = hero.stage,
          .star = hero.star,
          .isAwake = GetHeroIsAwakeByHeroData(hero),
          .skinName = std::string(skinName)};
}

void ShowHeroCardIcon(const View& card, const HeroIcon& icon) {
  const ct_hero& model = RowOrBlank<ct_hero>(icon.heroModelId);
  ShowCard(card, model, icon, model.icon);
  card.Skin("skill_label_anim", fmt::format("label{}", model.type));
  const std::string name = Local::GetCommanderName(icon.heroModelId);
  card.Text("name_label", icon.stage ? fmt::format("{} +{}", name, *icon.stage) : name);
  card.Show("lock", false);
  if (card.Has("healing_label1")) card.Text("healing_label1", tr("loc_troops_setting_hero_recovering"));
}

void ShowSquareHeroCard(const View& card, const HeroIcon& icon) {
  const ct_hero& model = RowOrBlank<ct_hero>(icon.heroModelId);
  ShowCard(card, model, icon, GetSquareHead(model));
}

void ShowHeroHeadIcon(const View& head, const HeroIcon& icon) {
  const ct_hero& model = RowOrBlank<ct_hero>(icon.heroModelId);
  ShowPortrait(head, icon, GetSquareHead(model));
  if (icon.isGrey) head.Skin("", "ordinary_unlocked");
  ShowFrame(head, "frame_bottom", GetFrameSkin(model, icon));
  if (head.Has("level_label_anim")) head.Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
  head.Text("number_label", GetLevelText(icon));
  ShowStars(head, model, icon);
  if (head.Has("reduce_anim")) head.Show("reduce_anim", false);
}

void ShowHeroSimpleHeadIcon(const View& head, const HeroIcon& icon) {
  const ct_hero& model = RowOrBlank<ct_hero>(icon.heroModelId);
  ShowPortrait(head, icon, GetSquareHead(model));
  ShowFrame(head, "frame_bottom", GetHeroCardFrameSkinName(model.quality, icon.star, icon.isAwake));
}

std::string GetHeroCardFrameSkinName(int64_t quality, int64_t star, bool isAwake) {
  const ct_hero_color* frame = Table<ct_hero_color>().row(quality, star, isAwake ? 1 : 0);
  return frame ? frame->skin : "";
}

std::string GetHeroAwakeTalentColor(int64_t road) {
  static constexpr std::array<const char*, AwakeRoad::LastTalents> colors{"blue", "red", "yellow"};
  return road >= 1 && road <= std::ssize(colors) ? colors[road - 1] : "";
}

std::string GetHeroAwakeTalentIconSkin(const HeroTalentIcon& talent) {
  constexpr int64_t firstLargeTalent = 3;
  const bool isLarge = talent.level == firstLargeTalent || talent.level == AwakeRoad::MaxLevel;
  return (talent.isLearned ? GetHeroAwakeTalentColor(talent.road) : "grey") + (isLarge ? "2" : "1") +
         (talent.isSelected ? "_select" : "");
}

}  // namespace game
