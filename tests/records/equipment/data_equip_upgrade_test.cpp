/*
 * Checks how pieces of equipment gather experience in timed slots. The levels of the Commander
 * Center and of the VIP decide which slots are open, and the center alone sets the speed and the
 * highest level a piece can reach. The tests set both, store a piece with its timer through
 * GivenSlot, and then move the server clock or change a level before they ask again. City, player
 * data and stored records are shared state, so a changed level shows in the next answer without
 * putting the piece in again.
 */
#include "host/small/world/city.h"
#include "records/player/data_player.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_vip.h"
#include "tables/ct_vip_level.h"
#include "tests/records/equipment/equipment.h"

namespace game {
namespace {

constexpr int64_t commanderCenter = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Commander_Center;

/// A Commander Center of level 3 and VIP level 5 each open a slot. At level 2 the center brings pieces to level 3, with
/// 100 experience a minute.
struct UpgradeGame : EquipmentGame {
  UpgradeGame() {
    GivenRows<ct_country_model>({{.id = commanderCenter, .type = 2, .usa_data_id = 31}});
    // The center's rows start at 31 for level 1, so level 2 reads row 31 + 2 - 1 = 32: 100 a
    // minute, up to level 3. Row 30 belongs to another building. A lookup for level 0 that landed
    // there would answer 999 a minute and level 99.
    GivenRows<ct_new_buildings>({{.id = 30, .namekey = "another", .output = 999, .stay_army_lv = "99"},
                                 {.id = 31, .namekey = "center", .output = 50, .stay_army_lv = "2"},
                                 {.id = 32, .namekey = "center", .output = 100, .stay_army_lv = "3"},
                                 {.id = 33, .namekey = "center", .output = 150, .stay_army_lv = "4"}});
    GivenRows<ct_vip>({{.id = 4}, {.id = 5}});
    GivenRows<ct_vip_level>({{.vip = 5, .buff = "1114,1"}});
    GivenCenter(2);
  }

  // Replaces the whole city, so repeated calls never leave two centers. Level 0 leaves the city
  // without one.
  static void GivenCenter(int64_t level) {
    host::small::city.buildings.clear();
    if (level > 0) host::small::city.buildings.push_back({.id = 1, .modelId = commanderCenter, .level = level});
  }

  /// The piece has the slot's number as its id, and has just been put in for two minutes.
  static void GivenSlot(int64_t slot, int64_t level, int64_t exp = 0) {
    EquipRecord piece = Piece(slot, level);
    piece.exp = exp;
    UpdateOneEquipData(piece);
    // The timer starts at the current server time, so a test that needs another start must move
    // the clock first.
    UpdateOneEquipUpgradeData({slot, piece.id, TimingRecord{host::small::ServerTime(), 120s}});
  }
};

TEST_CASE_FIXTURE(UpgradeGame, "the Commander Center or the VIP level opens the second slot, both the third") {
  const std::string open, needsCenter = "loc_hero_equipment_queue_unlock_2(center,3)",
                          needsVip = "loc_hero_equipment_queue_unlock_3(5)";
  // With neither level reached, the second slot asks for the center and the third for the VIP
  // level. With one of them reached, the second is open and the third names the one still lacking:
  // center 0 and VIP 5 leave it asking for the center.
  const struct {
    int64_t centerLevel, vipLevel;
    std::string second, third;
  } cases[] = {
      {0, 0, needsCenter, needsVip}, {0, 5, open, needsCenter}, {2, 4, needsCenter, needsVip},
      {2, 5, open, needsCenter},     {3, 4, open, needsVip},    {3, 5, open, open},
  };
  for (const auto& test : cases) {
    INFO("center ", test.centerLevel, ", VIP ", test.vipLevel);
    GivenCenter(test.centerLevel);
    gPlayerData.vipLv = test.vipLevel;
    for (const auto& [slot, condition] : {std::pair{1, open}, {2, test.second}, {3, test.third}}) {
      CHECK(GetEquipUpgradeSlotIsUnlock(slot).condition == condition);
      CHECK(GetEquipUpgradeSlotIsUnlock(slot).isUnlock == condition.empty());
    }
    // There are three slots, so a fourth stays locked even after the last case, where both levels
    // are reached.
    CHECK_FALSE(GetEquipUpgradeSlotIsUnlock(4).isUnlock);
  }
}

TEST_CASE_FIXTURE(UpgradeGame, "the building's icon tells of an empty slot first, and of open slots only") {
  gPlayerData.vipLv = 5;
  // The piece in slot 2 is already at the center's limit of 3, yet the empty slot 1 outranks it.
  GivenSlot(2, 3);
  CHECK(GetFirstEmptyUpgradeSlotIdx() == 1);
  CHECK(GetEquipUpgradeStatus() == EquipUpgradeStatus::SlotEmpty);

  GivenSlot(1, 2);
  // 0 means that no open slot is empty. The third is empty too, but locked, as the center is only
  // at level 2.
  CHECK(GetFirstEmptyUpgradeSlotIdx() == 0);
  CHECK(GetEquipUpgradeStatus() == EquipUpgradeStatus::MaxLevelReached);

  gPlayerData.vipLv = 0;
  // Without the VIP level slot 2 is locked, so its finished piece no longer counts. Slot 1 holds a
  // piece of level 2 that can still grow.
  CHECK(GetEquipUpgradeStatus() == EquipUpgradeStatus::None);
}

TEST_CASE_FIXTURE(UpgradeGame, "a piece gathers whole experience for whole seconds, until its time is over") {
  CHECK_FALSE(GetEquipUpgradeProgress(1));
  GivenSlot(1, 2, /*exp=*/40);
  const milliseconds start = host::small::ServerTime();
  const struct {
    milliseconds elapsed;
    int64_t exp;
    std::optional<seconds> left;
  } cases[] = {{-3s, 40, 123s}, {999ms, 40, 119s}, {1'999ms, 41, 118s}, {90s, 190, 30s}, {120s, 200, {}}};
  for (const auto& test : cases) {
    INFO("after ", test.elapsed.count(), " ms");
    host::small::SetServerTime(start + test.elapsed);
    const EquipUpgradeProgress progress = GetEquipUpgradeProgress(1).value();
    CHECK(progress.exp == test.exp);
    CHECK(progress.levelExp == 200);
    CHECK(progress.left == test.left);
  }

  GivenSlot(1, 3);
  CHECK(GetEquipUpgradeProgress(1)->isMaxLevel);
  // At the highest level the bar shows the 200 of level 2, the level just completed, and not the
  // 300 of level 3.
  CHECK(GetEquipUpgradeProgress(1)->exp == 200);
}

TEST_CASE_FIXTURE(UpgradeGame, "more experience than a piece can use is warned of") {
  // An empty slot gives no warning, however large the amount.
  CHECK(EquipUpgradeTryAddExp(1, 99'999).excess == EquipExpExcess::None);
  GivenSlot(1, 1, /*exp=*/20);
  Wait(30s);  // 70 of 100: 30 + 200 lead to the center's level 3, and 300 + 400 more to the last one
  CHECK(EquipUpgradeTryAddExp(1, 230).excess == EquipExpExcess::None);
  // 930 = 230 + 300 + 400 just reaches level 5, so both amounts pass the center's limit but not
  // the table's. The 500 of level 5 itself is not part of the sum.
  for (const int64_t exp : {231, 930}) {
    CHECK(EquipUpgradeTryAddExp(1, exp).excess == EquipExpExcess::OverMaxLevel);
    CHECK(EquipUpgradeTryAddExp(1, exp).warning == "loc_hero_equipment_exp_over_content1(3)");
  }
  CHECK(EquipUpgradeTryAddExp(1, 935).excess == EquipExpExcess::OverLastLevel);
  CHECK(EquipUpgradeTryAddExp(1, 935).warning == "loc_hero_equipment_exp_over_content2(5)");

  Wait(90s);  // the whole level counts again
  // The two waits add up to the slot's 120 s. Neither the gathered experience nor the first 20
  // shortens the way now, so 100 + 200 = 300 still fits.
  CHECK(EquipUpgradeTryAddExp(1, 300).excess == EquipExpExcess::None);
  CHECK(EquipUpgradeTryAddExp(1, 301).excess == EquipExpExcess::OverMaxLevel);
}

TEST_CASE_FIXTURE(UpgradeGame, "a level far below the table counts only the levels that the table has") {
  // Counting up from here one level at a time would take about a trillion steps. Levels without a
  // row add nothing: 100 + 200 lead to level 3, and 1,000 in all to level 5.
  GivenSlot(1, -(int64_t{1} << 40));
  CHECK(EquipUpgradeTryAddExp(1, 300).excess == EquipExpExcess::None);
  CHECK(EquipUpgradeTryAddExp(1, 1005).warning == "loc_hero_equipment_exp_over_content2(5)");
}

TEST_CASE_FIXTURE(UpgradeGame, "without a Commander Center a piece gains nothing, and every question has an answer") {
  GivenCenter(0);
  CHECK(GetEquipUpgradeExpSpeedAndMaxLevel().maxLevel == 0);
  CHECK(GetEquipUpgradeExpSpeedAndMaxLevel().expPerMinute == 0);
  GivenSlot(1, 1);
  // The limit is 0 here, so a piece of level 1 already stands above it and counts as finished. No
  // level lies below it in the table, which leaves its bar at 0.
  CHECK(GetEquipUpgradeStatus() == EquipUpgradeStatus::MaxLevelReached);
  CHECK(GetEquipUpgradeProgress(1)->isMaxLevel);
  CHECK(GetEquipUpgradeProgress(1)->levelExp == 0);
}

}  // namespace
}  // namespace game
