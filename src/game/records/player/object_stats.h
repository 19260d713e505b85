/// The stats and the power of buildings and troops, as their info lists show them. The kinds of stats are the host's
/// ENUM_INFOTIP_TYPE. Every answer is rounded up.
#pragma once
#include "core/core.h"

namespace game {

enum class ObjectKind { Building = 1, Army = 2 };

/// A building or a troop at one level. One that its table lacks raises an error.
struct StatObject {
  ObjectKind kind;
  int64_t modelId;        // row of ct_new_buildings or ct_new_army
  bool useTrans = false;  // a shape of the alliance building: `modelId` is a row of ct_trans
  // With both, the hero who garrisons the building counts
  int64_t buildingId = 0;
  int64_t countryModelId = 0;  // its model group
};

/// Health, damage or damage per second, with what the garrison and the handbook add; 0 for any other stat.
int64_t getBuildOrArmyInfoBase(const StatObject& object, int64_t infoKind);
/// What getBuildOrArmyInfoBuff2 adds to a stat; 0 for one that nothing raises.
int64_t getBuildOrArmyInfoBuff(double value, int64_t infoKind, ObjectKind kind);
/// The power, with all bonuses.
int64_t getBuildOrArmyFight(const StatObject& object);

/// Lets the host ask for these, and for getBuildOrArmyInfoBuff2.
void InstallStatQueries();

}  // namespace game
