/// The pages of window 899.
#pragma once
#include "records/army/window_899_player_info_embattle.h"
#include "ui/window.h"

namespace game {

/// Whether the battle minds wounds, and a hero or the elite troop who would attack has one.
bool HasWoundedAttacker(const PlayerInfoEmbattleParams& battle);

/// The tabs of the hero camps, and those of the arena's line-ups.
std::shared_ptr<Screen> MakeEmbattleCampPage(WindowBase& window, const PlayerInfoEmbattleParams& battle,
                                             FormationSide side);
std::shared_ptr<Screen> MakeEmbattleArenaPage(WindowBase& window, FormationSide side);

}  // namespace game
