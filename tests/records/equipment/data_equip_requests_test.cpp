/*
 * Checks the requests that change equipment: wearing, decomposing, making, remaking, forging,
 * locking, upgrading and sharing. A case sets up what it needs of pieces, heroes and items, sends
 * a request, and then plays the server with Answer or Refuse before it looks at the stored data.
 * That state is spread over gEquipData, gHeroData and the player's items. A wearer is recorded
 * twice, in the hero's slots and in the piece's heroId, and the two have to agree.
 */
#include "records/heroes/data_hero.h"
#include "records/player/data_item.h"
#include "tests/records/equipment/equipment.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

using host::small::player;

/// Hero 1 wears the pieces 11 and 12, hero 2 piece 21; 30 is free.
void GivenTwoWearers() {
  UpdateHeroesData(
      {.heroes = {{.heroId = 1, .equips = {11, 12, 0, 0, 0, 0}}, {.heroId = 2, .equips = {0, 0, 21, 0, 0, 0}}}});
  UpdatePlayerEquips({Piece(11), Piece(12), Piece(21), Piece(30)});
  // Works only because the ids are chosen for it: 11 and 12 divided by 10 give hero 1, and 21
  // gives hero 2.
  for (const int64_t equipId : {11, 12, 21}) SetEquipWearer(equipId, equipId / 10);
}

/// Every piece must name the hero whose slots hold it.
void CheckWearersAgree() {
  for (const Equip& equip : gEquipData.equips) {
    const auto wears = [&](const Hero& hero) { return std::ranges::count(hero.equips, equip.id) > 0; };
    // A piece in nobody's slots must have heroId 0, so a wearer left behind on a removed piece is
    // found too.
    const auto wearer = std::ranges::find_if(gHeroData.heroes, wears);
    CHECK_MESSAGE(equip.heroId == (wearer == gHeroData.heroes.end() ? 0 : wearer->heroId), "piece ", equip.id);
  }
}

TEST_CASE_FIXTURE(EquipmentGame, "however pieces are worn, heroes and pieces agree on who wears what") {
  const struct {
    const char* what;
    // Slot number, counted from 1, to the piece that was there and the one to come; 0 is no piece.
    // The change is always for hero 1, and first and second are the slots of heroes 1 and 2
    // afterwards.
    std::map<int64_t, EquipSlotChange> changes;
    Numbers first, second;
  } cases[] = {
      {"a free one in place of another", {{1, {11, 30}}}, {30, 12, 0, 0, 0, 0}, {0, 0, 21, 0, 0, 0}},
      {"all off", {{1, {11, 0}}, {2, {12, 0}}}, {0, 0, 0, 0, 0, 0}, {0, 0, 21, 0, 0, 0}},
      {"another hero's", {{6, {0, 21}}}, {11, 12, 0, 0, 0, 21}, {0, 0, 0, 0, 0, 0}},
      {"into another slot", {{4, {0, 11}}}, {0, 12, 0, 11, 0, 0}, {0, 0, 21, 0, 0, 0}},
      {"two change places", {{1, {11, 12}}, {2, {12, 11}}}, {12, 11, 0, 0, 0, 0}, {0, 0, 21, 0, 0, 0}},
  };
  for (const auto& test : cases) {
    INFO(test.what);
    // The rows share one fixture, so each has to start from the same wearers and with no events
    // counted.
    GivenTwoWearers();
    ForgetEvents();
    RequestEquipWear(1, test.changes);
    CHECK(Answer<Protocol3444>().param.size() == test.changes.size());
    CHECK(GetHeroDataByHeroId(1)->equips == test.first);
    CHECK(GetHeroDataByHeroId(2)->equips == test.second);
    CheckWearersAgree();
    CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_equip_change) == 1);
  }
}

TEST_CASE_FIXTURE(EquipmentGame, "of two pieces chosen for a slot before the first reply, the second is worn") {
  GivenTwoWearers();
  RequestEquipWear(1, {{1, {11, 30}}});
  // Both changes name 11 as the old piece, though 30 is in the slot when this one's reply comes.
  // Piece 30 must then be free again and 21 gone from hero 2.
  RequestEquipWear(1, {{1, {11, 21}}});
  Answer<Protocol3444>();
  Answer<Protocol3444>();
  CHECK(GetHeroDataByHeroId(1)->equips == Numbers{21, 12, 0, 0, 0, 0});
  CheckWearersAgree();
}

TEST_CASE_FIXTURE(DemoGame, "after the login, pieces, wearers and upgrade slots are loaded, and fit each other") {
  CheckWearersAgree();
  CHECK(GetHeroEquipResonance(*GetHeroDataByHeroId(1)) == 3);
  CHECK(GetEquipUpgradeProgress(1).value().left);
  CHECK(GetFirstEmptyUpgradeSlotIdx() == 2);
  CHECK(GetEquipUpgradeSlotIsUnlock(3).condition == "Opens at VIP level 3");

  const auto remakeResults = gEquipData.equipsRemakeMap;
  gEquipData.equipsRemakeMap[99] = {};  // which was taken, but that reply was lost with the connection
  Reconnect();
  CHECK(gEquipData.equipsRemakeMap.size() == remakeResults.size());

  // Another player's login must leave nothing of the first one's pieces and remake results.
  Login("Bob");
  CHECK(gEquipData.equips.size() == 1);
  CHECK(gEquipData.equipsRemakeMap.empty());
  CHECK(GetEquipUpgradeSlotIsUnlock(2).condition == "Opens with the Commander Center at level 5");
}

TEST_CASE_FIXTURE(EquipmentGame, "a decomposed piece leaves its wearer and gives its reward") {
  GivenTwoWearers();
  int64_t heldAtTheEnd = 0;
  // The callback runs after the reward is stored, so it already sees the 3 items.
  RequestEquipDecompose(12, [&](const auto&) { heldAtTheEnd = GetItemNum(1001); });
  Answer<Protocol3443>({.reward = Award{.items = {{.itemId = 1001, .count = 3}}}});
  CHECK_FALSE(GetEquipDataById(12));
  CHECK(GetHeroDataByHeroId(1)->equips == Numbers{11, 0, 0, 0, 0, 0});
  CHECK(heldAtTheEnd == 3);
}

TEST_CASE_FIXTURE(EquipmentGame, "making a piece takes its price once, and only when the server agrees") {
  UpdatePlayerItems({{.itemId = 1001, .count = 10}, {.itemId = 1002, .count = 1}}, {});
  player.gold = 300;
  player.diamond = 50;
  int64_t madeScore = 0;
  const auto make = [&] { RequestEquipMake(1, 20, [&](const Equip* made) { madeScore = made->score; }); };

  make();
  CHECK_FALSE(IsScreenBlocked());
  Refuse<Protocol3440>();
  CHECK(player.gold == 300);

  // The second call is dropped while the first waits for its reply, so one request goes out and
  // the price is taken once: 300 gold, 20 diamonds, three of item 1001 and one of 1002.
  make();
  make();
  CHECK(Answer<Protocol3440>({.equip = Piece(7)}) == Protocol3440{.cfgId = 1, .useDiamond = true});
  CHECK(WaitingRequests().empty());
  CHECK(madeScore == 115);
  CHECK(player.gold == 0);
  CHECK(player.diamond == 30);
  CHECK(GetItemNum(1001) == 7);
  CHECK(GetItemNum(1002) == 0);
}

TEST_CASE_FIXTURE(EquipmentGame, "a remake result waits beside the piece until it is taken") {
  UpdatePlayerEquips({Piece(7)});
  Numbers qualities;
  const OnEquip note = [&](const Equip* result) { qualities.push_back(result ? result->quality : 0); };

  RequestEquipRemake({.equipId = 7, .isContinuous = true}, note);
  CHECK(Answer<Protocol3441>({.equip = Piece(7, 1, 15, 15), .goodCount = 4}).combo);
  // The reply to this one brings no piece: the callback gets null, noted as 0, and the earlier
  // result and its count stay.
  RequestEquipRemake({.equipId = 7, .buyMaterial = true}, note);
  CHECK(Answer<Protocol3441>().useDiamond);
  CHECK(qualities == Numbers{6, 0});
  CHECK(GetEquipDataById(7)->quality == 2);
  CHECK(GetEquipRemakeRecord(7)->quality == 6);
  CHECK(GetEquipRemakeCount(7) == 4);

  RequestSaveRemakeResult(7);
  CHECK(Answer<Protocol3447>({.equip = Piece(7, 1, 15, 15)}).replace);
  CHECK(GetEquipDataById(7)->quality == 6);
  CHECK_FALSE(GetEquipRemakeRecord(7));
  CHECK(GetEquipRemakeCount(7) == 0);
}

TEST_CASE_FIXTURE(EquipmentGame, "fetching the state replaces slots and counts, but keeps remake results") {
  RequestEquipInfo();
  Answer<Protocol3446>({.refresh = {{7, Piece(7)}}, .refreshGoodCount = {{7, 2}}, .upgrade = {{1, {1, 7}}}});
  CHECK(GetEquipRemakeCount(7) == 2);

  StandInFor(WindowId::EquipDevelop);
  RequestOpenEquipUpgradeUI();
  CHECK_FALSE(IsWindowShow(WindowId::EquipDevelop));
  // The count of piece 7 and slot 1 are not in this reply and so are gone, while the remake result
  // of piece 7 stays although it is missing too.
  Answer<Protocol3446>({.refresh = {{8, Piece(8)}}, .upgrade = {{2, {2, 8}}}, .capacity = 300});
  CHECK(IsWindowShow(WindowId::EquipDevelop));
  CHECK(GetEquipRemakeRecord(7));
  CHECK(GetEquipRemakeRecord(8)->score == 115);
  CHECK(GetEquipRemakeCount(7) == 0);
  CHECK_FALSE(GetEquipUpgradeInfoByIdx(1));
  CHECK(GetEquipUpgradeInfoByIdx(2)->equipId == 8);
  CHECK(gEquipData.capacity == 300);
}

TEST_CASE_FIXTURE(EquipmentGame, "a piece is put into an upgrade slot, sped up and taken out") {
  UpdatePlayerItems({{.itemId = 1001, .count = 10}, {.itemId = 1002, .count = 5}}, {});
  RequestEquipUpgrade(7, 1);
  Answer<Protocol3442>({.upgrade = EquipUpgradeInfo{1, 7, TimingRecord{1s, 600s}}});

  RequestEquipUpgradeSpeed(1, {{1001, 2}, {1002, 1}});
  // The caller gives only the slot; the piece's id is taken from what is stored for it.
  CHECK(Answer<Protocol3448>({.upgrade = EquipUpgradeInfo{1, 7, TimingRecord{2s, 60s}}}) ==
        Protocol3448{.equipId = 7, .slot = 1, .useItems = {{1001, 2}, {1002, 1}}});
  CHECK(GetEquipUpgradeInfoByIdx(1)->timing->duration == 60s);
  CHECK(GetItemNum(1001) == 8);
  CHECK(GetItemNum(1002) == 4);

  RequestEquipStopUpgrade(1);
  CHECK(Answer<Protocol3449>().equipId == 7);
  // The slot itself remains, without piece and timing, and so is the first empty one again.
  CHECK(*GetEquipUpgradeInfoByIdx(1) == EquipUpgradeInfo{.slot = 1});
  CHECK(GetFirstEmptyUpgradeSlotIdx() == 1);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_equip_upgrade_change) == 3);
}

TEST_CASE_FIXTURE(EquipmentGame, "forging and locking hand over the piece as it is stored, or none") {
  UpdatePlayerEquips({Piece(7)});
  UpdatePlayerItems({{.itemId = 1001, .count = 10}}, {});
  const Equip* handed = nullptr;
  const OnEquip keep = [&](const Equip* equip) { handed = equip; };

  RequestEquipForge(7, {1001, 4}, keep);
  Answer<Protocol3450>({.equip = Piece(7, 1, 20, 20)});
  // Compares addresses: the callback gets the stored piece, not a copy.
  CHECK(handed == GetEquipDataById(7));
  CHECK(handed->totalGear == 40);
  CHECK(GetItemNum(1001) == 6);

  RequestEquipLock(7, true, keep);
  CHECK(Answer<Protocol3451>().lock);
  // The reply has no piece. The pointer was set by the forging, so null here shows that the
  // callback ran.
  CHECK_FALSE(handed);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_equip_lock_change) == 1);
}

TEST_CASE_FIXTURE(EquipmentGame, "a shared piece goes to the channel as the server numbers it") {
  RequestEquipShare(7, EquipShareChannel::Alliance);
  CHECK(Answer<Protocol3445>() == Protocol3445{.equipId = 7, .type = 2});
  CHECK(LastToast() == "分享成功");
}

}  // namespace
}  // namespace game
