/*
 * Draws the war page for a combatant whose alliance has an opponent: both alliances, their scores
 * and a look for preparation, battle or settlement. DrawStage sets what stays the same within a
 * stage. After that each second renews the countdown and, during the fight, the scores, with a
 * fetch from the server at every tenth count. Own and enemy are told apart by isOwn, while the
 * colours follow the sides of the field.
 */
#include <utility>
#include "core/network.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps_battle.h"
#include "screens/alliance/war/window_750_corps_battle.h"
#include "shared/alliance/corps_battle_drawing.h"
#include "ui/buttons.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

using namespace CorpsBattleStage;

// Both sides must be set, as they are dereferenced without a check.
const AvaSide& SideOf(bool isOwn) {
  const AvaPrepareStage& sides = gCorpsBattleData.prepareStageData;
  return isOwn ? *sides.mine : *sides.other;
}

/// Blue is the left side of the field, whoever stands there.
std::string ColorOf(bool isOwn) { return isOwn == gCorpsBattleData.IsLeftSide() ? "blue" : "red"; }

class VersusPage final : public CorpsBattleStagePage {
 public:
  VersusPage(WindowBase& window, Action renew) : CorpsBattleStagePage(window, "vs_corps_battle_ui.ani") {
    for (const char* corner : {"left_top", "right_top", "left_bottom", "right_bottom"}) {
      // Corners that the layout lacks are skipped.
      if (Has(corner)) PlaceAtEdges(*this, {corner});
    }
    OnButton("beizhan", OpenCorpsBattleMap);
    OnButtonShownBy(*this, "reward", "box", [renew = std::move(renew)] {
      // Once the reward is claimed a press sends nothing. After a successful claim, renew brings a
      // page that hides the button.
      if (!gCorpsBattleData.prepareStageData.settleClaimed) RequestCorpsBattleFinalReward(renew);
    });
  }

 private:
  void DrawStage() override {
    if (stage_ == Prepare) DrawPreparation();
    // Battle and Crazy share one look; the strip below tells them apart.
    if (IsFighting()) DrawFight();
    if (stage_ == Settle) DrawOutcome();
    if (stage_ > Prepare) DrawStageStrip();
    for (const bool isOwn : {true, false}) DrawAlliance(isOwn);
    DrawScores();

    // Settlement shares the button text with preparation, but has no red dot. Whoever cannot fight
    // does not see the button at all.
    Text("ready_anim/btn_label", tr(IsFighting() ? "loc_corps_war_button_enter" : "loc_corps_war_button_goto_prepare"));
    Show("ready_anim/reddot", stage_ != Settle);
    Show("ready_anim", CanFightInCorpsBattle());
  }

  void DrawPreparation() {
    Skin("", "vs");
    Text("ready_name_label", tr("loc_corps_war_prepare_notice", GetSchedule(Prepare, Prepare, " ")));
    Text("tips_label", tr("loc_corps_war_prepare_tips"));
  }

  void DrawFight() {
    Skin("", "fight");
    Text("ready_name_label", tr("loc_corps_war_battle_notice", GetSchedule(Battle, Crazy)));
    // Clears the label, for which this stage has no tip.
    Text("tips_label", "");
  }

  void DrawOutcome() {
    // The outcome compares the stored scores, not what GetCorpsBattleScore works out for the bars.
    // With 300 to 300 the skin is "draw".
    const int64_t own = SideOf(true).score, other = SideOf(false).score;
    Skin("", own > other ? "win" : own == other ? "draw" : "fail");
    Text("win_label", tr("loc_corps_war_result_win_no_rich"));
    Text("draw_label", tr("loc_corps_war_result_tie_no_rich"));
    Text("fail_label", tr("loc_corps_war_result_lose_no_rich"));
    Text("reward_label", tr("loc_report_button_2"));
    Show("reward", !gCorpsBattleData.prepareStageData.settleClaimed);
    Text("ready_name_label", tr("loc_corps_war_settle_notice", GetSchedule(Settle, Settle)));
    Text("tips_label", tr("loc_corps_war_settle_tips"));
  }

  void DrawStageStrip() {
    const View strip = At("stage_word");
    // Counts from the preparation, so the stage right after Prepare takes "stage1".
    strip.Skin("", fmt::format("stage{}", stage_ - Prepare));
    strip.Text("desc_label1", tr("loc_corps_war_battle_normal"));
    strip.Text("desc_label2", tr("loc_corps_war_battle_crazy"));
    strip.Text("desc_label3", tr("loc_corps_war_battle_settle"));
  }

  void DrawAlliance(bool isOwn) {
    const AvaSide& side = SideOf(isOwn);
    const std::string color = ColorOf(isOwn);
    const View badge = At("badge_" + color), name = At(color + "_name_label");
    // Only the enemy's heading needs a zone.
    isOwn ? ShowOwnAlliance(badge, name, *side.simple) : ShowEnemyAlliance(badge, name, *side.simple, side.zoneId);
    Text(color + "_number_label", tr("loc_corps_war_member", side.simple->allyCount));
  }

  void DrawScores() {
    // Kept apart from DrawAlliance because this part is repeated every second of the fight, while
    // names and badges are drawn once per stage drawing.
    for (const bool isOwn : {true, false}) {
      const std::string color = ColorOf(isOwn);
      ShowCorpsBattleScore(At("integral_label_" + color), At("exp_progress_" + color),
                           GetCorpsBattleScore(SideOf(isOwn)));
    }
  }

  void DrawCountdown(const std::string& timeLeft) override {
    // The settlement shows its schedule but no time left.
    if (stage_ == Settle) return;
    const char* key = stage_ == Prepare  ? "loc_corps_war_prepare_countdown"
                      : stage_ == Battle ? "loc_corps_war_battle_stage1_countdown"
                                         : "loc_corps_war_battle_stage2_countdown";
    Text("ready_time_label", tr(key) + timeLeft);
  }

  /// The scores grow by themselves, but only the server knows when a point has changed hands.
  void OnTick() override {
    constexpr int64_t ticksBetweenFetches = 10;
    // Outside the fight nothing is counted or fetched, so ticks_ only moves during Battle and
    // Crazy.
    if (!IsFighting()) return;
    // Fetched behind the field, the war would put the player's troop back at its headquarters.
    const bool isEnteringField = IsOnItsWay<Protocol4205>();
    // The count goes up before either test, even while the player is entering. Starting from 1,
    // the ninth tick makes it 10 and fetches, then 20, 30 and so on. If the player is entering at
    // 10, that fetch is dropped, not delayed, and the next chance is at 20.
    if (++ticks_ % ticksBetweenFetches != 0 || isEnteringField) return DrawScores();
    // On this tick the scores are drawn from the answer, once it has come.
    RequestCorpsBattleData(WhileOpen([this] { DrawScores(); }));
  }

  bool IsFighting() const { return stage_ == Battle || stage_ == Crazy; }

  int64_t ticks_ = 1;  // its drawing is the first
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsBattleVersusPage(WindowBase& window, Action renew) {
  return std::make_shared<VersusPage>(window, std::move(renew));
}

}  // namespace game
