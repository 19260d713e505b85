/// What the player can do with those who write to him.
#pragma once
#include "records/social/data_chat.h"
#include "ui/view.h"

namespace game {

/// Offers what can be done with the sender of a message, beside his head.
void ShowOtherPlayerTips(const View& head, const ChatMsg& message);
/// The same with the partner of a private conversation.
void ShowPrivatePlayerTips(const View& head, const PlayerSummary& partner);

}  // namespace game
