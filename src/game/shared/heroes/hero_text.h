/// The numbers of a hero as its screens write them, alone or before and after a raise. All of it is rich text.
#pragma once
#include "core/text/description_script.h"
#include "records/heroes/data_hero_attributes.h"

namespace game {

/// One of the two numbers that every screen shows of a hero, without what all heroes get alike.
struct HeroStat {
  const char* key;  // of its name
  HeroValue (*valueOf)(const HeroState& hero);

  std::string Name() const;
  int64_t Of(const HeroState& hero) const { return static_cast<int64_t>(valueOf(hero).total); }
  std::string Separated(const HeroState& hero) const;  // "1,300"
};
inline constexpr HeroStat heroHp{"loc_hero_hp", GetHeroHpValue}, heroDps{"loc_hero_dps", GetHeroSecondAtkValue};

/// The old value, an arrow, and the new one in green.
std::string GetRaiseText(std::string_view before, std::string_view after);
/// The new value alone, in green and with an arrow upwards.
std::string GetRaisedText(std::string_view after);

/// A locked skill is shown as it will start.
int64_t GetShownLevel(const HeroSkillState& skill);
/// What the description of a hero's skill 1 or 2 reads (core/text/description_script.h). A hero that the player does
/// not own is described at its highest level.
ScriptRecord GetHeroSkillDescParam(const ct_hero& heroConfig, const HeroRecord* heroData, int64_t skillIdx);
/// The text that such a script makes for the skill.
std::string DescribeHeroSkill(std::string_view script, const HeroState& hero, int64_t skillIdx);

}  // namespace game
