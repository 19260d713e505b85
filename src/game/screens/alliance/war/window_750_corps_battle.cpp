/*
 * Runs the full-screen window of the alliance war, whose content is a page made for the present
 * stage. ShowStage chooses between the versus page and the notice page from gCorpsBattleData. A
 * page fixes its stage and the end of its countdown when it is made, so a change of stage is shown
 * by making a new page, either on the server's message or after a fetch.
 */
#include "screens/alliance/war/window_750_corps_battle.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle.h"
#include "shared/alliance/corps_battle_drawing.h"
#include "tables/ct_corps_war_stage.h"
#include "ui/full_screen.h"

namespace game {
namespace {

// Whoever is left out waits for the next enrolment, everyone else for the end of the stage. During
// Match, not having applied leaves an alliance out; from Prepare on, not having been matched does.
// In the other stages nobody counts as left out.
milliseconds GetCountdownEnd() {
  const CorpsBattleStore& war = gCorpsBattleData;
  const bool isLeftOut =
      war.stage == CorpsBattleStage::Match ? !war.isApply : war.stage >= CorpsBattleStage::Prepare && !war.isMatch;
  return isLeftOut ? war.nextApplyTime : timeutils::GetExactEnd(war.stageTiming);
}

/// Where the war stands, and the ways to its battlefield, its rules and its rewards.
class WindowCorpsBattle final : public WindowBase {
 public:
  WindowCorpsBattle() : WindowBase("") {
    TakeWholeScreen(*this);
    ClosesOn("fanhui");
    ClosesOn("back");
    OnButton("xinxi", [] { OpenWindow(WindowId::CorpsBattleRule); });
    OnButton("reward", [] { OpenWindow(WindowId::CorpsBattleReward); });
    OnButton("map", OpenCorpsBattleMap);
    OnEvent<CorpsBattleStageRefresh>([this](const auto& next) {
      if (next.stage > 0) RequestCorpsBattleData(ThenRenew());  // the opponent may be news within a stage, too
    });
    // It follows every fetch of the war. The city's clock and the player's data after a lost connection bring one, too.
    OnEvent(EVENT_TYPE::e_event_type_corps_battle_red_point_refresh, [this] {
      // Without this test each fetch within a stage, such as the versus page's own every few
      // seconds, would replace the page.
      if (gCorpsBattleData.stage != shownStage_) ShowStage(/*isOpening=*/false);
    });
  }

 private:
  void OnOpen() override { ShowStage(/*isOpening=*/true); }

  Action ThenRenew() {
    return WhileOpen([this] { ShowStage(/*isOpening=*/false); });
  }

  void ShowStage(bool isOpening) {
    const CorpsBattleStore& war = gCorpsBattleData;
    shownStage_ = war.stage;
    if (war.stage == CorpsBattleStage::Apply) NoteCorpsBattleApplySeen();
    // All three are needed: a matched alliance's member who is no combatant gets the notice page
    // even during the battle.
    if (war.stage >= CorpsBattleStage::Prepare && war.isMatch && war.isCombatant) {
      page = MakeCorpsBattleVersusPage(*this, ThenRenew());
      return page->Play("", "idle");
    }
    page = MakeCorpsBattleNoticePage(*this, ThenRenew());
    // The entrance is played only at the opening. A page renewed under the player's eyes holds it
    // instead of playing it again.
    isOpening ? page->Play("", "Push") : page->Hold("", "Push");
  }

  int64_t shownStage_ = 0;
};

}  // namespace
REGISTER_WINDOW(CorpsBattle, WindowCorpsBattle);

CorpsBattleStagePage::CorpsBattleStagePage(WindowBase& window, const char* layout)
    : Screen(window, "", layout), stage_(gCorpsBattleData.stage), end_(GetCountdownEnd()) {
  ShowCorpsBattleBackButton(*this);
  Text("map_anim/name_label", tr("loc_corps_war_map_preview"));
  Text("reward_anim/name_label", tr("loc_corps_war_reward_preview"));
}

void CorpsBattleStagePage::UpdateUI() {
  // Combatants lose this entry once preparation begins; the versus page has its own button to the
  // battlefield.
  Show("map_anim", !gCorpsBattleData.isCombatant || stage_ < CorpsBattleStage::Prepare);
  DrawStage();
  // Fills the countdown at once, without waiting for the first second to pass.
  if (timeutils::ServerTime() < end_)
    DrawCountdown(timeutils::FormatDaysAndTime(timeutils::GetTimeLeftRoundedUp(end_)));
}

void CorpsBattleStagePage::OnSecond() {
  // Past the end OnTick stops as well, so a page does nothing more by itself until it is replaced.
  if (timeutils::ServerTime() > end_) return;
  DrawCountdown(timeutils::FormatDaysAndTime(timeutils::GetTimeLeftRoundedUp(end_)));
  OnTick();
}

std::vector<std::string> CorpsBattleStagePage::GetSchedule(int64_t first, int64_t last, std::string_view separator) {
  const auto write = [separator](int64_t weekday, std::string_view time) {
    return fmt::format("{}{}{}", timeutils::WeekIntToStr(weekday), separator, time);
  };
  // Only the beginning of the first row and the end of the last are read, so Battle and Crazy
  // together give one span across both stages.
  const ct_corps_war_stage &from = Table<ct_corps_war_stage>().at(first), &to = Table<ct_corps_war_stage>().at(last);
  return {write(from.begin_day, from.begin_time), write(to.over_day, to.over_time)};
}

}  // namespace game
