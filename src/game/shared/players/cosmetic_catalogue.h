/// All heads, frames and skins that there are, whichever of the five tables lists them.
#pragma once
#include <utility>
#include "records/player/data_cosmetic.h"
#include "tables/ct_skin_buff.h"
#include "ui/view.h"

namespace game {

struct Cosmetic {
  CosmeticKind kind;
  int64_t id;
  std::string name;  // text key
  std::string icon;
  int64_t star = 0;          // heads have none
  std::string hanging = {};  // of a frame: the picture above the head
  std::string preview = {};  // of a skin: its layout
};

/// All of that kind: first those that the player owns, and each half by id.
std::vector<Cosmetic> ListCosmetics(CosmeticKind kind);
/// Raises an error for one that its table lacks.
Cosmetic GetCosmetic(CosmeticKind kind, int64_t id);
/// Shows how it would look, at the node that the window has for its kind.
void ShowCosmeticPreview(const View& window, const Cosmetic& cosmetic);

/// What the stars of all cosmetics give: the key of each bonus's name, and its percentage.
inline constexpr std::pair<const char*, double ct_skin_buff::*> skinBonusLines[] = {
    {"loc_collection_all_hero_hp_addition", &ct_skin_buff::hero_hp},
    {"loc_collection_all_hero_dps_addition", &ct_skin_buff::hero_atk},
    {"loc_guild_tech_building_hp", &ct_skin_buff::building_hp},
    {"loc_guild_tech_building_atk", &ct_skin_buff::building_atk},
    {"loc_guild_tech_army_hp", &ct_skin_buff::troop_hp},
    {"loc_guild_tech_army_atk", &ct_skin_buff::troop_atk},
    {"loc_elite_equip_1031", &ct_skin_buff::elite_hp},
    {"loc_elite_equip_1030", &ct_skin_buff::elite_atk},
};
/// Shows what so many more stars would add to the player's bonuses, beside the node.
void ShowStarBonusTip(const View& button, int64_t stars);

}  // namespace game
