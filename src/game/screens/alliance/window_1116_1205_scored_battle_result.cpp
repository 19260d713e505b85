/*
 * Shows how a battle of the two scored kinds ended. The shared template sets up the way back and
 * plays the outcome on opening, and each window's UpdateUI passes its own skin, score and losses
 * to DrawResult. The score and losses come from the reply kept in a global record, but the stars
 * come from the opening parameters, so both must be in place beforehand.
 */
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/battle/data_battle_finish.h"
#include "screens/alliance/windows_war_result.h"
#include "shared/battles/lost_army.h"
#include "shared/battles/result_window.h"

namespace game {
namespace {

/// The battles of the card war and the scuffle bring a score for the alliance, and no rewards.
template <class Params> class ScoredBattleResult : public ResultWindow<Window<Params>> {
 protected:
  /// `pvpType` is the kind whose map the player goes back to.
  ScoredBattleResult(const char* layout, int64_t pvpType) : ResultWindow<Window<Params>>(layout) {
    // The base class depends on `Params`, so its members are found only through `this->`.
    this->Text("btn_anim/btn_label", tr("loc_back"));
    // Captured by value, because the button is tapped long after the constructor's parameter is
    // gone.
    this->OnButton("fanhui", [pvpType] { QuitBattle({BattleMode::PVP, pvpType}); });
  }

  void DrawResult(std::string_view skin, int64_t score, const BattleLosses& losses) {
    this->Skin("", skin);
    this->Show("res_anim", false);
    this->Show("prop_anim", false);
    this->Text("cup/cup_label", score);
    ShowDeadArmyList(*this, losses);
  }

 private:
  void OnOpen() override { PlayOutcome(*this, this->params.starNum); }
};

class WindowCorpsCardBattleResult final : public ScoredBattleResult<CorpsCardBattleResultParams> {
 public:
  WindowCorpsCardBattleResult() : ScoredBattleResult("ui_battle_settle_accounts.ani", BattlePvpType::CorpsCard) {}

 private:
  void UpdateUI() override {
    const Protocol4611Reply& result = gCorpsCard.battleResultData;
    DrawResult("rockover", result.score, LossesOf(result));
    // The destruction rate is taken from the parameters, unlike the score and the losses.
    ShowDestruction(*this, params.buildDestroyRate);
    Text("award_desc_label", tr("loc_gve_rewards"));
  }
};

class WindowCorpsCard4BattleResult final : public ScoredBattleResult<CorpsCard4BattleResultParams> {
 public:
  WindowCorpsCard4BattleResult() : ScoredBattleResult("popup_1205.ani", BattlePvpType::Corps4Battle) {}

 private:
  void UpdateUI() override {
    const Protocol4703Reply& result = gCorpsBattle4Data.battleResultData;
    DrawResult("destroy", result.score, LossesOf(result));
    // This layout shows the score a second time, besides the cup that DrawResult fills.
    Text("completeness_label", result.score);
  }
};

}  // namespace
REGISTER_WINDOW(CorpsCardBattleResult, WindowCorpsCardBattleResult);
REGISTER_WINDOW(CorpsCard4BattleResult, WindowCorpsCard4BattleResult);

}  // namespace game
