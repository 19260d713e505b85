#include "screens/social/chat/chat_actions.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_rally.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_visit.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/alliance/rally/windows_rally.h"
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
  const ConfirmDialogParams question{
      .content = tr("loc_chat_report_confirm"),
      .onOK = [message] { RequestReportChatMsg(message, [] { Inform("loc_chat_report_succ_tips"); }); },
      .title = tr("loc_title_tips"),
      .buttons = {tr("loc_confirm"), tr("loc_cancel")}};
  return {tr("loc_chat_report"), [question] { OpenWindow(question); }, "red_xc1"};
}

void ShowChoices(const View& head, const PlayerText& name, const std::vector<BubbleChoice>& choices) {
  constexpr Offset besideFace{54, 22};
  ShowChoiceBubble({.anchor = head.OnScreen("player_head", besideFace), .name = name}, choices);
}

// The way to a rally

/// The key of the reason; null when the player could join.
const char* WhyNotToJoin(const RallySummary& rally) {
  if (rally.gve->endAt <= timeutils::Now()) return "loc_gve_tips_battle_failed";
  if (rally.endAt <= timeutils::Now()) return "loc_gve_tips_no_team";
  if (rally.state == RallyState::Fight) return "loc_gve_tips_start_battle";
  if (rally.joined >= GetCorpsConstValue(CORPS_RALLY_KEY::member_max)) return "loc_gve_tips_team_full";
  return nullptr;
}

void OpenMusteringRally(int64_t rallyId, const Action& onLeave) {
  onLeave();
  ClearNotReadRallyIdList();
  OpenWindow(WindowId::CorpsGVETeamList);
  OpenWindow(CorpsGVETeamInfoParams{rallyId});
}

void GoToOthersRally(int64_t rallyId, const Action& onLeave) {
  const int64_t mostRallies = GetCorpsConstValue(CORPS_RALLY_KEY::join_max);
  if (std::ssize(gGVEData.myJoinRallyIds) >= mostRallies) return Warn("loc_gve_tips_team_limited", mostRallies);
  const RallySummary* rally = GetRallyDataById(rallyId);
  if (const char* reason = rally ? WhyNotToJoin(*rally) : "loc_gve_tips_no_team") return Warn(reason);
  RequestRallyList([=] { RequestRallyDetailData(rallyId, [=] { OpenMusteringRally(rallyId, onLeave); }); });
}

void GoToOwnRally(int64_t rallyId, const Action& onLeave) {
  const RallySummary* rally = GetRallyDataById(rallyId);
  if (!rally) return Warn("loc_gve_tips_no_team");
  if (rally->gve->endAt <= timeutils::Now()) return Warn("loc_gve_tips_battle_failed");

  const bool isLeader = LeadsRally(*rally), isFighting = rally->state == RallyState::Fight;
  RequestRallyDetailData(rallyId, [=] {
    const RallyDetail* detail = GetRallyDetailDataById(rallyId);
    if (!detail) return;
    if (!isLeader && !IsAmongMembers(*detail)) return Warn("loc_gve_tips_kicked_out");
    if (isFighting) return EnterCorpsRallyMap(rallyId, onLeave);
    RequestRallyList([=] { OpenMusteringRally(rallyId, onLeave); });
  });
}

}  // namespace

void ShowOtherPlayerTips(const View& head, const ChatMsg& message) {
  const ChatEnvelope& sender = *message.baseChat;
  std::vector<BubbleChoice> choices = {ToSeeProfile(sender.senderId), ToVisit(sender.senderId), ToReport(message),
                                       ToBlock(sender.senderId, sender.senderName)};
  if (message.room.channelType != CHAT_TYPE::private_) choices.insert(choices.begin(), ToTalk(sender));
  ShowChoices(head, sender.senderName, choices);
}

void ShowPrivatePlayerTips(const View& head, const PlayerSummary& partner) {
  const int64_t id = partner.playerId;
  ShowChoices(head, partner.name, {ToSeeProfile(id), ToVisit(id), ToBlock(id, partner.name)});
}

void GoToRally(int64_t rallyId, Action onLeave) {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::corpsAssemble, /*showTip=*/true)) return;
  GetIsJoinRally(rallyId) ? GoToOwnRally(rallyId, onLeave) : GoToOthersRally(rallyId, onLeave);
}

}  // namespace game
