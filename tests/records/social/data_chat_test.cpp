/*
 * Checks how chat messages are sorted into rooms, previews and private conversations, and what
 * counts as unread. Messages come in either as a push from the server, through Arrives, or in the
 * reply to a fetch, and the two differ in what they count and announce. The cases then read the
 * rooms back as lists of ids. What they read lives in the shared gChatData, and replies are given
 * by hand, so a case can look at the state between a request and its answer.
 */
#include "records/social/data_chat.h"
#include "core/timeutils.h"
#include "host/small/platform.h"
#include "records/player/data_transfer_zone.h"
#include "records/social/window_322_chat.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;

constexpr int64_t carol = 2, dmitri = 3;
// These are the server's channel numbers, which are used in messages and requests. The rooms below
// are named by CHAT_TYPE instead, and the cases check the translation between the two.
constexpr int64_t worldChannel = 0, allianceChannel = 2, privateChannel = 4, migrationChannel = 5;
constexpr ChatRoom world{CHAT_TYPE::world}, alliance{CHAT_TYPE::alliance}, withCarol{CHAT_TYPE::private_, carol};
constexpr ChatRoom preview{CHAT_TYPE::preview}, previewAlliance{CHAT_TYPE::previewAlliance};

// The default time is evaluated at each call, so it follows the test's clock. The sender's name is
// made from his id, such as P2 for carol.
ChatMessage Said(int64_t id, int64_t sender = carol, milliseconds time = timeutils::ServerTime()) {
  const ChatEnvelope envelope{
      .id = id, .senderId = sender, .senderName = PlayerText(fmt::format("P{}", sender)), .sendTime = time};
  return {.baseChat = envelope, .text = ChatText{"hello"}};
}

void Arrives(int64_t channel, const ChatMessage& message, int64_t targetId = 0) {
  ServerSends(12960, Message12960{.channel = channel, .newMsg = message, .targetId = targetId});
}

/// A time is 0.
Numbers IdsIn(const ChatRoom& room, bool showTime = false) {
  Numbers ids;
  // A line without a message is one that shows a time, hence the 0 in its place.
  for (const ChatLine& line : GetChatMsgListByType(room, showTime))
    ids.push_back(line.message ? line.message->baseChat->id : 0);
  return ids;
}

const PrivateChatEntry& ConversationWith(int64_t partnerId) {
  const PrivateChatEntry* conversation = GetPrivateChatByPlayerId(partnerId);
  // REQUIRE ends the case here, where CHECK would go on and dereference null.
  REQUIRE(conversation);
  return *conversation;
}

// Messages

TEST_CASE_FIXTURE(Game, "a new message goes to its chat and its preview, and counts as unread") {
  // The world has no target, so the 9 must be ignored: the message is looked for in the room
  // without one.
  Arrives(worldChannel, Said(1), /*targetId=*/9);
  Arrives(allianceChannel, Said(2, playerId));
  Arrives(privateChannel, Said(3), carol);
  Arrives(privateChannel, Said(4, playerId), carol);
  Arrives(migrationChannel, Said(5), 70);
  // A channel that is not known falls to the world, which is why message 6 is listed there.
  Arrives(/*channel=*/17, Said(6));
  // A push without a message must add nothing: the seven pushes give six events.
  ServerSends(12960, Message12960{});

  // The player's own private message 4 and the migration message 5 stay out of the preview, and
  // the alliance has a preview of its own.
  const std::pair<ChatRoom, Numbers> chats[] = {{world, {1, 6}},      {alliance, {2}},
                                                {withCarol, {3, 4}},  {{CHAT_TYPE::migration, 70}, {5}},
                                                {preview, {1, 3, 6}}, {previewAlliance, {2}}};
  for (const auto& [room, ids] : chats) CHECK(IdsIn(room) == ids);
  // This compares pointers: the preview and gChatData share one message object and hold no copies.
  CHECK(GetChatMsgListByType(preview).back().message == gChatData.NewChatMsgData);
  CHECK(CountEvents(e_event_type_chat_add_one_msg) == 6);
  // The player's own message counts as unread in the alliance, but not in the private
  // conversation, where only carol's does.
  CHECK(Numbers{GetChatChannelRedPointNumType(CHAT_TYPE::world), GetChatChannelRedPointNumType(CHAT_TYPE::alliance),
                GetPrivateChatRedPointNum(), GetChatTransferIsRed(70)} == Numbers{2, 1, 1, 1});
  ClearChatChannelRedPointNumType(CHAT_TYPE::world);
  CHECK(GetChatChannelRedPointNumType(CHAT_TYPE::world) == 0);
}

TEST_CASE_FIXTURE(Game, "a chat keeps its newest 200 messages, and lets the others go") {
  Arrives(worldChannel, Said(1));
  // A weak pointer is needed, since a shared one would itself keep the message alive. It expires
  // only when the chat, the preview and NewChatMsgData have all let go.
  const std::weak_ptr first = gChatData.NewChatMsgData;
  for (int64_t id = 2; id <= 200; ++id) Arrives(worldChannel, Said(id));
  CHECK(IdsIn(world).front() == 1);
  Arrives(worldChannel, Said(201));
  CHECK(IdsIn(world).size() == 200);
  CHECK(IdsIn(world).front() == 2);
  CHECK(first.expired());
}

TEST_CASE_FIXTURE(Game, "times stand before old messages that are five minutes from the last time shown") {
  small::SetServerTime(10'000s);
  int64_t id = 0;
  // Times are compared in whole seconds. Message 2 is 9299 - 9000 = 299 seconds after the time
  // shown and gets none, while message 3 is 300 after it and does; in milliseconds it would fall
  // short. Message 4 is 300 seconds old at 10000 and gets a time as well, and message 5 follows
  // that one by only 299.
  for (const milliseconds time : {9'000'999ms, 9'299'999ms, 9'300'000ms, 9'700'999ms, 9'999'000ms})
    Arrives(worldChannel, Said(++id, carol, time));
  CHECK(IdsIn(world, /*showTime=*/true) == Numbers{0, 1, 2, 0, 3, 0, 4, 5});
  // A second earlier message 4 is only 299 seconds old and loses its time. Message 5 gets none
  // either, though 699 seconds have passed since the last one shown, because it is too new.
  small::SetServerTime(9'999s);
  CHECK(IdsIn(world, /*showTime=*/true) == Numbers{0, 1, 2, 0, 3, 4, 5});
}

TEST_CASE_FIXTURE(Game, "fetched messages of the world are added to those that are there, and are not unread") {
  Arrives(worldChannel, Said(1));
  RequestChatData(world);
  CHECK(Answer<Protocol2900>({.messages = {Said(2), Said(3)}}).channel == worldChannel);
  CHECK(IdsIn(preview) == Numbers{1, 2, 3});
  // Only the pushed message is unread, yet the fetched ones are announced by events, unlike those
  // of a private conversation.
  CHECK(GetChatChannelRedPointNumType(CHAT_TYPE::world) == 1);
  CHECK(CountEvents(e_event_type_chat_add_one_msg) == 3);
}

TEST_CASE_FIXTURE(Game, "what is fetched takes its place among the messages that have arrived meanwhile") {
  const auto said = [](int64_t id) {
    ChatMessage message = Said(id);
    message.baseChat.edit().sendTime = milliseconds(id);
    return message;
  };
  Arrives(worldChannel, said(3));
  RequestChatData(world);
  // Message 3 is both pushed and fetched, and must be kept once. Messages 1 and 2 go before it
  // although they came later.
  Answer<Protocol2900>({.messages = {said(1), said(2), said(3)}});
  CHECK(IdsIn(world) == Numbers{1, 2, 3});
  CHECK(IdsIn(preview) == Numbers{1, 2, 3});
}

TEST_CASE_FIXTURE(Game, "each request names a chat by the server's number, and a report knows only two") {
  // The last number is the channel a report names: 2 for the alliance, and 0 for all others,
  // private and migration chats included.
  const std::tuple<ChatRoom, int64_t, int64_t> cases[] = {
      {world, 0, 0}, {alliance, 2, 2}, {withCarol, 4, 0}, {{CHAT_TYPE::migration, 70}, 5, 0}};
  for (const auto& [room, channel, reportedIn] : cases) {
    const ChatMsg message{Said(8), room};
    RequestSendChatMsg(room, "hi");
    CHECK(Answer<Protocol2901>() == Protocol2901{channel, "hi", room.targetId});
    RequestTranslateChatMsg(message);
    CHECK(*Answer<Protocol2910>({.chat = {{"hola"}}}).chat == TranslateChat{channel, room.targetId, {8}});
    RequestReportChatMsg(message);
    CHECK(Answer<Protocol2902>() == Protocol2902{reportedIn, 8});
    // Sending does not put the text into the room, even when the request has been answered.
    CHECK(IdsIn(room).empty());
  }
}

TEST_CASE_FIXTURE(Game, "a translation is kept with its message alone") {
  Arrives(worldChannel, Said(1));
  Arrives(worldChannel, Said(2));
  // This is message 2, the last to arrive. The pointer is to const, but the translation and the
  // row height can still be written through it.
  const std::shared_ptr<const ChatMsg> message = gChatData.NewChatMsgData;
  message->rowHeight = 50;
  RequestTranslateChatMsg(*message);
  Answer<Protocol2910>({.chat = {{"hola"}}});
  CHECK(message->content2 == "hola");
  CHECK(message->rowHeight == 0);  // or the chat would show it in the old one's room
  CHECK(GetChatMsgListByType(world).front().message->content2.empty());
}

// Private conversations

TEST_CASE_FIXTURE(Game, "a conversation takes its partner from his own messages only, and counts only those") {
  Arrives(privateChannel, Said(1, playerId), carol);
  // The message was the player's own, so nothing but the partner's id can be known yet.
  CHECK(*ConversationWith(carol).player->player == PlayerSummary{.playerId = carol});
  CHECK(ConversationWith(carol).unread == 0);

  Arrives(privateChannel, Said(2), carol);
  Arrives(privateChannel, Said(3, dmitri), dmitri);
  // From here on the conversation counts as being read, so message 4 becomes its last message
  // without adding to the unread. The total of 2 is one from carol and one from dmitri.
  gChatData.readPartnerId = carol;
  Arrives(privateChannel, Said(4), carol);
  CHECK(ConversationWith(carol).player->player->name == "P2");
  CHECK(ConversationWith(carol).lastMsg->baseChat->id == 4);
  CHECK(GetPrivateChatRedPointNum() == 2);

  RequestChatRead(carol);
  CHECK_FALSE(IsScreenBlocked());
  // Reading is reported up to the last message, 4. Once this is answered, dmitri's message is the
  // only one left unread.
  CHECK(Answer<Protocol2906>() == Protocol2906{.channel = privateChannel, .chatId = 4, .targetId = carol});
  CHECK(GetPrivateChatRedPointNum() == 1);
  CHECK(CountEvents(e_event_type_update_private_chat_red_point) == 1);
}

TEST_CASE_FIXTURE(Game, "an opened conversation is fetched anew in silence, and marked as read") {
  Arrives(privateChannel, Said(1), carol);
  ForgetEvents();
  FetchPrivateChat(carol);
  CHECK(Answer<Protocol2904>({.targetOnline = false}) == Protocol2904{.targetPid = carol});
  // Message 1 is fetched again and kept once. Message 2 reaches the conversation but neither the
  // preview nor the unread count, and no event tells of it.
  CHECK(Answer<Protocol2900>({.messages = {Said(1), Said(2)}}) == Protocol2900{privateChannel, carol});
  CHECK(IdsIn(withCarol) == Numbers{1, 2});
  CHECK(IdsIn(preview) == Numbers{1});
  CHECK(Numbers{ConversationWith(carol).online, ConversationWith(carol).unread} == Numbers{0, 1});
  CHECK(CountEvents(e_event_type_chat_add_one_msg) == 0);
  // The conversation is marked as read up to message 2, which was only just fetched.
  CHECK(Answer<Protocol2906>().chatId == 2);

  DeleteOnePrivatePlayer(carol);
  ForgetEvents();
  CHECK(Answer<Protocol2904>().close);
  CHECK(CountEvents(e_event_type_update_private_chat_red_point) == 1);  // an unread message may have gone with it
  CHECK_FALSE(GetPrivateChatByPlayerId(carol));
  CHECK(IdsIn(withCarol).empty());
}

TEST_CASE_FIXTURE(Game, "the fetched conversations replace the known ones, without those that have no partner") {
  Arrives(privateChannel, Said(1, 9), 9);
  RequestPrivateChatList();
  // The entry without a player is dropped along with its unread message, so the total is 4 and not
  // 5. The conversation with 9 is not in the reply and goes too.
  Answer<Protocol2903>(
      {.group = {{.targetId = carol, .unread = 4, .player = PlayerWithAlliance{}}, {.targetId = dmitri, .unread = 1}}});
  CHECK(gChatData.privateChatList.size() == 1);
  CHECK(GetPrivateChatRedPointNum() == 4);
}

TEST_CASE_FIXTURE(Game, "writing to a player opens the chat window at the conversation, or leads an open one there") {
  StandInFor(WindowId::Chat);
  PrivateChatTarget({.playerId = carol, .name = "Carol"}, {.name = "Iron"});
  Answer<Protocol2904>({.targetOnline = true});
  // With the window closed, the reply about the partner is enough to open it, and no messages are
  // requested on the way.
  CHECK(WaitingRequests().empty());
  CHECK(ParamsOf<ChatParams>().room == withCarol);
  CHECK(ConversationWith(carol).player->alliance->name == "Iron");
  CHECK(ConversationWith(carol).online);
  RequestPrivateChatList();
  Answer<Protocol2903>();  // nothing was said there
  // The empty list would remove this conversation like other known ones, but the player has just
  // opened it to write.
  CHECK(GetPrivateChatByPlayerId(carol));

  // The window is open now and the conversation known, so its messages are fetched first and the
  // skip comes after them. This call gives no name, and the known one must survive that.
  PrivateChatTarget({.playerId = carol});
  Answer<Protocol2904>();
  CHECK(CountEvents(e_event_type_chat_skip_to_private) == 0);
  Answer<Protocol2900>();
  CHECK(CountEvents(e_event_type_chat_skip_to_private) == 1);
  CHECK(LastEvent<ChatSkipToPrivate>()->partnerId == carol);
  CHECK(ConversationWith(carol).player->player->name == "Carol");
}

TEST_CASE_FIXTURE(Game, "of two players to whom he wanted to write, the last is shown, however late the replies come") {
  StandInFor(WindowId::Chat);
  OpenWindow(WindowId::Chat);
  PrivateChatTarget({.playerId = carol});
  // The first request is set aside unanswered until it has timed out, so that its reply can be
  // delivered after the second player was chosen.
  const host::small::SentRequest late = TakeRequest(Protocol2904::protocolNumber);
  Wait(requestTimeout);
  PrivateChatTarget({.playerId = dmitri});
  host::small::DeliverReply(late, host::pb::encodeAny(Protocol2904Reply{}));
  if (CountEvents(e_event_type_chat_skip_to_private) > 0) gChatData.readPartnerId = carol;  // as the window does
  Answer<Protocol2904>();
  CHECK(LastEvent<ChatSkipToPrivate>()->partnerId == dmitri);
}

// Blocked players

TEST_CASE_FIXTURE(Game, "a block hides all that a player has said in public, and in private what came after it") {
  constexpr milliseconds blockedAt = 5'000'100ms;
  RequestShieldPlayer(carol, "Carol", /*isBlocked=*/true);
  CHECK(Answer<Protocol2905>() == Protocol2905{.targetPid = carol, .ban = true});
  CHECK(CountEvents(e_event_type_shield_list_change) == 1);
  // The block holds from the reply to 2905 on, before the list of blocks is fetched.
  CHECK(GetShieldDataByPlayerId(carol));  // also when the list does not come
  Protocol2907Reply list;
  list.banAt[carol] = list.banAt[dmitri] = blockedAt.count();
  CHECK_FALSE(Answer<Protocol2907>(list).detail);

  // In public even a message from an hour before the block is hidden. In private the comparison is
  // in whole seconds: 899 ms after the block is 5000.999, still within its second and shown, while
  // 900 ms gives 5001 and is hidden.
  Arrives(worldChannel, Said(1, carol, blockedAt - 1h));
  Arrives(privateChannel, Said(2, carol, blockedAt + 899ms), carol);
  Arrives(privateChannel, Said(3, carol, blockedAt + 900ms), carol);
  Arrives(privateChannel, Said(4, dmitri, blockedAt + 1h), dmitri);
  CHECK(IdsIn(preview) == Numbers{2});
  CHECK(ConversationWith(carol).lastMsg->baseChat->id == 2);
  CHECK_FALSE(GetPrivateChatByPlayerId(dmitri));
  // Hidden messages do not count as unread: only message 2 does.
  CHECK(GetPrivateChatRedPointNum() == 1);

  // Carol is blocked already, so this call shows a message and sends nothing: the next 2905 to be
  // answered is the one that lifts the block.
  RequestShieldPlayer(carol, "Carol", /*isBlocked=*/true);
  RequestShieldPlayer(carol, "Carol", /*isBlocked=*/false);
  CHECK_FALSE(Answer<Protocol2905>().ban);
  // Hidden messages had been kept and only left out when read, so they return. Message 4 stays
  // hidden, as dmitri is still blocked.
  CHECK(IdsIn(preview) == Numbers{1, 2, 3});
  CHECK(CountEvents(e_event_type_shield_list_change) == 3);
  CHECK(small::toasts.Texts() ==
        Texts{"loc_player_block_succ_tips(Carol)", "loc_player_blocked_tips(Carol)", "loc_player_unblock_tips(Carol)"});
}

// Migration chats

TEST_CASE_FIXTURE(Game, "a migration chat has a dot from its application on, until it is fetched") {
  const TimingRecord running{timeutils::ServerTime(), 1h};
  gTransferZoneData.transferZone = {{.id = 5, .type = "audit", .audit = TransferAudit{.chatId = 71, .cd = running}}};
  Arrives(migrationChannel, Said(1), 71);
  ServerSends(21167, Message21167{TransferApplication{.chatId = 70, .appliedCd = running}});
  // The application is announced like a message, which makes two events. Migration messages do not
  // become the NewChatMsgData.
  CHECK(CountEvents(e_event_type_chat_add_one_msg) == 2);
  CHECK_FALSE(gChatData.NewChatMsgData);

  Arrives(migrationChannel, Said(2), 70);
  // Chat 71 gives the first number. Chat 70 gives the second, one for its application and one for
  // message 2, and fetching it clears both.
  CHECK(Numbers{GetTransferZoneApplyRedPointNum(), GetTransferZoneApproveRedPointNum()} == Numbers{1, 2});
  RequestChatData({CHAT_TYPE::migration, 70});
  Answer<Protocol2900>({.messages = {Said(2), Said(3)}});
  CHECK(IdsIn({CHAT_TYPE::migration, 70}) == Numbers{2, 3});
  CHECK(Numbers{GetTransferZoneApplyRedPointNum(), GetTransferZoneApproveRedPointNum()} == Numbers{1, 0});
}

}  // namespace
}  // namespace game
