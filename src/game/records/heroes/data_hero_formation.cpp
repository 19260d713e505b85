#include "records/heroes/data_hero_formation.h"
#include "core/events.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/army/data_embattle.h"
#include "records/events/data_activity.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"

namespace game {

HeroFormationMap HeroFormation::Heroes() const {
  return GetCampFormation(type, type == EmBattleType::EventBoss ? FormationSide::Attack : side);
}

void PlaceCampHero(const HeroFormation& formation, int64_t buildingId, int64_t heroId) {
  using enum EVENT_TYPE;
  const FormationSide side = formation.side;
  const bool attacks = side == FormationSide::Attack;
  HeroFormationMap heroes = formation.Heroes();
  heroes[buildingId] = heroId;

  switch (formation.type) {
    case EmBattleType::Camp: break;
    case EmBattleType::CorpsBattle:
      (attacks ? gCorpsBattleData.attackList : gCorpsBattleData.defendList) = heroes;
      return RequestSaveCorpsBattleFormation(heroes, side,
                                             [] { PushEvent(e_event_type_corps_battle_red_point_refresh); });
    case EmBattleType::Ore:
      (attacks ? gOreData.attackList : gOreData.defendList) = heroes;
      return RequestSaveOreBattleFormation(heroes, side, [] { PushEvent(e_event_type_ore_red_point_refresh); });
    case EmBattleType::EventBoss:
      gActivityData.bossHeroFormationList = heroes;
      return PushEvent(e_event_type_boss_hero_refresh);
    case EmBattleType::Expedition:
      (attacks ? gExpeditionData.formData.soldier.edit().hero : gExpeditionData.formData.defend.edit().hero) = heroes;
      return PushEvent(e_event_type_expedition_hero_formaiton_refresh);
    case EmBattleType::CorpsCard:
      if (!attacks) break;  // the city's defenders are those of the card war, too
      gCorpsCard.joinHeroes = heroes;
      return PushEvent(e_event_type_corps_card_update_hero);
    case EmBattleType::CorpsBattle4:
      SaveScuffleFormation(heroes, side);
      return PushEvent(e_event_type_corps_card_update_hero);
  }
  RequestSaveCampFormation(buildingId, side, heroId);
}

}  // namespace game
