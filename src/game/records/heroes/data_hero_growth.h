/// How far heroes can be raised, what that takes, and what comes back when they are reset, decomposed or composed.
#pragma once
#include "records/heroes/data_hero_attributes.h"
#include "tables/ct_hero_awake.h"
#include "tables/ct_hero_stage.h"
#include "tables/ct_hero_star.h"

namespace game {

int64_t GetHeroMaxStar();
/// Every awakened hero of the handbook raises both caps, but only for heroes from the quality on that ct_hero_config
/// names.
int64_t GetHeroMaxLevel(const ct_hero_star& star);
int64_t GetHeroMaxStage(const ct_hero_star& star);

/// The highest level that the hero's star allows; for a model without a hero, the level that it is shown at.
int64_t GetLevelCap(const HeroState& hero);
/// Null at the highest star, and for a model that does not rise.
const ct_hero_star* FindNextStar(const HeroState& hero);
/// Null at the highest stage of the hero's star, and for a model that has none.
const ct_hero_stage* FindNextStage(const HeroState& hero);
/// Whether the headquarters are too low for that star.
bool LacksHeadquarters(const ct_hero_star& next);
/// The level of the headquarters from which heroes rise in stages.
int64_t GetStageUpLevel();
bool IsStageUpOpen();

/// Heroes that a star-up or an awakening consumes.
struct HeroNeededCard {
  bool isSameModel = false;  // otherwise of any model, and star items count as heroes
  int64_t cardStar = 0;      // exactly that many stars
  int64_t cardNum = 0;
  bool operator==(const HeroNeededCard&) const = default;
};
/// The heroes that it takes to reach the row: at most two entries, that of the same model first.
std::vector<HeroNeededCard> GetHeroNeededCards(const ct_hero_star& next);
std::vector<HeroNeededCard> GetHeroNeededCards(const ct_hero_awake& next);

/// Skill 1 or 2 of a hero, at two of its levels.
struct HeroSkillRaise {
  int64_t skillIdx = 1;
  int64_t oldSkillLevel = 0;
  int64_t newSkillLevel = 0;
  bool operator==(const HeroSkillRaise&) const = default;
};
/// The skills that rise between two levels of a hero of that model.
std::vector<HeroSkillRaise> GetHeroSkillRaises(int64_t modelId, int64_t oldLevel, int64_t newLevel);

/// The items that give heroes and commanders experience, the smallest first.
inline constexpr std::array<int64_t, 4> heroExpItems{130110001, 130120001, 130130001, 130140001};
/// The item that stands for a hero of that many stars; 0 for none.
int64_t GetHeroStarItem(int64_t star);
/// The items that can raise a hero of that stage.
std::vector<int64_t> GetHeroStageItem(int64_t stage);

// Prices, which the requests take off. Those of stars, stages, talents and friendships stand in the row to be reached.

struct HeroBagOffer {
  int64_t places = 0;
  int64_t diamonds = 0;
  int64_t maxCapacity = 0;  // from which no more are sold
};
HeroBagOffer GetHeroBagOffer();
/// Both prices are in diamonds, and may be 0.
int64_t GetHeroResetPrice(int64_t star);
int64_t GetHeroSymbiosisSlotPrice();
/// What a composition costs, by the quality of the heroes that it consumes.
Amount GetHeroComposeCost(int64_t quality);
Amount GetHeroRebornCost();

// Previews

/// What a reset returns: items, then the resources that no item covers. Other ways to consume the hero return it, too.
std::vector<Amount> GetResetHeroReward(int64_t heroId);

struct HeroDecomposeRewards {
  std::vector<Amount> items;
  Amount cost;
};
/// `doubled` costs diamonds and gives a multiple. What the hero's growth had cost comes on top: GetResetHeroReward.
HeroDecomposeRewards GetHeroDecomposeRewards(int64_t heroId, bool doubled);

// Who may be given away

/// What keeps the player from giving the hero away; absent when nothing does. `forgiven` is what the screen lets pass.
std::optional<Hero_Disabled_Type> GetHeroDisabledType(const Hero& hero,
                                                      std::initializer_list<Hero_Disabled_Type> forgiven = {});
/// The quality of the hero's model; 0 for a hero that is not owned.
int64_t GetHeroQualityById(int64_t heroId);

struct ComposeHeroes {
  std::vector<int64_t> heroIds;  // the lowest first
  int64_t cQualityHeroNum = 0;   // of quality 1
  int64_t bQualityHeroNum = 0;   // of quality 2
};
/// The heroes that may be composed. A place in a camp or a symbiosis slot does not prevent it; a lock, the defence in
/// the hero arena or a troop on the world map does.
ComposeHeroes GetComposeHeroes();
/// Whether there are enough of them of one quality.
bool CanComposeHero();
/// Drops those that can no longer be composed.
void KeepComposeCandidates(std::vector<int64_t>& picked);
/// Fills the pick with the lowest heroes of the quality that there are enough of; a pick of the other one is replaced.
/// False, with a toast, when there is nothing to do.
bool AutoAddComposeCard(std::vector<int64_t>& picked);

}  // namespace game
