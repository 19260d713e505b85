/*
 * Builds the bubble of choices that opens beside a player's head in the chat. Each To... helper
 * pairs a label with an action, and the two public functions pick the choices that fit and pass
 * them to ShowChoices. The actions run only when tapped, so they hold copies of ids, names and
 * messages rather than references to the chat's data.
 */
#include "screens/social/chat/chat_actions.h"
#include "core/text/localization.h"
#include "core/toast.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/player/data_visit.h"
#include "shared/players/profile_openers.h"
#include "shared/tips/choice_bubble.h"
#include "ui/tip.h"

namespace game {
namespace {

// What can be done with a player

BubbleChoice ToSeeProfile(int64_t id) {
  return {tr("loc_chat_more_info"), [id] { OpenOtherPlayerInfoWindow(id); }};
}
BubbleChoice ToVisit(int64_t id) {
  return {tr("loc_chat_visit"), [id] { RequestVisitOtherCity(id); }};
}

BubbleChoice ToBlock(int64_t id, const PlayerText& name) {
  return {tr("loc_player_block"), [id, name] { RequestShieldPlayer(id, name, /*isBlocked=*/true); }, "red_xc1"};
}

// The envelope must carry alliSimple: it is dereferenced as soon as the choice is built, not when
// it is tapped.
BubbleChoice ToTalk(const ChatEnvelope& sender) {
  const PlayerSummary player{.playerId = sender.senderId,
                             .name = sender.senderName,
                             .level = sender.senderLv,
                             .headIcon = sender.headIcon,
                             .headFrame = sender.headFrame};
  return {tr("loc_1v1_chat"), [player, alliance = *sender.alliSimple] { PrivateChatTarget(player, alliance); },
          "green_xc1"};
}

BubbleChoice ToReport(const ChatMsg& message) {
  // The report is sent only from onOK, and the message of success waits for the request's
  // callback. The whole question is copied into the choice, to be opened at the tap.
  const ConfirmDialogParams question{
      .content = tr("loc_chat_report_confirm"),
      .onOK = [message] { RequestReportChatMsg(message, [] { Inform("loc_chat_report_succ_tips"); }); },
      .title = tr("loc_title_tips"),
      .buttons = {tr("loc_confirm"), tr("loc_cancel")}};
  return {tr("loc_chat_report"), [question] { OpenWindow(question); }, "red_xc1"};
}

void ShowChoices(const View& head, const PlayerText& name, const std::vector<BubbleChoice>& choices) {
  // Shifts the bubble from the head's node, so that it stands beside the face.
  constexpr Offset besideFace{54, 22};
  ShowChoiceBubble({.anchor = head.OnScreen("player_head", besideFace), .name = name}, choices);
}

}  // namespace

void ShowOtherPlayerTips(const View& head, const ChatMsg& message) {
  // The message must have its baseChat, as all the choices are made from it.
  const ChatEnvelope& sender = *message.baseChat;
  std::vector<BubbleChoice> choices = {ToSeeProfile(sender.senderId), ToVisit(sender.senderId), ToReport(message),
                                       ToBlock(sender.senderId, sender.senderName)};
  // Talking in private comes first in the bubble, and is left out where the conversation is
  // private already.
  if (message.room.channelType != CHAT_TYPE::private_) choices.insert(choices.begin(), ToTalk(sender));
  ShowChoices(head, sender.senderName, choices);
}

void ShowPrivatePlayerTips(const View& head, const PlayerSummary& partner) {
  const int64_t id = partner.playerId;
  // Offers neither a talk, which is already going on, nor a report, which needs a message and here
  // there is only the partner.
  ShowChoices(head, partner.name, {ToSeeProfile(id), ToVisit(id), ToBlock(id, partner.name)});
}

}  // namespace game
