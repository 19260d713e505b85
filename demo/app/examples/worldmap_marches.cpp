/*
 * Pairs the windows about troops and marches with actions that open them, mostly after RunOnSLGMap
 * has run them on the map. Those that need a record look it up when they run, because the table is
 * built before there is a world to look in.
 */
#include "demo/app/examples.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "screens/worldmap/marches/window_623_slg_team_formation.h"
#include "screens/worldmap/marches/window_624_slg_select_hero.h"
#include "screens/worldmap/marches/window_626_slg_healing.h"
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "screens/worldmap/marches/window_631_slg_march_speed.h"

namespace demo {
namespace {

using namespace game;

constexpr int64_t ownMarch = 502, woundedTroop = 3;

// The unit is looked up in the callback of the view request, and nothing opens if it is not there.
// The lambdas keep the pointer attackType, not its text, so the text must outlive the example.
Example TroopsFor(const char* name, const char* attackType, int64_t unitId) {
  const Action open = [attackType, unitId] {
    const SLGUnitRecord* unit = GetSLGUnitById(unitId);
    if (unit) OpenWindow(SLGTeamListParams{.unit = *unit, .attackType = attackType});
  };
  return {WindowId::SLGTeamList, name, [open] { RunOnSLGMap([open] { RequestSLGChangeView({}, 1, open); }); }};
}

// Params names its own window, so the entry's key and the window that opens cannot differ.
template <class Params> Example OnMap(Params params) {
  return {Params::window, [params] { RunOnSLGMap([params] { OpenWindow(params); }); }};
}

void SpeedUpOwnMarch() {
  if (const SLGMarchRecord* march = GetSLGMarchById(ownMarch)) OpenWindow(SLGMarchSpeedParams{.selectMarch = *march});
}

const Examples examples = {
    TroopsFor("", SLGAtkType::attack, 20002),
    TroopsFor("rally", SLGAtkType::rally, 21001),
    TroopsFor("reinforce", SLGAtkType::reinforce, 10004),
    OnMap(SLGTeamFormationParams{.teamIdx = 1}),
    {WindowId::SLGSelectHero, [] { OpenWindow(SLGSelectHeroParams{.selectHeroNum = 2, .selectCards = {3}}); }},
    OnMap(SLGHealingParams{.troopId = woundedTroop}),
    {WindowId::SLGPowerBuy, [] { RunOnSLGMap([] { OpenWindow(WindowId::SLGPowerBuy); }); }},
    OnMap(SLGMarchRetreatParams{.marchId = ownMarch}),
    {WindowId::SLGMarchSpeed, [] { RunOnSLGMap(SpeedUpOwnMarch); }},
};

}  // namespace
}  // namespace demo
