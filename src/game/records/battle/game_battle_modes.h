/// How the launches make a battle, for the scene to keep. Each raises an error when it cannot be built.
#pragma once
#include "records/battle/battle_config.h"

namespace host {
class ScriptGameBattle;
}

namespace game {

using BattleObject = std::shared_ptr<host::ScriptGameBattle>;

/// `battleFile` is the local path of the battle file that the start or the recording names.
BattleObject CreateGameBattle(const BattleStart& start, std::string_view battleFile);
BattleObject CreateGameBattleReplay(const BattleRecording& recording, int64_t battleId, std::string_view battleFile);
/// A new player's first battle, in which the guide attacks his city. The server knows nothing of it.
BattleObject CreateGameBattleTutorialDefend();

}  // namespace game
