/*
 * Writes a hero onto the nodes of a view: picture, frame, level and stars, and likewise draws
 * skill icons, figures and health bars. The card and head functions look up the model row by the
 * icon's model id and then share the helpers for portrait, frame and stars. Nothing is kept
 * between calls, so what a view shows depends on the last call that wrote to it, and a few later
 * steps override what an earlier helper set.
 */
#include "shared/heroes/hero_icon.h"
#include <fmt/core.h>
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/heroes/data_hero.h"
#include "records/heroes/data_hero_skin.h"
#include "records/heroes/hero_quality.h"
#include "shared/icons/icons.h"
#include "shared/players/player_icons.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_color.h"
#include "tables/ct_hero_skill.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

// Also the size of a tier in UpdateHeroStarAnim: star 6 is the first one in the second skin.
constexpr int64_t starPlaces = 5;
/// Each time the places are full, the next star starts them anew in the next skin.
constexpr std::array starSkins = {"rhomb", "gold", "red", "senior"};

/// "" for a hero whom the tables lack, as the client then has no picture of him either.
std::string GetSquareHead(const ct_hero& model) {
  return model.hero_id ? fmt::format("hero_head_icon_square/{}.png", model.hero_id) : "";
}
// Tests whether a level was given, not its value: without one the label is emptied, while level 0
// is still written.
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

// Grey wins over the table, so the frame of a grey icon tells nothing of quality, star or
// awakening.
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
  // Grey is an animation here; the skin set next still follows the quality.
  card.Play("level_label_anim", icon.isGrey ? "grey" : "idle");
  card.Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
  card.Text("lv_label", GetLevelText(icon));
  ShowStars(card, model, icon);
}

}  // namespace

// Fields that are not named here, such as isGrey and animName, keep their defaults; a caller that
// wants them sets them on the result.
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
  // A stage that is present but 0 still gives "+0"; without a stage the name stands alone.
  card.Text("name_label", icon.stage ? fmt::format("{} +{}", name, *icon.stage) : name);
  // Hidden on each call, so a caller that wants the lock must show it afterwards.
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
  // Replaces the root skin that ShowPortrait has just set, so it has to come after it.
  if (icon.isGrey) head.Skin("", "ordinary_unlocked");
  ShowFrame(head, "frame_bottom", GetFrameSkin(model, icon));
  if (head.Has("level_label_anim")) head.Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
  head.Text("number_label", GetLevelText(icon));
  ShowStars(head, model, icon);
  if (head.Has("reduce_anim")) head.Show("reduce_anim", false);
}

// Draws neither level nor stars, and asks for the frame skin directly, so isGrey changes nothing
// here.
void ShowHeroSimpleHeadIcon(const View& head, const HeroIcon& icon) {
  const ct_hero& model = RowOrBlank<ct_hero>(icon.heroModelId);
  ShowPortrait(head, icon, GetSquareHead(model));
  ShowFrame(head, "frame_bottom", GetHeroCardFrameSkinName(model.quality, icon.star, icon.isAwake));
}

// The row is found by quality, star and awakening as 0 or 1. A combination without a row gives an
// empty skin name.
std::string GetHeroCardFrameSkinName(int64_t quality, int64_t star, bool isAwake) {
  const ct_hero_color* frame = Table<ct_hero_color>().row(quality, star, isAwake ? 1 : 0);
  return frame ? frame->skin : "";
}

void ShowHeroStars(const View& view, const HeroStars& stars) {
  for (int64_t slot = 1; slot <= starPlaces; ++slot) UpdateHeroStarAnim(view.At("star_anim", slot), slot, stars);
}

// Star 7 gives tier (7 - 1) / 5 = 1, the gold skin; slots 1 and 2 are filled, as 5 + 2 <= 7, and
// slots 3 to 5 are empty. Star 5 is still tier 0 with five filled. Star 0 fills none, and beyond
// star 20 the clamp keeps the last skin with five filled.
void UpdateHeroStarAnim(const View& place, int64_t slot, const HeroStars& stars) {
  const int64_t tier = std::clamp<int64_t>((stars.star - 1) / starPlaces, 0, starSkins.size() - 1);
  const bool isFilled = tier * starPlaces + slot <= stars.star;
  const char* filled = stars.isGrey ? "star_grey" : "star";
  place.Skin("", starSkins[tier]);
  place.Play("", isFilled ? filled : "star_di");
  // A hero that can rise shows its empty places too; otherwise star 3 shows three places and hides
  // the other two.
  place.Show("", stars.canRise || slot <= stars.star);
}

void UpdateSkillIcon(const View& icon, const SkillIcon& skill) {
  ShowNewMark(icon, skill.isNew);
  // Id 0 stands for no skill and skips the lookup; it hides the icon just as an id without a row
  // does.
  const ct_hero_skill* row = skill.skillId == 0 ? nullptr : Table<ct_hero_skill>().row(skill.skillId);
  icon.Show("", row != nullptr);
  if (!row) return;
  icon.Picture("skill_icon", row->icon);
  icon.Skin("", skill.isUnlock ? "skill" : "skill_gray");
  if (skill.isUnlock) icon.Text("lv_label", tr("loc_hero_level", skill.level));
}

void UpdateHeroModelIcon(const View& view, const HeroRecord& hero, Facing facing) {
  const std::string figure = GetHeroSkinAni(hero);
  view.Load("", figure);
  if (figure.empty()) return;  // the tables lack what he wears
  // Asked of the figure just loaded, so Load must come first. Figures with "aim" use other skin
  // names for the lower left: F4 instead of F8. F0 serves both kinds.
  const bool canAim = view.Node().sharedData().hasAnimationNamed("aim");
  const char* leftBottom = canAim ? "F4" : "F8";
  const char* direction = facing == Facing::RightTop ? "F0" : leftBottom;
  view.Play("", canAim ? "aim" : "idle");
  view.Skin("body", direction);
  if (!canAim && view.Has("turret")) view.Skin("turret", direction);
}

void UpdateHeroHpBar(const View& view, const HeroRecord& hero, std::string_view animation) {
  view.Play("", animation);
  view.Skin("", "green");
  view.Node("hpbar_hero_hud").setContentSize(58, 10);
  view.Text("name_label", fmt::format("{}+{}", Local::GetCommanderName(hero.modelId), hero.stage));
  view.Text("hero_head/lv_label", tr("loc_hero_level", hero.level));
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  // Without a model row canRise is false, so just the earned stars are shown.
  ShowHeroStars(view, {.star = hero.star, .canRise = model && model->up_star == 1});
  UpdatePlayerHeadAndFrame(view.At("hero_head"), HeadAndFrame{.headId = hero.modelId, .skin = "world_chat"});
}

// Roads count from 1: road 2 gives "red". A road outside the list gives an empty string.
std::string GetHeroAwakeTalentColor(int64_t road) {
  static constexpr std::array<const char*, AwakeRoad::LastTalents> colors{"blue", "red", "yellow"};
  return road >= 1 && road <= std::ssize(colors) ? colors[road - 1] : "";
}

// Joins colour, size and selection: a learned, selected talent of level 3 on road 1 gives
// "blue2_select", an unlearned one of level 1 that is not selected gives "grey1" unless that is
// the last level.
std::string GetHeroAwakeTalentIconSkin(const HeroTalentIcon& talent) {
  constexpr int64_t firstLargeTalent = 3;
  const bool isLarge = talent.level == firstLargeTalent || talent.level == AwakeRoad::MaxLevel;
  return (talent.isLearned ? GetHeroAwakeTalentColor(talent.road) : "grey") + (isLarge ? "2" : "1") +
         (talent.isSelected ? "_select" : "");
}

}  // namespace game
