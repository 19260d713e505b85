/// Who may serve in a troop on the shared world map. A formation is a list of hero ids: the main hero, then the
/// assistants without a gap. All of this only reads the records.
#pragma once
#include "core/core.h"

namespace game {

/// Slots count from 1, which is the main hero's.
inline constexpr int64_t slgHeroSlots = 5;

/// Empty for a troop that was never set up.
std::vector<int64_t> GetSLGFormation(int64_t troopId);
/// The stars that the main hero needs for an assistant's slot, 2 to 5.
int64_t GetStarsForSLGSlot(int64_t slot);
/// Never beside a main hero whom the player does not own.
bool IsSLGAssistantSlotOpen(int64_t mainHeroId, int64_t slot);
int64_t CountSLGAssistantSlots(int64_t mainHeroId);

/// The models that serve in any troop. None may serve twice.
std::vector<int64_t> GetModelsInSLGTroops();
/// The best hero of each model, the best first. Those that are `offeredAnyway` take part although their model is out.
std::vector<int64_t> ListSLGCandidates(const std::vector<int64_t>& excludedModelIds,
                                       const std::vector<int64_t>& offeredAnyway = {});

/// The troop's formation under another main hero, with the assistants for whom he has slots.
std::vector<int64_t> WithSLGMainHero(int64_t troopId, int64_t heroId);
/// The troop's formation with the best free heroes in its open slots; nothing when nobody can be added.
std::optional<std::vector<int64_t>> FillSLGFormation(int64_t troopId);

}  // namespace game
