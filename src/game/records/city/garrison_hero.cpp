/*
 * Links buildings with the heroes who garrison them, looking up either from the other's record,
 * and works out what the hero adds.
 */
#include "records/city/garrison_hero.h"
#include "records/city/config_building.h"
#include "records/heroes/data_hero.h"

namespace game {

bool IsGarrisonUnlocked(const ZULBuilding& building) {
  const int64_t firstLevel = GetGarrisonLevel(building.modelId);
  // A first level of 0 marks a model that takes no hero, so without the first test every level
  // would pass.
  return firstLevel > 0 && building.level >= firstLevel;
}

const Hero* FindGarrisonHero(const ZULBuilding& building) {
  const int64_t heroId = building.garrisonHero->heroId;
  // Ids of 0 or less mean nobody and are not looked up.
  return heroId > 0 ? GetHeroDataByHeroId(heroId) : nullptr;
}

std::optional<ZULBuilding> FindGarrisonedBuilding(const Hero& hero) {
  return hero.bid > 0 ? GetBuildingDataByBuildingId(hero.bid) : std::nullopt;
}

GarrisonAttrAdd GetGarrisonAttrAdd(const ZULBuilding& building) {
  const Hero* hero = FindGarrisonHero(building);
  if (!hero) return {};
  return GetGarrisonAttrAdd(
      building.modelId,
      {.star = hero->star, .awake = GetHeroIsAwakeByHeroData(*hero), .quality = building.garrisonHero->quality});
}

}  // namespace game
