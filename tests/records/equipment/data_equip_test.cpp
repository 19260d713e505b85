/*
 * Checks how pieces, remake results and upgrade slots are stored, looked up and announced by
 * events. Pieces lie in a list that keeps their order, and a cache finds them by id; OwnedIds
 * compares the two each time it reads the list. Data comes in through the update functions,
 * replies or server messages, and a piece that the tables cannot describe is left out.
 */
#include "tests/records/equipment/equipment.h"

namespace game {
namespace {

constexpr auto pieceStored = EVENT_TYPE::e_event_type_update_one_equip_data;
constexpr auto slotStored = EVENT_TYPE::e_event_type_equip_upgrade_change;

/// In their order; each must also be found by its id.
Numbers OwnedIds() {
  Numbers ids;
  for (const Equip& equip : gEquipData.equips) {
    CHECK(GetEquipDataById(equip.id) == &equip);
    ids.push_back(equip.id);
  }
  CHECK(gEquipData.equipsCache.size() == ids.size());
  return ids;
}

TEST_CASE_FIXTURE(EquipmentGame, "pieces keep their order of arrival while others come, change and go") {
  UpdateOneEquipData(Piece(99), /*isQuiet=*/true);
  UpdatePlayerEquips({Piece(30), Piece(10), Piece(20)});
  CHECK(OwnedIds() == Numbers{30, 10, 20});
  // The quiet update raised no event, and the full one a single event for its three pieces. It
  // also replaced the list, so 99 is gone.
  CHECK(CountEvents(pieceStored) == 1);

  UpdateOneEquipData(Piece(10, 1, 15, 15));
  UpdateOneEquipData(Piece(5));
  CHECK(OwnedIds() == Numbers{30, 10, 20, 5});
  CHECK(GetEquipDataById(10)->quality == 6);

  DeleteOneEquip(10);
  // An id that is not owned is passed over. Neither deletion raises pieceStored: the 3 are the
  // full update and the two single ones.
  DeleteOneEquip(99);
  CHECK(OwnedIds() == Numbers{30, 20, 5});
  CHECK(CountEvents(pieceStored) == 3);
}

TEST_CASE_FIXTURE(EquipmentGame, "a piece whose model or gear the tables lack costs only that piece") {
  EquipRecord ofUnknownModel = Piece(4);
  ofUnknownModel.cfgId = 99;
  UpdatePlayerEquips({Piece(1), Piece(2, 1, 99), Piece(3, 1, 5, 99), ofUnknownModel, Piece(5)});
  CHECK(OwnedIds() == Numbers{1, 5});

  SUBCASE("not the slot that comes with it") {
    ServerSends(23401, Message23401{.equip = ofUnknownModel, .upgrade = EquipUpgradeInfo{.slot = 2, .equipId = 4}});
    CHECK(OwnedIds() == Numbers{1, 5});
    CHECK(GetEquipUpgradeInfoByIdx(2));
  }
  SUBCASE("not the other remake results, and an older one does not stand in for it") {
    // The reply's new result for piece 1 has a gear that the tables lack. This older result must
    // go as well, or it would pass for the new one.
    UpdateEquipRemakeRecord(1, Piece(1));
    bool isDone = false;
    RequestEquipInfo([&] { isDone = true; });
    Answer<Protocol3446>({.refresh = {{1, Piece(1, 1, 99)}, {5, Piece(5)}}});
    CHECK(isDone);
    CHECK(!GetEquipRemakeRecord(1));
    CHECK(GetEquipRemakeRecord(5));
  }
}

TEST_CASE_FIXTURE(EquipmentGame, "a hero's resonance is the lowest quality of six pieces") {
  UpdatePlayerEquips({Piece(1, 1, 15, 15), Piece(2, 1, 15, 15), Piece(3, 1, 15, 15), Piece(4, 1, 15, 15),
                      Piece(5, 1, 15, 15), Piece(6, 1, 15, 15), Piece(7, 1, 6, 6)});
  CHECK(GetHeroEquipResonance({.equips = {1, 2, 3, 4, 5, 6}}) == 6);
  // Piece 7 has total gear 12 and so quality 3, which pulls the result down from the 6 of the
  // others.
  CHECK(GetHeroEquipResonance({.equips = {1, 2, 7, 4, 5, 6}}) == 3);
  CHECK(GetHeroEquipResonance({.equips = {1, 2, 0, 4, 5, 6}}) == 0);
  CHECK(GetHeroEquipResonance({.equips = {1, 2, 3, 4, 5}}) == 0);
  CHECK(GetHeroEquipResonance({.equips = {1, 2, 3, 4, 5, 99}}) == 0);
}

TEST_CASE_FIXTURE(EquipmentGame, "the server's message brings a levelled piece and then its slot") {
  const Message23401 both{.equip = Piece(1, 2), .upgrade = EquipUpgradeInfo{.slot = 2, .equipId = 1}};
  // A message with an error code, or with another number, must change nothing.
  ServerSends(23401, both, /*code=*/3);
  ServerSends(23402, both);
  CHECK(OwnedIds().empty());

  ServerSends(23401, both);
  CHECK(GetEquipDataById(1)->lvl == 2);
  CHECK(GetEquipUpgradeInfoByIdx(2)->equipId == 1);
  ServerSends(23401, Message23401{.upgrade = EquipUpgradeInfo{.slot = 2}});
  CHECK(GetEquipUpgradeInfoByIdx(2)->equipId == 0);
  CHECK(EventsAmong({pieceStored, slotStored}) == Events{pieceStored, slotStored, slotStored});
}

}  // namespace
}  // namespace game
