/// Hero skins: which there are, which the player owns and what they give. A skin belongs to all heroes of its model,
/// and each of them wears one.
#pragma once
#include "records/heroes/data_hero.h"
#include "tables/ct_hero_skin.h"
#include "tables/ct_hero_skin_level.h"

namespace game {

const ct_hero_skin* GetHeroSkinCfgById(int64_t skinId);
/// The skins of a model in the order of their display, the default skin first; with 0 those of all models.
std::vector<const ct_hero_skin*> GetHeroSkinCfgsById(int64_t modelId);
/// The rows of a skin's levels, from 1.
RowList<ct_hero_skin_level> GetSkinLevelCfg(int64_t skinId);
/// The level of the skin's last row; 1 without any.
int64_t GetHeroSkinMaxLevel(int64_t skinId);

struct HeroSkin {
  const ct_hero_skin* cfg = nullptr;
  int64_t level = 0;  // 0 for a skin that is not owned
  bool isUp = false;  // owned, and the shards for its next level are there
};
HeroSkin ToHeroSkin(const ct_hero_skin& skin);
/// The same skins as GetHeroSkinCfgsById, in the same order.
std::vector<HeroSkin> GetHeroSkinList(int64_t modelId);
/// Absent where the tables have no such skin.
std::optional<HeroSkin> GetHeroSkinById(int64_t skinId);
/// Whether the model has a choice of skins.
bool HasHeroSkins(int64_t modelId);

// What a hero of any player wears
int64_t GetHeroCurSkinId(const HeroRecord& hero);
/// The layout file of its figure; "" for a model without skins.
std::string GetHeroSkinAni(const HeroRecord& hero);
/// The same without the ending of its file, as the host names the figure.
std::string GetHeroSkinModelName(const HeroRecord& hero);
/// The layout file of a figure on the shared world map; with skin 0 the model's own.
std::string GetHeroMapAni(int64_t modelId, int64_t skinId);

/// One line of what a skin gives.
struct HeroSkinAttr {
  std::string title;
  std::string valueStr;  // "+12" or "+12.50%"
  bool operator==(const HeroSkinAttr&) const = default;
};
std::vector<HeroSkinAttr> GetHeroCurSkinAttr(int64_t skinId, int64_t level);
/// What the skins of a model add to its heroes: a number, not a percentage. Where several give the attribute, the one
/// that was stored last counts.
double GetHeroSkinTotalAttr(int64_t modelId, int64_t attributeId);

/// Activates the skin (level 1) or raises it to `level`, for shards.
void RequestHeroSkinUp(int64_t skinId, int64_t level, Action onDone = {});
/// Makes the hero wear it.
void RequestHeroSkinOpen(int64_t heroId, int64_t skinId, Action onDone = {});

/// Stores them as owned, and the default skins, which stay at level 1 and give nothing by themselves.
void UpdateHeroSkinList(const std::vector<HeroSkinRecord>& skins);

// What the stars of the player's cosmetics (head frames and skins of castle, name board and march) add, in percent

double GetCitySkinAddHpPro();   // to heroes
double GetHeroSkinAddAtkPro();  // to heroes
double GetSkinAddEliteHpPro();  // to elite troops
double GetSkinAddEliteAtkPro();
double GetSkinAddBuildingHpPro();
double GetSkinAddBuildingAtkPro();
double GetSkinAddArmyHpPro();  // to troops
double GetSkinAddArmyAtkPro();

}  // namespace game
