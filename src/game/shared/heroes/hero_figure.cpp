/*
 * Shows a hero as an animated skeleton or a still portrait, along with background, nameplate,
 * stars and type tip. The drawing functions look up the model's row by id and derive skin names
 * and file paths from it. Skeletons go through one helper that keeps at most one of its own under
 * a parent, so a figure can be redrawn for another hero in place.
 */
#include "shared/heroes/hero_figure.h"
#include "core/config_model_group.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/widgets.h"
#include "records/heroes/hero_quality.h"
#include "shared/heroes/hero_icon.h"
#include "shared/tips/tips.h"
#include "tables/ct_hero.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

/// Null for a model without one.
host::engine::Node* ReplaceSkeleton(Screen& screen, host::engine::Node& parent, const ct_hero& model) {
  constexpr int64_t tag = 1000, behindItsSiblings = -1;
  // The tag finds the skeleton of the previous call. It is removed before the test for an empty
  // name, so that changing to a hero without a skeleton clears the old one too.
  if (host::engine::Node* last = parent.getChildByTag(tag)) last->removeFromParent();
  if (model.spine.empty()) return nullptr;

  const auto skeleton = MakeSkeleton(model.spine);
  screen.AddSpineTexture(model.spine + ".png");
  skeleton->setTag(tag);
  parent.addChild(skeleton, behindItsSiblings);
  // The parent holds the skeleton from here on; the plain pointer is good only until the next
  // replacement or the parent's end.
  return skeleton.get();
}

}  // namespace

std::shared_ptr<host::engine::Node> MakeSkeleton(const std::string& files, std::string_view animation) {
  constexpr double scale = 0.25;
  // The name comes without an extension: "x" loads x.json and x.atlas, and the caller above
  // registers x.png with the screen.
  const auto skeleton = host::engine::SkeletalAnimation::create(files + ".json", files + ".atlas", scale);
  skeleton->setAnimation(animation, /*loop=*/true);
  return skeleton;
}

void ShowHeroFigure(Screen& screen, const View& portrait, int64_t modelId, std::string_view picture) {
  const ct_hero& model = RowOrBlank<ct_hero>(modelId);
  // The skeleton becomes a sibling of the portrait, so the portrait's position and anchor can be
  // copied to it unchanged.
  host::engine::Node* skeleton = ReplaceSkeleton(screen, portrait.Parent().Node(), model);
  // Set on each call, so a portrait hidden for one hero reappears for the next one without a
  // skeleton.
  portrait.Show("", !skeleton);
  if (skeleton) {
    skeleton->setAnchorPoint(portrait.Node().getAnchorPoint());
    skeleton->setPosition(portrait.Node().getPosition());
  } else {
    portrait.Skin("", "light");
    portrait.Picture(picture, model.portrait, CommanderTexPool);
  }
}

void ShowHeroSkeleton(Screen& screen, const View& parent, int64_t modelId) {
  ReplaceSkeleton(screen, parent.Node(), RowOrBlank<ct_hero>(modelId));
}

void ShowHeroBackground(const View& picture, int64_t modelId, std::string_view set) {
  const std::string_view nation = GetNationName(RowOrBlank<ct_hero>(modelId).nation);
  // Folder and file share one name: the set "bg_" and the nation "x" give "bg_x/bg_x.png".
  picture.Picture("", fmt::format("{0}{1}/{0}{1}.png", set, nation), CommanderBGTexPool);
}

void ShowHeroNameplate(const View& plate, const HeroNameplate& hero) {
  const ct_hero& model = RowOrBlank<ct_hero>(hero.modelId);
  const std::string name = Local::GetCommanderName(hero.modelId);
  // Only an absent stage leaves the suffix out; stage 0 still adds "+0".
  plate.Text("name_labe", hero.stage ? fmt::format("{}+{}", name, *hero.stage) : name);
  plate.Text("descLabel", Local::GetCommanderAlias(hero.modelId));
  plate.Skin("emblem_country_anim", GetNationName(model.nation));
  plate.Skin("skill_label_anim", fmt::format("label{}", model.type));
  plate.Skin("level_label_anim", GetHeroQualitySkinName(model.quality));
  plate.Skin("quality_frame_anim", GetHeroCardFrameSkinName(model.quality, hero.star));
}

void ShowNameplateStars(const View& plate, int64_t modelId, int64_t star) {
  constexpr int64_t places = 5;
  const HeroStars stars{.star = star, .canRise = RowOrBlank<ct_hero>(modelId).up_star == 1};
  // All five places are updated, including those beyond the hero's stars, so a reused plate keeps
  // none from the hero before.
  for (int64_t place = 1; place <= places; ++place) UpdateHeroStarAnim(plate.At("stars", place), place, stars);
}

void ShowHeroTypeTips(const View& parent, int64_t modelId, Offset offsetPos) {
  const std::string key = fmt::format("loc_commander_type_{}", RowOrBlank<ct_hero>(modelId).type);
  ShowDescTips(parent, {.desc = tr(key), .bgWidth = 208, .offsetPos = offsetPos});
}

}  // namespace game
