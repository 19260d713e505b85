/*
 * Shows the attacks that gBattleData.pvpAttackedList holds, one row for each, with the attacker,
 * the age of the attack and the loot. The window can be left in two ways: GoBack goes on to the
 * notice about a change of tier, while the button for details leads to the season and its list of
 * defences.
 */
#include <algorithm>
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/battle/data_battle.h"
#include "screens/arena/season/season_openers.h"
#include "screens/arena/season/season_report.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawAttack(const SeasonBattleReport& report, const Row& row) {
  const View view = row.At("res_anim");
  const PlayerSummary& attacker = *report.attacker;
  // A record time slightly ahead of the server's clock would give a negative age, so that counts
  // as 0.
  const seconds age = std::max(std::chrono::floor<seconds>(timeutils::ServerTime() - report.recordAt), 0s);
  UpdatePlayerHeadAndFrame(view.At("head_anim"), attacker);
  view.Text("nameLabel", attacker.name);
  view.Text("lv_label", tr("loc_hero_level", attacker.level));
  view.Text("fight_label", tr("loc_player_ce", attacker.power));
  ShowOpponentAlliance(view, report);
  view.Text("timelabel", tr("loc_report_time", timeutils::FormatTimePeriod5(age)));
  // The call also draws the resources into the row; the badges that it returns are all that is
  // left to write.
  view.Text("numlabel", ShowSeasonLoot(view, report, /*isDefence=*/true));
}

/// Tells the player after his login who has attacked his city.
class WindowPvpAttackedList final : public WindowBase {
 public:
  WindowPvpAttackedList() : WindowBase("popup_be_attacked_details_competition_season.ani") {
    SetCloseableMask(true);
    Title("loc_login_be_attacked_warning");
    Text("btn_anim/btn_label", tr("loc_login_be_attacked_info"));
    OnButton("xiangqing", [this] {
      CloseAfter([] {  // not by GoBack: the season shows a change of tier by itself, and would cover this one's notice
        // The season opens first, so that the reports come up over it.
        OpenPvpUI();
        OpenPvpBattleReportUI(PvpReportTab::Defences);
      });
    });
  }

  void GoBack() override {
    // The window closes before the notice is asked for, so the notice does not open beneath it.
    WindowBase::GoBack();
    OpenPvpTierChangeUI();
  }

 private:
  void UpdateUI() override {
    list_.Show(gBattleData.pvpAttackedList);
    list_.ScrollToTop();
  }

  List<SeasonBattleReport> list_{*this,
                                 "slider",
                                 {.row = "popup_be_attacked_details_competition_season_res_btn.ani", .rowHeight = 88},
                                 DrawAttack};
};

}  // namespace
REGISTER_WINDOW(PvpAttackedList, WindowPvpAttackedList);

}  // namespace game
