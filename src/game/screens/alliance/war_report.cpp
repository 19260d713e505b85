/*
 * Fills the rows of the war reports from the point of view of one player. ShowWarBattle settles
 * which side the viewer fought on and passes that to DrawSide, which is called once for each side.
 */
#include "screens/alliance/war_report.h"
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "shared/battles/report_units.h"

namespace game {
namespace {

void DrawSide(const Row& row, int64_t number, const BattleReportSide& side, const std::vector<BattleArmy>& armies,
              bool isViewers) {
  constexpr uint32_t brown = 0x5A3C2CFF, red = 0xDB1717FF;
  const View name = row.At("player_label", number);
  name.Text("", side.player->name);
  // The viewer's own name is brown and the other side's red, whoever attacked.
  name.Color("", isViewers ? brown : red);
  UpdateArmyList(row, fmt::format("slider{}", number),
                 {.heroes = side.heroes, .elite = *side.elite, .armies = armies, .nation = side.player->nation});
}

}  // namespace

void SetUpWarReport(const View& popup) {
  popup.Title("loc_corps_war_record");
  popup.Text("no_apply_label", tr("loc_battle_log_no_log"));
}

std::vector<std::string> GetWarReportTabNames() {
  return {tr("loc_corps_war_corps_info"), tr("loc_corps_war_my_battle"), tr("loc_corps_war_battle_record")};
}

std::string FormatWarBattleTime(milliseconds time) {
  const timeutils::Date local = timeutils::TimeStampToDate(std::chrono::floor<seconds>(time));
  // The doubled braces are fmt's escape: the text carries a literal {C=#ffffff} in front of the
  // date.
  return fmt::format("   {{C=#ffffff}}{}/{}    {}", local.month, local.day, FormatClock(local));
}

void ShowWarBattle(const Row& row, const WarBattle& battle, int64_t viewerId) {
  // By id: players of different servers may have the same name.
  const bool hasAttacked = battle.attacker.player->playerId == viewerId;
  // `win` is the attacker's, so the viewer has won when both flags agree: a defender sees "win"
  // when `win` is false. A viewer who is not the attacker counts as the defender.
  row.Skin("", battle.win == hasAttacked ? "win" : "fail");
  row.Text("win_label", tr(hasAttacked ? "loc_commander_battle_atk_win" : "loc_commander_battle_def_win"));
  row.Text("fail_label", tr(hasAttacked ? "loc_commander_battle_atk_lose" : "loc_commander_battle_def_lose"));
  row.Skin("star", fmt::format("star{}", battle.battleStar));
  row.Text("not_have_label", tr("loc_corps_war_record_no_unit"));
  row.Show("not_have_label", battle.defender.heroes.empty());
  DrawSide(row, 1, battle.attacker, battle.atkArmies, hasAttacked);
  // WarBattle holds armies for the attacker alone, so the defender's list is empty.
  DrawSide(row, 2, battle.defender, {}, !hasAttacked);
}

}  // namespace game
