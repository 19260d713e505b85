/// The HUD of all battles with troops. Its parts stand in files of their own and work on the course of the battle.
#pragma once
#include "records/battle/data_battle_launch.h"
#include "screens/battle/hud/battle_hud.h"

namespace game {

/// What has come of the battle so far. The parts keep it together.
struct BattleCourse {
  BattleKind kind;              // as its configuration says
  int64_t starNum = 0;          // 0 to 3
  double buildDestroyRate = 0;  // 0 to 1
  int64_t totalScore = 0;       // against a boss
  bool hasEnded = false;        // its first outcome has come, or the player has left

  // What was reported last, by building. Who is missing is as he began. The ids are those of two cities, and may meet.
  std::map<int64_t, double> heroHp = {};          // of those who attack; 0 for a dead one
  std::map<int64_t, double> defHeroHp = {};       // of those who defend
  std::map<int64_t, int64_t> squadAliveNum = {};  // of the player's squads

  /// Rounded down.
  int64_t DestroyedPercent() const;
};

/// For every button of the HUD: ends the guide's focus on it, and says whether it still acts.
bool AcceptTap(WindowBase& hud, const host::BattleWorld& world, const BattleCourse& course);

/// The cards of heroes, squads and support weapons: chooses and deploys them and orders skills.
std::shared_ptr<Screen> MakeBattleCards(BattleHud& hud, GameBattle& battle, std::shared_ptr<BattleCourse> course);
/// Whom the player fights, what a win brings and what a loss costs.
std::shared_ptr<Screen> MakeBattlePanels(BattleHud& hud, GameBattle& battle, const BattleKind& kind);
/// Hides the entries of those panels, as they are without a battle.
void CleanReward(const View& hud);

/// The player's side and the enemy's buildings as they stand now.
BattleFinishRecord GetBattleRecord(GameBattle& battle, const BattleCourse& course);
/// Sends the finish of the battle's kind and opens the result window that belongs to it.
void FinishBattle(GameBattle& battle, const BattleCourse& course, bool isWin);

}  // namespace game
