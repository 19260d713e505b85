/*
 * Drives the search bar and its detail window: a level is chosen by button, slider or stored
 * setting, the search is sent, and the camera goes to what was found. Each test first fills the
 * tables that the levels come from; for monsters the day decides too which levels are open. The
 * search takes the HUD's place and gives it back when it closes, be it through a find or a touch
 * elsewhere.
 */
#include "core/settings.h"
#include "records/player/data_player.h"
#include "screens/worldmap/slg_openers.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_resource.h"
#include "tables/ct_slg_resource_queue.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr WindowId barId = WindowId::SLGSearchHud, detailId = WindowId::SLGSearchDetail;

struct SearchGame : MapViewGame {
  /// A level of monsters opens on each of these days.
  static Seen Search(const Numbers& days, int64_t kind = SLGSearchType::Monster) {
    // The row of another map stays last, and the rows of map 1 are put in front from the lowest
    // level up, so they end up in falling order. The search cannot rely on the order of the table.
    std::vector<ct_slg_monster> monsters{{.map = 0, .id = 99, .level = 99}};
    for (int64_t level = 0; const int64_t day : days) {
      ++level;
      monsters.insert(monsters.begin(), {.map = 1, .id = level, .level = level, .day = day, .reward = "180140007,1"});
    }
    GivenRows<ct_slg_monster>(monsters);
    OpenSLGSearchView(kind);
    return Seen(detailId);
  }
  static bool IsAtLevel(int64_t level) {
    return Seen(detailId).Text("lv_label") == fmt::format("loc_elite_equip_level({})", level);
  }
};

TEST_CASE_FIXTURE(SearchGame, "a search leads the camera to what it has found, and brings the HUD back") {
  const Seen detail = Search({0, 0});
  CHECK_FALSE(IsWindowShow(WindowId::HUD));
  // The steps stop at 1 and at 2, so one down and two up end at level 2 from either start. The
  // empty reply that follows means that nothing was found, and the window stays.
  detail.Press("jian");
  for (int press = 0; press < 2; ++press) detail.Press("jia");
  detail.Press("sousuo");
  CHECK(Answer<Protocol6032>() == Protocol6032{.type = 0, .level = 2});
  CHECK(IsWindowShow(detailId));

  detail.Press("sousuo");
  Answer<Protocol6032>({.pos = MapTile{40, 50}});
  Wait(600ms);
  CHECK(gSLGData.centerTile == MapTile{40, 50});
  CHECK(IsNear(Only("slg_search_details_arrowhead.ani").Node().convertToWorldSpace({}), OnScreen({40, 50})));
  CHECK(IsWindowShow(WindowId::HUD));
  CHECK_FALSE(IsWindowShow(barId));
  CHECK_FALSE(IsWindowShow(detailId));
  CHECK(Settings::getInteger("SearchType_1001_0") == 2);
}

TEST_CASE_FIXTURE(SearchGame, "what is found after the search was closed opens no windows") {
  const Seen detail = Search({0, 0});
  detail.Press("sousuo");
  small::TouchScreen({1, 1});
  REQUIRE_FALSE(IsWindowShow(barId));
  Numbers opened;
  // The watch is set after the search has closed, so windows opened by the closing itself do not
  // count. The late reply still moves the camera.
  small::windowWatch.onOpen = [&](int64_t windowId, const host::Event&) { opened.push_back(windowId); };
  Answer<Protocol6032>({.pos = MapTile{40, 50}});
  Wait(600ms);
  CHECK(gSLGData.centerTile == MapTile{40, 50});
  CHECK(opened.empty());
}

TEST_CASE_FIXTURE(SearchGame, "the knob follows the finger between the levels") {
  const Seen detail = Search(Numbers(10, 0));
  const auto knob = [&] { return detail.Node("slider_anim").getPosition().x; };
  small::BeginTouch({111, 100}, {&detail.Node("slider_anim"), "tuodong"});
  // The knob stands at the finger's x less 100, held between 11 and 110, and every 11 make a
  // level: at 60 that is 60 / 11 = 5.45, level 5.
  const struct {
    double finger, knob;
    int64_t level;
  } steps[] = {{155, 55, 5}, {160, 60, 5}, {400, 110, 10}, {0, 11, 1}};
  for (const auto& step : steps) {
    small::MoveTouch({step.finger, 100});
    CHECK(knob() == doctest::Approx(step.knob));
    CHECK(IsAtLevel(step.level));
  }
}

TEST_CASE_FIXTURE(SearchGame, "monster levels open day by day, while the player waits") {
  gPlayerData.zoneDay = 3;
  Settings::setInteger("SearchType_1001_0", 3);
  const Seen detail = Search({1, 1, 3, 5});
  Wait(1s);
  // The test's clock starts at noon. From there on day 3 to the start of day 5 it is 36 hours,
  // less the second waited.
  CHECK(detail.Text("time_label") == "loc_slg_searcher_desc_2(1loc_day 11:59:59)");
  gPlayerData.zoneDay = 5;
  Wait(1s);
  CHECK(IsAtLevel(4));
  CHECK_FALSE(detail.Shows("time_label"));
}

TEST_CASE_FIXTURE(SearchGame, "the search counts the days while it stands in the HUD's place") {
  gPlayerData.zoneDay = 4;
  Settings::setInteger("SearchType_1001_0", 3);
  Search({1, 1, 3, 5});
  // Eleven hours after noon it is still day 4. Two more hours pass midnight, and level 4 opens
  // although the test itself does not change the day.
  Wait(11h);
  CHECK(IsAtLevel(3));
  Wait(2h);
  Wait(1s);
  CHECK(IsAtLevel(4));
}

TEST_CASE_FIXTURE(SearchGame, "a stored level beyond the table is used as it is, without rewards") {
  Settings::setInteger("SearchType_1001_0", 4);
  const Seen detail = Search({0, 0});
  // Level 4 in a table of 2 puts the knob at 110 * 4 / 2 = 220, while the bar stops at its full
  // 110. The next step leads back into the table, to level 2.
  CHECK(detail.Node("slider_anim").getPosition().x == 220);
  CHECK(detail.Node("exp_progress").getContentSize().width == 110);
  CHECK(detail.RowCount("slider_reward") == 0);
  detail.Press("jia");
  CHECK(IsAtLevel(2));
}

TEST_CASE_FIXTURE(SearchGame, "resources are searched once they are unlocked, and yield more with more slots") {
  GivenRows<ct_slg_resource>(
      {{.resource = 2, .level = 1, .id = 1, .speed = 14}, {.resource = 2, .level = 2, .id = 2, .unlock = 8}});
  GivenRows<ct_slg_resource_queue>({{.id = 2, .speed = 1.5}});
  small::player.lockedResources = {3};
  const Seen detail = Search({0}), bar(barId);
  bar.Press("icon", {.id = 5});
  CHECK(LastToast() == "loc_upgradehq_unlock(6)");
  CHECK(bar.Animation("search_icon5/icon_anim") == "unlocked");
  CHECK(bar.Animation("search_icon1/icon_anim") == "select");

  bar.Press("icon", {.id = 4});
  CHECK(detail.Row(0).Says("14"));
  // With the second slot the yield is 14 * 1.5 = 21. Level 2 has an unlock of 8 and is not
  // reached, but the press still brings the row up to date.
  gSLGData.slgGatherQueue.limit = 2;
  detail.Press("jia");
  CHECK(IsAtLevel(1));
  CHECK(detail.Row(0).Says("21"));
  CHECK_FALSE(detail.Shows("time_label"));

  CHECK_FALSE(small::TouchScreen({360 + 94, 180 + 31}).isScene);
  CHECK(small::TouchScreen({360 + 96, 180 + 31}).isScene);
  CHECK(IsWindowShow(WindowId::HUD));
}

}  // namespace
}  // namespace game
