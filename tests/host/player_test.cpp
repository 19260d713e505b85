/*
 * Checks the player's data and what hangs on it: resources, records from the server, login,
 * payment and the choice of a level on the world map. The tests change the shared player either
 * directly or through the Data classes, then read it back through the other side and count the
 * events that were announced. Whatever is to happen later needs the clock or the frames to be
 * advanced first.
 */
#include "host/data_world_map.h"
#include "host/small/library.h"
#include "host/small/login.h"
#include "host/small/world/world_map.h"
#include "tests/host/stores.h"

namespace host {
namespace {
using namespace std::chrono_literals;
using namespace ENUM_RSOURCE_PROP_TYPE;
using enum EVENT_TYPE;
using small::player;

TEST_CASE_FIXTURE(Stores, "Resources never fall below 0, do not overflow, and a negative price gives nothing") {
  player.gold = 100;
  // A negative reduction leaves the gold as it is but is still announced, which is why two events
  // are counted below.
  DataPlayer::reduceGold(-50);
  CHECK(DataPlayer::gold == 100);
  DataPlayer::reduceGold(130);
  CHECK(DataPlayer::gold == 0);
  CHECK(Count(e_event_resource_gold_reduce) == 2);

  DataPlayer::AddResourceByType(RESOURCE_PROP_TYPE_DIAMOND, -5);
  CHECK(DataPlayer::diamond == 0);
  DataPlayer::SetResourceByType(RESOURCE_PROP_TYPE_IRON, 7);
  // 7 more than the largest integer cannot be held, so the sum stops at INT64_MAX.
  DataPlayer::AddResourceByType(RESOURCE_PROP_TYPE_IRON, INT64_MAX);
  CHECK(DataPlayer::iron == INT64_MAX);

  DataPlayer::AddResourceByType(RESOURCE_PROP_TYPE_BADGE, 40);
  DataPlayer::AddResourceByType(RESOURCE_PROP_TYPE_BADGE, -15);
  CHECK(DataPlayer::GetBadge() == 25);
  // The maximum remembers the highest count reached, so it stays 40 when 15 are taken away.
  CHECK(DataPlayer::GetMaxBadge() == 40);
}

TEST_CASE_FIXTURE(Stores, "The server's record of the player changes what it names, and the changes are announced") {
  player = {.name = "Ada", .gold = 500, .wood = 70, .maxGold = 1000};
  // A gold of 0 that is named in the record must be told apart from wood that is not named: the
  // first is taken over, the second stays 70. Only values that changed get their own event, and
  // the record as a whole gets one.
  GameScriptDataCenter::UpdatePlayer(pb::encode(game::ZULGamePlayer{.level = 9, .gold = 0, .maxGold = 2000}));
  CHECK(player.level == 9);
  CHECK(player.gold == 0);
  CHECK(player.name == "Ada");
  CHECK(player.wood == 70);
  CHECK(Count(e_event_resource_gold_reduce) == 1);
  CHECK(Count(e_event_resource_max_gold_change) == 1);
  CHECK(Count(e_event_resource_wood_reduce) == 0);
  CHECK(Count(e_event_player_data_modify) == 1);
}

TEST_CASE_FIXTURE(Stores, "A second login replaces the player, the city and its running work") {
  using BUILDING_STATE::kBuildingState_Levelup;
  CHECK_FALSE(DataPlayer::GetPlayerID());
  const game::ZULBuilding upgrading{.id = 1,
                                    .modelId = base,
                                    .level = 1,
                                    .state = kBuildingState_Levelup,
                                    .completeTime = small::ServerTime() + 1min};
  small::LoadPlayer(
      {.player = game::ZULGamePlayer{.id = 5, .gold = 900}, .buildings = {upgrading, {.id = 2, .modelId = tower}}});

  // The same building, now due 1h and 1min from the start instead of 1min.
  game::ZULBuilding later = upgrading;
  later.completeTime += 1h;
  small::LoadPlayer({.player = game::ZULGamePlayer{.id = 6}, .buildings = {later}});
  CHECK(DataPlayer::GetPlayerID() == 6);
  CHECK(DataPlayer::gold == 0);
  CHECK_FALSE(DataBuilding::IsHaveBuildingByTypeID(tower));
  small::Advance(2min);
  // A timer left over from the first login would have finished the upgrade after 1min; at 2min it
  // must still be running.
  CHECK(DataPlayer::IsLevelUpSth());
  small::Advance(1h);
  // By now 1h and 2min have passed, so the second login's own timer has raised the level from 1 to
  // 2.
  CHECK(DataBuilding::GetPlayerHQLevel() == 2);
}

TEST_CASE_FIXTURE(Stores, "A payment ends once and later, and only a successful one reaches the server") {
  std::vector<std::string> heard;
  GameScriptHandler::callbackOnMakePurchaseResult = [&](bool success, std::string_view message) {
    heard.push_back(fmt::format("{} {}", success, message));
  };
  small::library.onPaid = [&](std::string_view order) { heard.emplace_back(order); };
  const auto pay = [&](std::string_view order) {
    heard.clear();
    DataLibrary::DoGameSDKPay(order, [&] { heard.emplace_back("done"); }, false);
    // Nothing may be reported before the call returns, so a caller can finish its own work first.
    CHECK(heard.empty());
    small::AdvanceFrames(2);
    return heard;
  };
  // The order matters: first the caller's callback, then the script's with an empty message, which
  // leaves the space after "true", and last the order at the server. A failed payment stops before
  // that last step.
  CHECK(pay("first") == std::vector<std::string>{"done", "true ", "first"});
  small::library.paymentFailure = "cancelled";
  CHECK(pay("second") == std::vector<std::string>{"done", "false cancelled"});
}

TEST_CASE_FIXTURE(Stores, "A tapped level is the one that is fought, and the map is fetched before it is shown") {
  // Both levels yield oil, but only the first is marked as occupied, so the count below is 1.
  small::worldMap.levels = {{.ctCloudId = 3, .isOccupied = true, .perOutputType = RESOURCE_PROP_TYPE_OIL},
                            {.ctCloudId = 4, .levelName = "ridge", .perOutputType = RESOURCE_PROP_TYPE_OIL}};
  CHECK(DataWorldMap::GetOilIslandSize() == 1);
  DataWorldMap::DoShowWorldMap();
  small::AdvanceFrames(2);
  CHECK(Count(e_event_fetch_worldmap_done) == 1);
  CHECK(SceneManager::GetCurScene()->GetSceneType() == SCENE_TYPE::SCENE_WORLD_MAP);

  std::string fought;
  // Reads the selection only when the battle starts, which shows that the level chosen by the tap
  // is still selected then.
  GameScriptHandler::callbackOnPVEBattle = [&] { fought = DataWorldMap::getSelectLevel().levelName; };
  small::TapLevel(4, {30, 40});
  CHECK(opened.at(WINDOW_TYPE::WINDOW_WORLD_MAP_BOX).As<event_world_map_box>().touchPos == Point{30, 40});
  DataWorldMap::enterBattle(1);
  small::Settle();
  CHECK(fought == "ridge");
}

}  // namespace
}  // namespace host
