/// The fixture of the tests of the alliance's wars.
#pragma once
#include "host/small/world/scenes.h"
#include "records/army/window_899_player_info_embattle.h"
#include "tests/records/alliance/corps_game.h"
#include "tests/support/battles.h"

namespace game {

struct WarGame : CorpsMemberGame {
  static constexpr int64_t enemyId = 8, ingrid = 11;
  static inline const Award hundredGold{.resources = {{.type = ZULResourceType::GOLD, .count = 100}}};

  WarGame() { StandInFor(WindowId::PlayerInfoEmbattle); }

  /// The fight button of the formation window, which has to be open for that kind of battle.
  static void ConfirmTroops(EmBattleType type) {
    const auto troops = ParamsOf<PlayerInfoEmbattleParams>();
    CHECK(troops.emBattleType == type);
    troops.callback();
  }
  static void CheckArrivesIn(host::SCENE_TYPE scene) {
    Wait(100ms);
    CHECK(IsInScene(scene));
    CHECK_FALSE(IsScreenBlocked());
  }
  template <class Request> static void AnswerUnreadably() {
    host::small::DeliverReply(TakeRequest(Request::protocolNumber), "\xff");
    CHECK(TakeErrors().size() == 1);
  }

  static Numbers TaskIds(const auto& entries) {
    Numbers ids;
    for (const auto& entry : entries) ids.push_back(entry.cfg->id);
    return ids;
  }
};

}  // namespace game
