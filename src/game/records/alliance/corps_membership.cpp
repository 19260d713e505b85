// The ways into an alliance, to its screens and out of it again.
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
#include "records/player/data_attribute_buff.h"
#include "records/social/data_chat.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/data_slg_server.h"

namespace game {
namespace {

bool IsOnSharedMap() { return IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION); }

/// The server has taken the player in.
void EnterCorps(const AllianceInfo& alliance) {
  // Comes before the request, as the reply below asks IsHasCorps, which reads the id stored here.
  SetCorpsInfo(alliance);
  Inform("loc_guild_join_successful_tips", alliance.name);
  // The main window opens from the reply, when the alliance's own data has been fetched; the
  // windows for joining are closed without waiting for it.
  RequestCorpsInfo(alliance.id, [](const AllianceInfo&) {
    if (!IsHasCorps()) return;  // removed again meanwhile
    RequestCorpsOtherInfo();
    PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
    OpenWindow(WindowId::CorpsMain);
  });
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_CROPS_JOIN);
  CloseWindow(WindowId::CorpsJoin);
  CloseWindow(WindowId::CorpsInfo);
}

void ApplyToCorps(const AllianceInfo& alliance) {
  // The alliance is copied into the callback, since the caller's reference may be gone when the
  // reply comes.
  SendRequest(Protocol3712{.allianceId = alliance.id}, [alliance](const Protocol3712Reply& reply) {
    // Without a result the application is merely pending and the player is told so. With one he is
    // a member at once, just as after RequestJoinCorps.
    if (!reply.result) return Inform("loc_guild_join_request");
    EnterCorps(alliance);
  });
}

void CloseCorpsWindows() {
  using enum WindowId;
  // Any further window that shows alliance data belongs in this list, or it stays open after
  // ForgetCorps has emptied the record.
  for (const WindowId window : {CorpsGVEMemberInfo, CorpsGVETeamInfo,  CorpsGVETeamList, CorpsGiftDetail, CorpsGift,
                                CorpsChangeBuild,   CorpsDonateBubble, CorpsTechEffect,  CorpsTechDetail, CorpsTech,
                                CorpsConfirm,       CorpsBubble,       CorpsDonate,      CorpsHelp,       CorpsMember,
                                CorpsInfo,          CorpsList,         CorpsSelectBadge, CorpsCreate,     CorpsMain}) {
    CloseWindow(window);
  }
}

}  // namespace

// Opening the screens

bool TryOpenCorps() {
  // On the shared map there is no city building to check, so the steps below are skipped.
  if (IsOnSharedMap()) return true;
  if (const CorpsRebuildCheck check = CorpsBuildingIsCanRebuild(); !check.isCanRebuild) {
    Warn("loc_guild_create_tip_level_not_enough", check.levelNeeded);
    return false;
  }
  const auto city = GetSceneGame();
  const auto building = city ? city->GetObjectByObjType(host::ENUM_OBJECT_TYPE::OBJECT_BUILDING_ARMYGROUP) : nullptr;
  // Outside the city, or without the alliance building in it, nothing opens and no message
  // appears.
  if (!building) return false;
  if (!WaitsForRebuilding(*building)) return true;
  // The tap goes to the building's rebuilding operation instead, and the false below keeps the
  // caller from opening a screen on top of it.
  PushEvent(host::event_building_operation_back{
      .m_pSender = building, .m_iOperationId = host::BUILDING_MENU_OPERATION::kBuildingOperation_rebuilding});
  return false;
}

void OpenCorps() {
  if (!TryOpenCorps()) return;
  if (!IsHasCorps()) return OpenWindow(WindowId::CorpsJoinOrCreate);
  RequestCorpsInfo(gCorpsData.corpsId, [](const AllianceInfo&) {
    // Asked again, because the player may have lost the alliance while the request was under way.
    if (IsHasCorps()) OpenWindow(WindowId::CorpsMain);
  });
}

// Joining

void JoinCorps(const AllianceInfo& alliance) {
  // The tests run from the plainest refusal to the server request: membership, then medals, then
  // the way in. Having exactly the medals needed is enough.
  if (IsHasCorps()) return Warn("loc_guild_join_tips_in_guild_already");
  const int64_t medalsNeeded = GetMedalsToJoin(alliance.medalLimitIndex);
  if (host::DataPlayer::GetBadge() < medalsNeeded) return Warn("loc_guild_join_tips_lackofmedal", medalsNeeded);
  // An alliance that examines its applicants gets an application; any other is joined directly.
  if (alliance.examine) return ApplyToCorps(alliance);
  RequestJoinCorps(alliance.id);
}

void RequestJoinCorps(int64_t allianceId) {
  SendRequest(Protocol3703{.allianceId = allianceId}, [](const Protocol3703Reply& reply) {
    // A reply without an alliance changes nothing here.
    if (reply.alliance) EnterCorps(*reply.alliance);
  });
}

void RequestCorpsOtherInfo() {
  RequestChatData({CHAT_TYPE::alliance});
  RequestRallyList();
  RequestCorpsNoticeList(/*markRead=*/false);
  if (IsCorpsWarEnabled()) RequestCorpsBattleData();
}

// Leaving

void RequestQuitCorps() {
  // The id is copied when the request is sent, so the reply is matched against the alliance that
  // was being left.
  SendRequest(Protocol3711{}, [corpsId = gCorpsData.corpsId] {
    if (gCorpsData.corpsId == corpsId) ForgetCorps();  // else he is in another one by now
  });
}

void ForgetCorps() {
  // The record is emptied before any event is pushed, so listeners that ask IsHasCorps already get
  // no. This also resets members, own title and red points.
  gCorpsData = {};
  // The host and the attribute buffs keep data of their own, which the reset above does not reach.
  host::DataPlayer::SetAllianceId(0);
  gAttributeBuff.alncBenefits.clear();
  ForgetAllianceRallies();
  ForgetAllianceMilitary();
  for (const int64_t chat : {CHAT_TYPE::alliance, CHAT_TYPE::previewAlliance}) ClearChatMsgByType(chat);
  ClearChatChannelRedPointNumType(CHAT_TYPE::alliance);
  PushEvent(EVENT_TYPE::e_event_type_corps_update_red_point);
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_red_point_refresh);  // the war is for members
  PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
  RunAsAwaited(CloseCorpsWindows);                // they show what is gone, however late that is known
  if (IsOnSharedMap()) RunAsAwaited(QuitSLGMap);  // nobody stays there without an alliance
}

}  // namespace game
