#include <utility>
#include "host/data_library.h"
#include "records/battle/data_battle_finish.h"
#include "records/modes/data_expedition.h"
#include "records/player/data_award.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "shared/battles/result_window.h"

namespace game {
namespace {

/// The end of a battle of the expedition, with how far the player has come in the land.
class WindowExpeditionBattleResult final : public ResultWindow<Window<ExpeditionBattleResultParams>> {
 public:
  WindowExpeditionBattleResult() : ResultWindow("ui_battle_settle_accounts_expedition.ani") {
    Text("condition_label", tr("loc_pve_hud_rewards_tips"));
    Text("btn_anim1/btn_label", tr("loc_back"));
    Text("btn_anim2/btn_label", tr("下一关"));
    OnButton("fanhui", [] { Leave(/*fightsOn=*/false); });
    OnButton("jixu", [] { Leave(/*fightsOn=*/true); });
  }

 private:
  void OnOpen() override {
    // It leaves the record, so that no second opening gives it again.
    award_ = params.starNum > 0 ? *std::exchange(gExpeditionData.battleResultData.award, {}) : Award{};
    ChooseNextExpeditionLevel();
    host::DataCountRecord::recordPvpBattle(0);
    PlayOutcome(*this, params.starNum);
    HandleRewardData(award_);
  }

  void UpdateUI() override {
    const ExpeditionProgress progress = GetExpeditionProgress();
    Skin("", progress.IsAtEnd() ? "expedition1" : "expeditio2");  // the layout spells it so
    Text("pass_number_label", fmt::format("通关第{}层", progress.level));
    Text("pass_award_label", fmt::format("距离通关大奖:{}/{}", progress.level, progress.levelCount));
    Text("award_label", tr(params.starNum > 0 ? "loc_battle_pvp_win" : "loc_battle_pvp_lose"));
    ShowItemReward(*this, award_.items);
  }

  /// After a battle of another kind it leads to the city alone.
  static void Leave(bool fightsOn) {
    const BattleKind& fought = gBattleData.battleData.kind;
    gExpeditionData.isOpenNextArraying = fightsOn;
    QuitBattle(fought.IsExpedition() ? fought : BattleKind{});
  }

  Award award_;
};

}  // namespace
REGISTER_WINDOW(ExpeditionBattleResult, WindowExpeditionBattleResult);

}  // namespace game
