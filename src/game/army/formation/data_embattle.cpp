/*
 * Creates the line-up record and fetches the formation for a mode and side from the record where
 * that mode keeps it. It also searches the arena's defence for a hero.
 */
#include "army/formation/data_embattle.h"
#include "alliance/card_war/data_corps_card.h"
#include "alliance/scuffle/data_corps_battle4.h"
#include "alliance/war/data_corps_battle.h"
#include "events/data_activity.h"
#include "modes/expedition/data_expedition.h"
#include "modes/mine/data_ore.h"
#include "player/data_hero_camp.h"

namespace game {

EmbattleStore& gEmbattleData = NewRecord<EmbattleStore>();

HeroFormationMap GetCampFormation(EmBattleType type, FormationSide side) {
  const bool attacks = side == FormationSide::Attack;
  switch (type) {
    case EmBattleType::Camp: return GetCampHeroes(side);
    case EmBattleType::CorpsBattle: return attacks ? gCorpsBattleData.attackList : gCorpsBattleData.defendList;
    case EmBattleType::Ore: return attacks ? gOreData.attackList : gOreData.defendList;
    // Against a boss only the attack has a formation; the defending side gets an empty map.
    case EmBattleType::EventBoss: return attacks ? gActivityData.bossHeroFormationList : HeroFormationMap{};
    case EmBattleType::Expedition:
      // The entry of the chosen side must be set, as it is dereferenced here.
      return attacks ? gExpeditionData.formData.soldier->hero : gExpeditionData.formData.defend->hero;
    // Defenders of the card war use their camp formation.
    case EmBattleType::CorpsCard: return attacks ? gCorpsCard.joinHeroes : GetCampHeroes(side);
    case EmBattleType::CorpsBattle4: return attacks ? gCorpsBattle4Data.attackList : gCorpsBattle4Data.defendList;
  }
  return {};
}

bool HeroIsOnHeroArenaDefend(int64_t heroId) {
  // Without the first test, a slot holding 0 would match hero 0.
  return heroId > 0 &&
         std::ranges::any_of(gEmbattleData.defendList, [=](const auto& slot) { return slot.second == heroId; });
}

}  // namespace game
