/// What a real host's simulation and its guide do in a battle, as far as the demo needs it.
#pragma once
#include "records/battle/data_battle_launch.h"

namespace demo {

/// Battles run by themselves once somebody attacks, and the tutorial has its level.
void ProvideBattleScript();

/// Challenges the first rival that the hero arena offers.
void ChallengeFirstRival(game::Action onChallenged);
void FightExpeditionLevel(int64_t levelId);
/// The city of the season's match as a battle of another kind, without the way that leads there in that feature.
void FightCityAs(int64_t pvpType);
/// The first battle of a new player. The guide places the attackers, and leads back to the city when they have fallen.
void PlayTutorialBattle();

/// The battle of the scene ends at once. With 0 stars it is lost.
void EndBattleWith(int64_t stars);
/// Runs it once, in the next scene that is entered.
void OnEnteringScene(game::Action run);
/// Runs it once, if the next scene that is entered is a battle's.
void OnEnteringBattle(game::Action run);

}  // namespace demo
