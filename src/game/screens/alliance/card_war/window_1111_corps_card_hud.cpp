/*
 * Shows the score, the rounds won and the remaining city points of both alliances in the card war,
 * with a countdown and buttons to the other windows. The event that updates the map first renews
 * the end of the stage and then redraws, as the countdown is drawn from it. OnSecond compares that
 * end with the server's time and starts the way back to the main city once it has passed.
 */
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/window_970_switch_scene_cloud.h"
#include "records/alliance/data_corps_card.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/events/data_activity.h"
#include "screens/alliance/card_war/card_war_tasks.h"
#include "screens/alliance/war_map_hud.h"
#include "shared/alliance/card_war_score.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/players/player_icons.h"
#include "tables/ct_corps_table_stage.h"
#include "ui/controls/countdown.h"

namespace game {
namespace {

constexpr int64_t battleStage = 3;  // row of ct_corps_table_stage

int64_t SumCityScores(const CorpsCardSide& side) {
  int64_t sum = 0;
  // Only what the cities still hold now; their maxScore plays no part.
  for (const auto& [point, city] : side.cities) sum += city.currScore;
  return sum;
}

/// How the two alliances stand, and the ways to all else. When the stage is over it takes the player home.
class WindowCorpsCardHud final : public WindowBase {
 public:
  WindowCorpsCardHud() : WindowBase("corps_rockover_battle_ui_hud.ani") {
    LetTouchesThrough();
    parts = {tasks_};
    SetUpWarMapButtons(*this, tr("loc_corps_war_record"), tr("loc_troops_setting"));
    Text("back_anim/btn_label", tr("loc_corps_war_troops_back"));
    OnButton("back", [] { LeaveWarMap(EVENT_TYPE::e_event_type_corps_card_window); });
    OnButton("zhanbao", [] { OpenWindow(WindowId::CorpsCardReport); });
    OnButton("jingjichang", [] { OpenEmbattleWindow({.emBattleType = EmBattleType::CorpsCard}); });
    OnButton("task", [] { OpenWindow(WindowId::CorpsCardTaskReward); });
    OnButton("zhankai", [this] { tasks_->Toggle(); });
    OnButton("xinxi", ShowsRules("loc_corps_table_intro"));
    OnEvent(EVENT_TYPE::e_event_type_corps_card_update_map, [this] {
      TakeStageEnd();
      Redraw();
    });
  }

 private:
  void OnOpen() override {
    // Reset at each opening, or a window that is opened again would not take the player home a
    // second time.
    hasEnded_ = false;
    TakeStageEnd();
    OpenHudParts(parts);
    ArriveOnWarMap(*this, "rockover");
    RunLater(1s, OpenClearWarTip);
  }

  /// The last stage ends with the event, so what is known of it is kept then, also for the way back from a battle.
  void TakeStageEnd() {
    const Activity* event = GetActivityByModuleId(ActivityType::rockoverBattle);
    // Leaves stageEnd_ as it was, so an event that has vanished does not stop the countdown or the
    // way home.
    if (!event || !event->tableWar) return;
    const TimingRecord& timing = *event->tableWar->stateTiming;
    stageEnd_ = timeutils::GetExactEnd(timing);
  }

  void OnSecond() override {
    // As long as no end is known nothing happens, and after the end has been handled once the rest
    // is skipped.
    if (hasEnded_ || !stageEnd_ || timeutils::ServerTime() < *stageEnd_) return;
    // Set before the window opens, since this runs again every second and would open another
    // cloud.
    hasEnded_ = true;
    OpenWindow(SwitchSceneCloudParams{.callBack = EnterMainCityScene});
  }

  void UpdateUI() override {
    constexpr double barWidth = 256;
    const CorpsCardSide &own = gCorpsCard.mineAlliance, &enemy = gCorpsCard.otherAlliance;
    DrawCountdown();
    const double ownWidth =
        DrawSharedScoreBar({At("exp_progress1"), own.score}, {At("exp_progress2"), enemy.score}, barWidth);
    // Puts the effect where the two bars meet. The place counts from the middle of the bar: an own
    // width of 192 out of 256 gives 64, and an even 128 gives 0.
    Place("bar_eff", {ownWidth - barWidth / 2, PositionOf("bar_eff").y});
    // The rounds an alliance has won are those in which the other was defeated, so the two counts
    // are passed crosswise.
    DrawSide(1, own, enemy.defeated);
    DrawSide(2, enemy, own.defeated);
  }

  void DrawCountdown() {
    if (!stageEnd_) return Text("time_label", "");
    ShowTimeLeft(*this, At("time_label"), {.end = *stageEnd_, .key = "loc_activity_loop_countdown"});
  }

  void DrawSide(int64_t number, const CorpsCardSide& side, int64_t roundsWon) const {
    At("round_label", number).Text("", tr("loc_corps_table_refresh_times", roundsWon));
    At("corps_name", number).Text("", side.simple->name);
    At("exp_label", number).Text("", side.score);
    UpdateAllianceIconAndName(At("badge_corps", number), &*side.simple);
    // Both sides are measured against the same full score, that of the battle stage in the table.
    const int64_t fullScore = Table<ct_corps_table_stage>().at(battleStage).score;
    At("residue_label", number).Text("", tr("loc_corps_table_score_residue", SumCityScores(side), fullScore));
  }

  const std::shared_ptr<WarTaskStrip> tasks_ =
      std::make_shared<WarTaskStrip>(*this, GetCardWarTaskSource(/*foldsWhenEmpty=*/true));
  // Empty until an event with its timing has been seen; the countdown label is blank until then.
  std::optional<milliseconds> stageEnd_;
  bool hasEnded_ = false;
};

}  // namespace
REGISTER_WINDOW(CorpsCardHud, WindowCorpsCardHud);

}  // namespace game
