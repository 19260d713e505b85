#pragma once
#include "core/core.h"

namespace game {

/// Opens the arena as it was last fetched, and the choice of a rival if the player fights on.
void OpenHeroArenaWindow(bool isContinueChallenge = false);
/// Fetches the arena and opens it.
void RequestOpenHeroArenaWindow(Action onDone = {});
/// Sells tickets.
void OpenBuyChallengeWindow();

}  // namespace game
