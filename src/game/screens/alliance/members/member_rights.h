/// Who may do what to whom in the player's alliance.
#pragma once
#include "core/enums.h"
#include "protocol/module_37_alliance.h"

namespace game {

/// What the player may do to another member.
struct MemberRights {
  bool canPromote = false;  // never to leader
  bool canDemote = false;
  bool canKick = false;
  bool canHandOver = false;
  bool canReplace = false;  // a leader who has long been absent
  bool operator==(const MemberRights&) const = default;
};
MemberRights GetRightsOver(const AllianceMember& member);

/// Which kind of bubble a tap on another member opens.
CORPS_OPERATION_TYPE GetOperationOn(const AllianceMember& member);

}  // namespace game
