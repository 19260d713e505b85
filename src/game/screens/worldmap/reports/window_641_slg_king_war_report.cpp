/*
 * Shows the report of one battle under two tabs, the log and the comparison of bonuses. Each
 * switch builds a new page for the chosen tab. The set of unfolded rounds is owned here and lent
 * to the log page, so it outlives a page and is emptied on opening.
 */
#include "shared/worldmap/window_641_slg_king_war_report.h"
#include "core/text/localization.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* logKey = "loc_seasons_battle_log";
constexpr const char* benefitKey = "loc_hero_waken_addition";

class WindowSLGKingWarReport final : public Window<SLGKingWarReportParams> {
 public:
  WindowSLGKingWarReport() : Window("event_building_fortrees_popup_muster_details.ani") { ClosesOn("guanbi"); }

 private:
  static bool IsLog(int64_t tab) { return tab == static_cast<int64_t>(SLGReportTab::BattleLog); }

  void OnOpen() override {
    // Rounds are known by their tick alone, so ticks left from an earlier report would unfold
    // rounds of this one.
    openRounds_.clear();
    ShowTab(static_cast<int64_t>(params.tabIndex));
  }

  void ShowTab(int64_t tab) {
    page =
        IsLog(tab) ? MakeSLGBattleLogPage(*this, params, openRounds_) : MakeSLGBattleBenefitPage(*this, params.report);
    tabs_.Select(tab);
  }

  void UpdateUI() override {
    tabs_.Draw({tr(logKey), tr(benefitKey)});
    Title(IsLog(tabs_.Selected()) ? logKey : benefitKey);
  }

  std::set<int64_t> openRounds_;
  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label"}, [this](int64_t tab) { ShowTab(tab); }};
};

}  // namespace
REGISTER_WINDOW(SLGKingWarReport, WindowSLGKingWarReport);

}  // namespace game
