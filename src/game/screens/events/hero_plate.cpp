/*
 * Fills the nodes of a hero plate from the hero's table row. A node whose name is empty is
 * skipped, so layouts with fewer nodes can share the call. With model id 0 the page keeps what it
 * showed.
 */
#include "screens/events/hero_plate.h"
#include "core/config_model_group.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "records/heroes/hero_quality.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/icons.h"
#include "tables/ct_hero.h"
#include "ui/texture_pool.h"

namespace game {

void ShowHeroPlate(const View& page, const HeroPlate& nodes, int64_t heroModelId, std::optional<int64_t> star) {
  if (heroModelId == 0) return;
  const ct_hero& model = RowOrBlank<ct_hero>(heroModelId);
  if (!nodes.portrait.empty()) page.Picture(nodes.portrait, model.portrait, CommanderTexPool);
  if (!nodes.name.empty()) page.Text(nodes.name, Local::GetCommanderName(heroModelId));
  if (!nodes.alias.empty()) page.Text(nodes.alias, Local::GetCommanderAlias(heroModelId));

  const auto skin = [&](std::string_view node, std::string_view name) {
    if (!node.empty()) page.Skin(node, name);
  };
  // A given star, even 0, replaces the model's initial one. It decides the background and, with
  // the model's quality, the card frame; the `quality` node ignores it.
  const int64_t shownStar = star.value_or(model.init_star);
  skin(nodes.nation, GetNationName(model.nation));
  skin(nodes.quality, GetHeroQualitySkinName(model.quality));
  skin(nodes.cardFrame, GetHeroCardFrameSkinName(model.quality, shownStar));
  skin(nodes.frame, GetHeroQualityBgSkinName(GetHeroQualityByStar(shownStar)));
  skin(nodes.type, fmt::format("label{}", model.type));
}

}  // namespace game
