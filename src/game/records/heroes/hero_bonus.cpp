/*
 * Turns the text of the bonus tables into numbers, and looks up the results for awakening,
 * friendship and equipment. The getters ask the caches in gHeroData.bonusTables, handing each the
 * Read function that builds its whole table at once. Awakening and resonance are summed up while
 * reading, so that a lookup takes a single entry and no loop. The references returned lead into
 * those caches or, where there is nothing, to noBonus.
 */
#include "records/heroes/hero_bonus.h"
#include "core/text/stringutils.h"
#include "records/heroes/data_hero.h"
#include "tables/ct_hero_awake.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_resonance.h"
#include "tables/ct_hero_friendship.h"

namespace game {
namespace {

using ByLevel = HeroBonusTables::ByLevel;
using ByRoad = HeroBonusTables::ByRoad;

constexpr int64_t maxResonance = 6;
// Returned by reference, so it has to outlive the calls; a local would dangle.
const HeroBonus noBonus;

const HeroBonus& AtLevel(const ByLevel& levels, int64_t level) {
  return level >= 1 && level <= std::ssize(levels) ? levels[level - 1] : noBonus;
}

void AddTalent(HeroBonus& bonus, const ct_hero_awake& talent) {
  if (talent.power > 0) bonus.power += talent.power;
  const std::vector<std::string> attributes = split(talent.attribute_type, "|");
  const std::vector<std::string> values = split(talent.attribute_value, "|");
  // Pairs by position: "1093|1094" with "10|5" adds 10 to Hp and 5 to Attack.
  for (size_t i = 0; i < std::min(attributes.size(), values.size()); ++i) {
    bonus.attributes[ToNumber(attributes[i])] += ToReal(values[i]);
  }
}

ByLevel ReadRoad(int64_t modelId, int64_t road) {
  ByLevel levels;
  HeroBonus sum;
  for (int64_t level = 1; level <= AwakeRoad::MaxLevel; ++level) {
    if (const ct_hero_awake* talent = Table<ct_hero_awake>().row(modelId, road, level)) AddTalent(sum, *talent);
    // Pushed for missing rows too, so that index and level stay in step: powers of 10, none and 5
    // give sums of 10, 10 and 15.
    levels.push_back(sum);
  }
  return levels;
}

std::unordered_map<int64_t, ByRoad> ReadAwakenings() {
  std::unordered_map<int64_t, ByRoad> models;
  for (const ct_hero_awake& talent : Table<ct_hero_awake>()) {
    const auto [model, isNew] = models.try_emplace(talent.hero_id);
    // The first row of a model reads all its roads; its other rows have nothing to add.
    if (!isNew) continue;
    for (int64_t road = 1; road <= AwakeRoad::Skill; ++road) model->second[road - 1] = ReadRoad(talent.hero_id, road);
  }
  return models;
}

HeroBonus ReadFriendshipBonus(const ct_hero_friendship& row) {
  constexpr int64_t hpType = 1, attackType = 2;  // friendships number the attributes in their own way
  const std::vector<std::string> addition = split(row.addition, ",");
  if (addition.size() < 2) return {};
  // "1,250" gives 250 Hp. Another type or a missing value gives an empty bonus.
  switch (ToNumber(addition[0])) {
    case hpType: return {.attributes = {{HeroAttribute::Hp, ToReal(addition[1])}}};
    case attackType: return {.attributes = {{HeroAttribute::Attack, ToReal(addition[1])}}};
    default: return {};
  }
}

FriendshipLevel ReadFriendshipLevel(const ct_hero_friendship& row) {
  std::vector<HeroFriend> friends;
  for (const std::string& column : {row.other1_star, row.other2_star, row.other3_star}) {
    // In these pairs the count is the star that the friend needs. A column that does not parse
    // adds no friend.
    if (const std::optional<Amount> pair = ParseAmount(column)) friends.push_back({pair->id, pair->count});
  }
  return {.bonus = ReadFriendshipBonus(row), .star = row.star, .friends = friends, .cost = SplitItemRewards(row.res)};
}

std::unordered_map<int64_t, std::vector<FriendshipLevel>> ReadFriendships() {
  std::unordered_map<int64_t, std::vector<FriendshipLevel>> friendships;
  for (const ct_hero_friendship* row : Table<ct_hero_friendship>().sortedBy(&ct_hero_friendship::level)) {
    std::vector<FriendshipLevel>& levels = friendships[row->id];
    // Rows come by rising level: of levels 1, 2 and 4 the first two stay, as 4 is not 3. A
    // repeated level is dropped as well.
    if (row->level == std::ssize(levels) + 1) levels.push_back(ReadFriendshipLevel(*row));  // a gap ends them
  }
  return friendships;
}

/// `attributeAndKind` is "attributeId,kind"; the values of kind 0 count hundredths.
void AddEquipBuff(HeroBonus& bonus, std::string_view attributeAndKind, double value, double power) {
  bonus.power += power;
  const std::vector<int64_t> buff = ParseNumbers(attributeAndKind);
  if (buff.empty()) return;
  // Only an explicit kind 0 divides: "1093,0" with 1250 adds 12.5, while "1093" alone adds 1250.
  const bool isHundredths = buff.size() > 1 && buff[1] == 0;
  bonus.attributes[buff[0]] += isHundredths ? value / 100 : value;
}

std::unordered_map<int64_t, HeroBonus> ReadEquipAdditions() {
  std::unordered_map<int64_t, HeroBonus> additions;
  for (const ct_hero_equipment_addition& row : Table<ct_hero_equipment_addition>()) {
    AddEquipBuff(additions[row.id], row.buff_type, row.buff_para, row.power);
  }
  return additions;
}

ByLevel ReadEquipResonance() {
  ByLevel levels;
  HeroBonus sum;
  for (int64_t level = 1; level <= maxResonance; ++level) {
    const ct_hero_equipment_resonance* row = Table<ct_hero_equipment_resonance>().row(level);
    if (row) AddEquipBuff(sum, row->buff_id, row->buff_para, row->power);
    // As in ReadRoad, a level without a row repeats the sum below it.
    levels.push_back(sum);
  }
  return levels;
}

std::span<const FriendshipLevel> LevelsOfFriendship(int64_t friendshipId) {
  const auto* levels = FindOrNull(gHeroData.bonusTables.friendships.Get(ReadFriendships), friendshipId);
  return levels ? *levels : std::span<const FriendshipLevel>();
}

}  // namespace

const HeroBonus& GetAwakeBonus(int64_t modelId, int64_t road, int64_t level) {
  if (level < 1 || road < 1 || road > AwakeRoad::Skill) return noBonus;
  const ByRoad* roads = FindOrNull(gHeroData.bonusTables.awakenings.Get(ReadAwakenings), modelId);
  // A level above 7 counts as 7, for which ReadRoad makes an entry even without a row.
  return roads ? AtLevel((*roads)[road - 1], std::min(level, AwakeRoad::MaxLevel)) : noBonus;
}

const HeroBonus& GetEquipAdditionBonus(int64_t additionId) {
  const HeroBonus* bonus = FindOrNull(gHeroData.bonusTables.equipAdditions.Get(ReadEquipAdditions), additionId);
  return bonus ? *bonus : noBonus;
}

const HeroBonus& GetEquipResonanceBonus(int64_t level) {
  // There is no cap here: a level above maxResonance gets the empty bonus.
  return level > 0 ? AtLevel(gHeroData.bonusTables.equipResonance.Get(ReadEquipResonance), level) : noBonus;
}

const FriendshipLevel* GetFriendshipLevel(int64_t friendshipId, int64_t level) {
  const std::span<const FriendshipLevel> levels = LevelsOfFriendship(friendshipId);
  return level >= 1 && level <= std::ssize(levels) ? &levels[level - 1] : nullptr;
}

// The count is also the highest level, as ReadFriendships lets no gap in.
int64_t GetFriendshipMaxLevel(int64_t friendshipId) { return std::ssize(LevelsOfFriendship(friendshipId)); }

}  // namespace game
