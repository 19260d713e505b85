/// The tasks of the card war, which its HUD and that of the scuffle show.
#pragma once
#include "screens/alliance/war_task_strip.h"

namespace game {

WarTaskStrip::Source GetCardWarTaskSource(bool foldsWhenEmpty);

}  // namespace game
