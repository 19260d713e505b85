/*
 * Pairs the map itself, the cards of its units and its search windows with actions that show them.
 * WithUnits goes to the map and requests a view before it runs an action, which is what CardOf and
 * the choice among neighbours need to find their units by id. SearchFor needs no units, so it goes
 * to the map alone.
 */
#include "demo/app/examples.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_warning.h"
#include "screens/worldmap/slg_openers.h"
#include "screens/worldmap/targets/window_629_slg_union_select_tip.h"

namespace demo {
namespace {

using namespace game;

constexpr int64_t warlord = 301, artilleryEvent = 3301;

/// The demo's server shows the same units wherever the player looks. Bob, who has no map, is told so.
Action WithUnits(Action run) {
  return [run] { RunOnSLGMap([run] { RequestSLGChangeView({}, 1, run); }); };
}

// One window serves many kinds of unit, so the name tells the examples apart. The lookup waits
// until the view has been requested, and an unknown unit shows no card.
Example CardOf(const char* name, int64_t unitId) {
  return {WindowId::SLGUnionMapTip, name, WithUnits([unitId] {
            if (const SLGUnitRecord* unit = GetSLGUnitById(unitId)) OpenSLGMapTip(*unit, GetScreenCenter());
          })};
}

// Marches come first in the list, then units. An id that is not found is left out, so the window
// opens with fewer entries rather than not at all.
void ChooseAmongNeighbours() {
  SLGUnionSelectTipParams choice{.tipsList = {}, .worldPos = GetScreenCenter()};
  for (const int64_t marchId : {605, 607}) {
    if (const SLGMarchRecord* march = GetSLGMarchById(marchId)) choice.tipsList.emplace_back(*march);
  }
  for (const int64_t unitId : {10004, 20001, 21001, 30003, 40002}) {
    if (const SLGUnitRecord* unit = GetSLGUnitById(unitId)) choice.tipsList.emplace_back(*unit);
  }
  OpenWindow(choice);
}

// The kind decides which window the opener brings up: the table expects the hud for Monster and
// the detail window for Gold.
Action SearchFor(int64_t kind) {
  return [kind] { RunOnSLGMap([kind] { OpenSLGSearchView(kind); }); };
}

const Examples examples = {
    {WindowId::SLGUnionMap, [] { RunOnSLGMap(CloseAllWindows); }},
    {WindowId::SLGUnionMap, "boss", [] { PrepareMoveBoss(artilleryEvent, warlord); }},
    CardOf("", 20002),
    CardOf("own", 10001),
    CardOf("ally", 10004),
    CardOf("enemy", 10012),
    CardOf("resource", 30001),
    CardOf("gathering", 30002),
    CardOf("stronghold", 21001),
    CardOf("boss", 22001),
    CardOf("front", 40002),
    {WindowId::SLGPointJump, [] { RunOnSLGMap([] { OpenWindow(WindowId::SLGPointJump); }); }},
    {WindowId::SLGUnionSelectTip, WithUnits(ChooseAmongNeighbours)},
    {WindowId::SLGFailMask, [] { OpenWarningTipsView(SLGWarning::Attack); }},
    {WindowId::SLGSearchHud, SearchFor(SLGSearchType::Monster)},
    {WindowId::SLGSearchDetail, SearchFor(SLGSearchType::Gold)},
};

}  // namespace
}  // namespace demo
