/*
 * Checks the data of the demo for consistency, using the records of the world map without a
 * window. Requests are answered by the demo itself, and Settle has to run before the records are
 * read.
 */
#include "records/worldmap/data_slg_report.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_landscape.h"
#include "records/worldmap/slg_tile_grid.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(DemoGame, "the demo's map fits its tables: every unit has tiles of its own, and everybody a name") {
  RequestSLGChangeView({}, 1);
  RequestSLGMilitary();
  Settle();
  REQUIRE(GetSLGUnitById(gSLGData.selfUnitId));
  CHECK(GetSLGRallies().size() == 3);

  // Holds the id of the unit on each tile, with 0 for a free one. A tile that two units share
  // fails at the second.
  SLGTileGrid<int64_t> taken;
  for (const auto& entry : gSLGData.unitMapCache) {
    const SLGUnitRecord& unit = entry.second;
    CAPTURE(unit.id);
    CHECK_FALSE(GetObjAllTilePos(unit).empty());
    for (const MapTile& tile : GetObjAllTilePos(unit)) {
      const SLGDecoration* decoration = GetSLGDecoration(tile);
      CHECK_FALSE((decoration && decoration->IsBlock()));
      CHECK(GetMapTileLevelByPos(tile) > 0);
      CHECK(taken.Get(tile) == 0);
      taken.Set(tile, unit.id);
    }
    if (unit.city) CHECK(GetSLGPlayerById(unit.city->pid));
  }
  for (const auto& [id, march] : gSLGData.march) {
    CHECK(GetSLGPlayerById(march.senderId));
    // Needs the finished grid, hence a loop of its own: both marches and their points must lie on
    // tiles that some unit takes.
    for (const MapTile& end : march.line) CHECK(taken.Get(end) != 0);
  }
  // A marchId of 0 means that the troop is not on a march.
  for (const auto& [id, troop] : gSLGData.troop) CHECK((troop.marchId == 0 || GetSLGMarchById(troop.marchId)));
}

TEST_CASE_FIXTURE(DemoGame, "the demo has a report of each kind, and the rounds of its battle") {
  RequestSLGMonsterReport();
  Settle();
  REQUIRE(GetSLGAllReport().size() == 5);
  const SLGPvpReport battle = gSLGData.pvpReport.rbegin()->second;
  // The first call finds no details and requests them; after Settle the same call returns them.
  CHECK_FALSE(FetchSLGPvpReportDetail(battle));
  Settle();
  CHECK(FetchSLGPvpReportDetail(battle).value().round.size() == 3);
}

}  // namespace
}  // namespace game
