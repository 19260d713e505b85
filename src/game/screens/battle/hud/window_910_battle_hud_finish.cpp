// What window 910 tells the server about its battle, and who is told the end.
#include <cmath>
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/battle/data_battle_finish.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "screens/alliance/windows_war_result.h"
#include "screens/battle/hud/window_910_battle_hud.h"
#include "screens/battle/results/window_911_battle_result.h"
#include "screens/battle/results/window_915_boss_battle_result.h"

namespace game {
namespace {

// Rounds up so that a survivor is never reported as dead: 0.3 becomes 1, and only 0 stays 0.
int64_t ToWholeHp(double hp) { return ToWhole(std::ceil(hp)); }

// Lists only heroes who were brought onto the field. Slots there count from 1, the configuration
// from 0: if slots 1 and 3 are on the field, the result holds heroes[0] and heroes[2].
std::vector<FinishHeroEntry> ListHeroes(const std::vector<BattleEntityConfig>& heroes,
                                        const host::BattleWorld::Entities& onField,
                                        const std::map<int64_t, double>& reportedHp) {
  std::vector<FinishHeroEntry> entries;
  for (int64_t slot = 1; slot <= std::ssize(heroes); ++slot) {
    if (!onField.contains(slot)) continue;
    const BattleEntityVars& hero = *heroes[slot - 1].vars;
    // Without a report he has lost nothing, so his starting hit points stand in. A dead hero does
    // have an entry, with 0, and must not be mistaken for a missing one; hence the pointer.
    const double* hp = FindOrNull(reportedHp, hero.build_id);
    entries.push_back({.buildingId = hero.build_id,
                       .heroId = hero.hero_id,
                       .hp = ToWholeHp(hero.hp),
                       .currHp = ToWholeHp(hp ? *hp : hero.hp)});
  }
  return entries;
}

// The loss is derived from the survivors: of 10 who fought with 3 alive, 7 are lost.
FinishEliteEntry ToEliteEntry(const BattleEntityVars& elite, int64_t alive) {
  return {.modelId = elite.model_id, .level = elite.level, .fightCount = elite.num, .lostCount = elite.num - alive};
}

// Goes over the configuration, not the field, so a squad that was never deployed is listed too,
// with no losses. An elite squad goes into its own single entry instead of the list of troops, and
// that entry is present but empty if there is none.
void AddOwnSquads(BattleFinishRecord& record, const BattleInitConfig& config, const BattleCourse& course) {
  record.mineElite = FinishEliteEntry{};
  for (const BattleEntityConfig& entry : config.attacker_squads) {
    const BattleEntityVars& squad = *entry.vars;
    const int64_t* reported = FindOrNull(course.squadAliveNum, squad.build_id);
    const int64_t alive = reported ? *reported : squad.num;
    if (squad.is_elite == 1) {
      record.mineElite = ToEliteEntry(squad, alive);
    } else {
      record.mineTroops.push_back({.buildingId = squad.build_id,
                                   .ctId = squad.model_id,
                                   .level = squad.level,
                                   .fightCount = squad.num,
                                   .deadCount = squad.num - alive});
    }
  }
}

std::vector<FinishBuildingEntry> ListBuildings(GameBattle& battle) {
  const host::BattleWorld& world = battle.GetWorld();
  std::vector<FinishBuildingEntry> entries;
  for (const BattleEntityConfig& building : battle.initConfig.buildings) {
    // A building without an entity is left out of the list, while one whose entity is no longer
    // valid is listed with 0 hit points. The world is asked for hit points only while the entity
    // is valid.
    const host::BattleEntity* entity = battle.GetBuildingEntity(building.vars->build_id);
    if (!entity) continue;
    const bool stands = world.isEntityValid(entity);
    const double hp = stands ? AskAbout(world, "get_entity_hp", "target", *entity).getVarFloat("__return__") : 0;
    entries.push_back({.buildingId = building.vars->build_id,
                       .modelId = building.vars->model_id,
                       .isCalcable = true,
                       .currentHp = ToWholeHp(hp)});
  }
  return entries;
}

/// An elite troop is lost with the building that it guards.
int64_t CountGuards(GameBattle& battle, const BattleEntityVars& elite) {
  const host::BattleWorld& world = battle.GetWorld();
  const host::BattleEntity *building = battle.GetBuildingEntity(elite.build_id),
                           *squad = battle.GetEliteEntity(elite.build_id);
  // Comes before the question about the squad, so guards who never came out are lost as well once
  // their building has fallen. With the building standing, 8 guards who have not come out count as
  // 8, and otherwise the living units are counted.
  if (building && !world.isEntityValid(building)) return 0;
  if (!squad) return elite.num;  // it has not come out yet
  if (!world.isEntityValid(squad)) return 0;
  return std::ssize(AskAbout(world, "get_squad_units", "squad", *squad).getVarTargetArray("__return__"));
}

/// The defenders of the scuffle keep their wounds, so the server is told of them.
void FinishScuffle(GameBattle& battle, const BattleCourse& course, BattleFinishRecord record) {
  // Reached from both the PvE and the PvP finish. The player's side and the buildings are in the
  // record already; here the defending heroes and their elite troop are added. The callback copies
  // the stars, because it may run after the course is gone.
  const BattleInitConfig& config = battle.initConfig;
  record.enemyHeroes = ListHeroes(config.defender_heroes, battle.GetWorld().GetGuardHeroes(), course.defHeroHp);
  record.enemyElite = FinishEliteEntry{};
  for (const BattleEntityConfig& squad : config.defender_elites) {
    if (squad.vars->is_elite == 1) record.enemyElite = ToEliteEntry(*squad.vars, CountGuards(battle, *squad.vars));
  }
  RequestCorps4BattleOver(record, [stars = course.starNum] { OpenWindow(CorpsCard4BattleResultParams{stars}); });
}

// Holds a copy of the parameters, so the window can be opened when the answer arrives, long after
// FinishBattle has returned.
template <WindowParams Params> Action Opens(const Params& params) {
  return [params] { OpenWindow(params); };
}

Action OpensCommonResult(const BattleCourse& course) {
  return Opens(BattleResultParams{course.kind, course.starNum, course.buildDestroyRate});
}

// The scuffle is sorted out first because it has a request of its own. Boss battles share the
// request of the other PvE battles, but send the total score as damage and open a different
// window.
void FinishPve(GameBattle& battle, const BattleCourse& course, BattleFinishRecord record) {
  record.isAlerReport = true;
  if (course.kind.battleType == BattlePveType::corps4Battle) return FinishScuffle(battle, course, record);
  if (!course.kind.IsAgainstBoss()) return RequestPveBattleFinish(record, OpensCommonResult(course));
  record.damage = course.totalScore;
  RequestPveBattleFinish(record, Opens(BossBattleResultParams{course.kind.battleType, course.totalScore}));
}

void FinishPvp(GameBattle& battle, const BattleCourse& course, BattleFinishRecord record) {
  using namespace BattlePvpType;
  const int64_t stars = course.starNum;
  const double rate = course.buildDestroyRate;
  record.report = true;
  record.destroy = course.DestroyedPercent();
  // The type picks both the request and the result window. BeatSelf sends nothing but the stars,
  // so the rest of the record does not matter there. Types without a case go out as an ordinary
  // PvP battle.
  switch (course.kind.battleType) {
    case BeatSelf: return RequestBeatSelfBattleFinish(stars, OpensCommonResult(course));
    case CorpsWar: return RequestCorpsWarPvpBattleFinish(record, Opens(CorpsBattleResultParams{stars, rate}));
    case Ore: return RequestOrePvpBattleFinish(record, OpensCommonResult(course));
    case Expedition_Soldier:
    case Expedition_Defend: return RequestExpeditionBattleFinish(record, OpensCommonResult(course));
    case CorpsCard: return RequestCorpsCardBattleFinish(record, Opens(CorpsCardBattleResultParams{stars, rate}));
    case Corps4Battle: return FinishScuffle(battle, course, record);
    default: return RequestPvpBattleFinish(record, OpensCommonResult(course));
  }
}

}  // namespace

// Leaves out the outcome and the stars, which FinishBattle fills in, so it can also describe a
// battle that is still going on. It reads entities from the world and therefore needs the battle
// to be alive.
BattleFinishRecord GetBattleRecord(GameBattle& battle, const BattleCourse& course) {
  BattleFinishRecord record;
  record.mineHeroes = ListHeroes(battle.initConfig.attacker_heroes, battle.GetWorld().GetDeployHeroes(), course.heroHp);
  AddOwnSquads(record, battle.initConfig, course);
  record.enemyBuildings = ListBuildings(battle);
  return record;
}

// Takes the snapshot first, adds result and stars, and then hands it to the finish of the mode,
// which completes it with its own fields and sends it.
void FinishBattle(GameBattle& battle, const BattleCourse& course, bool isWin) {
  BattleFinishRecord record = GetBattleRecord(battle, course);
  record.battleResult = isWin;
  record.battleStar = course.starNum;
  (course.kind.battleMode == BattleMode::PVP ? FinishPvp : FinishPve)(battle, course, std::move(record));
}

}  // namespace game
