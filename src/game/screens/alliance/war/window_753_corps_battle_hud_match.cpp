/*
 * Draws the countdown of the stage and the scores of the two sides on the battlefield's HUD, and a
 * tip about what one side holds and earns. A full draw picks the skin by the stage, then writes
 * the countdown and, once the preparation is past, badges, names and the scores as stored. In
 * between, the tick and the score event rewrite only what changes with time. The screen knows
 * sides 1 and 2 while the record knows our own and the other alliance, so each look-up goes
 * through IsOwnSide.
 */
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/window_753_corps_battle_hud.h"
#include "shared/alliance/corps_battle_drawing.h"
#include "ui/tip.h"

namespace game {
namespace {

constexpr int64_t leftSide = 1, rightSide = 2;

// Compares two truths: side 1 is ours when we stand on the left, side 2 when we do not. With
// IsLeftSide() false, side 1 gives true == false and so belongs to the other alliance, while side
// 2 gives false == false and is ours.
bool IsOwnSide(int64_t side) { return (side == leftSide) == gCorpsBattleData.IsLeftSide(); }

const AvaAlliance& AllianceOn(int64_t side) {
  return IsOwnSide(side) ? gCorpsBattleData.mineAlliance : gCorpsBattleData.otherAlliance;
}

void DrawAlliance(const View& badge, const View& name, int64_t side) {
  const AvaAlliance& alliance = AllianceOn(side);
  IsOwnSide(side) ? ShowOwnAlliance(badge, name, *alliance.simple)
                  : ShowEnemyAlliance(badge, name, *alliance.simple, alliance.zoneId);
}

class MatchPanel final : public CorpsBattlePanel {
 public:
  explicit MatchPanel(WindowBase& hud) : CorpsBattlePanel(hud, "state_show_anim") {
    // The handler draws directly instead of through UpdateUI, so it has to ask AreShown() itself.
    OnEvent(EVENT_TYPE::e_event_type_corps_battle_score_refresh, [this] {
      if (AreShown()) DrawGrownScores();
    });
  }

 private:
  static bool IsPreparing() { return gCorpsBattleData.stage == CorpsBattleStage::Prepare; }

  void DrawPanel() override {
    Skin("", IsPreparing() ? "ready" : "fight");
    DrawCountdown();
    if (IsPreparing()) return;
    for (const int64_t side : {leftSide, rightSide}) {
      DrawAlliance(At("badge_corps", side), At("corps_name", side), side);
      ShowCorpsBattleScore(At("exp_label", side), At("exp_progress", side), AllianceOn(side).score);
    }
    // Has to follow the loop, as it writes over the stored scores wherever they have grown since;
    // the other way round the older numbers would stay until the next tick.
    DrawGrownScores();
  }

  void OnTick() override {
    DrawCountdown();
    DrawGrownScores();
  }

  void DrawCountdown() {
    const std::string left = timeutils::FormatDaysAndTime(
        timeutils::GetTimeLeftRoundedUp(timeutils::GetExactEnd(gCorpsBattleData.stageTiming)));
    IsPreparing() ? Text("ready_time_label", tr("loc_corps_war_prepare_countdown") + left) : Text("time_label", left);
  }

  void DrawGrownScores() {
    constexpr double barWidth = 100;  // less than for a score as the server has told it
    for (const int64_t side : {leftSide, rightSide}) {
      const AvaAlliance& alliance = AllianceOn(side);
      // Until the server's time has passed scoredAt, the stored score still holds, and the labels
      // are left as they are.
      if (IsPreparing() || timeutils::ServerTime() <= alliance.scoredAt) continue;
      ShowCorpsBattleScore(At("exp_label", side), At("exp_progress", side), GetCorpsBattleScore(alliance), barWidth);
    }
  }
};

}  // namespace

std::shared_ptr<HudPart> MakeCorpsBattleMatchPanel(WindowBase& hud) { return std::make_shared<MatchPanel>(hud); }

void ShowCorpsBattleScoreInfo(const View& parent, int64_t side) {
  constexpr int64_t secondsPerMinute = 60;
  const int64_t points = CountPoints(IsOwnSide(side) ? CorpsPointState::Own : CorpsPointState::Enemy);
  const Tip tip("tips_occupy_stronghold_corps_battle.ani");
  DrawAlliance(tip.At("badge_corps"), tip.At("corps_name"), side);
  tip.Text("stronghold_label", tr("loc_corps_war_info_point") + std::to_string(points));
  // The speed is turned from seconds to minutes: a scoreSpeed of 2 is shown as 120.
  tip.Text("integral_label", tr("loc_corps_war_point_score", AllianceOn(side).scoreSpeed * secondsPerMinute));
  tip.ShowBeside(parent, {.levels = 1});
}

}  // namespace game
