#pragma once
#include "records/social/data_chat.h"
#include "ui/window.h"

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

/// What a list of chats asks of the window.
struct ChatListLinks {
  /// Leads to the chat that the player has tapped. That of a migration is named after its applicant.
  std::function<void(const ChatRoom& room, const std::string& applicant)> show;
  /// The list has lost an entry, and with the last one its tab.
  Action onShrunk;
};

std::shared_ptr<Screen> MakeChatMessagePage(WindowBase& window, const ChatRoom& room);
std::shared_ptr<Screen> MakeShieldListPage(WindowBase& window);
std::shared_ptr<Screen> MakePrivateListPage(WindowBase& window, ChatListLinks links);
std::shared_ptr<Screen> MakeTransferApplyPage(WindowBase& window, ChatListLinks links);    // the player's applications
std::shared_ptr<Screen> MakeTransferApprovePage(WindowBase& window, ChatListLinks links);  // those of others

// The alliance's tab
std::shared_ptr<Screen> MakeNoCorpsPage(WindowBase& window);
std::shared_ptr<Screen> MakeCorpsNoticePage(WindowBase& window);
/// What stands around both its chat and its notices. `choose` is told which of the two the player wants.
std::shared_ptr<Screen> MakeCorpsChatFrame(WindowBase& window, bool showsNotices,
                                           std::function<void(bool notices)> choose);

}  // namespace game
