#pragma once
#include "core/core.h"

namespace game {

/// Opens the season, or tells why it is still locked.
void OpenPvpUI(Action onDone = {});
enum class PvpReportTab { Attacks = 1, Defences = 2 };
void OpenPvpBattleReportUI(PvpReportTab tab);
/// While the guide runs, these two do nothing and their notices stay. That of the first is cleared by its caller.
void OpenPvpAttackedListUI(Action onDone = {});
void OpenPvpTierChangeUI();

}  // namespace game
