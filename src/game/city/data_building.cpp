/*
 * Works out the health and damage a hero adds to a garrison. The hero's model and star select a
 * row with two base values, and the quality selects the factor for both.
 */
#include "city/data_building.h"
#include "core/tables.h"
#include "tables/ct_garrison.h"

namespace game {
namespace {

double QualityFactor(const ct_garrison& bonus, int64_t quality) {
  constexpr int64_t classA = 3, classS = 4, classSS = 5, classSSS = 6;
  switch (quality) {
    case classA: return bonus.a_class_para;
    case classS: return bonus.s_class_para;
    case classSS: return bonus.ss_class_para;
    case classSSS: return bonus.sss_class_para;
    // Other qualities leave the base values as they are.
    default: return 1;
  }
}

}  // namespace

GarrisonAttrAdd GetGarrisonAttrAdd(int64_t modelId, const GarrisonHero& hero) {
  // Awakened heroes use the row under star -1, whatever their own star is.
  constexpr int64_t starOfAwakened = -1;
  const ct_garrison& bonus = Table<ct_garrison>().at(modelId, hero.awake ? starOfAwakened : hero.star);
  const double factor = QualityFactor(bonus, hero.quality);
  return {.hp = bonus.addition_para_1 * factor, .damage = bonus.addition_para_2 * factor};
}

}  // namespace game
