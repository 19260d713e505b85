/// Putting a hero into a camp of a formation. Each kind keeps its heroes in the record of its own feature, and has its
/// own way to save them.
#pragma once
#include "records/heroes/data_hero.h"

namespace game {

struct HeroFormation {
  EmBattleType type;
  FormationSide side;

  HeroFormationMap Heroes() const;
};

/// The city's camps change when the server has agreed. Every other formation changes at once, and goes back when the
/// server has not taken it. The screens that show it are told.
void PlaceCampHero(const HeroFormation& formation, int64_t buildingId, int64_t heroId);

/// As the server has it. What the player has changed since stays, until it is known whether the server has taken that.
void StoreFetchedFormation(const HeroFormation& formation, const HeroFormationMap& heroes);

}  // namespace game
