/*
 * Lists the battles of the alliance war's record as a page of the report window. Each row gets its
 * headline of place and time first, and the details follow only if both players are known.
 * Comparing the attacker with the player's own id decides whether the battle is told as a defence
 * and which side is named as the enemy.
 */
#include <algorithm>
#include "core/enums.h"
#include "core/text/localization.h"
#include "host/data_player.h"
#include "records/alliance/data_corps_battle.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_759_corps_battle_report.h"
#include "screens/alliance/war_report.h"
#include "shared/battles/battle_log.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

// Searches the record by id at each call and answers null once the report is no longer there.
LeaveMessage* FindMessageOf(int64_t reportId) {
  const auto report = std::ranges::find(gCorpsBattleData.report, reportId, &AvaBattleReport::reportId);
  return report == gCorpsBattleData.report.end() ? nullptr : FindMessage(report->leaveMsg);
}

/// The enemy goes by its server, never by its name.
void DrawAlliance(const View& row, int64_t number, const BattleReportSide& side, bool isEnemy) {
  const PlayerText& name = side.alliance->name;
  UpdateAllianceIconAndName(row.At("icon_union", number), &*side.alliance);
  // An enemy without an alliance name skips the server text, which would otherwise claim an
  // alliance that is not there.
  row.At("unionlabel", number)
      .Text("", isEnemy && !name.empty() ? tr("loc_corps_war_enemy_corps", side.player->serverId) : TextOf(name));
}

/// A reused row must not tell of another battle below the headline of one whose players are unknown.
void ShowDetails(const View& row, bool areKnown) {
  for (const char* node : {"star", "not_have_label", "leave_word_anim"}) row.Show(node, areKnown);
  for (const char* node : {"player_label", "unionlabel", "icon_union", "slider"}) {
    for (const int64_t side : {1, 2}) row.At(node, side).Show("", areKnown);
  }
  // Cleared even when the players are known, so the result of an earlier battle cannot stay in a
  // label. For this reason ShowDetails has to run before ShowWarBattle.
  for (const char* label : {"win_label", "fail_label"}) row.Text(label, "");
}

void DrawReport(const AvaBattleReport& report, const Row& listRow) {
  const Row row = listRow.At("res_anim");
  const auto [x, y] = GetReportedPosition(report.pointId);
  row.Text("name_label", fmt::format("{}{{C=#83FF31}}(x:{}, y:{}){}", GetCorpsPointNameInReport(report.pointId), x, y,
                                     FormatWarBattleTime(report.createdAt)));
  // Only the players may be absent. The sides themselves are dereferenced here, so a report must
  // have both.
  const bool arePlayersKnown = report.attacker->player && report.defender->player;
  ShowDetails(row, arePlayersKnown);
  if (!arePlayersKnown) return;

  const int64_t ownId = host::DataPlayer::GetPlayerID().value_or(0), attackerId = report.attacker->player->playerId;
  // With own id 7, an attacker 7 makes it an attack and side 2 the enemy, while an attacker 9
  // makes it a defence and side 1 the enemy. If the own id is unknown it counts as 0, and a battle
  // with any other attacker id is told as a defence.
  const bool isDefence = attackerId != ownId;
  ShowWarBattle(row, ToWarBattle(report), ownId);
  DrawAlliance(row, 1, *report.attacker, isDefence);
  DrawAlliance(row, 2, *report.defender, !isDefence);
  // The lookup keeps the id by value, so it does not depend on the report of this row outliving
  // the call.
  ShowAttackerMessage(row, isDefence,
                      {.find = [id = report.reportId] { return FindMessageOf(id); },
                       .attackerId = attackerId,
                       .pvpType = BattlePvpType::CorpsWar,
                       .reportId = report.reportId});
}

/// The battles that the player has fought.
class BattlesPage final : public Screen {
 public:
  explicit BattlesPage(WindowBase& window) : Screen(window) {}

 private:
  void UpdateUI() override {
    Skin("", gCorpsBattleData.report.empty() ? "empty" : "report");
    reports_.Show(gCorpsBattleData.report);
  }

  List<AvaBattleReport> reports_{
      *this, "slider_report", {.row = "popup_battle_report_corps_battle_btn_report.ani", .rowHeight = 103}, DrawReport};
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsBattleReportPage(WindowBase& window) { return std::make_shared<BattlesPage>(window); }

}  // namespace game
