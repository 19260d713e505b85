/*
 * Role requests are answered or refused by hand to check what is stored, what is sent and when the
 * caller's callback runs.
 */
#include "records/player/data_role.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "each list of roles replaces the last, and limits that it leaves out are 5 and 1") {
  bool hadRoleWhenDone = false;
  // The callback looks the role up itself, which proves that the answer is stored before the
  // callback runs.
  RequestPlayerRoleList([&] { hadRoleWhenDone = CheckHaveRoleInZone(3); });
  Answer<Protocol1160>({.role = {{.serverId = 3}}, .zone = {{.id = 3}, {.id = 4}}, .maxRoles = 8, .maxZoneRoles = 2});
  CHECK(hadRoleWhenDone);
  CHECK_FALSE(CheckHaveRoleInZone(4));
  CHECK(gRoleData.zoneList.size() == 2);
  CHECK(gRoleData.maxRoles == 8);
  CHECK(gRoleData.maxZoneRoles == 2);

  RequestPlayerRoleList();
  // An empty answer also resets the limits; the 8 and 2 from before must not linger.
  Answer<Protocol1160>();
  CHECK_FALSE(CheckHaveRoleInZone(3));
  CHECK(gRoleData.maxRoles == 5);
  CHECK(gRoleData.maxZoneRoles == 1);
}

TEST_CASE_FIXTURE(Game, "a switch names only the role, a new role only its zone, and a double tap creates one") {
  int64_t reloads = 0;
  RequestSwitchRole(2002, [&] { ++reloads; });
  CHECK(Refuse<Protocol1161>() == Protocol1161{.roleId = 2002});
  CHECK(reloads == 0);

  // The second tap falls while the first request is waiting and is dropped, callback included, so
  // one answer empties the queue and adds one reload.
  for (int tap = 0; tap < 2; ++tap) RequestNewRole(4, [&] { ++reloads; });
  CHECK(Answer<Protocol1161>() == Protocol1161{.zoneId = 4});
  CHECK(WaitingRequests().empty());
  CHECK(reloads == 1);
}

}  // namespace
}  // namespace game
