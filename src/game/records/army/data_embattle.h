/// Formations: which heroes go into which kind of battle. The hero arena's are kept here, the others in the records of
/// their features. The player sets them in window 899, which also comes before most battles. The expedition has window
/// 486 instead, and before an attack in the hero arena comes window 468.
#pragma once
#include "records/army/wounds.h"
#include "records/heroes/data_hero.h"

namespace game {

/// A line-up of the hero arena: hero by slot, 1 to 6. An empty slot has no entry.
using ArenaLineup = std::map<int64_t, int64_t>;
inline constexpr int64_t lineupSlots = 6, mostHeroesInLineup = 5;

struct EmbattleStore {
  ArenaLineup attackList;
  ArenaLineup defendList;
  bool isRequestHeroArenaFormation = false;  // the line-ups were fetched since the login
};
extern EmbattleStore& gEmbattleData;

// Formations of heroes, by kind of battle

/// The heroes of that formation, wherever its feature keeps them. Against the event boss, both sides are the same.
HeroFormationMap GetCampFormation(EmBattleType type, FormationSide side);
/// When the last hero who attacks there is well again; 0 when none is wounded.
milliseconds GetHealingEnd(EmBattleType type);
/// Whether one of the heroes who are set to attack can do so.
bool HasHeroToAttack(EmBattleType type, Wounds wounds);
/// Whether one of the heroes who are set to attack is wounded. Looks only at the camps, the alliance war and the mine
/// battle, and is false for any other kind.
bool CheckCampHeroIsWound(EmBattleType type);
/// Sets the heroes in the record of their feature. Those in the city's own camps stay: they change when the server has
/// agreed.
void SetCampFormation(EmBattleType type, FormationSide side, const HeroFormationMap& heroes);

// The city's places for heroes and troops, also those that are not built yet

struct HeroCampSlot {
  enum class State { Locked, CanBuild, InConstruction, NoHero, Ready, Wounded };
  State state = State::Locked;
  int64_t unlockLevel = 0;  // of the headquarters
  int64_t heroId = 0;
  std::optional<ZULBuilding> building;
};
/// The five hero camps in the order of their buildings' ids, with the heroes of that formation. A defender is never
/// Wounded. A camp that is being upgraded is NoHero with `heroId` 0, even if a hero is set there.
std::vector<HeroCampSlot> GetHeroCampSlots(EmBattleType type, FormationSide side);

struct EliteSlot {
  enum class State { Locked, CanBuild, InConstruction, Built };
  State state = State::Locked;
  int64_t unlockLevel = 0;  // of the headquarters
  int64_t daysLeft = 0;     // above 0: that level is reached, but the server is too young
  std::optional<ZULBuilding> building;
};
/// The building of the elite troops. One that is being upgraded is Built.
EliteSlot GetEliteSlot();

struct BarrackSlot {
  enum class State { Locked, CanBuild, InConstruction, Upgrading, Training, Idle };
  State state = State::Locked;
  int64_t unlockLevel = 0;  // of the headquarters
  std::optional<ZULBuilding> building;
};
/// The four attack barracks.
std::vector<BarrackSlot> GetBarrackSlots();

// Hero arena

/// The hero's slot; 0 for one who is not in the line-up.
int64_t GetArenaSlotOf(const ArenaLineup& lineup, int64_t heroId);
/// The power of its heroes together. One who is no longer owned adds nothing.
int64_t GetLineupFight(const ArenaLineup& lineup);
bool HeroIsOnHeroArenaDefend(int64_t heroId);
/// Whether one of the player's heroes of that model stands in it.
bool CheckIsFormationSameHero(const ArenaLineup& lineup, int64_t modelId);

/// Fetches the hero arena's line-ups.
void RequestArenaList(Action onDone = {});
/// Saves a line-up of the hero arena, and no other formation. Heroes who are no longer owned are left out. The record
/// changes when the server has taken it.
void RequestSaveFormation(ArenaLineup heroes, FormationSide side, Action onDone = {});

// Dots. What leads to window 899 from the city, the alliance war or the mine shows one when either is true.

/// A hero camp could be built, has no hero or is being upgraded, or a hero who attacks is wounded.
bool CheckEmbattleHeroRedState(EmBattleType type);
/// An attack barracks could be built, lacks troops or is still training them.
bool CheckEmbattleBarrackRedState();

}  // namespace game
