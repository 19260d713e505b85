/// What the HUDs of the card war's and of the scuffle's map do alike.
#pragma once
#include "ui/window.h"

namespace game {

/// The labels of the buttons "fight_log_anim" and "arraying_anim", which never have a dot here.
void SetUpWarMapButtons(const View& hud, std::string_view report, std::string_view formation);

/// To be called in OnOpen. A moment later come the chat, the resource bar in that look, and the view of the whole map.
void ArriveOnWarMap(Screen& hud, std::string barSkin);
/// Changes to the city, behind clouds. There the event opens the page that the player came from.
void LeaveWarMap(EventId onArrival);

}  // namespace game
