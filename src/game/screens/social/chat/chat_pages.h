#pragma once
#include "records/social/data_chat.h"
#include "records/social/window_322_chat.h"
#include "ui/window.h"

namespace game {

/// What a list of chats asks of the window.
struct ChatListLinks {
  /// Leads to the chat that the player has tapped. That of a migration is named after its applicant.
  std::function<void(const ChatRoom& room, const PlayerText& applicant)> show;
  /// The list has lost an entry, and with the last one its tab.
  Action onShrunk;
};

std::shared_ptr<Screen> MakeChatMessagePage(WindowBase& window, const ChatRoom& room);
std::shared_ptr<Screen> MakeShieldListPage(WindowBase& window);
/// `offset` is how far the list is scrolled at first.
std::shared_ptr<Screen> MakePrivateListPage(WindowBase& window, ChatListLinks links, double offset);
std::shared_ptr<Screen> MakeTransferApplyPage(WindowBase& window, ChatListLinks links);    // the player's applications
std::shared_ptr<Screen> MakeTransferApprovePage(WindowBase& window, ChatListLinks links);  // those of others

// The alliance's tab
std::shared_ptr<Screen> MakeNoCorpsPage(WindowBase& window);
std::shared_ptr<Screen> MakeCorpsNoticePage(WindowBase& window);
/// What stands around both its chat and its notices. `choose` is told which of the two the player wants.
std::shared_ptr<Screen> MakeCorpsChatFrame(WindowBase& window, bool showsNotices,
                                           std::function<void(bool notices)> choose);

}  // namespace game
