/*
 * Creates a chat store during static initialisation and binds a global reference to it.
 */
#include "social/chat/data_chat.h"

namespace game {

ChatStore& gChatData = NewRecord<ChatStore>();

}  // namespace game
