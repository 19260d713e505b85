/// The pages of a hero's detail, and what they share with their window.
#pragma once
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/data_hero_growth.h"
#include "ui/window.h"

namespace game {

/// What the window shows, kept while it is open. Another tab or another hero gets a new page.
struct HeroDetailChoice {
  int64_t modelId = 0;
  int64_t heroId = 0;
  int64_t skinSelectId = 0;  // on the skin page; 0 for the model's first
  int64_t equipSortIdx = 1;  // the equipment page lists every piece (1) or those of type 1 to 3 (2 to 4)
  int64_t curEquipIdx = 1;   // its slot, 1 to 6

  /// Null while a model is shown.
  const Hero* Owned() const { return GetHeroDataByHeroId(heroId); }
  /// The hero, or the model at its best.
  HeroState State() const;
};

// The right column has a node for each page, of which the window shows one.
namespace HeroDetailNode {
inline constexpr const char *Attribute = "right/attribute_page", *Star = "right/star_page",
                            *Friendship = "right/friendship_page", *Awake = "right/awake_page",
                            *Equip = "right/equip_page", *Skin = "right/skin_page";
inline constexpr const char* Power = "right/power_label";
inline constexpr const char *EquipSlots = "middle/equip_slots", *SkinPicture = "middle/skin_picture",
                            *AwakeArea = "awake_area";
}  // namespace HeroDetailNode

std::shared_ptr<Screen> MakeHeroAttributePage(WindowBase& window, const HeroDetailChoice& choice);
std::shared_ptr<Screen> MakeHeroStarPage(WindowBase& window, const HeroDetailChoice& choice);
std::shared_ptr<Screen> MakeHeroFriendshipPage(WindowBase& window, const HeroDetailChoice& choice);
std::shared_ptr<Screen> MakeHeroAwakePage(WindowBase& window, const HeroDetailChoice& choice);
std::shared_ptr<Screen> MakeHeroEquipPage(WindowBase& window, HeroDetailChoice& choice);
std::shared_ptr<Screen> MakeHeroSkinPage(WindowBase& window, HeroDetailChoice& choice);

/// Leaves the detail and the list for the headquarters in the city.
void GoToHeadquarters(WindowBase& detail);

/// Nothing for a skill that the model lacks.
void ShowSkillTipsIfAny(const View& parent, const HeroState& hero, int64_t skillIdx);
/// Fills so much of the bar's trough, the node above it. It is full at the goal and beyond, also at one of 0.
void ShowBar(const View& bar, int64_t reached, int64_t goal);
/// "initial", and then "green" to "gold", for 0 to 6.
std::string_view GetGradeSkin(int64_t grade);

}  // namespace game
