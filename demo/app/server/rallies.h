/// The rallies on the shared map in which the player takes part. What changes there is added to the news: nothing for
/// a march that is in none.
#pragma once
#include "demo/app/server/rules.h"
#include "protocol/module_60_slg.h"

namespace demo {

/// The one that the march leads or has joined; null for none.
game::SLGMilitaryEntry* FindRally(const game::SLGMarchRecord& march, Deeds& deeds);
/// Of all its members, or else of the march alone.
int64_t GetRallyPower(const game::SLGMarchRecord& march, Deeds& deeds);

void CallRally(const game::SLGMarchRecord& march, const std::vector<game::SLGMarchRecord>& allies, Deeds& deeds,
               News& news);
void JoinRally(const game::SLGMarchRecord& march, int64_t rallyId, Deeds& deeds, News& news);
/// Everybody in the rally now does what the player's march does: wait, or set out.
void GoOnWithRally(const game::SLGMarchRecord& march, Deeds& deeds, News& news);
/// The march goes home. That ends a rally that it leads, or that has fought.
void LeaveRally(const game::SLGMarchRecord& march, Deeds& deeds, News& news);

}  // namespace demo
