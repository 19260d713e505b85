#include "demo/app/server/alliance_rules.h"
#include <algorithm>
#include "core/own_player.h"
#include "demo/app/server/by_request.h"
#include "host/pb.h"
#include "records/alliance/data_corps.h"

namespace demo {
namespace {

using namespace game;
using host::pb::encodeAny;
using Reply = std::optional<std::string>;

bool IsOwnAlliance(int64_t allianceId) { return allianceId != 0 && allianceId == gCorpsData.corpsInfo.id; }

AllianceMember* FindMember(std::vector<AllianceMember>& members, int64_t memberId) {
  const auto member = std::ranges::find(members, memberId, &AllianceMember::memberId);
  return member == members.end() ? nullptr : &*member;
}

/// Whoever leads it now still leads it when it is fetched again.
Reply Answer(const Protocol3700& request) {
  if (!IsOwnAlliance(request.allianceId)) return std::nullopt;
  const AllianceInfo& alliance = gCorpsData.corpsInfo;
  const CORPS_JOB_TYPE title = IsOwnPlayer(alliance.ownerId) ? CORPS_JOB_TYPE::leader : gCorpsData.selfTitle;
  return encodeAny(
      Protocol3700Reply{.alliance = alliance, .mine = AllianceMember{.title = static_cast<int64_t>(title)}});
}

Reply Answer(const Protocol3705& request) {
  if (!IsOwnAlliance(request.allianceId) || gCorpsData.memberList.empty()) return std::nullopt;
  return encodeAny(Protocol3705Reply{.members = gCorpsData.memberList});
}

/// Each donation of diamonds counts twice.
Reply Answer(const Protocol3709& request) {
  constexpr int64_t ofGold = 1;
  constexpr double twice = 2;
  if (!gCorpsData.memberDonateInfo) return std::nullopt;
  AllianceDonation all = gCorpsData.allianceDonateInfo;
  MemberDonation own = *gCorpsData.memberDonateInfo;
  if (own.ordinaryDonate + own.seniorDonate == 0) ++all.memberCount;

  const bool isOfGold = request.donateType == ofGold;
  ++(isOfGold ? own.ordinaryDonate : own.seniorDonate);
  const int64_t material = isOfGold ? GetCorpsConstValue(CORPS_CONST_KEY::donate_gold_get_score)
                                    : GetCorpsConstValue(CORPS_CONST_KEY::donate_diamond_get_score) * 2;
  all.todayMaterialNum += material;
  all.totalMaterialNum += material;
  Protocol3709Reply reply{.allianceDonate = all, .memberDonate = own};
  if (!isOfGold) reply.critical = twice;
  return encodeAny(reply);
}

Reply Answer(const Protocol3716& request) {
  const AllianceMember* member = FindMember(gCorpsData.memberList, request.memberId);
  if (!member) return std::nullopt;
  return encodeAny(Protocol3716Reply{.title = member->title + (request.up ? -1 : 1)});
}

/// The two change places.
Reply Answer(const Protocol3729& request) {
  std::vector<AllianceMember> members = gCorpsData.memberList;
  AllianceMember *leader = FindMember(members, gCorpsData.corpsInfo.ownerId),
                 *next = FindMember(members, request.targetId);
  if (!leader || !next) return std::nullopt;
  leader->title = static_cast<int64_t>(CORPS_JOB_TYPE::assistant);
  next->title = static_cast<int64_t>(CORPS_JOB_TYPE::leader);
  AllianceInfo alliance = gCorpsData.corpsInfo;
  alliance.ownerId = next->memberId;
  alliance.ownerName = next->memberName;
  return encodeAny(Protocol3729Reply{.alliance = alliance, .members = {*leader, *next}});
}

}  // namespace

std::optional<std::string> AnswerAboutAlliance(const std::string& request) {
  return AnswerOneOf<Protocol3700, Protocol3705, Protocol3709, Protocol3716, Protocol3729>(
      request, [](const auto& asked) { return Answer(asked); });
}

}  // namespace demo
