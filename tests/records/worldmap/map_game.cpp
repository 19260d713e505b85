/*
 * Brings a test to the point where the player has entered the map, and gives it helpers that stand
 * in for the server and the HUD. The constructor fills the tables and the player first, then
 * enters and makes two other players known by a first view. Everything goes through the normal
 * requests and answers, so the record is filled by the code under test.
 */
#include "tests/records/worldmap/map_game.h"
#include "host/small/runtime.h"
#include "records/alliance/data_corps.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_item.h"

namespace game {

MapGame::MapGame() {
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::SLGMap, .unlock = 1, .unlock_para = 7, .open = 1}});
  GivenRows<ct_item>({{.ID = SLGItem::Recall, .item_price = 25},
                      {.ID = SLGItem::Relocation, .item_price = 60},
                      {.ID = SLGItem::Medkit}});
  // Exactly the level that the row above asks for, so one level less closes the map.
  host::small::player.level = 7;
  host::small::player.diamond = 100;
  gCorpsData.corpsId = ownAlliance;

  RequestIntoSLGMap();
  Answer<Protocol6000>({.mapId = 1, .mapDesc = {{1, {.coord = MapTile{10, 10}}}}});
  See({.player = {{.playerId = ally, .alliId = ownAlliance}, {.playerId = enemy, .alliId = otherAlliance}}});
  // Drops the events of the setup, so that a test sees only its own.
  ForgetEvents();
}

void MapGame::See(const Protocol6001Reply& view) {
  // The request has to be sent first, since a view is handled as the answer to it.
  RequestSLGChangeView({}, 1);
  Answer<Protocol6001>(view);
}

void MapGame::ArriveOnMap() {
  Answer<Protocol6000>({.mapId = 1});
  // Gives the change of scene time to finish; the arrival event is looked up only after that.
  Wait(3s);
  const std::optional<JumpSceneBack> arrival = LastEvent<JumpSceneBack>();
  REQUIRE(arrival);
  host::small::RunTurn("arriving", arrival->callback);
}

Events MapGame::MapEvents() {
  // They are declared in the order of the alphabet.
  const EventId first = EVENT_TYPE::e_event_type_slg_battle_events, last = EVENT_TYPE::e_event_type_slg_warning_remove;
  Events all;
  // Includes both ends. An event declared outside this range would be missing from the result
  // without notice.
  for (int32_t number = first.number; number <= last.number; ++number) all.emplace_back(number);
  return EventsAmong(all);
}

}  // namespace game
