/*
 * Works out from the config tables how far a hero can rise in level, star and stage, what raises,
 * resets and compositions cost, and which heroes may be given away. The caps build on each other:
 * a star row gives the base, and awakened heroes of the handbook add to it. Composition runs
 * through GetHeroDisabledType, which screens the owned heroes, then GetComposeHeroes, which sorts
 * them, and on to the functions that fill or prune a pick. Nothing here writes to gHeroData; the
 * pick is the caller's own list, edited in place.
 */
#include "records/heroes/data_hero_growth.h"
#include "core/among.h"
#include "core/config_data_model.h"
#include "core/row_or_blank.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "host/data_building.h"
#include "records/army/data_embattle.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_hero_compose.h"
#include "tables/ct_hero_config.h"
#include "tables/ct_hero_decompose.h"
#include "tables/ct_hero_reborn.h"
#include "tables/ct_item.h"

namespace game {
namespace {

using enum Hero_Disabled_Type;

/// Rows of ct_hero_config.
namespace Setting {
constexpr int64_t BagOffer = 1, ResetPrices = 3, SymbiosisSlotPrice = 5, MaxStar = 14, LevelsPerAwakened = 15,
                  StagesPerAwakened = 16, StageItemCount = 23, AwakenedCapQuality = 24;
}

int64_t GetSetting(int64_t row) { return ToCount(GetHeroCommonCfg(row)); }

// Falls back both when the row is missing and when its value is empty, so a blank cell does not
// count as a setting.
int64_t GetSettingOr(int64_t row, int64_t fallback) {
  const ct_hero_config* setting = Table<ct_hero_config>().row(row);
  return setting && !setting->value.empty() ? ToCount(setting->value) : fallback;
}

// The raise is the same for levels and stages apart from the row that holds the step. With a step
// of 2 and 7 awakened heroes, a star row of sufficient quality gets 14 on top of its own cap, and
// one below the threshold gets 0.
int64_t GetCapRaise(const ct_hero_star& star, int64_t perAwakenedRow) {
  constexpr int64_t defaultQuality = 3;
  if (star.quality < GetSettingOr(Setting::AwakenedCapQuality, defaultQuality)) return 0;
  return GetSetting(perAwakenedRow) * GetHeroesAwakeCount();
}

/// 0 where the list is shorter.
int64_t EntryOf(const std::vector<int64_t>& list, int64_t position) {
  // Positions count from 1, as stars and config fields do, hence the shift by one.
  return position >= 1 && position <= std::ssize(list) ? list[position - 1] : 0;
}

constexpr int64_t qualityC = 1, qualityB = 2;

/// The quality by which it is composed; 0 for a hero that cannot be.
int64_t GetComposeQuality(const Hero& hero) {
  // Models without a row and those of other qualities drop out before the duties are checked.
  // Symbiosis and camp duty are forgiven here, so a hero held back by nothing else still counts.
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  if (!model || (model->quality != qualityC && model->quality != qualityB)) return 0;
  return GetHeroDisabledType(hero, {symbiosis, heroCamp}) ? 0 : model->quality;
}

bool IsFull(const std::vector<int64_t>& picked) { return std::ssize(picked) >= Compose_Material_MAX; }

// Prefers the lower quality while it has enough heroes for a full composition, then the higher
// one. If neither has enough, it settles for the lower quality when there is at least one such
// hero, so a partial pick can still be started.
int64_t ChooseQuality(const ComposeHeroes& candidates) {
  if (candidates.cQualityHeroNum >= Compose_Material_MAX) return qualityC;
  if (candidates.bQualityHeroNum >= Compose_Material_MAX) return qualityB;
  return candidates.cQualityHeroNum > 0 ? qualityC : qualityB;
}

}  // namespace

int64_t GetHeroMaxStar() { return GetSetting(Setting::MaxStar); }

int64_t GetHeroMaxLevel(const ct_hero_star& star) {
  return star.max_level + GetCapRaise(star, Setting::LevelsPerAwakened);
}

int64_t GetHeroMaxStage(const ct_hero_star& star) {
  return star.max_stage + GetCapRaise(star, Setting::StagesPerAwakened);
}

// Without heroData there is no owned hero to cap, and the level comes back unchanged.
int64_t GetLevelCap(const HeroState& hero) {
  return hero.heroData ? GetHeroMaxLevel(RowOrBlank<ct_hero_star>(hero.heroConfig->quality, hero.star)) : hero.level;
}

// A null result can also come from the table, when it has no row for the next star of this
// quality, so callers must check it even below the highest star.
const ct_hero_star* FindNextStar(const HeroState& hero) {
  if (hero.heroConfig->up_star != 1 || hero.star >= GetHeroMaxStar()) return nullptr;
  return Table<ct_hero_star>().row(hero.heroConfig->quality, hero.star + 1);
}

// The stage cap depends on the current star, so a star-up can turn a null result into a row
// without any change to the stage.
const ct_hero_stage* FindNextStage(const HeroState& hero) {
  const ct_hero& model = *hero.heroConfig;
  const int64_t highest = GetHeroMaxStage(RowOrBlank<ct_hero_star>(model.quality, hero.star));
  return model.up_stage == 1 && hero.stage < highest ? Table<ct_hero_stage>().row(model.quality, hero.stage + 1)
                                                     : nullptr;
}

bool LacksHeadquarters(const ct_hero_star& next) { return host::DataBuilding::GetPlayerHQLevel() < next.base_level; }

int64_t GetStageUpLevel() {
  constexpr int64_t stageUpLevelRow = 235;
  return ToNumber(GetBattleCfgValue(stageUpLevelRow));
}

bool IsStageUpOpen() { return host::DataBuilding::GetPlayerHQLevel() >= GetStageUpLevel(); }

// What a raise takes

std::vector<HeroNeededCard> GetHeroNeededCards(const ct_hero_star& next) {
  std::vector<HeroNeededCard> cards;
  // Both the star and the count must be set; a zero in either means that the row asks for no hero
  // of the same model.
  if (next.self_star > 0 && next.self_num > 0) cards.push_back({true, next.self_star, next.self_num});
  if (next.other_num > 0) cards.push_back({false, next.other_star, next.other_num});
  return cards;
}

// Same shape as for a star-up: the dog_ fields fill the entry that is not tied to the model, and
// here both its star and its count must be set.
std::vector<HeroNeededCard> GetHeroNeededCards(const ct_hero_awake& next) {
  std::vector<HeroNeededCard> cards;
  if (next.self_star > 0 && next.self_num > 0) cards.push_back({true, next.self_star, next.self_num});
  if (next.dog_star > 0 && next.dog_num > 0) cards.push_back({false, next.dog_star, next.dog_num});
  return cards;
}

std::vector<HeroSkillRaise> GetHeroSkillRaises(int64_t modelId, int64_t oldLevel, int64_t newLevel) {
  const ct_hero* model = &RowOrBlank<ct_hero>(modelId);
  std::vector<HeroSkillRaise> raises;
  for (int64_t skillIdx = 1; skillIdx <= heroSkillCount; ++skillIdx) {
    // Both states are built from the model alone and differ in nothing but the level, so a
    // difference in skill level comes from the level. A skill at 2 before and 3 after yields
    // {skillIdx, 2, 3}; one that stays the same is left out.
    const HeroSkillState before = GetHeroSkillState({.heroConfig = model, .level = oldLevel}, skillIdx);
    const HeroSkillState after = GetHeroSkillState({.heroConfig = model, .level = newLevel}, skillIdx);
    if (after.skillId > 0 && after.skillLevel > before.skillLevel) {
      raises.push_back({skillIdx, before.skillLevel, after.skillLevel});
    }
  }
  return raises;
}

// Item ids run in steps of 100 from star 4: star 6 gives 140340401 + 100 * 2 = 140340601. The
// configured highest star narrows the range further, so lowering it also takes away the items
// above it.
int64_t GetHeroStarItem(int64_t star) {
  constexpr int64_t firstStar = 4, lastStar = 20, firstItem = 140340401, itemStep = 100;
  if (star < firstStar || star > lastStar || star > GetHeroMaxStar()) return 0;
  return firstItem + itemStep * (star - firstStar);
}

std::vector<int64_t> GetHeroStageItem(int64_t stage) {
  constexpr std::array<int64_t, 5> stageItems{140410001, 140420001, 140430001, 140440001, 140450001};
  // At most this many items are returned, one if the setting is absent. The check comes before
  // each item, so a limit of 0 gives an empty list.
  const int64_t limit = GetSettingOr(Setting::StageItemCount, 1);
  std::vector<int64_t> items;
  for (const int64_t itemId : stageItems) {
    if (std::ssize(items) >= limit) break;
    const ct_item* item = Table<ct_item>().row(itemId);
    // Both ends of the item's stage range are inclusive. An item that is not in the table is
    // skipped and does not use up the limit.
    if (item && item->item_para1 <= stage && stage <= item->item_para3) items.push_back(itemId);
  }
  return items;
}

// Prices

HeroBagOffer GetHeroBagOffer() {
  // Fields are separated by '|' and the first is not used here: "1|5|100|200" gives 5 places for
  // 100 diamonds up to a capacity of 200. Fields that are absent become 0.
  const std::vector<int64_t> fields = ParseNumbers(GetHeroCommonCfg(Setting::BagOffer), '|');
  return {.places = EntryOf(fields, 2), .diamonds = EntryOf(fields, 3), .maxCapacity = EntryOf(fields, 4)};
}

// The star is the position in the list, so a star of 3 reads the third price, and a star past the
// end costs 0.
int64_t GetHeroResetPrice(int64_t star) { return EntryOf(ParseNumbers(GetHeroCommonCfg(Setting::ResetPrices)), star); }
int64_t GetHeroSymbiosisSlotPrice() { return GetSetting(Setting::SymbiosisSlotPrice); }

Amount GetHeroComposeCost(int64_t quality) {
  // A cost that cannot be parsed becomes 0 gold, so callers get a usable Amount either way.
  return ParseAmount(Table<ct_hero_compose>().at(quality).cost_res).value_or(Amount{ResourceType::Gold, 0});
}

Amount GetHeroRebornCost() { return ToAmount(Table<ct_hero_reborn>().at(1).cost_item); }

// Decomposition and composition

HeroDecomposeRewards GetHeroDecomposeRewards(int64_t heroId, bool doubled) {
  HeroDecomposeRewards rewards{.items = {}, .cost = {ResourceType::Gold, 0}};
  const Hero* hero = GetHeroDataByHeroId(heroId);
  if (!hero) return rewards;

  const ct_hero_decompose& row = RowOrBlank<ct_hero_decompose>(hero->star);
  // The fallback keeps the zero cost set above. The next line then forces diamonds for the doubled
  // variant, so an unreadable cost there ends as 0 diamonds, not 0 gold.
  rewards.cost = ParseAmount(doubled ? row.cost_diamond : row.cost_res).value_or(rewards.cost);
  if (doubled) rewards.cost.id = ResourceType::Diamond;
  if (const std::optional<Amount> item = ParseAmount(row.reward)) {
    // With a reward of 10 and a diamond_times of 3, the doubled variant gives 30 and the plain one
    // 10.
    AddAmount(rewards.items, {item->id, item->count * (doubled ? row.diamond_times : 1)});
  }
  return rewards;
}

// The order of the checks decides which reason is reported when several apply: a locked hero on
// the arena defence reports lock, and reports heroArena once lock is forgiven.
std::optional<Hero_Disabled_Type> GetHeroDisabledType(const Hero& hero,
                                                      std::initializer_list<Hero_Disabled_Type> forgiven) {
  const auto counts = [forgiven](Hero_Disabled_Type duty) { return !IsAmong(duty, forgiven); };
  if (counts(lock) && hero.isLock) return lock;
  if (counts(symbiosis) && hero.symbiosis) return symbiosis;
  if (counts(heroCamp) && CheckHeroIsGarrisonInCamp(hero.heroId) != CampRole::None) return heroCamp;
  if (counts(heroArena) && HeroIsOnHeroArenaDefend(hero.heroId)) return heroArena;
  if (counts(slg) && HeroIsInSLGTroop(hero.heroId)) return slg;
  return std::nullopt;
}

int64_t GetHeroQualityById(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  return hero ? RowOrBlank<ct_hero>(hero->modelId).quality : 0;
}

ComposeHeroes GetComposeHeroes() {
  struct Candidate {
    std::array<int64_t, 4> order;
    int64_t heroId;
  };
  ComposeHeroes result;
  std::vector<Candidate> candidates;
  for (const Hero& hero : gHeroData.heroes) {
    const int64_t quality = GetComposeQuality(hero);
    if (quality == 0) continue;
    ++(quality == qualityC ? result.cQualityHeroNum : result.bQualityHeroNum);
    // The array compares from left to right, so quality outweighs star, star outweighs level, and
    // the model comes last. A hero of quality 1 with 3 stars therefore sorts before one of quality
    // 2 with 1 star.
    candidates.push_back({{quality, hero.star, hero.level, hero.modelId}, hero.heroId});
  }
  // Stable, so heroes equal in all four values keep the order they have in gHeroData, and the list
  // does not shuffle between calls.
  std::ranges::stable_sort(candidates, {}, &Candidate::order);
  for (const Candidate& candidate : candidates) result.heroIds.push_back(candidate.heroId);
  return result;
}

// Counts both qualities in one pass and stops as soon as either reaches the limit, which spares
// the sorting of GetComposeHeroes.
bool CanComposeHero() {
  int64_t countC = 0, countB = 0;
  for (const Hero& hero : gHeroData.heroes) {
    const int64_t quality = GetComposeQuality(hero);
    if (quality != 0 && ++(quality == qualityC ? countC : countB) >= Compose_Material_MAX) return true;
  }
  return false;
}

void KeepComposeCandidates(std::vector<int64_t>& picked) {
  // Taken once before the erasing, since building and sorting the list for every picked hero would
  // repeat the same work.
  const std::vector<int64_t> candidates = GetComposeHeroes().heroIds;
  std::erase_if(picked, [&](int64_t heroId) { return !IsAmong(heroId, candidates); });
}

bool AutoAddComposeCard(std::vector<int64_t>& picked) {
  const ComposeHeroes candidates = GetComposeHeroes();
  // An empty candidate list takes precedence over a full pick when the toast is chosen.
  if (candidates.heroIds.empty() || IsFull(picked)) {
    Warn(candidates.heroIds.empty() ? "loc_hero_no_material_tips" : "loc_hero_compose_full_tips");
    return false;
  }
  const int64_t quality = ChooseQuality(candidates);
  // The first hero stands for the whole pick, which relies on picks not mixing qualities. A first
  // hero that is no longer owned has quality 0, matches neither choice and clears the pick as
  // well.
  if (!picked.empty() && GetHeroQualityById(picked.front()) != quality) picked.clear();
  for (const int64_t heroId : candidates.heroIds) {
    // Fullness is tested for each candidate because the pick grows inside the loop. Candidates
    // come lowest first, so the weakest heroes fill the free places, while those already picked
    // stay.
    if (!IsFull(picked) && GetHeroQualityById(heroId) == quality && !IsAmong(heroId, picked)) picked.push_back(heroId);
  }
  return true;
}

}  // namespace game
