/// The troops of the expedition's second and third lands: who is chosen, what a level allows of them, and their power.
/// `type` is an ExpeditionType.
#pragma once
#include "records/army/data_embattle.h"

namespace game {

struct ct_expedition_information;

/// The values of `elite_limit`. Any other bans the elite troop, too, but leaves it chosen.
namespace ExpeditionEliteLimit {
inline constexpr int64_t Banned = 0, Allowed = 1;
}

FormationSide GetExpeditionSide(int64_t type);
/// The elite troop that is chosen, and the troop of a barracks; 0 for none.
int64_t GetExpeditionEliteId(FormationSide side);
int64_t GetExpeditionArmyId(int64_t barracksId);

// Both push e_event_type_expedition_elite_formation_refresh. Nothing is sent until a battle starts.
void SetExpeditionEliteId(FormationSide side, int64_t eliteId);
/// It fights with as many units as the barracks could hold.
void SetExpeditionArmyId(const ZULBuilding& barracks, int64_t armyId);

/// Takes out of the formation whom the level bans, and counts the troops anew: a barracks or a technology may have
/// grown.
void FitExpeditionTroopsToLevel(const ct_expedition_information& level, int64_t type);
/// The power of all who would fight. FitExpeditionTroopsToLevel comes first, or it counts some whom the level bans.
int64_t GetExpeditionTroopPower(const ct_expedition_information& level, int64_t type);

/// What the level says about heroes; "" where it allows only some.
std::string GetExpeditionHeroCondition(const ct_expedition_information& level);

}  // namespace game
