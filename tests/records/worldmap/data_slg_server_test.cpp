/*
 * Covers the traffic between the map and the server: entering and leaving, views of a part of the
 * map, and the pushes 26000 to 26006 about units, marches, troops and battles. Replies and pushes
 * change gSLGData and raise events, and the tests compare both, often including the order of
 * events. What was stored by an earlier message decides what a later one announces, so most tests
 * first build a known state and call ForgetEvents before the step under test.
 */
#include "core/scenes.h"
#include "core/settings.h"
#include "host/small/world/scenes.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_login.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;
using host::SCENE_TYPE;

TEST_CASE_FIXTURE(MapGame, "the map is refused with one reason, and nothing is sent") {
  // The level is still high enough here, so the missing alliance is the only reason for the
  // refusal.
  gCorpsData.corpsId = 0;
  int refusals = 0;
  EnterSLGMap([] { FAIL("entered"); }, [&] { ++refusals; });
  CHECK(host::small::toasts.Texts() == Texts{"loc_slg_unlock_union"});

  // Now both conditions fail, level 6 being below the required 7, yet a single toast is added and
  // it names the level rather than the alliance.
  host::small::player.level = 6;
  EnterSLGMap({}, [&] { ++refusals; });
  CHECK(host::small::toasts.size() == 2);
  CHECK(LastToast() != "loc_slg_unlock_union");
  CHECK(refusals == 2);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MapGame, "entering replaces the player's side of the map, and leaving keeps the record") {
  // Leaves data from an earlier stay, so that the checks after entering can tell what is replaced
  // from what survives.
  ServerSends(26003, Message26003{.troop = {{.troopId = 4, .heroId = {40}}}, .march = {March(1, ally)}});
  SetAssemblePower(2, 900);
  ForgetEvents();

  EnterSLGMap();
  CHECK(IsScreenBlocked());
  // Of the three troops, the one with id 0 and the one without heroes are left out on entry, which
  // leaves troop 2.
  Answer<Protocol6000>({.mapId = 1,
                        .troop = {{.troopId = 2, .heroId = {20, 21}}, {.troopId = 0, .heroId = {1}}, {.troopId = 3}},
                        .march = {March(2, playerId)},
                        .energy = SLGEnergyRecord{.value = 7},
                        .tramcar = SLGGatherQueue{.limit = 2},
                        .assemblePower = {{1, {.power = 500}}}});
  CHECK(MapEvents() ==
        Events{e_event_type_slg_update_hud_team_state, e_event_type_slg_update_energy, e_event_type_slg_update_march});
  CHECK(IdsOf(gSLGData.troop) == Numbers{2});
  CHECK(HeroIsInSLGTroop(21));
  CHECK_FALSE(HeroIsInSLGTroop(40));
  // March 1 belongs to the ally and survives, because the reply speaks for the player's own
  // marches only.
  CHECK(IdsOf(gSLGData.march) == Numbers{1, 2});
  CHECK(IdsOf(gSLGData.assemblePower) == Numbers{1});
  CHECK(gSLGData.energyData.value == 7);
  // This reply brings no map description, and the city tile learned on the first entry is kept.
  CHECK(*GetSLGSelfCityTile() == MapTile{10, 10});
  Wait(1s);
  CHECK(IsInScene(SCENE_TYPE::SCENE_SLG_UNION));

  QuitSLGMap();
  Answer<Protocol6002>();
  Wait(1s);
  CHECK(CountEvents(e_event_type_slg_quit) == 1);
  CHECK(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));
  // Leaving changes the scene but does not clear the marches.
  CHECK(IdsOf(gSLGData.march) == Numbers{1, 2});
}

// The answer to leaving can come late. By then the player may be in another scene or busy on the
// map again, and the answer must neither move him nor announce that he has left. doctest runs the
// whole body once for each subcase.
TEST_CASE_FIXTURE(MapGame, "leaving the map takes nobody out of what he has begun meanwhile") {
  const auto go = [](SCENE_TYPE scene) { host::small::RunTurn("going", [=] { host::small::EnterScene(scene); }); };
  go(SCENE_TYPE::SCENE_SLG_UNION);
  QuitSLGMap();
  SCENE_TYPE scene = SCENE_TYPE::SCENE_SLG_UNION;
  // The assignment also changes the scene that is expected at the end.
  SUBCASE("in another scene") { go(scene = SCENE_TYPE::SCENE_BATTLE); }
  SUBCASE("on the map, which then keeps its figures") {
    // Lets the request run out first, so the answer arrives after its time, when a window is
    // already open on the map.
    Wait(requestTimeout + 1s);
    StandInFor(WindowId::SLGPowerBuy);
    OpenWindow(WindowId::SLGPowerBuy);
  }
  Answer<Protocol6002>();
  Wait(1s);
  CHECK(IsInScene(scene));
  CHECK(CountEvents(e_event_type_slg_quit) == 0);
}

TEST_CASE_FIXTURE(MapGame, "a camera jump from the city waits for the map") {
  std::optional<JumpSceneBack> arrival;
  host::small::events.listeners.push_back([&](const host::Event& event) {
    if (event.GetEvent() == EventId(JumpSceneBack::event).number) arrival = ReadEvent<JumpSceneBack>(event);
  });
  MoveSLGCameraToTile({.tile = {5, 6}});
  Answer<Protocol6000>();
  // The answer alone does not set the target. It is set by the callback of the arrival event,
  // after the scene has changed.
  CHECK_FALSE(gSLGData.jumpTileParam);
  Wait(1s);
  REQUIRE(arrival);
  arrival->callback();
  CHECK(gSLGData.jumpTileParam->tile == MapTile{5, 6});

  ForgetEvents();
  // The player is on the map now, so the jump is announced at once and no request to enter is
  // sent.
  MoveSLGCameraToTroop(2);
  CHECK(gSLGData.jumpTroopId == 2);
  CHECK(MapEvents() == Events{e_event_type_slg_move_camera_to_troop});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MapGame, "a view says which units are in sight, which have changed and where they stood") {
  See({.unit = {Monster(1, {1, 1}), Monster(2, {2, 2}), Monster(3, {3, 3})}});
  ForgetEvents();

  // Monster 1 is the same, 2 has moved, 3 has another configuration and 4 is new. The ally is
  // repeated unchanged, while the enemy has a new name.
  See({.unit = {Monster(1, {1, 1}), Monster(2, {2, 9}), Monster(3, {3, 3}, /*cfgId=*/2), Monster(4, {4, 4})},
       .unitId = {1, 2, 3, 4},
       .player = {{.playerId = ally, .alliId = ownAlliance}, {.playerId = enemy, .name = "renamed"}},
       .march = {March(7, enemy)},
       .marchId = {7}});
  CHECK(MapEvents() == Events{e_event_type_slg_delete_unit_pos_cache, e_event_type_slg_update_part_units,
                              e_event_type_slg_check_cur_units, e_event_type_slg_remove_march,
                              e_event_type_slg_update_march, e_event_type_slg_player_update});
  // All units in the view are named, and the flag marks those that differ from the record. Only 2
  // counts as moved, since 3 changed in place and 4 had no earlier position.
  CHECK(LastEvent<SlgUnitsNamed>()->units == std::vector<SLGUnitUpdate>{{1, false}, {2, true}, {3, true}, {4, true}});
  CHECK(LastEvent<SlgUnitsMoved>()->unitIds == Numbers{2});
  CHECK(GetSLGUnitById(2)->point->y == 9);
  CHECK(LastEvent<SlgPlayersChanged>()->playerIds == Numbers{enemy});
  CHECK(LastEvent<SlgUnitsInSight>()->unitIds == Numbers{1, 2, 3, 4});
}

TEST_CASE_FIXTURE(MapGame, "the own city is followed, and has just landed only while its update is announced") {
  std::vector<bool> hasLanded;
  // The flag is set only while the event is being delivered, so it has to be read inside a
  // listener. After the push it is false again.
  host::small::events.listeners.push_back([&](const host::Event& event) {
    if (event.GetEvent() == EventId(e_event_type_slg_update_part_units).number)
      hasLanded.push_back(gSLGData.isSelfMoveCity);
  });
  // The shadow city carries its owner but no point; it sets selfShadowUnitId and leaves the tile
  // of the real city alone.
  const SLGUnitRecord shadow{.id = 3, .type = SLGObjectType::shadowCity, .shadowCity = SLGUnitShadowCity{playerId}};
  See({.unit = {City(1, playerId, {10, 10}), City(2, ally, {20, 20}), shadow}});
  ServerSends(26001, Message26001{.unit = {City(1, playerId, {30, 31})}});

  // The first value is from the view, where the city stands where it was known to stand. The
  // second is from the push that moves it from 10, 10 to 30, 31.
  CHECK(hasLanded == std::vector{false, true});
  CHECK_FALSE(gSLGData.isSelfMoveCity);
  CHECK(CountEvents(e_event_type_slg_self_city_pos_update) == 2);
  CHECK(*GetSLGSelfCityTile() == MapTile{30, 31});
  CHECK(gSLGData.selfUnitId == 1);
  CHECK(gSLGData.selfShadowUnitId == 3);
}

TEST_CASE_FIXTURE(MapGame, "a unit is removed only from the tile on which it stands") {
  See({.unit = {Monster(1, {1, 1}), Monster(2, {2, 2})}});
  ForgetEvents();

  // `removed` and `removedPos` are matched by index. Unit 2 is listed at 2, 2 but moves to 5, 5 in
  // the same message, so its removal is out of date and ignored. Id 99 is unknown and has no
  // position.
  const Message26001 push{.unit = {Monster(2, {5, 5})}, .removed = {1, 2, 99}, .removedPos = {{1, 1}, {2, 2}}};
  // A push with a code other than 0 is an error and changes nothing.
  ServerSends(26001, push, /*code=*/1);
  CHECK(MapEvents().empty());
  ServerSends(26001, push);
  CHECK(MapEvents() == Events{e_event_type_slg_update_remove_units, e_event_type_slg_delete_unit_pos_cache,
                              e_event_type_slg_update_part_units});
  CHECK(LastEvent<SlgUnitsRemoved>()->unitIds == Numbers{1});
  // The removal is announced, but the unit can still be looked up afterwards.
  CHECK(GetSLGUnitById(1));
}

TEST_CASE_FIXTURE(MapGame, "a march is announced as gone once, and one that has ended apart from one out of sight") {
  using Marches = std::set<int64_t>;
  // `marchId` lists what is in sight. A march missing from the next list is dropped from the
  // record and reported as out of sight.
  See({.march = {March(1, ally), March(2, enemy), March(3, playerId)}, .marchId = {3, 1, 2}});
  See({.marchId = {3}});
  CHECK(IdsOf(gSLGData.march) == Numbers{3});
  CHECK(LastEvent<SlgMarchesGone>()->outOfSight == Marches{1, 2});
  CHECK(LastEvent<SlgMarchesGone>()->ended.empty());
  See({.marchId = {3}});
  // The view repeats the same list, and marches 1 and 2 are not reported a second time.
  CHECK(LastEvent<SlgMarchesGone>()->outOfSight.empty());

  See({.march = {March(2, enemy)}, .marchId = {2, 3}});
  ForgetEvents();
  ServerSends(26002, Message26002{.removed = {2, 3}});
  CHECK(MapEvents() == Events{e_event_type_slg_remove_march});
  CHECK(LastEvent<SlgMarchesGone>()->ended == Marches{2, 3});
  CHECK(IdsOf(gSLGData.march) == Numbers{3});  // the player's own waits for the message about his troops
  // Only this message deletes the player's own march; the earlier one announced its end but left
  // it in the record.
  ServerSends(26003, Message26003{.removed = {3}});
  CHECK(gSLGData.march.empty());
}

TEST_CASE_FIXTURE(MapGame, "the message about troops changes marches silently, and frees the last gather slot") {
  gSLGData.slgGatherQueue.limit = 2;
  ServerSends(26002, Message26002{.march = {March(1, ally)}});
  ForgetEvents();

  ServerSends(26003, Message26003{.troop = {{.troopId = 1}, {.troopId = 2}}, .march = {March(2, playerId)}});
  CHECK(MapEvents() == Events{e_event_type_slg_update_hud_team_state});
  CHECK(IdsOf(gSLGData.troop) == Numbers{1, 2});
  CHECK(IdsOf(gSLGData.march) == Numbers{1, 2});
  // March 2 came with the message about troops, so it enters the record but not the map of pending
  // updates, and no march event is raised.
  CHECK(IdsOf(gSLGData.updateMarchMap) == Numbers{1});

  ServerSends(26003, Message26003{.tramcarId = {5}});
  // Ids of marches and of gather slots share one list of removals. Id 2 is a march, so the slot
  // held by 5 stays taken and one of the two is free.
  ServerSends(26003, Message26003{.removed = {2}});
  CHECK(GetGatherQueueRedNum() == 1);
  ServerSends(26003, Message26003{.removed = {5}});
  CHECK(GetGatherQueueRedNum() == 2);
  // Raised when slot 5 is taken and when it is freed, not for the removal of march 2.
  CHECK(CountEvents(e_event_type_slg_update_gather_queue) == 2);
  gCorpsData.corpsId = 0;
  CHECK(GetGatherQueueRedNum() == 0);
}

TEST_CASE_FIXTURE(MapGame, "a battle is told of the fighters that are known; easy mode keeps only own damage") {
  See({.unit = {Monster(1, {1, 1})}, .march = {March(2, enemy), March(3, playerId)}, .marchId = {2, 3}});
  // Fighters may be units or marches: 1 is a monster and 2 and 3 are marches, while 99 is neither
  // and is left out. The target's id is copied into every entry that is passed on.
  const Message26000 battle{.tgtUnitId = 1,
                            .obj = {{.objId = 1}, {.objId = 2}, {.objId = 99}},
                            .hurt = {{.objId = 1}, {.objId = 2}, {.objId = 3}, {.objId = 99}}};
  const auto fightersOf = [](const auto& entries) {
    Numbers ids;
    for (const auto& entry : entries) {
      CHECK(entry.tgtUnitId == 1);
      ids.push_back(entry.objId);
    }
    return ids;
  };
  ServerSends(26000, battle);
  CHECK(fightersOf(LastEvent<SlgBlows>()->bars) == Numbers{1, 2});
  CHECK(fightersOf(LastEvent<SlgBlows>()->damage) == Numbers{1, 2, 3});

  gLoginData.easyMode = true;
  ServerSends(26000, battle);
  CHECK(fightersOf(LastEvent<SlgBlows>()->bars) == Numbers{1, 2});
  // Easy mode thins out the damage numbers to those of the player's march 3; the health bars stay
  // as they were.
  CHECK(fightersOf(LastEvent<SlgBlows>()->damage) == Numbers{3});

  ServerSends(26006, Message26006{.monsterBattleEnd = SLGBattleResult{3, "loser"}});
  CHECK(gSLGData.battleResult.result == "loser");
  CHECK(CountEvents(e_event_type_slg_battle_events) == 2);
  CHECK(CountEvents(e_event_type_slg_battle_result) == 1);
}

TEST_CASE_FIXTURE(MapGame, "the own marches that have ended while the connection was lost go with the next entry") {
  ServerSends(26002, Message26002{.march = {March(1, playerId), March(2, playerId), March(3, enemy)}});
  // Entering again returns the player's current marches. March 1 is missing there and is reported
  // as ended, while the enemy's march 3 is kept because its absence says nothing.
  RequestIntoSLGMap();
  Answer<Protocol6000>({.march = {March(2, playerId)}});
  CHECK_FALSE(GetSLGMarchById(1));
  CHECK(GetSLGMarchById(2));
  CHECK(GetSLGMarchById(3));
  CHECK(LastEvent<SlgMarchesGone>().value().ended == std::set<int64_t>{1});
}

}  // namespace
}  // namespace game
