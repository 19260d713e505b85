#include "shared/tips/recovery_countdown.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle.h"
#include "tables/ct_corps_war_stage.h"
#include "tables/ct_tips.h"

namespace game {
namespace {

constexpr int64_t mobilityTipsId = 11007;

bool CountDownMobility(const View& tip) {
  if (gCorpsBattleData.stage < CorpsBattleStage::Battle) return true;
  const ct_corps_war_stage& stage = Table<ct_corps_war_stage>().at(gCorpsBattleData.stage);
  const seconds left = timeutils::GetTimeLeft(gCorpsBattleData.player.actRecoverAt + seconds(stage.recovery_act));
  if (left == 0s) return false;
  if (tip.Has("tips_label")) {
    const ct_tips& text = Table<ct_tips>().at(mobilityTipsId);
    tip.Text("tips_label", tr(text.tips_key, timeutils::FormatDaysAndTime(left), stage.recovery_num));
  }
  return true;
}

}  // namespace

void AddRecoveryCountdown(Tip& tip, RecoverTimeType tipType) {
  if (tipType == RecoverTimeType::corps_battle_march && gCorpsBattleData.player.actRecoverAt > 0s) {
    tip.SetCountdown(CountDownMobility);
  }
}

}  // namespace game
