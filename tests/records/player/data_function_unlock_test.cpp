/*
 * Checks when a function opens by player level, by day or by building, and what the player is told
 * while it is shut. One fixture gives a row for each condition, plus a switched-off row and an
 * unknown condition. The cases then move the player, the clock or the city across the threshold,
 * and read the answer, the condition text and the toasts.
 */
#include "records/player/data_function_unlock.h"
#include "core/timeutils.h"
#include "host/small/world/city.h"
#include "records/player/data_player.h"
#include "tables/ct_country_model.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_new_buildings.h"
#include "tests/support/game.h"

namespace game {
namespace {

using host::small::player;
using host::small::toasts;
// These are row ids. That the first three equal the unlock kind of their rows is a convenience;
// the last two do not.
constexpr int64_t byLevel = 1, byDay = 2, byBuilding = 3, switchedOff = 4, byUnknown = 5;
constexpr int64_t armory = 1010;

// An open value of 1 or 2 leaves the function switched on, 0 switches it off. The switched-off row
// has the same level condition as byLevel, so its switch alone makes the difference.
struct Functions : Game {
  Functions() {
    GivenRows<ct_function_unlock>({{.ID = byLevel, .unlock = 1, .unlock_para = 8, .open = 1},
                                   {.ID = byDay, .unlock = 2, .unlock_para = 5, .open = 2},
                                   {.ID = byBuilding, .unlock = 3, .unlock_para = armory, .open = 1},
                                   {.ID = switchedOff, .unlock = 1, .unlock_para = 8, .open = 0},
                                   {.ID = byUnknown, .unlock = 9, .open = 1}});
  }
};

// HasFunc is true at level 7 already, since it asks about the switch and not about the condition.
// Reading the condition text makes no toast.
TEST_CASE_FIXTURE(Functions, "a function opens at its level, and says so only when it is asked to") {
  player.level = 7;
  CHECK(HasFunc(byLevel));
  CHECK_FALSE(IsFuncOpen(byLevel));
  CHECK(GetFuncUnlock(byLevel).condition == "loc_function_unlock_player_level(8)");
  CHECK(toasts.empty());

  CHECK_FALSE(IsFuncOpen(byLevel, /*showTip=*/true));
  player.level = 8;
  CHECK(IsFuncOpen(byLevel, /*showTip=*/true));
  CHECK(GetFuncUnlock(byLevel).isUnlock);
  CHECK(GetFuncUnlock(byLevel).condition == "");
  // One toast in total: the call at level 8 also asked for a tip, but an open function has nothing
  // to say. REQUIRE stops the case before back() could be called on an empty list.
  REQUIRE(toasts.Texts() == Texts{"loc_function_unlock_player_level(8)"});
  CHECK(toasts.back().isWarning);
}

// At 23h of day 20000 one zone day is missing. It is counted from the next midnight, day 20001, so
// the function opens on day 20002, which is 1h + 24h = 25h away.
TEST_CASE_FIXTURE(Functions, "a function opens on its day, and counts the missing days from the next midnight") {
  host::small::SetServerTime(std::chrono::days(20'000) + 23h);
  gPlayerData.zoneDay = 4;
  CHECK_FALSE(IsFuncOpen(byDay, /*showTip=*/true));
  CHECK(LastToast() == "loc_maze_unlock_countdown(" + timeutils::FormatDaysAndTime(25h) + ")");
  CHECK(GetFuncUnlock(byDay).opensAt == std::chrono::days(20'002));

  // Once the day has come there is no opening time left to report.
  gPlayerData.zoneDay = 5;
  CHECK(IsFuncOpen(byDay));
  CHECK_FALSE(GetFuncUnlock(byDay).opensAt);
}

// The condition names model 1010; the name shown comes from the row of the player's nation, here
// 200 and not 100.
TEST_CASE_FIXTURE(Functions, "a function opens with its building, which it names as the player's nation does") {
  player.nation = host::ENUM_NATION_TYPE::NATION_TYPE_GER;
  GivenRows<ct_country_model>({{.id = armory, .type = 2, .usa_data_id = 100, .deu_data_id = 200}});
  GivenRows<ct_new_buildings>({{.id = 100, .namekey = "loc_usa_armory"}, {.id = 200, .namekey = "loc_deu_armory"}});
  CHECK_FALSE(IsFuncOpen(byBuilding, /*showTip=*/true));
  CHECK(LastToast() == "loc_function_unlock_build(loc_deu_armory)");

  // The building is found by the common model id, not by the nation's id 200.
  host::small::city.buildings.push_back({.id = 1, .modelId = armory, .level = 1});
  CHECK(IsFuncOpen(byBuilding));
}

// Level 8 would satisfy the switched-off function, so it shows that the switch outweighs the
// condition.
TEST_CASE_FIXTURE(Functions, "a function that is switched off or has an unknown condition stays shut without a word") {
  for (const int64_t level : {1, 8}) {
    player.level = level;
    for (const int64_t function : {switchedOff, byUnknown}) {
      CHECK_FALSE(IsFuncOpen(function, /*showTip=*/true));
      CHECK_FALSE(GetFuncUnlock(function).isUnlock);
      CHECK(GetFuncUnlock(function).condition == "");
    }
  }
  CHECK(toasts.empty());
  CHECK_FALSE(HasFunc(switchedOff));
  // MeetsFuncCondition leaves the switch out: the level is still 8 from the loop, and that is
  // enough.
  CHECK(MeetsFuncCondition(switchedOff));
}

// noFunction needs no row, while an id such as 77 that has none throws instead of counting as open
// or shut.
TEST_CASE_FIXTURE(Functions, "no function is always open; one that the table lacks is an error") {
  CHECK(HasFunc(noFunction));
  CHECK(IsFuncOpen(noFunction));
  CHECK(GetFuncUnlock(noFunction).isUnlock);

  CHECK_THROWS(IsFuncOpen(77));
  TakeErrors();
}

}  // namespace
}  // namespace game
