/// What the player can do from a chat.
#pragma once
#include "records/social/data_chat.h"
#include "ui/view.h"

namespace game {

/// Offers what can be done with the sender of a message, beside his head.
void ShowOtherPlayerTips(const View& head, const ChatMsg& message);
/// The same with the partner of a private conversation.
void ShowPrivatePlayerTips(const View& head, const PlayerSummary& partner);

/// Follows a message to the rally that it calls to, or tells why that cannot be. `onLeave` runs before another screen
/// opens.
void GoToRally(int64_t rallyId, Action onLeave);

}  // namespace game
