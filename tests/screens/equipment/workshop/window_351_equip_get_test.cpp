/*
 * Tests the popup that presents a newly gained piece: which of its additions it marks as new, and
 * when it closes. A second opening reuses the window, so the Seen of the first one reads the new
 * content as well.
 */
#include "screens/equipment/workshop/window_351_equip_get.h"
#include "tests/screens/equipment/workshop/workshop_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(WorkshopGame, "all additions of a made piece are new, of a forged one those that it did not have") {
  const Equip made = ExtendEquipData(With(Piece(1), {1, 2}));
  const Seen popup = Open(EquipGetParams{.equip = made});
  const auto isNew = [&](int line) {
    return popup.Text(fmt::format("add_anim{}/addition_name", line)).ends_with("loc_server_new");
  };
  CHECK(isNew(1));
  CHECK(isNew(2));
  CHECK_FALSE(popup.Shows("add_anim3"));
  CHECK(popup.Text("attribute_label1") ==
        "loc_commander_initial_hp  {C=#77da4b}+15.000%{C=#ffefda}  (+11.000%~+25.000%)  "
        "{T=rich/level_label_hero_c_09.png}");

  // The old additions come back in another order, so they must be matched by id and not by place:
  // only 3 is missing from the earlier piece.
  OpenWindow(EquipGetParams{.equip = ExtendEquipData(With(Piece(1), {2, 1, 3})), .oldEquipData = made});
  CHECK_FALSE(isNew(1));
  CHECK_FALSE(isNew(2));
  CHECK(isNew(3));
  CHECK(popup.Says("(+11.000%~+39.000%)"));
}

TEST_CASE_FIXTURE(WorkshopGame, "the popup of a new piece closes 15 seconds after its last opening, or once shared") {
  const EquipGetParams params{.equip = ExtendEquipData(Piece(1))};
  OpenWindow(params);
  Wait(10s);
  // Opened 10 seconds into the first count. Had the count not started again, the popup would close
  // 5 seconds from here.
  const Seen popup = Open(params);
  CHECK(popup.Text("close_label") == "loc_hero_equipment_get_auto_close(15)");
  Wait(14s);
  CHECK(popup.Text("close_label") == "loc_hero_equipment_get_auto_close(1)");

  SUBCASE("by itself") { Wait(1s); }
  SUBCASE("shared") {
    popup.Press("fenxiang");
    popup.Press("fenxiang");
    CHECK(Answer<Protocol3445>().equipId == 1);
    CHECK(WaitingRequests().empty());
  }
  CHECK_FALSE(IsWindowShow(WindowId::EquipGet));
}

}  // namespace
}  // namespace game
