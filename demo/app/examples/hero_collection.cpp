// The handbook, the cosmetics' offers and the commanders.
#include "demo/app/examples.h"
#include "screens/heroes/collection/window_418_hero_collection_upgrade.h"
#include "screens/heroes/commanders/window_400_hero_growth.h"
#include "screens/heroes/commanders/window_401_commander_garrison.h"
#include "screens/heroes/commanders/window_403_commander_garrison_select.h"
#include "screens/heroes/commanders/window_406_heroes_stage_up.h"
#include "screens/player/profile/window_341_skin_active.h"

namespace demo {
namespace {

using namespace game;

// Here these ids serve as heroId of the commanders, and reyes also as the hero of the collection
// upgrade.
constexpr int64_t lindt = 201, reyes = 401, zhou = 402;

/// No login brings commanders, so the first of these examples gives the player three.
template <class Params> Example WithCommanders(const Params& params) {
  // The WindowId is taken from the parameter type, so the entry and the window it opens cannot
  // disagree. The parameters are captured as a copy and outlive the argument.
  return {Params::window, [params] {
            // The check keeps commanders that are already there, so opening a second example does
            // not reset them to these levels.
            if (gCommanderData.heroes.empty()) {
              UpdateCommanders({{.heroId = reyes, .level = 3, .exp = 100, .stage = 1},
                                {.heroId = zhou, .level = 2},
                                {.heroId = lindt, .level = 1}});
              // The garrison refers to reyes by id, so it is sent after the commanders have been
              // added.
              UpdatePlayerGarrisonInfo({.attackGroup = {{.index = 1, .heroId = reyes}}});
            }
            OpenWindow(params);
          }};
}

// The stage-up example carries its own record of reyes with level 3 and stage 1, the same values
// as in WithCommanders. Change both together, or the window will disagree with the commander the
// player has.
const Examples examples = {
    {WindowId::HeroCollectionUpgrade, [] { OpenWindow(HeroCollectionUpgradeParams{reyes}); }},
    {WindowId::SkinActive, [] { OpenWindow(SkinActiveParams{CosmeticKind::CastleSkin, 10002}); }},
    {WindowId::SkinActive, "march", [] { OpenWindow(SkinActiveParams{CosmeticKind::MarchSkin, 10001}); }},
    WithCommanders(HeroGrowthParams{}),
    WithCommanders(CommanderGarrisonParams{}),
    WithCommanders(CommanderGarrisonSelectParams{.garrisonId = 2}),
    WithCommanders(HeroesStageUpParams{CommanderRecord{.heroId = reyes, .level = 3, .stage = 1}}),
};

}  // namespace
}  // namespace demo
