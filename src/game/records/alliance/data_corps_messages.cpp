// What the server tells of the other members' doings. The record always follows; toasts, and most events for the
// alliance's windows, come only in the scenes that show tips.
#include <utility>
#include "core/scenes.h"
#include "core/tables.h"
#include "core/toast.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "protocol/module_11_player.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/data_corps_notice.h"
#include "records/city/data_building.h"
#include "records/player/data_login.h"
#include "records/social/data_chat.h"
#include "records/worldmap/slg_warning.h"
#include "tables/ct_corps_tech.h"

namespace game {
namespace {

/// The summary may name another alliance than before: much can happen while the player is away. One without an id says
/// that he has none at a login, and later nothing at all about the alliance.
void OnPlayerSummary(const Message11101& summary) {
  if (!summary.playerInfo) return;
  // The flag is cleared by the first summary with player info. One without it has returned above,
  // so the next summary still counts as the login's.
  const bool isOfLogin = std::exchange(gConnectionData.isAllianceOld, false);
  // Without an id, a login yields 0, which means no alliance; a later summary yields the current
  // id, so the comparison below ends the handler.
  const int64_t allianceId = summary.playerInfo->allianceId.value_or(isOfLogin ? 0 : gCorpsData.corpsId);
  // Stands before the comparison, so it also runs when the record already says that there is no
  // alliance.
  if (isOfLogin && allianceId == 0) ForgetSLGMilitary();
  if (allianceId == gCorpsData.corpsId) return;
  // The old alliance is forgotten before the new id is stored, or its data would stand under that
  // id.
  if (IsHasCorps()) {
    ForgetCorps();
    host::DataPlayer::SetAllianceId(allianceId);
  }
  gCorpsData.corpsId = allianceId;
  // Asked a second time because the id has changed: the first call was about the old alliance,
  // this one is about the new.
  if (IsHasCorps()) PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
}

// Membership

void EndMembership(const char* reason, const PlayerText& operatorName) {
  // Serves both a dismissed alliance and a removed member, which differ only in the toast's text.
  // The record is cleared in every scene.
  ForgetCorps();
  if (GetCurSceneIsCanShowTips()) Inform(reason, operatorName);
}

void OnApplicationDecided(const Message13765& decision) {
  if (!decision.alliance) return;
  // A refusal changes nothing in the record, but its toast still needs the alliance for the name.
  // After an acceptance the info is stored first, and then the rest is requested.
  if (decision.result) {
    SetCorpsInfo(*decision.alliance);
    RequestCorpsRedPointInfo();
    RequestCorpsOtherInfo();
    PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
  }
  if (!GetCurSceneIsCanShowTips()) return;
  Inform(decision.result ? "loc_guild_join_successful" : "loc_guild_tips_refuse", decision.alliance->name);
}

void OnLeaderChanged(const Message13762& change) {
  if (!change.newOwner || !change.oldOwner) return;
  // The former leader is passed along with the new one, because both titles change; a message that
  // lacks either is ignored above.
  UpdateCorpsMember({*change.newOwner, *change.oldOwner});
  if (!GetCurSceneIsCanShowTips()) return;
  Inform("loc_guild_manage_new_leader_massage", change.newOwner->memberName);
  PushEvent(EVENT_TYPE::e_event_type_corps_replace_leader_success);
}

void OnTitleChanged(const Message13767& change) {
  const int64_t title = change.member->title;
  ChangeMemberTitle(change.member->memberId, title);
  if (!GetCurSceneIsCanShowTips()) return;
  Inform(change.up ? "loc_guild_tips_level_up" : "loc_guild_tips_level_down", change.operatorName,
         GetCorpsJobName(title));
  // Between these two titles the player gains or loses the applications, and their dot with them.
  const CORPS_JOB_TYPE border = change.up ? CORPS_JOB_TYPE::assistant : CORPS_JOB_TYPE::elite;
  // Raised to assistant or lowered to elite, the player has just crossed the border. Raised to
  // elite or lowered to assistant, he has not, and nothing needs to be fetched.
  if (title == static_cast<int64_t>(border)) RequestCorpsRedPointInfo();
  PushEvent(change.up ? EVENT_TYPE::e_event_type_corps_title_up_push : EVENT_TYPE::e_event_type_corps_title_down_push);
}

// Services

/// The list of technologies stays as it is: a window that shows it fetches it on the event.
void OnResearch(const Message13761& research) {
  constexpr int64_t started = 0, finished = 1;
  // Nothing of this message goes into the record, so without tips there is nothing to do.
  if (!GetCurSceneIsCanShowTips() || !research.tech) return;
  // The table has a row for each level, keyed by the sum: a techId of 300 at level 4 reads row
  // 304.
  const ct_corps_tech* row = Table<ct_corps_tech>().row(research.tech->techId + research.tech->level);
  if (!row) return;
  if (research.type == started) {
    Inform("loc_guild_tech_update_tips", research.operatorName, tr(row->name));
    PushEvent(EVENT_TYPE::e_event_type_corps_tech_upgrade_start);
  } else if (research.type == finished) {
    Inform("loc_guild_tech_update_finished_tips", tr(row->name));
  }
}

void OnDonation(const Message13763& donation) {
  // Stored before the red point is calculated. The calculation and the event follow even if the
  // message brings no donation info, and in every scene.
  if (donation.allianceDonate) SetCorpsAllianceDonateInfo(*donation.allianceDonate);
  CalculateCorpsDonateRedPoint();
  PushEvent(EVENT_TYPE::e_event_type_corps_receive_donate_push);
}

// A message is taken as being about a building or else about a technology; if it held both, the
// building would win. The record is updated before the host's progress display and the events,
// which would otherwise work with the old times.
void ShortenHelpedWork(const Message13766& helped) {
  if (helped.building) {
    UpdateBuilding(*helped.building);
    host::DataBuilding::updateBuildingProgressPipe();
    QueueEvent(EVENT_TYPE::e_event_gm_auto_build_success);
    PushEvent(EVENT_TYPE::e_event_gm_level_up_success);
    PushEvent(EVENT_TYPE::e_event_update_buildOrUpgrade_state);
  } else if (helped.tech) {
    UpdateTechnology(*helped.tech);
    host::DataBuilding::updateBuildingProgressPipe();
    PushEvent(EVENT_TYPE::e_event_resource_diamond_reduce);
    PushEvent(EVENT_TYPE::e_event_gm_upgrade_success);
  }
}

std::string DescribeHelp(const AllianceHelpRequest& help, const PlayerText& helperName) {
  const std::string name = GetCorpsHelpName(help);
  // The arguments differ in order and number between the three texts, so each branch must match
  // its own. A building with a target level of 1 or less is a new one, and its text names no
  // level.
  if (help.helpType == CorpsHelpType::Technology) return tr("loc_guild_tips_study", helperName, help.tgtLvl, name);
  if (help.helpType != CorpsHelpType::Building) return "";
  if (help.tgtLvl <= 1) return tr("loc_guild_tips_build", helperName, name);
  return tr("loc_guild_tips_update", helperName, help.tgtLvl, name);
}

void OnHelped(const Message13766& helped) {
  // A request that helpInfo does not hold is ignored here. The toast below therefore describes the
  // message's own copy and not the record's.
  UpdateOneHelp(*helped.help);
  ShortenHelpedWork(helped);
  if (!GetCurSceneIsCanShowTips()) return;
  InformText(DescribeHelp(*helped.help, helped.helperName));
  PushEvent(EVENT_TYPE::e_event_type_corps_receive_help_push);
}

/// The server's count of help requests is the same for all members, so the player's own is taken from the list.
void OnRedPoint(const Message13768& change) {
  // A copy, since the count may be replaced. If the message lists 6 requests, of which 1 is the
  // player's own and 1 has his help already, the dot gets 4, provided the others have room for a
  // helper. Other types keep the server's count.
  AllianceRedPoint redPoint = *change.redPoint;
  if (redPoint.type == CORPS_RED_POINT_TYPE::help) redPoint.count = GetCorpsCanHelpNum(change.help);
  UpdateCorpsOneRedPoint(redPoint);
}

void OnGiftSent(const Message23769& sent) {
  if (!sent.gifts) return;
  // The gift is in the record before the event goes out, so a window that reads the list on it
  // finds the gift.
  AddNewCorpsGiftData(*sent.gifts);
  PushEvent(EVENT_TYPE::e_event_type_corps_gift_send);
}

void OnNoticesChanged(const Message23770& change) {
  // One message may carry a deletion, a new notice or both, and each pushes its own event. An id
  // of 0 means that nothing was deleted.
  if (change.delete_ > 0) {
    DeleteOneCorpsNotice(change.delete_);
    PushEvent(EVENT_TYPE::e_event_type_delete_corps_notice);
  }
  if (change.announce) {
    AddOneNewCorpsNotice(*change.announce);
    AddCorpsNoticeChatMsg(change.announce->sender->name);
    PushEvent(EVENT_TYPE::e_event_type_add_corps_notice);
  }
}

}  // namespace

// Each case must name the message type that belongs to its id, as the compiler cannot check the
// pairing. Messages with other ids are ignored.
void CorpsPushHandler(const ServerMessage& message) {
  switch (message.id) {
    case 11101: return OnPlayerSummary(message.As<Message11101>());
    case 13760: return EndMembership("loc_guild_tips_dimiss", message.As<Message13760>().operatorName);
    case 13761: return OnResearch(message.As<Message13761>());
    case 13762: return OnLeaderChanged(message.As<Message13762>());
    case 13763: return OnDonation(message.As<Message13763>());
    case 13764: return EndMembership("loc_guild_tips_kick", message.As<Message13764>().operatorName);
    case 13765: return OnApplicationDecided(message.As<Message13765>());
    case 13766: return OnHelped(message.As<Message13766>());
    case 13767: return OnTitleChanged(message.As<Message13767>());
    case 13768: return OnRedPoint(message.As<Message13768>());
    case 23769: return OnGiftSent(message.As<Message23769>());
    case 23770: return OnNoticesChanged(message.As<Message23770>());
  }
}

}  // namespace game
