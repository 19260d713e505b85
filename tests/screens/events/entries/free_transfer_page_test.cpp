/*
 * Checks the free transfer's page in two ways: the period it shows at a set server time, and the
 * server list that opens once a request is answered.
 */
#include "core/timeutils.h"
#include "records/player/data_transfer_zone.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct FreeTransferGame : PageGame {
  FreeTransferGame() : PageGame(WindowId::ActivityMain, "convert_server", {.module_id = 1}, 7 * 24h) {}
};

}  // namespace

TEST_CASE_FIXTURE(FreeTransferGame, "the free transfer's period ends with the day on which it is over") {
  const milliseconds first = timeutils::ToUnixTimeStamp("2031-05-01 00:00:00");
  gActivityData.activities.at(eventId).startAt = first;
  host::small::SetServerTime(first);
  // Seven days from midnight on 1 May end at midnight on 8 May, the last day named. The text is
  // left open after the 6, so the rest of the countdown is not pinned.
  CHECK(OpenPage().Says("loc_free_trans_countdown(2031/05/01-2031/05/08,6"));
}

TEST_CASE_FIXTURE(FreeTransferGame, "the servers are listed as they are during the free transfer") {
  StandInFor(WindowId::TransferZone);
  OpenPage().Press("queren");
  Answer<Protocol1164>({.free = true});
  CHECK(IsWindowShow(WindowId::TransferZone));
  CHECK(gTransferZoneData.transferZoneFree);
}

}  // namespace game
