/*
 * Creates the alliance record, takes a positive id in it as membership, and reads alliance
 * constants as numbers.
 */
#include "alliance/data_corps.h"
#include "core/stringutils.h"
#include "core/tables.h"
#include "tables/ct_corps_config.h"

namespace game {

CorpsStore& gCorpsData = NewRecord<CorpsStore>();

bool IsHasCorps() { return gCorpsData.corpsId > 0; }

int64_t GetCorpsConstValue(int64_t key) { return ToNumber(Table<ct_corps_config>().at(key).value); }

}  // namespace game
