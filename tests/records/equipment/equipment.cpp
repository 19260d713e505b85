/*
 * Fills the equipment tables with small, regular numbers, so that the tests built on this fixture
 * can work out their expected values by hand.
 */
#include "tests/records/equipment/equipment.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "tables/ct_hero_equipment_level.h"

namespace game {

EquipmentGame::EquipmentGame() {
  GivenRows<ct_hero_equipment>({{.id = 1,
                                 .score_param = 1.15,
                                 .hp_init = 10,
                                 .atk_init = 4,
                                 .hp_raise = 2,
                                 .atk_raise = 1,
                                 .materials = "1001,3|1002,1",
                                 .res = "1,500"}});
  std::vector<ct_hero_equipment_gear_addition> gears;
  for (int64_t gear = 1; gear <= 29; ++gear) {
    // The division is done in floating point, since whole numbers would turn the tenths of gears 1
    // to 9 into 0.
    const double tenths = static_cast<double>(gear) / 10;
    gears.push_back({.id = gear,
                     .gear = gear,
                     .score = 10 * gear,
                     .quality = (gear + 4) / 5,
                     .hp_init_addition = tenths,
                     .atk_init_addition = 2 * tenths,
                     .hp_raise_addition = tenths / 2,
                     .atk_raise_addition = tenths});
  }
  GivenRows<ct_hero_equipment_gear_addition>(gears);
  GivenRows<ct_hero_equipment_addition>({{.id = 1, .score = 7}, {.id = 2, .score = 20}});
  // Totals of 21 to 24 fall in no band. The upper end, 58, is two gears of 29.
  GivenRows<ct_hero_equipment_config>({{.id = 4, .para = "3,10,2|11,20,3|25,58,6"}, {.id = 6, .para = "3"}});
  GivenRows<ct_hero_equipment_level>({{1, 100}, {2, 200}, {3, 300}, {4, 400}, {5, 500}});
}

}  // namespace game
