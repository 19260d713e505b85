#pragma once
#include "social/chat/data_chat.h"

namespace game {

using OnChatRoom = std::function<void(const ChatRoom& room)>;

struct ChatParams {
  static constexpr WindowId window = WindowId::Chat;
  static constexpr bool isOptional = true;
  ChatRoom room = {};            // a private or a migration chat without a target opens their list
  bool showCorpsNotice = false;  // of the alliance's chat: the notices
  OnChatRoom callback = {};      // when the player leaves: what was on the screen
};

std::shared_ptr<Screen> MakeChatMessagePage(WindowBase& window, const ChatRoom& room);
std::shared_ptr<Screen> MakeCorpsNoticePage(WindowBase& window);
std::shared_ptr<Screen> MakeShieldListPage(WindowBase& window);

// Lists of chats. `show` leads to the one that the player taps.
std::shared_ptr<Screen> MakePrivateListPage(WindowBase& window, OnChatRoom show);
std::shared_ptr<Screen> MakeTransferApplyPage(WindowBase& window, OnChatRoom show);    // the player's applications
std::shared_ptr<Screen> MakeTransferApprovePage(WindowBase& window, OnChatRoom show);  // those of others, to vote on

}  // namespace game
