/*
 * Decides which pieces of equipment a drop-down choice lets through, and collects them from the
 * player's store as pointers.
 */
#include "shared/equipment/equip_filter.h"
#include "tables/ct_hero_equipment.h"

namespace game {

DropDownLayout GetEquipFilterLayout() {
  return {.list = "btn_sort_pulldown_ui_prop_equip.ani",
          .keys = {"loc_hero_equipment_type", "loc_hero_equipment_type_1", "loc_hero_equipment_type_2",
                   "loc_hero_equipment_type_3"}};
}

bool IsEquipListed(const ct_hero_equipment& model, int64_t sortIdx) {
  // Choices run one ahead of the types, as 1 means all: type 2 is listed under 3.
  return sortIdx == everyEquipType || sortIdx == model.type + 1;
}

std::vector<const Equip*> GetListedEquips(int64_t sortIdx) {
  std::vector<const Equip*> pieces;
  for (const Equip& piece : gEquipData.equips) {
    const ct_hero_equipment* model = Table<ct_hero_equipment>().row(piece.cfgId);
    // A piece whose model has no row is left out, even when everything is listed.
    if (model && IsEquipListed(*model, sortIdx)) pieces.push_back(&piece);
  }
  return pieces;
}

}  // namespace game
