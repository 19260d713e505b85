#include "shared/worldmap/slg_troop_card.h"
#include "core/enums.h"
#include "core/tables.h"
#include "records/heroes/data_hero.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

/// A row is used again, so it must not keep the head of the troop before.
void DrawMainHero(const View& card, const SLGTroopRecord& troop) {
  const Hero* hero = troop.heroId.empty() ? nullptr : GetHeroDataByHeroId(troop.heroId.front());
  const bool isKnown = hero && Table<ct_hero>().row(hero->modelId);
  for (const char* node : {"head_card_icon", "frame_bottom", "quality_frame_anim"}) card.Show(node, isKnown);
  if (isKnown) UpdateHeroHead(card, {.heroId = hero->heroId, .modelId = hero->modelId, .star = hero->star});
}

}  // namespace

std::string_view GetTroopStateMark(std::string_view state) {
  using namespace SLGTroopState;
  if (state == garrisoning) return "defend";
  if (state == battling) return "attack";
  if (state == treating) return "hurt";
  return state == marching || state == backing ? "move" : "";
}

void DrawTroopCard(const View& card, const SLGTroopRecord& troop, std::string_view mark) {
  card.Show("state_anim", !mark.empty());
  if (!mark.empty()) card.Skin("state_anim", mark);
  DrawMainHero(card, troop);
  card.Show("troops_number_label", true);
  card.Text("troops_number_label", troop.troopId);
}

}  // namespace game
