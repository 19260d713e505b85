/// What the files of the small host's battle share.
#pragma once
#include "host/small/world/battle.h"

namespace host::small {

/// Null for a slot that the list lacks.
BattleEntity* FindEntity(BattleWorld::State& world, BattleList list, int64_t slot);
/// Connects it, and the soldiers of a squad.
void EnterField(BattleWorld::State& world, BattleEntity& entity, Vector position);
/// Emits the "on_create" of those that have entered.
void AnnounceEntities(BattleWorld::State& world);
/// Ends the preparation, if that still runs.
void StartFighting(BattleWorld::State& world);

bool CastsAutomatically(const BattleWorld::State& world, const BattleEntity& hero);
/// False when the skill is not ready.
bool CastSkill(BattleEntity& hero);
void DrawEnergy(const BattleEntity& entity);

}  // namespace host::small
