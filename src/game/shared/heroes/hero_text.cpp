#include "shared/heroes/hero_text.h"
#include <fmt/core.h>
#include "core/text/description_script.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "shared/heroes/hero_tips.h"

namespace game {

std::string HeroStat::Name() const { return tr(key); }
std::string HeroStat::Separated(const HeroState& hero) const { return host::GlobleFunc::FormatThousand(Of(hero)); }

std::string GetRaiseText(std::string_view before, std::string_view after) {
  return fmt::format("{}{{T=rich/arrow_left_yellow_8.png}}{{C=#83f735}}{}", before, after);
}

std::string GetRaisedText(std::string_view after) {
  return fmt::format("{{C=#83F735}}{}{{T=rich/arrow_upper_green_11.png}}", after);
}

std::string DescribeHeroSkill(std::string_view script, const HeroState& hero, int64_t skillIdx) {
  return ExcuteHeroSkillDescLuaScript(script, GetHeroSkillDescParam(*hero.heroConfig, hero.heroData, skillIdx));
}

}  // namespace game
