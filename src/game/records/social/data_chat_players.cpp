// The players with whom the player has a private conversation, and those whom he has blocked.
#include "core/network.h"
#include "core/own_player.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/social/data_chat.h"
#include "records/social/window_322_chat.h"

namespace game {
namespace {

PlayerWithAlliance SenderOf(const ChatEnvelope& envelope) {
  return {.player = PlayerSummary{.playerId = envelope.senderId,
                                  .name = envelope.senderName,
                                  .level = envelope.senderLv,
                                  .headIcon = envelope.headIcon,
                                  .headFrame = envelope.headFrame},
          .alliance = envelope.alliSimple};
}

/// A new one knows only the partner's id.
PrivateChatEntry& FindOrBeginConversation(int64_t partnerId) {
  // An existing conversation comes back untouched. The partner of a new one counts as online until
  // a reply says otherwise.
  const auto [entry, isNew] = gChatData.privateChatList.try_emplace(partnerId);
  if (isNew) {
    entry->second = {.targetId = partnerId,
                     .type = CHAT_TYPE::private_,
                     .online = true,
                     .player = PlayerWithAlliance{.player = PlayerSummary{.playerId = partnerId}}};
  }
  return entry->second;
}

// An empty name marks the placeholder that FindOrBeginConversation makes. The player must be
// present, which holds because that function sets one and UpdatePrivateChatList takes no entry
// without.
bool KnowsPartner(const PrivateChatEntry& conversation) { return !conversation.player->player->name.empty(); }

void UpdatePrivateChatList(const std::vector<PrivateChatEntry>& conversations) {
  // The old map is set aside, so conversations that the server no longer lists disappear. Pointers
  // from GetPrivateChatByPlayerId do not survive this.
  const auto known = std::exchange(gChatData.privateChatList, {});
  for (const PrivateChatEntry& conversation : conversations) {
    if (conversation.player) gChatData.privateChatList[conversation.targetId] = conversation;
  }
  // The server may not list a conversation that the player has only begun.
  const PrivateChatEntry* begun = FindOrNull(known, gChatData.wantedPartnerId);
  // Only a conversation without a last message counts as just begun; one that had messages and is
  // no longer listed stays gone. If the server does list it, try_emplace leaves the server's entry
  // as it is.
  if (begun && !begun->lastMsg) gChatData.privateChatList.try_emplace(begun->targetId, *begun);
}

void ShowConversation(int64_t partnerId) {
  EndIfTooLate("show a conversation");
  // An open chat window is not opened again but told by the event to turn to the partner.
  if (!IsWindowShow(WindowId::Chat)) return OpenWindow(ChatParams{.room = {CHAT_TYPE::private_, partnerId}});
  PushEvent(ChatSkipToPrivate{partnerId});
}

/// The login asks for the list without the players, whom an open window may show.
void UpdateShieldData(const Protocol2907Reply& reply) {
  // The reply is the full list of blocks: whoever is missing from banAt is no longer blocked. For
  // the others, the player's data come from the reply, else from the earlier entry, else they stay
  // empty.
  const auto known = std::exchange(gChatData.shieldMap, {});
  for (const auto& [playerId, banAt] : reply.banAt) {
    const ShieldEntry* earlier = FindOrNull(known, playerId);
    gChatData.shieldMap[playerId] = {
        .banAt = milliseconds(banAt),
        .player = reply.players.get(playerId, earlier ? earlier->player : PlayerWithAlliance{})};
  }
}

}  // namespace

// Private conversations

const PrivateChatEntry* GetPrivateChatByPlayerId(int64_t partnerId) {
  return FindOrNull(gChatData.privateChatList, partnerId);
}

void AddToPrivateChat(const ChatMsg& message, bool isNew) {
  const int64_t partnerId = message.room.targetId;
  const bool isBlocked = IsChatMsgShielded(message);
  // A blocked player cannot begin a conversation this way, but one that exists goes on to the next
  // steps.
  if (isBlocked && !GetPrivateChatByPlayerId(partnerId)) return;
  const bool isOwn = IsOwnPlayer(message.baseChat->senderId);
  PrivateChatEntry& conversation = FindOrBeginConversation(partnerId);
  // Only a message from the partner can describe him, as the sender of an own message is the
  // player himself.
  if (!isOwn && !KnowsPartner(conversation)) conversation.player = SenderOf(*message.baseChat);
  // After this point a blocked message would become the last one shown and count as unread.
  if (isBlocked) return;
  conversation.lastMsg = message;
  // The conversation that is being read gets no dot for what arrives in it.
  if (isNew && !isOwn && partnerId != gChatData.readPartnerId) ++conversation.unread;
}

void PrivateChatTarget(const PlayerSummary& player, const AllianceSummary& alliance) {
  const int64_t partnerId = player.playerId;
  const PlayerWithAlliance partner{.player = player, .alliance = alliance};
  gChatData.wantedPartnerId = partnerId;
  // Compares the state at the call with that at the end of the requests. If the player picks A and
  // then B before A's replies are in, wantedPartnerId is B, and A's conversation is not shown over
  // it.
  const Action show = [partnerId, readBefore = gChatData.readPartnerId] {
    const bool hasTurnedToAnother = gChatData.wantedPartnerId != partnerId || gChatData.readPartnerId != readBefore;
    if (!hasTurnedToAnother) ShowConversation(partnerId);
  };
  SendRequest(Protocol2904{.targetPid = partnerId}, [partnerId, partner, show](const Protocol2904Reply& reply) {
    // Asked before the next line, which would create the entry and make this always true. It tests
    // for a known conversation, not for messages in it.
    const bool hasMessages = gChatData.privateChatList.contains(partnerId);
    PrivateChatEntry& conversation = FindOrBeginConversation(partnerId);
    conversation.online = reply.targetOnline;
    // Fills in only a placeholder; a partner already known keeps his data.
    if (!KnowsPartner(conversation)) conversation.player = partner;
    // A conversation begun just now is shown at once, while a known one has its messages fetched
    // first.
    if (!hasMessages) return show();
    RequestChatData({CHAT_TYPE::private_, partnerId}, show);
  });
}

void RequestPrivateChatList(Action onDone) {
  SendRequest(Protocol2903{}, [onDone](const Protocol2903Reply& reply) {
    UpdatePrivateChatList(reply.group);
    PushEvent(EVENT_TYPE::e_event_type_update_private_chat_red_point);
    if (onDone) onDone();
  });
}

void FetchPrivateChat(int64_t partnerId, Action onDone) {
  SendRequest(Protocol2904{.targetPid = partnerId}, [partnerId, onDone](const Protocol2904Reply& reply) {
    // Unlike PrivateChatTarget this begins no conversation: for an unknown partner the online
    // state is dropped, but the messages are fetched all the same.
    if (PrivateChatEntry* conversation = FindOrNull(gChatData.privateChatList, partnerId))
      conversation->online = reply.targetOnline;
    RequestChatData({CHAT_TYPE::private_, partnerId}, onDone);
  });
}

void DeleteOnePrivatePlayer(int64_t partnerId, Action onDone) {
  SendRequest(Protocol2904{.targetPid = partnerId, .close = true}, [partnerId, onDone](const Protocol2904Reply&) {
    // The unread count goes with the entry, which is why the event for the dots follows.
    gChatData.privateChatList.erase(partnerId);
    gChatData.chatMsgList.erase({CHAT_TYPE::private_, partnerId});
    PushEvent(EVENT_TYPE::e_event_type_update_private_chat_red_point);
    if (onDone) onDone();
  });
}

// Blocked players

const ShieldEntry* GetShieldDataByPlayerId(int64_t playerId) { return FindOrNull(gChatData.shieldMap, playerId); }

bool IsChatMsgShielded(const ChatMsg& message) {
  const ShieldEntry* block = GetShieldDataByPlayerId(message.baseChat->senderId);
  if (!block) return false;
  // In private chats only what was sent after the block is hidden, while elsewhere older messages
  // vanish too. Whole seconds are compared: with a block at 100.2 s, a message of 100.9 s still
  // shows and one of 101.0 s does not.
  return message.room.channelType != CHAT_TYPE::private_ ||
         floor<seconds>(message.baseChat->sendTime) > floor<seconds>(block->banAt);
}

void RequestShieldList(bool withPlayers, Action onDone) {
  SendRequest(Protocol2907{.detail = withPlayers}, [onDone](const Protocol2907Reply& reply) {
    UpdateShieldData(reply);
    if (onDone) onDone();
  });
}

void RequestShieldPlayer(int64_t playerId, const PlayerText& playerName, bool isBlocked, Action onDone) {
  // Ends without a request, and onDone is not called.
  if (isBlocked && GetShieldDataByPlayerId(playerId)) return Warn("loc_player_blocked_tips", playerName);
  const auto finish = [onDone] {
    PushEvent(EVENT_TYPE::e_event_type_shield_list_change);
    if (onDone) onDone();
  };
  SendRequest(Protocol2905{.targetPid = playerId, .ban = isBlocked}, [=] {
    if (isBlocked) {
      Warn("loc_player_block_succ_tips", playerName);
      // A provisional entry with no player data, so that the block works at once; the list
      // requested below replaces its time with the server's.
      gChatData.shieldMap[playerId] = {.banAt = timeutils::ServerTime()};
      finish();
      return RequestShieldList(/*withPlayers=*/false, [] {  // only the server knows exactly from when the block counts
        PushEvent(EVENT_TYPE::e_event_type_shield_list_change);
      });
    }
    Inform("loc_player_unblock_tips", playerName);
    // Nothing has to be fetched here, since a lifted block leaves no time behind that the server
    // would have to correct.
    gChatData.shieldMap.erase(playerId);
    finish();
  });
}

}  // namespace game
