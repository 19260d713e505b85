/*
 * Keeps the list of the player's roles and zones and moves him to another role or a new one.
 * RequestPlayerRoleList fills gRoleData, which the two checks read, so they mean little before its
 * reply. The SwitchTo functions send the same request as the Request functions, but close the
 * windows first and reload the game afterwards.
 */
#include "records/player/data_role.h"
#include <algorithm>
#include "core/among.h"
#include "core/guard.h"
#include "core/network.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "host/platform.h"

namespace game {

RoleStore& gRoleData = NewRecord<RoleStore>();

namespace {

/// Once, for a second tap would create a second role.
void RequestRole(const Protocol1161& request, Action onDone) {
  SendOnce(request, [onDone](const Protocol1161Reply&) {
    if (onDone) onDone();
  });
}

void ReloadAfter(const Action& send) {
  CloseAllWindows();
  AfterRequestsOf("a change of role", send, [] {
    constexpr double momentSeconds = 0.01;  // not from within the host's delivery of the reply
    const Action reload = [] { host::DataLibrary::GameReload(host::ClientVersion::getPublishVersion() == 0); };
    host::platform::delay(momentSeconds, Guarded("a reload", reload));
  });
}

}  // namespace

bool HasMostRoles() { return std::ssize(gRoleData.roleList) >= gRoleData.maxRoles; }

bool CheckHaveRoleInZone(int64_t zoneId) { return IsAmong(zoneId, gRoleData.roleList, &PlayerSummary::serverId); }

void RequestPlayerRoleList(Action onDone) {
  SendRequest(Protocol1160{}, [onDone](const Protocol1160Reply& reply) {
    // Replaces the whole store, so the limits fall back to their defaults unless the reply names
    // them below.
    gRoleData = {.roleList = reply.role, .zoneList = reply.zone};
    if (reply.maxRoles) gRoleData.maxRoles = *reply.maxRoles;
    if (reply.maxZoneRoles) gRoleData.maxZoneRoles = *reply.maxZoneRoles;
    if (onDone) onDone();
  });
}

// One message serves both purposes: roleId alone picks an existing role, zoneId alone asks for a
// new one.
void RequestSwitchRole(int64_t playerId, Action onDone) { RequestRole({.roleId = playerId}, std::move(onDone)); }

void RequestNewRole(int64_t zoneId, Action onDone) { RequestRole({.zoneId = zoneId}, std::move(onDone)); }

void SwitchToRole(int64_t playerId) {
  // No callback is needed, since ReloadAfter itself waits for the request.
  ReloadAfter([playerId] { RequestSwitchRole(playerId); });
}

void SwitchToNewRole(int64_t zoneId) {
  ReloadAfter([zoneId] { RequestNewRole(zoneId); });
}

}  // namespace game
