/*
 * Sends the requests that found and run an alliance, and changes gCorpsData once they are
 * answered. Where a step pushes an event, the record has been changed before, so listeners read
 * the new state. Prices are read when the request goes out and spent in the reply's handler.
 */
#include "records/alliance/data_corps_manage.h"
#include "core/own_player.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/alliance/data_corps_battle.h"
#include "records/player/data_resource.h"
#include "records/social/data_chat.h"

namespace game {
namespace {

/// A new alliance has neither rallies nor notices to fetch.
void EnterFoundedCorps() {
  // Needs gCorpsData.corpsId to be that of the new alliance, since the info is fetched by it. The
  // event and the main window wait for that info; the chat and the battle data are requested
  // without waiting.
  RequestChatData({CHAT_TYPE::alliance});
  RequestCorpsInfo(gCorpsData.corpsId, [](const AllianceInfo&) {
    PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
    OpenWindow(WindowId::CorpsMain);
  });
  if (IsCorpsWarEnabled()) RequestCorpsBattleData();
}

void StoreNewLeader(const codec::Sub<AllianceInfo>& alliance, const std::vector<AllianceMember>& changed) {
  // A reply without the alliance still updates the members. The dots are fetched anew because they
  // depend on the player's title, which may just have changed.
  if (alliance) SetCorpsInfo(*alliance);
  UpdateCorpsMember(changed);
  RequestCorpsRedPointInfo();
}

}  // namespace

Amount GetCorpsDiamondPrice(int64_t key) { return {ResourceIcon::Diamond, GetCorpsConstValue(key)}; }

// The alliance

void RequestCheckCorpsName(std::string_view name, std::function<void(bool isTaken)> onReply) {
  SendQuietly(Protocol3706{.allianceName = std::string(name)},
              [onReply](const Protocol3706Reply& reply) { onReply(reply.repeated); });
}

void RequestCreateCorps(const Protocol3704& corps, Action onDone) {
  const Amount price = GetCorpsDiamondPrice(CORPS_CONST_KEY::create_cost_diamond);
  SendOnce(corps, [price, onDone](const Protocol3704Reply& reply) {
    // Without an alliance in the reply nothing was founded: no diamonds are spent and `onDone` is
    // not called.
    if (!reply.alliance) return;
    SetCorpsInfo(*reply.alliance);
    SpendPrice({price});
    Inform("loc_guild_create_successful", GetOwnName());
    EnterFoundedCorps();
    if (onDone) onDone();
  });
}

void RequestModifyCorpsInfo(const Protocol3714& settings, Action onDone) {
  // The handler gets no data from the server, so it copies the settings that were sent, which is
  // why they are captured by value. The badge is left alone; RequestModifyCorpsFlag changes it.
  SendRequest(settings, [settings, onDone] {
    AllianceInfo& alliance = gCorpsData.corpsInfo;
    alliance.name = PlayerText(settings.allianceName);
    alliance.notice = PlayerText(settings.notice);
    alliance.examine = settings.examine;
    alliance.medalLimitIndex = settings.medalLimitIndex;
    PushEvent(EVENT_TYPE::e_event_type_corps_modify_info_success);
    if (onDone) onDone();
  });
}

void RequestModifyCorpsFlag(int64_t flagBack, int64_t flagFront, Action onDone) {
  const Amount price = GetCorpsDiamondPrice(CORPS_CONST_KEY::modify_flag_cost_diamond);
  SendOnce(Protocol3715{.flagBack = flagBack, .flagFront = flagFront}, [=] {
    gCorpsData.corpsInfo.flagBack = flagBack;
    gCorpsData.corpsInfo.flagFront = flagFront;
    SpendPrice({price});
    PushEvent(EVENT_TYPE::e_event_type_corps_modify_info_success);
    if (onDone) onDone();
  });
}

void RequestDismissCorps() {
  // The id is captured when the request is sent. If it went out for alliance 5 and the player is
  // in 8 when the reply comes, the record of 8 stays.
  SendRequest(Protocol3707{}, [corpsId = gCorpsData.corpsId] {
    if (gCorpsData.corpsId == corpsId) ForgetCorps();  // else he is in another one by now
  });
}

// Applications

void RequestApplyList(Action onDone) {
  SendRequest(Protocol3718{}, [onDone](const Protocol3718Reply& reply) {
    gCorpsData.applyList = reply.apply;
    // Fetching the list is what clears the dot, so the count is 0 even if applications are still
    // open.
    UpdateCorpsOneRedPoint({.type = CORPS_RED_POINT_TYPE::apply, .count = 0});
    if (onDone) onDone();
  });
}

void AgreeOrRefuseJoin(int64_t applicantId, bool isAgreed) {
  // The application leaves the list whether it was accepted or refused.
  SendRequest(Protocol3713{.applicantId = applicantId, .join = isAgreed}, [applicantId] {
    DelCorpsJoinApply(applicantId);
    PushEvent(EVENT_TYPE::e_event_type_corps_agree_or_refuse_success);
  });
}

void DelCorpsJoinApply(int64_t applicantId) {
  std::erase_if(gCorpsData.applyList, [&](const AllianceApplication& one) { return one.applicantId == applicantId; });
}

// Members

void KickOut(int64_t memberId) {
  SendRequest(Protocol3719{.memberId = memberId}, [memberId] {
    DelCorpsMember(memberId);
    PushEvent(EVENT_TYPE::e_event_type_corps_update_member_list);
  });
}

void UpOrDownTitle(int64_t memberId, bool isUp) {
  SendRequest(Protocol3716{.memberId = memberId, .up = isUp}, [memberId](const Protocol3716Reply& reply) {
    // The title comes from the reply and is not worked out here; `isUp` merely tells the server
    // the direction.
    ChangeMemberTitle(memberId, reply.title);
    PushEvent(EVENT_TYPE::e_event_type_corps_update_member_list);
  });
}

void TransferLeader(int64_t memberId) {
  SendRequest(Protocol3729{.targetId = memberId}, [](const Protocol3729Reply& reply) {
    StoreNewLeader(reply.alliance, reply.members);
    PushEvent(EVENT_TYPE::e_event_type_corps_replace_leader_success);
  });
}

void ReplaceLeader() {
  const Amount price = GetCorpsDiamondPrice(CORPS_CONST_KEY::leader_replace_cost_diamond);
  // Unlike in TransferLeader, the player himself becomes the leader, so he pays the price and the
  // toast bears his name.
  SendOnce(Protocol3717{}, [price](const Protocol3717Reply& reply) {
    StoreNewLeader(reply.alliance, reply.members);
    SpendPrice({price});
    PushEvent(EVENT_TYPE::e_event_type_corps_replace_leader_success);
    Inform("loc_guild_manage_new_leader_massage", GetOwnName());
  });
}

}  // namespace game
