/*
 * Lists the player's battles in the hero arena, attacks on one tab and defences on the other.
 * OnOpen copies both lists out of gHeroArenaData.reportList, sorted by time, and selects the tab
 * named in the parameters; UpdateUI then shows the list of the chosen tab. DrawReport fills a row
 * with outcome, age, replay, message and the heroes of both sides. The rows work on copies, so the
 * message is looked up in the record itself through FindKeptMessage. The window also registers as
 * a jump target that takes the tab as a number.
 */
#include "screens/arena/heroes/window_466_hero_arena_report.h"
#include <algorithm>
#include "core/jump_func.h"
#include "core/own_player.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "screens/arena/season/season_openers.h"
#include "shared/battles/battle_log.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

using Side = codec::Sub<HeroArenaReportSide> HeroArenaReport::*;

/// The reports in which the player is on that side, the newest first.
std::vector<HeroArenaReport> ListReports(Side side) {
  std::vector<HeroArenaReport> reports;
  for (const HeroArenaReport& report : gHeroArenaData.reportList) {
    // The side is a pointer to a member, so the same loop picks by attacker or by defender.
    if (IsOwnPlayer((report.*side)->player->playerId)) reports.push_back(report);
  }
  // Being stable, the sort leaves reports of the same time in the order of the record.
  std::ranges::stable_sort(reports, std::greater{}, &HeroArenaReport::createdAt);
  return reports;
}

/// The message in the record itself. Reports without a replay have no id, so the time tells them apart.
LeaveMessage* FindKeptMessage(int64_t battleId, milliseconds createdAt) {
  // The loop goes by reference because the result points into gHeroArenaData: a change made
  // through it reaches the record and not a copy. The result is null if the record has no such
  // report any more.
  for (HeroArenaReport& report : gHeroArenaData.reportList) {
    if (report.battleId == battleId && report.createdAt == createdAt) return FindMessage(report.leaveMsg);
  }
  return nullptr;
}

/// How long ago that was, from the largest unit down to the minutes, and at least one minute.
std::string FormatAge(milliseconds createdAt) {
  // The lower bound also covers a report stamped later than Now, whose age would be negative. An
  // age of 20 s counts as 1 min.
  const timeutils::Period age =
      timeutils::SplitPeriod(std::max<seconds>(timeutils::Now() - std::chrono::floor<seconds>(createdAt), 1min));
  std::string text;
  if (age.day > 0) text += TextOf(age.day) + tr("loc_day_long");
  // Once there are days, the hours are written even when they are 0: 1 day and 5 minutes reads as
  // 1 day, 0 hours, 5 minutes.
  if (age.day > 0 || age.hour > 0) text += TextOf(age.hour) + tr("loc_hour_long");
  return text + TextOf(age.min) + tr("loc_minute_long");
}

void DrawOutcome(const HeroArenaReport& report, bool isDefence, const View& view) {
  // The field speaks of the defender. If it is true, the attacks tab has true != false, a win, and
  // the defences tab true != true, a loss.
  const bool hasWon = report.defeated != isDefence;
  const int64_t score = isDefence ? report.defendScore : report.attackScore;
  view.Skin("", hasWon ? "win" : "fail");
  if (hasWon)
    view.Text("win_label", tr(isDefence ? "loc_commander_battle_def_win" : "loc_commander_battle_atk_win"));
  else
    view.Text("fail_label", tr(isDefence ? "loc_commander_battle_def_lose" : "loc_commander_battle_atk_lose"));
  // Only gains need a sign added: 12 gives "+12", 0 gives "0", and -8 brings its own minus.
  view.Text("integral_label", (score > 0 ? "+" : "") + TextOf(score));
}

void DrawHeroes(std::vector<BattleHero> heroes, bool isRight, const Row& cards) {
  constexpr int64_t cardCount = 5;
  // Cutting comes before the removal of empty slots. The other way round, entries behind the
  // line-up would move up into the freed places.
  if (std::ssize(heroes) > lineupSlots) heroes.resize(lineupSlots);
  // Model 0 marks an empty slot. Without those the cards fill without gaps: models 7, 0, 9 take
  // cards 1 and 2.
  std::erase_if(heroes, [](const BattleHero& hero) { return hero.modelId == 0; });
  for (int64_t number = 1; number <= cardCount; ++number) {
    const Row card = cards.Cell("card", number);
    card.Show("", number <= std::ssize(heroes));
    // Must stay ahead of the access below, which would otherwise read past the end of the heroes.
    if (number > std::ssize(heroes)) continue;
    const BattleHero& hero = heroes[number - 1];
    ShowHeroHeadIcon(card,
                     {.heroModelId = hero.modelId, .level = hero.level, .star = hero.star, .isAwake = hero.awaken});
    // The hero is captured by value because the vector ends with this function. The tips get the
    // address of the copy inside the handler.
    card.OnButton("hero", [hero, isRight, view = View(card)] {
      ShowHeroTips(view, hero.modelId, {.reportHero = &hero, .isRight = isRight});
    });
  }
}

/// 1 is the attacker, on the left.
void DrawSide(const HeroArenaReportSide& side, int64_t number, const Row& view) {
  const View allianceName = view.At("union_label", number);
  view.At("name_label", number).Text("", side.player->name);
  UpdateAllianceIconAndName(view.At("union_icon", number), &*side.alliance, &allianceName);
  DrawHeroes(side.heroes, /*isRight=*/number == 2, view.At("hero", number));
}

/// The player's attacks and defences in the hero arena.
class WindowHeroArenaReport final : public Window<HeroArenaReportParams> {
 public:
  WindowHeroArenaReport() : Window("popup_battle_log_arena.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(524, 326);
    ClosesOn("guanbi");
  }

 private:
  bool IsDefence() const { return tabs_.Selected() == static_cast<int64_t>(PvpReportTab::Defences); }

  void OnOpen() override {
    // Both lists are made at once, so a change of tab only chooses between them and neither
    // filters nor sorts again.
    attacks_ = ListReports(&HeroArenaReport::attacker);
    defences_ = ListReports(&HeroArenaReport::defender);
    tabs_.Select(static_cast<int64_t>(params.reportType));
  }

  void UpdateUI() override {
    const std::vector<HeroArenaReport>& reports = IsDefence() ? defences_ : attacks_;
    DrawBattleLogFrame(*this, tabs_, reports.empty());
    list_.Show(reports);
    list_.ScrollToTop();
  }

  void DrawReport(const HeroArenaReport& report, const Row& row) const {
    const Row view = row.At("res_anim");
    DrawOutcome(report, IsDefence(), view);
    view.Text("time_label", tr("loc_report_time", FormatAge(report.createdAt)));
    ShowReplayButton(view, report.battleId);
    // The message is found again by id and time at each call, so no pointer into the record has to
    // outlive a change of the list.
    ShowAttackerMessage(view, IsDefence(),
                        {.find = std::bind_front(FindKeptMessage, report.battleId, report.createdAt),
                         .attackerId = report.attacker->player->playerId,
                         .pvpType = BattlePvpType::Arena,
                         .reportId = report.battleId});
    DrawSide(*report.attacker, 1, view);
    DrawSide(*report.defender, 2, view);
  }

  std::vector<HeroArenaReport> attacks_, defences_;  // as they were at the opening
  Tabs tabs_{*this, battleLogTabs};
  List<HeroArenaReport> list_{*this,
                              "slider",
                              {.row = "popup_battle_log_res_btn_arena.ani", .rowHeight = 104},
                              &WindowHeroArenaReport::DrawReport};
};

// The initializer does the registration at program start and nothing reads the variable, hence the
// attribute. The number is taken as a PvpReportTab: 1 opens the attacks, 2 the defences.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(WindowId::HeroArenaReport, "reportType", [](int64_t tab) {
  OpenWindow(HeroArenaReportParams{.reportType = static_cast<PvpReportTab>(tab)});
});

}  // namespace
REGISTER_WINDOW(HeroArenaReport, WindowHeroArenaReport);

}  // namespace game
