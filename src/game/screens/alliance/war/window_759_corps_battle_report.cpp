/*
 * Hosts the three pages of the alliance war's report and looks up where a point of the war lies. A
 * tab number, counted from one, leads to an entry that pairs the data to request with the function
 * that makes the page. Choosing a tab builds its page at once and then sends the request, whose
 * reply redraws that page.
 */
#include "screens/alliance/war/window_759_corps_battle_report.h"
#include "core/tables.h"
#include "records/alliance/data_corps_battle.h"
#include "screens/alliance/point_position.h"
#include "screens/alliance/war_report.h"
#include "shared/battles/battle_log.h"
#include "tables/ct_corps_war_point.h"
#include "ui/window.h"

namespace game {
namespace {

struct ReportTab {
  CorpsBattleInfo info;
  std::shared_ptr<Screen> (*make)(WindowBase&);
};
constexpr ReportTab reportTabs[] = {{CorpsBattleInfo::Overview, MakeCorpsBattleOverviewPage},
                                    {CorpsBattleInfo::Reports, MakeCorpsBattleReportPage},
                                    {CorpsBattleInfo::Logs, MakeCorpsBattleLogPage}};

/// A tab shows what the record has until its own reply is there.
class WindowCorpsBattleReport final : public WindowBase {
 public:
  WindowCorpsBattleReport() : WindowBase("popup_battle_report_corps_battle.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(520, 326);
    SetUpWarReport(*this);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { Select(1); }
  void Fetch() override { RequestCorpsBattleIntelligence(reportTabs[tabs_.Selected() - 1].info, page->ThenRedraw()); }
  void UpdateUI() override { tabs_.Draw(GetWarReportTabNames()); }

  void Select(int64_t tab) {
    page = reportTabs[tab - 1].make(*this);
    tabs_.Select(tab);
  }

  // Select has to come first, because Fetch reads both the selected tab and the page that Select
  // has just made.
  Tabs tabs_{*this, battleLogTabs, [this](int64_t tab) {
               Select(tab);
               Fetch();
             }};
};

}  // namespace
REGISTER_WINDOW(CorpsBattleReport, WindowCorpsBattleReport);

// A point that is not in the table is split as an empty position, so callers still get two
// strings.
std::array<std::string, 2> GetReportedPosition(int64_t pointId) {
  const ct_corps_war_point* point = Table<ct_corps_war_point>().row(pointId);
  return SplitPosition(point ? point->pos : "");
}

}  // namespace game
