/*
 * Joins the skin tables with the player's skin records in gHeroData, to tell what a hero wears,
 * what a skin gives and whether it can be raised. Records enter through UpdateHeroSkinList, which
 * also writes their values to gHeroData.heroSkinsAttr, where GetHeroSkinTotalAttr reads them. The
 * lines for display are parsed from the tables' text at each call instead. The two requests change
 * the stored state only in their reply handlers, and call onDone last, so that it meets the new
 * state.
 */
#include "records/heroes/data_hero_skin.h"
#include <fmt/core.h>
#include "core/network.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/windows.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "host/td.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_hero.h"
#include "tables/ct_skin_buff.h"

namespace game {
namespace {

constexpr int64_t noShard = -1;  // `shard_id` of a default skin

// The order matters beyond display: GetHeroCurSkinId takes the first row for a hero that has
// chosen no skin.
RowList<ct_hero_skin> SkinsOf(int64_t modelId) {
  return Table<ct_hero_skin>().rows(&ct_hero_skin::hero_id, modelId, &ct_hero_skin::order);
}

/// By its place among the skin's rows; null beyond them.
const ct_hero_skin_level* FindLevel(int64_t skinId, int64_t level) {
  const RowList<ct_hero_skin_level> levels = GetSkinLevelCfg(skinId);
  // The row is picked by index, so this holds only while the levels run from 1 without a gap.
  // Level 0 gives null.
  return level >= 1 && level <= std::ssize(levels) ? levels[level - 1] : nullptr;
}

/// One entry of a skin's list of attributes, with its value at some level.
struct SkinAttribute {
  enum class Kind : int64_t { Number = 0, Percent = 1 };
  int64_t attrId;
  Kind kind;
  std::optional<int64_t> soldierGroup;
  std::string value;
};

/// From "attributeId,kind[,soldierGroup]|…" and "value|…".
std::vector<SkinAttribute> ParseAttributes(std::string_view entryList, std::string_view valueList) {
  // The lists pair up by position: "7,1|8,0,3" with "12.5|40" gives attribute 7 a Percent of 12.5,
  // and attribute 8 the Number 40 for soldier group 3. What has no partner in the other list is
  // dropped.
  const std::vector<std::string> entries = split(entryList, "|"), values = split(valueList, "|");
  std::vector<SkinAttribute> attributes;
  for (size_t i = 0; i < std::min(entries.size(), values.size()); ++i) {
    const std::vector<int64_t> entry = ParseNumbers(entries[i]);
    // The value at this index is skipped along with the entry, so the later pairs stay aligned.
    if (entry.size() < 2) continue;
    const auto soldierGroup = entry.size() > 2 ? std::optional(entry[2]) : std::nullopt;
    attributes.push_back({entry[0], SkinAttribute::Kind{entry[1]}, soldierGroup, values[i]});
  }
  return attributes;
}

// A Number is shown as its text stands, "12" as "+12"; a Percent gets two decimals, "12.5" as
// "+12.50%". With another kind the value stays empty.
HeroSkinAttr Describe(const SkinAttribute& attribute) {
  HeroSkinAttr line{.title = tr(fmt::format("bufftype_desc_{}", attribute.attrId)), .valueStr = ""};
  if (attribute.kind == SkinAttribute::Kind::Number) line.valueStr = "+" + attribute.value;
  if (attribute.kind == SkinAttribute::Kind::Percent) line.valueStr = fmt::format("+{:.2f}%", ToReal(attribute.value));
  return line;
}

// The name depends on the player's nation. Without a unit or a name key it is empty, and the
// caller's title stands alone.
std::string GetSoldierName(int64_t soldierGroup) {
  const auto unit = host::DataNation::GetConuntryDataByGroupId(soldierGroup, host::DataPlayer::GetNationType());
  const std::string key = unit ? unit->strValue("namekey") : "";
  return key.empty() ? "" : tr(key);
}

// Assigns instead of adding, so a raised skin overwrites the value of its former level. Only
// attribute_list counts here; soldier attributes are not stored.
void UpdateHeroSkinTotalAttr(const HeroSkinRecord& owned) {
  const ct_hero_skin* skin = GetHeroSkinCfgById(owned.id);
  const ct_hero_skin_level* level = FindLevel(owned.id, owned.level);
  if (!skin || !level) return;
  for (const SkinAttribute& attribute : ParseAttributes(skin->attribute_list, level->attribute_num)) {
    if (attribute.kind == SkinAttribute::Kind::Number || attribute.kind == SkinAttribute::Kind::Percent) {
      gHeroData.heroSkinsAttr[{skin->hero_id, attribute.attrId}] = ToReal(attribute.value);
    }
  }
}

double GetSkinStarBonus(double ct_skin_buff::* column) {
  // Row 1 is the one for no stars, hence the 1 added: with 4 stars row 5 is read.
  const ct_skin_buff* row = Table<ct_skin_buff>().row(GetSkinTotalStar() + 1);
  return row ? row->*column : 0;
}

}  // namespace

// Which there are

const ct_hero_skin* GetHeroSkinCfgById(int64_t skinId) { return Table<ct_hero_skin>().row(skinId); }

std::vector<const ct_hero_skin*> GetHeroSkinCfgsById(int64_t modelId) {
  if (modelId != 0) {
    const RowList<ct_hero_skin> skins = SkinsOf(modelId);
    return {skins.begin(), skins.end()};
  }
  std::vector<const ct_hero_skin*> all;
  for (const ct_hero_skin& skin : Table<ct_hero_skin>()) all.push_back(&skin);
  return all;
}

RowList<ct_hero_skin_level> GetSkinLevelCfg(int64_t skinId) {
  return Table<ct_hero_skin_level>().rows(&ct_hero_skin_level::id, skinId, &ct_hero_skin_level::level);
}

int64_t GetHeroSkinMaxLevel(int64_t skinId) {
  const RowList<ct_hero_skin_level> levels = GetSkinLevelCfg(skinId);
  return levels.empty() ? 1 : levels.back()->level;
}

bool HasHeroSkins(int64_t modelId) { return SkinsOf(modelId).size() > 1; }

// Which the player owns

HeroSkin ToHeroSkin(const ct_hero_skin& skin) {
  const HeroSkinRecord* owned = FindOrNull(gHeroData.heroSkins, skin.id);
  // A skin that is not owned keeps level 0 and isUp false, however many shards there are.
  if (!owned) return {.cfg = &skin};
  const int64_t level = owned->level;
  const ct_hero_skin_level* next = FindLevel(skin.id, level + 1);
  // The row of the level to reach holds the price: at level 2, a shard_num of 40 in the third row
  // takes 40 shards or more.
  const bool isUp = next && level < GetHeroSkinMaxLevel(skin.id) && next->shard_num <= GetItemNum(skin.shard_id);
  return {.cfg = &skin, .level = level, .isUp = isUp};
}

std::vector<HeroSkin> GetHeroSkinList(int64_t modelId) {
  std::vector<HeroSkin> skins;
  for (const ct_hero_skin* skin : GetHeroSkinCfgsById(modelId)) skins.push_back(ToHeroSkin(*skin));
  return skins;
}

std::optional<HeroSkin> GetHeroSkinById(int64_t skinId) {
  const ct_hero_skin* skin = GetHeroSkinCfgById(skinId);
  return skin ? std::optional(ToHeroSkin(*skin)) : std::nullopt;
}

void UpdateHeroSkinList(const std::vector<HeroSkinRecord>& skins) {
  for (const HeroSkinRecord& skin : skins) {
    gHeroData.heroSkins[skin.id] = skin;
    UpdateHeroSkinTotalAttr(skin);
  }
  // The default skins come last, so that a record sent for one of them is set back to level 1.
  // This loop stores no attributes.
  for (const ct_hero_skin* skin : Table<ct_hero_skin>().rows(&ct_hero_skin::shard_id, noShard)) {
    gHeroData.heroSkins[skin->id] = {.id = skin->id, .level = 1};
  }
}

// What a hero wears

int64_t GetHeroCurSkinId(const HeroRecord& hero) {
  // 0 means that no skin was chosen; then the model's first one counts, and without any the result
  // is 0 again.
  if (hero.skinId != 0) return hero.skinId;
  const RowList<ct_hero_skin> skins = SkinsOf(hero.modelId);
  return skins.empty() ? 0 : skins.front()->id;
}

std::string GetHeroSkinAni(const HeroRecord& hero) {
  const ct_hero_skin* skin = GetHeroSkinCfgById(GetHeroCurSkinId(hero));
  return skin ? skin->model_name : "";
}

std::string GetHeroSkinModelName(const HeroRecord& hero) { return split(GetHeroSkinAni(hero), ".").front(); }

std::string GetHeroMapAni(int64_t modelId, int64_t skinId) {
  const ct_hero_skin* skin = GetHeroSkinCfgById(skinId);
  // The model's row is read only for an unknown skin; a known one answers with its slg_model even
  // if that is empty.
  return skin ? skin->slg_model : RowOrBlank<ct_hero>(modelId).slg_model;
}

// What they give

std::vector<HeroSkinAttr> GetHeroCurSkinAttr(int64_t skinId, int64_t level) {
  const ct_hero_skin* skin = GetHeroSkinCfgById(skinId);
  const ct_hero_skin_level* values = FindLevel(skinId, level);
  if (!skin || !values) return {};

  std::vector<HeroSkinAttr> lines;
  for (const SkinAttribute& attribute : ParseAttributes(skin->attribute_list, values->attribute_num)) {
    lines.push_back(Describe(attribute));
  }
  for (const SkinAttribute& attribute : ParseAttributes(skin->soldier_attribute, values->soldier_attribute_num)) {
    HeroSkinAttr& line = lines.emplace_back(Describe(attribute));
    if (attribute.soldierGroup) line.title = GetSoldierName(*attribute.soldierGroup) + line.title;
  }
  return lines;
}

double GetHeroSkinTotalAttr(int64_t modelId, int64_t attributeId) {
  const double* value = FindOrNull(gHeroData.heroSkinsAttr, {modelId, attributeId});
  return value ? *value : 0;
}

double GetCitySkinAddHpPro() { return GetSkinStarBonus(&ct_skin_buff::hero_hp); }
double GetHeroSkinAddAtkPro() { return GetSkinStarBonus(&ct_skin_buff::hero_atk); }
double GetSkinAddEliteHpPro() { return GetSkinStarBonus(&ct_skin_buff::elite_hp); }
double GetSkinAddEliteAtkPro() { return GetSkinStarBonus(&ct_skin_buff::elite_atk); }
double GetSkinAddBuildingHpPro() { return GetSkinStarBonus(&ct_skin_buff::building_hp); }
double GetSkinAddBuildingAtkPro() { return GetSkinStarBonus(&ct_skin_buff::building_atk); }
double GetSkinAddArmyHpPro() { return GetSkinStarBonus(&ct_skin_buff::troop_hp); }
double GetSkinAddArmyAtkPro() { return GetSkinStarBonus(&ct_skin_buff::troop_atk); }

// Requests

void RequestHeroSkinUp(int64_t skinId, int64_t level, Action onDone) {
  const ct_hero_skin_level* next = FindLevel(skinId, level);
  // The price is that of the level to reach, fixed before sending; the handler holds a copy.
  // Without a row for the level the amount is 0.
  const Amount shards{Table<ct_hero_skin>().at(skinId).shard_id, next ? next->shard_num : 0};
  SendOnce(Protocol3430{.id = skinId, .expectLvl = level}, [=](const Protocol3430Reply&) {
    // Stores the level that was asked for, as the reply is not read.
    UpdateHeroSkinList({{.id = skinId, .level = level}});
    TellHostOfCampHeroes();  // it makes all heroes of its model stronger
    SpendPrice({shards});
    if (onDone) onDone();
  });
}

void RequestHeroSkinOpen(int64_t heroId, int64_t skinId, Action onDone) {
  SendRequest(Protocol3431{.heroId = heroId, .skinId = skinId}, [=](const Protocol3431Reply&) {
    // Looked up only now, as the hero may have left the roster while the request was under way.
    if (const Hero* owned = GetHeroDataByHeroId(heroId)) {
      HeroRecord hero = *owned;
      hero.skinId = skinId;
      UpdateOneHeroData(hero);
    }
    if (onDone) onDone();
  });
}

}  // namespace game
