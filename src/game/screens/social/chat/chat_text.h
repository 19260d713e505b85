/// How the chat window and the HUD's preview word what stands in a chat.
#pragma once
#include "records/social/data_chat.h"

namespace game {

/// What the bubble of a message says, with its translation below; "" for a line of the game itself.
std::string GetChatBubbleText(const ChatMsg& message);
/// What the game itself tells the alliance.
std::string GetChatSystemText(const ChatSystemLine& line);
/// The name of a shared piece in the colour of its quality; "" for one that the tables lack.
std::string GetChatEquipName(const EquipRecord& equip);
/// The time of day, with the date for all but today.
std::string GetSendTimeStr(milliseconds sendTime);

}  // namespace game
