/// The numbers of a hero as its screens write them, alone or before and after a raise. All of it is rich text.
#pragma once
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

/// What a description script makes of the numbers of skill 1 or 2.
std::string DescribeHeroSkill(std::string_view script, const HeroState& hero, int64_t skillIdx);

}  // namespace game
