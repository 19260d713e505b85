/*
 * Decides what the player may do to a member, from both titles, the authority to promote and, for
 * a leader, the length of his absence. GetOperationOn reduces these rights to the kind of bubble
 * to open.
 */
#include "screens/alliance/members/member_rights.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"

namespace game {
namespace {

// A lower number is a higher title.
constexpr auto highestTitle = static_cast<int64_t>(CORPS_JOB_TYPE::leader);
constexpr auto lowestTitle = static_cast<int64_t>(CORPS_JOB_TYPE::member);

bool IsLongAbsent(const AllianceMember& member) {
  const seconds lastLogin = floor<seconds>(member.lastLoginTime);
  if (lastLogin <= 0s) return false;  // online
  // Absence counts in whole minutes, rounded down, and must exceed the limit: with a limit of 10,
  // 10 minutes 59 seconds is not enough.
  const auto absence = floor<std::chrono::minutes>(timeutils::Now() - lastLogin);
  return absence.count() > GetCorpsConstValue(CORPS_CONST_KEY::leader_replace_time);
}

}  // namespace

MemberRights GetRightsOver(const AllianceMember& member) {
  // This comes first, as a leader can only be replaced, whatever the player's title.
  if (member.title == highestTitle) return {.canReplace = IsLongAbsent(member)};

  const auto own = static_cast<int64_t>(gCorpsData.selfTitle);
  if (!GetAuthorityByType(CORPS_AUTHORITY_TYPE::promote) || own >= member.title) return {};
  // A promoted member must still rank below the player: title 2 cannot promote a 3, since 2 < 3 -
  // 1 fails, but can promote a 4.
  const bool canPromote = own < member.title - 1, canDemote = member.title < lowestTitle;
  if (!canPromote && !canDemote) return {};
  // Whoever can change a member's title can expel him, whatever the authority `kick` says.
  return {.canPromote = canPromote, .canDemote = canDemote, .canKick = true, .canHandOver = own == highestTitle};
}

CORPS_OPERATION_TYPE GetOperationOn(const AllianceMember& member) {
  const MemberRights rights = GetRightsOver(member);
  // Replacement goes first because it comes without canKick. Otherwise canKick stands for any
  // right to change the title, as they are granted together.
  if (rights.canReplace) return CORPS_OPERATION_TYPE::replaceLeader;
  return rights.canKick ? CORPS_OPERATION_TYPE::changeTitle : CORPS_OPERATION_TYPE::lookInfo;
}

}  // namespace game
