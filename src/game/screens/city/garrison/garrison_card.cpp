/*
 * Fills a card with the head icon of the building's garrison hero, or gives it the "unlocked" skin
 * without one.
 */
#include "screens/city/garrison/garrison_card.h"
#include "records/city/data_building_garrison.h"
#include "records/heroes/data_hero.h"
#include "shared/heroes/hero_icon.h"

namespace game {

void ShowGarrisonHero(const View& card, const ZULBuilding& building) {
  if (const Hero* hero = FindGarrisonHero(building)) return ShowHeroHeadIcon(card, ToHeroIcon(*hero));
  card.Skin("", "unlocked");
}

}  // namespace game
