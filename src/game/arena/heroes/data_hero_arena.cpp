/*
 * Creates the hero arena's record and binds the global reference.
 */
#include "arena/heroes/data_hero_arena.h"

namespace game {

HeroArenaStore& gHeroArenaData = NewRecord<HeroArenaStore>();

}  // namespace game
