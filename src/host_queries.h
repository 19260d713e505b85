/// The host's questions about the player, the visited city and the icons over the buildings (host/game_queries.h).
/// Those about construction queues and stats are answered by their own features.
#pragma once

namespace game {

void InstallHostQueries();

}  // namespace game
