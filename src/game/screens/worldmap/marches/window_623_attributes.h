/// A troop's attributes in the formation window, and the tips that tell where they come from.
#pragma once
#include "protocol/module_60_slg.h"
#include "ui/view.h"

namespace game {

/// The values are the ids of their buttons.
enum class SLGTroopAttribute { Hp = 1, Attack, Shield, Power, Speed };

void DrawSLGTroopAttributes(const View& window, const SLGTroopProps& props);
/// Power has no tip.
void ShowSLGTroopAttributeTip(const View& button, SLGTroopAttribute attribute, const SLGTroopProps& props);

}  // namespace game
