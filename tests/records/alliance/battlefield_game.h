/// The fixtures of the alliance war's tests.
#pragma once
#include "records/alliance/data_corps_battle_field.h"
#include "tables/ct_corps_war_stage.h"
#include "tables/ct_corps_war_task.h"
#include "tables/ct_function_unlock.h"
#include "tests/records/alliance/war_game.h"

namespace game {

// Adds the stage, task and unlock tables to WarGame, and helpers that build replies of the server.
// The two caps are constants so that a test can compare with the same numbers that the config rows
// hold as text.
struct AllianceWarGame : WarGame {
  static constexpr int64_t mobilityCap = 10, scoreCap = 1000;
  CorpsBattleStore& war = gCorpsBattleData;

  AllianceWarGame() {
    using namespace CORPS_CONST_KEY;
    AddRows<ct_corps_config>({{corps_battle_mobility_max, std::to_string(mobilityCap)},
                              {corps_battle_buymobility_cost_in_fight, "20,40"},
                              {corps_battle_score_max, std::to_string(scoreCap)}});
    GivenRows<ct_corps_war_stage>(
        {{.id = CorpsBattleStage::Prepare, .recovery_act = 60},
         {.id = CorpsBattleStage::Battle, .recovery_act = 60, .cost_act = 2, .buy_limited = 5}});
    // Tasks need a row to be listed. Id 77, which a test sends, is left out here on purpose.
    GivenRows<ct_corps_war_task>({{.id = 3}, {.id = 4}, {.id = 5}, {.id = 9}});
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::CorpsBattle, .unlock = 1, .open = 1}});
  }

  // Answer needs a request that waits, so the data is asked for first and the reply comes second.
  static void Fetch(const Protocol4201Reply& reply) {
    RequestCorpsBattleData();
    Answer<Protocol4201>(reply);
  }
  // The two sides are left unset, so a test that needs headquarters other than the usual 1 and 25
  // must write its own prepareStage.
  static Protocol4201Reply Matched(int64_t stage) {
    return {.stage = stage, .prepareStage = AvaPrepareStage{.matchResult = true}, .isCombatant = true};
  }
  static AvaAlliance Alliance(int64_t id, int64_t points = 0) {
    return {.simple = AllianceSummary{.alliId = id}, .preparedPoints = points};
  }
};

/// In the battle, on the left side. The player's troop garrisons point 4 and has 5 mobility.
struct BattlefieldGame : AllianceWarGame {
  // The war is fetched before the field is entered, so the stage is already Battle when the
  // field's reply comes.
  BattlefieldGame() {
    Fetch(Matched(CorpsBattleStage::Battle));
    RequestEnterCorpsBattle();
    Answer<Protocol4205>({.player = AvaPlayer{.playerId = playerId, .pointId = 4, .actValue = 5},
                          .mineAlliance = Alliance(corpsId),
                          .otherAlliance = Alliance(enemyId)});
    // Drops the events of the setup, so that a test's CountEvents starts from zero.
    ForgetEvents();
  }

  // The path starts at point 4, whoever marches, and ends at pointId. A march of the other side
  // needs allianceId, or it counts as the player's own alliance.
  static AvaMarch MarchTo(int64_t pointId, ZULAvaMarchState state, int64_t allianceId = corpsId) {
    return {.player = PlayerSummary{.alliId = allianceId}, .point = {{.id = 4}, {.id = pointId}}, .state = state};
  }
  static void FieldChanges(const Message24201& change) { ServerSends(24201, change); }
};

}  // namespace game
