/// The hero camps of the city. Each holds one hero who attacks and one who defends.
#pragma once
#include "core/enums.h"
#include "host/types.h"
#include "protocol/common.h"
#include "records/heroes/data_hero.h"

namespace game {

/// A camp as it stands in the city, also before the server has confirmed it.
struct CampData {
  int64_t baseIndex;  // its place among the camps, from 1
  int64_t buildId;    // 0 or below until it is confirmed
  int64_t state;      // BUILDING_STATE
};
struct HeroCampStore {
  std::map<int64_t, CampRecord> garrisonListCache;  // by building: who stands in it
};
extern HeroCampStore& gHeroCampData;

/// The camps as they stand in the city at this moment: the host ends their construction and upgrades without a message.
std::vector<CampData> GetCamps();

/// A hero as the host's city and the formation screens show him. `hpPercent` is 1 for a healthy one; for a wounded one
/// it is his wound's `remain`, in percent. `heroBaseIndex` is 1 until a screen sets it to the place of a defender's
/// camp.
using CampHeroDisplay = host::CampHero;
/// Any hero of the player, in a camp or not, as he is now: it is worked out at each call. Nothing for 0, for a hero
/// that the player does not own and for one whose model the tables lack.
std::optional<CampHeroDisplay> GetGarrisonHeroData(int64_t heroId);

// Who stands where

/// Every camp, with 0 for an empty place.
HeroFormationMap GetCampHeroes(FormationSide side);

enum class CampRole { None = 1, Attack = 2, Defense = 3, Both = 4 };
/// What the hero does in the camps.
CampRole CheckHeroIsGarrisonInCamp(int64_t heroId);

struct CampHeroEntry {
  int64_t buildId;
  CampHeroDisplay hero;  // empty for a hero that the player does not own
};
/// The heroes who attack, and those who defend, by building. Camps without one are left out.
std::vector<CampHeroEntry> GetAttackHeroList();
std::vector<CampHeroEntry> GetGarrisonDefenseList();

/// 2 for a camp without a defender, otherwise 0, as the host marks it.
int64_t CheckHeroCampGarrisonState(int64_t buildingId);
struct FreeCamp {
  bool isFree = false;    // some camp has nobody who attacks
  int64_t objectId = -1;  // its building in the city; -1 when that is not there
};
/// Looks for a camp without an attacker. Finds none outside the city.
FreeCamp CheckGarrisonAttackIsFree();

// Changes. The host and the open windows are told.

/// Puts the hero into the camp; 0 empties the place.
void RequestSaveCampFormation(int64_t buildingId, FormationSide side, int64_t heroId);
/// Takes a hero who leaves the roster out of the camps and out of all formations that are made of camps.
void RemoveGarrisonHero(int64_t heroId);
/// Lets the host ask for them again. To be called after any change to a hero, as he may be one of them.
void TellHostOfCampHeroes();
/// After camps were built: gives each a record of who stands in it.
void UpdateAllHeroCampList();
/// Replaces who stands in the camps with what the server's summary says. Tells nobody.
void UpdateCampRecords(const std::vector<CampRecord>& camps);

}  // namespace game
