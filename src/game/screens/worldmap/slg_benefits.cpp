/*
 * Maps each bonus group to its buff types and the text keys that name them, split by heroes,
 * soldiers and elites for hp and attack but single for shield, and writes a bonus as a percentage.
 */
#include "screens/worldmap/slg_benefits.h"
#include <fmt/core.h>
#include "core/enums.h"
#include "host/enums.h"
#include "records/heroes/hero_bonus.h"

namespace game {

std::vector<SLGBenefitKind> GetSLGBenefitKinds(SLGBenefitGroup group) {
  using namespace host::ENUM_BUFFER_TYPE;
  using namespace game::ENUM_BUFFER_TYPE;
  constexpr const char* ofHeroes = "loc_slg_monster_assemble_info_14";
  constexpr const char* ofSoldiers = "loc_slg_monster_assemble_info_15";
  constexpr const char* ofElites = "loc_slg_monster_assemble_info_16";
  switch (group) {
    case SLGBenefitGroup::Hp:
      return {{HeroAttribute::Hp, ofHeroes}, {BUFFER_TYPE_ATTACK_HP, ofSoldiers}, {BUFFER_TYPE_ELITE_HP, ofElites}};
    case SLGBenefitGroup::Attack:
      return {
          {HeroAttribute::Attack, ofHeroes}, {BUFFER_TYPE_ATTACK, ofSoldiers}, {BUFFER_TYPE_ELITE_ATTACK, ofElites}};
    case SLGBenefitGroup::Shield: break;
  }
  // Reached for Shield, and it also gives a result for a value outside the enum.
  return {{BUFFER_TYPE_DEFINE_HP, "loc_slg_monster_assemble_info_17"}};
}

std::string FormatSLGBenefit(double fraction) { return fmt::format("+{:.2f}%", fraction * 100); }

}  // namespace game
