/*
 * Lists the season's battle reports in two tabs and offers replay, fighting back and the
 * attacker's message. The reports arrive with the window's parameters and stay there; the list
 * holds only indices into them, which UpdateUI picks anew for the selected tab. DrawReport looks
 * the report up by its index and takes the player's and the opponent's side from the tab.
 */
#include "screens/arena/season/window_603_pvp_battle_report_list.h"
#include "core/own_player.h"
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/battle/data_battle_report.h"
#include "screens/arena/season/season_openers.h"
#include "screens/arena/season/season_report.h"
#include "shared/battles/battle_log.h"
#include "shared/battles/report_units.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr UnitStrip unitCards{.card = largeUnitCard, .cardWidth = 53, .heroTip = ReportHeroTip::Left};

std::string FormatBattleTime(milliseconds time) {
  return FormatDayAndClock(timeutils::TimeStampToDate(std::chrono::floor<seconds>(time)), '/');
}

void DrawResult(const SeasonBattleReport& report, bool isDefence, const View& view) {
  const bool hasWon = HasWonSeasonBattle(report);
  // The number already carries its sign, so a defeat shows its badges below 0 in both labels
  // without further work here.
  const int64_t badges = ShowSeasonLoot(view, report, isDefence);
  const View result = view.At("settle_accounts_btn");
  result.Skin("", isDefence ? "defend" : "attack");
  result.Hold("", hasWon ? "victory" : "fail");
  result.Text(hasWon ? "win_label" : "fail_label", tr(hasWon ? "loc_battle_log_you_win" : "loc_battle_log_you_lose"));
  result.Text(hasWon ? "win_num_label" : "fail_num_label", badges);
  view.Text("trophy_num_label", badges);
  view.Text("res_label", tr(hasWon ? "loc_battle_log_atk_res" : "loc_battle_log_def_res"));
}

void DrawReplay(int64_t battleId, const Row& button) {
  button.Text("btn_label", "{T=rich/btn_09_playback1.png}");
  button.Skin("", battleId > 0 ? "blue" : "sorry");
  // Without a battle id the button is only drawn in its "sorry" look, and no replay is attached.
  if (battleId > 0) button.OnButton("queren", [battleId] { RequestBattleReplayByID(battleId); });
}

/// The player's attacks and defences in the season, in the server's order.
class WindowPvpBattleReportList final : public Window<PvpBattleReportListParams> {
 public:
  WindowPvpBattleReportList() : Window("popup_battle_log_competition_season.ani") {
    SetCloseableMask(true);
    ClosesOn("guanbi");
  }

 private:
  bool IsDefence() const { return tabs_.Selected() == static_cast<int64_t>(PvpReportTab::Defences); }

  // The tab comes from whoever opened the window: the season's home asks for the attacks, the
  // notice after login for the defences.
  void OnOpen() override { tabs_.Select(static_cast<int64_t>(params.selectTabIndex)); }

  void UpdateUI() override {
    std::vector<size_t> ofTab;
    for (size_t index = 0; index < params.battleReportList.size(); ++index) {
      const bool isAttack = IsOwnPlayer(params.battleReportList[index].attackerId);
      // Keeps attacks in the first tab and the rest in the other. A report with another attacker
      // has isAttack false, which differs from IsDefence() only in the defences tab.
      if (isAttack != IsDefence()) ofTab.push_back(index);
    }
    DrawBattleLogFrame(*this, tabs_, ofTab.empty());
    list_.Show(std::move(ofTab));
    list_.ScrollToTop();
  }

  void DrawReport(size_t index, const Row& row) {
    const SeasonBattleReport& report = params.battleReportList.at(index);
    // This relies on the filter in UpdateUI: in the attacks tab the player is the attacker, in the
    // other one he is taken as the defender.
    const PlayerSummary& own = IsDefence() ? *report.defender : *report.attacker;
    const PlayerSummary& opponent = IsDefence() ? *report.attacker : *report.defender;
    const Row view = row.At("res_anim");
    view.Text("name_label", opponent.name);
    ShowOpponentAlliance(view, report);
    view.Text("log_time_label", FormatBattleTime(report.recordAt));
    DrawResult(report, IsDefence(), view);
    // The units are shown under the nation of the player's own side, not the opponent's.
    UpdateArmyList(view, "slider", {report.heroes, *report.elite, report.armies, own.nation}, unitCards);

    view.Show("fenxiang_btn", false);
    view.Show("more_btn", false);
    DrawReplay(report.battleId, view.At("play_btn"));
    DrawFightBack(report, view.At("antikill_btn"));
    ShowAttackerMessage(view, IsDefence(),
                        {.find = [this, index] { return FindMessage(params.battleReportList.at(index).message); },
                         .attackerId = report.attacker->playerId,
                         .pvpType = BattlePvpType::Match,
                         .reportId = report.battleId});
  }

  void DrawFightBack(const SeasonBattleReport& report, const Row& button) {
    // Only a defence that has not been answered yet can be fought back.
    button.Show("", IsDefence() && !report.beatBack);
    button.Skin("", "red");
    button.Text("btn_label", tr("loc_battle_log_fight_back"));
    // Fighting back goes by recordId, the replay by battleId; the two must not be swapped. The id
    // is captured by value, so the handler needs no reference to the report, and the window closes
    // only once the request is answered.
    button.OnButton("queren",
                    [this, id = report.recordId] { RequestPvpBeginMatch(id, WhileOpen([this] { GoBack(); })); });
  }

  Tabs tabs_{*this, battleLogTabs};
  /// Of places in `battleReportList`, which keeps what has been read.
  List<size_t> list_{*this,
                     "slider",
                     {.row = "popup_battle_log_competition_season_res_btn.ani", .rowHeight = 110},
                     &WindowPvpBattleReportList::DrawReport};
};

}  // namespace
REGISTER_WINDOW(PvpBattleReportList, WindowPvpBattleReportList);

}  // namespace game
