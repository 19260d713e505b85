/*
 * Fills in views of the alliance war: the name of a stage, the way back, the badges and the score.
 * The functions keep no state and write straight to the nodes they are given, so a caller repeats
 * them when its data changes.
 */
#include "shared/alliance/corps_battle_drawing.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "shared/players/player_icons.h"
#include "ui/controls/progress_bar.h"

namespace game {

// Battle and Crazy share one name, and a stage that is not listed counts as rest.
const char* GetCorpsBattleStageKey(int64_t stage) {
  switch (stage) {
    case CorpsBattleStage::Apply: return "loc_corps_war_stage_enroll";
    case CorpsBattleStage::Match: return "loc_corps_war_stage_match";
    case CorpsBattleStage::Prepare: return "loc_corps_war_stage_prepare";
    case CorpsBattleStage::Battle:
    case CorpsBattleStage::Crazy: return "loc_corps_war_stage_battle";
    case CorpsBattleStage::Settle: return "loc_corps_war_stage_settle";
    default: return "loc_corps_war_stage_rest";
  }
}

void ShowCorpsBattleBackButton(const View& screen) {
  screen.Text("back_anim/btn_label", tr("loc_corps_war"));
  // Comes after the text, since the info button stands 16 behind a label whose length depends on
  // the language.
  screen.PlaceAfter("back_anim/info_anim", "back_anim/btn_label", 16);
}

void ShowOwnAlliance(const View& badge, const View& name, const AllianceSummary& alliance) {
  UpdateAllianceIconAndName(badge, &alliance, &name);
}

void ShowEnemyAlliance(const View& badge, const View& name, const AllianceSummary& alliance, int64_t zoneId) {
  UpdateAllianceIconAndName(badge, &alliance, &name);
  // Must follow the call above, which is given the same node for the alliance's name.
  name.Text("", tr("loc_corps_war_enemy_corps", zoneId));
}

void ShowCorpsBattleScore(const View& number, const View& bar, int64_t score, double fullWidth) {
  number.Text("", score);
  // With a highest score of 1000, a score of 250 fills a quarter of the bar: 27.5 of 110.
  DrawProgressBar(bar, fullWidth, score, GetCorpsConstValue(CORPS_CONST_KEY::corps_battle_score_max));
}

}  // namespace game
