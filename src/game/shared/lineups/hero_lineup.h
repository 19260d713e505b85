/// The line-up for a battle of heroes alone: six slots, which the player fills from his roster by taps, by dragging or
/// with one button, at most one hero of each model. The hero arena and the first land of the expedition have it.
#pragma once
#include "records/army/data_embattle.h"
#include "ui/view.h"

namespace game {

/// What the line-up is for.
struct HeroLineupBattle {
  std::vector<HeroRecord> enemyHeroes;  // in the order of their slots
  int64_t enemyFight = 0;
  bool showEnemyFight = false;             // below the field, too, while the enemy stands there
  int64_t heroLimit = mostHeroesInLineup;  // how many heroes may stand in the line-up
  Action onStart;                          // the player starts the battle; at least one hero is there
};

/// What the player makes of it. The window keeps it: it starts with the stored line-up and saves the new one.
struct HeroLineup {
  ArenaLineup heroes;
  bool isChangeFormation = false;  // there is something to save
};

/// The strongest heroes of different models: those who defend first, then those who attack, then those who assist.
ArenaLineup GetStrongestLineup(int64_t heroLimit);

/// The texts of the window that never change.
void DrawHeroLineupTexts(const View& window);
/// Draws both sides into the window's own layout.
std::shared_ptr<Screen> MakeHeroLineupPage(WindowBase& window, const HeroLineupBattle& battle, HeroLineup& lineup);

}  // namespace game
