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

/// A formation that the server keeps changes when it has agreed, any other at once. The screens that show it are told.
void PlaceCampHero(const HeroFormation& formation, int64_t buildingId, int64_t heroId);

}  // namespace game
