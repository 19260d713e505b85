/*
 * Draws the battle reports of the mine in two tabs, gatherings and attacks. The tab decides more
 * than which list is shown: it is passed down as isDefence and settles which side of a battle is
 * the player's own. A report is a card that a button unfolds; the unfolded ids are kept in
 * gOreData, and both the height and the skin of a card are derived from them. FindReport serves
 * callbacks that run after the drawing and so look a report up again by its id.
 */
#include "core/enums.h"
#include "core/own_player.h"
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/modes/data_ore.h"
#include "screens/modes/mine/ore_land.h"
#include "shared/alliance/corps_flag.h"
#include "shared/battles/battle_log.h"
#include "shared/battles/report_units.h"
#include "shared/icons/reward_icons.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

// A selected tab with another number is taken for the one of the attacks.
constexpr int64_t gatheringTab = 1;
/// The types of the reports that end a gathering.
constexpr int64_t brokenOff = 2, finished = 3;

// Asked by the height, the card and the outcome button, so that the three agree on the state of a
// card.
bool IsUnfolded(const ZULMineRecord& report) { return gOreData.unfoldedReports.contains(report.recordId); }

// Searches the gatherings first, then the attacks, and gives null if neither holds the id. The
// pointer leads into the list itself, so it must not be kept beyond a change of that list.
ZULMineRecord* FindReport(int64_t recordId) {
  for (std::vector<ZULMineRecord>* reports : {&gOreData.gatherLogList, &gOreData.attackLogList}) {
    const auto found = std::ranges::find(*reports, recordId, &ZULMineRecord::recordId);
    if (found != reports->end()) return &*found;
  }
  return nullptr;
}

/// The nodes of a side end in its number; those of the row's head have none.
void DrawAlliance(const View& view, std::string_view number, const AllianceSummary& alliance) {
  const View label = view.At(fmt::format("unionlabel{}", number));
  UpdateAllianceIconAndName(view.At(fmt::format("icon_union{}", number)), &alliance, &label);
}

void DrawHead(const Row& card, const ZULMineRecord& report, bool isDefence) {
  // A report with mine type 0 gets the building of type 1.
  card.Skin("build_icon", GetOreBuildingSkin(report.mineType == 0 ? 1 : report.mineType));
  const PlayerWithAlliance& own = isDefence ? *report.battle->defender : *report.battle->attacker;
  // Without a battle the report names no sides, so the name and the alliance come from the
  // player's current data instead of the report.
  card.Text("name_label", report.battle ? own.player->name : GetOwnName());
  DrawAlliance(card, "", report.battle ? *own.alliance : ToAllianceSummary(gCorpsData.corpsInfo));

  // The clock may lag behind a report's time stamp, and the age is then 0 instead of negative.
  // Parts of a second are cut off: 59.9 seconds count as 59.
  const seconds age = std::chrono::floor<seconds>(std::max(timeutils::ServerTime() - report.recordAt, 0ms));
  card.Text("log_time_label", tr("loc_report_time", timeutils::FormatTimeChinese(age)));
  std::vector<RewardEntry> gains;
  for (const ResourceValue& gain : report.resource) gains.push_back({gain.type, gain.value});
  ShowRewardStrip(card, "slider_prop", std::move(gains));
}

// Fills the button at the end of a card. With a battle its winner decides between victory and
// fail; without one, a finished gathering counts as won and one that was broken off as lost.
void DrawOutcome(const View& outcome, const ZULMineRecord& report) {
  const bool isWon = report.battle ? IsOwnPlayer(report.battle->winnerId) : report.type == finished;
  outcome.Play("", isWon ? "victory" : "fail");
  outcome.Text("desc_label", tr("loc_armoury_obtain_over_tips"));
  outcome.Text("specifics_label", tr("loc_recommend_info"));
  // These reports get the skin without the sign for folding. Both labels receive the same text, so
  // it is right whichever of them is seen.
  if (!report.battle || report.type == finished) {
    outcome.Skin("", "empty");
    for (const char* label : {"win_label", "fail_label"})
      outcome.Text(label, tr(report.type == brokenOff ? "loc_armoury_obtain_over" : "loc_armoury_obtain_finish"));
    return;
  }
  outcome.Skin("", IsUnfolded(report) ? "retract" : "open");
  if (isWon) return outcome.Text("win_label", tr("loc_battle_log_you_win"));
  // A lost battle that also broke off the gathering is reported as the end of the gathering, not
  // as a defeat.
  outcome.Text("fail_label", tr(report.type == brokenOff ? "loc_armoury_obtain_over" : "loc_battle_log_you_lose"));
}

// Picks the half of the battle that belongs to a side. In a gathering (isDefence true) the own
// player gets the defending units and the opponent the attacking ones; in an attack both
// comparisons turn round, so the opponent gets the defending ones. Only attackers bring armies,
// and these take their nation from the side's player.
ReportUnits ListUnitsOf(const PlayerSummary& side, const MineReportBattle& battle, bool isDefence) {
  const bool hasDefended = IsOwnPlayer(side.playerId) == isDefence;
  if (hasDefended) return {.heroes = battle.defendHeroes, .elite = *battle.defendElite, .nation = side.nation};
  ReportUnits units{battle.attackHeroes, *battle.attackElite, battle.attackArmies, side.nation};
  for (BattleArmy& army : units.armies) army.nation = side.nation;
  return units;
}

/// The player's side comes first.
void DrawSides(const Row& log, const MineReportBattle& battle, bool isDefence) {
  for (const int64_t number : {1, 2}) {
    // In a gathering number 1 is the defender and number 2 the attacker. In an attack number 1
    // gives true == false, so the attacker comes first and the defender second.
    const PlayerWithAlliance& side = (number == 1) == isDefence ? *battle.defender : *battle.attacker;
    log.At("player_label", number).Text("", side.player->name);
    DrawAlliance(log, std::to_string(number), *side.alliance);
    UpdateArmyList(log, fmt::format("slider{}", number), ListUnitsOf(*side.player, battle, isDefence),
                   {.heroTip = number == 2 ? ReportHeroTip::Right : ReportHeroTip::Left});
  }
}

// Needs a report with a battle, which DrawReport checks before it calls.
void DrawBattle(const Row& log, const ZULMineRecord& report, bool isDefence) {
  const MineReportBattle& battle = *report.battle;
  const timeutils::Date at = timeutils::TimeStampToDate(std::chrono::floor<seconds>(report.recordAt));
  log.Text("name_label", FormatDayAndClock(at, '-', "  "));
  log.Play("", "idle");
  log.Skin("", IsOwnPlayer(battle.winnerId) ? "win" : "fail");
  log.Text("win_label", tr("loc_battle_log_you_win"));
  log.Text("fail_label", tr("loc_battle_log_you_lose"));
  log.Skin("star", fmt::format("star{}", battle.battleStar));
  log.Text("percentage_label", tr("loc_corps_war_des_para", battle.destroy));
  DrawSides(log, battle, isDefence);

  // Keeps the id and not the report, because the lists may have been fetched anew by the time the
  // message is wanted. If the report is gone by then, the result is null.
  const auto findMessage = [id = report.recordId] {
    ZULMineRecord* kept = FindReport(id);
    return kept ? FindMessage(kept->leaveMsg) : nullptr;
  };
  ShowAttackerMessage(log, isDefence,
                      {findMessage, battle.attacker->player->playerId, BattlePvpType::Ore, report.recordId});
  ShowReplayButton(log, battle.battleId);
}

/// The reports that RequestOreIntelligence has fetched: of the player's gatherings, in which he may have had to defend
/// himself, and of his attacks.
class WindowOreReport final : public WindowBase {
 public:
  WindowOreReport() : WindowBase("munition_sfactory_popup_battle_log.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(533, 336);
    Title("loc_armoury_record");
    Text("empty_label", tr("loc_battle_log_no_log"));
    ClosesOn("guanbi");
  }

 private:
  bool ShowsGatherings() const { return tabs_.Selected() == gatheringTab; }

  void OnOpen() override { Choose(gatheringTab); }
  void Fetch() override { RequestOreIntelligence(ThenRedraw()); }

  // The order matters: DrawReport asks the selected tab which side is the player's. The old rows
  // have to go before the tab changes, or an attack could be drawn as a defence.
  void Choose(int64_t tab) {
    list_.Show({});
    list_.ScrollToTop();
    tabs_.Select(tab);
  }

  void UpdateUI() override {
    const std::vector<ZULMineRecord>& reports = ShowsGatherings() ? gOreData.gatherLogList : gOreData.attackLogList;
    tabs_.Draw({tr("loc_armoury_record_obtain"), tr("loc_armoury_record_attack")});
    Skin("", reports.empty() ? "empty" : "ordinary");
    list_.Show(reports);
  }

  // Has to match the skins that DrawReport chooses, open for 206 and ordinary for 105.
  double HeightOf(const ZULMineRecord& report) { return IsUnfolded(report) ? 206 : 105; }

  void DrawReport(const ZULMineRecord& report, const Row& row) {
    const Row card = row.At("res_anim");
    card.Skin("", IsUnfolded(report) ? "open" : "ordinary");
    // An unfolded report without a battle hides the panel, and DrawBattle is then not called, as
    // it reads the battle unchecked.
    if (IsUnfolded(report)) card.Show("battle_log", report.battle.has_value());
    if (IsUnfolded(report) && report.battle) DrawBattle(card.At("battle_log"), report, ShowsGatherings());
    DrawHead(card, report, ShowsGatherings());
    DrawOutcome(card.At("settle_accounts_btn"), report);
    row.OnButton("xiangqing", [this, id = report.recordId] {
      // Erasing gives the number of ids removed. A 0 means that the card was folded, so its id is
      // put in; otherwise the erasing has already folded it.
      if (gOreData.unfoldedReports.erase(id) == 0) gOreData.unfoldedReports.insert(id);
      Redraw();
    });
  }

  Tabs tabs_{*this, battleLogTabs, [this](int64_t tab) { Choose(tab); }};
  List<ZULMineRecord> list_{*this,
                            "slider",
                            {.row = "munition_sfactory_popup_battle_log_res_btn.ani"},
                            &WindowOreReport::DrawReport,
                            &WindowOreReport::HeightOf};
};

}  // namespace
REGISTER_WINDOW(OreReport, WindowOreReport);

}  // namespace game
