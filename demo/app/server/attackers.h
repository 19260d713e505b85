/// Who attacks in the battles of the demo, whose files have one field for all.
#pragma once
#include <vector>
#include "records/player/data_hero_camp.h"

namespace demo {

void SetAttackers(codec::Sub<game::BattleJson>& battle, const std::vector<game::CampHeroEntry>& heroes);
/// By their camps, as a start request names them.
void SetAttackers(codec::Sub<game::BattleJson>& battle, const game::HeroFormationMap& heroes);

/// Those of the player who have fought, as reports show them.
std::vector<game::BattleHero> ListHeroes(const std::vector<game::FinishHeroEntry>& fought);

}  // namespace demo
