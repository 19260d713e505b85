/*
 * Checks how items and diamonds shorten a wait for an upgrade or a symbiosis slot, and when the
 * window for it asks, updates or closes. OpenUpgrade gives tower 7 a completion time relative to
 * the server's clock, and the tests then change that time through replies, messages, events or the
 * clock itself. The choice of items by one key is tested directly, without a window. Item counts
 * and diamonds are checked next to the window, because both have to follow the same reply.
 */
#include "records/city/window_301_item_speedup.h"
#include "host/event_classes.h"
#include "protocol/module_12_building.h"
#include "protocol/module_37_alliance.h"
#include "records/city/speedup.h"
#include "tables/ct_item.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

using host::small::ServerTime;

struct WaitGame : CityGame {
  static constexpr int64_t tenMinutes = 1001, anHour = 1002, forTraining = 1003;

  WaitGame() {
    // An upgrade takes 8'000 seconds in full, which is the base for the width of the progress bar.
    GivenModel(tower, {.levelup_time = 8'000});
    // The third parameter is the time an item saves in seconds: 600, 3'600 and 60. The type
    // decides which waits an item serves, and all_speedup serves those of different kinds.
    GivenRows<ct_item>({{.ID = tenMinutes, .item_type = "build_speedup", .item_para3 = 600, .item_rank = 1},
                        {.ID = anHour, .item_type = "all_speedup", .item_para3 = 3'600, .access = "-1", .item_rank = 2},
                        {.ID = forTraining, .item_type = "train_speedup", .item_para3 = 60, .item_rank = 3}});
    GivenItems(
        {{.itemId = tenMinutes, .count = 10}, {.itemId = anHour, .count = 2}, {.itemId = forTraining, .count = 1}});
  }
  static Seen OpenUpgrade(seconds left) {
    // This replaces the whole list, so the tower is also city.buildings[0], and a second call in
    // the same test starts again at level 1.
    city.buildings = {
        {.id = 7, .modelId = tower, .level = 1, .state = kBuildingState_Levelup, .completeTime = ServerTime() + left}};
    return Open(ItemSpeedupParams{.id = 7});
  }
};

TEST_CASE_FIXTURE(WaitGame, "one key takes the longest item that fits, as often as it does, or else the shortest") {
  using enum SpeedupKind;
  // With 200 s left no item fits, so the ten minutes are taken. With 99 h left the stock of two
  // hours is the limit, and for training 60 s would fit twice into 120 s, but only one is owned.
  // Research and symbiosis can use neither the building nor the training item, which leaves the
  // hour even for 700 s.
  const struct {
    SpeedupKind kind;
    seconds left;
    Amount choice;
  } cases[] = {{Upgrade, 200s, {tenMinutes, 1}},   {Upgrade, 4'000s, {anHour, 1}},  {Upgrade, 3'800s, {tenMinutes, 5}},
               {Upgrade, 99h, {anHour, 2}},        {Research, 1'000s, {anHour, 1}}, {Research, 7'200s, {anHour, 2}},
               {Training, 120s, {forTraining, 1}}, {Symbiosis, 700s, {anHour, 1}}};
  for (const auto& test : cases) {
    const auto choice =
        GetOneKeyItems({.kind = test.kind, .finish = ServerTime() + test.left}, GetSpeedupItems(test.kind));
    CHECK(Amount{choice->itemId, choice->count} == test.choice);
  }
}

TEST_CASE_FIXTURE(WaitGame, "items that leave time keep the window open, with the new time") {
  const Seen window = OpenUpgrade(4'000s);
  // 4'000 of 8'000 seconds are left, so the bar has half of its 332 added to the base of 5.
  CHECK(window.Node("pipe").getContentSize().width == doctest::Approx(5 + 332 / 2));
  window.Press("shiyong");
  // A copy, so that the city's own record changes through the reply and not through the test.
  ZULBuilding shortened = city.buildings[0];
  shortened.completeTime -= 1h;
  Answer<Protocol1201>({.building = shortened});
  // 4'000 s less 3'600 s leaves 400 s.
  CHECK(window.Text("time_label") == "00:06:40");
  CHECK(GetItemNum(anHour) == 1);
}

TEST_CASE_FIXTURE(WaitGame, "an ally's help shortens the wait that is shown, and what would be wasted") {
  const Seen window = OpenUpgrade(7'500s);
  ZULBuilding helped = city.buildings[0];
  helped.completeTime = ServerTime() + 10min;
  ServerSends(13766, Message13766{.building = helped});
  CHECK(window.Text("time_label") == "00:10:00");
  // The hour would now waste 3'600 - 600 = 3'000 seconds, so the window asks before it sends
  // anything.
  window.Press("item", {.id = 2, .row = 0});
  CHECK(IsWindowShow(WindowId::ConfirmDialog));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(WaitGame, "the host's report about other work leaves the window open") {
  using enum host::EVENT_TYPE;
  constexpr int64_t upgradeEnded = EventId(e_event_building_message_back_speedup_upgrade).number;
  OpenUpgrade(600s);
  PushEvent(host::event_building_message_back{upgradeEnded, /*buildingId=*/99});
  // Neither the upgrade of building 99 nor the end of a training concerns tower 7.
  PushEvent(host::event_soldier_message_back{EventId(e_event_soldier_message_back_speedup_train).number});
  CHECK(IsWindowShow(WindowId::ItemSpeedup));
  PushEvent(host::event_building_message_back{upgradeEnded, /*buildingId=*/7});
  CHECK_FALSE(IsWindowShow(WindowId::ItemSpeedup));
}

TEST_CASE_FIXTURE(WaitGame, "wasting more than five minutes is asked about, until the wait is over anyway") {
  // Ten minutes on 300 s waste exactly 300 s, which is not yet more than five minutes. With 299 s
  // the waste is 301 s, and the question appears.
  OpenUpgrade(300s).Press("item", {.id = 1, .row = 0});
  Answer<Protocol1201>();
  CHECK(city.buildings[0].level == 2);
  CHECK_FALSE(IsWindowShow(WindowId::ItemSpeedup));

  OpenUpgrade(299s).Press("item", {.id = 1, .row = 0});
  CHECK(IsWindowShow(WindowId::ConfirmDialog));
  // The upgrade ends while the question is open, so both windows close and no item is spent.
  host::small::SetServerTime(ServerTime() + 299s);
  Wait(100ms);
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  CHECK_FALSE(IsWindowShow(WindowId::ItemSpeedup));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(WaitGame, "diamonds are the host's to take, if the player has them") {
  GivenItems({});
  player.diamond = 9;
  const Seen window = OpenUpgrade(600s);
  CHECK(window.Skin() == "jump");
  window.Press("shiyong");
  window.Press("zuanshi");
  CHECK(commands.Named("speedupUpgradeOperation").empty());
  ModifyItemNum(tenMinutes, 1);  // bought in the mall, to which that leads
  CHECK(window.Skin() == "prop");

  // The wait falls from 600 s to 539 s, and the price with it to 9, all that the player has.
  Wait(61s);
  CHECK(window.Text("diamond_anim/btn_label").ends_with("}9"));
  window.Press("zuanshi");
  CHECK(player.diamond == 0);
  CHECK_FALSE(IsWindowShow(WindowId::ItemSpeedup));
}

TEST_CASE_FIXTURE(WaitGame, "a symbiosis slot is ended for the price that was shown") {
  GivenSettings({{4, "60"}});
  // The end is cut to whole seconds, so a fraction cannot lift the wait above 30 minutes. 1'800 s
  // at 60 s for a diamond cost 30, which leaves 70 of 100.
  gHeroData.symbiosisInfo = Protocol3414Reply{.slots = {{.slot = 2, .endTime = floor<seconds>(ServerTime()) + 30min}}};
  player.diamond = 100;
  OpenWindow(ItemSpeedupParams{.symbiosisSlot = 2});
  Seen(WindowId::ItemSpeedup).Press("zuanshi");
  CHECK(Answer<Protocol3420>().useDiamond);
  CHECK(player.diamond == 70);
  CHECK_FALSE(IsWindowShow(WindowId::ItemSpeedup));
}

}  // namespace
}  // namespace game
