/*
 * Puts eleven buildings with troops and one attacking hero into the city of an open battle overlay
 * and checks what its unit places then show.
 */
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "host/small/world/city.h"
#include "records/player/data_hero_camp.h"
#include "tests/support/screens.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the overlay of the army follows its size, up to ten units") {
  const Seen overlay = Open(WindowId::BattleHeroArmy);
  CHECK(overlay.Says("loc_spy_no_army"));
  gHeroCampData.garrisonListCache[4].attackHeroId = 11;
  for (int64_t kind = 1; kind <= 11; ++kind) {
    host::small::city.buildings.push_back(
        {.id = 10 + kind, .modelId = 1002, .armyModelId = 100 + kind, .armyCount = kind});
  }
  Wait(100ms);
  CHECK_FALSE(overlay.Says("loc_spy_no_army"));
  CHECK(overlay.Skin("unit1") == "hero");
  // The hero takes unit1, so unit10 holds the ninth building, and the last two get no place.
  CHECK(overlay.Text("unit10/number_label") == "9");
}

}  // namespace
}  // namespace game
