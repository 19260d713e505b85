#include "screens/alliance/war_report.h"
#include "shared/battles/battle_log.h"
#include "ui/window.h"

namespace game {
namespace {

/// The tabs of the alliance war's report, with nothing behind them: the server tells no figures, battles or log of the
/// scuffle.
class WindowCorpsBattle4Report final : public WindowBase {
 public:
  WindowCorpsBattle4Report() : WindowBase("popup_battle_report_corps_scuffle.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(520, 326);
    SetUpWarReport(*this);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { tabs_.Select(1); }
  void UpdateUI() override { tabs_.Draw(GetWarReportTabNames()); }

  Tabs tabs_{*this, battleLogTabs};
};

}  // namespace
REGISTER_WINDOW(CorpsBattle4Report, WindowCorpsBattle4Report);

}  // namespace game
