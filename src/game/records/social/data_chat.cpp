// The messages of all chats, and their dots.
#include "records/social/data_chat.h"
#include "core/network.h"
#include "core/own_player.h"
#include "core/timeutils.h"
#include "records/player/data_transfer_zone.h"

namespace game {

ChatStore& gChatData = NewRecord<ChatStore>();

namespace {

constexpr int64_t newChatMessage = 12960, migrationApplicationMessage = 21167;

// The server's channels

namespace ServerChannel {
constexpr int64_t World = 0, Alliance = 2, Private = 4, Migration = 5;
}

// Rooms without a channel of their own, the previews among them, map to World.
int64_t ToServerChannel(const ChatRoom& room) {
  switch (room.channelType) {
    case CHAT_TYPE::alliance: return ServerChannel::Alliance;
    case CHAT_TYPE::private_: return ServerChannel::Private;
    case CHAT_TYPE::migration: return ServerChannel::Migration;
    default: return ServerChannel::World;
  }
}

// The targetId is dropped for the world and the alliance, so that all their messages land under
// one key of chatMsgList. An unknown channel is taken for the world.
ChatRoom FromServerChannel(int64_t channel, int64_t targetId) {
  switch (channel) {
    case ServerChannel::Alliance: return {CHAT_TYPE::alliance};
    case ServerChannel::Private: return {CHAT_TYPE::private_, targetId};
    case ServerChannel::Migration: return {CHAT_TYPE::migration, targetId};
    default: return {CHAT_TYPE::world};
  }
}

// Storing

/// In the order of sending: what is fetched may be older than what has arrived meanwhile.
void Append(const ChatRoom& room, std::shared_ptr<ChatMsg> message) {
  const auto sentAt = [](const std::shared_ptr<ChatMsg>& other) { return other->baseChat->sendTime; };
  ChatMsgList& list = gChatData.chatMsgList[room];
  // Keeps the list sorted by sendTime, which the search itself relies on. Among equal times the
  // later arrival goes last: into 10, 20, 20 a message of 20 goes to the end and one of 15 after
  // the 10. The move does not empty `message` before sentAt has read it, as it only takes effect
  // inside insert.
  list.insert(std::ranges::upper_bound(list, sentAt(message), {}, sentAt), std::move(message));
  // One removal is enough, since each call adds one message. In a full list, a message older than
  // all the others is itself the one that goes.
  if (list.size() > maxChatMsgs) list.pop_front();
}

/// `isNew` tells what has just been said from what was fetched.
void AddOneChatMsg(const ChatRoom& room, const ChatMessage& sent, bool isNew) {
  // The room and its preview share this one object, so a translation stored later shows in both.
  const auto message = std::make_shared<ChatMsg>(sent, room);
  Append(room, message);
  // Set for fetched messages too, so it names the message added last, not necessarily the
  // youngest.
  gChatData.NewChatMsgData = message;

  switch (room.channelType) {
    case CHAT_TYPE::world:
    case CHAT_TYPE::alliance:
      if (isNew) ++gChatData.chatChannelRedPoints[room.channelType];
      // Fetched messages reach the preview as well; only the count above is kept to new ones.
      return Append({room.channelType == CHAT_TYPE::world ? CHAT_TYPE::preview : CHAT_TYPE::previewAlliance}, message);
    case CHAT_TYPE::migration:
      if (isNew) ++gChatData.chatTransferZoneRed[room.targetId];
      return;
    case CHAT_TYPE::private_:
      // The preview takes only what a partner has just said, neither the player's own words nor an
      // old conversation that is fetched.
      if (isNew && !IsOwnPlayer(sent.baseChat->senderId)) Append({CHAT_TYPE::preview}, message);
      return AddToPrivateChat(*message, isNew);
  }
}

void AddAndTell(const ChatRoom& room, const ChatMessage& sent, bool isNew) {
  AddOneChatMsg(room, sent, isNew);
  PushEvent(EVENT_TYPE::e_event_type_chat_add_one_msg);
}

// A fetch of the world or alliance chat can return messages that have already arrived by push;
// without this test they would stand there twice. Ids are compared only within one room.
bool IsKnown(const ChatRoom& room, const ChatMessage& sent) {
  const ChatMsgList* messages = FindOrNull(gChatData.chatMsgList, room);
  return messages &&
         std::ranges::any_of(*messages, [&](const auto& known) { return known->baseChat->id == sent.baseChat->id; });
}

/// A private or a migration chat is fetched to be shown, and whoever has asked draws it.
void ReplaceMessages(const ChatRoom& room, const std::vector<ChatMessage>& messages) {
  // Emptied first because the messages are added without asking IsKnown. An empty reply therefore
  // leaves an empty chat.
  gChatData.chatMsgList.erase(room);
  for (const ChatMessage& message : messages) AddOneChatMsg(room, message, /*isNew=*/false);
  // The dot of a migration chat goes out here at once, while that of a private chat waits for the
  // server to answer RequestChatRead. The last message of the reply is taken as the newest one
  // read.
  if (room.channelType == CHAT_TYPE::migration)
    gChatData.chatTransferZoneRed.erase(room.targetId);
  else if (!messages.empty() && !IsReplyTooLate())  // or he does not see them
    RequestChatRead(room.targetId, messages.back().baseChat->id);
}

void StoreTranslation(const ChatRoom& room, int64_t messageId, const PlayerText& translation) {
  const ChatMsgList* messages = FindOrNull(gChatData.chatMsgList, room);
  if (!messages) return;
  for (const std::shared_ptr<ChatMsg>& message : *messages) {
    // Messages without text are passed over, as there is nothing in them that a translation could
    // stand for.
    if (message->baseChat->id != messageId || !message->text) continue;
    message->content2 = translation;
    // The height kept so far belongs to the row as it was before content2 changed.
    message->rowHeight = 0;
  }
}

// Looks up without inserting, so asking for a chat's dots leaves no empty entry behind.
int64_t CountOf(const std::map<int64_t, int64_t>& counts, int64_t key) {
  const int64_t* count = FindOrNull(counts, key);
  return count ? *count : 0;
}

// Server messages

void OnNewMessage(const Message12960& news) {
  if (news.newMsg) AddAndTell(FromServerChannel(news.channel, news.targetId), *news.newMsg, /*isNew=*/true);
}

void OnMigrationApplication(const Message21167& news) {
  if (!news.migrateIn) return;
  AddTransferZoneApprove(*news.migrateIn);
  // Set rather than added to, so repeated applications in one chat show as a single unread one,
  // whatever the count was before.
  gChatData.chatTransferZoneRed[news.migrateIn->chatId] = 1;
  gChatData.NewChatMsgData = nullptr;  // or the last message would be taken for a new one
  PushEvent(EVENT_TYPE::e_event_type_chat_add_one_msg);
}

}  // namespace

// Messages

std::vector<ChatLine> GetChatMsgListByType(const ChatRoom& room, bool showTime) {
  constexpr seconds timesApart = 5min;  // and no time stands before a message that is younger
  const ChatMsgList* messages = FindOrNull(gChatData.chatMsgList, room);
  if (!messages) return {};
  const seconds now = timeutils::Now();
  seconds lastTimeShown{};
  std::vector<ChatLine> lines;
  for (const std::shared_ptr<ChatMsg>& message : *messages) {
    // Blocked senders are left out only when reading; their messages stay stored and show again
    // after an unblocking. Skipped before the time is looked at, they also leave no time line
    // without a message.
    if (IsChatMsgShielded(*message)) continue;
    const seconds sendTime = floor<seconds>(message->baseChat->sendTime);
    // The gap runs from the last time shown, not from the last message. At 10:20, messages of
    // 10:00, 10:03, 10:06 and 10:17 get a time before the first and the third: 10:03 is only 3
    // minutes after 10:00, 10:06 is 6 minutes after it, and 10:17 is still too young.
    if (showTime && now - sendTime >= timesApart && sendTime - lastTimeShown >= timesApart) {
      // A line with a null message is a time alone, so whoever draws the lines has to test for it.
      lines.push_back({.message = nullptr, .sendTime = sendTime});
      lastTimeShown = sendTime;
    }
    lines.push_back({.message = message, .sendTime = sendTime});
  }
  return lines;
}

void AddCorpsNoticeChatMsg(const PlayerText& senderName) {
  const ChatMessage line{.baseChat = ChatEnvelope{.senderName = senderName, .sendTime = timeutils::ServerTime()}};
  const auto message = std::make_shared<ChatMsg>(line, ChatRoom{CHAT_TYPE::allianceNotice});
  // The notice goes to the alliance preview only, so the alliance chat itself does not list it and
  // no dot is counted.
  Append({CHAT_TYPE::previewAlliance}, message);
  gChatData.NewChatMsgData = message;
  PushEvent(EVENT_TYPE::e_event_type_chat_add_one_msg);
}

void ClearChatMsgByType(int64_t channelType) {
  // Removes the chats of all partners or targets of that type at once. The dots and
  // privateChatList keep their entries.
  std::erase_if(gChatData.chatMsgList, [&](const auto& chat) { return chat.first.channelType == channelType; });
}

// Requests

void RequestChatData(const ChatRoom& room, Action onDone) {
  const Protocol2900 request{.channel = ToServerChannel(room), .targetId = room.targetId};
  SendRequest(request, [room, onDone](const Protocol2900Reply& reply) {
    // These two are replaced as a whole and without an event, as onDone tells the one who asked.
    // The other chats are merged message by message, each new one with its own event.
    if (room.channelType == CHAT_TYPE::private_ || room.channelType == CHAT_TYPE::migration) {
      ReplaceMessages(room, reply.messages);
    } else {
      for (const ChatMessage& message : reply.messages) {
        if (!IsKnown(room, message)) AddAndTell(room, message, /*isNew=*/false);
      }
    }
    if (onDone) onDone();
  });
}

void RequestSendChatMsg(const ChatRoom& room, std::string_view content, Action onDone) {
  SendRequest(
      Protocol2901{.channel = ToServerChannel(room), .content = std::string(content), .targetId = room.targetId},
      std::move(onDone));
}

void RequestReportChatMsg(const ChatMsg& message, Action onDone) {
  const bool isOfAlliance = message.room.channelType == CHAT_TYPE::alliance;
  const int64_t channel = isOfAlliance ? ServerChannel::Alliance : ServerChannel::World;  // also for all the others
  SendRequest(Protocol2902{.channel = channel, .chatId = message.baseChat->id}, std::move(onDone));
}

void RequestTranslateChatMsg(const ChatMsg& message, Action onDone) {
  // Room and id are copied because the list may have dropped the message by the time the reply
  // comes.
  const ChatRoom room = message.room;
  const int64_t messageId = message.baseChat->id;
  const TranslateChat text{.type = ToServerChannel(room), .targetId = room.targetId, .msgId = {messageId}};
  SendRequest(Protocol2910{.chat = text}, [=](const Protocol2910Reply& reply) {
    // One id was asked for, so only the first entry matters.
    if (!reply.chat.empty()) StoreTranslation(room, messageId, reply.chat.front().translated);
    if (onDone) onDone();
  });
}

void RequestChatRead(int64_t partnerId) {
  const std::vector<ChatLine> lines = GetChatMsgListByType({CHAT_TYPE::private_, partnerId});
  // The last line always has a message, since a time line is followed at once by the message it
  // belongs to. Blocked messages are not among the lines, so the last visible one is reported as
  // read.
  if (!lines.empty()) RequestChatRead(partnerId, lines.back().message->baseChat->id);
}

void RequestChatRead(int64_t partnerId, int64_t messageId) {
  SendQuietly(Protocol2906{.channel = ServerChannel::Private, .chatId = messageId, .targetId = partnerId}, [partnerId] {
    PrivateChatEntry* conversation = FindOrNull(gChatData.privateChatList, partnerId);
    // The conversation may have been deleted while the request was on its way.
    if (!conversation) return;
    conversation->unread = 0;
    PushEvent(EVENT_TYPE::e_event_type_update_private_chat_red_point);
  });
}

// Dots

int64_t GetChatChannelRedPointNumType(int64_t channelType) {
  return CountOf(gChatData.chatChannelRedPoints, channelType);
}

void ClearChatChannelRedPointNumType(int64_t channelType) { gChatData.chatChannelRedPoints.erase(channelType); }

int64_t GetPrivateChatRedPointNum() {
  int64_t unread = 0;
  for (const auto& [partnerId, conversation] : gChatData.privateChatList) unread += conversation.unread;
  return unread;
}

int64_t GetTransferZoneApplyRedPointNum() {
  int64_t unread = 0;
  // A zone that has no chat yet is looked up under 0.
  for (const TransferZone& zone : GetTransferZoneApply())
    unread += CountOf(gChatData.chatTransferZoneRed, zone.audit->chatId.value_or(0));
  return unread;
}

// Shares its map with the count above, both by chatId. It includes the 1 that
// OnMigrationApplication sets for a fresh application.
int64_t GetTransferZoneApproveRedPointNum() {
  int64_t unread = 0;
  for (const MigrateInEntry& entry : GetTransferZoneApprove())
    unread += CountOf(gChatData.chatTransferZoneRed, entry.base->chatId);
  return unread;
}

bool GetChatTransferIsRed(int64_t chatId) { return CountOf(gChatData.chatTransferZoneRed, chatId) > 0; }

// Changes

void ChatPushHandler(const ServerMessage& message) {
  if (message.id == newChatMessage) OnNewMessage(message.As<Message12960>());
  if (message.id == migrationApplicationMessage) OnMigrationApplication(message.As<Message21167>());
}

}  // namespace game
