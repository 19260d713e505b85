/*
 * Holds the two tabs of the card war's report, the members and the log, and opens on the members.
 */
#include "screens/alliance/card_war/window_1114_corps_card_report.h"
#include "core/text/localization.h"
#include "screens/alliance/war_report.h"
#include "shared/battles/battle_log.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t memberTab = 1;

class WindowCorpsCardReport final : public WindowBase {
 public:
  WindowCorpsCardReport() : WindowBase("corps_rockover_battle_report_popup.ani") {
    SetUpWarReport(*this);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { Select(memberTab); }
  void UpdateUI() override { tabs_.Draw({tr("loc_corps_war_corps_info"), tr("loc_corps_war_battle_record")}); }

  void Select(int64_t tab) {
    // The page is made anew at each choice and fetches as it is made, so returning to a tab loads
    // it again and forgets what was unfolded.
    page = tab == memberTab ? MakeCorpsCardMemberPage(*this) : MakeCorpsCardLogPage(*this);
    tabs_.Select(tab);
  }

  Tabs tabs_{*this, battleLogTabs, [this](int64_t tab) { Select(tab); }};
};

}  // namespace
REGISTER_WINDOW(CorpsCardReport, WindowCorpsCardReport);

}  // namespace game
