/// The hero in a building, for every screen that shows one.
#pragma once
#include "records/city/data_building.h"

namespace game {

/// Its model takes a hero, and it has the level for one.
bool IsGarrisonUnlocked(const ZULBuilding& building);
/// Null when nobody garrisons it, or the roster lacks him.
const Hero* FindGarrisonHero(const ZULBuilding& building);
/// Absent for a hero who is free, which he also is when his building is gone.
std::optional<ZULBuilding> FindGarrisonedBuilding(const Hero& hero);
/// What its hero adds as he stands now, by the quality that the building's record names. Nothing without a hero.
GarrisonAttrAdd GetGarrisonAttrAdd(const ZULBuilding& building);

}  // namespace game
