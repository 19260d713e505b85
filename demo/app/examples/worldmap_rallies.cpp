/*
 * Pairs the rally, battle report and king war windows with actions that open them. Several need
 * data first: AtUnit asks for a view of the map, OpenBattle for a report and OpenGiftAllocation
 * for a list of candidates. Their windows therefore open from callbacks, some time after the
 * action itself has returned.
 */
#include "core/guard.h"
#include "demo/app/examples.h"
#include "host/platform.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/king_war/window_1123_king_gift_allocation.h"
#include "screens/worldmap/rallies/slg_members.h"
#include "screens/worldmap/rallies/window_634_slg_assemble_set_fight.h"
#include "screens/worldmap/rallies/window_636_slg_military_details.h"
#include "screens/worldmap/slg_openers.h"

namespace demo {
namespace {

using namespace game;

constexpr int64_t stronghold = 201, carolsRally = 601, alliedCity = 10004, northFront = 40002, beatenOffAttack = 13;
constexpr int64_t kingWar = 3304, kingWarGift = 110540002;

// Turns an opener that takes a unit into an action without arguments. The id is resolved in the
// innermost callback, after the view request, and a unit that is missing then opens nothing.
Action AtUnit(int64_t unitId, void (*open)(const SLGUnitRecord&)) {
  const Action whenSeen = [unitId, open] {
    if (const SLGUnitRecord* unit = GetSLGUnitById(unitId)) open(*unit);
  };
  return [whenSeen] { RunOnSLGMap([whenSeen] { RequestSLGChangeView({}, 1, whenSeen); }); };
}

/// The player's own, if he has started one.
void OpenRally() {
  // Carol's rally stands unless the loop finds an own march. Of several own ones, the last in the
  // container's order is taken.
  int64_t marchId = carolsRally;
  for (const auto& [id, entry] : gSLGData.slgMilitary) {
    if (IsOwnMarch(*entry.march)) marchId = id;
  }
  OpenWindow(SLGMilitaryDetailsParams{.marchId = marchId});
}

/// The report's file is asked for again when it has come, as the mailbox does.
void OpenBattle() {
  const Action replay = [] {
    if (const auto* report = FindOrNull(gSLGData.pvpReport, beatenOffAttack))
      ReplaySLGBattleRecord(SLGReportTab::BattleLog, *report);
  };
  // The first try may leave the window closed, and then one more follows after the delay. There is
  // no third.
  replay();
  if (!IsWindowShow(WindowId::SLGKingWarReport)) host::platform::delay(0.5, Guarded("an example", replay));
}

// The window is opened from the reply, as its candidates are the reply's items.
void OpenGiftAllocation() {
  RequestKingGiftCandidates({.actId = kingWar, .pkgId = kingWarGift}, [](const Protocol6060Reply& members) {
    OpenWindow(
        KingGiftAllocationParams{.actId = kingWar, .pkgId = kingWarGift, .candidates = members.item, .count = 2});
  });
}

const Examples examples = {
    {WindowId::SLGAssembleSetFight, [] { OpenWindow(SLGAssembleSetFightParams{.cfgId = stronghold}); }},
    {WindowId::SLGMapMilitary, OpenMilitaryView},
    {WindowId::SLGMilitaryDetails, OpenRally},
    {WindowId::SLGAutoAssemble, OpenAutoMilitaryView},
    {WindowId::SLGKingWarReport, OpenBattle},
    {WindowId::SLGSupport, AtUnit(alliedCity, OpenSLGSupportView)},
    {WindowId::SLGBuildOccupyTime, AtUnit(northFront, OpenSLGBuildOccupyTimeView)},
    {WindowId::KingGiftAllocation, OpenGiftAllocation},
};

}  // namespace
}  // namespace demo
