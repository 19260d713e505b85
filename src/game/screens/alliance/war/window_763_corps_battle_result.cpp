/*
 * Shows how a battle of the alliance war ended, with the defender's remaining defence and the
 * losses. Opening copies the reply from the record, and redraws and the message button work from
 * that copy. The stars and the destruction come from params, and the defender from the battle
 * data.
 */
#include "records/alliance/data_corps_battle.h"
#include "records/battle/data_battle_finish.h"
#include "screens/alliance/windows_war_result.h"
#include "shared/battles/lost_army.h"
#include "shared/battles/result_window.h"
#include "shared/players/player_icons.h"
#include "ui/controls/progress_bar.h"

namespace game {
namespace {

/// The end of a battle of the alliance war: what it has taken from the defender's defence, and what it has cost.
class WindowCorpsBattleResult final : public ResultWindow<Window<CorpsBattleResultParams>> {
 public:
  WindowCorpsBattleResult() : ResultWindow("ui_corps_battle_settle_accounts.ani") {
    Text("award_label", tr("loc_corps_war_battle_defender_info"));
    Text("desc_label", tr("loc_corps_war_battle_settle_tips"));
    Text("btn_anim/btn_label1", tr("loc_back"));
    Text("btn_anim3/btn_label", tr("loc_massage"));
    OnButton("fanhui", [] { QuitBattle({BattleMode::PVP, BattlePvpType::CorpsWar}); });
    OnButton("liuyan", [this] { message_.Write(*this, BattlePvpType::CorpsWar, result_.reportId); });
  }

 private:
  void OnOpen() override {
    // A copy, so a later reply in the record does not change the figures of an open window or the
    // report that a message goes to.
    result_ = gCorpsBattleData.battleResultData;
    // Starts afresh, so nothing of a message from an earlier battle is carried over.
    message_ = {};
    PlayOutcome(*this, params.starNum);
  }

  void UpdateUI() override {
    Skin("", params.starNum > 0 && ReportMessage::IsAllowed() ? "message" : "ordinary");
    ShowDestruction(*this, params.buildDestroyRate, " ");
    ShowDeadArmyList(*this, LossesOf(result_));
    const std::optional<PlayerSummary>& defender = gBattleData.battleData.enemyPlayer;
    Show("player_anim", defender.has_value());
    if (defender) DrawDefender(*defender);
  }

  void DrawDefender(const PlayerSummary& defender) {
    constexpr double fullWidth = 76;
    constexpr int64_t usualDefence = 100;
    const View panel = At("player_anim");
    const bool isBeaten = result_.defValue <= 0;
    // No change is tested first, so it wins even over a defence of 0. Otherwise a change of -30 is
    // "part" with 70 left and "all" with 0 left.
    panel.Skin("", result_.changeDefValue == 0 ? "zero" : isBeaten ? "all" : "part");
    UpdatePlayerHeadAndFrame(panel.At("player_anim"), defender);
    panel.Text("player_name", defender.name);
    panel.Text("remainder_label", tr("loc_corps_war_battle_defender_hp_left"));
    panel.Text("remainder_number", result_.defValue);
    // Without a maximum the remaining defence is measured against 100, as a bar needs a whole.
    DrawProgressBar(panel.At("remainder_progress"), fullWidth, result_.defValue,
                    result_.maxDefValue == 0 ? usualDefence : result_.maxDefValue);
    // The change is negative for a loss, so -30 is shown as 30. A beaten defender gets a text in
    // place of the number.
    panel.Text("number_label",
               isBeaten ? tr("loc_corps_war_battle_defender_lose") : std::to_string(-result_.changeDefValue));
  }

  Protocol4211Reply result_;
  ReportMessage message_;
};

}  // namespace
REGISTER_WINDOW(CorpsBattleResult, WindowCorpsBattleResult);

}  // namespace game
