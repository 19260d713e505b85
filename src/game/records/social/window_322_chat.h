#pragma once
#include "records/social/data_chat.h"

namespace game {

using OnChatRoom = std::function<void(const ChatRoom& room)>;

struct ChatParams {
  static constexpr WindowId window = WindowId::Chat;
  static constexpr bool isOptional = true;
  ChatRoom room = {};            // a private or a migration chat without a target opens their list
  bool keepsPartner = false;     // the private tab shows what it has shown last
  bool showCorpsNotice = false;  // of the alliance's chat: the notices
  OnChatRoom callback = {};      // when the player leaves: the alliance's channel, the private one, or else the world's
};

}  // namespace game
