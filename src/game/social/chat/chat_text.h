/// How the chat window and the HUD's preview word what stands in a chat.
#pragma once
#include "social/chat/data_chat.h"

namespace game {

/// What the game itself tells the alliance.
std::string GetChatSystemText(const ChatSystemLine& line);
/// The name of a shared piece in the colour of its quality.
std::string GetChatEquipName(const EquipRecord& equip);
/// The time of day, with the date for all but today.
std::string GetSendTimeStr(milliseconds sendTime);

}  // namespace game
