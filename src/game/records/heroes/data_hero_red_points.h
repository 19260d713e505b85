/// The dots that say what the player can do for heroes now. They are computed when they are asked for; screens ask
/// again on e_event_type_hero_redpoint_upgrade.
#pragma once
#include "records/heroes/data_hero.h"

namespace game {

// The dots of one hero. Level, stage and star only count for heroes that stand in a hero camp. With `hideRead`, a dot
// that the player has looked at stays off until the next login.
bool IsShowHeroRedPoint(const Hero& hero, bool hideRead = true);  // any of them, friendships only in a camp
bool IsShowHeroUpgradeRedPoint(const Hero& hero, bool hideRead = true);
bool IsShowHeroStageRedPoint(const Hero& hero, bool hideRead = true);
bool IsShowHeroStarRedPoint(const Hero& hero, bool hideRead = true);
bool IsShowHeroFriendshipRedPoint(const Hero& hero, bool onlyInCamp = false);
bool IsShowFriendshipRedPoint(const Hero& hero, int64_t friendshipId);
bool IsShowHeroSkinRed(int64_t modelId);

// Put out one of these dots: the player has looked at it
void ReadHeroUpgradeRedPointRead(int64_t heroId);
void ReadHeroStageRedPointRead(int64_t heroId);
void ReadHeroStarRedPointRead(int64_t heroId);

bool IsShowCollectionRedPoint();  // a claim or a new hero in the handbook
bool IsShowHudHeroRedPoint();     // anything at all, for the HUD's button

}  // namespace game
