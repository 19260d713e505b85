/*
 * Fills a troop's card with the mark of its state, the head of its first hero and its number. The
 * mark comes as a skin name, which GetTroopStateMark can supply.
 */
#include "shared/worldmap/slg_troop_card.h"
#include "core/enums.h"
#include "records/heroes/data_hero.h"
#include "shared/worldmap/slg_map_icons.h"

namespace game {

std::string_view GetTroopStateMark(std::string_view state) {
  using namespace SLGTroopState;
  if (state == garrisoning) return "defend";
  if (state == battling) return "attack";
  if (state == treating) return "hurt";
  return state == marching || state == backing ? "move" : "";
}

void DrawMainHero(const View& card, const SLGTroopRecord& troop) {
  // A troop without heroes, or whose first hero isn't found, passes on a default head.
  const Hero* hero = troop.heroId.empty() ? nullptr : GetHeroDataByHeroId(troop.heroId.front());
  SLGMarchHero head;
  if (hero) head = {.heroId = hero->heroId, .modelId = hero->modelId, .star = hero->star};
  UpdateHeroHead(card, head);
}

void DrawTroopCard(const View& card, const SLGTroopRecord& troop, std::string_view mark) {
  card.Show("state_anim", !mark.empty());
  if (!mark.empty()) card.Skin("state_anim", mark);
  DrawMainHero(card, troop);
  // Must follow DrawMainHero, because UpdateHeroHead hides this label.
  card.Show("troops_number_label", true);
  card.Text("troops_number_label", troop.troopId);
}

}  // namespace game
