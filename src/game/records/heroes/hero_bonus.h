/// What awakening, friendships and the additions of equipment give. The tables hold it as text, which is read once, as
/// lists ask for the power and the dots of a hero with every row that they draw.
#pragma once
#include <array>
#include <unordered_map>
#include "codec/map.h"
#include "core/tables.h"

namespace game {

/// What equipment, awakenings and skins raise.
namespace HeroAttribute {
inline constexpr int64_t Hp = 1093, Attack = 1094;
}

/// Roads 1 to 3 have seven talents each; road 4 is the awakening skill, with one level.
namespace AwakeRoad {
inline constexpr int64_t LastTalents = 3, Skill = 4;
inline constexpr int64_t MaxLevel = 7;
}  // namespace AwakeRoad

struct HeroBonus {
  codec::Map<int64_t, double> attributes;  // by HeroAttribute, and others that only battles know
  double power = 0;

  double Of(int64_t attributeId) const { return attributes.get(attributeId); }
};

// Each answers an empty bonus where the tables have none. It is good until they are loaded anew.

/// What all talents of the road give together, up to that level.
const HeroBonus& GetAwakeBonus(int64_t modelId, int64_t road, int64_t level);

// The attributes of these two are in percent of the model's own value.
const HeroBonus& GetEquipAdditionBonus(int64_t additionId);
/// What all levels up to that one give together.
const HeroBonus& GetEquipResonanceBonus(int64_t level);

/// A hero that the player must own for a level of a friendship. It is not consumed.
struct HeroFriend {
  int64_t modelId = 0;
  int64_t star = 0;  // at least
};
/// A row of ct_hero_friendship.
struct FriendshipLevel {
  HeroBonus bonus;  // numbers, not percentages; those of the levels below are included
  // What it takes to reach it
  int64_t star = 0;  // of the hero itself
  std::vector<HeroFriend> friends;
  std::vector<Amount> cost;
};
/// One of the friendship's levels, which count from 1; null beyond the last.
const FriendshipLevel* GetFriendshipLevel(int64_t friendshipId, int64_t level);
int64_t GetFriendshipMaxLevel(int64_t friendshipId);

/// The tables as they were read, for the hero store to keep.
struct HeroBonusTables {
  using ByLevel = std::vector<HeroBonus>;  // from level 1
  using ByRoad = std::array<ByLevel, AwakeRoad::Skill>;

  TableCache<std::unordered_map<int64_t, ByRoad>> awakenings;  // by model
  TableCache<std::unordered_map<int64_t, std::vector<FriendshipLevel>>> friendships;
  TableCache<std::unordered_map<int64_t, HeroBonus>> equipAdditions;
  TableCache<ByLevel> equipResonance;
};

}  // namespace game
