/// The HUD of all battles with troops. Its parts stand in files of their own and work on the course of the battle. The
/// HUD of battles between heroes alone (470) shares the banner.
#pragma once
#include "battle/modes/game_battle.h"
#include "ui/view.h"

namespace game {

/// What has come of the battle so far. The parts keep it.
struct BattleCourse {
  int64_t starNum = 0;          // 0 to 3
  double buildDestoryRate = 0;  // 0 to 1
  int64_t totalScore = 0;       // against a boss
  bool isRetreating = false;    // no button acts any more
  // By building
  std::map<int64_t, double> heroHp;          // of those who attack; 0 for a dead one
  std::map<int64_t, double> defHeroHp;       // of those who defend
  std::map<int64_t, int64_t> squadAliveNum;  // living units, of the enemy's elite troops, too
};

/// The cards of heroes, squads and support weapons: chooses and deploys them and orders skills.
std::shared_ptr<Screen> MakeBattleCards(WindowBase& window, BattleCourse& course);
/// Whom the player fights, what a win brings and what a loss costs.
std::shared_ptr<Screen> MakeBattleOpponentPanel(WindowBase& window);

/// The name of a skill and the hero who casts it, for a moment.
void PlaySKillEffect(const View& hud, bool isOwnSide, int64_t heroModelId);

/// For the sync while the battle runs.
BattleFinishRecord GetBattleRecord(const BattleCourse& course);
/// Ends the battle: sends the finish of its kind and opens the result window that belongs to it.
void FinishBattle(const BattleCourse& course, bool isWin);

}  // namespace game
