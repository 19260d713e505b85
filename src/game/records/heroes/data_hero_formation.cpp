/*
 * Swaps one hero into a formation and saves the result by the route that its battle type asks for.
 * PlaceCampHero reads the current heroes, edits its own map and then either sends the whole map to
 * the server, stores it locally and pushes an event, or requests a save of that single camp.
 */
#include "records/heroes/data_hero_formation.h"
#include "core/events.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/army/data_embattle.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"

namespace game {

HeroFormationMap HeroFormation::Heroes() const { return GetCampFormation(type, side); }

void PlaceCampHero(const HeroFormation& formation, int64_t buildingId, int64_t heroId) {
  const auto [type, side] = formation;
  HeroFormationMap heroes = formation.Heroes();
  // Heroes() returns by value, so the stored formation stays as it was until one of the branches
  // below saves this map.
  heroes[buildingId] = heroId;

  switch (type) {
    case EmBattleType::Camp: break;
    case EmBattleType::CorpsBattle:
      return RequestSaveCorpsBattleFormation(
          heroes, side, [] { PushEvent(EVENT_TYPE::e_event_type_corps_battle_red_point_refresh); });
    case EmBattleType::Ore:
      return RequestSaveOreBattleFormation(heroes, side,
                                           [] { PushEvent(EVENT_TYPE::e_event_type_ore_red_point_refresh); });
    case EmBattleType::EventBoss:
      SetCampFormation(type, side, heroes);
      return PushEvent(EVENT_TYPE::e_event_type_boss_hero_refresh);
    case EmBattleType::Expedition:
      SetCampFormation(type, side, heroes);
      return PushEvent(EVENT_TYPE::e_event_type_expedition_hero_formation_refresh);
    case EmBattleType::CorpsCard:
      if (side == FormationSide::Defend) break;  // the city's defenders are those of the card war, too
      SetCampFormation(type, side, heroes);
      return PushEvent(EVENT_TYPE::e_event_type_corps_card_update_hero);
    case EmBattleType::CorpsBattle4: return SaveScuffleFormation(heroes, side);
  }
  // Reached by the breaks above: Camp, and the defending side of CorpsCard. This request carries
  // one hero, not the edited map.
  RequestSaveCampFormation(buildingId, side, heroId);
}

}  // namespace game
