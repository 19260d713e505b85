/// The parts of the main HUD, each in a file of its own. The host opens the window with the city and the world maps.
#pragma once
#include "shared/hud/hud_part.h"

namespace game {

/// The buttons that the tutorial and the tasks name, and which the window hides and points at for them.
namespace HudButton {
inline constexpr const char* Build = "build_anim";
inline constexpr const char* Heroes = "herosAnim";
inline constexpr const char* Recruit = "recruit_anim";
inline constexpr const char* Bag = "cangkuAnim";
inline constexpr const char* Alliance = "corpsAnim";
inline constexpr const char* Stages = "map_anim";  // the world map of computer opponents
}  // namespace HudButton

/// The bag, the heroes and their recruitment.
std::shared_ptr<HudPart> MakeHudBelongings(WindowBase& hud);
/// Building, the queues, the way to the computer opponents, and the switch for the heroes on their camps.
std::shared_ptr<HudPart> MakeHudCity(WindowBase& hud);
/// The alliance's button, and the fast keys for what waits there.
std::shared_ptr<HudPart> MakeHudAlliance(WindowBase& hud);
std::shared_ptr<HudPart> MakeHudCompetition(WindowBase& hud);
/// The icons of the timed events and offers.
std::shared_ptr<HudPart> MakeHudActivityBar(WindowBase& hud);
std::shared_ptr<HudPart> MakeHudMarquee(WindowBase& hud);
/// The way onto the shared world map and back, and the buttons that belong there.
std::shared_ptr<HudPart> MakeHudMapControls(WindowBase& hud);
std::shared_ptr<HudPart> MakeHudMarchStrip(WindowBase& hud);
/// The server's time and what is due by it.
std::shared_ptr<HudPart> MakeHudClock(WindowBase& hud);

// These draw nothing.
/// Offers the way out of the tutorial to a player who is stuck in it.
std::shared_ptr<HudPart> MakeHudSkipGuide(WindowBase& hud);
/// Opens the window again from which the player has left for another scene.
std::shared_ptr<HudPart> MakeHudReturns(WindowBase& hud);

}  // namespace game
