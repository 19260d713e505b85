#pragma once
#include "core/core.h"

namespace game {

/// Opens the season, or tells why it is still locked.
void OpenPvpUI(Action onDone = {});
enum class PvpReportTab { Attacks = 1, Defences = 2 };
void OpenPvpBattleReportUI(PvpReportTab tab);
/// Neither opens while the guide runs. The first leaves `showPvpAttackedListUI` to its caller; the second opens only
/// for `pvpIsTier`, and resets it.
void OpenPvpAttackedListUI(Action onDone = {});
void OpenPvpTierChangeUI();

}  // namespace game
