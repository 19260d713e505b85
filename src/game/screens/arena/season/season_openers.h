#pragma once
#include "core/core.h"

namespace game {

/// Opens the season, or tells why it is still locked.
void OpenPvpUI(Action onDone = {});
enum class PvpReportTab { Attacks = 1, Defences = 2 };
void OpenPvpBattleReportUI(PvpReportTab tab);
/// Lists the attacks on the player's city since his last login. Does nothing during the tutorial.
void OpenPvpAttackedListUI(Action onDone = {});
/// Announces a new tier of the player, once. During the tutorial, that waits for the next call.
void OpenPvpTierChangeUI();

}  // namespace game
