/// What the shared world map takes from the timed events.
#include "host/small/world/city.h"
#include "records/worldmap/data_slg.h"
#include "screens/worldmap/slg_openers.h"
#include "tables/ct_slg_config.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(EventGame, "troops come with the levels of the headquarters, and two more with the lifelong card") {
  // Each number is the level that brings one more troop. A headquarters at level 10 has reached 5
  // and 10, which makes two.
  GivenRows<ct_slg_config>({{.id = 301, .value = "5,10,15,20,25"}});
  host::small::city.buildings = {
      {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 10}};
  CHECK(GetUnlockTeamNumSLG().total == 2);

  // An expireTime of 1ms does not keep card 5 from counting. Its two troops are reported apart
  // from those by level: 2 + 2 = 4.
  GivenEvent(ActivityType::monthCard,
             {.monthCard = MonthCardDetail{{{.cardId = 5, .isShow = true, .expireTime = 1ms}}}});
  const SLGTeamNum troops = GetUnlockTeamNumSLG();
  CHECK(Numbers{troops.total, troops.byLevel, troops.byCard} == Numbers{4, 2, 2});
}

TEST_CASE_FIXTURE(EventGame, "the card of a front or an event's boss waits for the details of its open event") {
  StandInFor(WindowId::SLGUnionMapTip);
  GivenRows<ct_slg_monster_assemble>({{.id = 3, .type = 3}, {.id = 4, .type = 4}});
  const auto boss = [](int64_t cfgId) {
    return SLGUnitRecord{.type = SLGObjectType::placementBoss, .placementBoss = SLGUnitPlacementBoss{.cfgId = cfgId}};
  };
  // Pairs each unit with the event it depends on: a boss finds it through the type of its config
  // row, 3 or 4, a front through its own type.
  const std::pair<int64_t, SLGUnitRecord> cases[] = {{ActivityType::eventArtillery, boss(3)},
                                                     {ActivityType::northBattlefield, boss(4)},
                                                     {ActivityType::kingWar, {.type = SLGObjectType::front}}};
  for (const auto& [kind, unit] : cases) {
    // While the event is not announced there is nothing to wait for, and the card opens at once.
    OpenSLGMapTip(unit, {});
    CHECK(IsWindowShow(WindowId::SLGUnionMapTip));
    CloseWindow(WindowId::SLGUnionMapTip);

    // Now the event is open but without details. The tap sends a request for them, and its reply
    // opens the card without a second tap.
    Announce({.activity_id = kind, .module_id = kind});
    OpenSLGMapTip(unit, {});
    CHECK_FALSE(IsWindowShow(WindowId::SLGUnionMapTip));
    CHECK(Answer<Protocol2101>({.activities = ActivityRecord{.activityId = kind}}).activityId == kind);
    CHECK(IsWindowShow(WindowId::SLGUnionMapTip));
    // Closed again, so that the next unit's checks do not find this card still open.
    CloseWindow(WindowId::SLGUnionMapTip);
  }
}

}  // namespace
}  // namespace game
