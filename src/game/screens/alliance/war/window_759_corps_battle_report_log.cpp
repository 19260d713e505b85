#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/alliance/data_corps_battle.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_759_corps_battle_report.h"
#include "shared/alliance/alliance_log.h"
#include "ui/window.h"

namespace game {
namespace {

/// The server names a player and a point. What the alliance has done begins with the one, what it has suffered with
/// the other.
std::string DescribeLine(const AllianceLogLine& line) {
  const std::string& key = line.logKey;
  const bool isDeed = key == "loc_corps_war_self_atk" || key == "loc_corps_war_self_get_point";
  if (!isDeed && key != "loc_corps_war_self_def" && key != "loc_corps_war_self_lose_point") return tr(key);

  std::vector<PlayerText> told = line.logArgs;
  told.resize(2);
  const int64_t pointId = ToNumber(told[1].raw);
  const std::string point = GetCorpsPointNameInReport(pointId);
  const auto [x, y] = GetReportedPosition(pointId);
  return isDeed ? tr(key, told[0], point, x, y) : tr(key, point, x, y, told[0]);
}

/// What has happened at the points.
class LogPage final : public Screen {
 public:
  explicit LogPage(WindowBase& window) : Screen(window) {}

 private:
  void UpdateUI() override {
    Skin("", gCorpsBattleData.logs.empty() ? "empty" : "log");
    lines_.Show(ListLogRows(gCorpsBattleData.logs, DescribeLine, "popup_battle_report_corps_battle_res_log.ani"));
  }

  MixedList lines_{*this, "slider_log"};
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsBattleLogPage(WindowBase& window) { return std::make_shared<LogPage>(window); }

}  // namespace game
