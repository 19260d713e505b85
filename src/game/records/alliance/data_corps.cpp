// The record: what it answers, and how it changes.
#include "records/alliance/data_corps.h"
#include "core/among.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/data_corps_rally.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_corps_authority.h"
#include "tables/ct_corps_config.h"

namespace game {

CorpsStore& gCorpsData = NewRecord<CorpsStore>();

namespace {

// Points into `memberList`, or is null for a stranger. Replacing the list or erasing from it
// invalidates the pointer, so it must not be kept.
AllianceMember* FindMember(int64_t playerId) {
  return FindAmong(playerId, gCorpsData.memberList, &AllianceMember::memberId);
}

AllianceRedPoint* FindRedPoint(std::string_view type) {
  return FindAmong(type, gCorpsData.redPointInfo, &AllianceRedPoint::type);
}

CORPS_JOB_TYPE TitleOf(const AllianceMember& member) { return static_cast<CORPS_JOB_TYPE>(member.title); }

// The own title is held a second time in `selfTitle`, which GetAuthorityByType reads. Whatever
// changes a member's title has to update both.
void TakeOwnTitle(const AllianceMember& member) {
  if (IsOwnPlayer(member.memberId)) gCorpsData.selfTitle = TitleOf(member);
}

// A new authority needs a case here; without one it gives 0, which GetAuthorityByType takes as not
// permitted.
int64_t AuthorityCell(const ct_corps_authority& row, CORPS_AUTHORITY_TYPE authority) {
  switch (authority) {
    case CORPS_AUTHORITY_TYPE::dismiss: return row.dismiss;
    case CORPS_AUTHORITY_TYPE::verify: return row.verify;
    case CORPS_AUTHORITY_TYPE::kick: return row.kick;
    case CORPS_AUTHORITY_TYPE::upgrade: return row.upgrade;
    case CORPS_AUTHORITY_TYPE::promote: return row.promote;
    case CORPS_AUTHORITY_TYPE::option: return row.option;
    case CORPS_AUTHORITY_TYPE::notice: return row.notice;
  }
  return 0;
}

}  // namespace

// Questions

bool IsHasCorps() { return gCorpsData.corpsId > 0; }

bool GetAuthorityByType(CORPS_AUTHORITY_TYPE authority) {
  // The title serves as the id of the row. A title without a row grants nothing, and a cell grants
  // its authority by exactly 1.
  const ct_corps_authority* row = Table<ct_corps_authority>().row(static_cast<int64_t>(gCorpsData.selfTitle));
  return row && AuthorityCell(*row, authority) == 1;
}

const AllianceMember* GetSelfCorpsMember() {
  const std::optional<int64_t> playerId = host::DataPlayer::GetPlayerID();
  // Null while the host has no player id, and also while the own entry is not in the member list.
  return playerId ? FindMember(*playerId) : nullptr;
}

std::string GetCorpsJobName(int64_t title) {
  // Titles start at 1: 0, negative numbers and those past the end of the names give an empty text.
  return title > 0 && title < std::ssize(CORPS_JOB_NAME) ? tr(CORPS_JOB_NAME[title]) : "";
}

AllianceSummary ToAllianceSummary(const AllianceInfo& alliance) {
  return {.alliId = alliance.id,
          .name = alliance.name,
          .flagBack = alliance.flagBack,
          .flagFront = alliance.flagFront,
          .allyCount = alliance.curNum,
          .allyCapacity = alliance.maxNum,
          .zoneId = alliance.zoneId};
}

int64_t GetCorpsConstValue(int64_t key) { return ToCount(Table<ct_corps_config>().at(key).value); }

std::vector<int64_t> GetCorpsConstList(int64_t key) { return ParseNumbers(Table<ct_corps_config>().at(key).value); }

int64_t GetMedalsToJoin(int64_t medalLimitIndex) {
  const std::vector<int64_t> medals = GetCorpsConstList(CORPS_CONST_KEY::join_cup_need);
  // The index counts from 0: with the list 0, 100, 200 an index of 1 asks for 100 medals. An index
  // outside the list asks for none.
  return medalLimitIndex >= 0 && medalLimitIndex < std::ssize(medals) ? medals[medalLimitIndex] : 0;
}

bool IsCorpsWarEnabled() {
  constexpr int64_t warSwitch = 242;
  const ct_battle_config* setting = Table<ct_battle_config>().row(warSwitch);
  // The war is off unless the setting exists and equals 1.
  return setting && ToReal(setting->value) == 1;
}

int64_t GetCorpsRedPointByType(std::string_view type) {
  const AllianceRedPoint* redPoint = FindRedPoint(type);
  return redPoint ? redPoint->count : 0;
}

int64_t GetCorpsRedPointNum() {
  using namespace CORPS_RED_POINT_TYPE;
  // Help, donations and applications are counts that were sent to the record; those of rallies and
  // gifts come from the modules that keep them.
  return GetCorpsRedPointByType(help) + GetCorpsRedPointByType(donate) + GetCorpsRedPointByType(apply) +
         GetCorpsRallyRedPointNum() + GetCorpsGiftRedPointNum();
}

// Changes

void SetCorpsInfo(const AllianceInfo& alliance) {
  // The id in this record decides IsHasCorps, and the host has its own copy. They are set together
  // so that both sides name the same alliance.
  gCorpsData.corpsInfo = alliance;
  gCorpsData.corpsId = alliance.id;
  host::DataPlayer::SetAllianceId(alliance.id);
}

// Takes the list as a whole and derives the numbers of members and of those online from it,
// overwriting what SetCorpsInfo stored as `curNum`.
void SetCorpsMembers(std::vector<AllianceMember> members) {
  const auto isOnline = [](const AllianceMember& member) {
    return timeutils::GetLastLoginStr(member.lastLoginTime).isOnline;
  };
  gCorpsData.memberList = std::move(members);
  gCorpsData.corpsInfo.curNum = std::ssize(gCorpsData.memberList);
  gCorpsData.onlineMemberNum = std::ranges::count_if(gCorpsData.memberList, isOnline);
  // Has to follow the assignment of the list, which GetSelfCorpsMember searches. If the player is
  // not in it, the former title stays.
  if (const AllianceMember* self = GetSelfCorpsMember()) gCorpsData.selfTitle = TitleOf(*self);
}

// Overwrites the entries already held. A member who is not in the list is not added, though his
// title and leadership are still taken over below.
void UpdateCorpsMember(const std::vector<AllianceMember>& members) {
  for (const AllianceMember& member : members) {
    if (AllianceMember* held = FindMember(member.memberId)) *held = member;
    TakeOwnTitle(member);
    // The owner in the alliance's info follows the leader's title; IsCorpsBattleLeader depends on
    // that id.
    if (TitleOf(member) == CORPS_JOB_TYPE::leader) {
      gCorpsData.corpsInfo.ownerId = member.memberId;
      gCorpsData.corpsInfo.ownerName = member.memberName;
    }
  }
}

void ChangeMemberTitle(int64_t playerId, int64_t title) {
  // Done apart from the list, so the player's authorities change even if his own entry has not
  // been fetched.
  if (IsOwnPlayer(playerId)) gCorpsData.selfTitle = static_cast<CORPS_JOB_TYPE>(title);
  if (AllianceMember* member = FindMember(playerId)) member->title = title;
}

void DelCorpsMember(int64_t playerId) {
  std::erase_if(gCorpsData.memberList, [&](const AllianceMember& member) { return member.memberId == playerId; });
}

// Replaces all counts and pushes no event, unlike the update of a single one below.
void SetCorpsRedPointInfo(std::vector<AllianceRedPoint> redPoints) { gCorpsData.redPointInfo = std::move(redPoints); }

void UpdateCorpsOneRedPoint(const AllianceRedPoint& redPoint) {
  AllianceRedPoint* held = FindRedPoint(redPoint.type);
  // A type that the last full list did not contain is ignored, and then no event is pushed.
  if (!held) return;
  *held = redPoint;
  PushEvent(EVENT_TYPE::e_event_type_corps_update_red_point);
}

}  // namespace game
