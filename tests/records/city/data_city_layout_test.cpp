/*
 * Exercises the client's city layouts, which are saved sets of building places, against a
 * simulated scene and server. Cases load layouts through GivenLayouts or gotoOpenCityLayout, act
 * on the scene or on gCityLayoutData, and then reply to the waiting request with Answer or Refuse.
 * Answer also returns the request that was sent, so one line can check what went out and let the
 * reply take effect. Request 1214 fetches the layouts, 1215 saves one and 1216 puts one in use.
 */
#include "records/city/data_city_layout.h"
#include "core/scenes.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/data_building.h"
#include "host/files.h"
#include "host/game_script_handler.h"
#include "host/small/files.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_buildings.h"
#include "tests/support/screens.h"
#include "tests/support/temporary_directory.h"

namespace game {
namespace {

using namespace host::ENUM_BUILDING_MODEL_ID;
using host::SCENE_TYPE;
using host::small::city;
using host::small::sceneHistory;

constexpr int64_t tower = 12, rock = 13, dummy = 14;

/// The city has the towers 1 and 2, and what no layout places: barracks, a rock, a bare object, and a tower that the
/// player has not yet put down.
struct LayoutGame : Game {
  // Building id to x and y. These must stay equal to the positions of buildings 1 and 2 in the
  // constructor, since cases compare whole requests with them.
  const CityPlaces asBuilt{{1, {10, 11}}, {2, {20, 21}}};

  LayoutGame() {
    using namespace host::ENUM_BUILDING_SUBTYPE;
    GivenRows<ct_country_model>(
        {{.id = rock, .type = 2, .usa_data_id = 1}, {.id = dummy, .type = 2, .usa_data_id = 2}});
    GivenRows<ct_new_buildings>({{.id = 1, .sub_type = EBS_REMOVABLE}, {.id = 2, .sub_type = EBS_SHOW_IN_GUIDE}});
    city.buildings = {{.id = 1, .modelId = tower, .level = 3, .x = 10, .y = 11},
                      {.id = 2, .modelId = tower, .level = 3, .x = 20, .y = 21},
                      {.id = 3, .modelId = BUILDING_MODEL_ID_AttackArmy, .level = 1},
                      {.id = 4, .modelId = rock, .level = 1},
                      {.id = 90, .modelId = dummy, .level = 1},
                      {.id = host::DataBuilding::highestIdWhilePlaced, .modelId = tower, .level = 3}};
    city.objects[90].isBare = true;
    StandInFor(WindowId::CityLayoutChange);
  }

  // With an empty map the client goes on to send 1215 for a first layout, and that request is left
  // for the case to answer.
  static void GivenLayouts(const codec::Map<int64_t, CityLayout>& layouts) {
    gotoOpenCityLayout();
    Answer<Protocol1214>({.mapData = layouts});
  }
  static host::CityObject& Object(int64_t buildingId) { return *getAllSceneBuilding().at(buildingId); }

  /// "2 of 12 at level 3"
  static Texts Store() {
    Texts groups;
    for (const auto& [building, count] : getAllStoreBuilding()) {
      groups.push_back(fmt::format("{} of {} at level {}", count, building.modelId, building.level));
    }
    return groups;
  }
};

TEST_CASE_FIXTURE(LayoutGame, "a player without layouts gets the first from how the city stands") {
  GivenLayouts({});
  // The picture is taken after the server has accepted the layout, and the window waits longer
  // still, for the reply that puts the layout in use.
  CHECK(sceneHistory.screenshots.empty());
  CHECK(Answer<Protocol1215>() == Protocol1215{.layoutId = 1, .detail = asBuilt});
  CHECK(sceneHistory.screenshots == Texts{"cityTexture_1001_1.png"});
  CHECK_FALSE(IsWindowShow(WindowId::CityLayoutChange));
  CHECK(Answer<Protocol1216>().layoutId == 1);
  CHECK(getCityLayoutById(1)->isUse);
  CHECK(IsWindowShow(WindowId::CityLayoutChange));
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(LayoutGame, "a bare object has no place in a layout, though it carries a building's record") {
  city.objects[2].isBare = true;
  GivenLayouts({});
  CHECK(Answer<Protocol1215>().detail == CityPlaces{{1, {10, 11}}});
}

TEST_CASE_FIXTURE(LayoutGame, "the layouts open on the one in use, or else on the one that was current") {
  GivenLayouts({{1, {false, asBuilt}}, {2, {true, asBuilt}}});
  CHECK(IsWindowShow(WindowId::CityLayoutChange));
  // Layout 2 is current since the first reply. The second has no layout in use, so 2 stays current
  // although it is no longer among the layouts, and the picture is again number 2.
  GivenLayouts({{3, {false, asBuilt}}});
  CHECK(sceneHistory.screenshots == Texts{"cityTexture_1001_2.png", "cityTexture_1001_2.png"});
  CHECK_FALSE(getCityLayoutById(1));
}

TEST_CASE_FIXTURE(LayoutGame, "a layout that is put in use moves the buildings for which it has a place") {
  // Layout 2 has no place for building 2, which must stay where it is, and one for 99, which the
  // city does not have and which must be skipped.
  GivenLayouts({{1, {true, asBuilt}}, {2, {false, {{1, {30, 31}}, {99, {1, 1}}}}}});
  gCityLayoutData.curCityLayoutId = 2;
  UseAndRefreshCityLayout();
  gCityLayoutData.curCityLayoutId = 1;  // the reply is for the layout that was asked for
  CHECK(Answer<Protocol1216>().layoutId == 2);
  // The building's record and its scene object hold the position separately, and both must have
  // moved.
  CHECK(*city.Building(1) == ZULBuilding{.id = 1, .modelId = tower, .level = 3, .x = 30, .y = 31});
  CHECK(Object(1).GetOrigin() == host::Point{30, 31});
  CHECK(Object(2).GetOrigin() == host::Point{20, 21});
  CHECK_FALSE(getCityLayoutById(1)->isUse);
  CHECK(getCityLayoutById(2)->isUse);
}

TEST_CASE_FIXTURE(LayoutGame, "moving or storing a building changes a layout, and cancelling takes that back") {
  GivenLayouts({{1, {true, asBuilt}}});
  bool isChange = true;
  SUBCASE("moved") { Object(1).SetOrigin({10, 12}); }
  SUBCASE("stored") { Object(1).DoBeKill(); }
  // The new building's record came after the layouts were loaded and RefreshLayoutBuildings is not
  // called, so it makes no difference to the layout.
  SUBCASE("newly placed") {
    city.buildings.push_back({.id = 5, .modelId = tower});
    isChange = false;
  }
  TakeScenePlaces();
  CHECK(isCityLayoutMapChange() == isChange);
  RestoreCityLayout();
  CHECK(*getCityLayoutById(1) == CityLayout{true, asBuilt});
  CHECK_FALSE(isCityLayoutMapChange());
}

TEST_CASE_FIXTURE(LayoutGame, "what was saved is no change any more, also without a building, and is restored") {
  GivenLayouts({{1, {true, asBuilt}}});
  Object(1).SetOrigin({5, 5});
  TakeScenePlaces();
  RequestSaveCityLayout();
  // A refused save must leave the saved state as it was, or the player's change would pass for
  // saved.
  Refuse<Protocol1215>();
  CHECK(isCityLayoutMapChange());
  RequestSaveCityLayout();
  Answer<Protocol1215>();
  CHECK_FALSE(isCityLayoutMapChange());

  Object(2).DoBeKill();
  TakeScenePlaces();
  RequestSaveCityLayout();
  Answer<Protocol1215>();
  CHECK_FALSE(isCityLayoutMapChange());
  // Goes back to the last accepted save, not to what was loaded: building 1 at 5, 5 and no place
  // for building 2.
  RestoreCityLayout();
  CHECK(getCityLayoutById(1)->detail == CityPlaces{{1, {5, 5}}});
}

TEST_CASE_FIXTURE(LayoutGame, "the store groups the buildings without a place, also those that were built later") {
  city.buildings.push_back({.id = 5, .modelId = dummy, .level = 1});
  city.buildings.push_back({.id = 6, .modelId = BUILDING_MODEL_ID_ArmyGroup, .level = 1});
  // A ruined army group is kept out of the store, as the dummy is, which leaves only tower 2, for
  // which the layout has no place.
  city.objects[6].armyGroupState = host::ARMY_GROUP_STATE::kArmyGroupState_Ruined;
  GivenLayouts({{1, {true, {{1, {10, 11}}}}}});
  CHECK(Store() == Texts{"1 of 12 at level 3"});

  city.buildings.push_back({.id = 7, .modelId = tower, .level = 4});
  city.buildings.push_back({.id = 8, .modelId = tower, .level = 3});
  // Without this entry the army group is no longer ruined, and the refresh takes it in with the
  // new towers. Level 3 then counts buildings 2 and 8, and level 4 counts building 7.
  city.objects.erase(6);
  RefreshLayoutBuildings();
  Object(6).DoBeKill();
  CHECK(Store() == Texts{"2 of 12 at level 3", "1 of 12 at level 4", "1 of 1039 at level 1"});
}

TEST_CASE_FIXTURE(LayoutGame, "a copy that the server takes brings places and screenshot, but not the use") {
  namespace Files = host::engine::Files;
  const TemporaryDirectory directory;
  host::small::SetWritableDirectory(directory.path());
  Files::write(getCityLayoutTexture(1), "picture");
  const CityPlaces other{{1, {30, 31}}};
  GivenLayouts({{1, {true, asBuilt}}, {2, {false, other}}});

  // The layout and its picture file may appear only once the server has agreed.
  RequestCopyCityLayout(1, 3);
  Refuse<Protocol1215>();
  CHECK_FALSE(getCityLayoutById(3));
  CHECK_FALSE(Files::exists(getCityLayoutTexture(3)));

  RequestCopyCityLayout(1, 3);
  CHECK(Answer<Protocol1215>() == Protocol1215{.layoutId = 3, .detail = asBuilt});
  CHECK(*getCityLayoutById(3) == CityLayout{false, asBuilt});
  CHECK(Files::read(getCityLayoutTexture(3)) == "picture");
  // The target is the layout in use. It keeps that flag and takes the other places, so the
  // building in the city moves at once, while copy 3 keeps its own places.
  RequestCopyCityLayout(2, 1);
  Answer<Protocol1215>();
  CHECK(*getCityLayoutById(1) == CityLayout{true, other});
  CHECK(getCityLayoutById(3)->detail == asBuilt);
  CHECK(Object(1).GetOrigin() == host::Point{30, 31});
}

TEST_CASE_FIXTURE(LayoutGame,
                  "buildings that are to move while the player is elsewhere stand there when he comes back") {
  GivenLayouts({{1, {true, asBuilt}}, {2, {false, {{1, {30, 31}}}}}});
  gCityLayoutData.curCityLayoutId = 2;
  UseAndRefreshCityLayout();
  // The player enters the editor before the reply for layout 2 comes. The move to 50, 51 changes
  // only the unsaved layout, so the reply must place the building by the saved 30, 31.
  host::small::EnterScene(SCENE_TYPE::SCENE_CITY_LAYOUT);
  Object(1).SetOrigin({50, 51});
  TakeScenePlaces();  // which is not saved
  Answer<Protocol1216>();
  CHECK(city.Building(1)->x == 30);
}

TEST_CASE_FIXTURE(LayoutGame, "nothing is taken for a layout from the scene to which the player has gone meanwhile") {
  const auto leave = [] {
    Wait(requestTimeout);
    host::small::EnterScene(SCENE_TYPE::SCENE_WORLD_MAP);
  };
  gotoOpenCityLayout();
  SUBCASE("before the first layout is saved") {
    leave();
    // This empty reply would otherwise make the client save a first layout from a scene that is
    // not the city.
    Answer<Protocol1214>();
    CHECK(WaitingRequests().empty());
  }
  SUBCASE("before its picture is taken") {
    Answer<Protocol1214>();
    leave();
    Answer<Protocol1215>();
  }
  CHECK(sceneHistory.screenshots.empty());
}

TEST_CASE_FIXTURE(LayoutGame, "what is being arranged is saved in its own place, whatever the server tells meanwhile") {
  const codec::Map<int64_t, CityLayout> layouts{{1, {true, asBuilt}}, {2, {false, {{1, {30, 31}}}}}};
  gotoOpenCityLayout();
  // Held back so that its reply can be delivered after that of the second request, which
  // GivenLayouts sends.
  const host::small::SentRequest late = TakeRequest(1214);
  GivenLayouts(layouts);
  // Layout 2 is being arranged while layout 1 is in use. If the late data chose the current layout
  // anew, it would be 1, and the save would go to the wrong one.
  gCityLayoutData.curCityLayoutId = 2;
  host::small::EnterScene(SCENE_TYPE::SCENE_CITY_LAYOUT);
  SUBCASE("the player's data, after a lost connection") { ServerSends(11100, Message11100{}); }
  SUBCASE("the layouts, which he has asked for twice") {
    host::small::DeliverReply(late, host::pb::encodeAny(Protocol1214Reply{.mapData = layouts}));
  }
  RequestSaveCityLayout();
  CHECK(Answer<Protocol1215>() == Protocol1215{.layoutId = 2, .detail = layouts.find(2)->detail});
}

TEST_CASE_FIXTURE(LayoutGame, "the return to the city waits for the clouds, and does once what the editor asked for") {
  StandInFor(WindowId::SwitchSceneCloud);
  host::small::EnterScene(SCENE_TYPE::SCENE_CITY_LAYOUT);
  gCityLayoutData.openCityLayoutView = gCityLayoutData.useCityLayout = true;
  host::GameScriptHandler::callbackMainSceneOpenCloud();
  Wait();
  CHECK(IsCityLayoutScene());
  ParamsOf<SwitchSceneCloudParams>().callBack();
  CHECK(CountEvents(EVENT_TYPE::e_event_up_history_num) == 1);
  Wait();
  CHECK(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));

  GoBackMainSceneCity();
  CHECK(IsWindowShow(WindowId::CityLayoutChange));
  CloseWindow(WindowId::CityLayoutChange);
  // Both flags are spent by now, so the window stays closed and one 1216 waits, not two.
  GoBackMainSceneCity();
  CHECK_FALSE(IsWindowShow(WindowId::CityLayoutChange));
  CHECK(WaitingRequests() == Numbers{1216});
}

}  // namespace
}  // namespace game
