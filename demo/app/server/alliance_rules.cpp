#include "core/among.h"
#include "core/own_player.h"
#include "demo/app/server/by_request.h"
#include "records/alliance/data_corps.h"

namespace demo {
namespace {

using namespace game;

bool IsOwnAlliance(int64_t allianceId) { return allianceId != 0 && allianceId == gCorpsData.corpsInfo.id; }

/// Whoever leads it now still leads it when it is fetched again.
std::optional<Protocol3700Reply> Answer(const Protocol3700& request) {
  if (!IsOwnAlliance(request.allianceId)) return std::nullopt;
  const AllianceInfo& alliance = gCorpsData.corpsInfo;
  const CORPS_JOB_TYPE title = IsOwnPlayer(alliance.ownerId) ? CORPS_JOB_TYPE::leader : gCorpsData.selfTitle;
  return Protocol3700Reply{.alliance = alliance, .mine = AllianceMember{.title = static_cast<int64_t>(title)}};
}

std::optional<Protocol3705Reply> Answer(const Protocol3705& request) {
  if (!IsOwnAlliance(request.allianceId) || gCorpsData.memberList.empty()) return std::nullopt;
  return Protocol3705Reply{.members = gCorpsData.memberList};
}

/// Each donation of diamonds counts twice.
std::optional<Protocol3709Reply> Answer(const Protocol3709& request) {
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
  return reply;
}

std::optional<Protocol3716Reply> Answer(const Protocol3716& request) {
  const AllianceMember* member = FindAmong(request.memberId, gCorpsData.memberList, &AllianceMember::memberId);
  if (!member) return std::nullopt;
  return Protocol3716Reply{.title = member->title + (request.up ? -1 : 1)};
}

/// The two change places.
std::optional<Protocol3729Reply> Answer(const Protocol3729& request) {
  std::vector<AllianceMember> members = gCorpsData.memberList;
  AllianceMember *leader = FindAmong(gCorpsData.corpsInfo.ownerId, members, &AllianceMember::memberId),
                 *next = FindAmong(request.targetId, members, &AllianceMember::memberId);
  if (!leader || !next) return std::nullopt;
  leader->title = static_cast<int64_t>(CORPS_JOB_TYPE::assistant);
  next->title = static_cast<int64_t>(CORPS_JOB_TYPE::leader);
  AllianceInfo alliance = gCorpsData.corpsInfo;
  alliance.ownerId = next->memberId;
  alliance.ownerName = next->memberName;
  return Protocol3729Reply{.alliance = alliance, .members = {*leader, *next}};
}

}  // namespace

std::optional<Told> AnswerAboutAlliance(Deeds&, const std::string& request) {
  return AnswerOneOf<Protocol3700, Protocol3705, Protocol3709, Protocol3716, Protocol3729>(
      request, [](const auto& asked, News&) { return Answer(asked); });
}

}  // namespace demo
