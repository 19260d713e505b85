#include "shared/tips/recovery_countdown.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle.h"
#include "tables/ct_corps_war_stage.h"
#include "tables/ct_tips.h"
#include "tests/support/screens.h"
#include "ui/tip.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the mobility tip counts down to the next recovery and closes then") {
  GivenRows<ct_corps_war_stage>({{.id = CorpsBattleStage::Battle, .recovery_act = 60, .recovery_num = 2}});
  GivenRows<ct_tips>({{.id = 11007, .tips_key = "next"}});
  gCorpsBattleData.stage = CorpsBattleStage::Battle;
  gCorpsBattleData.player.actRecoverAt = timeutils::Now() - 57s;
  auto tipType = RecoverTimeType::corps_battle_march;
  bool counts = false;
  SUBCASE("in a stage of battle") { counts = true; }
  SUBCASE("before the battle") { gCorpsBattleData.stage = CorpsBattleStage::Prepare; }
  SUBCASE("while nothing recovers") { gCorpsBattleData.player.actRecoverAt = 0s; }
  SUBCASE("of another energy") { tipType = RecoverTimeType::maze_shovel_energy; }

  Tip tip("tip.ani");
  tip.Text("tips_label", "own");
  AddRecoveryCountdown(tip, tipType);
  tip.ShowCentred();
  CHECK(Seen(WindowId::FloatingLayer).Text("tips_label") == (counts ? "next(00:00:03,2)" : "own"));
  Wait(2500ms);
  CHECK(Seen(WindowId::FloatingLayer).Text("tips_label") == (counts ? "next(00:00:01,2)" : "own"));
  Wait(500ms);
  CHECK(IsWindowShow(WindowId::FloatingLayer) == !counts);
}

}  // namespace
}  // namespace game
