#pragma once
#include "host/small/sound.h"
#include "records/player/data_item.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_item.h"
#include "tests/records/equipment/equipment.h"
#include "tests/support/screens.h"

namespace game {

/// Three models with the numbers of EquipmentGame's, one of each type, and items for all that the workshop does:
/// - Model 1 costs 3 alloy and 500 gold, and a remake 2 toolkits. Model 2 is free. Model 3 cannot be remade.
/// - The forge takes 5 cores, and pieces from total gear 20 and level 2 on. A remake asks from total gear 8 on.
/// - An hour's speed-up ranks before a minute's.
struct WorkshopGame : EquipmentGame {
  static constexpr int64_t alloy = 1001, toolkit = 1002, core = 1003, hourItem = 1004, minuteItem = 1005;

  WorkshopGame() {
    std::vector<ct_hero_equipment> models(3, Table<ct_hero_equipment>().at(1));
    for (int64_t id = 0; ct_hero_equipment & model : models) {
      model.id = model.type = ++id;
      model.name = fmt::format("model{}", id);
      model.materials = id == 2 ? "" : "1001,3";
      model.res = id == 2 ? "" : "1,500";
      model.init_addition = "1,9";
      model.refresh = id != 3;
      model.refresh_materials = "1002,2";
      model.decompose_materials = "1001,2";
    }
    GivenRows<ct_hero_equipment>(models);
    GivenRows<ct_hero_equipment_addition>({{.addition_bag_id = 1, .id = 1, .name = "first"},
                                           {.addition_bag_id = 1, .id = 2, .name = "second"},
                                           {.addition_bag_id = 1, .id = 3, .name = "third"}});
    GivenRows<ct_hero_equipment_config>(
        {{1, "20"}, {2, "2"}, {3, "1003,5"}, {4, "3,10,2|11,20,3|25,58,6"}, {6, "3"}, {7, "8"}});
    GivenRows<ct_item>({Item(alloy), Item(toolkit), Item(core), Item(hourItem, 3600, 1), Item(minuteItem, 60, 9)});
  }

  static ct_item Item(int64_t id, int64_t speedUp = 0, int64_t rank = 0) {
    ct_item item;
    item.ID = id;
    item.access = "-1";
    item.item_type = speedUp > 0 ? "equip_speedup" : "";
    item.item_para3 = speedUp;
    item.item_rank = rank;
    return item;
  }

  static EquipRecord With(EquipRecord piece, Numbers additions) {
    piece.addition = std::move(additions);
    return piece;
  }
  static EquipRecord OfModel(int64_t model, EquipRecord piece) {
    piece.cfgId = model;
    return piece;
  }

  static void Filter(const Seen& window, int64_t choice) {
    window.Press("dropdown");
    Seen(WindowId::FloatingLayer).Press("sort", {.id = choice});
  }
  static void Confirm(WindowId dialog = WindowId::ConfirmDialog) { Seen(dialog).Press("confirm"); }
};

}  // namespace game
