/// For tests that start a battle:
///
///   const BattleJson granted = GivenBattle();
///   RequestHeroArenaStartFight();
///   Answer<Protocol4009>({.battleId = 7, .battleJson = granted});
///   Wait(1s);
///   CHECK(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
#pragma once
#include "core/scenes.h"
#include "records/battle/data_battle.h"

namespace game {

/// Provides what every battle needs: the local data file, its rows of ct_battle_config (which are added to the test's
/// own) and a battle file on the content server. Answers what a start reply says of a battle with that configuration.
BattleJson GivenBattle(std::string configuration = "{}");
/// All of that, launched and arrived.
void EnterBattle(const BattleKind& kind, std::string configuration = "{}");

/// Puts a file on the content server and answers its MD5.
std::string GivenContent(std::string_view path, const std::string& body);

}  // namespace game
