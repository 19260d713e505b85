// Looking at alliances, and the ways into one and out of it.
#include "core/scenes.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/scene_game.h"
#include "host/sound.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_building.h"
#include "records/alliance/data_corps_notice.h"
#include "records/alliance/data_corps_rally.h"
#include "records/social/data_chat.h"
#include "records/worldmap/data_slg_server.h"

namespace game {
namespace {

bool IsOnSharedMap() { return IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION); }

void StoreOwnAlliance(const Protocol3700Reply& reply) {
  if (reply.alliance) SetCorpsInfo(*reply.alliance);
  if (reply.mine) gCorpsData.selfTitle = static_cast<CORPS_JOB_TYPE>(reply.mine->title);
  PushEvent(EVENT_TYPE::e_event_type_corps_info_update);
}

/// The server has taken the player in. `onJoined` does not wait for the alliance's details.
void EnterCorps(const AllianceInfo& alliance, const Action& onJoined) {
  SetCorpsInfo(alliance);
  Inform("loc_guild_join_successful_tips", alliance.name);
  RequestCorpsInfo(alliance.id, [](const AllianceInfo&) {
    if (!IsHasCorps()) return;  // removed again meanwhile
    RequestCorpsOtherInfo();
    OpenWindow(WindowId::CorpsMain);
    PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
  });
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_CROPS_JOIN);
  if (onJoined) onJoined();
}

void ApplyToCorps(const AllianceInfo& alliance, Action onJoined) {
  SendRequest(Protocol3712{.allianceId = alliance.id}, [alliance, onJoined](const Protocol3712Reply& reply) {
    if (!reply.result) return Inform("loc_guild_join_request");
    EnterCorps(alliance, onJoined);
  });
}

}  // namespace

// Opening the screens

bool TryOpenCorps() {
  if (IsOnSharedMap()) return true;
  if (const CorpsRebuildCheck check = CorpsBuildingIsCanRebuild(); !check.isCanRebuild) {
    Warn("loc_guild_create_tip_level_not_enough", check.levelNeeded);
    return false;
  }
  const auto city = GetSceneGame();
  const auto building = city ? city->GetObjectByObjType(host::ENUM_OBJECT_TYPE::OBJECT_BUILDING_ARMYGROUP) : nullptr;
  if (!building) return false;
  if (!IsCorpsBuildingRuined(*building)) return true;
  PushEvent(host::event_building_operation_back{
      .m_pSender = building, .m_iOperationId = host::BUILDING_MENU_OPERATION::kBuildingOperation_rebuilding});
  return false;
}

void OpenCorps() {
  if (!TryOpenCorps()) return;
  if (!IsHasCorps()) return OpenWindow(WindowId::CorpsJoinOrCreate);
  RequestCorpsInfo(gCorpsData.corpsId, [](const AllianceInfo&) {
    if (IsHasCorps()) OpenWindow(WindowId::CorpsMain);
  });
}

// Requests about alliances

void RequestCorpsInfo(int64_t allianceId, OnAlliance onReply) {
  SendRequest(Protocol3700{.allianceId = allianceId}, [allianceId, onReply](const Protocol3700Reply& reply) {
    const auto finish = [onReply, alliance = *reply.alliance] {
      if (onReply) onReply(alliance);
    };
    if (allianceId == gCorpsData.corpsId) StoreOwnAlliance(reply);
    // Asked anew: the reply may have named another alliance as the player's.
    if (allianceId == gCorpsData.corpsId) return RequestCorpsRedPointInfo(finish);
    finish();
  });
}

void RequestCorpsRedPointInfo(Action onDone) {
  SendRequest(Protocol3728{}, [onDone](const Protocol3728Reply& reply) {
    SetCorpsRedPointInfo(reply.redPoints);
    gCorpsData.canReceiveGiftIdList = reply.alliGiftIds;
    gCorpsData.todayHasReceiveGiftNum = reply.alncGiftClaim;
    PushEvent(EVENT_TYPE::e_event_type_corps_update_red_point);
    if (onDone) onDone();
  });
}

void RequestCorpsMemberList(Action onDone, bool isQuiet) {
  const Protocol3705 request{.allianceId = gCorpsData.corpsId};
  const auto store = [request, onDone](const Protocol3705Reply& reply) {
    // No alliance is without members: an empty list is one that was left out.
    if (!reply.members.empty() && request.allianceId == gCorpsData.corpsId) SetCorpsMembers(reply.members);
    if (onDone) onDone();
  };
  isQuiet ? SendQuietly(request, store) : SendRequest(request, store);
}

void RequestOtherCorpsMembers(int64_t allianceId, std::function<void(const std::vector<AllianceMember>&)> onReply) {
  SendRequest(Protocol3705{.allianceId = allianceId},
              [onReply](const Protocol3705Reply& reply) { onReply(reply.members); });
}

void RequestCorpsList(OnAlliances onReply) {
  SendRequest(Protocol3701{}, [onReply](const Protocol3701Reply& reply) { onReply(reply.alliance); });
}

void RequestSearchCorps(std::string_view name, OnAlliances onReply) {
  SendRequest(Protocol3702{.allianceName = std::string(name)},
              [onReply](const Protocol3702Reply& reply) { onReply(reply.alliance); });
}

// Joining and leaving

void JoinCorps(const AllianceInfo& alliance, Action onJoined) {
  if (IsHasCorps()) return Warn("loc_guild_join_tips_in_guild_already");
  const int64_t medalsNeeded = GetCupNeedNumByIdx(alliance.medalLimitIndex + 1);
  if (host::DataPlayer::GetBadge() < medalsNeeded) return Warn("loc_guild_join_tips_lackofmedal", medalsNeeded);
  if (alliance.examine) return ApplyToCorps(alliance, std::move(onJoined));
  RequestJoinCorps(alliance.id, std::move(onJoined));
}

void RequestJoinCorps(int64_t allianceId, Action onJoined) {
  SendRequest(Protocol3703{.allianceId = allianceId}, [onJoined](const Protocol3703Reply& reply) {
    if (reply.alliance) EnterCorps(*reply.alliance, onJoined);
  });
}

void RequestCorpsOtherInfo() {
  RequestChatData({CHAT_TYPE::alliance});
  RequestRallyList();
  RequestCorpsNoticeList(/*markRead=*/false);
  if (IsCorpsWarEnabled()) RequestCorpsBattleData();
}

void RequestQuitCorps(Action onDone) {
  SendRequest(Protocol3711{}, [onDone] {
    ClearCorpsInfo();
    if (onDone) onDone();
  });
}

void ClearCorpsInfo() {
  ClearCorpsData();
  host::DataPlayer::SetAllianceId(0);
  ForgetAllianceRallies();
  for (const int64_t chat : {CHAT_TYPE::alliance, CHAT_TYPE::previewAlliance}) ClearChatMsgByType(chat);
  ClearChatChannelRedPointNumType(CHAT_TYPE::alliance);
  PushEvent(EVENT_TYPE::e_event_type_corps_update_red_point);
  PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
  if (IsOnSharedMap()) QuitSLGMap();
}

void CloseCorpsWindows() {
  using enum WindowId;
  for (const WindowId window :
       {CorpsGiftDetail, CorpsGift, CorpsChangeBuild, CorpsDonateBubble, CorpsTechEffect, CorpsTechDetail, CorpsTech,
        CorpsConfirm, CorpsBubble, CorpsDonate, CorpsHelp, CorpsMember, CorpsInfo, CorpsList, CorpsMain}) {
    CloseWindow(window);
  }
}

}  // namespace game
