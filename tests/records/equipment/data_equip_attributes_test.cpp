/*
 * Checks the figures that are worked out from a piece's model, level and gears: quality, score,
 * attributes, and the ranges that forging can reach. The rows behind them come from EquipmentGame,
 * except the forge table, which its case supplies. With these rows hp at level 1 is 10 + gear and
 * atk is 4 + 0.8 * gear, and the expected attributes below rest on that.
 */
#include "records/equipment/equip_quality.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "tests/records/equipment/equipment.h"

namespace game {
namespace {

using doctest::Approx;

void CheckRange(const EquipAttrRange& range, const EquipAttrRange& expected) {
  CHECK(range.minHp == Approx(expected.minHp));
  CHECK(range.maxHp == Approx(expected.maxHp));
  CHECK(range.minAtk == Approx(expected.minAtk));
  CHECK(range.maxAtk == Approx(expected.maxAtk));
}

TEST_CASE_FIXTURE(EquipmentGame, "a piece's quality and score follow from its gears and additions") {
  // The score is 11.5 for each gear, rounded down, plus that of the additions: 7 for addition 1,
  // 20 for 2, nothing for 0 or 99. In the last row the 0 uses up the third place, so the final 2
  // is not counted.
  const struct {
    const char* what;
    int64_t hpGear, atkGear;
    Numbers additions;
    int64_t quality, score;
  } cases[] = {
      {"below every band", 1, 1, {}, 1, 23},
      {"at the start of a band, 34.5 rounded down", 1, 2, {}, 2, 34},
      {"at its end, 115 and not a hair less", 5, 5, {}, 2, 115},
      {"in the next", 5, 6, {1}, 3, 126 + 7},
      {"between two bands", 11, 11, {1, 99, 2}, 1, 253 + 7 + 20},
      {"a fourth addition does not count", 29, 29, {2, 2, 0, 2}, 6, 667 + 20 + 20},
  };
  for (const auto& test : cases) {
    INFO(test.what);
    EquipRecord record = Piece(1, 1, test.hpGear, test.atkGear);
    record.addition = test.additions;
    const Equip equip = ExtendEquipData(record);
    CHECK(equip.totalGear == test.hpGear + test.atkGear);
    CHECK(equip.quality == test.quality);
    CHECK(equip.score == test.score);
  }
  CHECK_MESSAGE(gEquipData.equips.empty(), "another player's piece is not stored");
}

TEST_CASE_FIXTURE(EquipmentGame, "levels raise a piece's own percentages, and never the range of its model") {
  const EquipRecord piece = Piece(1, 5, 4, 10);
  const EquipAttr own = GetEquipBaseAttrValue(piece);
  CHECK(own.hpRaise == Approx(2.4));
  CHECK(own.atkRaise == Approx(2));
  // The 4 stands for the levels above the first, 5 - 1, and not for the hp gear, which happens to
  // be 4 too.
  CHECK(own.curHp == Approx(14 + 4 * 2.4));
  CHECK(own.curAtk == Approx(12 + 4 * 2));
  CHECK(own.curHpGearCfg->quality == 1);
  CHECK(own.curAtkGearCfg->quality == 2);
  CheckRange(own, {11, 25, 4.8, 16});
  CHECK(ExtendEquipData(piece).curHp == own.curHp);
  CHECK(ExtendEquipData(piece).curAtk == own.curAtk);

  const EquipAttr forged = GetEquipBaseAttrValue(piece, 1, /*forged=*/true);
  CHECK(forged.curHp == Approx(14));
  CHECK(forged.curAtk == Approx(12));
  // Forging stretches the upper end from gear 15 to gear 29: 10 + 29 = 39 hp and 4 + 0.8 * 29 =
  // 27.2 atk.
  CheckRange(forged, {11, 39, 4.8, 27.2});
}

TEST_CASE_FIXTURE(EquipmentGame, "forging promises the range of the outcomes that the total gear can have") {
  // Total gear 14 picks the column gear_weight_14, where only the rows that add 6 and 2 have a
  // weight.
  GivenTable("ct_hero_equipment_forge", R"(id,gear_add,gear_weight_14,gear_weight_15
1,1,0,50
2,6,10,0
3,2,80,0
4,9,0,50
)");
  const Equip piece = ExtendEquipData(Piece(1, 1, 4, 10));  // gears 6 to 10 and 12 to 16
  CheckRange(GetEquipAfterForgeAttrValue(piece, 1), {16, 20, 13.6, 16.8});
  CheckRange(GetEquipAfterForgeAttrValue(piece, 3), {16 + 2 * 2.6, 20 + 2 * 3, 13.6 + 2 * 2.2, 16.8 + 2 * 2.6});
  // Total gear 10 has no column, so both ends are the present values.
  CheckRange(GetEquipAfterForgeAttrValue(ExtendEquipData(Piece(1)), 1), {15, 15, 8, 8});
}

TEST_CASE_FIXTURE(EquipmentGame, "the range of a quality begins no lower than the piece's own gear") {
  const EquipRecord piece = Piece(1, 1, 4, 8);
  CheckRange(GetEquipForgeBaseAttrValue(piece, 2, 1), {16, 20, 10.4, 12});  // gears 6 to 10 and 8 to 10
  CheckRange(GetEquipForgeBaseAttrValue(piece, 2, 2), {16 + 2.6, 20 + 3, 10.4 + 1.8, 12 + 2});
  // Quality 1 ends at gear 5. The atk gear is 8 already, so its range shrinks to the one value
  // 10.4.
  CheckRange(GetEquipForgeBaseAttrValue(piece, 1, 1), {14, 15, 10.4, 10.4});
}

TEST_CASE("a quality or a level that does not exist looks like the first") {
  for (const int64_t quality : {-1, 0, 1, 7}) {
    CHECK(GetEquipNameQualityColor(quality) == 0x77da4bff);
    CHECK(GetEquipNameQualitySkin(quality) == "green");
    CHECK(GetEquipGearQualityIconPath(quality) == "rich/level_label_hero_c_09.png");
  }
  CHECK(GetEquipNameQualityColor(6) == 0xffda2bff);
  CHECK(GetEquipGearQualityBigIconPath(6) == "rich/level_label_hero_sss_11.png");
  for (const int64_t level : {0, 1, 4}) CHECK(GetEquipAdditionAttrRichColor(level) == "{C=#f88c2c}");
  CHECK(GetEquipAdditionAttrRichColor(3) == "{C=#ffda2b}");
}

}  // namespace
}  // namespace game
