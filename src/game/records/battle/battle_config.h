/// The configuration of a battle, a JSON text. The server writes it for the host's simulation; the game layer adds what
/// only the device knows, reads a part of it and passes all the rest on unread.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include "protocol/game_data.h"
#include "records/battle/data_battle_launch.h"

namespace game {

/// Writes a configuration as the simulation reads it.
std::string EncodeBattleConfig(nlohmann::json configuration);
/// Writes the configuration of a battle that the server has granted. Raises an error when the server's text cannot be
/// inflated or is no JSON object.
std::string WriteBattleConfig(const BattleStart& start, std::string_view battleFile, const ZULDataMap& map);
/// What the screens need of a configuration. What is missing or of another type reads as 0, empty or absent.
BattleInitConfig ReadBattleConfig(std::string_view json);

/// A replay file, unpacked.
struct BattleRecording {
  std::string battleBinPath, battleBinMd5;  // the battle file, on the content server
  std::string levelName;
  std::string configuration;  // with which the battle began, and what the player did in it
};
/// Raises an error for a file that is damaged, and for a level whose name would lead out of the folder of levels.
BattleRecording ReadBattleRecording(std::string_view replayFile);
std::string WriteReplayConfig(const BattleRecording& recording, int64_t battleId, std::string_view battleFile);

}  // namespace game
