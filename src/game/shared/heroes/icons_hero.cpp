// The part of shared/icons/icons.h that shows heroes.
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/heroes/data_hero_skin.h"
#include "shared/icons/icons.h"
#include "shared/players/player_icons.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_skill.h"

namespace game {
namespace {

// UpdateHeroStarAnim and ShowHeroStars both rely on this number: it is how many nodes are drawn
// and also how many stars separate one skin from the next.
constexpr int64_t starPlaces = 5;
/// Each time the places are full, the next star starts them anew in the next skin.
constexpr std::array starSkins = {"rhomb", "gold", "red", "senior"};

}  // namespace

void ShowHeroStars(const View& view, const HeroStars& stars) {
  for (int64_t slot = 1; slot <= starPlaces; ++slot) UpdateHeroStarAnim(view.At("star_anim", slot), slot, stars);
}

void UpdateHeroStarAnim(const View& place, int64_t slot, const HeroStars& stars) {
  // Star 7 gives (7 - 1) / 5 = 1, the skin "gold". The 1 is taken off so that star 5 still belongs
  // to "rhomb". Star 0 ends at tier 0, and anything above 20 stays at "senior" instead of reading
  // past the array.
  const int64_t tier = std::clamp<int64_t>((stars.star - 1) / starPlaces, 0, starSkins.size() - 1);
  // With star 7 the tier accounts for 5, so slots 1 and 2 are filled (6 and 7) and slot 3, which
  // would be 8, gets the outline.
  const bool isFilled = tier * starPlaces + slot <= stars.star;
  const char* filled = stars.isGrey ? "star_grey" : "star";
  place.Skin("", starSkins[tier]);
  place.Play("", isFilled ? filled : "star_di");
  // A hero that cannot rise shows no outlines for the stars below five that it lacks: with star 3,
  // slots 4 and 5 disappear.
  place.Show("", stars.canRise || slot <= stars.star);
}

void UpdateSkillIcon(const View& icon, const SkillIcon& skill) {
  ShowNewMark(icon, skill.isNew);
  // Id 0 stands for an empty place and is not looked up. It hides the icon just as an id without a
  // row does, and nothing further is drawn.
  const ct_hero_skill* row = skill.skillId == 0 ? nullptr : Table<ct_hero_skill>().row(skill.skillId);
  icon.Show("", row != nullptr);
  if (!row) return;
  icon.Picture("skill_icon", row->icon);
  icon.Skin("", skill.isUnlock ? "skill" : "skill_gray");
  if (skill.isUnlock) icon.Text("lv_label", tr("loc_hero_level", skill.level));
}

void UpdateHeroModelIcon(const View& view, const HeroRecord& hero, Facing facing) {
  view.Load("", GetHeroSkinAni(hero));
  // Asked after Load, because the answer depends on the layout that was just loaded. It decides
  // the animation, the skin for the left side and whether a separate turret has to be turned along
  // with the body.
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
  // Without a row for the model the stars are drawn as for a hero that cannot rise.
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  ShowHeroStars(view, {.star = hero.star, .canRise = model && model->up_star == 1});
  UpdatePlayerHeadAndFrame(view.At("hero_head"), HeadAndFrame{.headId = hero.modelId, .skin = "world_chat"});
}

}  // namespace game
