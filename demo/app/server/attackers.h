/// Who attacks in the battles of the demo, whose files have one field for all.
#pragma once
#include <optional>
#include <string>
#include <vector>
#include "records/player/data_hero_camp.h"

namespace demo {

void SetAttackers(codec::Sub<game::BattleJson>& battle, const std::vector<game::CampHeroEntry>& heroes);
/// By their camps, as a start request names them.
void SetAttackers(codec::Sub<game::BattleJson>& battle, const game::HeroFormationMap& heroes);

/// Starts that need nothing but the player's line-up as he has set it. Request and reply are a google.protobuf.Any;
/// nothing for other requests.
std::optional<std::string> ContinueBattleStart(const std::string& request, const std::string& reply);

}  // namespace demo
