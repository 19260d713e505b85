/*
 * Shows the score and reward of a boss fight and pays the reward once. OnOpen moves the award from
 * the battle record into award_ and gives it to the player. UpdateUI draws from that member and
 * pays nothing, so it may run again.
 */
#include "screens/battle/results/window_915_boss_battle_result.h"
#include <utility>
#include "host/data_library.h"
#include "records/battle/data_battle_finish.h"
#include "records/player/data_award.h"
#include "shared/battles/result_window.h"

namespace game {
namespace {

/// A boss is not beaten but scored, so it always looks like a whole victory.
class WindowBossBattleResult final : public ResultWindow<Window<BossBattleResultParams>> {
 public:
  WindowBossBattleResult() : ResultWindow("ui_battle_settle_accounts_integral.ani") {
    Text("integral_label", tr("loc_activity_boss_score"));
    Text("award_label", tr("loc_activity_boss_reward"));
    Text("award_desc_label", "");
    Text("btn_anim/btn_label1", tr("loc_back"));
    // The kind is put together at the click from the pveType in the params; the mode is PVE in
    // each case.
    OnButton("fanhui", [this] { QuitBattle({BattleMode::PVE, params.pveType}); });
  }

 private:
  void OnOpen() override {
    constexpr int64_t allStars = 3;
    award_ = std::exchange(gBattleData.battleResultData.winAward, {});  // no second opening gives it again
    host::DataCountRecord::recordPveBattle(0);
    PlayOutcome(*this, allStars);
    HandleRewardData(award_);
  }

  void UpdateUI() override {
    Skin("", "boss_challenge");
    ShowDestruction(*this, 1);
    // Despite its name, this label carries the score here; the window shows no losses.
    Text("loss_desc_label", params.totalScore);
    ShowItemReward(*this, award_.items);
  }

  Award award_;
};

}  // namespace
REGISTER_WINDOW(BossBattleResult, WindowBossBattleResult);

}  // namespace game
