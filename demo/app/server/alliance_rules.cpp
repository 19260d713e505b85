/*
 * Plays the server's part in what concerns an alliance. An Answer builds the whole reply from what
 * the client holds in gCorpsData, or returns nothing when that does not suffice; a Continue takes
 * a reply that exists and corrects it. gCorpsData is only read and copied here, while the player's
 * own changes collect in Deeds until a reply tells them. Counters there are set to zero once told,
 * so that no change counts twice. The two functions at the end choose the overload by the type of
 * the request.
 */
#include "core/among.h"
#include "core/own_player.h"
#include "core/timeutils.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_tech.h"
#include "records/player/data_player_profile.h"

namespace demo {
namespace {

using namespace game;

// Zero stands for no alliance. Without the first check, a request for 0 would fit whenever the
// client's own id is 0 too.
bool IsOwnAlliance(int64_t allianceId) { return allianceId != 0 && allianceId == gCorpsData.corpsInfo.id; }

/// Whoever has just joined is a plain member.
int64_t GetOwnTitle() {
  const bool isNew = gCorpsData.selfTitle == CORPS_JOB_TYPE::CORPS_JOB_TYPE_NONE;
  const CORPS_JOB_TYPE title = isNew ? CORPS_JOB_TYPE::member : gCorpsData.selfTitle;
  // Being the owner outweighs the stored title, so the leader is told his title even where
  // selfTitle says something else.
  return static_cast<int64_t>(IsOwnPlayer(gCorpsData.corpsInfo.ownerId) ? CORPS_JOB_TYPE::leader : title);
}

/// Whoever leads it now still leads it when it is fetched again.
std::optional<Protocol3700Reply> Answer(Deeds& deeds, const Protocol3700& request) {
  if (!IsOwnAlliance(request.allianceId)) return std::nullopt;
  AllianceInfo alliance = gCorpsData.corpsInfo;
  // The client's count lacks the members who came or went since it was told. With 20 known and 2
  // accepted the reply says 22, and the exchange keeps the next one from adding the 2 again. The
  // change can be negative after a dismissal.
  alliance.curNum += std::exchange(deeds.moreMembers, 0);
  // The leader's name is taken afresh, since the stored one may be older than the player's present
  // name.
  if (IsOwnPlayer(alliance.ownerId)) alliance.ownerName = GetOwnSummary().name;
  return Protocol3700Reply{.alliance = alliance, .mine = AllianceMember{.title = GetOwnTitle()}};
}

AllianceMember MakeOwnMember() {
  const PlayerSummary own = GetOwnSummary();
  return {.memberId = own.playerId,
          .memberName = own.name,
          .title = GetOwnTitle(),
          .level = own.level,
          .headIcon = own.headIcon,
          .headFrame = own.headFrame,
          .medal = host::DataPlayer::GetBadge(),
          .power = own.power};
}

/// With those whom the player has accepted, and with himself where he has joined.
Protocol3705Reply Continue(Deeds& deeds, const Protocol3705& request, Protocol3705Reply reply) {
  if (!IsOwnAlliance(request.allianceId)) return reply;
  // The client's list, once there is one, replaces that of the reply, so changes made since then
  // are kept.
  if (!gCorpsData.memberList.empty()) reply.members = gCorpsData.memberList;
  for (const AllianceMember& accepted : deeds.acceptedMembers) {
    // Accepted members stay in the deeds after they are told, so each later call meets them again.
    // The check keeps them from being listed twice.
    if (!IsAmong(accepted.memberId, reply.members, &AllianceMember::memberId)) reply.members.push_back(accepted);
  }
  // The full list already shows who came and went. A change left standing here would be added once
  // more by the next answer to 3700.
  deeds.moreMembers = 0;
  // Looked up only after the loop above, because push_back may move the elements and leave an
  // earlier pointer dangling.
  AllianceMember* own = FindAmong(GetOwnSummary().playerId, reply.members, &AllianceMember::memberId);
  if (!own) own = &reply.members.emplace_back(MakeOwnMember());
  const int64_t earned = std::exchange(deeds.earnedContribution, 0);
  own->curContributionValue += earned;
  // Spending lowers only contributionNum. With 30 earned and 10 spent, curContributionValue grows
  // by 30 and contributionNum by 20. Both counters are emptied on the way, so the next list does
  // not add them again.
  own->contributionNum += earned - std::exchange(deeds.spentContribution, 0);
  return reply;
}

/// What the old alliance has not told him of yet does not follow him into the next, and its members leave his rallies.
void ForgetAlliance(Deeds& deeds) {
  deeds.acceptedMembers.clear();
  deeds.moreMembers = deeds.earnedContribution = deeds.spentContribution = 0;
  // A rally stays only when the player's marches have an entry under the same leader's id. The
  // loop below then empties the joiner of those that stay.
  std::erase_if(deeds.rallies, [&](const auto& rally) { return !deeds.marches.contains(rally.first); });
  for (auto& [leaderId, rally] : deeds.rallies) rally.joiner.clear();
}

/// He dismisses it.
std::optional<Protocol3707> Answer(Deeds& deeds, const Protocol3707&) {
  ForgetAlliance(deeds);
  return Protocol3707{};
}

/// He leaves it.
std::optional<Protocol3711> Answer(Deeds& deeds, const Protocol3711&) {
  ForgetAlliance(deeds);
  return Protocol3711{};
}

// Applications

std::optional<Protocol3713> Answer(Deeds& deeds, const Protocol3713& request) {
  const auto* who = FindAmong(request.applicantId, gCorpsData.applyList, &AllianceApplication::applicantId);
  // Only an applicant whom the client knows can be decided on, since the new member is made from
  // his application.
  if (!who) return std::nullopt;
  // Noted for a refusal as well as for an acceptance: either way he has to vanish from the list in
  // 3718 and from the count in 3728.
  deeds.decidedApplicants.insert(request.applicantId);
  if (!request.join) return Protocol3713{};
  // An acceptance is kept twice, as a number for the alliance's count in 3700 and as a member for
  // the list in 3705.
  ++deeds.moreMembers;
  deeds.acceptedMembers.push_back({.memberId = who->applicantId,
                                   .memberName = who->memberName,
                                   .title = static_cast<int64_t>(CORPS_JOB_TYPE::member),
                                   .level = who->level,
                                   .headIcon = who->headIcon,
                                   .headFrame = who->headFrame,
                                   .medal = who->medal,
                                   .power = who->power});
  return Protocol3713{};
}

Protocol3718Reply Continue(Deeds& deeds, const Protocol3718&, Protocol3718Reply reply) {
  std::erase_if(reply.apply, [&](const auto& who) { return deeds.decidedApplicants.contains(who.applicantId); });
  return reply;
}

Protocol3728Reply Continue(Deeds& deeds, const Protocol3728&, Protocol3728Reply reply) {
  auto* applications =
      FindAmong(std::string_view(CORPS_RED_POINT_TYPE::apply), reply.redPoints, &AllianceRedPoint::type);
  const int64_t decided = std::ssize(deeds.decidedApplicants);
  // The reply's count knows nothing of the decisions: 5 applications with 2 decided leave 3. The
  // decided ones are not removed from the set here and may outnumber the count, so it stops at 0.
  if (applications) applications->count = std::max<int64_t>(applications->count - decided, 0);
  return reply;
}

std::optional<Protocol3719> Answer(Deeds& deeds, const Protocol3719& request) {
  --deeds.moreMembers;
  // Someone accepted earlier and now dismissed must leave this list too, or the next member list
  // would bring him back.
  std::erase_if(deeds.acceptedMembers, [&](const auto& who) { return who.memberId == request.memberId; });
  return Protocol3719{};
}

// Donations

/// Each day begins without donations. By then the client has forgotten the player's own, but not the alliance's.
std::optional<Protocol3708Reply> Answer(Deeds& deeds, const Protocol3708&) {
  const bool isNewDay = IsNewDay(deeds.donationsToldAt);
  if (gCorpsData.allianceDonateInfo.totalMaterialNum == 0) return std::nullopt;
  // Only the total outlasts the day. The day's material, the number of donors and the player's own
  // donations start again from their defaults.
  if (isNewDay)
    return Protocol3708Reply{
        .allianceDonate = AllianceDonation{.totalMaterialNum = gCorpsData.allianceDonateInfo.totalMaterialNum},
        .memberDonate = MemberDonation{}};
  return Protocol3708Reply{.allianceDonate = gCorpsData.allianceDonateInfo,
                           .memberDonate = *gCorpsData.memberDonateInfo};
}

/// Each donation of diamonds counts twice.
std::optional<Protocol3709Reply> Answer(Deeds& deeds, const Protocol3709& request) {
  constexpr int64_t ofGold = 1;
  constexpr double twice = 2;
  if (!gCorpsData.memberDonateInfo) return std::nullopt;
  AllianceDonation all = gCorpsData.allianceDonateInfo;
  MemberDonation own = *gCorpsData.memberDonateInfo;
  // The player counts as a donor once a day, with his first donation of either sort. This has to
  // be asked before the counter below goes up.
  if (own.ordinaryDonate + own.seniorDonate == 0) ++all.memberCount;

  const bool isOfGold = request.donateType == ofGold;
  ++(isOfGold ? own.ordinaryDonate : own.seniorDonate);
  const int64_t material = isOfGold ? GetCorpsConstValue(CORPS_CONST_KEY::donate_gold_get_score)
                                    : GetCorpsConstValue(CORPS_CONST_KEY::donate_diamond_get_score) * 2;
  all.todayMaterialNum += material;
  all.totalMaterialNum += material;
  // This reply does not carry the contribution; it waits in the deeds until the member list is
  // next fetched. The value for diamonds depends on seniorDonate, which already includes the
  // present donation.
  deeds.earnedContribution +=
      isOfGold ? GetCorpsConstValue(CORPS_CONST_KEY::donate_gold_get_personal_score)
               : GetDiamondDonateValue(CORPS_CONST_KEY::donate_diamond_get_personal_score, own.seniorDonate) * 2;
  Protocol3709Reply reply{.allianceDonate = all, .memberDonate = own};
  // Tells the client of the doubling that is already worked into the material and the contribution
  // above.
  if (!isOfGold) reply.critical = twice;
  return reply;
}

// Technologies

/// With the level that a research has reached meanwhile.
std::optional<Protocol3720Reply> Answer(Deeds&, const Protocol3720&) {
  if (gCorpsData.techList.empty()) return std::nullopt;
  Protocol3720Reply reply{.list = gCorpsData.techList};
  for (AllianceTechState& tech : reply.list) {
    // An end of zero means that no research runs, and an end in the future that it still does.
    // Both are left as they are.
    if (tech.techUpEndTime == 0s || tech.techUpEndTime > timeutils::Now()) continue;
    ++tech.level;
    // Without this the finished research would raise the level again at the next request, once the
    // client has taken over the list.
    tech.techUpEndTime = 0s;
  }
  return reply;
}

/// The first tap gives the vote, the next takes it back.
std::optional<Protocol3721Reply> Answer(Deeds&, const Protocol3721& request) {
  const AllianceTechState* known = GetTechById(request.techId);
  if (!known) return std::nullopt;
  AllianceTechState tech = *known;
  // erase_if returns how many it removed. Zero means that the player had not voted, so his id is
  // added; otherwise the vote is already gone. The votes of others stay.
  if (std::erase_if(tech.memberIds, IsOwnPlayer) == 0) tech.memberIds.push_back(GetOwnSummary().playerId);
  return Protocol3721Reply{.tech = {tech}};
}

std::optional<Protocol3722Reply> Answer(Deeds&, const Protocol3722& request) {
  const AllianceTechState* known = GetTechById(request.techId);
  // There is no next level for an unknown technology or for one at its highest, and then there is
  // no answer.
  const ct_corps_tech* next = known ? CorpsTech(request.techId).next : nullptr;
  if (!next) return std::nullopt;
  AllianceTechState tech = *known;
  // The level stays as it is and only the end is set: a time of 3600 ends an hour from now. The
  // answer to 3720 raises the level once that has passed.
  tech.techUpEndTime = timeutils::Now() + seconds(next->time);
  return Protocol3722Reply{.tech = tech};
}

// Gifts and help

std::optional<Protocol3723Reply> Answer(Deeds&, const Protocol3723&) {
  if (gCorpsData.giftList.empty()) return std::nullopt;
  return Protocol3723Reply{.gifts = gCorpsData.giftList};
}

/// Each day the same members need help again.
std::optional<Protocol3726Reply> Answer(Deeds& deeds, const Protocol3726&) {
  // On a new day the stored list is withheld, because it still shows the help given the day
  // before.
  if (IsNewDay(deeds.helpToldAt) || gCorpsData.helpInfo.empty()) return std::nullopt;
  return Protocol3726Reply{.helps = gCorpsData.helpInfo};
}

// Notices

std::optional<Protocol3731Reply> Answer(Deeds&, const Protocol3731&) {
  // Either a notice or an unTopNoticeId is reason enough to answer from the client's data.
  if (gCorpsData.noticeList.empty() && gCorpsData.unTopNoticeId == 0) return std::nullopt;
  return Protocol3731Reply{.announce = {gCorpsData.noticeList.begin(), gCorpsData.noticeList.end()},
                           .lastUnTop = gCorpsData.unTopNoticeId,
                           .read = gCorpsData.readNoticeId};
}

// Titles

std::optional<Protocol3716Reply> Answer(Deeds&, const Protocol3716& request) {
  const AllianceMember* member = FindAmong(request.memberId, gCorpsData.memberList, &AllianceMember::memberId);
  if (!member) return std::nullopt;
  // A smaller number is a higher title, so going up from 3 gives 2 and going down gives 4.
  return Protocol3716Reply{.title = member->title + (request.up ? -1 : 1)};
}

/// The two change places.
std::optional<Protocol3729Reply> Answer(Deeds&, const Protocol3729& request) {
  std::vector<AllianceMember> members = gCorpsData.memberList;
  // Both pointers lead into the copied list, so the client's own members keep their titles until
  // it receives the reply.
  AllianceMember *leader = FindAmong(gCorpsData.corpsInfo.ownerId, members, &AllianceMember::memberId),
                 *next = FindAmong(request.targetId, members, &AllianceMember::memberId);
  if (!leader || !next) return std::nullopt;
  // The former leader becomes an assistant whatever title his successor had before.
  leader->title = static_cast<int64_t>(CORPS_JOB_TYPE::assistant);
  next->title = static_cast<int64_t>(CORPS_JOB_TYPE::leader);
  AllianceInfo alliance = gCorpsData.corpsInfo;
  alliance.ownerId = next->memberId;
  alliance.ownerName = next->memberName;
  // Only the two members whose titles change are sent, not the whole list.
  return Protocol3729Reply{.alliance = alliance, .members = {*leader, *next}};
}

}  // namespace

// An Answer is reached only if its request type stands in this list, so a new overload has to be
// added here as well. The News parameter is not used by these answers.
std::optional<Told> AnswerAboutAlliance(Deeds& deeds, const std::string& request) {
  return AnswerOneOf<Protocol3700, Protocol3707, Protocol3708, Protocol3709, Protocol3711, Protocol3713, Protocol3716,
                     Protocol3719, Protocol3720, Protocol3721, Protocol3722, Protocol3723, Protocol3726, Protocol3729,
                     Protocol3731>(
      request, [&](const auto& asked, News&) { return Answer(deeds, asked); });
}

// The same holds for Continue and this list. The two lists share no type: a request is either
// answered from the client's data or has its reply continued.
std::optional<std::string> ContinueAboutAlliance(Deeds& deeds, const std::string& request, const std::string& reply) {
  return ContinueOneOf<Protocol3705, Protocol3718, Protocol3728>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

}  // namespace demo
