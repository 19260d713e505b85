/// What a hero is worth: health, attack, damage per second and power, each with its parts.
#pragma once
#include "records/heroes/data_hero.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_awake.h"

namespace game {

/// A hero of any player, or a model at some level, star and stage. To preview a raise, change a copy:
/// `HeroState next = ToHeroState(*hero); ++next.star;`
struct HeroState {
  const ct_hero* heroConfig;
  const HeroRecord* heroData = nullptr;  // null for a model that nobody owns
  int64_t level = 1;
  int64_t star = 0;
  int64_t stage = 0;
};
/// A hero of any player as it stands.
HeroState ToHeroState(const HeroRecord& hero);
/// A model that is not owned, fully grown. Its friendships and awakening count in full, equipment does not.
HeroState ToHeroState(const ct_hero& model);

/// The hero's power, rounded up.
int64_t GetHeroFightValue(const HeroState& hero);
int64_t GetHeroFightValue(const HeroRecord& hero);

struct HeroValue {
  double total = 0;
  double level = 0;  // the model's own value, raised by level and skills
  double star = 0;
  double stage = 0;
  double friendship = 0;
  double awake = 0;
  double skin = 0;
  double equip = 0;
  bool operator==(const HeroValue&) const = default;
};
HeroValue GetHeroHpValue(const HeroState& hero);         // the total is rounded down
HeroValue GetHeroBaseAttack(const HeroState& hero);      // not rounded
HeroValue GetHeroSecondAtkValue(const HeroState& hero);  // damage per second, rounded down

/// What handbook, cosmetics and VIP add to the total, for every hero alike.
int64_t GetHeroExtraHpValue(const HeroState& hero);
/// The same for damage per second.
struct HeroExtraAttack {
  int64_t total = 0;
  int64_t collection = 0;  // of the handbook
  int64_t skin = 0;        // of the cosmetics
};
HeroExtraAttack GetHeroExtraSecondAtkValue(const HeroState& hero);

// Both together
int64_t GetHeroTotalHpValue(const HeroState& hero);
double GetHeroTotalAttackValue(const HeroState& hero);
int64_t GetHeroTotalSecondAtk(const HeroState& hero);  // damage per second

/// Damage per second of an attack value, rounded down; 0 for a model without an attack interval.
int64_t AtkChangeToSecondAtk(const ct_hero& model, double attack);

inline constexpr int64_t heroSkillCount = 2;
/// Skill 1 or 2 at the hero's level.
struct HeroSkillState {
  int64_t skillId = 0;  // row of ct_hero_skill, 0 for none
  int64_t skillLevel = 1;
  int64_t unlockLevel = 0;  // of the hero
  bool isUnlock = false;
};
HeroSkillState GetHeroSkillState(const HeroState& hero, int64_t skillIdx);

/// The three friendships of a model, 0 in place of one that it lacks.
std::array<int64_t, 3> GetHeroFriendshipIds(const ct_hero& model);
/// What the friendships add to an attribute: a number, not a percentage. So is what the awakening adds.
double GetHeroFriendshipAddAttr(const HeroState& hero, int64_t attributeId);

/// The talent of road 1 to 3 at level 1 to 7, or the awakening skill (4, 1); null where the model has none.
const ct_hero_awake* GetHeroAwakeCfg(int64_t modelId, int64_t road, int64_t level);
/// Talents count once the hero has the star at which its model awakens, and only for the player's own heroes.
double GetHeroAwakeAddAttr(const HeroState& hero, int64_t attributeId);
double GetHeroAwakeAddFight(const HeroState& hero);

/// What the worn pieces add to an attribute, in percent of the model's own value.
double GetHeroEquipAddAttr(const HeroRecord& hero, int64_t attributeId);
/// The power of the additions and the resonance. The rest of what the pieces give counts through health and attack.
double GetHeroEquipAddPower(const HeroRecord& hero);
/// How many worn pieces carry each row of ct_hero_equipment_addition.
std::map<int64_t, int64_t> GetHeroEquipAdditions(const HeroRecord& hero);

}  // namespace game
