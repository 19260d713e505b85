#include "demo/app/server/attackers.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "demo/app/server/messages.h"
#include "protocol/module_15_battle.h"
#include "protocol/module_40_wrestle.h"
#include "protocol/module_42_alliancewar.h"
#include "protocol/module_43_mine.h"
#include "protocol/module_45_expendition.h"
#include "records/army/data_embattle.h"

namespace demo {
namespace {

using namespace game;

/// The "cast_limit" of a hero whose skill waits for an order, and of one who acts by himself.
constexpr int64_t waits = 0, actsByHimself = -1;

Json DescribeAttacker(int64_t place, const CampHeroDisplay& hero, int64_t castLimit) {
  return {{"build_id", place}, {"hero_id", hero.heroId}, {"model_id", hero.heroDataId}, {"level", hero.heroLv},
          {"hp", hero.heroHP}, {"atk", hero.heroAttack}, {"cast_limit", castLimit}};
}

/// The battle's file, if it has one, is rewritten.
void ChangeField(codec::Sub<BattleJson>& battle, const std::function<void(Json& field)>& change) {
  if (!battle || !battle->text) return;
  Json field = ParseJson(*battle->text, "a battle's field:");
  change(field);
  battle.edit().text = field.dump();
}

/// In a battle of heroes alone, where all stand in one list. The first waits for orders, the others act by themselves.
void SetOwnHeroes(codec::Sub<BattleJson>& battle, const auto& lineup) {
  constexpr int64_t ownSide = 2;
  Json heroes = Json::array();
  for (const auto& [slot, heroId] : lineup) {
    const auto hero = GetGarrisonHeroData(heroId);
    if (!hero) continue;
    Json own = DescribeAttacker(slot, *hero, heroes.empty() ? waits : actsByHimself);
    own["heroType"] = "Attacker";
    heroes.push_back({{"x", 30}, {"y", 30 + 10 * slot}, {"side_id", ownSide}, {"vars", std::move(own)}});
  }
  ChangeField(battle, [&](Json& field) {
    for (const Json& written : field["defender_heroes"]) {
      if (written["vars"]["heroType"] != "Attacker") heroes.push_back(written);
    }
    field["defender_heroes"] = heroes;
  });
}

/// Where nothing else is said, those of the camps attack: in the season, a trial, the mine and the alliance war.
template <class Request> auto Continue(Deeds&, const Request&, typename Request::Reply reply) {
  SetAttackers(reply.battleJson, GetAttackHeroList());
  return reply;
}

Protocol4304Reply Continue(Deeds& deeds, const Protocol4304& request, Protocol4304Reply reply) {
  deeds.mineAttack = request;
  SetAttackers(reply.battle.edit().battleJson, GetAttackHeroList());
  return reply;
}

Protocol4009Reply Continue(Deeds&, const Protocol4009&, Protocol4009Reply reply) {
  SetOwnHeroes(reply.battleJson, gEmbattleData.attackList);
  return reply;
}

/// Heroes alone fight in the levels of the first land, and the player defends himself in the third.
Protocol4502Reply Continue(Deeds& deeds, const Protocol4502& request, Protocol4502Reply reply) {
  deeds.expedition = request;
  constexpr int64_t levelsPerLand = 100, ofHeroes = 1, ofTroops = 2;
  const int64_t land = request.cfgId / levelsPerLand;
  if (land == ofHeroes) SetOwnHeroes(reply.battleJson, request.form->hero);
  if (land == ofTroops) SetAttackers(reply.battleJson, request.form->soldier->hero);
  return reply;
}

}  // namespace

void SetAttackers(codec::Sub<BattleJson>& battle, const std::vector<CampHeroEntry>& heroes) {
  Json attackers = Json::array();
  for (const auto& [camp, hero] : heroes) attackers.push_back({{"vars", DescribeAttacker(camp, hero, waits)}});
  ChangeField(battle, [&](Json& field) { field["attacker_heroes"] = attackers; });
}

void SetAttackers(codec::Sub<BattleJson>& battle, const HeroFormationMap& heroes) {
  std::vector<CampHeroEntry> attackers;
  for (const auto& [camp, heroId] : heroes) {
    if (const auto hero = GetGarrisonHeroData(heroId)) attackers.push_back({camp, *hero});
  }
  SetAttackers(battle, attackers);
}

std::vector<BattleHero> ListHeroes(const std::vector<FinishHeroEntry>& fought) {
  std::vector<BattleHero> heroes;
  for (const FinishHeroEntry& entry : fought) {
    if (const Hero* hero = GetHeroDataByHeroId(entry.heroId))
      heroes.push_back({.modelId = hero->modelId, .level = hero->level, .star = hero->star});
  }
  return heroes;
}

std::optional<std::string> ContinueBattleStart(Deeds& deeds, const std::string& request, const std::string& reply) {
  return ContinueOneOf<Protocol1506, Protocol1511, Protocol4009, Protocol4210, Protocol4304, Protocol4502>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

}  // namespace demo
