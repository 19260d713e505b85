#include "demo/app/server/attackers.h"
#include "demo/app/server/messages.h"

namespace demo {

using namespace game;

void SetAttackers(codec::Sub<BattleJson>& battle, const std::vector<CampHeroEntry>& heroes) {
  if (!battle || !battle->text) return;
  Json attackers = Json::array();
  for (const auto& [camp, hero] : heroes) {
    attackers.push_back({{"vars",
                          {{"build_id", camp},
                           {"hero_id", hero.heroId},
                           {"model_id", hero.heroDataId},
                           {"level", hero.heroLv},
                           {"hp", hero.heroHP},
                           {"atk", hero.heroAttack},
                           {"cast_limit", 0}}}});
  }
  Json field = ParseJson(*battle->text, "a battle's field:");
  field["attacker_heroes"] = std::move(attackers);
  battle.edit().text = field.dump();
}

void SetAttackers(codec::Sub<BattleJson>& battle, const HeroFormationMap& heroes) {
  std::vector<CampHeroEntry> attackers;
  for (const auto& [camp, heroId] : heroes) {
    if (const auto hero = GetGarrisonHeroData(heroId)) attackers.push_back({camp, *hero});
  }
  SetAttackers(battle, attackers);
}

}  // namespace demo
