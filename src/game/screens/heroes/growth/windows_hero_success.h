/// Celebrations of what a hero has gained.
#pragma once
#include "protocol/common.h"
#include "records/heroes/data_hero_growth.h"

namespace game {

/// Celebrates a hero skin that the player has just got.
struct HeroSkinActiveParams {
  static constexpr WindowId window = WindowId::HeroSkinActive;
  static constexpr bool showsGain = true;
  int64_t skinId;  // row of ct_hero_skin
};

/// Compares what a hero skin gives at its new level and at the one before.
struct HeroSkinUpParams {
  static constexpr WindowId window = WindowId::HeroSkinUp;
  static constexpr bool showsGain = true;
  int64_t skinId;     // row of ct_hero_skin
  int64_t skinLevel;  // just reached, 2 or more
};

/// Celebrates a skin that has just reached `level`.
void OpenHeroSkinActOrUpView(int64_t skinId, int64_t level);

/// Celebrates a hero's new star.
struct HeroStarSuccessParams {
  static constexpr WindowId window = WindowId::HeroStarSuccess;
  static constexpr bool showsGain = true;
  int64_t heroId;
  Award returnAward;  // of the consumed heroes; shown once the window closes
};

/// Celebrates a hero's new stage.
struct HeroStageSuccessParams {
  static constexpr WindowId window = WindowId::HeroStageSuccess;
  static constexpr bool showsGain = true;
  int64_t heroId;
  Award returnAward;  // of the consumed hero; shown once the window closes
};

/// Celebrates a skill that rose with the hero's level.
struct HeroSkillUpgradeParams {
  static constexpr WindowId window = WindowId::HeroSkillUpgrade;
  int64_t heroId;
  HeroSkillRaise skillLevelUpInfo;
  Action callback = {};  // just before it closes
};

/// Celebrates the new level of a bond.
struct HeroFriendshipUpgradeParams {
  static constexpr WindowId window = WindowId::HeroFriendshipUpgrade;
  static constexpr bool showsGain = true;
  int64_t heroId;
  int64_t friendshipIdx;  // 1 to 3
};

/// Celebrates a talent that a hero has just learned.
struct HeroAwakeTalentSuccessParams {
  static constexpr WindowId window = WindowId::HeroAwakeTalentSuccess;
  static constexpr bool showsGain = true;
  int64_t heroId;
  int64_t awakeType;   // road 1 to 3
  int64_t awakeLevel;  // 1 to 7
  /// What the hero had before, by HeroAttribute. Another attribute stands for the sum of its talents.
  std::map<int64_t, double> awakeAddAttrMap;
  Award returnAward;  // of the consumed heroes; shown once the window closes
};

/// Celebrates the awakening of a hero's first skill.
struct HeroAwakeSkillSuccessParams {
  static constexpr WindowId window = WindowId::HeroAwakeSkillSuccess;
  static constexpr bool showsGain = true;
  int64_t heroId;
  Award returnAward;  // of the consumed heroes; shown once the window closes
};

}  // namespace game
