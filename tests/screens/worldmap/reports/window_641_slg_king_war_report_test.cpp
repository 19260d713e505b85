/*
 * Opens the report of a made-up battle and reads its rows, once as a log of blows and once as a
 * comparison of bonuses. Both tests start from the same parameters and differ in the tab they ask
 * for. The log finds its names by id in the profile, from troop to player to alliance, so a gap
 * there leaves an empty place in the text.
 */
#include "shared/worldmap/window_641_slg_king_war_report.h"
#include "tests/support/screens.h"

namespace game {
namespace {

/// Ingrid attacks the player. Her one blow also hits a troop of which the file knows nothing.
SLGKingWarReportParams Battle(SLGReportTab tab) {
  const ZULMapPvpProfile profile{
      .player = {{.playerId = 1, .alliId = 5, .name = "Ingrid"}, {.playerId = 2, .alliId = 6, .name = "Alice"}},
      .alliance = {{.alliId = 5, .name = "Wolves"}},
      .troop = {{.troopId = 11, .playerId = 1, .atkSide = true, .hero = {{.modelId = 7}}},
                {.troopId = 12, .playerId = 2, .initHp = 9000, .hurtHp = 500, .lostHp = 2000}}};
  const ZULMapPvpRound round{
      .tick = 1,
      .troop = {{.troopId = 12, .initHp = 9000, .lostHp = 1500}},
      .event = {{.atkTroopId = 11, .target = {{.defTroopId = 12, .hpLost = -1500}, {.defTroopId = 99}}},
                {.atkTroopId = 12, .strike = true}}};
  return {.tabIndex = tab,
          .reportDetails = {.profile = profile, .round = {round}},
          .report = {.troop = {{.atk = true, .benefit = {{1093, 0.1}, {1094, 0.05}}},
                               {.benefit = {{1094, 0.05}, {1008, 0.025}}}}}};
}

TEST_CASE_FIXTURE(Game, "a round tells its blows while it is unfolded") {
  // The folded log has 10 rows with the round's heading at 7. Unfolding adds the blows from row 10
  // on.
  constexpr int64_t roundHeading = 7, foldedRows = 10;
  const Seen window = Open(Battle(SLGReportTab::BattleLog));
  REQUIRE(window.RowCount() == foldedRows);
  CHECK(window.Row(2).Text("army_name_label2") == "Alice");
  // The profile counts the whole battle's loss, 9000 - 2000 = 7,000, while the round's own row
  // shows only its 1500.
  CHECK(window.Row(2).Text("army_residue_label2") == "7,000");
  CHECK(window.Row(8).Animation() == "log4b");
  CHECK(window.Row(8).Text("hp_label2") == "9,000(-1,500)");

  window.Row(roundHeading).Press("chakan");
  window.Press("tag", {.id = 2});
  window.Press("tag", {.id = 1});
  // Alice's alliance is not in the profile, so its place stays empty. Troop 99 is not there
  // either, and its line has empty names and zeros.
  const char* lines[] = {"red_atk(Wolves,Ingrid,loc_hero_name_7,,Alice,)", "blue_dmg(,Alice,,1,500,0)",
                         "red_dmg(,,,0,0)", "blue_fightback(,Alice,)"};
  REQUIRE(window.RowCount() == foldedRows + std::ssize(lines));
  for (int64_t row = foldedRows; const std::string line : lines)
    CHECK(window.Row(row++).Text("log_desc_label") == "loc_activity_slg_king_war_battle_log_" + line);

  // Opening the report anew folds the round, whereas going to another tag and back has kept it
  // unfolded.
  OpenWindow(Battle(SLGReportTab::BattleLog));
  CHECK(window.RowCount() == foldedRows);
}

TEST_CASE_FIXTURE(Game, "bonuses are compared from the player's side, and one that is missing counts 0") {
  SLGKingWarReportParams battle = Battle(SLGReportTab::Benefit);
  const Seen window = Open(battle);
  const auto read = [&](int64_t number) {
    const Seen row = window.Row(number);
    return fmt::format("{} {} {}", row.Text("add_number_label"), row.Text("provider_name_label"), row.Skin());
  };
  // The player's troop is the one without atk, and its bonus comes first. Only the attacker has
  // 1093, hence 0 against 10 and a drop; only the player has 1008, hence a rise.
  CHECK(read(2) == "+0.00% +10.00% drop");
  CHECK(read(6) == "+5.00% +5.00% ordinary");
  CHECK(read(10) == "+2.50% +0.00% rise");

  battle.report.troop.pop_back();
  OpenWindow(battle);
  CHECK(read(6) == "+0.00% +5.00% drop");
}

}  // namespace
}  // namespace game
