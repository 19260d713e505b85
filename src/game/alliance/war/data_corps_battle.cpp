/*
 * Keeps the alliance war record and derives the benefit level from it, which is 0 outside the
 * fighting stages.
 */
#include "alliance/war/data_corps_battle.h"
#include "core/tables.h"
#include "tables/ct_corps_war_addition.h"

namespace game {

CorpsBattleStore& gCorpsBattleData = NewRecord<CorpsBattleStore>();

bool CheckIsCorpsBattleing() {
  const int64_t stage = gCorpsBattleData.stage;
  return gCorpsBattleData.isCombatant && stage >= CorpsBattleStage::Prepare && stage <= CorpsBattleStage::Crazy;
}

int64_t GetBenefitsLevel() {
  if (!CheckIsCorpsBattleing()) return 0;
  int64_t level = 0;
  for (const ct_corps_war_addition* row : Table<ct_corps_war_addition>().sortedBy(&ct_corps_war_addition::id)) {
    // Needs of 10, 20 and 30 with 25 prepared points give the second row's id.
    if (row->pos_need > gCorpsBattleData.mineAlliance.preparedPoints) break;
    level = row->id;
  }
  return level;
}

}  // namespace game
