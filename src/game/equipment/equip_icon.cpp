#include "equipment/equip_icon.h"
#include "core/localization.h"
#include "core/tables.h"
#include "tables/ct_hero_equipment.h"

namespace game {

std::string GetEquipName(const EquipRecord& equip) {
  // The two keys are named the wrong way round in the tables of texts.
  const char* key = equip.forge ? "loc_hero_equipment_no_awake" : "loc_hero_equipment_already_awake";
  return tr(key, tr(Table<ct_hero_equipment>().at(equip.cfgId).name));
}

}  // namespace game
