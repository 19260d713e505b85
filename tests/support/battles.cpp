/*
 * Sets up what a battle needs in the small host (local file, configuration rows, served battle
 * file), then launches it and checks the arrival.
 */
#include "tests/support/battles.h"
#include "host/codecs.h"
#include "host/small/files.h"
#include "host/small/http.h"
#include "records/battle/battle_load.h"
#include "tables/ct_battle_config.h"
#include "tests/support/game.h"

namespace game {

BattleJson GivenBattle(std::string configuration) {
  constexpr const char* path = "battles/rules.bd";
  host::small::PutFile("battle.bd", "local rules");
  // Row 276 stands for both: a test that gave it keeps its own rows and gets no 267 either, and a
  // second call adds nothing.
  if (!Table<ct_battle_config>().row(276))
    AddRows<ct_battle_config>({{.id = 267, .value = "3"}, {.id = 276, .value = "2"}});
  return {.battleBinPath = path,
          .battleBinMd5 = GivenContent(path, "the server's rules"),
          .recordId = 7001,
          .text = std::move(configuration)};
}

void EnterBattle(const BattleKind& kind, std::string configuration) {
  LaunchBattle({.kind = kind, .levelName = "field", .battleJson = GivenBattle(std::move(configuration))});
  Wait(100ms);
  REQUIRE(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
}

std::string GivenContent(std::string_view path, const std::string& body) {
  // The answer and the MD5 come from the same body, so the two agree.
  host::small::http.answers[GetContentAddress(path)] = {.body = body};
  return host::codecs::md5(body);
}

}  // namespace game
