/*
 * Checks the requests by which the player acts on the map and what they cost: recall, speed-up,
 * relocation, healing, team changes, energy and search. Each test sends a request, plays the
 * server with Answer or Refuse, and then compares items, diamonds and events. Payment is taken off
 * by the client once the answer has arrived, so the order of request, answer and check matters.
 * Balances start from the 100 diamonds that MapGame gives.
 */
#include "protocol/module_33_bag.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_item.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;
int64_t Diamonds() { return host::small::player.diamond; }

TEST_CASE_FIXTURE(MapGame, "the item is taken before diamonds, and without either the player is offered some") {
  ModifyItemNum(SLGItem::Recall, 1);
  host::small::player.diamond = 60;
  // One recall item is there, so the item is chosen; no relocation item is, so diamonds are.
  const SLGPayment item = GetSLGPayment(SLGItem::Recall), diamonds = GetSLGPayment(SLGItem::Relocation);
  CHECK_FALSE(item.useDiamond);
  CHECK(diamonds.useDiamond);
  // A balance of 60 equals the price of a relocation, which is enough.
  CHECK(CheckSLGPayment(diamonds));
  host::small::player.diamond = 0;
  CHECK(CheckSLGPayment(item));
  CHECK_FALSE(IsWindowShow(WindowId::DiamondNotEnough));
  CHECK_FALSE(CheckSLGPayment(diamonds));
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));
}

// Each case runs a refused request, then two taps before one answer. The callback count of 1 shows
// that neither the refusal nor the second tap completes anything.
TEST_CASE_FIXTURE(MapGame, "a recall is paid once, when it has worked, and with no more than is there") {
  struct Case {
    std::optional<SLGPayment> payment;
    int64_t items, diamonds, itemsLeft, diamondsLeft;
  };
  const SLGPayment item{SLGItem::Recall}, diamonds{SLGItem::Recall, true};
  // No payment leaves both stocks alone. An item goes from 2 to 1, but from 0 it stays at 0.
  // Diamonds go from 100 to 75 at a price of 25, and from 10 to 0 instead of below zero.
  for (const Case& test : {Case{std::nullopt, 2, 100, 2, 100}, Case{item, 2, 100, 1, 100}, Case{item, 0, 100, 0, 100},
                           Case{diamonds, 2, 100, 2, 75}, Case{diamonds, 0, 10, 0, 0}}) {
    UpdateOneItem({.itemId = SLGItem::Recall, .count = test.items});
    host::small::player.diamond = test.diamonds;
    ForgetEvents();
    int done = 0;
    RequestSLGRetreat(7, test.payment, [&] { ++done; });
    Refuse<Protocol6006>();
    RequestSLGRetreat(7, test.payment, [&] { ++done; });
    // This tap falls while the request is waiting and is dropped, so a single answer empties the
    // queue.
    RequestSLGRetreat(7, test.payment, [&] { ++done; });
    CHECK(Answer<Protocol6006>().marchId == 7);
    CHECK(WaitingRequests().empty());
    CHECK(done == 1);
    CHECK(GetItemNum(SLGItem::Recall) == test.itemsLeft);
    CHECK(Diamonds() == test.diamondsLeft);
    // The event follows a real fall in diamonds, including the partial one from 10 to 0, and stays
    // out when an item or nothing was paid.
    CHECK(CountEvents(e_event_resource_diamond_reduce) == (test.diamondsLeft < test.diamonds ? 1 : 0));
  }
}

TEST_CASE_FIXTURE(MapGame, "a speed-up and a relocation name their payment, and take it off") {
  constexpr int64_t speedUp = 180140005;
  AddRows<ct_item>({{.ID = speedUp, .item_price = 30}});
  RequestSLGSpeed(7, {speedUp, /*useDiamond=*/true});
  CHECK(Answer<Protocol6005>() == Protocol6005{.marchId = 7, .itemId = speedUp, .useDiamond = true});
  // The price of 30 comes from the row added above: 100 - 30 = 70. The relocation below is paid
  // with an item and leaves these 70 alone.
  CHECK(Diamonds() == 70);

  ModifyItemNum(SLGItem::Relocation, 1);
  RequestSLGMoveCity(MapTile{3, 4}, {SLGItem::Relocation});
  CHECK(Answer<Protocol6007>() == Protocol6007{.mapId = 1, .itemId = SLGItem::Relocation, .position = MapTile{3, 4}});
  CHECK(GetItemNum(SLGItem::Relocation) == 0);
  CHECK(Diamonds() == 70);
}

TEST_CASE_FIXTURE(MapGame, "healing blocks nothing, and a second tap pays nothing even at another price") {
  RequestSLGTreatment(1, {ResourceIcon::Diamond, 31});
  // The price sinks while the troop heals, so a second tap can carry another amount. It is still
  // dropped because a treatment of troop 1 is already waiting, and the first price of 31 is what
  // is paid.
  RequestSLGTreatment(1, {ResourceIcon::Diamond, 30});
  CHECK_FALSE(IsScreenBlocked());
  const SLGTroopRecord healed{.troopId = 1, .state = SLGTroopState::idling};
  CHECK(Answer<Protocol6009>({healed}) == Protocol6009{.troopId = 1, .diamond = true, .count = 31});
  CHECK(WaitingRequests().empty());
  CHECK(Diamonds() == 69);
  // The troop in the answer is stored as the new record.
  CHECK(*GetSLGTroopById(1) == healed);
  CHECK(MapEvents() == Events{e_event_type_slg_update_hud_team_state, e_event_type_slg_team_healing_success});

  ModifyItemNum(SLGItem::Medkit, 5);
  RequestSLGTreatment(1, {SLGItem::Medkit, 3});
  CHECK(Answer<Protocol6009>({healed}) == Protocol6009{.troopId = 1, .count = 3});
  CHECK(GetItemNum(SLGItem::Medkit) == 2);
  CHECK(Diamonds() == 69);
}

TEST_CASE_FIXTURE(MapGame, "a troop that is only tried out stays as it is") {
  // The dry run has to come first: after the real one, hero 5 would already stand in the troop and
  // the check for a dry run could not hold. Both runs hand the troop to the callback.
  for (const bool isDry : {true, false}) {
    Numbers shown;
    RequestSLGCreateTeam({.troopId = 1, .heroId = {5}, .dry = isDry}, [&](auto& troop) { shown = troop.heroId; });
    Answer<Protocol6003>({SLGTroopRecord{.troopId = 1, .heroId = {5}}});
    CHECK(shown == Numbers{5});
    CHECK(HeroIsInSLGTroop(5) == !isDry);
  }
}

TEST_CASE_FIXTURE(MapGame, "energy comes with every item that was really used") {
  constexpr int64_t ration = 180150001;
  AddRows<ct_item>({{.ID = ration, .item_para1 = 10}});
  ModifyItemNum(ration, 5);
  RequestSLGBuyEnergy({ration}, 3, [] { FAIL("nothing was used"); });
  // An answer without an award means that no item was used, so neither items nor energy change and
  // the callback is not run.
  Answer<Protocol3301>();
  RequestSLGBuyEnergy({ration}, 3);
  // An award that is present counts even when it is empty: 3 items at 10 each give 30 energy, and
  // 5 - 3 = 2 remain.
  Answer<Protocol3301>({.award = Award{}});
  CHECK(gSLGData.energyData.value == 30);
  CHECK(GetItemNum(ration) == 2);
  CHECK(MapEvents() == Events{e_event_type_slg_update_energy});
}

TEST_CASE_FIXTURE(MapGame, "a search that finds nothing goes nowhere") {
  std::vector<MapTile> found;
  // The first reply has no tile and must not reach the callback. The second has tile 0, 0, which
  // is a valid place and must not be mistaken for nothing.
  for (const Protocol6032Reply& reply : {Protocol6032Reply{}, Protocol6032Reply{MapTile{0, 0}}}) {
    RequestSLGSearch(SLGSearchType::Wood, 2, [&](const MapTile& tile) { found.push_back(tile); });
    Answer<Protocol6032>(reply);
  }
  CHECK(found == std::vector<MapTile>{{0, 0}});
}

}  // namespace
}  // namespace game
